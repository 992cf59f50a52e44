/*
 * Holds a JSON document as a tree of variants and turns it into text and back. Text comes in
 * through Parse, where ParsedJson checks it and ToValue copies the result into Values; it leaves
 * through Write, which walks the tree and feeds a JsonWriter. Lookups go through Items, Members
 * and Find, which answer with something empty when the kind doesn't match. Additions go through
 * EditItems and EditMembers, which turn none into a list or an object and throw for other kinds.
 */
#include "engine/base/records/Json.h"

#include "engine/base/records/ParsedJson.h"
#include "engine/base/values/Text.h"

#include <charconv>

namespace fernhill::engine {
namespace {

// Shared answer for failed lookups. Indexing it gives itself again, so a chain like
// reply["rect"]["x"] may miss at any step.
const Value NoValue;

} // namespace

Value Value::List(std::vector<Value> items)
{
    Value list;
    list.m_data = std::move(items);
    return list;
}

Value Value::Object()
{
    Value object;
    // The kind is the index of the active alternative, so even an empty vector matters: this
    // writes "{}", a default Value writes "null".
    object.m_data = std::vector<Member>();
    return object;
}

Value Value::Parse(std::string_view text)
{
    // The temporary ParsedJson lives until the whole expression ends, so its parser still holds
    // the tree while ToValue copies it.
    return IsBlank(text) ? Value() : ToValue(ParsedJson(text).Root());
}

std::string Value::ToJson(Indent indent) const
{
    JsonWriter out(indent);
    Write(out);
    return out.Take();
}

// Recurses through lists and objects with one writer, which counts the nesting and throws when it
// gets too deep.
void Value::Write(JsonWriter& out) const
{
    switch (GetKind()) {
    case Kind::None: return out.None();
    case Kind::Bool: return out.Bool(std::get<bool>(m_data));
    case Kind::Int: return out.Int(std::get<int64_t>(m_data));
    case Kind::Float: return out.Double(std::get<double>(m_data));
    case Kind::Text: return out.Text(std::get<std::string>(m_data));
    case Kind::List:
        out.BeginList();
        for (const Value& item : Items())
            item.Write(out);
        return out.EndList();
    case Kind::Object:
        out.BeginObject();
        for (const auto& [name, value] : Members()) {
            out.Name(name);
            value.Write(out);
        }
        return out.EndObject();
    }
}

bool Value::AsBool(bool byDefault) const
{
    const bool* value = std::get_if<bool>(&m_data);
    return value ? *value : byDefault;
}

int Value::AsInt(int byDefault) const
{
    const int64_t value = AsInt64(byDefault);
    // A value that doesn't survive the cast is out of range: 3000000000 comes back as another
    // number, so the default is given.
    return int(value) == value ? int(value) : byDefault;
}

int64_t Value::AsInt64(int64_t byDefault) const
{
    if (const int64_t* value = std::get_if<int64_t>(&m_data))
        return *value;
    const double* value = std::get_if<double>(&m_data);
    // The limit lies just below 2^63, about 9.223e18, so the cast below can't overflow. NaN fails
    // the comparison too. 3.0 gives 3, 2.5 gives the default.
    const bool whole = value && std::abs(*value) < 9.2e18 && *value == std::trunc(*value);
    return whole ? int64_t(*value) : byDefault;
}

float Value::AsFloat(float byDefault) const
{
    return IsNumber() ? float(AsDouble()) : byDefault;
}

double Value::AsDouble(double byDefault) const
{
    if (const int64_t* value = std::get_if<int64_t>(&m_data))
        return double(*value);
    const double* value = std::get_if<double>(&m_data);
    return value ? *value : byDefault;
}

std::string Value::AsText(std::string_view byDefault) const
{
    const std::string* value = std::get_if<std::string>(&m_data);
    return value ? *value : std::string(byDefault);
}

const Value& Value::operator[](std::string_view name) const
{
    const Value* found = Find(name);
    return found ? *found : NoValue;
}

const Value& Value::operator[](int index) const
{
    const std::vector<Value>& items = Items();
    // The sign is tested first, because a negative index would become a huge size_t.
    return index >= 0 && size_t(index) < items.size() ? items[size_t(index)] : NoValue;
}

Value* Value::Find(std::string_view name)
{
    auto* members = std::get_if<std::vector<Member>>(&m_data);
    if (!members)
        return nullptr;
    // From the back: of two members with one name the last counts, as it does for records.
    const auto found =
        std::find_if(members->rbegin(), members->rend(), [&](const Member& m) { return m.first == name; });
    return found == members->rend() ? nullptr : &found->second;
}

const std::vector<Value>& Value::Items() const
{
    static const std::vector<Value> none;
    const auto* items = std::get_if<std::vector<Value>>(&m_data);
    return items ? *items : none;
}

const std::vector<Value::Member>& Value::Members() const
{
    static const std::vector<Member> none;
    const auto* members = std::get_if<std::vector<Member>>(&m_data);
    return members ? *members : none;
}

// The returned reference points into the member vector, so adding another member may leave it
// dangling. With duplicate names only the last one, the one Find sees, is replaced.
Value& Value::Set(std::string_view name, Value value)
{
    if (Value* found = Find(name))
        return *found = std::move(value);
    return EditMembers().emplace_back(name, std::move(value)).second;
}

Value& Value::Add(Value item)
{
    return EditItems().emplace_back(std::move(item));
}

bool Value::Remove(std::string_view name)
{
    // IsObject comes first so that a none isn't turned into an object and other kinds don't throw.
    // All members with the name go, or an earlier duplicate would show up again.
    return IsObject() && std::erase_if(EditMembers(), [&](const Member& m) { return m.first == name; }) > 0;
}

std::vector<Value>& Value::EditItems()
{
    if (IsNone())
        m_data = std::vector<Value>();
    if (auto* items = std::get_if<std::vector<Value>>(&m_data))
        return *items;
    throw GameError("A JSON value was changed like a list, but is none");
}

std::vector<Value::Member>& Value::EditMembers()
{
    if (IsNone())
        m_data = std::vector<Member>();
    if (auto* members = std::get_if<std::vector<Member>>(&m_data))
        return *members;
    throw GameError("A JSON value was changed like an object, but is none");
}

bool Value::operator==(const Value& other) const
{
    // Compares kind and content: whole 1 differs from 1.0, and objects with the same members in
    // another order are unequal.
    return m_data == other.m_data;
}

// Goes through the shortest decimal text that identifies the float. Widening 0.1f directly would
// give 0.10000000149011612; printing "0.1" and reading that as a double gives 0.1. Infinity and
// NaN are passed on as they are.
double Value::AsShortest(float value)
{
    if (!std::isfinite(value))
        return value;
    char digits[64];
    const auto end = std::to_chars(digits, std::end(digits), value).ptr;
    double shortest = 0;
    std::from_chars(digits, end, shortest);
    return shortest;
}

} // namespace fernhill::engine
