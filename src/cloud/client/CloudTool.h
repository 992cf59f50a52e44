#pragma once

#include "engine/base/records/Json.h"
#include "framework/Engine.h"

#include <optional>

namespace fernhill {

// Small JSON functions for the backend's records.
class CloudTool {
public:
    // Whether the text has the shape of a reply: one object or array on one line.
    static bool ValidateJson(std::string_view content);

    // Whether values of this kind are a T. Only int, float, std::string and bool match a kind.
    template <class T>
    static bool CheckType(Value::Kind kind)
    {
        using enum Value::Kind;
        return (kind == Int && std::is_same_v<T, int>) || (kind == Float && std::is_same_v<T, float>) ||
               (kind == Text && std::is_same_v<T, std::string>) || (kind == Bool && std::is_same_v<T, bool>);
    }

    // A plain value without quotes, an object or list as indented JSON; none is the empty text.
    static std::string TextForm(const Value& value);

    // Converts between plain values: the text "5" reads as the number 5. None when that is not possible.
    // For bool, int, int64_t, float, double and std::string.
    template <class T>
    static std::optional<T> Convert(const Value& value);

    // The members of `local` that `server` lacks or holds with another text form.
    static Value ChangedMembers(const Value& local, const Value& server);

    // Copies the members that aren't null.
    static void Merge(const Value& from, Value& into);

    // Percent-encodes a value as one segment of a path.
    static std::string PathSegment(std::string_view value);

    // --- Nobody uses this yet: for a record whose members have no value yet.
    static Value GetDefaultType(Value::Kind kind);
};

} // namespace fernhill
