#include "framework/app/GameApp.h"

#include "engine/device/Device.h"
#include "framework/app/AppLoader.h"
#include "framework/data/GameProject.h"
#include "framework/helpers/GameDebug.h"
#include "framework/platform/DeviceInfo.h"
#include "framework/platform/GameAudioManager.h"
#include "framework/platform/IpDetector.h"
#include "framework/save/DB.h"
#include "framework/time/CountDownManager.h"
#include "framework/time/FlowManager.h"
#include "framework/time/Timer.h"

namespace fernhill {

namespace {
constexpr char Tag[] = "GameApp";
}

GameApp::GameApp(MainUpdate update)
    : m_services("Services",
                 {"Windows", "Effects", "Animations", "Audio", "Bundles", "ClipAnimations", "GlobalFlow", "RemoteFlags",
                  "LoadingScreens", "Cloud", "CountDowns", "Tutorial", "Purchases", "Sdks", "Analytics"}),
      m_mainUpdate(update)
{
    ForeceClearData = false;
}

GameApp::~GameApp()
{
    m_tasks.StopAll(); // while what they use is still there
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
    m_loader = loader;
    DB::Init();
    DB::OnIOError = {this, &GameApp::OnSaveIOError};
    DB::OnSecurityError = {this, &GameApp::OnSaveSecurityError};
    co_await NextFrame();

    m_globalFlowManager = &Create<FlowManager>("GlobalFlowManager");
    LoadBuildSettings();
    const DeviceInfo::PerformanceLevel level = DeviceInfo::Instance->Performance;
    m_isLowDevice = loader.DebugLowDevice || level >= DeviceInfo::PerformanceLevel::Low;
    InitAppLanuchInfo();
    LoadAppData();
    CountDownManager& countDowns = Create<CountDownManager>();
    m_services.Fill("Audio", [] { GameAudioManager::Update(); });
    m_services.Fill("GlobalFlow", [this] { m_globalFlowManager->Update(); });
    m_services.Fill("CountDowns", [&countDowns] { countDowns.Update(); });

    m_project = co_await OnAppInit(loader);
    if (!m_project)
        throw GameError("The game's content names no project");
    Name = m_project->name;
    m_tasks.Start(IpDetector::GetIpData(), Tag);
    StartBackend();
    co_await OnAppRun(loader);

    if (OpenAppCount > 1)
        m_tasks.Start(AskForNewVersion(), Tag);
    GameDebug::DebugTrace(
        Tag, Format("End Init: LT = {0} OpenCount = {1} LowDevice = {2}", LT, OpenAppCount, m_isLowDevice));
}

// Without a server the game plays on its own: nobody outside is asked for anything.
void GameApp::StartBackend()
{
    const GameProject::LogicServer* const server = m_project->GetServer();
    if (!server || server->url.empty())
        return;
    const bool isTest = m_bundleServerType != RemoteServerType::Release;
    m_backend->Start(server->url, server->appid + (isTest ? "_Test" : ""));
    m_tasks.Start(DetectNet(), Tag);
    m_tasks.Start(GetServerTime(), Tag);
}

Task<> GameApp::AskForNewVersion()
{
    m_findNewVersion = co_await m_backend->FindNewVersion();
}

void GameApp::OnFindNewVersion()
{
    GameDebug::Log(Tag, "<color=green>find new version in store!</color>");
}

// ---- The way into the game

Task<> GameApp::EnterGame(std::unique_ptr<State> state, std::vector<std::string> coreBundles)
{
    if (coreBundles.empty())
        throw GameError("coreBundles is empty!");
    GameDebug::Log(Tag, "<color=green>try enter game</color>");

    const GameProject::CDNResult place = m_project->GetBestCDN(IpDetector::GetCountryCode());
    co_await m_bundles->Init(m_bundleServerType, place.bestCdnUrl, place.backupCdnUrls);
    if (!dynamic_cast<State::IEnterState*>(state.get()))
        throw GameError("state must be a State.IEnterState");

    m_coreBundels = std::move(coreBundles);
    m_coreBundleLoaded = m_bundles->OnBundleComplete.Subscribe({this, &GameApp::OnCoreBundleLoadComplete});
    for (const std::string& bundle : std::vector(m_coreBundels)) {
        if (m_bundles->HasLoaded(bundle))
            OnCoreBundleLoadComplete(bundle);
    }
    m_loader->Need(EnterFirstState(std::move(state)));
}

Task<> GameApp::EnterFirstState(std::unique_ptr<State> state)
{
    if (m_bundles->NeedsForceUpgrade() && Device::Reachability() != Device::Network::None)
        co_await m_bundles->ForceUpgrade();
    ChangeState(std::move(state));
}

void GameApp::OnCoreBundleLoadComplete(const std::string& bundle)
{
    if (std::erase(m_coreBundels, bundle) == 0 || !m_coreBundels.empty())
        return;
    m_coreBundleLoaded.End();
    m_loader->Need(CompleteCore());
}

Task<> GameApp::CompleteCore()
{
    co_await OnAppCoreBundleLoaded();
    CountDownManager::Instance->Load();
    m_coreLoaded = true;
}

} // namespace fernhill
