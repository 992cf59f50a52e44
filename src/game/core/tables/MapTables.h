#pragma once

#include "framework/data/DataSetting.h"
#include "game/core/items/MergeReward.h"

// Tables of the town's maps: which there are, how they look and move, and the material car that travels from them.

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

    const MapBundleInfo* GetMapBundleInfo(int mapId) const;
};
RECORD(MapBundleSettingData, mapCommonBundles, mapBundleInfos, mapBundleAtlasInfos, preLoadBundles)

// The material car: trips to other places, which take their time and bring back materials, tickets and photos.
struct MapMaterialSettingData : Table<MapMaterialSettingData> {
    struct RandomRewards {
        MergeReward m_item;               // its kind; the count is drawn
        int m_nProbability = 0;           // percent
        int m_nMinNum = 0, m_nMaxNum = 0; // both included
        bool m_bShowInUI = false;

        DESCRIBED(RandomRewards, void, m_item, m_nProbability, m_nMinNum, m_nMaxNum, m_bShowInUI)
    };
    // A destination. Its events count from 1, photos first.
    struct MapInfo {
        int m_id = 0;
        std::string m_key; // of its name
        std::string m_image;
        MergeReward m_item; // what a trip there always brings
        int m_time = 0;     // seconds
        int m_nPhotoNum = 0, m_nNormalEventNum = 0;
        std::vector<MergeReward> m_listReward; // for all its photos

        DESCRIBED(MapInfo, void, m_id, m_key, m_image, m_item, m_time, m_nPhotoNum, m_nNormalEventNum, m_listReward)
    };
    struct NeedItems {
        std::vector<MergeReward> m_items;
        bool m_bEvent = false; // this trip meets its destination's fixed event

        DESCRIBED(NeedItems, void, m_items, m_bEvent)
    };
    struct FixedEventMapID {
        int m_nMapID = 0, m_nEventID = 0;
        int m_nAcceleateTicketMin = 0, m_nAcceleateTicketMax = 0; // the maximum is excluded

        DESCRIBED(FixedEventMapID, void, m_nMapID, m_nEventID, m_nAcceleateTicketMin, m_nAcceleateTicketMax)
    };

    int m_nFreeGiveAddNum = 100;                           // tickets at the start
    int m_nFreeSendCarMaxNum = 3;                          // free trips, at the start and refilled
    int m_nFreeSendCarNumCD = 60;                          // seconds until one more
    int m_nAdsSendCarNum = 2;                              // trips a day for adverts
    std::vector<int> m_nDiamondSendCar;                    // price of each further trip on a day; the last one stays
    int m_nAccelerateAddTime = 1, m_nDiamondAddTime = 120; // seconds that a ticket or a diamond takes off
    int m_nProbabilityRandom = 25;                         // percent of trips with an event
    int m_nProbabilityPhoto = 10;                          // percent of events with a photo
    int m_nProbabilityNormal = 90;
    int m_nAcceleateTicketMin = 0, m_nAcceleateTicketMax = 0; // per trip; the maximum is excluded
    std::vector<RandomRewards> m_listRandomRewards;
    int m_nPhotoTurnToEnergy = 15;                       // for a photo that the player has already
    std::vector<MapInfo> m_listMapInfos;                 // by destination
    std::vector<MergeReward> m_listAllMapReward;         // for all photos of all places
    std::vector<NeedItems> m_listNeedItems;              // of the player's first trips
    std::vector<FixedEventMapID> m_listFixedEventMapIDs; // once each
};
RECORD(MapMaterialSettingData, m_nFreeGiveAddNum, m_nFreeSendCarMaxNum, m_nFreeSendCarNumCD, m_nAdsSendCarNum,
       m_nDiamondSendCar, m_nAccelerateAddTime, m_nDiamondAddTime, m_nProbabilityRandom, m_nProbabilityPhoto,
       m_nProbabilityNormal, m_nAcceleateTicketMin, m_nAcceleateTicketMax, m_listRandomRewards, m_nPhotoTurnToEnergy,
       m_listMapInfos, m_listAllMapReward, m_listNeedItems, m_listFixedEventMapIDs)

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
