#pragma once

#include "framework/wiring/Hub.h"
#include "framework/wiring/Instance.h"

namespace fernhill {

// Where features join the heads-up display and the common windows, and how lower rooms open those.
struct HudHub : Hub, Single<HudHub> {
    HudHub() : Hub("HudHub") {}
};

} // namespace fernhill
