#pragma once

namespace fernhill {

// Makes the core's components known to layouts, and the kinds in its tables' lists to the tables.
void InstallCore();

} // namespace fernhill
