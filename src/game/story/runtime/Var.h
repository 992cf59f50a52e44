#pragma once

#include "engine/base/records/Record.h"
#include "game/story/runtime/ScriptVariables.h"

namespace fernhill {

// Where the fields of an action look for variables while they are read: the script's own first, then the global ones.
class VariableScope final : public RecordContext {
public:
    explicit VariableScope(ScriptVariables& locals) : m_locals(locals) {}

    ScriptValue* Find(std::string_view name);
    std::vector<std::string> undeclared; // names that were looked for in vain

private:
    ScriptVariables& m_locals;
};

// A field of an action that holds a literal, or refers to a variable when the script writes "$name".
class AnyVar {
public:
    AnyVar() = default;
    explicit AnyVar(ScriptValue byDefault) : m_literal(std::move(byDefault)) {}

    bool IsAssigned() const { return m_isAssigned; }   // the script gives this field
    const std::string& Name() const { return m_name; } // of its variable; empty for a literal
    bool IsDeclared() const { return m_variable; }     // there is a variable of that name

    const ScriptValue& Current() const { return m_variable ? *m_variable : m_literal; }
    void Store(ScriptValue value); // into its variable; does nothing without one

    bool Read(const Value& json, RecordContext* context);

private:
    ScriptValue m_literal;
    std::string m_name;
    ScriptValue* m_variable = nullptr;
    bool m_isAssigned = false;
};

// The same with a kind: one of ScriptValue's, or Vec2. A variable of another kind reads as T(); whole numbers serve as
// float.
//
//     Var<float> speed{1};        speed.Get()
//     Var<Ref<Node>> storeResult; storeResult.Set(copy)
template <class T>
class Var : public AnyVar {
public:
    using Stored = std::conditional_t<std::is_same_v<T, Vec2>, Vec3, T>;

    explicit Var(T byDefault = T()) : AnyVar(ToStored(std::move(byDefault))) {}

    T Get() const { return As(Current()).value_or(T()); }
    void Set(T value) { Store(ToStored(std::move(value))); }

    bool Read(const Value& json, RecordContext* context)
    {
        return AnyVar::Read(json, context) && (As(Current()) || (!Name().empty() && !IsDeclared()));
    }

private:
    static Stored ToStored(T value)
    {
        if constexpr (std::is_same_v<T, Vec2>)
            return {value.x, value.y, 0};
        else
            return value;
    }

    static std::optional<T> As(const ScriptValue& value)
    {
        if constexpr (std::is_same_v<T, float>) {
            if (const int* whole = std::get_if<int>(&value))
                return float(*whole);
        }
        const Stored* stored = std::get_if<Stored>(&value);
        if (!stored)
            return std::nullopt;
        if constexpr (std::is_same_v<T, Vec2>)
            return Vec2{stored->x, stored->y};
        else
            return *stored;
    }
};

// Lets records have such fields. They are only ever read.
template <class Field>
class VarKind final : public CustomKind {
public:
    void Write(JsonWriter& out, const void*) const override { out.None(); }
    bool Read(const Value& json, void* field, RecordContext* context) const override
    {
        return static_cast<Field*>(field)->Read(json, context);
    }
    void Copy(void* to, const void* from, RecordContext*) const override
    {
        *static_cast<Field*>(to) = *static_cast<const Field*>(from);
    }
};

} // namespace fernhill

template <std::derived_from<fernhill::AnyVar> Field>
struct fernhill::engine::CustomKindOf<Field> {
    static constexpr VarKind<Field> kind{};
};
