#pragma once

#include "cloud/social/SignInService.h"
#include "cloud/social/SocialLoginAdapter.h"

namespace fernhill {

// Signs in with one question to the service, which has a minute to answer. The town key comes in this way.
class GoogleLoginAdapter final : public SocialLoginAdapter {
public:
    enum class SilentAuthorizeState : int32_t { None, Loading, Finished };

    explicit GoogleLoginAdapter(SignInService& service);

    std::string Name() const override { return "GoogleLoginAdapter"; }
    void Authorize(SocialPlatform loginType) override;
    void CancelAuthorize() override;
    bool IsAuthorizedValid() const override;
    std::string GetSocialLoginID() const override { return m_userId; }
    void SaveAuthorizeState() override;

    // --- Nobody uses these yet: for a sign-in without a window at the start, which leaves the cloud account alone.
    void AuthorizeSilent(Callback<bool> onAuthorizeSilent); // called only on success
    void AuthorizeState(Callback<bool> onComplete);
    bool IsAuthorized() const;
    void RefreshUserData();
    static bool HasCheckSilentLogin();

private:
    void OnLogin(SignInService::Status status);
    void OnAuthorizeSilent(SignInService::Status status, const Callback<bool>& onAuthorizeSilent);
    void Store(const std::optional<SignInService::Player>& player);

    SignInService& m_service;
    bool m_isAuthenticated;
    std::string m_userId;
    bool m_isLogging = false;
    SilentAuthorizeState m_silentAuthorizeState = SilentAuthorizeState::None;
};

} // namespace fernhill
