#pragma once

namespace fernhill {

struct GameHubs;

// Without `offersLessons` every lesson counts as finished, as tools and most tests want it.
void InstallTutorial(GameHubs& hubs, bool offersLessons);

} // namespace fernhill
