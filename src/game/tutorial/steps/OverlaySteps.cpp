/*
 * Runs the tutorial overlay: its start and end, masks, lit tiles and controls, pointing hands and
 * dialog. Steps reach the window through TakeOverlay, which also registers its clean-up with the
 * run, and the HUD flag and the event lock are held in the same way. StartFtue takes all three,
 * and EndFtue releases them by name. Most mask and hand steps also store themselves as the run's
 * dynamic parameter before they touch the overlay.
 */
#include "game/tutorial/steps/OverlaySteps.h"

#include "framework/helpers/GameDebug.h"
#include "game/board/orders/MergeTaskManager.h"
#include "game/board/play/MergeLogic.h"
#include "game/core/app/hubs/BoardScreenHub.h"
#include "game/core/attention/EventStateManager.h"
#include "game/core/attention/FingerManager.h"
#include "game/hud/map/HudManager.h"

namespace fernhill::ftue {

namespace {

// Names under which the run keeps its clean-up callbacks. EndFtue releases by these same names, so
// a new hold that should end there must join its list.
constexpr const char *HeldOverlay = "Overlay", *HeldHud = "HudFlag", *HeldEvent = "EventLock";

// Reuses a Position as a plain pair of numbers: (10, -20) becomes 10 and -20, with no scaling from
// cells to interface units.
Vec2 ToOffset(Position offset)
{
    return {float(offset.x), float(offset.y)};
}

// Does nothing without a HUD. The test is made at each call because the clean-up callback may run
// much later than the step that registered it.
void SetHudFlag(bool locked)
{
    if (HudManager::Instance)
        HudManager::Instance->SetFtueLock(locked);
}

// The run looks them up first, so that later steps find them under the same paths.
void LightControls(FtueRun& run, const std::vector<std::string>& paths)
{
    for (const std::string& path : paths)
        run.Find(path);
    TakeOverlay(run).RefreshHighLightUIItem(paths, true);
}

void DimAllBut(FtueRun& run, const std::string& path)
{
    TakeOverlay(run).ShowFtueMask();
    LightControls(run, {path});
}

} // namespace

UIFtue& TakeOverlay(FtueRun& run)
{
    const Ref<UIFtue> overlay = Windows().Get<UIFtue>();
    // The callback keeps its own Ref and tests it when it runs, not when it is registered.
    run.Hold(HeldOverlay, [overlay] {
        if (overlay)
            overlay->HideView();
    });
    return *overlay;
}

void LockHud(FtueRun& run, bool locked)
{
    // The unlock is registered before the flag changes, and also when `locked` is false; clearing
    // the flag a second time changes nothing.
    run.Hold(HeldHud, [] { SetHudFlag(false); });
    SetHudFlag(locked);
}

void StartFtue::Act()
{
    // The callback shares ownership of the Lock, so the lock outlives this method and stays until
    // the callback opens it.
    const auto lock = std::make_shared<Lock>(EventStateManager::Instance->Hold(EventStateManager::EventType::Ftue));
    Run().Hold(HeldEvent, [lock] { lock->Open(); });
    TakeOverlay(Run()).ShowView();
    LockHud(Run(), true);
    FingerManager::Instance->HideAllFinger();
    BoardScreenHub::Instance->HideBalloon();
}

void EndFtue::Act()
{
    // The event lock, which StartFtue takes first, is released last, after the overlay and the
    // HUD.
    for (const char* const held : {HeldOverlay, HeldHud, HeldEvent})
        Run().Release(held);
}

// ---- Masks

void LightingStep::Light() const
{
    // An empty list makes no call, so it can't reset what an earlier list lit. With both cells and
    // ids filled, both calls are made, but the ids win.
    if (!itemPosList.empty())
        TakeOverlay(Run()).RefreshHighLightGameItems(itemPosList, true);
    if (!uiItemPahtList.empty())
        LightControls(Run(), uiItemPahtList);
    if (!itemMergeIdList.empty())
        TakeOverlay(Run()).RefreshHighLightGameItems(itemMergeIdList, true);
}

std::string LightingStep::DumpLists() const
{
    return Format("需要比遮罩高的 元素坐标:{0}\n需要比遮罩高的 元素ID:{1}\n需要比遮罩高的 UI路径:{2}",
                  Summary(itemPosList), Summary(itemMergeIdList), Summary(uiItemPahtList));
}

void ShowMask::Act()
{
    Run().SetFtueDynamicParameter(*this);
    UIFtue& overlay = TakeOverlay(Run());
    mask == MaskType::GameArea ? overlay.RefreshAreaMask() : overlay.ShowFtueMask();
    Light();
}

// Relights without raising a mask. If all three lists are empty, the overlay isn't touched.
void UpdateMask::Act()
{
    Run().SetFtueDynamicParameter(*this);
    Light();
}

void ShowMaskForTask::Act()
{
    Run().SetFtueDynamicParameter(*this);
    DimAllBut(Run(), "TaskItem(Clone)");
}

void ShowMaskForTaskItem::Act()
{
    const std::vector<TaskItemPtr>& orders = MergeTaskManager::Instance->GetCurrentTasks();
    // Without an order, or when the first one collects nothing, `pos` keeps its former value. It
    // is filled before the step becomes the dynamic parameter, so the cells are already there.
    if (!orders.empty() && !orders.front()->collects.empty())
        pos = MergeLogic::Instance->GetTipPosition(orders.front()->collects.front().mergeId);
    Run().SetFtueDynamicParameter(*this);
    UIFtue& overlay = TakeOverlay(Run());
    overlay.RefreshAreaMask();
    overlay.RefreshHighLightGameItems(pos, true);
}

void FirstNoHeartShowMask::Act()
{
    Run().SetFtueDynamicParameter(*this);
    DimAllBut(Run(), "PaidUserView/BoardBuy/FreeBtn");
}

// ---- Hands

void ShowDragFinger::Act()
{
    Run().SetFtueDynamicParameter(*this);
    TakeOverlay(Run()).PlayDragFinger(from, to);
}

void ShowClickFinger::Act()
{
    Run().SetFtueDynamicParameter(*this);
    UIFtue& overlay = TakeOverlay(Run());
    // Ids below 1 mean no item: the default -1 points at `pos`, while 7 points at item 7. `offSet`
    // counts only for objects outside the board.
    if (forMergeArea)
        return id < 1 ? overlay.PlayClickFinger(pos, doubleClick) : overlay.PlayClickFinger(id, doubleClick);
    if (const Ref<Node> aim = Run().Find(aimObjPath))
        overlay.PlayClickFinger(aim, ToOffset(offSet), doubleClick);
    else
        GameDebug::LogError("ShowClickFinger", "未找到物件,路径:" + aimObjPath);
}

void HideFinger::Act()
{
    Run().SetFtueDynamicParameter(*this);
    TakeOverlay(Run()).HideFinger();
}

// ---- Marlo

void ShowFtueDialog::Act()
{
    TakeOverlay(Run()).ShowDialog(content, anchor, ToOffset(offset));
}

} // namespace fernhill::ftue
