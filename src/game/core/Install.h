#pragma once

namespace fernhill {

// Makes the core's components known to layouts.
void InstallCore();

} // namespace fernhill
