#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace fernhill::engine {

enum class Indent { Compact, Pretty };

// Writes JSON text piece by piece; commas, line breaks and escapes are added automatically:
//
//     JsonWriter out;
//     out.BeginObject();
//     out.Name("count");
//     out.Int(3);
//     out.EndObject();
//     Send(out.Take());
class JsonWriter {
public:
    explicit JsonWriter(Indent indent = Indent::Compact) : m_pretty(indent == Indent::Pretty) {}

    void BeginObject() { Begin('{'); }
    void EndObject() { End('}'); }
    void BeginList() { Begin('['); }
    void EndList() { End(']'); }

    // The name of the next value, inside an object.
    void Name(std::string_view name);

    void None();
    void Bool(bool value);
    void Int(int64_t value);
    void UInt(uint64_t value);
    void Float(float value); // keeps the decimal point, "3.0", so that it reads back as a float
    void Double(double value);
    void Text(std::string_view value);

    std::string Take() { return std::move(m_text); }

private:
    void Begin(char bracket);
    void End(char bracket);
    void Separate();
    void NewLine();
    void Quote(std::string_view text);
    template <class Number>
    void Whole(Number value);
    template <class Number>
    void Real(Number value);

    std::string m_text;
    int m_depth = 0;
    bool m_pretty;
    bool m_first = true; // the open object or list is still empty
    bool m_afterName = false;
};

// The deepest nesting that is written or read; more is an error.
inline constexpr int MaxJsonDepth = 256;

} // namespace fernhill::engine
