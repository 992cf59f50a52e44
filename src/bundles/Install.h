#pragma once

namespace fernhill::engine {
class Sound;
class World;
}

namespace fernhill {

class GameApp;

// Gives the application, its tables and the engine their content. What is built into the program is there at once.
void InstallBundles(GameApp& app, engine::World& world, engine::Sound& sound);

} // namespace fernhill
