/*
 * Turns bytes into a short BLAKE2b hash in hexadecimal with libsodium, and checks whether a text
 * has exactly that form.
 */
#include "engine/device/Hash.h"

#include "engine/base/errors/GameError.h"

#include <sodium.h>

namespace fernhill::engine {

namespace {

constexpr size_t HashBytes = 16;

} // namespace

std::string Hash128(std::string_view bytes)
{
    if (::sodium_init() < 0)
        throw GameError("libsodium can't start");
    unsigned char hash[HashBytes];
    ::crypto_generichash(hash, HashBytes, reinterpret_cast<const unsigned char*>(bytes.data()), bytes.size(), nullptr,
                         0);
    // One more for the closing zero that sodium_bin2hex writes.
    char hex[2 * HashBytes + 1];
    return ::sodium_bin2hex(hex, sizeof hex, hash, HashBytes);
}

bool IsHash128(std::string_view text)
{
    // Upper case is refused, as Hash128 doesn't write it.
    return text.size() == 2 * HashBytes && text.find_first_not_of("0123456789abcdef") == std::string_view::npos;
}

} // namespace fernhill::engine
