/*
 * Paints a set of small ornaments as layered vector shapes and hands them out as a table of
 * drawing functions. A caller takes the table from MountainThings, picks a row and calls its
 * function with a canvas. The pictures share one convention: x = 0 is the middle, the foot is near
 * y = 0, and up is negative. Nothing is stored between calls; what the steps share is the canvas,
 * with the path being built and the frame set by an Inside object. Later shapes cover earlier
 * ones, so the order of statements is the depth order of the picture.
 */
#include "art/town/HouseParts.h"
#include "art/town/Mountain.h"

#include <cmath>
#include <tuple>

namespace fernhill::art {
namespace {

constexpr Tone Iron{Rgb(0xDCE6EE), Rgb(0x9FB0BF), Rgb(0x66788C)};

// Half is the distance from the middle to either end, so 42 gives a beam 84 wide. It spans y = -5
// to 7, across the foot line, and callers paint it before the thing that rests on it.
void DrawBeam(Canvas& canvas, double half)
{
    canvas.Rect({-half, -5, 2 * half, 12}, 5).Fill(Down(-5, 7, {Wood.main, Wood.dark}));
}

// Of the rack railway, with a lamp for its hub.
void DrawCog(Canvas& canvas)
{
    // The hub's height. Tooth tips lie 54 from it, so the lowest one ends at -56 + 54 = -2, just
    // inside the beam, whose top is at -5. Change the tooth length and this value together.
    constexpr double Y = -56;
    canvas.Move(-30, 2).Line(0, Y).Line(30, 2).Stroke(Wood.dark, 9);
    DrawBeam(canvas, 42);
    // The whole wheel is painted twice, first dark and 4 lower, then in the main brass, so that a
    // dark edge shows beneath it as thickness. The first entry must name std::pair, because the
    // list's element type is deduced from it alone.
    for (const auto& [colour, lower] : {std::pair(Brass.dark, 4.), {Brass.main, 0.}}) {
        for (int i = 0; i < 10; ++i) {
            // The angle is absolute, i steps of 36 degrees, which relies on the previous tooth's
            // frame ending with its loop pass. The tooth starts at 38, inside the disc's radius of
            // 43, so no gap opens at its root.
            Inside tooth(canvas, 0, Y + lower, 1, i * Pi / 5);
            canvas.Lines({{-10, -38}, {-6, -54}, {6, -54}, {10, -38}}).Close().Fill(colour);
        }
        canvas.Oval(0, Y + lower, 43, 43).Fill(colour);
    }
    canvas.Oval(0, Y, 41, 41).Fill(Down(Y - 41, Y + 41, {Brass.light, Brass.main}));
    // Five openings, 72 degrees apart. Each reaches from 17 to 35 out from the hub, which keeps it
    // clear of the lamp (15) and inside the face (41).
    for (int i = 0; i < 5; ++i) {
        Inside hole(canvas, 0, Y, 1, i * 2 * Pi / 5 + .3);
        canvas.Oval(0, -26, 8, 9).Fill(Rgb(0x8C5216));
        canvas.Oval(0, -25, 7, 7.6).Fill(Rgb(0x5F3A1A));
    }
    canvas.Oval(0, Y, 15, 15).Fill(Rgb(0xC94350));
    canvas.Oval(0, Y, 10.5, 10.5).Fill(Glow(-3, Y - 3, 12, {Rgb(0xFFF6C8), Honey.light}));
    canvas.Move(-30, Y - 14).Curve(-26, Y - 28, -16, Y - 34, -6, Y - 36).Stroke(White.Fade(.7), 4.5);
}

// Two of them, as of everything in this house. Their smoke agrees.
void DrawChimneyPots(Canvas& canvas)
{
    canvas.Rect({-44, -24, 88, 30}, 5).Fill(Down(-24, 6, {Rgb(0xD98E6B), Rgb(0xB66A4C)}));
    canvas.Rect({-50, -32, 100, 13}, 5).Fill(Rgb(0xF2E2C6));
    // The pots narrow from 13 to 10 either side of their centres at x = -23 and 23. Their feet at
    // -30 overlap the slab, which begins at -32, so they don't float.
    for (const double side : Sides) {
        const double x = side * 23;
        canvas.Lines({{x - 13, -30}, {x - 10, -60}, {x + 10, -60}, {x + 13, -30}}).Close();
        canvas.Fill(Down(-60, -30, {Rgb(0xE8AB86), Rgb(0xC97A52)}));
        canvas.Rect({x - 14, -66, 28, 9}, 4).Fill(Rgb(0xC97A52));
        canvas.Rect({x - 12, -64, 24, 3}, 1).Fill(White.Fade(.4));
    }
    // Only lays the path; the caller must fill it before laying another. A larger grow pushes the
    // outline outwards: 0 spans y = -138 to -78, and 5 spans -143 to -73. The larger one is filled
    // first and fainter, as a soft edge.
    const auto heart = [&](double grow) {
        canvas.Move(0, -78 + grow).Curve(-46 - grow, -104, -38 - grow, -138 - grow, -17, -138 - grow);
        canvas.Curve(-7, -138 - grow, -2, -132, 0, -126 - grow).Curve(2, -132, 7, -138 - grow, 17, -138 - grow);
        canvas.Curve(38 + grow, -138 - grow, 46 + grow, -104, 0, -78 + grow).Close();
    };
    heart(5);
    canvas.Fill(White.Fade(.4));
    heart(0);
    canvas.Fill(White.Fade(.75));
    // Puffs that bridge the space between the pot rims at -66 and the heart's tip at -78, one
    // trail for each pot.
    for (const double side : Sides)
        canvas.Oval(side * 17, -76, 8, 7).Oval(side * 10, -87, 9, 8).Fill(White.Fade(.7));
}

void DrawCheese(Canvas& canvas)
{
    constexpr Tone Paste{Rgb(0xFFF0A8), Rgb(0xFBD75E), Rgb(0xE5AC34)},
        Rind{Rgb(0xF0B95C), Rgb(0xD9953A), Rgb(0xAD6B22)};
    DrawBeam(canvas, 50);
    // The dark disc sits 6 to the right of the face and 2 lower, so what remains visible of it
    // reads as the side of the wheel. The paste is 9 smaller than the rind, which leaves the rind
    // as a ring.
    canvas.Oval(0, -58, 58, 56).Fill(Rind.dark);
    canvas.Oval(-6, -60, 57, 55).Fill(Down(-115, -5, {Rind.light, Rind.main}));
    canvas.Oval(-6, -60, 48, 46).Fill(Down(-106, -14, {Paste.light, Paste.main}));
    // A piece is out already
    canvas.Move(-6, -60).Line(22, -112).Line(50, -76).Line(46, -56).Close().Fill(Rgb(0x8C5216));
    // The two cut walls go over the brown gap and share its corner at (-6, -60), the centre of the
    // face. Move that point in all three shapes or the cut comes apart.
    canvas.Move(-6, -60).Line(22, -112).Line(30, -104).Line(6, -56).Close().Fill(
        Down(-112, -56, {Paste.main, Paste.dark}));
    canvas.Move(-6, -60).Line(46, -56).Line(44, -46).Line(0, -48).Close().Fill(Paste.main);
    for (const auto& [x, y, r] :
         {std::tuple(-30., -78., 8.), {-14., -40., 9.5}, {-40., -48., 5.5}, {12., -30., 6.5}, {-8., -88., 5.}}) {
        // The lighter oval is smaller and shifted right and down, so the dark one survives as a
        // crescent at the upper left, giving the hole depth.
        canvas.Oval(x, y, r, r * .92).Fill(Paste.dark);
        canvas.Oval(x + 1, y + 1.6, r * .74, r * .66).Fill(Rgb(0xF3C34A));
    }
    canvas.Move(-46, -76).Curve(-42, -92, -30, -100, -18, -102).Stroke(White.Fade(.65), 5);
}

void DrawSledge(Canvas& canvas)
{
    DrawBeam(canvas, 54);
    canvas.Move(46, -2).Line(46, -118).Stroke(Wood.dark, 6); // the start flag
    // Integer division makes i / 2 the column (0 to 3) and i % 2 the row. A square is dark where
    // both have the same parity: i = 3 is column 1, row 1, at (58, -103), dark; i = 2 is column 1,
    // row 0, white.
    for (int i = 0; i < 8; ++i)
        canvas.Rect({49 + i / 2 * 9., -117 + i % 2 * 14., 9, 14}).Fill(i / 2 % 2 == i % 2 ? Rgb(0x4A3A48) : White);
    // This frame lasts to the end of the function and tilts everything below. The beam and the
    // flag have to be drawn before it to stay upright.
    Inside sledge(canvas, -8, -34, 1, -.3);
    canvas.Move(-58, 20).Line(36, 20).Curve(62, 20, 66, -8, 50, -16).Stroke(Rgb(0x9E3331), 9);
    canvas.Move(-58, 17).Line(36, 17).Curve(59, 17, 62, -7, 49, -14).Stroke(Rgb(0xE8695E), 5);
    for (const double x : {-38., 20.})
        canvas.Move(x, 18).Line(x + 4, -8).Stroke(Wood.dark, 7);
    // Slats 7 high at a pitch of 8, leaving a gap of 1. The gradient's ends move with i, so each
    // slat is shaded from its own top edge.
    for (int i = 0; i < 3; ++i)
        canvas.Rect({-56, -24 + i * 8., 98, 7}, 3).Fill(Down(-24 + i * 8., -17 + i * 8., {Wood.light, Wood.main}));
    canvas.Move(48, -16).Curve(64, -30, 58, -44, 44, -40).Stroke(Rgb(0x4FA9C0), 4);
}

void DrawGreatBell(Canvas& canvas)
{
    for (const double side : Sides)
        canvas.Move(side * 62, 4).Line(side * 48, -112).Stroke(Wood.dark, 10);
    canvas.Rect({-64, -122, 128, 15}, 6).Fill(Down(-122, -107, {Wood.light, Wood.dark}));
    canvas.Rect({-72, -4, 144, 11}, 5).Fill(Wood.dark);
    // The clapper goes in before the bell body. Its oval spans -20 to 0 and the bell's lip dips to
    // -12 in the middle, so only the lower part hangs out.
    canvas.Oval(0, -10, 10, 10).Fill(Rgb(0x7E4A12));
    canvas.Rect({-12, -112, 24, 16}, 6).Fill(Brass.dark);
    // One outline built over two statements: up the left side, over the crown, down the right and
    // back along the lip. The crown peaks at about -99, covering the lower end of the hanger,
    // which reaches -96.
    canvas.Move(-46, -18).Curve(-30, -32, -36, -74, -26, -90).Curve(-20, -102, 20, -102, 26, -90);
    canvas.Curve(36, -74, 30, -32, 46, -18).Curve(30, -10, -30, -10, -46, -18).Close();
    canvas.Fill(Down(-100, -12, {{0, Rgb(0xFFE9A0)}, {.4, Rgb(0xF0AE3A)}, {1, Rgb(0xB9701A)}}));
    canvas.Move(-39, -29).Curve(-20, -22, 20, -22, 39, -29).Stroke(Rgb(0x9A5A12), 4);
    canvas.Move(-30, -82).Curve(-14, -76, 14, -76, 30, -82).Stroke(Rgb(0x9A5A12).Fade(.8), 3.5);
    canvas.Star(0, -54, 11, 5, .5).Fill(Rgb(0xFFF0B8));
    canvas.Move(-21, -82).Curve(-27, -66, -25, -48, -31, -34).Stroke(White.Fade(.7), 6);
}

// Carved from one trunk, with the marks of the chisel.
void DrawBear(Canvas& canvas)
{
    constexpr Tone Carved{Rgb(0xE2A668), Rgb(0xBE7B42), Rgb(0x85502A)};
    canvas.Oval(0, -2, 46, 10).Fill(Wood.dark);
    canvas.Rect({-46, -10, 92, 12}, 5).Fill(Wood.main);
    // Ears and feet come before the body and head, which then hide their inner parts. The arms are
    // painted later because they must lie across the belly.
    for (const double side : Sides) {
        canvas.Oval(side * 26, -100, 12, 12).Fill(Carved.dark);
        canvas.Oval(side * 25, -100, 7, 7).Fill(Carved.light);
        canvas.Oval(side * 27, -12, 17, 11).Fill(Carved.dark);
    }
    canvas.Oval(0, -38, 39, 36).Fill(Down(-74, -4, {Carved.light, Carved.main, Carved.dark}));
    canvas.Oval(0, -32, 23, 23).Fill(Mix(Carved.light, White, .25));
    canvas.Oval(0, -82, 34, 29).Fill(Down(-111, -54, {Carved.light, Carved.main}));
    canvas.Oval(0, -73, 17, 13).Fill(Mix(Carved.light, White, .45));
    canvas.Oval(0, -79, 7, 5).Fill(Ink);
    // With y growing downwards, angles between 0 and Pi lie below the centre, so this arc is a
    // smile. The .3 taken off at both ends keeps it short of a half circle.
    canvas.Arc(0, -72, 6, .3, Pi - .3).Stroke(Ink, 2.6);
    for (const double side : Sides) {
        canvas.Oval(side * 14, -89, 3.6, 4.4).Fill(Ink);
        // Each arm is a wide dark stroke with a narrower one slightly above it, so the dark
        // remains as an outline, heavier underneath.
        canvas.Move(side * 36, -48).Curve(side * 44, -36, side * 34, -26, side * 18, -30).Stroke(Carved.dark, 12);
        canvas.Move(side * 36, -50).Curve(side * 43, -38, side * 34, -29, side * 19, -33).Stroke(Carved.main, 8);
    }
    for (const auto& [x, y] :
         {std::pair(-24., -96.), {-8., -104.}, {20., -98.}, {-30., -52.}, {27., -56.}, {-30., -24.}, {30., -20.}})
        canvas.Move(x, y).Line(x + 6, y + 4).Stroke(Carved.dark.Fade(.7), 2.4);
    canvas.Rect({-8, -40, 16, 30}, 3).Fill(Iron.main); // its chisel
    canvas.Rect({-6, -48, 12, 12}, 4).Fill(Rgb(0xC94350));
}

// Drawn around its own origin rather than on the foot line, so the caller has to place it with a
// frame. The colour tints the boot and its sole; blade, cuff and laces stay the same.
void DrawSkate(Canvas& canvas, Colour colour)
{
    canvas.Move(-30, 26).Line(32, 26).Curve(44, 26, 46, 16, 42, 12).Stroke(Iron.dark, 8);
    canvas.Move(-30, 25).Line(32, 25).Curve(42, 25, 44, 16, 41, 12).Stroke(Iron.light, 4);
    canvas.Rect({-22, 10, 9, 16}, 2).Rect({16, 10, 9, 16}, 2).Fill(Iron.main);
    canvas.Move(-28, -44).Line(4, -44).Curve(4, -22, 8, -16, 26, -12).Curve(42, -8, 42, 12, 34, 12);
    canvas.Line(-26, 12).Curve(-34, 0, -24, -20, -28, -44).Fill(Down(-44, 12, {Mix(colour, White, .35), colour}));
    canvas.Rect({-32, -52, 40, 13}, 6).Fill(White);
    // Laces step down by 7 and to the right, their outer ends faster than their inner ones (5
    // against 4), following the boot as it widens towards the toe.
    for (int i = 0; i < 4; ++i)
        canvas.Move(-4 + i * 4., -33 + i * 7.).Line(9 + i * 5., -36 + i * 7.).Stroke(White, 3.4);
    canvas.Rect({-27, 7, 64, 6}, 3).Fill(Mix(colour, Bark, .45));
}

void DrawSkates(Canvas& canvas)
{
    canvas.Move(0, 4).Line(0, -40).Stroke(Wood.dark, 9);
    DrawBeam(canvas, 30);
    {
        // The block ends this frame, and the mirroring with it, before the second skate is placed.
        // Without it, the red skate would be positioned inside the blue one's turned and flipped
        // frame. The blue one is drawn first and so lies behind.
        Inside one(canvas, 20, -62, .98, .36);
        canvas.Scale(-1, 1);
        DrawSkate(canvas, Rgb(0x4F86C6));
    }
    Inside other(canvas, -16, -60, 1.06, -.3);
    DrawSkate(canvas, Rgb(0xE4525F));
}

void DrawRyeLoaf(Canvas& canvas)
{
    DrawBeam(canvas, 44);
    // The ears lean outwards and are painted before the loaf, which hides their lower stalks.
    // Grains sit in five pairs, 10 apart, with i % 2 alternating the two colours.
    for (const auto& [x, turn] : {std::pair(-50., -.5), {50., .5}}) { // ears of rye
        Inside ear(canvas, x, -10, 1, turn);
        canvas.Move(0, 6).Line(0, -40).Stroke(Rgb(0xC99A3F), 4);
        for (int i = 0; i < 5; ++i)
            for (const double side : Sides)
                canvas.Oval(side * 6, -24 - i * 10., 5, 8, side * .5).Fill(i % 2 ? Rgb(0xF3CB6B) : Rgb(0xE0AC48));
    }
    canvas.Oval(0, -36, 58, 42).Fill(Rgb(0x4A2A1C));
    canvas.Oval(0, -40, 57, 40).Fill(Down(-80, 0, {Rgb(0xA9683E), Rgb(0x7A4327), Rgb(0x5B301E)}));
    canvas.Oval(-4, -48, 43, 25).Fill(White.Fade(.22)); // flour
    for (int i = 0; i < 3; ++i) {
        // Starts are 22 apart but ends only 20, so the slashes grow steeper to the right: the
        // first runs 28 across, from -34 to -6, the last 24, from 10 to 34.
        canvas.Move(-34 + i * 22., -30 - i * 3.).Curve(-28 + i * 22., -50, -18 + i * 22., -62, -6 + i * 20., -66);
        canvas.Stroke(Rgb(0xF3D9B0), 7);
    }
    canvas.Move(-46, -48).Curve(-40, -64, -28, -72, -16, -74).Stroke(White.Fade(.45), 5);
}

// It sings whatever the weather.
void DrawLark(Canvas& canvas)
{
    constexpr Tone Plumage{Rgb(0xF0CFA0), Rgb(0xC9935E), Rgb(0x8A5A38)};
    canvas.Move(0, 4).Line(0, -26).Stroke(Wood.dark, 9);
    canvas.Move(-44, -26).Line(44, -26).Stroke(Wood.main, 10);
    canvas.Move(-34, -42)
        .Curve(-64, -46, -80, -38, -88, -30)
        .Line(-84, -44)
        .Line(-92, -48)
        .Curve(-76, -62, -54, -64, -34, -62)
        .Fill(Plumage.dark);
    canvas.Move(-40, -50).Curve(-36, -20, 14, -20, 28, -46).Curve(40, -66, 42, -78, 40, -92);
    canvas.Curve(32, -112, 4, -110, 0, -90)
        .Curve(-4, -76, -26, -76, -40, -50)
        .Fill(Down(-108, -26, {Plumage.light, Rgb(0xFFF1D8), Rgb(0xF3DDB8)}));
    // The wing lies over the finished body, and the feather strokes over the wing, so both must
    // follow the body's fill.
    canvas.Move(0, -84)
        .Curve(-8, -72, -30, -76, -42, -50)
        .Curve(-34, -34, -8, -34, 4, -48)
        .Curve(10, -60, 8, -74, 0, -84)
        .Fill(Down(-84, -36, {Plumage.main, Plumage.dark}));
    for (int i = 0; i < 3; ++i)
        canvas.Move(-32 + i * 9., -48 - i * 5.)
            .Curve(-24 + i * 9., -40 - i * 5., -14 + i * 8., -42 - i * 5., -4 + i * 4., -50 - i * 5.)
            .Stroke(Plumage.light, 3.4);
    canvas.Move(6, -100)
        .Curve(2, -116, -6, -122, -14, -122)
        .Curve(-10, -112, -6, -104, -2, -94)
        .Fill(Plumage.dark); // its crest
    // An open beak in a single outline: the point at (44, -86) is the notch between the upper tip
    // at (62, -106) and the lower one at (60, -80).
    canvas.Move(38, -94).Line(62, -106).Line(44, -86).Line(60, -80).Line(38, -80).Close().Fill(Honey.main);
    canvas.Oval(24, -93, 4.4, 5.2).Fill(Ink);
    canvas.Oval(25.6, -95, 1.6, 1.9).Fill(White);
    for (const auto& [x, y] : {std::pair(8., -62.), {20., -64.}, {14., -54.}, {26., -54.}})
        canvas.Oval(x, y, 2, 3.6, .3).Fill(Plumage.main);
    canvas.Move(-8, -28).Line(-8, -36).Move(8, -28).Line(8, -36).Stroke(Rgb(0xC97A52), 4);
    for (const auto& [x, y] : {std::pair(74., -112.), {88., -92.}}) {
        canvas.Oval(x, y, 6, 4.6, -.4).Fill(Rgb(0x4A3A48));
        canvas.Move(x + 5, y - 1).Line(x + 5, y - 20).Line(x + 13, y - 15).Stroke(Rgb(0x4A3A48), 3);
    }
}

void DrawPostHorn(Canvas& canvas)
{
    canvas.Move(0, 4).Line(0, -20).Stroke(Wood.dark, 9);
    DrawBeam(canvas, 30);
    canvas.Move(-66, -96).Curve(-40, -96, -34, -104, -10, -104).Arc(0, -62, 40, -Pi / 2, 1.36 * Pi);
    // The tube's path has to survive this stroke, since the next line strokes the same path again
    // with narrower, brighter bands. The arc sweeps 1.86 Pi, nearly a full turn, and ends close to
    // where the flared part begins.
    canvas.StrokeAndKeep(Brass.dark, 16);
    canvas.StrokeTwice(Brass.main, 11, Brass.light, 4);
    canvas.Move(-24, -92)
        .Line(34, -104)
        .Line(72, -124)
        .Curve(84, -110, 84, -86, 74, -74)
        .Line(36, -90)
        .Line(-20, -82)
        .Close();
    canvas.Fill(Down(-124, -76, {Brass.light, Brass.main, Brass.dark}));
    canvas.Oval(76, -99, 8, 26, -.1).Fill(Rgb(0x9A5A12));
    canvas.Oval(74, -99, 6, 22, -.1).Fill(Rgb(0x6E3A12));
    canvas.Rect({-76, -103, 12, 14}, 5).Fill(Brass.dark);
    canvas.Move(-20, -32)
        .Curve(-34, -14, -6, -8, -18, 8)
        .Move(-18, -32)
        .Curve(-6, -12, -34, -2, -4, 6)
        .Stroke(Rgb(0xC94350), 5);
    // The knot goes last to cover the spot where the two ribbon tails start, at x = -20 and -18.
    canvas.Oval(-19, -32, 8, 7).Fill(Rgb(0xE4525F));
}

// A goat in a railway cap.
void DrawPorter(Canvas& canvas)
{
    constexpr Colour Cloth = Rgb(0x35558C), Peak = Rgb(0x22314F);
    DrawGoat(canvas);
    // The cap's frame is fixed to where DrawGoat puts the head, so moving the head there means
    // moving this too. The cap is painted after the goat to sit over the horn's root, and its band
    // after the peak to cover the join.
    Inside head(canvas, 44, -113, 1, .22);
    canvas.Move(-21, -2).Curve(-36, -26, -14, -27, 2, -27).Curve(20, -27, 34, -22, 21, -2).Close();
    canvas.Fill(Down(-27, -2, {Mix(Cloth, White, .2), Cloth}));
    canvas.Move(12, -4).Curve(26, -6, 38, 0, 40, 6).Curve(30, 4, 20, 4, 10, 4).Close().Fill(Peak);
    canvas.Rect({-22, -8, 44, 9}, 4).Fill(Peak);
    canvas.Oval(8, -13, 5, 5).Fill(Brass.light);
}

// The functions here take only a canvas. That is why the goat's row uses DrawPorter, as DrawGoat
// also has a coat parameter, and a default argument doesn't carry over to a function pointer.
constexpr RoofThing Things[] = {
    {"cog", 112, DrawCog},       {"goat", 146, DrawPorter},        {"chimney pots", 146, DrawChimneyPots},
    {"cheese", 118, DrawCheese}, {"sledge", 124, DrawSledge},      {"great bell", 126, DrawGreatBell},
    {"bear", 116, DrawBear},     {"skates", 122, DrawSkates},      {"rye loaf", 84, DrawRyeLoaf},
    {"lark", 142, DrawLark},     {"post horn", 128, DrawPostHorn},
};

} // namespace

// Shading is mixed from the coat, so one colour restyles the animal, while horn, hooves, scarf and
// bell keep theirs. Far legs come before the body and near legs after it; neck, horn and ear
// precede the head, which covers their roots.
void DrawGoat(Canvas& canvas, Colour coat)
{
    const Colour shade = Mix(coat, Bark, .24), horn = Rgb(0xA98A68);
    // x places the hip and lean shifts the foot. For x = 22 and lean = 5 the leg runs from 17..29
    // at the top to 23..32 at the bottom, over a hoof at 22..33.
    const auto leg = [&](double x, double lean, Colour colour) {
        canvas.Lines({{x - 5, -40}, {x + lean - 4, -6}, {x + lean + 5, -6}, {x + 7, -40}}).Close().Fill(colour);
        canvas.Rect({x + lean - 5, -8, 11, 9}, 3).Fill(Rgb(0x5E4A44));
    };
    leg(-30, -4, shade);
    leg(22, 5, shade);
    canvas.Move(-52, -74)
        .Curve(-66, -84, -62, -96, -54, -98)
        .Curve(-54, -88, -46, -82, -40, -78)
        .Fill(coat); // its tail
    canvas.Move(-48, -70).Curve(-50, -90, 8, -86, 24, -84).Curve(40, -82, 40, -40, 26, -36);
    canvas.Curve(4, -28, -30, -28, -44, -38)
        .Curve(-52, -48, -50, -60, -48, -70)
        .Fill(Down(-88, -32, {coat, Mix(coat, Bark, .1)}));
    canvas.Move(-30, -32).Curve(-16, -24, 8, -26, 20, -34).Stroke(shade, 5);
    leg(-40, 0, coat);
    leg(12, 0, coat);
    canvas.Move(10, -80)
        .Curve(20, -96, 24, -104, 28, -110)
        .Line(54, -92)
        .Curve(46, -76, 40, -62, 30, -54)
        .Close()
        .Fill(coat); // neck
    canvas.Move(36, -116)
        .Curve(30, -138, 12, -142, 2, -136)
        .StrokeTwice(Mix(horn, Bark, .3), 9, Mix(horn, White, .25), 5);
    canvas.Move(26, -108).Curve(14, -110, 8, -102, 6, -96).Curve(16, -94, 24, -96, 30, -100).Fill(shade); // ear
    canvas.Move(26, -112).Curve(34, -124, 52, -122, 60, -110).Curve(70, -100, 78, -92, 74, -86);
    canvas.Curve(68, -80, 54, -82, 46, -86)
        .Curve(32, -88, 24, -98, 26, -112)
        .Fill(Down(-122, -82, {Mix(coat, White, .5), coat}));
    canvas.Move(54, -84).Curve(56, -72, 54, -64, 48, -58).Curve(46, -68, 46, -76, 48, -84).Fill(shade); // beard
    canvas.Oval(48, -106, 4, 5).Fill(Ink);
    canvas.Oval(49.4, -107.6, 1.5, 1.8).Fill(White);
    canvas.Oval(71, -91, 3, 2).Fill(Rgb(0xC98A86));
    canvas.Move(14, -74).Curve(24, -62, 34, -60, 42, -70).Stroke(Rgb(0xC94350), 6); // its bell
    canvas.Lines({{22, -62}, {34, -62}, {38, -46}, {18, -46}}).Close().Fill(Down(-62, -46, {Brass.light, Brass.dark}));
    canvas.Oval(28, -45, 3.4, 3).Fill(Brass.dark);
}

// Returns a view, not a copy. It stays valid for the whole run because the table has static
// storage, and its length follows the array, so a new row needs no change here.
std::span<const RoofThing> MountainThings()
{
    return Things;
}

} // namespace fernhill::art
