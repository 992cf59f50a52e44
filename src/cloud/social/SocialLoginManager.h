#pragma once

#include "cloud/social/SignInService.h"
#include "cloud/social/SocialLoginAdapter.h"
#include "engine/base/calls/Signal.h"
#include "engine/base/tasks/Task.h"
#include "framework/wiring/Instance.h"

namespace fernhill {

enum class SocialLoginState : int32_t { UnLogin, Failed, LoginingToSDK, LoginingToCloud, Success };
ENUM_NAMES(SocialLoginState, UnLogin, Failed, LoginingToSDK, LoginingToCloud, Success)

// Signs the player in: an adapter finds out the social id, then GameCloud logs in under it and syncs that account's
// save. After a failure or LogOut the game is back in the device's own account.
class SocialLoginManager final : public Single<SocialLoginManager>, public Object {
public:
    struct SDKUser {
        std::string NickName, Id, PlatformHeadUrl;
    };

    explicit SocialLoginManager(SignInService& service); // with the adapter of the last successful sign-in

    // `None` keeps the current adapter. Throws for a platform without one.
    void Login(Callback<> sucFunc, Callback<> failedFunc, SocialPlatform loginPlatform);
    void LogOut(const Callback<>& onLogout = {});

    bool IsLogining() const;
    bool HasCreatedSocialLoginAdapter() const;
    bool HasLogined() const; // a sign-in has succeeded, now or in an earlier run, and is still valid
    std::string GetSocialLoginID() const { return m_curLoginAdapter->GetSocialLoginID(); }
    static SocialPlatform AdapterLogined(); // of the last successful sign-in

    // Gives up a binding after 40 s of frame time, which stands still while the game is paused.
    void Update();

    Signal<> OnLoginSuccess;
    Signal<const std::string&> OnEvent;             // for analytics
    Signal<const std::string&> OnNickName;          // the platform's name for the player, when it has one
    Signal<const std::string&> OnNickNameSuggested; // the same, only for a player without a name

    // --- For the adapters
    void FillUserData(std::string nickName, std::string id, std::string headUrl);
    void ChangeSDKState(SocialLoginState state);

    // --- Nobody uses these yet: for a settings page that shows who is signed in, and lets them change.
    void ResetAccountToNewUser() { m_state = SocialLoginState::UnLogin; }
    const SDKUser& MyInfo() const { return m_myInfo; }
    SocialPlatform AdapterLogining() const { return m_loginPlatform; }
    bool AdapterLoginResult() const { return m_adapterLoginResult; }
    SocialLoginAdapter& GetCurrentAdapter() const { return *m_curLoginAdapter; }
    void CancelSDKLogin() { m_curLoginAdapter->CancelAuthorize(); }
    void RefreshMyInfo() { m_curLoginAdapter->RefreshHead(); }
    SocialLoginState CurrentLoginState() const { return m_state; }

private:
    std::unique_ptr<SocialLoginAdapter> MakeAdapter(SocialPlatform platform) const;
    void Authorize();
    void BindToCloudServer();
    void Succeed();
    void Fail();
    void ForgetPlayer();

    SignInService& m_service;
    std::unique_ptr<SocialLoginAdapter> m_curLoginAdapter;
    SDKUser m_myInfo;
    SocialLoginState m_state = SocialLoginState::UnLogin;
    SocialPlatform m_loginPlatform = SocialPlatform::None;
    Callback<> m_loginSucFunc, m_loginFailedFunc;
    bool m_adapterLoginResult = false;
    bool m_isBindingToCloudServer = false;
    double m_curLoginStateStartTime = 0;
    TaskScope m_tasks;
};

} // namespace fernhill
