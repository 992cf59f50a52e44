#include "cloud/client/CloudSetting.h"

#include "engine/device/ProtectedStorage.h"

namespace fernhill {

namespace {

constexpr const char* TokenKey = "token";

} // namespace

CloudSetting::CloudSetting(std::string_view appid, std::string url)
    : Single("CloudInitializing is a singleton!"), m_values{.AppId = ToLower(appid), .Url = std::move(url)}
{
    DetectToken();
}

void CloudSetting::DetectToken()
{
    m_values.Token = ProtectedStorage::Get(TokenKey);
}

void CloudSetting::StoreToken(std::string_view token)
{
    ProtectedStorage::Set(TokenKey, token);
    DetectToken();
}

void CloudSetting::ClearToken()
{
    ProtectedStorage::Delete(TokenKey);
    m_values.Token.clear();
}

} // namespace fernhill
