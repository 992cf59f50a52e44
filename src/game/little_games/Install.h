/*
 * Declares the one call that installs the little games.
 */
#pragma once

namespace fernhill {

struct GameHubs;

void InstallLittleGames(GameHubs& hubs);

} // namespace fernhill
