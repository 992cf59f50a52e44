#pragma once

namespace fernhill {

struct GameHubs;

// The managers of items/, storage/, orders/ and rewards/. Part of InstallBoard: they need the board controller.
void InstallBoardData(GameHubs& hubs);

} // namespace fernhill
