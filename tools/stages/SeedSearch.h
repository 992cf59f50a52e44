#pragma once

#include "content/stages/StageBook.h"

namespace fernhill::content {

// How often the simple player should win a part, in percent, and the colour counts to choose from.
struct Aim {
    int leastWins, mostWins;
    int leastColours, mostColours;

    static Aim Of(const StageBook& book, const AuthoredStage& stage, size_t part);
};

// Whether the stored wins are those aimed at: the part's own colour count lies within its aim, no other count that the
// difficulty can give is won less than one time in ten, and fewer colours are never harder.
bool MeetsAim(const Deal& deal, const Aim& aim);

// A colour count and a seed for each part that meet its aim; empty when a part has none.
std::vector<Deal> SearchDeals(const StageBook& book, const AuthoredStage& stage);

} // namespace fernhill::content
