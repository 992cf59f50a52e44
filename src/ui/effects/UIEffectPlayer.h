#pragma once

#include "engine/base/calls/Completion.h"
#include "engine/scene/Component.h"
#include "framework/Engine.h"

namespace fernhill {

enum class EffectState : int32_t { Showing, ShowOver, HideOver, Delay, Idle, Hiding };

// Base of a part with its own show and hide effect and an optional delay. Its owner calls DoUpdate every frame.
class UIEffectPlayer : public Component {
public:
    void ShowEffect(Completion finishedFunc = {});
    virtual void HideEffect(Completion finishedFunc = {});
    void SetShowOver() { m_state = EffectState::ShowOver; }
    void SetHideOver() { m_state = EffectState::HideOver; }

    bool IsDelaying() const { return m_state == EffectState::Delay; }
    bool IsShowOver() const { return IsOver(EffectState::ShowOver); } // also while it can't be seen
    bool IsHideOver() const { return IsOver(EffectState::HideOver); }
    bool IsIdle() const { return m_state == EffectState::Idle; }

    virtual bool IsPlaying() const { return false; }
    virtual void CreateEffect() { m_bCreated = true; }
    virtual void ResetToBeginning() {}
    virtual void SetResetWhenShow() {}
    virtual void DoShowEffect() {}
    virtual void DoHideEffect() {}
    virtual void DoIdleEffect() {}
    virtual void DoUpdate();

    float Delay = 0;               // seconds before the show
    bool IsShownWhenDelay = false; // shows its first frame during the delay
    float StateTimeOut = 1;
    bool PlayWhileShowWindow = true, PlayWhileHideWindow = true;

protected:
    bool m_bCreated = false;

private:
    COMPONENT(UIEffectPlayer, Component, FIELD(Delay, "delay"), FIELD(IsShownWhenDelay, "shownWhileWaiting"),
              FIELD(StateTimeOut, "timeOut"), FIELD(PlayWhileShowWindow, "playWhileShowWindow"),
              FIELD(PlayWhileHideWindow, "playWhileHideWindow"))
    void Enter(EffectState state);
    bool IsOver(EffectState state) const;

    EffectState m_state = EffectState::Showing;
    double m_delayStartTime = 0, m_curStateStartTime = 0; // real time, game time
    Completion m_showOverCallback, m_hideOverCallback;
};

} // namespace fernhill
