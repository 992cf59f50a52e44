#pragma once

#include "cloud/social/SignInService.h"
#include "cloud/social/TownKey.h"
#include "framework/wiring/Instance.h"

namespace fernhill {

// Signing in with a town key. The player has no name, picture or friends here, so the game's nick name stays.
class TownKeyService final : public SignInService, public Single<TownKeyService> {
public:
    TownKeyService(); // with the key in protected storage, if there is one

    // Signs out; the next Authenticate accepts this key. Without an offer it counts as cancelled.
    void Offer(TownKey key);
    const std::optional<TownKey>& Key() const { return m_key; }
    bool IsKept() const { return m_isKept; } // else the disk is full, say, and the next start won't know it

    void Authenticate(Callback<Status> answer) override;
    std::optional<Player> LocalPlayer() const override;
    void SignOut() override;
    std::string ApiUrl() const override { return {}; }
    void Api(std::string_view path, Callback<std::optional<std::string>> answer) override;

private:
    std::optional<TownKey> m_key, m_offered;
    bool m_isKept = true;
};

} // namespace fernhill
