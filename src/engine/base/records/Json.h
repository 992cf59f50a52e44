#pragma once

#include "engine/base/errors/GameError.h"
#include "engine/base/records/JsonWriter.h"

#include <concepts>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

namespace fernhill::engine {

// Malformed JSON, with the place where it breaks.
class JsonError : public GameError {
public:
    JsonError(const std::string& what, int line, int column) : GameError(what), line(line), column(column) {}
    int line, column; // 1-based
};

// A JSON document for code that reads or builds one by hand. Keeps the order of members and tells whole
// numbers from others. Reading never fails: what is missing or of another kind gives the default.
//
//     const Value reply = Value::Parse(text);
//     const float x = reply["rect"]["x"].AsFloat();
//     for (const Value& item : reply["items"].Items()) ...
//
//     Value body = Value::Object();
//     body.Set("name", "Rose");
//     body.Set("items", Value::List()).Add(3);
class Value {
public:
    using Member = std::pair<std::string, Value>; // for (const auto& [name, value] : json.Members())
    enum class Kind : uint8_t { None, Bool, Int, Float, Text, List, Object };

    Value() = default; // none, "null"
    Value(std::nullptr_t) {}
    template <std::same_as<bool> B> // not what merely converts to bool, like a pointer
    Value(B value) : m_data(value)
    {
    }
    template <std::integral N>
        requires(!std::same_as<N, bool>)
    Value(N value) : m_data(int64_t(value))
    {
    }
    template <std::floating_point N>
    Value(N value) : m_data(AsShortest(value))
    {
    }
    Value(std::string value) : m_data(std::move(value)) {}
    Value(std::string_view value) : m_data(std::string(value)) {}
    Value(const char* value) : m_data(std::string(value)) {}

    static Value List(std::vector<Value> items = {});
    static Value Object();

    // Blank text gives none; malformed text throws a JsonError.
    static Value Parse(std::string_view text);
    std::string ToJson(Indent indent = Indent::Compact) const;
    void Write(JsonWriter& out) const;

    Kind GetKind() const { return Kind(m_data.index()); }
    bool IsNone() const { return GetKind() == Kind::None; }
    bool IsNumber() const { return GetKind() == Kind::Int || GetKind() == Kind::Float; }
    bool IsText() const { return GetKind() == Kind::Text; }
    bool IsList() const { return GetKind() == Kind::List; }
    bool IsObject() const { return GetKind() == Kind::Object; }

    bool AsBool(bool byDefault = false) const;
    int AsInt(int byDefault = 0) const; // a number with a fraction or out of range gives the default
    int64_t AsInt64(int64_t byDefault = 0) const;
    float AsFloat(float byDefault = 0) const;
    double AsDouble(double byDefault = 0) const;
    std::string AsText(std::string_view byDefault = {}) const;
    const std::string* TextOrNull() const { return std::get_if<std::string>(&m_data); }

    // None where there is no such member or item. Members are searched one by one.
    const Value& operator[](std::string_view name) const;
    const Value& operator[](const char* name) const { return (*this)[std::string_view(name)]; }
    const Value& operator[](int index) const;
    bool Has(std::string_view name) const { return Find(name) != nullptr; }
    Value* Find(std::string_view name);
    const Value* Find(std::string_view name) const { return const_cast<Value*>(this)->Find(name); }

    // Empty for values of another kind.
    const std::vector<Value>& Items() const;
    const std::vector<Member>& Members() const;
    size_t Size() const { return Items().size() + Members().size(); }

    // To change a document. None becomes an object or a list; other kinds throw.
    Value& Set(std::string_view name, Value value); // keeps the member's place; gives the new value
    Value& Add(Value item);
    bool Remove(std::string_view name);
    std::vector<Value>& EditItems();
    std::vector<Member>& EditMembers();

    bool operator==(const Value& other) const;

private:
    // A float becomes the double that prints the same way: 0.1f is 0.1.
    static double AsShortest(float value);
    static double AsShortest(double value) { return value; }

    std::variant<std::monostate, bool, int64_t, double, std::string, std::vector<Value>, std::vector<Member>> m_data;
};

} // namespace fernhill::engine
