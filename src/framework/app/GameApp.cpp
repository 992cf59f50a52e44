/*
 * Carries the application from the save folder to its first state and, at the end, back to the
 * disk. Init opens the store, creates services, gets the project from the game and starts the
 * backend; EnterGame then prepares the bundles. From there two tracks run side by side: the entry
 * into the first state, and the core bundles, the last of which starts CompleteCore. Both go
 * through the loader's Need, so an error in them ends the game, while m_tasks holds background
 * requests such as the ping and the server's time. Saving goes through m_saves, whose hooks call
 * back into this class.
 */
#include "framework/app/GameApp.h"

#include "engine/device/Files.h"
#include "framework/app/AppLoader.h"
#include "framework/app/LaunchRecords.h"
#include "framework/app/Notice.h"
#include "framework/data/GameProject.h"
#include "framework/helpers/GameDebug.h"
#include "framework/platform/DeviceInfo.h"
#include "framework/platform/GameAudioManager.h"
#include "framework/platform/IpDetector.h"
#include "framework/save/DB.h"
#include "framework/save/SaveCycle.h"
#include "framework/save/SaveFolderLock.h"
#include "framework/time/CountDownManager.h"
#include "framework/time/FlowManager.h"
#include "framework/time/ThreadManager.h"
#include "framework/time/Timer.h"
#include "framework/time/TrustedClock.h"

#include <chrono>
#include <thread>

