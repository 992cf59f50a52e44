/*
 * Handles the waits of gifts, producers and bubbles on the board: ticking them, shortening them
 * and paying to end them. An item stores the tick count at which a wait ends, so shortening a wait
 * means lowering that number. The tick methods compare the end with the clock, change the item
 * once it has passed, and give the time left to the view or the caller. Paid shortcuts go through
 * Pay and change the board only if it succeeds. Those that may follow an advert find their item
 * again by its ItemMark, as it may no longer be where it was.
 */
#include "framework/platform/GameAudioManager.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board/play/MergeBoard.h"
#include "game/board/play/TutorialGate.h"
#include "game/board/rewards/GameRewardManager.h"
#include "game/core/app/hubs/BoardHub.h"
#include "game/core/attention/ShopPopManager.h"
#include "game/core/player/GlobalVars.h"
#include "game/core/player/LocalUser.h"
#include "game/core/tables/BubbleSettingData.h"
#include "game/core/tables/MergeAppSettingData.h"
#include "services/analytics/AnalyticsManager.h"

namespace fernhill {

namespace {

constexpr TimeSpan Minutes(int minutes)
{
    return TimeSpan::Seconds(minutes * 60.0);
}

} // namespace

// When the player is short of diamonds, this opens the shop and returns false; callers must then
// leave the item as it is.
bool MergeBoard::Pay(int cost, Purchase purchase)
{
    const PurchaseSources sources = GetSources(purchase);
    if (LocalUser::Current()->UseDiamond(cost, sources.diamonds)) {
        GameRewardManager::Instance->SaveAtFrameEnd();
        return true;
    }
    GlobalVars::PurchaseSource = sources.shop;
    ShopPopManager::Instance->PopWindow(true, false);
    BoardHub::Instance->OnDiamondsShort();
    return false;
}

// ---- Ticks

TimeSpan MergeBoard::TickCooldownParts(Position cell, Item& producer)
{
    std::vector<int64_t>& parts = producer.containerCdPart;
    // The bound grows with the index: at 60 seconds a part, the first three ends are limited with
    // 60, 120 and 180 seconds.
    for (size_t i = 0; i < parts.size(); ++i)
        LimitWait(parts[i], double(i + 1) * ProducerConfig(producer)->OnePartCD());
    // Several parts can end between two ticks, so the refill uses the number erased.
    if (const size_t ended = std::erase_if(parts, [&](int64_t end) { return HasPassed(end); }); ended > 0) {
        // Read before the refill, because the end effect is meant for a producer that had nothing
        // to give; one with stock left fills up without it.
        const bool wasEmpty = !HasProducts(producer);
        producer.FillContainerByPart(int(ended));
        if (wasEmpty)
            mergeView->PlayContainerCdEnd(cell);
    }
    // The front entry counts as the next to end. Zero tells the caller that no part is running.
    return parts.empty() ? TimeSpan() : TimeLeft(parts.front());
}

void MergeBoard::TickGift(Position cell, Item& gift)
{
    if (const auto* config = MergeDataManager::Instance->GetGiftConfig(gift.groupId, gift.mergeLevel))
        LimitWait(gift.giftCd, config->lockTime);
    // Taken before OpenGift sets the end to 0, so the view still gets this value on the tick that
    // opens the gift. With exactly 0 ticks left, the gift stays shut until a later tick.
    const TimeSpan left = TimeLeft(gift.giftCd);
    if (left.ticks < 0)
        OpenGift(cell);
    mergeView->UpdateBlockCd(cell, left, {});
}

void MergeBoard::TickBubble(Position cell, Item& bubble, double longest)
{
    const DateTime now = GameApp::ProtectUTCTime(); // also where the board's own timers run on local time
    // Caps an end that lies too far off, as after the clock has gone back: with longest at 60, an
    // end 90 seconds away becomes 60, and one 20 seconds away stays.
    bubble.rewardCd = std::min(bubble.rewardCd, now.AddSeconds(longest).ticks);
    const TimeSpan left = DateTime{bubble.rewardCd} - now;
    if (left.ticks >= 0)
        return mergeView->UpdateBlockCd(cell, left, {});
    PopBubble(cell, ItemIds::CoinPile);
    GameAudioManager::PlaySound("sound_bubblebreak");
}

// ---- Gifts

bool MergeBoard::HasUnlockingGift() const
{
    return FindCell([&](const Item& item) { return IsUnlocking(item); }).IsAvailable();
}

bool MergeBoard::StartUnlockGift()
{
    // The lock test comes first, so a selection that is no locked gift brings up no refusal tip.
    return IsLockedGift(GetFreeItem(m_selectPos)) && TryUnlockGift(m_selectPos);
}

// When another gift is already unlocking, the selection is cleared too; a running tutorial or an
// unsuitable cell leaves it alone.
bool MergeBoard::DoubleClickUnlockGift(Position cell)
{
    if (TutorialGate::Current().IsRunning() || !IsLockedGift(GetFreeItem(cell)))
        return false;
    if (TryUnlockGift(cell))
        return true;
    ClearSelection(false);
    return false;
}

// One gift unlocks at a time. HasUnlockingGift is virtual, and MergeLogic's version also counts
// the bag.
bool MergeBoard::TryUnlockGift(Position cell)
{
    if (HasUnlockingGift()) {
        ShowRefusal("tip_waitforotrherchest", cell);
        return false;
    }
    UnlockGift(cell);
    mergeView->PlayContainerCdStart(cell);
    return true;
}

// Takes a gift from locked to waiting: giftLock falls and giftCd gets the end, zero seconds away
// if there is no config. The cell must hold an item.
void MergeBoard::UnlockGift(Position cell)
{
    Item& gift = *GetMergeItem(cell);
    const auto* config = MergeDataManager::Instance->GetGiftConfig(gift.groupId, gift.mergeLevel);
    gift.giftLock = false;
    gift.giftCd = TicksIn(config ? config->lockTime : 0);
    OnGiftUnlocking(gift.MergeId());
}

// Ends the lock and the wait whatever is left of them, so callers check first that opening is due.
// Gifts that IsDrawnWhenOpened does not pick keep the products they already have.
void MergeBoard::OpenGift(Position cell)
{
    Item& gift = *GetMergeItem(cell);
    gift.giftLock = false;
    gift.giftCd = 0;
    const auto* config = MergeDataManager::Instance->GetGiftConfig(gift.groupId, gift.mergeLevel);
    if (config && IsDrawnWhenOpened(gift))
        gift.products = GetGiftProducts(*config);
    mergeView->PlayGiftOpenEnd(cell);
}

void MergeBoard::OpenGiftNow(int cost, Position cell)
{
    const Item* gift = GetFreeItem(cell);
    // Pay stands last, so diamonds go only towards a free gift that is still locked or waiting.
    if (gift && (gift->giftLock || gift->giftCd > 0) && Pay(cost, Purchase::OpenGift))
        OpenGift(cell);
}

int MergeBoard::MinutesOpenedByAdvert() const
{
    return MergeAppSettingData::Instance->AdsReduceCD;
}

void MergeBoard::ReduceGiftTime(int minutes, ItemMark mark)
{
    const Position cell = FindMarked(mark);
    Item* gift = GetMergeItem(cell);
    if (!gift || gift->giftCd == 0)
        return;
    // With the advert setting and minutes both at 30, a gift with 25 minutes left opens at cost 0,
    // and one with 45 left keeps 15.
    if (TimeLeft(gift->giftCd) <= Minutes(MinutesOpenedByAdvert()))
        OpenGiftNow(0, cell);
    else
        gift->giftCd -= Minutes(minutes).ticks;
}

// ---- Producers' waits

MergeBoard::Item* MergeBoard::GetWorkingProducer(Position cell) const
{
    // GetProducer can return another item than the one in the cell: for a basket, the producer it
    // shows. The config test below lets callers use ProducerConfig without asking again.
    Item* item = GetFreeItem(cell);
    Item* producer = item ? GetProducer(*item) : nullptr;
    return producer && ProducerConfig(*producer) ? producer : nullptr;
}

void MergeBoard::SkipCd(int cost, Position cell)
{
    Item* producer = GetWorkingProducer(cell);
    if (!producer || !SkipRunningWait(*producer, cost))
        return;
    OnCdSkipped(cost);
    mergeView->PlayContainerCdEnd(cell);
}

// One payment ends one wait, in a fixed order: containerCd, then autoContainerCd, then the first
// part. Each branch pays before it writes, so a failed payment leaves the producer unchanged.
bool MergeBoard::SkipRunningWait(Item& producer, int cost)
{
    if (producer.containerCd > 0) {
        if (!Pay(cost, Purchase::SkipPause))
            return false;
        producer.containerCd = 0;
    } else if (producer.autoContainerCd > 0) {
        if (!Pay(cost, Purchase::SkipAutoCd))
            return false;
        producer.autoContainerCd = 0;
        // Clearing the time alone would leave the old count in place, so the automatic count is
        // restored from the config with it.
        producer.autoContainerTimes = ProducerConfig(producer)->autoTimes;
    } else {
        if (producer.containerCdPart.empty() || !Pay(cost, Purchase::SkipCd))
            return false;
        SkipFirstPart(producer);
    }
    return true;
}

void MergeBoard::SkipFirstPart(Item& producer) const
{
    std::vector<int64_t>& parts = producer.containerCdPart;
    // An end that has passed but was not ticked yet counts as 0; a negative value would push the
    // later parts back.
    const int64_t skipped = std::max<int64_t>(TimeLeft(parts.front()).ticks, 0);
    parts.erase(parts.begin());
    // The remaining parts move up by the time skipped: with 5, 15 and 25 minutes left, 10 and 20
    // remain.
    for (int64_t& end : parts)
        end -= skipped;
    producer.FillContainerByPart(1);
}

void MergeBoard::ReduceCd(int minutes, ItemMark mark)
{
    const Position cell = FindMarked(mark);
    Item* producer = GetWorkingProducer(cell);
    if (!producer || producer->containerCdPart.empty())
        return;
    if (TimeLeft(producer->containerCdPart.front()) <= Minutes(minutes))
        return SkipCd(0, cell);
    // The same shift for all ends keeps the gaps between them: 10 minutes off 25 and 55 leaves 15
    // and 45.
    for (int64_t& end : producer->containerCdPart)
        end -= Minutes(minutes).ticks;
}

// ---- Bubbles

void MergeBoard::AddBubble(Position from, Position cell, int mergeId, int seconds)
{
    Item bubble;
    bubble.rewardFromId = mergeId;
    // Must use the clock that TickBubble reads, or the bubble would burst at the wrong time.
    bubble.rewardCd = GameApp::ProtectUTCTime().AddSeconds(seconds).ticks;
    SetMergeItem(cell, std::move(bubble));
    mergeView->MergeReward(from, cell);
}

// Call this before BuyBubble, which works from the id and mark kept here and not from the
// selection, so selecting another cell in between does no harm.
void MergeBoard::KeepBubbleData(int mergeId)
{
    const Item* bubble = GetMergeItem(m_selectPos);
    tmp_bubbleItemId = mergeId;
    tmp_bubblePos = bubble && bubble->IsBubble() ? Mark(m_selectPos) : ItemMark{};
}

void MergeBoard::BuyBubble(int cost)
{
    if (!tmp_bubblePos.cell.IsAvailable() || !Pay(cost, Purchase::Bubble))
        return;
    // The mark is taken out only after payment, so a refused purchase can be tried again while a
    // finished one cannot be repeated with the same mark.
    const Position cell = FindMarked(std::exchange(tmp_bubblePos, {}));
    if (cell.IsAvailable())
        PopBubble(cell, tmp_bubbleItemId);
    else
        Overflow(tmp_bubbleItemId); // it burst while the advert ran
    OnBubbleBought(tmp_bubbleItemId, cost);
}

// Bursts a bubble before its time, with the same coin pile and sound as when TickBubble finds it
// expired.
void MergeBoard::BreakBubble(Position cell)
{
    const Item* bubble = GetMergeItem(cell);
    if (!bubble || !bubble->IsBubble())
        return;
    AnalyticsManager::LogEvent<AnalyticsGA>("BreakBubble");
    PopBubble(cell, ItemIds::CoinPile);
    GameAudioManager::PlaySound("sound_bubblebreak");
}

// Overwrites the bubble with leavesId: the coin pile after a burst, the kept item after a
// purchase.
void MergeBoard::PopBubble(Position cell, int leavesId)
{
    SetMergeItem(cell, leavesId);
    mergeView->PlayBlockEffect(cell, "Effect_Bubble", true, true, {});
}

int MergeBoard::GetBubbleCount() const
{
    return int(FindCells([](const Item& item) { return item.IsBubble(); }).size());
}

int MergeBoard::GetCanWatchBubbleAdsCost()
{
    return BubbleSettingData::Instance->config.canWatchBubbleCost;
}

} // namespace fernhill
