#pragma once

#include "game/ranking/windows/RankingWindow.h"

namespace fernhill {

// What A1 and A2 share: one player, whose score fills a bar.
class SoloRankingWindow : public RankingWindow {
protected:
    void PlayScoreChange(Completion onComplete) override;
    void RefreshScores() override; // the score that was shown last

    const RankingUser& Self() const { return *Race().GetSelf(); }
    void ShowScore(int score);

private:
    Child<Label> ScoreText{this, "ScoreText"};
    Child<Slider> Progerss{this, "Progerss"};
};

// The player climbs the levels alone. Each pays by itself, and the last one holds the grand prize.
class UILocalRankingA1 final : public SoloRankingWindow {
    std::string GetUIName() const override { return "UILocalRankingA1"; }
    void OnCreate() override;
    void ShowRace() override;
    void AfterOpening() override;
    void RefreshScores() override;
    bool HoldsForTips() const override { return false; }
    void OnClickRankingReward();

    Child<Label> LevelTxt{this, "LevelTxt"}, TextTips{this, "TextTips"};
    Child<Node> RewardCell{this, "RewardCell"}, RewardFinal{this, "RewardFinal"};
    Child<Image> RewardIcon{this, "RewardIcon"};
    Child<Button> RankingBoxBtn{this, "RankingBox"};
};

} // namespace fernhill
