#pragma once

#include "game/board/play/MergeBoard.h"

namespace fernhill {

// The main board or a little game's, whichever is being played; none in town.
inline const MergeBoard* PlayingBoard()
{
    return dynamic_cast<const MergeBoard*>(GameUtils::PlayingBoard());
}

} // namespace fernhill
