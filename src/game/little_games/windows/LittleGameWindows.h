#pragma once

#include "game/little_games/game/LittleGameScreens.h"

#include <string>

namespace fernhill {

class LittleGameTheme;
class UICommonMenu;

std::string TitleOf(const LittleGameTheme& theme); // the game's name for the player

// Shows the little games' menu and windows, each in the class of the live game's kind.
class LittleGameWindows final : public LittleGameScreens {
public:
    void Pop(Window window) override;
    void PopSub(Window window) override;
    void OnUnloadBundle() override;

    void ShowLittleGameMenu() override;
    void HideLittleGameMenu() override;
    void RefreshMenuWindow() override;
    Vec3 GetBubblePos() const override;
    void ShowBubbleTip(const std::string& icon) override;
    void OnAddRewardToMergeArea(const std::string& itemIcon, Vec3 to, Completion onComplete) override;
    void MoveItemToBallBubble(const std::string& itemIcon, Vec3 from, Completion onComplete) override;

    void PlayBall() override;
    void PlayGoal(Position cell) override;
    void PlayAddExp(Position cell, int count) override;
    void PlaySendReward(Position cell) override;
    void ShowCatch(Position producer, const LittleGameCatch& caught) override;
    void ShowDialog(const std::vector<DialogConfigData::DialogItem>& lines) override;
};

} // namespace fernhill
