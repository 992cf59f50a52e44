#pragma once

namespace fernhill {

struct GameHubs;

// Registers the rating prompts and the return gift.
void InstallVisits(GameHubs& hubs);

} // namespace fernhill
