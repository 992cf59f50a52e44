/*
 * Brings the game from its first bundles to the login window. Both ways in subscribe the common
 * bundles and start loading them; a repeated run first shows the loading screen itself.
 * OnLoadComplete then goes in a fixed order: waits for the server and a possible lost save, begins
 * the session, tells of a new day, handles an install or update, and opens UILogin once the bar
 * has run to its end. OnAfterComplete removes the loading screen, and OnUnLoad the login window
 * and its bundle.
 */
#include "game/core/states/StartState.h"

#include "engine/base/time/FrameTime.h"
#include "engine/base/values/Text.h"
#include "framework/data/LocalizationManager.h"
#include "framework/helpers/GameDebug.h"
#include "framework/platform/GameAudioManager.h"
#include "framework/save/DB.h"
#include "framework/states/StateUI.h"
#include "game/core/app/MergeApp.h"
#include "game/core/player/GlobalVars.h"
#include "game/core/screens/UILogin.h"
#include "game/core/screens/UIMainLoading.h"
#include "services/analytics/AnalyticsManager.h"
#include "ui/screen/ScreenAdaption.h"

namespace fernhill {

namespace {

void HandleInstallState()
{
    constexpr int LastBuildWithOldContainerTasks = 40000;
    if (GameApp::installState == GameApp::InstallState::Normal)
        return;
    // Reached after an install or an update, but not on a normal start.
    GlobalVars::PurchaseCheck();
    if (GameApp::installState == GameApp::InstallState::Install) {
        AnalyticsManager::LogEvent<AnalyticsFirebase>("FirstLogin");
        GameApp::StartPerDayLogic("PerDayAnalyticsStartState");
    } else if (GameApp::LastVersionNum <= LastBuildWithOldContainerTasks) {
        // The limit is inclusive: an update from build 40000 deletes the old key, one from 40001
        // keeps it.
        DB::DeleteKey("SpContainerTaskData");
    }
}

} // namespace

void StartState::ShowLoading()
{
    // Another state that is complete doesn't hide the screen. With no current state the cast gives
    // null, and IsComplete isn't asked.
    const auto isOver = [] {
        const Ref<State> state = GameApp::Instance->CurentState();
        return dynamic_cast<StartState*>(state.Get()) && state->IsComplete();
    };
    GameLoading::Get<UIMainLoading>()
        .SetMinDuration(0.5f)
        .InnerMaxProgress(0.6f)
        .AutoHideCondition(isOver)
        .ShowLoading();
}

void StartState::OnSecondLoadStart()
{
    ShowLoading();
    OnFirstLoadStart();
}

void StartState::OnFirstLoadStart()
{
    SubscribeBundles();
    LoadSubscribeBundles();
    SetLoadingFinishedCondition([] { return GameLoading::Get<UIMainLoading>().EndShow(); });
    SetMinLoadTime(0.2f);
    GameDebug::Log("StartState", "StartState.OnFirstLoadStart2");
}

void StartState::SubscribeBundles()
{
    for (const char* bundle : {"effect/shader",          "effect/effects",      "map/mapimages",
                               "effect/game_animation",  "datas/gamedatas",     "ui/ui_common",
                               "audio/game_sound",       "audio/game_music",    "font/fontres",
                               "language/lang_number",   "language/lang_emoji", "language/lang_en",
                               "ui/ui_loading",          "ui/ui_newmapuiimage", "ui/ui_game",
                               "ui/ui_prefab",           "map/mapstory",        "map/mapdialog",
                               "map/buildres_atlasinit", "map/buildres_static", "map/part2",
                               "ui/ui_userinfo",         "ui/ui_login"})
        SubscribeBundle(bundle);
    SubscribeBundle(LocalizationManager::GetLanguageBundle(LocalizationManager::CurLanguage()));

    AddWaitBundleQueue("language/lang_en", "effect/shader");
    AddWaitBundleQueue("ui/ui_prefab", "ui/ui_game");
}

Task<> StartState::OnLoadComplete()
{
    constexpr float LongestWait = 3; // seconds, for the server
    GameLoading& loading = GameLoading::Get<UIMainLoading>();
    MergeApp& app = MergeApp::RealInstance();

    // One deadline for everything up to the last wait, taken before the first one starts. If the
    // sync takes 2 seconds, the time question gets at most 1 more; if the player then spends 5 on
    // the lost save, it gets none.
    const double end = FrameTime() + LongestWait;
    co_await app.Cloud().WaitSyncResult(LongestWait);
    co_await app.AskAboutLostSave();
    co_await Until([&] { return !app.IsAskingTime() || FrameTime() > end; }); // the session ends what is over by then
    loading.SetOuterProgress(0.7f, {});
    co_await NextFrame();

    // Comes after the sync and the lost save, so that the session doesn't begin while it is still
    // open which save is used.
    app.BeginSession();
    LogStart();
    loading.SetOuterProgress(0.8f, {});
    co_await NextFrame();

    app.RefreshAppLanuchInfo(); // a new day is told to the managers
    if (GameApp::StartPerDayLogic("Login"))
        AnalyticsManager::LogEvent<AnalyticsFirebase>("login");
    HandleInstallState();
    loading.SetOuterProgress(1, {});
    // The value 1 is only the target; the login window waits until the bar reports its end.
    co_await Until([&loading] { return loading.EndProgress(); });

    ScreenAdaption::Instance->RefreshScreen();
    UIWindowManager::Instance->Pop<UILogin>();
}

void StartState::LogStart() const
{
    // The build number is part of the key, so "FirstLoadTime" is logged once for each build and
    // not once for each install. The key must be looked up before it is set below, or every start
    // would count as "LoadTime".
    const std::string key = "VersionFirstLoadStartState" + ToText(GameApp::BuildVersionNum());
    const char* const event = DB::HasKey(key) ? "LoadTime" : "FirstLoadTime";
    DB::SetInt(key, 1);
    AnalyticsManager::LogEvent<AnalyticsGA>(Format("{0}:StartState:{1}", event, TotalLoadTime()));
}

Task<> StartState::OnAfterComplete()
{
    GameAudioManager::AutoPlayMusic();
    // Hands on the screen's own task, so whoever awaits this one waits until that task is done.
    return GameLoading::TryDestory<UIMainLoading>();
}

Task<> StartState::OnUnLoad()
{
    // The window goes before the bundle that it is named after is unloaded.
    UIWindowManager::Instance->Destory<UILogin>();
    UnLoadSubscribeBundle("ui/ui_login", false);
    CleanWaitBundleQueue();
    co_return;
}

} // namespace fernhill
