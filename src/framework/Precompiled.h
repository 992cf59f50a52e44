#pragma once

// The engine's headers, parsed once for the rooms that stand on it.

#include "../Precompiled.h"
#include "engine/base/Completion.h"
#include "engine/base/DateTime.h"
#include "engine/base/Frame.h"
#include "engine/base/Lists.h"
#include "engine/base/Lock.h"
#include "engine/base/Log.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Random.h"
#include "engine/base/Record.h"
#include "engine/base/Routine.h"
#include "engine/base/Signal.h"
#include "engine/base/Task.h"
#include "engine/base/Text.h"
#include "engine/canvas/Controls.h"
#include "engine/canvas/Graphic.h"
#include "engine/scene/Node.h"
#include "engine/scene/RectTransform.h"
#include "engine/scene/Tween.h"
#include "engine/scene/World.h"

#include <deque>
#include <filesystem>
#include <numeric>
#include <ranges>
#include <span>
#include <unordered_set>
