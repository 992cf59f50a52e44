#pragma once

#include "framework/wiring/Hub.h"
#include "framework/wiring/Instance.h"

namespace fernhill {

class GameApp;

// Where services and features join the program's start and end, and the first entry into the map.
struct BootHub : Hub, Single<BootHub> {
    BootHub() : Hub("BootHub") {}

    // --- The start, in this order. An error in one of these ends it with a message.
    // Once the project is known and before the backend starts: the place for GameApp::SetBackend.
    Slots<GameApp&> appInit{this, "appInit", {"SocialLoginManager", "TarnwickSyncAdapter"}};
    // The SDK adapters, which are initialised in the order they register. Remote flags come last, since they wait up to
    // 15 s for a server that is off.
    Slots<GameApp&> adapters{this,
                             "adapters",
                             {"CrashReporting", "CustomerSupport", "AdMediation", "AnalyticsAF", "AnalyticsFirebase",
                              "AnalyticsFB", "AnalyticsGA", "ShuShuSDK", "Purchases", "RemoteFlags"}};
    // The purchase layer's listeners. It re-delivers unfinished orders only while MergeApp::CanSupplement holds.
    Slots<GameApp&> purchases{this, "purchases", {"MergePurchaseAnalytics", "ShopManager.OnSupplement"}};

    // --- The application's hooks
    Hook<std::string()> GetSocialLoginID{this, "GetSocialLoginID"}; // empty: not logged in, the device's account counts
    Hook<void()> PopNewVersion{this, "PopNewVersion"};              // opens UINewVersion, when its turn has come
    Hook<void()> OnDevelopQuit{this, "OnDevelopQuit"};              // the developer panel; only in develop mode

    // --- The map state
    Slots<> mapInit{this, "mapInit", {"MapGlobal"}}; // once a run, before its first load
};

} // namespace fernhill
