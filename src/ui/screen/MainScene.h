#pragma once

namespace fernhill {

// Builds what stands in the scene from the start: cameras, the canvases that windows lie on, and the first loading
// screen. Written in content/layouts/resources/Main.yaml; each of its children becomes a root of the scene.
void BuildMainScene();

} // namespace fernhill
