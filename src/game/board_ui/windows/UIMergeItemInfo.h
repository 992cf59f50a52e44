#pragma once

#include "game/board_ui/windows/ItemInfoCells.h"
#include "game/core/items/MergeData.h"
#include "ui/windows/UIWindow.h"

namespace fernhill {

// The chain window. Explains one item: its chain, what it yields and where it comes from.
//
//     const Ref<UIMergeItemInfo> info = Windows().Get<UIMergeItemInfo>();
//     info->SetItem(group, level, true, true);
//     Windows().Pop(info);
class UIMergeItemInfo final : public UIWindow {
public:
    // forceShow: in full colour even if the player has never seen it. fromGame: offers hints and flash sales.
    void SetItem(int groupId, int mergeLevel, bool forceShow, bool fromGame);
    void PopItemInfo(int groupId, int mergeLevel); // shows another item; OnClickBack returns
    void OnClickBack();

private:
    std::string GetUIName() const override { return "UIMergeItemInfo"; }
    void OnCreate() override;
    void OnBackKey() override { Close(); }

    void ShowChain(bool forceShow);
    void ShowContent();
    void ShowProducts(const std::vector<MergeData::ProductItem>& products);
    void ShowSources();
    void ShowPath(int source);
    void ShowButtons();
    void PlaceFrame();
    void OnClickTips();
    void Close();
    int CurrentId() const;

    Child<Label> m_title{this, "Title"}, m_textInfo1{this, "TextInfo1"}, m_textInfo2{this, "TextInfo2"};
    Child<Label> m_textMerge{this, "TextMerge"}, m_textFound{this, "TextFound"}, m_textSource{this, "TextSource"};
    Child<Button> buttonClose{this, "ButtonClose"}, buttonBack{this, "ButtonBack"}, btnTips{this, "BtnTips"};
    Child<Button> btnFlashSale{this, "BtnFlashSale"};
    Child<Node> m_summary{this, "Summary"}, buttonInfo{m_summary, "ButtonInfo"}, emptyImg{this, "ImageEmpty"};
    Child<Node> containsListView{this, "ContainsListView"}, fromListView{this, "FromListView"};
    Child<Node> chainListView{this, "ChainListView"}, imageFrame{this, "ImageFrame"};
    Child<Node> m_board{this, "Board"}, btnView{this, "BtnView"};
    Children<Node> m_itemNodes{this, "Item", 1, 16}, m_containNodes{this, "Contain", 1, 8};
    Children<Node> m_fromNodes{this, "From", 1, 8}, chainItems{this, "ChainItem", 1, 4};
    Children<Image> m_chainIcons{chainItems, "ImageIcon"};
    Children<Node> m_chainArrows{chainItems, "ImageArrow"};

    std::deque<UIMergeItem> mergeItems; // never moved
    std::deque<UIContainItem> containItems;
    std::deque<UIFromItem> fromItems;

    int currentGroup = 0, currentLevel = 0;
    std::vector<int> stackItems; // merge ids of the items shown before
    bool popFromGame = false;
};

} // namespace fernhill
