#pragma once

#include "game/board_ui/windows/ProductShares.h"
#include "ui/windows/UIBase.h"
#include "ui/windows/UIWindow.h"

namespace fernhill {

// Base of the two windows that celebrate a producer: its picture, its level and up to eight products.
class ProducerWindow : public UIWindow {
public:
    void SetData(int group, int level); // before each showing

protected:
    // One product and its share of the production.
    class GenerateItem final : public UIBase {
    public:
        using UIBase::UIBase;

        void Refresh(const ProductShares::Change& shown, bool showsShare);
        bool CountToNewShare(Completion onCounted); // false when there is nothing to count
        void HideEffect() { effect->SetActive(false); }

    private:
        Ref<Label> ShareText() const;

        Child<Image> icon{this, "Icon"};
        Child<Node> upTrans{this, "UpPart"}, downTrans{this, "DownPart"}, normalTrans{this, "NormalPart"};
        Child<Label> upText{upTrans, "Percent"}, downText{downTrans, "Percent"}, normalText{normalTrans, "Percent"};
        Child<Node> newTrans{this, "New"}, effect{this, "UIEffect_new_idle"};
        ProductShares::Change m_change;
    };

    explicit ProducerWindow(bool showsShares) : m_showsShares(showsShares) {}

    void OnPreShow() override;
    virtual void OnTap() { CloseThis(); }

    std::deque<GenerateItem> m_cells; // both rows; never moved

private:
    static constexpr int RowLength = 4;

    void OnCreate() override;
    void OnShowOver() override;
    void OnPreHide() override;
    void OnBackKey() override { CloseThis(); }
    void ShowProducts(const std::vector<ProductShares::Change>& changes);

    Child<Image> mainIcon{this, "ItemIcon"};
    Child<Label> levelText{this, "LevelText"}, m_textName{this, "ItemName"};
    Children<Node> itemHor{this, "Hor_", 0, 2};
    Child<Button> closeBtn{this, "UpBtn"};
    Child<Node> effectMidIdle{this, "UIEffect_container_Idle"};
    int groupId = 0, mergeLevel = 0;
    const bool m_showsShares;
};

// A producer has reached a higher level. The first tap counts the shares from the old to the new values.
class UINewContainer final : public ProducerWindow {
public:
    UINewContainer() : ProducerWindow(true) {}

private:
    std::string GetUIName() const override { return "UINewContainer"; }
    void OnPreShow() override;
    void OnTap() override;

    Child<Node> m_hint{this, "Hint"}; // asks for the first tap
    bool Clicked = false;
};

// An item has become a producer for the first time.
class UINewContainerFirst final : public ProducerWindow {
public:
    UINewContainerFirst() : ProducerWindow(false) {}

private:
    std::string GetUIName() const override { return "UINewContainerFirst"; }
};

} // namespace fernhill
