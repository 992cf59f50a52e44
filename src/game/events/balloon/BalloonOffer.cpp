/*
 * Works out what a balloon brings for an order and what it costs. MissingItems is the base: its
 * total value is compared with the value line, which decides between carrying the first missing
 * items and a single, possibly lowered one. Cost prices the items it is given, so a lowered item
 * is priced at its lower level.
 */
#include "game/events/balloon/BalloonOffer.h"

#include "game/board/items/ItemValueManager.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board/orders/ChainManager.h"
#include "game/board/play/MergeLogic.h"
#include "game/core/tables/RewardTables.h"
#include "game/shop/purchase/Rounding.h"

namespace fernhill::BalloonOffer {

namespace {

constexpr size_t MostItems = 2;

int SellValue(int mergeId)
{
    return MergeDataManager::Instance->GetItemSellValue(mergeId);
}

// Under the old configuration the table's line is divided by the difficulty factor and rounded up
// to a whole value.
int ValueLine()
{
    const int line = HotAirBloonSettingData::Instance->valueLine;
    return ItemValueManager::UseNewConfig() ? line
                                            : RoundToWhole(line / double(MergeLogic::GetDifficultTime()), Rounding::Up);
}

std::vector<int> MissingItems(const MergeTask::TaskItem& order)
{
    std::vector<int> missing;
    for (const MergeTask::CollectItem& wanted : order.collects) {
        // Only a count of zero makes an item missing.
        if (MergeLogic::Instance->GetAreaItemCount(wanted) == 0)
            missing.push_back(wanted.mergeId);
    }
    return missing;
}

int Lowered(int mergeId, int line)
{
    const auto [group, level] = MergeDataManager::ParseMergeId(mergeId);
    const int value = SellValue(mergeId);
    // With a line of 100, a value of 250 goes down two levels, 150 one, and 100 none. If the level
    // is smaller than the steps, the item stays as it is.
    const int steps = value > 2 * line ? 2 : value > line ? 1 : 0;
    return level >= steps ? MergeDataManager::GetMergeId(group, level - steps) : mergeId;
}

} // namespace

int MissingValue(const MergeTask::TaskItem& order)
{
    int value = 0;
    for (const int mergeId : MissingItems(order))
        value += SellValue(mergeId);
    return value;
}

std::vector<int> ItemsFor(const MergeTask::TaskItem& order)
{
    std::vector<int> missing = MissingItems(order);
    // The maximum needs a list that isn't empty, hence the first test. With a line of 100, items
    // worth 60 and 50 exceed it together, so only the 60 is carried, and not lowered.
    if (const int line = ValueLine(); !missing.empty() && MissingValue(order) > line)
        return {Lowered(std::ranges::max(missing, {}, &SellValue), line)};
    // The minimum keeps resize from padding a shorter list with zeros, which would pass as merge
    // ids.
    missing.resize(std::min(missing.size(), MostItems));
    return missing;
}

int Cost(std::span<const int> items)
{
    double value = 0;
    for (const int mergeId : items) {
        const int group = MergeDataManager::ParseMergeId(mergeId).first;
        const double difficulty =
            ItemValueManager::UseNewConfig() ? 1 : ChainManager::Instance->GetDifficultScore(group);
        value += SellValue(mergeId) * difficulty;
    }
    // Rounding comes once, after the sum: values 10 and 15 with difficulty 1 and a factor of 0.1
    // make 2.5, so 3 diamonds.
    return RoundToWhole(value * HotAirBloonSettingData::Instance->diamondTime, Rounding::Up);
}

} // namespace fernhill::BalloonOffer
