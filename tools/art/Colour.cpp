#include "art/Colour.h"

#include <charconv>
#include <stdexcept>
#include <string>

namespace fernhill::art {
namespace {

constexpr struct {
    std::string_view name;
    Colour colour;
} Colours[] = {
    {"white", White}, {"ink", Ink},       {"ink soft", InkSoft}, {"bark", Bark},   {"edge", Edge},
    {"paper", Paper}, {"linen", Linen},   {"biscuit", Biscuit},  {"mint", Mint},   {"mist", Mist},
    {"blush", Blush}, {"butter", Butter}, {"lilac", Lilac},      {"night", Night}, {"alert", Alert},
};

constexpr struct {
    std::string_view name;
    Tone tone;
} Tones[] = {
    {"fern", Fern}, {"teal", Teal}, {"berry", Berry}, {"honey", Honey},
    {"plum", Plum}, {"wood", Wood}, {"stone", Stone},
};

const Tone* FindTone(std::string_view name)
{
    for (const auto& entry : Tones)
        if (entry.name == name)
            return &entry.tone;
    return nullptr;
}

} // namespace

Colour ParseColour(std::string_view text)
{
    if (text.size() == 7 && text[0] == '#') {
        unsigned hex = 0;
        const auto end = std::from_chars(text.data() + 1, text.data() + 7, hex, 16).ptr;
        if (end == text.data() + 7)
            return Rgb(hex);
    }
    for (const auto& entry : Colours)
        if (entry.name == text)
            return entry.colour;
    if (const Tone* tone = FindTone(text))
        return tone->main;
    if (text.ends_with(" light"))
        if (const Tone* tone = FindTone(text.substr(0, text.size() - 6)))
            return tone->light;
    if (text.ends_with(" dark"))
        if (const Tone* tone = FindTone(text.substr(0, text.size() - 5)))
            return tone->dark;
    throw std::runtime_error("no colour '" + std::string(text) + "'");
}

Tone ParseTone(std::string_view text)
{
    if (const Tone* tone = FindTone(text))
        return *tone;
    const Colour main = ParseColour(text);
    return {Mix(main, White, .18), main, Mix(main, Night, .4)};
}

} // namespace fernhill::art
