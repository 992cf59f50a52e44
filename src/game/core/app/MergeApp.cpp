/*
 * Takes the game from start to exit through the hooks of GameApp. OnAppInit creates services,
 * scene and windows, in an order where later steps use what earlier ones made; OnAppRun enters the
 * StartState, and OnUpdate then drives timers and the tick hub. The player's session lives in
 * m_session: BeginSession builds it, BuildManagers fills it from the hub's slots, and
 * RestartSession takes it apart before another save is put in. CanControl, IsSafeState,
 * CanSupplement and CanBeginDay build on each other to tell how much may happen at the moment.
 */
#include "game/core/app/MergeApp.h"

#include "bundles/GameBundleManager.h"
#include "bundles/Install.h"
#include "engine/base/errors/PlayerError.h"
#include "engine/base/values/Text.h"
#include "engine/device/Device.h"
#include "framework/app/AppLoader.h"
#include "framework/data/GameProject.h"
#include "framework/helpers/GameDebug.h"
#include "framework/platform/GameAudioManager.h"
#include "framework/save/DB.h"
#include "framework/save/SaveCycle.h"
#include "framework/states/StateObjectPool.h"
#include "framework/time/CountDownManager.h"
#include "framework/time/FlowManager.h"
#include "framework/time/Timer.h"
#include "game/core/app/GameSettingLoader.h"
#include "game/core/app/MessageName.h"
#include "game/core/app/hubs/BootHub.h"
#include "game/core/attention/MapPopManager.h"
#include "game/core/device/MergeAudioController.h"
#include "game/core/device/TouchEventManager.h"
#include "game/core/player/GlobalVars.h"
#include "game/core/services/Install.h"
#include "game/core/states/MapState.h"
#include "game/core/states/StartState.h"
#include "services/analytics/ShuShuSDK.h"
#include "ui/Install.h"
#include "ui/effects/NumberEffect.h"
#include "ui/screen/MainScene.h"
#include "ui/screen/ScreenAdaption.h"
#include "ui/widgets/pictures/CGVideoLoader.h"
#include "ui/windows/GameLoading.h"
#include "ui/windows/UIManager.h"

