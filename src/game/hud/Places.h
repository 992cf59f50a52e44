#pragma once

namespace fernhill {

// Where the player is. The HUD's windows open in all of these places.
bool IsMainBoardPlaying();
bool IsLittleBoardPlaying();
bool IsOnMap(); // no board, tile match or jigsaw covers it

} // namespace fernhill
