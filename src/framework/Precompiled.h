#pragma once

// The engine's headers, parsed once for the rooms that stand on it.

#include "../Precompiled.h"
#include "engine/base/calls/Completion.h"
#include "engine/base/calls/Lock.h"
#include "engine/base/calls/Signal.h"
#include "engine/base/errors/Log.h"
#include "engine/base/records/Record.h"
#include "engine/base/tasks/Routine.h"
#include "engine/base/tasks/Task.h"
#include "engine/base/time/DateTime.h"
#include "engine/base/time/Frame.h"
#include "engine/base/values/Lists.h"
#include "engine/base/values/OrderedMap.h"
#include "engine/base/values/Random.h"
#include "engine/base/values/Text.h"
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
