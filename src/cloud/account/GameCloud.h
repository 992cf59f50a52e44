#pragma once

#include "cloud/account/SaveSync.h"
#include "cloud/client/CloudUser.h"
#include "framework/app/Backend.h"

#include <deque>
#include <memory>

namespace fernhill {

// The player's account on the backend: logs in, has a SaveSync for the account's save, and sends the small requests of
// the services. A failed request never throws, and is never sent again by itself.
class GameCloud final : public Backend, public Single<GameCloud>, public Object {
public:
    using SyncState = SaveSync::State;
    using SyncCase = SaveSync::Case;
    using ICloudSyncAdapter = SaveSync::Rule;
    class TestCloudSyncAdapter;

    struct Game {
        std::string AccountPassword; // the same for all accounts
        std::function<Task<std::string>()> GetAccount;
        std::function<std::unique_ptr<ICloudSyncAdapter>()> GetCloudSyncAdpater;
        std::function<void()> Quit;
    };

    explicit GameCloud(Game game);
    ~GameCloud() override;

    void Start(const std::string& url, const std::string& appId) override;
    void Update(); // every frame
    std::string Url() const override { return m_setting ? m_setting->Url() : std::string(); }

    // --- The account (GameCloud.cpp)
    bool HasLoginHistory() const override;

    // Drops the token and all that is under way for the account before.
    Task<> Login(std::string account, Callback<> onSuccess = {}, Callback<> onFailed = {});
    void LoginToOwnAccount(); // the same for `Game::GetAccount`
    void AutoLogin();         // with the stored token, else afresh; only before any other login

    // After a failed login, tries it again, at most once a minute. Waits for a login that is under way; true when
    // logged in.
    Task<bool> LogInAgain();
    bool HasLoginFailed() const;
    bool IsAway() const override { return HasLoginFailed() || m_sync->IsAway(); }

    std::string GetUserId() const override { return m_user ? m_user->UserId() : std::string(); }
    std::string GetAccount() const { return m_user ? m_user->Account() : std::string(); }

    Task<bool> UploadUser();                             // true when a request was made, whatever its result
    Task<std::optional<CloudRequestState>> DeleteUser(); // none when logged out or busy
    bool IsIdle() const; // no login, download or upload is under way; a question to the player may be open
    Signal<const CloudUser*, const CloudRequestState&> OnUserSaveData; // without a user after a deletion

    static void LogError(const CloudRequestState& state);
    void OnFailure(const CloudRequestState& state); // the same; a refused token also ends the login

    // --- The save of this account; see SaveSync
    SyncState UserSavesSyncState() const { return m_sync->CurrentState(); }
    Task<bool> UploadSaves() override;
    Task<> WaitSyncResult(float timeOut) override;
    void OnResume();       // asks what other computers have done meanwhile, also for a login that failed
    void OnPlayerActive(); // the same, once a minute at most

    // For developers: that player's save replaces the local one, and the game quits.
    void UseOtherUserSaves(std::string otherUserId);
    void UseOtherUserSavesByAccount(std::string account);

    bool IsNewAccount() const { return m_isNewAccount; } // the last login by name has made it

    // --- Small requests (GameCloud_Requests.cpp)
    Task<bool> GenPurchaseOrder(OrderRecord order) override;
    Task<Reply> UseCode(std::string code) override;
    Task<Reply> GetRemoteConfig() override;
    Task<Reply> GetExchangeRates() override;
    Task<bool> FindNewVersion() override;

    // --- Nobody uses these yet: for an account's screen, records that travel with it, and another rule for two saves.
    AccountRuntimeLoginState AccountRuntimeState() const { return m_accountRuntimeState; }
    int64_t GetNumId() const { return m_user ? m_user->NumberId() : -1; }
    void SetUserData(std::string_view key, Value value); // goes up with the next UploadUser
    template <class T>
    T GetUserData(std::string_view key) const
    {
        return IsLoggedIn() ? m_user->Get<T>(key) : T{};
    }
    void SetSyncRule(std::unique_ptr<ICloudSyncAdapter> syncRule) { m_sync->SetRule(std::move(syncRule)); }

private:
    friend class SaveSync;

    bool IsLoggedIn() const { return m_accountRuntimeState == AccountRuntimeLoginState::LoginSuccess; }
    void ChangeAccountRuntimeState(AccountRuntimeLoginState state);
    void RaiseQueuedState();

    void LeaveAccount();
    Task<> LoginWithToken();
    Task<> LoginWithOwnAccount();
    Task<> RegisterAndLogin(std::string account, Callback<> onSuccess, Callback<> onFailed);
    void LeaveDerivedAccount();
    Task<> DeleteDerivedAccount();
    void FailLogin(AccountRuntimeLoginState state, const CloudRequestState& result);
    void LoadHistory();
    void SaveHistory() const;
    std::optional<int> ServerAppVer() const;
    Task<> SendUser();

    Task<> TakeSaveOfUser(std::string userId);
    Task<> TakeSaveOfAccount(std::string account);

    Game m_game;
    std::unique_ptr<CloudSetting> m_setting; // these two exist from Start on
    std::optional<CloudUser> m_user;
    AccountRuntimeLoginState m_accountRuntimeState = AccountRuntimeLoginState::None;
    std::deque<AccountRuntimeLoginState> m_safeRuntimeAccountStateQueues;

    std::unique_ptr<SaveSync> m_sync; // of the current account
    bool m_isAutoSyncTimeOut = false;
    bool m_isNewAccount = false;
    bool m_hasDerivedAccount = false; // see GameCloud_OwnAccount.cpp
    double m_loginFailedAt = 0;       // real time
    bool m_editingingUser = false;    // a request for the user record is in flight

    // What runs for the current account; the next login cancels it.
    Task<> m_login, m_userUpload;
    TaskScope m_tasks;
};

// Always lets the cloud's save win, and adopts it by doing nothing.
class GameCloud::TestCloudSyncAdapter : public ICloudSyncAdapter {
public:
    bool ExecCondition() override { return !IsBlank(m_dbContent); }
    bool AutoSyncCondition() override { return true; }
    Task<> ReceiveCloudSave(std::string dbContent) override
    {
        m_dbContent = std::move(dbContent);
        co_return;
    }
    bool CompareSaveRule() override { return true; }
    Task<> UseSave() override { co_return; }
    Task<SyncCase> HandleUserChocie() override { co_return SyncCase::UseServer; }

private:
    std::string m_dbContent;
};

} // namespace fernhill
