/*
 * Parses text with simdjson and copies the result into Values on request. Each thread keeps one
 * spare parser, which a ParsedJson takes when it is built and returns when it is destroyed. If
 * parsing fails, the text is walked a second time by the slower FaultFinder, which supplies the
 * place and the expectation for the JsonError. The parsed elements live in the parser's memory, so
 * they must not be used after their ParsedJson is gone.
 */
#include "engine/base/records/ParsedJson.h"

#include "engine/base/values/Text.h"

#include <charconv>

namespace fernhill::engine {
namespace {

// A parser's buffers are worth keeping for the next text of the thread. It is taken out while in use,
// because a record may read another text while it is being read itself.
thread_local std::unique_ptr<simdjson::dom::parser> t_spare;
// A parser that has grown beyond this capacity is freed, so one huge text doesn't hold its memory
// for the life of the thread.
constexpr size_t MostKept = 256 * 1024;

// Finds where a text breaks, which the fast parser doesn't tell.
class FaultFinder {
public:
    // A recursive descent over the JSON grammar. The parsing methods return nullptr on success,
    // with m_at behind what they read, or else a phrase for what was expected, with m_at left at
    // the fault.
    explicit FaultFinder(std::string_view text) : m_text(text) {}

    // What was expected at Position(); nullptr when nothing is wrong.
    const char* Find()
    {
        if (const char* fault = AnyValue(1))
            return fault;
        SkipBlanks();
        return m_at < m_text.size() ? "nothing more" : nullptr;
    }

    size_t Position() const { return std::min(m_at, m_text.size()); }

private:
    // The end reads as '\0', which matches no token, so callers can look ahead without checking
    // bounds.
    char Next() const { return m_at < m_text.size() ? m_text[m_at] : '\0'; }

    bool Take(char c)
    {
        if (Next() != c)
            return false;
        ++m_at;
        return true;
    }

    void SkipBlanks()
    {
        while (m_at < m_text.size() && std::string_view(" \t\r\n").find(m_text[m_at]) != std::string_view::npos)
            ++m_at;
    }

    const char* AnyValue(int depth)
    {
        SkipBlanks();
        switch (Next()) {
        case '{': return Group(depth, '}');
        case '[': return Group(depth, ']');
        case '"': return Text();
        case 't': return Word("true");
        case 'f': return Word("false");
        case 'n': return Word("null");
        // Also takes whatever can't start a value; Number finds no digits there and reports "a
        // value".
        default: return Number();
        }
    }

    const char* Group(int depth, char end)
    {
        // The outermost group has depth 1, so 256 levels pass and the 257th is refused, the same
        // limit as in JsonWriter.
        if (depth > MaxJsonDepth)
            return "fewer objects inside each other";
        ++m_at;
        SkipBlanks();
        if (Take(end))
            return nullptr;
        // A comma always demands another entry: "[1,]" comes back here and fails at the bracket
        // with "a value".
        do {
            SkipBlanks();
            if (end == '}') {
                if (Next() != '"')
                    return "a name in quotes";
                if (const char* fault = Text())
                    return fault;
                SkipBlanks();
                if (!Take(':'))
                    return "':'";
            }
            if (const char* fault = AnyValue(depth + 1))
                return fault;
            SkipBlanks();
        } while (Take(','));
        if (Take(end))
            return nullptr;
        return end == '}' ? "',' or '}'" : "',' or ']'";
    }

    // Starts on the opening quote and ends behind the closing one.
    const char* Text()
    {
        for (++m_at; m_at < m_text.size(); ++m_at) {
            const unsigned char c = static_cast<unsigned char>(m_text[m_at]);
            if (c == '"')
                return ++m_at, nullptr;
            if (c < 0x20)
                return "a closing quote, or an escape for this character";
            if (c == '\\') {
                if (const char* fault = Escape())
                    return fault;
            } else if (c >= 0x80) {
                // The lead byte tells the length of the sequence. A stray continuation byte is
                // given 2 and then fails the validation, with m_at still on it.
                const size_t length = c >= 0xf0 ? 4 : c >= 0xe0 ? 3 : 2;
                if (m_at + length > m_text.size() || !simdjson::validate_utf8(&m_text[m_at], length))
                    return "text in UTF-8";
                // Stops on the last byte of the character, because the loop takes one more step.
                m_at += length - 1;
            }
        }
        return "a closing quote";
    }

    // Called on the backslash; leaves m_at on the last character of the escape, and the loop in
    // Text steps past it.
    const char* Escape()
    {
        const char c = m_at + 1 < m_text.size() ? m_text[m_at + 1] : '\0';
        if (c == 'u') {
            const std::string_view digits = m_text.substr(std::min(m_at + 2, m_text.size()), 4);
            if (digits.size() < 4 || digits.find_first_not_of("0123456789abcdefABCDEF") != digits.npos)
                return "four hexadecimal digits after '\\u'";
            // From the backslash over the 'u' to the fourth digit.
            m_at += 5;
            return nullptr;
        }
        if (c == '\0' || std::string_view("\"\\/bfnrt").find(c) == std::string_view::npos)
            return "a known escape after '\\'";
        ++m_at;
        return nullptr;
    }