namespace fernhill {

namespace {

constexpr float DesignWidth = 1080, DesignHeight = 2400;
constexpr char Tag[] = "MergeApp", PlayTime[] = "OrvantaPlayTime";
// Indexed by the number of a NetState, so the order must follow that enum. The spellings become
// part of analytics event names; changing one starts a different event.
constexpr const char* NetNames[] = {"None", "Mobile", "Wifi", "Dectect"};

// Unlike Slots::Run, this stops at the first error and throws it, with the name of its place.
template <class T>
void RunOrThrow(const Slots<T&>& slots, T& argument)
{
    for (const auto& place : slots) {
        try {
            place(argument);
        } catch (const PlayerError&) {
            // Rethrown as it is, so that callers can still catch it by its own type. Other
            // exceptions lose theirs and become a GameError with a text like "Place: message".
            throw;
        } catch (const std::exception& error) {
            throw GameError(place.Name() + ": " + error.what());
        }
    }
}

// Players who came from a build before 3.0 keep their day count in the save.
void KeepClientLT()
{
    constexpr int LastOldBuild = 29999;
    if (GameApp::LastVersionNum <= LastOldBuild)
        DB::SetInt("SetCilentLT", 1);
    // Tests the key and not the build: the mark stays in the save, so the day count is also
    // written on later starts, when LastVersionNum has risen above 29999.
    if (DB::HasKey("SetCilentLT"))
        DB::SetDouble("LT", GameApp::LT);
}

} // namespace

MergeApp::MergeApp(World& world, Sound& sound) : m_world(world), m_sound(sound) {}

MergeApp::~MergeApp()
{
    // Called here because destroying the members alone would drop m_session without stopping the
    // flights first.
    EndSession();
}

void MergeApp::EndSession()
{
    // Ends all flights first: later their completions would reach managers that no longer exist. Each may start another
    // flight.
    constexpr int LongestChain = 8;
    // Each pass stops what the completions of the pass before have started. A chain of three is
    // over after the third pass, and the other five find nothing to do.
    for (int i = 0; i < LongestChain; ++i)
        AgileManager::StopAll();
    m_session.reset();
}

void MergeApp::BeginSession()
{
    // Without this, make_unique would build the new session while the old one is still alive, as
    // the assignment destroys the old one last.
    m_session.reset();
    DB::UnlockWrite(); // a save from the backend may have taken the place of the old one
    CountDownManager::Instance->Load();
    m_session = std::make_unique<GameSession>(m_hubs);
    BuildManagers(m_hubs.startManagers);
}

void MergeApp::RestartSession(const std::function<void()>& swapStore)
{
    // Checked before anything is touched, so a refused call leaves the running session as it was.
    if (Flow() != AppFlow::Normal || !MapState::Instance)
        throw GameError("A session can only be restarted from the map");
    ChangeState(std::make_unique<StartState>()); // saves the old session a last time
    // Has to come after the last save and before the teardown, or a half dismantled session could
    // be written to the store.
    Saves().SetLoaded(false);
    MapState::Instance->Leave();
    GlobalFlowManager().Clear();
    m_unExceptFlow.clear();
    DisposeWindows();
    // Follows DisposeWindows, so the windows close while the session still exists.
    EndSession();
    CurentState()->Pool().Dispose();
    GlobalVars::matchRoot->SetActive(false);
    GlobalVars::SetCurAppFlow(GlobalVars::TAppFlow::LoginScreen);
    // Runs last, when no session is left to work on the store that is being replaced. If it
    // throws, the teardown has already happened and the caller has to start a session again.
    swapStore();
}

void MergeApp::BuildManagers(const Slots<GameSession&>& managers)
{
    Saves().SetLoaded(false);
    // Needs a session, which is dereferenced unchecked: BeginSession must have run before the
    // map's managers are built. After an error the managers built so far stay in the session, and
    // saving stays off.
    RunOrThrow(managers, *m_session);
}

// ---- Start

Task<const GameProject*> MergeApp::OnAppInit(AppLoader& loader)
{
    m_appLoader = loader;
    InstallBundles(*this, m_world, m_sound);
    m_bundleEvents.push_back(loader.OnFailed.Subscribe(&JudgeUpgrade));
    if (!GameBundleManager::HasLoaded("resources"))
        throw ContentError("resources.bundle");
    CreateServices(*this);
    InstallUi();
    co_await LocalizationManager::Init(LocalizationManager::ConvertLanguage(Device::SystemLanguage()));
    BuildMainScene();
    // Looks up the nodes that BuildMainScene has just made. JoinWindows below needs the UI camera
    // found here.
    FindScene();
    ScreenAdaption::Instance->Init(DesignWidth, DesignHeight);
    ScreenAdaption::Instance->BeforeResize.Add({this, [] { AgileManager::FinishAll(); }});
    GameAudioManager::Init(Create<MergeAudioController>(m_sound));
    Create<TouchEventManager>(TouchRouter::Of(m_world)->GetInput());
    JoinWindows(Create<UIWindowManager>(m_world));
    Create<UIManager>();
    if (loader.PlaysIntro)
        co_await CGVideoLoader::PlayOnce(m_sound);
    Services().Fill("LoadingScreens", &GameLoading::Update);
    StartState::ShowLoading();

    // Loaded on its own ahead of the other tables, because GetCurrent below reads it to return the
    // project.
    co_await DataSetting::RuntimeLoad<GameProjectSetting>();
    RunOrThrow<GameApp>(BootHub::Instance->appInit, *this);
    co_return GameProjectSetting::GetCurrent();
}

void MergeApp::Exit()
{
    // The loader is stored at the beginning of OnAppInit, so Exit can't be used earlier.
    m_appLoader->OnCloseAsked();
}

void MergeApp::FindScene()
{
    // The paths must match the built scene: the match root and the three cameras are dereferenced
    // right after the lookup.
    const auto node = [this](std::string_view path) { return m_world.FindFromRoots(path); };
    GlobalVars::mergeRoot = node("Merge");
    GlobalVars::matchRoot = node("Match");
    GlobalVars::matchRoot->SetActive(false);
    GlobalVars::cameraGame = node("Merge/MergeCamera")->Get<Camera>();
    GlobalVars::cameraMatch = node("Match/MatchCamera")->Get<Camera>();
    GlobalVars::cameraUI = node("UI/UICamera")->Get<Camera>();
    GlobalVars::uiNormalRenderNode = node("UI/Normal");
    GlobalVars::uiHudRenderNode = node("UI/UIHud");
    GlobalVars::uiPopUpRenderNode = node("UI/PopUp");
}

Task<> MergeApp::OnAppRun(AppLoader&)
{
    KeepClientLT();
    GameDebug::CloseLog = !DevelopMode();
    Cloud().SafeStateCondition = [this] { return IsSafeState(); };
    RunOrThrow<GameApp>(BootHub::Instance->adapters, *this);
    RunOrThrow<GameApp>(BootHub::Instance->purchases, *this);
    // What follows waits until the game has been entered. An error in the adapters, the purchases
    // or this step leaves the services unstarted.
    co_await EnterGame(std::make_unique<StartState>(),
                       {"datas/gamedatas", LocalizationManager::GetLanguageBundle(LocalizationManager::CurLanguage())});
    StartServices();
    // Subscribes before DetectBundleVersion asks for the version, so that no event raised by that
    // call is missed.
    FollowBundleUpgrades();
    DetectBundleVersion();
}

void MergeApp::FollowBundleUpgrades()
{
    using Bundles = GameBundleManager;
    using Result = Bundles::UpgradeResult;
    // Agrees to the download at once, without asking the player.
    m_bundleEvents.push_back(
        Bundles::OnBeforeDownload.Subscribe([](const BundleRequest&, Callback<> goOnDownload) { goOnDownload(); }));
    m_bundleEvents.push_back(Bundles::OnGetUpgradeResult.Subscribe([](Result result) {
        if (result == Result::VersionNoMatch || result == Result::NetError)
            return;
        AnalyticsManager::LogEvent<AnalyticsGA>("Bundle_NeedUpgrade");
        AnalyticsManager::LogEvent<AnalyticsFirebase>("Bundle:NeedUpgrade");
    }));
    m_bundleEvents.push_back(
        Bundles::OnHotUpgradeComplete.Subscribe([] { GameDebug::Log("GameBundleManager", "HotUpgradeComplete"); }));
    m_bundleEvents.push_back(
        Bundles::OnForceUpgradeComplete.Subscribe([] { GameDebug::Log("GameBundleManager", "ForceUpgradeComplete"); }));
}

// Only an upgrade that an earlier run has finished is reported.
void MergeApp::DetectBundleVersion()
{
    GameBundleManager::DetectVersion();
    const int applied = GameBundleManager::LocalBundleVersionRealNum();
    const int current = GameBundleManager::LocalBundleVersionNum();
    // With 12 applied, 14 current and nothing left to download, 14 is stored and the step from 12
    // to 14 reported. The next start finds 14 twice and returns here, so an upgrade is reported
    // once.
    if (GameBundleManager::IsHaveNeedDownloadingBundle() || applied == current)
        return;
    GameBundleManager::SetLocalBundleVersionRealNum(current);
    ShuShuSDK::Track_Dbg_hotupd_end(applied, current, "success", {});
}

Task<> MergeApp::OnAppCoreBundleLoaded()
{
    // The steps run one after the other. A table that fails to load throws here, and neither texts
    // nor animations are loaded.
    co_await GameSettingLoader::LoadSettingData();
    co_await LocalizationManager::Load();
    co_await StartAnimations(*this);
    GlobalVars::RefreshCheckPlayTime();
    GameDebug::Log(PlayTime, "Set play time success! On App Start");
}

// ---- Frames

void MergeApp::OnUpdate()
{
    if (!IsCoreLoaded())
        return;
    Timer::Update();
    NumberEffect::OnUpdate();
    m_hubs.tick.Run();
    // Asked after the tick hub has run, so a window opened during this frame already holds the new
    // day back.
    if (CanBeginDay()) {
        FollowDate();
        FollowClock();
    }
}

void MergeApp::FollowClock()
{
    constexpr double Tolerance = 60; // seconds: the trusted clock is corrected, too
    const DateTime now = ProtectLocalTime();
    // The exchange stores the new time in either case, so one step back sends one message. After
    // 12:00:00, a reading of 11:58:30 plus 60 seconds is still earlier and sends it; 11:59:30
    // gives 12:00:30 and doesn't.
    if (now.AddSeconds(Tolerance) < std::exchange(m_lastTime, now))
        MessageCenter::SendMessage(MessageName::ON_CLOCK_SET_BACK);
}

// Not below an open window: it would go on showing yesterday's prices.
bool MergeApp::CanBeginDay()
{
    return IsSafeState() && !UIWindowManager::Instance->CurrentPop();
}

bool MergeApp::CanControl()
{
    return Flow() == AppFlow::Normal && CurentState() && CurentState()->IsComplete() &&
           !GlobalFlowManager().IsRunning() && !m_hubs.busy.Any();
}

bool MergeApp::IsSafeState()
{
    // The state can be used without a null check because CanControl has already made it.
    return CanControl() && dynamic_cast<MapState*>(CurentState().Get());
}

bool MergeApp::CanSupplement()
{
    return IsSafeState() && !MapPopManager::Instance->NeedPopWindow();
}

void MergeApp::ExecUpExceptFlow()
{
    if (m_unExceptFlow.empty())
        return;
    // Taken out of the list before it runs, since the action may add others or clear the list. Of
    // A, B and C, added in this order, C runs now and B at the next call.
    const Callback<> action = std::move(m_unExceptFlow.back());
    m_unExceptFlow.pop_back();
    action();
}

void MergeApp::OnFindNewVersion()
{
    constexpr int BeforeAllOthers = 1000;
    // The condition is weaker than IsSafeState: a complete map is enough, even while a flow runs.
    MapPopManager::Instance->Add("UINewVersion")
        .SetPriority(MapPopManager::PopPriority::High)
        .SetOrder(BeforeAllOthers)
        .SetCondition([this] { return dynamic_cast<MapState*>(CurentState().Get()) && CurentState()->IsComplete(); })
        .SetPop([] { BootHub::Instance->PopNewVersion(); });
    MapPopManager::Instance->CheckPopWindow();
}

// ---- Saving, pauses and days

void MergeApp::OnSaveGame()
{
    m_hubs.save.Run();
}

void MergeApp::OnPause(int)
{
    GlobalVars::StopPlayTime();
    GameDebug::Log(PlayTime, "Set play time success! OnPause");
    GameDebug::Log(Tag, "OnPause");
    // The system may end a paused app without further notice, so the user data is committed now.
    ShuShuSDK::OnCommitUserData();
}

void MergeApp::OnResume(int)
{
    GlobalVars::RefreshCheckPlayTime();
    GameDebug::Log(PlayTime, "Set play time success! OnResume");
    GameAudioManager::UnPause();
    GameDebug::Log(Tag, "OnResume");
}

void MergeApp::OnQuit()
{
    GlobalVars::RefreshPlayTime();
    FinishServices();
    // The program can also quit while it is still loading, when the core content isn't there yet.
    if (IsCoreLoaded() && DevelopMode())
        BootHub::Instance->OnDevelopQuit();
}

void MergeApp::OnLoginDayChange(int sapceDays)
{
    // The same day or a date set back changes nothing. After three days away the hub runs once
    // with 3, not three times.
    if (sapceDays < 1)
        return;
    DB::SetInt("TotalPlayTime", 0);
    DB::SetInt("LogPlayTimeTag", 0);
    m_hubs.newDay.Run(sapceDays);
}

// ---- Account and network

Task<std::string> MergeApp::GetAccount()
{
    // A social login takes precedence; the base class's account is used when its ID is empty.
    if (std::string social = BootHub::Instance->GetSocialLoginID(); !social.empty())
        co_return social;
    co_return co_await GameApp::GetAccount();
}

void MergeApp::OnAccountRuntimeStateChange(Backend::AccountRuntimeLoginState accountState)
{
    using enum Backend::AccountRuntimeLoginState;
    if (accountState == TryLogin)
        AnalyticsManager::LogEvent<AnalyticsGA>("Server:TryLogin");
    else if (accountState == LoginSuccess)
        AnalyticsManager::LogEvent<AnalyticsGA>("Server:LoginSuccess");
    else if (accountState == LoginFailed)
        AnalyticsManager::LogEvent<AnalyticsGA>("Server:LoginFail");
}

void MergeApp::OnConnectNet(NetState net, bool isFirst)
{
    // Indexed by the number of the net quality, so the order must follow that enum.
    static constexpr const char* Qualities[] = {"None", "Good", "Normal", "Slow", "VerySlow"};
    const std::string state = NetNames[int(net)], quality = Qualities[int(GetNetQuality())];
    GameDebug::Log("VelmoraApp", "NetQuality:" + quality);
    if (isFirst) {
        GameDebug::Log("VelmoraeApp", "Connect Net! " + state);
        AnalyticsManager::LogEvent<AnalyticsGA>("Net:" + state);
    }
    // State index 2 with quality index 1 gives "Net:Quality:Wifi:Good". Unlike the event above, it
    // is logged at each call.
    AnalyticsManager::LogEvent<AnalyticsGA>(Format("Net:Quality:{0}:{1}", state, quality));
}

void MergeApp::OnPing(NetState net, const std::string& pingTag, float pingDuration)
{
    AnalyticsManager::LogEvent<AnalyticsGA>(Format("Ping:{0}:{1}", NetNames[int(net)], pingTag), pingDuration);
}

} // namespace fernhill
