/*
 * Walks the player through chapters of order groups and stores the place as orders are finished.
 * Loading begins chapter 1, resumes the saved groups or ends the sequence. A finished order is
 * struck from its group, then Advance closes emptied groups, opens those that waited for them and
 * moves on to later chapters. The saved groups hold just the orders still to be served, so an
 * empty group means a finished one. Once nothing is left, a flag on the player marks the end and
 * the save is dropped.
 */
#include "game/board/orders/MainTaskManager.h"

#include "bundles/GameBundleManager.h"
#include "engine/base/values/Lists.h"
#include "framework/helpers/GameDebug.h"
#include "game/board/orders/AutoTaskManager.h"
#include "game/board/orders/MergeTaskManager.h"
#include "game/core/player/ArchiveLoader.h"
#include "game/core/player/LocalUser.h"
#include "game/core/tables/Tiers.h"
#include "services/analytics/AnalyticsManager.h"

namespace fernhill {

namespace {

constexpr char SaveKey[] = "CurrentTasks";

const std::vector<MergeTask::TaskChapter>& Chapters()
{
    return MergeTaskManager::Instance->GetMergeTask().taskChapters;
}

const MergeTask::TaskChapter* FindChapter(int chapterId)
{
    return FindEntry(Chapters(), &MergeTask::TaskChapter::chapterId, chapterId);
}

void EndMainTasks()
{
    // IsActive reads this flag, so main orders are over from here on, even while the manager
    // object still exists.
    LocalUser::Current()->SetFinishMainChapter(true);
    ArchiveLoader::Clean(SaveKey);
}

// The special producer's window is needed once the main orders are over.
void LoadSpecialProducerBundle()
{
    constexpr char Bundle[] = "ui/ui_spcontainer";
    if (GameBundleManager::Instance && !GameBundleManager::HasLoaded(Bundle))
        GameBundleManager::LoadBundle(Bundle).Start();
}

} // namespace

bool MainTaskManager::IsActive()
{
    return !LocalUser::Current()->FinishMainChapter();
}

MainTaskManager::MainTaskManager() : Single("重复的单例：MainTaskManager")
{
    LoadUserData();
    // Loading can itself end the main orders, so the flag is asked before anything goes on show.
    if (IsActive())
        InitRunningData();
}

void MainTaskManager::LoadUserData()
{
    m_userTaskData = ArchiveLoader::Load<MergeTask::UserTaskData>(SaveKey);
    // Blank text means nothing was saved yet. This first state is not stored here, so it is built
    // anew at each start until FinishTask saves. An empty chapter table does not end the story.
    if (IsBlank(DB::GetString(SaveKey))) {
        m_userTaskData.chapterId = 1;
        StartReadyGroups();
    } else if (!FindChapter(m_userTaskData.chapterId) && !Chapters().empty()) {
        EndMainTasks(); // the chapter has left the table
    } else {
        DropObsoleteOrders();
    }
}

// Orders that have left the table would hold up the story for good.
void MainTaskManager::DropObsoleteOrders()
{
    std::vector<MergeTask::TaskGroup>& running = m_userTaskData.groups;
    for (MergeTask::TaskGroup& group : running)
        std::erase_if(group.tasks, [](int id) { return !MergeTaskManager::Instance->GetTaskItem(id); });
    // A group emptied here counts as finished, so the story moves past it. Ending goes without the
    // refresh that FinishTask does, because the manager of automatic orders is created after this
    // one.
    if (!running.empty() && !Advance())
        EndMainTasks();
}

void MainTaskManager::SaveUserData() const
{
    ArchiveLoader::Save(SaveKey, m_userTaskData);
}

void MainTaskManager::InitRunningData() const
{
    // Orders already on show are skipped by AddCurrentTasks, so passing all running groups again
    // adds just the new ones.
    for (const MergeTask::TaskGroup& group : m_userTaskData.groups)
        MergeTaskManager::Instance->AddCurrentTasks(group.tasks, MergeTask::TaskType::Main);
}

// A group is ready when all groups before it are finished. One without orders never starts.
void MainTaskManager::StartReadyGroups()
{
    const MergeTask::TaskChapter* chapter = FindChapter(m_userTaskData.chapterId);
    if (!chapter)
        return;
    const auto isFinished = [this](int groupId) { return Contains(m_userTaskData.finishGroups, groupId); };
    for (const MergeTask::TaskGroup& group : chapter->groups) {
        const bool isRunning = FindEntry(m_userTaskData.groups, &MergeTask::TaskGroup::groupId, group.groupId);
        // A group that names groups 1 and 2 before it starts once both are in finishGroups; one
        // that names none starts at once. The group is copied, so striking its orders leaves the
        // table whole.
        if (!isRunning && !isFinished(group.groupId) && !group.tasks.empty() &&
            std::ranges::all_of(group.preGroups, isFinished))
            m_userTaskData.groups.push_back(group);
    }
}

void MainTaskManager::FinishTask(int id)
{
    std::vector<MergeTask::TaskGroup>& running = m_userTaskData.groups;
    const auto group = std::ranges::find_if(running, [id](const auto& each) { return Contains(each.tasks, id); });
    // An order of no running group changes nothing in the story.
    if (group == running.end())
        return SaveUserData();

    group->tasks.erase(std::ranges::find(group->tasks, id));
    if (Advance()) {
        SaveUserData();
        InitRunningData();
    } else {
        EndMainTasks();
        MergeTaskManager::Instance->AutoTask().RefreshAutoTask();
        LoadSpecialProducerBundle();
    }
}

bool MainTaskManager::Advance()
{
    std::vector<MergeTask::TaskGroup>& running = m_userTaskData.groups;
    const auto findServed = [&] {
        return std::ranges::find_if(running, [](const auto& group) { return group.tasks.empty(); });
    };
    // Each round searches afresh, because erasing a group and adding new ones invalidate the
    // iterator.
    for (auto served = findServed(); served != running.end(); served = findServed()) {
        // Logged before the group joins finishGroups, since the group number is that list's size
        // plus one: with two finished, this is Group3. The id must be in the list before
        // StartReadyGroups looks for groups that waited for it.
        LogFinishChapterGroupEvent();
        m_userTaskData.finishGroups.push_back(served->groupId);
        running.erase(served);
        StartReadyGroups();
    }
    // Passes over chapter numbers that are absent from the table or have no group that can start.
    while (running.empty() && GoToNextChapter())
        StartReadyGroups();
    return !running.empty();
}

bool MainTaskManager::GoToNextChapter()
{
    // The last table entry sets the end, so chapters must be listed in rising order.
    if (Chapters().empty() || m_userTaskData.chapterId >= Chapters().back().chapterId)
        return false;
    ++m_userTaskData.chapterId;
    // Finished groups count within one chapter, so the group number starts at 1 again.
    m_userTaskData.finishGroups.clear();
    return true;
}

int MainTaskManager::GetCurrentChapterId() const
{
    return IsActive() ? m_userTaskData.chapterId : FinishedChapterId;
}

void MainTaskManager::LogFinishChapterGroupEvent() const
{
    const std::string event = Format("FinishChapter{0}:Group{1}", m_userTaskData.chapterId, GetCurrentGroupId());
    GameDebug::Log("MergeTaskManager", event);
    AnalyticsManager::LogEvent<AnalyticsGA>(event);
}

} // namespace fernhill
