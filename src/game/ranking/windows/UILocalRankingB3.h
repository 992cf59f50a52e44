#pragma once

#include "engine/canvas/Scrolling.h"
#include "game/ranking/windows/RankingWindow.h"

namespace fernhill {

// A timed round among ten: the list by place, and after the round its result, which closing the window settles.
class UILocalRankingB3 final : public RankingWindow {
    class RankingCellUI;

public:
    UILocalRankingB3();
    ~UILocalRankingB3() override;

private:
    std::string GetUIName() const override { return "UILocalRankingB3"; }
    void OnCreate() override;
    void ShowRace() override;
    void AfterOpening() override;
    void PlayScoreChange(Completion onComplete) override { onComplete(); }
    void RefreshScores() override {}
    void CheckStateChange() override {}
    void OnUpdate() override;
    void OnBackKey() override;
    TimeSpan TimeLeft() const override { return Race().GetRoundLeftTime(); }

    void OnScrollRankingCell(int index, Node& cell);
    void RefreshSelf();
    void RefreshFinish();
    void TryGetReward();
    void OnClickRankingReward(const RankingCellUI& row);
    bool IsPaid(int ranking) const { return ranking <= Race().GetCurrentRewardUserCount(); }

    Child<RecyclingList> RankingRootScroll{this, "TaskRootScroll"};
    Child<Node> RankingRoot{this, "RankingRoot"}, FinishRoot{this, "FinishRoot"}, TimeRoot{this, "TimeRoot"};
    Child<Label> ScoreTxt{FinishRoot, "ScoreTxt"};
    Child<Node> FinishWithRewardRoot{this, "FinishWithRewardRoot"};
    Child<Node> FinishWithoutRewardRoot{this, "FinishWithoutRewardRoot"};
    Child<Image> BoxImg{FinishRoot, "BoxImg"};
    Child<Button> BtnFinish{this, "BtnFinish"};
    Child<Node> TaskCellSelf{this, "TaskCellSelf"};
    Child<Node> TaskCellSelf_PosTop{this, "TaskCellSelf_PosTop"},
        TaskCellSelf_PosBottom{this, "TaskCellSelf_PosBottom"};

    std::map<int, std::unique_ptr<RankingCellUI>> m_RankingCellUIs; // by the id of their node
    std::unique_ptr<RankingCellUI> m_self;                          // pinned while the player's own row is out of view
    Ref<Node> m_selfPlace;                                          // where it is pinned now; none: hidden
    bool isNeedRefreshSelf = false;
    float RankingRootHeight = 0, FinishRootHeight = 0; // as laid out
    bool m_isTimeOut = false;                          // the result was there when the window opened
};

} // namespace fernhill
