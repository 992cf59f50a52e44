/*
 * Declares the one call that installs the little games' windows.
 */
#pragma once

namespace fernhill {

struct GameHubs;

void InstallLittleGameWindows(GameHubs& hubs);

} // namespace fernhill
