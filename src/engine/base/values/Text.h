#pragma once

#include <initializer_list>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

namespace fernhill::engine {

// Numbers as text: never a locale, never an exponent, the shortest form that reads back.
std::string ToText(int64_t value);
std::string ToText(uint64_t value);
std::string ToText(float value);
std::string ToText(double value);
std::string ToText(bool value); // "True", "False"
template <class N>
    requires std::is_integral_v<N>
std::string ToText(N value)
{
    if constexpr (std::is_signed_v<N>)
        return ToText(int64_t(value));
    else
        return ToText(uint64_t(value));
}

// Whole text must be the number; blanks around it are allowed. None otherwise.
std::optional<int> ParseInt(std::string_view text);
std::optional<int64_t> ParseInt64(std::string_view text);
std::optional<float> ParseFloat(std::string_view text);
std::optional<double> ParseDouble(std::string_view text);

// One argument of Format: anything with a ToText, or text.
class TextArg {
public:
    TextArg(std::string_view text) : m_text(text) {}
    TextArg(const std::string& text) : m_text(text) {}
    TextArg(const char* text) : m_text(text) {}
    template <class N>
        requires std::is_arithmetic_v<N>
    TextArg(N value) : m_text(ToText(value)), m_isNumber(!std::is_same_v<N, bool>)
    {
    }

    const std::string& Text() const { return m_text; }
    bool IsNumber() const { return m_isNumber; }

private:
    std::string m_text;
    bool m_isNumber = false;
};

// Fills "{0}", "{1:00}", "{0:0.0#}", "{0:D2}", "{0:F2}", rounding half away from zero; "{{" is a brace.
// "{0} {0:day|days}" writes the first form for exactly 1, the second for all else: "1 day", "0 days".
// A placeholder without an argument stays as it is written.
std::string Format(std::string_view pattern, std::initializer_list<TextArg> args);

template <class... Args>
std::string Format(std::string_view pattern, const Args&... args)
{
    return Format(pattern, {TextArg(args)...});
}

double RoundHalfEven(double value); // 2.5 gives 2
double RoundHalfAway(double value); // 2.5 gives 3

// UTF-8.
std::string_view Trim(std::string_view text);
bool IsBlank(std::string_view text);
std::vector<std::string> Split(std::string_view text, char separator, bool keepEmpty = true);
std::string Join(const std::vector<std::string>& parts, std::string_view separator);
std::string Replace(std::string_view text, std::string_view what, std::string_view with);
std::string ToLower(std::string_view text); // ASCII letters only
std::string ToUpper(std::string_view text);
std::u32string ToUtf32(std::string_view text); // bad bytes become U+FFFD
std::string ToUtf8(std::u32string_view text);
size_t Utf16Length(std::string_view text); // the length that stored texts use

} // namespace fernhill::engine
