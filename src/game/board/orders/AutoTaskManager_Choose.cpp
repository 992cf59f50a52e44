/*
 * Decides which items an order asks for. FindCandidates lists the groups of the current chains and
 * scores each by what the player owns, less what open orders want, less penalties for repetition.
 * ChooseCollects draws one of the best three, picks the level that fits the slot's value range and
 * lets ChooseSecondItem add a by-product of a group in shortage. The material car takes the same
 * path with its own slot and ignore list. Nothing here changes an order; the choice rests on the
 * board, the current orders and the slots' saved history.
 */
#include "game/board/orders/AutoTaskManager.h"

#include "engine/base/values/Lists.h"
#include "engine/base/values/StableSort.h"
#include "game/board/items/ItemValueManager.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board/orders/ChainManager.h"
#include "game/board/orders/MergeTaskManager.h"
#include "game/board/play/MergeLogic.h"
#include "game/core/util/GameRandom.h"

namespace fernhill {

namespace {

const AutoTaskSettingData::TaskRange& RangeAt(int index)
{
    return AutoTaskSettingData::Instance->taskRanges.at(size_t(index));
}

int ValueOf(int groupId, int level)
{
    return ItemValueManager::Instance->GetDifficultyValue(groupId, level);
}

int TopLevel(int groupId)
{
    return MergeDataManager::Instance->GetGroupMaxLevel(groupId);
}

// The best level that the player has obtained, else the lowest that produces.
const MergeData::ContainerItem* PlayersProducer(int groupId)
{
    const MergeDataManager& items = *MergeDataManager::Instance;
    // The best obtained level may not produce, so the loop looks for the lowest level that does.
    // The result is null if the group has none.
    const auto* producer = items.GetContainerConfig(groupId, MergeLogic::Instance->GetMaxInfoLevel(groupId));
    for (int level = 0; !producer && level <= TopLevel(groupId); ++level)
        producer = items.GetContainerConfig(groupId, level);
    return producer;
}

// A gift that gives a few items doesn't count, nor does a producer that is still to come or has retired.
bool GivesForLong(int producerGroup)
{
    const ChainManager::UserChain* chain = ChainManager::Instance->GetChain(producerGroup);
    // A frozen chain still counts, since just None and retired ones are ruled out. IsDisusedItem
    // also catches a producer that another retired chain covers.
    return chain && chain->state != ChainManager::UserChainState::None &&
           !ChainManager::Instance->IsDisusedItem(producerGroup);
}

} // namespace

AutoTaskManager::Collects AutoTaskManager::ChooseCollects(int index,
                                                          std::vector<int> ChainSettingData::ChainTree::* ignored) const
{
    constexpr int BestCandidates = 3;
    std::vector<ValueInfo> candidates = FindCandidates(index, ignored);
    if (candidates.empty())
        return {};
    // The highest score comes first, so groups that the player has in surplus are preferred to
    // those in shortage.
    StableSort(candidates, std::greater(), &ValueInfo::penaltyScore);
    // The upper bound is exclusive: with five candidates this draws 0, 1 or 2, with one it draws
    // 0.
    const int chosen = GameRandom::Range(0, std::min(BestCandidates, int(candidates.size())));
    const int groupId = candidates[size_t(chosen)].groupId;

    const AutoTaskSettingData::TaskRange& range = RangeAt(index);
    // The + 1 lets the draw reach maxValue itself.
    const int target = range.randomValue ? GameRandom::Range(range.minValue, range.maxValue + 1) : range.minValue;
    int level = 0;
    // Takes the lowest level that is worth the target, or the top level if none is. With values 1,
    // 2, 4, 8 and a target of 5 the result is level 3, worth 8.
    while (level < TopLevel(groupId) && ValueOf(groupId, level) < target)
        ++level;

    Collects wanted{{MergeDataManager::GetMergeId(groupId, level), 1}};
    // The first item may cost more than maxValue. The rest is then negative, and no second item
    // fits. The candidates are moved away here and can't be used afterwards.
    if (const int second = ChooseSecondItem(index, std::move(candidates), range.maxValue - ValueOf(groupId, level)))
        wanted.push_back({second, 1});
    return wanted;
}

std::vector<MergeReward> AutoTaskManager::GetCollectItemsByMaterialTask() const
{
    std::vector<MergeReward> needs;
    // The car's range and slot must exist, because the lookups by MaterialCarSlot throw otherwise.
    for (const MergeTask::CollectItem& wanted :
         ChooseCollects(MaterialCarSlot, &ChainSettingData::ChainTree::m_listMaterialCarTaskIgnoreGroups))
        needs.emplace_back(MergeReward::RewardType::MergeItem, 1, wanted.mergeId);
    if (needs.empty())
        Log::Error("AutoTaskManager", "没有生成任务");
    return needs;
}

std::vector<AutoTaskManager::ValueInfo> AutoTaskManager::FindCandidates(
    int index, std::vector<int> ChainSettingData::ChainTree::* ignored) const
{
    const AutoTaskSettingData::TaskRange& range = RangeAt(index);
    std::vector<ValueInfo> candidates;
    for (const int chainId : ChainManager::Instance->GetCurrentChains()) {
        const ChainSettingData::ChainTree* tree = ChainSettingData::Instance->GetTree(chainId);
        if (!tree)
            continue;
        // A group that two current chains cover is listed twice, with the penalty worked out for
        // each chain, and so has two chances in the draw.
        for (const int groupId : tree->coverGroupId) {
            // A group whose top level is worth less than minValue could never fill this range, so
            // it is left out early.
            if (Contains(tree->*ignored, groupId) || ValueOf(groupId, TopLevel(groupId)) < range.minValue)
                continue;
            ValueInfo& info = candidates.emplace_back(ValueInfo{groupId});
            // The call also sets maxCollectValue, which ChooseSecondItem later uses as a price
            // limit.
            info.ownValue = GetOwnValue(groupId, range.maxValue, info.maxCollectValue);
            info.penaltyScore = float(info.ownValue) - GetPenaltyScore(groupId, index, tree->coverGroupId);
        }
    }
    return candidates;
}

// Working off the worst shortage leaves by-products on the board; the second item asks for those.
int AutoTaskManager::ChooseSecondItem(int index, std::vector<ValueInfo> candidates, int valueLeft) const
{
    constexpr int LowestLevel = 2;
    // Just groups with more asked for than owned count as a shortage. For those at least one order
    // was counted, so their maxCollectValue has been set from a real demand.
    std::erase_if(candidates, [](const ValueInfo& info) { return info.ownValue >= 0; });
    // Ascending order puts the most negative value, the worst shortage, first.
    StableSort(candidates, {}, &ValueInfo::ownValue);
    for (const ValueInfo& shortage : candidates) {
        const int groupId = GetChainOtherGroup(shortage.groupId);
        if (groupId == -1 || IsInCurrentTasks(index, groupId))
            continue;
        // The by-product must be worth less than the dearest item asked of the short group and
        // less than what the first item left of the range.
        const int budget = std::min(shortage.maxCollectValue, valueLeft);
        int mergeId = 0;
        // The last level below the budget wins. If levels 2, 3 and 4 are worth 4, 8 and 16, a
        // budget of 10 gives level 3, and a budget of 4 gives nothing because the comparison is
        // strict.
        for (int level = LowestLevel; level <= TopLevel(groupId) && ValueOf(groupId, level) < budget; ++level)
            mergeId = MergeDataManager::GetMergeId(groupId, level);
        // The first shortage with a free by-product settles the matter, even when no level fits
        // and this returns 0.
        return mergeId;
    }
    return 0;
}

// With a maxValue of 10 and levels worth 1, 3, 9 and 27, two items of level 0 and one of level 2
// make 11. An order for level 2 takes off 9, so the result is 2 and maxCollectValue is 9. A
// negative result means a shortage.
int AutoTaskManager::GetOwnValue(int groupId, int maxValue, int& maxCollectValue)
{
    int value = 0;
    for (int level = 0; level <= TopLevel(groupId); ++level) {
        const int count = MergeLogic::Instance->GetAreaItemCount(MergeDataManager::GetMergeId(groupId, level));
        if (count == 0)
            continue;
        const int each = ValueOf(groupId, level);
        // Stopping here relies on values that rise with the level. Items too dear for the range
        // aren't counted as owned.
        if (each > maxValue)
            break;
        value += count * each;
    }

    // The -1 remains if no order asks for the group within the range.
    maxCollectValue = -1;
    for (const TaskItemPtr& order : MergeTaskManager::Instance->GetCurrentTasks()) {
        for (const MergeTask::CollectItem& wanted : order->collects) {
            const auto [wantedGroup, level] = MergeDataManager::ParseMergeId(wanted.mergeId);
            if (wantedGroup != groupId)
                continue;
            // Demands above maxValue are skipped just as such items are above, so both sides cover
            // the same levels.
            if (const int asked = ValueOf(groupId, level); asked <= maxValue) {
                value -= asked;
                maxCollectValue = std::max(maxCollectValue, asked);
            }
        }
    }
    return value;
}

float AutoTaskManager::GetPenaltyScore(int groupId, int index, const std::vector<int>& coverGroups) const
{
    const TaskInfo& slot = m_userData.tasks.at(size_t(index));
    const auto wasWantedLast = [&](int group) { return Contains(slot.lastCollects, group); };
    const auto isWantedByOthers = [&](int group) {
        return std::ranges::any_of(MergeTaskManager::Instance->GetCurrentTasks(), [&](const TaskItemPtr& order) {
            // The slot's own order is told apart by its pointer and doesn't count against itself.
            return order != slot.item && IsInTaskCollect(*order, group);
        });
    };
    // Adds one penalty if the condition holds for the group itself and another if it holds for a
    // different group of the chain. With 5 for the item and 2 for the chain, a last order that
    // wanted both costs 7. Several other groups still cost 2 just once.
    const auto penaltyIf = [&](auto&& holds, float forItem, float forChain) {
        const bool isItem = Contains(coverGroups, groupId) && holds(groupId);
        const bool isChain =
            std::ranges::any_of(coverGroups, [&](int group) { return group != groupId && holds(group); });
        return (isItem ? forItem : 0) + (isChain ? forChain : 0);
    };

    const AutoTaskSettingData& table = *AutoTaskSettingData::Instance;
    // The floor of 0 keeps negative table values from turning the penalty into a bonus.
    return std::max(penaltyIf(wasWantedLast, table.penaltyScore_ItemInLast, table.penaltyScore_ChainInLast) +
                        penaltyIf(isWantedByOthers, table.penaltyScore_ItemInOther, table.penaltyScore_ChainInOther),
                    0.f);
}

int AutoTaskManager::GetChainOtherGroup(int groupId)
{
    std::vector<int> others; // with repeats, so that frequent products weigh more
    for (const int producerGroup : MergeDataManager::Instance->GetFromGroupList(groupId)) {
        if (!GivesForLong(producerGroup))
            continue; // an order for its products would block the slot
        const MergeData::ContainerItem* producer = PlayersProducer(producerGroup);
        // One lasting producer without any producing level ends the search, even if products were
        // already collected.
        if (!producer)
            return -1;
        for (const MergeData::ProductItem& product : producer->Makes()) {
            // A product list with groups 5, 5 and 7 makes group 5 twice as likely as 7. The group
            // that was asked about is left out.
            if (const int other = MergeDataManager::GetMergeGroupId(product.mergeId); other != groupId)
                others.push_back(other);
        }
    }
    return others.empty() ? -1 : others[size_t(GameRandom::Range(0, int(others.size())))];
}

bool AutoTaskManager::CanBeMade(int mergeId)
{
    const int groupId = MergeDataManager::GetMergeGroupId(mergeId);
    return std::ranges::any_of(MergeDataManager::Instance->GetFromGroupList(groupId), [mergeId](int producerGroup) {
        const MergeData::ContainerItem* producer = PlayersProducer(producerGroup);
        // The test uses the producer at the player's best level, so an item that just a higher
        // level gives doesn't count yet.
        return producer && GivesForLong(producerGroup) && producer->Gives(mergeId);
    });
}

bool AutoTaskManager::IsInCurrentTasks(int index, int groupId) const
{
    const TaskItemPtr& own = m_userData.tasks.at(size_t(index)).item;
    // While CreateTask runs, the slot is already empty and IsGroupWanted alone decides. For the
    // car, nothing has cleared the slot first.
    return (own && IsInTaskCollect(*own, groupId)) || MergeTaskManager::Instance->IsGroupWanted(groupId);
}

bool AutoTaskManager::IsInTaskCollect(const MergeTask::TaskItem& order, int groupId)
{
    return std::ranges::any_of(order.collects, [groupId](const MergeTask::CollectItem& wanted) {
        // The level is ignored: an order for one item of a group stands for the whole group.
        return MergeDataManager::GetMergeGroupId(wanted.mergeId) == groupId;
    });
}

} // namespace fernhill
