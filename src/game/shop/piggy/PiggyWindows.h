#pragma once

#include "game/board_ui/bar/popups/NotePopUp.h"

namespace fernhill {

// The pig with what it holds: for sale from half on.
class UIPiggyBank final : public UIWindow {
    std::string GetUIName() const override { return "UIPiggyBank"; }
    void OnCreate() override;
    void OnPreShow() override;
    void OnUpdate() override;
    void OnBackKey() override;

    void RefreshBar();
    void RefreshOffer();
    void PlayNewDiamonds();

    Child<Button> m_closeBtn{this, "CloseBtn"}, m_infoBtn{this, "InfoBtn"};
    Child<Button> m_buyButton{this, "BuyButton"}, m_mergeBtn{this, "MergeBtn"};
    Child<Image> m_piggy{this, "Piggy"}, m_progress{this, "Progress"};
    Child<Label> m_timeText{this, "TimeText"}, m_textTip{this, "TextTip"};
    Child<Label> m_current{this, "CurDiamondCount"}, m_half{this, "CurDiamondCount0"}, m_max{this, "MaxDiamondCount"};
    Child<Label> m_price{this, "TextReal"}, m_offPercent{this, "OffPercent"};
    Child<Node> m_flag{this, "Flag"}, m_tag{this, "Tag"}, m_lastChance{this, "LastChanceFire_1"};
    Child<Node> m_purse{this, "Purse"};
    Child<Node> m_collectEffect{this, "Effect_UIPig_Collect"}, m_fullEffect{this, "Effect_UIPig_CollectFull"};
};

// How the piggy bank works.
class UIPiggyBankInfo final : public NotePopUp {
public:
    UIPiggyBankInfo() : NotePopUp("UIPiggyBankInfo", {"Mask"}) {}
};

// The pig has become full. A tap leads on to UIPiggyBank.
class UIPiggyBankFull final : public UIWindow {
public:
    // Runs when this window and the pig's window after it are gone, however that came about.
    void SetNextWindowHideOver(Completion action) { nextWindowHideOver = std::move(action); }

private:
    std::string GetUIName() const override { return "UIPiggyBankFull"; }
    void OnCreate() override;
    void OnPreShow() override;
    void OnPreHide() override { Start(RunAfterPigWindow(std::move(nextWindowHideOver))); }
    void OnBackKey() override;
    Task<> RunAfterPigWindow(Completion action);

    Child<Button> m_mask{this, "Mask"};
    Child<Image> m_piggy{this, "Piggy"}, m_piggyFull{this, "Piggy_full"};
    Child<Label> m_text{this, "Text"};
    Completion nextWindowHideOver;
};

// After a purchase, tap by tap: the pig breaks; its diamonds, which are credited already, fly and the next pig comes;
// UIPiggyBank opens.
class UIPiggyBankUpgrade final : public UIWindow {
public:
    void NewPig();

private:
    std::string GetUIName() const override { return "UIPiggyBankUpgrade"; }
    void OnCreate() override;
    void OnPreShow() override;
    void OnBackKey() override { GoOn(); }
    void GoOn();
    void BreakPig();
    void CollectDiamonds();

    Child<Button> m_mask{this, "Mask"};
    Child<Image> m_piggy{this, "Piggy"};
    Child<Node> m_upgradeEffect{this, "Effect_UIPig_Upgrade"}, m_diamondImg{this, "DiamondImg"};
    Child<Label> m_text{m_diamondImg, "Text"}, m_hint{this, "Hint"};
    int clickCount = 0, m_boughtLevel = 0;
};

} // namespace fernhill
