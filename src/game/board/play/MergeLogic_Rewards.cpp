/*
 * Brings rewards to the player, either into the gift area, which is the list
 * userMergeData.rewardItems, or straight onto the board. The list is taken from the front, and new
 * baskets are put ahead of the other entries. AddRewardToArea moves one entry to the board,
 * ForceAddRewardItem skips the list if it can make room, and both end in PlaceReward. An entry
 * that finds no cell waits in the list. Analytics report a reward when its entry is made, not when
 * it reaches the board.
 */
#include "game/board/items/MergeDataManager.h"
#include "game/board/play/MergeLogic.h"
#include "game/core/app/hubs/BoardHub.h"
#include "services/analytics/AnalyticsManager.h"

namespace fernhill {

namespace {

using RewardItem = MergeLogic::RewardItem;

bool IsBasketEntry(const RewardItem& entry)
{
    return entry.mergeId == ItemIds::Basket;
}

RewardItem MakeEntry(const MergeReward& reward)
{
    // An Ftue package gives just its first listed product, without asking GetMergeRewardProducts.
    // The check for an empty list has to come first, because front() needs an element.
    if (!reward.products.empty() && BoardHub::Instance->IsFtuePackage(reward))
        return {reward.mergeId, {reward.products.front().mergeId}};
    return {reward.mergeId, MergeDataManager::GetMergeRewardProducts(reward.products, reward.fixedOrder)};
}

bool IsCardPackage(int mergeId)
{
    const auto [groupId, level] = MergeDataManager::ParseMergeId(mergeId);
    const auto* special = MergeDataManager::Instance->GetSpecialConfig(groupId, level);
    return special && special->item == MergeData::SpecialGameItem::CardPackage;
}

} // namespace

bool MergeLogic::HasRewardItem(int mergeId) const
{
    return std::ranges::find(GetRewardItems(), mergeId, &RewardItem::mergeId) != GetRewardItems().end();
}

// ---- Into the gift area

void MergeLogic::AddRewardItem(const MergeReward& reward, bool refresh, const std::string& source)
{
    // The forced path refreshes the gift area itself, so the refresh argument has no effect there.
    if (GameUtils::IsForceAddMergeItem(reward.mergeId))
        return ForceAddRewardItem(reward, source);
    for (int i = 0; i < reward.count; ++i) {
        RewardItem entry = MakeEntry(reward);
        LogReward(entry, source);
        QueueReward(std::move(entry));
    }
    if (refresh)
        mergeView->RefreshRewardItems();
}

void MergeLogic::Overflow(int mergeId)
{
    QueueReward({mergeId, {}});
    mergeView->RefreshRewardItems();
}

void MergeLogic::QueueReward(RewardItem entry)
{
    std::vector<RewardItem>& entries = userMergeData.rewardItems;
    // New entries go first within their kind: [basket, X] plus Y becomes [basket, Y, X], and
    // another basket goes to the very front.
    const auto place = IsBasketEntry(entry) ? entries.begin() : std::ranges::find_if_not(entries, IsBasketEntry);
    entries.insert(place, std::move(entry));
}

void MergeLogic::SortRewardItems()
{
    std::vector<RewardItem>& entries = userMergeData.rewardItems;
    // Takes out the entries that aren't baskets and appends them again, which restores the
    // baskets-first order that QueueReward builds on.
    Append(entries, TakeIf(entries, std::not_fn(IsBasketEntry)));
}

// ---- Onto the board

void MergeLogic::ForceAddRewardItem(const MergeReward& reward, const std::string& source)
{
    for (int i = 0; i < reward.count; ++i) {
        RewardItem entry = MakeEntry(reward);
        LogReward(entry, source);
        // Searched anew for each copy, as the one before may have filled the last cell found.
        if (const Position cell = MakeRoom(); cell.IsAvailable())
            PlaceReward(std::move(entry), cell);
        else
            QueueReward(std::move(entry));
    }
    mergeView->RefreshRewardItems();
}

Position MergeLogic::MakeRoom()
{
    // A reserved cell may be empty by now, but a new item on it would be taken away with the reserved ones.
    for (const Position cell : BoardCells) {
        if (!GetMergeItem(cell) && !IsReserved(cell))
            return cell;
    }
    const Position cell = GetMinValueNoTaskPos();
    if (cell.IsAvailable()) {
        // The evicted item keeps just its merge id in the gift area, and that id has to be read
        // before ClearCell empties the cell.
        QueueReward({GetMergeItem(cell)->MergeId(), {}});
        ClearCell(cell);
    }
    return cell;
}

bool MergeLogic::AddRewardToArea()
{
    std::vector<RewardItem>& entries = userMergeData.rewardItems;
    // An empty list counts as success, so false means that an entry is waiting and found no free
    // cell.
    if (entries.empty())
        return true;
    RewardItem entry = std::move(entries.front());
    entries.erase(entries.begin()); // first: a package's rewards may join the list

    // A card package that can't be sent goes on to the board like an ordinary entry.
    if (IsCardPackage(entry.mergeId) && BoardHub::Instance->SendCardPackage(entry.mergeId, entry.products)) {
        mergeView->RefreshRewardItems();
        return true;
    }
    const Position cell = GetEmptyAreaPos();
    if (cell.IsAvailable())
        PlaceReward(std::move(entry), cell);
    else
        entries.insert(entries.begin(), std::move(entry));
    return cell.IsAvailable();
}

void MergeLogic::PlaceReward(RewardItem entry, Position cell)
{
    SetMergeItem(cell, entry.mergeId);
    if (IsBasketEntry(entry))
        AssignBasket(*GetMergeItem(cell));
    else if (!entry.products.empty())
        SetItemProducts(cell, std::move(entry.products));
    if (IsPlaying())
        FlyIn(cell);
    else if (Item& item = *GetMergeItem(cell); item.boosterItemTime > 0)
        item.boosterItemTime = DateTime::Of(9999, 1, 1).ticks; // a hat's time begins when the board is shown
}

// ---- Analytics

void MergeLogic::LogReward(const RewardItem& entry, const std::string& source)
{
    if (source.empty())
        return;
    LogAddRewardEvent(entry.mergeId, source);
    LogAddGiftEvent(entry.mergeId, source);
    for (const int product : entry.products)
        LogAddRewardEvent(product, source);
}

void MergeLogic::LogAddRewardEvent(int mergeId, const std::string& source)
{
    const auto [groupId, level] = MergeDataManager::ParseMergeId(mergeId);
    // The value doubles with each level, so an item of level 3 is reported as 8. Items with
    // neither a special nor a resource config log nothing.
    const double value = std::ldexp(1, level);
    if (const auto* special = MergeDataManager::Instance->GetSpecialConfig(groupId, level))
        AnalyticsManager::LogEvent<AnalyticsGA>(Format("SpecialItem:Get:{0}:{1}", EnumName(special->item), source),
                                                value);
    if (const auto* resource = MergeDataManager::Instance->GetCollectConfig(groupId, level))
        AnalyticsManager::LogEvent<AnalyticsGA>(Format("ResourceItem:Get:{0}:{1}", EnumName(resource->type), source),
                                                value);
}

void MergeLogic::LogAddGiftEvent(int mergeId, const std::string& source)
{
    const auto [groupId, level] = MergeDataManager::ParseMergeId(mergeId);
    if (const auto* gift = MergeDataManager::Instance->GetGiftConfig(groupId, level)) {
        for (const int product : GetGiftProducts(*gift))
            LogAddRewardEvent(product, source);
    }
}

} // namespace fernhill
