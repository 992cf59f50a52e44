/*
 * Declares a window base for a paid pack with a free extra, and the windows built on it.
 * TwoPartGiftWindow holds the buttons, labels and reward slots and leaves three things to its
 * subclasses: what the gift is, how to buy it and how to claim the free part. GameGiftWindow
 * answers with the live game's gift and adds tips, and its three final classes differ just in the
 * UI name they return. The energy gift derives from the base directly and has two slots per pack
 * instead of three.
 */
#pragma once

#include "engine/base/calls/Signal.h"
#include "game/hud/rewards/UIRewardItemModule.h"
#include "ui/windows/UIWindow.h"

namespace fernhill {

// A pack for sale, and a free one that comes with it.
class TwoPartGiftWindow : public UIWindow {
protected:
    struct Gift {
        int code = 0; // of the purchase
        // The lists are references, so the vectors behind them must outlive the Gift. Use it right
        // after GetGift() and don't store it.
        const std::vector<MergeReward>& buyRewards;
        const std::vector<MergeReward>& freeRewards;
        bool isBought = false, isClaimed = false;
    };

    explicit TwoPartGiftWindow(int slots);

    virtual Gift GetGift() const = 0;
    virtual void Buy() = 0;
    virtual void Claim() = 0;

    void OnCreate() override;
    void OnPreShow() override;
    void OnUpdate() override;
    void OnBackKey() override { CloseThis(); }

private:
    void OnBuy();
    void OnFree();

    Child<Button> m_buttonMask{this, "m_buttonMask"}, m_buttonClose{this, "m_buttonClose"};
    Child<Label> m_textCountdown{this, "m_textCountdown"};
    Child<Button> m_buttonBuy{this, "m_buttonBuy"}, m_buttonGrey{this, "m_buttonGrey"},
        m_buttonFree{this, "m_buttonFree"}, m_buttonLocked{this, "m_buttonLocked"};
    Child<Label> m_textPrice{this, "m_textPrice"}, m_textPriceGrey{this, "m_textPriceGrey"};
    Child<Node> m_imageLocked{this, "m_imageLocked"};
    // Declared before the reward slots, because members are built in this order and the
    // constructor passes both panels to them.
    Child<Node> m_panelBuy{this, "PanelBuy"}, m_panelFree{this, "PanelFree"};
    Children<UIRewardItemModule> m_buyRewards, m_freeRewards;
    // The bought flag at the last fill. OnUpdate() fills the window again when the current one
    // differs.
    bool m_wasBought = false;
};

// The live game's gift. The tips show what the game is about.
class GameGiftWindow : public TwoPartGiftWindow {
protected:
    // Both reward lists need at least this many entries, as Fill() reads one for every slot.
    static constexpr int Slots = 3;
    GameGiftWindow() : TwoPartGiftWindow(Slots) {}

    void OnCreate() override;
    void OnPreShow() override;
    void OnPreHide() override;

private:
    Gift GetGift() const override;
    void Buy() override;
    void Claim() override;
    void ShowTip(Ref<Node> place);

    Child<Image> m_imageBg{this, "m_imageBg"};
    Child<Button> m_buttonTip1{this, "m_buttonTip_1"}, m_buttonTip2{this, "m_buttonTip_2"};
    Child<Node> m_tipPos1{this, "m_tipPos_1"}, m_tipPos2{this, "m_tipPos_2"}, m_panelTip{this, "m_panelTip"};
    // Two icons, to match the two ids that TipItems() returns.
    Children<Image> m_tipIcon{this, "ImageIcon_", 1, 2};
    Subscription m_touches; // any touch hides the tip
};

class UIBallGift final : public GameGiftWindow {
    std::string GetUIName() const override { return "UIBallGift"; }
};
class UIMergeChainGift final : public GameGiftWindow {
    std::string GetUIName() const override { return "UIMergeChainGift"; }
};
class UICollectItemGift final : public GameGiftWindow {
    std::string GetUIName() const override { return "UICollectItemGift"; }
};

// Energy for a game that has its own.
class UILittleGameEnergyGift final : public TwoPartGiftWindow {
public:
    static constexpr int Slots = 2;
    UILittleGameEnergyGift() : TwoPartGiftWindow(Slots) {}

private:
    std::string GetUIName() const override { return "UILittleGameEnergyGift"; }
    Gift GetGift() const override;
    void Buy() override;
    void Claim() override;
};

} // namespace fernhill
