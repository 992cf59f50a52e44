/*
 * Keeps the action types by name and builds an action from its scripted JSON. Create finds the
 * factory, then reads each member into the field that the type's Description gives for it, while
 * the scope resolves variable names. Script sets m_script only after Create returns, so GetOwner
 * and SendEvent work in the hooks but not in a constructor.
 */
#include "game/story/runtime/ScriptAction.h"

#include "game/story/runtime/Script.h"

namespace fernhill {

namespace {

struct ActionType {
    ScriptActions::Make make;
    const Description* fields; // none when it has none
};

std::map<std::string, ActionType, std::less<>>& Types()
{
    // Made on the first call, so registration doesn't depend on the order in which static objects
    // are initialized.
    static std::map<std::string, ActionType, std::less<>> types;
    return types;
}

class CallFunction final : public InstantAction {
public:
    explicit CallFunction(void (*function)()) : m_function(function) {}

private:
    void Run() override { m_function(); }

    void (*m_function)();
};

} // namespace

Node& ScriptAction::GetOwner() const
{
    return m_script->GetNode();
}

void ScriptAction::SendEvent(std::string_view event)
{
    m_script->SendEvent(event);
}

Completion ScriptAction::Finisher()
{
    return {*this, [this] { Finish(); }};
}

void ScriptActions::Register(std::string name, Make make, const Description* fields)
{
    Types().insert_or_assign(std::move(name), ActionType{std::move(make), fields});
}

void RegisterAction(std::string name, void (*run)())
{
    RegisterAction<CallFunction>(std::move(name), run);
}

std::unique_ptr<ScriptAction> ScriptActions::Create(const Value& scripted, VariableScope& scope)
{
    const std::string name = scripted["action"].AsText();
    const auto type = Types().find(name);
    if (type == Types().end())
        throw GameError("there is no action '" + name + "'");

    std::unique_ptr<ScriptAction> action = type->second.make();
    action->m_name = name;
    for (const auto& [member, value] : scripted.Members()) {
        // These name the type and the place in the script's source, and aren't fields.
        if (member == "action" || member == "at")
            continue;
        const Field* const field = type->second.fields ? type->second.fields->Find(member) : nullptr;
        if (!field)
            throw GameError(name + " has no field '" + member + "'");
        // The cast gives the start of the complete object, the type whose fields were described,
        // and not just of its ScriptAction part.
        if (!ReadValue(value, *field->kind, field->In(dynamic_cast<void*>(action.get())), &scope))
            throw GameError(name + "'s '" + member + "' can't be " + value.ToJson());
    }
    return action;
}

} // namespace fernhill
