#pragma once

#include "game/core/schedule/ActivityManager.h"
#include "game/events/calendar/RewardCalenderManager.h"
#include "game/events/challenge/WeekChallengeManager.h"
#include "game/events/ladder/InfiniteRewardManager.h"
#include "game/events/order_bonus/TaskDailyRewardManager.h"
#include "game/shop/market/DailyRewardManager.h"
#include "game/shop/pass/BattlePassData.h"

namespace fernhill::simulation {

// Takes what a daily player gets for nothing: the sign-in, Good Deeds, the happy hour's extras, the ladder's free
// packs, the shop's two gifts and the pass's free track. No advert doubles a sign-in or fetches a balloon.
// Lives within one session of a RulesGame.
class FreeGifts : public Object {
public:
    FreeGifts();

    void Visit();       // the round through the windows, when a sitting or a level begins
    void AfterAction(); // what the board's screen does or offers

    bool IsFirstLadderDone() const; // today's

    // --- The pass's paid track
    bool WantsTicket() const { return TakesPassExp() && !m_season.paid && m_season.finishTicks != 0; }
    void BuyTicket();

private:
    void SignIn();
    void TakeShopGifts();
    bool TakesPassExp() const;
    int DrawPassItem(int itemValue) const;
    void TakePassRewards();

    ActivityManager m_schedule;
    RewardCalenderManager m_calendar;
    WeekChallengeManager m_challenge;
    TaskDailyRewardManager m_happyHour;
    InfiniteRewardManager m_ladder;
    DailyRewardManager m_shopGifts;
    BattlePassData m_season; // its manager needs the screens
};

} // namespace fernhill::simulation
