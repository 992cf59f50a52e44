/*
 * Binds action fields to variables while they are read. For "$done" the scope looks up "done", and
 * the field keeps a pointer, so Current and Store reach the live variable; other JSON is kept as a
 * literal.
 */
#include "game/story/runtime/Var.h"

namespace fernhill {

ScriptValue* VariableScope::Find(std::string_view name)
{
    for (ScriptVariables* variables : {&m_locals, &ScriptVariables::Global()}) {
        if (ScriptValue* const variable = variables->Find(name))
            return variable;
    }
    undeclared.emplace_back(name);
    return nullptr;
}

void AnyVar::Store(ScriptValue value)
{
    if (m_variable)
        *m_variable = std::move(value);
}

bool AnyVar::Read(const Value& json, RecordContext* context)
{
    if (const std::string* text = json.TextOrNull(); text && text->starts_with('$')) {
        m_name = text->substr(1);
        // Read without such a scope, the field keeps its name but counts as undeclared.
        if (auto* scope = dynamic_cast<VariableScope*>(context))
            m_variable = scope->Find(m_name);
    } else if (auto literal = ReadScriptValue(json)) {
        m_literal = std::move(*literal);
    } else {
        return false;
    }
    m_isAssigned = true;
    return true;
}

} // namespace fernhill
