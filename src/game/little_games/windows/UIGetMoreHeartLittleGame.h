#pragma once

#include "game/hud/energy/EnergyCards.h"
#include "services/ShowResult.h"
#include "ui/windows/UIWindow.h"

namespace fernhill {

// Offers more energy for the live little game: its own, or the player's when it uses that.
class UIGetMoreHeartLittleGame final : public UIWindow {
    std::string GetUIName() const override { return "UIGetMoreHeartLittleGame"; }
    void OnCreate() override;
    void OnPreShow() override;
    void OnPreHide() override;
    void OnBackKey() override { CloseThis(); }

    void OnBuyHeart();
    void Buy(const std::string& source);
    void OnAdsWatched();
    void OnDisableAds() const;
    void CloseAndFly(Ref<Node> from, int icons);

    Child<Button> buttonClose{this, "ButtonClose"}, underBtn{this, "UnderBtn"};
    EnergyBuyCard m_buyCard{this};
    EnergyAdsCard m_ads{this, "Ads", "AdsEnergyCount"};
    ShowResult m_adsResult = ShowResult::AdsNotFill; // asked once a showing
};

} // namespace fernhill
