/*
 * Binds the cards' controls and fills them: the buy card switches between a paid and a free
 * button, the advert card between a working and a disabled one.
 */
#include "game/hud/energy/EnergyCards.h"

#include "framework/helpers/AppExtensions.h"
#include "game/core/text/Localization.h"
#include "game/core/text/Tip.h"

namespace fernhill {

namespace {

std::string EnergyText(int count)
{
    return Format(Localization::Get("UIGetMoreHeart_Amount"), count);
}

} // namespace

EnergyBuyCard::EnergyBuyCard(NamesChildren* window)
    : buy(window, "BuyBtn"),
      free(window, "FreeBtn"),
      count(window, "BuyEnergyCount"),
      cost(buy, "Text"),
      aim(window, "BuyAim")
{
}

void EnergyBuyCard::Refresh(int price, int energy) const
{
    // A price of 0 swaps the paid button for the free one; the cost label lies inside the paid
    // button, so its "0" goes unseen.
    SetActive(free, price == 0);
    SetActive(buy, price != 0);
    cost->SetText(ToText(price));
    count->SetText(EnergyText(energy));
}

// The name is a prefix: "Ads" gives AdsBoard, AdsBtn and AdsBtn_Disable. The other parts are bound
// under root, so two boards can each have a child called AdsAim.
EnergyAdsCard::EnergyAdsCard(NamesChildren* window, const std::string& name, const std::string& countText)
    : root(window, name + "Board"),
      watch(root, name + "Btn"),
      disabled(root, name + "Btn_Disable"),
      count(root, countText),
      aim(root, "AdsAim")
{
}

void EnergyAdsCard::Refresh(bool canWatch, int energy) const
{
    SetActive(watch, canWatch);
    SetActive(disabled, !canWatch);
    count->SetText(EnergyText(energy));
}

void EnergyAdsCard::TellWhyNot(ShowResult refusal)
{
    Tip::Show(refusal == ShowResult::AdsNotFill ? "UIMergeItemBar_NoAds" : "UIGetMoreHeart_AdUseUp");
}

} // namespace fernhill
