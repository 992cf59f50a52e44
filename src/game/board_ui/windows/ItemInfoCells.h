#pragma once

#include "ui/windows/UIBase.h"

// The cells of the chain window.
namespace fernhill {

// An item on a plate, with a button that buys it while a flash sale offers it.
class ItemInfoCell : public UIBase {
public:
    explicit ItemInfoCell(Ref<Node> node);

    void Hide() { m_uiObject->SetActive(false); }

    Callback<> onBought;

protected:
    void ShowCell(int mergeId, bool offersSale); // all but the picture
    void ShowUnknown();
    virtual void RefreshPlate();
    bool IsFlashSaleItem() const { return btnFlashSale->GetNode().IsActive(); }

    Child<Image> imageIcon{this, "ImageIcon"}, imageBg{this, "ImageBg"};
    int m_mergeId = 0;

private:
    void RefreshFlashSale(bool offersSale);
    void Buy();

    Child<Button> btnFlashSale{this, "FlashSaleBtn"};
    Child<Label> resCount{this, "ResCount"};
};

// One step of the chain.
class UIMergeItem final : public ItemInfoCell {
public:
    explicit UIMergeItem(Ref<Node> node);

    void Show(int mergeId, bool current, bool forceShow, bool offersSale);

private:
    void RefreshPlate() override;
    void OpenHelp() const;

    Child<Node> imageArrow{this, "ImageArrow"};
    Child<Label> m_textName{this, "TextName"};
    Child<Button> buttonHelp{this, "ButtonHelp"};
    bool isCurrent = false;
};

// A cell that leads to its item's own page.
class LinkedItemCell : public ItemInfoCell {
public:
    LinkedItemCell(Ref<Node> node, Callback<int> open); // takes a merge id

protected:
    Child<Button> buttonInfo{this, "ButtonInfo"};
};

// Something that the item yields, and how often.
class UIContainItem final : public LinkedItemCell {
public:
    using LinkedItemCell::LinkedItemCell;

    void Show(int mergeId, int percent, bool offersSale);

private:
    void RefreshPlate() override;

    Child<Label> m_textPercent{this, "TextPercent"};
};

// Something that yields the item. The first source can be opened even if the player has never seen it.
class UIFromItem final : public LinkedItemCell {
public:
    using LinkedItemCell::LinkedItemCell;

    void Show(int mergeId, bool isFirst, bool offersSale);

private:
    void RefreshPlate() override;
};

} // namespace fernhill
