#pragma once

#include "cloud/client/CloudObject.h"
#include "engine/base/Task.h"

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
        virtual bool CompareSaveRule() = 0;                         // the cloud's save wins
        virtual Task<> UseSave() = 0;                               // throws when it could not be adopted
        virtual Task<Case> HandleUserChocie() = 0;
        virtual Task<> SetSaveAside() { co_return; } // keeps a copy of the cloud's save, which has lost
    };

    // `mayBeOtherTown`: until the first decision, the cloud's save may be that of another town.
    SaveSync(GameCloud& cloud, bool mayBeOtherTown);

    void SetRule(std::unique_ptr<Rule> rule); // ends a decision that is under way
    void Update();                            // every frame
    State CurrentState() const { return m_state; }
    bool IsSyncing() const;
    bool HasDecided() const { return !m_rule; }
    bool IsIdle() const; // nothing is sent or awaited; a question to the player may be open

    static Task<CloudRequestState> QuerySaveOf(const std::string& userId);
    Task<> Download(); // and decides, in a later frame

    // When it isn't known what the cloud holds, this downloads and decides first and answers false; the upload follows
    // if the local save stays.
    Task<bool> Upload();

private:
    Task<> Offer(std::string savedData);
    Task<> TryDecide();
    Task<> Decide();
    void End(State state, std::string_view logLine);
    void StartUpload();
    Task<bool> Send();

    GameCloud& m_cloud;
    std::unique_ptr<Rule> m_rule; // until its decision has ended
    State m_state = State::None;
    std::optional<CloudObject> m_saved; // none while it isn't known what the cloud holds
    bool m_uploadAfterSync = false, m_isSending = false;
    bool m_mayBeOtherTown;

    Task<> m_decision;
    Task<bool> m_upload;
    TaskScope m_tasks;
};

} // namespace fernhill
