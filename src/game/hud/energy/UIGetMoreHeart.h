#pragma once

#include "game/hud/energy/EnergyCards.h"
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
    std::string GetUIName() const override { return "UIGetMoreHeart"; }
    void OnCreate() override;
    void OnPreShow() override;
    void OnPreHide() override;
    void OnUpdate() override;
    void OnBackKey() override;

    void RefreshBuy(int price);
    void RefreshAds(const EnergyAdsCard& board, bool isDouble);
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

    EnergyBuyCard m_buyCard{this};
    EnergyAdsCard m_ads{this, "Ads", "AdsEnergyCount"}, m_doubleAds{this, "AdsDouble", "DoubleAdsEnergyCount"};

    Child<Node> battlePassBoard{this, "BattlePassGetMoreHeartItem"};
    Child<Button> battlePassBtn{this, "BattlePassBuyBtn"};
    Child<Label> m_passHearts{this, "TextHeart"};

    ShowResult m_adsResult = ShowResult::AdsNotFill; // asked once a showing
};

} // namespace fernhill
