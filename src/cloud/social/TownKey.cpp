/*
 * Makes, checks and prints town keys. Make and Parse both end in the same twenty upper-case
 * letters without dashes, so ToText and SocialId give one result however the key was typed.
 */
#include "cloud/social/TownKey.h"

#include "engine/device/Device.h"

namespace fernhill {

namespace {

constexpr std::string_view Alphabet = "0123456789ABCDEFGHJKMNPQRSTVWXYZ"; // Crockford's Base32
constexpr size_t RandomLetters = 18, GroupSize = 5;

// A weighted sum modulo a prime: any one wrong letter and any two swapped ones change it.
std::string CheckLetters(std::string_view letters)
{
    constexpr size_t Prime = 1021; // the largest that two letters can hold
    size_t sum = 0;
    // Weights run from 2 to 19 and letter values differ by at most 31, so one wrong letter shifts
    // the sum by at most 589, less than the prime, and can't go unnoticed.
    for (size_t i = 0; i < letters.size(); ++i)
        sum += (i + 2) * Alphabet.find(letters[i]);
    sum %= Prime;
    // A sum of 100 gives 3 and 4, so "34".
    return {Alphabet[sum / Alphabet.size()], Alphabet[sum % Alphabet.size()]};
}

char Normalized(unsigned char typed)
{
    const char letter = char(std::toupper(typed));
    return letter == 'O' ? '0' : letter == 'I' || letter == 'L' ? '1' : letter;
}

} // namespace

TownKey TownKey::Make()
{
    std::string letters;
    // 256 is a multiple of 32, so the remainder favours no letter.
    for (const unsigned char byte : Device::RandomBytes(RandomLetters))
        letters += Alphabet[byte % Alphabet.size()];
    return TownKey(letters + CheckLetters(letters));
}

std::optional<TownKey> TownKey::Parse(std::string_view typed)
{
    std::string letters;
    for (const unsigned char letter : typed) {
        if (letter != '-' && !std::isspace(letter))
            letters += Normalized(letter);
    }
    if (letters.size() < RandomLetters || letters.find_first_not_of(Alphabet) != std::string::npos)
        return std::nullopt;
    // Whatever follows the first eighteen must equal the two check letters, so longer text fails
    // here too.
    if (letters.substr(RandomLetters) != CheckLetters(letters.substr(0, RandomLetters)))
        return std::nullopt;
    return TownKey(std::move(letters));
}

std::string TownKey::ToText() const
{
    std::string text;
    for (size_t i = 0; i < m_letters.size(); i += GroupSize)
        text += (i > 0 ? "-" : "") + m_letters.substr(i, GroupSize);
    return text;
}

std::string TownKey::SocialId() const
{
    return Device::Sha256("fernhill town key " + m_letters);
}

} // namespace fernhill
