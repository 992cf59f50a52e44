#pragma once

#include "framework/data/SerializableContainers.h"

namespace fernhill {

// A place on the map that shows one of several variants: a row of "Map_BuildingGroup".
struct BuildingGroupData {
    int id = 0, chapter = 0;
    int buildingCount = 0; // variants
    std::string name;      // a variant's picture is name + (index + 1)
    int adsFlag = 0;       // bit i: variant i is locked behind an advert
    int m_needStar = 0, m_needDiamond = 0;
    int m_needItemBigID = 0, m_needItemSmallID = 0, m_needItemNum = 0; // not 0 = priced in items; merge id; count
    int m_mapID = 0;
};

enum class MapBuildingState : int32_t { Normal, Unlock, BuyByAds, BuyByStar, BuyByDiamond, BuyByItem };
enum class BuildingTaskState : int32_t { NoTask, HaveSendTask, FinishTask };

// Which variants of a group the player owns, and how the others are priced.
struct MapBuildingSaveData {
    MapBuildingSaveData() = default;
    MapBuildingSaveData(int groupID, const BuildingGroupData& config);
    void SetConfig(const BuildingGroupData& config); // also takes over what the table has changed since the save

    // Takes a variant. The group's first one is free and deals the price kinds of the others; later ones are charged,
    // items only with `bDeletItem`. False, and nothing changes, for one that can't be paid.
    bool Build(int index, bool bDeletItem);

    MapBuildingState StateOf(int index) const; // Normal for an index that doesn't exist
    bool IsOwned(int index) const { return StateOf(index) == MapBuildingState::Unlock; }
    bool IsPriced(int index) const;
    bool CanBuy(int index) const;
    bool CanTake(int index) const { return !IsOwned(index) && CanBuy(index); } // free or payable
    bool HasPayable() const;                                                   // any priced one
    int GetHaveItemNum(int index) const;
    int GetNeedItemNum(int index) const;
    int GetNeedItemID() const { return m_config ? m_config->m_needItemSmallID : 0; }
    std::string GetNeedItemIcon(int index) const;
    std::string GetName() const { return m_config ? m_config->name : std::string(); }
    std::string GetIamge(int index) const;

    int m_nGroupID = 0, m_nNum = 0;
    bool m_bRandom = false; // the price kinds have been dealt
    std::vector<MapBuildingState> m_listItemInfos;
    const BuildingGroupData* m_config = nullptr;

private:
    MapBuildingState SpecialKind() const; // of price, beside stars
    void DealPrices(int freeIndex);
    bool Charge(int index, bool bDeletItem);
};
RECORD(MapBuildingSaveData, m_nGroupID, m_nNum, m_bRandom, m_listItemInfos)

// An order on the merge board that pays for an item-priced variant.
struct MapBuildingTaskNeedSaveData {
    bool HaveTask(int nGroupID, int nIndex) const { return m_nGroupID == nGroupID && m_nIndex == nIndex; }

    int m_nItemID = 0, m_nNeedNum = 0;
    int m_nGroupID = 0, m_nIndex = 0;
    std::string m_sIcon;
    BuildingTaskState m_nState = BuildingTaskState::HaveSendTask;
};
RECORD(MapBuildingTaskNeedSaveData, m_nItemID, m_nNeedNum, m_nGroupID, m_nIndex, m_sIcon, m_nState)

using DictMapBuildingSaveData = SerializableDictionary<int, MapBuildingSaveData>;

// All purchases and building orders: the record saved as "DB_MapBuildingInfos".
struct MapBuildingAllSaveData {
    static constexpr int MAX_Send_Build_Task_Num = 3; // open at a time

    bool SendTask(const MapBuildingSaveData& mbsd, int index); // false when too many are open or it was sent before
    BuildingTaskState GetBuildingState(const MapBuildingSaveData& mbsd, int index) const;
    void DelTask(int groupID, int index); // also takes its order off the board
    void SendAllTask() const;             // puts the open orders back on the board after a start
    void FinishTask(int id);              // the board's order id

    std::vector<MapBuildingTaskNeedSaveData> m_listTaskNeeds;
    DictMapBuildingSaveData m_dicMapBuildingSaveData; // by group id
};
RECORD(MapBuildingAllSaveData, m_listTaskNeeds, m_dicMapBuildingSaveData)

} // namespace fernhill
