#include "game/core/Install.h"

#include "framework/GameApp.h"
#include "game/core/ABTestManager.h"
#include "game/core/AutoHide.h"
#include "game/core/DebugSwitch.h"
#include "game/core/DeveloperAids.h"
#include "game/core/EventStateManager.h"
#include "game/core/FingerManager.h"
#include "game/core/GameSession.h"
#include "game/core/GlobalVars.h"
#include "game/core/LocalUser.h"
#include "game/core/MapPopManager.h"
#include "game/core/MapState.h"
#include "game/core/MergeLevelManager.h"
#include "game/core/NotificationTool.h"
#include "game/core/PerformanceManager.h"
#include "game/core/PreLoadBundleManager.h"
#include "game/core/ShopPopManager.h"
#include "game/core/StateMachineVar.h"
#include "game/core/UILoadingGame.h"
#include "game/core/UILogin.h"
#include "game/core/tables/ABTestSettingData.h"
#include "game/core/tables/LittleGameSettingData.h"
#include "ui/UIWindowTypes.h"
#include "ui/widgets/PageView.h"

namespace fernhill {

void InstallCore(GameHubs& hubs)
{
    InstallCore();
    RegisterWindow<UILogin>();
    PageView::OnFirstPage = [] { GlobalVars::PurchaseSource = "HUD"; };

    hubs.startManagers.Fill("EventStateManager", &Build<EventStateManager>);
    hubs.startManagers.Fill("PerformanceManager", &Build<PerformanceManager>);
    hubs.startManagers.Fill("MapPopManager", &Build<MapPopManager>);
    hubs.startManagers.Fill("ShopPopManager", &Build<ShopPopManager>);
    hubs.startManagers.Fill("ABTestManager", &Build<ABTestManager>);
    hubs.startManagers.Fill("LocalUser", &Build<LocalUser>);
    hubs.startManagers.Fill("MergeLevelManager", &Build<MergeLevelManager>);
    hubs.startManagers.Fill("FingerManager", &Build<FingerManager>);

    hubs.tick.Fill("EventStateManager", IfThere(&EventStateManager::Update));
    hubs.tick.Fill("AutoHideManager", &AutoHideManager::Update);
    hubs.clickRefused.Fill("EventStateManager", [](UIWindow&) {
        const auto& locks = EventStateManager::Instance;
        return locks && locks->HasState(EventStateManager::EventState::LockUIEvent);
    });
    hubs.mapTick.Fill("PerformanceManager", IfThere(&PerformanceManager::Update));
    hubs.busy.Fill("PerformanceManager", [] { return PerformanceManager::Instance->HasPerformance(); });
    hubs.mapTick.Fill("MapPopManager", [&hubs] {
        if (MapState::IsInitOver() && !DebugSwitch::Instance->bNotPopWindow && !hubs.boardTouched.Any() &&
            GameApp::Instance->CanControl() && MapPopManager::Instance->NeedPopWindow())
            MapPopManager::Instance->PopWindow();
    });

    hubs.popUpShowing.Fill("FingerManager", [](UIWindow& window) {
        if (window.Name() != "UIGameTips" && FingerManager::Instance)
            FingerManager::Instance->HideAllFinger();
    });

    hubs.newDay.Fill("GlobalVars", [](int) {
        GlobalVars::PurchaseCheck();
        GlobalVars::SetResetContainerBagPerDay(false);
    });
    hubs.newDay.Fill("LocalUser", [](int) { LocalUser::Current()->SetEnergyBubbleGenTimes(0); });
    hubs.levelUp.Fill("MapState", [](int) { MapState::TryLoadBundle(); });
    hubs.mapLoaded.Fill("PreLoadBundleManager", [] {
        GameSession::Instance->Create<PreLoadBundleManager>().CheckPreLoadBundles();
    });
}

void InstallCore()
{
    RegisterComponent<AutoHideObject>("AutoHideObject");
    RegisterComponent<DebugSwitch>("DebugSwitch");
    RegisterComponent<NotificationTool>("NotificationTool");
    RegisterComponent<TestEnviroment>("TestEnviroment");
    RegisterComponent<UILoadingGame>("UILoadingGame");

    RegisterKinds<AnimatorBehaviour, StateMachineSetBool, StateMachineSetInt, StateMachineSetTrigger,
                  StateMachineResetTrigger>();
    RegisterKinds<ABTestManager::ABTestItem, ABTestManager::ABTestItem, ABTest_EnergyLevel>();
    RegisterKinds<LittleGameConfig, LittleGameConfig_Ball, LittleGameConfig_CollectItem, LittleGameConfig_MergeChain>();
}

} // namespace fernhill
