#include "simulation/FreeGifts.h"

#include "framework/app/GameApp.h"
#include "game/board/orders/MergeTaskManager.h"
#include "game/board/rewards/GameRewardManager.h"
#include "game/board/rewards/RewardLoader.h"
#include "game/core/app/hubs/BoardHub.h"
#include "game/core/player/LocalUser.h"
#include "game/shop/pass/BattlePassManager.h"
#include "game/shop/pass/PassDrops.h"

namespace fernhill::simulation {

FreeGifts::FreeGifts()
{
    BoardHub& board = *BoardHub::Instance;
    board.OnOrderPaid.Fill(this, [this](int taskId) { m_happyHour.TrySendReward(taskId); });
    board.DrawPassItem.Fill(this, [this](int itemValue) { return DrawPassItem(itemValue); });
    board.AddPassExp.Fill(this, [this](int exp) {
        for (m_season.exp += exp; TakesPassExp() && m_season.CanLevelUp();)
            m_season.LevelUp();
        return TakesPassExp();
    });
}

void FreeGifts::Visit()
{
    SignIn();
    TakeShopGifts();
    TakePassRewards();
    while (m_ladder.TakeFreePack()) {
    }
    GameRewardManager::Instance->Finished();

    m_happyHour.DetectActive();
    if (m_happyHour.IsWaiting())
        m_happyHour.StartCountDown();
    AfterAction();
}

void FreeGifts::AfterAction()
{
    m_challenge.OnUpdate();
    if (m_challenge.IsGiftReady())
        m_challenge.GetDailyChallengeRewrad();
    for (const TaskItemPtr& order : MergeTaskManager::Instance->GetCurrentTasks()) {
        if (m_happyHour.IsActive() && order->type == MergeTask::TaskType::Auto)
            m_happyHour.GetRewardIndex(*order);
    }
}

bool FreeGifts::IsFirstLadderDone() const
{
    return !m_challenge.dayData.isFirstLadder && GameApp::ProtectLocalTime().ticks < m_challenge.dayData.endTick;
}

void FreeGifts::SignIn()
{
    if (!RewardCalenderManager::IsActive())
        return;
    m_calendar.ClaimFree({});
    while (const std::optional<int> box = m_calendar.DueBox())
        m_calendar.GetMonthRewards(*box);
}

void FreeGifts::TakeShopGifts()
{
    m_shopGifts.CheckRewardState();
    for (int index = 0; m_shopGifts.GetDailyRewardCount() > 0; ++index) {
        if (!m_shopGifts.IsClaimed(index))
            m_shopGifts.SendReward(index, "Free:");
    }
}

bool FreeGifts::TakesPassExp() const
{
    return m_season.level < BattlePassData::MaxLevel && BattlePassManager::IsOpenAble();
}

int FreeGifts::DrawPassItem(int itemValue) const
{
    const PassDrops drops(m_season, LocalUser::Current()->MergeLevel());
    return TakesPassExp() && drops.NeedGen(itemValue) ? std::max(drops.GetGenItem(itemValue), 0) : 0;
}

void FreeGifts::BuyTicket()
{
    m_season.paid = true;
    TakePassRewards();
}

void FreeGifts::TakePassRewards()
{
    if (!BattlePassManager::IsOpenAble())
        return;
    for (int level = 0; level < m_season.level; ++level) {
        if (m_season.IsCanCollectReward(level, true)) {
            m_season.SetCollectData(level, true);
            BattlePassManager::GetRewardByLv(level, true).Accept("BattlePass");
        }
        if (m_season.IsCanCollectReward(level, false)) {
            m_season.SetCollectData(level, false);
            BattlePassManager::GetRewardByLv(level, false).Accept("Payment:BattlePassVIP");
        }
    }
    if (const int64_t end = BattlePassManager::GetFinishTick(); end != m_season.finishTicks) {
        m_season = {};
        m_season.finishTicks = end;
    }
}

} // namespace fernhill::simulation
