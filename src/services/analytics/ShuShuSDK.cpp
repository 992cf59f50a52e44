/*
 * Reports events, player properties and resource changes straight to the AnalyticsSink, without
 * the queues of the AnalyticsManager. Init waits for its data, then InitSDK decides whether this
 * session reports and sends the opening events. Events pass through Track to Send at once, while
 * player properties gather in m_userSetDic until UserSetCommit, and resource changes add up in two
 * stores until they are committed as events. The static methods reach this state through Instance.
 */
#include "services/analytics/ShuShuSDK.h"

#include "engine/base/values/Random.h"
#include "engine/base/values/Text.h"
#include "engine/device/Files.h"
#include "framework/app/GameApp.h"
#include "framework/helpers/GameDebug.h"
#include "framework/time/SavedTime.h"
#include "services/ads/AdsAdapter.h"
#include "services/analytics/AnalyticsAdapters.h"
#include "services/analytics/AnalyticsPlayer.h"
#include "services/analytics/AnalyticsSink.h"
#include "services/analytics/TAAccumulate.h"
#include "services/analytics/ThinkingAnalyticsSettingData.h"

namespace fernhill {

namespace {

constexpr char SampleKey[] = "UseMergeThinkingAnalytics", DeveloperKey[] = "MergeThinkingAnalyticsDEV";

AnalyticsPlayer& Player()
{
    return *AnalyticsPlayer::Instance;
}

bool IsFirstLaunch()
{
    return GameApp::installState == GameApp::InstallState::Install;
}

void UserSetAll(const AnalyticsData& properties)
{
    for (const auto& [name, value] : properties)
        ShuShuSDK::UserSet(name, value);
}

std::string UserSource(const std::string& key)
{
    const std::string source = AnalyticsAF::InstallText(key, "");
    return source.empty() ? "Organic" : source;
}

void OnCompleteShowAds(AdType type, const std::string& logicPoint, double revenue, const std::string&)
{
    // Other advert types are not tracked. A video is counted before it is tracked, so whatever is
    // read during tracking sees the new count.
    if (type == AdType::Insert) {
        ShuShuSDK::Track_ads_insert(logicPoint, revenue);
    } else if (type == AdType::Video) {
        Player().CountRewardedAdvert();
        ShuShuSDK::Track_ads_reward(logicPoint, revenue);
    }
}

} // namespace

// Both stores use the same keys: one adds up the changes, the other holds the latest balance after
// a change.
struct ShuShuSDK::ResourceStores {
    TAAccumulate sums = TAAccumulate::Load("resource_change");
    TAAccumulate balances = TAAccumulate::Load("resource_change_after");
};

// Constructor and destructor are defined here because destroying m_resources needs the complete
// ResourceStores.
ShuShuSDK::ShuShuSDK() = default;

ShuShuSDK::~ShuShuSDK()
{
    Preferences::Flush();
}

// ---- Start and end

Task<> ShuShuSDK::Init()
{
    // The install data may never arrive; Init then keeps waiting and InitSDK does not run.
    co_await Until([] { return AnalyticsAF::installData() && Player().IsLoaded(); });
    InitSDK();
    // Set last: UserSetCommit does nothing until then, so the properties set during InitSDK stay
    // together for a later commit.
    m_init = true;
}

void ShuShuSDK::InitSDK()
{
    const std::string& appId = ThinkingAnalyticsSettingData::Instance->APPID_Android;
    if (IsBlank(appId) || !Player().WantsProductAnalytics())
        return;
    // Checked before the sampling, so a developer's start returns without drawing.
    if (HasOpenDev())
        return OnOpenDev();
    if (!CheckSampling())
        return;

    // The start is not awaited; the events below are handed to the sink without knowing its
    // outcome.
    AnalyticsSink::Instance->Start(Name, {appId}).Forget(Name);
    // Must precede the first Track, because Send drops events while this is false.
    m_isReporting = true;
    if (IsFirstLaunch())
        Track("ta_app_install");
    Track_app_start();
    // Reached only in a reporting session, so the other sessions do not listen for adverts.
    if (GameApp::Ads)
        GameApp::Ads->OnCompleteShowAds.Add({*this, &OnCompleteShowAds});
    UserSet("User_source_media", UserSource("media_source"));
    UserSet("User_source_campaign", UserSource("campaign"));
    OnLogin();
}

// Drawn once a save. It has a generator of its own, so that the game's chance is the same in and out of the sample.
bool ShuShuSDK::CheckSampling()
{
    if (!DB::HasKey(SampleKey)) {
        const ThinkingAnalyticsSettingData& settings = *ThinkingAnalyticsSettingData::Instance;
        const bool isDrawn = GameApp::InstallVersionNum >= settings.samplingVersion;
        // An install older than samplingVersion is in without a roll. For the others, a percent of
        // 30 lets the rolls 0 to 29 in. The stored answer holds from then on, even if the settings
        // change.
        DB::SetInt(SampleKey, !isDrawn || Random(Random::Shared()).Range(0, 100) < settings.percent);
    }
    return DB::GetInt(SampleKey) != 0;
}

void ShuShuSDK::OnLogin()
{
    // One text serves both the property and the login event, so the two agree.
    const std::string now = TimeText(GameApp::ProtectLocalTime());
    if (DB::HasKey("RegDay"))
        UserSet("register_time", TimeText(SavedTime("RegDay")));
    UserSet("last_login", now);
    if (IsFirstLaunch())
        Track_register();
    Track_login(now, IsFirstLaunch());
    if (GameApp::InstallVersionNum > 0)
        UserSet("register_version", ConvertToVersionString(GameApp::InstallVersionNum));
    UserSetAll(Player().UserProperties());
    // Set after the user properties, so a login property replaces one of the same name.
    UserSetAll(Player().LoginProperties());
}

bool ShuShuSDK::HasOpenDev()
{
    return GameApp::DevelopMode() || DB::HasKey(DeveloperKey);
}

void ShuShuSDK::OnOpenDev()
{
    if (DB::HasKey(DeveloperKey))
        return;
    // Stored even without an instance, so that a later InitSDK still finds it.
    DB::SetInt(DeveloperKey, 1);
    if (!Instance)
        return;
    UserSet("IsDev", true);
    // The commit has to come before reporting is switched off, since Send lets nothing through
    // afterwards.
    Instance->UserSetCommit();
    Instance->m_isReporting = false;
}

// A paused game has no frames, so the properties are committed here.
void ShuShuSDK::OnCommitUserData()
{
    // Before the map has loaded, the properties are neither refreshed nor committed.
    if (!Instance || !Player().IsOnMap())
        return;
    UserSetAll(Player().UserProperties());
    Instance->UserSetCommit();
}

void ShuShuSDK::OnQuit(int playedSeconds)
{
    Track_logout(playedSeconds);
    Track_app_end(playedSeconds);
    Preferences::Flush();
}

// ---- Sending

void ShuShuSDK::Send(AnalyticsEvent event)
{
    // Events that arrive while reporting is off are dropped, not kept for later.
    if (m_isReporting)
        AnalyticsSink::Instance->Send(std::move(event));
}

void ShuShuSDK::Track(std::string eventName, AnalyticsData properties)
{
    if (!Instance)
        return;
    // Logged before Send decides, so an event shows up here even if it is then dropped.
    if (Player().WantsLog())
        GameDebug::Log("Debug_ThinkingAnalytics_Track", eventName + " ## " + ParseStr(properties));
    // Added after the logging, which therefore shows only the caller's own properties. The values
    // can be moved because the map is a temporary.
    for (auto& [name, value] : GetDynamicSuperProperties())
        properties.Add(name, std::move(value));
    Instance->Send({Name, std::move(eventName), std::move(properties)});
}

AnalyticsData ShuShuSDK::GetDynamicSuperProperties()
{
    return Player().EventProperties();
}

void ShuShuSDK::UserSet(const std::string& property, AnalyticsValue value)
{
    // A later value replaces an earlier one, so a commit carries only the latest of each property.
    if (Instance)
        Instance->m_userSetDic[property] = std::move(value);
}

void ShuShuSDK::UserSetCommit()
{
    if (!m_init || m_userSetDic.Empty())
        return;
    if (Player().WantsLog())
        GameDebug::Log("Debug_ThinkingAnalytics_UserSet", ParseStr(m_userSetDic));
    // The exchange empties the map while sending, so the next commit holds only what has been set
    // since. With reporting off, the values are gone as well.
    Send({Name, "user_set", std::exchange(m_userSetDic, {})});
}

void ShuShuSDK::UserSetOnce(AnalyticsData properties)
{
    if (!Instance)
        return;
    if (Player().WantsLog())
        GameDebug::Log("Debug_ThinkingAnalytics_UserSetOnce", ParseStr(properties));
    // Goes out at once instead of through m_userSetDic, where a later value would replace the
    // first.
    Instance->Send({Name, "user_set_once", std::move(properties)});
}

// ---- Resources

ShuShuSDK::ResourceStores& ShuShuSDK::Resources()
{
    // Created on first use, so the stores are loaded only when a resource change is tracked or
    // committed.
    if (!m_resources)
        m_resources = std::make_unique<ResourceStores>();
    return *m_resources;
}

void ShuShuSDK::Track_resource_change(const std::string& resource_type, const std::string& change_reason,
                                      const std::string& change_type, int change_num, int change_after)
{
    if (!Instance || !Player().WantsResourceChanges())
        return;
    const std::string key = resource_type + "&" + change_reason + "&" + change_type;
    ResourceStores& stores = Instance->Resources();
    // Changes of 5 and 3 to a balance of 10 leave a sum of 8 and a balance of 18 under this key.
    stores.sums.AddCount(key, change_num);
    stores.balances.SetCount(key, change_after);
    // The commit sends the sums of all keys, not just this one.
    if (stores.sums.IsNeedToCommit())
        Track_Force_Commit_resource_change();
}

void ShuShuSDK::Track_Force_Commit_resource_change()
{
    if (!Instance)
        return;
    ResourceStores& stores = Instance->Resources();
    for (const auto& [key, sum] : stores.sums.GetAllData()) {
        // In "gem&buy&sell&out" the separators found are at 3 and 12, which gives "gem",
        // "buy&sell" and "out". So the type of resource and the type of change must not hold a
        // separator themselves. A key with fewer than two separators is skipped.
        const size_t first = key.find('&'), last = key.rfind('&'); // a reason may hold the separator
        if (first == last)
            continue;
        Track("resource_change", Properties({{"resource_type", key.substr(0, first)},
                                             {"change_reason", key.substr(first + 1, last - first - 1)},
                                             {"change_type", key.substr(last + 1)},
                                             {"change_num", sum},
                                             {"change_after", stores.balances.TryGetData(key).value_or(0)}}));
    }
    // Comes after the loop, which still reads the sums.
    stores.sums.Commit();
}

// ---- Forms of values

std::string ShuShuSDK::TimeText(DateTime time)
{
    constexpr int64_t TicksPerMillisecond = TimeSpan::TicksPerSecond / 1000;
    // The remainder is the part within the second: 1234007 milliseconds leave 7, padded to "007".
    return Format("{0}.{1:D3}", time.ToString(), time.ticks / TicksPerMillisecond % 1000);
}

std::string ShuShuSDK::ConvertToVersionString(int versionNumber)
{
    // Two digits each for the last two parts: 10203 becomes "1.2.3", so neither may exceed 99.
    return Format("{0}.{1}.{2}", versionNumber / 10000, versionNumber / 100 % 100, versionNumber % 100);
}

int64_t ShuShuSDK::DataVersion(int bundleVersion)
{
    constexpr int64_t VersionsPerBuild = 100000;
    // Build 12 with bundle 34 gives 1200034. A bundle version of 100000 or more would run into the
    // build's digits.
    return GameApp::BuildVersionNum() * VersionsPerBuild + bundleVersion;
}

std::string ShuShuSDK::ParseStr(const AnalyticsData& properties)
{
    std::string text;
    for (const auto& [name, value] : properties)
        text += name + ": " + AnalyticsText(value) + ", ";
    return text;
}

} // namespace fernhill
