#pragma once

#include "engine/base/records/Record.h"
#include "framework/Engine.h"

namespace fernhill {

// The map that a mark is bound to, whatever its chapter; the value is the map's index.
enum class SpecificMap : int32_t { None = -1, Map1, Map2, Map3, Map4 };
ENUM_NAMES(SpecificMap, None, Map1, Map2, Map3, Map4)

// Whether a mark counts on a map: it is bound to that map, or to none and lies within the map's chapters.
constexpr bool BelongsToMap(SpecificMap specificMap, bool isChapterOfMap, int mapIndex)
{
    return specificMap == SpecificMap::None ? isChapterOfMap : int(specificMap) == mapIndex;
}

} // namespace fernhill
