/*
 * Moves a window in and out by animator triggers and reports when each motion is over. Init arms
 * the move-in, the next OnUpdate fires it, and Close fires the move-out; the animator's state
 * behaviours then call back through Tell, which leads to the stored callbacks. m_moveIn links
 * these steps: while it is false, a move-in is still waiting.
 */
#include "ui/windows/UIEffect.h"

#include "ui/windows/UIBase.h"

namespace fernhill {

namespace {

constexpr float ParkedY = 2001;

void Tell(const Animator& animator, void (UIEffect::*event)())
{
    if (const Ref<UIEffect> effect = animator.GetNode().Get<UIEffect>())
        (*effect.*event)();
}

} // namespace

void UIEffect::Init(Callback<> onShown, Ref<UIBase> ui)
{
    ResetAnimChildPos();
    m_showEffectEndAction = std::move(onShown);
    m_ui = ui;
    m_moveIn = false;
}

void UIEffect::OnUpdate()
{
    if (std::exchange(m_moveIn, true))
        return;
    // A move-out trigger that was set but not yet consumed could otherwise send the window out
    // again right after it came in.
    if (const Ref<Animator> animator = GetNode().Get<Animator>())
        animator->ResetTrigger(moveOutTrigger);
    PlayAnimByTrigger(moveInTrigger);
    if (m_ui)
        m_ui->SetButtonsEnable(true);
}

void UIEffect::Close(Callback<> onClosed)
{
    // If the move-in hasn't started, setting the flag keeps OnUpdate from firing it, and onClosed
    // is not called.
    if (!std::exchange(m_moveIn, true))
        return;
    m_closeEffectEndAction = std::move(onClosed);
    PlayAnimByTrigger(moveOutTrigger);
}

void UIEffect::PlayAnimByTrigger(std::string_view trigger)
{
    if (const Ref<Animator> animator = GetNode().Get<Animator>())
        animator->SetTrigger(trigger);
}

void UIEffect::OnHideEffectPlayOver()
{
    m_closeEffectEndAction();
    ResetAnimChildPos();
}

void UIEffect::ResetAnimChildPos()
{
    for (const Ref<Node>& child : m_controlledChild) {
        if (child)
            child->SetPosition({child->Position().x, ParkedY, child->Position().z});
    }
}

void UIStateMachineShow::OnExit(Animator& animator, const AnimatorState&, int) const
{
    // The show counts as over when the animator leaves this state, whereas the close is reported
    // on entering its state.
    Tell(animator, &UIEffect::OnShowEffectPlayOver);
}

void UIStateMachineClose::OnEnter(Animator& animator, const AnimatorState&, int) const
{
    Tell(animator, &UIEffect::OnHideEffectPlayOver);
}

void UIStateMachineFinishStep1::OnEnter(Animator& animator, const AnimatorState&, int) const
{
    Tell(animator, &UIEffect::OnFinishStep1);
}

} // namespace fernhill
