#pragma once

namespace fernhill {

struct GameHubs;

// The cloud account with its windows. Without a server in the project only the windows are registered.
void InstallAccount(GameHubs& hubs);

} // namespace fernhill
