// The pictures of the season pass and the piggy bank.

#include "art/Kinds.h"

#include <cmath>

namespace fernhill::art {
namespace {

// ---- The pig, seen from the front left, around the middle of its body

void DrawLegs(Canvas& canvas, const Tone& glaze)
{
    // `x` is the middle of the leg and `foot` the y of its lower end. The tops start at 110,
    // inside the body's oval, which DrawPig draws later and so hides them.
    const auto leg = [&](double x, double foot, Colour colour) {
        canvas.Rect({x - 42, 110, 84, foot - 110}, 30).Fill(Down(140, 246, {colour, Mix(colour, glaze.dark, .6)}));
    };
    // The far legs come first, darker and ending higher, so the near ones overlap them: -70 spans
    // -112 to -28 and -140 spans -182 to -98.
    leg(-70, 232, glaze.dark);
    leg(190, 228, glaze.dark);
    leg(-140, 246, glaze.main);
    leg(116, 246, glaze.main);
}

void DrawEar(Canvas& canvas, Point at, double turn, Colour outside, Colour inside)
{
    // The same outline twice, the second at .6 and in the inner colour. Both are scaled around
    // `at`, so the inner ear stays inside the outer one.
    for (const auto& [scale, colour] : {std::pair(1., outside), {.6, inside}}) {
        Inside ear(canvas, at.x, at.y, scale, turn);
        canvas.Move(-54, 30).Curve(-60, -30, -24, -76, 0, -88).Curve(24, -76, 60, -30, 54, 30);
        canvas.Curve(30, 50, -30, 50, -54, 30).Fill(colour);
    }
}

void DrawPaintedFlowers(Canvas& canvas, Colour petals)
{
    for (const auto& [x, y, size] :
         {std::tuple(150., 10., 25.), {208., -52., 13.}, {104., 104., 15.}, {206., 76., 11.}, {96., -70., 10.}}) {
        // Scaling by size lets the flower be drawn in units: at size 25 the petals lie 26.25 from
        // the middle with a radius of 16.5. The centre is filled last to cover their inner ends.
        Inside flower(canvas, x, y, size);
        for (int petal = 0; petal < 5; ++petal) {
            const double angle = petal * 2 * Pi / 5 - .4;
            canvas.Oval(1.05 * std::cos(angle), 1.05 * std::sin(angle), .66, .66).Fill(petals);
        }
        canvas.Oval(0, 0, .56, .56).Fill(Honey.light);
    }
}

void DrawPigFace(Canvas& canvas, const Tone& glaze)
{
    constexpr Colour Cheek = Rgb(0xEE6A5A);
    for (const double x : {-186., -44.}) {
        canvas.Oval(x, -42, 17, 23).Fill(Rgb(0x3A211C));
        canvas.Oval(x + 5, -51, 6.5, 7.5).Fill(White);
    }
    for (const auto& [x, y, radius] : {std::tuple(6., 34., 54.), {-226., 22., 38.}})
        canvas.Oval(x, y, radius, radius).Fill(Glow(x, y, radius, {Cheek.Fade(.45), Cheek.Fade(0)}));
    canvas.Move(-140, 116).Curve(-110, 138, -66, 130, -44, 100).Stroke(Mix(glaze.dark, Night, .4), 9);
    // The rim of the snout. The lighter front that follows is a little smaller and moved up and
    // left, so this stays visible at the right and below.
    canvas.Oval(-122, 42, 78, 58).Fill(glaze.dark);
    canvas.Oval(-128, 35, 76, 55)
        .Fill(Down(-20, 90, {Mix(glaze.main, glaze.light, .3), Mix(glaze.main, glaze.dark, .5)}));
    canvas.Oval(-154, 36, 11, 19).Oval(-102, 36, 11, 19).Fill(Mix(glaze.dark, Night, .35));
}

// The order gives the depth: tail, legs and far ear go behind the body, while the near ear, slot,
// shine, flowers and face go on top. The body's glow is centred up and left, the side where the
// shine is.
void DrawPig(Canvas& canvas, const Tone& glaze, Colour flowers)
{
    const Colour innerEar = Mix(glaze.dark, Berry.main, .2);
    canvas.Oval(6, 244, 250, 26).Fill(Bark.Fade(.28));
    canvas.Move(250, -30).Curve(330, -20, 336, -110, 296, -98).Curve(268, -86, 300, -40, 344, -66);
    canvas.Stroke(glaze.dark, 17);
    DrawLegs(canvas, glaze);
    DrawEar(canvas, {-196, -140}, -.6, Mix(glaze.main, glaze.dark, .35), innerEar);
    canvas.Oval(0, 0, 272, 212).Fill(Glow(-80, -80, 400, {Stop{0, glaze.light}, {.55, glaze.main}, {1, glaze.dark}}));
    DrawEar(canvas, {-26, -158}, .3, Mix(glaze.light, glaze.main, .7), innerEar);
    canvas.Move(62, -178).Curve(90, -176, 120, -166, 146, -152).Stroke(Mix(glaze.dark, Night, .45), 17); // the slot
    canvas.Move(-206, -84).Curve(-190, -116, -160, -142, -122, -158).Stroke(White.Fade(.6), 13);
    DrawPaintedFlowers(canvas, flowers);
    DrawPigFace(canvas, glaze);
}

// ---- Parts

void DrawDoily(Canvas& canvas)
{
    // Half of the picture's 672 by 92. The scallops reach 310 + 24 = 334 and 35 + 9 = 44, just
    // inside it.
    Inside middle(canvas, 336, 46);
    canvas.Oval(0, 0, 310, 36).Fill(Paper);
    for (int i = 0; i < 36; ++i)
        canvas.Oval(310 * std::cos(i * Pi / 18), 35 * std::sin(i * Pi / 18), 24, 9).Fill(Paper);
}

// Pennants on two sagging strings.
void DrawBunting(Canvas& canvas)
{
    constexpr Colour Colours[] = {Berry.light, Honey.main, Rgb(0x3C93A0), Paper, Plum.light};
    constexpr int Pennants = 9;
    constexpr double Span = 459, Sag = 44;
    // The string's height at a share of its length: 4 at both ends and 4 + Sag = 48 in the middle.
    const auto point = [](double share) { return Point{Span * share, 4 + 4 * Sag * share * (1 - share)}; };
    for (const double left : {0., Span}) {
        Inside string(canvas, left);
        for (int i = 0; i < Pennants; ++i) {
            const Point a = point((i + .1) / Pennants), b = point((i + .9) / Pennants);
            canvas.Move(a.x, a.y).Line(b.x, b.y);
            // The tip is the middle of the upper edge moved roughly at right angles to it, so
            // pennants tilt with the string. A level edge of 40.8 hangs down about 38.8.
            canvas.Line((a.x + b.x) / 2 - (b.y - a.y) * .9, (a.y + b.y) / 2 + (b.x - a.x) * .95).Fill(Colours[i % 5]);
        }
        // Control points at thirds of the span and 4 / 3 of the sag trace exactly the curve of
        // `point`, so the string runs through the pennants' upper corners. It is drawn last to
        // cover them.
        canvas.Move(0, 4).Curve(Span / 3, 4 + Sag * 4 / 3, Span * 2 / 3, 4 + Sag * 4 / 3, Span, 4).Stroke(Bark, 3);
    }
}

// The two halves of one row of the list; rows join without a seam.
void DrawRowGround(Canvas& canvas)
{
    constexpr double Middle = 404;
    canvas.Rect({0, 0, Middle, 380}).Fill(Mint);
    canvas.Rect({Middle, 0, 524, 380}).Fill(Rgb(0xD6C1ED));
    // Four rows at a pitch of 95 fill the height of 380, and an even number of them keeps the
    // alternate shift going, so the pattern continues from one list row to the next.
    for (int row = 0; row < 4; ++row) {
        for (int column = 0; column < 5; ++column)
            canvas.Star(Middle + 50 + column * 96 + row % 2 * 48, 22 + row * 95, 11).Fill(White.Fade(.28));
    }
}

void DrawTrack(Canvas& canvas)
{
    // Runs 2 past the top and bottom, into the margin set in PassPart, so the tracks of adjoining
    // rows overlap.
    canvas.Rect({0, -2, 24, 384}).Fill(Honey.main);
    canvas.Rect({5, -2, 6, 384}).Fill(White.Fade(.4));
}

void DrawStitches(Canvas& canvas)
{
    canvas.Dash(12, 10);
    canvas.Rect({15, 15, 380, 259}, 27).Stroke(Honey.main.Fade(.55), 3);
}

void DrawTicket(Canvas& canvas, const Tone& paper, Colour star, int stars)
{
    // A ticket with a bite in each short side. The control points are 32 in, but the curve goes
    // three quarters of that, so a bite is 24 deep.
    const auto outline = [&]() -> Canvas& {
        canvas.Move(-130, -80).Line(130, -80).Line(130, -24).Curve(98, -24, 98, 24, 130, 24).Line(130, 80);
        return canvas.Line(-130, 80).Line(-130, 24).Curve(-98, 24, -98, -24, -130, -24).Close();
    };
    Inside turned(canvas, 150, 112, 1, -.18);
    {
        // The same outline moved down by 8 and drawn first, which shows below the face as the
        // ticket's thickness.
        Inside lip(canvas, 2, 8);
        outline().FillAndStroke(paper.dark, paper.dark, 14);
    }
    const Paint face = Down(-80, 80, {paper.light, paper.main});
    // The stroke has the paint of the fill, so it simply widens the ticket by 7 all round and
    // narrows the bites.
    outline().FillAndStroke(face, face, 14);
    canvas.Rect({-88, -56, 176, 112}, 12).Stroke(Mix(paper.dark, star, .3), 5);
    // Any count above one gives three stars, with the middle one smaller to make room for the pair
    // beside it.
    canvas.Star(0, 3, stars > 1 ? 36 : 44).Fill(star);
    if (stars > 1)
        canvas.Star(-56, 6, 19).Star(56, 6, 19).Fill(star);
}

} // namespace

Pictures Pig(const Row& row)
{
    const Tone glaze{row.Tint("light", White), row.Tint("main", White), row.Tint("dark", Bark)};
    // The box has to hold the whole pig: x from -290 to 360 takes in the tail, which ends near
    // 353, and y down to 280 takes in the shadow, which ends at 270.
    return {StandingPicture(
        row.Name(), {-290, -270, 650, 550}, 1,
        [glaze, flowers = row.Tint("flowers", White)](Canvas& canvas) { DrawPig(canvas, glaze, flowers); }, {35, 5})};
}

// With one star, or three.
Pictures Ticket(const Row& row)
{
    return {
        {.name = row.Name(),
         .width = 300,
         .height = 230,
         .draw = [paper = row.Family("tone", Honey), star = row.Tint("star", Berry.main),
                  stars = int(row.Number("stars", 1))](Canvas& canvas) { DrawTicket(canvas, paper, star, stars); }}};
}

// A disc with a white rim, for a number.
Pictures LevelTag(const Row& row)
{
    const double side = row.Number("side", 100), radius = side / 2;
    return {{.name = row.Name(),
             .width = side,
             .height = side,
             .margin = PillShade.Reach(),
             .draw = [=, tone = row.Family("tone", Honey)](Canvas& canvas) {
                 canvas.Shadow({0, 0, side, side}, radius, PillShade);
                 canvas.Oval(radius, radius, radius, radius).Fill(White);
                 // The rim stays 7 wide at any size: a side of 100 gives an inner radius of 43.
                 canvas.Oval(radius, radius, radius - 7, radius - 7).Fill(Down(0, side, {tone.light, tone.main}));
             }}};
}

Pictures PassPart(const Row& row)
{
    // The sizes repeat numbers from the functions and must change with them: 918 is two spans of
    // 459, and 928 is 404 + 524.
    static constexpr Drawing Drawings[] = {
        {"doily", 672, 92, {}, DrawDoily},           {"bunting", 918, 96, {}, DrawBunting},
        {"row ground", 928, 380, {}, DrawRowGround}, {"track", 24, 380, {0, 2, 0, 2}, DrawTrack},
        {"stitches", 410, 292, {}, DrawStitches},
    };
    return PickDrawing(row, Drawings);
}

} // namespace fernhill::art
