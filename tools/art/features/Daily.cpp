// The calendar's leaves and sunrise, and the challenge's cork board.

#include "art/Dice.h"
#include "art/Kinds.h"

#include <cmath>

namespace fernhill::art {
namespace {

// Both boxes are used by the drawing and by the table in DailyPart, so a new size needs to be set
// only here.
constexpr Box SunriseBox{0, 0, 896, 330}, CorkBox{0, 0, 920, 1030};

void DrawSunrise(Canvas& canvas)
{
    canvas.Rect(SunriseBox, 40).Fill(Edge);
    // The clip stays on for the rest of the drawing. The rim has to be filled before it, and the
    // hills may run past the lower edge: the first is centred at 440, far below the foot at 330.
    canvas.Rect(SunriseBox.Inset(5), 36).Clip();
    canvas.Cover(Down(0, SunriseBox.height, {Rgb(0xFFE3B0), Rgb(0xFFF6DC)}));
    // The glow is centred at 40, 250, just above the first hill's edge there, at about 260. The
    // hills come later and cover its lower half, so the sun seems to rise behind them.
    canvas.Cover(Glow(40, 250, 320, {Rgb(0xFFD06A).Fade(.8), Rgb(0xFFD06A).Fade(0)}));
    canvas.Oval(208, 440, 520, 190).Fill(Rgb(0xDCEBB0));
    canvas.Oval(768, 450, 520, 200).Fill(Rgb(0xC6E3A0));
}

void DrawStamp(Canvas& canvas)
{
    constexpr int Dots = 40;
    canvas.Oval(80, 80, 76, 76).Stroke(TickGreen, 6);
    // Forty dots, 9 degrees apart, on a circle of 63 inside the ring of 76.
    for (int i = 0; i < Dots; ++i)
        canvas.Oval(80 + 63 * std::cos(2 * Pi * i / Dots), 80 + 63 * std::sin(2 * Pi * i / Dots), 2, 2).Fill(TickGreen);
    canvas.Move(52, 84).Line(72, 104).Line(108, 58).Stroke(TickGreen, 16);
}

void DrawCork(Canvas& canvas)
{
    constexpr int Crumbs = 900;
    const Box cork = CorkBox.Inset(10, 12, 10, 10);
    canvas.Rect(CorkBox, 40).Fill(Wood.dark);
    // Keeps the crumbs off the wooden frame, since one near the edge may be longer than its
    // distance to it.
    canvas.Rect(cork, 32).Clip();
    canvas.Cover(Down(0, CorkBox.height, {Rgb(0xD9A66C), Rgb(0xCB9459)}));
    Dice dice(3);
    for (int i = 0; i < Crumbs; ++i) {
        // Each crumb takes five numbers in this order. Declared one after another they are drawn
        // from left to right; as arguments of one call their order would be up to the compiler and
        // the board could differ. An additional draw changes all the crumbs after it.
        const double x = dice.Between(cork.x, cork.Right()), y = dice.Between(cork.y, cork.Bottom());
        const double length = dice.Between(2, 5), width = dice.Between(1.5, 3), turn = dice.Between(0, Pi);
        canvas.Oval(x, y, length, width, turn).Fill((i % 2 ? Wood.dark : Rgb(0xEDC996)).Fade(.45));
    }
}

void DrawAcorn(Canvas& canvas)
{
    Inside middle(canvas, 68, 68);
    canvas.Move(-41, -14).Curve(-46, 34, -20, 56, 0, 66).Curve(20, 56, 46, 34, 41, -14);
    canvas.Fill(Glow(-14, 8, 70, {Rgb(0xF0B872), Rgb(0xD48B43), Rgb(0xA96228)}));
    canvas.Move(-25, 8).Curve(-25, 22, -21, 31, -15, 38).Stroke(White.Fade(.45), 7);
    canvas.Move(0, -46).Curve(0, -54, 4, -60, 12, -61).Stroke(Rgb(0x5E3820), 11);
    canvas.Move(-52, -10).Curve(-54, -62, 54, -62, 52, -10).Curve(50, 6, -50, 6, -52, -10);
    canvas.Fill(Down(-50, 0, {Rgb(0x9A6438), Rgb(0x6B4024)}));
    // Each row is centred: three scales lie at -15, 0 and 15, six from -37.5 to 37.5.
    for (const auto& [y, scales] : {std::pair(-36., 3), {-24., 5}, {-12., 6}}) {
        for (int i = 0; i < scales; ++i)
            canvas.Arc(15 * (i - (scales - 1) / 2.), y, 6.5, .2, Pi - .2).Stroke(Rgb(0xC48F5A), 3);
    }
}

} // namespace

// A calendar leaf: a coloured head with two rings. It stretches in its width.
Pictures CalendarLeaf(const Row& row)
{
    constexpr Box Leaf{0, 0, 280, 300};
    constexpr double Radius = 34, Head = 78, RingInset = 44;
    const Tone tone = row.Family("tone", Berry);
    const Colour rim = row.Tint("rim", Edge), top = row.Tint("top", White), bottom = row.Tint("bottom", Paper);
    // A glowing leaf has this light around it in place of the usual shadow, not as well as it.
    const Shade shade = row.Flag("glowing") ? Shade{0, 36, .9, Honey.light} : CardShade;
    const auto draw = [=](Canvas& canvas) {
        canvas.Shadow(Leaf, Radius, shade);
        {
            // The shadow is already drawn, since the clip would cut it off. The clip ends with
            // this block because the rings rise to 16 above the leaf.
            Inside clipped(canvas);
            canvas.Rect(Leaf, Radius).Clip();
            canvas.Cover(rim);
            canvas.Rect(Leaf.Inset(3, 3, 3, 6), Radius - 3).Fill(Down(Head, Leaf.height, {top, bottom}));
            // Drawn with square corners over the full width; the clip rounds them.
            canvas.Rect({0, 0, Leaf.width, Head}).Fill(Down(0, Head, {tone.light, tone.main}));
        }
        // Rings at 44 and 236 lie inside the borders of 70 that do not stretch, so they stay round
        // at any width.
        for (const double x : {RingInset, Leaf.width - RingInset}) {
            canvas.Oval(x, 24, 11, 11).Fill(tone.dark);
            canvas.Rect({x - 7, -16, 14, 42}, 7).Fill(Stone.dark);
            canvas.Rect({x - 5, -14, 9, 38}, 4.5).Fill(Paper);
        }
    };
    return {{.name = row.Name(),
             .width = Leaf.width,
             .height = Leaf.height,
             .margin = {26, 26, 26, 26},
             .stretch = {70, 90, 70, 50},
             .draw = draw}};
}

// Paper on the cork board.
Pictures PinnedNote(const Row& row)
{
    constexpr Box Note{0, 0, 96, 150};
    // The picture's margin is taken from this shade, so a larger shadow brings its own room.
    constexpr Shade NoteShade{7, 14, .4};
    const Colour top = row.Tint("top", White), bottom = row.Tint("bottom", Rgb(0xFFF6E2));
    return {{.name = row.Name(),
             .width = Note.width,
             .height = Note.height,
             .margin = NoteShade.Reach(),
             .stretch = {36, 36, 36, 36},
             .draw = [=](Canvas& canvas) {
                 canvas.Shadow(Note, 18, NoteShade);
                 canvas.Rect(Note, 18).Fill(Down(0, Note.height, {top, bottom}));
             }}};
}

Pictures NotePin(const Row& row)
{
    const Colour colour = ParseColour(row.Value());
    return {{.name = row.Name(), .width = 40, .height = 40, .draw = [=](Canvas& canvas) {
                 // The shadow lies 3 to the right and 6 below the head, and ends at 38 of the 40.
                 canvas.Oval(22, 23, 15, 15).Fill(Bark.Fade(.35));
                 canvas.Oval(19, 17, 15, 15).Fill(colour);
                 canvas.Oval(14, 12, 5, 5).Fill(White.Fade(.6));
             }}};
}

Pictures DailyPart(const Row& row)
{
    static const Drawing drawings[] = {
        {"sunrise", SunriseBox.width, SunriseBox.height, {}, DrawSunrise},
        {"stamp", 160, 160, {}, DrawStamp},
        {"acorn", 136, 136, {}, DrawAcorn},
        {"cork", CorkBox.width, CorkBox.height, {}, DrawCork},
    };
    return PickDrawing(row, drawings);
}

} // namespace fernhill::art
