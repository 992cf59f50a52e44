// Prizes, places and tracks of the races.

#include "art/Dice.h"
#include "art/Emoji.h"
#include "art/Kinds.h"
#include "art/town/Scenery.h"

#include <array>
#include <cmath>

namespace fernhill::art {
namespace {

// Indexed by place, starting from 0, as is `Woods` below. ReadPlace takes its upper limit from
// this array, so both need the same length.
constexpr std::array<Tone, 3> Metals{Honey, Tone{Rgb(0xF4F7FA), Rgb(0xC5CED8), Rgb(0x7A8794)},
                                     Tone{Rgb(0xF3B98C), Rgb(0xE0905A), Rgb(0x8E4A22)}};
constexpr std::array<Tone, 3> Woods{Berry, Teal, Fern};

// Gold, silver or copper.
size_t ReadPlace(const Row& row)
{
    // A missing place counts as first. Fractions within the range are cut off, so 2.5 becomes
    // place 2 and index 1.
    const double place = row.Number("place", 1);
    if (place < 1 || place > double(Metals.size()))
        row.Fail("`place` is 1, 2 or 3");
    return size_t(place) - 1;
}

struct ChestLook {
    Tone wood, metal;
    std::string emblem;
    bool isOpen;
};

// Thrown back, so that its lining shows.
void DrawOpenLid(Canvas& canvas, const Tone& wood)
{
    canvas.Move(-92, -14).Line(-104, -70).Curve(-100, -102, -80, -108, -50, -108).Line(50, -108);
    canvas.Curve(80, -108, 100, -102, 104, -70).Line(92, -14).Close().Fill(wood.main);
    canvas.Move(-84, -14).Line(-92, -66).Curve(-88, -90, -72, -94, -46, -94).Line(46, -94);
    canvas.Curve(72, -94, 88, -90, 92, -66).Line(84, -14).Close();
    canvas.Fill(Down(-94, -14, {Mix(wood.dark, Night, .25), Mix(wood.dark, Night, .5)}));
    // A dark strip from -22 to 8 that bridges the lid's lower edge at -14 and the top of the
    // chest, which is drawn over it.
    canvas.Rect({-92, -22, 184, 30}, 10).Fill(Mix(wood.dark, Night, .6));
}

void DrawPrizeChest(Canvas& canvas, const ChestLook& look)
{
    if (look.isOpen)
        DrawOpenLid(canvas, look.wood);
    Inside front(canvas);
    // DrawChest is used for both states. When the chest is open, only what lies below -14 is kept
    // of it, and the lid drawn before shows above.
    if (look.isOpen)
        canvas.Rect({-110, -14, 220, 120}).Clip();
    DrawChest(canvas, look.wood, look.metal);
    // Without an emblem the chest stays as DrawChest left it; otherwise the disc covers its
    // middle.
    if (look.emblem.empty())
        return;
    canvas.Oval(0, 24, 40, 40).Fill(look.metal.dark);
    canvas.Oval(0, 23, 37, 37).Fill(Down(-14, 60, {look.metal.light, look.metal.main}));
    canvas.Oval(0, 23, 30, 30).Fill(Paper);
    DrawEmoji(canvas, look.emblem, 0, 23, 49, .1);
}

// ---- Tracks

void Strew(Canvas& canvas, const Box& area, Colour ground, int count, unsigned seed)
{
    Dice dice(seed);
    // Even passes are mixed with Bark and odd ones with White, so half the specks are darker than
    // the ground and half lighter.
    for (int i = 0; i < count; ++i)
        canvas.Oval(dice.Between(area.x, area.Right()), dice.Between(area.y, area.Bottom()), 8, 4)
            .Fill(Mix(ground, i % 2 ? White : Bark, i % 2 ? .45 : .2));
}

struct LaneLook {
    Colour ground, verge, rail;
    double finish; // where the chequered line stands; 0 = none
};

constexpr double LaneWidth = 896, LaneHeight = 236, VergeWidth = 210;

// The rail of the next lane covers the lower edge.
void DrawLane(Canvas& canvas, const LaneLook& look, unsigned seed)
{
    canvas.Cover(Down(0, LaneHeight, {Mix(look.ground, White, .2), Mix(look.ground, Bark, .08)}));
    // The box leaves out the verge and the strip under the upper rail, so no speck is centred
    // there.
    Strew(canvas, {VergeWidth + 10, 44, LaneWidth - VergeWidth - 20, LaneHeight - 62}, look.ground, 22, seed);
    canvas.Rect({0, 0, VergeWidth, LaneHeight}).Fill(Down(0, LaneHeight, {Mix(look.verge, White, .15), look.verge}));
    canvas.Rect({VergeWidth, 0, 8, LaneHeight}).Fill(look.rail.Fade(.9));
    if (look.finish > 0) {
        constexpr double Square = LaneHeight / 10;
        // Two columns of ten squares, each 23.6 wide, filling the lane's height. `i` % 2 is the
        // column and `i` / 2 the row. Adding the row to `i` swaps the colours from one row to the
        // next: squares 0 and 1 are White and Ink, 2 and 3 are Ink and White.
        for (int i = 0; i < 20; ++i)
            canvas.Rect({look.finish + i % 2 * Square, i / 2 * Square, Square, Square})
                .Fill((i + i / 2) % 2 ? Ink : White);
    }
    canvas.Rect({0, 8, LaneWidth, 12}).Fill(Bark.Fade(.14));
    for (int i = 0; i < 9; ++i)
        canvas.Rect({38 + i * 104., -4, 14, 26}, 5).Fill(Mix(look.rail, Bark, .2));
    canvas.Rect({0, 0, LaneWidth, 11}).Fill(look.rail);
}

// A road that widens towards us, with the finish near its end.
constexpr double TrackWidth = 860, TrackHeight = 980, FarHalf = 110, NearHalf = 410;

// Half the road's width at height `y`, growing evenly from 110 at the top to 410 at the bottom;
// halfway down, at 490, it is 260.
double HalfAt(double y)
{
    return FarHalf + (NearHalf - FarHalf) * y / TrackHeight;
}

// `left` and `right` are shares of the half width, with -1 and 1 as the road's edges, so whatever
// is drawn through here narrows with the road. x = 0 must be the middle of the road, which
// DuelTrack sets up.
void DrawStretch(Canvas& canvas, double from, double to, double left, double right, const Paint& paint)
{
    canvas
        .Lines({{left * HalfAt(from), from},
                {right * HalfAt(from), from},
                {right * HalfAt(to), to},
                {left * HalfAt(to), to}})
        .Close()
        .Fill(paint);
}

void DrawRoad(Canvas& canvas, Colour ground, Colour verge, Colour marks)
{
    for (const auto& [wider, colour] : {std::pair(1.05, verge), {1.028, Mix(ground, Bark, .3)}})
        DrawStretch(canvas, 0, TrackHeight, -wider, wider, colour);
    DrawStretch(canvas, 0, TrackHeight, -1, 1, Down(0, TrackHeight, {Mix(ground, White, .3), Mix(ground, Bark, .06)}));
    Dice dice(1);
    for (int i = 0; i < 70; ++i) {
        // One roll gives both the place and the size of a speck: 4 by 2 at the far end, 12 by 5.5
        // at the near one.
        const double depth = dice.Between(0, 1), y = depth * TrackHeight;
        canvas.Oval(dice.Between(-.94, .94) * HalfAt(y), y, 4 + 8 * depth, 2 + 3.5 * depth)
            .Fill(Mix(ground, i % 2 ? White : Bark, i % 2 ? .5 : .16));
    }
    for (int i = 0; i < 8; ++i) {
        // The power above 1 makes the dashes longer and wider apart towards us. The first starts
        // at 14, and the last ends near 752, before the finish at 830.
        const auto at = [](double step) { return 14 + std::pow(step / 8, 1.4) * 800; };
        DrawStretch(canvas, at(i), at(i + .55), -.025, .025, marks.Fade(.95));
    }
    for (int i = 0; i < 28; ++i) {
        const int column = i % 14, line = i / 14;
        const double y = TrackHeight - 150 + line * 40;
        // 14 columns in two lines. Each square is 40.5 high though the lines are 40 apart, and the
        // overlap keeps a seam from showing between them.
        DrawStretch(canvas, y, y + 40.5, column / 7. - 1, (column + 1) / 7. - 1, (column + line) % 2 ? Ink : White);
    }
}

// ---- Decorations

void DrawStand(Canvas& canvas)
{
    canvas.Shadow({8, 10, 204, 160}, 14, CardShade);
    canvas.Rect({8, 10, 204, 160}, 14).Fill(Down(10, 170, {Paper, Biscuit}));
    canvas.Rect({0, 0, 220, 26}, 10).Fill(Wood.dark);
    canvas.Rect({0, 0, 220, 22}, 10).Fill(Down(0, 24, {Wood.light, Wood.main}));
}

void DrawVersus(Canvas& canvas)
{
    Inside middle(canvas, 100, 100);
    // Builds the star anew for each use, as the stroke and the fill each need a path. The fill
    // comes second and hides the inner half of the stroke, leaving a rim 7 wide.
    const auto burst = [&]() -> Canvas& { return canvas.Star(0, 0, 94, 12, .8); };
    burst().Stroke(White, 14);
    burst().Fill(Down(-94, 94, {Honey.light, Honey.main}));
    Write(canvas, "VS", 0, 0, 76, Ink, Align::Middle);
}

// Its shaded foot tells it from the paper of a window, too.
void DrawPuffCloud(Canvas& canvas)
{
    constexpr Colour Shade = Rgb(0xA9CFE6);
    constexpr std::tuple<double, double, double> Puffs[] = {{44, 66, 36}, {100, 42, 38}, {164, 40, 36}, {226, 64, 38},
                                                            {90, 76, 30}, {142, 80, 28}, {190, 76, 30}};
    // The ovals gather in one path that is filled once, so the gradient runs over the whole cloud
    // and not over each puff. The first pass is 3 wider all round and remains as the outline.
    const auto draw = [&](double wider, const Paint& paint) {
        for (const auto& [x, y, radius] : Puffs)
            canvas.Oval(x, y, radius + wider, radius * .9 + wider);
        canvas.Fill(paint);
    };
    draw(3, Shade);
    draw(0, Down(20, 108, {White, White, Mix(Shade, White, .5)}));
}

constexpr Drawing Drawings[] = {
    {"stand", 220, 170, {8, 2, 8, 14}, DrawStand},
    {"versus", 200, 200, {4, 4, 4, 4}, DrawVersus},
    {"cloud", 276, 110, {}, DrawPuffCloud},
};

} // namespace

// A chest in the colours of its place, or open; an emblem may stand in for the lock.
Pictures PrizeChest(const Row& row)
{
    const size_t place = ReadPlace(row);
    // The place picks the metal, and also the wood unless the row names its own tone.
    const ChestLook look{row.Family("tone", Woods[place]), Metals[place], row.Text("emblem"), row.Flag("open")};
    return {StandingPicture(row.Name(), {-106, -112, 212, 208}, 1,
                            [look](Canvas& canvas) { DrawPrizeChest(canvas, look); })};
}

Pictures Medal(const Row& row)
{
    const size_t place = ReadPlace(row);
    const Tone ribbon = row.Family("tone", Berry), metal = Metals[place];
    const bool isPlain = row.Flag("plain"); // without its number
    return {StandingPicture(row.Name(), {-44, -44, 88, 106}, 1, [=](Canvas& canvas) {
        for (const int side : {-1, 1}) {
            Inside half(canvas);
            // The ribbon is described for the right side, and a scale of -1 mirrors it. The block
            // of each pass undoes that, so the medal and its number are not drawn mirrored.
            canvas.Scale(side, 1);
            canvas.Lines({{2, 0}, {28, 0}, {38, 53}, {22, 46}, {12, 58}}).Fill(side < 0 ? ribbon.main : ribbon.light);
        }
        canvas.Oval(0, 2, 43, 42).Fill(metal.dark);
        canvas.Oval(0, 0, 40, 40).Fill(Down(-41, 41, {metal.light, metal.main}));
        canvas.Oval(0, 0, 32, 32).Stroke(White.Fade(.6), 3);
        if (!isPlain)
            Write(canvas, std::to_string(place + 1), 0, 0, 46, Ink, Align::Middle);
    })};
}

// One lane of a race to the right.
Pictures RaceLane(const Row& row)
{
    const LaneLook look{row.Tint("ground", Rgb(0xEACB8F)), row.Tint("verge", Rgb(0x93C86F)), row.Tint("rail", White),
                        row.Number("finish", 0)};
    // The specks depend on the lane's name, so renaming a lane strews them anew.
    const unsigned seed = SeedOf(row.Name());
    return {{.name = row.Name(), .width = LaneWidth, .height = LaneHeight, .draw = [=](Canvas& canvas) {
                 DrawLane(canvas, look, seed);
             }}};
}

Pictures DuelTrack(const Row& row)
{
    const Colour ground = row.Tint("ground", Rgb(0xEACB8F)), verge = row.Tint("verge", Rgb(0x86B95F));
    const Colour marks = row.Tint("marks", White);
    return {{.name = row.Name(), .width = TrackWidth, .height = TrackHeight, .draw = [=](Canvas& canvas) {
                 Inside middle(canvas, TrackWidth / 2);
                 DrawRoad(canvas, ground, verge, marks);
             }}};
}

// The bar beside a ladder of prizes: its trough and its fill, in three kinds of pieces.
Pictures LadderBar(const Row& row)
{
    constexpr double Width = 34, Height = 132;
    const Tone tone = row.Family("tone", Honey);
    Pictures pictures;
    // Six pictures: trough and fill, each as top, center and bottom.
    for (const bool isFull : {false, true}) {
        for (const std::string position : {"top", "center", "bottom"}) {
            // The bar runs 60 past the picture wherever another piece joins on, so its round end
            // falls outside. The top piece spans 0 to 192, the center -60 to 192 and the bottom
            // -60 to 132, in a picture 132 high.
            const Box bar{0, position == "top" ? 0. : -60., Width, Height + (position == "center" ? 120 : 60)};
            pictures.push_back(
                {.name = (isFull ? "rewards_prigressbar_" : "rewards_prigressbar_bg_") + position + "_" + row.Name(),
                 .width = Width,
                 .height = Height,
                 .draw = [=](Canvas& canvas) {
                     if (isFull) {
                         canvas.Rect(bar.Inset(6), Width).Fill(tone.main);
                         canvas.Rect(bar.Inset(10, 12, 17, 12), Width).Fill(White.Fade(.35));
                     } else {
                         canvas.Rect(bar, Width).Fill(Bark);
                         canvas.Rect(bar.Inset(3), Width).Fill(Rgb(0x8F6244));
                     }
                 }});
        }
    }
    return pictures;
}

Pictures RacePart(const Row& row)
{
    // The frame is made by a function of its own and is not in the table, so it has to be caught
    // before the lookup.
    if (row.Value() == "frame")
        return {ViewFrame(row.Name(), 120, 50, Mix(Paper, Linen, .1), Mix(Paper, Linen, .8))};
    return PickDrawing(row, Drawings);
}

} // namespace fernhill::art
