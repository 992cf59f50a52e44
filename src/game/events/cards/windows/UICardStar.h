/*
 * Declares the star exchange and the wrapper for one of its boxes. The methods that take an index
 * use it for the item in m_uiBoxes and for the manager's box alike, so both have to keep the same
 * order.
 */
#pragma once

#include "engine/canvas/Layout.h"
#include "game/events/cards/windows/CardView.h"
#include "ui/windows/UI.h"

namespace fernhill {

// The exchange: stars buy boxes. A tap on a box shows what is inside.
class UICardStar final : public UI {
    // Refresh shows one of the two price buttons, depending on whether the stars suffice. The tip
    // panel has places for eight rewards.
    struct UIBoxItem : UIBase {
        using UIBase::UIBase;
        Child<Button> m_buttonEnable{this, "m_buttonEnable"}, m_buttonDisable{this, "m_buttonDisable"};
        Child<Label> m_textPriceEnable{this, "m_textPriceEnable"}, m_textPriceDisable{this, "m_textPriceDisable"};
        Child<Button> m_buttonIcon{this, "m_buttonIcon"};
        Child<Image> picture{m_buttonIcon, "Picture"};
        Child<Node> m_panelTip{this, "m_panelTip"};
        Child<GridLayout> grid{m_panelTip, "Grid"};
        Children<UIRewardItemModule> m_rewardItems{this, "Item_", 1, 8};
    };

    std::string GetUIName() const override { return "UICardStar"; }
    void OnCreate() override;
    void OnPreShow() override;
    void OnPreHide() override;
    void OnBackKey() override { CloseThis(); }

    void Refresh(int index);
    void OnClickBox(int index);
    void OnClickIcon(int index);
    void HideRewardTip();

    Child<Button> m_buttonMask{this, "m_buttonMask"}, m_buttonClose{this, "m_buttonClose"};
    Child<Label> m_textStar{this, "m_textStar"};
    Children<Node> m_boxNodes{this, "m_box_", 1, 3};
    // Filled in OnCreate in the order of m_boxNodes; until then it is empty.
    std::deque<UIBoxItem> m_uiBoxes;
    Subscription m_touchBegin;
};

} // namespace fernhill
