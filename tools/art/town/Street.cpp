/*
 * Makes the pictures of vans, traffic lights and things that people hold. StreetPart looks up the
 * row's entry in the table of parts and hands its box and drawing function to StandingPicture;
 * Held builds the same kind of picture from an emoji and the numbers in its row. Paint and trim of
 * a van are separate parts in one box, so that they line up when laid over each other.
 */
#include "art/Emoji.h"
#include "art/Kinds.h"
#include "art/town/Luggage.h"

namespace fernhill::art {

namespace {

constexpr Colour Tyre = Rgb(0x4B4148), Steel = Rgb(0x8FA7B3);

// ---- Vans: y = 0 is the road. The paint is white here and tinted by the game.

Paint WhitePaint()
{
    // Side and end share these heights, so the same height has the same shade in both views.
    return Down(-74, -8, {White, Rgb(0xD8D2CC)});
}

Paint Glass()
{
    return Down(-64, -40, {Rgb(0xD3EEF6), Rgb(0x7FBBD3)});
}

void DrawSidePaint(Canvas& canvas)
{
    canvas.Move(-62, -20)
        .Line(-62, -58)
        .Curve(-62, -70, -56, -72, -46, -72)
        .Line(22, -72)
        .Curve(38, -72, 44, -54, 48, -42);
    canvas.Curve(60, -40, 64, -34, 64, -22)
        .Curve(64, -12, 60, -10, 52, -10)
        .Line(-52, -10)
        .Curve(-60, -10, -62, -12, -62, -20);
    canvas.Close().Fill(WhitePaint());
}

void DrawSideTrim(Canvas& canvas)
{
    canvas.Rect({-58, -76, 88, 8}, 4).Fill(Paper);
    canvas.Move(12, -62)
        .Line(24, -62)
        .Curve(32, -62, 36, -52, 39, -42)
        .Line(12, -42)
        .Close()
        .FillAndStroke(Glass(), Paper, 3);
    // The emoji below sits in the middle of this panel: -52 + 54 / 2 = -25 and -61 + 30 / 2 = -46.
    // Move them together.
    canvas.Rect({-52, -61, 54, 30}, 8).Fill(Paper);
    DrawEmoji(canvas, "🌿", -25, -46, 26, 0);
    canvas.Rect({13, -36, 9, 3}, 1.5).Fill(Paper);
    canvas.Oval(61, -30, 4, 6).Fill(Honey.light);
    canvas.Rect({50, -17, 18, 7}, 3.5).Rect({-66, -17, 16, 7}, 3.5).Fill(Stone.light);
}

void DrawEndPaint(Canvas& canvas)
{
    // The tyres come first, as the body hides them down to -10. The side view has no wheels; they
    // are a part of their own.
    canvas.Rect({-30, -16, 13, 17}, 5).Rect({17, -16, 13, 17}, 5).Fill(Tyre);
    canvas.Rect({-33, -86, 66, 76}, 14).Fill(WhitePaint());
}

void DrawEndTrim(Canvas& canvas, Colour lamps)
{
    canvas.Rect({-30, -92, 60, 24}, 11).Fill(Down(-92, -68, {White, Linen}));
    canvas.Rect({-25, -63, 50, 21}, 6).FillAndStroke(Glass(), Paper, 3);
    canvas.Oval(-22, -28, 6, 6).Oval(22, -28, 6, 6).Fill(lamps);
    canvas.Rect({-35, -17, 70, 7}, 3.5).Fill(Stone.light);
}

void DrawFrontTrim(Canvas& canvas)
{
    DrawEndTrim(canvas, Honey.light);
    canvas.Move(-9, -31).Line(9, -31).Move(-9, -25).Line(9, -25).Stroke(Paper, 3);
}

void DrawBackTrim(Canvas& canvas)
{
    DrawEndTrim(canvas, Alert);
    canvas.Move(0, -63).Line(0, -19).Stroke(Paper, 2.5);
}

void DrawWheel(Canvas& canvas)
{
    canvas.Oval(0, 0, 13, 13).Fill(Tyre);
    canvas.Oval(0, 0, 7.5, 7.5).Fill(Paper);
    canvas.Move(-5, 0).Line(5, 0).Move(0, -5).Line(0, 5).Stroke(Stone.dark, 2);
}

// The colour is a template argument because Part::draw takes nothing but a canvas; a second
// parameter wouldn't fit the table.
template <bool IsGreen>
void DrawTrafficLight(Canvas& canvas)
{
    canvas.Oval(2, 0, 16, 5).Fill(GroundShade.Fade(.28));
    canvas.Rect({-3.5, -70, 7, 70}, 3).Rect({-8, -9, 16, 10}, 4).Fill(Teal.dark);
    canvas.Rect({-15, -116, 30, 54}, 12).Fill(Down(-116, -62, {Teal.main, Teal.dark}));
    canvas.Oval(0, -101, 9, 9).Fill(IsGreen ? Rgb(0x5E3F4A) : Rgb(0xFF5A55));
    canvas.Oval(0, -78, 9, 9).Fill(IsGreen ? Rgb(0x7FE868) : Rgb(0x2F5A4C));
    // The gleam lies 3 up and left of the centre of whichever lamp is lit: -81 for the lower one
    // at -78, -104 for the upper one at -101.
    canvas.Oval(-3, IsGreen ? -81 : -104, 3, 2.5).Fill(White.Fade(.7));
}

// ---- People: the origin is between the soles, or in the hand

void DrawPuppetShadow(Canvas& canvas)
{
    canvas.Oval(1, 0, 31, 8).Fill(GroundShade.Fade(.3));
}

void DrawWateringCan(Canvas& canvas)
{
    // The upper half of a circle, with its top just below the hand. The body is drawn later and
    // covers its ends.
    canvas.Arc(2, 13, 12, Pi, 2 * Pi).Stroke(Mix(Steel, Ink, .3), 4);
    canvas.Move(14, 28).Line(33, 11).Stroke(Steel, 5);
    canvas.Oval(35, 9, 3.5, 7, -.75).Fill(Honey.main);
    canvas.Rect({-13, 10, 30, 25}, 5).Fill(Down(10, 35, {Mix(Steel, White, .4), Steel}));
    canvas.Rect({-13, 19, 30, 5}).Fill(Teal.light);
}

void DrawRod(Canvas& canvas)
{
    // The line starts at (66, -52), where the curve of the rod ends; the two must move together.
    canvas.Move(66, -52).Line(66, 8).Stroke(Paper, 1.2);
    canvas.Oval(66, 10, 4, 4).Fill(Alert);
    canvas.Move(-7, 8).Curve(20, -24, 42, -46, 66, -52).Stroke(Bark, 2.8);
    canvas.Move(-7, 8).Line(5, -6).Stroke(Wood.main, 5);
    canvas.Oval(10, -5, 4, 4).Fill(Steel);
}

// By its handle.
void DrawHeldSuitcase(Canvas& canvas)
{
    const Inside foot(canvas, 0, 33);
    DrawSuitcase(canvas, 38, Rgb(0xB5713F));
}

// Held before the body, its bell up.
void DrawTuba(Canvas& canvas)
{
    constexpr Colour Brass = Rgb(0xE9B23F), Rim = Rgb(0xA86F1E);
    canvas.Move(19, -4).Curve(22, -16, 24, -20, 33, -22).StrokeTwice(Rim, 5, Brass, 3);
    canvas.Rect({-15, -14, 34, 42}, 15).StrokeTwice(Rim, 11, Brass, 8);
    for (const double x : {-4., 2., 8.})
        canvas.Rect({x - 2, -7, 4.5, 26}, 2).FillAndStroke(Mix(Brass, White, .55), Rim, 1);
    // The mouth of the bell runs from -38 to 10, which is just the width of the oval that closes
    // it: -14 - 24 and -14 + 24.
    canvas.Move(-20, 6).Curve(-20, -24, -24, -38, -38, -48).Line(10, -48).Curve(-4, -38, -9, -24, -9, 6).Close();
    canvas.FillAndStroke(Down(-48, 6, {Mix(Brass, White, .45), Brass}), Rim, 1.5);
    canvas.Oval(-14, -48, 24, 7).FillAndStroke(Rim, Brass, 2.5);
}

// `box` is x, y, width and height around the origin and must hold all that `draw` paints.
struct Part {
    std::string_view name;
    Box box;
    void (*draw)(Canvas&);
};

// These leave about 2 units of air. The light reaches from -116 at its housing to 5 at its shadow,
// so its box runs from -118 to 7. Widen a box when its drawing grows.
constexpr Box Side{-68, -78, 138, 80}, End{-37, -94, 74, 97}, Light{-18, -118, 38, 125};

constexpr Part Parts[] = {
    {"side paint", Side, DrawSidePaint},
    {"side trim", Side, DrawSideTrim},
    {"end paint", End, DrawEndPaint},
    {"front trim", End, DrawFrontTrim},
    {"back trim", End, DrawBackTrim},
    {"wheel", {-14, -14, 28, 28}, DrawWheel},
    {"green light", Light, DrawTrafficLight<true>},
    {"red light", Light, DrawTrafficLight<false>},
    {"shadow", {-32, -10, 66, 20}, DrawPuppetShadow},
    {"can", {-15, -3, 58, 40}, DrawWateringCan},
    {"rod", {-11, -55, 83, 71}, DrawRod},
    {"suitcase", {-22, -4, 44, 40}, DrawHeldSuitcase},
    {"tuba", {-42, -60, 80, 96}, DrawTuba},
};

} // namespace

Pictures StreetPart(const Row& row)
{
    const Part& part = PickOne(row, Parts);
    return {StandingPicture(row.Name(), part.box, MapScale, part.draw)};
}

// An emoji in somebody's hand. `middle` is where it lies from the hand, `turn` is in degrees with the clock.
Pictures Held(const Row& row)
{
    const std::string emoji = row.Text("emoji");
    const double size = row.Number("size", 64), turn = row.Number("turn", 0) * Pi / 180;
    const bool isMirrored = row.Flag("mirrored");
    const std::vector<double> middle = row.Numbers("middle");
    // The code below reads both entries without another check, so it counts on Fail not to return.
    if (middle.size() != 2)
        row.Fail("'middle' takes x and y");
    // Half the diagonal of a square is .707 of its side, so the emoji fits at any turn: for a size
    // of 64 the reach is 46.1 and the half diagonal 45.3.
    const double reach = size * .72;
    return {StandingPicture(row.Name(), {middle[0] - reach, middle[1] - reach, 2 * reach, 2 * reach}, 1,
                            [=](Canvas& canvas) {
                                Inside turned(canvas, middle[0], middle[1], 1, turn);
                                // x
                                canvas.Scale(isMirrored ? -1 : 1, 1);
                                DrawEmoji(canvas, emoji, 0, 0, size, 0);
                            })};
}

} // namespace fernhill::art
