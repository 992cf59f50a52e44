#pragma once

namespace fernhill {

struct GameHubs;

// The rules of the main board with all their managers. They need no screen.
void InstallBoard(GameHubs& hubs);
void AddBoardDevRows(); // its rows in the developer panels

} // namespace fernhill
