/*
 * Keeps the list of orders on show, between the issuers that supply them and the hub that hears of
 * changes. InitCurrentTasks builds the issuers, which hand in orders through AddCurrentTasks or
 * AddCurrentTask. A finished order first leaves the list and then goes back to the issuer that its
 * type selects, which may add the next one at once. The other methods search the list for wanted
 * items or turn the items of an order into rounded prices.
 */
#include "game/board/orders/MergeTaskManager.h"

#include "framework/helpers/GameDebug.h"
#include "game/board/items/ItemValueManager.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board/items/RequiredTable.h"
#include "game/board/orders/AutoTaskManager.h"
#include "game/board/orders/MainTaskManager.h"
#include "game/board/orders/SubTaskManager.h"
#include "game/board/storage/MaterialItemManager.h"
#include "game/core/app/hubs/BoardHub.h"
#include "game/core/app/hubs/OrderHub.h"
#include "game/core/player/LocalUser.h"
#include "game/core/tables/Tiers.h"
#include "game/core/tables/TileMatchTables.h"
#include "services/analytics/ShuShuSDK.h"

namespace fernhill {

namespace {

using TaskType = MergeTask::TaskType;

constexpr char MissingTable[] = "没有找到任务配置数据，请在编辑器配置任务数据！";

void TrackFinish(const MergeTask::TaskItem& order)
{
    // Side orders stay out of the total, though they are reported below.
    if (order.type != TaskType::Sub)
        DB::SetInt("TotalFinishTask", DB::GetInt("TotalFinishTask") + 1);
    // Main, side and building orders share the "presets" label. Automatic orders alone send a
    // difficulty; the others send 0.
    switch (order.type) {
    case TaskType::Cover: return ShuShuSDK::Track_task_finish(order.id, "gathering", 0);
    case TaskType::Chain: return ShuShuSDK::Track_task_finish(order.id, "chain", 0);
    case TaskType::Auto:
        return ShuShuSDK::Track_task_finish(order.id, "auto", AutoTaskManager::GetTaskDifficulty(order));
    default: return ShuShuSDK::Track_task_finish(order.id, "presets", 0);
    }
}

} // namespace

MergeTaskManager::MergeTaskManager() : MergeTaskManager(RequiredTable<MergeTask>("MergeTask", MissingTable)) {}

MergeTaskManager::MergeTaskManager(MergeTask table)
    : Single("重复的单例：MergeTaskManager"), m_mergeTask(std::move(table))
{
    // The table must be in its member by now, because the issuers read it through Instance while
    // they are being built.
    InitCurrentTasks();
}

// Defined here because the unique_ptr members need the full issuer classes, which the header only
// declares.
MergeTaskManager::~MergeTaskManager() = default;

void MergeTaskManager::InitCurrentTasks()
{
    m_currentTasks.clear();
    // Old managers are released before new ones are made, since each is a Single.
    m_mainTask.reset();
    m_subTask.reset();
    // The building order sets the list order: main orders, then the side order, then the automatic
    // ones.
    if (MainTaskManager::IsActive())
        m_mainTask = std::make_unique<MainTaskManager>();
    TryCreateSubTaskManager();
    m_autoTask = std::make_unique<AutoTaskManager>();
    // Runs after the pointer is assigned, so AutoTask() already works for code called from Init.
    m_autoTask->Init();
    OnTaskInit();
}

void MergeTaskManager::TryCreateSubTaskManager()
{
    // Asked at the start and after each finished order, in case side orders have become active; a
    // manager that exists is kept.
    if (SubTaskManager::IsActive() && !SubTaskManager::Instance)
        m_subTask = std::make_unique<SubTaskManager>();
}

void MergeTaskManager::SaveUserData()
{
    // The main and side managers save themselves whenever their progress changes.
    m_autoTask->SaveUserData();
}

// ---- The table

const MergeTask::TaskItem* MergeTaskManager::GetTaskItem(int id) const
{
    return FindEntry(m_mergeTask.taskItems, &TaskItem::id, id);
}

const MergeTask::TaskChapter* MergeTaskManager::GetInfiniteTaskGroup(int level) const
{
    return FindEntry(m_mergeTask.infiniteTaskGroupsNew, &MergeTask::TaskChapter::chapterId, level);
}

const MergeTask::TaskChapter* MergeTaskManager::GetSpContainerTaskGroup(int id) const
{
    return FindEntry(m_mergeTask.spContainerTaskGroups, &MergeTask::TaskChapter::chapterId, id);
}

// ---- Current orders

void MergeTaskManager::AddCurrentTasks(std::vector<int> idList, TaskType type)
{
    for (const int id : idList)
        AddCurrentTasks(id, type);
}

void MergeTaskManager::AddCurrentTasks(int id, TaskType type)
{
    const TaskItem* configured = GetTaskItem(id);
    // An unknown id or an order already on show is ignored, which lets issuers pass their full
    // lists repeatedly.
    if (!configured || std::ranges::any_of(m_currentTasks, [id](const TaskItemPtr& order) { return order->id == id; }))
        return;
    // The type and the extra reward below go on a copy, so the table keeps its configured values.
    const auto order = std::make_shared<TaskItem>(configured->Clone());
    order->type = type;
    if (OrderHub::Instance->IsPetActive()) {
        order->rewards.emplace_back(MergeReward::RewardType::TileCoin,
                                    GetTaskValueByRatio(order->collects, TileMatchConfig::Instance->taskCoinRatio));
    }
    AddCurrentTask(order);
}

void MergeTaskManager::AddCurrentTask(TaskItemPtr item)
{
    // The order with this id neither enters the list nor is announced to the hub.
    if (item->id == AutoTaskManager::AUTO_TASK_ID + AutoTaskManager::MaterialCarSlot)
        return;
    // Play items are set first, so that listeners of OnTaskAdd see the complete order.
    SetPlayItems(*item);
    m_currentTasks.push_back(item);
    OrderHub::Instance->OnTaskAdd(item);
}

void MergeTaskManager::RemoveCurrentTasks(TaskItemPtr item)
{
    // Compares pointers, not ids: the caller must pass the very object that is in the list.
    std::erase(m_currentTasks, item);
    OrderHub::Instance->ReleasePortrait(item->id);
    OrderHub::Instance->OnTaskRemove(item);
}

void MergeTaskManager::FinishTask(TaskItemPtr taskItem)
{
    // The order goes first, so that its items no longer count as wanted when issuers create new
    // orders. The parameter is held by value and keeps the order alive after the list lets go of
    // it.
    RemoveCurrentTasks(taskItem);
    TellIssuer(taskItem);
    TryCreateSubTaskManager();
    m_autoTask->TryCreateCoverTask(*taskItem);
    TrackFinish(*taskItem);
    OrderHub::Instance->OnTaskServed(taskItem);
    OnTaskFinish();
}

void MergeTaskManager::TellIssuer(const TaskItemPtr& taskItem)
{
    switch (taskItem->type) {
    case TaskType::Auto:
    case TaskType::Cover:
    case TaskType::Chain: m_autoTask->FinishTask(taskItem); break;
    case TaskType::UnLockBuildingNeed: OrderHub::Instance->FinishBuildingTask(taskItem->id); break;
    case TaskType::Sub:
        if (SubTaskManager::Instance)
            SubTaskManager::Instance->FinishTask();
        break;
    default:
        // The main manager outlives its last order until the next start, so the flag is checked as
        // well as the pointer.
        if (m_mainTask && MainTaskManager::IsActive())
            m_mainTask->FinishTask(taskItem->id);
    }
}

void MergeTaskManager::TryCreateCoverTask(int mergeId)
{
    // During construction the main and side managers are built while this pointer is still empty.
    if (m_autoTask)
        m_autoTask->TryCreateCoverTask(mergeId);
}

void MergeTaskManager::AddTileCoins()
{
    constexpr MergeReward::RewardType TileCoin = MergeReward::RewardType::TileCoin;
    for (const TaskItemPtr& order : m_currentTasks) {
        const bool isAuto = order->type == TaskType::Auto;
        // An order that already pays tile coins is skipped, so a second call adds nothing.
        if ((!isAuto && order->type != TaskType::Main) || FindEntry(order->rewards, &MergeReward::type, TileCoin))
            continue;
        // Automatic ids are AUTO_TASK_ID plus a slot, so the remainder is the slot: AUTO_TASK_ID +
        // 2 gives 2.
        const int coins =
            isAuto ? AutoTaskManager::GetTileCoinValue(order->collects, order->id % AutoTaskManager::AUTO_TASK_ID)
                   : GetTaskValueByRatio(order->collects, TileMatchConfig::Instance->taskCoinRatio);
        order->rewards.emplace_back(TileCoin, coins);
    }
}

void MergeTaskManager::RefreshLittleGameTask()
{
    for (const TaskItemPtr& order : m_currentTasks)
        SetPlayItems(*order);
}

void MergeTaskManager::SetPlayItems(TaskItem& order)
{
    std::optional<MergeReward> items;
    if (order.type != TaskType::UnLockBuildingNeed)
        items = OrderHub::Instance->GetPlayItems(order);
    // Clearing matters on a refresh, where items from an earlier call would otherwise remain.
    if (!items)
        return order.m_rewardLittleItem.clear();
    GameDebug::Log(">>>> 【新任务给的小游戏道具】 ", Format("{0}    num : {1}", items->mergeId, items->count));
    order.SetLittleItem(*std::move(items));
}

bool MergeTaskManager::IsWanted(int mergeId) const
{
    return std::ranges::any_of(m_currentTasks, [mergeId](const TaskItemPtr& order) {
        return FindEntry(order->collects, &MergeTask::CollectItem::mergeId, mergeId) != nullptr;
    });
}

bool MergeTaskManager::IsGroupWanted(int groupId) const
{
    return std::ranges::any_of(m_currentTasks, [groupId](const TaskItemPtr& order) {
        return AutoTaskManager::IsInTaskCollect(*order, groupId);
    });
}

bool MergeTaskManager::HasDisuseTask(int groupId) const
{
    const ChainSettingData::ChainTree* tree = ChainSettingData::Instance->GetTree(groupId);
    const auto isWanted = [this](int group) {
        return IsGroupWanted(group) || std::ranges::any_of(BoardHub::Instance->CarNeeds(), [group](const auto& need) {
                   return MergeDataManager::GetMergeGroupId(need.mergeId) == group;
               });
    };
    // A group without a chain tree gives false, even if an order wants it. Otherwise the
    // producer's own group and its coverGroupId groups are tried, against both the orders on show
    // and the car's needs.
    return tree && (isWanted(groupId) || std::ranges::any_of(tree->coverGroupId, isWanted));
}

int MergeTaskManager::GetCurrentChapterId() const
{
    return m_mainTask ? m_mainTask->GetCurrentChapterId() : MainTaskManager::FinishedChapterId;
}

int MergeTaskManager::GetCurrentGroupId() const
{
    constexpr int FinishedGroupId = 999;
    return m_mainTask && MainTaskManager::IsActive() ? m_mainTask->GetCurrentGroupId() : FinishedGroupId;
}

// ---- About one order

bool MergeTaskManager::IsLocked(const TaskItem& taskItem)
{
    constexpr int Never = 999999;
    // An order of level 12 is locked at player level 11 and opens at 12. From 999999 up it stays
    // locked whatever the player's level.
    return taskItem.level >= Never || LocalUser::Current()->MergeLevel() < taskItem.level;
}

bool MergeTaskManager::IsMaterialTask(const TaskItem& taskItem)
{
    if (taskItem.rewards.empty() || taskItem.rewards.front().type != MergeReward::RewardType::MergeItem)
        return false;
    const auto [groupId, level] = MergeDataManager::ParseMergeId(taskItem.rewards.front().mergeId);
    return MaterialItemManager::GetMaterialBox(groupId, level) != nullptr;
}

int MergeTaskManager::GetTaskValue(const TaskItem& task)
{
    int value = 0;
    // Each entry adds its value once, whatever its count; GetValueInStars multiplies by the count.
    for (const MergeTask::CollectItem& wanted : task.collects)
        value += ItemValueManager::Instance->GetDifficultyValue(wanted.mergeId);
    return value;
}

float MergeTaskManager::GetValueInStars(const std::vector<MergeTask::CollectItem>& collectItems)
{
    const ItemValueManager& values = *ItemValueManager::Instance;
    float sum = 0;
    // An item of difficulty value 50 and ratio 20, wanted twice, adds 50 / 20 * 2 = 5.
    for (const auto& [mergeId, count] : collectItems)
        sum += float(values.GetDifficultyValue(mergeId)) / values.GetStartRatio(mergeId) * float(count);
    return sum;
}

int MergeTaskManager::GetTaskValueByRatio(const std::vector<MergeTask::CollectItem>& collectItems, float ratio)
{
    constexpr float Bonus = 1.2f;
    // With ratio 0.5 and 230 stars, 0.5 * 1.2 * 230 = 138, which CovertStarValue rounds to 140.
    // The lower bound makes even an empty list worth 1.
    return std::max(CovertStarValue(int(RoundHalfEven(ratio * Bonus * GetValueInStars(collectItems)))), 1);
}

int MergeTaskManager::CovertStarValue(int value)
{
    int unit = 1;
    // Each character beyond two multiplies the unit by ten. 1250 has unit 100 and 12.5 rounds to
    // 12, giving 1200, while 1350 gives 1400. Values up to 99 keep unit 1 and stay as they are.
    for (size_t characters = ToText(value).size(); characters > 2; --characters) // a minus sign counts
        unit *= 10;
    return unit * int(RoundHalfEven(double(value) / unit));
}

} // namespace fernhill
