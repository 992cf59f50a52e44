/*
 * Paints a parrot from layered shapes, either as loose parts for a caller to move or as two whole
 * figures, a bust and a speaking parrot. A Townsperson gives the colours: `skin` for head and
 * back, `top` for the upper wings, `hair` for the crest. The mood sets beak, lids and crest, and
 * in the speaking figure it also picks a pose for the wings. No state is kept between calls, so
 * the order of painting alone decides what covers what: crest, body, wings, then head, with a wing
 * held at the beak coming last.
 */
#include "art/people/Parrot.h"

#include <algorithm>
#include <cmath>

namespace fernhill::art {

namespace {

constexpr Colour Claw = Rgb(0xE8952F), WingBlue = Rgb(0x3C8FC4), Tear = Rgb(0x6FBDEB);

void DrawBeak(Canvas& canvas, Mood mood)
{
    const bool isShut = mood == Mood::Calm || mood == Mood::Blink || mood == Mood::Thinking || mood == Mood::Sad;
    // Shut moods give 0, a smile 16 and the others 27.
    const double gape = isShut ? 0 : mood == Mood::Happy || mood == Mood::Wink ? 16 : 27;
    // Half the gape goes to the centre and half to the radius, so the top stays at 32 and only the
    // bottom drops: to 80 when shut, level with the tip of the upper beak, and to 96 for a gape of
    // 16.
    canvas.Oval(0, 56 + gape / 2, 25, 24 + gape / 2).Fill(Honey.dark);
    if (!isShut)
        canvas.Oval(0, 56 + gape / 2, 18, 14 + gape / 2).Fill(Rgb(0x8E2F33));
    canvas.Move(-33, 34).Curve(-33, 0, 33, 0, 33, 34).Curve(33, 54, 12, 62, 0, 80).Curve(-12, 62, -33, 54, -33, 34);
    canvas.Close().Fill(Down(8, 78, {Honey.light, Honey.main}));
    canvas.Oval(-10, 24, 8, 5, -.5).Fill(White.Fade(.6));
}

// A beak can't turn down at the corners, so sadness shows in heavy lids and a tear.
void DrawSorrow(Canvas& canvas, const Townsperson& parrot)
{
    for (const int side : {-1, 1}) {
        // The lids have the colour of the patches round the eyes and hide the top of each eye, so
        // this has to run after DrawEyesAndBrows.
        canvas.Move(side * 22, -14).Line(side * 57, -1).Line(side * 57, -20).Line(side * 22, -20).Close().Fill(Paper);
        canvas.Move(side * 25, -13).Line(side * 56, -1).Stroke(Mix(parrot.skin, Ink, .6), 6);
    }
    canvas.Move(56, 12).Curve(76, 38, 68, 50, 56, 50).Curve(44, 50, 38, 38, 56, 12).Close().Fill(Tear);
    canvas.Oval(52, 38, 3, 5).Fill(White.Fade(.8));
}

void DrawDroopingCrest(Canvas& canvas, const Townsperson& parrot)
{
    // At 1.85 radians, past the quarter turn of 1.57, the tips of the side feathers point outwards
    // and a little down; the upright crest turns them by .55.
    for (const int side : {-1, 1})
        canvas.Oval(side * 66, -92, 19, 45, side * 1.85).Fill(parrot.hair);
    canvas.Oval(24, -112, 19, 45, 1.2).Fill(Mix(parrot.hair, White, .3));
}

// ---- Wings that speak

struct Wing {
    // In radians: 0 hangs straight down, about 1.57 is level, 2.6 is well up, and a negative value
    // swings the wing in across the body.
    double raised; // outwards, from hanging
    double fan;    // between two feathers
    bool isPointing = false;
    double drop = 0; // of the shoulder
};
constexpr Wing Rest{.12, .08};

struct Pose {
    Mood mood;
    Wing left, right;
    bool isAtBeak = false; // the right one
};
// When thinking, the right wing swings inwards and up by 2.3 from a shoulder lowered by 42, which
// brings its one long feather close to the tip of the beak.
constexpr Pose Poses[] = {
    {Mood::Happy, {.3, .1}, {2.62, .2}},       {Mood::Laugh, {-.75, .16}, {-.75, .16}},
    {Mood::Surprised, {2.6, .22}, {2.6, .22}}, {Mood::Thinking, {-.9, .1}, {-2.3, .06, true, 42}, true},
    {Mood::Sad, {.02, .03}, {-.95, .12}},      {Mood::Wink, {.2, .1}, {2.7, .1, true}},
};

// Hangs from the shoulder; its long feathers are the fingers.
void DrawSpeakingWing(Canvas& canvas, const Townsperson& parrot, int side, const Wing& wing)
{
    const Inside shoulder(canvas, side * 84, 136 + wing.drop);
    // Mirroring before turning makes a positive `raised` go outwards on both sides. `shoulder`
    // undoes both when the function ends.
    canvas.Scale(side, 1);
    canvas.Turn(-wing.raised);
    constexpr int Feathers = 4;
    for (int i = Feathers - 1; i >= 0; --i) {
        // A pointing wing keeps feather 1 at 36 and shortens the rest to 20, like a fist with one
        // finger out. Otherwise the lengths are 32, 36, 36 and 32.
        const bool isFolded = wing.isPointing && i != 1;
        const Inside feather(canvas, 0, 58, 1, -(i - 1.5) * wing.fan);
        const double length = isFolded ? 20 : 38 - std::abs(i - 1.5) * 4;
        canvas.Oval((i - 1.5) * 13, 14 + length, 13, length)
            .FillAndStroke(Mix(WingBlue, White, .12 * i), Mix(WingBlue, Ink, .35), 3);
    }
    // Painted after the long feathers to cover their roots at 58.
    canvas.Oval(0, 38, 34, 54)
        .FillAndStroke(Down(-16, 92, {Mix(parrot.top, White, .2), parrot.top}), Mix(parrot.top, Ink, .3), 3);
    for (const auto& [x, y] : {std::pair(-11, 36), {11, 36}, {0, 58}})
        canvas.Arc(x, y, 9, Pi * .15, Pi * .85).Stroke(Mix(parrot.top, Ink, .3).Fade(.7), 3.5);
}

void DrawLargeBody(Canvas& canvas, const Townsperson& parrot)
{
    // Scaling about the origin would also push the body down, so it is raised by 30 to keep its
    // top under the head: 62 becomes 47.5.
    const Inside larger(canvas, 0, -30, 1.25);
    DrawParrotBody(canvas, parrot);
}

} // namespace

void DrawParrotCrest(Canvas& canvas, const Townsperson& parrot)
{
    // The middle feather comes last, to lie in front of the other two.
    for (const int side : {-1, 1, 0})
        canvas.Oval(side * 34, -118 + std::abs(side) * 10, 19, 45, side * .55)
            .Fill(side ? parrot.hair : Mix(parrot.hair, White, .3));
}

void DrawParrotHead(Canvas& canvas, const Townsperson& parrot, Mood mood)
{
    DrawParrotNape(canvas, parrot);
    for (const int side : {-1, 1}) {
        canvas.Oval(side * 43, 0, 40, 50, side * -.15).Fill(Paper);
        canvas.Oval(side * 60, 28, 15, 10).Fill(parrot.skin.Fade(.3));
    }
    DrawEyesAndBrows(canvas, parrot, mood);
    if (mood == Mood::Sad)
        DrawSorrow(canvas, parrot);
    DrawBeak(canvas, mood);
}

void DrawParrotBody(Canvas& canvas, const Townsperson& parrot)
{
    DrawParrotBack(canvas, parrot);
    canvas.Oval(0, 190, 50, 72).Fill(Down(120, 262, {Honey.light, Honey.main}));
    for (const auto& [x, y] : {std::pair(-18, 165), {18, 165}, {0, 195}, {-18, 222}, {18, 222}})
        canvas.Arc(x, y, 12, Pi * .15, Pi * .85).Stroke(Honey.dark.Fade(.55), 4);
}

void DrawParrotNape(Canvas& canvas, const Townsperson& parrot)
{
    canvas.Oval(0, 0, 102, 104)
        .Fill(Glow(-26, -34, 150, {Mix(parrot.skin, White, .25), parrot.skin, Mix(parrot.skin, Ink, .2)}));
}

void DrawParrotBack(Canvas& canvas, const Townsperson& parrot)
{
    canvas.Oval(0, 168, 78, 106).Fill(Down(70, 274, {parrot.skin, Mix(parrot.skin, Ink, .15)}));
}

void DrawParrotWing(Canvas& canvas, const Townsperson& parrot)
{
    // From the outermost and darkest feather inwards, so that each nearer one overlaps it. Wing,
    // leg and foot are drawn at positive x only; the other side needs a mirrored canvas.
    for (const int feather : {2, 1, 0})
        canvas.Oval(72 + feather * 13, 208 - feather * 4, 12, 38, -.05 - feather * .1)
            .Fill(Mix(WingBlue, Ink, feather * .1));
    canvas.Oval(78, 165, 29, 48, -.3).Fill(Down(120, 210, {Mix(parrot.top, White, .15), parrot.top}));
}

void DrawParrotLeg(Canvas& canvas, const Townsperson&)
{
    canvas.Move(33, 240).Line(33, 326).Stroke(Claw, 17);
}

void DrawParrotFoot(Canvas& canvas, const Townsperson&)
{
    // The toes start at 33, 326, where the leg ends, so the two must change together.
    for (const double toe : {14., 35., 57.})
        canvas.Move(33, 326).Line(toe, 342).Stroke(Claw, 15);
}

void DrawParrotBust(Canvas& canvas, const Townsperson& parrot, Mood mood)
{
    (mood == Mood::Sad ? DrawDroopingCrest : DrawParrotCrest)(canvas, parrot);
    DrawLargeBody(canvas, parrot);
    for (const int side : {-1, 1})
        DrawSpeakingWing(canvas, parrot, side, Rest);
    DrawParrotHead(canvas, parrot, mood);
}

// In stories its wings do what people do with their hands.
void DrawSpeakingParrot(Canvas& canvas, const Townsperson& parrot, Mood mood, double tilt, const Framed& inFrame)
{
    const Pose& pose = *std::ranges::find(Poses, mood, &Pose::mood);
    const Inside smaller(canvas, 0, 14, .88);
    // Crest and head lean by the same tilt in separate calls, because the body has to be painted
    // between them.
    DrawLeaning(canvas, tilt, [&] { (mood == Mood::Sad ? DrawDroopingCrest : DrawParrotCrest)(canvas, parrot); });
    inFrame([&] { DrawLargeBody(canvas, parrot); });
    const auto drawWing = [&](int side, const Wing& wing) {
        // A wing raised by 1 or more is drawn outside `inFrame`, so it isn't held to whatever that
        // does to the body. The wing at the beak, at -2.3, does go through it.
        if (wing.raised < 1)
            inFrame([&] { DrawSpeakingWing(canvas, parrot, side, wing); });
        else
            DrawSpeakingWing(canvas, parrot, side, wing);
    };
    drawWing(-1, pose.left);
    if (!pose.isAtBeak)
        drawWing(1, pose.right);
    DrawLeaning(canvas, tilt, [&] { DrawParrotHead(canvas, parrot, mood); });
    // After the head, so that the feather lies over the beak.
    if (pose.isAtBeak)
        drawWing(1, pose.right);
}

} // namespace fernhill::art
