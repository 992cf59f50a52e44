#pragma once

#include "engine/scene/Node.h"

#include <span>

namespace fernhill {

// On a landscape screen the counters that are raised above a window leave their row, which it may cover, and stand
// below each other in the corner, or below the player's medal when that stays. The rest of the row is hidden then.
// Without any, all are back.
void ShowCounterColumn(engine::Node& medal, bool medalStays, engine::Node& row,
                       std::span<const engine::Ref<engine::Node>> raised);

} // namespace fernhill
