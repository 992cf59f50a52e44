/*
 * Connects the game to a customer-support service: starts it, logs the player in when the centre
 * is first opened, and keeps a count of unread messages. Nothing is asked of the service until
 * Init has set m_isInitialized. A login is answered through the service's OnLogin signal, which
 * sets m_login and makes the first fetch; from then on Update repeats the fetch at intervals. The
 * answers arrive as JSON through OnMessageArrival and end up in m_unReadMsgCount.
 */
#include "services/support/AIHelperSDK.h"

#include "engine/base/records/Json.h"
#include "engine/base/time/FrameTime.h"
#include "engine/base/values/Text.h"
#include "framework/app/GameApp.h"
#include "framework/helpers/GameDebug.h"
#include "framework/save/DB.h"
#include "services/ads/AdsAdapter.h"
#include "services/analytics/AnalyticsPlayer.h"

namespace fernhill {

namespace {

constexpr char Tag[] = "AIHelperSDK";
constexpr double LoginTimeOut = 15, FetchInterval = 600; // seconds

std::string CurrentLanguage()
{
    return AIHelperSDK::ConvertLanguage(LocalizationManager::CurLanguage());
}

// Tells the support staff at a glance who is writing.
std::string UserName()
{
    return Format("USD-{0}-Ads-{1}-LT-{2}-Lv-{3}-Ver-{4}", AnalyticsPlayer::Instance->TotalPurchase(),
                  GameApp::Ads ? GameApp::Ads->GetTotalAdsRevenue() : 0, GameApp::LT, DB::GetInt("MergeLevel", 1),
                  GameApp::BuildVersionNum());
}

} // namespace

Task<> AIHelperSDK::Init()
{
    m_service->EnableLogging(GameApp::DevelopMode());
    const AIHelpSettingData& settings = *AIHelpSettingData::Instance;
    if (IsBlank(settings.AppID_Android))
        co_return GameDebug::LogError(Tag, "AIHelpSettingData is null!");
    m_service->Initialize(settings.Domain, settings.AppID_Android, CurrentLanguage());
    // Both handlers are in place before m_isInitialized is set, and TryLogin refuses to log in
    // before that, so no answer to a login can be missed.
    m_service->OnLogin.Add({this, &AIHelperSDK::OnLogin});
    m_service->OnMessageArrival.Add({this, &AIHelperSDK::OnGetUnReadMessage});
    m_isInitialized = true;
}

bool AIHelperSDK::CheckInitialized() const
{
    if (!m_isInitialized)
        GameDebug::LogError(Tag, "AIHelperSDK is not initialized!");
    return m_isInitialized;
}

// ---- The centre

// A player without a backend account has an empty user id, and gets help all the same.
Task<bool> AIHelperSDK::TryLogin()
{
    // Before Init has succeeded m_login is still false, so this one return gives false for a
    // service that isn't ready and true for a player who is logged in already.
    if (!CheckInitialized() || m_login)
        co_return m_login;
    m_service->Login(GameApp::Instance->Cloud().GetUserId(), UserName());
    // Ends at the answer or at the time limit, whichever comes first. A later answer still sets
    // m_login, so the next call succeeds at once.
    co_await Until([this, end = FrameTime() + LoginTimeOut] { return m_login || FrameTime() >= end; });
    co_return m_login;
}

Task<> AIHelperSDK::ShowGeneralCenter()
{
    if (CheckInitialized())
        co_await ShowCenter(AIHelpSettingData::Instance->entranceId);
}

Task<> AIHelperSDK::ShowCenter(std::string entranceId)
{
    if (!co_await TryLogin())
        co_return;
    // Init passed the language only once; a change made since then reaches the service here.
    m_service->SetLanguage(CurrentLanguage());
    m_service->Show(entranceId);
}

std::string AIHelperSDK::ConvertLanguage(GameLanguage gameLanguage)
{
    switch (gameLanguage) {
    case GameLanguage::ChineseSimplified: return "zh-CN";
    case GameLanguage::ChineseTraditional: return "zh-TW";
    case GameLanguage::Japanese: return "ja";
    case GameLanguage::French: return "fr";
    case GameLanguage::German: return "de";
    case GameLanguage::Portuguese: return "pt";
    case GameLanguage::Korean: return "ko";
    default: return "en";
    }
}

// ---- Unread messages

void AIHelperSDK::OnLogin()
{
    m_login = true;
    FetchUnreadCount();
}

void AIHelperSDK::Update()
{
    // Empty until the first login, so nothing is fetched before it. After a fetch at 100 s the
    // next one comes in the first frame past 700 s.
    if (m_lastFetchTime && FrameTime() - *m_lastFetchTime > FetchInterval)
        FetchUnreadCount();
}

void AIHelperSDK::FetchUnreadCount()
{
    // Set at the request and not at the answer, so a request that gets no answer is repeated after
    // the interval, not in every frame.
    m_lastFetchTime = FrameTime();
    m_service->FetchUnreadMessageCount();
}

void AIHelperSDK::OnGetUnReadMessage(const std::string& json)
{
    try {
        // When parsing throws, the assignment is never reached and the old count stays.
        m_unReadMsgCount = Value::Parse(json)["msgCount"].AsInt(m_unReadMsgCount);
    } catch (const std::exception& error) {
        GameDebug::LogError(Tag, std::string("OnGetUnReadMessage error: ") + error.what());
    }
}

} // namespace fernhill
