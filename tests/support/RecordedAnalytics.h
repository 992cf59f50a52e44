/*
 * Stands in for the analytics sink of a test application and keeps each event written to it in a
 * list. Prepare puts the settings, the sink, the player and the adapters in place, and
 * StartAdapters loads them; PrepareAndStart does both. A test that wants to change something
 * before the adapters start calls the two steps itself.
 */
#pragma once

#include "framework/app/GameApp.h"
#include "services/Install.h"
#include "services/analytics/AnalyticsAdapters.h"
#include "services/analytics/AnalyticsPlayer.h"
#include "services/analytics/AnalyticsSink.h"
#include "services/analytics/ShuShuSDK.h"
#include "services/analytics/ThinkingAnalyticsSettingData.h"
#include "services/registry/GamePluginSetting.h"

namespace fernhill::tests {

// An analytics sink that keeps what it is sent, for a test application. In the real game, subscribe to
// `AnalyticsSink::Instance->OnSend` instead.
class RecordedAnalytics final : public AnalyticsSink {
public:
    // Gives the running application the services and the five analytics adapters, not yet started.
    static RecordedAnalytics& Prepare()
    {
        // The instances are set first, since the lines below write through them.
        GamePluginSetting::AndroidSetting::SetInstance(std::make_unique<GamePluginSetting::AndroidSetting>());
        ThinkingAnalyticsSettingData::SetInstance(std::make_unique<ThinkingAnalyticsSettingData>());
        ThinkingAnalyticsSettingData::Instance->APPID_Android = "local";
        ThinkingAnalyticsSettingData::Instance->newUserDuration = 60;

        GameApp& app = *GameApp::Instance;
        // The application creates the sink and callers get a reference, which must not be used
        // after the application has gone.
        RecordedAnalytics& sink = app.Create<RecordedAnalytics>();
        app.Create<AnalyticsPlayer>();
        InstallServices(app);
        GameSDKManager::Prepare<AnalyticsAF>();
        GameSDKManager::Prepare<AnalyticsFirebase>();
        GameSDKManager::Prepare<AnalyticsFB>();
        GameSDKManager::Prepare<AnalyticsGA>();
        GameSDKManager::Prepare<ShuShuSDK>();
        return sink;
    }

    static void StartAdapters()
    {
        // The task passed in finishes at once, so it adds no wait to the loading.
        GameSDKManager::Instance->Load([]() -> Task<> { co_return; });
    }

    static RecordedAnalytics& PrepareAndStart()
    {
        RecordedAnalytics& sink = Prepare();
        StartAdapters();
        return sink;
    }

    Task<AnalyticsData> InstallData() override
    {
        // Waits as long as there is no install data. A test can empty the field before the start
        // and fill it later, to play a late answer.
        co_await Until([this] { return installData.has_value(); });
        co_return *installData;
    }

    std::optional<AnalyticsData> installData = Properties({{"af_status", "Organic"}});
    std::vector<AnalyticsEvent> events;

private:
    // Events are only ever appended, in the order of arrival; a test that wants to count from a
    // certain point clears the list itself.
    void Write(AnalyticsEvent event) override { events.push_back(std::move(event)); }
};

} // namespace fernhill::tests
