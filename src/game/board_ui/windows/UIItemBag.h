#pragma once

#include "game/board_ui/windows/UIContainerStore.h"

namespace fernhill {

// The bag: stored items, retired producers and building materials, one tab each.
class UIItemBag final : public UIWindow {
public:
    enum class BagType : uint8_t { Item, Container, Material };

    void SetOpenType(BagType type, bool onlyShowMaterial); // for the next showing
    void RefreshItemView(bool moveToEnd);
    void OpenMaterialDetail(int groupId, int levelId);

private:
    // One slot of the bag, or the next one that can be bought.
    class UIItemCell final : public UIBase {
    public:
        using UIBase::UIBase;
        void Refresh(UIItemBag& window, int index);

    private:
        Child<Node> m_panelUnlock{this, "m_panelUnlock"}, m_panelLocked{this, "m_panelLocked"};
        Child<Image> m_plate{this, "Plate"}, m_imageIcon{this, "m_imageIcon"};
        Child<Button> m_buttonIcon{this, "m_imageIcon"}, m_buttonTip{this, "m_buttonTip"};
        Child<Button> m_buttonUnlock{this, "m_buttonUnlock"};
        Child<Label> m_textPrice{this, "m_textPrice"};
    };

    class UIMaterialCell final : public UIBase {
    public:
        using UIBase::UIBase;
        void Refresh(UIItemBag& window, int index);

    private:
        Child<Image> m_imageIcon{this, "m_imageIcon"};
        Child<Button> m_buttonTip{this, "m_buttonTip"};
        Child<Node> m_panelCount{this, "m_panelCount"}, m_imageLocked{this, "m_imageLocked"};
        Child<Label> m_textCount{this, "m_textCount"};
    };

    std::string GetUIName() const override { return "UIItemBag"; }
    void OnCreate() override;
    void OnPreShow() override;
    void OnPreHide() override;
    void OnBackKey() override;

    void ShowTab(BagType type);
    void RefreshTabView();
    void RefreshItemHint();
    void RefreshMaterialView();
    void UnlockGrid();

    Child<Button> m_buttonClose{this, "m_buttonClose"};
    Child<Node> m_panelContainerTab{this, "m_panelContainerTab"}, m_panelMaterialTab{this, "m_panelMaterialTab"};
    Child<Node> m_panelMaterialTab2{this, "m_panelMaterialTab2"};
    Child<Node> m_imageSingle{this, "m_imageSingle"}, m_imageMultiple{this, "m_imageMultiple"};
    Child<Button> m_buttonItem{this, "m_buttonItem"}, m_buttonContainer{this, "m_buttonContainer"};
    Child<Button> m_buttonMaterial{this, "m_buttonMaterial"};
    Child<Node> m_panelItem{this, "m_panelItem"}, m_panelContainer{this, "m_panelContainer"};
    Child<Node> m_panelMaterial{this, "m_panelMaterial"};
    Child<Label> m_itemHint{m_panelItem, "Hint"};
    Child<ScrollView> m_itemList{this, "ItemScrollView"}, m_containerList{this, "ContainerScrollView"};
    Child<ScrollView> m_materialList{this, "MaterialScrollView"};
    Child<Node> m_detail{this, "MaterialDetailRoot"};
    Child<Label> m_detailTitle{m_detail, "Title"};
    Child<Image> m_detailIcon{m_detail, "MaterialDetailImageIcon"};
    Child<Button> m_detailClose{m_detail, "ButtonClose"}, m_detailMask{m_detail, "ButtonMaskMaterialDetail"};

    CellGrid<UIItemCell> m_itemCells;
    CellGrid<StoreCell> m_containerCells;
    CellGrid<UIMaterialCell> m_materialCells;
    BagType m_type = BagType::Item;
    bool m_bOnlyShowMaterial = false;
};

} // namespace fernhill
