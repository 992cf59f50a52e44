#pragma once

#include "services/ShowResult.h"
#include "ui/windows/UIWindow.h"

namespace fernhill {

// Offers more energy: for diamonds (the first purchases are free), for an advert, and with the battle pass.
// Closing it may lead on to an offer of the shop.
class UIGetMoreHeart final : public UIWindow {
public:
    void SetFreeChance() { RefreshBuy(0); } // the tutorial's gift, on the open window
    static std::string GetPurchaseSourceString();

private:
    // The card of the single or of the double advert.
    struct AdsBoard {
        AdsBoard(UIGetMoreHeart* window, const std::string& name, const std::string& countText);

        Child<Node> root;
        Child<Button> watch, disabled;
        Child<Label> count;
        Child<Node> aim; // where the energy flies from
    };

    std::string GetUIName() const override { return "UIGetMoreHeart"; }
    void OnCreate() override;
    void OnPreShow() override;
    void OnPreHide() override;
    void OnUpdate() override;
    void OnBackKey() override;

    void RefreshBuy(int price);
    void RefreshAds(AdsBoard& board, bool isDouble);
    void RefreshUnderBoard();

    void OnBuyHeart();
    static void OnDiamondsShort();
    void Buy(const std::string& source);
    void OnAdsWatched(bool isDouble);
    void OnDisableAds() const;
    void CloseAndFly(Ref<Node> from, int icons);

    Child<Button> buttonClose{this, "ButtonClose"}, underBtn{this, "UnderBtn"};
    Child<Label> m_title{this, "Title"};
    Child<Node> m_nextEnergy{this, "NextEnergy"}, m_fullEnergy{this, "FullEnergy"};
    Child<Label> m_nextTime{this, "TextNextTime"}, m_footer{this, "TextFooter"};

    Child<Button> m_buyBtn{this, "BuyBtn"}, m_freeBtn{this, "FreeBtn"};
    Child<Label> m_buyCount{this, "BuyEnergyCount"}, m_buyCost{m_buyBtn, "Text"};
    Child<Node> m_buyAim{this, "BuyAim"};
    AdsBoard m_ads{this, "Ads", "AdsEnergyCount"}, m_doubleAds{this, "AdsDouble", "DoubleAdsEnergyCount"};

    Child<Node> battlePassBoard{this, "BattlePassGetMoreHeartItem"};
    Child<Button> battlePassBtn{this, "BattlePassBuyBtn"};
    Child<Label> m_passHearts{this, "TextHeart"};

    ShowResult m_adsResult = ShowResult::AdsNotFill; // asked once a showing
};

} // namespace fernhill
