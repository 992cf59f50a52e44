/*
 * Declares the profile window and binds its parts to nodes by name. Its only state of its own is
 * the touch subscription, which lives from OnPreShow to OnPreHide; the rest is read again by
 * Refresh. Some children are looked up inside other children, so the order of the declarations
 * matters.
 */
#pragma once

#include "game/hud/rewards/UIRewardItemModule.h"
#include "ui/windows/UIWindow.h"

namespace fernhill {

// The player's profile: avatar, names, level, what was collected and won, and the user id.
class UIUserInfo final : public UIWindow {
public:
    // Redraws the whole window; the avatar window calls it through onSaved.
    void Refresh();

    // --- Nobody uses this yet: for a name that comes from somewhere else, as an account.
    void OnChangeName(const std::string& name); // renames the player without the naming window

private:
    std::string GetUIName() const override { return "UIUserInfo"; }
    void OnCreate() override;
    void OnPreShow() override;
    // Assigning an empty subscription lets go of the old one, so touches no longer reach the
    // window once it starts to hide.
    void OnPreHide() override { m_touches = {}; }
    void OnBackKey() override;

    void RefreshNames();
    void RefreshLevel();
    void RefreshCounts();
    void ShowRewardTip();
    void HideRewardTip() { m_panelReward->SetActive(false); }
    // The position is ignored: a touch on the panel itself hides it as well.
    void OnTouchBegin(const Finger&) { HideRewardTip(); }

    Child<Button> m_buttonMask{this, "m_buttonMask"}, m_buttonClose{this, "m_buttonClose"};
    Child<Node> m_avatar{this, "Avatar"};
    Child<Button> m_buttonEditHead{this, "ButtonEditHead"};

    Child<Button> m_inputName{this, "InputName"}, m_inputParrot{this, "InputName1"},
        m_inputRestaurant{this, "InputName2"};
    Child<Label> m_textRoleName{this, "TextRoleName"}, m_textParrotName{this, "TextParrotName"};
    Child<Label> m_textRestaurantName{this, "TextRestaurantName"};
    Child<Node> m_parrotLock{this, "ImageParrotLock"}, m_restaurantLock{this, "ImageRestaurantLock"};
    // Each pencil is searched for under its own button, which is how two nodes can share a name.
    // The buttons must be declared first, as members are built in that order.
    Child<Node> m_parrotPencil{m_inputParrot, "Pencil"}, m_restaurantPencil{m_inputRestaurant, "Pencil"};

    Child<Image> m_imageExp{this, "ImageExp"}, m_levelRing{this, "LevelRing"};
    Child<Label> m_textExp{this, "TextExp"}, m_textLevel{this, "TextLevel"};
    Child<Button> m_buttonReward{this, "ButtonReward"};
    Child<Node> m_panelReward{this, "PanelReward"}, m_containerStore{this, "Reward_ContainerStore"};
    Children<UIRewardItemModule> m_rewardItems{this, "Reward", 1, 7};
    Child<Node> m_moreRewards{this, "MoreRewards"}; // a second line
    // Built from m_containerStore, so it has to stay below it.
    Child<Image> m_containerIcon{m_containerStore, "ImageIcon"};

    Child<Label> m_textRoom{this, "TextRoom"}, m_textCollect{this, "TextCollect"};
    Child<Label> m_textPet{this, "TextPet"}, m_textPuzzle{this, "TextPuzzle"};
    Child<Label> m_textGold{this, "TextGold"}, m_textSilver{this, "TextSilver"};
    Child<Label> m_textCopper{this, "TextCopper"}, m_textBingo{this, "TextBingo"};

    Child<Node> m_userIdLine{this, "UserIdLine"}; // shown only with an account
    Child<Label> m_textUserId{this, "TextUserId"};
    // The same node as the label above: the id itself is what the player clicks to copy it.
    Child<Button> m_buttonUserId{this, "TextUserId"};

    Subscription m_touches;
};

} // namespace fernhill
