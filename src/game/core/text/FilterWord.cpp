/*
 * Checks and masks typed text against a set of forbidden words. The constructor brings the words
 * into one form, lower case and plain width, and notes the longest. Both public methods then try
 * the parts of the text from each position and ask the private IsIllegal about each part. Text is
 * handled as UTF-32, so that an index or a length counts whole code points rather than bytes.
 */
#include "game/core/text/FilterWord.h"

#include "bundles/GameBundleManagerExtensions.h"
#include "engine/base/values/Text.h"

namespace fernhill {

namespace {

char32_t Lower(char32_t c)
{
    return c >= 'A' && c <= 'Z' ? c + 32 : c;
}

// Converts full-width letters and spaces to plain ones.
char32_t ToDBC(char32_t c)
{
    // The wide space lies outside the block below and needs its own case. The others keep a fixed
    // distance: U+FF21 becomes U+0041, "A".
    if (c == 0x3000)
        return ' ';
    return c >= 0xFF01 && c <= 0xFF5E ? c - 0xFEE0 : c;
}

bool isCHS(char32_t c)
{
    return c >= 0x4E00 && c <= 0x9FA5;
}

std::string_view TextOf(const Asset<TextAsset>& asset)
{
    return asset ? asset->text : std::string_view();
}

} // namespace

// The loaded text lives until the other constructor has finished, which copies each word out of
// the view.
FilterWord::FilterWord() : FilterWord(TextOf(GameBundleManagerExtensions::GetTxt("Config/BadWords"))) {}

FilterWord::FilterWord(std::string_view badWords)
{
    // Returns and tabs become line ends, so words may also be separated by tabs. Empty parts are
    // dropped, as an empty word has no place in the set.
    for (const std::string& line : Split(Replace(Replace(badWords, "\r", "\n"), "\t", "\n"), '\n', false)) {
        std::u32string word = ToUtf32(line);
        m_maxLength = std::max(m_maxLength, word.size());
        std::ranges::transform(word, word.begin(), [](char32_t c) { return Lower(ToDBC(c)); });
        m_wordSet.insert(std::move(word));
    }
}

// True means allowed, as in the public overload. The part must not be empty, because its first and
// last characters are read.
bool FilterWord::IsIllegal(const std::u32string& source, size_t index, size_t length) const
{
    std::u32string part = source.substr(index, length);
    if (part.front() <= 255)
        std::ranges::transform(part, part.begin(), Lower);
    if (m_wordSet.contains(part))
        return false;
    // Only a part that begins and ends with a Chinese character is tried again without what lies
    // between: "坏-人" is then looked up as "坏人".
    if (!isCHS(part.front()) || !isCHS(part.back()))
        return true;
    std::erase_if(part, [](char32_t c) { return !isCHS(c); }); // signs between the letters don't help
    return !m_wordSet.contains(part);
}

bool FilterWord::IsIllegal(std::string_view source) const
{
    const std::u32string text = ToUtf32(source);
    for (size_t index = 0; index < text.size(); ++index) {
        // Lengths aren't limited to the longest word, since signs between the letters stretch a
        // part. The number of parts grows with the square of the length: 20 characters have 210.
        for (size_t length = 1; length <= text.size() - index; ++length) {
            if (!IsIllegal(text, index, length))
                return false;
        }
    }
    return true;
}

std::string FilterWord::ReplaceBadWord(std::string_view source, char32_t replaceChar) const
{
    const std::u32string text = ToUtf32(source);
    // Masks go into a copy while the search reads the original, so a word that overlaps a masked
    // one is still found.
    std::u32string masked = text;
    for (size_t index = 0; index < text.size(); ++index) {
        for (size_t length = 1; length <= std::min(m_maxLength, text.size() - index); ++length) {
            if (!IsIllegal(text, index, length))
                std::fill_n(masked.begin() + ptrdiff_t(index), length, replaceChar);
        }
    }
    return ToUtf8(masked);
}

} // namespace fernhill
