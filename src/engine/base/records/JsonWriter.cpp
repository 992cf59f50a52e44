/*
 * Appends JSON to one string without building a tree. Names, values and opening brackets first
 * pass through Separate, which uses m_first, m_afterName and m_depth to decide on a comma and a
 * new line. Callers must close each group with its matching End and give a name before each value
 * in an object, since these flags only place separators.
 */
#include "engine/base/records/JsonWriter.h"

#include "engine/base/errors/GameError.h"
#include "engine/base/values/Text.h"

#include <simdjson.h>

#include <charconv>

namespace fernhill::engine {

void JsonWriter::Name(std::string_view name)
{
    Separate();
    Quote(name);
    m_text += ':';
    if (m_pretty)
        m_text += ' ';
    // Makes the value's own Separate add nothing, so it follows the colon directly.
    m_afterName = true;
}

void JsonWriter::None()
{
    Separate();
    m_text += "null";
}

void JsonWriter::Bool(bool value)
{
    Separate();
    m_text += value ? "true" : "false";
}

void JsonWriter::Int(int64_t value)
{
    Whole(value);
}

void JsonWriter::UInt(uint64_t value)
{
    Whole(value);
}

void JsonWriter::Float(float value)
{
    Real(value);
}

void JsonWriter::Double(double value)
{
    Real(value);
}

void JsonWriter::Text(std::string_view value)
{
    Separate();
    Quote(value);
}

template <class Number>
void JsonWriter::Whole(Number value)
{
    Separate();
    // Enough for both 64-bit types, whose longest numbers take 20 characters.
    char digits[24];
    m_text.append(digits, std::to_chars(digits, std::end(digits), value).ptr);
}

template <class Number>
void JsonWriter::Real(Number value)
{
    // Tested before anything is appended. The last 60 characters of the text so far go into the
    // message to show where the value belongs.
    if (!std::isfinite(value)) {
        const size_t shown = std::min<size_t>(m_text.size(), 60);
        throw GameError("Infinity and \"not a number\" can't be written, after: " +
                        m_text.substr(m_text.size() - shown));
    }
    Separate();
    char digits[400]; // no exponents, so the smallest double needs more than 300
    const std::string_view text(digits, std::to_chars(digits, std::end(digits), value, std::chars_format::fixed).ptr);
    m_text += text;
    // Fixed notation prints 3.0 as "3", which would read back as a whole number; it becomes "3.0".
    if (text.find('.') == text.npos)
        m_text += ".0";
}

void JsonWriter::Begin(char bracket)
{
    // Comes before the depth grows, so the bracket is placed at its parent's indentation.
    Separate();
    if (++m_depth > MaxJsonDepth)
        throw GameError("Too many objects inside each other to write; does one hold itself?");
    m_text += bracket;
    m_first = true;
}

void JsonWriter::End(char bracket)
{
    // Lowered before the new line, so the closing bracket lines up with the line that opened the
    // group. An empty group stays on one line, as "{}".
    --m_depth;
    if (!m_first)
        NewLine();
    m_text += bracket;
    // The surrounding group now holds at least this one, so what follows needs a comma.
    m_first = false;
}

void JsonWriter::Separate()
{
    if (m_afterName) {
        m_afterName = false;
        return;
    }
    if (!m_first)
        m_text += ',';
    // A value at the top level starts the text without an empty line before it.
    if (m_depth > 0)
        NewLine();
    m_first = false;
}

void JsonWriter::NewLine()
{
    if (!m_pretty)
        return;
    m_text += '\n';
    m_text.append(size_t(m_depth) * 4, ' ');
}

void JsonWriter::Quote(std::string_view text)
{
    // Readers refuse a whole file for one bad byte, and a save must be readable.
    std::string mended;
    // Plain ASCII skips the validation. The view is then pointed at the mended string, which
    // therefore has to live until the end of the method.
    if (std::any_of(text.begin(), text.end(), [](char c) { return c & 0x80; }) &&
        !simdjson::validate_utf8(text.data(), text.size())) {
        mended = ToUtf8(ToUtf32(text));
        text = mended;
    }

    m_text += '"';
    size_t done = 0;
    for (size_t i = 0; i < text.size(); ++i) {
        const unsigned char c = static_cast<unsigned char>(text[i]);
        if (c >= 0x20 && c != '"' && c != '\\')
            continue;
        // Copies the run of plain characters since the last escape in one go. For a"b, the quote
        // at index 1 appends a, then the escaped quote, and the line after the loop appends b.
        m_text += text.substr(done, i - done);
        done = i + 1;
        m_text += '\\';
        switch (c) {
        case '"':
        case '\\': m_text += char(c); break;
        case '\n': m_text += 'n'; break;
        case '\r': m_text += 'r'; break;
        case '\t': m_text += 't'; break;
        default:
            m_text += "u00";
            m_text += "01"[c >> 4];
            m_text += "0123456789abcdef"[c & 15];
        }
    }
    m_text += text.substr(done);
    m_text += '"';
}

} // namespace fernhill::engine
