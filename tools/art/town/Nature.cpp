#include "art/Emoji.h"
#include "art/Kinds.h"
#include "art/people/Folk.h"
#include "art/town/Houses.h"
#include "art/town/Scenery.h"

#include <algorithm>
#include <cmath>

namespace fernhill::art {
namespace {

void DrawFir(Canvas& canvas, const Tone& leaves)
{
    struct Layer {
        double width, y;
    };
    for (const auto& [width, y] : {Layer{50, -26}, {42, -62}, {31, -96}}) {
        canvas.Move(-width, y).Curve(-width * .5, y + 10, width * .5, y + 10, width, y).Line(5, y - 58);
        canvas.Curve(2, y - 62, -2, y - 62, -5, y - 58).Close().Fill(Down(y - 56, y, {leaves.light, leaves.dark}));
    }
}

void DrawCrown(Canvas& canvas, const Tone& leaves)
{
    struct Ball {
        double x, y, radius;
        Colour colour;
    };
    for (const Ball& ball : {Ball{25, -64, 34, leaves.dark},
                             {-25, -62, 35, leaves.dark},
                             {0, -90, 41, leaves.main},
                             {-8, -74, 38, leaves.main},
                             {-12, -98, 27, leaves.light}})
        canvas.Oval(ball.x, ball.y, ball.radius, ball.radius * .94).Fill(ball.colour);
    canvas.Oval(-20, -108, 11, 8, -.5).Fill(White.Fade(.22));
}

void DrawBush(Canvas& canvas, Colour blossoms)
{
    canvas.Oval(3, 2, 36, 9).Fill(GroundShade.Fade(.24));
    struct Ball {
        double x, y, radius;
        Colour colour;
    };
    for (const Ball& ball : {Ball{-19, -12, 17, Rgb(0x4B9440)},
                             {18, -12, 18, Rgb(0x4B9440)},
                             {0, -19, 22, Rgb(0x62AC4B)},
                             {-6, -25, 12, Rgb(0x8CCB62)}})
        canvas.Oval(ball.x, ball.y, ball.radius, ball.radius).Fill(ball.colour);
    for (const auto& [x, y] : {std::pair(-18., -14.), {-4, -30}, {12, -20}, {22, -8}, {2, -8}})
        canvas.Oval(x, y, 4.6, 4.6).Fill(blossoms);
}

// ---- single drawings

// The plank over the café's door that carries its name.
void DrawNameBoard(Canvas& canvas)
{
    canvas.Rect({0, 0, 376, 56}, 16).Fill(Wood.light);
    canvas.Rect({5, 5, 366, 46}, 12).Fill(Bark);
}

// Sky and grass behind a variant's picture.
void DrawVariantBack(Canvas& canvas)
{
    canvas.Rect({0, 0, 252, 220}, 26).Clip();
    canvas.Cover(Down(0, 220, {Mist, Mint}));
    canvas.Oval(126, 232, 190, 62).Fill(Rgb(0xA8D67C));
}

// The pin over a place that can be mended; the game writes the price beside the star.
template <bool IsReady>
void DrawMarker(Canvas& canvas)
{
    const Tone& tone = IsReady ? Honey : Stone;
    canvas.Translate(54, 54);
    canvas.Shadow({-52, -52, 104, 104}, 52, {6, 16, .4});
    canvas.Oval(0, 0, 54, 54).Fill(White);
    canvas.Lines({{-22, 46}, {0, 76}, {22, 46}}).Fill(White);
    canvas.Oval(0, 0, 46, 46).Fill(Down(-50, 50, {tone.light, tone.main}));
    const auto hammer = [](Canvas& inner) { DrawEmoji(inner, "🔨", 0, -2, 66); };
    IsReady ? hammer(canvas) : DrawGreyed(canvas, hammer);
    canvas.Rect({22, 18, 88, 46}, 23).Fill(Bark);
    DrawEmoji(canvas, "⭐", 47, 40, 38, 0);
}

constexpr Border MarkerMargin{8, 3, 8, 2};
const Drawing TownDrawings[] = {
    {"name board", 376, 56, {1, 1, 1, 1}, DrawNameBoard},
    {"variant back", 252, 220, {1, 1, 1, 1}, DrawVariantBack},
    {"free tag", 144, 56, {1, 1, 1, 1}, [](Canvas& canvas) { canvas.Rect({0, 0, 144, 56}, 28).Fill(Mint); }},
    {"price tag", 144, 56, {1, 1, 1, 1}, [](Canvas& canvas) { canvas.Rect({0, 0, 144, 56}, 28).Fill(Lilac); }},
    {"marker", 164, 132, MarkerMargin, DrawMarker<true>},
    {"waiting marker", 164, 132, MarkerMargin, DrawMarker<false>},
};

} // namespace

void DrawFence(Canvas& canvas, int posts)
{
    for (int i = 0; i < posts; ++i) {
        const double x = i * 25;
        canvas.Lines({{x, 0}, {x, -40}, {x + 7, -48}, {x + 14, -40}, {x + 14, 0}}).Fill(Rgb(0xFFF6E4));
        canvas.Rect({x + 10, -38, 4, 38}).Fill(Rgb(0x8C6B47).Fade(.35));
    }
    for (const double y : {-28., -12.})
        canvas.Rect({-6, y, posts * 25., 7}, 3).Fill(Rgb(0xE9D8B8));
}

Draw ReadTree(const Row& row)
{
    const Tone leaves{row.Tint("light", Rgb(0x86C65C)), row.Tint("main", Rgb(0x5BA845)),
                      row.Tint("dark", Rgb(0x3F8A3A))};
    return [leaves, fir = row.Flag("fir")](Canvas& canvas) {
        canvas.Oval(6, 2, 46, 13).Fill(GroundShade.Fade(.28));
        canvas.Rect({-9, -52, 18, 54}, 6).Fill(Down(-50, 0, {Rgb(0xA9714A), Rgb(0x7E4E30)}));
        fir ? DrawFir(canvas, leaves) : DrawCrown(canvas, leaves);
    };
}

Draw ReadBush(const Row& row)
{
    return [blossoms = row.Tint("blossoms", White)](Canvas& canvas) { DrawBush(canvas, blossoms); };
}

namespace {

HousePlan ReadHouseOfScene(const Row& row, const Row& entry)
{
    HousePlan plan = ReadHouse(row.Other("House", entry.Text("house")));
    if (entry.Flag("bare"))
        plan.thing = nullptr;
    return plan;
}

} // namespace

std::vector<Draw> ReadThings(const Row& row, const char* key)
{
    std::multimap<double, Draw> things; // by the height of their feet
    for (const Row& entry : row.List(key)) {
        Draw draw;
        double foot = 0; // below the thing's own origin
        if (entry.Has("house"))
            draw = [plan = ReadHouseOfScene(row, entry), ruin = entry.Flag("ruin")](Canvas& canvas) {
                Inside scene(canvas, 0, 0, HouseScaleInScenes);
                ruin ? DrawRuinedHouse(canvas, plan) : DrawHouse(canvas, plan);
            };
        else if (entry.Has("landmark"))
            draw = ReadLandmark(row.Other("Landmark", entry.Text("landmark")));
        else if (entry.Has("tree"))
            draw = ReadTree(row.Other("Tree", entry.Text("tree")));
        else if (entry.Has("bush"))
            draw = ReadBush(row.Other("Bush", entry.Text("bush")));
        else if (entry.Has("person")) {
            const Mood mood = ReadMood(entry, entry.Text("mood", "Happy"));
            const Townsperson person = ReadTownsperson(row.Other("Person", entry.Text("person")));
            draw = [=](Canvas& canvas) { DrawFigure(canvas, person, mood); };
            foot = 350;
        } else if (entry.Has("bust")) {
            const Mood mood = ReadMood(entry, entry.Text("mood", "Happy"));
            const Townsperson person = ReadTownsperson(row.Other("Person", entry.Text("bust")));
            draw = [=](Canvas& canvas) { DrawBust(canvas, person, mood); };
            foot = 236;
        } else if (entry.Has("emoji")) {
            draw = [emoji = entry.Text("emoji")](Canvas& canvas) { DrawEmoji(canvas, emoji, 0, 0, 100, .2); };
            foot = 44;
        } else if (entry.Has("stand")) {
            draw = [emoji = entry.Text("stand")](Canvas& canvas) {
                canvas.Oval(0, 42, 42, 9).Fill(GroundShade.Fade(.24));
                DrawEmoji(canvas, emoji, 0, 0, 100, .12);
            };
            foot = 44;
        } else if (entry.Has("piece")) {
            draw = ReadSetPiece(entry);
        } else if (entry.Has("pet")) {
            draw = ReadPet(entry);
        } else if (entry.Has("sketch")) {
            draw = ReadCostumeSketch(row.Other("Wardrobe", entry.Text("sketch")));
        } else {
            entry.Fail("an entry of '" + std::string(key) + "' names nothing to draw");
        }
        const auto place = entry.Numbers("at");
        if (place.size() != 2)
            entry.Fail("an entry of '" + std::string(key) + "' needs its place: `at: [x, y]`");
        const double x = place[0], y = place[1], scale = entry.Number("scale", 1);
        const double lift = entry.Number("lift", 0), turned = entry.Number("turned", 0) * Pi / 180;
        const bool mirrored = entry.Flag("mirrored");
        entry.Done();
        things.emplace(y, [=](Canvas& canvas) {
            Inside here(canvas, x, y - lift, scale, turned);
            canvas.Scale(mirrored ? -1 : 1, 1);
            canvas.Translate(0, -foot);
            draw(canvas);
        });
    }
    std::vector<Draw> sorted;
    for (auto& [y, draw] : things)
        sorted.push_back(std::move(draw));
    return sorted;
}

void DrawFlower(Canvas& canvas, double x, double y, double size, Colour petals)
{
    for (int i = 0; i < 5; ++i) {
        const double angle = .3 + i * 2 * Pi / 5;
        canvas.Oval(x + size * 1.1 * std::cos(angle), y + size * 1.1 * std::sin(angle), size, size).Fill(petals);
    }
    canvas.Oval(x, y, size * .64, size * .64).Fill(Honey.main);
}

void DrawGrass(Canvas& canvas, double x, double y, double size, Colour colour)
{
    for (const double blade : {-5., 0., 5.})
        canvas.Move(x + blade * size, y).Line(x + blade * 1.9 * size, y + (std::abs(blade) - 13) * size);
    canvas.Stroke(colour, 4 * size);
}

Pictures Tree(const Row& row)
{
    return {StandingPicture(row.Name(), {-62, -160, 124, 178}, MapScale, ReadTree(row))};
}

Pictures Bush(const Row& row)
{
    return {StandingPicture(row.Name(), {-42, -44, 84, 58}, MapScale, ReadBush(row))};
}

// Its place is the foot of the first post.
Pictures Fence(const Row& row)
{
    constexpr int Posts = 5;
    return {StandingPicture(row.Name(), {-8, -50, Posts * 25. + 6, 52}, MapScale,
                            [](Canvas& canvas) { DrawFence(canvas, Posts); })};
}

// Something that lies in the way until it is cleared.
Pictures Debris(const Row& row)
{
    const double size = row.Number("size", 74);
    const std::string emoji = row.Text("emoji");
    const Box box{-size * .54, -size * .96, size * 1.1, size * 1.14};
    return {StandingPicture(row.Name(), box, MapScale, [=](Canvas& canvas) {
        canvas.Oval(3, -size * .02, size * .48, size * .14).Fill(GroundShade.Fade(.25));
        DrawEmoji(canvas, emoji, 0, -size * .42, size, .15);
    })};
}

Pictures TownPart(const Row& row)
{
    return PickDrawing(row, TownDrawings);
}

} // namespace fernhill::art
