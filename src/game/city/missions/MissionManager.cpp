/*
 * Keeps the player's place in the story and decides which missions are on offer. Progress is a
 * chapter, a major step and the set of missions finished in that step; earlier steps count as
 * finished by their number alone. Finishing a mission adds it to the set, and
 * RefreshCurrentMissions then moves on if the step is complete, rebuilds the offer and tells
 * listeners. The Display methods give the place as it was before an owed scene, for the map.
 * Finishing a mission changes memory only, so the caller has to see to SaveData afterwards.
 */
#include "game/city/missions/MissionManager.h"

#include "game/board/items/RequiredTable.h"
#include "game/board/storage/MaterialItemManager.h"
#include "game/city/missions/MissionTest.h"
#include "game/core/app/MessageName.h"
#include "game/core/app/hubs/TownHub.h"
#include "game/core/player/LocalUser.h"
#include "game/core/text/Localization.h"
#include "game/core/util/NameFamily.h"
#include "game/core/util/Util.h"
#include "game/story/StoryManager.h"

namespace fernhill {

namespace {

// Chapter 5, step 3 is saved as 5003, so a step number has to stay below 1000.
constexpr int StepsPerChapter = 1000; // in the saved progress
// Has to equal the factor in MissionUniqueId, since OwedScene takes ids apart with it: 50302 is
// mission 302 of chapter 5.
constexpr int UniqueIdsPerChapter = 10000;
constexpr char OwedSceneKey[] = "DB_OwedScene", OwedChaptersKey[] = "DB_OwedChapterRewards";

const NameFamily Titles{NameFamily::Text, "MissionDesc{0}", MissionManager::ListMissionKeys};
const NameFamily Hints{NameFamily::Text, "MissionHint{0}", MissionManager::ListMissionKeys};

} // namespace

MissionManager::MissionManager()
    : MissionManager(RequiredRows<GenData::Map_Mission>(), RequiredRows<GenData::Map_ChapterReward>())
{
    UpdateBuildingJungleData();
}

MissionManager::MissionManager(const std::vector<GenData::Map_Mission>& missions,
                               const std::vector<GenData::Map_ChapterReward>& rewards)
    : Single("重复的单例:MissionManager")
{
    // The order matters: the refresh needs both the tables and the saved progress. It also stores
    // pointers into m_chapters, so the tables must not change after this.
    LoadMissions(missions);
    LoadChapterRewards(rewards);
    LoadProgress();
    RefreshCurrentMissions();
}

// ---- Saving

void MissionManager::LoadProgress()
{
    const LocalUser& user = *LocalUser::Current();
    m_currentChapter = std::max(1, user.MissionProgress() / StepsPerChapter);
    m_majorProgress = user.MissionProgress() % StepsPerChapter;
    for (const int id : Util::StringToIntArray(user.MissionFinished()))
        m_finishedMissions.insert(id);
    m_owedScene = DB::GetInt(OwedSceneKey);
    m_owedChapters = DB::GetList<int>(OwedChaptersKey);
}

void MissionManager::SaveData()
{
    LocalUser& user = *LocalUser::Current();
    user.SetMissionProgress(m_currentChapter * StepsPerChapter + m_majorProgress);
    user.SetMissionFinished(Util::IntArrayToString({m_finishedMissions.begin(), m_finishedMissions.end()}));
    DB::SetInt(OwedSceneKey, m_owedScene);
    DB::SetList(OwedChaptersKey, m_owedChapters);
}

void MissionManager::UpdateBuildingJungleData()
{
    if (const Mission* owed = OwedScene())
        MissionTest::Instance->TakeBack(owed->chapter, owed->id);
    MissionTest::Instance->UpdateData(DisplayCurrentChapter(), DisplayMajorProgress(), DisplayFinishedMissions());
}

void MissionManager::Reset()
{
    m_finishedMissions.clear();
    m_stepMissions.clear();
    m_currentChapter = m_majorProgress = 1;
    m_owedScene = 0;
    m_chapterProgress = 0;
}

void MissionManager::SetDataTest(int chapter, int majorProgress)
{
    m_currentChapter = chapter;
    m_majorProgress = majorProgress;
    m_finishedMissions.clear();
    m_owedScene = 0;
    RefreshCurrentMissions();
    SaveData();
    UpdateBuildingJungleData();
}

// ---- Progress

bool MissionManager::IsLastMission() const
{
    const Chapter* chapter = GetChapter(m_currentChapter);
    return chapter && chapter->max == m_majorProgress;
}

bool MissionManager::IsFinishMission(int chapter, int majorProgress) const
{
    // At chapter 2, step 3 this is true for 2-3 and for chapter 41, which is played earlier, and
    // false for 2-4.
    return CompareMissionProgress(chapter, majorProgress, m_currentChapter, m_majorProgress) <= 0;
}

int MissionManager::ShownChapter() const
{
    // The mission whose scene is owed may have closed its chapter, and then m_currentChapter has
    // already moved on.
    const Mission* owed = OwedScene();
    return owed ? owed->chapter : m_currentChapter;
}

int MissionManager::DisplayCurrentChapter() const
{
    // Introductory chapters bypass the limit, as their high numbers would be cut although they
    // come first. With a limit of 5, chapter 7 is shown as 5 and chapter 41 as 41.
    return ShownChapter() >= FirstPreChapter ? ShownChapter() : std::min(ShownChapter(), ChapterLimit());
}

int MissionManager::DisplayMajorProgress() const
{
    const Chapter* shown = GetChapter(DisplayCurrentChapter());
    if (shown && DisplayCurrentChapter() != ShownChapter())
        return shown->max;
    const Mission* owed = OwedScene();
    return owed ? MajorOf(owed->id) : m_majorProgress;
}

std::set<int> MissionManager::DisplayFinishedMissions() const
{
    std::set<int> finished;
    if (ChapterLimit() < ShownChapter())
        return finished;
    if (const Mission* owed = OwedScene()) {
        const Chapter& chapter = *GetChapter(owed->chapter);
        // Once the step is over, its ids are gone from m_finishedMissions, but all its missions
        // must have been finished. With 301, 302 and 303 in the step and 302 owed, the result then
        // holds 301 and 303; while the step still runs, only those found in the set count.
        const bool isStepOver = owed->chapter != m_currentChapter || MajorOf(owed->id) != m_majorProgress;
        for (const int id : chapter.missionTree.at(MajorOf(owed->id))) {
            if (id != owed->id && (isStepOver || IsInFinishedSet(chapter.missions.At(id))))
                finished.insert(MissionUniqueId(owed->chapter, id));
        }
        return finished;
    }
    // Plain ids of old saves are below 10000 and belong to the current chapter; 302 in chapter 5
    // becomes 50302.
    for (const int id : m_finishedMissions)
        finished.insert(id < UniqueIdsPerChapter ? MissionUniqueId(m_currentChapter, id) : id);
    return finished;
}

int MissionManager::GetFsmChapter() const
{
    const int chapter = DisplayCurrentChapter();
    // Step 1 still uses the script of the chapter before: chapter 6 gives 5 at step 1 and 6 from
    // step 2 on. Chapter 1 gives itself.
    return DisplayMajorProgress() == 1 && chapter > 1 ? chapter - 1 : chapter;
}

// ---- Missions

std::string MissionManager::GetMissionName(const Mission& mission)
{
    return Localization::Get(Titles(MissionKey(mission.chapter, mission.id)));
}

std::string MissionManager::GetMissionHint(const Mission& mission)
{
    return Localization::Get(Hints(MissionKey(mission.chapter, mission.id)));
}

std::vector<std::string> MissionManager::ListChapters()
{
    using Row = GenData::Map_ChapterReward;
    return NameFamily::Of(RequiredRows<Row>(), &Row::m_chapter);
}

std::vector<std::string> MissionManager::ListMissionKeys()
{
    using Row = GenData::Map_Mission;
    return NameFamily::Of(RequiredRows<Row>(),
                          [](const Row& row) { return MissionKey(row.m_chapter, GetIdByData(row.m_id)); });
}

bool MissionManager::IsInFinishedSet(const Mission& mission) const
{
    return m_finishedMissions.contains(mission.id) ||
           m_finishedMissions.contains(MissionUniqueId(mission.chapter, mission.id));
}

bool MissionManager::IsMissionFinished(const Mission& mission) const
{
    // Only meaningful for missions of the current chapter, because the step is compared without
    // looking at the chapter.
    return MajorOf(mission.id) < m_majorProgress || IsInFinishedSet(mission);
}

bool MissionManager::IsMissionFinished(int id) const
{
    const Mission* mission = GetMission(m_currentChapter, id);
    return mission && IsMissionFinished(*mission);
}

bool MissionManager::IsMissionOpen(int id) const
{
    const Mission* mission = GetMission(m_currentChapter, id);
    // An id of 0 is no prerequisite; one that the chapter lacks never counts as finished and keeps
    // the mission closed.
    return mission &&
           std::ranges::all_of(mission->prevMissions, [this](int prev) { return !prev || IsMissionFinished(prev); });
}

// Walks through finished followers to the open missions behind them: if 301 leads to the finished
// 302 and that to the open 303, 303 is added. The search in missionSet keeps a mission reached by
// two paths from being added twice. The recursion relies on prerequisites that form no circle.
void MissionManager::FindNextOpenedMission(const Mission& mission, std::vector<int>& missionSet) const
{
    for (const int next : mission.nextMissions) {
        if (IsMissionFinished(next))
            FindNextOpenedMission(*GetMission(m_currentChapter, next), missionSet);
        else if (IsMissionOpen(next) && std::ranges::find(missionSet, next) == missionSet.end())
            missionSet.push_back(next);
    }
}

int MissionManager::Owned(const MergeReward& need)
{
    if (need.type == MergeReward::RewardType::Star)
        return LocalUser::Current()->GetStar();
    if (need.type == MergeReward::RewardType::Material && MaterialItemManager::Instance)
        return std::max(0, MaterialItemManager::Instance->GetMaterialCount(need.mergeId));
    return 0;
}

bool MissionManager::HasMaterials(const Mission& mission)
{
    return std::ranges::all_of(mission.needs, [](const MergeReward& need) {
        return (need.type == MergeReward::RewardType::Material ? Owned(need) : 0) >= need.count;
    });
}

bool MissionManager::CanPay(const Mission& mission)
{
    return LocalUser::Current()->GetStar() >= mission.star && HasMaterials(mission);
}

int MissionManager::GetCanDoMissionCount() const
{
    return int(std::ranges::count_if(m_currentMissions, [](const Mission* mission) { return CanPay(*mission); }));
}

const MissionManager::Mission* MissionManager::FindCurrent(int id) const
{
    const auto found = std::ranges::find(m_currentMissions, id, &Mission::id);
    return found == m_currentMissions.end() ? nullptr : *found;
}

int MissionManager::CountFinished(int progress, const std::string& finishedInStep) const
{
    const std::vector<int> inStep = Util::StringToIntArray(finishedInStep);
    auto count = int(std::ranges::count_if(inStep, [](int id) { return id > 0; }));
    for (size_t i = 0; i < m_chapters.size(); ++i) {
        count += int(std::ranges::count_if(m_chapters[i].missions, [&](const auto& entry) {
            // Strictly earlier, so missions of the step in progress are counted through
            // finishedInStep alone. For 2003 this adds steps 1 and 2 of chapter 2, all of chapter
            // 1 and the introductory chapters.
            return CompareMissionProgress(int(i + 1) * StepsPerChapter + MajorOf(entry.first), progress) < 0;
        }));
    }
    return count;
}

bool MissionManager::FinishMission(int, int id)
{
    const Mission* mission = FindCurrent(id);
    if (!mission)
        return false;
    m_finishedMissions.insert(MissionUniqueId(mission->chapter, id));
    RefreshCurrentMissions();
    return true;
}

bool MissionManager::ExecuteStepMission(int chapter, int id)
{
    const Mission* mission = FindCurrent(id);
    if (!mission || mission->chapter != chapter || LocalUser::Current()->GetStar() < mission->star)
        return false;
    const int uniqueId = MissionUniqueId(chapter, id);
    // For a mission of three stories, the first two calls return false and the third plays the
    // last story and finishes the mission. SaveData doesn't write this count.
    const int played = ++m_stepMissions[uniqueId];
    StoryManager::Instance->StartStory(chapter, id, played);
    if (played < mission->step)
        return false;
    m_stepMissions.erase(uniqueId);
    return FinishMission(*mission);
}

const MissionManager::Mission* MissionManager::OwedScene() const
{
    return m_owedScene == 0 ? nullptr
                            : GetMission(m_owedScene / UniqueIdsPerChapter, m_owedScene % UniqueIdsPerChapter);
}

void MissionManager::EndOwedScene()
{
    if (std::exchange(m_owedScene, 0) == 0)
        return;
    SaveData();
    GameApp::Instance->SaveGame();
}

// ---- From step to step

const std::vector<int>* MissionManager::StepMissions() const
{
    const Chapter* chapter = GetChapter(m_currentChapter);
    if (!chapter)
        return nullptr;
    const auto step = chapter->missionTree.find(m_majorProgress);
    return step == chapter->missionTree.end() ? nullptr : &step->second;
}

void MissionManager::RefreshCurrentMissions()
{
    // One move is enough: it empties m_finishedMissions, so a new step that has missions starts
    // unfinished.
    if (IsStepFinished())
        NextStep();

    m_currentMissions.clear();
    if (const std::vector<int>* step = StepMissions()) {
        for (const int id : *step) {
            if (IsMissionOpen(id) && !IsMissionFinished(id))
                m_currentMissions.push_back(GetMission(m_currentChapter, id));
        }
    } else {
        m_finishedMissions.clear();
    }
    m_chapterProgress = CountProgress();

    // Sent after the list and the progress are renewed, so that listeners read the new state.
    MessageCenter::SendMessage(MessageName::ON_MISSION_CHANGE);
    if (!m_currentMissions.empty() && !m_currentMissions.front()->needs.empty())
        TownHub::Instance->OpenMaterialCar();
}

bool MissionManager::IsStepFinished() const
{
    const std::vector<int>* step = StepMissions();
    // A step without missions isn't finished. This holds the player still past the end of the last
    // chapter, where NextStep would otherwise add the same chapter to m_owedChapters on each
    // refresh.
    return step && std::ranges::all_of(*step, [this](int id) { return IsMissionFinished(id); });
}

// Steps without missions are skipped.
void MissionManager::NextStep()
{
    const Chapter& chapter = *GetChapter(m_currentChapter);
    // With steps 1, 2 and 5, step 2 leads to 5, and 5 to max + 1 = 6, which ends the chapter.
    const auto next = chapter.missionTree.upper_bound(m_majorProgress);
    m_finishedMissions.clear();
    m_majorProgress = next == chapter.missionTree.end() ? chapter.max + 1 : next->first;
    if (m_majorProgress > chapter.max)
        NextChapter();
}

void MissionManager::NextChapter()
{
    m_owedChapters.push_back(m_currentChapter);
    const int next = m_currentChapter + 1;
    if (next == FirstPreChapter) // the last chapter of all: the player stays, past its last step
        return;
    // After the introductory chapters comes chapter 1: with 42 as the highest chapter in the
    // tables, 42 leads to 43, which is beyond it, and so to 1.
    m_currentChapter = next > FirstPreChapter && next > MaxChapter() ? 1 : next;
    m_majorProgress = 1;
}

float MissionManager::CountProgress() const
{
    const Chapter* chapter = GetChapter(m_currentChapter);
    if (!chapter || chapter->missions.Empty())
        return 1;
    const auto finished = std::ranges::count_if(chapter->missions, [this](const auto& entry) {
        return MajorOf(entry.first) <= m_majorProgress && IsMissionFinished(entry.second);
    });
    return float(finished) / float(chapter->missions.Size());
}

bool MissionManager::PayChapterReward(int chapter)
{
    // The debt goes before the credit, so a second call pays nothing. A chapter without a reward
    // row is settled the same way and still gives true.
    if (!std::erase(m_owedChapters, chapter))
        return false;
    SaveData();
    if (const MapChapterReward* reward = GetChapterReward(chapter))
        MergeRewards{reward->m_listRewards}.Accept("ChapterFinish" + ToText(chapter));
    GameApp::Instance->SaveGame();
    return true;
}

// ---- Order

int MissionManager::CompareChapter(int left, int right)
{
    return CompareMissionProgress(left, 0, right, 0);
}

int MissionManager::CompareMissionProgress(int leftChapter, int leftProgress, int rightChapter, int rightProgress)
{
    // false sorts before true, so chapters from 40 up precede the rest: 42 starts with (false, 42)
    // and comes before 1 with (true, 1).
    const std::tuple left(leftChapter < FirstPreChapter, leftChapter, leftProgress);
    const std::tuple right(rightChapter < FirstPreChapter, rightChapter, rightProgress);
    return left == right ? 0 : left < right ? -1 : 1;
}

int MissionManager::CompareMissionProgress(int left, int right)
{
    return CompareMissionProgress(left / StepsPerChapter, left % StepsPerChapter, right / StepsPerChapter,
                                  right % StepsPerChapter);
}

} // namespace fernhill
