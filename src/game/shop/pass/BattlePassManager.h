#pragma once

#include "framework/wiring/Instance.h"
#include "game/core/text/TimeLeft.h"
#include "game/shop/pass/BattlePassData.h"

#include <optional>

namespace fernhill {

// Runs the season pass: starts and settles seasons, turns pass items into levels, hands out rewards, sells tickets.
class BattlePassManager final : public Single<BattlePassManager>, public Object {
public:
    enum class Ticket { Vip, Super, Upgrade }; // saved
    friend ENUM_NAMES(Ticket, Vip, Super, Upgrade)

    struct TicketTerms {
        int purchaseCode;
        const std::vector<MergeReward>& rewards;
        int exp;
    };
    static TicketTerms TermsOf(Ticket ticket);

    BattlePassManager();

    // --- The season
    static bool IsOpenAble(); // by schedule, switch and level
    static bool IsActive();   // also: the manager and a record exist, and the bundle is loaded
    void OnUpdate();
    static int64_t GetFinishTick(); // moves the schedule on to the current run
    std::string GetDeltaTime() const;
    TimeLeft GetTimeLeft() const;

    std::optional<BattlePassData> CurrentData;

    // --- Levels
    void OnGetExp(int score); // opens the pass when the last level is reached
    bool FinishPass() const { return CurrentData && CurrentData->level >= BattlePassData::MaxLevel; }
    float GetLevelProgress() const;
    float GetTmpProgress() const;
    static int GetLogIndex(int lv);

    int tmp_exp = -1, tmp_level = -1;       // before the last gain
    bool waittingPlayLevelUpEffect = false; // until the window has animated it
    bool LevelUp = false;                   // since the window was last opened
    int lastAddExp = 0;                     // the last gain; 0 once the window has opened

    // --- Rewards. The caller shows what was credited, or ends the reward flow.
    static const MergeRewards& GetRewardByLv(int lv, bool free);
    int WaittingCollectRewardCount() const;
    std::optional<MergeRewards> AcceptReward(int lv, bool free, bool super = false); // none: not claimable
    bool HasSettlementRewards() const { return !settlementReward.empty() || !settlementVipReward.empty(); }
    void AcceptSettlementRewards();

    // --- Tickets (BattlePassManager_Tickets.cpp)
    bool IsPaidUser() const { return CurrentData && CurrentData->IsPaid(); }
    bool IsSuperVip() const { return CurrentData && CurrentData->IsSuperVip(); }
    // Doesn't wait for the bundle: the energy of a player's absence is counted before it has loaded.
    static bool HasEnergyBonus() { return Instance && Instance->IsPaidUser() && IsOpenAble(); }
    void BuyTicket(Ticket ticket);
    // Delivers it; the caller shows its rewards. False: no season runs, and the ticket is kept for the next.
    bool Supplement(Ticket ticket);

    // --- The window opens by itself once a day, and after a level-up
    bool NeedPopTipWindow() const;
    void OnPopTipWindow();
    static void PerDayLogic();

    static void RefreshView(); // the HUD's button and the entry above the board

    // --- Nobody uses these yet: for a greeting at the player's first season.
    static bool FirstJoin(); // saved; true until it is set
    static void SetFirstJoin(bool isFirst);

private:
    void LoadUserData();
    void SettlementOldUserData();
    void EndSeason();
    void InitNewUserData();
    void SaveSettlement() const;
    void TryGetLosedReward();
    void AddExp(int score);
    void OnFinishPass();
    void LogLevel(std::string_view event) const;

    void OnTicketBought(Ticket ticket);
    void DeliverKeptTickets();

    std::vector<MergeReward> settlementReward, settlementVipReward; // owed by ended seasons
    bool m_popedTip = false;                                        // stays set until the next start
    bool m_wasActive = false;
    double m_time = 0; // of the next season check
};

} // namespace fernhill
