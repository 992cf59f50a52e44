#pragma once

#include "engine/scene/ClipPlayer.h"
#include "game/ranking/windows/Runner.h"

namespace fernhill {

// Five horses in their lanes; the first three at the finish win a chest.
class UILocalRankingB2 final : public TrackWindow {
    class Lane;

    std::string GetUIName() const override { return "UILocalRankingB2"; }
    void OnCreate() override;
    void ShowRace() override;
    void AfterOpening() override;
    void RefreshScores() override;
    void RefreshRankingUsers();
    void ShowFirstHelp();
    void ShowReward(int place);

    Child<Label> DescTxt{this, "DescTxt"}, ScoreTotal{this, "ScoreTotal"}, LevelTxt{this, "LevelTxt"};
    Child<Node> m_panelItem{this, "ListView"}, m_commonCell{this, "UserItem"};
    Children<Button> m_buttonRewards{this, "ButtonReward_", 1, 3};
};

} // namespace fernhill
