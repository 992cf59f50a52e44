/*
 * Changes a parameter of an animator at the moment one of its states is entered or left. The base
 * class receives both callbacks, lets through the one that `state` selects and calls Act, which
 * each final class implements with a single Animator call on `varName`. The callbacks are const
 * and work from the authored fields alone, so nothing is remembered between them.
 */
#pragma once

#include "engine/scene/Animator.h"
#include "framework/Engine.h"

namespace fernhill {

// Lets an authored animation drive its own parameters: when a state of its plan is entered or left, one is changed.
class StateMachineVarBase : public AnimatorBehaviour {
public:
    enum class State { OnStateEnter, OnStateExit };

    State state = State::OnStateEnter;
    std::string varName;

private:
    virtual void Act(Animator& animator) const = 0;

    void OnEnter(Animator& animator, const AnimatorState&, int) const override { ActAt(State::OnStateEnter, animator); }
    void OnExit(Animator& animator, const AnimatorState&, int) const override { ActAt(State::OnStateExit, animator); }
    // With `state` at OnStateExit, entering arrives here as OnStateEnter and does nothing; the
    // parameter changes only when the state is left.
    void ActAt(State now, Animator& animator) const
    {
        if (state == now)
            Act(animator);
    }
};

class StateMachineSetBool final : public StateMachineVarBase {
public:
    bool var = false;

private:
    void Act(Animator& animator) const override { animator.SetBool(varName, var); }
};
RECORD(StateMachineSetBool, state, varName, var)

class StateMachineSetInt final : public StateMachineVarBase {
public:
    int var = 0;

private:
    void Act(Animator& animator) const override { animator.SetInt(varName, var); }
};
RECORD(StateMachineSetInt, state, varName, var)

class StateMachineSetTrigger final : public StateMachineVarBase {
    void Act(Animator& animator) const override { animator.SetTrigger(varName); }
};
RECORD(StateMachineSetTrigger, state, varName)

class StateMachineResetTrigger final : public StateMachineVarBase {
    void Act(Animator& animator) const override { animator.ResetTrigger(varName); }
};
RECORD(StateMachineResetTrigger, state, varName)

} // namespace fernhill
