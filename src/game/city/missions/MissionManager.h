#pragma once

#include "engine/base/calls/Ref.h"
#include "engine/base/values/OrderedMap.h"
#include "framework/wiring/Instance.h"
#include "game/core/items/MergeReward.h"
#include "game/core/tables/GenData.h"

#include <map>
#include <set>

namespace fernhill {

// The chapters and their missions, and how far the player is. A chapter is a row of major steps; the missions of one
// step are offered together. The introductory chapters, 40 and up, are played before chapter 1.
class MissionManager final : public Single<MissionManager>, public Object {
public:
    enum class MissionType { Common, Step };

    struct Mission {
        int chapter = 0;
        std::string icon;
        int id = 0;                    // major * 100 + minor
        std::vector<int> prevMissions; // must be finished first; 0 = none
        std::vector<int> nextMissions;
        MissionType type = MissionType::Common;
        int star = 0;
        int step = 0; // stories of a step mission
        int sortInBuildingUI = 0;
        std::vector<MergeReward> rewards;
        std::vector<MergeReward> needs; // materials, besides the stars
    };
    struct Chapter {
        int max = 0; // the highest major step
        OrderedMap<int, Mission> missions;
        std::map<int, std::vector<int>> missionTree; // mission ids by major step
    };
    struct MapChapterReward {
        int m_chapter = 0;
        std::string m_sIcon;
        std::vector<MergeReward> m_listRewards;
        std::vector<int> m_listNpcs; // whom order portraits prefer
    };

    static constexpr int FirstPreChapter = 40, IdsPerStep = 100;
    static constexpr int GetPreChapterMaxID() { return 42; }

    // Both read the saved progress. The first also rebuilds the map state, so MissionTest has to exist.
    MissionManager();
    MissionManager(const std::vector<GenData::Map_Mission>& missions,
                   const std::vector<GenData::Map_ChapterReward>& rewards);

    // --- Progress
    int CurrentChapter() const { return m_currentChapter; }
    int MajorProgress() const { return m_majorProgress; }
    const std::vector<const Mission*>& CurrentMissions() const { return m_currentMissions; }
    float ChapterProgress() const { return m_chapterProgress; } // 0 to 1
    int MaxChapter() const { return int(m_chapters.size()); }
    bool IsFinishMission(int chapter, int majorProgress) const; // the current step counts as finished

    // The same as the map shows it: before an owed scene, and not beyond the chapter limit.
    int DisplayCurrentChapter() const;
    int DisplayMajorProgress() const;
    std::set<int> DisplayFinishedMissions() const; // unique ids
    int GetFsmChapter() const;                     // whose set-up script places the roles

    // --- Tables; none when there is no such row
    const Chapter* GetChapter(int chapter) const;
    const Mission* GetMission(int chapter, int id) const;
    const MapChapterReward* GetChapterReward(int chapter) const;
    static std::string GetMissionName(const Mission& mission);
    static std::string GetMissionHint(const Mission& mission); // the sentence below its name

    // --- Missions of the current chapter
    bool IsMissionFinished(const Mission& mission) const;
    bool IsMissionFinished(int id) const;
    bool IsMissionOpen(int id) const; // its prerequisites are finished
    int GetCanDoMissionCount() const; // those that the player could pay now
    // In any save, from its progress and the finished missions of its step, as LocalUser has them.
    int CountFinished(int progress, const std::string& finishedInStep) const;
    static int Owned(const MergeReward& need); // stars or a material; 0 of anything else
    static bool HasMaterials(const Mission& mission);
    static bool CanPay(const Mission& mission);

    // These take no price and save nothing. False when it is no current mission.
    bool FinishMission(int chapter, int id);
    bool FinishMission(const Mission& mission) { return FinishMission(mission.chapter, mission.id); }
    void RefreshCurrentMissions();

    // --- The scene of a paid mission is owed, and saved as such, until it has ended
    const Mission* OwedScene() const;
    void OweScene(const Mission& mission) { m_owedScene = MissionUniqueId(mission.chapter, mission.id); }
    void EndOwedScene(); // from now on the map shows what the mission has changed

    // --- A finished chapter's reward is owed, and saved as such, until it is paid
    const std::vector<int>& OwedChapters() const { return m_owedChapters; }
    bool PayChapterReward(int chapter); // credits and saves; false unless it was owed

    void SaveData();
    void UpdateBuildingJungleData(); // rebuilds buildings and debris from the progress

    // --- For developers
    void SetDataTest(int chapter, int majorProgress);
    bool m_bDebugFinishMissionNotUserMaterial = false; // missions are free

    // --- For the content check: the members of name families
    static std::vector<std::string> ListChapters();
    static std::vector<std::string> ListMissionKeys();

    // --- Ids and their order. Comparisons give -1 when the left one is played first, 0 or 1.
    static int MissionUniqueId(int chapter, int id) { return chapter * 10000 + id; }
    static int MajorOf(int id) { return id / IdsPerStep; }
    static std::string MissionKey(int chapter, int id); // "5-3-2"
    static int GetIdByData(std::string_view value);     // "3,2" is 302; 0 when malformed
    static int CompareMissionProgress(int leftChapter, int leftProgress, int rightChapter, int rightProgress);
    static int CompareMissionProgress(int left, int right); // each chapter * 1000 + step

    // --- Nobody uses these yet: for an automatic player of the whole tale, which looks ahead and begins anew.
    bool IsLastMission() const;
    bool ExecuteStepMission(int chapter, int id); // plays its next story; true after the last one
    void FindNextOpenedMission(const Mission& mission, std::vector<int>& missionSet) const;
    void Reset();
    static int CompareChapter(int left, int right);

private:
    void LoadMissions(const std::vector<GenData::Map_Mission>& rows);
    void LoadChapterRewards(const std::vector<GenData::Map_ChapterReward>& rows);
    void LoadProgress();

    const Mission* FindCurrent(int id) const;
    bool IsInFinishedSet(const Mission& mission) const;
    int ShownChapter() const;                     // without the chapter limit
    const std::vector<int>* StepMissions() const; // none when the current step has no missions
    bool IsStepFinished() const;
    void NextStep();
    void NextChapter();
    float CountProgress() const;
    int ChapterLimit() const { return std::min(m_resourceLimitChapter, m_stageLimitChapter); }

    std::vector<Chapter> m_chapters; // by chapter - 1
    std::map<int, MapChapterReward> m_dicMapChapterReward;
    int m_resourceLimitChapter = 10000, m_stageLimitChapter = 10000;

    int m_currentChapter = 1, m_majorProgress = 1;
    std::set<int> m_finishedMissions;  // of the current step: unique ids, in old saves plain ones
    std::map<int, int> m_stepMissions; // stories played, by unique id
    int m_owedScene = 0;               // unique id; 0 = none
    std::vector<int> m_owedChapters;
    std::vector<const Mission*> m_currentMissions;
    float m_chapterProgress = 0;
};

} // namespace fernhill
