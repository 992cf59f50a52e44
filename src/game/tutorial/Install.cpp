/*
 * Connects lessons to the rest of the game. Installing registers the kinds of steps and triggers
 * and hangs callbacks on the hubs, and a lesson runs only through these. The map-loaded callback
 * creates the FtueManager, so callbacks that may come earlier have to cope without one. While a
 * lesson is starting, touches, clicks in other windows and the back key are refused, so that the
 * player can't change the screen before the first step takes over.
 */
#include "game/tutorial/Install.h"

#include "game/board/play/MergeLogic.h"
#include "game/core/app/GameSession.h"
#include "game/core/app/hubs/BoardHub.h"
#include "game/core/app/hubs/ContentHub.h"
#include "game/core/attention/MapPopManager.h"
#include "game/tutorial/LessonCheck.h"
#include "game/tutorial/LessonGate.h"
#include "game/tutorial/steps/BoardSteps.h"
#include "game/tutorial/steps/InertSteps.h"
#include "game/tutorial/steps/OverlaySteps.h"
#include "game/tutorial/steps/ScreenSteps.h"
#include "game/tutorial/triggers/Triggers.h"
#include "tutorial/Install.h"
#include "ui/windows/UIWindowTypes.h"

namespace fernhill {

namespace {

constexpr double RestAfterAbort = 8; // seconds; a player who let one lesson time out isn't caught by the next at once

void RegisterStepsAndTriggers()
{
    using namespace ftue;
    InstallTutorialEngine();
    RegisterKinds<IFtueBehaviour, StartFtue, EndFtue, ShowMask, UpdateMask, HideMask, ShowMaskForTask,
                  ShowMaskForTaskItem, FirstNoHeartShowMask, ShowDragFinger, ShowClickFinger, HideFinger,
                  ShowFtueDialog, ShowFtueDialogAB, HideFtueDialog>();
    RegisterKinds<IFtueBehaviour, WaitingMerge, WaittingGenerate, WaitingSelectMergeItem, WaitingDoubleClickItem,
                  DragItemToBag, WaitingSelectBagGrid>();
    RegisterKinds<IFtueBehaviour, WaitingClick, WaitingClickTask, StopTaskLoopAgile, UIMergeTopNotUpdate,
                  UIMergeTopScrollTo, HideHud, ShowHud, HideObject, ShowObject, ShowUnlockContainerStore,
                  HideUnlockContainerStore, PopTutorial, FirstNoHeart, PopContainerBasketInfo, PopSpContainerInfo,
                  DelayFrame, WaitIfGlobalFlowRunning>();
    RegisterKinds<IFtueBehaviour, FTUESeparator, SortUIMergeTask, ShowDialog, ShowFirstDialog, ShowBeginStory,
                  PopUIMaterialHelp, PopUIHowToPlay, ShowMapMask, UpdateMapMask, HideMapMask, MoveCamera, ZoomCamera,
                  MoveZoomCamera, SwitchMap>();
    // The base given first makes these triggers; the lists above register steps.
    RegisterKinds<IFtueTrigger, UITrigger, LevelTrigger, NewToTrigger, HandsOffTrigger, CloseTrigger, ItemUnlockTrigger,
                  UnlockBagTrigger, CrowdedBoardTrigger, FilledBagTrigger, EnterBagTrigger, EnergyUseUp,
                  ContainerStoreTrigger, FirstOrderTrigger, FirstTimeCanBuildTrigger, CanPayMissionTrigger,
                  FirstTimeCanRewardTrigger, ContainerBagOnStackTrigger, GameChapterTrigger, EnterMapTrigger,
                  HudButtonTrigger, MapStroyBeginTrigger, MapStroyEndTrigger, UpgradeBuildingTrigger,
                  FinishMapTrigger>();
}

// Not during a touch, because its release would change the board inside the lesson, where the board isn't saved. Not
// while the board opens or closes, because HUD and orders panel still show the old screen.
bool CanStartLesson()
{
    // All of these must hold at the same moment. A map pop-up that is still due goes before the
    // lesson.
    return GameApp::Instance->CanControl() && !MapPopManager::Instance->NeedPopWindow() &&
           !GameSession::Instance->Hubs().boardTouched.Any() && !MergeLogic::Instance->IsPlayingAnim() &&
           !FtueManager::Instance->WasCutShortWithin(RestAfterAbort);
}

void LoadLessons(bool offersLessons)
{
    // The order matters: the manager must exist before it loads, and FinishAll has to find the
    // lessons loaded.
    FtueManager& manager = GameSession::Instance->Create<FtueManager>();
    manager.LoadData(TouchRouter::Of(World::Current())->GetInput());
    if (!offersLessons)
        manager.FinishAll();
    manager.OnFtueCanStart = &CanStartLesson;
    Windows().Get<UIFtue>()->CreateView();
}

// True until its first step has run, which locks the windows.
bool IsLessonStarting()
{
    // A charge counts as starting, and so does a run that has no current step yet. Without a
    // manager nothing is starting.
    const auto& manager = FtueManager::Instance;
    return manager && (manager->HasCharge() || (manager->IsRunning() && !manager->Run().CurrentStep()));
}

void UpdateLessons()
{
    if (!FtueManager::Instance)
        return;
    // Update comes before the test, so a lesson that it sets off cancels the held touch in the
    // same frame.
    FtueManager::Instance->Update();
    if (IsLessonStarting()) // the HUD's buttons don't ask `clickRefused`
        TouchRouter::Of(World::Current())->Cancel();
}

} // namespace

// GameApp, ContentHub and BoardHub must exist by now, because they are used at once. FtueManager
// needn't, since only the callbacks ask for it.
void InstallTutorial(GameHubs& hubs, bool offersLessons)
{
    RegisterStepsAndTriggers();
    RegisterWindow<UIFtue>();
    // The table is fetched when the check runs, not here.
    ContentHub::Instance->checks.push_back([] { return CheckLessons(*FtueSettingData::Instance); });

    GameApp::Instance->Services().Fill("Tutorial", &UpdateLessons);
    hubs.mapWindows.Fill("UIFtue", [] { Windows().Get<UIFtue>(); });
    // The flag is captured by value, because the callback outlives this call.
    hubs.mapLoaded.Fill("FtueManager", [offersLessons] { LoadLessons(offersLessons); });
    hubs.busy.Fill("FtueManager", [] { return TutorialGate::Current().IsRunning(); });
    // Only the overlay takes clicks during the start. Once the first step has run, this refuses
    // nothing.
    hubs.clickRefused.Fill("FtueManager",
                           [](UIWindow& window) { return IsLessonStarting() && window.Name() != "UIFtue"; });
    // Refused for longer than clicks are: also after the start, for as long as the overlay is
    // active.
    hubs.backKeyRefused.Fill(
        "UIFtue", [](UIWindow&) { return IsLessonStarting() || UIWindowManager::Instance->IsActive<UIFtue>(); });
    // The gate lives inside the callback, so the pointer is good only while the hub keeps that
    // callback in place. `mutable` lets it be handed out as non-const.
    BoardHub::Instance->Tutorial.Fill([gate = LessonGate()]() mutable -> TutorialGate* { return &gate; });
}

} // namespace fernhill
