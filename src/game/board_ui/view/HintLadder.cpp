/*
 * Points an idle player to a possible move, one kind of hint at a time. ProcessHelp is meant to
 * run each frame: it adds up the waiting time, then tries the current kind and steps down one
 * priority per call that finds nothing, until the lowest is reached and the round starts over.
 * While a hint plays, m_playingHelp holds back the next one; the completion from BeginHint clears
 * it and restarts the wait.
 */
#include "game/board_ui/view/HintLadder.h"

#include "framework/platform/GameAudioManager.h"
#include "game/board/play/MergeLogic.h"
#include "game/board_ui/orders/UITaskItem.h"
#include "game/board_ui/view/BlockView.h"
#include "game/core/app/hubs/PlayerFacts.h"
#include "game/core/attention/FingerManager.h"
#include "game/core/player/GlobalVars.h"
#include "game/core/tables/MergeAppSettingData.h"

namespace fernhill {

namespace {

constexpr int LastLevelWithFingers = 9; // later, only matching items lean together
constexpr float NudgeWay = 20;

bool IsBeginner()
{
    return PlayerFacts::Instance->MergeLevel() <= LastLevelWithFingers;
}

} // namespace

void HintLadder::ProcessHelp()
{
    if (m_playingHelp)
        return;
    if (m_HelpTime < MergeAppSettingData::Instance->GetHelpInterval(PlayerFacts::Instance->MergeLevel())) {
        m_HelpTime += Frame::Current().Time().Delta();
        return;
    }
    if (m_curHelp == HelpPriority::Min)
        return ResetHelpPos();
    // Max and Min only mark the ends of the ladder. UnlockRoom is the first step that is really
    // checked.
    if (m_curHelp == HelpPriority::Max)
        m_curHelp = HelpPriority::UnlockRoom;
    // Success leaves m_curHelp alone, so the same kind comes again while it finds targets. Only a
    // failure steps down, and it drops the old kind's targets.
    if (!Check(m_curHelp)) {
        m_curHelp = HelpPriority(int(m_curHelp) - 1);
        m_targets.clear();
    }
}

void HintLadder::ResetHelpPos()
{
    StopNudge();
    m_curHelp = HelpPriority::Max;
    m_targets.clear();
    ResetHelpTime();
}

void HintLadder::HideHelp()
{
    FingerManager::Instance->HideAllFinger();
    StopNudge();
}

void HintLadder::StopNudge()
{
    // The list is emptied before the tiles are stopped, so a nested call finds nothing left to
    // stop. A tile may be gone by now, hence the test.
    for (const Ref<BlockView>& block : std::exchange(m_nudged, {})) {
        if (block)
            block->StopHelp();
    }
    m_playingHelp = false;
}

// ---- What there is to point at

bool HintLadder::Check(HelpPriority helpPriority)
{
    using enum HelpPriority;
    if (helpPriority != MergeItem && !IsBeginner())
        return false;
    switch (helpPriority) {
    case FinishTask: return CheckFinishTask();
    case ClickUITaskGift: return CheckUITaskGift();
    case ClickContainer:
    // A container needs a free cell for what it gives, so on a full board these hints are passed
    // over.
    case ClickTaskContainer: return m_board.HasEmptyPos() && CheckCells(helpPriority);
    default: return CheckCells(helpPriority);
    }
}

std::vector<HintLadder::Target> HintLadder::FindTargets(HelpPriority helpPriority) const
{
    // An unavailable second cell marks a tap; merge targets carry two cells. CheckCells picks the
    // finger by this.
    const auto taps = [](const std::vector<Position>& cells) {
        std::vector<Target> targets;
        for (const Position cell : cells)
            targets.push_back({cell, Position::UnAvailablePos});
        return targets;
    };
    using enum HelpPriority;
    switch (helpPriority) {
    case Resource: return taps(m_board.GetMaxLevelResourcePos());
    case ClickContainer: return taps(m_board.GetContainerHelpPos(false));
    case ClickGift: return taps(m_board.GetGiftHelpPos());
    case MergeItem: return m_board.GetMergeItemPos(false);
    case ClickTaskContainer: return taps(m_board.GetContainerHelpPos(true));
    case MergeContainer: return m_board.GetMergeItemPos(true);
    default: return {};
    }
}

bool HintLadder::CheckCells(HelpPriority helpPriority)
{
    if (m_targets.empty())
        m_targets = FindTargets(helpPriority);
    if (m_targets.empty())
        return false;

    // Copied out before the erase destroys the entry. Targets last over several calls, so their
    // tiles are looked up afresh.
    const auto [fromPos, toPos] = m_targets.front();
    m_targets.erase(m_targets.begin());
    BlockView *const from = m_board.GetMergeBlockView(fromPos), *const to = m_board.GetMergeBlockView(toPos);
    if (from && to)
        PlayDragFinger(*from, *to);
    else if (from && !toPos.IsAvailable())
        FingerManager::Instance->PlayDoubleClickFinger(m_board.GetGridPos(fromPos), BeginHint());
    // True even if a tile was missing and no hint began; the next call then goes on to the next
    // target.
    return true;
}

bool HintLadder::CheckUITaskGift()
{
    const Ref<UIMergeTop> orders = UIMergeTop::Existing();
    if (!m_board.HasEmptyPos() || m_board.GetRewardItemCount() <= 0 || !orders || !orders->RewardBtnShowed())
        return false;
    PlayButtonFinger(orders->GetGiftBtnPos());
    return true;
}

bool HintLadder::CheckFinishTask()
{
    const Ref<UIMergeTop> orders = UIMergeTop::Existing();
    if (!orders)
        return false;
    for (const UIMergeTop::Cell& order : orders->TaskItems()) {
        if (order->IsFinished() && order->FinishButton()->IsActiveInTree() &&
            orders->IsInView(*order->FinishButton())) {
            PlayButtonFinger(order->FinishButton()->WorldPosition());
            return true;
        }
    }
    return false;
}

// ---- Pointing

Completion HintLadder::BeginHint()
{
    // Set at once, so the returned completion has to reach an animation, or no further hint would
    // start until StopNudge.
    m_playingHelp = true;
    return {this, [this] {
                m_playingHelp = false;
                ResetHelpTime();
                FingerManager::Instance->HideAllFinger(); // or it would stay, pointing at what may be gone
            }};
}

void HintLadder::PlayButtonFinger(Vec3 inInterface)
{
    // The button is seen by the interface camera, but the finger is placed in the game camera's
    // space.
    const Vec3 overBoard = GlobalVars::cameraUI->ToOther(inInterface, *GlobalVars::cameraGame);
    FingerManager::Instance->PlayClickFinger(overBoard, BeginHint());
}

void HintLadder::PlayDragFinger(BlockView& from, BlockView& to)
{
    const Vec3 start = m_board.GetGridPos(from.Cell()), end = m_board.GetGridPos(to.Cell());
    // For cells 100 apart in x this gives (20, 0). The cells must differ, as their distance is the
    // divisor.
    const Vec3 nudge = (end - start) * (NudgeWay / (end - start).Length());
    Completion onComplete = BeginHint();
    // The completion goes to one animation only: the finger for beginners, which leaves an empty
    // one for the tile, otherwise the first tile's lean.
    if (IsBeginner())
        FingerManager::Instance->PlayFingerDrag(start, end, std::exchange(onComplete, {}));

    GameAudioManager::PlaySound("sound_mergetip");
    m_nudged = {from, to};
    from.PlayHelp(nudge, std::move(onComplete));
    to.PlayHelp(-nudge, {});
}

} // namespace fernhill
