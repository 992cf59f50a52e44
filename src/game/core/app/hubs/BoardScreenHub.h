#pragma once

#include "framework/wiring/Hub.h"
#include "framework/wiring/Instance.h"

namespace fernhill {

// Where features join the screens of the board: the orders panel, the item bar and their windows.
struct BoardScreenHub : Hub, Single<BoardScreenHub> {
    BoardScreenHub() : Hub("BoardScreenHub") {}
};

} // namespace fernhill
