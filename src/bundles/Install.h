#pragma once

#include <exception>

namespace fernhill::engine {
class Sound;
class World;
}

namespace fernhill {

class GameApp;

// Connects the application, its tables and the engine to the content. Built-in content is available at once.
void InstallBundles(GameApp& app, engine::World& world, engine::Sound& sound);

// The game can't go on, and its content may be the reason. If that came from a server, the next start uses the
// installation's until there is another update. Only a file that the installation lacks, for example while the system
// replaces it, says nothing against the update.
void JudgeUpgrade(const std::exception& failure);

} // namespace fernhill
