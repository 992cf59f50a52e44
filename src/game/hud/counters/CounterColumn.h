#pragma once

#include "engine/scene/Node.h"

#include <span>

namespace fernhill {

// On a landscape screen the counters that a window keeps bright leave their row, which it may cover, and stand below
// each other in the corner. The rest of the row and the player's medal are hidden then. Without any, all are back.
void ShowCounterColumn(engine::Node& medal, engine::Node& row, std::span<const engine::Ref<engine::Node>> raised);

} // namespace fernhill
