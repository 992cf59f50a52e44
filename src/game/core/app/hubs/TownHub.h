#pragma once

#include "framework/wiring/Hub.h"
#include "framework/wiring/Instance.h"

namespace fernhill {

// What lower rooms ask of the town, and where people and features join it.
struct TownHub : Hub, Single<TownHub> {
    TownHub() : Hub("TownHub") {}
};

} // namespace fernhill
