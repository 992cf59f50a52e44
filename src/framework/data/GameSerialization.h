#pragma once

#include "engine/base/records/Record.h"
#include "framework/Engine.h"

namespace fernhill {

// Serialises records. Saves and tables use record JSON; backends and other programs use object JSON. Both readers
// accept both forms, and resolve polymorphic lists by "$type".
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

    // Also accepts pointers and optionals; an empty one throws.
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

// A list as a JSON document: {"values": [...]}.
template <class T>
struct JsonTemplate {
    std::vector<T> values;

    DESCRIBED(JsonTemplate, void, values)
};

} // namespace fernhill
