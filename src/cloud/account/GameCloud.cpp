/*
 * Takes the player's account through its login as a chain of coroutines, and tells listeners of
 * each step from the frame loop. Start logs in with the stored token or, without one, registers
 * and logs in by name; a success goes on to SaveSync's download. A new state counts at once for
 * IsLoggedIn, but reaches listeners through a queue from which Update takes at most one state a
 * call. After a failure LogInAgain makes the next try. The login code uses m_setting and m_user,
 * so Start has to come first.
 */
#include "cloud/account/GameCloud.h"

#include "engine/device/Files.h"
#include "framework/app/GameApp.h"
#include "framework/app/OwnAccount.h"
#include "framework/helpers/GameDebug.h"
#include "framework/platform/IpDetector.h"

namespace fernhill {

namespace {

using enum Backend::AccountRuntimeLoginState;

constexpr char Tag[] = "GameCloud";
constexpr char HistoryKey[] = "CloudLoginHistoryUser";
constexpr char UnfinishedLoginKey[] = "CloudLoginUnfinished"; // set while a stored token may be that of a failed login
constexpr int Unauthorized = 401, Conflict = 409;

} // namespace

GameCloud::GameCloud(Game game)
    : Single("GameCloud is a singleton class, please use GameSerializationCloud.Instance to access it"),
      m_game(std::move(game)),
      m_sync(std::make_unique<SaveSync>(*this))
{
}

GameCloud::~GameCloud() = default;

void GameCloud::Start(const std::string& url, const std::string& appId)
{
    m_setting = std::make_unique<CloudSetting>(appId, url);
    // The mark is still there when the last login by name failed or was cut short. Without its
    // token, AutoLogin goes by name again.
    if (Preferences::Has(UnfinishedLoginKey))
        m_setting->ClearToken();
    m_user.emplace();
    m_hasDerivedAccount = !OwnAccount::Derived().empty();
    AutoLogin();
}

void GameCloud::Update()
{
    LeaveDerivedAccount();
    RaiseQueuedState();
}

bool GameCloud::IsIdle() const
{
    // Login keeps its task in m_login and not in m_tasks, so it has to be asked separately.
    const bool isLoggingIn = m_login && !m_login.IsDone();
    return m_tasks.IsIdle() && !isLoggingIn && !m_editingingUser && m_sync->IsIdle();
}

void GameCloud::ChangeAccountRuntimeState(AccountRuntimeLoginState state)
{
    m_accountRuntimeState = state;
    // The queue keeps steps that follow each other without a pause, such as SignInSuccess and
    // TryLogin, which a look at the current state would miss.
    m_safeRuntimeAccountStateQueues.push_back(state);
}

void GameCloud::RaiseQueuedState()
{
    auto& queue = m_safeRuntimeAccountStateQueues;
    // States wait here, in order, until there is a listener and SafeStateCondition is set and
    // agrees.
    if (queue.empty() || !SafeStateCondition || !SafeStateCondition() || !OnAccountRuntimeStateChange.HasListeners())
        return;
    const AccountRuntimeLoginState state = queue.front();
    // Taken out before the listeners run, so a listener that causes new states finds this one
    // gone.
    queue.pop_front();
    OnAccountRuntimeStateChange(state);
    if (state == LoginSuccess && m_sync->HasDecided())
        m_tasks.Start(UploadUser(), Tag);
}

void GameCloud::LogError(const CloudRequestState& state)
{
    GameDebug::LogError(Tag, Format("url:{0} result:{1} method:{2} code:{3} message:{4}", state.Url,
                                    EnumName(state.Result), state.Method, state.ResponseCode, state.Message));
}

// A token that was good is refused when the server was put back to a backup, or has begun anew.
void GameCloud::OnFailure(const CloudRequestState& state)
{
    // FailLogin ends the logged-in state, so a second 401 from a request sent earlier is only
    // logged and does not move m_loginFailedAt.
    IsLoggedIn() && state.ResponseCode == Unauthorized ? FailLogin(LoginFailed, state) : LogError(state);
}

// ---- Logging in

bool GameCloud::HasLoginHistory() const
{
    return m_setting && !IsBlank(m_setting->Token());
}

Task<> GameCloud::Login(std::string account, Callback<> onSuccess, Callback<> onFailed)
{
    LeaveAccount();
    // Kept in a member so that LeaveAccount can drop it when another login begins.
    m_login = RegisterAndLogin(std::move(account), std::move(onSuccess), std::move(onFailed));
    co_await m_login;
}

void GameCloud::LoginToOwnAccount()
{
    LeaveAccount();
    m_tasks.Start(LoginWithOwnAccount(), Tag);
}

void GameCloud::AutoLogin()
{
    if (m_accountRuntimeState == None)
        m_tasks.Start(HasLoginHistory() ? LoginWithToken() : LoginWithOwnAccount(), Tag);
}

bool GameCloud::HasLoginFailed() const
{
    return m_accountRuntimeState == SignInFailed || m_accountRuntimeState == LoginFailed;
}

Task<bool> GameCloud::LogInAgain()
{
    constexpr double ShortestPause = 60; // seconds
    // The pause counts from the last failure: after one at 100 s, a call at 130 s starts nothing
    // and returns false, while a call at 160 s starts a login. In a state such as TryLogin nothing
    // is started either, and the wait below lasts until the running login ends.
    if (HasLoginFailed() && Frame::Current().Time().RealTime() - m_loginFailedAt >= ShortestPause) {
        m_sync = std::make_unique<SaveSync>(*this);
        m_tasks.Start(HasLoginHistory() ? LoginWithToken() : LoginWithOwnAccount(), Tag);
    }
    co_await Until([this] { return IsLoggedIn() || HasLoginFailed(); });
    co_return IsLoggedIn();
}

void GameCloud::LeaveAccount()
{
    // The tasks stop first, because they work on the m_user and m_sync that are about to be
    // replaced.
    m_tasks.StopAll();
    m_login = {};
    m_userUpload = {};
    // A cancelled SendUser or DeleteUser does not reach its own line that clears this. Left set,
    // it would keep IsIdle false and block later requests for the user record.
    m_editingingUser = false;
    m_sync = std::make_unique<SaveSync>(*this);
    m_setting->ClearToken();
}

Task<> GameCloud::LoginWithToken()
{
    LoadHistory();
    ChangeAccountRuntimeState(TryLogin);
    const CloudRequestState result = co_await m_user->LoginWithToken();
    // Only a refused token is given up for a login by name. After other failures it stays stored,
    // so LogInAgain tries it once more.
    if (result.ResponseCode == Unauthorized) {
        m_setting->ClearToken();
        co_await LoginWithOwnAccount();
    } else if (!result.Ok() || m_user->UserId().empty()) {
        FailLogin(LoginFailed, result);
    } else {
        ChangeAccountRuntimeState(LoginSuccess);
        SaveHistory();
        co_await m_sync->Download();
    }
}

Task<> GameCloud::LoginWithOwnAccount()
{
    std::string account = co_await m_game.GetAccount();
    co_await RegisterAndLogin(std::move(account), {}, {});
}

Task<> GameCloud::RegisterAndLogin(std::string account, Callback<> onSuccess, Callback<> onFailed)
{
    const auto fail = [&](AccountRuntimeLoginState state, const CloudRequestState& result) {
        // Without a token HasLoginHistory is false, so the next LogInAgain takes the name from
        // GetAccount.
        m_setting->ClearToken();
        FailLogin(state, result);
        onFailed();
    };
    // Set before the first request and deleted only after onSuccess, so an end anywhere between
    // makes the next Start drop the token.
    Preferences::Set(UnfinishedLoginKey, "1");
    m_user.emplace();
    m_user->SetAccount(std::move(account));
    m_user->SetPassward(m_game.AccountPassword);

    ChangeAccountRuntimeState(TrySignIn);
    const CloudRequestState registered = co_await m_user->Register();
    // Registering comes first for old accounts too. A 409 means that the name exists: the login
    // goes on and m_isNewAccount becomes false. A 500 ends here as SignInFailed.
    if (!registered.Ok() && registered.ResponseCode != Conflict)
        co_return fail(SignInFailed, registered);
    m_isNewAccount = registered.Ok();

    ChangeAccountRuntimeState(SignInSuccess);
    ChangeAccountRuntimeState(TryLogin);
    const CloudRequestState loggedIn = co_await m_user->Login();
    if (!loggedIn.Ok())
        co_return fail(LoginFailed, loggedIn);

    ChangeAccountRuntimeState(LoginSuccess);
    SaveHistory();
    onSuccess();
    Preferences::Delete(UnfinishedLoginKey);
    co_await m_sync->Download();
}

void GameCloud::FailLogin(AccountRuntimeLoginState state, const CloudRequestState& result)
{
    m_loginFailedAt = Frame::Current().Time().RealTime();
    ChangeAccountRuntimeState(state);
    LogError(result);
}

void GameCloud::LoadHistory()
{
    // Without a history, "{}" gives an empty object. An unreadable one is logged and does not stop
    // the login.
    try {
        m_user->LoadFrom(Value::Parse(Preferences::Get(HistoryKey, "{}")));
    } catch (const GameError& error) {
        GameDebug::LogError("GaemCloud", std::string("history data load fail! ") + error.what());
    }
}

// All accounts have the same password, so the account's name is the real secret.
void GameCloud::SaveHistory() const
{
    // The fields are removed from a parsed copy, so m_user keeps them for this session.
    Value history = Value::Parse(m_user->ToJson());
    history.Remove("password");
    history.Remove("account");
    Preferences::Set(HistoryKey, history.ToJson());
}

Task<> GameCloud::WaitSyncResult(float timeOut)
{
    const Clocks& clocks = Frame::Current().Time();
    const double startSyncTime = clocks.Time();
    // Ends on a failed login, on a sync that has begun and is neither deciding nor looking, or on
    // the timeout. The flag outlives the call: while it is set, a later call does not wait.
    co_await Until([&] {
        if (HasLoginFailed() ||
            (UserSavesSyncState() != SyncState::None && !m_sync->IsDeciding() && !m_sync->IsLooking()))
            return true;
        if (clocks.Time() - startSyncTime > timeOut && !std::exchange(m_isAutoSyncTimeOut, true))
            GameDebug::Log(Tag, "<color=orange>switch to user choice saves!</color>");
        return m_isAutoSyncTimeOut;
    });
}

Task<bool> GameCloud::UploadSaves()
{
    // When logged out, a new login is tried only for local changes that are to be kept.
    const bool isWorthALogin = m_sync->HasLocalChanged() && !GameApp::ForeceClearData;
    if (!IsLoggedIn() && !isWorthALogin)
        co_return false;
    if (!co_await LogInAgain())
        co_return false;
    co_return co_await m_sync->Upload();
}

void GameCloud::OnResume()
{
    // A login that succeeds starts a download itself, so that branch needs no Look.
    IsLoggedIn() ? m_sync->Look() : LogInAgain().Forget(Tag);
}

void GameCloud::OnPlayerActive()
{
    // While a login is under way neither branch applies, so frequent calls do not pile up waiting
    // for it.
    if (IsLoggedIn())
        m_sync->LookNowAndThen();
    else if (HasLoginFailed())
        LogInAgain().Forget(Tag);
}

// ---- The user record

void GameCloud::SetUserData(std::string_view key, Value value)
{
    if (IsLoggedIn())
        m_user->Set(key, std::move(value));
}

std::optional<int> GameCloud::ServerAppVer() const
{
    return CloudTool::Convert<int>((*m_user)["AppVer"]);
}

Task<bool> GameCloud::UploadUser()
{
    if (!IsLoggedIn())
        co_return false;
    // An empty optional compares less than any number, so a record without AppVer passes. With 120
    // on the server, build 118 is refused and build 120 may send.
    if (ServerAppVer() > GameApp::BuildVersionNum()) {
        GameDebug::LogError(
            Tag, Format("server version:{0} is higher then client:{1}", *ServerAppVer(), GameApp::BuildVersionNum()));
        co_return false;
    }
    if (m_editingingUser)
        co_return false;
    m_userUpload = SendUser();
    co_await m_userUpload;
    co_return true;
}

Task<> GameCloud::SendUser()
{
    m_editingingUser = true;
    m_user->Set("AppVer", GameApp::BuildVersionNum());
    m_user->Set("InstallVer", GameApp::InstallVersionNum);
    m_user->Set("ContryCode", IpDetector::GetCountryCode());
    m_user->Set("sandBoxUser", GameApp::DevelopMode() ? 1 : 0);
    const CloudRequestState result = co_await m_user->Save();
    // Cleared before the signal, so a listener can already start the next request.
    m_editingingUser = false;
    result.Ok() ? GameDebug::Log(Tag, "<color=orange>user save to cloud!</color>") : LogError(result);
    OnUserSaveData(&*m_user, result);
}

Task<std::optional<CloudRequestState>> GameCloud::DeleteUser()
{
    if (!IsLoggedIn() || m_editingingUser)
        co_return std::nullopt;
    m_editingingUser = true;
    const CloudRequestState result = co_await m_user->Delete();
    m_editingingUser = false;
    // The user is null even if the deletion failed, so listeners must look at the result.
    OnUserSaveData(nullptr, result);
    co_return result;
}

} // namespace fernhill
