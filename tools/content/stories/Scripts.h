#pragma once

#include "content/Names.h"

#include <optional>

namespace fernhill::content {

// One action of a script as the game reads it. `at` is where the content check points when the game refuses it.
engine::Value Action(const Source& at, std::string_view name, std::initializer_list<engine::Value::Member> fields = {});

// An action as it is written, "Wait: {time: 1}". Its fields are checked by the rules of names.yaml.
engine::Value WrittenAction(const Member& written, Names& names);

// The role that an action makes walk; none for any other action.
std::optional<std::string> WalkerOf(const engine::Value& action);

// Builds a script state by state; the first one is the start.
class StateList {
public:
    // `on` leads from events to states. Refuses what can't run together: two walks of one role.
    void Add(const std::string& name, const std::vector<engine::Value>& actions,
             const std::vector<engine::Value::Member>& on = {});

    // Refuses a script that opens the dialogue box more often than it closes it.
    engine::Value ToTemplate(const std::string& name, engine::Value variables = engine::Value::Object()) const;

private:
    engine::Value m_states = engine::Value::List();
};

// Builds a script whose states follow each other.
class LinearScript {
public:
    using Actions = std::vector<engine::Value>;
    using Steps = std::vector<Actions>;

    void Then(Actions together); // the next state; it ends when all its actions have finished
    void Declare(std::string_view variable, engine::Value first) { m_variables.Set(variable, std::move(first)); }

    engine::Value ToTemplate(const std::string& name) const;

private:
    engine::Value m_variables = engine::Value::Object();
    Steps m_states;
};

// The template of a script that is written state by state, with `variables` and `states`.
engine::Value StateMachineTemplate(const std::string& name, const Source& script, Names& names);

} // namespace fernhill::content
