/*
 * Declares the album window as a pager with one page per map and a single enlarged card shared by
 * all photos. Showing the window, a layout change and a finished exchange all refresh through
 * RefreshCells, which reaches the single photo by way of RefreshView.
 */
#pragma once

#include "game/car/windows/CarWindow.h"
#include "game/hud/widgets/EnlargedCard.h"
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

    void RefreshCells();
    void RefreshView(int mapID, Ref<Node> page);
    void RefreshPhoto(int mapID, int slot, Ref<Node> node);
    void Exchange(int mapID, int slot, Ref<Node> button);
    void Enlarge(int mapID, int slot, Ref<Node> photo);

    Child<Carousel> m_scrollView{this, "GroupListView"};
    Child<Node> m_groupCell{this, "GroupCell"};
    Child<Button> m_buttonLeft{this, "m_buttonLeft"}, m_buttonRight{this, "m_buttonRight"};
    // Must stay above m_showImage and m_showText: members are initialised in the order of
    // declaration, and both use m_enlarged.card.
    EnlargedCard m_enlarged{this, "m_buttonMask2"};
    Child<Image> m_showImage{m_enlarged.card, "ImageIcon"};
    Child<Label> m_showText{m_enlarged.card, "TextLine"};

    // Empty until OnCreate builds it from m_scrollView, so JumpTo and Selected may be called only
    // after that.
    std::optional<Pager> m_pager;
};

} // namespace fernhill
