#pragma once

namespace fernhill::engine {

// Makes this room's components known to layouts. Called once at start.
void InstallScene();

} // namespace fernhill::engine
