/*
 * Runs the map state from its loading screen to the hubs of every frame. Once the screen is up,
 * the subscribed bundles load; the last one starts LoadingRes, which has the scene load the map
 * and leads through EnterGame to OnMapEntered. OnLoadComplete builds the managers. Each side sets
 * its own flag, m_bLoadMapOver or m_hasManagers, and the bar fills and mapReady runs only when
 * both are set. A map change comes in again at StartLoadingRes and leaves the managers as they
 * are. Leave resets these flags for the next entry.
 */
#include "game/core/states/MapState.h"

#include "framework/helpers/GameDebug.h"
#include "framework/platform/GameAudioManager.h"
#include "framework/time/CountDownManager.h"
#include "framework/time/Timer.h"
#include "game/core/app/MergeApp.h"
#include "game/core/app/MessageName.h"
#include "game/core/app/hubs/BootHub.h"
#include "game/core/attention/MapPopManager.h"
#include "game/core/debug/DebugSwitch.h"
#include "game/core/player/GlobalVars.h"
#include "game/core/player/LocalUser.h"
#include "game/core/schedule/PerDayLogicManager.h"
#include "game/core/screens/UILoading.h"
#include "game/core/states/MapScene.h"
#include "services/analytics/ShuShuSDK.h"

namespace fernhill {

namespace {

const GameHubs& Hubs()
{
    return GameSession::Instance->Hubs();
}

UILoading& LoadingScreen()
{
    return GameLoading::Get<UILoading>();
}

} // namespace

bool MapState::IsMapRunning()
{
    return !Hubs().boardPlaying.Any();
}

bool MapState::LoadMapOver()
{
    return Instance && Instance->m_bLoadMapOver;
}

bool MapState::IsInitOver()
{
    return Instance && Instance->m_bInitOver;
}

void MapState::ShowMapView()
{
    Hubs().map->Show(true);
    MapPopManager::Instance->OnEntry();
}

void MapState::HideMapView()
{
    Hubs().map->Show(false);
    MapPopManager::Instance->OnEntry();
}

// ---- The way in. The map and the managers load side by side.

void MapState::OnFirstLoadStart()
{
    // mapInit runs on this way in only; the rest is shared with later entries.
    BootHub::Instance->mapInit.Run();
    OnSecondLoadStart();
}

void MapState::OnSecondLoadStart()
{
    Instance = *this;
    SafeCall(gameFinishCallBack);
    // The key is written when the story ends, so a player who left in the middle and still has the
    // default name gets it again.
    m_isNewPlayerStory = LocalUser::Instance->IsDefaultName() && !DB::HasKey("NewPlayerFinished") &&
                         !DebugSwitch::Instance->bSkipNewStory;
    SubscribeBundles();
    SetMinLoadTime(1);
    ShowLoading();
    SetLoadingFinishedCondition([] { return LoadingScreen().EndShow(); });
}

void MapState::ShowLoading()
{
    // The inner progress stops at 0.5, and OnLoadComplete goes on with the outer progress from
    // 0.51. Bundles start to load only when the screen is up.
    LoadingScreen()
        .SetMinDuration(0.5f)
        .InnerMaxProgress(0.5f)
        .AutoHideCondition([this] { return IsComplete(); })
        .OnShowOver({*this, [this] { LoadSubscribeBundles(); }})
        .ShowLoading();
}

void MapState::OnSubscribeBundleLoadComplete(const std::string& bundle, int targetCount, int loadedCount)
{
    GameDebug::Log(">>>  OnSubscribeBundleLoadComplete : ",
                   Format("  {0}   targetCount : {1}   loadedCount : {2}", bundle, targetCount, loadedCount));
    // Cast before the division: 3 of 12 gives 0.25, where whole numbers would give 0 until the
    // last bundle.
    LoadingScreen().SetDownloadTip(float(loadedCount) / float(targetCount), m_bIsDownLoadBundleMap);
    if (loadedCount == targetCount)
        StartLoadingRes();
}

void MapState::StartLoadingRes()
{
    GameApp::StartCoroutineWork(LoadingRes(m_nMapID));
}

Routine MapState::LoadingRes(int mapID)
{
    MapScene& map = *Hubs().map;
    try {
        // A mapID of -1 is replaced for this call only. It goes on unchanged to OnMapEntered,
        // which compares it with m_nMapID; a resolved number wouldn't match the -1 there.
        map.Load(mapID < 0 ? map.NeedLoadMapIndex() : mapID);
    } catch (const std::exception& error) { // or the loading screen would stay for ever
        GameApp::Instance->Fail(error);
        co_return;
    }
    co_await NextStep();
    while (map.IsLoading())
        co_await NextStep();
    GlobalVars::SetCurAppFlow(GlobalVars::TAppFlow::Map);
    EnterGame(mapID);
}

void MapState::EnterGame(int mapID)
{
    // The flag is still false until OnMapEntered has run once, so the first map after an entry
    // waits 1.5 seconds and later ones 1.
    const float delay = m_bLoadMapOver ? 1 : 1.5f;
    Timer::AddDelayFunc(delay, {*this, [this, mapID] { OnMapEntered(mapID); }});
}

void MapState::OnMapEntered(int mapID)
{
    const bool isFirst = !std::exchange(m_bLoadMapOver, true);
    // If a change to map 2 comes during the delay for map 1, m_nMapID is already 2, so the action
    // is kept for map 2.
    if (mapID == m_nMapID) // and not on the way to another map
        SafeCall(m_actionLoadMapOver);
    FillBarWhenLoaded();
    Hubs().map->OnEntered();
    if (!isFirst)
        LoadingScreen().SetLoadingTransActive(false);
    else if (m_isNewPlayerStory)
        PlayNewPlayerStory();
}

// Map and managers finish in either order.
void MapState::FillBarWhenLoaded()
{
    // Called from both sides: the one that finishes first finds the other's flag false and leaves
    // the bar alone.
    if (m_bLoadMapOver && m_hasManagers)
        LoadingScreen().SetOuterProgress(1, {});
}

// The HUD is created after this, and stays hidden while a story plays.
void MapState::PlayNewPlayerStory()
{
    Hubs().map->PlayNewPlayerStory({*this, [this] {
                                        m_isNewPlayerStory = false;
                                        DB::SetInt("NewPlayerFinished", 1);
                                    }});
}

// In steps, so that the screen goes on moving.
Task<> MapState::OnLoadComplete()
{
    UILoading& screen = LoadingScreen();
    screen.SetOuterProgress(0.51f, {});
    // Comes before the new-day message, so that a listener created here can still hear it.
    MergeApp::RealInstance().BuildManagers(Hubs().mapManagers);
    co_await NextFrame();

    screen.SetOuterProgress(0.6f, {});
    if (PerDayLogicManager::IsFirstToday("DailyLogin"))
        MessageCenter::SendMessage(MessageName::ON_LOGIN_NEW_DAY);
    co_await NextFrame();

    screen.SetOuterProgress(0.7f, {});
    Hubs().mapWindows.Run();
    co_await NextFrame();

    screen.SetOuterProgress(0.8f, {});
    TryLoadBundle();
    co_await NextFrame();

    screen.SetOuterProgress(0.9f, {});
    ShuShuSDK::Track_first_enter_map();
    CountDownManager::Instance->StartWork(); // the managers that listen to countdowns exist now
    Hubs().mapLoaded.Run();
    // Set after all the steps above: with an earlier flag, a frame between two steps could run
    // mapReady before the windows and mapLoaded had their turn.
    m_hasManagers = true;
    FillBarWhenLoaded();
}

Task<> MapState::OnAfterComplete()
{
    GameAudioManager::AutoPlayMusic();
    co_return;
}

void MapState::Leave()
{
    // From here on OnUpdate returns early, and LoadMapOver, IsInitOver and IsNewPlayerStory answer
    // false. An action that still waits for a map is dropped below without being run.
    Instance = nullptr;
    m_nMapID = -1;
    m_mapChange = m_download = nullptr;
    m_actionLoadMapOver = {};
    m_bLoadMapOver = m_hasManagers = m_hasHud = m_bInitOver = false;
    GameLoading::TryDestory<UILoading>().Forget("MapState"); // a new one starts with an empty bar
}

// ---- Every frame

void MapState::OnUpdate()
{
    if (!Instance) // it was left, and the next state is still loading
        return;
    FollowBundles();
    InitHudAndResPanelAfterLoading();
    Hubs().mapTick.Run();
    (IsMapRunning() ? Hubs().townTick : Hubs().boardTick).Run();
    Hubs().lateMapTick.Run();
}

void MapState::InitHudAndResPanelAfterLoading()
{
    if (m_hasHud || !m_bLoadMapOver || !m_hasManagers)
        return;
    // Set before the hub runs and cleared only by Leave, so mapReady runs once for each entry and
    // not again after a map change.
    m_hasHud = true;
    Hubs().mapReady.Run();
    Timer::AddDelayFunc(1, {*this, [this] { m_bInitOver = true; }});
}

} // namespace fernhill