    const char* Word(std::string_view word)
    {
        if (m_text.substr(m_at, word.size()) != word)
            return "a value";
        m_at += word.size();
        return nullptr;
    }

    size_t Digits()
    {
        const size_t start = m_at;
        while (Next() >= '0' && Next() <= '9')
            ++m_at;
        return m_at - start;
    }

    template <class Number>
    static bool Fits(std::string_view text)
    {
        // The grammar has been checked by now, so an error here means the number is out of range.
        Number value;
        return std::from_chars(text.data(), text.data() + text.size(), value).ec == std::errc();
    }

    // Faults that concern the number as a whole move back to its start. A missing digit is
    // reported where it should stand, so "1." fails behind the point.
    const char* Number()
    {
        const size_t start = m_at;
        Take('-');
        const bool leadingZero = Next() == '0';
        const size_t whole = Digits();
        if (whole == 0)
            return m_at = start, "a value";
        // "0" and "-0.5" are fine, "01" is not.
        if (leadingZero && whole > 1)
            return m_at = start, "a number without leading zeros";
        const bool point = Take('.');
        if (point && Digits() == 0)
            return "a digit";
        const bool exponent = Take('e') || Take('E');
        if (exponent && !Take('+'))
            Take('-');
        if (exponent && Digits() == 0)
            return "a digit";
        const std::string_view number = m_text.substr(start, m_at - start);
        // Whole numbers may use the signed or the unsigned range, so 18446744073709551615 passes
        // and one more fails. With a point or an exponent the range of a double counts, which
        // 1e400 exceeds.
        if (point || exponent ? !Fits<double>(number) : !Fits<int64_t>(number) && !Fits<uint64_t>(number))
            return m_at = start, "a number that fits into 64 bits";
        return nullptr;
    }

    std::string_view m_text;
    size_t m_at = 0;
};

[[noreturn]] void ThrowFault(std::string_view text, simdjson::error_code error)
{
    FaultFinder finder(text);
    const char* expected = finder.Find();

    const std::string_view before = text.substr(0, finder.Position());
    // Without a line break rfind gives npos, and npos + 1 wraps to 0, the start of the text.
    const std::string_view start = before.substr(before.rfind('\n') + 1);
    const int line = int(std::count(before.begin(), before.end(), '\n')) + 1;
    // Skips UTF-8 continuation bytes, so a character of several bytes counts as one column.
    const int column = int(std::count_if(start.begin(), start.end(), [](char c) { return (c & 0xc0) != 0x80; })) + 1;
    // When the finder has no objection although simdjson had one, simdjson's own message is used.
    throw JsonError("Broken JSON at line " + ToText(line) + ", column " + ToText(column) + ": " +
                        (expected ? std::string("expected ") + expected : simdjson::error_message(error)),
                    line, column);
}

} // namespace

// The spare is empty on a thread's first text and while another ParsedJson holds it; then a new
// parser is made.
ParsedJson::ParsedJson(std::string_view text) : m_parser(std::move(t_spare))
{
    if (text.starts_with("\xef\xbb\xbf")) // some editors' mark of a UTF-8 file
        text.remove_prefix(3);
    if (!m_parser) {
        m_parser = std::make_unique<simdjson::dom::parser>();
        if (m_parser->allocate(4096, MaxJsonDepth + 1))
            throw std::bad_alloc();
    }
    // If this throws, the destructor doesn't run, so the parser is freed with the member instead
    // of being kept, and the next text starts with a new one.
    if (const simdjson::error_code error = m_parser->parse(text.data(), text.size()).get(m_root))
        ThrowFault(text, error);
}

ParsedJson::~ParsedJson()
{
    // With nested reads the inner parser is returned first and then replaced by the outer one, so
    // a single spare remains.
    if (m_parser->capacity() <= MostKept)
        t_spare = std::move(m_parser);
}

// Copies the tree recursively, including its strings, so the result no longer depends on the
// parser.
Value ToValue(simdjson::dom::element json)
{
    using simdjson::dom::element_type;
    switch (json.type()) {
    case element_type::BOOL: return bool(json);
    case element_type::INT64: return int64_t(json);
    // These start at 2^63, beyond int64_t. As doubles they keep their size but may lose their last
    // digits, and AsInt64 gives its default for them.
    case element_type::UINT64: return double(uint64_t(json)); // too large for a whole number here
    case element_type::DOUBLE: return double(json);
    case element_type::STRING: return std::string_view(json);
    case element_type::ARRAY: {
        const simdjson::dom::array array = json;
        Value list = Value::List();
        std::vector<Value>& items = list.EditItems();
        items.reserve(array.size());
        for (const simdjson::dom::element item : array)
            items.push_back(ToValue(item));
        return list;
    }
    case element_type::OBJECT: {
        const simdjson::dom::object members = json;
        Value object = Value::Object();
        std::vector<Value::Member>& edited = object.EditMembers();
        edited.reserve(members.size());
        // Duplicate names are all kept, in the order of the text; Find settles which one counts.
        for (const auto [name, value] : members)
            edited.emplace_back(name, ToValue(value));
        return object;
    }
    case element_type::NULL_VALUE: break;
    }
    return {};
}

} // namespace fernhill::engine
