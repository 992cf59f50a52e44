#pragma once

namespace fernhill {

// Makes this room's components known to layouts. Called once at start.
void InstallUi();

} // namespace fernhill
