#pragma once

#include "engine/base/records/Description.h"
#include "engine/base/records/ForEach.h"
#include "engine/base/records/Json.h"

#include <cstddef>

// Records are plain structs, described once below their fields; the description reads and writes them
// everywhere: save store, tables, layouts, tutorials, stories, backend.
//
//     struct CostItem {
//         std::string name;
//         int count = 1;
//         std::vector<int> prices;
//     };
//     RECORD(CostItem, name, count, prices)
//
//     const std::string text = ToRecordJson(item);
//     const CostItem again = FromRecordJson<CostItem>(text).value_or(CostItem{});
//
// A missing member keeps the constructor's default, and so does one of the wrong kind; unknown ones are ignored.
// Fields may be numbers, texts, enums, DateTime, other records, vectors and fixed arrays, maps, and optional,
// unique_ptr or shared_ptr of these.
//
// A record may have: void OnBeforeSerialize() and void OnAfterDeserialize(), called at every nesting level; and
// bool IsAbsent() const, when saves hold a default record where there is none (an empty cell): an optional one is
// then written so, and reads as missing where this is true.

// Below a struct, in its namespace. A member with another name in the text: FIELD(m_cost, "cost").
#define RECORD(Type, ...) DESCRIBE_RECORD_(Type, void, inline, __VA_ARGS__)

// With the fields of a base record first.
#define RECORD_OF(Type, Base, ...) DESCRIBE_RECORD_(Type, Base, inline, __VA_ARGS__)

// The same inside a class, for private members; Base is void when there is none.
//     DESCRIBED(Image, Component, FIELD(m_sprite, "sprite"), FIELD(m_color, "color"))
#define DESCRIBED(Type, Base, ...) DESCRIBE_RECORD_(Type, Base, friend, __VA_ARGS__)

#define FIELD(member, text) (member, text)

// Below an enum whose names are used as text: ENUM_NAMES(Mode, Customer, Window). Fields are still written as
// numbers, and read from numbers or names. Inside a class: friend ENUM_NAMES(...).
#define ENUM_NAMES(Type, ...) \
    inline std::span<const ::fernhill::engine::EnumEntry> DescribeEnum \
        [[maybe_unused]] (::fernhill::engine::TypeTag<Type>*) \
    { \
        using Self = Type; \
        static constexpr ::fernhill::engine::EnumEntry names[] = {FOR_EACH(ENUM_ENTRY_, __VA_ARGS__)}; \
        return names; \
    }

