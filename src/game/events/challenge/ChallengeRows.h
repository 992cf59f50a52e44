/*
 * Declares the two views that the challenge window wraps around copies of its template nodes, one
 * for a task's note and one for a prize's marker. Their Show methods are const because they change
 * the nodes and not the view, so a view can be made for a single call and dropped.
 */
#pragma once

#include "game/core/tables/RewardTables.h"
#include "game/hud/rewards/UIRewardItemModule.h"
#include "ui/windows/UIBase.h"

namespace fernhill {

// One note on the challenge window's cork board, in one of its states.
class ChallengeTaskRow final : public UIBase {
public:
    using UIBase::UIBase;

    void ShowCurrent(const WeekChallengeSettingData::ChallengeItem& task) const;
    // `openTasks` is the number put into the lock text, the count of tasks still open.
    void ShowLocked(size_t openTasks) const;
    void ShowNext() const; // nothing is left for today
    void ShowFinished(const WeekChallengeSettingData::ChallengeItem& task) const;

private:
    void ShowOnly(const Child<Node>& state) const;

    Child<Node> m_current{this, "Current"}, m_lock{this, "Lock"}, m_finished{this, "Finished"};
    Child<Label> m_taskText{this, "TaskText"}, m_lockText{this, "LockText"}, m_finishedText{this, "FinishedText"};
    Child<Image> m_progress{this, "TaskProgress"};
    Child<Label> m_progressText{this, "TaskProgressText"}, m_scoreCount{this, "ScoreCount"};
    Child<UIRewardItemModule> m_reward{this, "RewardIcon"};
    Child<Node> m_scoreIcon{this, "ScoreIcon"};
};

// One prize above the week's bar.
class ChallengeWeekMarker final : public UIBase {
public:
    using UIBase::UIBase;

    void Show(const WeekChallengeSettingData::WeekItem& prize, bool isLast) const;

private:
    Child<UIRewardItemModule> m_reward{this, "RewardIcon"};
    // Looks up the same name as m_reward, so the plate's sprite is set on the node that also holds
    // the reward module.
    Child<Image> m_plate{this, "RewardIcon"};
    Child<Label> m_needScore{this, "NeedScore"};
    Child<Node> m_line{this, "Line"}, m_tick{this, "Tick"};
};

} // namespace fernhill
