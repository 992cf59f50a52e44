#pragma once

#include "engine/canvas/Controls.h"
#include "services/ShowResult.h"
#include "ui/windows/Child.h"

namespace fernhill {

// The cards of a window that offers energy: for diamonds, or for free at first.
struct EnergyBuyCard {
    explicit EnergyBuyCard(NamesChildren* window);

    void Refresh(int price, int energy) const;

    Child<Button> buy, free;
    Child<Label> count, cost;
    Child<Node> aim; // where the energy flies from
};

// For an advert, or for a double one.
struct EnergyAdsCard {
    EnergyAdsCard(NamesChildren* window, const std::string& name, const std::string& countText);

    void Refresh(bool canWatch, int energy) const;
    static void TellWhyNot(ShowResult refusal); // for a tap on the disabled button

    Child<Node> root;
    Child<Button> watch, disabled;
    Child<Label> count;
    Child<Node> aim;
};

} // namespace fernhill
