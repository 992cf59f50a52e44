#pragma once

namespace fernhill {

struct GameHubs;

// The core takes its places in the game's hubs, and its windows become known.
void InstallCore(GameHubs& hubs);

// Makes its components known to layouts, and the kinds in its tables' lists to the tables.
void InstallCore();

} // namespace fernhill
