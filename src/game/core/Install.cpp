/*
 * Wires the core into the hubs at start. InstallCore(GameHubs&) first registers components, kinds
 * and tables, then the login window, skins and services, and then fills named places with
 * callbacks. The managers are not built here: the hubs call the builders later, when a session
 * needs them. Because a session can be replaced while the hubs stay, the callbacks look a manager
 * up when they run instead of keeping a pointer to it. The subject hubs must exist before this
 * runs, as their Instance is used right away.
 */
#include "game/core/Install.h"

#include "engine/canvas/Canvas.h"
#include "engine/device/Input.h"
#include "engine/scene/World.h"
#include "framework/app/GameApp.h"
#include "framework/time/ThreadManager.h"
#include "game/core/app/GameSession.h"
#include "game/core/app/PreLoadBundleManager.h"
#include "game/core/app/hubs/ContentHub.h"
#include "game/core/app/hubs/HudHub.h"
#include "game/core/app/hubs/RewardHub.h"
#include "game/core/attention/AutoHide.h"
#include "game/core/attention/EventStateManager.h"
#include "game/core/attention/FingerManager.h"
#include "game/core/attention/Glance.h"
#include "game/core/attention/MapPopManager.h"
#include "game/core/attention/PerformanceManager.h"
#include "game/core/attention/ShopPopManager.h"
#include "game/core/debug/DebugSwitch.h"
#include "game/core/debug/DeveloperAids.h"
#include "game/core/device/NotificationTool.h"
#include "game/core/device/SoundPlaces.h"
#include "game/core/device/UIPlaySound.h"
#include "game/core/player/ABTestManager.h"
#include "game/core/player/GlobalVars.h"
#include "game/core/player/LocalUser.h"
#include "game/core/player/MergeLevelManager.h"
#include "game/core/player/SkinManager.h"
#include "game/core/schedule/ActivityManager.h"
#include "game/core/schedule/PerDayLogicManager.h"
#include "game/core/schedule/PerFixedTimeLogicManager.h"
#include "game/core/screens/UILoadingGame.h"
#include "game/core/screens/UILogin.h"
#include "game/core/services/Install.h"
#include "game/core/states/MapState.h"
#include "game/core/tables/CoreTables.h"
#include "game/core/text/LocalizeUGUI.h"
#include "game/core/util/StateMachineVar.h"
#include "ui/widgets/layout/PageView.h"
#include "ui/windows/UIWindowTypes.h"

