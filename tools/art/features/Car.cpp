/*
 * Draws the lorry and the road it drives on, a few loose pieces that go with them, and a stitched
 * album cover. Each public function reads colours and names from its row first and hands them by
 * value to a draw function, so drawing itself never goes back to the row. The lorry is painted
 * from back to front around an origin on the road, with y growing downwards, so heights above the
 * road are negative. Its wheels are a picture of their own in the table, from which CarPart picks
 * by name.
 */
#include "art/Kinds.h"
#include "art/people/Folk.h"

namespace fernhill::art {
namespace {

constexpr Tone Coral{Rgb(0xF08C76), Rgb(0xD9604F), Rgb(0xBE4A3E)};

// ---- The lorry faces right; its origin is on the road below its middle

void DrawBed(Canvas& canvas)
{
    canvas.Oval(0, 2, 326, 18).Fill(Night.Fade(.22));
    canvas.Rect({-306, -92, 590, 36}, 12).Fill(Rgb(0x4B3A36));
    // The dark backing shows wherever the two boards leave it bare: they cover -172 to -133 and
    // -129 to -90, so a gap of 4 stays between them and a strip of 8 below.
    canvas.Rect({-320, -172, 396, 90}, 14).Fill(Wood.dark);
    for (const double y : {-172., -129.})
        canvas.Rect({-320, y, 396, 39}, 10).Fill(Down(y, y + 40, {Wood.light, Wood.main}));
    for (const double x : {-300., -128., 44.}) {
        // The upright runs from x - 9 to x + 13. Its middle is therefore x + 2, which is where the
        // bolts sit.
        canvas.Rect({x - 9, -178, 22, 98}, 7).Fill(Coral.dark);
        for (const double y : {-154., -110.})
            canvas.Oval(x + 2, y, 4, 4).Fill(Blush);
    }
}

void DrawCab(Canvas& canvas, const Townsperson& driver)
{
    canvas.Move(86, -70).Line(86, -296).Curve(86, -322, 100, -330, 124, -330).Line(206, -330);
    canvas.Curve(236, -330, 246, -310, 262, -212).Curve(312, -206, 324, -186, 324, -140).Line(324, -70).Close();
    canvas.Fill(Down(-330, -70, {Coral.light, Coral.main, Coral.dark}));
    canvas.Rect({78, -342, 166, 26}, 13).Fill(Paper);

    // The window's path is traced anew for each use: once to bound what is seen inside, once for
    // the frame. Both must stay the same shape, so change it only here.
    const auto glass = [&]() -> Canvas& {
        return canvas.Move(108, -206).Line(108, -300).Line(206, -300).Curve(222, -300, 228, -270, 238, -206).Close();
    };
    {
        // The block ends both Inside objects before the frame is stroked, so the frame lies over
        // the driver and is measured from the lorry's origin again.
        const Inside window(canvas, glass);
        canvas.Cover(Down(-300, -206, {Rgb(0xEAF8FA), Rgb(0xBFE4F0)}));
        Inside seat(canvas, 168, -246, .32);
        DrawBust(canvas, driver, Mood::Happy);
    }
    glass().Stroke(Paper, 7);
    canvas.Rect({108, -186, 34, 10}, 5).Fill(Paper);
    canvas.Oval(316, -160, 17, 21).Fill(Honey.dark);
    canvas.Oval(318, -162, 13, 17).Fill(Honey.light);
    canvas.Rect({282, -92, 58, 28}, 12).Fill(Stone.light);
    // The arches leave room for wheels with their hub at y -58: a wheel of radius 57 then ends at
    // -1, just on the road.
    for (const double x : {-196., 204.})
        canvas.Arc(x, -58, 76, Pi, 2 * Pi).Close().Fill(Berry.dark);
}

void DrawWheel(Canvas& canvas)
{
    Inside hub(canvas, 58, 58);
    canvas.Oval(0, 0, 57, 57).Fill(Rgb(0x3A2C2A));
    canvas.Oval(0, 0, 33, 33).Fill(Paper);
    canvas.Oval(0, 0, 13, 13).Fill(Berry.main);
    for (int bolt = 0; bolt < 5; ++bolt) {
        // The turns add up, so the bolt is drawn at the same place each time and still lands a
        // fifth of a circle further on.
        canvas.Turn(2 * Pi / 5);
        canvas.Oval(23, 0, 3.5, 3.5).Fill(Edge);
    }
}

void DrawTarpaulin(Canvas& canvas)
{
    canvas.Move(2, 198).Curve(2, 60, 10, 8, 80, 8).Curve(150, 20, 250, 0, 326, 8).Curve(396, 8, 398, 60, 398, 198);
    canvas.Close().Fill(Down(0, 200, {Rgb(0x5FB0BC), Teal.light}));
    canvas.Rect({2, 178, 396, 21}, 8).Fill(Teal.main);
    canvas.Rect({168, 66, 70, 56}, 8).Fill(Butter);
    canvas.Rect({175, 73, 56, 42}, 4).Stroke(Honey.dark.Fade(.6), 2.5);
    for (const double x : {96., 306.})
        canvas.Move(x, 13).Curve(x - 8, 70, x - 8, 130, x - 4, 194).Stroke(Biscuit, 8);
}

void DrawPhotoCorners(Canvas& canvas)
{
    canvas.Rect({0, 0, 248, 310}).Fill(Rgb(0xEFE0C0));
    // Each offset points inwards from its corner. At 248, 310 the triangle runs to 208, 310 and
    // 248, 270.
    for (const auto& [x, dx] : {std::pair(0., 40.), {248., -40.}}) {
        for (const auto& [y, dy] : {std::pair(0., 40.), {310., -40.}})
            canvas.Lines({{x, y}, {x + dx, y}, {x, y + dy}}).Close().Fill(Edge);
    }
}

void DrawPhotoPaper(Canvas& canvas)
{
    canvas.Shadow({0, 0, 248, 310}, 8, BadgeShade);
    canvas.Rect({0, 0, 248, 310}, 8).Fill(White);
}

constexpr Drawing Drawings[] = {
    {"wheel", 116, 116, {}, DrawWheel},
    {"tarpaulin", 400, 200, {}, DrawTarpaulin},
    {"photo corners", 248, 310, {}, DrawPhotoCorners},
    {"photo paper", 248, 310, {8, 8, 8, 12}, DrawPhotoPaper},
};

} // namespace

// Without its wheels, which turn. The origin lies at 330, 345.
Pictures Lorry(const Row& row)
{
    const Townsperson driver = ReadTownsperson(row.Other("Person", row.Text("driver")));
    return {{.name = row.Name(), .width = 680, .height = 370, .draw = [=](Canvas& canvas) {
                 // From this origin the bed's left end, -320, falls on x 10 and the roof's top,
                 // -342, on y 3. Anything that reaches further out needs a larger picture.
                 Inside road(canvas, 330, 345);
                 DrawBed(canvas);
                 DrawCab(canvas, driver);
             }}};
}

// A stretch of road that repeats.
Pictures Road(const Row& row)
{
    constexpr double Width = 810, Height = 112;
    const Colour surface = row.Tint("surface", Rgb(0xF0DAA8)), verge = row.Tint("verge", Rgb(0x86B95F));
    return {{.name = row.Name(), .width = Width, .height = Height, .draw = [=](Canvas& canvas) {
                 canvas.Cover(Mix(surface, Bark, .28));
                 canvas.Rect({0, 5, Width, 78}).Fill(surface);
                 canvas.Rect({0, 88, Width, 24}).Fill(verge);
                 // No stone crosses the seam: the last one is at 780 and ends at 788 of 810.
                 // Heights run from 16 to 71, in a scattered order, for example 34 for i = 2,
                 // since 74 % 56 is 18.
                 for (int i = 0; i < 20; ++i)
                     canvas.Oval(20 + i * 40, 16 + i * 37 % 56, 8, 3.5).Fill(Mix(surface, i % 2 ? White : Bark, .2));
             }}};
}

// A stitched cover with its page.
Pictures AlbumCover(const Row& row)
{
    constexpr Box Cover{0, 0, 200, 200};
    const Tone tone = row.Family("tone", Teal);
    return {{.name = row.Name(),
             .width = Cover.width,
             .height = Cover.height,
             .stretch = {70, 70, 70, 80},
             .draw = [=](Canvas& canvas) {
                 canvas.Rect(Cover, 56).Fill(tone.dark);
                 canvas.Rect(Cover.Inset(0, 0, 0, 10), 56).Fill(Down(0, 200, {tone.light, tone.main}));
                 canvas.Rect(Cover.Inset(14, 14, 14, 24), 44).Stroke(White.Fade(.45), 3);
                 canvas.Rect(Cover.Inset(30, 30, 30, 40), 30).Fill(Down(30, 160, {Paper, Linen}));
             }}};
}

Pictures CarPart(const Row& row)
{
    // The frame is not in the table, so it has to be caught before the lookup by name.
    if (row.Value() == "view frame")
        return {ViewFrame(row.Name(), 120, 50, Mix(Paper, Linen, .1), Mix(Paper, Linen, .7))};
    return PickDrawing(row, Drawings);
}

} // namespace fernhill::art
