/*
 * Splits a tagged text into plain text and spans in a single pass. Read copies everything up to
 * the next angle bracket, ReadTag has SpanOf interpret the tag, and spans stay on a list of open
 * tags until Close or the end of the text sets their end. Whatever isn't a valid tag is kept as
 * literal text.
 */
#include "engine/draw/TextMarkup.h"

#include "engine/base/records/MathFields.h"
#include "engine/base/values/Text.h"

namespace fernhill::engine {
namespace {

std::optional<Color> ColorOf(std::string_view text)
{
    static constexpr std::pair<std::string_view, std::string_view> names[] = {
        {"black", "#000000"}, {"white", "#ffffff"},  {"grey", "#808080"},   {"red", "#d92f3c"},  {"green", "#3f9a36"},
        {"blue", "#2b6fc4"},  {"yellow", "#fbbb32"}, {"orange", "#f08a3c"}, {"pink", "#e8789a"}, {"purple", "#7048a0"},
    };
    // A known name is replaced by its hex value; anything else goes to ParseColor unchanged.
    for (const auto& [name, value] : names) {
        if (text == name)
            text = value;
    }
    Color color;
    return ParseColor(text, color) ? std::optional(color) : std::nullopt;
}

// A number, or a percentage of the surrounding size; 0 for anything else.
float SizeOf(std::string_view text, float around)
{
    constexpr float Largest = 1000;
    // With 34 around it, "50%" gives 17. Negative numbers become 0, which SpanOf rejects.
    const bool isShare = text.ends_with('%');
    const float number = ParseFloat(text.substr(0, text.size() - isShare)).value_or(0);
    return std::clamp(isShare ? number / 100 * around : number, 0.0f, Largest);
}

std::string_view WithoutQuotes(std::string_view value)
{
    // The length check keeps a single quotation mark from counting as both opening and closing.
    const bool isQuoted =
        value.size() > 1 && (value.front() == '"' || value.front() == '\'') && value.back() == value.front();
    return isQuoted ? value.substr(1, value.size() - 2) : value;
}

// Good for one Read, which moves the result out. Open tags refer to the text by view, so it must
// outlive the call.
class MarkupReader {
public:
    explicit MarkupReader(float fontSize) : m_fontSize(fontSize) {}

    TextMarkup Read(std::string_view text)
    {
        while (!text.empty()) {
            const size_t start = text.find('<');
            m_markup.plain += text.substr(0, start);
            if (start == text.npos)
                break;
            const size_t end = text.find('>', start);
            if (end != text.npos && ReadTag(text.substr(start + 1, end - start - 1))) {
                text.remove_prefix(end + 1);
            } else {
                // Skips only the bracket, so a real tag behind it is still found: "1 < 2 <b>x</b>"
                // becomes "1 < 2 x" with a bold x.
                m_markup.plain += '<';
                text.remove_prefix(start + 1);
            }
        }
        // Tags that were never closed apply up to the end.
        for (const Open& left : m_open)
            m_markup.spans[left.span].end = m_markup.plain.size();
        return std::move(m_markup);
    }

private:
    struct Open {
        std::string_view name;
        // An index, since the vector of spans may move as it grows.
        size_t span;
    };

    // False for an unknown tag.
    bool ReadTag(std::string_view tag)
    {
        if (tag.starts_with('/'))
            return Close(Trim(tag.substr(1)));

        const size_t equals = tag.find('=');
        const std::string_view name = Trim(tag.substr(0, equals));
        std::optional<TextMarkup::Span> span =
            SpanOf(name, equals == tag.npos ? std::string_view() : WithoutQuotes(Trim(tag.substr(equals + 1))));
        if (!span)
            return false;
        // A sprite ends at once and needs no closing tag. Its placeholder takes three bytes, so a
        // span starting at 4 ends at 7.
        if (!span->sprite.empty()) {
            m_markup.plain += "\uFFFC";
            span->end = m_markup.plain.size();
        } else {
            m_open.push_back({name, m_markup.spans.size()});
        }
        // Added on opening, not on closing, which puts enclosing spans before inner ones.
        m_markup.spans.push_back(std::move(*span));
        return true;
    }

    // Percentages refer to the size given to the reader, not to an enclosing size tag: "50%"
    // inside a size of 60 is still 17 in a text of 34.
    std::optional<TextMarkup::Span> SpanOf(std::string_view name, std::string_view value) const
    {
        TextMarkup::Span span{.start = m_markup.plain.size()};
        if (name == "b" && value.empty())
            span.bold = true;
        else if (name == "color" && ColorOf(value))
            span.color = ColorOf(value);
        else if (name == "size" && SizeOf(value, m_fontSize) > 0)
            span.size = SizeOf(value, m_fontSize);
        else if (name == "sprite" && !value.empty())
            span.sprite = value;
        else
            return std::nullopt;
        return span;
    }

    // Ends the innermost open tag of this name.
    bool Close(std::string_view name)
    {
        // Tags needn't be nested properly: closing an outer one leaves those opened after it in
        // effect.
        const auto open = std::ranges::find(m_open.rbegin(), m_open.rend(), name, &Open::name);
        if (open == m_open.rend())
            return false;
        m_markup.spans[open->span].end = m_markup.plain.size();
        // Converts the reverse iterator into a forward one to the same element.
        m_open.erase(std::next(open).base());
        return true;
    }

    float m_fontSize;
    TextMarkup m_markup;
    std::vector<Open> m_open;
};

} // namespace

TextMarkup ReadMarkup(std::string_view text, float fontSize)
{
    return MarkupReader(fontSize).Read(text);
}

} // namespace fernhill::engine
