/*
 * Reads script JSON into a ScriptPlan, logging mistakes and leaving out what can't be used.
 * Variables are declared first, because ReadState tries each action against them. Check creates
 * the actions a second time to run their own checks. ScriptPlanKind connects this to record
 * fields, whose copies share one constant plan.
 */
#include "game/story/runtime/ScriptPlan.h"

#include "game/story/runtime/ScriptAction.h"

namespace fernhill {

namespace {

using SharedPlan = std::shared_ptr<const ScriptPlan>;

void Refuse(const Value& part, const std::string& what)
{
    Log::Error("Script", part["at"].AsText() + what);
}

bool IsSound(const Value& action, ScriptVariables& variables)
{
    VariableScope scope(variables);
    try {
        // The new action is dropped at once; what counts is whether this throws and which names
        // the scope collects.
        ScriptActions::Create(action, scope);
    } catch (const GameError& error) {
        Refuse(action, error.what());
        return false;
    }
    // This alone doesn't reject the action: a field without its variable falls back to its
    // literal.
    for (const std::string& name : scope.undeclared)
        Refuse(action, "there is no variable '" + name + "'");
    return true;
}

ScriptPlan::State ReadState(const Value& json, const std::vector<Value>& allStates, ScriptVariables& variables)
{
    ScriptPlan::State state{.name = json["name"].AsText()};
    for (const Value& action : json["actions"].Items()) {
        if (IsSound(action, variables))
            state.actions.push_back(action);
    }
    for (const auto& [event, name] : json["on"].Members()) {
        // The index also fits plan.states, since Read adds one state per item, even one left
        // without actions. If two states share a name, the first is found.
        const auto target = std::ranges::find(allStates, name, [](const Value& other) { return other["name"]; });
        if (target == allStates.end())
            Refuse(json, "there is no state '" + name.AsText() + "'");
        else
            state.transitions[event] = size_t(target - allStates.begin());
    }
    return state;
}

} // namespace

ScriptPlan ScriptPlan::Read(const Value& json)
{
    ScriptPlan plan;
    for (const auto& [name, first] : json["variables"].Members()) {
        if (auto value = ReadScriptValue(first))
            plan.variables.Declare(name, std::move(*value));
        else
            Refuse(json, "the variable '" + name + "' can't be " + first.ToJson());
    }
    const std::vector<Value>& states = json["states"].Items();
    for (const Value& state : states)
        plan.states.push_back(ReadState(state, states, plan.variables));
    return plan;
}

void ScriptPlan::Check() const
{
    // The scope needs variables that can be changed, so the trial runs on a copy.
    ScriptVariables locals = variables;
    VariableScope scope(locals);
    for (const State& state : states) {
        for (const Value& action : state.actions) {
            try {
                ScriptActions::Create(action, scope)->Check();
            } catch (const std::exception& error) {
                Refuse(action, error.what());
            }
        }
    }
}

bool ScriptPlanKind::Read(const Value& json, void* plan, RecordContext*) const
{
    // Script::Move enters states.front() without asking, so a plan must have a state.
    if (json["states"].Items().empty())
        return false;
    *static_cast<SharedPlan*>(plan) = std::make_shared<ScriptPlan>(ScriptPlan::Read(json));
    return true;
}

void ScriptPlanKind::Copy(void* to, const void* from, RecordContext*) const
{
    *static_cast<SharedPlan*>(to) = *static_cast<const SharedPlan*>(from);
}

} // namespace fernhill
