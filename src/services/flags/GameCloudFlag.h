#pragma once

#include "services/flags/FireBaseFlag.h"

namespace fernhill {

// The other provider of the backend's remote flags: it keeps their JSON types, under keys of its own in the save store.
// This game installs FireBaseFlag.
class GameCloudFlag final : public FlagAdapter {
public:
    GameCloudFlag() { BecomeProvider(); }

    Task<> Init() override; // one fetch, once there is a token; after a failure the flags of an earlier run hold
    bool IsInitialized() const override { return m_isInitialized; }
    void Update() override {}

    bool HasFlag(std::string_view key) const;
    int GetIntFlag(std::string_view key, int defaultValue = 0) const override;
    std::string GetStringFlag(std::string_view key) const override;

private:
    bool m_isInitialized = false;
};

} // namespace fernhill
