#pragma once

namespace fernhill::engine {

// Makes the interface's components known to layouts, and what clips can move on them. Called once at start.
void InstallCanvas();

} // namespace fernhill::engine
