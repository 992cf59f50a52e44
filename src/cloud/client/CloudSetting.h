#pragma once

#include "framework/Engine.h"
#include "framework/wiring/Instance.h"

#include <string>
#include <string_view>

namespace fernhill {

// What every request needs. A user, a bucket and a group each copy them once, when they are made.
struct HeadParameters {
    std::string Token, AppId, Url;
};

// The backend's address, the game's app id there, and the access token of the account that is logged in.
class CloudSetting : public Single<CloudSetting> {
public:
    CloudSetting(std::string_view appid, std::string url);

    const std::string& AppID() const { return m_values.AppId; } // in lower case
    const std::string& Url() const { return m_values.Url; }
    const std::string& Token() const { return m_values.Token; } // empty when the device holds none
    const HeadParameters& Parameters() const { return m_values; }

    // The token lies in protected storage; one found in the preferences is moved there.
    void DetectToken();
    void StoreToken(std::string_view token);
    void ClearToken();

private:
    HeadParameters m_values;
};

} // namespace fernhill
