/*
 * Signs in through the service and remembers the player's id across runs. Authorize is the full
 * login: its answer, or a timeout, arrives in OnLogin, which stores the player and moves the login
 * manager on. The silent sign-in goes its own way, leaving the stored id and the manager's login
 * state alone. So there are two questions: IsAuthorizedValid looks at what was stored,
 * IsAuthorized at the service's player after a silent sign-in.
 */
#include "cloud/social/GoogleLoginAdapter.h"

#include "cloud/social/SocialLoginManager.h"
#include "engine/device/Files.h"
#include "engine/device/ProtectedStorage.h"
#include "framework/helpers/GameDebug.h"
#include "framework/time/Timer.h"

namespace fernhill {

namespace {

using Status = SignInService::Status;

constexpr char Tag[] = "GoogleLoginAdapter";
constexpr char KEY_Authenticated[] = "KeyGoogleAuthenticated", KEY_UserId[] = "KeyGoogleUserId",
               KEY_HasCheckSilentLogin[] = "KeyGoogleSilentLogin";
constexpr float LongestAnswer = 60; // seconds

SocialLoginManager& Manager()
{
    return *SocialLoginManager::Instance;
}

} // namespace

// Restores the last stored result, so IsAuthorizedValid can answer before the service has been
// asked.
GoogleLoginAdapter::GoogleLoginAdapter(SignInService& service)
    : m_service(service),
      m_isAuthenticated(Preferences::Get(KEY_Authenticated) == "1"),
      m_userId(ProtectedStorage::Get(KEY_UserId))
{
}

void GoogleLoginAdapter::Authorize(SocialPlatform)
{
    // Set before anything else, because OnLogin ignores an answer while this is false, and with a
    // player at hand it is called right here.
    m_isLogging = true;
    GameDebug::Log(Tag, "Authorize");
    // Without an answer in time the attempt ends as a failure, by the same path as a real answer.
    Timer::AddDelayFunc(LongestAnswer, {*this, [this] { OnLogin(Status::InternalError); }});
    if (m_service.LocalPlayer())
        OnLogin(Status::Success);
    else
        m_service.Authenticate({this, &GoogleLoginAdapter::OnLogin});
}

void GoogleLoginAdapter::OnLogin(Status status)
{
    // Reads and clears the flag in one step, so an attempt is finished once. An answer after
    // CancelAuthorize stops here too.
    if (!std::exchange(m_isLogging, false))
        return;
    GameDebug::Log(Tag, Format("Login:{0}", EnumName(status)));
    // Success without a player is treated as a failure from here on.
    const auto player = status == Status::Success ? m_service.LocalPlayer() : std::nullopt;
    // Stored before the manager hears of it, so IsAuthorizedValid already gives the new answer
    // when the manager reacts. A failure clears the old id.
    Store(player);
    if (player)
        Manager().FillUserData(player->name, player->id, player->headUrl);
    Manager().ChangeSDKState(player ? SocialLoginState::LoginingToCloud : SocialLoginState::Failed);
    Manager().OnEvent(player ? "SocialLogin:GPLoginSuccess" : "SocialLogin:GPLoginFailed");
}

// Forgets the player, so that no later login uses the id of a sign-in that failed or was given up.
void GoogleLoginAdapter::CancelAuthorize()
{
    GameDebug::Log(Tag, "CancelAuthorize");
    // Cleared before the sign-out, so that an answer still on its way can't bring the player back.
    m_isLogging = false;
    m_service.SignOut();
    Store(std::nullopt);
}

bool GoogleLoginAdapter::IsAuthorizedValid() const
{
    return m_isAuthenticated && !IsBlank(m_userId);
}

void GoogleLoginAdapter::SaveAuthorizeState()
{
    // Takes the service's player as it is now; if there is none, this clears the stored login.
    Store(m_service.LocalPlayer());
    GameDebug::Log(Tag, Format("SaveAuthorizeState:{0}", m_isAuthenticated));
}

void GoogleLoginAdapter::Store(const std::optional<SignInService::Player>& player)
{
    // Fields and storage change together here, which keeps the next start in line with this run.
    // No player is written as "0" and an empty id, not by deleting the keys.
    m_isAuthenticated = player.has_value();
    m_userId = player ? player->id : std::string();
    Preferences::Set(KEY_Authenticated, m_isAuthenticated ? "1" : "0");
    ProtectedStorage::Set(KEY_UserId, m_userId);
}

// ---- The service alone

void GoogleLoginAdapter::AuthorizeSilent(Callback<bool> onAuthorizeSilent)
{
    m_silentAuthorizeState = SilentAuthorizeState::Loading;
    GameDebug::Log(Tag, "AuthorizeSilentStart");
    Manager().OnEvent("SocialLogin:GPSilentStart");
    // The lambda copies the callback, which has to last until the service answers.
    m_service.Authenticate({*this, [=, this](Status status) { OnAuthorizeSilent(status, onAuthorizeSilent); }});
}

void GoogleLoginAdapter::OnAuthorizeSilent(Status status, const Callback<bool>& onAuthorizeSilent)
{
    GameDebug::Log(Tag, Format("AuthorizeSilent:{0}", EnumName(status)));
    m_silentAuthorizeState = SilentAuthorizeState::Finished;
    // Written whatever the result, since HasCheckSilentLogin asks only whether a check has taken
    // place.
    Preferences::Set(KEY_HasCheckSilentLogin, "1");
    const auto player = m_service.LocalPlayer();
    // On failure only events are sent; the callback runs solely after a success.
    if (status != Status::Success || !player) {
        Manager().OnEvent("SocialLogin:GPSilentFailed");
        Manager().OnEvent("SocialLogin:GPSilentRetry");
        return;
    }
    Manager().OnEvent("SocialLogin:GPSilentSuccess");
    Manager().OnNickNameSuggested(player->name);
    onAuthorizeSilent(true);
}

void GoogleLoginAdapter::RefreshUserData()
{
    AuthorizeState({*this, [this](bool isAuthenticated) {
                        // The player is read inside the callback, after the service has answered.
                        // It goes to the manager but isn't stored.
                        if (const auto player = m_service.LocalPlayer(); isAuthenticated && player)
                            Manager().FillUserData(player->name, player->id, player->headUrl);
                    }});
}

void GoogleLoginAdapter::AuthorizeState(Callback<bool> onComplete)
{
    // Finds out by authenticating, so it is a request to the service and not a plain look at the
    // state.
    m_service.Authenticate({*this, [onComplete](Status status) { onComplete(status == Status::Success); }});
}

bool GoogleLoginAdapter::HasCheckSilentLogin()
{
    return Preferences::Has(KEY_HasCheckSilentLogin);
}

bool GoogleLoginAdapter::IsAuthorized() const
{
    const auto player = m_service.LocalPlayer();
    // Finished is also set by a failed silent sign-in, so the player has to be checked as well.
    return m_silentAuthorizeState == SilentAuthorizeState::Finished && player && !IsBlank(player->id);
}

} // namespace fernhill
