#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Tweens.h"
#include "game/story/runtime/ScriptAction.h"
#include "game/story/runtime/ScriptPlan.h"

namespace fernhill {

// Runs a state machine of actions, on game time while it and its node are active. The start state is entered at its
// first step, never inside the call that creates it. Transitions are taken only inside its own step.
class Script final : public Component, private Mover {
public:
    ScriptVariables& Variables() { return m_variables; }
    const ScriptPlan& Plan() const { return *m_plan; }
    std::string_view StateName() const; // empty before its first step

    // Does nothing when the state has no transition for it, or has accepted another event already.
    void SendEvent(std::string_view event);

private:
    COMPONENT(Script, Component, FIELD(m_plan, "plan"))

    void OnFieldsRead() override;
    void OnEnable() override;
    void OnDestroy() override;
    bool Move(float seconds) override;

    void Enter(const ScriptPlan::State& state);
    void Leave();
    void UpdateActions(float seconds);
    const ScriptPlan::State* NextState() const;
    const ScriptPlan::State* Target(std::string_view event) const;
    bool AreAllFinished() const;
    template <class Work>
    void RunAction(size_t index, Work&& work);

    std::shared_ptr<const ScriptPlan> m_plan;
    ScriptVariables m_variables;
    const ScriptPlan::State* m_state = nullptr;
    const ScriptPlan::State* m_accepted = nullptr;        // where the first accepted event leads
    std::vector<std::unique_ptr<ScriptAction>> m_actions; // those of the state that have been entered
    int m_enteredFrame = 0;
    bool m_isOver = false;
};

} // namespace fernhill
