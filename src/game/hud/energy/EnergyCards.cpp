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
      disabled(window, "BuyBtn_Disable"),
      count(window, "BuyEnergyCount"),
      cost(buy, "Text"),
      disabledCost(disabled, "Text"),
      aim(window, "BuyAim")
{
}

void EnergyBuyCard::Refresh(int price, int energy, bool isFull) const
{
    SetActive(free, price == 0);
    SetActive(buy, price != 0 && !isFull);
    SetActive(disabled, price != 0 && isFull);
    cost->SetText(ToText(price));
    disabledCost->SetText(ToText(price));
    count->SetText(EnergyText(energy));
}

void EnergyBuyCard::TellWhyNot()
{
    Tip::Show("UIGetMoreHeart_Full");
}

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
    Tip::Show(refusal == ShowResult::AdsNotFill ? "UIMergeItemBar_NoAds"
              : refusal == ShowResult::CDErr    ? "UIGetMoreHeart_AdWait"
                                                : "UIGetMoreHeart_AdUseUp");
}

} // namespace fernhill
