#pragma once

namespace fernhill {

class GameApp;

// Has the outside services ticked every frame.
void InstallServices(GameApp& app);

} // namespace fernhill
