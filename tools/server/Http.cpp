/*
 * Turns what a client sent into checked values: headers, path segments, JSON and required texts.
 * Bad input is thrown as a Refusal, and Response::Error makes such a Refusal into a JSON answer
 * with its status.
 */
#include "server/Http.h"

#include "engine/base/values/Text.h"

#include <algorithm>
#include <charconv>

namespace fernhill::server {

namespace {

constexpr int DeepestJson = 100;     // leaves room to wrap a stored object in an answer
constexpr size_t MostMembers = 1000; // of one object; members are searched one by one
constexpr int MostCommas = 100'000;  // a value takes far more memory than its text

std::string PercentDecoded(std::string_view text)
{
    std::string decoded;
    for (size_t i = 0; i < text.size(); ++i) {
        uint8_t byte = uint8_t(text[i]);
        if (byte == '%') {
            // A '%' at the very end gives an empty view here, not an exception, because substr
            // accepts a start equal to the size.
            const std::string_view digits = text.substr(i + 1, 2);
            const char* const end = std::from_chars(digits.begin(), digits.end(), byte, 16).ptr;
            // "%41" becomes "A"; "%4", "%G1" and "%00" are refused. A zero byte would end the text
            // early wherever it is used as a C string.
            Require(end - digits.begin() == 2 && byte != 0, Status::Malformed, "a bad escape in the path");
            i += 2;
        }
        decoded += char(byte);
    }
    return decoded;
}

// The outermost value has depth 0, so 101 nested lists pass, but a number inside the innermost one
// is refused.
void CheckSize(const Value& value, int depth)
{
    Require(depth <= DeepestJson, Status::Malformed, "the JSON is nested too deeply");
    Require(value.Members().size() <= MostMembers, Status::Malformed, "an object has too many members");
    for (const Value& item : value.Items())
        CheckSize(item, depth + 1);
    for (const auto& [name, member] : value.Members())
        CheckSize(member, depth + 1);
}

} // namespace

std::string Request::Header(const std::string& name) const
{
    const auto found = headers.find(name);
    return found == headers.end() ? std::string() : found->second;
}

std::vector<std::string> Request::Segments() const
{
    Require(path.starts_with('/'), Status::Malformed, "the path must start with a slash");
    std::vector<std::string> segments = Split(std::string_view(path).substr(1), '/');
    std::ranges::transform(segments, segments.begin(), PercentDecoded);
    return segments;
}

Response Response::Error(const Refusal& refusal)
{
    Value body;
    body.Set("error", refusal.what());
    Response response = Json(body);
    response.status = refusal.status;
    return response;
}

Value ParseJson(std::string_view text)
{
    // Counted before parsing, so that an oversized value is never built. Commas inside strings
    // count too.
    Require(std::ranges::count(text, ',') <= MostCommas, Status::Malformed, "the JSON has too many values");
    try {
        Value value = Value::Parse(text);
        CheckSize(value, 0);
        return value;
    } catch (const GameError&) {
        // Only the parser's errors are reworded; a Refusal from CheckSize is no GameError and
        // keeps its own reason.
        throw Refusal(Status::Malformed, "malformed JSON");
    }
}

std::string RequiredText(const Value& object, std::string_view name)
{
    std::string text = object[name].AsText();
    if (text.empty())
        throw Refusal(Status::Malformed, Format("\"{0}\" must be a text", name));
    return text;
}

} // namespace fernhill::server
