/*
 * Creates, restores, pays and replaces the orders that the player works on. Saved orders pass
 * through Restore into MergeTaskManager's current list; after that, FinishTask reads the type and
 * id of a finished order to choose what follows: the next chain order, nothing for a cover order,
 * or a new order for the slot. What a slot asks for comes from ChooseCollects, which looks at the
 * current orders and at the slot's lastCollects, so both must be up to date before it runs. Init
 * must come first, because it makes one slot for each range, and MergeTaskManager::Instance must
 * exist by then.
 */
#include "game/board/orders/AutoTaskManager.h"

#include "game/board/items/ItemValueManager.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board/orders/MergeTaskManager.h"
#include "game/board/play/MergeLogic.h"
#include "game/core/app/hubs/OrderHub.h"
#include "game/core/player/ArchiveLoader.h"
#include "game/core/player/LocalUser.h"
#include "game/core/tables/MapTables.h"
#include "game/core/tables/TileMatchTables.h"

namespace fernhill {

namespace {

using Collects = AutoTaskManager::Collects;
using RewardType = MergeReward::RewardType;
using TaskItem = MergeTask::TaskItem;
using TaskType = MergeTask::TaskType;

constexpr char KEY_USERDATA[] = "AutoTask_UserData";

const AutoTaskSettingData& Settings()
{
    return *AutoTaskSettingData::Instance;
}

const AutoTaskSettingData::TaskRange& RangeAt(int index)
{
    // An index outside the table throws, a negative one too, since it turns into a huge size_t.
    return Settings().taskRanges.at(size_t(index));
}

// Whether an order wants or pays an item that the tables no longer have.
bool IsObsolete(const TaskItemPtr& order)
{
    const auto isGone = [](int mergeId) { return !MergeDataManager::Instance->IsAvailableItem(mergeId); };
    return order && (std::ranges::any_of(order->collects, isGone, &MergeTask::CollectItem::mergeId) ||
                     std::ranges::any_of(order->rewards, [&](const MergeReward& reward) {
                         // Just item rewards are looked up; stars and coins name no item.
                         return reward.type == RewardType::MergeItem && isGone(reward.mergeId);
                     }));
}

// Adds a saved order to the current ones. An empty or obsolete one is dropped.
void Restore(TaskItemPtr& order)
{
    // The parameter is a reference, so this clears the saved pointer itself. A slot then counts as
    // empty and gets a new order, and Init erases the empty cover orders.
    if (order && (order->collects.empty() || IsObsolete(order)))
        order.reset();
    if (order)
        MergeTaskManager::Instance->AddCurrentTask(order);
}

// Orders of earlier versions may ask for what only a later producer gives. They no longer do, and pay the same.
void DropImpossible(MergeTask::TaskItem& order)
{
    // An item stays if HasMergeItem finds it or a lasting producer can give it. The order may end
    // up with no items, which is why Init calls this before Restore, where empty orders are
    // dropped.
    std::erase_if(order.collects, [](const MergeTask::CollectItem& wanted) {
        return !MergeLogic::Instance->HasMergeItem(wanted.mergeId) && !AutoTaskManager::CanBeMade(wanted.mergeId);
    });
}

void Announce(const TaskItemPtr& order)
{
    MergeTaskManager::Instance->AddCurrentTask(order);
    OrderHub::Instance->OnNewTask();
}

// Higher levels pay less for each point of value; better producers don't lower the pay.
int StarsFor(const Collects& wanted, float ratio)
{
    const ItemValueManager& values = *ItemValueManager::Instance;
    float sum = 0;
    // Items are valued one at a time because each has its own divisors. With m_k 0.5, an item of
    // level 2 worth 40 at difficulty ratio 2 adds 40 / 2 / (0.5 * 2 + 1) = 10.
    for (const MergeTask::CollectItem& item : wanted) {
        const float level = float(MergeDataManager::GetMergeLevel(item.mergeId));
        sum += MergeTaskManager::GetValueInStars({item}) / values.GetDifficultyRatio(item.mergeId) /
               (Settings().m_k * level + 1);
    }
    return MergeTaskManager::CovertStarValue(int(RoundHalfEven(sum * Settings().defaultRatio * ratio)));
}

MergeReward MaterialBoxesFor(const Collects& wanted, const AutoTaskSettingData::TaskRange& range)
{
    constexpr size_t PaidBox = 1;
    // Unlike the star pay, this value isn't reduced by level or difficulty ratio. The fraction is
    // cut off before the box count is looked up.
    const float value = MergeTaskManager::GetValueInStars(wanted) * range.ratio * Settings().defaultRatio;
    return {RewardType::MergeItem, range.GetBoxCount(int(value)),
            MaterialItemConfig::Instance->materialBoxes.at(PaidBox).itemId};
}

std::vector<MergeReward> RewardsFor(const Collects& wanted, int index)
{
    // Boxes replace the stars in a material slot. The card and the coins come on top in both kinds
    // of slot.
    const AutoTaskSettingData::TaskRange& range = RangeAt(index);
    std::vector<MergeReward> rewards;
    if (range.materialTask)
        rewards.push_back(MaterialBoxesFor(wanted, range));
    else
        rewards.emplace_back(RewardType::Star, AutoTaskManager::GetTaskStarValue(wanted, index));
    if (MergeDataManager::Instance->IsAvailableItem(range.cardItem))
        rewards.emplace_back(RewardType::MergeItem, 1, range.cardItem);
    if (OrderHub::Instance->IsPetActive())
        rewards.emplace_back(RewardType::TileCoin, AutoTaskManager::GetTileCoinValue(wanted, index));
    return rewards;
}

void EmptySlot(AutoTaskManager::TaskInfo& slot)
{
    // An empty slot keeps its lastCollects. FinishTask clears the slot and CreateTask clears it
    // again; without this exit the second call would wipe the groups just noted.
    if (!slot.item)
        return;
    slot.lastCollects.clear();
    // The groups must be noted before the reset below, which may free the order.
    for (const MergeTask::CollectItem& wanted : slot.item->collects)
        slot.lastCollects.push_back(MergeDataManager::GetMergeGroupId(wanted.mergeId));
    slot.item.reset();
}

// None after the chain's last order.
TaskItemPtr ChainOrder(const ChainSettingData::ChainTree& tree, int index)
{
    if (index < 0 || index >= int(tree.taskItem.size()))
        return nullptr;
    const TaskItem& scripted = tree.taskItem[size_t(index)];
    // The id holds both parts: group 12 at position 3 gives 12 * 30000 + 3 = 360003, and
    // RefreshChainTask divides by 30000 to get 12 back. Positions must therefore stay below 30000.
    return std::make_shared<TaskItem>(TaskItem{.id = tree.containerGroupId * AutoTaskManager::CHAIN_TASK_ID + index,
                                               .rewards = scripted.rewards,
                                               .collects = scripted.collects,
                                               .type = TaskType::Chain});
}

} // namespace

void AutoTaskManager::Init()
{
    m_userData = ArchiveLoader::Load<UserData>(KEY_USERDATA);
    // The list can grow with the table but never shrinks, so a saved order whose range is gone
    // keeps its slot until it is finished.
    m_userData.tasks.resize(std::max(m_userData.tasks.size(), Settings().taskRanges.size()));

    for (auto& [groupId, chain] : m_userData.chainTasks) {
        // An obsolete chain order is rebuilt from the table at the same position. Restore would
        // drop it, and the chain would stop there. A chain that has ended holds no order and is
        // left alone.
        if (const auto* const tree = ChainSettingData::Instance->GetTree(groupId); tree && IsObsolete(chain.item))
            chain.item = ChainOrder(*tree, chain.index);
        Restore(chain.item);
    }
    for (TaskInfo& slot : m_userData.tasks) {
        // This has to come before Restore, which drops the order if no wanted item is left.
        if (slot.item)
            DropImpossible(*slot.item);
        Restore(slot.item);
    }
    std::ranges::for_each(m_userData.coverTasks, Restore);
    // Restore leaves null pointers behind for the dropped orders, and other code here expects real
    // ones.
    std::erase(m_userData.coverTasks, nullptr);
    // New orders come last, since choosing their items weighs the restored ones.
    RefreshAutoTask();
}

void AutoTaskManager::SaveUserData()
{
    ArchiveLoader::Save(KEY_USERDATA, m_userData);
}

void AutoTaskManager::FinishTask(const TaskItemPtr& item)
{
    if (item->type == TaskType::Chain)
        return RefreshChainTask(*item);
    if (item->type == TaskType::Cover) {
        std::erase(m_userData.coverTasks, item);
        return;
    }

    // Other types are treated as slot orders, so the id must be AUTO_TASK_ID plus the slot: 20003
    // % 20000 gives slot 3.
    const size_t finished = size_t(item->id % AUTO_TASK_ID);
    if (finished < m_userData.tasks.size())
        EmptySlot(m_userData.tasks[finished]); // also when its range has closed meanwhile
    CreateTask(int(finished));
    // Material slots that are still empty get another try whenever a slot order is finished. Other
    // empty slots wait for RefreshAutoTask. Indexing tasks by range is valid because Init made at
    // least one slot for each range.
    for (size_t index = 0; index < Settings().taskRanges.size(); ++index) {
        if (index != finished && Settings().taskRanges[index].materialTask && !m_userData.tasks[index].item)
            CreateTask(int(index));
    }
}

// ---- Slots

bool AutoTaskManager::IsFinishMainTask()
{
    return LocalUser::Current()->FinishMainChapter();
}

bool AutoTaskManager::IsTaskActive(const AutoTaskSettingData::TaskRange& range)
{
    return LocalUser::Current()->MergeLevel() >= range.openLevel && (!range.waitMainTask || IsFinishMainTask());
}

void AutoTaskManager::RefreshAutoTask()
{
    for (size_t index = 0; index < m_userData.tasks.size(); ++index) {
        // CreateTask ignores slots beyond the table and ranges that aren't active, so they stay
        // empty.
        if (!m_userData.tasks[index].item)
            CreateTask(int(index));
    }
    TryCreateCoverTasks();
}

void AutoTaskManager::CreateTask(int index)
{
    // Leaving here keeps an existing order in place when the range isn't active.
    if (index < 0 || index >= int(Settings().taskRanges.size()) || !IsTaskActive(RangeAt(index)))
        return;
    TaskInfo& slot = m_userData.tasks[size_t(index)];
    // The old order must leave the current list before the choice, or its demands would still
    // lower the own value of the groups it asks for.
    if (slot.item)
        MergeTaskManager::Instance->RemoveCurrentTasks(slot.item);
    // This fills lastCollects, which GetPenaltyScore reads during the choice below.
    EmptySlot(slot);

    const Collects wanted = ChooseCollects(index, &ChainSettingData::ChainTree::taskIgnoreGroups);
    // The slot stays empty here, so the next RefreshAutoTask tries it again.
    if (wanted.empty())
        return Log::Error("", "没有生成任务");
    slot.item = std::make_shared<TaskItem>(TaskItem{
        .id = AUTO_TASK_ID + index, .rewards = RewardsFor(wanted, index), .collects = wanted, .type = TaskType::Auto});
    MergeTaskManager::Instance->AddCurrentTask(slot.item);
}

int AutoTaskManager::GetTaskStarValue(const Collects& wanted, int index)
{
    return StarsFor(wanted, RangeAt(index).ratio);
}

int AutoTaskManager::GetCoverTaskStarValue(const Collects& wanted)
{
    // Cover orders have no range, so one common ratio stands in for it.
    return StarsFor(wanted, Settings().coverTaskRatio);
}

int AutoTaskManager::GetTileCoinValue(const Collects& wanted, int index)
{
    const float coins =
        MergeTaskManager::GetValueInStars(wanted) * RangeAt(index).ratio * TileMatchConfig::Instance->taskCoinRatio;
    // Even a cheap order pays at least one coin.
    return std::max(MergeTaskManager::CovertStarValue(int(RoundHalfEven(coins))), 1);
}

// ---- Cover orders

int AutoTaskManager::UserData::GetCoverTaskId()
{
    constexpr int LastCounter = 99, Step = 10;
    // The counter runs 1, 2, up to 99 and then back to 1, as 99 % 99 + 1 = 1. The ids run from
    // 20010 to 20990 in steps of 10, so an id comes back after 99 cover orders.
    taskId = taskId % LastCounter + 1;
    return AUTO_TASK_ID + Step * taskId;
}

void AutoTaskManager::TryCreateCoverTasks()
{
    for (const auto& [itemId, count] : ItemValueManager::Instance->GetCoverTaskConfigs())
        TryCreateCoverTask(itemId);
}

void AutoTaskManager::TryCreateCoverTask(const TaskItem& finishTask)
{
    for (const MergeTask::CollectItem& wanted : finishTask.collects)
        TryCreateCoverTask(wanted.mergeId);
}

void AutoTaskManager::TryCreateCoverTask(int itemId)
{
    const ItemValueManager& values = *ItemValueManager::Instance;
    if (!values.NeedCreateCoverTask(itemId) || !IsFinishMainTask() || values.GetCoverTaskCollectCount(itemId) < 1)
        return;
    // A count of 3 gives three entries of one piece each, not one entry of three. The round
    // brackets matter: they choose the constructor that repeats an element.
    const Collects wanted(size_t(values.GetCoverTaskCollectCount(itemId)), {itemId, 1});
    const auto order =
        std::make_shared<TaskItem>(TaskItem{.id = m_userData.GetCoverTaskId(),
                                            .rewards = {{RewardType::Star, GetCoverTaskStarValue(wanted)}},
                                            .collects = wanted,
                                            .type = TaskType::Cover});
    // SaveUserData writes this list, so the order must be in it to survive a restart; Announce
    // just shows it.
    m_userData.coverTasks.push_back(order);
    Announce(order);
}

// ---- Chain orders

void AutoTaskManager::TryCreateChainTask(const ChainSettingData::ChainTree* tree)
{
    const TaskItemPtr order = tree ? ChainOrder(*tree, 0) : nullptr;
    // The order is tested first, so a chain without orders gets no entry. The result of Add keeps
    // a chain that already has an entry from starting again.
    if (order && m_userData.chainTasks.Add(tree->containerGroupId, {0, order}))
        Announce(order);
}

void AutoTaskManager::RefreshChainTask(const TaskItem& item)
{
    const int groupId = item.id / CHAIN_TASK_ID;
    ChainTask* chain = m_userData.chainTasks.Find(groupId);
    if (!chain)
        return;
    const ChainSettingData::ChainTree* tree = ChainSettingData::Instance->GetTree(groupId);
    // The position moves on just while the chain is still in the table. After the last order the
    // item becomes null, but the entry stays and marks the chain as begun.
    chain->item = tree ? ChainOrder(*tree, ++chain->index) : nullptr;
    if (const TaskItemPtr next = chain->item)
        Announce(next);
}

void AutoTaskManager::CreateBuildingNeedTask(int needItemID, int groupID, int index, int needNum,
                                             std::string sImageIcon)
{
    // This order pays nothing and isn't put into m_userData, so SaveUserData doesn't keep it. Ids
    // are unique just for indexes 0 to 9: group 7 with index 12 would give 900082, the same as
    // group 8 with index 2.
    MergeTaskManager::Instance->AddCurrentTask(std::make_shared<TaskItem>(TaskItem{.id = BuildingTaskId(groupID, index),
                                                                                   .collects = {{needItemID, needNum}},
                                                                                   .type = TaskType::UnLockBuildingNeed,
                                                                                   .m_sIcon = std::move(sImageIcon)}));
}

void AutoTaskManager::RemoveBuildingNeedTask(int groupID, int index)
{
    const std::vector<TaskItemPtr>& orders = MergeTaskManager::Instance->GetCurrentTasks();
    const auto order = std::ranges::find(orders, BuildingTaskId(groupID, index), &TaskItem::id);
    // Removing an order that isn't current does nothing.
    if (order != orders.end())
        MergeTaskManager::Instance->RemoveCurrentTasks(*order);
}

} // namespace fernhill