namespace fernhill {

namespace {

constexpr char Tag[] = "GameApp";
constexpr double LongestWaitForJobs = 2; // seconds, at the exit
constexpr std::chrono::seconds LongestWaitForUpload{3};

// The player may go on at another computer, which finds what was uploaded by then.
void UploadBeforeLeaving(Backend& backend)
{
    // Blocks the caller, so tasks have to be stepped by hand here or the upload would never
    // advance. The deadline is checked between steps, and the upload's result is ignored: a
    // failure doesn't hold up the pause or the exit.
    const Task<bool> upload = backend.UploadSaves();
    const auto end = std::chrono::steady_clock::now() + LongestWaitForUpload;
    while (!upload.IsDone() && std::chrono::steady_clock::now() < end) {
        std::this_thread::sleep_for(std::chrono::milliseconds(2));
        Frame::Current().StepTasks();
    }
}

// Needs at least one path, because the folder shown is that of the first; AskAboutLostSave returns
// early when there is none.
Notice LostSaveNotice(const std::vector<std::filesystem::path>& setAside)
{
    std::string files;
    for (const std::filesystem::path& file : setAside)
        files += "\n" + file.filename().string();
    return {"Your saved game is damaged",
            "We're sorry: no copy of it can be read. Close Fernhill to put a backup in its place, or start a new game. "
            "The damaged files are then kept in the save folder:",
            setAside.front().parent_path().string() + files, "Start a new game", "Close"};
}

} // namespace

GameApp::GameApp(MainUpdate update)
    : m_clock(std::make_unique<TrustedClock>()),
      m_launches(std::make_unique<LaunchRecords>()),
      m_services("Services",
                 {"Windows", "Effects", "Animations", "Audio", "Bundles", "ClipAnimations", "GlobalFlow", "RemoteFlags",
                  "LoadingScreens", "Cloud", "CountDowns", "Tutorial", "Purchases", "Sdks", "Analytics"}),
      m_mainUpdate(update)
{
    // Static values outlive an application object, so each new one resets them.
    ForeceClearData = false;
    AppHash = 0;
    // The hooks read m_loader and m_backend when they are called, not now: m_loader is set in
    // Init, and SetBackend may still replace the backend.
    m_saves = std::make_unique<SaveCycle>(SaveCycle::Hooks{
        .isAllowed = [] { return !ForeceClearData && !m_loader->HasFailed(); },
        .canSaveGame = [this] { return CanSaveGame(); },
        .collect = [this] { Guarded(Tag, [this] { OnSaveGame(); }), CountDownManager::Instance->Save(); },
        .upload = [this] { return m_backend->UploadSaves(); }});
    m_net.OnPing.Add({*this, [this](const NetProbe::Ping& ping) {
                          OnConnectNet(m_net.State(), ping.isFirst);
                          OnPing(m_net.State(), ping.tag, ping.duration);
                      }});
}

GameApp::~GameApp()
{
    m_tasks.StopAll(); // while what they use is still there
    m_saves.reset();   // waits for its writer, while the folder is still locked
    Timer::Clear();
}

std::string GameApp::Version()
{
    return m_loader ? m_loader->Version : std::string();
}
int GameApp::BuildVersionNum()
{
    return m_loader ? m_loader->BuildVersionNum : 1;
}
bool GameApp::IsDevelopPackage()
{
    return m_loader && m_loader->DevelopPackage;
}

Task<> GameApp::Init(AppLoader& loader)
{
    // Has to come first: the save cycle's isAllowed hook and LoadAppData both read the loader.
    m_loader = loader;
    OpenSave();
    co_await NextFrame();

    m_globalFlowManager = &Create<FlowManager>("GlobalFlowManager");
    LoadBuildSettings();
    const DeviceInfo::PerformanceLevel level = DeviceInfo::Instance->Performance;
    // Low itself and each level with a greater value count as weak.
    m_isLowDevice = loader.DebugLowDevice || level >= DeviceInfo::PerformanceLevel::Low;
    LoadAppData();
    CountDownManager& countDowns = Create<CountDownManager>();
    m_services.Fill("Audio", [] { GameAudioManager::Update(); });
    m_services.Fill("GlobalFlow", [this] { m_globalFlowManager->Update(); });
    m_services.Fill("CountDowns", [&countDowns] { countDowns.Update(); });

    m_project = co_await OnAppInit(loader);
    if (!m_project)
        throw GameError("The game's content names no project");
    Name = m_project->name;
    // The host must be known before GetIpData starts on the next line.
    IpDetector::Host = m_project->geolocationHost;
    m_tasks.Start(IpDetector::GetIpData(), Tag);
    StartBackend();
    co_await OnAppRun(loader);

    // Asked from the second launch on; a count of 1 skips it.
    if (OpenAppCount > 1)
        m_tasks.Start(AskForNewVersion(), Tag);
    GameDebug::DebugTrace(
        Tag, Format("End Init: LT = {0} OpenCount = {1} LowDevice = {2}", LT, OpenAppCount, m_isLowDevice));
}

void GameApp::OpenSave()
{
    using DiskError = std::filesystem::filesystem_error;
    // The folder is locked before DB::Init reads it, and the error handlers are in place by then,
    // so that trouble while opening can already reach m_saves and the game's hooks.
    Create<SaveFolderLock>();
    DB::OnIOError = {*this, [this](const DiskError& error) { m_saves->OnDiskError(error), OnSaveIOError(error); }};
    DB::OnSecurityError = {*this,
                           [this](const DiskError& error) { m_saves->OnDiskError(error), OnSaveSecurityError(error); }};

    m_damagedSaves = DB::Init();
    if (!m_damagedSaves.empty())
        DB::LockWrite(); // until it is decided what takes their place
}

Task<> GameApp::AskAboutLostSave()
{
    // Besides the case without damage, an open write lock means that the matter is settled and
    // there is nothing left to ask.
    if (m_damagedSaves.empty() || !DB::GetLockState())
        co_return;
    const bool startsAnew = co_await Notice::Ask(m_loader->GetWorld(), LostSaveNotice(m_damagedSaves));
    if (!startsAnew) {
        m_loader->OnCloseAsked();
        // The condition is never true, so whoever awaits this task doesn't get past it either, and
        // DB stays locked until the program closes.
        co_await Until([] { return false; }); // the start ends here, with the files untouched
    }
    DB::UnlockWrite();
    // Init ran this while writes were locked; the new store needs its own launch records and
    // switches.
    LoadAppData();
    DB::DeleteKey("IntroOwed"); // the film comes before this question
}

void GameApp::LoadAppData()
{
    m_launches->CountLoginDay();
    m_launches->CountLaunch(BuildVersionNum());
    LoadSwitches();
    m_saves->SaveStore(); // no feature has anything to add yet
}

void GameApp::RefreshAppLanuchInfo()
{
    // With 0 owed days only OnTodayLogin runs, so that hook can run more than once a day. A streak
    // of 1 is reported as interrupted, a streak of 4 is not.
    if (const int days = m_launches->TakeOwedDays()) {
        OnContinuousLogin(ContinuousLoginCount == 1);
        OnLoginDayChange(days);
    }
    OnTodayLogin();
}

void GameApp::FollowDate()
{
    // After a pause, the trusted clock shows the old day until the server has answered.
    if (m_clock->IsHeld() || !m_launches->HasNewDay())
        return;
    // The count has to come before the refresh, which reads the owed days and the streak.
    m_launches->CountLoginDay();
    RefreshAppLanuchInfo();
}

// Without a server the game makes no network request at all.
void GameApp::StartBackend()
{
    const std::optional<GameProject::LogicServer> server = m_project->GetServer();
    if (!server || server->url.empty())
        return m_tasks.Start(m_net.DetectNet({}), Tag);
    // Local and Test both count as test servers: the id "abc" becomes "abc_Test" for either.
    const bool isTest = m_bundleServerType != RemoteServerType::Release;
    // Subscribed before Start, so that no change of state during the login is missed.
    m_backend->OnAccountRuntimeStateChange.Add({this, &GameApp::OnAccountRuntimeStateChange});
    m_backend->Start(server->url, server->appid + (isTest ? "_Test" : ""));
    m_tasks.Start(m_net.DetectNet(server->url), Tag);
    m_tasks.Start(m_clock->GetServerTime(m_backend->Url()), Tag);
}

bool GameApp::IsAskingTime() const
{
    return m_clock->IsAsking();
}
bool GameApp::HasServersTime() const
{
    return m_clock->IsServers();
}

Task<> GameApp::AskForNewVersion()
{
    // The answer is only kept; this task doesn't call OnFindNewVersion itself.
    m_findNewVersion = co_await m_backend->FindNewVersion();
}

void GameApp::OnFindNewVersion()
{
    GameDebug::Log(Tag, "<color=green>find new version in store!</color>");
}

void GameApp::OnConnectNet(NetState, bool) {}
void GameApp::OnPing(NetState, const std::string&, float) {}

// ---- The way into the game

Task<> GameApp::EnterGame(std::unique_ptr<State> state, std::vector<std::string> coreBundles)
{
    if (coreBundles.empty())
        throw GameError("coreBundles is empty!");
    GameDebug::Log(Tag, "<color=green>try enter game</color>");
    m_coreBundels = std::move(coreBundles);

    const GameProject::CDNResult place = m_project->GetBestCDN(IpDetector::GetCountryCode());
    co_await m_bundles->Init(m_bundleServerType, place.bestCdnUrl, place.backupCdnUrls);
    // The subscription comes before the loop below, which catches up on bundles that were there
    // already.
    m_coreBundleLoaded = m_bundles->OnBundleComplete.Subscribe({this, &GameApp::OnCoreBundleLoadComplete});
    if (!dynamic_cast<State::IEnterState*>(state.get()))
        throw GameError("state must be a State.IEnterState");

    // Loops over a copy, because OnCoreBundleLoadComplete erases from m_coreBundels and would
    // invalidate the iteration.
    for (const std::string& bundle : std::vector(m_coreBundels)) {
        if (m_bundles->HasLoaded(bundle))
            OnCoreBundleLoadComplete(bundle);
    }
    m_loader->Need(EnterFirstState(std::move(state)));
}

Task<> GameApp::EnterFirstState(std::unique_ptr<State> state)
{
    if (m_bundles->NeedsForceUpgrade())
        co_await m_bundles->ForceUpgrade();
    ChangeState(std::move(state));
}

void GameApp::OnCoreBundleLoadComplete(const std::string& bundle)
{
    // With "a" and "b" awaited, "c" erases nothing and returns, "a" leaves "b", and "b" empties
    // the list and goes on. A name listed twice is erased in one go, and a repeated report finds
    // nothing to erase, so CompleteCore starts once.
    if (std::erase(m_coreBundels, bundle) == 0 || !m_coreBundels.empty())
        return;
    m_coreBundleLoaded.End();
    m_loader->Need(CompleteCore());
}

Task<> GameApp::CompleteCore()
{
    co_await OnAppCoreBundleLoaded();
    CountDownManager::Instance->Load();
    // Set last, so IsCoreLoaded stays false until the tables and the countdowns are in, and also
    // when either step throws.
    m_coreLoaded = true;
}

// ---- Saving, pause and end

bool GameApp::SaveGame(bool syncToCloud)
{
    return m_saves->SaveGame(syncToCloud);
}
void GameApp::UploadSave()
{
    m_saves->UploadSave();
}
void GameApp::ForceSave()
{
    m_saves->ForceSave();
}

void GameApp::Fail(const std::exception& error)
{
    // Saving must come before the loader's Fail, after which the isAllowed hook refuses it. A
    // state that is changing or still loading is not saved, as its data may be incomplete.
    if (m_appflow == AppFlow::Normal && m_state && m_state->IsComplete())
        m_saves->SaveAndWait();
    m_loader->Fail(error);
}

// The system may end a paused program, so a pause waits for the disk.
Task<> GameApp::PauseAsync(bool pause)
{
    if (!m_state || !m_state->IsComplete())
        co_return;
    // This branch has no co_await, so once it runs, save and upload are over before control
    // returns. The first pause passes 1 to OnPause, and the matching OnResume gets the same
    // number.
    if (pause) {
        ++m_pauseCount;
        m_clock->OnPause();
        Guarded(Tag, [this] { OnPause(m_pauseCount); });
        m_saves->SaveAndWait();
        Guarded(Tag, [this] { UploadBeforeLeaving(*m_backend); });
    } else {
        // Awaited before the hook, so that OnResume runs after the server's time has been asked
        // for.
        co_await m_clock->GetServerTime(m_backend->Url());
        OnResume(m_pauseCount);
    }
}

void GameApp::Quit()
{
    // The hook runs before the save, so what it changes can still be written. Unlike a pause, this
    // doesn't check the state; the save cycle's hooks decide whether saving is allowed. Upload and
    // jobs together may hold the exit for about 3 + 2 = 5 seconds, on top of the save itself.
    Guarded(Tag, [this] { OnQuit(); });
    m_saves->SaveAndWait();
    Guarded(Tag, [this] { UploadBeforeLeaving(*m_backend); });
    Preferences::Flush();
    ThreadManager::Instance->WaitForJobs(LongestWaitForJobs);
}

} // namespace fernhill
