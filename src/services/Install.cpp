/*
 * Connects the service layer with the application: InstallServices creates the two service objects
 * and fills three named slots with their update work, and LoadServiceSettings loads four settings
 * tables, one after another.
 */
#include "services/Install.h"

#include "framework/app/GameApp.h"
#include "framework/data/CloudFlag.h"
#include "services/ads/AdsPlaySetting.h"
#include "services/analytics/AnalyticsManager.h"
#include "services/purchase/PurchaseSetting.h"
#include "services/registry/GamePluginSetting.h"
#include "services/registry/GameSDKManager.h"
#include "services/support/AIHelperSDK.h"

namespace fernhill {

void InstallServices(GameApp& app)
{
    app.Create<AnalyticsManager>();
    app.Create<GameSDKManager>();
    app.Services().Fill("RemoteFlags", &CloudFlag::Update);
    // Instance is looked up at each call rather than captured, so it must be set whenever the slot
    // runs.
    app.Services().Fill("Sdks", [] { GameSDKManager::Instance->Update(); });
    app.Services().Fill("Analytics", [] { AnalyticsManager::Instance->Update(); });
}

// The tables are small: a worker thread would only add frames of waiting.
Task<> LoadServiceSettings()
{
    co_await DataSetting::RuntimeLoad<AIHelpSettingData>();
    co_await DataSetting::RuntimeLoad<GamePluginSetting::AndroidSetting>();
    co_await DataSetting::RuntimeLoad<AdsPlaySetting>();
    co_await DataSetting::RuntimeLoad<PurchaseSetting>();
}

} // namespace fernhill
