/*
 * Paints the small things of the mountain scene, from goats and a hay hut to a sledge and the rack
 * railway's train, out of shapes with fixed measures. Things stand near y 0 and grow towards
 * negative y. Parts that are moved or turned are drawn through an Inside, which holds until its
 * scope ends, while a few functions move or scale the canvas itself and leave it so. Where there
 * is a drift in front, it comes last and buries the feet. The train's wheels have their own
 * function, so that they can also be painted alone in a turned position.
 */
#include "art/town/Mountain.h"
#include "art/town/Snow.h"

#include <tuple>

namespace fernhill::art {

namespace {

constexpr Tone Iron{Rgb(0x8C9AAA), Rgb(0x56657A), Rgb(0x2C3648)};

// The foot of the front is the origin, so size and turn work from there. The top and the right
// side are the front's edges pushed 12 right and 12 up; the three faces share their corners and
// must be changed together.
void DrawIceBlock(Canvas& canvas, double x, double foot, double size, double turn)
{
    Inside block(canvas, x, foot, size, turn);
    canvas.Lines({{-24, 0}, {-24, -32}, {16, -32}, {16, 0}}).Close().Fill(Down(-32, 0, {Rgb(0xD4F0FA), Rgb(0x8FCBE6)}));
    canvas.Lines({{-24, -32}, {-12, -44}, {28, -44}, {16, -32}}).Close().Fill(Rgb(0xF2FCFF));
    canvas.Lines({{16, 0}, {16, -32}, {28, -44}, {28, -12}}).Close().Fill(Down(-44, 0, {Rgb(0x9CD0E8), Rgb(0x5FA6CC)}));
    canvas.Move(-16, -8).Line(-4, -26).Move(-6, -6).Line(4, -20).Stroke(White.Fade(.75), 3.4);
}

void DrawSmallWheel(Canvas& canvas, double x, double radius, double turn)
{
    // The centre lies at 2 - radius, so the lowest point is at y 2 for each radius and wheels of
    // 13 and 17 stand on one rail.
    canvas.Oval(x, 2 - radius, radius, radius).FillAndStroke(Iron.main, Iron.dark, 2);
    for (int i = 0; i < 3; ++i) {
        // Each line crosses the whole wheel, so three of them, Pi / 3 apart, make six spokes.
        Inside spoke(canvas, x, 2 - radius, 1, i * Pi / 3 + .3 + turn);
        canvas.Move(-radius * .7, 0).Line(radius * .7, 0).Stroke(Honey.light, 2);
    }
    canvas.Oval(x, 2 - radius, radius * .66, radius * .66).Stroke(Honey.light, 2.2);
}

} // namespace

void DrawMeadowGoat(Canvas& canvas)
{
    // The scale stays on the canvas after the return, so a caller that paints more has to restore
    // it. A goat 146 high becomes about 64 high.
    canvas.Scale(.44, .44);
    DrawGoat(canvas);
}

// Smaller, brown, and always looking the other way.
void DrawKid(Canvas& canvas)
{
    // The negative x scale mirrors the goat. As with the meadow goat, the canvas stays changed.
    canvas.Scale(-.33, .33);
    DrawGoat(canvas, Rgb(0xC99A70));
}

// Where the hay of the high meadows waits for the winter.
void DrawHayHut(Canvas& canvas)
{
    // The posts go up to -10 while the walls end at -8, so the walls painted next hide their tops.
    for (const double x : {-44., -4., 36.})
        canvas.Rect({x, -10, 9, 12}, 2).Fill(Rgb(0x8E8CA4));
    canvas.Rect({-52, -58, 104, 50}, 3).Fill(Down(-58, -8, {Rgb(0xC08A5C), Rgb(0x8A5A3C)}));
    // Boards at -50, -41, -32, -23 and -14. The door is filled after them and covers their middle.
    for (double y = -50; y < -10; y += 9)
        canvas.Move(-51, y).Line(51, y).Stroke(Rgb(0x6E452E).Fade(.7), 2.2);
    canvas.Lines({{-52, -57}, {0, -92}, {52, -57}}).Close().Fill(Rgb(0x9A6A46));
    canvas.Rect({-17, -46, 34, 38}, 2).Fill(Rgb(0x4A3028));
    canvas.Oval(-6, -12, 15, 9).Oval(8, -11, 13, 8).Fill(Rgb(0xEBC25A)); // some of it looks out
    canvas.Oval(-8, -15, 8, 4).Fill(Rgb(0xFBE08C));
    // Only the roof beam goes through DrawSnowed, on the canvas that it hands in, so walls and hay
    // take no part in it. The beam reaches 14 past the walls on both sides.
    DrawSnowed(
        canvas, [](Canvas& inner) { inner.Lines({{-66, -50}, {0, -96}, {66, -50}}).Stroke(Rgb(0x7A5340), 10); }, 11);
}

// Skis that somebody has stuck into the snow.
void DrawSkis(Canvas& canvas)
{
    // Opposite turns about the foot spread the tips apart. The band is filled last in each ski,
    // over its face.
    for (const auto& [x, turn, colour] : {std::tuple(-8., -.1, Rgb(0xE4525F)), {8., .12, Rgb(0x4F86C6)}}) {
        Inside ski(canvas, x, 0, 1, turn);
        canvas.Rect({-4, -82, 8, 84}, 3).Fill(Down(-82, 0, {Mix(colour, White, .3), colour}));
        canvas.Lines({{-4, -80}, {0, -94}, {4, -80}}).Close().Fill(Mix(colour, White, .3));
        canvas.Rect({-5, -40, 10, 7}, 2).Fill(Ink);
    }
    DrawDrift(canvas, 0, 2, 46, 14);
}

void DrawSnowman(Canvas& canvas)
{
    // From the lowest ball up, so that each rests before the one beneath. The deep shade lies 2
    // lower and shows as a rim under each ball.
    for (const auto& [y, radius] : {std::pair(-17., 22.), {-46., 16.}, {-69., 12.}}) {
        canvas.Oval(0, y + 2, radius, radius * .94).Fill(DeepSnowShade);
        canvas.Oval(0, y, radius, radius * .94)
            .Fill(Glow(-radius * .3, y - radius * .3, radius * 1.5, {Snow, Snow, SnowShade}));
    }
    // Both arms and the twig are one path, so the single Stroke at the end paints them all.
    canvas.Move(-15, -50).Line(-34, -66).Move(-27, -60).Line(-36, -58).Move(15, -50).Line(33, -62).Stroke(Wood.dark, 3);
    // Covers the seam between the head and the middle ball, which overlap from about -61 to -58.
    canvas.Rect({-13, -62, 26, 8}, 4).Fill(Rgb(0xE4525F));
    canvas.Rect({4, -58, 8, 19}, 3).Fill(Rgb(0xC94350));
    canvas.Rect({-14, -82, 28, 5}, 2).Rect({-9, -97, 18, 17}, 3).Fill(Rgb(0x3F6E9A));
    canvas.Rect({-9, -85, 18, 4}).Fill(Honey.main);
    canvas.Oval(-4.4, -71, 1.8, 2.2).Oval(4.4, -71, 1.8, 2.2).Fill(Ink);
    canvas.Lines({{-1, -69}, {15, -65}, {-1, -64}}).Close().Fill(Rgb(0xF08A2C));
    canvas.Oval(0, -48, 2.2, 2.2).Oval(0, -40, 2.2, 2.2).Fill(Ink);
}

void DrawLanternPost(Canvas& canvas)
{
    // Puts the post at -8 and the lantern at 12, so that the foot point lies between them. The
    // shift remains on the canvas after the return.
    canvas.Translate(-8, 0);
    canvas.Rect({-4, -96, 8, 98}, 3).Fill(Down(-96, 0, {Wood.light, Wood.dark}));
    canvas.Move(0, -90).Line(20, -90).Stroke(Wood.dark, 6);
    canvas.Move(2, -72).Line(13, -88).Stroke(Wood.main, 4);
    // Before the lantern, so that the glow lies behind its roof and glass.
    canvas.Oval(20, -67, 22, 22).Fill(Glow(20, -67, 22, {Honey.light.Fade(.85), Honey.light.Fade(0)}));
    canvas.Move(20, -90).Line(20, -82).Stroke(Ink, 2);
    canvas.Lines({{12, -79}, {20, -86}, {28, -79}}).Close().Fill(Rgb(0xC94350));
    canvas.Rect({13, -79, 14, 20}, 3).FillAndStroke(Down(-79, -59, {Rgb(0xFFF6C8), Rgb(0xF9C65C)}), Rgb(0x9E3331), 2.2);
    canvas.Oval(0, -97, 7, 4).Oval(14, -94, 9, 3).Fill(Snow);
}

void DrawSnowHeap(Canvas& canvas)
{
    // The shovel is painted between the drifts: this one stands behind it, the next two before it,
    // and the first of those buries its lower end.
    DrawDrift(canvas, 12, -9, 80, 50);
    canvas.Move(-30, -4).Line(-16, -74).Stroke(Wood.dark, 6); // a shovel that somebody has given up on
    canvas.Move(-29, -6).Line(-16, -74).Stroke(Wood.light, 2.4);
    canvas.Rect({-25, -82, 20, 9}, 4).Fill(Rgb(0xC94350));
    DrawDrift(canvas, -19, 0, 68, 34);
    DrawDrift(canvas, 32, 2, 48, 22);
}

void DrawIce(Canvas& canvas)
{
    DrawIceBlock(canvas, 20, -8, 1, .05);
    DrawIceBlock(canvas, -20, -2, .94, -.1);
    // Comes after the two lower blocks and rests on them, with its foot at -36 over their upper
    // faces.
    DrawIceBlock(canvas, 4, -36, .8, .16);
    DrawDrift(canvas, 22, 2, 50, 16);
    DrawDrift(canvas, -26, 3, 40, 12);
}

void DrawBrokenLadder(Canvas& canvas)
{
    // Draws a piece upright from its foot, then lets Inside lean it. Rungs are 15 apart, so two
    // make the sides 38 long and four make them 68.
    const auto piece = [&](double x, double foot, double turn, int rungs) {
        Inside here(canvas, x, foot, 1, turn);
        const double tall = rungs * 15. + 8;
        for (const double side : {-11., 11.}) {
            // The right side ends 9 above tall and the left one 3, both with a slanted tip, so
            // that the piece looks snapped off.
            canvas
                .Lines({{side - 3, 0},
                        {side - 3, -tall},
                        {side, -tall - (side > 0 ? 9 : 3)},
                        {side + 3, -tall + 4},
                        {side + 3, 0}})
                .Close();
            canvas.FillAndStroke(Down(-tall, 0, {Wood.light, Wood.main}), Wood.dark, 1.6);
        }
        // The second rung stops at 2 instead of 11. A piece with a single rung has no such stump.
        for (int i = 0; i < rungs; ++i)
            canvas.Move(-11, -10 - i * 15.).Line(i == 1 ? 2 : 11, -10 - i * 15.).Stroke(Wood.dark, 4.6);
    };
    piece(-12, -3, -1.2, 2);
    piece(8, 0, .34, 4);
    piece(26, -4, 1.2, 1);
    DrawDrift(canvas, 2, 3, 62, 15);
}

// Milk, cheese and the post. Its rope leads to whoever pulls it, at the right.
void DrawLoadedSledge(Canvas& canvas)
{
    // Painted first, so that the sledge covers the rope's near end.
    canvas.Move(40, -16).Curve(54, -18, 66, -26, 80, -34).Stroke(Rgb(0xE8D3A4), 3);
    // The far runner lies 5 higher and darker and is painted first, so the near one covers it
    // where they cross.
    for (const auto& [lift, tone] : {std::pair(-5., Wood.dark), {0., Wood.main}}) // the far runner, the near one
        canvas.Move(-58, lift).Line(34, lift).Curve(50, lift, 56, lift - 10, 48, lift - 22).Stroke(tone, 5);
    for (const double x : {-44., -8., 28.})
        canvas.Rect({x, -17, 6, 17}, 2).Fill(Wood.dark);
    canvas.Rect({-60, -22, 104, 8}, 3).FillAndStroke(Down(-22, -14, {Wood.light, Wood.main}), Wood.dark, 2);
    // The cans are 24 wide and 26 apart, which leaves 2 between them. They stand on the deck,
    // whose top is at -22.
    for (const double x : {-42., -16.}) {
        canvas.Rect({x - 12, -56, 24, 34}, 5)
            .FillAndStroke(Down(-56, -22, {Rgb(0xF2F6FA), Rgb(0xB9C6D2)}), Iron.main, 2);
        canvas.Rect({x - 7, -64, 14, 9}, 3).FillAndStroke(Rgb(0xD5DEE6), Iron.main, 2);
        canvas.Rect({x - 10, -68, 20, 5}, 2).Fill(Iron.light);
        canvas.Rect({x - 12, -44, 24, 3}).Fill(Iron.light);
    }
    canvas.Oval(18, -37, 17, 15).FillAndStroke(Down(-52, -22, {Rgb(0xFFE08A), Rgb(0xEBAE3E)}), Rgb(0xA86B22), 2);
    canvas.Oval(13, -41, 3, 2.6).Oval(23, -34, 2.4, 2).Oval(16, -30, 2, 1.8).Fill(Rgb(0xC98A2C));
    // The parcel ends at -51 and the cheese begins at -52, so it sits on it without a gap. The
    // ribbon's upright band runs through its middle at 17.
    canvas.Rect({4, -68, 26, 17}, 3).FillAndStroke(Down(-68, -51, {Rgb(0xE6B77E), Rgb(0xC08850)}), Wood.dark, 2);
    canvas.Rect({14.5, -68, 5, 17}).Rect({4, -61.5, 26, 4}).Fill(Rgb(0xD0483F));
}

// Six spokes stand Pi / 3 apart, so a turn of Pi / 6 puts each one midway between two of the
// unturned wheel. Places and radii are the same in both forms, so one covers the other exactly.
template <bool AreTurned>
void DrawSmallTrainWheels(Canvas& canvas)
{
    for (const auto& [x, radius] : {std::pair(-112., 14.), {-76., 17.}, {-34., 17.}, {56., 13.}, {118., 13.}})
        DrawSmallWheel(canvas, x, radius, AreTurned ? Pi / 6 : 0);
}
// Lets other files link to the turned form. The unturned one arises from its use in
// DrawSmallTrain.
template void DrawSmallTrainWheels<true>(Canvas&);

// The rack railway's engine and its only coach. The boiler leans forward, so that it lies level on the mountain.
void DrawSmallTrain(Canvas& canvas)
{
    constexpr Tone Red{Rgb(0xF08A7C), Rgb(0xD0483F), Rgb(0x7C2530)}, Cream{Rgb(0xFFFBF0), Rgb(0xF8E7C4), Rgb(0xA96B3B)};
    // The coach's frame begins at -36, under the cab, and so joins coach and engine.
    canvas.Rect({-36, -24, 190, 8}, 3).Fill(Iron.dark);
    // The coach: open above its doors, with a striped curtain
    canvas.Rect({20, -96, 136, 74}, 7).FillAndStroke(Down(-96, -22, {Cream.light, Cream.main}), Cream.dark, 2);
    canvas.Rect({21, -54, 134, 31}, 5).Fill(Down(-54, -23, {Red.light, Red.main}));
    canvas.Rect({21, -57, 134, 4}).Fill(Brass.main);
    // Windows start at 28, 60, 92 and 124 and leave 7 between them. The frame is stroked after the
    // curtain, so that it covers the curtain's edges.
    for (int i = 0; i < 4; ++i) {
        const double x = 28 + i * 32.;
        canvas.Rect({x, -90, 25, 31}, 5).Fill(Down(-90, -59, {Rgb(0xFFF6CF), Honey.light}));
        canvas.Lines({{x, -90}, {x + 11, -90}, {x, -68}}).Close().Fill(Rgb(0x5C9A4B));
        canvas.Rect({x, -90, 25, 31}, 5).Stroke(Cream.dark, 2);
        canvas.Rect({x + 8, -42, 10, 4}, 2).Fill(Brass.light);
    }
    canvas.Move(12, -94).Curve(14, -108, 34, -110, 88, -110).Curve(142, -110, 162, -108, 164, -94).Close();
    canvas.FillAndStroke(Down(-110, -94, {Red.main, Red.dark}), Red.dark, 2);
    // The engine
    for (const auto& [x, y, size] : {std::tuple(-128., -122., 9.), {-116., -134., 12.}, {-98., -144., 14.}}) {
        canvas.Oval(x, y, size, size * .9).Fill(Rgb(0xC9D6DE));
        canvas.Oval(x - 1.5, y - 2, size * .86, size * .74).Fill(White);
    }
    {
        // Turns the boiler with its funnel and dome about -84, -50, while frame, cab and wheels
        // stay level. The funnel comes before the boiler, which hides its foot.
        Inside boiler(canvas, -84, -50, 1, .12);
        canvas.Lines({{-52, -22}, {-49, -46}, {-56, -58}, {-28, -58}, {-35, -46}, {-32, -22}})
            .Close()
            .FillAndStroke(Down(-58, -22, {Iron.light, Iron.main}), Iron.dark, 2);
        canvas.Rect({-60, -64, 36, 8}, 4).FillAndStroke(Down(-64, -56, {Brass.light, Brass.main}), Brass.dark, 2);
        canvas.Rect({-62, -26, 92, 46}, 17)
            .FillAndStroke(Down(-26, 20, {{0, Red.main}, {.25, Red.light}, {.6, Red.main}, {1, Red.dark}}), Red.dark,
                           2);
        canvas.Rect({-44, -25, 4.6, 44}).Rect({-10, -25, 4.6, 44}).Fill(Brass.main);
        canvas.Oval(-58, -3, 8, 9).FillAndStroke(Honey.light, Honey.dark, 2);
        canvas.Move(-6, -26).Curve(-6, -44, 14, -44, 14, -26).Close();
        canvas.FillAndStroke(Down(-42, -26, {Brass.light, Brass.main}), Brass.dark, 2);
    }
    // After the boiler, so that the cab covers its rear end.
    canvas.Rect({-66, -98, 62, 72}, 6).FillAndStroke(Down(-98, -26, {Red.light, Red.main}), Red.dark, 2);
    canvas.Rect({-54, -88, 36, 32}, 7).FillAndStroke(Down(-88, -56, {Rgb(0xFFF6CF), Honey.light}), Cream.main, 4);
    canvas.Rect({-56, -50, 40, 15}, 5).Fill(Brass.main);
    canvas.Star(-36, -42.5, 6, 5, .5).Fill(Red.dark);
    canvas.Move(-76, -96).Curve(-74, -110, -60, -112, -36, -112).Curve(-12, -112, 0, -110, 4, -96).Close();
    canvas.FillAndStroke(Down(-112, -96, {Iron.light, Iron.main}), Iron.dark, 2);
    // The engine's frame and the plough in front are one outline; the plough reaches down to y 1,
    // just above the bottom of the wheels.
    canvas.Lines({{-146, -32}, {-4, -32}, {-4, -22}, {-132, -22}, {-156, 1}, {-136, 1}, {-130, -22}})
        .Close()
        .FillAndStroke(Down(-32, 0, {Iron.light, Iron.main}), Iron.dark, 2);
    // Last of all, in front of both frames, so that the turned wheels can be laid over the
    // finished picture.
    DrawSmallTrainWheels<false>(canvas);
}

} // namespace fernhill::art
