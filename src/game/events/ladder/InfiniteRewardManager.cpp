/*
 * Keeps the period of the ladder and the player's climb. OnInit runs at the start, when a
 * countdown ends and when the clock is set back: it finds the period, starts the open or the
 * closed countdown, builds the packs anew and announces the change. The stored end date tells one
 * period from the next, and a new one sets the climb to zero. Free packs are credited directly and
 * paid ones through the shop; a climb then goes through OnGetReward, which raises the stored count
 * and moves the queue on by one.
 */
#include "game/events/ladder/InfiniteRewardManager.h"

#include "framework/app/GameApp.h"
#include "framework/time/CountDownManager.h"
#include "framework/time/SavedTime.h"
#include "framework/wiring/MessageCenter.h"
#include "game/core/app/MessageName.h"
#include "game/core/app/hubs/ServicesHub.h"
#include "game/core/player/GlobalVars.h"
#include "game/core/player/LocalUser.h"
#include "game/core/schedule/ActivityManager.h"
#include "game/core/schedule/WeekPeriod.h"
#include "game/core/tables/ModuleSwitch.h"
#include "game/core/tables/RewardTables.h"
#include "game/shop/purchase/ShopManager.h"

namespace fernhill {

namespace {

constexpr char CountKey[] = "InfiniteReward_GetCount", EndDateKey[] = "InfiniteReward_LastEndDate";
constexpr char PopedKey[] = "InfiniteReward_Pop_Perday", WatchedKey[] = "Infinite_Watched";
const std::string OpenCountDown = "InfiniteRewardTime", ClosedCountDown = "InfiniteRewardInterval";
constexpr auto Local = CountDownManager::CountDownType::Local;

const InfiniteRewardSettingData& Setting()
{
    return *InfiniteRewardSettingData::Instance;
}

} // namespace

// Without a fitting row in the table, the pack is empty.
InfiniteRewardManager::InfiniteRewardItem::InfiniteRewardItem(int position)
{
    // With an AdsRound of 4 this is 12: for a player who isn't a purchase user, position 12 shows
    // tier 0 again and position 24 shows tier 4. The shift is a multiple of three, so it never
    // turns a free pack into a paid one.
    const int setBack = PacksPerTier * Setting().AdsRound;
    if (position >= setBack && !GlobalVars::IsPurchaseUser())
        position -= setBack;
    const size_t step = size_t(position % PacksPerTier);
    IsFreeItem = step != PacksPerTier - 1;

    const auto& tiers = Setting().purchaseConfigs;
    if (tiers.empty())
        return;
    // Past the end of the table the last tier repeats: with 5 tiers, position 20 would be tier 6
    // and gets tier 4.
    const auto& tier = tiers[std::min(size_t(position / PacksPerTier), tiers.size() - 1)];
    purchaseId = tier.purchaseId;
    if (step < tier.config.size())
        rewards = tier.config[step].rewards;
}

InfiniteRewardManager::InfiniteRewardManager() : Single("重复的单例：InfiniteRewardManager")
{
    const Callback<> onInit(this, &InfiniteRewardManager::OnInit);
    CountDownManager::Instance->OnComplete(OpenCountDown, Local, onInit);
    CountDownManager::Instance->OnComplete(ClosedCountDown, Local, onInit);
    MessageCenter::AddListener(MessageName::ON_CLOCK_SET_BACK, onInit);
    // Builds the packs anew, but leaves the period, the countdowns and the climb as they are.
    MessageCenter::AddListener(MessageName::ON_CARD_SEASON_ACTIVE,
                               Callback<>(this, &InfiniteRewardManager::InitReward));
    OnInit();
}

// ---- The period

bool InfiniteRewardManager::IsOpenAble()
{
    return ActivityManager::Instance->IsActive(ActivityIdentifier::InfiniteReward) &&
           ModuleSwitch::Instance->InfiniteReward.IsActive() &&
           LocalUser::Current()->MergeLevel() >= Setting().openLevel && HasPeriod();
}

// By the time left: a countdown that has ended or was removed still exists until the end of the update.
bool InfiniteRewardManager::HasPeriod()
{
    return CountDownManager::Instance->GetCountDownTimeSpan(OpenCountDown, Local) >= TimeSpan();
}

std::string InfiniteRewardManager::GetCountDown()
{
    return CountDownManager::Instance->GetCountDownStandardStr(OpenCountDown, Local);
}

int64_t InfiniteRewardManager::LastEndDate()
{
    return SavedTime(EndDateKey).ticks;
}

void InfiniteRewardManager::Reset()
{
    // The end date isn't among them, as GetCountdownSeconds overwrites it right after the reset.
    for (const char* key : {PopedKey, WatchedKey, CountKey})
        DB::SetInt(key, 0);
}

void InfiniteRewardManager::OnInit()
{
    CountDownManager& countDowns = *CountDownManager::Instance;
    // One countdown is removed before the other starts, so the two never run side by side. Outside
    // of a period the closed one lasts for the rest of the day, and its end leads back here to
    // look again.
    if (const double seconds = GetCountdownSeconds(); seconds > 0) {
        countDowns.RemoveCountDown(ClosedCountDown, Local);
        countDowns.StartCountDown(OpenCountDown, seconds, Local);
    } else {
        countDowns.RemoveCountDown(OpenCountDown, Local);
        countDowns.StartCountDown(ClosedCountDown, CountDownManager::TodayTimeRemainingSecond(), Local);
    }
    // Comes after the search for the period, which may have set the count to zero; the packs would
    // otherwise be those of the old climb.
    InitReward();
    MessageCenter::SendMessage(MessageName::ON_INFINITEREWARD_CHANGE);
}

double InfiniteRewardManager::GetCountdownSeconds()
{
    const DateTime now = GameApp::ProtectLocalTime();
    for (const InfiniteRewardSettingData::WeekDuration& period : Setting().durations) {
        const WeekPeriod latest(period.week, TimeSpan::Days(period.duration), now);
        // A stored end that still lies ahead wins over the row's own dates, so a period that has
        // begun keeps its end and its climb. If it has passed, the first row that runs now starts
        // a new one.
        int64_t end = LastEndDate();
        latest.CorrectEnd(end, now);
        if (end <= now.ticks) { // the one that the player has begun is over
            if (!latest.Runs(now))
                continue;
            Reset();
            end = latest.end.ticks;
        }
        DB::SetLong(EndDateKey, end);
        return (DateTime{end} - now).TotalSeconds();
    }
    return 0;
}

// ---- The packs

int InfiniteRewardManager::GotRewardCount()
{
    // A negative count would give a negative remainder in the pack's constructor, and a huge step
    // once that is cast to size_t.
    return std::max(0, DB::GetInt(CountKey));
}

void InfiniteRewardManager::InitReward()
{
    items.clear();
    FillReward();
}

void InfiniteRewardManager::FillReward()
{
    // Pack i in the queue stands for position count + i. With a count of 8 and five packs left,
    // the new one gets position 13.
    while (items.size() < PacksInView)
        items.emplace_back(GotRewardCount() + int(items.size()));
}

// Crediting has asked for a save at the end of this frame, which takes the climb along.
void InfiniteRewardManager::OnGetReward()
{
    // The count must rise and the front pack must go before the queue is filled, as the new pack's
    // position is worked out from both.
    DB::SetInt(CountKey, GotRewardCount() + 1);
    items.pop_front();
    FillReward();
    MessageCenter::SendMessage(MessageName::ON_INFINITEREWARD_CHANGE);
}

bool InfiniteRewardManager::TakeFreePack()
{
    if (!IsOpenAble() || !FreeReward())
        return false;
    // Credited before the climb, which removes this pack from the queue.
    for (const MergeReward& reward : items.front().rewards)
        reward.Accept("InfiniteReward");
    OnGetReward();
    return true;
}

void InfiniteRewardManager::BuyPack(Callback<> onClimbed)
{
    if (!IsOpenAble() || FreeReward())
        return;
    // The period is noted when the purchase starts and compared when it is credited. The climb
    // comes first and counts even if the caller is gone by then; in that case the shop shows the
    // rewards instead.
    const auto onCredited = [this, onClimbed, period = LastEndDate()] {
        if (OnPackPaid(period) && onClimbed.Alive())
            onClimbed();
        else
            ShopManager::ShowRewards();
    };
    ShopManager::Buy({.purchaseCode = items.front().purchaseId,
                      .gives = items.front().rewards,
                      .purchaseSource = ShopManager::SourceOf("InfiniteReward"),
                      .end = LastEndDate()},
                     "Payment:InfiniteReward", {this, onCredited});
}

bool InfiniteRewardManager::OnPackPaid(int64_t period)
{
    // The end date stays stored after its period is over, so comparing it isn't enough: a period
    // must also be running.
    const bool climbs = HasPeriod() && LastEndDate() == period;
    if (climbs)
        OnGetReward();
    return climbs;
}

void InfiniteRewardManager::SetPopedToday()
{
    DB::SetInt(PopedKey, 1);
}

void InfiniteRewardManager::TrackAdsEvent()
{
    ServicesHub::Instance->TrackLogicPoint("GetInfiniteReward");
}

} // namespace fernhill
