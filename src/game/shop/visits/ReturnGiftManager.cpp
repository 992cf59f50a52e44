/*
 * Picks a gift by the number of days since the last check and credits it when claimed. The save
 * holds the date of that check and the index of the waiting gift. CheckReturnGift updates both and
 * queues the window, which reads the rewards through GetGiftRewards and ends with ClaimGift.
 */
#include "game/shop/visits/ReturnGiftManager.h"

#include "framework/app/GameApp.h"
#include "framework/states/StateUI.h"
#include "framework/time/SavedTime.h"
#include "game/core/attention/MapPopManager.h"
#include "game/core/player/LocalUser.h"
#include "game/shop/visits/ReturnGiftConfig.h"
#include "game/shop/visits/UIReturnGift.h"

namespace fernhill {

namespace {

constexpr char Tag[] = "ReturnGiftManager";
constexpr char DateKey[] = "LastLoginDate";
constexpr char IndexKey[] = "ReturnGiftIndex";
constexpr int NoGift = -1;

const std::vector<ReturnGiftConfig::ReturnGift>& Gifts()
{
    return ReturnGiftConfig::Instance->returnGifts;
}

int WaitingIndex()
{
    return DB::GetInt(IndexKey, NoGift);
}

bool IsGift(int index)
{
    return index >= 0 && index < std::ssize(Gifts());
}

// Walks down from the last gift until an interval fits, so the gifts must be sorted by rising
// interval. With intervals 3, 7 and 14, 9 days give index 1 and 2 days give NoGift.
int GiftAfter(int days)
{
    int index = int(Gifts().size()) - 1;
    while (index != NoGift && Gifts()[index].interval > days)
        --index;
    return index;
}

} // namespace

void ReturnGiftManager::CheckReturnGift()
{
    if (LocalUser::Current()->MergeLevel() < ReturnGiftConfig::Instance->openLevel)
        return;
    const DateTime today = GameApp::ProtectUTCTime().Midnight();
    const int days = int((today - SavedTime(DateKey, today)).TotalDays());
    // A gift that still waits is kept, even if a later absence would earn a bigger one.
    if (WaitingIndex() == NoGift || days < 0) // the clock was set back
        DB::SetInt(IndexKey, GiftAfter(days));
    DB::SetLong(DateKey, today.ticks);
    if (WaitingIndex() != NoGift)
        PopReturnGift();
}

void ReturnGiftManager::PopReturnGift()
{
    constexpr int BeforeAllOthers = 1000;
    // The condition reads the save again when it is asked, so a gift claimed in the meantime opens
    // no window.
    MapPopManager::Instance->Add("UIReturnGift")
        .SetPlace(MapPopManager::PopPlace::AnyWhere)
        .SetPriority(MapPopManager::PopPriority::High)
        .SetOrder(BeforeAllOthers)
        .SetCondition([] { return !GetGiftRewards().empty(); })
        .SetPop([] { Windows().Pop<UIReturnGift>(); });
}

std::span<const MergeReward> ReturnGiftManager::GetGiftRewards()
{
    const int index = WaitingIndex();
    return IsGift(index) ? Gifts()[index].rewards : std::span<const MergeReward>();
}

bool ReturnGiftManager::ClaimGift()
{
    const std::span<const MergeReward> rewards = GetGiftRewards();
    if (!IsGift(WaitingIndex()))
        Log::Error(Tag, Format("ReturnGiftManager.ClaimGift {0} is invalid", WaitingIndex()));
    else if (rewards.empty())
        Log::Error(Tag, "ReturnGiftManager.ClaimGift rewards is null");

    for (const MergeReward& reward : rewards)
        reward.Accept("ReturnGift");
    // Cleared after an error too, so that an index outside the gift list can't block later gifts.
    DB::SetInt(IndexKey, NoGift);
    return !rewards.empty();
}

} // namespace fernhill
