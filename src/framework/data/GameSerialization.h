#pragma once

#include "engine/base/Record.h"
#include "framework/Engine.h"

namespace fernhill {

// Turns the game's records into text and back. Record JSON is what saves and tables hold, object JSON what backends and
// other programs expect; either way back reads both, with lists of different kinds by their "$type".
class GameSerialization {
public:
    // None for blank text; a damaged one throws a JsonError.
    template <class T>
    static std::optional<T> FromRecordJson(std::string_view content)
    {
        return engine::FromRecordJson<T>(content);
    }
    template <class T>
    static std::optional<T> FromObjectJson(std::string_view content)
    {
        return engine::FromObjectJson<T>(content);
    }

    // Also takes pointers and optionals; one that holds nothing is an error.
    template <class T>
    static std::string ToRecordJson(const T& obj, bool prettyPrint = false)
    {
        return engine::ToRecordJson(Existing(obj), prettyPrint ? Indent::Pretty : Indent::Compact);
    }
    template <class T>
    static std::string ToObjectJson(const T& obj, bool prettyPrint = false)
    {
        return engine::ToObjectJson(Existing(obj), prettyPrint ? Indent::Pretty : Indent::Compact);
    }

private:
    template <class T>
    static const auto& Existing(const T& obj)
    {
        if constexpr (requires {
                          *obj;
                          !obj;
                      }) {
            if (!obj)
                throw GameError("序列化的对象是null");
            return *obj;
        } else {
            return obj;
        }
    }
};

// A list as a text of its own: {"values": [...]}.
template <class T>
struct JsonTemplate {
    std::vector<T> values;

    DESCRIBED(JsonTemplate, void, values)
};

} // namespace fernhill
