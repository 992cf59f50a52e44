#pragma once

#include "framework/data/SerializableContainers.h"

namespace fernhill {

// What people say to each other on the map and in the events.
struct DialogConfigData {
    enum class HeadAnchor : uint8_t { Left, Right };
    friend ENUM_NAMES(HeadAnchor, Left, Right)

    // One line.
    struct DialogItem {
        std::string role;
        HeadAnchor anchor = HeadAnchor::Left;
        std::string content; // key of the text

        DESCRIBED(DialogItem, void, role, anchor, content)
    };

    enum class TriggerType : uint8_t {
        UpgradeBuilding,
        UnlockBuilding,
        UnlockZone,
        EnterMap,
        Ftue,
        AcceptMission,
        FinishMission,
    };
    friend ENUM_NAMES(TriggerType, UpgradeBuilding, UnlockBuilding, UnlockZone, EnterMap, Ftue, AcceptMission,
                      FinishMission)
    struct TriggerItem {
        TriggerType type = TriggerType::UpgradeBuilding;
        int buildingId = 0, buildingLevel = 0, zoneId = 0;

        bool Equals(const TriggerItem* other) const; // only the ids that its type uses count

        DESCRIBED(TriggerItem, void, type, buildingId, buildingLevel, zoneId)
    };

    struct DialogData {
        std::string describe, title;
        TriggerItem trigger;
        std::vector<DialogItem> contents;

        DESCRIBED(DialogData, void, describe, title, trigger, contents)
    };
    struct DialogGroup {
        int groupId = 0;
        std::string describe, title;
        std::vector<DialogData> datas;

        // --- Nobody uses these yet: for scenes that begin with a building or a mission.
        const DialogData* FindDataByIndex(int index) const; // none, and logged, outside `datas`
        int FindIndexByTrigger(TriggerType type,
                               const TriggerItem* triggerItem) const; // by type without an item; or -1

        DESCRIBED(DialogGroup, void, groupId, describe, title, datas)
    };

    struct RoleItem {
        std::string name; // of the portrait
        int frameId = 0;

        DESCRIBED(RoleItem, void, name, frameId)
    };
    struct DialogBeginData {
        std::string image1, image2, image3;

        DESCRIBED(DialogBeginData, void, image1, image2, image3)
    };
    struct DialogFinishData {
        std::string finishImg;
        std::vector<std::string> finishTexts;

        DESCRIBED(DialogFinishData, void, finishImg, finishTexts)
    };

    std::vector<RoleItem> roleItems;
    SerializableDictionary<int, DialogGroup> buildingGroups;
    DialogBeginData beginData;
    DialogFinishData finishData;
    SerializableDictionary<int, DialogGroup> missionGroups;

    // --- Nobody uses these yet: for scenes that begin with a building or a mission.
    const DialogGroup* GetBuildingGroup(int buildingId) const { return buildingGroups.Find(buildingId); }
    const DialogGroup* GetMissionGroup(int missionId) const { return missionGroups.Find(missionId); }
    int GetRoleFrameId(std::string_view head) const; // 1 for an unknown portrait
};
RECORD(DialogConfigData, roleItems, buildingGroups, beginData, finishData, missionGroups)

} // namespace fernhill
