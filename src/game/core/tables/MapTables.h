#pragma once

#include "framework/data/DataSetting.h"
#include "game/core/items/MergeReward.h"

// Tables of the town's maps: which there are, how they look and move.

namespace fernhill {

struct GameMapSettingData : Table<GameMapSettingData> {
    std::vector<int> activeMaps; // ids in playing order; a new player starts on the first
};
RECORD(GameMapSettingData, activeMaps)

struct GameNewBuildingSettingData : Table<GameNewBuildingSettingData> {
    float m_nAniSpeed = 1.1f; // of a building's first appearance
};
RECORD(GameNewBuildingSettingData, m_nAniSpeed)

// How near and far the map's camera sees. Zoom factors are relative to the default size.
struct GameNewMapSettingData : Table<GameNewMapSettingData> {
    float m_nMapCameraZoomDefaule = 580;
    float m_nMapCameraZoomFirstValue = 580;
    float m_nMapCameraZoomMin = 300, m_nMapCameraZoomMax = 1000;
    float m_nMapCameraZoomWhenMoreSkinUI = 650; // while the player chooses a building's variant
};
RECORD(GameNewMapSettingData, m_nMapCameraZoomDefaule, m_nMapCameraZoomFirstValue, m_nMapCameraZoomMin,
       m_nMapCameraZoomMax, m_nMapCameraZoomWhenMoreSkinUI)

// Bundles of the maps and those to fetch before they are needed. Built into the program.
struct MapBundleSettingData : Table<MapBundleSettingData> {
    struct BundleItem {
        std::string bundle;
        bool autoLoadAtlas = false;

        DESCRIBED(BundleItem, void, bundle, autoLoadAtlas)
    };
    struct MapBundleInfo {
        int mapId = 0;
        std::vector<BundleItem> bundleItems;

        DESCRIBED(MapBundleInfo, void, mapId, bundleItems)
    };
    struct MapBundleAtlasInfo {
        int level = 0;
        std::string bundleName, atlasName;

        DESCRIBED(MapBundleAtlasInfo, void, level, bundleName, atlasName)
    };

    enum class PreLoadCondition : uint8_t { None, ByLevel, DialogAudio };
    friend ENUM_NAMES(PreLoadCondition, None, ByLevel, DialogAudio)
    struct PreLoadBundleItem {
        std::string bundleName;
        PreLoadCondition condition = PreLoadCondition::None;
        int level = 0;
        int dialogMapId = 0;

        DESCRIBED(PreLoadBundleItem, void, bundleName, condition, level, dialogMapId)
    };

    std::vector<BundleItem> mapCommonBundles;
    std::vector<MapBundleInfo> mapBundleInfos;
    std::vector<MapBundleAtlasInfo> mapBundleAtlasInfos;
    std::vector<PreLoadBundleItem> preLoadBundles;

    // --- Nobody uses this yet: for maps whose bundles are asked for one by one.
    const MapBundleInfo* GetMapBundleInfo(int mapId) const;
};
RECORD(MapBundleSettingData, mapCommonBundles, mapBundleInfos, mapBundleAtlasInfos, preLoadBundles)

// Building materials and the boxes that produce them.
struct MaterialItemConfig : Table<MaterialItemConfig> {
    struct MaterialBox {
        int itemId = 0;
        int productTimes = 0; // until it is used up

        DESCRIBED(MaterialBox, void, itemId, productTimes)
    };

    int openBagLevel = 0;
    int productTypes = 0;       // groups that boxes draw from at a time
    std::vector<int> materials; // groups, as the bag shows them
    std::vector<MaterialBox> materialBoxes;
    std::vector<int> productLevels; // a full deal of each group; a level may come several times
};
RECORD(MaterialItemConfig, openBagLevel, productTypes, materials, materialBoxes, productLevels)

} // namespace fernhill
