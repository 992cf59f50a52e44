#pragma once

#include "game/car/windows/CarWindow.h"
#include "ui/widgets/layout/Pager.h"
#include "ui/widgets/pictures/GreyGroups.h"

namespace fernhill {

// Shortens the trip with tickets, or with diamonds when there is no ticket.
class UIMaterialCarAccelerate final : public CarWindow {
    std::string GetUIName() const override { return "UIMaterialCarAccelerate"; }
    void OnCreate() override;
    void OnPreShow() override;
    void OnPreHide() override;
    void OnUpdate() override;
    void Refresh();
    void OnSpedUp();

    Child<Button> m_buttonTickets{this, "ButtonBuy"}, m_buttonDiamond{this, "ButtonDiamond"};
    Child<Label> m_textReduceTime{m_buttonTickets, "TextReduceTime"};
    Child<Node> m_imageFinish{m_buttonTickets, "ImageFinish"};
    Child<Label> m_textTime{this, "m_textTime"}, m_textHaveNum{this, "textHaveNum"};
    Child<Label> m_textTickets{this, "BtnBuyNum"}, m_textDiamonds{this, "BtnDiamondNum"};

    int m_nNeedReduceTicket = 0, m_nNeedReduceDiamond = 0; // what the buttons show, and spend
};

// Sells a trip for diamonds or an advert, and shows when the next free one comes.
class UIMaterialCarBuyCount final : public CarWindow {
    std::string GetUIName() const override { return "UIMaterialCarBuyCount"; }
    void OnCreate() override;
    void OnPreShow() override;
    void OnPreHide() override;
    void OnUpdate() override;
    void OnCarStateChange() override { Refresh(); }
    void Refresh();
    void OnClickDiamond();
    void OnClickAds();
    void AddTrip(bool byDiamond);

    Child<Button> m_buttonDiamond{this, "BtnDiamond"}, m_buttonAds{this, "BtnAds"};
    Child<GreyImageGroup> m_picDiamond{this, "PicButtonDiamond"}, m_picAds{this, "PicButtonAds"};
    Child<Label> m_textPrice{this, "BtnDiamondNum"}, m_textNum{this, "TextNum"}, m_textTime{this, "TextTime"};
    BookButton m_book{this};
};

// The help sheet. A tap or the back key turns the page, and closes after the last.
class UIMaterialCarTip final : public UI {
    std::string GetUIName() const override { return "UIMaterialCarTip"; }
    void OnCreate() override;
    void OnPreShow() override;
    void OnBackKey() override;

    Child<Carousel> m_pageList{this, "PageListView"};
    Child<Node> m_points{this, "Points"};
    std::optional<Pager> m_pager;
};

} // namespace fernhill
