/*
 * Connects the game to its advert network: it asks for loads and shows, and turns the network's
 * events into callbacks, analytics and revenue totals. Init returns before the network has
 * answered; OnNetworkInitialized then starts the first loads and marks the adapter as initialized.
 * From there OnEvent keeps the cycle going, as a failed load, a failed display, a shown
 * interstitial or a closed video each lead to the next load. The show methods leave their handlers
 * in the channel of their type, so a channel serves one advert at a time.
 */
#include "services/ads/ApplovinAdapter.h"

#include "engine/base/time/FrameTime.h"
#include "framework/app/GameApp.h"
#include "framework/helpers/GameDebug.h"
#include "framework/save/DB.h"
#include "services/ads/AdsPlaySetting.h"
#include "services/analytics/AnalyticsManager.h"
#include "services/registry/GamePluginSetting.h"

namespace fernhill {

namespace {

constexpr char Tag[] = "Applovin";
constexpr char TotalKey[] = "ApplovinRevenueTotal", EveryDayKey[] = "ApplovinRevenueEveryDay";
// Grows along with both totals, but returns to 0 at each report.
constexpr char UnreportedKey[] = "ApplovinRevenue";
constexpr float LeastReportedRevenue = 0.1f; // USD
constexpr int MostDoublings = 6;             // of the delay after a failed load: 64 s

// Passes on any count of numbers, so events with and without a value share it.
template <class... Number>
void Send(const std::string& event, Number... value)
{
    AnalyticsManager::LogEvent<AnalyticsGA>(event, value...);
}

} // namespace

// ---- Start

Task<> ApplovinAdapter::Init()
{
    GameApp::Ads = this;
    // Must be set before Initialize, because OnNetworkInitialized loads with these ids.
    Setting().adInsertId = GamePluginSetting::GetInsertId();
    Setting().adVideoId = GamePluginSetting::GetVideoId();
    // Runs before the network starts, so the figures hold only what earlier runs have stored.
    ReportDailyRevenue();
    m_network->Initialize({this, &ApplovinAdapter::OnNetworkInitialized}, {this, &ApplovinAdapter::OnEvent});
    co_return;
}

void ApplovinAdapter::OnNetworkInitialized(const std::string& countryCode)
{
    GameDebug::Log(Tag, "AppLovin SDK is initialized");
    m_countryCode = countryCode;
    LoadAds();
    if (GameApp::DevelopMode())
        m_network->ShowDebugger();
    m_init = true;
}

// ---- Requests

void ApplovinAdapter::LoadAds()
{
    Load(AdType::Insert, Setting().adInsertId);
    Load(AdType::Video, Setting().adVideoId);
}

void ApplovinAdapter::Load(AdType type, const std::string& adUnitId)
{
    // A type without an ad unit is left out, and the other type still loads.
    if (!IsBlank(adUnitId))
        m_network->Load(type, adUnitId);
}

bool ApplovinAdapter::IsVedioLoaded(const std::string& adunitId) const
{
    return m_network->IsReady(AdType::Video, adunitId);
}

bool ApplovinAdapter::IsInsertLoaded(const std::string& adunitId) const
{
    return m_network->IsReady(AdType::Insert, adunitId);
}

void ApplovinAdapter::ShowVideo(const std::string& id, EndHandler callBack, FailureHandler failedCallback)
{
    // The handlers are in place before Show, however soon the network's events arrive.
    m_video.onEnd = std::move(callBack);
    m_video.onFailed = std::move(failedCallback);
    rewardId = id;
    // A reward left over from an earlier video must not pay for this one.
    shouldSendReward = false;
    if (IsVedioLoaded(id))
        m_network->Show(AdType::Video, id);
    GameDebug::Log(Tag, "AppLovin:ShowVideo:" + id);
}

void ApplovinAdapter::ShowInsert(const std::string& adUnitId, EndHandler callback, FailureHandler failedCallback)
{
    // Leaves before the handlers are touched, so those of an earlier interstitial stay; the caller
    // gets no callback.
    if (!IsInsertLoaded(adUnitId))
        return;
    m_insert.onEnd = std::move(callback);
    m_insert.onFailed = std::move(failedCallback);
    m_network->Show(AdType::Insert, adUnitId);
}

void ApplovinAdapter::OnAnalyticsAds(const std::string& logEvent, const AdLogicUnit&)
{
    Send(logEvent);
}

std::string ApplovinAdapter::GetLoadedMedia(AdType type) const
{
    // The network of the latest load, which stays after the advert was shown; "none" until the
    // first load.
    return type == AdType::Insert ? m_insert.mediaName : type == AdType::Video ? m_video.mediaName : "none";
}

void ApplovinAdapter::PopGdprWindow()
{
    GameDebug::Log(Tag, "Applovin: PopGdprWindow");
}

// ---- The network's events

void ApplovinAdapter::OnEvent(const Event& event)
{
    // Every type but Insert shares the video channel.
    Channel& channel = event.type == AdType::Insert ? m_insert : m_video;
    switch (event.kind) {
    case Event::Loaded: return OnLoaded(channel, event);
    case Event::LoadFailed: return OnLoadFailed(channel, event);
    case Event::Displayed: return OnDisplayed(channel, event);
    case Event::DisplayFailed: return OnDisplayFailed(channel, event);
    case Event::RevenuePaid: Guarded(Tag, [&] { BookRevenue(event); }); return;
    default: break;
    }
    // Clicks, rewards and closings get here; for an interstitial they are ignored.
    if (event.type == AdType::Video)
        OnVideoEvent(event);
}

void ApplovinAdapter::OnLoaded(Channel& channel, const Event& event)
{
    channel.retryAttempt = 0;
    // Seconds since the previous load of this type, or since the start for the first one; the
    // exchange stores the new time.
    Send(channel.eventPrefix + "Loaded", RealTime() - std::exchange(channel.loadTime, RealTime()));
    // Seconds from the last display to this load: shown at 100 s and loaded at 104 s gives 4.
    Send(channel.eventPrefix + "FillSpeed", RealTime() - channel.playTime);
    channel.mediaName = event.networkName;
}

void ApplovinAdapter::OnLoadFailed(Channel& channel, const Event& event)
{
    // The count is raised first, so the delays are 2, 4, 8, 16, 32 and 64 s, then 64 s each time.
    // The limit also keeps the shift within an int. OnLoaded sets the count back, so the next
    // failure waits 2 s again.
    const int delay = 1 << std::min(++channel.retryAttempt, MostDoublings);
    // Update runs this once it is due. The lambda copies the event, as the reference may not
    // outlive this call.
    AddTimerAction(
        {.execTime = RealTime() + delay, .action = {*this, [=, this] { Load(event.type, event.adUnitId); }}});
    Send(channel.eventPrefix + "LoadFailed");
}

void ApplovinAdapter::OnDisplayed(Channel& channel, const Event& event)
{
    const bool isInsert = event.type == AdType::Insert;
    if (isInsert) {
        // The handler is taken out before it runs, so one that asks for another advert can store a
        // new handler without losing it.
        std::exchange(channel.onEnd, nullptr)(event.revenue, event.networkName);
        ExtendInsertAdPlayTime();
    }
    Send(channel.eventPrefix + "Displayed", RealTime() - std::exchange(channel.playTime, RealTime()));
    // The next interstitial is requested while this one shows; a video waits for OnVideoHidden.
    if (isInsert)
        Load(event.type, event.adUnitId);
}

void ApplovinAdapter::OnDisplayFailed(Channel& channel, const Event& event)
{
    std::exchange(channel.onFailed, nullptr)(event.error, event.networkName);
    // Asks again at once; the growing delay is only for failed loads.
    Load(event.type, event.adUnitId);
    Send(channel.eventPrefix + "FailedToDisplay");
}

void ApplovinAdapter::OnVideoEvent(const Event& event)
{
    if (event.kind == Event::Clicked) {
        Send(m_video.eventPrefix + "Clicked");
    } else if (event.kind == Event::RewardReceived) {
        // With |= a later reward event for another unit can't take back a reward already granted.
        shouldSendReward |= event.adUnitId == rewardId;
        Send(m_video.eventPrefix + "ReceivedReward");
    } else if (event.kind == Event::Hidden) {
        OnVideoHidden(event);
    }
}

void ApplovinAdapter::OnVideoHidden(const Event& event)
{
    // The flag is cleared even when no handler is waiting. Without an earlier RewardReceived for
    // the shown unit, closing the video doesn't call onEnd.
    if (std::exchange(shouldSendReward, false) && m_video.onEnd) {
        std::exchange(m_video.onEnd, nullptr)(event.revenue, event.networkName);
        GameDebug::Log(Tag, "AppLovin:SendReward");
    }
    Load(AdType::Video, event.adUnitId);
    // A video restarts the interstitial cooldown when it closes, whether or not it paid.
    ExtendInsertAdPlayTime();
    Send(m_video.eventPrefix + "Dismissed");
}

// ---- Revenue

void ApplovinAdapter::ReportDailyRevenue()
{
    const float total = DB::GetFloat(TotalKey), everyDay = DB::GetFloat(EveryDayKey);
    // Asked before the total is checked, so the day's tag is used up even when the total is 0. The
    // second tag below is only asked for when there is an amount to send.
    const bool isFirstStartToday = GameApp::StartPerDayLogic("TotalAdsRevenueTag");
    if (total > 0) {
        GameDebug::Log(Tag, Format(" ApplovinRevenueTotal ={0} result = {1}", total, isFirstStartToday));
        if (isFirstStartToday)
            Send("TotalAdsRevenue", total);
    }
    if (everyDay > 0 && GameApp::StartPerDayLogic("ApplovinRevenueEveryDayTag")) {
        GameDebug::Log(Tag, Format(" ApplovinRevenueEveryDay ={0}", everyDay));
        Send("EveryDayAdsRevenue", everyDay);
    }
}

void ApplovinAdapter::BookRevenue(const Event& event) const
{
    GameDebug::Log(Tag, Format("Revenue:{0} {1} {2}", event.adUnitId, event.networkName, event.revenue));
    const float revenue = float(event.revenue);
    // Written this way round, the test also stops NaN, and an amount so small that it became 0 as
    // a float.
    if (!(revenue > 0))
        return;
    const AnalyticsManager::AdsRevenueEvent record{.eventName = "purchase",
                                                   .networkName = event.networkName,
                                                   .revenue = event.revenue,
                                                   .currency = "USD",
                                                   .adUnitId = event.adUnitId,
                                                   .country = m_countryCode};
    for (const char* key : {TotalKey, EveryDayKey, UnreportedKey})
        DB::SetFloat(key, DB::GetFloat(key) + revenue);
    // Small amounts are gathered first: 0.04 and 0.05 make 0.09 and wait, then 0.03 more makes
    // 0.12, which is sent to GA before the sum returns to 0.
    if (const float unreported = DB::GetFloat(UnreportedKey); unreported >= LeastReportedRevenue) {
        AnalyticsManager::LogAdsRevenue<AnalyticsFirebase>(record);
        DB::SetFloat(UnreportedKey, 0);
        Send("AdsRevenue", unreported);
    }
    // Stands outside the threshold, so AF hears of each paid advert.
    AnalyticsManager::LogAdsRevenue<AnalyticsAF>(record);
}

} // namespace fernhill
