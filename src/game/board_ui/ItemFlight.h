#pragma once

#include "engine/base/calls/Completion.h"
#include "engine/base/values/Math.h"

namespace fernhill {

// Flies an item's picture over the whole screen; without an item (0), only the trail. Each point is in the world of the
// board or of the interface.
void FlyItem(int mergeId, Vec3 from, Vec3 to, Completion onComplete);

} // namespace fernhill
