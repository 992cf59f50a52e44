/*
 * Declares the call that adds the develop tools to the hubs.
 */
#pragma once

namespace fernhill {

struct GameHubs;

void InstallDevelop(GameHubs& hubs);

} // namespace fernhill
