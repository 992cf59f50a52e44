#pragma once

namespace fernhill {

// Registers the re-delivery of orders and the window of the ad-free card.
void InstallPurchase();

} // namespace fernhill
