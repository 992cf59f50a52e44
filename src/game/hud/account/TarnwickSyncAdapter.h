#pragma once

#include "cloud/account/GameCloud.h"
#include "game/hud/account/UISyncProgress.h"

namespace fernhill {

// The game's rules for a downloaded save: when it isn't known which one has changed, the one with more level and
// experience wins, unless two towns meet. Until the session is built a winner is adopted unasked. Copies of saves that
// lose are kept as side files.
class TarnwickSyncAdapter final : public GameCloud::ICloudSyncAdapter, public Object {
public:
    bool ExecCondition() override { return m_dataContent != nullptr; }
    bool AutoSyncCondition() override;
    Task<> ReceiveCloudSave(std::string dbContent) override;
    bool CompareSaveRule() override;
    Task<> UseSave() override;
    Task<GameCloud::SyncCase> HandleUserChocie() override;
    bool AreBothPlayed() override;
    Task<> WaitForPause() override;
    void SetLocalAside() override;
    Task<> SetSaveAside() override;
    void OnFailure() override;

private:
    void InPause(Callback<> action);
    void Ask();
    void SwapStore() const;

    std::shared_ptr<const std::string> m_dataContent; // the raw save; shared with a worker thread
    TownFacts m_cloud;
    DateTime m_playedAt;     // here, before the cloud's save came: the player may touch something until the question
    std::string m_localCopy; // the file that the local save was set aside in
    bool m_isPause = false;
    GameCloud::SyncCase m_choice = GameCloud::SyncCase::None;
};

} // namespace fernhill
