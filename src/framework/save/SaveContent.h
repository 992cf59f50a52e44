#pragma once

#include "engine/base/records/Record.h"
#include "framework/Engine.h"

#include <map>
#include <variant>

namespace fernhill {

// The content of a save: numbers and texts under flat keys, structured values as record JSON. The save file and the
// cloud copy are both its raw form.
class SaveContent {
public:
    using Value = std::variant<int, int64_t, float, double, std::string>;

    // Parses a raw save; throws GameError when it is damaged, of a newer version or no save.
    static SaveContent FromRaw(std::string_view raw);
    static bool IsOfNewerGame(std::string_view raw);
    std::string ToRaw() const;

    bool Has(std::string_view key) const { return m_values.contains(key); }

    // None when the key is absent or holds something that can't be read as a T. Numbers of other kinds are
    // converted when they fit.
    template <class T>
    std::optional<T> Get(std::string_view key) const;

    // These return whether anything changed.
    bool Set(std::string_view key, Value value);
    bool Remove(std::string_view key);
    bool RemoveContaining(std::string_view text);

private:
    template <class N>
    std::optional<N> Number(std::string_view key) const;
    const std::string* Text(std::string_view key) const;
    bool ReadRecord(std::string_view key, const Kind& kind, void* value) const;

    std::map<std::string, Value, std::less<>> m_values;
};

template <class T>
std::optional<T> SaveContent::Get(std::string_view key) const
{
    if constexpr (std::is_arithmetic_v<T>) {
        return Number<T>(key);
    } else if constexpr (std::is_same_v<T, std::string>) {
        const std::string* text = Text(key);
        return text ? std::optional(*text) : std::nullopt;
    } else {
        std::optional<T> value(std::in_place);
        if (!ReadRecord(key, KindOf<T>, &*value))
            value.reset();
        return value;
    }
}

} // namespace fernhill
