/*
 * Runs one side order at a time. At the start a saved order is restored, or a new one is made
 * unless a cooldown is running. Finishing or skipping clears the order and starts the cooldown,
 * whose end leads back to InitRunningData. New orders prefer items on the board that no other
 * order wants and are topped up from the open chains. The saved order and the one on show are
 * separate copies, and m_shown keeps the latter so that it can be removed.
 */
#include "game/board/orders/SubTaskManager.h"

#include "framework/data/CloudFlag.h"
#include "framework/helpers/GameDebug.h"
#include "framework/time/CountDownManager.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board/orders/MergeTaskManager.h"
#include "game/board/play/MergeLogic.h"
#include "game/core/app/hubs/OrderHub.h"
#include "game/core/player/ArchiveLoader.h"
#include "game/core/tables/BoardTables.h"
#include "services/analytics/AnalyticsManager.h"

namespace fernhill {

namespace {

constexpr char SaveKey[] = "SubTaskDataNew";
constexpr char Cooldown[] = "RefreshSubTask";
constexpr auto Local = CountDownManager::CountDownType::Local;

// Joins this list of all open chains.
std::vector<int> OfOpenChains(std::vector<int> ChainSettingData::ChainTree::* list)
{
    std::vector<int> ids;
    for (const ChainSettingData::ChainTree* tree : ChainSettingData::Instance->GetCurrentTrees()) {
        if (tree)
            std::ranges::copy(tree->*list, std::back_inserter(ids));
    }
    return ids;
}

bool IsSpare(int groupId, int level)
{
    const MergeDataManager& items = *MergeDataManager::Instance;
    // Spare means that no order on show wants the group, the item is no producer and has no
    // collect, gift or special entry, and an open chain allows its level.
    return !MergeTaskManager::Instance->IsGroupWanted(groupId) && !items.IsContainerItem(groupId) &&
           !items.GetCollectConfig(groupId, level) && !items.GetGiftConfig(groupId, level) &&
           !items.GetSpecialConfig(groupId, level) && SubTaskManager::InRange(groupId, level);
}

std::vector<int> SpareItems(size_t maxCount)
{
    std::vector<int> ids;
    for (const auto& [mergeId, count] : MergeLogic::Instance->ItemCounts()) {
        const auto [groupId, level] = MergeDataManager::ParseMergeId(mergeId);
        if (ids.size() < maxCount && IsSpare(groupId, level))
            ids.push_back(mergeId);
    }
    return ids;
}

// Adds random items that the player has had before.
void FillUp(std::vector<int>& ids, size_t minCount)
{
    const auto isObtained = [](int mergeId) {
        return MergeLogic::Instance->GetUserMergedInfo(mergeId) >= UserMergeData::Obtained;
    };
    // Shuffled so that the first matches taken below are a random choice.
    std::vector<int> forced = OfOpenChains(&ChainSettingData::ChainTree::forceSubTaskId);
    Random::Shared().Shuffle(forced);
    for (const int mergeId : forced) {
        // Taking the level off the id gives the level 0 item of the same group: an id of level 3
        // becomes the id three lower. Both must have been obtained. Items already chosen are
        // passed over, so the order can stay below minCount when too few qualify.
        const int lowest = mergeId - MergeDataManager::GetMergeLevel(mergeId);
        if (ids.size() < minCount && isObtained(lowest) && isObtained(mergeId) && std::ranges::count(ids, mergeId) == 0)
            ids.push_back(mergeId);
    }
}

} // namespace

SubTaskManager::SubTaskManager() : Single("重复的单例：SubTaskManager")
{
    InitRunningData(false);
}

void SubTaskManager::InitRunningData(bool isCallBack)
{
    if (HasTask())
        return;
    LoadData();
    if (!HasTask()) {
        // A call from the countdown comes when the cooldown is over, so only the call at the start
        // has to ask for it.
        if (!isCallBack && CountDownManager::Instance->HasCountDown(Cooldown, Local))
            return WaitForCooldown();
        CreateTask();
    }
    AddCurrentTask();
}

// A side order for an item that has left the game is dropped.
void SubTaskManager::LoadData()
{
    m_subTaskData = ArchiveLoader::Load<SubTaskData>(SaveKey);
    const auto exists = [](const auto& wanted) { return MergeDataManager::Instance->IsAvailableItem(wanted.mergeId); };
    // One unavailable item discards the whole save, including the finished count. A save without
    // items passes, so the count survives between two orders.
    if (!std::ranges::all_of(m_subTaskData.taskItem.collects, exists)) {
        ArchiveLoader::Clean(SaveKey);
        m_subTaskData = {};
    }
    // Set after loading, so that fresh data gets the type too; MergeTaskManager uses it to send
    // the finished order back here.
    m_subTaskData.taskItem.type = MergeTask::TaskType::Sub;
}

void SubTaskManager::SaveData() const
{
    ArchiveLoader::Save(SaveKey, m_subTaskData);
}

void SubTaskManager::CreateTask()
{
    const SubTaskSettingData& table = *SubTaskSettingData::Instance;
    // The first order made on a new day restarts the count, which brings back the first reward
    // below.
    if (GameApp::StartPerDayLogic("RefreshSubTaskFinishCount"))
        m_subTaskData.finishedCount = 0;

    GameDebug::Log("SubTaskManager", "开始生成副任务");
    std::vector<int> ids = SpareItems(size_t(table.maxTaskCount));
    FillUp(ids, size_t(table.minTaskCount));
    MergeTask::TaskItem& order = m_subTaskData.taskItem;
    int value = 0;
    for (const int mergeId : ids) {
        order.collects.push_back({mergeId, 1});
        value += MergeDataManager::Instance->GetItemSellValue(mergeId);
    }
    // The first reward holds until an order is finished; skipping does not raise the count. After
    // that the pay follows the summed sell value.
    order.rewards = {m_subTaskData.finishedCount == 0 && table.firstReward ? *table.firstReward : GetReward(value)};
    SaveData();
}

void SubTaskManager::AddCurrentTask()
{
    if (HasTask()) {
        // A copy goes on show, so the play items that MergeTaskManager sets on it stay out of the
        // save.
        m_shown = std::make_shared<MergeTask::TaskItem>(m_subTaskData.taskItem);
        MergeTaskManager::Instance->AddCurrentTask(m_shown);
    }
    // Sent even when there is no order to show, so listeners can update either way.
    OrderHub::Instance->OnSideTaskChange();
}

void SubTaskManager::FinishTask()
{
    // MergeTaskManager has already taken the order off the list by now, while SkipTask must do
    // that itself.
    ++m_subTaskData.finishedCount;
    EndTask();
}

void SubTaskManager::SkipTask()
{
    AnalyticsManager::LogEvent<AnalyticsGA>("SkipSubTask");
    if (m_shown)
        MergeTaskManager::Instance->RemoveCurrentTasks(m_shown);
    EndTask();
    MergeLogic::Instance->OnItemCountChange();
}

void SubTaskManager::EndTask()
{
    m_shown.reset();
    // Only the order's contents are cleared; finishedCount stays for the next reward choice.
    m_subTaskData.taskItem.collects.clear();
    m_subTaskData.taskItem.rewards.clear();
    m_subTaskData.PlayedEnter = false;
    SaveData();

    // The cloud value takes precedence over the table's interval. It is in minutes, so 30 becomes
    // 1800 seconds.
    const int minutes = CloudFlag::GetInt("SubTaskCD", int(SubTaskSettingData::Instance->interval));
    CountDownManager::Instance->StartCountDown(Cooldown, 60. * minutes, Local);
    WaitForCooldown();
    OrderHub::Instance->OnSideTaskChange();
}

void SubTaskManager::WaitForCooldown()
{
    CountDownManager::Instance->OnComplete(Cooldown, Local, {*this, [this] { InitRunningData(true); }});
}

void SubTaskManager::OnPlayedShow()
{
    m_subTaskData.PlayedEnter = true;
    SaveData();
}

MergeReward SubTaskManager::GetReward(int value)
{
    // Rounded up: a coinTime of 0.5 and a value of 7 give 3.5, so 4 stars.
    return {MergeReward::RewardType::Star, int(std::ceil(SubTaskSettingData::Instance->coinTime * float(value)))};
}

bool SubTaskManager::InRange(int groupId, int level)
{
    // A listed item admits its own level and those below: one of level 4 lets levels 0 to 4 of its
    // group pass, but not 5.
    return std::ranges::any_of(OfOpenChains(&ChainSettingData::ChainTree::subTaskId), [&](int mergeId) {
        return MergeDataManager::GetMergeGroupId(mergeId) == groupId &&
               MergeDataManager::GetMergeLevel(mergeId) >= level;
    });
}

} // namespace fernhill
