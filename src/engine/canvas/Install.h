#pragma once

namespace fernhill::engine {

// Registers the interface's components for layouts, and their animatable properties. Called once at start.
void InstallCanvas();

} // namespace fernhill::engine
