#pragma once

#include "framework/wiring/Instance.h"
#include "game/core/items/MergeReward.h"

namespace fernhill {

// The shop's free gifts: each can be collected once a day, by the trusted local clock.
class DailyRewardManager final : public Single<DailyRewardManager> {
public:
    struct UserArchive {
        int64_t lastDate = 0; // ticks of the midnight that began the flags' day
        std::vector<bool> claimedState;

        DESCRIBED(UserArchive, void, lastDate, claimedState)
    };

    DailyRewardManager();

    static bool IsActive();  // switched on, and the player has the level
    void CheckRewardState(); // renews the gifts on a later day

    static const MergeReward* GetReward(int index); // an index outside the table is logged
    bool IsClaimed(int index) const;                // also outside the table
    int GetDailyRewardCount() const;                // of those that can be collected

    // Credits a gift and marks it as collected; all but items show themselves. The source is "Free:" or "Ads:".
    void SendReward(int index, const std::string& source);
    void SetState(int index, bool state);

private:
    bool HasState(int index) const { return index >= 0 && index < std::ssize(m_archive.claimedState); }

    UserArchive m_archive;
};

} // namespace fernhill
