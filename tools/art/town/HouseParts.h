#pragma once

#include "art/town/Houses.h"

#include <span>
#include <string_view>

namespace fernhill::art {

// Everything above the eaves of a house. Its drawings have the middle of the eaves at 0, 0.
struct RoofShape {
    using Part = void (*)(Canvas&, const HousePlan&, double rise);

    std::string_view name;
    double rise; // above the eaves; wide houses have higher roofs
    Part draw;
    Point thing{0, 1}; // where the shop's thing stands, in shares of the width and the rise
    double thingSize = 1;
    Point hole{.17, .42};  // where a ruin's roof has fallen in, likewise
    double chimney = 1.07; // its top, in shares of the rise
    Part behind = nullptr; // drawn before the walls
    Part before = nullptr; // drawn after the thing
};
const RoofShape* FindRoofShape(std::string_view name);
double Rise(const HousePlan& plan);

std::span<const RoofShape> Slopes();   // roofs whose tiles, straw or glass are seen
std::span<const RoofShape> Gables();   // walls that reach above the eaves
std::span<const RoofShape> Oddities(); // houses shaped like a lantern, a suitcase ...
std::span<const RoofShape> MountainRoofs();
std::span<const RoofShape> SeasideRoofs();

// What tells from afar whose house it is. It stands at 0, 0.
struct RoofThing {
    std::string_view name;
    double height;
    void (*draw)(Canvas&);
};
const RoofThing* FindRoofThing(std::string_view name);
std::span<const RoofThing> MoreRoofThings();
std::span<const RoofThing> MountainThings();
std::span<const RoofThing> SeasideThings();

void DrawWall(Canvas& canvas, const HousePlan& plan);
void DrawFront(Canvas& canvas, const HousePlan& plan); // windows, door and canopy
void DrawPorch(Canvas& canvas, const HousePlan& plan);
void DrawGable(Canvas& canvas, const HousePlan& plan, double width, double rise);
void DrawClimbers(Canvas& canvas, const HousePlan& plan, Colour blossoms);
void DrawBrickChimney(Canvas& canvas, double x, double top, double height);
void DrawSmoke(Canvas& canvas, double x, double top);
void DrawRoundWindow(Canvas& canvas, const HousePlan& plan, double x, double y, double radius);
void DrawRoofWindow(Canvas& canvas, const HousePlan& plan, double x, double y, double width, double height);
void DrawTower(Canvas& canvas, const HousePlan& plan, const Tower& tower);
double Height(const Tower& tower); // above the eaves
void DrawClock(Canvas& canvas, const HousePlan& plan, double x, double y, double radius);

// Around a lamp, in few steps: a soft shine fills bundles.
void DrawLampShine(Canvas& canvas, double x, double y, double radius);

inline constexpr double Sides[] = {-1, 1};

} // namespace fernhill::art
