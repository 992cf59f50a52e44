/*
 * Takes the player through battle pass seasons; CurrentData is empty while none runs. About once a
 * second OnUpdate lets SettlementOldUserData end a season that is over, move its unclaimed rewards
 * to two saved lists, start the next one and offer what is owed in a window. Experience comes in
 * through OnGetExp. Rewards are credited by AcceptReward during a season and by
 * AcceptSettlementRewards after it.
 */
#include "game/shop/pass/BattlePassManager.h"

#include "bundles/GameBundleManager.h"
#include "engine/base/time/FrameTime.h"
#include "framework/app/GameApp.h"
#include "framework/states/StateUI.h"
#include "framework/wiring/MessageCenter.h"
#include "game/board/play/MergeLogic.h"
#include "game/board/rewards/GameRewardManager.h"
#include "game/board/rewards/HeartManager.h"
#include "game/board/rewards/RewardLoader.h"
#include "game/board_ui/orders/UIMergeTop.h"
#include "game/core/app/MessageName.h"
#include "game/core/attention/MapPopManager.h"
#include "game/core/player/ArchiveLoader.h"
#include "game/core/player/LocalUser.h"
#include "game/core/schedule/ActivityManager.h"
#include "game/core/tables/ModuleSwitch.h"
#include "game/core/tables/RewardTables.h"
#include "game/hud/map/HudManager.h"
#include "game/shop/pass/PassNotices.h"
#include "game/shop/pass/UIBattlePass.h"
#include "services/analytics/ShuShuSDK.h"
#include "tutorial/FtueManager.h"

