#include "server/Secrets.h"

#include "engine/device/Hash.h"

#include <mutex>
#include <sodium.h>
#include <stdexcept>

namespace fernhill::server {

namespace {

std::mutex s_hashing;

void StartSodium()
{
    if (sodium_init() < 0)
        throw std::runtime_error("libsodium can't start");
}

template <size_t Size>
std::string RandomHex()
{
    StartSodium();
    unsigned char bytes[Size];
    randombytes_buf(bytes, Size);
    char hex[2 * Size + 1];
    return sodium_bin2hex(hex, sizeof hex, bytes, Size);
}

} // namespace

std::string NewId()
{
    return RandomHex<12>();
}

std::string NewToken()
{
    return RandomHex<32>();
}

std::string HashToken(std::string_view token)
{
    return engine::Hash128(token);
}

std::string HashPassword(std::string_view password, HashCost cost)
{
    StartSodium();
    const bool isLowest = cost == HashCost::Lowest;
    const std::lock_guard guard(s_hashing);
    char hash[crypto_pwhash_STRBYTES];
    if (crypto_pwhash_str(hash, password.data(), password.size(),
                          isLowest ? crypto_pwhash_OPSLIMIT_MIN : crypto_pwhash_OPSLIMIT_INTERACTIVE,
                          isLowest ? crypto_pwhash_MEMLIMIT_MIN : crypto_pwhash_MEMLIMIT_INTERACTIVE) != 0)
        throw std::runtime_error("No memory to hash a password");
    return hash;
}

bool IsPassword(const std::string& hash, std::string_view password)
{
    StartSodium();
    const std::lock_guard guard(s_hashing);
    return crypto_pwhash_str_verify(hash.c_str(), password.data(), password.size()) == 0;
}

} // namespace fernhill::server
