/*
 * Keeps the sign-in record and pays for it. CurrentData holds the state after the last claim, and
 * Today() derives from it what holds now, without writing. A claim goes through TodaySign, which
 * makes that derived state the saved one and counts the day, and then through GetSignRewards,
 * which pays and opens the reward window. The month's boxes are credited separately, by the total
 * of sign-ins.
 */
#include "game/events/calendar/RewardCalenderManager.h"

#include "framework/app/GameApp.h"
#include "framework/helpers/AppExtensions.h"
#include "framework/save/DB.h"
#include "framework/time/Period.h"
#include "game/board/rewards/GameRewardManager.h"
#include "game/board/rewards/RewardLoader.h"
#include "game/core/app/hubs/ServicesHub.h"
#include "game/core/player/ArchiveLoader.h"
#include "game/core/player/LocalUser.h"
#include "game/core/tables/ModuleSwitch.h"
#include "services/analytics/ShuShuSDK.h"

namespace fernhill {

namespace {

constexpr char SaveKey[] = "RewardCalender_SignIn";

DateTime DeviceDate()
{
    return Frame::Current().Time().DeviceLocal().Midnight();
}

MergeRewards Doubled(const MergeRewards& bundle)
{
    // Works on a copy, so the shared table keeps its counts. Only the rewards are taken over, not
    // the bundle's other fields.
    MergeRewards doubled{.mergeRewards = bundle.mergeRewards};
    for (MergeReward& reward : doubled.mergeRewards)
        reward.count *= 2;
    return doubled;
}

} // namespace

RewardCalenderManager::SignInData RewardCalenderManager::SignInData::Load()
{
    return ArchiveLoader::Load<SignInData>(SaveKey);
}

void RewardCalenderManager::SignInData::Save() const
{
    DB::SetString(SaveKey, ToObjectJson(*this));
}

void RewardCalenderManager::SignInData::SetSignDate(DateTime day)
{
    // The date and its ticks must change together: the ticks are what OnAfterDeserialize restores
    // the date from.
    signDate = day;
    m_signDate = day.ticks;
}

RewardCalenderManager::RewardCalenderManager() : CurrentData(SignInData::Load()) {}

bool RewardCalenderManager::IsActive()
{
    return ModuleSwitch::Instance->RewardCalender.IsActive() &&
           LocalUser::Current()->MergeLevel() >= RewardCalenderSettingData::Instance->openLevel;
}

bool RewardCalenderManager::IsNeedShow()
{
    // The advert is asked about only when the calendar is active.
    return IsActive() && ServicesHub::Instance->AdvertResult(AdsPoint) == ShowResult::Success;
}

bool RewardCalenderManager::IsClaimToday() const
{
    return !DayMark{CurrentData.SignDate()}.IsOver(DeviceDate());
}

int RewardCalenderManager::GetRewardCount() const
{
    // On a new day with an advert ready this gives 2, after the free claim 1, and after the advert
    // 0. It takes the flag from Today(), as the saved one may still be yesterday's.
    return int(NeedPopWindow()) + int(!Today().claimAdsReward);
}

std::string RewardCalenderManager::GetCountDownStr()
{
    return AppExtensions::GetCountdownStr(TimeLeftToday());
}

// ---- Days

RewardCalenderManager::SignInData RewardCalenderManager::Today() const
{
    SignInData today = CurrentData;
    if (IsClaimToday())
        return today;
    today.claimAdsReward = false;
    // A gap of 1 means that the last sign-in was yesterday, so the run goes on. With 3 signed
    // steps, a gap of 1 leads to step 4 and a gap of 2 back to step 1.
    const int gap = DayMark{today.SignDate()}.DaysSince(GameApp::ProtectLocalTime());
    if (gap > 1 || today.m_sustainSignDays >= RunDays)
        today.m_sustainSignDays = 0;
    // A finished month stays while one of its boxes is still due, so the player can collect it
    // before the total and the records are cleared.
    if (today.m_totalSignDays >= MonthDays && !DueBox()) {
        today.m_totalSignDays = 0;
        today.m_getRewardReocrd = {};
    }
    return today;
}

void RewardCalenderManager::TodaySign()
{
    // Credits what is left of a finished month, as Today() won't reset it otherwise and the total
    // would run on to 31. Each pass marks its box, so DueBox moves on and the loop ends.
    while (CurrentData.m_totalSignDays >= MonthDays && DueBox())
        GetMonthRewards(*DueBox());
    // Must come before the new date is set. Once today counts as claimed, Today() returns the
    // record unchanged, and a broken run would simply continue.
    CurrentData = Today();
    CurrentData.SetSignDate(DeviceDate());
    ++CurrentData.m_totalSignDays;
    ++CurrentData.m_sustainSignDays;
    CurrentData.Save();
}

// ---- Claims

void RewardCalenderManager::ClaimFree(Completion call)
{
    // The completion runs even when there is nothing to claim, so a waiting flow isn't left
    // hanging.
    if (IsClaimToday())
        return call();
    TodaySign();
    GetSignRewards(CurrentData.m_sustainSignDays, false, std::move(call), "Free:");
}

void RewardCalenderManager::ClaimByAdvert(Completion call)
{
    // Has to be read before TodaySign, which marks today as claimed.
    const bool isDouble = !IsClaimToday();
    if (isDouble)
        TodaySign();
    // Tests and sets the flag in one step, so a second advert on the same day pays nothing. After
    // TodaySign it is clear, because Today() resets it for a new day.
    if (std::exchange(CurrentData.claimAdsReward, true))
        return call();
    // TodaySign saved before the flag was set, so the record is saved once more.
    CurrentData.Save();

    // In older saves, the run of a day that was signed may be at 0.
    GetSignRewards(std::clamp(CurrentData.m_sustainSignDays, 1, RunDays), isDouble, std::move(call), "Ads:");
}

void RewardCalenderManager::GetSignRewards(int day, bool isDouble, Completion call, const std::string& source)
{
    const std::vector<MergeRewards>& steps = RewardLoader::GetSevenSignRewards();
    // Days count from 1 and steps from 0. A day outside the table adds no reward, but rewards that
    // are already waiting are still shown below.
    if (day >= 1 && day <= int(steps.size())) {
        const MergeRewards& bundle = steps[size_t(day - 1)];
        (isDouble ? Doubled(bundle) : bundle).Accept(source + "DaySign" + ToText(day));
    }
    GameRewardManager& rewards = *GameRewardManager::Instance;
    if (!rewards.HasReward())
        return call();
    // The window takes over the completion, which the branch above runs directly when there is
    // nothing to show.
    rewards.OnAllComplete(std::move(call)).Show(GameRewardManager::WindowMode::Normal);
    ShuShuSDK::Track_SignDay(day);
}

// ---- Boxes

bool RewardCalenderManager::IsReached(int box) const
{
    const RewardCalenderSettingData& table = *RewardCalenderSettingData::Instance;
    // A box needs both a target and a reward. A negative index becomes a huge size_t and fails the
    // same test.
    return size_t(box) < std::min(table.monthSignTargetDays.size(), table.monthSignRewards.size()) &&
           CurrentData.m_totalSignDays >= table.monthSignTargetDays[size_t(box)];
}

std::optional<int> RewardCalenderManager::DueBox() const
{
    // Goes upwards, so boxes are credited in the order of their targets.
    for (int box = 0; box < BoxCount; ++box) {
        if (IsReached(box) && !CurrentData.m_getRewardReocrd[size_t(box)])
            return box;
    }
    return {};
}

void RewardCalenderManager::GetMonthRewards(int index)
{
    constexpr int SmallBoxIcon = 1, LastBoxIcon = 2;
    // The order matters: a box that isn't reached must not be marked. For a reached one, the
    // exchange marks it and stops a second credit.
    if (!IsReached(index) || std::exchange(CurrentData.m_getRewardReocrd.at(size_t(index)), true))
        return;
    // A copy, because the icon is set on it and the table must stay as it is.
    MergeRewards bundle = RewardLoader::GetMonthSignRewards()[size_t(index)];
    // Index 3 gets the last box's icon, 0 to 2 the small one.
    bundle.iconId = index == BoxCount - 1 ? LastBoxIcon : SmallBoxIcon;
    bundle.Accept("RewardCalender_MonthReward_" + ToText(index));
    CurrentData.Save();
    ShuShuSDK::Track_SignWeek(index + 1);
}

void RewardCalenderManager::DevAddSign(int sustainDays, int totalDays)
{
    if (sustainDays < 0 || totalDays < 0)
        return Log::Error("RewardCalenderManager", "不能设置负数！！！");
    CurrentData.claimAdsReward = false;
    // Yesterday by the trusted clock, which Today() also measures with: the gap is 1, so the new
    // run isn't dropped at once.
    CurrentData.SetSignDate(GameApp::ProtectLocalTime().Midnight().AddDays(-1));
    // A full month or run wraps to its start: 30 becomes 0 and 37 becomes 7.
    CurrentData.m_totalSignDays = totalDays % MonthDays;
    CurrentData.m_sustainSignDays = sustainDays % RunDays;
    // Needs the new total, which IsReached reads. Boxes below it count as credited, so the jump
    // itself pays nothing.
    for (int box = 0; box < BoxCount; ++box)
        CurrentData.m_getRewardReocrd[size_t(box)] = IsReached(box);
    CurrentData.Save();
}

} // namespace fernhill
