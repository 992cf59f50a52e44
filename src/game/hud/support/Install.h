#pragma once

namespace fernhill {

// The support adapter with its local help centre, and the windows that lead there.
void InstallSupport();

} // namespace fernhill
