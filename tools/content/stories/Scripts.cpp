#include "content/stories/Scripts.h"

#include "engine/base/errors/GameError.h"
#include "engine/base/values/Text.h"

namespace fernhill::content {

using engine::Value;

namespace {

[[noreturn]] void Refuse(const Value& action, const std::string& what)
{
    throw engine::GameError(action["at"].AsText() + what);
}

// A second FsmDialogList would wait for ever, and a box that stays open covers the map.
void ExpectBoxesClosed(const Value& states)
{
    const Value* opened = nullptr;
    for (const Value& state : states.Items()) {
        for (const Value& action : state["actions"].Items()) {
            const std::string name = action["action"].AsText();
            if (name == "FsmDialogList" && opened)
                Refuse(action, "the dialogue box is still open");
            if (name == "FsmDialogList" || name == "FsmDialogClose")
                opened = name == "FsmDialogList" ? &action : nullptr;
        }
    }
    if (opened)
        Refuse(*opened, "nothing closes this dialogue box");
}

} // namespace

Value Action(const Source& at, std::string_view name, std::initializer_list<Value::Member> fields)
{
    Value action = Value::Object();
    action.Set("action", name);
    action.Set("at", at.Place());
    for (const auto& [field, value] : fields)
        action.Set(field, value);
    return action;
}

Value WrittenAction(const Member& written, Names& names)
{
    names.Read(written.name, written.value);
    Value action = Action(written.value, written.name);
    for (const auto& [field, value] : written.value.members)
        action.Set(field, value.ToValue());
    return action;
}

std::optional<std::string> WalkerOf(const Value& action)
{
    static const std::set<std::string> walks{"RoleMove", "CarMove", "BeeMove", "RoleMove2D", "RoleStepAside"};
    if (!walks.contains(action["action"].AsText()))
        return std::nullopt;
    return action.Has("role") ? action["role"].AsText() : engine::Replace(action["roleObject"].AsText(), "$", "");
}

void StateList::Add(const std::string& name, const std::vector<Value>& actions, const std::vector<Value::Member>& on)
{
    std::set<std::string> walkers;
    for (const Value& action : actions) {
        if (const auto walker = WalkerOf(action); walker && !walkers.insert(*walker).second)
            Refuse(action, "'" + *walker + "' walks twice at once");
    }
    Value& state = m_states.Add(Value::Object());
    state.Set("name", name);
    state.Set("actions", Value::List(actions));
    Value& transitions = state.Set("on", Value::Object());
    for (const auto& [event, target] : on)
        transitions.Set(event, target);
}

Value StateList::ToTemplate(const std::string& name, Value variables) const
{
    ExpectBoxesClosed(m_states);
    Value script = Value::Object();
    script.Set("type", "Script");
    Value& plan = script.Set("plan", Value::Object());
    plan.Set("variables", std::move(variables));
    plan.Set("states", m_states);

    Value tree = Value::Object();
    tree.Set("name", name);
    tree.Set("components", Value::List({std::move(script)}));
    return tree;
}

void LinearScript::Then(Actions together)
{
    if (!together.empty())
        m_states.push_back(std::move(together));
}

Value LinearScript::ToTemplate(const std::string& name) const
{
    StateList states;
    for (size_t i = 1; i <= m_states.size(); ++i) {
        std::vector<Value::Member> on;
        if (i < m_states.size())
            on.push_back({"finished", std::to_string(i + 1)});
        states.Add(std::to_string(i), m_states[i - 1], on);
    }
    return states.ToTemplate(name, m_variables);
}

Value StateMachineTemplate(const std::string& name, const Source& script, Names& names)
{
    script.Allow({"variables", "states"});
    const Source& allStates = script.Need("states");
    StateList states;
    for (const auto& [stateName, state] : allStates.members) {
        state.Allow({"do", "on"});
        std::vector<Value> actions;
        for (const Source& line : state["do"].items) {
            for (const Member& action : line.Named())
                actions.push_back(WrittenAction(action, names));
        }
        std::vector<Value::Member> on;
        for (const auto& [event, target] : state["on"].members) {
            if (!allStates.Find(target.text))
                target.Fail("there is no state '" + target.text + "'");
            on.push_back({event, target.text});
        }
        states.Add(stateName, actions, on);
    }
    return states.ToTemplate(name, script["variables"].ToValue());
}

} // namespace fernhill::content
