#pragma once

#include "game/ranking/windows/RankingNotice.h"
#include "game/ranking/windows/Runner.h"
#include "game/ranking/windows/VerticalAvatarScroller.h"

namespace fernhill {

// A duel of two cars that come down the road.
class UILocalRankingB1 final : public TrackWindow {
    std::string GetUIName() const override { return "UILocalRankingB1"; }
    void OnCreate() override;
    void ShowRace() override;
    void AfterOpening() override;
    void OnClickRankingReward();

    Child<Label> ScoreTotalLeft{this, "ScoreTotalLeft"}, ScoreTotalRight{this, "ScoreTotalRight"};
    Child<Label> LevelTxt{this, "LevelTxt"}, TextTips{this, "TextTips"};
    Child<Button> RankingBoxBtn{this, "RankingBox"}, TopBox{this, "TopBox"};
    Child<Node> RewardTipsOffset{this, "RewardTipsOffset"};
    Child<Node> HeadRootLeft{this, "HeadRootLeft"}, HeadRootRight{this, "HeadRootRight"};
    Child<Node> LeftRoot{this, "LeftRoot"}, RightRoot{this, "RightRoot"};
};

// Hides the opponent until the player's word, then rolls through the heads. It closes only after that.
class UILocalRankingB1_Notice final : public RankingNotice {
    std::string GetUIName() const override { return "UILocalRankingB1_Notice"; }
    void ShowRace() override;
    void OnBackKey() override;
    void Reveal();

    Child<Node> VSRoot{this, "VSRoot"}, EnemyHeadRoot{this, "EnemyHeadRoot"}, ScrollRoot{this, "ScrollRoot"};
    Child<Node> PortraitUnknow{this, "PortraitUnknow"};
    Child<Node> HeadRootLeft{this, "HeadRootLeft"}, HeadRootRight{this, "HeadRootRight"};
    Child<VerticalAvatarScroller> m_scroller{this, "HeadRootRight"};

    bool hasShowAnim = false; // the reveal has begun
};

} // namespace fernhill
