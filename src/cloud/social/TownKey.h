#pragma once

#include "framework/Engine.h"

#include <optional>
#include <string>

namespace fernhill {

// The secret that opens a town on any computer: 18 random letters and digits, and two that check them.
class TownKey {
public:
    static TownKey Make();

    // Ignores case, dashes and blanks, and reads O as 0, I and L as 1. None for a mistyped key.
    static std::optional<TownKey> Parse(std::string_view typed);

    std::string ToText() const;   // in groups of five: "7K2QM-9XD4T-WBH3R-P6F8A"
    std::string SocialId() const; // the account's name; the key itself never leaves the device

private:
    explicit TownKey(std::string letters) : m_letters(std::move(letters)) {}

    std::string m_letters;
};

} // namespace fernhill
