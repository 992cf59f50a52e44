/*
 * Runs a sign-in as a small state machine. Login picks an adapter and enters LoginingToSDK; the
 * adapter passes the player in through FillUserData and moves the state on, and the cloud login,
 * which Update limits in time, ends in Success or Failed. The player has to be filled in before
 * LoginingToCloud, since binding fails on an empty id. The platform and the player's data are
 * stored, so the constructor can pick them up in the next run.
 */
#include "cloud/social/SocialLoginManager.h"

#include "cloud/account/GameCloud.h"
#include "cloud/social/FBLoginAdapter.h"
#include "cloud/social/GoogleLoginAdapter.h"
#include "engine/base/time/FrameTime.h"
#include "engine/device/Files.h"
#include "engine/device/ProtectedStorage.h"
#include "framework/helpers/GameDebug.h"

namespace fernhill {

namespace {

using enum SocialLoginState;

constexpr char Tag[] = "SocialLoginManager";
constexpr char TypeKey[] = "SocialLoginType", StateKey[] = "SocialLoginState";
constexpr double LongestBinding = 40; // seconds

} // namespace

// MakeAdapter already uses m_service here, so m_service has to stay declared before
// m_curLoginAdapter.
SocialLoginManager::SocialLoginManager(SignInService& service)
    : Single("重复的单例!"), m_service(service), m_curLoginAdapter(MakeAdapter(AdapterLogined()))
{
    const std::string adapter = m_curLoginAdapter->Name();
    GameDebug::Log(Tag, "m_curLoginAdapter:" + adapter);
    m_myInfo = {Preferences::Get(adapter + "_NickName"), ProtectedStorage::Get(adapter + "_Id"),
                ProtectedStorage::Get(adapter + "_HeadUrl")};
}

std::unique_ptr<SocialLoginAdapter> SocialLoginManager::MakeAdapter(SocialPlatform platform) const
{
    switch (platform) {
    case SocialPlatform::Facebook: return std::make_unique<FBLoginAdapter>(m_service);
    case SocialPlatform::Google: return std::make_unique<GoogleLoginAdapter>(m_service);
    default: return std::make_unique<EmptyAdapter>();
    }
}

SocialPlatform SocialLoginManager::AdapterLogined()
{
    // Text that isn't a number counts as None; "2" reads as Google.
    return SocialPlatform(ParseInt(Preferences::Get(TypeKey)).value_or(int(SocialPlatform::None)));
}

bool SocialLoginManager::IsLogining() const
{
    return m_state == LoginingToSDK || m_state == LoginingToCloud;
}

bool SocialLoginManager::HasCreatedSocialLoginAdapter() const
{
    return !dynamic_cast<const EmptyAdapter*>(m_curLoginAdapter.get());
}

bool SocialLoginManager::HasLogined() const
{
    return AdapterLogined() != SocialPlatform::None && m_curLoginAdapter->IsAuthorizedValid();
}

void SocialLoginManager::Login(Callback<> sucFunc, Callback<> failedFunc, SocialPlatform loginPlatform)
{
    GameDebug::Log(Tag, Format("[socialLogin]CurrentLoginState = {0}", EnumName(m_state)));
    const SocialPlatform platform = loginPlatform == SocialPlatform::None ? AdapterLogined() : loginPlatform;
    if (IsLogining())
        return failedFunc();
    // Signed in to this very platform already, so nothing is asked again; another platform goes
    // through the whole sign-in.
    if (m_state == Success && platform == AdapterLogined())
        return sucFunc();

    if (platform == SocialPlatform::Facebook || platform == SocialPlatform::Google) {
        m_curLoginAdapter = MakeAdapter(platform);
        m_loginPlatform = platform;
    }
    if (!HasCreatedSocialLoginAdapter())
        throw GameError("错误的SocialLoginAdapter:" + m_curLoginAdapter->Name());
    m_loginSucFunc = std::move(sucFunc);
    m_loginFailedFunc = std::move(failedFunc);
    GameDebug::Log(Tag, Format("[socialLogin] login state = {0}", EnumName(m_state)));
    ChangeSDKState(LoginingToSDK);
}

void SocialLoginManager::LogOut(const Callback<>& onLogout)
{
    // Has to be read first: ForgetPlayer clears both the stored platform that HasLogined looks at
    // and the binding flag.
    const bool hasLeftOwnAccount = HasLogined() || m_isBindingToCloudServer;
    // Set directly, because ChangeSDKState refuses UnLogin after a failure.
    m_state = UnLogin;
    ForgetPlayer();
    if (hasLeftOwnAccount)
        GameCloud::Instance->LoginToOwnAccount();
    onLogout();
}

void SocialLoginManager::ForgetPlayer()
{
    m_isBindingToCloudServer = false;
    Preferences::Delete(TypeKey);
    Preferences::Delete(StateKey);
    m_curLoginAdapter->CancelAuthorize();
    // Blanks the stored values too, under the current adapter's name, so the adapter mustn't be
    // replaced before this.
    FillUserData({}, {}, {});
}

void SocialLoginManager::Update()
{
    // A binding begun at 100 s is still waited for at 140 s and fails in the first frame after
    // that. Fail clears the flag, so it times out once.
    if (!m_isBindingToCloudServer || FrameTime() - m_curLoginStateStartTime <= LongestBinding)
        return;
    OnEvent("SocialLogin:Time out");
    GameDebug::Log(Tag, "[socialLogin]time out!");
    ChangeSDKState(Failed);
}

void SocialLoginManager::FillUserData(std::string nickName, std::string id, std::string headUrl)
{
    GameDebug::Log(Tag, "[Social] nickName:" + nickName);
    m_myInfo = {std::move(nickName), std::move(id), std::move(headUrl)};
    if (!IsBlank(m_myInfo.NickName))
        OnNickName(m_myInfo.NickName);
    const std::string adapter = m_curLoginAdapter->Name();
    Preferences::Set(adapter + "_NickName", m_myInfo.NickName);
    ProtectedStorage::Set(adapter + "_Id", m_myInfo.Id);
    ProtectedStorage::Set(adapter + "_HeadUrl", m_myInfo.PlatformHeadUrl);
}

// ---- The states

void SocialLoginManager::ChangeSDKState(SocialLoginState state)
{
    const DateTime now = Frame::Current().Time().DeviceLocal();
    GameDebug::Log(Tag, Format("Change to {0} {1}", EnumName(state), now.ToString()));
    // A binding that timed out may still answer; its Success or second Failed is dropped here, so
    // Fail doesn't run twice for one attempt.
    if (m_state == Failed && state != LoginingToSDK) {
        return GameDebug::Log(
            Tag, Format("[socialLogin]Can only change to LoginingToSDK from failed state{0}", EnumName(state)));
    }
    if (m_state == Success && state == LoginingToCloud)
        return;

    // Set before the handlers run, since they can come back in here: BindToCloudServer may go on
    // to Failed, and a service may answer Authorize at once.
    m_state = state;
    switch (state) {
    case UnLogin: break;
    case Failed: Fail(); break;
    case LoginingToSDK: Authorize(); break;
    case LoginingToCloud: BindToCloudServer(); break;
    case Success: Succeed(); break;
    }
}

void SocialLoginManager::Authorize()
{
    m_adapterLoginResult = false;
    GameDebug::Log(Tag, "[socialLogin]Request Authroize");
    OnEvent("SocialLogin:Request Login");
    m_curLoginAdapter->Authorize(m_loginPlatform);
}

void SocialLoginManager::BindToCloudServer()
{
    if (m_myInfo.Id.empty()) {
        OnEvent("SocialLogin:User Data Error");
        return ChangeSDKState(Failed);
    }
    // A repeated request during a binding neither starts a second login nor restarts the clock.
    if (std::exchange(m_isBindingToCloudServer, true))
        return;
    m_curLoginStateStartTime = FrameTime();
    OnEvent("SocialLogin:StartBind");
    m_tasks.Start(GameCloud::Instance->Login(GetSocialLoginID(), {*this, [this] { ChangeSDKState(Success); }},
                                             {*this, [this] { ChangeSDKState(Failed); }}),
                  Tag);
}

void SocialLoginManager::Succeed()
{
    GameDebug::Log(Tag, "[socialLogin]Login Suc");
    m_isBindingToCloudServer = false;
    // From here on AdapterLogined names this platform, which HasLogined and the next start's
    // constructor rely on.
    Preferences::Set(TypeKey, ToText(int(m_loginPlatform)));
    Preferences::Set(StateKey, "1");
    m_curLoginAdapter->SaveAuthorizeState();
    m_adapterLoginResult = true;
    m_loginSucFunc();
    OnLoginSuccess();
}

// The new login also cancels the binding, so a late answer can't leave its token here.
void SocialLoginManager::Fail()
{
    GameDebug::Log(Tag, "[socialLogin]failed!");
    // As in LogOut, taken before ForgetPlayer wipes what it depends on. A failure before any
    // binding, with no earlier sign-in, leaves the cloud account alone.
    const bool hasLeftOwnAccount = HasLogined() || m_isBindingToCloudServer;
    ForgetPlayer();
    if (hasLeftOwnAccount)
        GameCloud::Instance->LoginToOwnAccount();
    m_loginFailedFunc();
}

} // namespace fernhill
