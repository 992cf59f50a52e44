#pragma once

namespace fernhill {

struct GameHubs;

// Bingo: a weekly card that is filled with items from the board.
void InstallBingo(GameHubs& hubs);
void AddBingoDevRows(); // called by the above

} // namespace fernhill
