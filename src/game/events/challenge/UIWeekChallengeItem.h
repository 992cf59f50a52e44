#pragma once

#include "engine/base/calls/Signal.h"
#include "engine/base/tasks/Task.h"
#include "game/board_ui/orders/OrdersPanelEntry.h"
#include "game/events/challenge/CelebrationBoards.h"

#include <deque>

namespace fernhill {

class UIMergeTop;

// The challenge among the side buttons of the orders panel. It shows the first ladder, the waiting gift or the second
// ladder's task, hides when all is done, and celebrates finished tasks one after the other.
class UIWeekChallengeItem final : public OrdersPanelEntry {
public:
    explicit UIWeekChallengeItem(UIMergeTop& window);

    Ref<Node> GetTransform() const override { return m_view ? m_view->GetObject() : nullptr; }
    void Refresh() override;
    void Update() override;

    // `onAllComplete` runs once, also when the board is left meanwhile.
    void OnFinishDayChallenge(const WeekChallengeSettingData::ChallengeItem& item, Completion onAllComplete);
    bool IsCelebrating() const { return !m_celebrations.empty(); }

private:
    struct View : UIBase {
        using UIBase::UIBase;
        Child<Node> firstLadder{this, "FirstLadder"}, secondLadder{this, "SecondLadder"};
        Child<Node> finishLadder{this, "FinishLadder"}, secondScoreIcon{this, "SecondScoreIcon"};
        Child<Image> secondReward{this, "SecondLadder"}, progress{this, "Progress"};
        Child<Node> startPoint{this, "StartPoint"};
        Child<Label> progressText{this, "ProgressText"}, timeText{this, "TimeText"}, scoreCount{this, "ScoreCount"};
        Child<Button> collectBtn{this, "CollectBtn"}, buttonTest{this, "ButtonTest"};
    };
    struct Celebration {
        WeekChallengeSettingData::ChallengeItem task;
        std::optional<WeekSegment> week; // as it was when the task was finished
        Completion onAllComplete;
    };

    void Build();
    Ref<Node> TakeBoard(std::string_view name) const;
    void ShowProgress(const std::vector<WeekChallengeSettingData::ChallengeItem>& open);
    void BeginCelebration();
    Task<> ShowBoards();
    void PlayBoards();
    void EndCelebration();

    UIMergeTop& m_window;
    std::optional<View> m_view;
    std::optional<FinishTaskBoard> taskBoard;
    std::optional<WeekBoard> weekBoard;
    std::deque<Celebration> m_celebrations; // the first one is playing
    TaskScope m_waiting;
    int m_shownSecond = -1;
    Subscription m_changes;
};

} // namespace fernhill
