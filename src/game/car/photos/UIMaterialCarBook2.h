#pragma once

#include "game/car/windows/CarWindow.h"
#include "ui/widgets/layout/Pager.h"

namespace fernhill {

// The albums side by side. A photo can be enlarged, and its copies exchanged for energy.
class UIMaterialCarBook2 final : public CarWindow {
public:
    UIMaterialCarBook2() : CarWindow("m_buttonCloseGroup") {}

    void JumpTo(int index, float duration) { m_pager->JumpTo(index, duration); }
    int Selected() const { return m_pager->Selected(); }

private:
    std::string GetUIName() const override { return "UIMaterialCarBook2"; }
    void OnCreate() override;
    void OnPreShow() override;
    void OnPreHide() override;
    void OnBackKey() override;

    void RefreshCells();
    void RefreshView(int mapID, Ref<Node> page);
    void RefreshPhoto(int mapID, int slot, Ref<Node> node);
    void Exchange(int mapID, int slot, Ref<Node> button);

    void ShowCardItem(int mapID, int slot, Ref<Node> selectCard);
    void HideCardItem();
    void PutCardBack();

    Child<Carousel> m_scrollView{this, "GroupListView"};
    Child<Node> m_groupCell{this, "GroupCell"}, m_transCenter{this, "m_transCenter"};
    Child<Button> m_buttonLeft{this, "m_buttonLeft"}, m_buttonRight{this, "m_buttonRight"};
    Child<Button> m_buttonMask2{this, "m_buttonMask2"}; // behind the enlarged photo
    Child<Node> m_showCard{this, "m_panelCard"};
    Child<Image> m_showImage{m_showCard, "ImageIcon"};
    Child<Label> m_showText{m_showCard, "TextLine"};

    std::optional<Pager> m_pager;
    Ref<Node> m_selectCard;   // the small photo that is hidden while it shows large
    bool m_isPlaying = false; // it grows or shrinks
};

} // namespace fernhill