namespace fernhill {

namespace {

void InstallSkins(GameHubs& hubs)
{
    hubs.startManagers.Fill("SkinManager", &Build<SkinManager>);
    hubs.save.Fill("SkinManager", IfThere(&SkinManager::SaveUserData));

    RewardHub& rewards = *RewardHub::Instance;
    // Turns one of SkinManager's add methods into a reward callback. It keeps only the method
    // pointer and reads Instance at each grant, so it reaches the current session's manager; one
    // must exist by then.
    const auto grant = [](void (SkinManager::*add)(int)) {
        return [add](MergeReward& reward, const std::string&) { (*SkinManager::Instance.*add)(reward.skinId); };
    };
    rewards.credit.Fill("Skin", grant(&SkinManager::AddMergeSkin));
    rewards.credit.Fill("HeadSkin", grant(&SkinManager::AddHeadSkin));
    rewards.credit.Fill("HeadFrameSkin", grant(&SkinManager::AddHeadFrameSkin));
    // Tells just two cases apart: HeadSkin is looked up among the head icons, and whatever else is
    // asked about counts as a head frame.
    rewards.OwnsSkin.Fill([](const MergeReward& reward) {
        return reward.type == MergeReward::RewardType::HeadSkin ? SkinManager::Instance->IsHeadIconGet(reward.skinId)
                                                                : SkinManager::Instance->IsHeadFrameGet(reward.skinId);
    });
}

// Runs late in each map frame and opens at most one queued pop-up per call.
void UpdatePopUps()
{
    // Leaves before the instances below are dereferenced, so nothing pops up while the map is
    // still being set up.
    if (!MapState::IsInitOver())
        return;
    MapPopManager& queue = *MapPopManager::Instance;
    const HudHub& hud = *HudHub::Instance;
    const bool isTouched = !TouchRouter::Of(World::Current())->GetInput().Fingers().empty();
    const bool isBusy = DebugSwitch::Instance->bNotPopWindow || hud.IsTileMatchPlaying() || hud.IsJigsawPlaying() ||
                        RewardHub::Instance->IsPlaying() || !GameApp::Instance->CanControl();
    // Follow stands first so that it learns the touch state in every frame, even a busy one.
    // Behind `!isBusy` it would miss touches made during a puzzle or a reward. NeedPopWindow is
    // asked only when a window could really open.
    if (queue.Follow(isTouched) && !isBusy && queue.NeedPopWindow())
        queue.PopWindow();
}

// Serves both showing and hiding. The HUD and the small tips are left out, so they don't start a
// glance.
void LookAtWindows(UIWindow& changed)
{
    if (Glance::Instance && !changed.IsHud() && changed.Name() != "UIGameTips")
        Glance::Instance->Begin(Glance::Expected);
}

} // namespace

void InstallCore(GameHubs& hubs)
{
    InstallCore();
    InstallCoreTables();
    ContentHub::Instance->CheckFields<MergeLevel>();
    ContentHub::Instance->AddTable<SoundPlaces>();
    RegisterWindow<UILogin>();
    InstallSkins(hubs);
    InstallCoreServices(hubs);
    ContentHub::Instance->bundles.push_back(
        {.names = {"map/mapitem", "map/maprole", "ui/ui_ftue", "ui/ui_hud", "ui/ui_gameelement", "ui/olddialog"},
         .withMap = Always(true)});
    PageView::OnFirstPage = [] { GlobalVars::PurchaseSource = "HUD"; };

    // The order of these lines is not the build order, which is that of the names in GameHubs'
    // constructor. Glance is filled second here and FingerManager last, yet FingerManager's place
    // stands before Glance's.
    hubs.startManagers.Fill("EventStateManager", &Build<EventStateManager>);
    hubs.startManagers.Fill("Glance", &Build<Glance>);
    hubs.startManagers.Fill("PerformanceManager", &Build<PerformanceManager>);
    hubs.startManagers.Fill("MapPopManager", &Build<MapPopManager>);
    hubs.startManagers.Fill("ShopPopManager", &Build<ShopPopManager>);
    hubs.startManagers.Fill("PerDayLogicManager", &Build<PerDayLogicManager>);
    hubs.startManagers.Fill("PerFixedTimeLogicManager", &Build<PerFixedTimeLogicManager>);
    hubs.startManagers.Fill("ABTestManager", &Build<ABTestManager>);
    hubs.startManagers.Fill("LocalUser", &Build<LocalUser>);
    hubs.startManagers.Fill("MergeLevelManager", &Build<MergeLevelManager>);
    hubs.startManagers.Fill("ActivityManager", &Build<ActivityManager>);
    hubs.startManagers.Fill("FingerManager", &Build<FingerManager>);

    // tick also runs in frames without a session, so IfThere skips the call while the manager is
    // missing. AutoHideManager::Update needs no instance and goes in unwrapped.
    hubs.tick.Fill("EventStateManager", IfThere(&EventStateManager::Update));
    hubs.tick.Fill("AutoHideManager", &AutoHideManager::Update);
    hubs.tick.Fill("Glance", IfThere(&Glance::Update));
    // The window is ignored: while LockUIEvent is set, clicks are refused on whichever window is
    // asked about. Without a manager nothing is locked.
    hubs.clickRefused.Fill("EventStateManager", [](UIWindow&) {
        const auto& locks = EventStateManager::Instance;
        return locks && locks->HasState(EventStateManager::EventState::LockUIEvent);
    });
    hubs.backKeyRefused.Fill(
        "MapPopManager", [](UIWindow&) { return MapPopManager::Instance && MapPopManager::Instance->IsSurprising(); });
    hubs.mapTick.Fill("PerformanceManager", IfThere(&PerformanceManager::Update));
    // townTick runs only while no board covers the map, so the ThreadManager isn't updated from
    // here during board play.
    hubs.townTick.Fill("ThreadManager", [] { ThreadManager::Instance->Update(); });
    hubs.busy.Fill("UILoadingGame", [] { return GlobalVars::IsLoading; });
    hubs.busy.Fill("PerformanceManager", [] { return PerformanceManager::Instance->HasPerformance(); });
    // lateMapTick follows mapTick and the board or town tick, so the queue judges the state that
    // this frame has produced.
    hubs.lateMapTick.Fill("MapPopManager", &UpdatePopUps);

    hubs.popUpShowing.Fill("MapPopManager", [](UIWindow& window) {
        if (MapPopManager::Instance)
            MapPopManager::Instance->OnShowing(window);
    });
    hubs.popUpShowing.Fill("Glance", &LookAtWindows);
    // The window passed on is the one that closes, so closing a tip starts no glance even when
    // another pop-up remains below it.
    hubs.popUpHiding.Fill("Glance", [](UIWindow& window) {
        if (Windows().CurrentPop()) // it takes presses again
            LookAtWindows(window);
    });
    // A tip may appear while a finger is pointing somewhere; any other pop-up takes the fingers
    // away.
    hubs.popUpShowing.Fill("FingerManager", [](UIWindow& window) {
        if (window.Name() != "UIGameTips" && FingerManager::Instance)
            FingerManager::Instance->HideAllFinger();
    });

    // The number of days is ignored: five days away reset these values just as one day does.
    hubs.newDay.Fill("GlobalVars", [](int) {
        GlobalVars::PurchaseCheck();
        GlobalVars::SetResetContainerBagPerDay(false);
    });
    hubs.newDay.Fill("LocalUser", [](int) { LocalUser::Current()->SetEnergyBubbleGenTimes(0); });
    hubs.levelUp.Fill("MapState", [](int) { MapState::TryLoadBundle(); });
    hubs.mapLoaded.Fill("PreLoadBundleManager",
                        [] { GameSession::Instance->Create<PreLoadBundleManager>().CheckPreLoadBundles(); });
    AddCoreDevRows();
}

// ForEach hands over each table as a type and not as a value, so a table listed in CoreTables is
// added without a line here.
void InstallCoreTables()
{
    CoreTables::ForEach([]<class T>() { ContentHub::Instance->AddTable<T>(); });
}

// The strings are the names by which layouts ask for a component, so renaming a class must not
// change its string.
void InstallCore()
{
    RegisterComponent<AutoHideObject>("AutoHideObject");
    RegisterComponent<DebugSwitch>("DebugSwitch");
    RegisterComponent<LocalizeUGUI>("LocalizeUGUI");
    RegisterComponent<NotificationTool>("NotificationTool");
    RegisterComponent<TestEnviroment>("TestEnviroment");
    RegisterComponent<UIPlaySound>("UIPlaySound");
    RegisterComponent<UILoadingGame>("UILoadingGame");

    // The first type is the base, the others are the kinds that may stand in for it.
    RegisterKinds<AnimatorBehaviour, StateMachineSetBool, StateMachineSetInt, StateMachineSetTrigger,
                  StateMachineResetTrigger>();
    // ABTestItem is named twice because it is both the base and a kind of its own.
    // LittleGameConfig is only a base here.
    RegisterKinds<ABTestManager::ABTestItem, ABTestManager::ABTestItem, ABTest_EnergyLevel>();
    RegisterKinds<LittleGameConfig, LittleGameConfig_Ball, LittleGameConfig_CollectItem, LittleGameConfig_MergeChain>();
}

} // namespace fernhill
