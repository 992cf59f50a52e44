#pragma once

namespace fernhill {

// Registers the energy booster's windows and its lesson's steps.
void InstallBooster();

} // namespace fernhill
