#include "engine/draw/TextMarkup.h"

#include "engine/base/MathFields.h"
#include "engine/base/Text.h"

namespace fernhill::engine {
namespace {

std::optional<Color> ColorOf(std::string_view text)
{
    static constexpr std::pair<std::string_view, std::string_view> names[] = {
        {"black", "#000000"}, {"white", "#ffffff"},  {"grey", "#808080"},   {"red", "#d92f3c"},  {"green", "#3f9a36"},
        {"blue", "#2b6fc4"},  {"yellow", "#fbbb32"}, {"orange", "#f08a3c"}, {"pink", "#e8789a"}, {"purple", "#7048a0"},
    };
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
    const bool isShare = text.ends_with('%');
    const float number = ParseFloat(text.substr(0, text.size() - isShare)).value_or(0);
    return std::clamp(isShare ? number / 100 * around : number, 0.0f, Largest);
}

} // namespace

TextMarkup ReadMarkup(std::string_view text, float fontSize)
{
    TextMarkup markup;
    struct Open {
        std::string_view name;
        size_t span;
    };
    std::vector<Open> open;

    const auto read = [&](std::string_view tag) {
        if (tag.starts_with('/')) {
            const std::string_view name = Trim(tag.substr(1));
            for (size_t i = open.size(); i-- > 0;) {
                if (open[i].name != name)
                    continue;
                markup.spans[open[i].span].end = markup.plain.size();
                open.erase(open.begin() + ptrdiff_t(i));
                return true;
            }
            return false;
        }
        const size_t equals = tag.find('=');
        const std::string_view name = Trim(tag.substr(0, equals));
        std::string_view value = equals == tag.npos ? std::string_view() : Trim(tag.substr(equals + 1));
        if (value.size() > 1 && (value.front() == '"' || value.front() == '\'') && value.back() == value.front())
            value = value.substr(1, value.size() - 2);

        TextMarkup::Span span{.start = markup.plain.size()};
        if (name == "b" && value.empty())
            span.bold = true;
        else if (name == "color" && ColorOf(value))
            span.color = ColorOf(value);
        else if (name == "size" && SizeOf(value, fontSize) > 0)
            span.size = SizeOf(value, fontSize);
        else if (name == "sprite" && !value.empty())
            span.sprite = value;
        else
            return false;
        if (!span.sprite.empty()) {
            markup.plain += "\uFFFC";
            span.end = markup.plain.size();
        } else {
            open.push_back({name, markup.spans.size()});
        }
        markup.spans.push_back(std::move(span));
        return true;
    };

    while (!text.empty()) {
        const size_t start = text.find('<');
        markup.plain += text.substr(0, start);
        if (start == text.npos)
            break;
        const size_t end = text.find('>', start);
        if (end != text.npos && read(text.substr(start + 1, end - start - 1))) {
            text.remove_prefix(end + 1);
        } else {
            markup.plain += '<';
            text.remove_prefix(start + 1);
        }
    }
    for (const Open& left : open)
        markup.spans[left.span].end = markup.plain.size();
    return markup;
}

} // namespace fernhill::engine
