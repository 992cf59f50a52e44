/*
 * Declares the one call that ties the stories to the hubs.
 */
#pragma once

namespace fernhill {

struct GameHubs;

void InstallStory(GameHubs& hubs);

} // namespace fernhill
