#pragma once

#include "engine/base/tasks/Task.h"
#include "framework/Engine.h"

namespace fernhill {

class GameApp;

// Gives the application the registry of adapters and the analytics dispatcher, and has them ticked every frame.
void InstallServices(GameApp& app);

// Loads the tables that the adapters need to start; for GameSDKManager::Load.
Task<> LoadServiceSettings();

} // namespace fernhill
