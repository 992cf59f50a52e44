#pragma once

namespace fernhill {

class GameApp;
struct GameHubs;

// Has the start prepare the adapters that need no window: crash reporter, analytics and remote flags.
void InstallCoreServices(GameHubs& hubs);

void CreateServices(GameApp& app); // the registry, and the local answers that its adapters share
void StartServices();              // in the background, once the player's profile is loaded
void DeleteServiceFiles();         // statistics, reports and orders; throws when one stays
void FinishServices();             // when the program ends: all that was reported reaches the disk

} // namespace fernhill
