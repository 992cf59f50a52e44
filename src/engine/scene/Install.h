#pragma once

namespace fernhill::engine {

// Registers this room's components for layouts. Called once at start.
void InstallScene();

} // namespace fernhill::engine
