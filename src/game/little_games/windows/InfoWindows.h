#pragma once

#include "game/hud/rewards/UIRewardItemModule.h"
#include "game/little_games/windows/GameGoals.h"
#include "game/little_games/windows/ThemedWindow.h"

#include <optional>

namespace fernhill {

// The start, the finish and the end of a game: a scene, a sentence and the game's ten goals.
class InfoWindow : public ThemedWindow {
protected:
    struct Parts : UIBase {
        explicit Parts(Ref<Node> content) : UIBase(content) {}

        Child<Button> mask{this, "m_buttonMask"}, close{this, "m_buttonClose"}, help{this, "m_buttonHelp"},
            ok{this, "m_buttonOk"};
        Child<Label> title{this, "m_textTitle"};
        GoalSlots goals{this};
        Child<Node> rewardBoard{this, "RewardBoard", Optional}; // of the settlement
        Children<UIRewardItemModule> rewards{this, "RewardItem_", 1, 4, Optional};
    };

    using ThemedWindow::ThemedWindow;

    void OnPreShow() override;
    void OnTemplate(Ref<Node> content) override;
    virtual void OnOk() { OnBackKey(); }
    virtual std::vector<GameGoal> GetGoals() const;

    std::optional<Parts> m_parts;
};

// Opens by itself once a day, and leads to the board.
class GameStartWindow : public InfoWindow {
protected:
    GameStartWindow() : InfoWindow(&LittleGameTheme::GetStartWindow) {}
    void OnPreShow() override;
    void OnOk() override;
};

// All goals are reached.
class GameFinishWindow : public InfoWindow {
protected:
    GameFinishWindow() : InfoWindow(&LittleGameTheme::GetFinishWindow) {}
    std::vector<GameGoal> GetGoals() const override;
};

// The time is up. Closing it pays what is left and lets the next game begin, which destroys this window.
class GameSettlementWindow : public InfoWindow {
protected:
    GameSettlementWindow() : InfoWindow(&LittleGameTheme::GetSettlementWindow) {}
    void OnPreShow() override;
    void OnPreHide() override;
    void OnBackKey() override;

private:
    bool m_isSettling = false;
};

class GameHelpWindow : public ThemedWindow {
protected:
    GameHelpWindow() : ThemedWindow(&LittleGameTheme::GetHelpWindow) {}
    void OnTemplate(Ref<Node> content) override;
};

// ---- One of each for every kind of game

class UIBallStart final : public GameStartWindow {
    std::string GetUIName() const override { return "UIBallStart"; }
};
class UIBallFinish final : public GameFinishWindow {
    std::string GetUIName() const override { return "UIBallFinish"; }
};
class UIBallSettlement final : public GameSettlementWindow {
    std::string GetUIName() const override { return "UIBallSettlement"; }
};
class UIBallHelp final : public GameHelpWindow {
    std::string GetUIName() const override { return "UIBallHelp"; }
};

class UIMergeChainStart final : public GameStartWindow {
    std::string GetUIName() const override { return "UIMergeChainStart"; }
};
class UIMergeChainFinish final : public GameFinishWindow {
    std::string GetUIName() const override { return "UIMergeChainFinish"; }
};
class UIMergeChainSettlement final : public GameSettlementWindow {
    std::string GetUIName() const override { return "UIMergeChainSettlement"; }
};
class UIMergeChainHelp final : public GameHelpWindow {
    std::string GetUIName() const override { return "UIMergeChainHelp"; }
};

class UICollectItemStart final : public GameStartWindow {
    std::string GetUIName() const override { return "UICollectItemStart"; }
};
class UICollectItemFinish final : public GameFinishWindow {
    std::string GetUIName() const override { return "UICollectItemFinish"; }
};
class UICollectItemSettlement final : public GameSettlementWindow {
    std::string GetUIName() const override { return "UICollectItemSettlement"; }
};
class UICollectItemHelp final : public GameHelpWindow {
    std::string GetUIName() const override { return "UICollectItemHelp"; }
};

} // namespace fernhill
