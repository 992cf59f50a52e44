#pragma once

#include "game/board/items/UserMergeData.h"
#include "game/board_ui/windows/CellGrid.h"
#include "ui/windows/UIBase.h"
#include "ui/windows/UIWindow.h"

namespace fernhill {

// The producers inside one basket: the player chooses the active one or puts one onto the board.
class UIContainerBag final : public UIWindow {
public:
    void PopWindow(int bagGroupId); // the group of the basket item
    void SelectBasketItem(int index);
    void PopOutBasketItem(int index);

private:
    // One producer of the basket.
    class ContainerObject final : public UIBase {
    public:
        using UIBase::UIBase;

        void Bind(UIContainerBag& window, int index, bool isSelected);
        void Refresh(const UserMergeData::MergeItem& item);
        void Update(const UserMergeData::MergeItem& item); // turns its clock

    private:
        Child<Image> m_icon{this, "ContainerIcon"}, m_cdIcon{this, "CdIcon"};
        Child<Button> m_select{this, "ContainerIcon"}, m_out{this, "OutBtn"};
        Child<Node> m_chosen{this, "Chosen"}, m_clock{this, "Clock"}, m_cdArrow{this, "CdArrow"};
        Child<Node> m_addItemBg{this, "AddItemBg"};
        Child<Label> m_addItemText{m_addItemBg, "Text"};
    };

    std::string GetUIName() const override { return "UIContainerBag"; }
    void OnCreate() override;
    void OnPreShow() override;
    void OnUpdate() override;
    void OnBackKey() override { CloseThis(); }
    void RefreshMidBoard();
    std::span<const UserMergeData::MergeItem> Producers() const;

    Child<Button> m_underBtn{this, "UnderBtn"}, m_closeBtn{this, "CloseBtn"}, m_infoBtn{this, "InfoBtn"};
    Child<Button> m_storeBtn{this, "StoreBtn"};
    Child<Label> m_title{this, "Title"}, m_description{this, "Description"};
    Child<Node> m_producers{this, "Producers"};
    CellGrid<ContainerObject> containerObjects;
    int m_bagGroupId = -1;
    size_t m_shownCount = 0;
};

// Explains baskets.
class UIContainerBagInfo final : public UIWindow {
    std::string GetUIName() const override { return "UIContainerBagInfo"; }
    void OnCreate() override;
    void OnBackKey() override { CloseThis(); }

    Child<Button> m_mask{this, "UIContainerBagInfo_Mask"};
};

} // namespace fernhill
