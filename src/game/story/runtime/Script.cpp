/*
 * Advances a state machine once per Move: the first step enters the start state, later ones update
 * the current state's actions, and a loop then follows transitions until a state has to wait.
 * SendEvent only notes a target in m_accepted, and NextState picks it up inside the step, so the
 * action list isn't cleared while one of its hooks is running. Leave expires the actions and calls
 * OnExit, and the next Enter clears them and builds new ones.
 */
#include "game/story/runtime/Script.h"

namespace fernhill {

namespace {
constexpr int MaxStatesPerFrame = 200;
}

std::string_view Script::StateName() const
{
    return m_state ? std::string_view(m_state->name) : std::string_view();
}

void Script::SendEvent(std::string_view event)
{
    if (!m_accepted)
        m_accepted = Target(event);
}

void Script::OnFieldsRead()
{
    // A copy for this script alone, so setting a variable doesn't change the first values in the
    // shared plan.
    if (m_plan)
        m_variables = m_plan->variables;
}

void Script::OnEnable()
{
    if (m_plan)
        GetWorld().Motion().Join(*this, *this);
}

// May come from inside an action, so the actions' memory stays until this component's own is freed.
void Script::OnDestroy()
{
    // Set before Leave, so that a loop in Enter or UpdateActions stops after the action whose hook
    // destroyed the script.
    m_isOver = true;
    Leave();
}

bool Script::Move(float seconds)
{
    if (!IsActiveAndEnabled())
        return false;
    if (!m_state)
        Enter(m_plan->states.front());
    else if (m_enteredFrame != GetWorld().Time().FrameCount())
        UpdateActions(seconds);

    for (int entered = 0; const ScriptPlan::State* next = NextState(); ++entered) {
        // After 200 changes in one step the next is only logged. The check stands before Leave, so
        // the state stays entered and the next step tries again.
        if (entered == MaxStatesPerFrame) {
            Log::Error("Script", Format("{0} loops without waiting in state {1}", GetNode().Name(), m_state->name));
            break;
        }
        Leave();
        Enter(*next);
    }
    return true;
}

template <class Work>
void Script::RunAction(size_t index, Work&& work)
{
    ScriptAction& action = *m_actions[index];
    try {
        work(action);
    } catch (const std::exception& error) {
        Log::Error("Script", Format("{0}, state {1}, {2}: {3}", GetNode().Name(), m_state->name,
                                    m_state->actions[index]["action"].AsText(), error.what()));
        action.Finish();
    }
}

void Script::Enter(const ScriptPlan::State& state)
{
    if (m_isOver)
        return;
    m_actions.clear();
    m_state = &state;
    m_accepted = nullptr;
    m_enteredFrame = GetWorld().Time().FrameCount();
    VariableScope scope(m_variables);
    for (size_t i = 0; i < state.actions.size() && !m_isOver; ++i) {
        // Stored before OnEnter runs, so that a Leave caused by that call still reaches this
        // action.
        m_actions.push_back(ScriptActions::Create(state.actions[i], scope));
        m_actions.back()->m_script = this;
        RunAction(i, [](ScriptAction& action) { action.OnEnter(); });
    }
}

void Script::Leave()
{
    for (size_t i = 0; i < m_actions.size(); ++i) {
        // Skips what has expired already, so OnExit isn't repeated when an OnExit destroys the
        // script and Leave runs inside itself.
        if (!Life(m_actions[i].get()).Alive())
            continue;
        m_actions[i]->Expire();
        RunAction(i, [](ScriptAction& action) { action.OnExit(); });
    }
}

void Script::UpdateActions(float seconds)
{
    for (size_t i = 0; i < m_actions.size() && !m_accepted && !m_isOver; ++i) {
        if (!m_actions[i]->IsFinished())
            RunAction(i, [seconds](ScriptAction& action) { action.OnUpdate(seconds); });
    }
}

const ScriptPlan::State* Script::NextState() const
{
    if (m_isOver || !IsActiveAndEnabled())
        return nullptr;
    if (m_accepted)
        return m_accepted;
    return AreAllFinished() ? Target(ScriptPlan::Finished) : nullptr;
}

const ScriptPlan::State* Script::Target(std::string_view event) const
{
    if (!m_state)
        return nullptr;
    const auto transition = m_state->transitions.find(event);
    return transition == m_state->transitions.end() ? nullptr : &m_plan->states[transition->second];
}

bool Script::AreAllFinished() const
{
    // True for a state without actions, which therefore passes on at once if it has a transition
    // for "finished".
    return std::ranges::all_of(m_actions, &ScriptAction::IsFinished);
}

} // namespace fernhill
