/*
 * Turns finger events into taps, drags and drops on the board, and drives its idle hints. The
 * first finger's events become Touch values that pass through BeginTouch, MoveTouch and EndTouch;
 * Tap, Drag and DragToBag feed the same steps from code. The start cell and the dragging flag
 * carry a gesture from step to step, and StopTouch resets both, whether it was released or
 * cancelled. The tutorial judges a release before it becomes a tap, an exchange, a drop on the bag
 * or a return to the start cell.
 */
#include "engine/base/time/FrameTime.h"
#include "framework/platform/GameAudioManager.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board/play/MergeBoard.h"
#include "game/board/play/TutorialGate.h"
#include "game/core/attention/MapPopManager.h"
#include "game/core/debug/DebugSwitch.h"
#include "game/core/device/TouchEventManager.h"
#include "game/core/util/GameMapUtils.h"

namespace fernhill {

namespace {

constexpr double TutorialTouchInterval = 0.2; // seconds; quicker touches would overtake the tutorial's steps

bool IsFirst(const Finger& finger)
{
    return finger.index == GameMapUtils::FIRST_FINGER_INDEX;
}

} // namespace

// ---- Fingers

void MergeBoard::ListenToTouches()
{
    // Drops earlier subscriptions first, so that a second call does not deliver each touch twice.
    StopListening();
    if (!TouchEventManager::Instance)
        return;
    TouchEventManager& touches = *TouchEventManager::Instance;
    m_touchEvents.push_back(touches.OnTouchBegin.Subscribe({this, &MergeBoard::OnTouchBegin}));
    m_touchEvents.push_back(touches.OnTouchMove.Subscribe({this, &MergeBoard::OnTouchMove}));
    m_touchEvents.push_back(touches.OnTouchEnd.Subscribe({this, &MergeBoard::OnTouchEnd}));
}

void MergeBoard::StopListening()
{
    m_touchEvents.clear();
    // The end event of a finger that is still down will no longer arrive here, so the flag is
    // reset by hand.
    m_bTouch = false;
}

void MergeBoard::OnTouchBegin(const Finger& finger)
{
    // Set before the filter, so it also follows other fingers and touches while the board is not
    // playing.
    m_bTouch = true;
    if (IsFirst(finger) && IsPlaying())
        BeginTouch(ToTouch(finger));
}

void MergeBoard::OnTouchMove(const Finger& finger)
{
    if (IsFirst(finger) && IsPlaying())
        MoveTouch(ToTouch(finger));
}

void MergeBoard::OnTouchEnd(const Finger& finger)
{
    m_bTouch = false;
    if (!IsFirst(finger) || !IsPlaying())
        return;
    // A touch that the platform cancels has no meant target, so a dragged item goes back instead
    // of being dropped.
    if (finger.phase == Finger::Phase::Cancelled)
        CancelTouch();
    else
        EndTouch(ToTouch(finger));
}

// A point over the interface gets no cell, so a finger on a button cannot act on the tile beneath
// it. Hence cell and isOverBag are not both set here.
MergeBoard::Touch MergeBoard::ToTouch(const Finger& finger) const
{
    Touch touch{.screenPoint = finger.position};
    if (TouchEventManager::Instance->IsOverInterface(finger.position))
        touch.isOverBag = mergeView->IsInBagBtnArea(finger.position);
    else
        touch.cell = GetBlockByTouch(finger.position);
    return touch;
}

// Without a move in between, m_draged stays false, so a second Tap on the same cell can reach the
// double-click logic.
void MergeBoard::Tap(Position cell)
{
    BeginTouch({cell});
    EndTouch({cell});
}

void MergeBoard::Drag(Position from, Position to)
{
    BeginTouch({from});
    // This move starts the drag while still on the start cell; without it EndTouch would see no
    // drag and would not send the item back after a refused release.
    MoveTouch({from});
    EndTouch({to});
}

void MergeBoard::DragToBag(Position from)
{
    BeginTouch({from});
    MoveTouch({from});
    EndTouch({.isOverBag = true});
}

bool MergeBoard::AcceptsTouches() const
{
    return IsPlaying() && !m_lockTouch.IsClosed() && !IsPopUpOpen();
}

// A pop-up blocks the board unless MapPopManager says that it is surprising.
bool MergeBoard::IsPopUpOpen()
{
    return UIWindowManager::Instance && UIWindowManager::Instance->CurrentPop() &&
           !(MapPopManager::Instance && MapPopManager::Instance->IsSurprising());
}

// ---- Begin

void MergeBoard::BeginTouch(const Touch& touch)
{
    // Ends a gesture whose release never came, sending its item back before a new start cell is
    // noted.
    CancelTouch();
    if (!AcceptsTouches())
        return;
    m_draged = false;
    const double now = RealTime();
    // The first touch has no earlier time and so is never quick. With an interval of 0.3, touches
    // at 10.0 and 10.2 count as a double click, and one at 10.6 does not.
    m_inTimeDouleClick = m_lastClickTime && now - *m_lastClickTime <= m_doubleClickInterval;
    m_lastClickTime = now;

    const Item* item = GetMergeItem(touch.cell);
    // A refused start leaves m_touchBeginPos unavailable, which makes the later move and release
    // do nothing. An empty cell can pass, with merge id 0; its release clears the selection.
    if (!touch.cell.IsAvailable() || !TutorialGate::Current().AllowsBegin(touch.cell, item, item ? item->MergeId() : 0))
        return;
    mergeView->ResetHelpTime();
    mergeView->HideHelp();
    m_touchBeginPos = touch.cell;
    if (GameApp::DevelopMode())
        BeginHold(touch.cell);
}

// ---- Move

void MergeBoard::MoveTouch(const Touch& touch)
{
    if (!AcceptsTouches())
        return;
    // Set even if no drag follows, so that TapCell does not take a moved finger for a double
    // click.
    m_draged = true;
    EndHold();
    if (GameApp::DevelopMode() && DebugSwitch::Instance->AutoMergeOpen)
        return;

    const Item* item = GetMergeItem(m_touchBeginPos);
    // StartDrag runs on the first move that may drag. While it is refused, m_isDragging stays
    // false and the next move asks again.
    if (!item || !item->IsFree() || (!m_isDragging && !StartDrag()))
        return;
    mergeView->MoveSelectBlock(m_touchBeginPos, touch.screenPoint);
    if (CanMergeItem(*item, touch.cell) && !IsMaxLevel(*item))
        mergeView->PlayMergeTipEffect(touch.cell);
    else
        mergeView->StopMergeTipEffect();
}

bool MergeBoard::StartDrag()
{
    // The start cell is asked about: a quick finger has left it by its first move.
    if (!TutorialGate::Current().AllowsDrag(m_touchBeginPos))
        return false;
    // The booster start and OnDragStart are paired with the two end calls in StopTouch, which run
    // only if m_isDragging was set.
    OnDragBoosterStart(m_touchBeginPos);
    SetSelectPos(m_touchBeginPos, true);
    m_isDragging = true;
    OnDragStart();
    return true;
}

// ---- End

void MergeBoard::EndTouch(const Touch& touch)
{
    if (!AcceptsTouches() || m_nAutoPressed == Hold::Repeating)
        return CancelTouch();
    // Must be read before StopTouch, which clears the flag.
    const bool wasDragging = m_isDragging;
    const Position from = StopTouch();
    if (!from.IsAvailable())
        return;
    // The item can have gone while the finger was down; then there is nothing to send back.
    if (!GetMergeItem(from))
        return ClearSelection(true);

    const TutorialGate::Release verdict = JudgeRelease(touch);
    if (verdict == TutorialGate::Release::Allowed && touch.cell.IsAvailable())
        return Release(from, touch.cell);
    if (verdict == TutorialGate::Release::Allowed && touch.isOverBag && GetFreeItem(from) && DropOnBag(from))
        return;
    // A release that was ignored without a drag changes nothing on the board; a dragged tile must
    // go back, or it would stay where the finger left it.
    if (wasDragging || verdict == TutorialGate::Release::Undone)
        SendBack(from);
}

void MergeBoard::CancelTouch()
{
    const bool wasDragging = m_isDragging;
    const Position from = StopTouch();
    if (wasDragging && GetMergeItem(from))
        SendBack(from);
}

Position MergeBoard::StopTouch()
{
    EndHold();
    if (std::exchange(m_isDragging, false)) {
        mergeView->StopMergeTipEffect();
        OnDragBoosterEnd();
        OnDragEnd();
    }
    // The start cell is handed out once, so a second call gets an unavailable position and its
    // caller has nothing to finish.
    return std::exchange(m_touchBeginPos, Position::UnAvailablePos);
}

TutorialGate::Release MergeBoard::JudgeRelease(const Touch& touch)
{
    const TutorialGate& tutorial = TutorialGate::Current();
    if (tutorial.IsRunning() && touch.cell.IsAvailable()) {
        const double now = FrameTime();
        // An ignored release does not move the time on: after one at 5.0, a release at 5.1 is
        // ignored, and one at 5.25 is measured from 5.0 and goes on to the tutorial.
        if (m_lastTouchTime && now - *m_lastTouchTime < TutorialTouchInterval)
            return TutorialGate::Release::Ignored;
        m_lastTouchTime = now;
    }
    return tutorial.JudgeRelease(touch.cell, touch.isOverBag);
}

// A locked start cell answers only to a tap. Targets with lock level 1 go on to Drop, where
// NoExchange can still deal with them; higher levels are refused here.
void MergeBoard::Release(Position from, Position to)
{
    if (GetGridLockLevel(from) != 0) {
        if (to == from)
            TapLockedCell(from);
    } else if (to == from) {
        TapCell(from);
    } else if (GetGridLockLevel(to) > 1) {
        mergeView->ShowBlockTips("tip_unlock", to, {}, "sound_mergefail");
        SendBack(from);
    } else {
        m_draged = false;
        Drop(from, to);
    }
}

void MergeBoard::TapCell(Position cell)
{
    mergeView->ResetSelectBlock(cell, false);
    // StartDrag has already selected the dragged cell, so without the m_draged test an item put
    // back on its own cell would act as if it had been clicked twice.
    if (cell == m_selectPos && !m_draged)
        DoDoubleClickLogic(cell);
    else
        SelectByTap(cell);
}

void MergeBoard::SelectByTap(Position cell)
{
    Select(cell);
    mergeView->PlayBlockClickAnim(cell);
    mergeView->RefreshItem(cell);
    PlaySelectSound(*GetMergeItem(cell));
}

// Level 1 can be selected; higher levels only play their animation and sound, and a negative level
// gets no response.
void MergeBoard::TapLockedCell(Position cell)
{
    const int lockLevel = GetGridLockLevel(cell);
    if (lockLevel == 1) {
        Select(cell);
        mergeView->PlayLockAnim(cell, 1);
        GameAudioManager::PlaySound("sound_tapblockbag");
    } else if (lockLevel > 1) {
        mergeView->PlayLockAnim(cell, 2);
        GameAudioManager::PlaySound("sound_tapblockbox");
    }
}

void MergeBoard::Drop(Position from, Position to)
{
    // True means that the drop has been dealt with, and no exchange may follow.
    if (NoExchange(from, to, true))
        return;
    const int lockLevel = GetGridLockLevel(to); // below 0 where the board has a hole
    if (lockLevel == 0) {
        ExchangeMergeItem(from, to);
        Select(to);
        mergeView->ResetHelpPos();
        return;
    }
    if (lockLevel > 0)
        ShowRefusal("tip_unlock", to, "sound_mergefail");
    SendBack(from);
}

// ---- Selection and feedback

void MergeBoard::SetSelectPos(Position cell, bool hideFrame)
{
    m_selectPos = cell;
    mergeView->RefreshSelectFrame(cell, hideFrame);
}

// Selecting again is needed because StartDrag hid the selection frame.
void MergeBoard::SendBack(Position from)
{
    mergeView->ResetSelectBlock(from, true);
    Select(from);
}

void MergeBoard::ShowRefusal(std::string_view tip, Position cell, std::string_view sound)
{
    mergeView->ShowBlockTips(tip, cell, "ContainerNotGenerate", sound);
}

void MergeBoard::PlaySelectSound(const Item& item)
{
    if (item.giftLock)
        GameAudioManager::PlaySound("sound_taplockcrate");
    else if (item.IsBubble())
        GameAudioManager::PlaySound("sound_tapbubble");
    else
        GameAudioManager::PlaySound("sound_tapitem");
}

void MergeBoard::UpdateIdleEffects()
{
    const bool isCovered = UIWindowManager::Instance && !UIWindowManager::Instance->IsNoUIWindows(); // a message box
    // Resetting on each update makes the wait for a hint start afresh once the board is free
    // again.
    if (m_isDragging || TutorialGate::Current().IsRunning() || IsPopUpOpen() || isCovered)
        mergeView->ResetHelpTime();
    else
        mergeView->ProcessHelp();

    const double now = RealTime();
    if (now - m_startContainerIdleTime <= m_containerIdleSpace)
        return;
    // Restarted even if a booster effect keeps the animation from playing, so a skipped round is
    // not made up but waits for the next interval.
    m_startContainerIdleTime = now;
    if (!m_playingBoosterEffect)
        mergeView->PlayContainerIdleEffect();
}

} // namespace fernhill
