#pragma once

#include <string>
#include <string_view>

namespace fernhill::server {

enum class HashCost { Interactive, Lowest }; // `Lowest` is for tests

std::string NewId();    // 12 random bytes, in hexadecimal
std::string NewToken(); // 32
std::string HashToken(std::string_view token);

// Argon2id. One at a time, since each takes 64 MB.
std::string HashPassword(std::string_view password, HashCost cost);
bool IsPassword(const std::string& hash, std::string_view password);

} // namespace fernhill::server
