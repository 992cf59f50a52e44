/*
 * Paints blossom, breakfast and farm animals, and returns them through FarmAppleItems as rows of
 * an emoji and its painter. The four hoofed animals share one plan: DrawLegs comes before the
 * body, which covers the tops of the legs, and ears and horns come before the head, which covers
 * their roots. Stripes and patches are clipped to the path they lie on, inside a block that ends
 * before anything that sticks out is drawn. The pictures depend on this back-to-front order, since
 * later paint simply covers earlier paint.
 */
#include "art/items/Bodies.h"
#include "art/items/Chains.h"

namespace fernhill::art {
namespace {

// Some tones do more than their names say: Face also colours the sheep's legs and ears, Muzzle the
// cow's udder, and AppleSkin the heart of the blossom. Check each use before changing one.
constexpr Tone Petal{White, Rgb(0xFFC9DC), Rgb(0xC2608E)}, Sunny{Rgb(0xFFF08A), Rgb(0xFFC31E), Rgb(0xB8660E)},
    AppleSkin{Rgb(0xDDF77E), Rgb(0x8ED032), Rgb(0x3F7F1E)}, Butterfat{Rgb(0xFFFBC8), Rgb(0xFFE06A), Rgb(0xC58A20)},
    Waffle{Rgb(0xFFD98C), Rgb(0xEFA044), Rgb(0x9C521C)}, Wool{White, Rgb(0xFBF1E6), Rgb(0xA07C66)},
    Face{Rgb(0xB98A74), Rgb(0x87594C), Rgb(0x4C2C2C)}, Goatskin{Rgb(0xD8A478), Rgb(0xA66C46), Rgb(0x5A3022)},
    Hide{White, Rgb(0xF7F2F4), Rgb(0x85708A)}, Muzzle{Rgb(0xFFD8D6), Rgb(0xF9A3A8), Rgb(0xA8506A)},
    Chestnut{Rgb(0xF7B377), Rgb(0xD1733A), Rgb(0x7A3318)};

void DrawAppleBlossom(Canvas& canvas)
{
    for (const double turn : {1.88, -1.88, Pi})
        DrawLeaf(canvas, 0, 0, 71, turn, Foliage, .55);
    const Inside blossom(canvas, 0, 0, .94);
    for (int petal = 0; petal < 5; ++petal) {
        // Each petal is drawn pointing up and then turned as a whole. The Inside lasts for one
        // pass of the loop, so the turns of 72 degrees are each counted from the start and do not
        // add up.
        const Inside here(canvas, 0, 0, 1, petal * 2 * Pi / 5);
        DrawBody(canvas, Petal, [&] {
            canvas.Move(0, 0).Curve(-20, -10, -40, -36, -28, -54).Curve(-20, -66, -6, -62, 0, -54);
            canvas.Curve(6, -62, 20, -66, 28, -54).Curve(40, -36, 20, -10, 0, 0);
        });
        canvas.Move(0, -12).Line(0, -34).Stroke(Rgb(0xF0709E).Fade(.7), 6);
    }
    for (int stamen = 0; stamen < 5; ++stamen) {
        // The extra half step sets the stamens at 36, 108 degrees and so on, which is between the
        // petals.
        const Inside here(canvas, 0, 0, 1, (stamen + .5) * 2 * Pi / 5);
        DrawCord(canvas, Sunny, [&] { canvas.Move(0, 0).Line(0, -17); }, 4);
        DrawBall(canvas, Sunny, 0, -19, 5);
    }
    // This goes last to cover the point where the five threads meet.
    DrawBall(canvas, AppleSkin, 0, 0, 9);
}

void DrawBee(Canvas& canvas)
{
    // Sting and wings come before the body and so lie behind it. The sting begins at x = 46,
    // inside the body, and shows only beyond the edge at about 56.
    DrawBody(canvas, Cocoa, [&] { canvas.Lines({{46, 8}, {67, 20}, {46, 28}}).Close(); }, 4);
    for (const auto& [x, y, turn] : {std::tuple(22., -34., .62), {-2., -38., -.12}})
        DrawBody(canvas, Glass, [&] { canvas.Oval(x, y, 17, 27, turn); }, 8);
    const auto body = [&] { canvas.Oval(10, 16, 46, 36); };
    DrawBody(canvas, Sunny, body, 14);
    {
        const Inside clipped(canvas, body);
        // The stripes run from y = -26 to 58, past the body's -20 and 52, so the clip gives them
        // their ends. Their middle bows to the right to make the body look round.
        for (const double x : {8., 32.})
            canvas.Move(x + 4, -26).Curve(x + 12, 0, x + 12, 30, x + 4, 58).Stroke(Cocoa.dark, 12);
    }
    // Both feelers start at (-36, -10), a point the head covers when it is painted next; x is
    // where the tip ends.
    for (const double x : {-54., -28.}) {
        DrawCord(canvas, Cocoa, [&] { canvas.Move(-36, -10).Curve(-38, -28, x + 2, -36, x, -40); }, 4);
        DrawBall(canvas, Cocoa, x, -43, 6);
    }
    DrawBody(canvas, Sunny, [&] { canvas.Oval(-33, 10, 31, 30); }, 10);
    DrawFace(canvas, -38, 6, 28, Cocoa.dark);
}

void DrawGreenApple(Canvas& canvas)
{
    {
        // The block keeps this scale from shrinking the half apple as well.
        const Inside whole(canvas, -11, -1, .95);
        DrawApple(canvas, AppleSkin);
    }
    const Inside half(canvas, 34, 28, .56, .15);
    DrawBody(canvas, AppleSkin, [&] { ApplePath(canvas); }, 8);
    // The cut face is the same outline at .85 of the half's size, which leaves a rim of skin
    // around it. The scale stays in force for the pips.
    canvas.Scale(.85, .85);
    ApplePath(canvas);
    canvas.Fill(Glow(0, 8, 60, {Rgb(0xF4EFA0), Rgb(0xFFFDEB)}));
    // One number sets both the tilt and the place of a pip: -.35 puts it at x = -5.6 and .35 at
    // 5.6.
    for (const double turn : {-.35, .35})
        DrawLeaf(canvas, turn * 16, 28, 34, turn, Cocoa, .55);
}

void DrawButter(Canvas& canvas)
{
    DrawPlate(canvas, 38, 66, Glaze);
    // The silhouette of the whole block comes first. Side and top are then painted over it, and
    // the front keeps the colour it has. The three faces meet at (26, -18), so moving that corner
    // means changing the next three lists together.
    DrawBody(
        canvas, Butterfat,
        [&] { canvas.Lines({{-36, -18}, {-8, -36}, {50, -36}, {50, 10}, {26, 36}, {-36, 36}}).Close(); }, 5);
    canvas.Lines({{26, -18}, {50, -36}, {50, 10}, {26, 36}}).Close().Fill(Butterfat.dark.Fade(.35));
    canvas.Lines({{-36, -18}, {-8, -36}, {50, -36}, {26, -18}}).Close().Fill(Rgb(0xFFFDE0));
    canvas.Lines({{-34, -18}, {26, -18}, {26, 34}}).Stroke(White.Fade(.8), 3);
    // This frame holds to the end of the function, so anything added to the main block has to go
    // above it.
    const Inside slice(canvas, -43, 26, 1, -.25); // cut off, it leans on the rest
    DrawBody(
        canvas, Butterfat, [&] { canvas.Lines({{-9, -30}, {1, -36}, {11, -36}, {11, 12}, {3, 18}, {-9, 18}}).Close(); },
        4);
    canvas.Lines({{-9, -30}, {1, -36}, {11, -36}, {3, -30}}).Close().Fill(Rgb(0xFFFDE0));
}

void DrawWaffles(Canvas& canvas)
{
    const auto heart = [&] {
        canvas.Move(0, 60).Curve(-20, 40, -66, 22, -64, -14).Curve(-62, -50, -18, -58, 0, -30);
        canvas.Curve(18, -58, 62, -50, 64, -14).Curve(66, 22, 20, 40, 0, 60);
    };
    {
        // The same heart, 5 lower, shows from under the upper one as the waffle's thickness.
        const Inside below(canvas, 0, 5);
        DrawBody(canvas, Waffle, heart, 5);
    }
    DrawBody(canvas, Waffle, heart, 8);
    {
        const Inside clipped(canvas);
        // The scale must be set before the heart is traced for the clip: at .87 the clip leaves a
        // plain border around the hollows.
        const Inside middle(canvas, 0, 0, .87);
        heart();
        canvas.Clip();
        // Hollows of 15 at a spacing of 19 leave bars of 4 between them. The outermost reach 3 *
        // 19 + 7.5 = 64.5, past the heart's tip at 60, so the clip and not the loop shapes the
        // edge of the grid.
        for (int row = -3; row <= 3; ++row)
            for (int column = -3; column <= 3; ++column) {
                const Box hollow{column * 19. - 7.5, row * 19. - 7.5, 15, 15};
                canvas.Rect(hollow, 3.5).Fill(Waffle.dark.Fade(.75));
                // The paler floor is drawn in on two sides only, and the dark strips left there
                // read as the walls of the hollow.
                canvas.Rect(hollow.Inset(2, 4, 0, 0), 3).Fill(Mix(Waffle.main, Waffle.dark, .25));
            }
    }
    // Each dollop is smaller and sits higher than the one before, so the cream builds up to a
    // peak.
    for (const auto& [x, y, width, height] : {std::tuple(0., 0., 34., 19.), {-3., -11., 23., 14.}, {2., -21., 12., 9.}})
        DrawBody(canvas, Cream, [&] { canvas.Oval(x, y, width, height); }, 6);
    DrawStrawberry(canvas, 23, -16, 36, .35);
    DrawBall(canvas, BlueFruit, -25, 2, 10);
    DrawBall(canvas, BlueFruit, -12, 12, 9);
}

// Draws one pair of legs, so an animal needs two calls. The caller must paint the body afterwards,
// with top inside it, to hide the upper ends. For x = 28 the far leg stands at 43 and ends at y =
// 56, the near one at 28 and ends at 61; the higher foot makes the first look further away.
void DrawLegs(Canvas& canvas, const Tone& coat, double x, double top)
{
    for (const auto& [aside, foot] : {std::pair(15., 56.), {0., 61.}}) { // the far one first
        // The leg stops at foot - 10 and the hoof begins at foot - 11, so they overlap and no gap
        // shows.
        DrawCord(canvas, coat, [&] { canvas.Move(x + aside, top).Line(x + aside, foot - 10); }, 11);
        DrawBody(canvas, Cocoa, [&] { canvas.Rect({x + aside - 7, foot - 11, 14, 11}, 4); }, 4);
    }
}

// The point given is the middle of the bell's top edge. The clapper is centred 2 below the rim at
// y + 15, so that it peeps out.
void DrawBell(Canvas& canvas, double x, double y)
{
    DrawBody(
        canvas, Gilt, [&] { canvas.Move(x - 4, y).Line(x + 4, y).Line(x + 9, y + 15).Line(x - 9, y + 15).Close(); }, 4);
    canvas.Oval(x, y + 17, 4, 3.5).Fill(Gilt.dark);
}

void DrawSheep(Canvas& canvas)
{
    for (const double x : {28., -8.})
        DrawLegs(canvas, Face, x, 30);
    // Opened after the legs, this lifts fleece and head by 4 while the hooves stay on the same
    // ground as those of the other animals.
    const Inside here(canvas, 0, -4);
    DrawBody(
        canvas, Wool,
        [&] {
            // One large oval fills the middle and eight smaller ones bulge out around it. They
            // share a path, so they are painted as one fleece and not as nine separate bodies.
            canvas.Oval(14, 8, 42, 30);
            for (const auto& [x, y, size] : {std::tuple(-16., 10., 22.),
                                             {-6., -14., 20.},
                                             {16., -22., 21.},
                                             {38., -12., 20.},
                                             {50., 8., 17.},
                                             {38., 26., 19.},
                                             {14., 30., 19.},
                                             {-8., 28., 18.}})
                canvas.Oval(x, y, size, size);
        },
        14);
    for (const auto& [x, y] : {std::pair(10., -6.), {30., 4.}, {14., 16.}, {40., 18.}})
        canvas.Move(x - 8, y).Curve(x - 6, y + 9, x + 6, y + 9, x + 8, y).Stroke(Wool.dark.Fade(.5), 3.5);
    for (const auto& [x, turn] : {std::pair(-50., -1.75), {-18., 1.75}})
        DrawLeaf(canvas, x, -14, 24, turn, Face, .7);
    DrawBody(canvas, Face, [&] {
        canvas.Move(-34, -34)
            .Curve(-10, -34, -12, 0, -20, 16)
            .Curve(-26, 26, -44, 26, -50, 16)
            .Curve(-58, 0, -58, -34, -34, -34);
    });
    // These curls come after the face so that they fall over its top edge.
    DrawBody(canvas, Wool, [&] { canvas.Oval(-46, -32, 12, 11).Oval(-22, -32, 12, 11).Oval(-34, -38, 14, 12); }, 6);
    DrawFace(canvas, -35, -9, 20, Face.dark);
    canvas.Oval(-35, 4, 5, 3.5).Fill(Muzzle.main);
}

void DrawGoat(Canvas& canvas)
{
    DrawLeaf(canvas, 50, -6, 26, .6, Goatskin, .6);
    for (const double x : {32., -12.})
        DrawLegs(canvas, Goatskin, x, 18);
    const auto body = [&] {
        canvas.Move(-34, -16).Line(-4, -24).Curve(2, -12, 30, -16, 48, -12).Curve(62, -4, 58, 24, 46, 28);
        canvas.Curve(24, 33, 4, 33, -14, 29).Curve(-30, 22, -34, 4, -34, -16);
    };
    DrawBody(canvas, Goatskin, body, 12);
    // The bend spreads the horns while the fixed 8 and 18 sweep both back over the body: the one
    // from -34 ends at -34 - 8 + 18 = -24, the one from -20 at 6. The roots at y = -36 vanish
    // under the head, whose top is at -44.
    for (const auto& [x, bend] : {std::pair(-34., -8.), {-20., 8.}})
        DrawCord(
            canvas, Crumb,
            [&] { canvas.Move(x, -36).Curve(x + bend * .4, -56, x + bend + 8, -62, x + bend + 18, -56); }, 9);
    for (const auto& [x, turn] : {std::pair(-42., -1.9), {-12., 1.9}})
        DrawLeaf(canvas, x, -26, 28, turn, Goatskin, .5);
    // The beard is rooted at y = 10, behind the chin, so it has to come before the head.
    DrawLeaf(canvas, -34, 10, 30, Pi + .15, Cream, .6);
    DrawBody(canvas, Goatskin, [&] {
        canvas.Move(-28, -44)
            .Curve(-4, -44, -8, -14, -16, 4)
            .Curve(-22, 18, -44, 18, -48, 4)
            .Curve(-54, -14, -52, -44, -28, -44);
    });
    DrawBody(canvas, Cream, [&] { canvas.Oval(-32, 4, 15, 11); }, 4);
    canvas.Move(-29, -40).Line(-31, -12).Stroke(Cream.light, 8);
    for (const double x : {-42., -18.})
        DrawEye(canvas, x, -18, 6.5);
    canvas.Oval(-36, 0, 2.5, 2).Oval(-28, 0, 2.5, 2).Fill(Cocoa.dark);
    DrawMouth(canvas, -32, 7, 10, Cocoa.dark);
    DrawBell(canvas, -10, 14);
}

void DrawCow(Canvas& canvas)
{
    DrawCord(canvas, Hide, [&] { canvas.Move(52, -8).Curve(66, 0, 62, 16, 61, 24); }, 5);
    DrawBody(canvas, Cocoa, [&] { canvas.Oval(61, 30, 6, 9); }, 4);
    for (const double x : {36., -10.})
        DrawLegs(canvas, Hide, x, 18);
    // The udder goes before the body, which covers its upper part.
    DrawBody(canvas, Muzzle, [&] { canvas.Oval(24, 32, 12, 9); }, 4);
    const auto body = [&] {
        canvas.Move(-30, -20).Curve(0, -28, 30, -22, 48, -20).Curve(62, -12, 60, 18, 50, 28);
        canvas.Curve(24, 34, 0, 33, -18, 29).Curve(-30, 24, -32, 0, -30, -20);
    };
    DrawBody(canvas, Hide, body, 12);
    {
        const Inside clipped(canvas, body);
        // Width and height are half sizes, and each patch gets a gradient over its own extent: the
        // first, at y = -16 with height 15, shades from -31 to -1.
        for (const auto& [x, y, width, height] :
             {std::tuple(14., -16., 18., 15.), {50., 2., 15., 20.}, {4., 27., 13., 10.}})
            canvas.Oval(x, y, width, height, .3).Fill(Down(y - height, y + height, {Cocoa.light, Cocoa.main}));
    }
    // The sign mirrors horn and ear about the head's middle at x = -34, so the horns start at -47
    // and -21. The right ear is brown to go with the patch on that side of the head.
    for (const double side : {-1., 1.}) {
        DrawCord(
            canvas, Crumb,
            [&] {
                canvas.Move(-34 + side * 13, -40)
                    .Curve(-34 + side * 22, -44, -34 + side * 24, -50, -34 + side * 21, -57);
            },
            8);
        DrawLeaf(canvas, -34 + side * 18, -30, 22, side * 1.65, side < 0 ? Hide : Cocoa, .7);
    }
    const auto head = [&] {
        canvas.Move(-34, -48).Curve(-8, -48, -8, -14, -16, 6).Line(-52, 6).Curve(-60, -14, -60, -48, -34, -48);
    };
    DrawBody(canvas, Hide, head);
    {
        const Inside clipped(canvas, head);
        canvas.Oval(-16, -26, 15, 22).Fill(Down(-48, 0, {Cocoa.light, Cocoa.main}));
    }
    DrawBody(canvas, Muzzle, [&] { canvas.Oval(-34, 7, 24, 15); }, 6);
    canvas.Oval(-42, 3, 3.5, 3).Oval(-26, 3, 3.5, 3).Fill(Muzzle.dark);
    DrawMouth(canvas, -34, 11, 13, Muzzle.dark);
    for (const double x : {-46., -22.}) {
        // The white beneath keeps the dark eye visible on the brown patch, where the right one
        // lies.
        canvas.Oval(x, -20, 9, 9.5).Fill(White);
        DrawEye(canvas, x, -19, 7);
    }
    DrawBell(canvas, -12, 20);
}

void DrawHorse(Canvas& canvas)
{
    DrawBody(
        canvas, Grain,
        [&] { canvas.Move(42, -10).Curve(72, -22, 72, 20, 64, 50).Curve(52, 44, 50, 16, 40, 6).Close(); }, 6);
    for (const double x : {30., -14.})
        DrawLegs(canvas, Chestnut, x, 14);
    const auto body = [&] {
        canvas.Move(-30, -34).Line(0, -46).Curve(10, -28, 10, -14, 24, -13).Curve(54, -16, 58, 10, 48, 21);
        canvas.Curve(24, 27, 0, 29, -18, 24).Curve(-30, 12, -32, -10, -30, -34);
    };
    DrawBody(canvas, Chestnut, body, 12);
    // The mane's tufts go from the lowest up, over the neck but before the ears and head, which
    // then cover their upper ends.
    for (const auto& [x, y, length, turn] :
         {std::tuple(-4., -14., 34., 2.5), {-2., -25., 37., 2.4}, {-4., -38., 38., 2.3}, {-10., -50., 36., 2.1}})
        DrawLeaf(canvas, x, y, length, turn, Grain, .6);
    for (const auto& [x, turn] : {std::pair(-10., .35), {-22., -.15}})
        DrawLeaf(canvas, x, -47, 18, turn, Chestnut, .65);
    const auto head = [&] {
        canvas.Move(-10, -53).Curve(-32, -62, -46, -42, -60, -22).Curve(-70, -6, -56, 8, -44, 2);
        canvas.Curve(-32, -4, -18, -4, -8, -18).Curve(4, -32, 4, -46, -10, -53);
    };
    DrawBody(canvas, Chestnut, head);
    DrawBody(
        canvas, Crumb,
        [&] { canvas.Move(-54, -28).Curve(-73, -8, -58, 10, -44, 3).Curve(-37, -4, -41, -22, -54, -28); }, 4);
    canvas.Oval(-58, -12, 2.8, 3.4).Fill(Cocoa.main);
    DrawMouth(canvas, -50, -3, 10, Crumb.dark);
    DrawCord(canvas, Lacquer, [&] { canvas.Move(-45, -35).Line(-34, -4); }, 5);
    DrawCord(canvas, Lacquer, [&] { canvas.Move(-36, -8).Line(-6, -18); }, 5);
    canvas.Oval(-25, -32, 9.5, 10).Fill(White);
    DrawEye(canvas, -27, -31, 7.5);
    // This forelock is painted after the head, unlike the rest of the mane, so that it falls over
    // the brow.
    DrawLeaf(canvas, -12, -56, 24, -1.95, Grain, .6);
    // Sizes from here on count for .4, so the ribbons of 62 come out about 25 long. Ribbons,
    // petals and centre cover one another in that order.
    const Inside rosette(canvas, -16, 12, .4); // it has won at the fair
    for (const double turn : {2.7, -2.7})
        DrawLeaf(canvas, 0, 0, 62, turn, Lacquer, .45);
    DrawPetals(canvas, 9, 34, 26, 1, Lacquer);
    DrawBody(canvas, Gilt, [&] { canvas.Oval(0, 0, 20, 20); }, 6);
}

// DrawLegs and DrawBell are helpers of the animals and so have no row.
constexpr OwnEmoji Items[] = {
    {"🌸", DrawAppleBlossom}, {"🐝", DrawBee},  {"🍏", DrawGreenApple}, {"🧈", DrawButter}, {"🧇", DrawWaffles},
    {"🐑", DrawSheep},        {"🐐", DrawGoat}, {"🐄", DrawCow},        {"🐎", DrawHorse},
};

} // namespace

// The span only points at the table, which has static storage, so callers may keep it for the
// whole run.
std::span<const OwnEmoji> FarmAppleItems()
{
    return Items;
}

} // namespace fernhill::art
