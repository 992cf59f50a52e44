#pragma once

#include "art/Kinds.h"

#include <functional>
#include <optional>
#include <string>

namespace fernhill::art {

// Roof colours go by name: coral, slate, fern, honey, plum, teal, brown, rose.
Colour ParseRoof(const Row& row, const char* key, Colour otherwise);

// A row of the kind Look.
struct Colours {
    Colour roof, wall, awning;
};
Colours ReadLook(const Row& row);

// Adds the next of House_NAME_1, _2 ...; the game also knows them as NAME1, NAME2 ...
void AddVariant(Pictures& variants, const std::string& name, const Box& box, std::function<void(Canvas&)> draw,
                double scale = MapScale);

struct Tower {
    double width = 0, height = 0;
    bool dome = false; // else a pointed roof with a clock below
};

// A building from the house kit. Its origin is the middle of the front step.
struct HousePlan {
    enum class Shape { Cottage, Gable, Hall, Flat };

    Shape shape = Shape::Cottage;
    double width = 210, height = 112; // of the front wall
    int floors = 1;
    Colour roof, wall, door;
    std::string sign; // the emoji that names the trade
    std::optional<Colour> awning, shutters;
    std::optional<Tower> tower;
    bool chimney = false, flowers = true;
    bool isRuin = false; // dark, boarded windows, a hole in the roof, no door, no hands on the clock
};

HousePlan ReadHouse(const Row& row);
void DrawHouse(Canvas& canvas, const HousePlan& plan);

// Everything drawn for it, plot and smoke included.
Box Bounds(const HousePlan& plan);

// Single parts, for landmarks that need them.
void DrawPlot(Canvas& canvas, double width, double depth = 20);
void DrawWindow(Canvas& canvas, double x, double y, double width, double height, bool lit, bool arched = false);
void DrawDoor(Canvas& canvas, double x, double width, double height, Colour colour);
void DrawAwning(Canvas& canvas, const Box& box, Colour colour, int stripes);
void DrawRoofSlope(Canvas& canvas, double width, double y, double height, Colour colour, double narrower,
                   double overhang = 16);

// The same building before it is restored: grey and overgrown.
void DrawRuin(Canvas& canvas, double width, double height, const std::function<void(Canvas&)>& building);
void DrawBoards(Canvas& canvas, double x, double y); // crossed over a window
void DrawRuinedHouse(Canvas& canvas, HousePlan plan);
void DrawTallGrass(Canvas& canvas, double width);
inline constexpr Greying RuinGreying{.keep = .2, .veil = .28, .tint = Rgb(0xA79F8E)};

} // namespace fernhill::art
