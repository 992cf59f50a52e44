#include "art/Kinds.h"
#include "art/town/Garden.h"
#include "art/town/HouseParts.h"
#include "art/town/Landmarks.h"
#include "art/town/Scenery.h"

#include <cmath>
#include <tuple>

namespace fernhill::art {

namespace {

constexpr Tone Hay{Rgb(0xFBE08C), Rgb(0xEBC25A), Rgb(0xC7963C)};

// A house and its barn, half as large as those in town.
void DrawFarm(Canvas& canvas)
{
    const auto draw = [&](double x, double y, HousePlan plan) {
        Inside place(canvas, x, y, .5);
        DrawHouse(canvas, plan);
    };
    canvas.Oval(0, -10, 128, 24).Fill(Rgb(0xC9A877).Fade(.8));
    canvas.Rect({72, -118, 30, 108}, 8).Fill(Down(-118, -10, {Rgb(0xE9E2D4), Rgb(0xB9B0A2)}));
    canvas.Move(68, -112).Curve(70, -140, 104, -140, 106, -112).Close().Fill(Rgb(0x6F8BA6));
    draw(28, -12,
         {.shape = FindRoofShape("barn"),
          .width = 190,
          .height = 116,
          .front = HousePlan::Front::Boards,
          .roof = Rgb(0x9B6542),
          .wall = Rgb(0xD8765C),
          .door = Rgb(0xB5533A),
          .flowers = false,
          .gate = true});
    draw(-62, -4,
         {.shape = FindRoofShape("hip"),
          .width = 176,
          .height = 104,
          .roof = Rgb(0xD9604F),
          .wall = Rgb(0xFFF1D8),
          .door = Rgb(0x8C5A3C),
          .chimney = true});
    DrawPickets(canvas, -124, 8, 42);
    DrawPickets(canvas, 62, 8, 60);
}

void DrawBale(Canvas& canvas, double x, double y, double radius)
{
    canvas.Oval(x + 5, y + 1, radius + 14, 6).Fill(GroundShade.Fade(.28));
    canvas.Rect({x, y - 2 * radius, radius + 12, 2 * radius}, radius * .8)
        .Fill(Down(y - 2 * radius, y, {Hay.main, Hay.dark}));
    canvas.Oval(x, y - radius, radius * .86, radius).Fill(Hay.light);
    for (const double ring : {.68, .42, .18})
        canvas.Oval(x, y - radius, radius * .86 * ring, radius * ring).Stroke(Hay.dark.Fade(.7), 2);
}

void DrawBales(Canvas& canvas)
{
    DrawBale(canvas, -34, -12, 17);
    DrawBale(canvas, 24, -8, 18);
    DrawBale(canvas, -8, 2, 19);
}

void DrawRedWagon(Canvas& canvas)
{
    DrawHayWagon(canvas, Rgb(0xC9573F));
}

struct Sight {
    std::string_view name;
    Box box;
    void (*draw)(Canvas&);
};
constexpr Sight Sights[] = {
    {"farm", {-140, -162, 280, 178}, DrawFarm},
    {"bales", {-66, -54, 132, 68}, DrawBales},
    {"wagon", {-88, -116, 194, 130}, DrawRedWagon},
};

} // namespace

void DrawHay(Canvas& canvas)
{
    canvas.Rect({-70, -34, 140, 34}, 8).Fill(Hay.main);
    for (const auto& [x, y, radius] :
         {std::tuple(-50., -18., 27.), {52., -18., 27.}, {-24., -36., 29.}, {28., -36., 29.}, {2., -44., 27.}})
        canvas.Oval(x, y, radius * 1.15, radius).Fill(Down(y - radius, y + radius, {Hay.light, Hay.main}));
    for (int i = 0; i < 22; ++i) {
        const double x = -66 + i * 6.3, y = -14 - (i * 7) % 6 * 8 * (1 - std::abs(x) / 110);
        canvas.Move(x - 7, y + 2)
            .Line(x + 7, y - (i % 2 ? 3 : -1))
            .Stroke(i % 3 ? Hay.dark.Fade(.5) : White.Fade(.55), 2.2);
    }
}

void DrawHayWagon(Canvas& canvas, Colour colour)
{
    canvas.Oval(4, 0, 82, 12).Fill(GroundShade.Fade(.28));
    canvas.Move(66, -26).Line(100, -10).Stroke(Wood.dark, 6);
    {
        Inside load(canvas, 0, -40);
        DrawHay(canvas);
    }
    canvas.Rect({-76, -50, 152, 24}, 5).Fill(Down(-50, -26, {colour, Mix(colour, Ink, .3)}));
    canvas.Rect({-76, -40, 152, 4}).Fill(White.Fade(.35));
    for (const double x : {-44., 44.})
        DrawCartWheel(canvas, x, -19);
}

Draw ReadCountry(const Row& row)
{
    return PickOne(row, Sights).draw;
}

// What one sees between the woods.
Pictures Country(const Row& row)
{
    const Sight& sight = PickOne(row, Sights);
    return {StandingPicture(row.Name(), sight.box, MapScale, sight.draw)};
}

} // namespace fernhill::art
