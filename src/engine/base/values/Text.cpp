/*
 * Writes numbers as text and reads them back, fills patterns, and cuts, joins and converts UTF-8.
 * Format finds the placeholders and hands each argument to Formed, which picks a plural or turns
 * the form into digit counts for WithPlaces. That works on the written decimal digits, not on the
 * binary value. The UTF-8 readers share TakeLetter, which shortens the view it is given, so their
 * loops end when the view is empty.
 */
#include "engine/base/values/Text.h"

#include <charconv>
#include <cmath>

namespace fernhill::engine {

namespace {

template <class N>
std::string Written(N value)
{
    if (!std::isfinite(value))
        return std::isnan(value) ? "NaN" : value > 0 ? "Infinity" : "-Infinity";
    if (value == 0)
        return "0";   // also for minus nought
    char buffer[400]; // the smallest double has 325 places
    return {buffer, std::to_chars(buffer, std::end(buffer), value, std::chars_format::fixed).ptr};
}

template <class N>
std::optional<N> Parsed(std::string_view text)
{
    text = Trim(text);
    // from_chars takes no plus sign, so one is dropped here. "+-5" keeps its plus and fails.
    if (text.size() > 1 && text[0] == '+' && text[1] != '-')
        text.remove_prefix(1);
    N value{};
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    // from_chars stops at the first character that doesn't fit, so "12px" is refused by the second
    // test.
    if (error != std::errc() || end != text.data() + text.size())
        return std::nullopt;
    if constexpr (std::is_floating_point_v<N>) {
        // from_chars also reads "inf" and "nan", which don't count as numbers here.
        if (!std::isfinite(value))
            return std::nullopt;
    }
    return value;
}

// A decimal number with `least` to `most` places, half away from zero. Rounding the written digits
// gives what a player expects: 1.005 with two places is 1.01.
std::string WithPlaces(std::string number, size_t wholeDigits, size_t least, size_t most)
{
    const bool negative = number.starts_with('-');
    std::string whole = number.substr(negative, number.find('.') - negative);
    std::string places = number.find('.') == std::string::npos ? "" : number.substr(number.find('.') + 1);

    // The first dropped digit alone decides. For 1.005 with two places it is the 5, so the digits
    // 100 become 101.
    const bool up = places.size() > most && places[most] >= '5';
    places.resize(std::min(places.size(), most));
    std::string digits = whole + places;
    if (up) {
        // Carries through nines: 9.99 with one place has the digits 99, which become 00 and then
        // 100, giving 10.0.
        size_t i = digits.size();
        while (i > 0 && digits[i - 1] == '9')
            digits[--i] = '0';
        if (i > 0)
            ++digits[i - 1];
        else
            digits.insert(0, 1, '1');
    }
    // Cut by the number of places, counted from the end, because a carry may have made the whole
    // part longer.
    whole = digits.substr(0, digits.size() - places.size());
    places = digits.substr(whole.size());

    while (places.size() > least && places.back() == '0')
        places.pop_back();
    places.resize(std::max(places.size(), least), '0');
    // All leading noughts go before the padding, so with no whole digits asked for 0.5 becomes
    // ".5".
    whole.erase(0, std::min(whole.find_first_not_of('0'), whole.size()));
    if (whole.size() < wholeDigits)
        whole.insert(0, wholeDigits - whole.size(), '0');

    // A number that rounds to nought loses its minus: -0.001 with two places is "0.00".
    const bool isNought = (whole + places).find_first_not_of('0') == std::string::npos;
    return (negative && !isNought ? "-" : "") + whole + (places.empty() ? "" : "." + places);
}

std::string Formed(const TextArg& arg, std::string_view form)
{
    const std::string& number = arg.Text();
    // The plural choice comes first and compares text, so it also works for arguments that aren't
    // numbers.
    if (const size_t bar = form.find('|'); bar != std::string_view::npos)
        return std::string(number == "1" ? form.substr(0, bar) : form.substr(bar + 1));
    // The letters N and y catch "NaN", "Infinity" and "-Infinity", which have no digits to round.
    if (form.empty() || !arg.IsNumber() || number.find_first_of("Ny") != std::string::npos)
        return number;

    const char kind = form.front();
    // A missing or unreadable count takes the default; the limit of 99 bounds the padding.
    const auto count = [&](int byDefault) {
        return size_t(std::clamp(ParseInt(form.substr(1)).value_or(byDefault), 0, 99));
    };
    if (kind == 'D' || kind == 'd')
        return WithPlaces(number, count(1), 0, 0);
    if (kind == 'F' || kind == 'f')
        return WithPlaces(number, 1, count(2), count(2));
    const std::string_view whole = form.substr(0, form.find('.'));
    // The form "0.0#" gives one whole digit, at least one place and at most two, so 3 becomes
    // "3.0" and 2.345 becomes "2.35". The minimum keeps substr in range for a form without a
    // point.
    const std::string_view places = form.substr(std::min(whole.size() + 1, form.size()));
    const auto noughts = [](std::string_view part) { return size_t(std::count(part.begin(), part.end(), '0')); };
    return WithPlaces(number, noughts(whole), noughts(places), places.size());
}

// Takes one letter from the front; what is no UTF-8 costs one byte and gives U+FFFD.
char32_t TakeLetter(std::string_view& text)
{
    // Past the end this reads 0, which is no continuation byte, so a letter that is cut off counts
    // as bad.
    const auto byte = [&](size_t i) { return i < text.size() ? uint8_t(text[i]) : uint8_t(0); };
    const uint8_t first = byte(0);
    // 0xc0 and 0xc1 could only start overlong forms, and bytes from 0xf5 would go beyond U+10FFFF.
    const size_t length = first < 0x80                    ? 1
                          : first >= 0xc2 && first < 0xe0 ? 2
                          : (first & 0xf0) == 0xe0        ? 3
                          : first >= 0xf0 && first < 0xf5 ? 4
                                                          : 0;

    // The shift drops the length marks: a start byte of two keeps its low 5 bits, one of three its
    // low 4.
    char32_t letter = length == 1 ? first : first & (0x7fu >> length);
    bool good = length > 0;
    for (size_t i = 1; i < length; ++i) {
        good = good && (byte(i) & 0xc0) == 0x80;
        letter = letter << 6 | (byte(i) & 0x3f);
    }
    // Indexed by length: a letter below its entry was written with more bytes than it needs and is
    // refused, as are surrogates.
    constexpr char32_t Smallest[] = {0, 0, 0x80, 0x800, 0x10000};
    good = good && letter >= Smallest[length] && letter <= 0x10ffff && !(letter >= 0xd800 && letter < 0xe000);
    text.remove_prefix(good ? length : 1);
    return good ? letter : U'\ufffd';
}

} // namespace

std::string ToText(int64_t value)
{
    return std::to_string(value);
}

std::string ToText(uint64_t value)
{
    return std::to_string(value);
}

std::string ToText(float value)
{
    return Written(value);
}

std::string ToText(double value)
{
    return Written(value);
}

std::string ToText(bool value)
{
    return value ? "True" : "False";
}

std::optional<int> ParseInt(std::string_view text)
{
    return Parsed<int>(text);
}

std::optional<int64_t> ParseInt64(std::string_view text)
{
    return Parsed<int64_t>(text);
}

std::optional<float> ParseFloat(std::string_view text)
{
    return Parsed<float>(text);
}

std::optional<double> ParseDouble(std::string_view text)
{
    return Parsed<double>(text);
}

std::string Format(std::string_view pattern, std::initializer_list<TextArg> args)
{
    std::string result;
    for (size_t i = 0; i < pattern.size();) {
        const char c = pattern[i];
        // Doubled braces are taken before placeholders, so "{{0}}" gives "{0}" and uses no
        // argument.
        if ((c == '{' || c == '}') && i + 1 < pattern.size() && pattern[i + 1] == c) {
            result += c;
            i += 2;
            continue;
        }
        // A single closing brace, or an opening one that is never closed, is copied as it stands.
        const size_t end = c == '{' ? pattern.find('}', i) : std::string_view::npos;
        if (end == std::string_view::npos) {
            result += c;
            ++i;
            continue;
        }
        const std::string_view place = pattern.substr(i + 1, end - i - 1);
        // Without a colon this is the length of the place, which leaves an empty form.
        const size_t colon = std::min(place.find(':'), place.size());
        const std::optional<int> index = ParseInt(place.substr(0, colon));
        if (index && *index >= 0 && size_t(*index) < args.size())
            result += Formed(args.begin()[*index], place.substr(std::min(colon + 1, place.size())));
        else
            result += pattern.substr(i, end + 1 - i);
        i = end + 1;
    }
    return result;
}

double RoundHalfEven(double value)
{
    // Follows the current floating-point rounding mode, which is half to even unless something
    // changes it.
    return std::nearbyint(value);
}

double RoundHalfAway(double value)
{
    return std::round(value);
}

std::string_view Trim(std::string_view text)
{
    constexpr std::string_view Blanks = " \t\r\n\v\f";
    const size_t start = text.find_first_not_of(Blanks);
    if (start == std::string_view::npos)
        return {};
    return text.substr(start, text.find_last_not_of(Blanks) + 1 - start);
}

bool IsBlank(std::string_view text)
{
    return Trim(text).empty();
}

std::vector<std::string> Split(std::string_view text, char separator, bool keepEmpty)
{
    std::vector<std::string> parts;
    // The end itself is a valid start, so "a," gives "a" and an empty part, and an empty text
    // gives one empty part.
    for (size_t start = 0; start <= text.size();) {
        const size_t end = std::min(text.find(separator, start), text.size());
        if (keepEmpty || end > start)
            parts.emplace_back(text.substr(start, end - start));
        start = end + 1;
    }
    return parts;
}

std::string Join(const std::vector<std::string>& parts, std::string_view separator)
{
    std::string result;
    for (const std::string& part : parts) {
        // Compared by address, not by an empty result, so an empty first part still gets its
        // separator.
        if (&part != parts.data())
            result += separator;
        result += part;
    }
    return result;
}

std::string Replace(std::string_view text, std::string_view what, std::string_view with)
{
    // An empty text would be found at every start without moving on, and the loop would not end.
    if (what.empty())
        return std::string(text);
    std::string result;
    for (size_t start = 0;;) {
        const size_t found = text.find(what, start);
        result += text.substr(start, found - start);
        if (found == std::string_view::npos)
            return result;
        result += with;
        start = found + what.size();
    }
}

std::string ToLower(std::string_view text)
{
    std::string result(text);
    // Bytes from 0x80 stay as they are, so longer UTF-8 letters survive.
    for (char& c : result)
        c = c >= 'A' && c <= 'Z' ? char(c + 32) : c;
    return result;
}

std::string ToUpper(std::string_view text)
{
    std::string result(text);
    for (char& c : result)
        c = c >= 'a' && c <= 'z' ? char(c - 32) : c;
    return result;
}

std::u32string ToUtf32(std::string_view text)
{
    std::u32string result;
    while (!text.empty())
        result += TakeLetter(text);
    return result;
}

std::string ToUtf8(std::u32string_view text)
{
    std::string result;
    for (char32_t letter : text) {
        if (letter > 0x10ffff || (letter >= 0xd800 && letter < 0xe000))
            letter = U'\ufffd';
        // The number of bytes after the first. U+00E9 needs one: 0xc0 | 3, then 0x80 | 0x29, which
        // is C3 A9.
        const int more = letter < 0x80 ? 0 : letter < 0x800 ? 1 : letter < 0x10000 ? 2 : 3;
        constexpr uint8_t Start[] = {0, 0xc0, 0xe0, 0xf0};
        result += char(Start[more] | (letter >> (6 * more)));
        for (int i = more - 1; i >= 0; --i)
            result += char(0x80 | ((letter >> (6 * i)) & 0x3f));
    }
    return result;
}

size_t Utf16Length(std::string_view text)
{
    size_t length = 0;
    // Letters above U+FFFF take a surrogate pair in UTF-16.
    while (!text.empty())
        length += TakeLetter(text) > 0xffff ? 2 : 1;
    return length;
}

} // namespace fernhill::engine
