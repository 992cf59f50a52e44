/*
 * Declares the call that adds the events to the hubs.
 */
#pragma once

namespace fernhill {

struct GameHubs;

void InstallEvents(GameHubs& hubs);

} // namespace fernhill
