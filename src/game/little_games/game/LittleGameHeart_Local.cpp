/*
 * Keeps one game's energy count in memory and saves it under keys that end in the game's name.
 * LoadHeart has to run first: until then the maximum is 0, so the energy counts as full and Update
 * starts no timer. After that, spending, adding and the refill timer's completion all go through
 * SetHeartCount, which saves, and OnCountChanged, which adjusts the timer and can tell listeners.
 * Purchases and adverts are only counted here; neither adds energy by itself.
 */
#include "game/little_games/game/LittleGameHeart_Local.h"

#include "framework/save/DB.h"
#include "framework/time/CountDownManager.h"
#include "game/core/app/MessageName.h"
#include "game/core/app/hubs/ServicesHub.h"
#include "services/analytics/ShuShuSDK.h"

namespace fernhill {

namespace {

constexpr char Tag[] = "LittleGameHeart_Local";

// Keys of the save store; the game's name follows.
constexpr char Count[] = "LittleGameHeartCount", Purchases[] = "LittleGameHeartBuyTimes";
constexpr char PriceStep[] = "LittleGameHeartAddTimes", AdvertsToday[] = "LittleGameHeartAdsTimes";

} // namespace

LittleGameHeart_Local::LittleGameHeart_Local(const LittleGameConfig& config)
    : m_name(config.name),
      m_config(config.heartConfig),
      m_refill("LittleGameHeartCountdown" + m_name, "LittleGameHeartFullCountdown" + m_name),
      m_heartCount(m_config.maxCount)
{
}

// ---- Loading and ending

void LittleGameHeart_Local::LoadHeart()
{
    m_maxCount = m_config.maxCount;
    // Both fields get the saved count, so that the end of this method can tell what came back
    // during the pause.
    m_heartCount = m_heartOnLogin = DB::GetInt(Count + m_name, m_maxCount);
    m_buyTimes = DB::GetInt(Purchases + m_name);
    m_addHeartTime = DB::GetInt(PriceStep + m_name);
    m_watchAdsTime = DB::GetInt(AdvertsToday + m_name);
    // No saved count means a new game: it starts full, and writing the count keeps this branch
    // from running again until Clear deletes the key.
    if (!DB::HasKey(Count + m_name)) {
        SetHeartCount(m_maxCount);
        const std::string resource = "LittleGameHeart" + m_name;
        ShuShuSDK::Track_resource_change(resource, "Default", "Add", m_maxCount, m_maxCount);
        AnalyticsManager::LogEvent<AnalyticsGA>("LittleGameHeart:" + resource + "_Default", m_maxCount);
    }

    if (!IsFullHeart())
        SetHeartCount(m_refill.CountAfterPause(m_heartCount, m_maxCount, m_config.interval));
    // Asked again, because the points from the pause may just have filled the energy.
    if (IsFullHeart())
        m_refill.Stop();
    CountDownManager::Instance->OnComplete(m_refill.NextPoint(), CountDownManager::CountDownType::Local,
                                           {this, &LittleGameHeart_Local::CatchUp});
    Update();
    m_loadedHeart = true;
    // A saved count of 3 that has grown to 7 is reported as 4. A new game starts with both values
    // at the maximum and reports nothing here.
    if (const int gained = m_heartCount - m_heartOnLogin; gained > 0)
        ShuShuSDK::Track_resource_change("LittleGameHeart" + m_name, "Auto", "Add", gained, m_heartCount);
}

// The count stays 0 in memory until LoadHeart finds its key gone and fills it, so LoadHeart has to
// follow before the next game is played.
void LittleGameHeart_Local::Clear()
{
    m_refill.Stop();
    m_heartCount = m_buyTimes = m_addHeartTime = m_watchAdsTime = 0;
    for (const char* key : {Purchases, PriceStep, AdvertsToday})
        DB::SetInt(key + m_name, 0);
    DB::DeleteKey(Count + m_name); // the next game of this name starts full
}

// The number of purchases stays, so the free ones are granted once in a game and not once a day.
void LittleGameHeart_Local::PerDayLogic()
{
    DB::SetInt(PriceStep + m_name, m_addHeartTime = 0);
    DB::SetInt(AdvertsToday + m_name, m_watchAdsTime = 0);
}

// ---- The count

void LittleGameHeart_Local::SetHeartCount(int count)
{
    m_heartCount = count;
    DB::SetInt(Count + m_name, count);
}

// Does not compare the count with what is left, so callers ask CanUseHeart first: using 5 of 3
// would leave -2.
void LittleGameHeart_Local::UseHeart(const std::string& resource, int count, bool refresh)
{
    constexpr int SentAt = 5;
    if (count < 1)
        return Log::Error(Tag, "使用体力必须为正数，要增加体力请调用AddHeart");
    SetHeartCount(m_heartCount - count);
    OnCountChanged(refresh);
    Track(resource, "Use", count, SentAt);
}

// There is no cap at the maximum: adding 10 to 25 of 30 leaves 35, and the energy counts as full
// until it falls below 30.
void LittleGameHeart_Local::AddHeart(int count, const std::string& resource, bool refresh)
{
    constexpr int SentAt = 10;
    if (count < 1)
        return Log::Error(Tag, "添加体力必须为正数，要减少体力请调用UseHeart");
    SetHeartCount(m_heartCount + count);
    OnCountChanged(refresh);
    Track(resource, "Add", count, SentAt);
}

void LittleGameHeart_Local::OnCountChanged(bool refresh)
{
    // The timer is adjusted before the message goes out, so a listener that asks for the time left
    // reads it for the new count.
    m_refill.Follow(m_heartCount, m_maxCount, m_config.interval);
    if (refresh)
        MessageCenter::SendMessage(MessageName::ON_LITTLE_GAME_HEART_CHANGE);
}

// Reports m_heartCount as the balance, so it has to be called after the change. For Fishing the
// event name is "LittleGameHeart:LittleGameHeartFishing:Use".
void LittleGameHeart_Local::Track(const std::string& reason, const char* way, int count, int submitValue) const
{
    const std::string resource = "LittleGameHeart" + m_name;
    ShuShuSDK::Track_resource_change(resource, reason, way, count, m_heartCount);
    AnalyticsManager::LogSumEvent<AnalyticsGA>(Format("LittleGameHeart:{0}:{1}", resource, way), count, submitValue);
}

// ---- Refilling

void LittleGameHeart_Local::Update()
{
    if (!IsFullHeart())
        m_refill.Start(m_config.interval);
}

// Runs when the countdown to the next point ends. Going through AddHeart also saves the count and
// adjusts the timer for the point after it.
void LittleGameHeart_Local::CatchUp()
{
    if (!IsFullHeart())
        AddHeart(m_refill.DuePoints(m_heartCount, m_maxCount, m_config.interval), "Auto", true);
}

std::string LittleGameHeart_Local::GetHeartStr() const
{
    return ToText(m_heartCount);
}

std::string LittleGameHeart_Local::GetHeartTimeStr() const
{
    return CountDownManager::Instance->GetCountDownStandardStr(m_refill.NextPoint(),
                                                               CountDownManager::CountDownType::Local);
}

int LittleGameHeart_Local::GetFullHeartTime() const
{
    return m_refill.SecondsToFull(m_heartCount, m_maxCount, m_config.interval);
}

// ---- Buying and adverts

const LittleGameHeartConfig::HeartPrice& LittleGameHeart_Local::Price() const
{
    // Static, because the method returns a reference that has to outlive the call.
    static const LittleGameHeartConfig::HeartPrice none;
    const auto& prices = m_config.priceGroup;
    // Steps past the end of the list keep the last price: with 3 prices, step 5 reads index 2.
    return prices.empty() ? none : prices[std::min(size_t(m_addHeartTime), prices.size() - 1)];
}

int LittleGameHeart_Local::GetBuyPrice() const
{
    return m_buyTimes < m_config.freeTimes ? 0 : Price().price;
}

int LittleGameHeart_Local::GetBuyGetCount() const
{
    return Price().count;
}

void LittleGameHeart_Local::OnBuyHeart()
{
    DB::SetInt(Purchases + m_name, ++m_buyTimes);
    // The new purchase is already counted, so a free one leaves the price step alone. With 1 free
    // purchase, the second is paid at step 0 and then moves the step to 1. The cast to int turns
    // an empty list into -1, which stops the step from rising.
    if (m_addHeartTime < int(m_config.priceGroup.size()) - 1 && m_config.freeTimes < m_buyTimes)
        DB::SetInt(PriceStep + m_name, ++m_addHeartTime);
}

bool LittleGameHeart_Local::CanWatchAds() const
{
    return ServicesHub::Instance->IsAdvertReady(GetAdsLogicPoint());
}

ShowResult LittleGameHeart_Local::GetAdsResult() const
{
    // The day's limit comes before the advert service is asked. CanWatchAds leaves this limit out.
    return m_watchAdsTime >= m_config.adsTimes ? ShowResult::CountErr
                                               : ServicesHub::Instance->AdvertResult(GetAdsLogicPoint());
}

void LittleGameHeart_Local::OnWatchAds()
{
    DB::SetInt(AdvertsToday + m_name, ++m_watchAdsTime);
}

} // namespace fernhill
