#pragma once

#include "engine/canvas/Scrolling.h"
#include "framework/Engine.h"

namespace fernhill {

// A scroll view inside another one: it keeps the drags along its own axis and leaves the others to the outer one.
// Every scroll view does that; layouts may still say so.
using CustomScrollRect = ScrollView;

} // namespace fernhill
