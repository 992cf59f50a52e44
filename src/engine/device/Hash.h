#pragma once

#include <string>
#include <string_view>

namespace fernhill::engine {

// The BLAKE2b hash of 16 bytes, in 32 hexadecimal digits.
std::string Hash128(std::string_view bytes);

// Whether a text from outside has that form, and may therefore name a file.
bool IsHash128(std::string_view text);

} // namespace fernhill::engine
