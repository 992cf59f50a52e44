#pragma once

namespace fernhill::engine {
class Sound;
class World;
}

namespace fernhill {

class GameApp;

// Connects the application, its tables and the engine to the content. Built-in content is available at once.
void InstallBundles(GameApp& app, engine::World& world, engine::Sound& sound);

} // namespace fernhill
