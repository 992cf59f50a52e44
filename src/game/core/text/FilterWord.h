#pragma once

#include "framework/wiring/SingletonClass.h"

#include <string>
#include <string_view>
#include <unordered_set>

namespace fernhill {

// Finds forbidden words in what players type. Made for short texts such as names.
class FilterWord final : public SingletonClass<FilterWord> {
public:
    explicit FilterWord(std::string_view badWords); // one a line

    // Despite the name, true means that the text is allowed.
    bool IsIllegal(std::string_view source) const;

    std::string ReplaceBadWord(std::string_view source, char32_t replaceChar) const;

private:
    friend class SingletonClass<FilterWord>;
    FilterWord(); // with the game's list

    bool IsIllegal(const std::u32string& source, size_t index, size_t length) const;

    std::unordered_set<std::u32string> m_wordSet;
    size_t m_maxLength = 0;
};

} // namespace fernhill
