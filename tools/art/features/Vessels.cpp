#include "art/features/Vessels.h"

#include "art/Dice.h"
#include "art/Emoji.h"
#include "art/Marks.h"

#include <algorithm>
#include <cmath>

// All are drawn around the middle of a cell of 136. Their goods rise from an opening at the height Brim; what stands
// below it hides them.
namespace fernhill::art {
namespace {

constexpr size_t Top = 3; // the last level
constexpr double Brim = -5, Ground = 52;
constexpr Tone Gold{Rgb(0xFFF0A6), Rgb(0xF2A81E), Rgb(0xA9701C)};

Tone ToneOf(unsigned colour)
{
    const Colour main = Rgb(colour);
    return {Mix(main, White, .42), main, Mix(main, Rgb(0x3A2418), .42)};
}

const Tone& RimTone(const Tone& tone, size_t level)
{
    return level == Top ? Gold : tone;
}

// ---- Shared parts

// Wide at its opening, round at its foot.
Canvas& TaperedPath(Canvas& canvas, double top, double foot)
{
    canvas.Move(-top, Brim).Curve(-top + 6, 10, top - 6, 10, top, Brim).Line(foot, 46);
    return canvas.Curve(foot - 12, 55, 12 - foot, 55, -foot, 46).Close();
}

void DrawRim(Canvas& canvas, double width, const Tone& tone)
{
    for (const auto& [down, colour, thickness] :
         {std::tuple(1., tone.dark, 13.), {0., tone.main, 10.}, {-2., tone.light, 4.}})
        canvas.Move(-width, Brim + down)
            .Curve(8 - width, Brim + 16 + down, width - 8, Brim + 16 + down, width, Brim + down)
            .Stroke(colour, thickness);
}

void DrawInside(Canvas& canvas, double width, Colour colour)
{
    canvas.Oval(0, Brim - 1, width, 15).Fill(Mix(colour, Night, .35));
    canvas.Oval(0, Brim + 2, width - 5, 11).Fill(colour);
}

void DrawHandle(Canvas& canvas, double width, double height, const Tone& tone, double thickness)
{
    canvas.Move(-width, Brim).Curve(-width, Brim - height, width, Brim - height, width, Brim);
    canvas.StrokeAndKeep(tone.dark, thickness + 4);
    canvas.Stroke(tone.main, thickness);
}

// A box with its edge at the opening, lit from above.
void DrawBox(Canvas& canvas, double halfWidth, double radius, const Tone& tone)
{
    const Box box{-halfWidth, Brim - 2, 2 * halfWidth, Ground - Brim + 2};
    canvas.Rect(box, radius).Fill(tone.dark);
    canvas.Rect(box.Inset(2, 2, 2, 6), radius - 2).Fill(Down(box.y, box.Bottom(), {tone.light, tone.main, tone.main}));
}

void DrawLedge(Canvas& canvas, double halfWidth, const Tone& tone)
{
    const Box ledge{-halfWidth, Brim - 5, 2 * halfWidth, 12};
    canvas.Rect(ledge, 6).Fill(tone.dark);
    canvas.Rect(ledge.Inset(1.5, 1.5, 1.5, 3.5), 4).Fill(Down(ledge.y, ledge.Bottom(), {tone.light, tone.main}));
}

// ---- Baskets

void Weave(Canvas& canvas, double top, double foot, const Tone& tone)
{
    TaperedPath(canvas, top, foot).Fill(Down(Brim, Ground, {tone.main, tone.dark}));
    Inside clipped(canvas);
    TaperedPath(canvas, top, foot).Clip();
    for (int row = 0; row < 5; ++row)
        for (int column = -1; column < 9; ++column)
            canvas.Rect({-56. + column * 14 + 7 * (row % 2), 1. + row * 11, 12.5, 8}, 4)
                .Fill((row + column) % 2 ? Mix(tone.main, tone.dark, .25) : tone.light);
}

void BasketBack(Canvas& canvas, const Tone& tone, size_t level)
{
    DrawHandle(canvas, 44, 70, tone, 7);
    DrawInside(canvas, 52, Rgb(0x7E4E26));
    if (level > 0)
        return;
    canvas.Oval(0, Brim, 46, 11).Fill(Rgb(0xE4645A)); // a checked cloth
    for (int stripe = 0; stripe < 5; ++stripe)
        canvas.Rect({-40. + stripe * 18, -14, 8, 18}).Fill(White.Fade(.6));
}

void BasketFront(Canvas& canvas, const Tone& tone, size_t level)
{
    Weave(canvas, 52, 42, tone);
    DrawRim(canvas, 52, RimTone(tone, level));
}

void CreelBack(Canvas& canvas, const Tone& tone, size_t)
{
    const Colour line = Rgb(0x6E8794);
    canvas.Move(-34, 50).Line(50, -62).Stroke(Rgb(0x5A3A24), 8);
    canvas.Move(-34, 50).Line(50, -62).Stroke(Rgb(0xC98B52), 4.5);
    canvas.Move(50, -62).Curve(58, -40, 58, -30, 56, -18).Stroke(line, 1.8);
    canvas.Oval(56, -13, 6, 7).Fill(Rgb(0xE4525F));
    canvas.Rect({50, -13, 12, 7}, 3).Fill(White);
    DrawInside(canvas, 46, Mix(tone.dark, Night, .3));
}

void CreelFront(Canvas& canvas, const Tone& tone, size_t level)
{
    Weave(canvas, 46, 42, tone);
    for (const int side : {-1, 1})
        canvas.Move(side * 27, 4).Line(side * 24, 51).Stroke(Rgb(0x6B4020), 7);
    DrawRim(canvas, 46, RimTone(tone, level));
}

void NestBack(Canvas& canvas, const Tone& tone, size_t)
{
    DrawInside(canvas, 52, Mix(tone.dark, Night, .2));
}

void NestFront(Canvas& canvas, const Tone& tone, size_t level)
{
    const auto bowl = [&]() -> Canvas& {
        return canvas.Move(-56, Brim)
            .Curve(-40, 10, 40, 10, 56, Brim)
            .Curve(54, 34, 30, 50, 0, 50)
            .Curve(-30, 50, -54, 34, -56, Brim);
    };
    bowl().Fill(Down(Brim, Ground, {tone.main, tone.dark}));
    {
        Inside clipped(canvas);
        bowl().Clip();
        Dice dice(11);
        const Colour twigs[] = {tone.light, tone.main, tone.dark, Mix(tone.light, White, .3)};
        for (int twig = 0; twig < 46; ++twig) {
            const double x = dice.Between(-58, 40), y = dice.Between(0, 50), bend = dice.Between(-7, 7);
            canvas.Move(x, y).Curve(x + 10, y + bend, x + 22, y + bend, x + 34, y + dice.Between(-8, 8));
            canvas.Stroke(twigs[twig % 4], 3.2);
        }
    }
    for (const int side : {-1, 1}) { // ends that stick out
        canvas.Move(side * 48, 6).Line(side * 63, -4).Stroke(tone.dark, 4);
        canvas.Move(side * 46, 20).Line(side * 60, 18).Stroke(tone.main, 3.5);
    }
    DrawRim(canvas, 54, RimTone(tone, level));
}

// ---- Pails, pots and jars

void PailBack(Canvas& canvas, const Tone& tone, size_t level)
{
    DrawHandle(canvas, 48, 66 - 6. * double(level), {tone.light, Rgb(0x8496A0), Rgb(0x5C6E78)}, 3);
    DrawInside(canvas, 50, Rgb(0x8A5B3A));
}

void PailFront(Canvas& canvas, const Tone& tone, size_t level)
{
    TaperedPath(canvas, 50, 38).Fill(tone.main);
    {
        Inside clipped(canvas);
        TaperedPath(canvas, 50, 38).Clip();
        canvas.Rect({14, -10, 40, 70}).Fill(tone.dark.Fade(.3)); // round: lit at the left, dark at the right
        canvas.Rect({32, -10, 24, 70}).Fill(tone.dark.Fade(.4));
        canvas.Rect({-34, -10, 16, 70}).Fill(White.Fade(.4));
        canvas.Rect({-30, -10, 7, 70}).Fill(White.Fade(.35));
        for (const double y : {16., 33.})
            canvas.Move(-50, y).Curve(-30, y + 12, 30, y + 12, 50, y).Stroke(tone.dark.Fade(.6), 3);
    }
    DrawRim(canvas, 50, RimTone(tone, level));
}

void PotBack(Canvas& canvas, const Tone&, size_t)
{
    DrawInside(canvas, 46, Rgb(0x6B4630));
}

void PotFront(Canvas& canvas, const Tone& tone, size_t level)
{
    TaperedPath(canvas, 43, 29).Fill(Down(Brim, Ground, {tone.main, Mix(tone.main, tone.dark, .5)}));
    canvas.Move(-31, 22).Curve(-27, 44, -27, 44, -24, 48).Stroke(White.Fade(.35), 6);
    const Tone& band = RimTone(tone, level);
    canvas.Move(-50, Brim).Curve(-44, 9, 44, 9, 50, Brim).Line(47, 13).Curve(40, 25, -40, 25, -47, 13).Close();
    canvas.FillAndKeep(Down(Brim, 22, {band.light, band.main}));
    canvas.Stroke(band.dark, 2.5);
    if (level > 0)
        for (const int dot : {-2, -1, 0, 1, 2})
            canvas.Oval(dot * 15, 34 - std::abs(dot) * 1.5, 3.5, 3.5).Fill(White.Fade(.75));
}

void JarBack(Canvas&, const Tone&, size_t) {}

void JarFront(Canvas& canvas, const Tone& tone, size_t level)
{
    constexpr double Widths[] = {38, 42, 46, 52}, Levels[] = {24, -4, -34, -50}, Shoulder = -46, Pitch = 15;
    const double width = Widths[level];
    const auto body = [&]() -> Canvas& {
        canvas.Move(12 - width, Shoulder).Curve(-width - 4, -34, -width, -22, -width, -6).Line(-width, 38);
        canvas.Curve(-width, Ground, 4 - width, Ground, 16 - width, Ground).Line(width - 16, Ground);
        canvas.Curve(width - 4, Ground, width, Ground, width, 38).Line(width, -6);
        return canvas.Curve(width, -22, width + 4, -34, width - 12, Shoulder).Close();
    };
    body().Fill(Down(Shoulder, Ground, {Rgb(0xEAF8FA), Rgb(0xBFE3EC)}));
    {
        constexpr unsigned Sweets[] = {0xE8618C, 0xFBBB32, 0x4FA9C0, 0x8C64B7, 0x7DBB5C, 0xF58A3C};
        Inside clipped(canvas);
        body().Clip();
        Dice dice(3);
        for (int row = 0, sweet = 0; Levels[level] + row * Pitch < Ground + 8; ++row) {
            for (double column = -width; column < width + 10; column += 17, ++sweet) {
                const double x = column + row % 2 * 8 + dice.Between(-2, 2), y = Levels[level] + row * Pitch;
                const Colour colour = Rgb(Sweets[(sweet * 5 + row) % 6]);
                canvas.Oval(x, y + 1.5, 10, 9).Fill(Mix(colour, Bark, .35));
                canvas.Oval(x, y, 9.5, 8.5).Fill(colour);
                canvas.Oval(x - 3, y - 3.5, 3, 2).Fill(White.Fade(.65));
            }
        }
        canvas.Rect({8 - width, -20, 9, 54}, 5).Fill(White.Fade(.55));
        canvas.Rect({width - 15, -12, 6, 40}, 3).Fill(White.Fade(.3));
    }
    body().Stroke(Rgb(0x5B9CB2), 3.5);

    const Tone& lid = RimTone(tone, level);
    const double height = level == Top ? 13 : 21, top = level == Top ? Shoulder - 9 : Shoulder - 19;
    const Box box{6 - width, top, 2 * width - 12, height};
    canvas.Rect(box.Down(3), 7).Fill(lid.dark);
    canvas.Rect(box, 7).Fill(Down(top, top + height, {lid.light, lid.main}));
    if (level == 2)
        canvas.Rect({-22, 8, 44, 26}, 6).Fill(Paper); // the label, on which a sweet lies
}

void TeapotBack(Canvas& canvas, const Tone& tone, size_t)
{
    canvas.Move(-36, 6).Curve(-70, -4, -70, 40, -34, 36).StrokeAndKeep(tone.dark, 12);
    canvas.Stroke(tone.main, 7);
    canvas.Move(30, 36).Curve(50, 34, 46, 4, 60, -4).Line(67, -2).Curve(62, 20, 60, 44, 30, 50).Close();
    canvas.FillAndKeep(Down(-6, 46, {tone.light, tone.main}));
    canvas.Stroke(tone.dark, 2.5);
    DrawInside(canvas, 36, Rgb(0x6B4020));
}

void TeapotFront(Canvas& canvas, const Tone& tone, size_t level)
{
    canvas.Move(-36, Brim).Curve(-30, 8, 30, 8, 36, Brim).Curve(56, 14, 46, 50, 22, Ground).Line(-22, Ground);
    canvas.Curve(-46, 50, -56, 14, -36, Brim).FillAndKeep(Down(Brim, Ground, {tone.light, tone.main}));
    canvas.Stroke(tone.dark, 2.5);
    canvas.Move(-38, 16).Curve(-40, 28, -36, 36, -30, 42).Stroke(White.Fade(.6), 6);
    if (level != Top) // a painted flower
        for (int petal = 0; petal < 5; ++petal)
            canvas.Oval(2 + 8 * std::cos(petal * 1.257), 28 + 8 * std::sin(petal * 1.257), 5.5, 5.5).Fill(White);
    if (level != Top)
        canvas.Oval(2, 28, 4.5, 4.5).Fill(Honey.main);
    DrawRim(canvas, 37, RimTone(tone, level));
}

// ---- Boxes

void ToolboxBack(Canvas& canvas, const Tone& tone, size_t)
{
    for (const int side : {-1, 1})
        canvas.Lines({{side * 50., 0}, {side * 44., -34}, {side * 34., -34}, {side * 30., 0}}).Fill(tone.dark);
    canvas.Rect({-46, -38, 92, 11}, 5).Fill(Rgb(0x6B4020));
    canvas.Rect({-45, -38, 90, 7}, 3).Fill(Wood.light);
    canvas.Rect({-48, Brim - 6, 96, 14}).Fill(Mix(tone.dark, Night, .4));
}

void ToolboxFront(Canvas& canvas, const Tone& tone, size_t level)
{
    DrawBox(canvas, 54, 8, tone);
    canvas.Rect({-54, 26, 108, 4}).Fill(tone.dark.Fade(.5));
    for (const int side : {-1, 1}) {
        canvas.Rect({side * 30. - 8, 18, 16, 18}, 4).Fill(Stone.dark);
        canvas.Rect({side * 30. - 6, 19, 12, 13}, 3).Fill(Stone.light);
    }
    DrawLedge(canvas, 56, RimTone(tone, level));
}

void CaseBack(Canvas& canvas, const Tone& tone, size_t)
{
    canvas.Rect({-48, -50, 96, 54}, 14).Fill(tone.dark); // the open lid with its lining
    canvas.Rect({-42, -44, 84, 50}, 9).Fill(Rgb(0xF9D3DC));
    for (int dot = 0; dot < 15; ++dot)
        canvas.Oval(-36 + dot % 5 * 18, -36. + dot / 5 * 13, 2.6, 2.6).Fill(White);
}

void CaseFront(Canvas& canvas, const Tone& tone, size_t level)
{
    DrawBox(canvas, 52, 13, tone);
    for (const int side : {-1, 1}) {
        canvas.Rect({side * 29. - 6, Brim, 12, Ground - Brim - 4}).Fill(tone.dark);
        canvas.Rect({side * 29. - 8, 14, 16, 13}, 4).Fill(Gold.main);
        canvas.Rect({side * 29. - 4, 17, 8, 7}, 2).Fill(tone.dark);
    }
    DrawLedge(canvas, 54, RimTone(tone, level));
}

void CardBoxBack(Canvas& canvas, const Tone&, size_t)
{
    constexpr unsigned Tabs[] = {0xE4525F, 0x4F9CC0, 0x7DBB5C, 0xFBBB32};
    for (int card = 0; card < 4; ++card) {
        const double y = -28 + card * 5;
        canvas.Rect({-38. + card * 20, y - 8, 18, 14}, 4).Fill(Rgb(Tabs[card]));
        canvas.Rect({-44, y, 88, 30}, 4).Fill(Rgb(0xD9B27C));
        canvas.Rect({-43, y + 1, 86, 30}, 3).Fill(Paper);
    }
}

void CardBoxFront(Canvas& canvas, const Tone& tone, size_t level)
{
    DrawBox(canvas, 52, 7, tone);
    canvas.Rect({-42, 10, 84, 33}, 5).Stroke(tone.dark.Fade(.6), 2.5);
    if (level != Top) {
        canvas.Rect({-20, 14, 40, 17}, 4).Fill(Gold.dark);
        canvas.Rect({-17, 16, 34, 12}, 2).Fill(Paper);
        canvas.Oval(0, 38, 5, 5).Fill(Gold.dark);
        canvas.Oval(0, 37, 4, 4).Fill(Gold.main);
    }
    DrawLedge(canvas, 54, RimTone(tone, level));
}

void RadioBack(Canvas& canvas, const Tone&, size_t)
{
    canvas.Move(42, Brim).Line(58, -56).Stroke(Stone.dark, 4);
    canvas.Oval(58, -58, 5, 5).Fill(Stone.dark);
}

void RadioFront(Canvas& canvas, const Tone& tone, size_t level)
{
    DrawBox(canvas, 52, 14, tone);
    canvas.Oval(-23, 25, 20, 20).Fill(tone.dark);
    canvas.Oval(-23, 25, 16.5, 16.5).Fill(Rgb(0x4A3A30));
    for (int bar = -2; bar <= 2; ++bar)
        canvas.Rect({-36 + std::abs(bar) * 2.5, 23.5 + bar * 6, 26 - std::abs(bar) * 5., 2.6}, 1.3).Fill(Rgb(0xD9B27C));
    canvas.Rect({4, 10, 40, 18}, 5).Fill(tone.dark);
    canvas.Rect({6, 12, 36, 13}, 3).Fill(Butter);
    canvas.Rect({26, 12, 3, 13}).Fill(Alert);
    for (const double x : {13., 35.}) {
        canvas.Oval(x, 38, 6.5, 6.5).Fill(tone.dark);
        canvas.Oval(x, 37, 5, 5).Fill(Paper);
    }
    DrawLedge(canvas, 52, RimTone(tone, level));
}

// ---- A tree, a star and a pump

void TreeBack(Canvas& canvas, const Tone& tone, size_t level)
{
    const double size = .72 + .1 * double(level);
    canvas.Lines({{-7, -10}, {7, -10}, {9, 26}, {-9, 26}}).Fill(Down(0, 26, {Rgb(0x9A6A42), Rgb(0x6B4426)}));
    Inside crown(canvas, 0, -22, size);
    constexpr std::tuple<double, double, double> Puffs[] = {{-32, 6, 25},   {32, 6, 25},   {0, 12, 30},
                                                            {-20, -18, 27}, {20, -18, 27}, {0, -26, 25}};
    for (const auto& [x, y, radius] : Puffs)
        canvas.Oval(x, y + 3, radius + 2, radius + 2).Fill(tone.dark);
    for (const auto& [x, y, radius] : Puffs)
        canvas.Oval(x, y, radius, radius).Fill(Down(y - radius, y + radius, {tone.light, tone.main}));
}

void TreeFront(Canvas& canvas, const Tone&, size_t level)
{
    const Tone& hoop = level == Top ? Gold : Stone;
    canvas.Lines({{-30, 22}, {30, 22}, {25, 52}, {-25, 52}}).Fill(Down(22, 52, {Wood.light, Wood.main}));
    for (const double x : {-17., -6., 6., 17.})
        canvas.Move(x * 1.06, 23).Line(x * .9, 51).Stroke(Wood.dark.Fade(.7), 2);
    for (const double y : {21., 40.}) {
        canvas.Rect({-31 + (y - 21) * .17, y, 62 - (y - 21) * .34, 7}, 3).Fill(hoop.dark);
        canvas.Rect({-31 + (y - 21) * .17, y, 62 - (y - 21) * .34, 4}, 2).Fill(hoop.light);
    }
}

void StarBack(Canvas&, const Tone&, size_t) {}

void StarFront(Canvas& canvas, const Tone&, size_t level)
{
    constexpr unsigned Papers[] = {0xE4525F, 0xFBBB32, 0x3CA6A0, 0xF2788A, 0x8C64B7};
    constexpr double Middle = 10, Radius = 50;
    for (const int side : {-1, 1}) { // tassels
        for (const int thread : {-1, 0, 1})
            canvas.Move(side * 29, 42).Line(side * 31 + thread * 5, 53).Stroke(Rgb(Papers[thread + 1]), 3.5);
    }
    canvas.Star(0, Middle, Radius, 5, .56);
    canvas.StrokeAndKeep(level == Top ? Gold.dark : Rgb(0x8E3A44), 9);
    canvas.StrokeAndKeep(level == Top ? Gold.main : Rgb(Papers[0]), 5.5);
    canvas.Fill(Rgb(Papers[0]));
    for (int ring = 1; ring < 5; ++ring) {
        canvas.Star(0, Middle, Radius * (1 - ring * .2), 5, .56).FillAndKeep(Rgb(Papers[ring]));
        canvas.Stroke(White.Fade(.45), 1.5);
    }
}

void PumpBack(Canvas& canvas, const Tone&, size_t)
{
    canvas.Move(24, 0).Curve(54, -4, 40, 50, 50, 30).Stroke(Rgb(0x3B3230), 5);
}

void PumpFront(Canvas& canvas, const Tone& tone, size_t level)
{
    canvas.Rect({-34, 44, 68, 10}, 4).Fill(Stone.dark);
    canvas.Rect({-34, 44, 68, 6}, 3).Fill(Stone.light);
    const Box body{-26, -24, 52, 70};
    canvas.Rect(body, 10).Fill(tone.dark);
    canvas.Rect(body.Inset(2, 2, 2, 4), 8).Fill(Down(body.y, body.Bottom(), {tone.light, tone.main, tone.main}));
    canvas.Oval(0, -4, 17, 17).Fill(RimTone(Stone, level).dark);
    canvas.Oval(0, -4, 14, 14).Fill(Paper);
    canvas.Move(0, -4).Line(7, -12).Stroke(Alert, 3);
    canvas.Oval(0, -4, 2.5, 2.5).Fill(Bark);
    const Box cap{-30, -30, 60, 11};
    canvas.Rect(cap, 5).Fill(RimTone(tone, level).dark);
    canvas.Rect(cap.Inset(1.5, 1.5, 1.5, 3.5), 4).Fill(RimTone(tone, level).light);
    if (level != Top)
        canvas.Rect({-15, 20, 30, 14}, 4).Fill(White.Fade(.85));
}

// ---- Where the goods lie, from the back to the front

using Places = Vessel::Places;

const Places Heap{
    {{{-4, -20, 44, -.15}},
     {{-20, -21, 54, -.12}, {20, -20, 54, .14}},
     {{-27, -38, 60, -.2}, {30, -34, 54, .2}, {-1, -34, 58}, {-32, -16, 46, -.2}, {26, -15, 46, .1}},
     {{-35, -44, 62, -.32}, {33, -43, 60, .28}, {0, -48, 60}, {-34, -20, 50, -.2}, {33, -20, 48, .15}, {0, -19, 50}}}};
const Places InTheTeapot{
    {{{-2, -18, 36}},
     {{-16, -20, 46, -.15}, {17, -19, 46, .15}},
     {{-24, -36, 52, -.22}, {26, -36, 50, .22}, {1, -38, 54}, {-21, -14, 40, -.1}, {21, -14, 40, .1}},
     {{-30, -40, 56, -.3}, {31, -40, 56, .3}, {0, -49, 58}, {-27, -16, 42, -.2}, {27, -16, 42, .2}, {0, -17, 44}}}};
const Places InTheJar{{{}, {}, {{0, 21, 27, 0, true}}, {{-20, -53, 46, -.3}, {22, -53, 46, .35}}}};
const Places OnTheTree{{{{2, -18, 30, 0, true}},
                        {{-18, -26, 32, 0, true}, {17, -10, 32, 0, true}},
                        {{-24, -34, 31, 0, true},
                         {18, -40, 31, 0, true},
                         {1, -18, 31, 0, true},
                         {-28, -6, 31, 0, true},
                         {29, -9, 31, 0, true}},
                        {{-20, -46, 33, 0, true},
                         {20, -46, 33, 0, true},
                         {-37, -18, 33, 0, true},
                         {37, -18, 33, 0, true},
                         {0, -24, 33, 0, true},
                         {-17, 0, 33, 0, true}}}};
const Places AroundTheStar{
    {{{30, -20, 38, .3}},
     {{-32, -24, 46, -.3}, {32, -24, 46, .3}},
     {{-34, -34, 52, -.3}, {34, -34, 52, .3}, {0, -44, 46}, {-46, 22, 36, -.3}, {46, 22, 36, .3}},
     {{-38, -34, 58, -.3}, {38, -34, 58, .3}, {0, -50, 56}, {-44, 14, 36, -.3}, {44, 14, 36, .3}, {0, -30, 40}}}};
const Places AroundThePump{
    {{{-32, 24, 40, 0}},
     {{-33, -2, 46, 0}, {34, 6, 46, 0}},
     {{-32, -28, 52, -.1}, {32, -28, 52, .1}, {0, -42, 46}, {-38, 10, 42}, {38, 12, 42}},
     {{-34, -30, 58, -.1}, {34, -30, 58, .1}, {0, -50, 56}, {-42, 10, 46}, {42, 10, 46}, {0, -36, 30}}}};

const Vessel Vessels[] = {
    {"basket", Heap, {0xD9A05C, 0xD9A05C, 0xD39650, 0xCB8B45}, BasketBack, BasketFront, 14},
    {"pot", Heap, {0xDB8253, 0xD9704A, 0x3F9AA3, 0x8C64B7}, PotBack, PotFront, 20},
    {"tree", OnTheTree, {0x8CC05A, 0x6FB04E, 0x55A04A, 0x3F8F48}, TreeBack, TreeFront, 20},
    {"pail", Heap, {0x9FB4BF, 0x7DB0C4, 0x5FA0BC, 0x4E9A62}, PailBack, PailFront, 16},
    {"toolbox", Heap, {0xC98B52, 0xD9604F, 0xC43F42, 0x2F86A0}, ToolboxBack, ToolboxFront, 14},
    {"case", Heap, {0xB98352, 0xB0693C, 0xB5505F, 0x7A56A8}, CaseBack, CaseFront, 14},
    {"teapot", InTheTeapot, {0xE2C79A, 0x7FBAD2, 0xE58A9A, 0x5FA56F}, TeapotBack, TeapotFront, 18},
    {"jar", InTheJar, {0xC9965C, 0xD96C7C, 0xD96C7C, 0xD96C7C}, JarBack, JarFront, -22},
    {"creel", Heap, {0xC7A468, 0xB89355, 0xA98A48, 0x8F9A4E}, CreelBack, CreelFront, 14},
    {"nest", Heap, {0xB98A55, 0xA97845, 0x9C6C3C, 0x8F6236}, NestBack, NestFront, 15},
    {"radio", Heap, {0xC98B52, 0x4FA0A8, 0xD9604F, 0x8C64B7}, RadioBack, RadioFront, 8},
    {"card box", Heap, {0xD9A86A, 0xC98B52, 0x5FA06A, 0x4F82CC}, CardBoxBack, CardBoxFront, 14},
    {"star", AroundTheStar, {0xE4525F, 0xE4525F, 0xE4525F, 0xE4525F}, StarBack, StarFront, 12},
    {"pump", AroundThePump, {0x9FB4BF, 0xE4645A, 0xD0483F, 0x2B8094}, PumpBack, PumpFront, 22},
};

} // namespace

const Vessel* Vessel::Find(std::string_view name)
{
    const Vessel* found = std::ranges::find(Vessels, name, &Vessel::name);
    return found != std::end(Vessels) ? found : nullptr;
}

void Vessel::Draw(Canvas& canvas, double size, size_t level, const Goods& goods) const
{
    constexpr struct {
        double scale, middle;
    } Stages[] = {{.86, 70}, {.93, 71}, {.985, 76}, {1, 80}};
    constexpr double Cell = 136;
    Inside picture(canvas, 0, 0, size / Cell);
    Inside here(canvas, Cell / 2, Stages[level].middle, Stages[level].scale);
    const auto drawGoods = [&](bool ahead) {
        for (size_t i = 0; i < goods[level].size(); ++i)
            if (const Place& place = places[level][i]; place.isAhead == ahead) {
                Inside turned(canvas, place.x, place.y, 1, place.turn);
                DrawEmoji(canvas, goods[level][i], 0, 0, place.size, .25);
            }
    };
    const Tone tone = ToneOf(colours[level]);
    canvas.Oval(1, Ground, 42, 6).Fill(WarmShade.Fade(.2));
    drawBack(canvas, tone, level);
    drawGoods(false);
    drawFront(canvas, tone, level);
    drawGoods(true);
    if (level == Top) {
        const Tone& ribbon = tone.main.green > tone.main.red ? Berry : Honey;
        DrawTiedBow(canvas, 0, bow, .95, ribbon.light, ribbon.dark);
    }
}

} // namespace fernhill::art
