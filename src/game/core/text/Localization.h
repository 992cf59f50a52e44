#pragma once

#include <string>
#include <string_view>

namespace fernhill {

// The texts that the player reads. "%user_name%" becomes the player's name, "%parrot_name%" the parrot's, and any other
// "%Key%" the text of that key.
struct Localization {
    static std::string Get(std::string_view key);
    static std::string FillPlaceholders(std::string_view str);
};

} // namespace fernhill
