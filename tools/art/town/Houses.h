#pragma once

#include "art/Kinds.h"

#include <functional>
#include <optional>
#include <string>
#include <vector>

namespace fernhill::art {

// A row of the kind Look.
struct Colours {
    Colour roof, wall, awning;
};
Colours ReadLook(const Row& row);

// Adds the next of House_NAME_1, _2 ...; the game also knows them as NAME1, NAME2 ...
void AddVariant(Pictures& variants, const std::string& name, const Box& box, std::function<void(Canvas&)> draw,
                double scale = MapScale);

struct Tower {
    double width = 0, height = 0;                              // above the eaves
    double x = 0;                                              // in shares of the house's width
    enum class Kind { Spire, Dome, Hoses } kind = Kind::Spire; // with a clock, a telescope, or hoses that dry
};

struct RoofShape;
struct RoofThing;

// A building from the house kit. Its origin is the middle of the front step.
struct HousePlan {
    enum class Canopy { None, Scallop, Barrel, Pent, Pergola, Porch }; // over the windows, or the door alone
    enum class Front { Plain, Timber, Boards, Brick, Stripes };

    const RoofShape* shape = nullptr;
    const RoofThing* thing = nullptr; // on the roof
    double width = 210, height = 112; // of the front wall
    int floors = 1;
    int doors = 1; // of narrow homes side by side
    Canopy canopy = Canopy::None;
    Front front = Front::Plain;
    Colour roof, wall, door, cloth;
    std::vector<std::string> goods; // in the show windows; a house without them has plain ones
    std::vector<std::string> stock; // behind a roof of glass
    std::optional<Colour> shutters, climbers;
    std::optional<Tower> tower;
    bool chimney = false, flowers = true;
    bool clock = false;     // above the door
    bool arched = false;    // its windows
    bool gate = false;      // a barn's door
    bool engine = false;    // a fire engine looks out of its bay
    bool losesDoor = false; // as a ruin
    bool snowy = false;     // snow lies on its roof
    bool hasCard = false;   // on its door: its owner is back in ten minutes
    bool isRuin = false;    // dark, boarded windows, nothing on the roof, no hands on the clock
    unsigned decay = 0;     // tells where and how its roof has fallen in
};

inline constexpr double HouseScaleInScenes = .85; // beside people and trees that are as large as on the map

HousePlan ReadHouse(const Row& row);
void DrawHouse(Canvas& canvas, const HousePlan& plan);
double Height(const HousePlan& plan); // with what stands on the roof, and smoke

// Single parts, for landmarks that need them.
void DrawPlot(Canvas& canvas, double width, double depth = 20, Colour shade = GroundShade);
void DrawWindow(Canvas& canvas, double x, double y, double width, double height, bool lit, bool arched = false);
void DrawFlowerBox(Canvas& canvas, double x, double y, double width); // below a window
void DrawDoor(Canvas& canvas, double x, double width, double height, Colour colour);
void DrawAwning(Canvas& canvas, const Box& box, Colour colour, int stripes);
void DrawRoofSlope(Canvas& canvas, double width, double y, double height, Colour colour, double narrower,
                   double overhang = 16);
void DrawEavesShade(Canvas& canvas, double width, double y = 0); // on the wall

// Ruins.cpp: the same building before it is restored, faded and overgrown; `side` (-1, 1) is the one without ivy.
void DrawRuin(Canvas& canvas, double width, double height, double side, const std::function<void(Canvas&)>& building);
void DrawSnowedIn(Canvas& canvas, double width, double height, double side,
                  const std::function<void(Canvas&)>& building); // the same in the mountains
void DrawRuinedHouse(Canvas& canvas, HousePlan plan);
void DrawDoorCard(Canvas& canvas);
void DrawTallGrass(Canvas& canvas, double width);
void DrawFountainGrowth(Canvas& canvas);
inline constexpr Colour Gloom = Rgb(0x4A4246), Glimmer = Rgb(0x7F8890);  // the panes of an empty house
inline constexpr Colour OldBeam = Rgb(0x86684E), Hollow = Rgb(0x342B2C); // in a hole of its roof
inline constexpr Greying RuinGreying{.keep = .4, .veil = .42, .tint = Rgb(0x9F9483)},
    FrostGreying{.keep = .5, .veil = .34, .tint = Rgb(0x8E97AC)};

} // namespace fernhill::art