namespace fernhill {

namespace {

constexpr char PopTipKey[] = "BattlePass_PopTip", FirstJoinKey[] = "FirstJoin";
constexpr char OwedKey[] = "BattlePass_Settlement", OwedVipKey[] = "BattlePass_SettlementVip";

bool CanRun()
{
    // Until the bundle is loaded, IsActive is false and OnUpdate settles nothing.
    return BattlePassManager::IsOpenAble() && GameBundleManager::HasLoaded("ui/ui_battlepass");
}

float Progress(int exp, int level)
{
    // 30 of 120 gives 0.25. At MaxLevel experience is no longer spent on levels, so the result can
    // exceed 1.
    return float(exp) / float(BattlePassData::GetNextLevelExp(level));
}

} // namespace

BattlePassManager::BattlePassManager()
    : settlementReward(DB::GetList<MergeReward>(OwedKey)),
      settlementVipReward(DB::GetList<MergeReward>(OwedVipKey)),
      m_popedTip(DB::GetInt(PopTipKey) == 1)
{
    LoadUserData();
}

void BattlePassManager::LoadUserData()
{
    BattlePassData season = ArchiveLoader::Load<BattlePassData>(BattlePassData::SaveKey);
    // The stored text decides whether there is a season; otherwise a default record would pass for
    // a running one.
    if (DB::GetString(BattlePassData::SaveKey).empty())
        return;
    CurrentData = std::move(season);
    CurrentData->FitToTable();
    // A finish time of 0 would make the season count as over at the next check.
    if (CurrentData->finishTicks == 0)
        CurrentData->finishTicks = GetFinishTick();
}

bool BattlePassManager::FirstJoin()
{
    // With nothing stored the default of 1 makes the player a newcomer.
    return DB::GetInt(FirstJoinKey, 1) == 1;
}

void BattlePassManager::SetFirstJoin(bool isFirst)
{
    DB::SetInt(FirstJoinKey, isFirst);
}

// ---- The season

bool BattlePassManager::IsOpenAble()
{
    return LocalUser::Current()->MergeLevel() >= BattlePassSettingData::Instance->GetOpenLevel() &&
           ModuleSwitch::Instance->BattlePass.IsActive() &&
           ActivityManager::Instance->IsActive(ActivityIdentifier::BattlePass);
}

bool BattlePassManager::IsActive()
{
    return Instance && Instance->CurrentData && CanRun();
}

int64_t BattlePassManager::GetFinishTick()
{
    return ActivityManager::Instance->GetEndTicks(ActivityIdentifier::BattlePass);
}

std::string BattlePassManager::GetDeltaTime() const
{
    return CurrentData ? ActivityManager::Instance->GetCountdownStr(ActivityIdentifier::BattlePass) : std::string();
}

TimeLeft BattlePassManager::GetTimeLeft() const
{
    return {GetDeltaTime(), ActivityManager::Instance->GetTimeSpan(ActivityIdentifier::BattlePass)};
}

void BattlePassManager::OnUpdate()
{
    const double now = FrameTime();
    // While CanRun is false m_time stays as it is, so the first frame in which it turns true
    // settles at once.
    if (m_time <= now && CanRun()) {
        m_time = now + 1;
        SettlementOldUserData();
    }
    // Stores the new state and compares the old one, so the buttons are also redrawn when the
    // level, the schedule or the bundle changes the answer.
    if (std::exchange(m_wasActive, IsActive()) != IsActive())
        RefreshView();
}

// The order matters: the end time is corrected before it is compared, and EndSeason empties
// CurrentData, which lets InitNewUserData start the next season in the same call. Owed rewards are
// offered after that, so they include those of a season that has just ended.
void BattlePassManager::SettlementOldUserData()
{
    const DateTime now = GameApp::ProtectLocalTime();
    if (CurrentData &&
        ActivityManager::Instance->GetRun(ActivityIdentifier::BattlePass).CorrectEnd(CurrentData->finishTicks, now))
        CurrentData->Save();
    if (CurrentData && now.ticks >= CurrentData->finishTicks)
        EndSeason();
    if (!CurrentData)
        InitNewUserData();
    TryGetLosedReward();
    DeliverKeptTickets();
}

void BattlePassManager::EndSeason()
{
    // Appends, so rewards still owed from an earlier season are kept.
    std::ranges::copy(CurrentData->Settlement(), std::back_inserter(settlementReward));
    std::ranges::copy(CurrentData->SettlementVip(), std::back_inserter(settlementVipReward));
    // The owed rewards are stored before the season's record is deleted below; the other way
    // round, an interruption in between could lose them.
    SaveSettlement();
    MergeLogic::Instance->ClearBattlePassItem();
    // Reads the level from CurrentData, so it has to come before the reset.
    LogLevel("BattlePassEnd");
    m_popedTip = waittingPlayLevelUpEffect = false;
    tmp_exp = tmp_level = -1;
    DB::SetInt(PopTipKey, 0);

    CurrentData.reset();
    DB::DeleteKey(BattlePassData::SaveKey);
    GameRewardManager::Instance->SaveAtFrameEnd();
    // Follows the reset, so that the maximum is worked out without the season; InitNewUserData
    // likewise refreshes it once the new season is set.
    HeartManager::Instance->RefreshMaxHeart();
    MessageCenter::SendMessage(MessageName::ON_BATTLEPASS_TIMEUP);
    RefreshView();
}

void BattlePassManager::InitNewUserData()
{
    const int64_t end = GetFinishTick();
    if (!IsOpenAble() || end <= GameApp::ProtectLocalTime().ticks) // none runs: it would end, and pay, every second
        return;
    CurrentData.emplace().finishTicks = end;
    CurrentData->Save();
    HeartManager::Instance->RefreshMaxHeart();
    ShuShuSDK::Track_bp_progress("Normal", 0);
    RefreshView();
}

void BattlePassManager::RefreshView()
{
    if (HudManager::Instance)
        HudManager::Instance->RefreshButton("BattlePassBtn");
    if (const Ref<UIMergeTop> panel = UIMergeTop::Existing())
        panel->RefreshEntry("BattlePass");
}

void BattlePassManager::LogLevel(std::string_view event) const
{
    const int index = GetLogIndex(CurrentData->level);
    AnalyticsManager::LogEvent<AnalyticsGA>(Format("{0}:{1}", event, index));
    AnalyticsManager::LogEvent<AnalyticsFirebase>(Format("{0}_{1}", event, index));
}

// ---- Levels

void BattlePassManager::OnGetExp(int score)
{
    if (!CurrentData)
        return;
    AddExp(score);
    // The window is opened here and not in AddExp, which only does the bookkeeping.
    if (FinishPass())
        Windows().Pop<UIBattlePass>();
}

void BattlePassManager::AddExp(int score)
{
    // Keeps the state before this gain for GetTmpProgress. CurrentData must exist, which OnGetExp
    // checks.
    tmp_exp = CurrentData->exp;
    tmp_level = CurrentData->level;
    CurrentData->exp += score;
    lastAddExp = score;
    // One gain can pass several levels. With 90 experience, costs of 100, 150 and 200, and a score
    // of 200, the total of 290 drops to 190 and then to 40, two levels higher.
    while (CurrentData->CanLevelUp()) {
        CurrentData->LevelUp();
        LevelUp = waittingPlayLevelUpEffect = true;
    }
    if (FinishPass())
        OnFinishPass();
    // One save covers the gain and all the levels above.
    CurrentData->Save();
}

void BattlePassManager::OnFinishPass()
{
    // The end time in the key gives each season its own mark, so a finished pass is reported once
    // although further gains lead here again. Clearing the items stands outside that check and is
    // repeated.
    const std::string reported = "LogBattlePassFinish" + ToText(CurrentData->finishTicks);
    if (DB::GetInt(reported) != 1) {
        DB::SetInt(reported, 1);
        const std::string weekday = ToText(GameApp::ProtectLocalTime().DayOfWeek());
        AnalyticsManager::LogEvent<AnalyticsGA>("battlepass:FinishPassDay:" + weekday);
        AnalyticsManager::LogEvent<AnalyticsFirebase>("battlepass_FinishPassDay" + weekday);
        ShuShuSDK::Track_bp_progress("End", CurrentData->level);
    }
    MergeLogic::Instance->ClearBattlePassItem();
}

float BattlePassManager::GetLevelProgress() const
{
    return CurrentData ? Progress(CurrentData->exp, CurrentData->level) : 0;
}

float BattlePassManager::GetTmpProgress() const
{
    // EndSeason sets tmp_level to -1; the answer is then 0, without looking up a cost for a
    // negative level.
    return CurrentData && tmp_level > 0 ? Progress(tmp_exp, tmp_level) : 0;
}

int BattlePassManager::GetLogIndex(int lv)
{
    constexpr int LevelsPerIndex = 5, Highest = 3;
    // Levels 1 to 4 give 0, 5 to 9 give 1, 10 to 14 give 2, and the rest 3.
    return std::min(lv / LevelsPerIndex, Highest);
}

// ---- Rewards

const MergeRewards& BattlePassManager::GetRewardByLv(int lv, bool free)
{
    // Static, so that a reference to it stays valid when a row is missing.
    static const MergeRewards none;
    const MergeRewards* const row = RewardLoader::GetBattlePassReward(lv, free);
    return row ? *row : none;
}

int BattlePassManager::WaittingCollectRewardCount() const
{
    int count = 0;
    // A row adds up to 2, the paid half only with a ticket. At level 3 with nothing claimed that
    // makes 3, or 6 with a ticket.
    for (int lv = 0; CurrentData && lv < CurrentData->level; ++lv)
        count += CurrentData->IsCanCollectReward(lv, true) + CurrentData->IsCanCollectReward(lv, false);
    return count;
}

std::optional<MergeRewards> BattlePassManager::AcceptReward(int lv, bool free, bool super)
{
    // Also keeps SetCollectData from marking the same reward twice.
    if (!CurrentData || !CurrentData->IsCanCollectReward(lv, free))
        return {};
    // The first paid row takes its rewards from the terms of the ticket, where `super` picks
    // which; the other rows come from the table.
    const MergeRewards bundle =
        free || lv > 0 ? GetRewardByLv(lv, free)
                       : MergeRewards{.mergeRewards = TermsOf(super ? Ticket::Super : Ticket::Vip).rewards};
    // Marked before it is credited, so a repeated call finds it taken.
    CurrentData->SetCollectData(lv, free);
    bundle.Accept(free ? "BattlePass" : "Payment:BattlePassVIP");
    return bundle;
}

void BattlePassManager::SaveSettlement() const
{
    DB::SetList(OwedKey, settlementReward);
    DB::SetList(OwedVipKey, settlementVipReward);
}

void BattlePassManager::TryGetLosedReward()
{
    if (!HasSettlementRewards())
        return;
    // The condition is tested again when the window's turn comes, as the rewards may have been
    // accepted by then.
    MapPopManager::Instance->Add("PopBattlePassEnd")
        .SetPriority(MapPopManager::PopPriority::High)
        .SetOrder(300)
        .SetCondition([] { return Instance && Instance->HasSettlementRewards(); })
        .SetPop({this, [] { Windows().Pop<UIBattlePassEnd>(); }});
    MapPopManager::Instance->CheckPopWindow();
}

void BattlePassManager::AcceptSettlementRewards()
{
    // The list is emptied before the first reward is credited, so a second call finds nothing left
    // to pay.
    for (const MergeReward& reward : std::exchange(settlementReward, {}))
        reward.Accept("BattlePass");
    for (const MergeReward& reward : std::exchange(settlementVipReward, {}))
        reward.Accept("Payment:BattlePassVip");
    // Stores the emptied lists, or the same rewards would be loaded again at the next start.
    SaveSettlement();
}

// ---- The daily tip

bool BattlePassManager::NeedPopTipWindow() const
{
    constexpr int PassLesson = 28;
    // Once shown, the tip is due again only while a level-up effect is waiting.
    return IsActive() && FtueManager::Instance->IsFinishedFTUE(PassLesson) &&
           (!m_popedTip || waittingPlayLevelUpEffect);
}

void BattlePassManager::OnPopTipWindow()
{
    // Writes to the store only the first time.
    if (!std::exchange(m_popedTip, true))
        DB::SetInt(PopTipKey, 1);
}

void BattlePassManager::PerDayLogic()
{
    // Removes just the stored mark; m_popedTip takes it up when a manager is next constructed.
    DB::DeleteKey(PopTipKey);
}

} // namespace fernhill
