// Where people of the town go to be by themselves, or with a few others.

#include "art/Dice.h"
#include "art/town/HouseParts.h"
#include "art/town/Landmarks.h"

#include <cmath>
#include <tuple>

namespace fernhill::art {

namespace {

constexpr Colour Water = Rgb(0x74C6D6), DeepWater = Rgb(0x4FA9C0), Brass = Rgb(0xF3BE45);
constexpr Colour Planks = Rgb(0xDDA869), DarkPlanks = Rgb(0xA5713F);
constexpr double Deep = .38; // how dark shades are here

// One clump of a crown. The radius counts sideways; DrawLeaves makes the clump slightly flatter
// than it is wide.
struct Ball {
    double x, y, radius;
};

// Paints the balls in the order of the list, so a later one covers an earlier one. Each gets its
// own shade, from a lighter top to the plain colour at the bottom. The shade spans the full radius
// though the oval is only .92 of it high: a ball of radius 50 at -200 is shaded from -250 to -150
// and reaches from -246 to -154.
void DrawLeaves(Canvas& canvas, std::initializer_list<Ball> balls, Colour colour)
{
    for (const auto& [x, y, radius] : balls)
        canvas.Oval(x, y, radius, radius * .92).Fill(Down(y - radius, y + radius, {Mix(colour, White, .16), colour}));
}

// ---- The tree house

void DrawLadder(Canvas& canvas, double x, double top, double lean, bool isRuin)
{
    // The rails stand 17 to either side of x at the foot and 15 at the top, where lean moves them
    // both sideways. The value of top is negative, as up is negative here, and it must not be zero
    // because the rungs divide by it.
    for (const double side : Sides)
        canvas.Move(x + side * 15 + lean, top).Line(x + side * 17, 2).Stroke(DarkPlanks, 7);
    // This limit keeps the rungs below the top. With top at -136 it is 122, so i runs from 0 to 6
    // and the rungs lie between -14 and -128; an eighth would be at -147.
    for (int i = 0; i * 19 < -top - 14; ++i) {
        // Rungs 1, 4, 7 and so on are gone from a ruin. On a ladder of seven that leaves five.
        if (isRuin && i % 3 == 1)
            continue;
        // Moves the rung along with the leaning rails: y / top grows from 0 at the ground to 1 at
        // the top. With top -136 and lean 14, the rung at -71 shifts by about 7.3.
        const double y = -14 - i * 19, at = x + lean * y / top;
        // In a ruin the right end of the odd rungs sinks by 7, so they hang aslant.
        canvas.Move(at - 15, y).Line(at + 15, y + (isRuin && i % 2 ? 7 : 0)).Stroke(Planks, 6);
    }
}

// Draws the hut around x 0 with its floor at y 0, so the caller can place and tilt it as a whole.
// The walls come first, then door and window, then one of three roofs chosen by look, and last the
// hole of a ruin.
void DrawHut(Canvas& canvas, const Dress& dress)
{
    const double w = 132, h = 92;
    canvas.Rect({-w / 2, -h, w, h}, 4).Fill(Down(-h, 0, {Planks, Mix(Planks, Bark, .3)}));
    // The seams between the boards, at -49, -32 and on to 53, gather in one path, which the stroke
    // after the loop draws in one go.
    for (double x = -w / 2 + 17; x < w / 2; x += 17)
        canvas.Move(x, -h).Line(x, 0);
    canvas.Stroke(DarkPlanks.Fade(.7), 2.5);
    DrawDoor(canvas, 34, 32, 62, dress.colours.awning);
    {
        // Turns the window by about ten degrees around a point of the wall. Sill and flowers are
        // drawn in the same block so that they tilt with it, while the roof below is drawn upright
        // again.
        const Inside crooked(canvas, -30, -50, 1, -.17);
        DrawWindow(canvas, 0, -20, 38, 36, !dress.isRuin);
        canvas.Rect({-25, 20, 50, 8}, 3).Fill(DarkPlanks);
        // Five flowers, 9 apart from -18 to 18. The odd ones stand 3 higher and have the other
        // colour.
        if (!dress.isRuin)
            for (int i = 0; i < 5; ++i)
                canvas.Oval(-18 + i * 9, 17 - i % 2 * 3, 5.5, 5.5).Fill(i % 2 ? Rgb(0xF2708A) : Rgb(0xFFD45C));
    }
    if (dress.look == 1) { // a tent of sailcloth
        canvas.Move(-w / 2 - 18, -h + 8).Curve(-w * .3, -h - 20, -14, -h - 46, 0, -h - 74);
        canvas.Curve(14, -h - 46, w * .3, -h - 20, w / 2 + 18, -h + 8).Close();
        // The outline is kept after filling because the clip below needs it once more for the
        // stripes.
        canvas.FillAndKeep(Lit(-h - 74, -h, dress.colours.roof));
        // Has to come before the clip, so that the clip ends with this block and does not cut off
        // what is drawn later.
        const Inside stripes(canvas);
        canvas.Clip();
        // Each stripe is a wedge that starts 6 above the tip of the tent and ends 2 below its hem.
        // The clip trims both ends, so the stripes meet the edge without a gap.
        for (const double x : {-62., -18., 26.})
            canvas.Lines({{0, -h - 80}, {x, -h + 10}, {x + 20, -h + 10}}).Close().Fill(White.Fade(.85));
    } else if (dress.look == 2) { // a mushroom's cap
        canvas.Move(-w / 2 - 22, -h + 10).Curve(-w / 2 - 10, -h - 88, w / 2 + 10, -h - 88, w / 2 + 22, -h + 10);
        // The curve does not reach its control points at -h - 88. Its highest point is a quarter
        // of the way from there back to the ends, at -h - 63.5, which is why the shade starts at
        // -h - 66.
        canvas.Close().Fill(Lit(-h - 66, -h + 10, dress.colours.roof));
        // The first entry is written out as a std::tuple of doubles because it gives the whole
        // list its type; bare braces alone could not be deduced. The heights count from the top of
        // the wall.
        for (const auto& [x, y, r] : {std::tuple(-48., -8., 9.), {-18., -38., 11.}, {20., -16., 9.}, {46., -30., 8.}})
            canvas.Oval(x, -h + y, r, r * .85).Fill(Rgb(0xFFF8EC));
    } else {
        // Any look other than 1 or 2 gets this roof, so an unknown value still leaves the hut
        // covered.
        DrawRoofSlope(canvas, w, -h, 50, dress.colours.roof, 38, 16);
    }
    // Comes after the roofs, whichever was chosen, and is placed from the top of the wall that all
    // three share.
    if (dress.isRuin)
        DrawRoofHole(canvas, -22, -h - 18, 1.1);
}

// An oak that carries a detective's office: a ladder, a crooked window, and the highest seat far and wide.
void DrawTreeHouse(Canvas& canvas, const Dress& dress)
{
    constexpr Colour Dark = Rgb(0x3F8A3A), Main = Rgb(0x5BA845), Light = Rgb(0x86C65C);
    DrawPlot(canvas, 200, 19);
    // The crown lies behind everything else, so it is painted before the trunk. Three passes go
    // from dark to light, the lightest with the smallest balls. A ruin has bare limbs instead.
    if (!dress.isRuin) {
        DrawLeaves(canvas, {{-112, -190, 56}, {112, -196, 58}, {-78, -262, 62}, {84, -268, 60}, {0, -300, 70}}, Dark);
        DrawLeaves(canvas, {{-62, -292, 46}, {58, -300, 46}, {0, -322, 48}, {-118, -214, 36}, {120, -222, 36}}, Main);
        DrawLeaves(canvas, {{-30, -336, 28}, {-88, -296, 24}, {92, -300, 22}}, Light);
    } else {
        // Each limb leaves its foot straight upwards, then bends to the tip. The second control
        // point lies 44 below the tip and .3 of the way back towards the foot: for the first limb
        // that is -140 + 28 * .3 = -131.6 across and -218 up.
        for (const auto& [x, y, tipX, tipY] : {std::tuple(-112., -184., -140., -262.),
                                               {-80., -178., -104., -276.},
                                               {-6., -240., -46., -330.},
                                               {4., -240., 40., -346.},
                                               {84., -184., 104., -284.},
                                               {112., -190., 138., -258.}})
            canvas.Move(x, y).Curve(x, y - 30, tipX + (x - tipX) * .3, tipY + 44, tipX, tipY).Stroke(Rgb(0x7E5A44), 9);
        // Twigs, thinner than the limbs and drawn over them.
        for (const auto& [x, y, tipX, tipY] : {std::tuple(-134., -222., -146., -230.),
                                               {-96., -240., -76., -270.},
                                               {-28., -290., -64., -300.},
                                               {26., -300., 62., -318.},
                                               {98., -246., 80., -276.},
                                               {136., -226., 146., -224.}})
            canvas.Move(x, y).Line(tipX, tipY).Stroke(Rgb(0x7E5A44), 5);
    }
    // Trunk and branches
    canvas.Move(-62, 6).Curve(-30, -8, -34, -70, -40, -118).Curve(-58, -150, -94, -166, -120, -178);
    // Still the one outline begun above: it goes along the left branch, up the middle fork to -250
    // and on to the right branch. Nothing may be filled or stroked before it is closed.
    canvas.Line(-112, -194).Curve(-74, -182, -46, -176, -22, -172).Line(-12, -250).Line(14, -250).Line(24, -172);
    canvas.Curve(48, -176, 80, -186, 112, -198).Line(120, -182).Curve(92, -166, 58, -150, 40, -118);
    canvas.Curve(34, -70, 32, -8, 66, 6).Close().Fill(Down(-250, 6, {Rgb(0xA9714A), Rgb(0x7E4E30)}));
    canvas.Move(-14, -20).Curve(-18, -50, -10, -80, -16, -108).Move(12, -14).Curve(16, -44, 8, -74, 14, -100);
    canvas.Stroke(Rgb(0x5F3A24).Fade(.6), 4);
    // The foot of the mast reaches 4 into the fork, which ends at -250. It is drawn before the
    // hut, as the tent roof rises to about -136 - 166 = -302 and has to hide the lower part of the
    // mast.
    if (!dress.isRuin) // the mast of the seat above all
        canvas.Move(1, -352).Line(1, -246).Stroke(DarkPlanks, 6);
    // The platform and what stands on it
    for (const double side : Sides)
        canvas.Move(side * 78, -128).Line(side * 30, -84).Stroke(DarkPlanks, 9);
    // Covers the upper ends of the two struts, which stop at -128, inside the platform.
    canvas.Rect({-108, -138, 216, 14}, 5).Fill(Down(-138, -124, {Planks, DarkPlanks}));
    {
        // The floor of the hut lies 2 below the top of the platform, so no gap shows under the
        // tilted wall. A ruin leans twice as far, and to the other side.
        const Inside hut(canvas, 4, -136, 1, dress.isRuin ? .07 : -.035);
        DrawHut(canvas, dress);
    }
    for (const double x : {-102., -84., 88., 104.})
        canvas.Rect({x - 3, -168, 6, 32}, 2).Fill(Planks);
    canvas.Rect({-106, -170, 28, 6}, 3).Rect({82, -170, 28, 6}, 3).Fill(DarkPlanks);
    // The ladder starts at the ground and ends at the floor of the hut, at -136. Its lean of 14
    // brings the upper end from -64 to -50.
    DrawLadder(canvas, -64, -136, 14, dress.isRuin);
    // A ruin ends here: it has no sign, no seat, no flag and no leaves in front.
    if (dress.isRuin)
        return;
    // The sign of the office, and a seat above all
    canvas.Move(70, -124).Line(70, -104).Move(94, -124).Line(94, -104).Stroke(Linen, 3);
    // The board begins at -106 and so covers the lower ends of the two straps, which reach down to
    // -104.
    canvas.Rect({58, -106, 48, 36}, 6).FillAndStroke(Paper, DarkPlanks, 4);
    canvas.Oval(79, -91, 8.5, 8.5).Stroke(Ink, 4);
    // The handle starts about 9.2 from the middle of the lens, within the width of its ring, so
    // the two join.
    canvas.Move(85, -84).Line(94, -76).Stroke(Ink, 5);
    canvas.Rect({-16, -360, 34, 9}, 3).Fill(Planks);
    canvas.Move(12, -358).Line(12, -392).Stroke(DarkPlanks, 4);
    canvas.Lines({{13, -392}, {46, -383}, {13, -370}}).Close().Fill(dress.colours.roof);
    // These last clumps come in front and overlap both ends of the platform, which reaches 108 to
    // either side.
    DrawLeaves(canvas, {{-128, -156, 30}, {128, -158, 32}}, Main);
    DrawLeaves(canvas, {{-134, -166, 15}, {122, -170, 15}}, Light);
}

// ---- The dovecote

void DrawDove(Canvas& canvas, double x, double y, double side, bool flies = false)
{
    // The dove sits on the point x, y.
    const Inside dove(canvas, x, y);
    // The shapes below look to the right, with the beak at 21. A side of -1 mirrors them to look
    // left; other values would also stretch the dove.
    canvas.Scale(side, 1);
    constexpr Colour Edge = Rgb(0xA9B4C4);
    // The raised wing is drawn before the body, which then covers its root. A sitting dove gets a
    // folded wing on top of the body instead.
    if (flies) {
        canvas.Move(-2, -8).Curve(-14, -30, -2, -38, 6, -34).Curve(8, -24, 8, -14, 4, -8).Close();
        canvas.FillAndStroke(White, Edge, 2);
    }
    canvas.Move(-22, -4).Line(-8, -8).Curve(-2, -16, 8, -16, 10, -10).Curve(12, 2, -6, 4, -12, 0).Close();
    canvas.FillAndStroke(White, Edge, 2);
    canvas.Oval(10, -14, 6, 5.5).Fill(White);
    canvas.Lines({{15, -15}, {21, -12}, {15, -11}}).Close().Fill(Honey.main);
    canvas.Oval(11.5, -15, 1.4, 1.6).Fill(Ink);
    if (!flies)
        canvas.Move(-10, -5).Curve(-4, -10, 2, -8, 4, -4).Stroke(Edge, 2);
}

// The point x, y is the centre of the round top and not of the whole hole, which reaches from y -
// 11 down to y + 14.
void DrawPigeonhole(Canvas& canvas, double x, double y, const Dress& dress)
{
    canvas.Arc(x, y, 11, Pi, 0)
        .Line(x + 11, y + 14)
        .Line(x - 11, y + 14)
        .Close()
        .FillAndStroke(dress.isRuin ? Gloom : Rgb(0x5F4650), White, 4);
}

// Built from the ground up: foot, brackets, loft, shelves, roof, and the perch on top. The look
// chooses the shape of the roof and with it the height of the perch. Doves come last, and only
// where the house is no ruin.
void DrawDovecote(Canvas& canvas, const Dress& dress)
{
    const Colour wall = dress.colours.wall, roof = dress.colours.roof;
    DrawPlot(canvas, 150, 19);
    // A stone foot, and above it a wider loft on brackets
    canvas.Lines({{-54, 0}, {-46, -128}, {46, -128}, {54, 0}})
        .Close()
        .Fill(Down(-128, 0, {Rgb(0xE4DBCD), Rgb(0xB8AC9C)}));
    // Six rows of four stones, 20 apart in height. Odd rows move 9 to the right so that the joints
    // do not line up. The dice decide only the width, 14 to 20, which leaves at least 4 of the 24
    // between two stones free.
    Dice dice(12);
    for (int row = 0; row < 6; ++row)
        for (int i = 0; i < 4; ++i)
            canvas.Rect({-46. + i * 24 + row % 2 * 9, -16. - row * 20, dice.Between(14, 20), 11}, 4)
                .Fill(White.Fade(.4));
    DrawDoor(canvas, 0, 36, 58, dress.colours.awning);
    // The brackets reach up to -132, 4 behind the loft that is painted next, so nothing shows
    // between them.
    for (const double side : Sides)
        canvas.Lines({{side * 46, -104}, {side * 68, -132}, {side * 46, -132}}).Close().Fill(DarkPlanks);
    canvas.Rect({-70, -232, 140, 104}, 5).Fill(Down(-232, -128, {Mix(wall, White, .3), Mix(wall, Rgb(0xB98A55), .2)}));
    for (const double x : {-67., 67.})
        canvas.Move(x, -232).Line(x, -128).Stroke(DarkPlanks, 8);
    // Two shelves with four holes above each. A hole is centred 22 above its shelf and reaches 14
    // down, so 8 of wall remain below it.
    for (const double y : {-178., -130.}) {
        canvas.Rect({-82, y, 164, 9}, 4).Fill(Down(y, y + 9, {Planks, DarkPlanks}));
        for (const double x : {-44., -15., 15., 44.})
            DrawPigeonhole(canvas, x, y - 22, dress);
    }
    // The shadow of the roof on the wall, painted before the roof so that the roof covers its
    // upper edge.
    canvas.Rect({-70, -232, 140, 10}).Fill(Night.Fade(.18));
    if (dress.look == 1) { // like a straw hat
        canvas.Move(-96, -220).Curve(-64, -300, 64, -300, 96, -220).Curve(40, -208, -40, -208, -96, -220).Close();
        canvas.Fill(Down(-282, -214, {Rgb(0xF6DA94), Rgb(0xD2A04A)}));
        // Thirteen straws fan out from the crown to the brim: the outermost run from 42 to 87.
        // They form one path, drawn by the stroke after the loop.
        for (int i = -6; i <= 6; ++i)
            canvas.Move(i * 7, -276).Curve(i * 11, -256, i * 14, -234, i * 14.5, -216);
        canvas.Stroke(Rgb(0xA9782F).Fade(.55), 3);
        canvas.Rect({-24, -288, 48, 16}, 7).Fill(Rgb(0xF2CE80));
    } else if (dress.look == 2) { // an onion
        canvas.Move(-88, -222).Curve(-104, -262, -52, -286, -26, -302).Curve(-12, -312, -4, -318, 0, -326);
        canvas.Curve(4, -318, 12, -312, 26, -302).Curve(52, -286, 104, -262, 88, -222).Close();
        canvas.Fill(Lit(-322, -222, roof));
        canvas.Move(-40, -224).Curve(-52, -260, -20, -290, 0, -318).Curve(20, -290, 52, -260, 40, -224);
        canvas.Stroke(Shaded(roof, Deep).Fade(.6), 4);
    } else {
        canvas.Lines({{-94, -220}, {0, -318}, {94, -220}}).Close().Fill(Lit(-318, -220, roof));
        // Rows of tiles at three heights above the eaves. The gable loses 94 / 98, about .96, of
        // half its width per unit of height, so each row begins and ends further in: at 18 the
        // first tile is centred at -94 + 17.28 + 10 = -66.72. The step of 20 is the width of one
        // arc.
        for (const double up : {18., 38., 58.})
            for (double x = -94 + up * .96 + 10; x < 90 - up * .96; x += 20)
                canvas.Arc(x, -226 - up, 10, .1, Pi - .1).Stroke(Shaded(roof, Deep).Fade(.6), 3);
    }
    canvas.Rect({-98, -226, 196, 11}, 5).Fill(dress.look == 1 ? Rgb(0xC08A3A) : Shaded(roof, Deep));
    // The top perch is the parrot's
    const double top = dress.look == 1 ? -286 : -318;
    // The pole starts 6 below top so that it is rooted in the roof. With top at -318 it runs from
    // -312 to -352, and the board above covers its end. The hat is lower than the other roofs and
    // has its own value.
    canvas.Move(0, top + 6).Line(0, top - 34).Stroke(DarkPlanks, 6);
    canvas.Rect({-26, top - 36, 52, 7}, 3).Fill(Planks);
    // The pole and the perch stay on a ruin, the doves do not.
    if (dress.isRuin)
        return DrawRoofHole(canvas, -30, -246, 1.2);
    // The sitting doves are placed 2 above the top of a shelf, at -178 or -130, and must move with
    // it. The two in flight face the loft from both sides.
    DrawDove(canvas, -62, -180, 1);
    DrawDove(canvas, 30, -180, -1);
    DrawDove(canvas, 62, -132, -1);
    DrawDove(canvas, -104, -262, 1, true);
    DrawDove(canvas, 112, -216, -1, true);
}

// ---- The orangery

void DrawOrangeTree(Canvas& canvas, double x, double foot, double size)
{
    // The bottom of the pot is at y 0, so size lets the tree grow upwards from its foot.
    const Inside tree(canvas, x, foot, size);
    canvas.Move(0, -16).Line(0, -50).Stroke(Rgb(0x8C5A3C), 6);
    canvas.Oval(0, -68, 27, 26).Fill(Rgb(0x3F8A3A));
    canvas.Oval(-3, -72, 22, 21).Fill(Rgb(0x5BA845));
    // The second number is a height above the foot, hence the minus signs below. Each highlight
    // sits up and to the left of the middle of its orange.
    for (const auto& [right, up] : {std::pair(-14., 62.), {2., 80.}, {14., 66.}, {-4., 56.}, {-16., 80.}, {14., 84.}}) {
        canvas.Oval(right, -up, 5.6, 5.6).Fill(Rgb(0xF28A1E));
        canvas.Oval(right - 1.6, -up - 1.8, 1.8, 1.8).Fill(White.Fade(.7));
    }
    // Drawn after the trunk, whose lower end at -16 disappears in the pot.
    canvas.Lines({{-17, -20}, {17, -20}, {13, 0}, {-13, 0}}).Close().Fill(Down(-20, 0, {Rgb(0xE08A5C), Rgb(0xB85F3A)}));
    canvas.Rect({-20, -24, 40, 8}, 3).Fill(Rgb(0xEFA57A));
}

// A round table with cards on it, and a stool for each of the four.
void DrawCardTable(Canvas& canvas, const Dress& dress)
{
    const Colour seat = dress.colours.awning;
    // Takes the point where the stool stands. The darker oval 3 below the seat makes its edge.
    const auto stool = [&](double x, double y) {
        canvas.Rect({x - 3, y - 22, 6, 22}).Rect({x - 13, y - 2, 26, 5}, 2).Fill(DarkPlanks);
        canvas.Oval(x, y - 24, 16, 6).Fill(Shaded(seat, Deep));
        canvas.Oval(x, y - 27, 16, 6).Fill(Mix(seat, White, .2));
    };
    // What is drawn later stands nearer: two stools behind, then the table and the cards, then two
    // stools in front.
    stool(-48, -5);
    stool(48, -5);
    canvas.Rect({-4, -34, 8, 34}).Rect({-19, -3, 38, 7}, 3).Fill(DarkPlanks);
    canvas.Oval(0, -34, 37, 11).Fill(DarkPlanks);
    canvas.Oval(0, -38, 37, 11).Fill(Rgb(0x3F8F6A));
    for (const auto& [x, y, turn] : {std::tuple(-19., -39., .4), {-4., -42., -.3}, {14., -37., .2}}) {
        const Inside card(canvas, x, y, 1, turn);
        canvas.Rect({-6, -4, 12, 8}, 2).Fill(White);
        canvas.Oval(0, 0, 2, 2).Fill(Berry.light);
    }
    stool(-27, 9);
    stool(27, 9);
}

// The glass is put together in layers: a tinted fill, the trees, a thin white veil, then the
// frames. That order makes the trees stand behind the panes. The middle part follows as a whole
// and covers the wings where they meet.
void DrawOrangery(Canvas& canvas, const Dress& dress)
{
    const Colour frame = dress.look == 1 ? Rgb(0xFFFDF6) : White, roof = dress.colours.roof;
    const double half = 172, eaves = -104;
    // Takes an outline as a function, since wings and middle are both filled this way and have to
    // be built anew for each fill or stroke.
    const auto glass = [&](const auto& outline) {
        outline();
        canvas.Fill(Down(-190, 0, {Rgb(0xEFFBF8), Rgb(0xB9E2DA)}));
    };
    DrawPlot(canvas, 1.9 * half, 19);
    // The return type is spelled out because a lambda would otherwise return a Canvas by value
    // instead of the one it draws on.
    const auto wings = [&]() -> Canvas& {
        canvas.Move(-half, 0).Line(-half, eaves).Curve(-half + 20, eaves - 44, -half + 70, eaves - 50, -62, eaves - 50);
        return canvas.Line(62, eaves - 50)
            .Curve(half - 70, eaves - 50, half - 20, eaves - 44, half, eaves)
            .Line(half, 0)
            .Close();
    };
    const auto middle = [&]() -> Canvas& {
        if (dress.look == 1) // a gable
            return canvas.Lines({{-66, 0}, {-66, -132}, {0, -206}, {66, -132}, {66, 0}}).Close();
        // The curve rises to a quarter of -126 plus three quarters of high * .82: about -216 for
        // the dome and -193 for the bell.
        const double high = dress.look == 2 ? -300 : -262; // a dome, or a bell
        return canvas.Move(-66, 0).Line(-66, -126).Curve(-66, high * .82, 66, high * .82, 66, -126).Line(66, 0).Close();
    };
    glass(wings);
    // The two outer trees are smaller, as the roof of the wings curves down towards the ends.
    for (const double x : {-140., -92., 92., 140.})
        DrawOrangeTree(canvas, x, -18, std::abs(x) > 100 ? .88 : 1.02);
    wings().Fill(White.Fade(.2));
    // The bars are only gathered here; the stroke of the line along the eaves draws them too.
    for (const double x : {-136., -100., 100., 136.})
        canvas.Move(x, 0).Line(x, eaves - 46);
    canvas.Move(-half, eaves).Line(half, eaves).Stroke(frame, 5);
    wings().Stroke(frame, 9);
    canvas.Move(-half + 2, eaves - 3).Curve(-half + 20, eaves - 48, -half + 70, eaves - 54, -62, eaves - 54);
    canvas.Line(62, eaves - 54)
        .Curve(half - 70, eaves - 54, half - 20, eaves - 48, half - 2, eaves - 3)
        .Stroke(roof, 8);
    glass(middle);
    middle().Fill(White.Fade(.2));
    {
        // Clips to the middle part, because the bars run up to -240, above each of its three
        // shapes, and lean towards each other.
        const Inside panes(canvas, middle);
        for (const double x : {-33., 0., 33.})
            canvas.Move(x, -122).Line(x * .5, -240);
        canvas.Move(-70, -122).Line(70, -122).Stroke(frame, 5);
        canvas.Rect({-46, -110, 92, 112}, 40).Fill(dress.isRuin ? Gloom : Rgb(0xFFF3CE)); // the open door
    }
    canvas.Rect({-50, -114, 100, 118}, 44).Stroke(frame, 8);
    middle().Stroke(frame, 10);
    // The ball must sit on the tip of the chosen shape, so these heights have to change together
    // with the outline in middle.
    canvas.Oval(0, dress.look == 1 ? -208 : dress.look == 2 ? -220 : -194, 9, 9).Fill(Brass);
    // The two base strips stop at 54 on either side, just where the frame of the door ends: 50
    // plus half its width of 8.
    canvas.Rect({-half - 6, -19, half - 48, 21}, 5).Rect({54, -19, half - 48, 21}, 5).Fill(Lit(-19, 2, roof));
    if (dress.isRuin) {
        // Three jagged holes, gathered in one path and filled together after the loop.
        for (const auto& [x, y] : {std::pair(-118., -78.), {118., -92.}, {28., -150.}}) // panes have gone
            canvas.Lines({{x - 17, y + 20}, {x - 9, y - 12}, {x + 4, y - 4}, {x + 15, y - 20}, {x + 17, y + 16}})
                .Close();
        return canvas.Fill(Gloom);
    }
    DrawCardTable(canvas, dress);
}

// ---- Lost property: a railway carriage off its rails

void DrawUmbrella(Canvas& canvas, double x, double y, double turn, Colour cloth, bool isOpen)
{
    // The turn goes around x, y. For an open umbrella that is the middle of the rim, for a closed
    // one a point 4 above its lower tip.
    const Inside here(canvas, x, y, 1, turn);
    if (isOpen) {
        canvas.Move(0, -4).Line(0, 30).Curve(0, 40, 12, 40, 12, 31).Stroke(DarkPlanks, 4);
        canvas.Move(-38, 0).Curve(-34, -38, 34, -38, 38, 0);
        canvas.Curve(30, -8, 20, -8, 13, 0).Curve(8, -8, -8, -8, -13, 0).Curve(-20, -8, -30, -8, -38, 0);
        canvas.FillAndStroke(Lit(-30, 0, cloth), Shaded(cloth, Deep), 2.5);
        canvas.Move(-13, 0)
            .Curve(-10, -16, -4, -26, 0, -29)
            .Curve(4, -26, 10, -16, 13, 0)
            .Stroke(Shaded(cloth, Deep).Fade(.6), 2.5);
        return;
    }
    canvas.Move(0, -44).Curve(0, -54, 11, -54, 11, -46).Stroke(DarkPlanks, 4);
    canvas.Lines({{-4, -44}, {4, -44}, {8, -8}, {0, 4}, {-8, -8}}).Close().Fill(Lit(-44, 4, cloth));
    canvas.Move(0, -42).Line(0, 0).Stroke(Shaded(cloth, Deep).Fade(.6), 2);
}

void DrawCarriage(Canvas& canvas, const Dress& dress)
{
    // The carriage has its own green for look 0; otherwise the roof colour of the dress paints the
    // body.
    const Colour body = dress.look == 0 ? Rgb(0x4E8A52) : dress.colours.roof;
    constexpr Colour Cream = Rgb(0xFBEBC4), Iron = Rgb(0x4A4652);
    // Heights of the parts, from which nearly all of the body is placed. They must stay in the
    // order top, sill, floor, since the bands below take their height from the differences.
    const double half = 172, floor = -30, sill = -76, top = -138;
    DrawPlot(canvas, 1.9 * half, 19);
    for (const double x : {-122., -82., 82., 122.}) { // sunk into the meadow
        canvas.Oval(x, -14, 19, 19).Fill(Iron);
        canvas.Oval(x, -14, 12, 12).Fill(Rgb(0x8A8794));
        canvas.Oval(x, -14, 4, 4).Fill(Iron);
    }
    canvas.Rect({-half + 6, floor - 3, 2 * half - 12, 11}, 4).Fill(Iron);
    for (const double side : Sides)
        canvas.Rect({side * half - 7, floor - 7, 14, 16}, 4).Fill(Iron);
    // The roof, with a row of small windows and a stovepipe
    canvas.Rect({70, top - 68, 14, 40}, 3).Rect({64, top - 72, 26, 9}, 4).Fill(Iron);
    if (!dress.isRuin)
        for (const auto& [x, up, r] : {std::tuple(82., 84., 9.), {92., 104., 13.}, {108., 126., 16.}})
            canvas.Oval(x, top - up, r, r * .9).Fill(White.Fade(.6));
    canvas.Rect({-half + 34, top - 34, 2 * half - 68, 24}, 9).Fill(Mix(body, Ink, .2));
    // Eight windows, from -120 to 111. The last ends at 133, still inside the raised part, which
    // ends at 138.
    for (double x = -half + 52; x < half - 60; x += 33)
        canvas.Rect({x, top - 28, 22, 11}, 3).Fill(dress.isRuin ? Gloom : Rgb(0xFFE9A6));
    canvas.Move(-half - 9, top + 2).Curve(-half, top - 20, -half + 30, top - 22, -half + 60, top - 22);
    canvas.Line(half - 60, top - 22).Curve(half - 30, top - 22, half, top - 20, half + 9, top + 2).Close();
    canvas.Fill(Down(top - 22, top + 2, {Rgb(0x8E8B98), Rgb(0x66636F)}));
    // Its side
    canvas.Rect({-half, top, 2 * half, floor - top}, 6).Fill(Down(top, floor, {Mix(body, White, .2), body}));
    canvas.Rect({-half, top + 3, 2 * half, sill - top - 3}).Fill(Cream);
    canvas.Rect({-half, sill - 3, 2 * half, 6}).Rect({-half, floor - 12, 2 * half, 4}).Fill(Brass);
    constexpr Colour Cloths[] = {Rgb(0xE4525F), Rgb(0x4FA3C9), Rgb(0xF3B944), Rgb(0x8C66AE), Rgb(0x5CA86A)};
    // Counts on through all windows, so the five colours do not start again at each one: the first
    // window shows 0, 1, 2 and the second 3, 4, 0.
    int number = 0;
    for (const double x : {-140., -92., -44., 52., 100., 146.}) {
        const Box pane{x - 18, top + 13, 36, 42};
        canvas.Rect(pane.Inset(-4), 8).Fill(Mix(body, Bark, .3));
        // The plain colour is wrapped as a Paint so that both branches of the choice have one
        // type.
        canvas.Rect(pane, 5).Fill(dress.isRuin ? Paint(Gloom)
                                               : Down(pane.y, pane.Bottom(), {Rgb(0xFFF1B0), Rgb(0xF9C65C)}));
        if (!dress.isRuin) { // umbrellas wherever one looks
            // The tips of the umbrellas hang 12 below the pane, so they are clipped to it and seem
            // to stand behind the wall.
            const Inside window(canvas, [&] { canvas.Rect(pane, 5); });
            for (const double aside : {-9., 3., 13.})
                DrawUmbrella(canvas, x + aside, pane.Bottom() + 8, aside * .02, Cloths[number++ % 5], false);
        }
    }
    DrawDoor(canvas, 4, 36, 78, Mix(body, Bark, .25));
    canvas.Rect({-28, -9, 64, 11}, 4).Rect({-20, -20, 48, 11}, 4).Fill(Down(-20, 2, {Planks, DarkPlanks}));
    if (dress.isRuin)
        return DrawRoofHole(canvas, -92, top - 12, 1.3);
    // A stand for those that no longer fit in, and the one parcel
    for (int i = 0; i < 4; ++i)
        DrawUmbrella(canvas, -106 + i * 13, -22, (i - 1.5) * .16, Cloths[i], false);
    // Drawn after the four umbrellas, whose tips end at about -18, behind this tub that begins at
    // -32.
    canvas.Lines({{-116, -32}, {-58, -32}, {-64, 2}, {-110, 2}}).Close().Fill(Lit(-32, 2, Planks));
    canvas.Move(-112, -15).Line(-62, -15).Stroke(DarkPlanks, 4);
    DrawUmbrella(canvas, 136, -36, .34, dress.colours.awning, true);
    canvas.Rect({60, -28, 40, 30}, 4).Fill(Lit(-28, 2, Rgb(0xC98D50)));
    canvas.Rect({77, -28, 6, 30}).Rect({60, -17, 40, 5}).Fill(Rgb(0xFFF1D8));
}

// ---- The boathouse

void DrawRowingBoat(Canvas& canvas, double x, double y, Colour paint)
{
    const Inside boat(canvas, x, y);
    canvas.Oval(0, 3, 48, 9).Fill(White.Fade(.5));
    canvas.Move(-42, -30).Curve(-38, 4, -16, 8, 0, 8).Curve(16, 8, 38, 4, 42, -30).Curve(20, -22, -20, -22, -42, -30);
    canvas.Close().FillAndStroke(Lit(-30, 8, paint), Shaded(paint, Deep), 3);
    // The opening of the boat lies over the upper part of the hull, and the bench over that.
    canvas.Move(-42, -30).Curve(-20, -44, 20, -44, 42, -30).Curve(20, -20, -20, -20, -42, -30).Close();
    canvas.FillAndStroke(DarkPlanks, Paper, 4);
    canvas.Rect({-26, -33, 52, 6}, 2).Fill(Planks);
    canvas.Move(0, -22).Line(0, 6).Stroke(Shaded(paint, Deep).Fade(.7), 3);
    // The turn of the blade has the sign of its side and about the slope of the shaft, 18 down on
    // 46 across, so blade and shaft lie in one line.
    for (const double side : Sides) {
        canvas.Move(side * 20, -32).Line(side * 66, -14).Stroke(Planks, 4.5);
        canvas.Oval(side * 70, -12, 10, 5, side * .38).Fill(Planks);
    }
}

void DrawBoathouse(Canvas& canvas, const Dress& dress)
{
    const Colour wall = Mix(dress.colours.wall, Rgb(0xD8B184), .45), roof = dress.colours.roof;
    const double half = 122, eaves = -116;
    DrawPlot(canvas, 236, 18);
    canvas.Rect({-half, eaves, 2 * half, -eaves - 6}, 4).Fill(Down(eaves, 0, {Mix(wall, White, .25), wall}));
    // Seams from -102 to -18, drawn together by the stroke after the loop.
    for (double y = eaves + 14; y < -14; y += 14)
        canvas.Move(-half + 2, y).Line(half - 2, y);
    canvas.Stroke(Shaded(wall, Deep).Fade(.45), 2);
    // The gate to the water
    const auto gate = [&](double more) -> Canvas& {
        // A larger value of more widens the arch to both sides and raises it. Drawn with 9 in
        // white and then with 0 in brown, it leaves a white rim.
        return canvas.Move(-74 - more, 8).Curve(-74 - more, -128 - more, 74 + more, -128 - more, 74 + more, 8).Close();
    };
    gate(9).Fill(White);
    gate(0).Fill(Down(-96, 8, {Rgb(0x5E4A4A), Rgb(0x86694F)}));
    {
        // Water, ripples and lamp are clipped to the gate. The boat comes after this block because
        // its oars reach 80 to either side, beyond the 74 of the opening.
        const Inside water(canvas, [&] { gate(0); });
        canvas.Rect({-80, -26, 160, 40}).Fill(Down(-26, 12, {DeepWater, Water}));
        for (const auto& [x, y] : {std::pair(-50., -16.), {44., -10.}, {-26., 2.}})
            canvas.Move(x - 12, y).Curve(x - 4, y - 4, x + 4, y - 4, x + 12, y).Stroke(White.Fade(.7), 3);
        if (!dress.isRuin) {
            DrawLampShine(canvas, 0, -78, 32);
            canvas.Rect({-7, -86, 14, 18}, 4).Fill(Honey.light);
        }
    }
    if (!dress.isRuin)
        DrawRowingBoat(canvas, 0, -2, dress.colours.awning);
    for (const double side : Sides)
        DrawWindow(canvas, side * 98, -74, 24, 34, !dress.isRuin && side < 0);
    // The roof
    canvas.Rect({-half, eaves, 2 * half, 12}).Fill(Night.Fade(.18));
    if (dress.look == 1) {
        DrawRoofSlope(canvas, 2 * half, eaves, 78, roof, 50, 18);
        canvas.Rect({-26, eaves - 104, 52, 30}, 4).Fill(Mix(wall, White, .3));
        DrawWindow(canvas, 0, eaves - 98, 26, 17, !dress.isRuin);
        canvas.Lines({{-40, eaves - 100}, {0, eaves - 130}, {40, eaves - 100}})
            .Close()
            .Fill(Lit(eaves - 130, eaves - 100, roof));
    } else {
        const double ridge = dress.look == 2 ? eaves - 116 : eaves - 96;
        // The outline stays open on purpose: closed it fills the gable, open it gives the boards
        // along the two slopes without a line across the eaves.
        const auto gable = [&]() -> Canvas& {
            if (dress.look == 2) // like a sail in the wind
                return canvas.Move(-half - 18, eaves + 8)
                    .Curve(-half * .6, eaves - 20, -half * .1, ridge + 20, 0, ridge)
                    .Curve(half * .1, ridge + 20, half * .6, eaves - 20, half + 18, eaves + 8);
            return canvas.Lines({{-half - 18, eaves + 8}, {0, ridge}, {half + 18, eaves + 8}});
        };
        gable().Close().Fill(Down(ridge, eaves, {Mix(wall, White, .45), Mix(wall, White, .15)}));
        // Three strokes of the same outline: a dark one 6 lower as the shadow, the roof itself,
        // and a narrow light one 5 higher.
        for (const auto& [colour, width, lower] :
             {std::tuple(Shaded(roof, Deep), 20., 6.), {roof, 18., 0.}, {Mix(roof, White, .4), 5., -5.}}) {
            const Inside board(canvas, 0, lower);
            gable().Stroke(colour, width);
        }
        const double y = eaves - 34; // a lifebuoy
        canvas.Oval(0, y, 18, 18).Stroke(Paper, 11);
        // Four red bands, each .6 of the 1.57 that make up a quarter, so the white ring shows
        // between them.
        for (int i = 0; i < 4; ++i)
            canvas.Arc(0, y, 18, i * Pi / 2 + .1, i * Pi / 2 + .7).Stroke(Rgb(0xE4525F), 11);
    }
    if (dress.isRuin)
        DrawRoofHole(canvas, 56, eaves - 26, 1.4);
    // Planks to both sides of the gate
    for (const double side : Sides) {
        // The planks begin 76 from the middle, which leaves the gate with its 74 free.
        canvas.Rect({side * 116 - 40, -6, 80, 13}, 4).Fill(Down(-6, 7, {Planks, DarkPlanks}));
        for (const double x : {-34., 28.})
            canvas.Rect({side * 116 + x, -22, 11, 36}, 4).Fill(DarkPlanks);
    }
}

using enum LandmarkDrawing::Decay;
// The values are given by position, so they must follow the order of the fields in
// LandmarkDrawing. A new drawing needs its function above and a row here to be found through
// Retreats.
constexpr LandmarkDrawing Drawings[] = {
    {"tree house", 172, 398, 26, Leaning, DrawTreeHouse, BuildingScale},
    {"dovecote", 138, 366, 26, Boarded, DrawDovecote, BuildingScale},
    {"orangery", 216, 236, 26, Boarded, DrawOrangery, BuildingScale},
    {"carriage", 216, 284, 26, Boarded, DrawCarriage, BuildingScale},
    {"boathouse", 190, 252, 26, Boarded, DrawBoathouse, BuildingScale},
};

} // namespace

// Hands out a view of the table, not a copy. The table lives as long as the program, so the view
// and pointers into it stay valid.
std::span<const LandmarkDrawing> Retreats()
{
    return Drawings;
}

} // namespace fernhill::art
