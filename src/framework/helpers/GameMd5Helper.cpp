/*
 * Hashes texts and files with the device's MD5 and rewrites the white space of JSON.
 * GetJsonFileMD5 hashes the compressed text, so two files that differ only in indentation or line
 * breaks get the same hash. Compress and Format walk the text one character at a time and ask a
 * StringWatch about each, because a bracket, comma or blank inside a string is content.
 */
#include "framework/helpers/GameMd5Helper.h"

#include "engine/device/Device.h"
#include "engine/device/Files.h"

namespace fernhill {

namespace {

// Fed with a JSON text character by character, tells which ones are inside a string.
class StringWatch {
public:
    bool IsInside(char c)
    {
        if (!m_inside)
            return m_inside = c == '"';
        // The character after a backslash can't end the string, be it a quote or a second
        // backslash.
        if (m_escaped)
            m_escaped = false;
        else if (c == '\\')
            m_escaped = true;
        else if (c == '"')
            m_inside = false;
        return true; // its quotes are part of it
    }

private:
    bool m_inside = false, m_escaped = false;
};

} // namespace

std::string GameMd5Helper::GetStringMD5(std::string_view content)
{
    return Device::Md5(content);
}

std::string GameMd5Helper::GetByteFileMD5(const std::filesystem::path& path)
{
    const std::optional<std::string> bytes = Files::Read(path);
    return bytes ? GetBytesMD5(*bytes) : "";
}

std::string GameMd5Helper::GetJsonFileMD5(const std::filesystem::path& path)
{
    const std::optional<std::string> json = Files::Read(path);
    return json ? GetStringMD5(Compress(*json)) : "";
}

std::string GameMd5Helper::Compress(std::string_view json)
{
    std::string text;
    StringWatch strings;
    for (const char c : json) {
        // IsInside stands first because it must see each character; behind the other test it would
        // miss the quotes.
        if (strings.IsInside(c) || std::string_view(" \t\r\n").find(c) == std::string_view::npos)
            text += c;
    }
    return text;
}

std::string GameMd5Helper::Format(std::string_view json)
{
    const std::string compact = Compress(json);
    std::string text;
    StringWatch strings;
    size_t depth = 0;
    const auto newLine = [&] { text.append("\n").append(depth, '\t'); };

    char before = 0;
    for (const char c : compact) {
        const bool isString = strings.IsInside(c);
        const bool closes = !isString && (c == '}' || c == ']');
        // A surplus closing bracket leaves the depth at 0 instead of wrapping the unsigned number.
        if (closes && depth > 0)
            --depth;
        // "{}" stays together, while "[1,2]" puts the 2 and the closing bracket on new lines.
        if (closes ? before != '{' && before != '[' : before == '{')
            newLine(); // a list's first value stays beside its bracket
        text += c;
        if (!isString && (c == '{' || c == '['))
            ++depth;
        if (!isString && c == ',')
            newLine();
        if (!isString && c == ':')
            text += ' ';
        // Stored as a quote, a brace within a string can't cause a line break before the next
        // character.
        before = isString ? '"' : c;
    }
    return text;
}

} // namespace fernhill
