#pragma once

#include "engine/base/errors/GameError.h"
#include "engine/base/values/OrderedMap.h"

#include <array>
#include <map>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeindex>
#include <vector>

// How the fields of records are known at run time. Record.h is what most code needs; this is for rooms that
// walk fields themselves or add values of their own kind.

namespace fernhill::engine {

struct DateTime;
class Description;
class JsonWriter;
class Value;

// Context for reading or copying a value, such as the scene in which node paths are resolved.
class RecordContext {
public:
    virtual ~RecordContext() = default;
};

// A value that only a higher room understands. That room specialises CustomKindOf for its type.
class CustomKind {
public:
    virtual void Write(JsonWriter& out, const void* value) const = 0;
    virtual bool Read(const Value& json, void* value, RecordContext* context) const = 0; // false: it stays as it was
    virtual void Copy(void* to, const void* from, RecordContext* context) const = 0;

protected:
    ~CustomKind() = default;
};

//     template <class T> struct CustomKindOf<Ref<T>> { static constexpr RefKind<T> kind; };
template <class T>
struct CustomKindOf;

// How a small value is written as one text; a record that has one is read from either form.
//
//     template <> struct TextForm<Color> {
//         static std::string Write(const Color& color);
//         static bool Read(std::string_view text, Color& color);   // false: it stays as it was
//     };
template <class T>
struct TextForm;

// The names of an enum's values, see ENUM_NAMES.
struct EnumEntry {
    std::string_view name;
    int64_t value;
};

// Type-erased access to a container's elements. Filled by the templates below.
struct TextAccess {
    std::string (*write)(const void*);
    bool (*read)(std::string_view, void*);
    void (*copy)(void* to, const void* from);
};
struct ListAccess {
    size_t stride;
    const void* (*view)(const void* list, size_t& count);
    void* (*renew)(void* list, size_t& count); // resets all items; a fixed array keeps its count
    void (*drop)(void* list);                  // removes the last item
};
struct MapAccess {
    const struct Kind* key;
    void (*each)(const void* map, void* context, void (*visit)(void* context, const void* key, const void* value));
    void* (*put)(void* map, std::string_view key); // gives the value; nullptr when the text is no such key
    void (*clear)(void* map);
};
struct MaybeAccess {
    const void* (*get)(const void* maybe);
    void* (*make)(void* maybe);
    void (*reset)(void* maybe);
    void (*withDefault)(void* context, void (*use)(void* context, void* value));
};
struct OneOfAccess {
    const void* (*get)(const void* pointer);
    void (*set)(void* pointer, void* object);
    std::type_index (*type)(const void* object);
    class KindRegistry& (*registry)();
};

// A field's type as reader and writer see it; one constant a type.
struct Kind {
    enum class Form : uint8_t {
        Bool,
        Int,
        UInt,
        Float,
        Double,
        String,
        DateTime,
        Record, // a described struct
        Text,   // anything else with a TextForm
        List,
        BoolList,
        Map,
        Maybe, // optional or owned pointer
        OneOf, // owned pointer to one of several kinds
        Custom
    };

    Form form;
    uint8_t size = 0;              // of whole numbers and enums, in bytes
    const Kind* element = nullptr; // of lists, maps and maybes
    std::span<const EnumEntry> (*names)() = nullptr;
    const Description& (*record)() = nullptr;
    const TextAccess* text = nullptr;
    const ListAccess* list = nullptr;
    const MapAccess* map = nullptr;
    const MaybeAccess* maybe = nullptr;
    const OneOfAccess* oneOf = nullptr;
    const CustomKind* custom = nullptr;
};

struct Field {
    std::string_view name;
    size_t offset;
    const Kind* kind;

    void* In(void* record) const { return static_cast<char*>(record) + offset; }
    const void* In(const void* record) const { return static_cast<const char*>(record) + offset; }
};

struct RecordHooks {
    void (*beforeWrite)(void*) = nullptr;
    void (*afterRead)(void*) = nullptr;
    bool (*isAbsent)(const void*) = nullptr;
};

// The fields of one record type.
class Description {
public:
    constexpr Description(std::string_view name, std::span<const Field> fields, RecordHooks hooks)
        : m_name(name), m_fields(fields), m_hooks(hooks)
    {
    }
    // With the fields of a base record first.
    Description(std::string_view name, std::span<const Field> fields, RecordHooks hooks, const Description& base,
                size_t baseOffset);

