/*
 * Signs in with a key held on the device and answers inside the call. Offer only parks a key;
 * Authenticate makes it current and stores it, and without an offer falls back on the key already
 * held.
 */
#include "cloud/social/TownKeyService.h"

#include "engine/device/ProtectedStorage.h"

namespace fernhill {

namespace {
constexpr char StorageKey[] = "TownKey";
}

TownKeyService::TownKeyService() : m_key(TownKey::Parse(ProtectedStorage::Get(StorageKey))) {}

void TownKeyService::Offer(TownKey key)
{
    SignOut();
    m_offered = std::move(key);
}

void TownKeyService::Authenticate(Callback<Status> answer)
{
    if (m_offered) {
        m_key = std::exchange(m_offered, std::nullopt);
        // A failed write doesn't fail the sign-in; it only shows in IsKept.
        m_isKept = ProtectedStorage::Set(StorageKey, m_key->ToText());
    }
    answer(m_key ? Status::Success : Status::Canceled);
}

std::optional<SignInService::Player> TownKeyService::LocalPlayer() const
{
    if (!m_key)
        return std::nullopt;
    // Both are the hash, so the key itself isn't passed on here.
    return Player{.id = m_key->SocialId(), .token = m_key->SocialId()};
}

void TownKeyService::SignOut()
{
    m_key.reset();
    ProtectedStorage::Delete(StorageKey);
}

void TownKeyService::Api(std::string_view path, Callback<std::optional<std::string>> answer)
{
    if (!m_key)
        return answer(std::nullopt);
    answer(path == "me/friends" ? R"({"data":[]})" : R"({"name":""})");
}

} // namespace fernhill
