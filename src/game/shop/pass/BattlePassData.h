#pragma once

#include "game/core/items/MergeReward.h"

namespace fernhill {

// The saved record of one season. Row `lv` (0 to 19) is reached when it lies below `level`.
struct BattlePassData {
    enum class RewardFlow { GetNone, GetFree, GetPaid, GetAll };
    friend ENUM_NAMES(RewardFlow, GetNone, GetFree, GetPaid, GetAll)

    static constexpr int MaxLevel = 20; // also the number of rows
    static constexpr int RowsPerBox = 5;
    static constexpr char SaveKey[] = "UserBattlePassData";

    int64_t finishTicks = 0; // trusted local time
    bool paid = false, paidSuper = false;
    int exp = 0; // towards the next level
    int level = 1;
    std::vector<RewardFlow> getRewards = std::vector<RewardFlow>(MaxLevel);

    // --- Tickets
    bool IsPaid() const { return paid || paidSuper; }
    bool IsSuperVip() const { return paidSuper; }
    void GetVip();      // grants it, and saves
    void GetSuperVip(); // likewise

    // --- Levels
    static int GetNextLevelExp(int lv); // from this level to the next
    bool CanLevelUp() const { return level < MaxLevel && exp >= GetNextLevelExp(level); }
    void LevelUp(); // the caller saves

    // --- Rewards
    bool IsCollectedReward(int lv, bool freeReward) const;
    bool IsCanCollectReward(int lv, bool freeReward, bool exceptPaid = false) const; // exceptPaid: as with a ticket
    void SetCollectData(int lv, bool freeReward);                                    // and saves
    std::vector<MergeReward> Settlement() const { return Unclaimed(true); }          // what is still owed
    std::vector<MergeReward> SettlementVip() const { return Unclaimed(false); }

    void FitToTable(); // after loading
    void Save() const;

    // --- Nobody uses this yet: for features that look at the ticket alone.
    bool IsVip() const { return paid; }

private:
    std::vector<MergeReward> Unclaimed(bool freeReward) const;
};
RECORD(BattlePassData, finishTicks, paid, paidSuper, exp, level, getRewards)

} // namespace fernhill