namespace fernhill::engine {

// A list of different kinds, each written with its "$type". Unknown kinds are left out with a log.
template <class Base>
using PolyList = std::vector<std::unique_ptr<Base>>;

// Registers these records as subtypes of Base, under their own names. Called once at start.
template <class Base, class... Types>
void RegisterKinds()
{
    (KindsOf<Base>().Add({
         &Describe<Types>(),
         typeid(Types),
         []() -> void* { return static_cast<Base*>(new Types()); },
         [](void* base) -> void* { return static_cast<Types*>(static_cast<Base*>(base)); },
     }),
     ...);
}

// Record JSON: saves and tables. Dates are numbers, records with IsAbsent are written also when missing.
// Object JSON: backend and mapped files. Dates are texts, what is missing is null.
enum class JsonForm { Record, Object };

// The untyped core, for rooms that walk fields themselves. `value` is of the type that `kind` describes.
void WriteValue(JsonWriter& out, const Kind& kind, const void* value, JsonForm form = JsonForm::Record);
bool ReadValue(const Value& json, const Kind& kind, void* value, RecordContext* context = nullptr); // false: wrong kind
void CopyValue(const Kind& kind, void* to, const void* from, RecordContext* context = nullptr);

// False when the text is blank or null; malformed text throws a JsonError.
bool ReadJson(std::string_view text, const Kind& kind, void* value);
std::string WriteJson(const Kind& kind, const void* value, JsonForm form, Indent indent);

template <class T>
std::string ToRecordJson(const T& value, Indent indent = Indent::Compact)
{
    return WriteJson(KindOf<T>, &value, JsonForm::Record, indent);
}

template <class T>
std::string ToObjectJson(const T& value, Indent indent = Indent::Compact)
{
    return WriteJson(KindOf<T>, &value, JsonForm::Object, indent);
}

// None for blank text; malformed text throws a JsonError. One reader takes both forms.
template <class T>
std::optional<T> FromRecordJson(std::string_view text)
{
    std::optional<T> value(std::in_place);
    if (!ReadJson(text, KindOf<T>, &*value))
        value.reset();
    return value;
}

template <class T>
std::optional<T> FromObjectJson(std::string_view text)
{
    return FromRecordJson<T>(text);
}

// Reads into a record that is already there. False when the text is blank.
template <class T>
bool ReadJson(std::string_view text, T& value)
{
    return ReadJson(text, KindOf<T>, &value);
}

template <class T>
bool ReadValue(const Value& json, T& value, RecordContext* context = nullptr)
{
    return ReadValue(json, KindOf<T>, &value, context);
}

// "CostItem"
template <Described T>
std::string_view RecordName()
{
    return Describe<T>().Name();
}

std::string_view NameOf(std::span<const EnumEntry> names, int64_t value);
const EnumEntry* FindName(std::span<const EnumEntry> names, std::string_view name);

// Empty for a number without a name.
template <NamedEnum T>
std::string_view EnumName(T value)
{
    return NameOf(DescribeEnum(TagOf<T>), int64_t(value));
}

template <NamedEnum T>
std::optional<T> EnumFromName(std::string_view name)
{
    const EnumEntry* entry = FindName(DescribeEnum(TagOf<T>), name);
    return entry ? std::optional(T(entry->value)) : std::nullopt;
}

} // namespace fernhill::engine

// ---- Macro internals ----

// A template, so that a file pays only for the records it reads or writes.
#define DESCRIBE_RECORD_(Type, Base, how, ...) \
    template <class Self> \
    how const ::fernhill::engine::Description& DescribeRecord(::fernhill::engine::TypeTag<Type>*, \
                                                              ::fernhill::engine::TypeTag<Self>*) \
    { \
        _Pragma("clang diagnostic push") \
            _Pragma("clang diagnostic ignored \"-Winvalid-offsetof\"") static constexpr std::initializer_list< \
                ::fernhill::engine::Field> \
                fields = {FOR_EACH(RECORD_FIELD_, __VA_ARGS__)}; \
        _Pragma("clang diagnostic pop") static const auto description = \
            ::fernhill::engine::kinds::MakeDescription<Self, Base>(#Type, fields); \
        return description; \
    }

// An entry is a member's name or a FIELD in brackets.
#define RECORD_FIELD_(entry) RECORD_JOIN_(RECORD_FIELD_, RECORD_BRACKETS_(entry))(entry)
#define RECORD_FIELD_0(member) RECORD_ENTRY_(member, #member)
#define RECORD_FIELD_1(entry) RECORD_ENTRY_ entry
#define RECORD_ENTRY_(member, text) {text, offsetof(Self, member), &::fernhill::engine::KindOf<decltype(Self::member)>},

#define RECORD_JOIN_(a, b) RECORD_JOIN_NOW_(a, b)
#define RECORD_JOIN_NOW_(a, b) a##b
#define RECORD_BRACKETS_(entry) RECORD_SECOND_(RECORD_PROBE_ entry, 0, )
#define RECORD_PROBE_(...) , 1
#define RECORD_SECOND_(...) RECORD_SECOND_NOW_(__VA_ARGS__)
#define RECORD_SECOND_NOW_(first, second, ...) second

#define ENUM_ENTRY_(name) {#name, int64_t(Self::name)},
