#pragma once

namespace fernhill::engine {
class Sound;
class World;
}

namespace fernhill {

class GameApp;

// Connects the application, its tables and the engine to the content. Built-in content is available at once.
void InstallBundles(GameApp& app, engine::World& world, engine::Sound& sound);

// The game can't go on, and its content may be the reason. If that came from a server, the next start uses the
// installation's until there is another update.
void GiveUpUpgrade();

} // namespace fernhill
