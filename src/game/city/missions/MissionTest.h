#pragma once

#include "engine/base/values/OrderedMap.h"
#include "framework/wiring/Instance.h"
#include "game/core/tables/GenData.h"

#include <map>
#include <set>

namespace fernhill {

// What stands on the map is not saved: this replays what each finished step and mission has changed, and hands the
// result to the BuildingManager and the JungleManager.
class MissionTest final : public Single<MissionTest> {
public:
    // What finishing one major step changes.
    struct Data {
        int chapter = 0, majorProgress = 0;
        std::vector<int> building;       // groups that are unlocked
        std::vector<int> buildingAttach; // group * 10 + attachment
        std::vector<int> clearJungle, showJungle;
        std::vector<int> showBuilding;
    };
    // The same for one mission; it counts only until its step is finished.
    struct MinorData : Data {
        int minor = 0;
    };
    struct MapContent {
        std::set<int> showJungle, clearJungle;
        std::set<int> unlockedBuildingGroups, unlockedBuildingAttachs, showBuildings;

        void Apply(const Data& change);
        bool operator==(const MapContent&) const = default;
    };

    static inline bool m_bEditByDev = false; // during a developer's jump, saved buildings don't stay unlocked

    MissionTest(); // reads the tables
    MissionTest(const std::vector<GenData::MissionTest>& steps, const std::vector<GenData::MissionMinorTest>& missions);

    // The map at this progress; `finished` holds unique mission ids.
    MapContent Replay(int chapter, int majorProgress, const std::set<int>& finished) const;
    void UpdateData(int chapter, int majorProgress, const std::set<int>& finished) const; // and puts it into effect

    // --- One mission
    const Data* ChangeOf(int chapter, int id) const; // none when the map stays as it is
    void TakeBack(int chapter, int id) const;        // the looks of what it builds: its scene will play again

    static Data ParseData(const GenData::MissionTest& row);
    static MinorData ParseMinorData(const GenData::MissionMinorTest& row);

    // --- Nobody uses this yet: for a panel that shows what the current step unlocks.
    std::vector<int> GetBuildingGroupCurrentMissionProgress() const; // what the current step unlocks

private:
    void ReplayChapter(int chapter, int belowStep, MapContent& content) const;

    std::map<int, OrderedMap<int, Data>> m_datas; // by chapter and major step
    std::map<int, MinorData> m_minorDatas;        // by unique mission id
};

} // namespace fernhill
