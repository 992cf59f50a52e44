#pragma once

namespace fernhill {

// Builds the main scene: cameras, the windows' canvases and the first loading screen. Each child in
// content/layouts/resources/Main.yaml becomes a root of the scene.
void BuildMainScene();

} // namespace fernhill
