#pragma once

#include "engine/canvas/Scrolling.h"
#include "game/hud/rewards/RewardTip.h"
#include "game/shop/pass/PassRow.h"
#include "ui/windows/UIWindow.h"

namespace fernhill {

// The season pass: points and tickets on top, below them a row for each level. Needs a running season.
class UIBattlePass final : public UIWindow {
public:
    void OnClickFreeCollectBtn(int lv);
    void OnClickPaidCollectBtn(int lv);
    void RefreshRewards();

    // --- Nobody uses this yet: for a flight of points that ends with the pass open.
    static void SetLevelUpEffect(); // the next opening animates the last gain, if there was one

private:
    struct Standing {
        int level = 1, exp = 0;
    };
    static Standing ShownStanding(); // the old one while a level-up waits to be animated

    std::string GetUIName() const override { return "UIBattlePass"; }
    void OnCreate() override;
    void OnPreShow() override;
    void OnShowOver() override;
    void OnUpdate() override;
    void OnPreHide() override;
    void OnHideOver() override { HideTips(); }
    void OnBackKey() override { CloseThis(); }

    void BindButtons();
    void FitToScreen();
    void RefreshTopBoard();
    void ShowLevel(int level);
    void ShowExp(int exp, int need);
    void RefreshMidBoard();
    float ScrollGoal(bool hasRewards) const;
    void RefreshMidObjs();
    void RefreshPaidRewardEffect(bool isShown);

    bool TryClaim(int lv, bool free);
    void ShowTips(int lv, bool free);
    void HideTips();

    // --- UIBattlePass_LevelUp.cpp
    void PlayLevelUpEffect();
    void ChargeStep(std::string name, std::function<void()> play);
    void PlayNumEffect(Standing from, Standing to);
    void PlayRewardEffect(int fromLevel);
    void PlayUnlockEffect(int fromLevel, int toLevel);
    void StopLevelUpEffect();

    static constexpr float RowHeight = 380;

    Child<Node> m_board{this, "Board"};
    Child<Label> m_timeText{this, "TimeText"}, m_lvText{this, "LvText"}, m_expText{this, "ExpText"};
    Child<Image> m_progressImg{this, "LvProgress"}, m_purchasedImg{this, "Purchased"};
    Child<Button> m_closeBtn{this, "ButtonClose"}, m_helpBtn{this, "ButtonBPHelp"}, m_expInfoBtn{this, "LevelBarBg"};
    Child<Button> m_purchaseBtn{this, "ButtonPurchase"}, m_buttonUpgrade{this, "ButtonUpgrade"};
    Child<Button> m_premiumBtn{this, "Premium"};
    Child<Node> effectTrans{this, "Effect_Battle_Show"}, Effect_UIBattlePassGlow{this, "Effect_UIBattlePassGlow"};
    Child<ScrollView> m_scroll{this, "ScrollRect"};
    Child<Node> m_content{this, "Content"}, m_rowPattern{this, "RewardObj"};
    Child<Node> TipsRoot{this, "TipsRoot"}, TipsTextRoot{this, "TipsTextRoot"};

    std::deque<PassRow> m_rows; // never moved
    std::optional<RewardTip> m_boxTip;
    std::optional<TextTip> m_textTip;

    int m_levelUpRun = 0; // steps of another run are skipped
    Completion m_endStep;
    Tween m_stepTween;
};

} // namespace fernhill
