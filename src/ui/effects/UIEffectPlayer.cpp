/*
 * Runs a part's show and hide effects as a state machine. A show goes from Delay, if there is one,
 * through Showing and ShowOver to Idle; a hide goes from Hiding to HideOver. Derived classes
 * supply the effects and IsPlaying, while DoUpdate makes the transitions and runs the completions.
 */
#include "ui/effects/UIEffectPlayer.h"

#include "engine/scene/World.h"
#include "framework/time/Timer.h"

namespace fernhill {

void UIEffectPlayer::Enter(EffectState state)
{
    m_state = state;
    m_curStateStartTime = Timer::s_currentTime;
}

bool UIEffectPlayer::IsOver(EffectState state) const
{
    // A hidden node can't play anything, so it counts as over, except in a delay, when being
    // hidden is normal.
    return m_state == state || (!GetNode().IsActiveInTree() && !IsDelaying());
}

void UIEffectPlayer::ShowEffect(Completion finishedFunc)
{
    m_hideOverCallback = {}; // that end won't come any more
    m_showOverCallback = std::move(finishedFunc);
    if (Delay <= 0) {
        Enter(EffectState::Showing);
        return DoShowEffect();
    }
    Enter(EffectState::Delay);
    m_delayStartTime = GetWorld().Time().RealTime();
    // The node may be inactive for the whole delay, so the owner must go on calling DoUpdate for
    // the show to begin.
    GetNode().SetActive(IsShownWhenDelay);
    if (IsShownWhenDelay)
        ResetToBeginning();
}

void UIEffectPlayer::HideEffect(Completion finishedFunc)
{
    m_showOverCallback = {};
    Enter(EffectState::Hiding);
    DoHideEffect();
    m_hideOverCallback = std::move(finishedFunc);
}

void UIEffectPlayer::DoUpdate()
{
    if (m_state == EffectState::Delay && GetWorld().Time().RealTime() - m_delayStartTime > Delay) {
        Enter(EffectState::Showing);
        GetNode().SetActive(true);
        if (GetNode().IsActiveInTree())
            DoShowEffect();
    }

    const bool isSeen = GetNode().IsActiveInTree(); // else a show waits, and a hide is over
    if (isSeen && m_state == EffectState::Showing && !IsPlaying()) {
        // Set before the completion runs, which may itself start a hide or another show.
        m_state = EffectState::ShowOver;
        std::exchange(m_showOverCallback, {})();
    } else if (isSeen && m_state == EffectState::ShowOver) {
        m_showOverCallback = {}; // somebody has called SetShowOver
        Enter(EffectState::Idle);
        DoIdleEffect();
    }
    // The end is noted in one update and the completion runs in the next.
    if (m_state == EffectState::Hiding && !(isSeen && IsPlaying()))
        m_state = EffectState::HideOver;
    else if (m_state == EffectState::HideOver)
        std::exchange(m_hideOverCallback, {})();
}

} // namespace fernhill
