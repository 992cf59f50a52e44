/*
 * Builds the pictures of a game board: cells, crates, webs, bubbles, the tray and cloth, and the
 * stall's awning and counter. Fixed drawings stand in one table that BoardPart hands to
 * PickDrawing, while Cell, Cushion, Tray and Cloth read their settings from the row first and
 * return draw functions that work on copies of them. Cell and Tray both paint through DrawCell, so
 * a lone cell and the tray's cells match. The wood grain of lids and tray comes from Dice with
 * fixed seeds, so the order of the rolls is part of the picture.
 */
#include "art/Dice.h"
#include "art/Emoji.h"
#include "art/Kinds.h"
#include "art/features/Cells.h"

#include <cmath>

namespace fernhill::art {
namespace {

void DrawCell(Canvas& canvas, Colour top, Colour bottom)
{
    // The full square goes first; whatever CellFace leaves uncovered remains as the brown edge.
    canvas.Rect({0, 0, CellSize, CellSize}, 24).Fill(Rgb(0x9A683F));
    canvas.Rect(CellFace, 23).Fill(Down(0, CellSize, {top, bottom}));
}

// Below a producer that rests.
void DrawRestingCell(Canvas& canvas)
{
    canvas.Rect(CellFace, 23).Fill(Rgb(0xCFC4B2));
}

// Calm, and each with other boards and another grain.
void DrawCrateLid(Canvas& canvas, int lid)
{
    constexpr double S = CellSize;
    // The seed depends on the lid alone, so a lid looks the same each time it is drawn. Adding,
    // removing or moving a roll changes every roll after it.
    Dice dice(lid + 11);
    const Colour wood = Mix(Rgb(0xDDB98C), Rgb(0xD2A878), dice.Between(0, 1)), edge = Mix(wood, Bark, .35);
    canvas.Rect({3, 4, S - 6, S - 6}, 18).Fill(edge);
    const Box face{5, 5, S - 10, S - 11};
    canvas.Rect(face, 16).Fill(Down(5, S, {Mix(wood, White, .12), wood}));
    // Stays in force to the end of the function. The seams and grain below run on to the cell's
    // sides and are cut off here.
    canvas.Rect(face, 16).Clip();
    // Even lids get two boards, odd ones three.
    const int boards = 2 + lid % 2;
    for (int board = 0; board < boards; ++board) {
        // `face.height` is multiplied first, which keeps the sum in floating point; `board /
        // boards` on its own would be an integer division and give 0.
        const double top = face.y + face.height * board / boards, high = face.height / boards;
        if (board > 0)
            canvas.Rect({face.x, top - 1.5, face.width, 3}).Fill(edge.Fade(.45));
        // Keeps the grain in the middle third or so of its board, and the knot 30 units from
        // either side.
        const double y = top + high * dice.Between(.35, .65), knot = dice.Between(30, S - 30);
        // The line runs level, rises 9 units over the knot and drops back in the next statement,
        // which strokes both halves as one path.
        canvas.Move(0, y).Curve(knot - 20, y, knot - 14, y - 9, knot, y - 9);
        canvas.Curve(knot + 14, y - 9, knot + 20, y, S, y).Stroke(edge.Fade(.28), 2.5);
        canvas.Oval(knot, y, 7, 3.5).Fill(edge.Fade(.28));
    }
}

void DrawCrate(Canvas& canvas)
{
    constexpr double S = CellSize;
    const Paint frame = Down(0, S, {Rgb(0xEBBE85), Rgb(0xD39A5E)});
    canvas.Shadow({5, 5, S - 10, S - 10}, 18, {5, 10, .35});
    canvas.Rect({3, 4, S - 6, S - 6}, 18).Fill(Bark);
    // Planks are 25 high at steps of 28, so 3 units of bark show between them; plank 2 covers 65
    // to 90.
    for (int plank = 0; plank < 4; ++plank)
        canvas.Rect({9, 9. + plank * 28, S - 18, 25}, 5)
            .Fill(Down(10 + plank * 28, 36 + plank * 28, {Rgb(0xD8A268), Rgb(0xC68C53)}));
    canvas.Rect({14, 13, S - 28, S - 28}, 10).Stroke(frame, 19);
    {
        // The clip must not outlast this block, or it would cut the nails below and the padlock
        // that DrawLevelCrate adds.
        Inside brace(canvas);
        // The frame's stroke of 19 around x = 14 reaches in to 23.5. Clipping at 23 lets the brace
        // overlap it by half a unit, so no gap shows.
        canvas.Rect({23, 22, S - 46, S - 46}, 5).Clip();
        // A dark, wider line first, then the light one 4 units higher, which leaves a shadow along
        // the lower side.
        canvas.Move(14, S - 16).Line(S - 14, 14).Stroke(Wood.dark.Fade(.55), 19);
        canvas.Move(14, S - 20).Line(S - 14, 10).Stroke(frame, 15);
    }
    // The corners of the frame's centre line: 13 + S - 28 is S - 15.
    for (const double x : {14., S - 14})
        for (const double y : {13., S - 15})
            canvas.Oval(x, y, 3.4, 3.4).Fill(Bark.Fade(.8));
}

// Dust over the whole cell and a web in its top right corner; the item below stays readable.
void DrawWeb(Canvas& canvas)
{
    canvas.Rect(CellFace, 23).Clip();
    canvas.Cover(Rgb(0xA79C8A).Fade(.36));

    constexpr int Threads = 5;
    // The threads start one unit past the cell's right side. The outer two run along the edges and
    // are the longest.
    constexpr double Lengths[Threads] = {128, 92, 84, 92, 128}, X = CellSize + 1;
    // Angles in radians with y pointing down: thread 0 hangs straight down at half of Pi, thread 4
    // points left at Pi, thread 2 lies on the diagonal. Fractions are allowed, and the sag below
    // uses them.
    const auto angle = [](double thread) { return Pi * (.5 + thread * .125); };
    struct Line {
        Colour colour;
        double width, y;
    };
    // Two passes: a wide dark web, then a white one 2.5 units higher, so the white stays visible
    // on pale items.
    for (const auto& [colour, width, y] : {Line{Rgb(0x6B5644).Fade(.35), 3.4, 5.5}, {White, 2.8, 3}}) {
        const auto at = [&](double radius, double thread) {
            return Point{X + radius * std::cos(angle(thread)), y + radius * std::sin(angle(thread))};
        };
        for (int thread = 0; thread < Threads; ++thread) {
            const Point end = at(Lengths[thread], thread);
            canvas.Move(X, y).Line(end.x, end.y);
        }
        // The largest ring, 73, is below the shortest thread, 84, so every ring ends on a thread.
        for (const double radius : {26., 49., 73.})
            for (int thread = 0; thread + 1 < Threads; ++thread) {
                // The sag point lies halfway between two threads at 82% of the radius, for ring 49
                // at about 40. Used for both control points, it bends the string towards the
                // corner.
                const Point from = at(radius, thread), sag = at(radius * .82, thread + .5), to = at(radius, thread + 1);
                canvas.Move(from.x, from.y).Curve(sag.x, sag.y, sag.x, sag.y, to.x, to.y);
            }
        // All threads and rings are one path with a single stroke, so the translucent colour
        // doesn't darken where they cross.
        canvas.Stroke(colour, width);
    }
}

// Of the stall where the neighbours order: striped cloth with a scalloped edge.
void DrawAwning(Canvas& canvas)
{
    constexpr int Stripes = 18;
    // 18 stripes of 60 make the 1080 that the table below gives as the width.
    constexpr double Stripe = 60, Height = 50, Scallop = 24;
    // Leaves the stripe as the canvas's current path and returns the canvas, so the caller must
    // fill it before asking for the next. `down` lowers the hem but not the top. The curve reaches
    // three quarters of the way to its control points: 50 + .75 * 31.2 is about 73, and 78 with
    // the shade, inside the height of 84.
    const auto shape = [&](int stripe, double down) -> Canvas& {
        const double x = stripe * Stripe;
        return canvas.Move(x, 0)
            .Line(x + Stripe, 0)
            .Line(x + Stripe, Height + down)
            .Curve(x + Stripe, Height + Scallop * 1.3 + down, x, Height + Scallop * 1.3 + down, x, Height + down)
            .Line(x, 0);
    };
    for (int i = 0; i < Stripes; ++i)
        shape(i, 5).Fill(WarmShade.Fade(.16));
    for (int i = 0; i < Stripes; ++i)
        shape(i, 0).Fill(i % 2 ? Down(0, 74, {Paper, Linen}) : Down(0, 74, {Rgb(0x86B96A), Rgb(0x6FA557)}));
    canvas.Rect({0, 0, Stripes * Stripe, 8}).Fill(Down(0, 8, {WarmShade.Fade(.22), WarmShade.Fade(0)}));
}

void DrawCounter(Canvas& canvas)
{
    constexpr double Width = 1080, Plank = 135;
    // Six units taller than the wooden front, so a strip of shade shows beneath it.
    canvas.Rect({0, 14, Width, 44}).Fill(WarmShade.Fade(.18));
    canvas.Rect({0, 14, Width, 38}).Fill(Down(14, 52, {Wood.main, Rgb(0xB97F4C)}));
    // Starts at the first joint and stops before the right end: seven joints for eight planks.
    // Their tops are hidden by the slab drawn last.
    for (double x = Plank; x < Width; x += Plank)
        canvas.Rect({x - 1.5, 20, 3, 32}).Fill(Wood.dark.Fade(.6));
    canvas.Rect({0, 0, Width, 21}).Fill(Wood.dark);
    canvas.Rect({0, 0, Width, 17}).Fill(Down(0, 17, {Rgb(0xF0C890), Wood.light}));
}

void DrawBubble(Canvas& canvas)
{
    constexpr double R = 60;
    // Moves the origin to the centre of the 122 wide picture for all that follows.
    canvas.Translate(R + 1, R + 1);
    canvas.Oval(0, 0, R, R)
        .Fill(Glow(-8, -10, R * 1.2,
                   {{0, White.Fade(.04)},
                    {.6, Rgb(0xA8DDF6).Fade(.2)},
                    {.82, Rgb(0x8FC8F8).Fade(.5)},
                    {1, Rgb(0xC79CEE).Fade(.8)}}));
    const auto drawSheen = [&](double from, double to, double radius, Colour colour, double width) {
        // Angles are radians with y pointing down, so negative ones lie in the upper half: the
        // pink and yellow arcs shine top right, the green one lower left.
        canvas.Arc(0, 0, radius, from, to).Stroke(colour, width);
    };
    drawSheen(-1.1, .2, 51, Rgb(0xFFB4DC).Fade(.75), 7);
    drawSheen(-.85, -.1, 43, Rgb(0xFFF0A0).Fade(.6), 5);
    drawSheen(2.5, 3.2, 51, Rgb(0x9BF0DC).Fade(.7), 6);
    // This ring covers radii 58 to 60 and the white one 54.75 to 58.25, so they meet without a
    // gap.
    canvas.Oval(0, 0, R - 1, R - 1).Stroke(Rgb(0x6FAEDE), 2);
    canvas.Oval(0, 0, R - 3.5, R - 3.5).Stroke(White.Fade(.95), 3.5);
    canvas.Oval(-28, -31, 17, 9, -.78).Oval(-45, -9, 5, 5).Fill(White.Fade(.95));
}

// Four corners a little outside the chosen cell.
void DrawSelection(Canvas& canvas)
{
    // The margin of 12 in the table depends on this: 3 outside the cell plus half the widest
    // stroke, 8.5, makes 11.5.
    constexpr double Half = CellSize / 2 + 3, Radius = 24, Arm = 16;
    struct Line {
        Colour colour;
        double width;
    };
    // The width is the outer loop, so each colour goes round all corners before the next, narrower
    // one is laid over it.
    for (const Line& line : {Line{Bark, 17}, {Honey.main, 11}, {Rgb(0xFFF3C4), 3.5}})
        for (int corner = 0; corner < 4; ++corner) {
            // Only the top left corner is described; quarter turns about the cell's centre give
            // the others, so corner 2 is the bottom right.
            Inside here(canvas, CellSize / 2, CellSize / 2, 1, corner * Pi / 2);
            canvas.Move(-Half, -Half + Radius + Arm).Line(-Half, -Half + Radius);
            canvas.Arc(-Half + Radius, -Half + Radius, Radius, Pi, 1.5 * Pi).Line(-Half + Radius + Arm, -Half);
            canvas.Stroke(line.colour, line.width);
        }
}

// Opened by the player's level, which the game writes onto the padlock.
void DrawLevelCrate(Canvas& canvas)
{
    DrawCrate(canvas);
    constexpr Box Body{27, 48, 76, 60};
    // The shackle's ends reach down to 52, below the body's top at 48, and the body painted
    // afterwards covers them.
    canvas.Move(45, 52).Arc(65, 42, 20, Pi, 2 * Pi).Line(85, 52).StrokeTwice(Bark, 14, Stone.light, 8);
    canvas.Shadow(Body, 18, {4, 8, .45});
    canvas.Rect(Body, 18).Fill(Down(Body.y, Body.Bottom(), {Honey.light, Honey.main}));
    canvas.Rect(Body.Inset(5), 13).Fill(Down(Body.y, Body.Bottom(), {Fern.light, Fern.main}));
}

// The face of the waiting time, and the hand's disc that the game fills by angle.
void DrawDial(Canvas& canvas)
{
    canvas.Shadow({1, 1, 52, 52}, 26, {3, 8, .35});
    canvas.Oval(27, 27, 27, 27).Fill(White);
    canvas.Oval(27, 27, 22, 22).Fill(Mist);
}

void DrawDialHand(Canvas& canvas)
{
    canvas.Oval(27, 27, 22, 22).Fill(Teal.light);
}

// Stands for an item that the player hasn't found yet.
void DrawQuestionMark(Canvas& canvas)
{
    Write(canvas, "?", 68, 68, 150, Rgb(0xA5805C), Align::Middle);
}

// Name, width, height, margin and function. A size must follow the numbers in its function, as 122
// is twice the bubble's 60 + 1. The dial and its hand share size and margin so that the hand's
// disc falls exactly on the dial's inner one.
const Drawing Drawings[] = {
    {"question mark", 136, 136, {}, DrawQuestionMark},
    {"resting cell", CellSize, CellSize, {}, DrawRestingCell},
    {"awning", 1080, 84, {}, DrawAwning},
    {"counter", 1080, 58, {}, DrawCounter},
    {"level crate", CellSize, CellSize, {0, 0, 0, 5}, DrawLevelCrate},
    {"web", CellSize, CellSize, {}, DrawWeb},
    {"bubble", 122, 122, {}, DrawBubble},
    {"selection", CellSize, CellSize, {12, 12, 12, 12}, DrawSelection},
    {"dial", 54, 54, {4, 1, 4, 7}, DrawDial},
    {"dial hand", 54, 54, {4, 1, 4, 7}, DrawDialHand},
};

} // namespace

Pictures Cell(const Row& row)
{
    const Colour top = row.Tint("top", Paper), bottom = row.Tint("bottom", Paper);
    return {{.name = row.Name(), .width = CellSize, .height = CellSize, .draw = [=](Canvas& canvas) {
                 DrawCell(canvas, top, bottom);
             }}};
}

// The glow below an item that has something to offer: a producer that is ready, an item that is wanted.
Pictures Cushion(const Row& row)
{
    const Tone tone = row.Family("tone", Honey);
    return {{.name = row.Name(), .width = CellSize, .height = CellSize, .draw = [=](Canvas& canvas) {
                 canvas.Rect(CellFace, 23)
                     .Fill(Glow(65, 65, CellSize * .72,
                                {{0, Mix(tone.light, White, .85)},
                                 {.55, Mix(tone.light, White, .4)},
                                 {1, Mix(tone.main, White, .15)}}));
                 // A stroke of 4 centred 4 units in leaves a 2 unit border of the glow outside it.
                 canvas.Rect(CellFace.Inset(4), 19).Stroke(White.Fade(.8), 4);
             }}};
}

Pictures EnergyBadge(const Row& row)
{
    const Colour fill = row.Tint("fill", Teal.main);
    return {{.name = row.Name(), .width = 42, .height = 42, .margin = {2, 1, 2, 5}, .draw = [=](Canvas& canvas) {
                 canvas.Shadow({2, 2, 38, 38}, 19, {3, 6, .35});
                 // The coloured disc is 3 units smaller all round, which leaves a white ring.
                 canvas.Oval(21, 21, 21, 21).Fill(White);
                 canvas.Oval(21, 21, 18, 18).Fill(fill);
                 DrawEmoji(canvas, "⚡", 21, 21, 31, 0);
             }}};
}

Pictures BoardPart(const Row& row)
{
    return PickDrawing(row, Drawings);
}

Pictures CrateLids(const Row& row)
{
    constexpr int Count = 4;
    Pictures lids;
    // One row yields several pictures: `lid` would give `lid_0` to `lid_3`. The draw function must
    // capture the number by value, since it runs after the loop variable is gone.
    for (int lid = 0; lid < Count; ++lid)
        lids.push_back({.name = row.Name() + "_" + std::to_string(lid),
                        .width = CellSize,
                        .height = CellSize,
                        .draw = [lid](Canvas& canvas) { DrawCrateLid(canvas, lid); }});
    return lids;
}

// A wooden tray with its cells.
Pictures Tray(const Row& row)
{
    // Fractions are cut off, so 7.8 columns become 7.
    const int columns = static_cast<int>(row.Number("columns", 7)), rows = static_cast<int>(row.Number("rows", 9));
    const Colour top = row.Tint("top", Paper), bottom = row.Tint("bottom", Paper);
    // The last cell counts with its size and not with a pitch, so no gap trails it: 7 columns take
    // 6 pitches, one cell and two rims.
    const double width = (columns - 1) * CellPitch + CellSize + 2 * TrayRim,
                 height = (rows - 1) * CellPitch + CellSize + 2 * TrayRim;
    const Shade shade{14, 44, .42, Rgb(0x3C4A20)};
    return {
        {.name = row.Name(), .width = width, .height = height, .margin = shade.Reach(), .draw = [=](Canvas& canvas) {
             const Box box{0, 0, width, height}, face = box.Inset(0, 0, 0, 10);
             canvas.Shadow(box, 52, shade);
             canvas.Rect(box, 52).Fill(Wood.dark);
             canvas.Rect(face, 52).Fill(Down(0, height, {Wood.light, Wood.main}));
             {
                 Inside wood(canvas);
                 canvas.Rect(face, 52).Clip();
                 // Created inside the draw function, so a repeated drawing starts from the same
                 // seed and gets the same grain.
                 Dice dice(4);
                 const int lines = static_cast<int>(height / 50);
                 // One line more than `lines`, to reach both ends: a height of 1000 gives 21
                 // lines, 50 apart before the random shift of up to 9.
                 for (int i = 0; i <= lines; ++i) {
                     const double y = 8 + i * height / lines + dice.Between(-9, 9);
                     canvas.Move(0, y).Curve(width * .3, y + dice.Between(-12, 12), width * .7,
                                             y + dice.Between(-12, 12), width, y);
                     canvas.Stroke(Wood.dark.Fade(.2), 3);
                 }
             }
             canvas.Rect(face.Inset(3), 50).Stroke(White.Fade(.42), 3);
             canvas.Rect(box.Inset(21, 20, 21, 21), 34).Fill(Bark);
             // Shifted down against the bark below it: 6 units of dark show at the top, 2 at the
             // sides and 1 at the bottom, which makes the tray look hollow.
             canvas.Rect(box.Inset(23, 26, 23, 22), 32).Fill(Rgb(0xB98352));
             // `row` is now a counter that hides the settings row, so settings have to be read
             // before the draw function.
             for (int row = 0; row < rows; ++row)
                 for (int column = 0; column < columns; ++column) {
                     Inside cell(canvas, TrayRim + column * CellPitch, TrayRim + row * CellPitch);
                     DrawCell(canvas, top, bottom);
                 }
         }}};
}

// The gingham cloth behind the board. It repeats to the sides without a seam. Into `_Fade`, things vanish to the right.
Pictures Cloth(const Row& row)
{
    const Colour top = row.Tint("top", Rgb(0xCFE6B8)), bottom = row.Tint("bottom", Rgb(0xA9D19A));
    const Colour ends = row.Tint("ends", GroundShade);
    // The width holds exactly 12 pairs of bands of 90, which is why the sides join without a seam.
    // The height isn't a multiple of 90, so the cloth doesn't repeat downwards.
    constexpr double Width = 1080, Height = 2400, Band = 45, FadeWidth = 120;
    return {{.name = row.Name() + "_Fade",
             .width = FadeWidth,
             .height = 8,
             .draw =
                 [=](Canvas& canvas) {
                     const Colour cloth = Mix(Mix(top, bottom, .17), White, .16); // as behind the orders
                     // Columns one unit wide, from clear to solid: x = 50 gives .5, and from x =
                     // 100 on the cloth is opaque. FadeWidth is a double, so the division keeps
                     // its fraction.
                     for (int x = 0; x < FadeWidth; ++x)
                         canvas.Rect({double(x), 0, 1, 8}).Fill(cloth.Fade(std::min(1., x / FadeWidth * 1.2)));
                 }},
            {.name = row.Name(), .width = Width, .height = Height, .draw = [=](Canvas& canvas) {
                 canvas.Cover(Down(0, Height, {top, bottom}));
                 for (double x = 0; x < Width; x += 2 * Band)
                     canvas.Rect({x, 0, Band, Height}).Fill(White.Fade(.17));
                 for (double y = 0; y < Height; y += 2 * Band)
                     canvas.Rect({0, y, Width, Band}).Fill(White.Fade(.17));
                 // Laid over the bands, so they darken too. The tint fades out over the top
                 // quarter, down to y = 600, and returns from y = 1920.
                 canvas.Cover(Down(0, Height,
                                   {{0, ends.Fade(.2)}, {.25, ends.Fade(0)}, {.8, ends.Fade(0)}, {1, ends.Fade(.18)}}));
             }}};
}

} // namespace fernhill::art
