#pragma once

#include "art/town/Houses.h"

#include <span>

namespace fernhill::art {

// How one variant of a landmark or prop is painted, and what is shown on it.
struct Dress {
    Colours colours;
    std::vector<std::string> things; // emoji; none on a ruin
    bool isRuin = false;
    double side = 1; // on which a ruined stall has given way: -1 is the left
    int look = 0;    // the first is 0; some change their form with it
};

// A drawing whose origin is the middle of its front edge.
struct LandmarkDrawing {
    enum class Decay { Boarded, Leaning, Snowed, Frosted, Own }; // how its ruin differs, besides being grey

    std::string_view name;
    double halfWidth, height, below;
    Decay decay;
    void (*draw)(Canvas&, const Dress&);
    double scaleOnMap = 1;
    void (*drawGrowth)(Canvas&) = nullptr; // what grows on its ruin, and isn't grey
};

inline constexpr double BuildingScale = 1.17; // beside the houses; street furniture keeps to the people's size

std::span<const LandmarkDrawing> Props();    // street furniture and garden things
std::span<const LandmarkDrawing> Retreats(); // a tree house, a carriage off its rails ...
std::span<const LandmarkDrawing> MountainSights();
std::span<const LandmarkDrawing> SeasidePlaces();
std::span<const LandmarkDrawing> HarbourPlaces(); // what stands or floats in the water

// The dress's things side by side, repeated until there are `count`.
void DrawThings(Canvas& canvas, const Dress& dress, int count, double y, double pitch, double size);
void DrawPost(Canvas& canvas, double x, double height, double width = 10);
void DrawCartWheel(Canvas& canvas, double x, double y);
void DrawHay(Canvas& canvas); // a heap, 160 wide
void DrawHayWagon(Canvas& canvas, Colour colour);
Paint Lit(double top, double bottom, Colour colour); // lighter at the top
Colour Shaded(Colour colour, double share = .35);

// Wrecks.cpp: what years without people have left of them.
void DrawWreckedCart(Canvas& canvas, const Dress& dress);
void DrawTippedWagon(Canvas& canvas, Colour colour);
void DrawWreckedStall(Canvas& canvas, const Dress& dress);
void DrawWreckedTable(Canvas& canvas, const Dress& dress);
void DrawRoofHole(Canvas& canvas, double x, double y, double size = 1); // 60 wide, with the rafters

} // namespace fernhill::art
