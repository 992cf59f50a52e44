#pragma once

#include "engine/scene/Node.h"

#include <span>

namespace fernhill {

// On a landscape screen the counters that a window keeps bright leave their row, which it covers, and stand below each
// other at the left edge. Without any, all go back to the row.
void ShowCounterColumn(std::span<const engine::Ref<engine::Node>> all, std::span<const bool> raised);

} // namespace fernhill
