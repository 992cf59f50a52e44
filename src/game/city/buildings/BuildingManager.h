#pragma once

#include "framework/wiring/Instance.h"
#include "game/city/buildings/MapBuildingSaveData.h"

#include <map>
#include <set>

namespace fernhill {

// All that the town knows about its buildings apart from their scene objects: the groups, which are unlocked, the
// chosen variants and the purchases. What is unlocked isn't saved; the missions hand it over through UpdateData.
class BuildingManager final : public Single<BuildingManager> {
public:
    static constexpr int RestaurantGroup = 83; // gets a name instead of a choice of variants
    static constexpr int NoSelection = -1;

    // A run of table rows with the same chapter.
    struct RoomWithBuildingData {
        int m_nIndex = 0, m_nChapterID = 0, m_nMapID = 0;
        OrderedMap<int, const BuildingGroupData*> m_dicMapBuildingConfigData;
    };

    BuildingManager();

    // Replaces what is unlocked and shown, and discards selections that weren't saved.
    void UpdateData(std::set<int> unlockedBuildingGroups, std::set<int> unlockedBuildingAttachs,
                    std::set<int> showBuildings);

    // --- What is built, and in which looks
    bool IsBuildingGroupUnlock(int group) const { return m_unlockedBuildingGroups.contains(group); }
    MapBuildingSaveData LooksOf(int group) const; // which the player owns; all are free while none was taken
    int SelectionOf(int group) const;             // NoSelection also for an unknown group
    // The player takes a look: it is paid unless it is free or owned, then the group is unlocked, and price, ownership
    // and selection go into the same save. One that can't be paid changes nothing. True when the group was unlocked
    // already.
    bool ChangeBuilding(int group, int index);
    void OwnFirstLook(int group); // unless the player has taken one; callers save it

    // --- Other queries
    bool IsShow(int group) const { return m_showBuildings.contains(group); }
    bool IsAttachUnlocked(int group, int attachIndex) const;
    bool IsAllAttachUnlock(int buildingGroup, int attachCount) const;
    static int GetBuildingId(int group, int index) { return group * 10 + index; }
    static int GetAttachDataId(int group, int attachIndex) { return group * 10 + attachIndex; }

    // --- Changes; callers save them
    void UnlockBuildingAttach(int group, int attachIndex);
    void Show(int group) { m_showBuildings.insert(group); }
    void SaveData() const; // the selections

    // --- Purchases
    void SaveMapBuildingInfos() const;
    void DeleteBuildingFromMapBuidingInfos(); // of the groups that are locked
    int GetCanUnlockSkinNum() const;          // groups with an owned variant
    int GetUnlockSkinNum() const;             // owned variants
    bool IsHaveCanChangeSkin() const;         // the player can pay a look of a chapter that the tale has reached

    // --- Variants behind an advert
    bool IsBuildingLockedInConfig(int group, int index) const;
    bool IsBuildingUnlockedInUserData(int group, int index) const;
    bool IsBuildingLocked(int group, int index) const;
    void UnloadBuilding(int group, int index); // unlocks one and saves

    OrderedMap<int, BuildingGroupData> BuildingGroups; // by id, in table order
    std::map<int, RoomWithBuildingData> m_dicRoomWithBuildingData;
    std::vector<int> GroupSelect; // variant index by group id
    MapBuildingAllSaveData m_saveDataMapBuildingInfos;

    // --- Nobody uses these yet: for a developer's switch that opens or closes all places.
    void SetForceUnlockMark() { m_needForceUnlock = true; } // the next UpdateData unlocks those of unlocked groups
    static const InstancePtr<BuildingManager>& Singleton() { return Instance; }
    void Reset();

private:
    void ReadGroups();
    void ArrangeRooms();
    void ReadPurchases();
    void MigrateSelections();
    void ReadSelections();
    void ReadUnlockedFlags();
    void ForceUnlock();
    void Select(int group, int index);

    int m_groupMax = 1; // highest id + 1
    std::set<int> m_unlockedBuildingGroups, m_unlockedBuildingAttachs, m_showBuildings;
    std::set<int> m_unlockedBuildingFlags;
    bool m_needForceUnlock = false;
};

} // namespace fernhill