    std::string_view Name() const { return m_name; }
    std::span<const Field> Fields() const { return m_fields; }
    const Field* Find(std::string_view name) const;
    const RecordHooks& Hooks() const { return m_hooks; }

private:
    std::string_view m_name;
    std::span<const Field> m_fields;
    RecordHooks m_hooks;
};

// A type tag for the overloads that RECORD and ENUM_NAMES generate. It is a pointer because overload resolution
// then rejects the other types' overloads quickly.
template <class T>
struct TypeTag {};
template <class T>
inline constexpr TypeTag<T>* TagOf = nullptr;

template <class T>
concept Described = requires { DescribeRecord(TagOf<T>, TagOf<T>); };

template <class T>
concept NamedEnum = requires { DescribeEnum(TagOf<T>); };

template <Described T>
const Description& Describe()
{
    return DescribeRecord(TagOf<T>, TagOf<T>);
}

// The registered subtypes of a polymorphic Base; see RegisterKinds.
class KindRegistry {
public:
    struct Entry {
        const Description* description;
        std::type_index type;
        void* (*create)();          // gives a Base*
        void* (*whole)(void* base); // from the Base* to the object that is described
    };

    void Add(const Entry& entry);
    const Entry* Find(std::string_view name) const;
    const Entry& Of(std::type_index type) const;

private:
    std::vector<Entry> m_entries;
};

template <class Base>
KindRegistry& KindsOf()
{
    static KindRegistry kinds;
    return kinds;
}

// ---- From a C++ type to its Kind ----

namespace kinds {
template <class T>
consteval Kind Make();
}

template <class T>
inline constexpr Kind KindOf = kinds::Make<T>();

// Also numbers and named enums can be keys.
bool KeyFromText(const Kind& kind, std::string_view text, void* key);

namespace kinds {

template <class T>
concept HasTextForm = requires { sizeof(TextForm<T>); };

template <class T>
inline constexpr TextAccess Text{
    [](const void* value) -> std::string { return TextForm<T>::Write(*static_cast<const T*>(value)); },
    [](std::string_view text, void* value) -> bool { return TextForm<T>::Read(text, *static_cast<T*>(value)); },
    [](void* to, const void* from) { *static_cast<T*>(to) = *static_cast<const T*>(from); },
};

template <class T>
struct List : std::false_type {};
template <class T, class A>
struct List<std::vector<T, A>> : std::true_type {
    using Element = T;
    static constexpr ListAccess access{
        sizeof(T),
        [](const void* list, size_t& count) -> const void* {
            const auto& items = *static_cast<const std::vector<T, A>*>(list);
            count = items.size();
            return items.data();
        },
        [](void* list, size_t& count) -> void* {
            auto& items = *static_cast<std::vector<T, A>*>(list);
            items = std::vector<T, A>(count); // resize() takes several times as long to compile
            return items.data();
        },
        [](void* list) { static_cast<std::vector<T, A>*>(list)->pop_back(); },
    };
};
template <class T, size_t N>
struct List<T[N]> : std::true_type {
    using Element = T;
    static constexpr ListAccess access{
        sizeof(T),
        [](const void* list, size_t& count) -> const void* { return count = N, list; },
        [](void* list, size_t& count) -> void* { return count = N, list; },
        nullptr,
    };
};
template <class T, size_t N>
struct List<std::array<T, N>> : List<T[N]> {};

template <class Map, class K, class V>
struct MapOf : std::true_type {
    using Element = V;
    static constexpr MapAccess access{
        &KindOf<K>,
        [](const void* map, void* context, void (*visit)(void*, const void*, const void*)) {
            for (const auto& [key, value] : *static_cast<const Map*>(map))
                visit(context, &key, &value);
        },
        [](void* map, std::string_view text) -> void* {
            K key{};
            return KeyFromText(KindOf<K>, text, &key) ? &(*static_cast<Map*>(map))[key] : nullptr;
        },
        [](void* map) { *static_cast<Map*>(map) = Map(); },
    };
};
template <class T>
struct Map : std::false_type {};
template <class K, class V>
struct Map<OrderedMap<K, V>> : MapOf<OrderedMap<K, V>, K, V> {};
template <class K, class V, class... Rest>
struct Map<std::map<K, V, Rest...>> : MapOf<std::map<K, V, Rest...>, K, V> {};

template <class M, class T>
struct MaybeOf : std::true_type {
    using Element = T;
    static constexpr MaybeAccess access{
        [](const void* maybe) -> const void* {
            const M& value = *static_cast<const M*>(maybe);
            return value ? &*value : nullptr;
        },
        [](void* maybe) -> void* {
            M& value = *static_cast<M*>(maybe);
            if constexpr (std::is_same_v<M, std::optional<T>>)
                value.emplace();
            else
                value.reset(new T());
            return &*value;
        },
        [](void* maybe) { static_cast<M*>(maybe)->reset(); },
        [](void* context, void (*use)(void*, void*)) {
            T value{};
            use(context, &value);
        },
    };
};
template <class T>
struct Maybe : std::false_type {};
template <class T>
struct Maybe<std::optional<T>> : MaybeOf<std::optional<T>, T> {};
template <class T>
struct Maybe<std::unique_ptr<T>> : MaybeOf<std::unique_ptr<T>, T> {};
template <class T>
struct Maybe<std::shared_ptr<T>> : MaybeOf<std::shared_ptr<T>, T> {};

template <class Pointer, class Base>
inline constexpr OneOfAccess OneOf{
    [](const void* pointer) -> const void* { return static_cast<const Pointer*>(pointer)->get(); },
    [](void* pointer, void* object) { static_cast<Pointer*>(pointer)->reset(static_cast<Base*>(object)); },
    [](const void* object) -> std::type_index { return typeid(*static_cast<const Base*>(object)); },
    &KindsOf<Base>,
};

template <class T>
consteval Kind Make()
{
    using Form = Kind::Form;
    if constexpr (std::is_same_v<T, bool>) {
        return {Form::Bool};
    } else if constexpr (std::is_integral_v<T>) {
        return {std::is_signed_v<T> ? Form::Int : Form::UInt, sizeof(T)};
    } else if constexpr (std::is_same_v<T, float>) {
        return {Form::Float};
    } else if constexpr (std::is_same_v<T, double>) {
        return {Form::Double};
    } else if constexpr (std::is_same_v<T, std::string>) {
        return {Form::String};
    } else if constexpr (std::is_enum_v<T>) {
        Kind kind = Make<std::underlying_type_t<T>>();
        if constexpr (NamedEnum<T>)
            kind.names = [] { return DescribeEnum(TagOf<T>); };
        return kind;
    } else if constexpr (std::is_same_v<T, DateTime>) {
        return {Form::DateTime};
    } else if constexpr (requires { CustomKindOf<T>::kind; }) {
        return {.form = Form::Custom, .custom = &CustomKindOf<T>::kind};
    } else if constexpr (std::is_same_v<T, std::vector<bool>>) {
        return {Form::BoolList};
    } else if constexpr (List<T>::value) {
        return {.form = Form::List, .element = &KindOf<typename List<T>::Element>, .list = &List<T>::access};
    } else if constexpr (Map<T>::value) {
        return {.form = Form::Map, .element = &KindOf<typename Map<T>::Element>, .map = &Map<T>::access};
    } else if constexpr (Maybe<T>::value && !HasTextForm<T>) {
        using Element = typename Maybe<T>::Element;
        if constexpr (std::is_polymorphic_v<Element> && !std::is_same_v<T, std::optional<Element>>)
            return {.form = Form::OneOf, .oneOf = &OneOf<T, Element>};
        else
            return {.form = Form::Maybe, .element = &KindOf<Element>, .maybe = &Maybe<T>::access};
    } else if constexpr (Described<T>) {
        Kind kind{.form = Form::Record, .record = &Describe<T>};
        if constexpr (HasTextForm<T>)
            kind.text = &Text<T>;
        return kind;
    } else if constexpr (HasTextForm<T>) {
        return {.form = Form::Text, .text = &Text<T>};
    } else {
        static_assert(Described<T>, "A record holds a type without a description: write RECORD(Type, fields...) "
                                    "below that type and above its first use");
    }
}

template <class T>
constexpr RecordHooks HooksOf()
{
    RecordHooks hooks;
    if constexpr (requires(T& record) { record.OnBeforeSerialize(); })
        hooks.beforeWrite = [](void* record) { static_cast<T*>(record)->OnBeforeSerialize(); };
    if constexpr (requires(T& record) { record.OnAfterDeserialize(); })
        hooks.afterRead = [](void* record) { static_cast<T*>(record)->OnAfterDeserialize(); };
    if constexpr (requires(const T& record) { record.IsAbsent(); })
        hooks.isAbsent = [](const void* record) -> bool { return static_cast<const T*>(record)->IsAbsent(); };
    return hooks;
}

constexpr std::string_view LastName(std::string_view type)
{
    const size_t colon = type.rfind(':');
    return colon == type.npos ? type : type.substr(colon + 1);
}

template <class T, class Base>
constexpr Description MakeDescription(std::string_view type, std::span<const Field> fields)
{
    if constexpr (std::is_void_v<Base>) {
        return Description(LastName(type), fields, HooksOf<T>());
    } else {
        T* const probe = reinterpret_cast<T*>(alignof(T) * 4096);
        const size_t offset = reinterpret_cast<size_t>(static_cast<Base*>(probe)) - reinterpret_cast<size_t>(probe);
        return Description(LastName(type), fields, HooksOf<T>(), Describe<Base>(), offset);
    }
}

} // namespace kinds

} // namespace fernhill::engine
