/*
 * Follows one finger from press to release and asks MireoLogic for the move, either by heap
 * position or by side stack. The two flags keep the press and the grown look apart, so that a
 * refused or abandoned tap shrinks the tile once and a disabled tile forgets both.
 */
#include "game/tile_match/screen/ClickHandler.h"

#include "framework/platform/GameAudioManager.h"
#include "framework/states/StateUI.h"
#include "framework/time/Timer.h"
#include "game/core/device/DeviceServices.h"
#include "game/hud/counters/UIResPanel.h"
#include "game/tile_match/rules/MireoLogic.h"
#include "game/tile_match/screen/windows/UINoTileCoin.h"
#include "ui/animation/UIAgileObject.h"

namespace fernhill {

void ClickHandler::SetPosition(TilePosition position)
{
    pos = position;
    // A stack index left from an earlier use would win over the position in OnClickBlock.
    m_passStack.reset();
}

void ClickHandler::SetPassStack(int index)
{
    m_passStack = index;
}

bool ClickHandler::OnPress(const Finger&)
{
    m_isPressed = true;
    if (MireoLogic::Instance && MireoLogic::Instance->IsPlaying())
        OnFingerOnBlock();
    return true;
}

void ClickHandler::OnRelease(const Finger& finger)
{
    // A release without a press of its own does nothing, which covers a tile that was disabled in
    // between.
    if (!std::exchange(m_isPressed, false))
        return;
    // The canvas is asked again at the finger's last position, because the release may come after
    // the finger has left the tile.
    const bool isOver = Canvas::At(GetNode().GetWorld(), finger.position).Get() == &GetNode();
    if (isOver && finger.phase == Finger::Phase::Ended && MireoLogic::Instance)
        OnClickBlock();
    else
        OnFingerOutBlock();
}

// Resets the press: a booster may remove a pressed tile, and the pool may reuse it before the finger is lifted.
void ClickHandler::OnDisable()
{
    m_isPressed = m_isGrown = false;
}

void ClickHandler::OnClickBlock()
{
    constexpr float RefusalTime = 0.2f;
    MireoLogic& logic = *MireoLogic::Instance;
    switch (m_passStack ? logic.TapPassBlock(*m_passStack) : logic.Tap(pos)) {
    case MireoLogic::TapResult::Taken:
        GameVibrationManager::Haptic();
        GameAudioManager::PlaySound("sound_clicktile");
        return Windows().Get<UIResPanel>()->PlayUseTileCoin(TileMatchConfig::Instance->clickCost);
    case MireoLogic::TapResult::NoCoins:
        Windows().Pop<UINoTileCoin>();
        // The tile stays grown for a moment behind the window before it shrinks; the other refusal
        // shrinks it at once.
        return Timer::AddDelayFunc(RefusalTime, {this, &ClickHandler::OnFingerOutBlock});
    case MireoLogic::TapResult::Ignored: return OnFingerOutBlock();
    }
}

void ClickHandler::OnFingerOnBlock()
{
    m_isGrown = true;
    GetNode().SetAsLastSibling(); // above its neighbours
    Play("BlockBigger");
}

void ClickHandler::OnFingerOutBlock()
{
    if (std::exchange(m_isGrown, false))
        Play("BlockSmaller");
}

void ClickHandler::Play(std::string_view motion) const
{
    GetNode().Find("Ani")->Get<UIAgileObject>()->EnableRepeat().Play(motion);
}

} // namespace fernhill
