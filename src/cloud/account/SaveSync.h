#pragma once

#include "cloud/account/KnownSave.h"

#include <optional>

namespace fernhill {

class GameCloud;

// Keeps the save store in step with its copy in one account. Each login begins with a new one: the old one takes along
// all that it was doing.
class SaveSync {
public:
    enum class State : int32_t {
        None,
        DownloadingSave,
        SaveDownloaded,
        AutoSyncing,
        SyncSuccess,
        WaitUserChocie,
        NotNeedSync,
        Error
    };
    enum class Case : int32_t { None, UseServer, UseLocal };

    // The game's rules for one downloaded save.
    class Rule {
    public:
        virtual ~Rule() = default;
        virtual bool ExecCondition() = 0;                           // it is ready to decide
        virtual bool AutoSyncCondition() = 0;                       // the save may be adopted without asking
        virtual Task<> ReceiveCloudSave(std::string dbContent) = 0; // Base64; throws when the save is damaged
        virtual bool CompareSaveRule() = 0; // the cloud's save wins; only asked when it isn't known who has changed
        virtual Task<> UseSave() = 0;       // throws when it could not be adopted
        virtual Task<Case> HandleUserChocie() = 0;

        virtual bool AreBothPlayed() { return true; } // neither save is that of a new player
        virtual Task<> WaitForPause() { co_return; }  // until the running game may be interrupted

        // These keep a copy of the one that loses. When they throw, nothing is replaced.
        virtual void SetLocalAside() {}
        virtual Task<> SetSaveAside() { co_return; }
        virtual void OnFailure() {} // the decision couldn't be carried out; both saves are as they were
    };

    explicit SaveSync(GameCloud& cloud);

    void SetRule(std::unique_ptr<Rule> rule); // ends a decision that is under way
    State CurrentState() const { return m_state; }
    bool IsDeciding() const; // also before the download has ended, but not while the player is asked
    bool IsLooking() const { return m_isLookWanted || m_isLooking; } // whether there is a newer save
    bool HasDecided() const { return !m_rule; }
    bool HasSettled() const { return m_state == State::SyncSuccess || m_state == State::NotNeedSync; }
    bool IsIdle() const; // nothing is sent or awaited; a question to the player may be open
    bool HasLocalChanged() const { return m_known.HasLocalChanged(); }
    bool IsInCloud() const { return m_saved && m_known.IsInCloud(*m_saved); } // this account holds the local save

    static Task<CloudRequestState> QuerySaveOf(const std::string& userId);
    Task<> Download(); // and then decides

    // Waits for a decision that is under way, and decides first when it isn't known what the cloud holds. Sends nothing
    // while the player is asked, nor what the cloud already has; the latter counts as a success.
    Task<bool> Upload();
    // The last question or upload has failed, or the player has yet to choose the town that the cloud keeps.
    bool IsAway() const { return m_isSilent || m_hasUploadFailed || IsAsking(); }

    // The player is here, perhaps back from another computer: asks whether that one has sent a newer save, and then
    // decides at once.
    void Look();
    void LookNowAndThen(); // the same, once a minute at most; more often until the server answers

private:
    bool IsAsking() const { return m_state == State::WaitUserChocie && !m_known.asked.empty(); }
    void OnAnswer(const CloudRequestState& found);
    Task<> Offer(std::string savedData);
    bool MayReplaceUnreadable(const std::string& savedData);
    Task<> Decide();
    void End(State state, std::string_view logLine);
    Task<bool> SendWhileWanted();
    Task<bool> HasNewer();
    Task<bool> SendIfNeeded();
    Task<bool> Send();

    GameCloud& m_cloud;
    std::unique_ptr<Rule> m_rule; // until its decision has ended
    KnownSave m_known;
    State m_state = State::None;
    std::optional<CloudObject> m_saved; // none while it isn't known what the cloud holds
    std::string m_cloudHash;            // of the save that was downloaded
    TownMark m_cloudTown;               // in it
    std::string m_damagedHash;          // of the last one that couldn't be read
    bool m_isUploadWanted = false, m_isLookWanted = false, m_isLooking = false, m_hadConflict = false;
    bool m_hasUploadFailed = false, m_isSilent = false; // the last one; the server, when last asked
    static constexpr double LookPause = 60;             // seconds
    double m_lookPause = LookPause;                     // until the next look
    DateTime m_lookedAt; // by the device's clock, which goes on while the computer sleeps

    Task<> m_decision;
    Task<bool> m_upload;
    TaskScope m_tasks;
};

} // namespace fernhill
