#pragma once

#include "engine/canvas/Scrolling.h"
#include "framework/Engine.h"

namespace fernhill {

// A nested scroll view: it handles drags along its own axis and passes the others to the outer one. Every ScrollView
// does that; this name exists for layouts.
using CustomScrollRect = ScrollView;

} // namespace fernhill
