/*
 * Turns gained experience into levels and reports the progress. AddMergeExp stores the gain, lets
 * TryLevelUp take one level at a time until the remainder no longer fills one, then credits the
 * rewards and sends the messages. Level and experience are passed between these steps through the
 * save store, so each step depends on the writes before it. Thresholds and rewards come from
 * MergeLevelManager.
 */
#include "game/core/player/LocalUser.h"

#include "engine/base/values/Text.h"
#include "framework/app/GameApp.h"
#include "framework/helpers/GameDebug.h"
#include "game/core/app/GameSession.h"
#include "game/core/app/MessageName.h"
#include "game/core/player/MergeLevelManager.h"
#include "services/analytics/ShuShuSDK.h"

namespace fernhill {

int LocalUser::GetCurrentLevelTotalExp() const
{
    // Stored experience restarts with each level, so the thresholds of the completed ones are
    // added. With thresholds 20 and 30, level 3 with 10 points gives 60.
    int exp = MergeExp();
    for (int level = 1; level < MergeLevel(); ++level)
        exp += MergeLevelManager::Instance->GetLevelExp(level);
    return exp;
}

void LocalUser::AddMergeExp(int exp, const std::string& source, bool refresh)
{
    constexpr int FirstUploadedLevel = 6;
    // Stored first, because the total reported next and the level check both read it back.
    DB::SetInt("MergeExp", MergeExp() + exp);
    if (exp > 0)
        ShuShuSDK::Track_resource_change("Exp", source, "Add", exp, GetCurrentLevelTotalExp());

    const int levelBefore = MergeLevel();
    std::vector<MergeReward> rewards;
    while (TryLevelUp(rewards)) {
    }
    // Credited after the loop, when the final level and the remaining experience are already
    // stored.
    for (const MergeReward& reward : rewards)
        reward.Accept(MergeLevelManager::RewardSource);

    TryLogLevelEvent();
    if (refresh)
        MessageCenter::SendMessage(MessageName::ON_EXP_CHANGE);
    // One upload covers a gain of several levels; going from 4 to 5 causes none, from 4 to 6 one.
    if (MergeLevel() > levelBefore && MergeLevel() >= FirstUploadedLevel)
        GameApp::Instance->UploadSave();
}

// The rewards are only noted: those of all levels that were passed are credited together.
bool LocalUser::TryLevelUp(std::vector<MergeReward>& rewards)
{
    const MergeLevelManager& levels = *MergeLevelManager::Instance;
    const int level = MergeLevel(), threshold = levels.GetLevelExp(level);
    // An empty table gives threshold 0. Without the first test the caller's loop would never end,
    // as 0 experience would always be enough.
    if (threshold < 1 || MergeExp() < threshold)
        return false;

    GameSession::Instance->Hubs().levelFull.Run(level);
    ShuShuSDK::Track_Force_Commit_resource_change();
    // The surplus carries over: 120 points against a threshold of 50 leave 70 for the next level,
    // which the next call tests.
    DB::SetInt("MergeExp", MergeExp() - threshold);
    DB::SetInt("MergeLevel", level + 1);
    std::ranges::copy(levels.GetLevelReward(level, false), std::back_inserter(rewards));
    OnLevelUp(level + 1);
    return true;
}

void LocalUser::OnLevelUp(int level)
{
    LogLevelUp(level);
    GameSession::Instance->Hubs().levelUp.Run(level);
    ShuShuSDK::SetUser_curr_level(level);
    ShuShuSDK::Track_LevelUp(level);
    MessageCenter::SendMessage(MessageName::ON_LEVEL_CHANGE);
}

// Reports the levels that advertising campaigns measure.
void LocalUser::LogLevelUp(int level)
{
    if (level == 3) {
        constexpr char Completed[] = "fb_mobile_tutorial_completion";
        AnalyticsManager::LogEvent<AnalyticsFB>(Completed);
        AnalyticsManager::LogEvent<AnalyticsFirebase>("Level_3");
        AnalyticsManager::LogEvent<AnalyticsFirebase>(Completed);
        AnalyticsManager::LogEvent<AnalyticsAF>(Completed);
    } else if (level == 6) {
        constexpr char Achieved[] = "fb_mobile_level_achieved";
        AnalyticsData data;
        data["fb_level"] = 7; // what the campaigns are set up for
        AnalyticsManager::LogEvent<AnalyticsFB>(Achieved, data);
        AnalyticsManager::LogEvent<AnalyticsFirebase>("Level_6");
        AnalyticsManager::LogEvent<AnalyticsFirebase>(Achieved);
        AnalyticsManager::LogEvent<AnalyticsAF>(Achieved);
    }
    AnalyticsManager::LogEvent<AnalyticsAF>(Format("level_{0}", level));
    // Levels 51 to 100 are logged in steps of five, and those above 100 share the name
    // "LevelUp:101".
    if (level <= 50 || level > 100 || level % 5 == 0)
        AnalyticsManager::LogEvent<AnalyticsGA>(Format("LevelUp:{0}", std::min(level, 101)));
    // The new level starts without logged tenths; otherwise TryLogLevelEvent would skip its first
    // ones.
    DB::SetInt(LoggedExpStep, 0);
}

// Logs each tenth of a level that is reached, for developers.
void LocalUser::TryLogLevelEvent() const
{
    constexpr int FirstLevel = 8, LastStep = 9;
    const int threshold = MergeLevelManager::Instance->GetLevelExp(MergeLevel()), logged = DB::GetInt(LoggedExpStep);
    if (threshold < 1 || MergeLevel() < FirstLevel || logged == LastStep)
        return;
    const int step = int(float(MergeExp()) / float(threshold) * 10);
    // A gain can pass several tenths: 37 of 50 points is step 7, so after step 4 this logs 7, 6
    // and 5.
    for (int n = step; n > logged; --n)
        GameDebug::Log("Firebase", Format("level_expStep{0}", n));
    DB::SetInt(LoggedExpStep, step);
}

} // namespace fernhill
