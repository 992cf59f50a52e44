#pragma once

#include "engine/scene/ClipPlayer.h"
#include "game/core/tables/RewardTables.h"
#include "ui/windows/UIBase.h"

namespace fernhill {

// The stretch of the week's bar on which a task's coins landed, from one prize to the next.
struct WeekSegment {
    // For the task that has just been finished; none when it earned no coins because all prizes were collected.
    static std::optional<WeekSegment> After(const WeekChallengeSettingData::ChallengeItem& task);

    MergeRewards prize;        // at its end
    int span = 0;              // in coins
    int before = 0, after = 0; // from 0 to span
    bool isReached = false;    // the prize was credited
};

// The note that tells of a finished task. It flies from the entry to the awning above the orders.
class FinishTaskBoard final : public UIBase {
public:
    using UIBase::UIBase;

    void Refresh(const WeekChallengeSettingData::ChallengeItem& item, bool earnsCoins);
    // `onBgTrunGreen` runs when the task's reward leaves the note, `onComplete` when the note has gone.
    void ShowTaskBoard(Vec3 from, Vec3 to, Completion onBgTrunGreen, Completion onComplete);
    void FlyCoin(Vec3 scorePos, Completion arrived);

private:
    void TurnGreen();
    void Hide(Completion onComplete);

    Child<Image> rewardIcon{this, "Reward"};
    Child<Node> scoreIcon{this, "WeekIcon"}, m_green{this, "Green"};
    Child<Label> f_rewardCount{this, "RewardCount"}, f_scoreCount{this, "ScoreCount"};
    Child<Label> tip{this, "FinishTaskTip_0"}, tip1{this, "FinishTaskTip_1"};
    MergeRewards m_rewards;
};

// The small bar beside that note, which grows by the task's coins.
class WeekBoard final : public UIBase {
public:
    using UIBase::UIBase;

    void ShowWeekBoard(const WeekSegment& segment);
    Vec3 GetScoreIconPos() const { return scoreIcon->WorldPosition(); }
    void PlayEffect(Completion onComplete); // grows, lets a reached prize fly, and hides

private:
    float ShareOf(int coins) const { return float(coins) / float(m_segment.span); }
    void HideWeekBoard(Completion onComplete);

    Child<Image> weekProgress{this, "WeekProgress"}, rewardIcon{this, "RewardIcon"};
    Child<Label> weekProgressTextFront{this, "WeekProgressTextFront"};
    Child<Label> weekProgressTextBack{this, "WeekProgressTextBack"};
    Child<Label> rewardCount{this, "RewardCount"};
    Child<Node> scoreIcon{this, "Icon"};
    WeekSegment m_segment;
};

} // namespace fernhill
