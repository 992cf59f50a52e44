#pragma once

#include "game/board_ui/windows/ManualList.h"
#include "ui/windows/UIWindow.h"

namespace fernhill {

// The collection book: every chain with what the player has found of it, and a reward for each discovery. The last tab
// lists the town's maps.
class UIItemBook final : public UIWindow {
public:
    enum class MenuBoardViewType : uint8_t { Item, Container, Gift, Booster, LittleGame, Room, Max };

    UIItemBook();

    void ChangeMenuBoardView(MenuBoardViewType type);

    // --- Nobody uses this yet: for chapters or levels in Roman numbers.
    static std::string IntToRomanNum(int num); // empty from 0 down

private:
    struct Tab {
        Tab(NamesChildren* window, const std::string& name);

        Child<Button> button;
        Child<Node> selectedImg, dot;
        Child<Label> dotText;
    };

    std::string GetUIName() const override { return "UIItemBook"; }
    void OnCreate() override;
    void OnPreShow() override;
    void OnPreHide() override;
    void OnBackKey() override;

    void RefreshBookDot();
    void OnClickClaimAll();
    void ShowRoomView();
    void ShowRoom(Node& node, int index);

    Child<Button> m_buttonMask{this, "m_buttonMask"}, m_buttonClose{this, "m_buttonClose"};
    Child<Button> m_buttonClaimAll{this, "ButtonClaimAll"};
    Child<ClipPlayer> m_claimAllClips{this, "ButtonClaimAll"};
    Child<Node> m_manualView{this, "ManualView"}, m_roomView{this, "RoomView"};
    Child<Node> m_textEmpty{this, "TextEmpty"}, m_hint{m_manualView, "Hint"};
    Child<ScrollView> m_manualScroll{this, "ManualScroll"};
    Child<RecyclingList> m_roomScroll{this, "RoomScroll"};
    std::deque<Tab> m_tabs; // by MenuBoardViewType; never moved

    std::optional<ManualList> m_chains;
    MenuBoardViewType m_type = MenuBoardViewType::Item;
    Subscription m_claimDataChange;
};

} // namespace fernhill
