#pragma once

namespace fernhill {

struct GameHubs;

// Registers the advert adapter with its posters, and the interstitials.
void InstallAdverts(GameHubs& hubs);

} // namespace fernhill
