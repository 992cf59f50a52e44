#pragma once

#include "engine/base/records/Json.h"
#include "engine/base/values/Math.h"
#include "engine/scene/Node.h"
#include "framework/Engine.h"

#include <map>
#include <variant>

namespace fernhill {

// What a script variable holds: a flag, a number, a text, a position, positions or an object.
using ScriptValue = std::variant<bool, int, float, std::string, Vec3, std::vector<Vec3>, Ref<Node>>;

// As scripts write one: true, 3, 0.5, "text", [x, y], [[x, y], ...]; null is an object variable that holds nothing.
std::optional<ScriptValue> ReadScriptValue(const Value& json);

// The named variables of one script, or those that all scripts share.
class ScriptVariables {
public:
    // "storyStart", "MapRoot", "LoginFsm", "CurrentIdle"; rooms declare further ones in their Install.
    static ScriptVariables& Global();

    void Declare(std::string name, ScriptValue value) { m_values.insert_or_assign(std::move(name), std::move(value)); }
    ScriptValue* Find(std::string_view name); // none when undeclared

    // False, and nothing changes, when there is no such variable.
    bool Set(std::string_view name, ScriptValue value);

    // T() when the variable is undeclared or holds another kind.
    template <class T>
    T Get(std::string_view name)
    {
        const T* value = std::get_if<T>(Find(name));
        return value ? *value : T();
    }

private:
    std::map<std::string, ScriptValue, std::less<>> m_values;
};

} // namespace fernhill
