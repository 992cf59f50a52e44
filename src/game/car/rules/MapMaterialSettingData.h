#pragma once

#include "framework/data/DataSetting.h"
#include "game/core/items/MergeReward.h"

namespace fernhill {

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

} // namespace fernhill
