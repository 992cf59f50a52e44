#pragma once

#include "engine/scene/ClipPlayer.h"
#include "game/little_games/windows/UICommonMenu.h"

#include <deque>

namespace fernhill {

class LittleGameCtrl_Ball;

// The menu of a ball game, with the goal behind the board and the bar that goals and stars fill.
class UIBallMenu final : public UICommonMenu {
public:
    void Refresh() override;
    void PlayBall();                           // keeper or net move while a ball is in play
    void PlayGoal(Position cell);              // it flies in from there
    void PlayAddExp(Position cell, int count); // stars fly to the bar; a full level then shows its rewards

private:
    struct BallParts : UIBase {
        explicit BallParts(Ref<Node> content) : UIBase(content), strip(content) {}

        LevelStrip strip;
        Child<Button> level{this, "m_buttonLevel"};
        Child<ClipPlayer> target{this, "PanelTarget"};
        Child<Node> ball{target, "ball"};
        Child<Node> basket{this, "BasketGoalPos", Optional};              // where a basketball lands
        Child<Node> goalEffect{this, "Effect_Football_Goal01", Optional}; // where a football was shot
    };

    // Points on their way to the bar.
    struct Gain {
        std::string text;
        float progress = 0;
        int boxId = 0; // of the level that they have finished, or 0
        Lock touch;    // the board waits for its rewards
    };

    std::string GetUIName() const override { return "UIBallMenu"; }
    void OnTemplate(Ref<Node> content) override;
    void OnPreShow() override;
    void OnPreHide() override;
    Prize GetPrize() const override;

    static LittleGameCtrl_Ball& Ball();
    void FlyStars(Position cell, int count);
    void PlayNextGain();
    void OnGainShown();

    std::optional<BallParts> m_parts;
    size_t m_animIndex = 0; // the next idle clip
    std::deque<Gain> m_gains;
    bool m_isPlayingGain = false;
};

} // namespace fernhill
