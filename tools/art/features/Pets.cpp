// The pets as the jigsaws show them. Each sits on 0, 0 and looks at us, about 250 units high.

#include "art/Dice.h"
#include "art/Kinds.h"
#include "art/features/PetParts.h"
#include "art/town/Scenery.h"

namespace fernhill::art {
namespace {

// Rose also tints DrawCheeks, which the header offers to other code, so a change here may show
// beyond the pets.
constexpr Colour Eye = PetEye, Tongue = PetTongue, Rose = Rgb(0xEE6A5A);

// `radius` is half the width and the height follows from it: the dog's 106 gives an oval reaching
// 18 units above and below y = 0. Each pet calls this first, so that body and paws cover it.
void DrawGroundShade(Canvas& canvas, double radius)
{
    canvas.Oval(4, 0, radius, radius * .17).Fill(Bark.Fade(.26));
}

// `x` is the distance of each eye from the axis. The eyes are mirrored but their highlights are
// not: both big ones sit up and to the right, so the light seems to come from one direction. With
// the dog's size of 15 they lie 3.75 right of and 5.4 above the middle of the eye.
void DrawEyes(Canvas& canvas, double x, double y, double size)
{
    for (const int side : {-1, 1}) {
        canvas.Oval(side * x, y, size * .76, size).Fill(Eye);
        canvas.Oval(side * x + size * .25, y - size * .36, size * .28, size * .33).Fill(White);
        canvas.Oval(side * x - size * .2, y + size * .42, size * .15, size * .15).Fill(White.Fade(.6));
    }
}

void DrawClosedEyes(Canvas& canvas, double x, double y, double size)
{
    for (const int side : {-1, 1})
        canvas.Arc(side * x, y + size * .5, size, Pi * 1.15, Pi * 1.85).Stroke(Eye, size * .36);
}

// Two arcs below a nose at x = 0.
void DrawMuzzleLine(Canvas& canvas, double y, double width)
{
    // The stem starts at `y`, and the pets that use this paint their nose afterwards so that it
    // covers that end. For the dog, `y` = 20 and `width` = 24: the stem ends at 28.4, from where
    // both arcs sag and rise again to 27.2 at x = -24 and 24.
    canvas.Move(0, y).Line(0, y + width * .35).Stroke(Eye, width * .2);
    for (const int side : {-1, 1})
        canvas.Move(0, y + width * .35)
            .Curve(side * width * .1, y + width * .95, side * width * .8, y + width * .95, side * width, y + width * .3)
            .Stroke(Eye, width * .2);
}

// `x` and `y` are the middle and `width` is half the paw's breadth. The two toe lines end .42 of
// it below the middle, inside the oval's .58, so they never stick out of the fur.
void DrawPaw(Canvas& canvas, double x, double y, double width, const Paint& fur, Colour toes)
{
    canvas.Oval(x, y, width, width * .58).Fill(fur);
    for (const double toe : {-.32, .32})
        canvas.Move(x + toe * width, y + width * .02).Line(x + toe * width, y + width * .42).Stroke(toes, width * .1);
}

// Sitting, with the belly turned to us.
void DrawSittingBody(Canvas& canvas, double width, double top, Colour light, Colour fur, Colour shade)
{
    // One closed outline built over four statements: down the right side to 0, 0 on the ground,
    // then back up the left with the same numbers negated. Both sides must change together. `top`
    // is negative because y grows downwards, and the heights are shares of it: .36 of the dog's
    // -146 puts the widest joints near -53.
    canvas.Move(0, top).Curve(width * .62, top, width * .7, top * .62, width * .92, top * .36);
    canvas.Curve(width * 1.12, top * .1, width * .86, 0, 0, 0);
    canvas.Curve(-width * .86, 0, -width * 1.12, top * .1, -width * .92, top * .36);
    canvas.Curve(-width * .7, top * .62, -width * .62, top, 0, top).Close();
    // The glow is centred up and to the left, so the body is lightest there and darkens towards
    // the lower right.
    canvas.Fill(Glow(-width * .3, top * .7, width * 1.9, {light, fur, shade}));
}

// `y` is the height of the band's two ends. With control points 17 lower, its middle sags by three
// quarters of that, 12.75, and the tag at `y` + 22 overlaps the band's lower edge instead of
// floating below it.
void DrawCollar(Canvas& canvas, double y, double width, const Tone& band)
{
    canvas.Move(-width, y).Curve(-width * .5, y + 17, width * .5, y + 17, width, y).Stroke(band.main, 14);
    canvas.Move(-width, y - 3).Curve(-width * .5, y + 14, width * .5, y + 14, width, y - 3).Stroke(band.light, 4);
    canvas.Oval(0, y + 24, 12, 12).Fill(Honey.dark);
    canvas.Oval(0, y + 22, 11, 11).Fill(Down(y + 10, y + 34, {Honey.light, Honey.main}));
    canvas.Oval(-3, y + 18, 3, 2.4).Fill(White.Fade(.8));
}

// ---- One pet after the other

void DrawDog(Canvas& canvas)
{
    constexpr Colour Fur = Rgb(0xFBE3C6), Light = Rgb(0xFFF6E6), Shade = Rgb(0xE3B98B), Spot = Rgb(0xB9714A),
                     Ear = Rgb(0x8A5238);
    DrawGroundShade(canvas, 106);
    // The tail is stroked twice, broad in the shade and then narrower in the fur colour, which
    // leaves a darker rim. It comes before the body and the haunch because they hide its root.
    canvas.Move(70, -26).Curve(112, -30, 128, -66, 112, -98).Stroke(Shade, 24);
    canvas.Move(72, -28).Curve(108, -34, 122, -66, 108, -98).Stroke(Fur, 17);
    canvas.Oval(107, -100, 10, 14, -.3).Fill(Spot);
    DrawSittingBody(canvas, 72, -146, Light, Fur, Shade);
    canvas.Oval(57, -58, 19, 26, .35).Fill(Spot);
    // Shapes in here are given for the right side only, and BothSides supplies the left. The spots
    // stay outside it because the dog has them on one side only.
    BothSides(canvas, [&] {
        canvas.Oval(58, -24, 32, 25).Fill(Glow(48, -36, 46, {Light, Fur, Shade}));
        // A width of 34 with corners of 17 makes the leg fully round at the ends. Its middle, 10 +
        // 17 = 27, is also the x of the front paw, so the two have to move together.
        canvas.Rect({10, -96, 34, 90}, 17).Fill(Down(-96, 0, {Fur, Light}));
        canvas.Move(12, -84).Line(12, -18).Stroke(Shade.Fade(.8), 3);
        DrawPaw(canvas, 74, -10, 24, Down(-24, 4, {Light, Fur}), Shade);
        DrawPaw(canvas, 27, -10, 24, Down(-24, 4, {Light, Fur}), Shade);
    });
    // Has to come before the head, whose lower edge at about -196 + 72 = -124 covers part of the
    // band, while the tag, centred at -112, stays in view.
    DrawCollar(canvas, -134, 50, Berry);

    // From here to the end of the function, coordinates are relative to the middle of the head and
    // slightly turned. Anything belonging to the body must be drawn above this line.
    Inside head(canvas, 0, -196, 1, -.05);
    canvas.Oval(0, 0, 84, 72).Fill(Glow(-24, -26, 120, {Light, Fur, Shade}));
    // The patch around one eye. It is painted before DrawEyes, which would otherwise vanish under
    // it on this side.
    canvas.Move(12, -70).Curve(52, -74, 82, -40, 78, -4).Curve(70, 20, 40, 22, 24, 8).Curve(6, -12, 0, -50, 12, -70);
    canvas.Close().Fill(Down(-70, 20, {Mix(Spot, White, .14), Spot}));
    BothSides(canvas, [&] {
        canvas.Move(50, -62).Curve(88, -82, 116, -50, 112, 8).Curve(110, 42, 78, 48, 74, 14);
        canvas.Curve(72, -14, 62, -32, 46, -44).Curve(40, -52, 42, -58, 50, -62).Close();
        canvas.Fill(Down(-74, 40, {Mix(Ear, White, .16), Ear}));
        canvas.Move(62, -56).Curve(84, -62, 100, -40, 100, -12).Stroke(White.Fade(.14), 7);
    });
    canvas.Oval(0, 28, 41, 30).Fill(Light);
    DrawCheeks(canvas, 54, 24, 20);
    DrawEyes(canvas, 32, -8, 15);
    canvas.Move(-16, 38).Curve(-14, 72, 14, 72, 16, 38).Close().Fill(Rgb(0x8E2F33));
    // The mouth's lower edge bends down to 38 + .75 * 34 = 63.5, but the tongue goes on to 72, so
    // it hangs out over the lip.
    canvas.Rect({-10, 42, 20, 30}, 10).Fill(Down(42, 72, {Mix(Tongue, Rose, .3), Tongue}));
    canvas.Move(0, 44).Line(0, 60).Stroke(Rose.Fade(.6), 2.4);
    DrawMuzzleLine(canvas, 20, 24);
    canvas.Oval(0, 11, 17, 12).Fill(Eye);
    canvas.Oval(-5, 7, 5, 3).Fill(White.Fade(.55));
}

// Asleep in the sun, almost.
void DrawCat(Canvas& canvas)
{
    constexpr Colour Fur = Rgb(0xF8A940), Light = Rgb(0xFFD083), Shade = Rgb(0xDE7F24), Stripe = Rgb(0xC9661A),
                     Cream = Rgb(0xFFF3DC);
    DrawGroundShade(canvas, 112);
    DrawSittingBody(canvas, 74, -142, Light, Fur, Shade);
    // Only the first element names its type, and the bare pairs take it from there, so it must
    // stay spelled out and its numbers must stay doubles. The lambda below captures `x` and `y`,
    // which are structured bindings; the language allows this from C++20 on.
    for (const auto& [x, y] : {std::pair(46., -100.), {55., -78.}, {63., -56.}})
        BothSides(canvas,
                  [&] { canvas.Move(x, y).Curve(x - 8, y + 2, x - 14, y + 5, x - 22, y + 11).Stroke(Stripe, 8); });
    // The belly goes over the stripes to trim their inner ends: the topmost runs in to x = 24,
    // where the belly is about 33 wide.
    canvas.Move(0, -136).Curve(40, -130, 42, -60, 22, -20).Curve(10, -8, -10, -8, -22, -20);
    canvas.Curve(-42, -60, -40, -130, 0, -136).Close().Fill(Cream);
    BothSides(canvas, [&] {
        canvas.Rect({8, -82, 30, 76}, 15).Fill(Down(-82, 0, {Fur, Light}));
        canvas.Move(10, -70).Line(10, -18).Stroke(Shade, 3);
        DrawPaw(canvas, 24, -9, 22, Down(-22, 4, {White, Cream}), Shade);
    });
    // Unlike the dog's, this tail is drawn after the body and the paws, because it curls round in
    // front of them. The tip in Cream and the stripes follow, since they lie on the fur.
    canvas.Move(76, -18).Curve(116, -8, 112, 22, 70, 15).Curve(52, 12, 42, 6, 34, 6).Stroke(Shade, 25);
    canvas.Move(76, -21).Curve(112, -11, 108, 17, 70, 11).Curve(52, 8, 42, 3, 34, 3).Stroke(Fur, 19);
    canvas.Move(48, 5).Line(34, 3).Stroke(Cream, 19);
    for (const auto& [x, y] : {std::pair(94., -12.), {96., 8.}, {70., 11.}})
        canvas.Move(x - 5, y - 8).Line(x + 3, y + 8).Stroke(Stripe, 6);

    Inside head(canvas, 0, -186, 1, .06);
    // Ears come before the outline of the head, which covers their open-looking lower edges. Drawn
    // later, they would seem stuck on the forehead.
    BothSides(canvas, [&] {
        canvas.Move(24, -56).Curve(44, -84, 62, -104, 74, -106).Curve(86, -96, 88, -60, 82, -20).Close();
        canvas.Fill(Down(-106, -20, {Light, Fur}));
        canvas.Move(42, -58).Curve(54, -76, 62, -86, 69, -88).Curve(75, -78, 76, -56, 73, -38).Close().Fill(Tongue);
    });
    canvas.Move(0, -68).Curve(58, -68, 92, -34, 92, 4).Curve(92, 44, 48, 62, 0, 62).Curve(-48, 62, -92, 44, -92, 4);
    canvas.Curve(-92, -34, -58, -68, 0, -68).Close().Fill(Glow(-26, -30, 130, {Light, Fur, Shade}));
    // The outer stripes lean inwards, from 20 to 16, and the middle one is longer. Comparing with
    // 0 is exact here because `x` comes straight from the list.
    for (const double x : {-20., 0., 20.})
        canvas.Move(x, -64).Line(x * .8, x == 0 ? -34 : -42).Stroke(Stripe, 9);
    BothSides(canvas, [&] {
        canvas.Move(90, 4).Line(68, 6).Stroke(Stripe, 8);
        canvas.Move(84, 26).Line(64, 22).Stroke(Stripe, 8);
    });
    canvas.Oval(-16, 28, 25, 21).Fill(Cream);
    canvas.Oval(16, 28, 25, 21).Fill(Cream);
    canvas.Oval(0, 42, 18, 13).Fill(Cream);
    DrawCheeks(canvas, 54, 22, 19);
    DrawClosedEyes(canvas, 39, -6, 19);
    DrawWhiskers(canvas, 34, 26, 62, White.Fade(.9));
    DrawMuzzleLine(canvas, 20, 19);
    // The stroke in the same colour makes the nose 2.5 units larger all round. Its tip at 22
    // covers the start of the muzzle line at 20.
    canvas.Move(-11, 10).Line(11, 10).Line(0, 22).Close().FillAndStroke(Rose, Rose, 5);
}

// With a clover between the teeth.
void DrawRabbit(Canvas& canvas)
{
    constexpr Colour Fur = Rgb(0xD3BBA7), Light = Rgb(0xEFE1D4), Shade = Rgb(0xB3947C), Inner = Rgb(0xF9B9BC);
    DrawGroundShade(canvas, 102);
    // The tail shows on the right only. It reaches from x = 53 to 107, and the body drawn next
    // covers its inner part.
    canvas.Oval(80, -46, 27, 26).Fill(Glow(74, -54, 34, {White, Light, Fur}));
    DrawSittingBody(canvas, 72, -140, Light, Fur, Shade);
    canvas.Oval(0, -70, 42, 54).Fill(Light);
    BothSides(canvas, [&] {
        canvas.Oval(30, -76, 15, 31, .45).Fill(Down(-108, -44, {Fur, Light}));
        canvas.Move(44, -94).Curve(48, -80, 42, -60, 32, -50).Stroke(Shade.Fade(.6), 3);
        // The feet follow the arms and overlap them where they meet, as they are nearer to us.
        canvas.Oval(52, -15, 40, 20, -.08).Fill(Down(-34, 6, {Light, Fur}));
        canvas.Oval(72, -14, 13, 10).Fill(Inner.Fade(.9));
        for (const double toe : {16., 27.})
            canvas.Move(toe + 3, -21).Line(toe, -9).Stroke(Shade.Fade(.8), 3);
    });

    Inside head(canvas, 0, -178, 1, -.04);
    BothSides(canvas, [&] {
        // The head covers the lower ends of the ears. Their tips are at about -178 - 98 - 64 =
        // -340, which makes the rabbit the tallest of the pets; a picture around it needs that
        // room.
        canvas.Oval(34, -98, 23, 64, .16).Fill(Down(-160, -40, {Light, Fur}));
        canvas.Oval(35, -94, 11, 48, .16).Fill(Down(-140, -40, {Inner, Mix(Inner, Rose, .25)}));
    });
    canvas.Move(0, -62).Curve(48, -62, 76, -32, 78, 4).Curve(80, 44, 40, 58, 0, 58).Curve(-40, 58, -80, 44, -78, 4);
    canvas.Curve(-76, -32, -48, -62, 0, -62).Close().Fill(Glow(-22, -28, 116, {White, Light, Fur, Shade}));
    canvas.Oval(0, -40, 11, 24).Fill(White.Fade(.8));
    // The stem starts at x = 8, the right edge of the teeth. Teeth and muzzle are painted over
    // that end later, so the rabbit seems to bite on it.
    canvas.Move(8, 40).Curve(28, 48, 46, 44, 60, 34).Stroke(Rgb(0x4E9440), 5);
    for (int leaf = 0; leaf < 4; ++leaf) {
        // One leaf outline, turned by a quarter each time around 72, 26: the angles are .5, 2.07,
        // 3.64 and 5.21. The turn must end with each pass, or the next leaf would start from the
        // previous one's.
        Inside petal(canvas, 72, 26, 1, leaf * Pi / 2 + .5);
        canvas.Move(0, 0).Curve(-19, -8, -15, -29, 0, -21).Curve(15, -29, 19, -8, 0, 0).Close();
        canvas.Fill(Down(-26, 0, {Rgb(0x86C65C), Rgb(0x4E9440)}));
    }
    DrawCheeks(canvas, 50, 20, 18);
    DrawEyes(canvas, 37, -6, 15);
    // The teeth come before the two white ovals of the muzzle, which hide their upper part, so
    // only the lower part shows.
    canvas.Rect({-8, 33, 16, 16}, 4).Fill(White);
    canvas.Move(0, 35).Line(0, 48).Stroke(Shade, 1.8);
    canvas.Oval(-13, 27, 17, 13).Fill(White);
    canvas.Oval(13, 27, 17, 13).Fill(White);
    DrawWhiskers(canvas, 26, 26, 44, Shade.Fade(.8));
    DrawMuzzleLine(canvas, 20, 14);
    canvas.Move(-9, 12).Curve(-6, 6, 6, 6, 9, 12).Line(0, 21).Close().Fill(Rose);
}

// Its cheeks are as full as its paws.
void DrawHamster(Canvas& canvas)
{
    constexpr Colour Fur = Rgb(0xEFA45C), Light = Rgb(0xFFCB8E), Shade = Rgb(0xC87433), Cream = Rgb(0xFFF3E0),
                     Inner = Rgb(0xF4A6A0);
    DrawGroundShade(canvas, 98);
    DrawSittingBody(canvas, 80, -136, Light, Fur, Shade);
    canvas.Oval(0, -64, 56, 58).Fill(Glow(-10, -80, 80, {White, Cream}));
    BothSides(canvas, [&] { canvas.Oval(40, -7, 25, 12, -.1).Fill(Inner); });

    {
        // The block ends the head's coordinates before the biscuit. Biscuit and hands are placed
        // relative to the body but must lie over the head: the biscuit's top at -82 - 36 = -118
        // overlaps the chin, which reaches about -105.
        Inside head(canvas, 0, -172);
        BothSides(canvas, [&] {
            canvas.Oval(64, -62, 27, 27).Fill(Down(-88, -36, {Light, Fur}));
            canvas.Oval(64, -59, 16, 16).Fill(Inner);
        });
        canvas.Move(0, -76)
            .Curve(54, -76, 74, -44, 78, -14)
            .Curve(110, 6, 108, 62, 58, 62)
            .Curve(30, 68, -30, 68, -58, 62);
        canvas.Curve(-108, 62, -110, 6, -78, -14).Curve(-74, -44, -54, -76, 0, -76).Close();
        canvas.Fill(Glow(-26, -34, 138, {Light, Fur, Shade}));
        // The light mask narrows to a point between the eyes and widens over the cheeks. Its left
        // half repeats the right with negated x, as in the outline before it.
        canvas.Move(0, -62)
            .Curve(12, -40, 14, -18, 30, 0)
            .Curve(96, -4, 96, 56, 52, 58)
            .Curve(26, 62, -26, 62, -52, 58);
        canvas.Curve(-96, 56, -96, -4, -30, 0).Curve(-14, -18, -12, -40, 0, -62).Close().Fill(Cream);
        DrawCheeks(canvas, 62, 26, 24);
        DrawEyes(canvas, 38, -12, 15);
        DrawWhiskers(canvas, 42, 22, 52, Shade.Fade(.7));
        canvas.Rect({-8, 30, 16, 15}, 4).Fill(White);
        canvas.Move(0, 31).Line(0, 44).Stroke(Shade.Fade(.7), 1.8);
        DrawMuzzleLine(canvas, 17, 15);
        canvas.Oval(0, 11, 10, 7).Fill(Rose);
    }
    // The darker oval is one unit larger and three lower than the one on top, so it shows as the
    // biscuit's thick lower edge.
    canvas.Oval(0, -79, 38, 37).Fill(Rgb(0xA9683A)); // a biscuit
    canvas.Oval(0, -82, 37, 36).Fill(Glow(-10, -96, 56, {Rgb(0xF5CE92), Rgb(0xDDA25C)}));
    for (const auto& [x, y] : {std::pair(-14., -94.), {10., -100.}, {18., -78.}, {-6., -74.}, {-20., -70.}, {4., -58.}})
        canvas.Oval(x, y, 5, 4.4).Fill(Rgb(0x74452A));
    // The hands come last, since they hold the biscuit: each reaches in to about x = 23, over its
    // edge at 37.
    BothSides(canvas, [&] {
        canvas.Oval(40, -80, 17, 14, .5).Fill(Down(-94, -64, {Inner, Mix(Inner, Rose, .3)}));
        canvas.Oval(52, -86, 17, 18).Fill(Down(-104, -66, {Light, Fur}));
    });
}

// In the tub, up to the belly.
void DrawPig(Canvas& canvas)
{
    constexpr Colour Skin = Rgb(0xF9BDBB), Light = Rgb(0xFFE3DE), Shade = Rgb(0xDB8689), Snout = Rgb(0xF29A9C);
    // The height of the tub's opening at the left and right ends. The dark inside, the front wall,
    // the trotters and the foam are all measured from it.
    constexpr double Rim = -104;
    DrawGroundShade(canvas, 142);
    // The inside of the tub lies behind the pig and the front wall before it, so the body has to
    // be drawn between the two.
    canvas.Oval(0, Rim, 126, 28).Fill(Rgb(0x5C3A22));
    DrawSittingBody(canvas, 88, -176, Light, Skin, Shade);

    {
        Inside head(canvas, 0, -196, 1, .05);
        BothSides(canvas, [&] {
            canvas.Move(30, -58).Curve(44, -92, 78, -98, 92, -88).Curve(100, -64, 88, -38, 70, -26).Close();
            canvas.Fill(Down(-94, -26, {Light, Skin, Shade}));
            canvas.Move(50, -60).Curve(58, -78, 74, -82, 82, -76).Curve(86, -62, 78, -48, 68, -42).Close().Fill(Snout);
        });
        canvas.Oval(0, 0, 92, 74).Fill(Glow(-28, -28, 130, {Light, Skin, Shade}));
        DrawCheeks(canvas, 62, 24, 22);
        DrawEyes(canvas, 42, -14, 14);
        canvas.Move(-22, 44).Curve(-12, 60, 12, 60, 22, 44).Stroke(Rgb(0x8E2F33), 5);
        canvas.Oval(0, 18, 36, 25).Fill(Shade);
        canvas.Oval(0, 15, 35, 24).Fill(Down(-8, 40, {Mix(Snout, White, .25), Snout}));
        for (const int side : {-1, 1})
            canvas.Oval(side * 12, 15, 6, 9).Fill(Rgb(0x9C4A52));
        for (const auto& [x, y, size] :
             {std::tuple(-30., -68., 19.), {0., -80., 24.}, {28., -70., 18.}, {-8., -98., 15.}})
            canvas.Oval(x, y, size, size * .9).Fill(Glow(x - 5, y - 6, size * 1.2, {White, Rgb(0xD8EEF6)}));
    }

    // Half a barrel, its front over the pig, and foam over its edge.
    canvas.Move(-128, Rim).Curve(-128, Rim + 36, 128, Rim + 36, 128, Rim).Line(108, -14);
    // The path is kept because the clip a few lines below is made from it. Starting another path
    // before that would clip the staves to the wrong shape.
    canvas.Curve(60, 8, -60, 8, -108, -14).Close().FillAndKeep(Down(Rim, 8, {Wood.light, Wood.main, Wood.dark}));
    {
        // The clip holds only to the end of this block; the trotters and foam that follow stick
        // out above the wall and must not be cut.
        Inside staves(canvas);
        canvas.Clip();
        // Seven lines from -96 to 96. They are spread by 1.06 at the rim and .88 at the foot, so
        // the outermost run from 101.8 in to 84.5, like the narrowing wall.
        for (double x = -96; x < 100; x += 32)
            canvas.Move(x * 1.06, Rim).Line(x * .88, 8).Stroke(Bark.Fade(.45), 3);
        // The hoops run out to 130 on both sides, past the wall, and leave it to the clip to end
        // them on its edge. The second loop repeats them 3 higher as a thin gleam.
        for (const double y : {-66., -24.})
            canvas.Move(-130, y - 12).Curve(-60, y + 16, 60, y + 16, 130, y - 12).Stroke(Stone.dark, 11);
        for (const double y : {-69., -27.})
            canvas.Move(-130, y - 12).Curve(-60, y + 16, 60, y + 16, 130, y - 12).Stroke(Stone.light, 3);
    }
    BothSides(canvas, [&] {
        canvas.Rect({50, Rim - 12, 38, 46}, 17).Fill(Down(Rim - 12, Rim + 34, {Light, Skin}));
        canvas.Rect({50, Rim + 16, 38, 20}, 9).Fill(Rgb(0x9C6A66));
        canvas.Move(69, Rim + 18).Line(69, Rim + 34).Stroke(Skin, 3);
    });
    Dice dice(5);
    for (double x = -122; x <= 124; x += 15) {
        // The foam follows the sagging edge of the wall: before the dice, y is `Rim` + 24 in the
        // middle and about `Rim` + 1 at x = -122. Both rolls happen before the test below, so
        // leaving out a puff does not change the ones after it.
        const double size = dice.Between(11, 19), y = Rim + 24 - x * x / 640 + dice.Between(-5, 5);
        // Keeps the foam off the trotters, which span 50 to 88 with their middle at 69. Of the 17
        // places, 7 are skipped, for example x = 58, which is 11 away, while 43 is 26 away and
        // gets its puff.
        if (std::abs(std::abs(x) - 69) > 24)
            canvas.Oval(x, y, size, size * .9).Fill(Glow(x - 4, y - 5, size * 1.3, {White, Rgb(0xD8EEF6)}));
    }
}

// Named after its hat.
void DrawMouse(Canvas& canvas)
{
    constexpr Colour Fur = Rgb(0xC3BCC4), Light = Rgb(0xEAE6EA), Shade = Rgb(0x8D8492), Inner = Rgb(0xF7B4B6);
    DrawGroundShade(canvas, 94);
    canvas.Move(54, -20)
        .Curve(104, 4, 136, -18, 122, -52)
        .Curve(112, -74, 134, -86, 146, -78)
        .Stroke(Mix(Inner, Rose, .3), 11);
    canvas.Move(54, -22).Curve(104, 2, 134, -20, 120, -53).Curve(110, -75, 132, -88, 145, -80).Stroke(Inner, 5);
    DrawSittingBody(canvas, 66, -124, Light, Fur, Shade);
    canvas.Oval(0, -56, 42, 50).Fill(Light);
    BothSides(canvas, [&] {
        canvas.Oval(34, -7, 25, 11, -.1).Fill(Down(-18, 4, {Inner, Mix(Inner, Rose, .25)}));
        canvas.Oval(50, -72, 15, 26, .7).Fill(Down(-96, -48, {Light, Fur}));
    });

    Inside head(canvas, 0, -158, 1, -.05);
    BothSides(canvas, [&] {
        canvas.Oval(76, -44, 46, 46).Fill(Glow(66, -58, 70, {Light, Fur, Shade}));
        canvas.Oval(76, -41, 32, 32).Fill(Glow(70, -50, 44, {Mix(Inner, White, .3), Inner}));
    });
    canvas.Move(0, -60).Curve(48, -60, 76, -32, 74, 2).Curve(70, 36, 34, 60, 0, 60).Curve(-34, 60, -70, 36, -74, 2);
    canvas.Curve(-76, -32, -48, -60, 0, -60).Close().Fill(Glow(-22, -26, 108, {Light, Fur, Shade}));
    canvas.Oval(0, 30, 33, 26).Fill(Light);
    DrawCheeks(canvas, 48, 20, 18);
    DrawEyes(canvas, 34, -4, 16);
    DrawWhiskers(canvas, 24, 30, 58, Shade.Fade(.85));
    canvas.Rect({-7, 38, 14, 14}, 4).Fill(White);
    canvas.Move(0, 39).Line(0, 51).Stroke(Shade, 1.8);
    DrawMuzzleLine(canvas, 28, 13);
    canvas.Oval(0, 21, 12, 9).Fill(Rose);
    canvas.Oval(-4, 18, 4, 2.4).Fill(White.Fade(.7));

    // This is nested in the head, so the hat moves and tilts with it: its own .08 on top of the
    // head's -.05 leaves it turned by .03.
    Inside hat(canvas, 4, -54, 1, .08);
    canvas.Move(-34, 0).Line(-26, -50).Curve(-22, -66, 22, -66, 26, -50).Line(34, 0).Curve(20, 10, -20, 10, -34, 0);
    canvas.Close().Fill(Glow(-14, -40, 62, {White, Rgb(0xDDE3EA), Rgb(0x9DA8B8)}));
    for (int row = 0; row < 4; ++row)
        for (int dent = -2; dent <= 2; ++dent)
            canvas.Oval(dent * (10 + row * 1.2) + (row % 2 ? 5 : 0) - 2, -50 + row * 11, 2.6, 2.4)
                .Fill(Rgb(0x7F8A9C).Fade(.8));
    canvas.Move(-35, -1).Curve(-20, 10, 20, 10, 35, -1).Stroke(Honey.dark, 11);
    canvas.Move(-35, -3).Curve(-20, 8, 20, 8, 35, -3).Stroke(Honey.light, 5);
}

// The names are the values a row may give for `pet`, so renaming one means changing the rows that
// use it. A new pet needs a drawing function above and an entry here.
constexpr struct {
    std::string_view name;
    void (*draw)(Canvas&);
} Pets[] = {{"Biscuit", DrawDog},   {"Marmalade", DrawCat}, {"Clover", DrawRabbit},
            {"Crumb", DrawHamster}, {"Truffle", DrawPig},   {"Thimble", DrawMouse}};

} // namespace

// The colour fades to nothing exactly at the rim of the oval, so no edge shows on the fur. Each
// side has its own glow, centred on its cheek.
void DrawCheeks(Canvas& canvas, double x, double y, double radius)
{
    for (const int side : {-1, 1})
        canvas.Oval(side * x, y, radius, radius).Fill(Glow(side * x, y, radius, {Rose.Fade(.42), Rose.Fade(0)}));
}

// `x` is where the whiskers start and `length` how far they reach beyond it. They fan out from 7
// apart to 16 apart: the cat's start at x = 34 and end at 96, at heights 10, 26 and 42.
void DrawWhiskers(Canvas& canvas, double x, double y, double length, Colour colour)
{
    for (const int side : {-1, 1})
        for (const int row : {-1, 0, 1})
            canvas.Move(side * x, y + row * 7)
                .Curve(side * (x + length * .4), y + row * 9 - 3, side * (x + length * .7), y + row * 12 - 2,
                       side * (x + length), y + row * 16)
                .Stroke(colour, 2.6);
}

// Hands back the plain function from the table, so the result keeps nothing of the row.
Draw ReadPet(const Row& row)
{
    return PickOne(row, Pets, row.Text("pet")).draw;
}

} // namespace fernhill::art
