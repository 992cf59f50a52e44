#pragma once

#include "cloud/social/SignInService.h"
#include "cloud/social/SocialDatas.h"
#include "cloud/social/SocialLoginAdapter.h"

namespace fernhill {

// Signs in with an access token and then asks the service's web interface for the profile. No button leads here.
class FBLoginAdapter final : public SocialLoginAdapter {
public:
    explicit FBLoginAdapter(SignInService& service);

    std::string Name() const override { return "FBLoginAdapter"; }
    void Authorize(SocialPlatform loginType) override;
    void CancelAuthorize() override;
    bool IsAuthorizedValid() const override;
    std::string GetSocialLoginID() const override;
    void SaveAuthorizeState() override;

    static bool IsTokenTimeOut(); // less than a whole day is left

    static std::vector<SocialUser> GetFriends(std::string_view dataTxt); // empty for any other shape

    // --- Nobody uses these yet: for a list of friends who play, too.
    bool HasSocialToken() const { return !IsTokenTimeOut() && !m_token.empty(); }
    void RequestFriendsInsideGame(Callback<const std::vector<SocialUser>&> callback); // not called after an error
    std::string GetFaceBookHeadUrl(std::string_view userid) const;

private:
    static void ConvertDBToPlayerPrefs();
    void OnFacebookLogin(SignInService::Status status);
    void GetMyInfoCallback(std::optional<std::string> jsondata);
    static void OnError(const std::string& event);

    SignInService& m_service;
    std::string m_token, m_userId;
};

} // namespace fernhill
