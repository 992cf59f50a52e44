/*
 * Draws nine toys and lists them by emoji in a table that ToyItems returns. Some pictures are put
 * together from smaller functions drawn around an origin of their own: the blocks, dice and
 * nesting dolls call one function several times with other tones and placements, and the teddy's
 * head also serves as the rocket's pilot. The caller sets place, scale and turn with an Inside,
 * and the part then draws in its own coordinates. As the paint goes on from back to front, an
 * Inside or a clip has to end before anything that should not be affected by it.
 */
#include "art/items/Bodies.h"
#include "art/items/Chains.h"

namespace fernhill::art {
namespace {

// These tones are shared by several toys, so a change to Sky, for example, shows in the kite, a
// block, the pips of a die, a doll's flower and the rocket.
constexpr Tone Sun{Rgb(0xFFF0A0), Rgb(0xFFC531), Rgb(0xB96C16)}, Sky{Rgb(0xA6DCFA), Rgb(0x3F98DC), Rgb(0x1F5690)},
    Teal{Rgb(0x9FEBDD), Rgb(0x2FB3A8), Rgb(0x14666A)}, Rose{Rgb(0xFFB4C8), Rgb(0xF25C86), Rgb(0x9C2852)},
    Flame{Rgb(0xFFF39A), Rgb(0xFF9A1F), Rgb(0xC2480F)};

void DrawBalloon(Canvas& canvas)
{
    const auto balloon = [&] {
        canvas.Move(0, 36).Curve(-28, 30, -48, 0, -48, -20).Curve(-48, -74, 48, -74, 48, -20);
        canvas.Curve(48, 0, 28, 30, 0, 36);
    };
    canvas.Move(0, 40).Curve(-14, 48, 14, 54, 2, 64).Stroke(Lacquer.dark, 4);
    // The knot's tip at y 30 lies behind the balloon, which ends at 36, and the knot in turn
    // covers the start of the string at 40.
    DrawBody(canvas, Lacquer, [&] { canvas.Lines({{0, 30}, {9, 44}, {-9, 44}}).Close(); }, 4);
    DrawBody(canvas, Lacquer, balloon, 20);
    canvas.Oval(-21, -34, 9, 16, .55).Fill(White.Fade(.85));
    canvas.Oval(-32, -9, 4.5, 6, .2).Fill(White.Fade(.7));
}

void DrawYoyo(Canvas& canvas)
{
    const auto string = [&] { // ends in a loop for the finger
        canvas.Move(40, -10).Curve(66, 14, 66, 50, 44, 56).Oval(31, 54, 13, 8, .2);
    };
    DrawCord(canvas, Cream, string, 4.5);
    // The rear disc comes first. Its centre is (6, -11.4) and that of the front one (-7, -6.2), so
    // a rim of the rear disc shows at the upper right.
    for (const double x : {6., -7.})
        DrawBody(canvas, Teal, [&] { canvas.Oval(x, -9 - x * .4, 49, 49); }, 14);
    DrawBody(canvas, Sun, [&] { canvas.Oval(-7, -6, 32, 32); }, 9);
    canvas.Star(-7, -5, 22).Fill(Lacquer.main);
    DrawShine(canvas, -33, -36, 24, -.8);
}

void DrawKite(Canvas& canvas)
{
    // The tail is drawn outside the kite's turned coordinates, so its start has to be matched by
    // hand. The kite's lowest point (0, 60), turned by .55 and moved by (16, -14), lands at about
    // (-15, 37), next to the tail's start at (-14, 38).
    const auto tail = [&] { canvas.Move(-14, 38).Curve(-20, 64, -42, 62, -46, 42).Curve(-48, 28, -58, 28, -58, 8); };
    const auto ribbon = [&] { canvas.Lines({{0, 0}, {14, -9}, {14, 9}}).Close(); };
    DrawCord(canvas, Sky, tail, 3);
    for (const auto& [x, y, turn] : {std::tuple(-31., 55., .2), {-57., 20., 1.3}}) {
        const Inside bow(canvas, x, y, 1, turn);
        BothSides(canvas, [&] { DrawBody(canvas, Rose, ribbon, 3); });
    }
    const Inside here(canvas, 16, -14, 1, .55);
    // One quarter of the kite. The signs of x and y choose which, and the four share the corner
    // (0, -10), where the spars would cross.
    const auto drawPanel = [&](const Tone& tone, double x, double y) {
        DrawBody(canvas, tone, [&] { canvas.Lines({{0, -10}, {x, -10}, {0, y}}).Close(); }, 8);
    };
    drawPanel(Lacquer, -47, -54);
    drawPanel(Sun, 47, -54);
    drawPanel(Sky, -47, 60);
    drawPanel(Enamel, 47, 60);
}

// Draws one block with its front face centred a unit below (x, y). The first box starts 8 units
// higher than the second and is mostly covered by it, so what remains is a strip that reads as the
// top side. The pale panel and the letter share the front's centre, y 1.
void DrawBlock(Canvas& canvas, const Tone& tone, const char* letter, double x, double y, double turn)
{
    const Inside here(canvas, x, y, 1, turn);
    DrawBody(canvas, tone, [&] { canvas.Rect({-27, -33, 54, 40}, 8); }, 4);
    DrawBody(canvas, tone, [&] { canvas.Rect({-27, -25, 54, 52}, 8); });
    canvas.Rect({-19, -17, 38, 36}, 6).Fill(Cream.light);
    Write(canvas, letter, 0, 1, 34, tone.dark, Align::Middle);
}

void DrawBlocks(Canvas& canvas)
{
    DrawBlock(canvas, Sky, "A", -31, 34, 0);
    DrawBlock(canvas, Sun, "C", 31, 34, 0);
    // The lower blocks have their tops at 34 - 33 = 1 and this one its bottom at -27 + 27 = 0, so
    // it rests on them.
    DrawBlock(canvas, Lacquer, "B", 3, -27, -.12);
}

// The corner that looks at us is at 0, 0.
void DrawDie(Canvas& canvas, const Tone& tone, Colour pips)
{
    // The whole outline is painted in the plain tone first. The top is then covered in a lighter
    // mix and the right side in a darker one, and what is left over is the left side, so that face
    // has no path of its own.
    const auto cube = [&] { canvas.Lines({{0, -44}, {40, -24}, {38, 22}, {0, 46}, {-38, 22}, {-40, -24}}).Close(); };
    DrawBody(canvas, tone, cube, 4);
    // The corners stay a unit or two inside the outline so that the dark edge around the die is
    // not painted over.
    canvas.Lines({{0, -42}, {38, -23}, {0, 0}, {-38, -23}}).Close().Fill(Mix(tone.main, tone.light, .75));
    canvas.Lines({{0, 0}, {38, -23}, {36, 21}, {0, 44}}).Close().Fill(Mix(tone.main, tone.dark, .35));
    canvas.Move(-37, -22).Line(0, 0).Line(37, -22).Stroke(tone.light, 4);
    canvas.Move(0, 0).Line(0, 43).Stroke(tone.light, 4);
    canvas.Oval(0, -22, 10, 6).Fill(pips);
    // One pip is on top, two are on the left and three on the right. The sign of x tells the side
    // and so the tilt. The first pair sets the type for the list, and it must be double because
    // one pip stands at 19.5.
    for (const auto& [x, y] : {std::pair(-29., -4.), {-10., 27.}, {29., -5.}, {19.5, 10.}, {10., 26.}})
        canvas.Oval(x, y, 5, 7, x < 0 ? -.35 : .35).Fill(pips);
}

void DrawDice(Canvas& canvas)
{
    {
        // The block ends this placement before the near die sets its own; otherwise the second
        // shift, scale and turn would be added to the first.
        const Inside far(canvas, 32, -26, .76, .3);
        DrawDie(canvas, Cream, Sky.main);
    }
    const Inside near(canvas, -18, 13, 1.04, -.12);
    DrawDie(canvas, Lacquer, White);
}

// Used for ears and feet. The inner oval is 54 percent of the outer and one unit lower: an ear of
// 15 gets an inside of 8.1.
void DrawPad(Canvas& canvas, double x, double y, double width, double height, Colour inner)
{
    DrawBody(canvas, Fur, [&] { canvas.Oval(x, y, width, height); });
    canvas.Oval(x, y + 1, width * .54, height * .54).Fill(inner);
}

// The head is centred on 0, 0 and sets no placement itself, because DrawTeddy and DrawRocket put
// it in different places and sizes. A change here shows in both.
void DrawTeddyHead(Canvas& canvas)
{
    for (const int side : {-1, 1})
        DrawPad(canvas, side * 30, -26, 15, 15, Icing.main);
    DrawBody(canvas, Fur, [&] { canvas.Oval(0, 0, 42, 35); }, 14);
    DrawBody(canvas, Crumb, [&] { canvas.Oval(0, 12, 18, 14); }, 4);
    canvas.Oval(0, 6, 7, 5).Fill(Cocoa.dark);
    canvas.Move(-6, 16).Curve(-3, 20, 3, 20, 6, 16).Stroke(Cocoa.dark, 2.5);
    for (const int side : {-1, 1}) {
        DrawEye(canvas, side * 20, -2, 5.5);
        canvas.Oval(side * 28, 10, 6, 4).Fill(Icing.main.Fade(.6));
    }
}

void DrawTeddy(Canvas& canvas)
{
    // The arms come before the body, which covers their inner ends, and the feet come after it to
    // stand in front. Multiplying the tilt by side keeps the two arms mirrored.
    for (const int side : {-1, 1})
        DrawBody(canvas, Fur, [&] { canvas.Oval(side * 42, 14, 13, 20, side * -.6); });
    DrawBody(canvas, Fur, [&] { canvas.Oval(0, 26, 36, 34); }, 12);
    canvas.Oval(0, 30, 21, 21).Fill(Fur.light);
    for (const int side : {-1, 1})
        DrawPad(canvas, side * 30, 50, 17, 14, Fur.light);
    {
        const Inside head(canvas, 0, -24);
        DrawTeddyHead(canvas);
    }
    // The bow goes on last, over the place where the head, ending at y 11, overlaps the body.
    DrawBow(canvas, 0, 10, 24, Lacquer);
}

// Stands on 0, 0.
void DrawDoll(Canvas& canvas, const Tone& tone, const Tone& flower)
{
    const auto body = [&] {
        canvas.Move(-26, 0).Curve(-50, -16, -44, -50, -30, -64).Curve(-40, -88, -30, -120, 0, -120);
        canvas.Curve(30, -120, 40, -88, 30, -64).Curve(44, -50, 50, -16, 26, 0).Curve(14, 5, -14, 5, -26, 0);
    };
    DrawBody(canvas, tone, body, 16);
    DrawBody(canvas, Crumb, [&] { canvas.Oval(0, -84, 21, 21); }, 4);
    canvas.Move(-20, -86).Curve(-18, -108, 18, -108, 20, -86).Curve(14, -92, 4, -94, 0, -100); // parted hair
    canvas.Curve(-4, -94, -14, -92, -20, -86).Fill(Cocoa.dark);
    for (const int side : {-1, 1}) {
        DrawEye(canvas, side * 8, -82, 3.4);
        canvas.Oval(side * 13, -75, 4.5, 3.2).Fill(Rose.main.Fade(.6));
    }
    canvas.Move(-4, -73).Curve(-2, -70, 2, -70, 4, -73).Stroke(Lacquer.dark, 2.5);
    DrawBody(canvas, Cream, [&] { canvas.Oval(0, -29, 27, 24); }, 5);
    // Moves the origin to the middle of the apron, so that the petals and the flower's centre can
    // be drawn around 0, 0.
    const Inside here(canvas, 0, -28);
    DrawPetals(canvas, 5, 18, 16, .8, flower);
    canvas.Oval(0, 0, 5, 5).Fill(Sun.main);
}

void DrawNestingDolls(Canvas& canvas)
{
    {
        // As a doll stands on its origin and is 120 high, the shift sets the floor and the scale
        // sets the height. This one reaches from y 59 up to about -60, and the small one from 61
        // up to 61 - 72 = -11.
        const Inside big(canvas, -17, 59, .99);
        DrawDoll(canvas, Lacquer, Sky);
    }
    const Inside small(canvas, 37, 61, .6);
    DrawDoll(canvas, Teal, Rose);
}

void DrawRockingHorse(Canvas& canvas)
{
    constexpr Tone Coat{White, Rgb(0xFFF0E0), Rgb(0xA8705E)}, Mane{Rgb(0xE3BCFF), Rgb(0xA45CE8), Rgb(0x5A2C98)};
    const auto tail = [&] {
        canvas.Move(46, -10).Curve(62, -22, 74, -6, 67, 10).Curve(62, 20, 72, 28, 65, 40).Curve(50, 38, 44, 24, 50, 10);
        canvas.Close();
    };
    // The outline goes clockwise from the back of the head along the back, the hind leg, the belly
    // and the foreleg, and comes back to its first point, so it needs no Close.
    const auto horse = [&] {
        canvas.Move(-20, -54)
            .Curve(0, -46, 4, -24, 10, -16)
            .Curve(20, -11, 28, -16, 38, -15)
            .Curve(56, -11, 56, 8, 52, 20);
        canvas.Curve(50, 30, 55, 38, 56, 50).Line(38, 50).Curve(36, 36, 32, 30, 24, 24).Curve(14, 28, 2, 28, -8, 24);
        canvas.Curve(-14, 32, -18, 38, -20, 50).Line(-38, 50).Curve(-39, 34, -35, 24, -33, 10);
        canvas.Curve(-36, 0, -32, -8, -30, -14).Curve(-36, -14, -38, -13, -43, -9).Curve(-54, -2, -68, -10, -65, -23);
        canvas.Curve(-62, -36, -54, -46, -42, -53).Curve(-36, -57, -28, -57, -20, -54);
    };
    const auto mane = [&] {
        canvas.Move(-38, -56)
            .Curve(-24, -70, 0, -64, 2, -48)
            .Curve(16, -44, 18, -30, 12, -24)
            .Curve(20, -14, 14, -2, 4, -2);
        canvas.Curve(2, -12, -8, -14, -7, -23).Curve(-18, -27, -18, -35, -17, -40).Curve(-28, -42, -34, -46, -38, -56);
    };
    const auto saddle = [&] {
        canvas.Move(8, -20).Curve(18, -13, 28, -16, 37, -19).Curve(40, -8, 40, 2, 35, 10).Curve(26, 14, 18, 14, 10, 10);
        canvas.Curve(8, 0, 9, -10, 8, -20);
    };
    const Inside here(canvas, 0, 1, .96);
    // Tail and ear are painted before the horse so that its coat covers their roots; mane and
    // saddle lie on the coat and so have to follow it.
    DrawBody(canvas, Mane, tail, 6);
    DrawBody(canvas, Coat, [&] { canvas.Lines({{-34, -50}, {-31, -68}, {-19, -52}}).Close(); }, 4);
    DrawBody(canvas, Coat, horse, 8);
    DrawBody(canvas, Mane, mane, 7);
    DrawBody(canvas, Lacquer, saddle, 6);
    canvas.Move(12, 5).Curve(20, 9, 27, 9, 35, 5).Stroke(Sun.main, 5);
    canvas.Move(-54, -38).Curve(-48, -30, -46, -20, -47, -10).Stroke(Lacquer.main, 5);
    DrawEye(canvas, -38, -36, 6);
    canvas.Oval(-36, -24, 5, 4).Fill(Rose.main.Fade(.5));
    canvas.Oval(-58, -20, 2.5, 3).Fill(Coat.dark);
    // The control points at y 63 pull the runner down to 58 in the middle: (43 + 3 * 63 + 3 * 63 +
    // 43) / 8. It is painted over the hooves, which end at 50, and the two balls then cap its
    // ends.
    DrawCord(canvas, Sky, [&] { canvas.Move(-62, 43).Curve(-34, 63, 34, 63, 62, 43); }, 11);
    for (const double x : {-62., 62.})
        DrawBall(canvas, Sun, x, 43, 7);
}

void DrawRocket(Canvas& canvas)
{
    const Inside here(canvas, 4, -2, .98, .7);
    const auto flame = [&] { canvas.Move(-18, 34).Curve(-26, 54, -8, 56, 0, 76).Curve(8, 56, 26, 54, 18, 34).Close(); };
    const auto fin = [&] { canvas.Move(24, -4).Curve(50, 10, 52, 34, 44, 54).Curve(38, 40, 28, 36, 16, 34).Close(); };
    // Lays down the pointed top from left to right and leaves the path open at (32, -26). Hull and
    // nose both carry on from there and return to (-32, -26), so their upper edges match exactly.
    // A change to the last point has to suit both.
    const auto tip = [&] { canvas.Move(-32, -26).Curve(-28, -50, -14, -76, 0, -76).Curve(14, -76, 28, -50, 32, -26); };
    const auto hull = [&] {
        tip();
        canvas.Curve(37, -2, 34, 18, 24, 36).Line(-24, 36).Curve(-34, 18, -37, -2, -32, -26);
    };
    const auto nose = [&] {
        tip();
        canvas.Curve(14, -34, -14, -34, -32, -26);
    };
    // The flame starts at y 34, above the hull's lower edge at 36, so the hull and the gilt band
    // hide where it begins.
    DrawBody(canvas, Flame, flame, 6);
    canvas.Move(-8, 36).Curve(-10, 48, -2, 50, 0, 62).Curve(2, 50, 10, 48, 8, 36).Fill(Flame.light);
    BothSides(canvas, [&] { DrawBody(canvas, Sky, fin, 7); });
    DrawBody(canvas, Cream, hull, 14);
    DrawBody(canvas, Lacquer, nose, 8);
    DrawBody(canvas, Gilt, [&] { canvas.Rect({-26, 28, 52, 12}, 5); }, 4);
    DrawBody(canvas, Gilt, [&] { canvas.Oval(0, 2, 23, 23); }, 5); // a porthole with the pilot
    // The fill has to keep the path, because the next line turns the same oval into the clip. The
    // clip holds for the rest of the function, so anything outside the porthole must be drawn
    // before it.
    canvas.Oval(0, 2, 18, 18).FillAndKeep(Sky.main);
    canvas.Clip();
    // At a scale of .42 the head is about 17.6 units to either side in a porthole of 18, and the
    // clip cuts the ears. The turn of -.5 takes back most of the rocket's .7, so the pilot leans
    // by just .2.
    const Inside pilot(canvas, 0, 6, .42, -.5);
    DrawTeddyHead(canvas);
}

// The teddy's emoji stands alone for the teddy and also begins the key of the blocks, so the full
// string decides which picture is meant.
constexpr OwnEmoji Items[] = {
    {"🎈", DrawBalloon}, {"🪀", DrawYoyo},         {"🪁", DrawKite},         {"🧸🧱", DrawBlocks}, {"🎲", DrawDice},
    {"🧸", DrawTeddy},   {"🪆", DrawNestingDolls}, {"🎠", DrawRockingHorse}, {"🚀", DrawRocket},
};

} // namespace

// The table has static storage, so callers may hold on to the view. The name Items can recur
// elsewhere because this one sits in an unnamed namespace.
std::span<const OwnEmoji> ToyItems()
{
    return Items;
}

} // namespace fernhill::art
