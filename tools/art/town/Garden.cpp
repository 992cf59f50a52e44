#include "art/town/Garden.h"

#include "art/Emoji.h"
#include "art/Kinds.h"
#include "art/town/Mountain.h"

#include <algorithm>
#include <cmath>

namespace fernhill::art {

namespace {

constexpr Colour Leaf = Rgb(0x5FA84A), DeepLeaf = Rgb(0x3F8A3A), LitLeaf = Rgb(0x93D069),
                 Leaves[] = {Rgb(0x6DB652), Rgb(0x5BA845)};

struct NamedPlanting {
    std::string_view name;
    Planting planting;
};

const NamedPlanting Plantings[] = {
    {"red", {{Rgb(0xE4525F), Rgb(0xF58A8F), Rgb(0xFFD9D2)}, {}}},
    {"pink", {{Rgb(0xF2708A), Rgb(0xFBB6C6), White}, {}}},
    {"sun", {{Rgb(0xFBBB32), Rgb(0xFFE27A), Rgb(0xF58A3C)}, {}}},
    {"blue", {{Rgb(0x7D8FE0), Rgb(0xB5C2F5), White}, {}}},
    {"mixed", {{Rgb(0xF2708A), Rgb(0xFFD45C), White, Rgb(0x9B7BD4)}, {}}},
    {"vegetables", {{}, {"🥬", "🥕", "🍅"}}},
    {"alpine", {{Rgb(0x4F68D0), White, Rgb(0xF06A92), Rgb(0xFFD45C)}, {}, Rgb(0xE2E3EB), Rgb(0xA5A4B8)}},
    {"shore", {{Rgb(0xF2A0B8), White, Rgb(0xA9B4EE), Rgb(0xF9C6D4)}, {}}},
};

void DrawFlowerRow(Canvas& canvas, const Box& earth, double y, int row, const std::vector<Colour>& petals)
{
    const int count = std::max(1, int((earth.width - 6) / 17));
    const double pitch = (earth.width - 16) / count;
    for (int i = 0; i < count; ++i) {
        const double x = earth.x + 10 + (i + .35 * (row % 2)) * pitch;
        const Colour colour = petals[size_t(i + row) % petals.size()];
        canvas.Oval(x, y + 3, 9.5, 7).Fill(i % 2 ? Leaves[1] : Rgb(0x4B9440));
        canvas.Oval(x, y - 3.4, 6.8, 6.3).Fill(Mix(colour, Bark, .2));
        canvas.Oval(x - .5, y - 4.8, 6.2, 5.6).Fill(colour);
        canvas.Oval(x - 2, y - 6.6, 2, 1.7).Fill(White.Fade(.5));
    }
}

void DrawCropRow(Canvas& canvas, const Box& earth, double y, const std::string& crop)
{
    const int count = std::max(1, int((earth.width - 6) / 26));
    for (int i = 0; i < count; ++i)
        DrawEmoji(canvas, crop, earth.x + (i + .5) * earth.width / count, y - 5, 30, .2);
}

// Three rings of flowers inside a stone rim.
void DrawRoundBed(Canvas& canvas, double radiusX, double radiusY)
{
    constexpr Colour Rings[] = {Rgb(0xF2708A), White, Rgb(0xFFD45C)};
    canvas.Oval(0, -radiusY + 4, radiusX, radiusY).Fill(Rgb(0xD8C7A2));
    canvas.Oval(0, -radiusY, radiusX, radiusY).Fill(Rgb(0xF7ECD4));
    canvas.Oval(0, -radiusY + 1, radiusX - 8, radiusY - 6).Fill(Rgb(0x8A5B3A));
    const auto plant = [&](int ring, const auto& draw) {
        const double share = .86 - ring * .25;
        const int count = 22 - 6 * ring;
        for (int i = 0; i < count; ++i) {
            const double angle = (i + ring * .5) * 2 * Pi / count;
            draw((radiusX - 8) * share * std::cos(angle), -radiusY + (radiusY - 6) * share * std::sin(angle));
        }
    };
    for (int ring = 0; ring < 3; ++ring) {
        plant(ring, [&](double x, double y) { canvas.Oval(x, y + 3, 9, 6).Fill(Rgb(0x4B9440)); });
        plant(ring, [&](double x, double y) {
            canvas.Oval(x, y - 2, 7, 6).Fill(Mix(Rings[ring], Bark, .15));
            canvas.Oval(x, y - 3, 6, 5).Fill(Rings[ring]);
        });
    }
}

// Hangs between two posts.
void DrawBunting(Canvas& canvas, double width)
{
    constexpr int Flags = 9;
    constexpr Colour Colours[] = {Rgb(0xE4645A), Rgb(0xFFDC6B), Rgb(0x3C93A0), Rgb(0xF9A8BE), Rgb(0x7DBB5C)};
    const auto at = [&](double share) { return Point{(share - .5) * width, -134 + 104 * share * (1 - share)}; };
    for (const double x : {-width / 2, width / 2}) {
        canvas.Oval(x + 2, 1, 12, 4).Fill(GroundShade.Fade(.25));
        canvas.Rect({x - 3.5, -140, 7, 141}, 3).Fill(Down(-140, 0, {White, Rgb(0xE4D5B8)}));
        canvas.Oval(x, -142, 6, 6).Fill(Honey.main);
    }
    canvas.Move(at(0).x, at(0).y);
    for (int i = 1; i <= Flags; ++i)
        canvas.Line(at(double(i) / Flags).x, at(double(i) / Flags).y);
    canvas.Stroke(Paper, 3);
    for (int i = 0; i < Flags; ++i) {
        const Point from = at(double(i) / Flags), to = at((i + 1.) / Flags);
        canvas.Lines({{from.x + 2, from.y}, {to.x - 2, to.y}, {(from.x + to.x) / 2, (from.y + to.y) / 2 + 21}});
        canvas.Close().Fill(Colours[i % 5]);
    }
}

// What runs along a garden, with the room that its picture needs around its width.
struct Edging {
    std::string_view name;
    double side, above, wider, height;
    void (*draw)(Canvas&, double width);
};

constexpr Edging Edgings[] = {
    {"hedge", 4, 44, 12, 54, [](Canvas& canvas, double width) { DrawHedge(canvas, -width / 2, 0, width); }},
    {"pickets", 2, 38, 8, 44, [](Canvas& canvas, double width) { DrawPickets(canvas, -width / 2, 0, width); }},
    {"wall", 6, 44, 14, 54, [](Canvas& canvas, double width) { DrawDryWall(canvas, -width / 2, 0, width); }},
    {"rails", 6, 42, 14, 50, [](Canvas& canvas, double width) { DrawRailFence(canvas, -width / 2, 0, width); }},
    {"sea wall", 4, 46, 12, 54, [](Canvas& canvas, double width) { DrawSeaWall(canvas, -width / 2, 0, width); }},
    {"ropes", 2, 38, 10, 44, [](Canvas& canvas, double width) { DrawRopeFence(canvas, -width / 2, 0, width); }},
    {"bunting", 13, 150, 32, 158, DrawBunting},
};

} // namespace

void DrawHedge(Canvas& canvas, double x, double foot, double width, double height)
{
    canvas.Rect({x + 3, foot - 8, width, 14}, 7).Fill(GroundShade.Fade(.25));
    canvas.Rect({x, foot - height + 4, width, height - 4}, 12).Fill(Down(foot - height, foot, {Leaf, DeepLeaf}));
    const int clumps = std::max(2, int(std::lround(width / 17)));
    for (int i = 0; i < clumps; ++i) {
        const double across = x + 9 + i * (width - 18) / (clumps - 1);
        canvas.Oval(across, foot - height + 7, 12, 9).Fill(Leaves[i % 2]);
        canvas.Oval(across - 2, foot - height + 3, 7, 4.4).Fill(LitLeaf);
        canvas.Oval(across + 4, foot - height * .42, 4.5, 3).Fill(Leaves[i % 2].Fade(.7));
    }
}

// Its light top, then the dark end.
void DrawSideHedge(Canvas& canvas, double x, double back, double foot, double width)
{
    constexpr double Height = 30;
    canvas.Rect({x + 4, back - 4, width + 5, foot - back + 10}, 12).Fill(GroundShade.Fade(.22));
    canvas.Rect({x, foot - Height - 8, width, Height + 8}, 11).Fill(Down(foot - Height, foot, {Leaf, DeepLeaf}));
    canvas.Rect({x, back - Height, width, foot - back + 6}, 12)
        .Fill(Down(back - Height, foot - Height, {Rgb(0x63AD4C), Rgb(0x74BD57)}));
    const int rows = std::max(2, int(std::lround((foot - back) / 15)));
    for (int row = 0; row <= rows; ++row) {
        const double y = back - Height + 8 + row * (foot - back - 6) / rows;
        for (int i = 0; i < 3; ++i) {
            canvas.Oval(x + 5 + i * (width - 10) / 2, y, 8.5, 7.5).Fill(Leaves[(row + i) % 2]);
            canvas.Oval(x + 3.5 + i * (width - 10) / 2, y - 3, 5, 3.4).Fill(LitLeaf);
        }
    }
}

void DrawPickets(Canvas& canvas, double x, double foot, double width, bool broken)
{
    const Colour rail = broken ? Rgb(0xB0946E) : Rgb(0xE4D5B8), wood = broken ? Rgb(0xC2A57C) : White;
    for (const double y : {-20., -9.})
        canvas.Rect({x, foot + y, width, 5}, 2).Fill(rail);
    const int gaps = std::max(2, int(width / 15));
    for (int i = 0; i <= gaps; ++i) {
        if (broken && i % 4 == 2)
            continue;
        const double left = x + i * (width - 9) / gaps, top = foot - 29 * (broken && i % 3 == 1 ? .65 : 1);
        canvas.Rect({left + 2, foot - 2, 11, 5}).Fill(GroundShade.Fade(.16));
        canvas.Lines({{left, foot}, {left, top}, {left + 4.5, top - 6}, {left + 9, top}, {left + 9, foot}}).Fill(wood);
        canvas.Rect({left + 6.5, top, 2.5, foot - top}).Fill(Rgb(0x8C6B47).Fade(.25));
    }
}

void DrawCobbles(Canvas& canvas, const Box& box, double radius)
{
    constexpr Colour Stones[] = {Rgb(0xF6E8C6), Rgb(0xF0DDB2), Rgb(0xFBF0D6), Rgb(0xEBD3A2)};
    canvas.Rect({box.x - 3, box.y - 1, box.width + 6, box.height + 5}, radius + 2).Fill(Rgb(0xC9AF7E));
    Inside paving(canvas);
    canvas.Rect(box, radius).Clip();
    canvas.Cover(Rgb(0xEAD5A6));
    for (int row = 0; row * 11 < box.height + 11; ++row) {
        for (int i = 0; i * 23 < box.width + 23; ++i)
            canvas.Oval(box.x + i * 23 - 11.5 * (row % 2) + 6, box.y + row * 11 + 5, 10.4, 4.6)
                .Fill(Stones[(i * 3 + row * 5 + i * row) % 4]);
    }
}

void DrawDryGrass(Canvas& canvas, double x, double y, double size)
{
    constexpr Colour Greens[] = {Rgb(0x93A650), Rgb(0xD8CD85), Rgb(0xB5B565)};
    // In a few sizes and on whole pixels of the map: clumps that are alike take little room in the game's files.
    const auto whole = [](double units) { return std::round(units * MapScale) / MapScale; };
    Inside clump(canvas, whole(x), whole(y), std::round(size * 4) / 4);
    for (int i = 0; i < 5; ++i) {
        const double aside = (i - 2) * 5, tall = 30 - std::abs(aside) * .6;
        canvas.Move(aside - 3, 0).Curve(aside - 2, -12, aside * 1.5, -22, aside * 2, -tall);
        canvas.Curve(aside * 1.5 + 3, -14, aside + 3, -6, aside + 3, 0).Fill(Greens[i % 3]);
    }
}

Planting ReadPlanting(const Row& row, const char* key)
{
    return PickOne(row, Plantings, row.Text(key, "mixed")).planting;
}

void DrawBed(Canvas& canvas, const Box& earth, const Planting& planting)
{
    canvas.Rect({earth.x - 4, earth.y - 3, earth.width + 8, earth.height + 9}, 12).Fill(planting.rimShade);
    canvas.Rect({earth.x - 4, earth.y - 5, earth.width + 8, earth.height + 8}, 12).Fill(planting.rim);
    canvas.Rect(earth, 8).Fill(Down(earth.y, earth.Bottom(), {Rgb(0x8A5B3A), Rgb(0xA5744B)}));
    const int rows = std::max(1, int(std::lround(earth.height / (planting.crops.empty() ? 19 : 25))));
    for (int row = 0; row < rows; ++row) {
        const double y = earth.y + 9 + row * (earth.height - 8) / rows;
        if (planting.crops.empty())
            DrawFlowerRow(canvas, earth, y, row, planting.petals);
        else
            DrawCropRow(canvas, earth, y + 4, planting.crops[size_t(row) % planting.crops.size()]);
    }
}

// A piece of garden that a map places by itself, `width` wide; its place is the middle of its front edge.
Pictures GardenPart(const Row& row)
{
    const double width = row.Number("width", 150), half = width / 2;
    const std::string drawing = row.Text("drawing");
    const auto edging = std::ranges::find(Edgings, drawing, &Edging::name);
    if (edging != std::end(Edgings)) {
        const auto& [name, side, above, wider, height, draw] = *edging;
        return {StandingPicture(row.Name(), {-half - side, -above, width + wider, height}, MapScale,
                                [draw, width](Canvas& canvas) { draw(canvas, width); })};
    }
    const double depth = row.Number("depth", 44);
    if (drawing == "round bed")
        return {StandingPicture(row.Name(), {-half - 4, -depth - 12, width + 8, depth + 20}, MapScale,
                                [=](Canvas& canvas) { DrawRoundBed(canvas, half, depth / 2); })};
    if (drawing != "bed")
        row.Fail("nobody draws '" + drawing + "'");
    return {StandingPicture(row.Name(), {-half - 6, -depth - 26, width + 12, depth + 32}, MapScale,
                            [=, planting = ReadPlanting(row, "plants")](Canvas& canvas) {
                                DrawBed(canvas, {-half, -depth - 4, width, depth}, planting);
                            })};
}

} // namespace fernhill::art
