/*
 * Paints the scenery behind little games, and a few loose props that a row can pick by name. A
 * scene's row is first read completely into plain values; the picture keeps copies of them and
 * paints later, from back to front: sky, clouds, hills, ground, pattern, things and a final
 * darkening. Land ties the ground together: it hands horizon, colours and seed to the chosen
 * pattern, and most patterns scatter their marks through its Strew, which also takes care of the
 * repeat at the sides.
 */
#include "art/Dice.h"
#include "art/Kinds.h"
#include "art/town/Scenery.h"

#include <algorithm>
#include <cmath>

namespace fernhill::art {
namespace {

// The units of a whole scene, before it is scaled down. Pitch, court and furrows write positions
// out as numbers, such as the middle at 540, and would not follow a change made here.
constexpr double Width = 1080, Height = 2400;

// The horizon has to stay above the lower edge, so below 2400 in number: Strew divides by the
// distance between them.
struct Land {
    Colour top, bottom;
    double horizon;
    unsigned seed;

    // Share 0 is the horizon and 1 the lower edge: with a horizon of 700, .03 gives 700 + 1700 *
    // .03 = 751.
    double Depth(double share) const { return horizon + (Height - horizon) * share; }

    // Calls `drawOne` three times per mark, with the origin already moved there. It receives only
    // the mark's index and should choose its look from that alone: if it rolled dice of its own,
    // the copies would differ and the seam would show.
    template <class DrawOne>
    void Strew(Canvas& canvas, int count, double from, DrawOne&& drawOne) const
    {
        // Starts afresh on each call, so two calls with the same seed, count and range put their
        // marks on the same spots.
        Dice dice(seed);
        for (int i = 0; i < count; ++i) {
            const double x = dice.Between(0, Width), y = dice.Between(from, Height);
            // A mark at x 1070 is also drawn at -10 and 2150; the one at -10 supplies the part
            // that was cut off at the right edge.
            for (const double copy : {x - Width, x, x + Width}) { // the scene repeats to the sides
                // Marks grow towards the viewer, from .6 at the horizon to 1.1 at the lower edge;
                // halfway down it is .85.
                Inside here(canvas, copy, y, .6 + .5 * (y - horizon) / (Height - horizon));
                drawOne(i);
            }
        }
    }
};

void DrawGrassTufts(Canvas& canvas, const Land& ground)
{
    ground.Strew(canvas, 90, ground.Depth(.03), [&](int i) {
        // Flowers take 13 of the 90 places. Multiples of 7 are odd and even in turn, so the two
        // colours alternate.
        if (i % 7 == 0)
            return DrawFlower(canvas, 0, 0, 7, i % 2 ? White : Rgb(0xFBC7D3));
        // Three blades fan out from nearly one foot, the middle one 7 higher than the others, and
        // share a single stroke.
        for (const int side : {-1, 0, 1})
            canvas.Move(side * 6, 12).Line(side * 15, -14 + std::abs(side) * 7);
        canvas.Stroke(Mix(ground.bottom, GroundShade, .28), 6);
    });
}

void DrawFallenLeaves(Canvas& canvas, const Land& ground)
{
    DrawGrassTufts(canvas, ground);
    constexpr Colour Colours[] = {Rgb(0xE9A24C), Rgb(0xD9823C), Rgb(0xF3C766)};
    // The seed is one higher than that of the tufts, so the leaves do not simply land on the first
    // 46 of them.
    Land{ground.top, ground.bottom, ground.horizon, ground.seed + 1}.Strew(canvas, 46, ground.Depth(.02), [&](int i) {
        canvas.Turn(i * 1.3);
        canvas.Move(-20, 0).Curve(-8, -15, 10, -14, 21, 0).Curve(10, 14, -8, 15, -20, 0).Fill(Colours[i % 3]);
        canvas.Move(-25, 0).Line(12, 0).Stroke(Rgb(0x9A5226), 3);
    });
}

// Stripes that grow towards the viewer, and the lines of a pitch.
void DrawMownStripes(Canvas& canvas, const Land& ground)
{
    double height = 44;
    int stripe = 0;
    // Heights go 44, 53.7, 65.5 and so on, and stay at 170 from the eighth stripe. `y` must
    // advance before `height` grows, or gaps would open between stripes. The extra unit of height
    // covers the seams at fractional positions.
    for (double y = ground.horizon; y < Height; y += height, height = std::min(height * 1.22, 170.), ++stripe)
        canvas.Rect({0, y, Width, height + 1}).Fill(stripe % 2 ? ground.bottom : ground.top);
    // These lines stand at fixed heights and do not follow the horizon, which therefore belongs
    // above 884.
    canvas.Move(0, 884).Line(Width, 884).Move(200, 884).Line(120, 1062).Line(960, 1062).Line(880, 884);
    canvas.Stroke(White.Fade(.85), 7);
}

void DrawCourt(Canvas& canvas, const Land& ground)
{
    Dice dice(ground.seed);
    for (int i = 0; i < 500; ++i) // the grain of the asphalt
        canvas.Oval(dice.Between(0, Width), dice.Between(ground.horizon, Height), 3, 2).Fill(White.Fade(.16));
    const Colour lane = Rgb(0xE08A5A);
    canvas.Lines({{350, 884}, {730, 884}, {830, 1112}, {250, 1112}})
        .Close()
        .Fill(Down(884, 1112, {lane, Mix(lane, Bark, .12)}));
    // The lane's path is laid again because filling used it up. It shares one stroke with the line
    // across, so their translucent paint does not add up where they meet.
    canvas.Lines({{350, 884}, {730, 884}, {830, 1112}, {250, 1112}}).Close();
    canvas.Move(0, 884).Line(Width, 884).Stroke(White.Fade(.9), 8);
    canvas.Oval(540, 1112, 200, 60).Stroke(White.Fade(.9), 8);
}

void DrawReeds(Canvas& canvas)
{
    struct Stalk {
        double x, height, lean;
    };
    for (const auto& [x, height, lean] : {Stalk{-22, 84, -22}, {-8, 128, -8}, {8, 104, 12}, {22, 70, 28}}) {
        // Both control points stand straight above the foot, so the stalk rises upright and bends
        // by `lean` only towards its tip.
        canvas.Move(x, 0).Curve(x, -height * .5, x, -height * .7, x + lean, -height).Stroke(Rgb(0x3F8A4A), 7);
        // Only the stalks of 128 and 104 carry a head, tilted the way they lean.
        if (height > 100)
            canvas.Oval(x + lean, -height, 8, 21, lean / 50).Fill(Rgb(0x7E4E30));
    }
}

// A lake from its far shore on, with reeds and lily pads where the board leaves room.
void DrawWaves(Canvas& canvas, const Land& ground)
{
    // Reaches 8 above the horizon, which works because LittleScene clips the ground only from 12
    // above it.
    canvas.Rect({0, ground.horizon - 8, Width, 10}).Fill(Rgb(0xF1DDA6));
    ground.Strew(canvas, 96, ground.Depth(.02),
                 [&](int) { canvas.Move(-25, 0).Curve(-9, 10, 9, 10, 25, 0).Stroke(White.Fade(.42), 5); });
    // These are not copied to the sides, so they must lie wholly within the scene: the pad at 1030
    // with radius 46 ends at 1076.
    for (const auto& [x, y, radius] : {std::tuple(52, 1320, 44),
                                       {1030, 1560, 46},
                                       {44, 1790, 36},
                                       {1010, 1010, 40},
                                       {780, 2200, 44},
                                       {372, 2150, 30}}) {
        Inside pad(canvas, x, y);
        canvas.Scale(1, .6);
        // The dark pad lies 7 lower and shows as an edge. Its arc stops .45 short of a full turn
        // and the path begins in the middle, which leaves the notch.
        for (const auto& [colour, lower] : {std::pair(Rgb(0x2F7A62), 7.), {Rgb(0x6DBB68), 0.}})
            canvas.Move(0, lower).Arc(0, lower, radius, .9, .45 + 2 * Pi).Fill(colour);
    }
    for (const auto& [x, y] : {std::pair(50, 1130), {1030, 1270}, {56, 2110}, {1024, 2080}}) {
        Inside reeds(canvas, x, y);
        DrawReeds(canvas);
    }
}

void DrawSand(Canvas& canvas, const Land& ground)
{
    ground.Strew(canvas, 90, ground.Depth(.04), [&](int i) {
        // Multiples of 9 must be tested before those of 3, which include them. Of 90 marks, 10
        // become stars, 20 pebbles and 60 ripples.
        if (i % 9 == 0) {
            canvas.Star(0, 0, 17, 5, .45).Fill(Rgb(0xE98A62));
        } else if (i % 3 == 0) {
            canvas.Oval(0, 0, 7, 5).Fill(Mix(ground.bottom, Bark, .3));
        } else {
            canvas.Move(-34, 0).Curve(-12, -9, 12, 9, 34, 0).Stroke(Mix(ground.bottom, Bark, .16), 5);
        }
    });
}

void DrawSnowdrifts(Canvas& canvas, const Land& ground)
{
    ground.Strew(canvas, 60, ground.Depth(.03), [&](int i) {
        if (i % 4 == 0)
            return canvas.Star(0, 0, 12, 6, .35).Fill(White);
        canvas.Move(-50, 0).Curve(-20, -14, 20, -14, 50, 0).Stroke(Rgb(0xB4CCE2).Fade(.6), 7);
    });
}

void DrawStones(Canvas& canvas, const Land& ground)
{
    ground.Strew(canvas, 60, ground.Depth(.03), [&](int i) {
        // Five sizes from 10 to 34. The shade below goes by odd and even, so both shades occur in
        // all sizes.
        const double size = 10 + i % 5 * 6;
        canvas.Oval(3, size * .5, size * 1.3, size * .4).Fill(Night.Fade(.2));
        canvas
            .Lines(
                {{-size * 1.2, size * .5}, {-size * .7, -size * .5}, {size * .3, -size * .7}, {size * 1.2, size * .4}})
            .Close()
            .Fill(Mix(ground.top, i % 2 ? White : Night, .2));
    });
}

// Ploughed rows that run towards the viewer, green with what grows there.
void DrawFurrows(Canvas& canvas, const Land& ground)
{
    for (int row = -12; row <= 12; ++row) {
        // Rows are 45 apart at the horizon and 180 at the lower edge. The outer ones end far
        // outside, row 12 at 2700, but their upper parts are needed to fill the corners below the
        // horizon.
        const double top = 540 + row * 45, bottom = 540 + row * 180;
        canvas
            .Lines({{top - 9, ground.horizon}, {top + 9, ground.horizon}, {bottom + 40, Height}, {bottom - 40, Height}})
            .Close()
            .Fill(Mix(ground.bottom, Rgb(0x4E8A3E), .26));
    }
    DrawGrassTufts(canvas, ground);
}

struct Pattern {
    std::string_view name;
    void (*draw)(Canvas&, const Land&);
};
// LittleScene falls back to "grass" when a row names no pattern, so that entry has to stay.
constexpr Pattern Patterns[] = {{"grass", DrawGrassTufts}, {"leaves", DrawFallenLeaves}, {"pitch", DrawMownStripes},
                                {"court", DrawCourt},      {"water", DrawWaves},         {"sand", DrawSand},
                                {"snow", DrawSnowdrifts},  {"stones", DrawStones},       {"furrows", DrawFurrows}};

// ---- What moves in a scene

void DrawRod(Canvas& canvas) // held at its lower left end
{
    canvas.Move(8, 176).Curve(100, 60, 220, -10, 330, 20).StrokeTwice(Bark, 9, Wood.dark, 4);
    canvas.Oval(48, 134, 13, 13).Fill(Stone.dark);
    canvas.Oval(48, 134, 6, 6).Fill(Stone.light);
    canvas.Oval(20, 164, 19, 19).Fill(Rgb(0xEDB88A));
}

void DrawRings(Canvas& canvas)
{
    // The widest ring spans 5 to 285 of the picture's 290, leaving room for half its stroke.
    for (const auto& [radius, strength] : {std::pair(60., .9), {100., .55}, {140., .3}})
        canvas.Oval(145, 32, radius, radius * .2).Stroke(White.Fade(strength), 5);
}

void DrawSpoilHeap(Canvas& canvas)
{
    canvas.Oval(145, 86, 140, 14).Fill(Night.Fade(.22));
    canvas.Move(4, 88).Curve(50, 60, 90, 20, 145, 18).Curve(200, 20, 240, 60, 286, 88).Close();
    canvas.Fill(Down(18, 88, {Rgb(0xA08F7C), Rgb(0x6F6152)}));
    Dice dice(9);
    for (int i = 0; i < 16; ++i) {
        // Limits the height of a stone by its distance from the middle, so that the stones follow
        // the mound: up to 56 above the foot at x 145, but only about 13 at x 30.
        const double x = dice.Between(30, 260), y = 84 - dice.Between(0, 56) * (1 - std::abs(x - 145) / 150);
        const double size = dice.Between(7, 15);
        canvas
            .Lines({{x - size, y + size * .6},
                    {x - size * .4, y - size * .6},
                    {x + size * .6, y - size * .5},
                    {x + size, y + size * .6}})
            .Close()
            .Fill(Mix(Rgb(0xB9AFA4), Night, dice.Between(0, .3)));
    }
}

const Drawing Props[] = {{"rod", 340, 190, {2, 2, 2, 2}, DrawRod},
                         {"rings", 290, 64, {2, 2, 2, 2}, DrawRings},
                         {"spoil heap", 290, 100, {2, 2, 2, 2}, DrawSpoilHeap}};

// `y` is the line the hills swing around, `rise` how far they go above and below it, and `phase`
// shifts the wave, in radians.
struct Hills {
    Colour top, bottom;
    double y, rise, phase;
};

} // namespace

Pictures SceneProp(const Row& row)
{
    return PickDrawing(row, Props);
}

// What lies behind a little game's board, drawn at half its size: sky, hills, and a ground from `horizon` down with a
// pattern. It repeats to the sides; things that reach over an edge go on at the other one. Clouds are x, y and scale.
Pictures LittleScene(const Row& row)
{
    constexpr double Scale = .5;
    const std::vector<Colour> sky = row.Tints("sky", 2, 2), grounds = row.Tints("ground", 2, 2);
    // The seed comes from the length of the name, so renaming a scene can rearrange its marks, and
    // names of equal length share one seed.
    const Land ground{grounds[0], grounds[1], row.Number("horizon", 700), unsigned(row.Name().size()) + 3};
    const Pattern& pattern = PickOne(row, Patterns, row.Text("pattern", "grass"));

    std::vector<Hills> hills;
    for (const Row& entry : row.List("hills")) {
        const std::vector<Colour> colours = entry.Tints("colours", 2, 2);
        hills.push_back(
            {colours[0], colours[1], entry.Number("y", 690), entry.Number("rise", 24), entry.Number("phase", 0)});
        entry.Done();
    }
    const std::vector<double> clouds = row.Numbers("clouds");
    const std::vector<Draw> things = ReadThings(row, "things");

    // Captures by value, as the drawing may run after this function's locals are gone.
    return {{.name = row.Name(), .width = Width * Scale, .height = Height * Scale, .draw = [=](Canvas& canvas) {
                 canvas.Scale(Scale, Scale);
                 canvas.Cover(Down(0, ground.horizon, {sky[0], sky[1]}));
                 // Takes whole triples only; one or two numbers left over are ignored. Adding to
                 // `i` instead of subtracting from the size keeps an empty list from wrapping
                 // around.
                 for (size_t i = 0; i + 2 < clouds.size(); i += 3)
                     DrawCloud(canvas, clouds[i], clouds[i + 1], clouds[i + 2], .9);
                 for (const Hills& range : hills) {
                     canvas.Move(-12, Height);
                     // Exactly one wave fits into the width, so the height at 0 equals that at
                     // 1080 and the hills join when the scene repeats. At phase 0 the crest is at
                     // x 270, with the default values at 690 - 24 = 666.
                     for (double x = -12; x <= Width + 12; x += 12)
                         canvas.Line(x, range.y - range.rise * std::sin(2 * Pi * x / Width + range.phase));
                     canvas.Line(Width + 12, Height).Close();
                     canvas.Fill(Down(range.y - range.rise, range.y + 420, {range.top, range.bottom}));
                 }
                 {
                     Inside land(canvas);
                     // Keeps patterns off the hills, apart from a strip of 12 that the shore of
                     // DrawWaves uses.
                     canvas.Rect({0, ground.horizon - 12, Width, Height}).Clip();
                     canvas.Rect({0, ground.horizon, Width, Height})
                         .Fill(Down(ground.horizon, Height, {ground.top, ground.bottom}));
                     pattern.draw(canvas, ground);
                 }
                 // Each copy over the one to its left, so that both sides of an edge show the same.
                 for (const double copy : {-Width, 0., Width}) {
                     // Outside the ground's clip, so things may rise above the horizon.
                     Inside here(canvas, copy);
                     for (const Draw& draw : things)
                         draw(canvas);
                 }
                 const Colour ends = Mix(ground.bottom, Night, .6);
                 // Nothing changes down to .72 of the height, y 1728; from there the dark grows to
                 // .35. The clear stops use the same colour, so only the opacity varies. It comes
                 // last and shades the things as well.
                 canvas.Cover(Down(0, Height, {{0, ends.Fade(0)}, {.72, ends.Fade(0)}, {1, ends.Fade(.35)}}));
             }}};
}

} // namespace fernhill::art
