#include "art/town/Houses.h"

#include "art/Dice.h"
#include "art/Emoji.h"
#include "art/Kinds.h"

#include <algorithm>
#include <cmath>

namespace fernhill::art {
namespace {

constexpr double FloorHeight = 72;
constexpr Colour Gloom = Rgb(0x33241F); // the inside of an empty house

constexpr struct {
    std::string_view name;
    Colour colour;
} Roofs[] = {
    {"coral", Rgb(0xD9604F)}, {"slate", Rgb(0x5F7F9E)}, {"fern", Rgb(0x5C9A4B)},  {"honey", Rgb(0xE0A036)},
    {"plum", Rgb(0x8C66AE)},  {"teal", Rgb(0x3C93A0)},  {"brown", Rgb(0x9B6542)}, {"rose", Rgb(0xCF6C8C)},
};

constexpr struct {
    std::string_view name;
    HousePlan::Shape shape;
} Shapes[] = {
    {"cottage", HousePlan::Shape::Cottage},
    {"gable", HousePlan::Shape::Gable},
    {"hall", HousePlan::Shape::Hall},
    {"flat", HousePlan::Shape::Flat},
};

Colour WallShade(Colour wall)
{
    return Mix(wall, Rgb(0xB98A55), .24);
}

// Rows of scalloped tiles, drawn inside the clip of a roof.
void DrawTiles(Canvas& canvas, double halfWidth, double top, double bottom, int rows, Colour roof)
{
    const double height = (bottom - top) / rows, tile = height * 1.15;
    const int tiles = static_cast<int>(2 * halfWidth / tile) + 3;
    for (int row = 0; row < rows; ++row)
        for (int i = 0; i < tiles; ++i)
            canvas.Arc(-halfWidth + (i - .5 * (row % 2)) * tile, top + (row + .55) * height, tile / 2, .12, Pi - .12)
                .Stroke(Mix(roof, Bark, .34).Fade(.55), 3);
}

void DrawGable(Canvas& canvas, double width, double y, double height, Colour wall, Colour roof, double overhang = 15)
{
    canvas.Lines({{-width / 2, y + 1}, {0, y - height}, {width / 2, y + 1}})
        .Fill(Down(y - height, y, {Mix(wall, White, .3), wall}));
    struct Board {
        Colour colour;
        double width, lower;
    };
    for (const Board& board : {Board{Mix(roof, Bark, .42), 22, 7}, {roof, 20, 0}, {Mix(roof, White, .35), 6, -6}})
        canvas
            .Lines({{-width / 2 - overhang, y + 10 + board.lower},
                    {0, y - height - 6 + board.lower},
                    {width / 2 + overhang, y + 10 + board.lower}})
            .Stroke(board.colour, board.width);
}

void DrawChimney(Canvas& canvas, double x, double y)
{
    constexpr double Height = 54;
    canvas.Rect({x - 14, y - Height, 28, Height}).Fill(Down(y - Height, y, {Rgb(0xD98E6B), Rgb(0xB66A4C)}));
    canvas.Rect({x - 19, y - Height - 9, 38, 14}, 4).Fill(Rgb(0xF2E2C6));
    struct Puff {
        double x, y, radius, strength;
    };
    for (const Puff& puff : {Puff{4, -21, 9, .7}, {17, -35, 12, .55}, {37, -47, 15, .4}})
        canvas.Oval(x + puff.x, y - Height + puff.y, puff.radius, puff.radius * .9).Fill(White.Fade(puff.strength));
}

// It shows ten past four, as in the tale, where the hands are missing until the town hall is restored.
void DrawClock(Canvas& canvas, const HousePlan& plan, double y, double radius)
{
    Inside face(canvas, 0, y);
    canvas.Oval(0, 0, radius, radius).FillAndKeep(White);
    canvas.Stroke(Honey.dark, 4);
    for (int hour = 0; hour < 12; ++hour) {
        Inside mark(canvas, 0, 0, 1, hour * Pi / 6);
        const double size = hour % 3 ? 1.2 : 2.1;
        canvas.Oval(0, 6 - radius, size, size).Fill(InkSoft);
    }
    if (!plan.isRuin) {
        canvas.Move(0, 0).Line(radius * .6, -radius * .35).Stroke(Ink, 3);
        canvas.Move(0, 0).Line(radius * .38, radius * .27).Stroke(Ink, 4.5);
    }
    canvas.Oval(0, 0, 3.5, 3.5).Fill(Ink);
}

void DrawDome(Canvas& canvas, const HousePlan& plan, double y, double radius)
{
    Inside dome(canvas, 0, y);
    canvas.Arc(0, 0, radius, Pi, 0).Close().Fill(Down(-radius, 0, {Mix(plan.roof, White, .4), plan.roof}));
    canvas.Rect({-3, -radius * .86, 24, radius * .74}, 10).Fill(Gloom);
    canvas.Move(-radius, 0).Line(radius, 0).Stroke(Mix(plan.roof, Bark, .35), 8);
    if (plan.isRuin)
        return;
    Inside telescope(canvas, 9, -radius * .4, 1, -.62);
    canvas.Rect({0, -7, 44, 14}, 4).Rect({34, -10, 28, 20}, 4).Fill(Down(-10, 10, {Honey.light, Honey.dark}));
}

void DrawTower(Canvas& canvas, const HousePlan& plan, const Tower& tower)
{
    const double half = tower.width / 2, top = -plan.height - tower.height;
    canvas.Rect({-half, top, tower.width, tower.height + 30})
        .Fill(Down(top, -plan.height, {plan.wall, WallShade(plan.wall)}));
    if (tower.dome)
        return DrawDome(canvas, plan, top + 4, half + 8);
    canvas.Lines({{-half - 12, top + 4}, {0, top - tower.width * 1.25}, {half + 12, top + 4}})
        .Fill(Down(top - tower.width, top, {Mix(plan.roof, White, .35), plan.roof}));
    canvas.Oval(0, top - tower.width * 1.27, 8, 8).Fill(Honey.main);
    DrawClock(canvas, plan, top + tower.width * .52, tower.width * .38);
}

void DrawAtticWindow(Canvas& canvas, const HousePlan& plan, double y)
{
    canvas.Oval(0, y, 17, 17).FillAndKeep(plan.isRuin ? Gloom : Rgb(0xF9D272));
    canvas.Stroke(White, 5);
    canvas.Move(-16, y).Line(16, y).Move(0, y - 16).Line(0, y + 16).Stroke(White, 3.5);
}

// Missing tiles lay the rafters bare.
void DrawRoofHole(Canvas& canvas, double x, double y)
{
    Inside hole(canvas, x, y);
    canvas.Lines({{-26, 12}, {-29, -4}, {-14, -7}, {-11, -20}, {12, -18}, {15, -5}, {28, -1}, {23, 17}, {-4, 20}});
    canvas.Fill(Gloom);
    canvas.Move(-6, -17).Line(-8, 18).Move(9, -16).Line(15, 3).Stroke(Wood.dark, 4);
}

void DrawDamage(Canvas& canvas, const HousePlan& plan)
{
    const double w = plan.width, h = plan.height;
    if (plan.shape == HousePlan::Shape::Cottage || plan.shape == HousePlan::Shape::Hall)
        DrawRoofHole(canvas, w * (plan.shape == HousePlan::Shape::Hall ? .33 : .18), -h - 40);
    Inside crack(canvas, w * .45, -h + 10);
    canvas.Lines({{0, 0}, {-8, 9}, {-2, 16}, {-9, 27}}).Lines({{-8, 9}, {-19, 11}}).Stroke(Gloom.Fade(.55), 2.5);
}

void DrawSign(Canvas& canvas, const std::string& emoji, double y, double size)
{
    const double r = size / 2;
    canvas.Shadow({-r, y - r, size, size}, r, {5, 10, .35});
    canvas.Oval(0, y, r, r).Fill(Wood.dark);
    canvas.Oval(0, y - 1, r - 5, r - 5).Fill(Paper);
    DrawEmoji(canvas, emoji, 0, y - 1, size * .7, .2);
}

void DrawFlowerBox(Canvas& canvas, double x, double y, double width)
{
    canvas.Rect({x - width / 2 - 7, y + 3, width + 14, 11}, 4).Fill(Wood.dark);
    const Colour blossoms[] = {Rgb(0xF2708A), Rgb(0xFFD45C), White};
    for (int i = 0; i < 5; ++i)
        canvas.Oval(x - width / 2 + i * width / 4, y + 1, 5.5, 5.5).Fill(blossoms[i % 3]);
}

void DrawHouseWindow(Canvas& canvas, const HousePlan& plan, double x, double y, double width, double height, bool lit,
                     bool flowers)
{
    if (plan.shutters)
        for (const int side : {-1, 1})
            canvas.Rect({x + side * (width / 2 + 8) - 7, y - 1, 14, height + 2}, 3).Fill(*plan.shutters);
    DrawWindow(canvas, x, y, width, height, lit);
    if (plan.isRuin) {
        canvas.Rect({x - width / 2, y, width, height}, 3).Fill(Gloom.Fade(.85));
        if (lit)
            DrawBoards(canvas, x, y + height / 2);
    } else if (flowers) {
        DrawFlowerBox(canvas, x, y + height, width);
    }
}

void DrawWindows(Canvas& canvas, const HousePlan& plan)
{
    const double w = plan.width, h = plan.height;
    const int columns = std::max(2, static_cast<int>(w / 62));
    for (int floor = 0; floor < plan.floors - 1; ++floor)
        for (int i = 0; i < columns; ++i)
            DrawHouseWindow(canvas, plan, (i - (columns - 1) / 2.) * (w - 40) / columns * 1.05,
                            -h + 24 + floor * FloorHeight, 27, 36, (i + floor) % 3 != 1, false);
    if (plan.awning) {
        for (const int side : {-1, 1}) {
            const Box glass{side * w * .29 - w * .14, -66, w * .28, 50};
            canvas.Rect(glass, 5).FillAndKeep(Down(-62, -16, {Rgb(0xCBEAF2), Rgb(0x8FC5D9)}));
            canvas.Stroke(White, 4.5);
            if (plan.isRuin) {
                canvas.Rect(glass, 5).Fill(Gloom.Fade(.85));
                DrawBoards(canvas, side * w * .29, -38);
            } else { // a gleam
                canvas.Move(glass.x + 12, -24).Line(glass.x + 26, -46).Stroke(White.Fade(.55), 5);
            }
        }
        return;
    }
    const double y = plan.floors > 1 ? -h + 24 + (plan.floors - 1) * FloorHeight : -h * .5 - 24;
    const std::vector<double> places =
        w > 270 ? std::vector<double>{-.34, -.205, .205, .34} : std::vector<double>{-.31, .31};
    for (const double place : places)
        DrawHouseWindow(canvas, plan, place * w, y, 29, 38, place != .31 && std::abs(place) != .205, plan.flowers);
}

// Draws the roof and returns the height for the sign.
double DrawRoof(Canvas& canvas, const HousePlan& plan)
{
    const double w = plan.width, h = plan.height;
    switch (plan.shape) {
    case HousePlan::Shape::Cottage: DrawRoofSlope(canvas, w, -h, 84, plan.roof, 30); return -h - 34;
    case HousePlan::Shape::Gable: DrawGable(canvas, w, -h + 2, w * .46, plan.wall, plan.roof); return -h - w * .15;
    case HousePlan::Shape::Hall: {
        const double gable = w * .42;
        DrawRoofSlope(canvas, w, -h, 74, plan.roof, 26);
        canvas.Rect({-gable / 2, -h - 20, gable, 36}).Fill(Down(-h - 20, -h + 20, {plan.wall, WallShade(plan.wall)}));
        DrawGable(canvas, gable, -h - 18, gable * .46, plan.wall, plan.roof, 10);
        return -h - 28;
    }
    case HousePlan::Shape::Flat:
        canvas.Rect({-w / 2 - 10, -h - 26, w + 20, 42}, 8).Fill(Mix(plan.roof, Bark, .3));
        canvas.Rect({-w / 2 - 10, -h - 34, w + 20, 40}, 8)
            .Fill(Down(-h - 34, -h, {Mix(plan.roof, White, .3), plan.roof}));
        canvas.Rect({-w / 2 - 2, -h - 28, w + 4, 5}).Fill(White.Fade(.5));
        return -h - 34;
    }
    return 0;
}

Picture RuinPicture(const std::string& name, const HousePlan& plan)
{
    return StandingPicture(name, Bounds(plan), MapScale, [=](Canvas& canvas) { DrawRuinedHouse(canvas, plan); });
}

} // namespace

Colour ParseRoof(const Row& row, const char* key, Colour otherwise)
{
    const std::string name = row.Text(key);
    for (const auto& roof : Roofs)
        if (roof.name == name)
            return roof.colour;
    return row.Tint(key, otherwise);
}

Colours ReadLook(const Row& row)
{
    return {ParseRoof(row, "roof", {}), row.Tint("wall", White), row.Tint("awning", Berry.light)};
}

void AddVariant(Pictures& variants, const std::string& name, const Box& box, std::function<void(Canvas&)> draw,
                double scale)
{
    const std::string number = std::to_string(variants.size() + 1);
    Picture& picture =
        variants.emplace_back(StandingPicture("House_" + name + "_" + number, box, scale, std::move(draw)));
    picture.aliases = {name + number};
    if (variants.size() == 1)
        picture.aliases.push_back("House_" + name);
}

HousePlan ReadHouse(const Row& row)
{
    HousePlan plan;
    const std::string shape = row.Text("shape", "cottage");
    const auto found = std::ranges::find(Shapes, shape, [](const auto& entry) { return entry.name; });
    if (found == std::end(Shapes))
        row.Fail("a house can't have the shape '" + shape + "'");
    plan.shape = found->shape;
    if (const auto size = row.Numbers("size"); size.size() == 2) {
        plan.width = size[0];
        plan.height = size[1];
    }
    plan.floors = static_cast<int>(row.Number("floors", 1));
    plan.roof = ParseRoof(row, "roof", Roofs[0].colour);
    plan.wall = row.Tint("wall", Rgb(0xFFF1D8));
    plan.door = ParseRoof(row, "door", Rgb(0x8C5A3C));
    plan.sign = row.Text("sign");
    if (row.Has("awning"))
        plan.awning = ParseRoof(row, "awning", {});
    if (row.Has("shutters"))
        plan.shutters = ParseRoof(row, "shutters", {});
    if (const auto tower = row.Numbers("tower"); tower.size() == 2)
        plan.tower = Tower{tower[0], tower[1], row.Flag("dome")};
    plan.chimney = row.Flag("chimney");
    plan.flowers = !row.Flag("no flowers");
    return plan;
}

Box Bounds(const HousePlan& plan)
{
    const double w = plan.width, half = w * .64 + 10;
    double top = plan.height + std::max(96., plan.shape == HousePlan::Shape::Gable ? w * .46 + 20 : 0);
    if (plan.tower)
        top = plan.height + plan.tower->height + plan.tower->width * (plan.tower->dome ? .5 : 1.27) + 18;
    if (plan.chimney)
        top = std::max(top, plan.height + 172);
    return {-half, -top, 2 * half, top + 30};
}

void DrawPlot(Canvas& canvas, double width, double depth)
{
    canvas.Oval(6, 4, width * .62, depth).Fill(GroundShade.Fade(.26));
}

void DrawWindow(Canvas& canvas, double x, double y, double width, double height, bool lit, bool arched)
{
    canvas.Rect({x - width / 2 - 4, y - 4, width + 8, height + 8}, arched ? width / 2 : 6).Fill(White);
    canvas.Rect({x - width / 2, y, width, height}, arched ? width / 2 : 3)
        .Fill(lit ? Down(y, y + height, {Rgb(0xFFF1B0), Rgb(0xF9C65C)})
                  : Down(y, y + height, {Rgb(0xBFE4F0), Rgb(0x7FBBD3)}));
    canvas.Rect({x - 1.8, y, 3.6, height}).Rect({x - width / 2, y + height * .48, width, 3.6}).Fill(White);
}

void DrawDoor(Canvas& canvas, double x, double width, double height, Colour colour)
{
    const Box frame{x - width / 2 - 5, -height - 5, width + 10, height + 5};
    canvas.Rect(frame, width / 2).Rect(frame.Inset(0, height / 2, 0, 0)).Fill(White);
    canvas.Arc(x, -height + width / 2, width / 2, Pi, 0).Line(x + width / 2, 0).Line(x - width / 2, 0).Close();
    canvas.Fill(Down(-height, 0, {Mix(colour, White, .2), colour}));
    canvas.Oval(x + width * .26, -height * .42, 3.6, 3.6).Fill(Honey.light);
    canvas.Rect({x - width / 2 - 12, -2, width + 24, 11}, 4).Fill(Rgb(0xD8CCB8));
}

void DrawAwning(Canvas& canvas, const Box& box, Colour colour, int stripes)
{
    canvas.Rect({box.x + 4, box.Bottom(), box.width - 8, 10}).Fill(Night.Fade(.18));
    const double stripe = box.width / stripes;
    for (int i = 0; i < stripes; ++i) {
        const Colour cloth = i % 2 ? Rgb(0xFFFAF0) : colour;
        const Paint paint = Down(box.y, box.Bottom(), {Mix(cloth, White, .15), Mix(cloth, Bark, .10)});
        canvas.Rect({box.x + i * stripe, box.y, stripe + .5, box.height - stripe * .3}).Fill(paint);
        canvas.Arc(box.x + (i + .5) * stripe, box.Bottom() - stripe * .35, stripe / 2, 0, Pi).Fill(paint);
    }
}

void DrawRoofSlope(Canvas& canvas, double width, double y, double height, Colour colour, double narrower,
                   double overhang)
{
    const double low = width / 2 + overhang, high = width / 2 - narrower;
    canvas.Rect({-width / 2, y, width, 12}).Fill(Night.Fade(.2));
    canvas.Lines({{-low, y + 4}, {-high, y - height}, {high, y - height}, {low, y + 4}}).Close();
    canvas.FillAndKeep(Down(y - height, y, {Mix(colour, White, .28), colour}));
    {
        Inside slope(canvas);
        canvas.Clip();
        DrawTiles(canvas, low, y - height, y + 6, std::max(3, static_cast<int>(std::lround(height / 26))), colour);
    }
    canvas.Move(-high, y - height).Line(high, y - height).Stroke(Mix(colour, White, .45), 9);
    canvas.Move(-low, y + 4).Line(low, y + 4).Stroke(Mix(colour, Bark, .35), 8);
}

void DrawHouse(Canvas& canvas, const HousePlan& plan)
{
    const double w = plan.width, h = plan.height;
    canvas.Oval(6, 4, w * .64, 24).Fill(GroundShade.Fade(.26));
    if (plan.tower)
        DrawTower(canvas, plan, *plan.tower);
    if (plan.chimney)
        DrawChimney(canvas, w * .27, -h - 52);
    canvas.Rect({-w / 2, -h, w, h}, 5).Fill(Down(-h, 0, {plan.wall, WallShade(plan.wall)}));
    canvas.Rect({-w / 2 - 4, -13, w + 8, 15}, 4).Fill(Rgb(0xCDBB9C));
    DrawWindows(canvas, plan);
    DrawDoor(canvas, 0, 38, FloorHeight, plan.door);
    if (plan.isRuin)
        canvas.Rect({-19, -FloorHeight, 38, FloorHeight - 2}, 19).Rect({-19, -30, 38, 28}).Fill(Gloom);
    if (plan.awning)
        DrawAwning(canvas, {-w / 2 - 6, -h + (plan.floors == 1 ? 26 : FloorHeight), w + 12, 36}, *plan.awning,
                   std::max(5, static_cast<int>(w / 34) | 1));
    const double signHeight = DrawRoof(canvas, plan);
    if (!plan.sign.empty())
        DrawSign(canvas, plan.sign, signHeight, plan.shape == HousePlan::Shape::Gable ? 62 : 72);
    else if (plan.shape == HousePlan::Shape::Gable)
        DrawAtticWindow(canvas, plan, signHeight);
    if (plan.isRuin)
        DrawDamage(canvas, plan);
}

void DrawRuinedHouse(Canvas& canvas, HousePlan plan)
{
    plan.sign.clear();
    plan.chimney = false;
    plan.isRuin = true;
    DrawRuin(canvas, plan.width, plan.height, [&](Canvas& inner) { DrawHouse(inner, plan); });
}

void DrawBoards(Canvas& canvas, double x, double y)
{
    for (const double turn : {.5, -.36}) {
        Inside board(canvas, x, y, 1, x < 0 ? turn : -turn);
        canvas.Rect({-23, -5, 46, 10}, 2).Fill(turn > 0 ? Wood.dark : Wood.main);
        canvas.Oval(-18, 0, 1.6, 1.6).Oval(18, 0, 1.6, 1.6).Fill(Ink);
    }
}

void DrawRuin(Canvas& canvas, double width, double height, const std::function<void(Canvas&)>& building)
{
    DrawGreyed(canvas, building, RuinGreying);

    const Colour ivy[] = {Rgb(0x4F8F43), Rgb(0x6BAA4E), Rgb(0x3F7D3C)};
    for (int i = 0; i < 15; ++i) {
        const double up = i / 14.;
        canvas
            .Oval(-width / 2 + 12 * std::sin(i * 1.7) + (up > .5 ? 10 : 0), -up * (height + 46), 17 - up * 6,
                  13 - up * 4, .5)
            .Fill(ivy[i % 3]);
    }
    DrawTallGrass(canvas, width);
}

// Clumps that fan out; they are tallest at the corners and leave the middle in view.
void DrawTallGrass(Canvas& canvas, double width)
{
    constexpr Colour Greens[] = {Rgb(0x5C9E48), Rgb(0x78B556), Rgb(0x4F8F43)};
    Dice dice(static_cast<unsigned>(width * 7));
    const int clumps = std::max(2, static_cast<int>(width / 36));
    for (int clump = 0; clump < clumps; ++clump) {
        const double across = 2. * clump / (clumps - 1) - 1;
        Inside here(canvas, across * width * .46 + dice.Between(-4, 4), dice.Between(6, 13));
        for (int blade = -2; blade <= 2; ++blade) {
            const double x = blade * 4, tall = dice.Between(20, 30) + 16 * across * across - 4 * std::abs(blade);
            canvas.Move(x - 4, 0).Curve(x - 4, -tall * .5, x, -tall * .8, blade * 9, -tall);
            canvas.Curve(x + 4, -tall * .6, x + 4, -4, x + 4, 0).Close().Fill(Greens[(clump + blade + 2) % 3]);
        }
    }
}

// Colours that any house can be painted in; a look has no picture of its own.
Pictures Look(const Row& row)
{
    ReadLook(row);
    return {};
}

// House_NAME_1 is the house as planned, _2 and so on its further looks, _Ruin the one that waits for the player.
Pictures House(const Row& row)
{
    const HousePlan plan = ReadHouse(row);
    const std::string name = "House_" + row.Name();
    Pictures pictures;
    AddVariant(pictures, row.Name(), Bounds(plan), [=](Canvas& canvas) { DrawHouse(canvas, plan); });
    for (const std::string& look : row.Texts("looks")) {
        HousePlan painted = plan;
        const Colours colours = ReadLook(row.Other("Look", look));
        painted.roof = colours.roof;
        painted.wall = colours.wall;
        if (plan.awning)
            painted.awning = colours.awning;
        AddVariant(pictures, row.Name(), Bounds(plan), [=](Canvas& canvas) { DrawHouse(canvas, painted); });
    }
    pictures.push_back(RuinPicture(name + "_Ruin", plan));
    return pictures;
}

} // namespace fernhill::art
