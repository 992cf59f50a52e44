#pragma once

#include "engine/base/records/Record.h"
#include "framework/Engine.h"
#include "game/core/text/Config.h"

namespace fernhill {

// How far the tale goes on each map scene, for tools. The game itself follows the rule of MultiMapManager.
struct MapSetting {
    static constexpr char ConfigPath[] = "Config/Map/MapSetting";

    struct MultiMapData {
        std::string m_mapScenes;
        int m_MaxChapter = 0, m_MaxMajorProgress = 0;
        DESCRIBED(MultiMapData, void, m_mapScenes, m_MaxChapter, m_MaxMajorProgress)
    };

    static const MapSetting& Instance();

    std::vector<MultiMapData> mapData;
};
RECORD(MapSetting, mapData)

inline const MapSetting& MapSetting::Instance()
{
    static const MapSetting loaded = ConfigLoader::Load<MapSetting>(ConfigPath).value_or(MapSetting());
    return loaded;
}

} // namespace fernhill
