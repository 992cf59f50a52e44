#pragma once

#include "cloud/client/CloudUser.h"
#include "framework/app/Backend.h"

#include <deque>

namespace fernhill {

// The player's account on the backend: logs in, keeps the whole save in step with its cloud copy, and sends the small
// requests of the services. Nothing here retries by itself, and a failed request never throws.
class GameCloud final : public Backend, public Single<GameCloud>, public Object {
public:
    enum class SyncState : int32_t {
        None,
        DownloadingSave,
        SaveDownloaded,
        AutoSyncing,
        SyncSuccess,
        WaitUserChocie,
        NotNeedSync,
        Error
    };
    enum class SyncCase : int32_t { None, UseServer, UseLocal };

    // The game's rules for one downloaded save.
    class ICloudSyncAdapter {
    public:
        virtual ~ICloudSyncAdapter() = default;
        virtual bool ExecCondition() = 0;                           // it is ready to decide
        virtual bool AutoSyncCondition() = 0;                       // the save may be adopted without asking
        virtual Task<> ReceiveCloudSave(std::string dbContent) = 0; // Base64; throws when the save is damaged
        virtual bool CompareSaveRule() = 0;                         // the cloud's save wins
        virtual Task<> UseSave() = 0;                               // throws when it could not be adopted
        virtual Task<SyncCase> HandleUserChocie() = 0;
        virtual Task<> SetSaveAside() { co_return; } // keeps a copy of the cloud's save, which has lost
    };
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
    AccountRuntimeLoginState AccountRuntimeState() const { return m_accountRuntimeState; }
    bool HasLoginHistory() const override;

    // Drops the token and all that is under way for the account before. The task ends after the save's download.
    Task<> Login(std::string account, Callback<> onSuccess = {}, Callback<> onFailed = {});
    void LoginToOwnAccount(); // the same for `Game::GetAccount`, with a fresh sync adapter
    void AutoLogin();         // with the stored token, else afresh; only before any other login

    std::string GetUserId() const override { return m_user ? m_user->UserId() : std::string(); }
    std::string GetAccount() const { return m_user ? m_user->Account() : std::string(); }
    int64_t GetNumId() const { return m_user ? m_user->NumberId() : -1; }
    void SetUserData(std::string_view key, Value value); // goes up with the next UploadUser
    template <class T>
    T GetUserData(std::string_view key) const
    {
        return IsLoggedIn() ? m_user->Get<T>(key) : T{};
    }

    Task<bool> UploadUser();                             // true when a request was made, whatever its result
    Task<std::optional<CloudRequestState>> DeleteUser(); // none when logged out or busy
    bool IsIdle() const; // no login, download or upload is under way; a question to the player may be open
    Signal<const CloudUser*, const CloudRequestState&> OnUserSaveData; // without a user after a deletion

    static void LogError(const CloudRequestState& state);

    // --- The save (GameCloud_Sync.cpp)
    SyncState UserSavesSyncState() const { return m_syncState; }
    void SetSyncRule(std::unique_ptr<ICloudSyncAdapter> syncRule); // ends a decision that is under way
    void RenewSyncRule() { SetSyncRule(m_game.GetCloudSyncAdpater()); }
    Task<> WaitSyncResult(float timeOut) override;

    // When it isn't known what the cloud holds, this downloads and decides first and answers false; the upload follows
    // if the local save stays.
    Task<bool> UploadSaves() override;

    // For developers: that player's save replaces the local one, and the game quits.
    void UseOtherUserSaves(std::string otherUserId);
    void UseOtherUserSavesByAccount(std::string account);

    // --- Small requests (GameCloud_Requests.cpp)
    Task<bool> GenPurchaseOrder(OrderRecord order) override;
    Task<Reply> UseCode(std::string code) override;
    Task<Reply> GetRemoteConfig() override;
    Task<Reply> GetExchangeRates() override;
    Task<bool> FindNewVersion() override;

private:
    bool IsLoggedIn() const { return m_accountRuntimeState == AccountRuntimeLoginState::LoginSuccess; }
    void ChangeAccountRuntimeState(AccountRuntimeLoginState state);
    void RaiseQueuedState();

    void LeaveAccount();
    Task<> LoginWithToken();
    Task<> LoginWithOwnAccount();
    Task<> RegisterAndLogin(std::string account, Callback<> onSuccess, Callback<> onFailed);
    void FailLogin(AccountRuntimeLoginState state, const CloudRequestState& result);
    void LoadHistory();
    void SaveHistory() const;
    std::optional<int> ServerAppVer() const;
    Task<> SendUser();

    bool IsSyncing() const;
    Task<> DownloadSave();
    Task<> OfferSave(std::string savedData);
    Task<> TrySync();
    Task<> Decide();
    void EndSync(SyncState state, std::string_view logLine);
    void StartUpload();
    Task<bool> SendSaves();
    Task<> TakeSaveOfUser(std::string userId);
    Task<> TakeSaveOfAccount(std::string account);

    Game m_game;
    std::unique_ptr<CloudSetting> m_setting; // these two exist from Start on
    std::optional<CloudUser> m_user;
    AccountRuntimeLoginState m_accountRuntimeState = AccountRuntimeLoginState::None;
    std::deque<AccountRuntimeLoginState> m_safeRuntimeAccountStateQueues;

    std::unique_ptr<ICloudSyncAdapter> m_syncRule; // until its decision has ended
    SyncState m_syncState = SyncState::None;
    std::optional<CloudObject> m_userSaved; // none while it isn't known what the cloud holds
    bool m_uploadAfterSync = false;
    bool m_hasChangedAccount = false; // until the next decision: the cloud's save may be another town
    bool m_isAutoSyncTimeOut = false;
    bool m_editingingUser = false, m_editingSaves = false; // a request for the user record, for the save is in flight

    // What runs for the current account; the next login cancels it.
    Task<> m_login, m_sync, m_userUpload;
    Task<bool> m_saveUpload;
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
