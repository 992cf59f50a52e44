#pragma once

#include "engine/scene/Node.h"
#include "framework/Engine.h"

namespace fernhill {

// Shows a badge from a count of 1 on, with the count where it has a text. A missing badge is skipped.
void ShowRedDot(Ref<Node> dot, int count);

} // namespace fernhill
