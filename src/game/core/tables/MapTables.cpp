/*
 * Looks up a map's bundle entry by its mapId, leaving the search to FindEntry.
 */
#include "game/core/tables/MapTables.h"

#include "game/core/tables/Tiers.h"

namespace fernhill {

const MapBundleSettingData::MapBundleInfo* MapBundleSettingData::GetMapBundleInfo(int mapId) const
{
    return FindEntry(mapBundleInfos, &MapBundleInfo::mapId, mapId);
}

} // namespace fernhill
