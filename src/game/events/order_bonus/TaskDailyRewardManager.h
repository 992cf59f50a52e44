#pragma once

#include "engine/base/calls/Callback.h"
#include "framework/data/SerializableContainers.h"
#include "framework/wiring/Instance.h"
#include "game/core/items/MergeTask.h"

#include <span>

namespace fernhill {

// The happy hour. It is announced once a day and starts when the announcement has gone; while it runs, each automatic
// order carries an extra reward. An extra is named by its reward index: value band * 100 + position in the band's pool.
class TaskDailyRewardManager final : public Single<TaskDailyRewardManager>, public Object {
public:
    static constexpr int IndicesPerBand = 100;

    struct UserArchive {
        int64_t startTicks = 0;                   // of the last period, on the trusted local clock
        SerializableDictionary<int, int> rewards; // order id to reward index

        DESCRIBED(UserArchive, void, startTicks, rewards)
    };

    TaskDailyRewardManager();
    void SaveUserData();
    void ResetDataByDev(); // today's period is announced again

    // --- The period: idle, waiting for its announcement, or running
    void DetectActive();
    bool IsWaiting() const { return m_isActive && !m_countdownStart; }
    bool IsActive() const { return m_isActive && m_countdownStart; }
    void StartCountDown(); // starts a period now
    std::string GetCountdownStr() const;

    // --- Extras
    int GetRewardIndex(const MergeTask::TaskItem& taskItem); // drawn at the first call, then kept
    static int GenRewardIndex(int band);
    static std::string GetRewardIcon(int index);
    static std::span<const MergeReward> GetPoolRewards(int index); // empty for an unknown band
    const MergeReward* GetRewardByIndex(int index) const;          // null while idle, and for an unknown index
    const MergeReward* GetTaskReward(int taskId) const;
    void TrySendReward(int taskId); // the caller ends the reward flow

private:
    void DetectAgainIn(TimeSpan time);
    void Announce();

    bool m_isActive = false, m_countdownStart = false;
    UserArchive m_archive;
};

} // namespace fernhill
