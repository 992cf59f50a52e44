#pragma once

#include "framework/wiring/Hub.h"
#include "framework/wiring/Instance.h"

namespace fernhill {

class BoardSpace;

// What the rules of the merge boards tell features and ask of them.
struct BoardHub : Hub, Single<BoardHub> {
    BoardHub() : Hub("BoardHub") {}

    Hooks<const BoardSpace*> space{
        this, "space", {"MergeLogic", "LittleMergeLogic"}}; // the first that is playing counts
};

} // namespace fernhill
