/*
 * Carries out the steps that press buttons, show or hide windows and objects, steer the orders
 * panel and pace a lesson. Changes of visibility go through the Switch helpers, which record the
 * former state with UndoOnAbort before they alter it. Steps that must wait override Begin or
 * Update and call Continue, or pass it on as a completion; the others finish in Act.
 */
#include "game/tutorial/steps/ScreenSteps.h"

#include "framework/time/FlowManager.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board/play/MergeBoard.h"
#include "game/board/rewards/HeartManager.h"
#include "game/board_ui/bar/popups/Notes.h"
#include "game/board_ui/bar/popups/UITutorial.h"
#include "game/board_ui/orders/UIMergeTop.h"
#include "game/board_ui/windows/UIContainerBag.h"
#include "game/core/attention/EventStateManager.h"
#include "game/hud/counters/UIResPanel.h"
#include "game/hud/energy/UIGetMoreHeart.h"
#include "game/hud/map/HudManager.h"
#include "game/tutorial/steps/OverlaySteps.h"

namespace fernhill::ftue {

namespace {

void SetShown(Ref<UIWindow> window, bool shown)
{
    shown ? UIWindowManager::Instance->Show(window) : UIWindowManager::Instance->Hide(window);
}

void SwitchWindow(FtueRun& run, Ref<UIWindow> window, bool shown)
{
    // `before` is captured while the window is still untouched. Registered after SetShown, the
    // undo would restore the new state instead of the old one.
    run.UndoOnAbort("Window " + window->Name(), [window, before = window->Activite()] { SetShown(window, before); });
    SetShown(window, shown);
}

void SetHudShown(bool shown, Completion done)
{
    if (HudManager::Instance)
        shown ? HudManager::Instance->Show(std::move(done)) : HudManager::Instance->Hide(std::move(done));
}

// Switches the resource panel along with the HUD, but only the HUD's completion calls `goOn`. The
// undo passes an empty completion, as no step waits for it.
void SwitchHud(FtueRun& run, bool shown, Callback<> goOn)
{
    SwitchWindow(run, Windows().Get<UIResPanel>(), shown);
    run.UndoOnAbort("Hud", [before = HudManager::Instance->IsActive()] { SetHudShown(before, {}); });
    SetHudShown(shown, {run, [goOn] { goOn(); }});
}

void SwitchObject(FtueRun& run, const std::string& path, bool active)
{
    // The search includes inactive objects, since ShowObject has to find what is hidden. If
    // nothing matches, no undo is registered.
    const Ref<Node> object = FtueRun::FindAlsoInactive(path);
    if (!object)
        return;
    run.UndoOnAbort("Object " + path, [object, before = object->IsActive()] { SetActive(object, before); });
    object->SetActive(active);
}

} // namespace

// ---- Buttons

void WaitingClick::Press(Ref<Button> button)
{
    // The HUD is unlocked just for the click and ends up locked, whatever its state was before.
    // With no button the click is skipped but the relock still happens.
    LockHud(Run(), false);
    if (button) {
        // This Lock lives to the end of the block, so it covers Click and is gone before the HUD
        // is locked again.
        const Lock opened = EventStateManager::Instance->Hold(EventStateManager::EventType::WaitingClick);
        button->Click();
    }
    LockHud(Run(), true);
}

std::string WaitingClick::DumpLogic() const
{
    return click == ClickType::ClickObject ? "等待点击:" + objectPath : "等待点击任意位置";
}

void StopTaskLoopAgile::Act()
{
    // Acts only if the run's dynamic parameter is a WaitingClickTask, which supplies the cells,
    // and a board is in play.
    const WaitingClickTask* const task = Run().GetFtueDynamicParameter<WaitingClickTask>();
    if (!task || !MergeBoard::Playing())
        return;
    for (const Position cell : task->pos)
        MergeBoard::Playing()->View().StopBlockAgile(cell);
}

// ---- The orders panel

void UIMergeTopNotUpdate::Act()
{
    const Ref<UIMergeTop> panel = UIMergeTop::Existing();
    // EndFtue doesn't release this name, so the panel stays frozen past that step unless another
    // step passes false or the run ends. The callback tests the panel and its transform because
    // both may have gone by then.
    Run().Hold("OrdersPanel", [panel] {
        if (panel && panel->transform)
            panel->SetNotUpdate(false);
    });
    panel->SetNotUpdate(m_bNotUpdate);
}

void UIMergeTopScrollTo::Begin()
{
    UIMergeTop::Existing()->MoveScroll(m_nIndex, true, {Run(), [this] { Continue(); }});
}

// ---- The HUD and other objects

void HideHud::Begin()
{
    SwitchHud(Run(), false, Continuation());
}

void ShowHud::Begin()
{
    SwitchHud(Run(), true, Continuation());
}

void HideObject::Act()
{
    SwitchObject(Run(), path, false);
}

void ShowObject::Act()
{
    SwitchObject(Run(), path, true);
}

void ShowUnlockContainerStore::Act()
{
    SwitchWindow(Run(), Windows().Get<UIUnlockContainerStore>(), true);
}

void HideUnlockContainerStore::Act()
{
    SwitchWindow(Run(), Windows().Get<UIUnlockContainerStore>(), false);
}

// ---- Pop-ups

void PopTutorial::Act()
{
    const Ref<UITutorial> help = Windows().Get<UITutorial>();
    // The enum goes over as its number, Item 0 to Merge 3, so reordering TutorialType changes
    // which help appears.
    help->SetType(int(type));
    if (type == TutorialType::Item)
        help->SetItem({MergeDataManager::GetMergeGroupId(itemId), MergeDataManager::GetMergeLevel(itemId)});
    Windows().Pop(help);
}

void FirstNoHeart::Act()
{
    Windows().Get<UIGetMoreHeart>()->SetFreeChance();
}

void PopContainerBasketInfo::Act()
{
    constexpr int Energy = 10;
    // Nothing here checks for an earlier gift: each run of the step adds 10.
    HeartManager::Instance->AddHeart(Energy, "FTUE", true);
    Windows().Pop<UIContainerBagInfo>();
}

void PopSpContainerInfo::Act()
{
    Windows().Get<UIPinataInfo>()->ShowFTUEMode();
}

// ---- Pacing

void DelayFrame::Begin()
{
    constexpr float FramesPerSecond = 60, Longest = 0.2f;
    // 6 frames give 0.1 s and 12 reach the cap of 0.2 s, so 30 wait no longer than 12.
    m_delay = std::min(float(frameCount) / FramesPerSecond, Longest);
}

void DelayFrame::Update()
{
    // Counts real time, not calls: with frames of 0.04 s, a delay of 0.1 s ends in the third
    // Update. A count of zero or less continues in the first.
    if (m_delay > 0)
        m_delay -= Frame::Current().Time().Delta();
    if (m_delay <= 0)
        Continue();
}

// Asks anew in each Update, so the step passes at once if no flow is running.
void WaitIfGlobalFlowRunning::Update()
{
    if (!GameApp::Instance->GlobalFlowManager().IsRunning())
        Continue();
}

} // namespace fernhill::ftue
