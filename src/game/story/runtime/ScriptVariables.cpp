/*
 * Converts JSON to the typed values of script variables and finds variables by name. The JSON kind
 * decides the type, except that a list can be one position or several. Declare adds or replaces a
 * variable, while Set goes through Find and changes only one that exists.
 */
#include "game/story/runtime/ScriptVariables.h"

namespace fernhill {

namespace {

std::optional<Vec3> ReadPosition(const Value& json)
{
    const std::vector<Value>& numbers = json.Items();
    if (numbers.size() < 2 || numbers.size() > 3 || !std::ranges::all_of(numbers, &Value::IsNumber))
        return std::nullopt;
    return Vec3{json[0].AsFloat(), json[1].AsFloat(), json[2].AsFloat()};
}

std::optional<ScriptValue> ReadPositions(const Value& json)
{
    // [1, 2] is one position and [[1, 2], [3, 4]] is two. An empty list has too few numbers for a
    // position, so it becomes an empty list of positions.
    if (const auto single = ReadPosition(json))
        return *single;
    std::vector<Vec3> positions;
    for (const Value& item : json.Items()) {
        const auto position = ReadPosition(item);
        if (!position)
            return std::nullopt;
        positions.push_back(*position);
    }
    return positions;
}

} // namespace

std::optional<ScriptValue> ReadScriptValue(const Value& json)
{
    switch (json.GetKind()) {
    case Value::Kind::None: return Ref<Node>();
    case Value::Kind::Bool: return json.AsBool();
    // Stays an int here; Var<float> converts it when it is read.
    case Value::Kind::Int: return json.AsInt();
    case Value::Kind::Float: return json.AsFloat();
    case Value::Kind::Text: return json.AsText();
    case Value::Kind::List: return ReadPositions(json);
    case Value::Kind::Object: break;
    }
    return std::nullopt;
}

ScriptVariables& ScriptVariables::Global()
{
    static ScriptVariables global = [] {
        ScriptVariables variables;
        variables.Declare("storyStart", false);
        for (const char* name : {"MapRoot", "LoginFsm", "CurrentIdle"})
            variables.Declare(name, Ref<Node>());
        return variables;
    }();
    return global;
}

ScriptValue* ScriptVariables::Find(std::string_view name)
{
    const auto found = m_values.find(name);
    // Map entries don't move when others are added, so action fields can keep this pointer as long
    // as the variables live.
    return found == m_values.end() ? nullptr : &found->second;
}

bool ScriptVariables::Set(std::string_view name, ScriptValue value)
{
    ScriptValue* const variable = Find(name);
    if (variable)
        *variable = std::move(value);
    return variable;
}

} // namespace fernhill
