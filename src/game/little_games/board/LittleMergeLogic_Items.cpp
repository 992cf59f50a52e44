/*
 * Decides how items on a little game's board are made, tapped, priced and refreshed with time. A
 * tap runs through producing, opening and collecting until one of them works, and what it costs is
 * taken from the hearts in GameCtrl, which is also asked about catches and ball experience.
 * Automatic producers share their state between two methods: OnChargeUsed pushes one stored end
 * time further back, and TickCharges works out from that time how many charges have returned. The
 * glow during a drag is kept in m_glowing from OnDragStart to OnDragEnd.
 */
#include "framework/platform/GameAudioManager.h"
#include "game/board/items/ItemValueManager.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board/play/MergeLogic.h"
#include "game/core/tables/BubbleSettingData.h"
#include "game/core/tables/MergeAppSettingData.h"
#include "game/little_games/board/LittleMergeLogic.h"
#include "game/little_games/game/LittleGameCtrl.h"
#include "game/little_games/game/LittleGameScreens.h"
#include "services/analytics/ShuShuSDK.h"

namespace fernhill {

using OverType = MergeData::ContainerItem::OverType;

// ---- New and merged items

int LittleMergeLogic::FirstAutoWait(const ContainerItem& config) const
{
    // The wait from no charge to a full stock: 3 charges of 60 each take 180. TickCharges limits
    // the stored end by the same product.
    return config.autoTimes * config.autoCd;
}

void LittleMergeLogic::InitMergedItem(Item& merged, Item& source)
{
    const MergeDataManager& data = *MergeDataManager::Instance;
    const int groupId = merged.groupId, level = merged.mergeLevel;
    if (const auto* producer = data.GetContainerConfig(groupId, level)) {
        // Only a producer that is not automatic, starts with stock and rests by cooldown hands its
        // number of uses to KeepStock; the others hand over nullopt. StockProducer runs only if
        // KeepStock returns false, so stock that was kept isn't overwritten.
        const bool isRefilled = !producer->isAuto && !producer->emptyInit && producer->overType == OverType::CD;
        if (!KeepStock(merged, source, isRefilled ? std::optional(producer->times) : std::nullopt))
            StockProducer(merged, *producer);
        if (producer->isAuto && producer->emptyInit)
            AddSideBySideParts(merged, *producer);
        // The window is meant for containers whose group and level are still Unknown in the
        // player's records. One without products gets no window.
        if (!producer->products.empty() && GetUserMergedInfo(groupId, level) == UserMergeData::Unknown)
            MergeLogic::ShowNewContainerUI(groupId, level);
    }
    // Checked apart from the producer config, so an item that has both configs gets both kinds of
    // stock.
    if (const auto* gift = data.GetGiftConfig(groupId, level))
        StockGift(merged, *gift);
}

void LittleMergeLogic::OnItemMade(Position cell, const Item& item)
{
    GameCtrl.OnAddItem(cell, item);
}

void LittleMergeLogic::OnDiscovery(int groupId, int level, int state)
{
    MergeBoard::OnDiscovery(groupId, level, state);
    const MergeDataManager& data = *MergeDataManager::Instance;
    // Reported only when the top level of a group is obtained and that level has a collect config;
    // the cheap tests on state and level come first.
    if (state == UserMergeData::Obtained && level == data.GetGroupMaxLevel(groupId) &&
        data.GetCollectConfig(groupId, level))
        ShuShuSDK::Track_LittleGame_CollectItem(MergeDataManager::GetMergeId(groupId, level));
}

void LittleMergeLogic::GenMergedRewards(Position cell)
{
    const Item* item = GetMergeItem(cell);
    if (!item)
        return;
    // Copied out of the item, so that GenCoin doesn't depend on the pointer after GenBubble has
    // changed the board.
    const int groupId = item->groupId, level = item->mergeLevel;
    GenBubble(cell, item->MergeId());
    GenCoin(cell, groupId, level);
}

void LittleMergeLogic::GenBubble(Position mergedPos, int mergeId)
{
    const BubbleSettingData::ConfigGroup& config = BubbleSettingData::Instance->config_b;
    const auto [groupId, level] = MergeDataManager::ParseMergeId(mergeId);
    const Position cell = GetNearestEmptyPos(mergedPos);
    // NeedGenBubble is asked last, so it isn't reached when the board has no empty cell or the
    // group can't have bubbles.
    if (cell.IsAvailable() && config.canGenBubbleGroup.CanGen(groupId) &&
        config.NeedGenBubble(ItemValueManager::Instance->GetDifficultyValue(mergeId), level))
        AddBubble(mergedPos, cell, mergeId, config.bubbleExistTime);
}

// ---- Taps

void LittleMergeLogic::DoDoubleClickLogic(Position cell)
{
    const Item* item = GetMergeItem(cell);
    if (!item)
        return;
    // The order settles what a tap means for an item that could do several of these things.
    // Collecting also needs m_inTimeDouleClick; without it the item is selected instead.
    if (ContainerProduce(cell)) {
        TutorialGate::Current().Report(TutorialGate::Step::WaittingGenerate);
        ToggleAutoProduct(cell);
    } else if (!GiftProduce(cell) && !(m_inTimeDouleClick && CollectItem(cell))) {
        TutorialGate::Current().Report(TutorialGate::Step::WaitingDoubleClickItem);
        // Behind an open window the cell stays unselected.
        if (!IsPopUpOpen())
            Select(cell);
        return;
    }
    mergeView->ResetHelpPos();
}

bool LittleMergeLogic::CanUseEnergy(int energy) const
{
    return GameCtrl.Heart->CanUseHeart(energy);
}

void LittleMergeLogic::OfferEnergy()
{
    LittleGameScreens::Current().Pop(LittleGameScreens::Window::Energy);
}

// A catch needs the free cell, too, but doesn't take it.
int LittleMergeLogic::Produce(const ProducerTap& tap, int mergeId, Position target)
{
    const bool isCatcher = GameCtrl.IsCatcher(tap.producerId);
    // An accepted catch ends here: nothing is put on target, but the ID is returned as for any
    // other product.
    if (isCatcher && GameCtrl.TryCatch(tap.cell, mergeId))
        return mergeId;
    // The item has to be on the board before the view is called, because RefreshCollectItem looks
    // it up at target to find its icon.
    SetMergeItem(target, mergeId);
    Completion landed = ReportTapWhenLanded(tap.cell);
    if (isCatcher)
        mergeView->RefreshCollectItem(tap.cell, target, std::move(landed));
    else
        mergeView->RefreshProduce(tap.cell, target, std::move(landed), {});
    return mergeId;
}

void LittleMergeLogic::PayTap(const ProducerTap& tap, int /*product*/)
{
    GameCtrl.Heart->UseHeart("LittleGame", tap.cost, true);
}

void LittleMergeLogic::OnBurst(Position cell)
{
    GameCtrl.OnBurst(cell);
}

bool LittleMergeLogic::BallContainerProduce(Position cell)
{
    // The producer comes from GameCtrl and not from a cell. The cell passed in is the place for
    // the product, so it has to be empty.
    Item* producer = GameCtrl.GetContainer();
    const auto* config = producer ? ProducerConfig(*producer) : nullptr;
    if (!config || producer->products.empty() || GetMergeItem(cell))
        return false;
    // Tested before anything is taken, so a refused tap leaves both products and hearts as they
    // were.
    if (!CanUseEnergy(config->energy)) {
        DeselectForWindow();
        OfferEnergy();
        return false;
    }
    Place(cell, TakeFirst(producer->products));
    GameCtrl.Heart->UseHeart("LittleGame", config->energy, true);
    // Refilled as soon as the last product is gone; otherwise the test for empty products above
    // would refuse each later tap.
    if (producer->products.empty())
        producer->products =
            MergeDataManager::GetContainerProducts(producer->groupId, producer->mergeLevel, config->times);
    return true;
}

void LittleMergeLogic::CreditResource(Position cell, int /*mergeId*/, const MergeData::CollectItem& resource)
{
    if (resource.type == MergeData::CollectType::BallExp)
        GameCtrl.AddBallExp(cell, resource.count);
    else
        CreditCurrency(cell, resource, "_Little");
}

// ---- Prices

int LittleMergeLogic::GetTimePrice(int64_t endTicks)
{
    const double seconds = (DateTime{endTicks} - GameApp::ProtectLocalTime()).TotalSeconds();
    // A started step costs as much as a full one: with SkipConfig 60, 61 seconds cost 2 and 1
    // second costs 1. An end that has passed counts as 0 seconds and costs nothing.
    return int(std::ceil(std::max(seconds, 0.0) / MergeAppSettingData::Instance->SkipConfig));
}

int LittleMergeLogic::GetAutoSkipPrice(const Item& producer)
{
    const auto* config = ProducerConfig(producer);
    // Only the missing charges are paid for. With autoTimes 5, autoCdPrice 100 and 2 charges left,
    // the price is 3 * 20 = 60. Testing autoTimes first avoids a division by zero, and items
    // without such a config cost 0.
    return config && config->autoTimes > 0
               ? (config->autoTimes - producer.autoContainerTimes) * (config->autoCdPrice / config->autoTimes)
               : 0;
}

int LittleMergeLogic::GetBuyBubblePrice(int groupId, int level)
{
    return MergeDataManager::Instance->GetBuyBubblePrice(groupId, level);
}

MergeBoard::PurchaseSources LittleMergeLogic::GetSources(Purchase purchase) const
{
    // Bubble leaves the switch for the return at the end, so each path has a value. Both kinds of
    // skipping a cooldown share names without the game's own.
    switch (purchase) {
    case Purchase::OpenGift: return {GameCtrl.Name + "OpenGiftItem", "SubGameOpenGift"};
    case Purchase::SkipAutoCd: return {GameCtrl.Name + "SkipAutoCd", "SubGameSkipAutoCd"};
    case Purchase::SkipPause:
    case Purchase::SkipCd: return {"SkipCd", "SubGameSkipCd"};
    case Purchase::Bubble: break;
    }
    return {GameCtrl.Name + "BuyBubble", "SubGameBuyBubble"};
}

void LittleMergeLogic::OnGiftUnlocking(int mergeId)
{
    ShuShuSDK::Track_LittleGame_UnlockGift(mergeId);
}

void LittleMergeLogic::OnBubbleBought(int /*mergeId*/, int /*cost*/)
{
    GameAudioManager::PlaySound("sound_bubblebreak");
}

// ---- Timers

void LittleMergeLogic::TickItem(Position cell, Item& item)
{
    // Charges are ticked before EmitCharges, which therefore sees those that came back in this
    // very tick. A gift's countdown runs only for items without a producer config.
    if (const auto* producer = ProducerConfig(item)) {
        const TimeSpan partLeft = TickCooldownParts(cell, item);
        const TimeSpan autoLeft = producer->isAuto ? TickCharges(cell, item, *producer) : TimeSpan();
        mergeView->UpdateBlockCd(cell, partLeft, autoLeft);
        if (EmitCharges(cell, item, *producer))
            mergeView->RefreshItem(cell);
    } else if (item.giftCd > 0) {
        TickGift(cell, item);
    }
}

// One charge comes back after the other; the end of the last one is kept.
TimeSpan LittleMergeLogic::TickCharges(Position cell, Item& producer, const MergeData::ContainerItem& config)
{
    if (producer.autoContainerCd == 0)
        return {};
    // Multiplied as double, so big config values don't overflow an int on the way.
    LimitWait(producer.autoContainerCd, double(config.autoTimes) * config.autoCd);
    const TimeSpan left = TimeLeft(producer.autoContainerCd);
    // With autoTimes 5, autoCd 60 and 130 seconds left, ceil(130 / 60) makes 3 missing, which
    // leaves 2 charges. The divisor is at least 1 to avoid dividing by zero, and an end in the
    // past gives 0 missing.
    const int missing = std::max(int(std::ceil(left.TotalSeconds() / std::max(config.autoCd, 1))), 0);
    // Zero marks a full stock: the next tick returns at once, and the next use starts its wait
    // from now.
    if (missing == 0)
        producer.autoContainerCd = 0;
    // The count is only ever raised here, and the cell is redrawn only when it really changed.
    if (const int charges = config.autoTimes - missing; charges > producer.autoContainerTimes) {
        producer.autoContainerTimes = charges;
        mergeView->RefreshItem(cell);
    }
    return missing > 0 ? left : TimeSpan();
}

void LittleMergeLogic::OnChargeUsed(Item& producer, const MergeData::ContainerItem& config)
{
    // A running wait is extended rather than restarted, so one end time covers all missing
    // charges. With autoCd 60 and 130 seconds left, the wait becomes 190, which TickCharges reads
    // as 4 missing instead of 3.
    const DateTime start = producer.autoContainerCd > 0 ? DateTime{producer.autoContainerCd} : Now();
    producer.autoContainerCd = start.AddSeconds(config.autoCd).ticks;
}

// ---- Equal items glow while one is dragged

void LittleMergeLogic::OnDragStart()
{
    // Relies on the dragged item still being at the selected cell.
    const Item& dragged = *GetMergeItem(SelectPos());
    if (IsMaxLevel(dragged) || TutorialGate::Current().IsRunning())
        return;
    m_glowing = GetMergeItemPos(dragged.MergeId());
    // The dragged item has the same merge ID and would otherwise glow itself.
    std::erase(m_glowing, SelectPos());
    for (const Position cell : m_glowing)
        mergeView->PlayBlockEffect(cell, "Effect_MergeBlock_Help", false, false, {});
}

void LittleMergeLogic::OnDragEnd()
{
    // The list is emptied as it is read, so a second call does nothing. Using the stored cells
    // switches off the right ones even if the drop has changed the board.
    for (const Position cell : std::exchange(m_glowing, {}))
        mergeView->HideBlockEffect(cell);
}

} // namespace fernhill
