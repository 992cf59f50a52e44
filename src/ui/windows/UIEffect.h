#pragma once

#include "engine/scene/Animator.h"
#include "framework/Engine.h"

namespace fernhill {

class UIBase;

// Moves a window in and out through the triggers of the animator on its node.
class UIEffect final : public Component {
public:
    static constexpr char defaultMoveInTrigger[] = "move_in", defaultMoveOutTrigger[] = "move_out";

    UIEffect() : Component(Updates) {}

    void Init(Callback<> onShown, Ref<UIBase> ui); // the move-in plays in the next frame and enables its buttons
    void Close(Callback<> onClosed);               // before the move-in has started, it only cancels that
    void PlayAnimByTrigger(std::string_view trigger);
    void SetFinishStep1(Callback<> action) { m_FinishStep1Action = std::move(action); }

    // --- Called by the states of the animator
    void OnShowEffectPlayOver() { m_showEffectEndAction(); }
    void OnHideEffectPlayOver();
    void OnFinishStep1() { m_FinishStep1Action(); }

    std::string moveInTrigger = defaultMoveInTrigger, moveOutTrigger = defaultMoveOutTrigger;

private:
    COMPONENT(UIEffect, Component, moveInTrigger, moveOutTrigger, FIELD(m_controlledChild, "ControlledChild"))
    void OnCreate() override { ResetAnimChildPos(); }
    void OnUpdate() override;
    void ResetAnimChildPos();

    std::vector<Ref<Node>> m_controlledChild; // parked off screen until the animation brings them in
    Callback<> m_showEffectEndAction, m_closeEffectEndAction, m_FinishStep1Action;
    Ref<UIBase> m_ui;
    bool m_moveIn = false;
};

class UIStateMachineShow final : public AnimatorBehaviour {
    void OnExit(Animator& animator, const AnimatorState&, int) const override;
};
RECORD(UIStateMachineShow)

class UIStateMachineClose final : public AnimatorBehaviour {
    void OnEnter(Animator& animator, const AnimatorState&, int) const override;
};
RECORD(UIStateMachineClose)

class UIStateMachineFinishStep1 final : public AnimatorBehaviour {
    void OnEnter(Animator& animator, const AnimatorState&, int) const override;
};
RECORD(UIStateMachineFinishStep1)

} // namespace fernhill
