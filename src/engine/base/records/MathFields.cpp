/*
 * Writes and reads small structs of floats as JSON, with one NumbersKind per type that supplies
 * the part names. The struct is accessed as a plain float array, so its fields must be floats
 * lying in the same order as the names. Reading accepts several shapes, and a refused one leaves
 * the value untouched.
 */
#include "engine/base/records/MathFields.h"

#include "engine/base/records/Json.h"

#include <charconv>

namespace fernhill::engine {

void NumbersKind::Write(JsonWriter& out, const void* value) const
{
    const auto* parts = static_cast<const float*>(value);
    out.BeginObject();
    for (size_t i = 0; i < m_count; ++i) {
        out.Name(m_names[i]);
        out.Float(parts[i]);
    }
    out.EndObject();
}

bool NumbersKind::Read(const Value& json, void* value, RecordContext*) const
{
    auto* const parts = static_cast<float*>(value);
    if (json.IsText())
        return m_form == WithHexText && ParseColor(json.AsText(), *static_cast<Color*>(value));
    if (json.IsNumber()) {
        std::fill_n(parts, m_count, json.AsFloat());
        return true;
    }
    if (json.IsList()) {
        const std::vector<Value>& items = json.Items();
        // The whole list is checked before the first part is written. A shorter list is fine: [1,
        // 2] for three parts leaves the third as it was.
        if (items.size() > m_count ||
            !std::all_of(items.begin(), items.end(), [](const Value& v) { return v.IsNumber(); }))
            return false;
        for (size_t i = 0; i < items.size(); ++i)
            parts[i] = items[i].AsFloat();
        return true;
    }
    if (!json.IsObject())
        return false;
    for (size_t i = 0; i < m_count; ++i)
        parts[i] = json[m_names[i]].AsFloat(parts[i]);
    return true;
}

void NumbersKind::Copy(void* to, const void* from, RecordContext*) const
{
    std::copy_n(static_cast<const float*>(from), m_count, static_cast<float*>(to));
}

bool ParseColor(std::string_view text, Color& color)
{
    if ((text.size() != 7 && text.size() != 9) || text[0] != '#')
        return false;
    uint32_t number = 0;
    const auto [end, error] = std::from_chars(text.data() + 1, text.data() + text.size(), number, 16);
    // Parsing stops at the first character that isn't a hex digit, so the end must be reached too.
    if (error != std::errc() || end != text.data() + text.size())
        return false;
    if (text.size() == 7)
        number = number << 8 | 0xff;
    const auto part = [number](int shift) { return float(number >> shift & 0xff) / 255; };
    color = {part(24), part(16), part(8), part(0)};
    return true;
}

} // namespace fernhill::engine
