/*
 * Adds this game's rules to the board's drops and merges. Drop and DropOnOtherItem sort out
 * translators, special items and baskets, and AsksBeforeMerge can hold a merge back until the
 * player agrees. InitItem and InitMergedItem set the timers and stock of an item from the config
 * tables, while GenMergedRewards places the bonus drops. The announcements compare with the stored
 * discovery state, so they have to run before the new item is recorded there.
 */
#include "game/board/items/ItemManualManager.h"
#include "game/board/items/ItemValueManager.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board/orders/ChainManager.h"
#include "game/board/play/MergeLogic.h"
#include "game/core/app/hubs/BoardHub.h"
#include "game/core/attention/MapPopManager.h"
#include "game/core/player/LocalUser.h"
#include "game/core/tables/BoardTables.h"
#include "game/core/tables/BubbleSettingData.h"
#include "game/core/tables/MergeAppSettingData.h"
#include "game/core/tables/ModuleSwitch.h"
#include "game/core/util/GameMapUtils.h"
#include "services/analytics/ShuShuSDK.h"
#include "services/analytics/ThinkingAnalyticsUtils.h"

namespace fernhill {

namespace {

using Item = MergeBoard::Item;
using BubbleType = BubbleSettingData::ConfigGroup::BubbleType;

constexpr int MostEnergyBubbles = 9999;
constexpr int FirstProducerGroups[] = {0, 3, 6, 9, 15};

// Gives a point in time, not a duration: the item stores the tick at which the wait is over.
int64_t InSeconds(int seconds)
{
    return GameApp::ProtectUTCTime().AddSeconds(seconds).ticks;
}

// Replaces the products outright, so after a merge it may only run when there is nothing left to
// keep.
void StartFactory(Item& item, const MergeData::FactoryItem& config)
{
    item.factoryDelay = InSeconds(config.delay);
    item.products = MergeDataManager::GetProducts(config.products, config.count);
}

// Rolls fresh content for the merged gift but carries over the producers from both sides, which
// would otherwise be lost; other leftovers are dropped. Five new products and one producer on each
// side make seven. The old products are read before they are overwritten, hence the separate list.
void RenewKeepingProducers(Item& merged, const Item& source, const MergeData::GiftItem& config)
{
    const auto isProducer = [](int id) {
        return MergeDataManager::Instance->IsContainerItem(MergeDataManager::GetMergeGroupId(id));
    };
    std::vector<int> content = MergeBoard::GetGiftProducts(config);
    std::ranges::copy_if(source.products, std::back_inserter(content), isProducer);
    std::ranges::copy_if(merged.products, std::back_inserter(content), isProducer);
    GameMapUtils::Shuffle(content);
    merged.products = std::move(content);
}

} // namespace

// ---- Drops

void MergeLogic::Drop(Position from, Position to)
{
    if (!TranslateItem(from, to))
        MergeBoard::Drop(from, to);
}

bool MergeLogic::DropOnOtherItem(Position from, Position to)
{
    if (!GetFreeItem(to))
        return false;
    const bool isDragged = GetSpecialKind(from) != MergeData::SpecialGameItem::InfiniteHeart; // that one is tapped
    // The basket is tried only if no special item took the drop. An infinite heart skips the
    // special step but can still go into a basket.
    return (isDragged && ProcessSpecialItem(from, to)) || DropIntoBasket(from, to);
}

// New players are warned before an item that an order wants goes into a web. Not in a lesson, which asks for that merge
// and would refuse the answer.
bool MergeLogic::AsksBeforeMerge(Position from, Position to)
{
    const Item& target = *GetMergeItem(to);
    if (target.IsFree() || !IsTaskItem(target.groupId, target.mergeLevel) ||
        LocalUser::Current()->MergeLevel() >= MergeAppSettingData::Instance->closeTaskTipLevel ||
        TutorialGate::Current().IsRunning())
        return false;

    SendBack(from);
    // The board may change while the question is open, so both items are marked and looked up
    // again on the answer; if either is gone, nothing happens.
    BoardHub::Instance->AskMessageBox("UI_TaskItemTip", {}, {this, [this, a = Mark(from), b = Mark(to)] {
                                                                 if (GetMarked(a) && GetMarked(b))
                                                                     NoExchange(a.cell, b.cell, false);
                                                             }});
    return true;
}

// ---- New and merged items

void MergeLogic::InitItem(Item& item)
{
    MergeBoard::InitItem(item);
    const MergeDataManager& data = *MergeDataManager::Instance;
    const auto* special = data.GetSpecialConfig(item.groupId, item.mergeLevel);
    if (special && special->item == MergeData::SpecialGameItem::MagicHat)
        item.boosterItemTime = InSeconds(MergeAppSettingData::Instance->magicHatDuration);
    if (const auto* factory = data.GetFactoryConfig(item.groupId, item.mergeLevel))
        StartFactory(item, *factory);
    if (const auto* translator = data.GetTranslatorConfig(item.groupId, item.mergeLevel))
        item.translateTimes = translator->times;
}

// The merged item must already carry its new level, as all lookups go by it. Old stock is carried
// over first; the producer and gift steps build on that, and the factory step has to come after
// them because it tests whether any products are there.
void MergeLogic::InitMergedItem(Item& merged, Item& source)
{
    const MergeDataManager& data = *MergeDataManager::Instance;
    const int groupId = merged.groupId, level = merged.mergeLevel;
    KeepStock(merged, source);
    if (const auto* producer = data.GetContainerConfig(groupId, level)) {
        StockProducer(merged, *producer);
        if (producer->isAuto && producer->emptyInit)
            AddSideBySideParts(merged, *producer);
        AnnounceProducer(groupId, level);
    }

    if (const auto* gift = data.GetGiftConfig(groupId, level)) {
        // The first gift level of a group is stocked afresh, a locked gift is rolled anew, and
        // open gifts pool what is left: 3 and 2 remaining products make 5.
        if (!data.GetGiftConfig(groupId, level - 1))
            StockGift(merged, *gift);
        else if (merged.giftLock)
            RenewKeepingProducers(merged, source, *gift);
        else // a merge doesn't refill open gifts
            merged.products.insert(merged.products.end(), source.products.begin(), source.products.end());
    }
    // A factory keeps its content, unless the level below was none and has brought nothing.
    if (const auto* factory = data.GetFactoryConfig(groupId, level); factory && merged.products.empty())
        StartFactory(merged, *factory);
    // The uses start again at the full number from the table, whatever either item had left.
    if (const auto* translator = data.GetTranslatorConfig(groupId, level))
        merged.translateTimes = translator->times;
}

void MergeLogic::OnItemMade(Position cell, const Item& item)
{
    if (const auto* translator = MergeDataManager::Instance->GetTranslatorConfig(item.groupId, item.mergeLevel))
        mergeView->ShowTranslatorTip(cell, translator->material.mergeId);
    // Tests for a first copy, so it has to run before this item is stored as Obtained.
    if (GetUserMergedInfo(item.MergeId()) < UserMergeData::Obtained && ModuleSwitch::Instance->ManualReward.IsActive())
        mergeView->ShowNewItem(cell);
}

void MergeLogic::OnMerged(Position cell)
{
    const Item& merged = *GetMergeItem(cell);
    // Asks for exactly one level up: after a merge to level 4 the tip shows if an order or the car
    // wants level 5, but not for level 6.
    if (IsTaskNeedItem(merged.groupId, merged.mergeLevel + 1, false))
        mergeView->ShowBlockTips("tip_almostthere", cell, {}, {});
    ShuShuSDK::Track_first_merge();
    BoardHub::Instance->OnMerge();
}

void MergeLogic::AnnounceProducer(int groupId, int level)
{
    // Stays quiet for a level that is already known or lies below GetMaxInfoLevel. Once this level
    // has been recorded, the announcement would no longer come.
    if (GetUserMergedInfo(groupId, level) != UserMergeData::Unknown || level < GetMaxInfoLevel(groupId))
        return;
    ChainManager::Instance->OnContainerLevelUp(groupId);
    ShowNewContainerUI(groupId, level);
}

void MergeLogic::ShowNewContainerUI(int groupId, int mergeLevel)
{
    constexpr int PopOrder = 2000;
    // True for the lowest level that produces: if level 2 has no producer config and level 3 has
    // one, level 3 is the first.
    const bool isFirst = !MergeDataManager::Instance->GetContainerConfig(groupId, mergeLevel - 1);
    // Each producer has its own: the next one may come before the player rests.
    MapPopManager::Instance->Add(Format("ShowNewContainerUI:{0}:{1}", groupId, mergeLevel))
        .SetPlace(MapPopManager::PopPlace::AnyWhere)
        .SetPriority(MapPopManager::PopPriority::High)
        .SetOrder(PopOrder)
        .SetCondition([] { return true; })
        .SetPop([=] { BoardHub::Instance->ShowNewContainer(groupId, mergeLevel, isFirst); });
    MapPopManager::Instance->CheckPopWindow();
}

// ---- Discovery and locks

void MergeLogic::OnDiscovery(int groupId, int level, int state)
{
    MergeBoard::OnDiscovery(groupId, level, state);
    // States below Obtained end here. The chain check and the unlocking also run for states above
    // it, the log entry only for Obtained itself.
    if (state < UserMergeData::Obtained)
        return;
    if (state == UserMergeData::Obtained && ChainSettingData::Instance->IsBaseContainer(groupId))
        AnalyticsManager::LogEvent<AnalyticsGA>(Format("ContainerMerge:{0}:{1}", groupId, level));
    ChainManager::Instance->CheckChainState(groupId);
    TryUnlockCoffeeMachineGrid(groupId, level);
}

void MergeLogic::OnGridFreed(Position cell)
{
    ShuShuSDK::Track_Unlock_space(GetGameSpace(), Format("{0},{1}", cell.x, cell.y));
}

void MergeLogic::TryUnlockGrid()
{
    const int playerLevel = LocalUser::Current()->MergeLevel();
    for (const Position cell :
         FindCells([&](const Item& item) { return item.openLevel > 0 && item.openLevel <= playerLevel; })) {
        Item& item = *GetMergeItem(cell);
        item.openLevel = 0;
        // The level gate goes but a lock stays: 1 is left here, while it takes lock level 0 to
        // free a cell.
        item.lockLevel = 1;
        SetUserMergedInfo(item.groupId, item.mergeLevel, UserMergeData::Seen);
        mergeView->PlayUnlockLevel(cell);
        OnItemCountChange();
    }
}

void MergeLogic::TryUnlockCoffeeMachineGrid(int groupId, int level)
{
    if (MergeDataManager::GetMergeId(groupId, level) != ItemIds::UnlockingKey)
        return;
    for (const Position cell : FindCells(
             [&](const Item& item) { return item.groupId == groupId && item.mergeLevel < level && !item.IsFree(); })) {
        if (SetGridLockLevel(cell, 0))
            mergeView->PlayUnlockGrid(cell);
    }
}

void MergeLogic::SetGridOpenLevel(Position cell, int level)
{
    Item* item = GetMergeItem(cell);
    if (!item)
        return;
    // The item leaves the counts with its old state and returns with the new one. Changing the
    // fields outside this pair could take away something other than what was once added.
    ChangeCount(*item, -1);
    item->openLevel = level;
    // A gated cell has at least this lock, and a higher one stays. Level 0 removes the gate but
    // leaves the lock as it was.
    if (level > 0)
        item->lockLevel = std::max(item->lockLevel, int(UserMergeData::LockType::Lock));
    ChangeCount(*item, 1);
    OnItemCountChange();
}

int MergeLogic::GetGridOpenLevel(Position cell) const
{
    const Item* item = GetMergeItem(cell);
    return item ? item->openLevel : 0;
}

int MergeLogic::GetMinContainerLevel(int groupId) const
{
    return GetMaxLevelIn(groupId, UserMergeData::Seen);
}

int MergeLogic::GetMinContainerLevel() const
{
    // The group that is furthest behind decides: levels 4, 6, 5, 7 and 3 give 3.
    int lowest = std::numeric_limits<int>::max();
    for (const int groupId : FirstProducerGroups)
        lowest = std::min(lowest, GetMinContainerLevel(groupId));
    return lowest;
}

// ---- What a merge drops

void MergeLogic::GenMergedRewards(Position cell)
{
    const Item* item = GetMergeItem(cell);
    if (!item || item->GetMergeItemType() == UserMergeData::MergeItemType::Container ||
        MergeDataManager::Instance->GetCollectConfig(item->groupId, item->mergeLevel))
        return;
    const int groupId = item->groupId, level = item->mergeLevel;
    // The bubble gets the first pick of the empty cells near the merge, the pass item comes after
    // it.
    GenBubble(cell, groupId, level);
    if (level > 1)
        GenBP(cell, groupId, level);
    GenCoin(cell, groupId, level);
}

void MergeLogic::GenBubble(Position mergedPos, int groupId, int level)
{
    const BubbleSettingData::ConfigGroup& config = BubbleSettingData::Instance->config;
    if (!config.canGenBubbleGroup.CanGen(groupId))
        return;
    // The cell is looked for before NeedGenBubble is asked, so the full-area event also counts
    // merges that would not have earned a bubble.
    const Position cell = GetNearestEmptyPos(mergedPos);
    if (!cell.IsAvailable())
        return AnalyticsManager::LogEvent<AnalyticsGA>("Bubble:Gen:AreaFull");
    const int value = ItemValueManager::Instance->GetDifficultyValue(groupId, level);
    if (!config.NeedGenBubble(value, level))
        return;

    const BubbleType type = config.GetBubbleType(value);
    // ChooseBubbleCopy gives 0 when neither an order nor the car has use for the item; then no
    // bubble appears and none is counted.
    const int inside = type == BubbleType::MergeObject ? ChooseBubbleCopy(groupId, level)
                       : type == BubbleType::Energy    ? ItemIds::BubbleEnergy
                                                       : ItemIds::BubblePassItem;
    if (inside == 0)
        return;
    // Counts energy bubbles only and stops at the cap: 9999 + 1 is cut back to 9999.
    if (LocalUser& user = *LocalUser::Current(); type == BubbleType::Energy)
        user.SetEnergyBubbleGenTimes(std::min(user.EnergyBubbleGenTimes() + 1, MostEnergyBubbles));
    AnalyticsManager::LogEvent<AnalyticsGA>(Format("Bubble:Gen:GenSuccessType:{0}", EnumName(type)));
    AddBubble(mergedPos, cell, inside, config.bubbleExistTime);
    ShuShuSDK::Track_AddBubble(inside, MergeDataManager::Instance->GetItemIcon(inside));
}

int MergeLogic::ChooseBubbleCopy(int groupId, int level) const
{
    if (!IsTaskNeedItem(groupId, level, true))
        return 0;
    if (GameUtils::IsBaseContainerMainItem(groupId)) {
        // The price and the advert limit only label the log entry; the returned id doesn't depend
        // on them.
        const bool isForAdvert = GetBuyBubblePrice(groupId, level) <= GetCanWatchBubbleAdsCost();
        AnalyticsManager::LogEvent<AnalyticsGA>(Format("Bubble:GenType:MergeObject:{0}:{1}", groupId, level));
        AnalyticsManager::LogEvent<AnalyticsGA>(
            Format("Bubble:{0}:Generate:{1}", isForAdvert ? "Ads" : "NoAds", level));
    }
    return MergeDataManager::GetMergeId(groupId, level);
}

void MergeLogic::GenBP(Position mergedPos, int groupId, int level)
{
    const auto& draw = BoardHub::Instance->DrawPassItem;
    // The draw is a hook that may be unset; 0 then goes through the same availability test as a
    // drawn id.
    const int mergeId = draw.IsFilled() ? draw(ItemValueManager::Instance->GetDifficultyValue(groupId, level)) : 0;
    if (!MergeDataManager::Instance->IsAvailableItem(mergeId))
        return;
    const Position cell = GetNearestEmptyPos(mergedPos);
    // A bubble is given up on a full board, but an item already drawn is handed to Overflow.
    if (!cell.IsAvailable())
        return Overflow(mergeId);
    SetMergeItem(cell, mergeId);
    mergeView->MergeReward(mergedPos, cell);
}

bool MergeLogic::HasEnergyBubble() const
{
    return FindCell([](const Item& item) { return item.rewardFromId == ItemIds::BubbleEnergy; }).IsAvailable();
}

} // namespace fernhill
