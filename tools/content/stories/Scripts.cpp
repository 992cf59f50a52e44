#include "content/stories/Scripts.h"

namespace fernhill::content {

using engine::Value;

namespace {

Value Template(const std::string& name, Value variables, Value states)
{
    Value script = Value::Object();
    script.Set("type", "Script");
    Value& plan = script.Set("plan", Value::Object());
    plan.Set("variables", std::move(variables));
    plan.Set("states", std::move(states));

    Value tree = Value::Object();
    tree.Set("name", name);
    tree.Set("components", Value::List({std::move(script)}));
    return tree;
}

Value WrittenState(const Member& written, const Source& allStates, Names& names)
{
    Value state = Value::Object();
    state.Set("name", written.name);
    written.value.Allow({"do", "on"});

    Value actions = Value::List();
    for (const Source& line : written.value["do"].items) {
        for (const Member& action : line.Named())
            actions.Add(WrittenAction(action, names));
    }
    state.Set("actions", std::move(actions));

    for (const auto& [event, target] : written.value["on"].members) {
        if (!allStates.Find(target.text))
            target.Fail("there is no state '" + target.text + "'");
    }
    state.Set("on", written.value["on"].ToValue());
    return state;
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

void LinearScript::Then(Actions together)
{
    if (!together.empty())
        m_states.push_back(std::move(together));
}

Value LinearScript::ToTemplate(const std::string& name) const
{
    Value states = Value::List();
    for (size_t i = 0; i < m_states.size(); ++i) {
        Value& state = states.Add(Value::Object());
        state.Set("name", std::to_string(i + 1));
        state.Set("actions", Value::List(m_states[i]));
        if (i + 1 < m_states.size())
            state.Set("on", Value::Object()).Set("finished", std::to_string(i + 2));
    }
    return Template(name, m_variables, std::move(states));
}

Value StateMachineTemplate(const std::string& name, const Source& script, Names& names)
{
    script.Allow({"variables", "states"});
    const Source& written = script.Need("states");
    Value states = Value::List();
    for (const Member& state : written.members)
        states.Add(WrittenState(state, written, names));
    return Template(name, script["variables"].ToValue(), std::move(states));
}

} // namespace fernhill::content
