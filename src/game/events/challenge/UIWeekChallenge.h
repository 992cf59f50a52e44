#pragma once

#include "engine/base/calls/Signal.h"
#include "game/hud/rewards/RewardTip.h"
#include "ui/windows/UIWindow.h"

namespace fernhill {

// The overview of Good Deeds: the way to the day's gift, the tasks as notes on a cork board, and the week's prizes.
class UIWeekChallenge final : public UIWindow {
public:
    std::string GetUIName() const override { return "UIWeekChallenge"; }

private:
    void OnCreate() override;
    void OnPreShow() override;
    void OnUpdate() override;
    void OnPreHide() override { m_changes = {}; }
    void OnBackKey() override { CloseThis(); }

    void Refresh();
    void RefreshTop();
    void RefreshTasks();
    void RefreshWeek();
    void RefreshTimes();
    void ShowBoxTip();

    Child<Button> m_btnClose{this, "BtnClose"}, m_dayBox{this, "DayBox"};
    Child<Image> m_dayBoxImage{this, "DayBox"}, m_dayProgress{this, "DayProgress"};
    Child<Label> m_dayProgressText{this, "DayProgressText"}, m_dayHint{this, "DayHint"};
    Child<Label> m_timeText{this, "TimeText"}, m_weekTimeText{this, "WeekTimeText"};
    Child<ScrollView> m_taskList{this, "Tasks"};
    Child<Node> m_taskItem{this, "TaskItem"}, m_weekItem{this, "WeekItem"}; // templates
    Child<Image> m_weekProgress{this, "WeekProgress"};
    Child<Label> m_scoreText{this, "ScoreText"};
    Child<Node> m_arrow{this, "Arrow"}, m_flag{this, "Flag"}, m_boxTipRoot{this, "BoxTip"};

    std::vector<Ref<Node>> m_rows, m_markers;
    std::optional<RewardTip> m_boxTip;
    Subscription m_changes; // while it is shown
    double m_nextTick = 0, m_tipEnd = 0;
};

} // namespace fernhill
