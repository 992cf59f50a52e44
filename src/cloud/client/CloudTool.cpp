/*
 * Compares, converts and merges JSON values for the backend's records, working on values passed in
 * and keeping no state. Two ideas carry it: TextForm gives values a common text to be compared by,
 * and Convert turns plain values into C++ types through the To functions below, with nullopt
 * instead of a guess. ChangedMembers finds what has to be sent, and Merge takes in what came back.
 */
#include "cloud/client/CloudTool.h"

namespace fernhill {

namespace {

// Two texts are compared in place: one of them may be a whole save.
bool HaveSameTextForm(const Value& a, const Value& b)
{
    // Across kinds the text form decides, so the number 5 and the text "5" count as the same.
    return a.IsText() && b.IsText() ? a == b : CloudTool::TextForm(a) == CloudTool::TextForm(b);
}

std::optional<double> ToNumber(const Value& value)
{
    if (value.GetKind() == Value::Kind::Bool)
        return value.AsBool() ? 1 : 0;
    // Convert has already turned away none, lists and objects, so what isn't a number here is
    // text.
    return value.IsNumber() ? value.AsDouble() : ParseDouble(value.AsText());
}

std::optional<int64_t> ToWhole(const Value& value)
{
    // Skips the detour through double, which is exact only up to 2^53.
    if (value.GetKind() == Value::Kind::Int)
        return value.AsInt64();
    if (value.IsText())
        return ParseInt64(value.AsText());
    const std::optional<double> number = ToNumber(value);
    // The bound lies just below 2^63, so the cast can't overflow; NaN fails the comparison too.
    // Halves go to the even neighbour: 2.5 gives 2, 3.5 gives 4.
    return number && std::abs(*number) < 9.2e18 ? std::optional(int64_t(RoundHalfEven(*number))) : std::nullopt;
}

std::optional<bool> ToBool(const Value& value)
{
    if (!value.IsText())
        return ToNumber(value) ? std::optional(*ToNumber(value) != 0) : std::nullopt;
    const std::string word = ToLower(Trim(value.AsText()));
    // The text "1" gives none, although the number 1 gives true.
    return word == "true" || word == "false" ? std::optional(word == "true") : std::nullopt;
}

} // namespace

// By hand, because std::regex overflows the stack on a reply as long as a save.
bool CloudTool::ValidateJson(std::string_view content)
{
    const std::string_view text = Trim(content);
    // Only the outer brackets are looked at, so {abc} passes; this is no parser.
    const bool isEnclosed =
        (text.starts_with('{') && text.ends_with('}')) || (text.starts_with('[') && text.ends_with(']'));
    return isEnclosed && text.find('\n') == std::string_view::npos;
}

Value CloudTool::GetDefaultType(Value::Kind kind)
{
    switch (kind) {
    case Value::Kind::None: return {};
    case Value::Kind::Bool: return false;
    case Value::Kind::Int: return 0;
    case Value::Kind::Float: return 0.0f;
    case Value::Kind::Text: return "";
    case Value::Kind::List: return Value::List();
    case Value::Kind::Object: return Value::Object();
    }
    throw GameError(Format("Unsupported JTokenType: {0}", int(kind)));
}

std::string CloudTool::TextForm(const Value& value)
{
    switch (value.GetKind()) {
    case Value::Kind::None:
    case Value::Kind::Text: return value.AsText();
    case Value::Kind::Bool: return ToText(value.AsBool());
    case Value::Kind::Float: return ToText(value.AsDouble());
    default: return value.ToJson(Indent::Pretty);
    }
}

template <class T>
std::optional<T> CloudTool::Convert(const Value& value)
{
    // Turned away for std::string too, although TextForm has a text for them.
    if (value.IsNone() || value.IsList() || value.IsObject())
        return std::nullopt;
    if constexpr (std::is_same_v<T, std::string>) {
        return TextForm(value);
    } else if constexpr (std::is_same_v<T, bool>) {
        return ToBool(value);
    } else if constexpr (std::is_floating_point_v<T>) {
        return ToNumber(value);
    } else {
        const std::optional<int64_t> whole = ToWhole(value);
        // A number too big for T gives none instead of wrapping: 3000000000 is no int.
        return whole && std::in_range<T>(*whole) ? std::optional(T(*whole)) : std::nullopt;
    }
}
// The template's body is only in this file, so a further T needs its own line here.
template std::optional<bool> CloudTool::Convert(const Value&);
template std::optional<int> CloudTool::Convert(const Value&);
template std::optional<int64_t> CloudTool::Convert(const Value&);
template std::optional<float> CloudTool::Convert(const Value&);
template std::optional<double> CloudTool::Convert(const Value&);
template std::optional<std::string> CloudTool::Convert(const Value&);

Value CloudTool::ChangedMembers(const Value& local, const Value& server)
{
    Value changed = Value::Object();
    // Walks `local` alone: a member that only the server has is not reported. With local {a:1,
    // b:2} and server {a:"1"} the result is {b:2}.
    for (const auto& [name, value] : local.Members())
        if (const Value* known = server.Find(name); !known || !HaveSameTextForm(*known, value))
            changed.Set(name, value);
    return changed;
}

void CloudTool::Merge(const Value& from, Value& into)
{
    for (const auto& [name, value] : from.Members())
        if (!value.IsNone())
            into.Set(name, value);
}

std::string CloudTool::PathSegment(std::string_view value)
{
    const bool isOnlyDots = value.find_first_not_of('.') == std::string_view::npos; // ".." would climb the path
    std::string segment;
    // Unsigned, so that the shift and mask below give indexes from 0 to 15.
    for (const unsigned char c : value) {
        // Works byte by byte: "a/b" becomes a%2Fb, and a UTF-8 letter of two bytes becomes two
        // escapes. The 0x80 test keeps the locale from letting other bytes through.
        if ((c < 0x80 && std::isalnum(c)) || c == '-' || c == '_' || c == '~' || (c == '.' && !isOnlyDots))
            segment += char(c);
        else
            segment += {'%', "0123456789ABCDEF"[c >> 4], "0123456789ABCDEF"[c & 15]};
    }
    return segment;
}

} // namespace fernhill
