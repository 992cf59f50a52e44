/*
 * Keeps the player's energy in memory and writes it to the save store with a delay. AddHeart and
 * UseHeart both end in OnCountChanged, which brings the refill countdowns in line, marks the count
 * as unsaved and, if asked, tells the displays; Update later starts a needed refill and saves. A
 * finished countdown comes back through CatchUp as an ordinary AddHeart. Prices, purchases,
 * adverts and totals have no copy in memory: they are read from and written to the store directly.
 */
#include "game/board/rewards/HeartManager.h"

#include "engine/base/time/FrameTime.h"
#include "framework/time/CountDownManager.h"
#include "game/board/rewards/EnergyRefill.h"
#include "game/core/app/MessageName.h"
#include "game/core/app/hubs/PlayerFacts.h"
#include "game/core/app/hubs/RewardHub.h"
#include "game/core/app/hubs/ServicesHub.h"
#include "game/core/device/NotificationTool.h"
#include "game/core/player/LocalUser.h"
#include "game/core/tables/BoardTables.h"
#include "game/core/tables/MergeAppSettingData.h"
#include "services/analytics/ShuShuSDK.h"

namespace fernhill {

namespace {

constexpr char Tag[] = "HeartManager";
constexpr auto Local = CountDownManager::CountDownType::Local;

// Keys of the save store.
constexpr char Count[] = "HeartCount", Uses[] = "PerDayUseHeart", Purchases[] = "HeartBuyTimes";
// Only these two are put back to 0 by PerDayLogic.
constexpr char PriceStep[] = "AddHeartTime", AdvertsToday[] = "WatchAdsTime";
constexpr char TotalGot[] = "TotalGetEnergy", TotalSpent[] = "TotalSpendEnergy";
constexpr char TotalBought[] = "TotalBuyEnergy", TotalByAdverts[] = "TotalGetAdsEnergy";

// From the third advert of a day on, the reward is reduced and players who have paid are refused.
constexpr int FullAdvertsPerDay = 2;

const EnergyRefill Refill(HeartManager::KEY_HEART_COUNTDOWN, HeartManager::KEY_FULL_COUNTDOWN);

const HeartConfig& Config()
{
    // HeartConfig must exist before the manager is built, because LoadHeart already reads it.
    return *HeartConfig::Instance;
}

void AddTo(std::string_view key, int count)
{
    DB::SetInt(key, DB::GetInt(key) + count);
}

void TrackGain(int count, const std::string& resource, int after)
{
    constexpr int SentAt = 9;
    const auto names = [&](std::string_view kind) { return resource.find(kind) != std::string::npos; };
    AddTo(TotalGot, count);
    // The source is matched anywhere in the text, so "Diamond:Buy" counts as bought. Points from
    // "Auto" enter the overall total alone.
    if (names("Payment:") || names("Diamond:"))
        AddTo(TotalBought, count);
    else if (names("Ads:"))
        AddTo(TotalByAdverts, count);
    AnalyticsManager::LogSumEvent<AnalyticsGA>("Heart:Get:" + resource, count, SentAt);
    ShuShuSDK::Track_resource_change("Heart", resource, "Add", count, after);
}

void TrackUse(int count, const std::string& resource, int after)
{
    constexpr int SentAt = 20;
    AddTo(TotalSpent, count);
    AnalyticsManager::LogSumEvent<AnalyticsGA>("Heart:Cost:" + resource, count, SentAt);
    ShuShuSDK::Track_resource_change("Heart", resource, "Use", count, after);
}

void TrackDailyRest(int count)
{
    if (!GameApp::StartPerDayLogic("PerDayAnalyticsStartState"))
        return;
    // Reported in steps of a hundred: 250 gives "2", 730 is capped at "5", and a negative count
    // gives "0".
    const std::string hundreds = ToText(std::clamp(count / 100, 0, 5));
    AnalyticsManager::LogEvent<AnalyticsGA>("PerDayRemainHeart:" + hundreds);
    AnalyticsManager::LogEvent<AnalyticsFirebase>("PerDayRemainHeart_" + hundreds);
}

HeartConfig::HeartPrice TodaysPrice()
{
    const std::vector<HeartConfig::HeartPrice>& prices = Config().priceGroup;
    // A step past the end stays on the last price: with 4 prices, step 6 reads index 3. An empty
    // table gives a default HeartPrice instead of an invalid index.
    return prices.empty() ? HeartConfig::HeartPrice()
                          : prices[std::min(size_t(DB::GetInt(PriceStep)), prices.size() - 1)];
}

} // namespace

// ---- Loading and saving

HeartManager::HeartManager()
{
    // Loaded before the handler is registered, so that CatchUp cannot work on a count that is
    // still 0.
    LoadHeart();
    CountDownManager::Instance->OnComplete(KEY_HEART_COUNTDOWN, Local, {this, &HeartManager::CatchUp});
}

int HeartManager::CurrentOrSavedCount()
{
    // The count in memory can be ahead of the store until the next Save.
    return Instance ? Instance->HeartCount() : DB::GetInt(Count);
}

void HeartManager::LoadHeart()
{
    // Must come first: the maximum is the default for a player without a saved count, and
    // IsFullHeart compares with it.
    RefreshMaxHeart();
    m_heartCount = m_heartOnLogin = DB::GetInt(Count, m_maxCount);
    m_perdayUseHeart = DB::GetInt(Uses);
    // A new player starts at the maximum. It is written at once, so this gift is counted in the
    // totals a single time.
    if (!DB::HasKey(Count)) {
        DB::SetInt(Count, m_heartCount);
        AddTo(TotalGot, m_heartCount);
        ShuShuSDK::Track_resource_change("Heart", "Default", "Add", m_heartCount, m_heartCount);
    }
    // Takes the count as it was left, before the points of the pause are added.
    TrackDailyRest(m_heartOnLogin);

    if (!IsFullHeart())
        m_heartCount = Refill.CountAfterPause(m_heartCount, m_maxCount, Config().interval);
    // Asked again because the pause may have filled the energy.
    if (IsFullHeart())
        Refill.Stop();
    // With 40 saved and 55 after the pause, 15 points are recorded as "Auto".
    if (m_heartCount > m_heartOnLogin)
        TrackGain(m_heartCount - m_heartOnLogin, "Auto", m_heartCount);
}

// With the countdowns: a count without its countdown would load as full.
void HeartManager::Save()
{
    DB::SetInt(Count, m_heartCount);
    DB::SetInt(Uses, m_perdayUseHeart);
    CountDownManager::Instance->Save();
    // Nothing is pending now, so Update does not save again until the next change.
    m_lastUseTime.reset();
}

void HeartManager::PerDayLogic()
{
    // The number of purchases stays, since the free ones are measured against the player's whole
    // life.
    DB::SetInt(AdvertsToday, 0);
    DB::SetInt(PriceStep, 0);
}

// ---- Refilling

void HeartManager::Update()
{
    // Each change moves m_lastUseTime on, so a quick series of taps is written once, after the
    // last of them.
    constexpr double SaveDelay = 3;
    // Asked on each update, which also covers a maximum that has just risen above a count that was
    // full.
    if (!IsFullHeart())
        Refill.Start(Config().interval);
    if (m_lastUseTime && FrameTime() - *m_lastUseTime > SaveDelay)
        Save();
}

// Adds the point that is due, and those that fell due while the game was paused.
void HeartManager::CatchUp()
{
    AddHeart(Refill.DuePoints(m_heartCount, m_maxCount, Config().interval), "Auto", true);
}

int HeartManager::SecondsToFull() const
{
    // With an interval of 120 and 7 points missing, 840. Above the maximum it would be negative,
    // so UseHeart asks IsFullHeart first.
    return Config().interval * (m_maxCount - m_heartCount);
}

void HeartManager::RefreshMaxHeart()
{
    constexpr int BattlePassBonus = 50;
    // The count itself is left alone. If the bonus goes away, a count above the new maximum simply
    // passes as full.
    m_maxCount = Config().maxCount + (RewardHub::Instance->HasPaidBattlePass() ? BattlePassBonus : 0);
}

// ---- The count

void HeartManager::AddHeart(int count, const std::string& resource, bool refresh)
{
    // A negative amount would lower the count and still be recorded as a gain.
    if (count < 1)
        return Log::Error(Tag, "添加体力必须为正数，要减少体力请调用UseHeart");
    // Not capped at the maximum, since rewards may go above it.
    m_heartCount += count;
    OnCountChanged(refresh);
    TrackGain(count, resource, m_heartCount);
}

void HeartManager::UseHeart(const std::string& resource, int count, bool refresh)
{
    if (count < 1)
        return Log::Error(Tag, "使用体力必须为正数，要增加体力请调用AddHeart");
    // While energy is infinite, neither the count nor the number of uses changes, and no message
    // is sent.
    if (HasInfiniteEnergy()) {
        if (!resource.empty())
            AnalyticsManager::LogEvent<AnalyticsGA>("Heart:Cost:Infinite" + resource, count);
        return;
    }
    constexpr int MinutesWhenFull = 60;
    m_heartCount -= count;
    // Counts calls, not points.
    ++m_perdayUseHeart;
    // Needs the lowered count. Seconds are rounded up to whole minutes: 61 gives 2, and 120 also
    // gives 2. Energy can still be full here if it was above the maximum before.
    NotificationTool::SetHeartMaxMinutes(IsFullHeart() ? MinutesWhenFull : (SecondsToFull() + 59) / 60);
    OnCountChanged(refresh);
    TrackUse(count, resource, m_heartCount);
}

void HeartManager::OnCountChanged(bool refresh)
{
    Refill.Follow(m_heartCount, m_maxCount, Config().interval);
    m_lastUseTime = FrameTime();
    // Sent last, so that listeners find the new count and countdowns that match it.
    if (refresh)
        RefreshHeart();
}

void HeartManager::RefreshHeart() const
{
    MessageCenter::SendMessage(MessageName::ON_HEART_CHANGE);
}

bool HeartManager::HasInfiniteEnergy() const
{
    static const std::string countdown = KEY_INFINITE_ENERGY; // asked on every tap and frame
    return CountDownManager::Instance->HasCountDown(countdown, Local);
}

void HeartManager::StartInfiniteEnergy()
{
    CountDownManager& countDowns = *CountDownManager::Instance;
    // Read before the countdown is started again, so that the rest is carried over: 600 seconds
    // left and a duration of 3600 make 4200.
    const int left =
        HasInfiniteEnergy() ? int(countDowns.GetCountDownTimeSpan(KEY_INFINITE_ENERGY, Local).TotalSeconds()) : 0;
    countDowns.StartCountDown(KEY_INFINITE_ENERGY, MergeAppSettingData::Instance->infiniteEnergyDuration + left, Local);
    LocalUser::Current()->SetUsedInfiniteHeart(true);
}

// ---- For displays

std::string HeartManager::GetHeartStr() const
{
    return ToText(m_heartCount);
}

std::string HeartManager::GetHeartTimeStr() const
{
    return CountDownManager::Instance->GetCountDownStandardStr(KEY_HEART_COUNTDOWN, Local);
}

std::string HeartManager::GetInfiniteEnergyStr() const
{
    return CountDownManager::Instance->GetCountDownStandardStr(KEY_INFINITE_ENERGY, Local);
}

int HeartManager::GetFullHeartTime() const
{
    return Refill.SecondsToFull(m_heartCount, m_maxCount, Config().interval);
}

// ---- Buying

int HeartManager::GetBuyPrice() const
{
    // With freeTimes at 1, the first purchase costs 0 and the second costs the price of today's
    // step. GetBuyGetCount uses that step for free purchases too.
    return BuyTimes() < Config().freeTimes ? 0 : TodaysPrice().price;
}

int HeartManager::GetBuyGetCount() const
{
    return TodaysPrice().count;
}

int HeartManager::GetBuyCount() const
{
    return DB::GetInt(PriceStep);
}

int HeartManager::BuyTimes() const
{
    return DB::GetInt(Purchases);
}

void HeartManager::SetBuyTimes(int times)
{
    DB::SetInt(Purchases, times);
}

void HeartManager::OnBuyHeart()
{
    AddTo(Purchases, 1);
    // Compared after the purchase is counted, so a free one does not raise the price: with
    // freeTimes at 1, the first purchase leaves step 0 and the second moves to step 1. The size is
    // cast before subtracting, because an empty table has to give -1, not a huge unsigned number.
    if (GetBuyCount() < int(Config().priceGroup.size()) - 1 && Config().freeTimes < BuyTimes())
        AddTo(PriceStep, 1);
    AnalyticsManager::LogEvent<AnalyticsGA>("BuyHeart" + ToText(GetBuyCount()));
}

// ---- Adverts

int HeartManager::WatchAdsTime() const
{
    return DB::GetInt(AdvertsToday);
}

bool HeartManager::CanWatchAds() const
{
    return ServicesHub::Instance->IsAdvertReady(GetAdsLogicPoint());
}

ShowResult HeartManager::GetAdsResult() const
{
    // Players who have never paid pass this check and can go on watching for the reduced reward.
    if (PlayerFacts::Instance->TotalPurchase() > 0 && WatchAdsTime() >= FullAdvertsPerDay)
        return ShowResult::CountErr;
    return ServicesHub::Instance->AdvertResult(GetAdsLogicPoint());
}

int HeartManager::GetAdsHeartCount(bool plus) const
{
    constexpr int ReducedCount = 10;
    // The limit is tested first, so beyond it `plus` makes no difference.
    return WatchAdsTime() >= FullAdvertsPerDay ? ReducedCount : plus ? Config().adsPlusGetCount : Config().adsGetCount;
}

void HeartManager::OnWatchAds()
{
    // This also switches GetAdsLogicPoint between its two names, and the second advert brings
    // GetAdsHeartCount down, so it matters whether those are asked before or after.
    AddTo(AdvertsToday, 1);
}

// ---- Totals

int HeartManager::TotalGetEnergy() const
{
    return DB::GetInt(TotalGot);
}

int HeartManager::TotalSpendEnergy() const
{
    return DB::GetInt(TotalSpent);
}

int HeartManager::TotalBuyEnergy() const
{
    return DB::GetInt(TotalBought);
}

int HeartManager::TotalGetAdsEnergy() const
{
    return DB::GetInt(TotalByAdverts);
}

} // namespace fernhill
