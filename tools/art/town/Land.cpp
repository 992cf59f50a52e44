#include "art/town/Land.h"

#include "art/Dice.h"

#include <algorithm>
#include <cmath>
#include <tuple>

namespace fernhill::art {

namespace {

constexpr double MiddleX = LandWidth / 2, MiddleY = LandHeight / 2 + 4;
constexpr Tone Verge{Rgb(0xA9CF6E), Rgb(0x86B75A), Rgb(0x5E9447)}, Soil{Rgb(0xC89D6E), Rgb(0xB08358), Rgb(0x85603E)};

// ---- Fields

constexpr double ReachX = 212, ReachY = 100;

using Edge = Point (*)(double angle, double more);

// A box with round corners whose sides wave a little.
Point FieldEdge(double angle, double more)
{
    const auto bent = [](double share) { return std::copysign(std::pow(std::abs(share), .42), share); };
    const double out = more + 2.5 * std::sin(7 * angle) + 2 * std::sin(11 * angle + 1);
    return {MiddleX + (ReachX + out) * bent(std::cos(angle)), MiddleY + (ReachY + out) * bent(std::sin(angle))};
}

Point PondEdge(double angle, double more)
{
    const double out = 1 + .06 * std::sin(2 * angle + .7) + .06 * std::sin(3 * angle + 2) + .015 * std::sin(7 * angle);
    return {MiddleX + (190 * out + more) * std::cos(angle), MiddleY + (90 * out + more * .7) * std::sin(angle)};
}

// Twice as large in each direction.
Point LakeEdge(double angle, double more)
{
    const double out =
        1 + .05 * std::sin(2 * angle + 2.3) + .045 * std::sin(3 * angle + .3) + .012 * std::sin(8 * angle);
    return {2 * MiddleX + (392 * out + more) * std::cos(angle),
            2 * MiddleY + (186 * out + more * .7) * std::sin(angle)};
}

Point KnollEdge(double angle, double more)
{
    const double out = 1 + .03 * std::sin(2 * angle + 1) + .03 * std::sin(5 * angle);
    return {MiddleX + (196 * out + more) * std::cos(angle), MiddleY + (92 * out + more * .6) * std::sin(angle)};
}

Canvas& Outline(Canvas& canvas, Edge edge, double more)
{
    constexpr int Points = 240;
    for (int i = 0; i < Points; ++i) {
        const Point point = edge(2 * Pi * i / Points, more);
        canvas.Line(point.x, point.y);
    }
    return canvas.Close();
}

// Grass that fades into the meadow.
void DrawVerge(Canvas& canvas, Edge edge)
{
    for (const double more : {24., 21., 18., 15., 12., 9.})
        Outline(canvas, edge, more).Fill(Verge.main.Fade(.2));
}

// Blades that hang over the edge on the near side.
void DrawFringe(Canvas& canvas, Edge edge, Dice& dice)
{
    constexpr Colour Blades[] = {Verge.dark, Verge.main, Verge.light};
    Point last{};
    for (double angle = -.25; angle < Pi + .25; angle += .004) {
        const Point foot = edge(angle, 5);
        if (std::hypot(foot.x - last.x, foot.y - last.y) < 5)
            continue;
        last = foot;
        const double tall = dice.Between(5, 12), lean = dice.Between(-5, 5);
        canvas.Move(foot.x - 2.4, foot.y + 2).Line(foot.x + lean, foot.y - tall).Line(foot.x + 2.4, foot.y + 2).Close();
        canvas.Fill(Blades[int(dice.Between(0, 3))]);
    }
}

void DrawSoil(Canvas& canvas, const Tone& soil)
{
    DrawVerge(canvas, FieldEdge);
    Outline(canvas, FieldEdge, 5).Fill(Verge.dark.Fade(.6));
    Outline(canvas, FieldEdge, 2).Fill(Down(MiddleY - ReachY, MiddleY + ReachY, {soil.main, soil.light}));
}

// Calls plant(x, y, row) from the back to the front along rows that follow the slope of the land.
template <class Plant>
void ForRows(double apart, double pitch, Dice& dice, const Plant& plant)
{
    int row = 0;
    for (double y = -ReachY + 8; y < ReachY; y += apart, ++row) {
        const double half = ReachX * std::pow(1 - std::pow(std::abs(y / ReachY), 5), .2) - 2;
        const double end = half - dice.Between(0, 9);
        for (double x = -half + dice.Between(0, 9); x < end; x += pitch * dice.Between(.88, 1.12))
            plant(MiddleX + x, MiddleY + y + 9 * std::sin(x / 90 + .6) * (1 - std::abs(y) / ReachY), row);
    }
}

// Bushes along the far side, with a gap for the gate, and grass along the near one.
void DrawBorders(Canvas& canvas, double gap, Dice& dice)
{
    DrawFringe(canvas, FieldEdge, dice);
    for (double x = -ReachX + 4; x < ReachX; x += dice.Between(13, 19)) {
        if (std::abs(x - gap) < 26)
            continue;
        const double size = dice.Between(9, 14), y = MiddleY - ReachY + dice.Between(-3, 2);
        canvas.Oval(MiddleX + x + 4, y + 5, size + 3, 6).Fill(GroundShade.Fade(.3));
        canvas.Oval(MiddleX + x, y - size * .5, size * 1.15, size).Fill(Rgb(0x4B8C41));
        canvas.Oval(MiddleX + x - 2, y - size * .75, size * .85, size * .68).Fill(Rgb(0x66AB4C));
        canvas.Oval(MiddleX + x - 4, y - size * 1.05, size * .45, size * .32).Fill(Rgb(0x97CC69));
    }
}

// A head between its outer leaves.
void DrawCabbage(Canvas& canvas, double x, double y, const Tone& leaves, Dice& dice)
{
    Inside here(canvas, x, y, dice.Between(1.1, 1.3));
    canvas.Oval(3, 4, 12, 6).Fill(Soil.dark.Fade(.6));
    const double turn = dice.Between(0, 1);
    for (int i = 0; i < 6; ++i) {
        const double angle = turn + i * Pi / 3;
        canvas.Oval(6.5 * std::cos(angle), -2 + 4 * std::sin(angle), 6.5, 4.8, angle)
            .Fill(i % 2 ? leaves.dark : leaves.main);
    }
    canvas.Oval(0, -5, 7, 6).Fill(Mix(leaves.main, leaves.light, .5));
    canvas.Oval(-1.8, -7, 4, 3).Fill(leaves.light);
}

// ---- A pond

void DrawLilyPad(Canvas& canvas, double x, double y, double size, double turn)
{
    Inside pad(canvas, x, y);
    canvas.Scale(size, size * .52);
    canvas.Arc(1.5, 3, 10, turn + .3, turn + 2 * Pi - .3).Line(1.5, 3).Close().Fill(Rgb(0x2F7C86).Fade(.45));
    canvas.Arc(0, 0, 10, turn + .3, turn + 2 * Pi - .3).Line(0, 0).Close();
    canvas.Fill(Glow(-4, -5, 15, {Rgb(0xA5D977), Rgb(0x5BA552)}));
}

void DrawLily(Canvas& canvas, double x, double y)
{
    for (const double turn : {-1.1, 1.1, -.55, .55, 0.}) {
        Inside petal(canvas, x, y, 1, turn);
        canvas.Oval(0, -6, 3.4, 7).Fill(turn == 0 ? White : Mix(Rgb(0xF7B3C8), White, .5 - turn * .3));
    }
    canvas.Oval(x, y - 2, 3, 2).Fill(Honey.main);
}

// Leaves and cattails that grow out of the water.
void DrawReedBed(Canvas& canvas, double x, double y, int count, Dice& dice)
{
    constexpr Colour Leaves[] = {Rgb(0x5B9447), Rgb(0x7FB356), Rgb(0xA3C964)};
    canvas.Oval(x, y + 2, count * 2.6, 5).Fill(Rgb(0x2F7C86).Fade(.35));
    for (int i = 0; i < count; ++i) {
        const double foot = x + (i - count / 2.) * 4.4, tall = dice.Between(24, 46), lean = dice.Between(-9, 9);
        canvas.Move(foot - 1.8, y + dice.Between(-2, 3))
            .Curve(foot - 1.5, y - tall * .5, foot, y - tall * .8, foot + lean, y - tall);
        canvas.Curve(foot + 2, y - tall * .7, foot + 2.2, y - tall * .4, foot + 2, y + 2).Close().Fill(Leaves[i % 3]);
        if (i % 4 == 1) {
            canvas.Move(foot, y).Line(foot + 1, y - 40).Stroke(Leaves[0], 1.8);
            canvas.Oval(foot + 1, y - 44, 2.8, 7).Fill(Rgb(0x8C5A3C));
            canvas.Oval(foot + .2, y - 46, 1, 4).Fill(Rgb(0xC08A5C));
        }
    }
}

void DrawPebble(Canvas& canvas, double x, double y, double size)
{
    canvas.Oval(x + 2, y + 3, size + 2, size * .5).Fill(GroundShade.Fade(.3));
    canvas.Oval(x, y, size, size * .68).Fill(Stone.main);
    canvas.Oval(x - 2, y - 2, size * .6, size * .34).Fill(White.Fade(.6));
}

} // namespace

void DrawWheat(Canvas& canvas)
{
    constexpr Tone Ears{Rgb(0xFBE49A), Rgb(0xEDC661), Rgb(0xC99A3F)};
    Dice dice(5);
    DrawSoil(canvas, {Rgb(0xD6A650), Rgb(0xC79443), Soil.dark});
    ForRows(10, 6, dice, [&](double x, double y, int) {
        const double track = MiddleX - 60 + (y - MiddleY) * .35; // where the tractor drives
        if (std::abs(std::abs(x - track) - 13) < 4.5)
            return;
        const double wind = std::sin(x / 46 + y / 21) + dice.Between(-.7, .7), lean = 2.5 + wind;
        canvas.Move(x, y + 4).Line(x + lean * .6, y - 8).Stroke(Ears.dark, 1.8);
        canvas.Oval(x + lean, y - 10, 2.9, 6, .35)
            .Fill(wind > 0 ? Mix(Ears.main, Ears.light, std::min(1., wind)) : Mix(Ears.main, Ears.dark, -wind * .5));
    });
    DrawBorders(canvas, -90, dice);
}

void DrawLavender(Canvas& canvas)
{
    constexpr Colour Spikes[] = {Rgb(0x7E62B8), Rgb(0x9A7DD0), Rgb(0xB79CE4), Rgb(0xD3BFF3)};
    Dice dice(3);
    DrawSoil(canvas, Soil);
    ForRows(26, 15, dice, [&](double x, double y, int) {
        const double size = dice.Between(.92, 1.2);
        canvas.Oval(x + 4, y + 5, 12, 5).Fill(Soil.dark.Fade(.5));
        canvas.Oval(x, y, 11 * size, 6.5).Fill(Rgb(0x7B9C62));
        canvas.Oval(x, y - 6 * size, 10.5 * size, 7.5 * size).Fill(Down(y - 14, y + 2, {Spikes[2], Spikes[0]}));
        for (int i = 0; i < 9; ++i) {
            const double aside = i % 5 - 2 + dice.Between(-.3, .3),
                         up = (i < 5 ? 12 : 7) * size - std::abs(aside) * 1.6;
            canvas.Oval(x + aside * 4.6, y - up, 2.4, 5, aside * .25)
                .Fill(Spikes[std::clamp(int((i < 5 ? 1.9 : .8) - aside * .5 + dice.Between(0, 1.2)), 0, 3)]);
        }
    });
    DrawBorders(canvas, 120, dice);
}

void DrawCabbages(Canvas& canvas)
{
    constexpr Tone Kinds[] = {{Rgb(0xC9E6A0), Rgb(0x7DB965), Rgb(0x4D8F55)},
                              {Rgb(0xE3F09A), Rgb(0xA5CF55), Rgb(0x6FA83F)},
                              {Rgb(0xD2A7CF), Rgb(0x9A6A9F), Rgb(0x65507F)}};
    constexpr int Rows[] = {0, 0, 1, 1, 2, 0, 1, 0, 0, 1};
    Dice dice(7);
    DrawSoil(canvas, Soil);
    ForRows(25, 29, dice, [&](double x, double y, int row) {
        if (dice.Between(0, 1) > .05) // some are eaten already
            DrawCabbage(canvas, x, y, Kinds[Rows[row % 10]], dice);
    });
    DrawBorders(canvas, 20, dice);
}

void DrawRape(Canvas& canvas)
{
    constexpr Colour Blossoms[] = {Rgb(0xE9BE2E), Rgb(0xF8D94B), Rgb(0xFFEE8C)};
    Dice dice(9);
    DrawSoil(canvas, {Rgb(0xA5BE58), Rgb(0x93B050), Soil.dark});
    ForRows(20, 13, dice, [&](double x, double y, int) {
        canvas.Oval(x + 2, y + 4, 10, 6).Fill(Rgb(0x6E9A42));
        canvas.Oval(x, y - 4, 9.5, 7.5).Fill(Down(y - 12, y + 4, {Blossoms[1], Blossoms[0]}));
        for (int i = 0; i < 5; ++i)
            canvas.Oval(x + dice.Between(-8, 7), y - 4 - i * 1.8, 3.2, 2.6).Fill(Blossoms[1 + i / 2 % 2]);
    });
    DrawBorders(canvas, -150, dice);
}

void DrawPloughed(Canvas& canvas)
{
    Dice dice(11);
    DrawSoil(canvas, Soil);
    ForRows(22, 7, dice, [&](double x, double y, int) {
        canvas.Oval(x + 1, y + 5, 8, 5).Fill(Soil.dark.Fade(.35));
        canvas.Oval(x, y, 7.5, 5.5).Fill(Down(y - 5, y + 5, {Mix(Soil.light, White, dice.Between(0, .16)), Soil.main}));
    });
    ForRows(22, 24, dice, [&](double x, double y, int) {
        for (const double side : {-1., 1.})
            canvas.Oval(x + side * 4, y - 7, 4.8, 2.6, side * -.5).Fill(side < 0 ? Rgb(0xA6D467) : Rgb(0x6FAE48));
    });
    DrawBorders(canvas, 60, dice);
}

void DrawPoppies(Canvas& canvas)
{
    constexpr Colour Grass[] = {Rgb(0x86B552), Rgb(0xA8C95F), Rgb(0x6A9E48), Rgb(0xC3D673)};
    Dice dice(13);
    DrawSoil(canvas, {Rgb(0x8FB957), Rgb(0x7CAA4E), Soil.dark});
    ForRows(10, 7, dice, [&](double x, double y, int) {
        canvas.Move(x, y + 4).Line(x + dice.Between(-2, 4), y - 8).Stroke(Grass[int(dice.Between(0, 4))], 2.4);
        const double place = dice.Between(0, 1), thick = .2 + .2 * std::sin(x / 50) * std::sin(y / 30);
        const double head = y - dice.Between(5, 12);
        if (place < thick) {
            canvas.Oval(x, head, 4.8, 4).Fill(Rgb(0xD3402F));
            canvas.Oval(x - .8, head - 1.2, 3.6, 2.3).Fill(Rgb(0xF4755A));
        } else if (place > .97) {
            canvas.Oval(x, head, 3, 2.6).Fill(Rgb(0x7B93E6));
        }
    });
    DrawBorders(canvas, 150, dice);
}

void DrawPond(Canvas& canvas)
{
    constexpr Colour Deep = Rgb(0x4596A8), Clear = Rgb(0x6FC0CC), Sky = Rgb(0xB4E6E6);
    Dice dice(4);
    DrawVerge(canvas, PondEdge);
    Outline(canvas, PondEdge, 8).Fill(Down(50, 230, {Verge.dark, Verge.main}));
    Outline(canvas, PondEdge, 5).Fill(Down(40, 230, {Rgb(0x8A6B48), Rgb(0xE6CF9C)}));
    {
        Inside water(canvas);
        Outline(canvas, PondEdge, 0).Clip();
        canvas.Cover(Down(MiddleY - 96, MiddleY + 96, {{0, Deep}, {.45, Clear}, {1, Rgb(0x8FD6DA)}}));
        canvas.Cover(Glow(MiddleX - 50, MiddleY + 20, 130, {Sky.Fade(.75), Sky.Fade(0)}));
        // The bank's shade, and trees upside down
        canvas.Cover(Down(MiddleY - 94, MiddleY - 60, {Rgb(0x2C6B6B).Fade(.55), Rgb(0x2C6B6B).Fade(0)}));
        for (const auto& [x, size] : {std::pair(-120., 52.), {-48., 38.}, {34., 56.}, {112., 44.}})
            canvas.Oval(MiddleX + x, MiddleY - 70, size * .8, size)
                .Fill(Glow(MiddleX + x, MiddleY - 70, size, {{0, Rgb(0x3B8268).Fade(.5)}, {1, Rgb(0x3B8268).Fade(0)}}));
        for (int i = 0; i < 16; ++i) {
            const double x = MiddleX + dice.Between(-150, 150), y = MiddleY + dice.Between(-50, 76);
            canvas.Oval(x, y, dice.Between(12, 34), 1.6).Fill(White.Fade(dice.Between(.2, .5)));
        }
    }
    DrawFringe(canvas, PondEdge, dice);
    DrawReedBed(canvas, MiddleX - 118, MiddleY - 58, 9, dice);
    DrawReedBed(canvas, MiddleX - 146, MiddleY - 40, 14, dice);
    DrawReedBed(canvas, MiddleX + 146, MiddleY - 34, 9, dice);
    for (const auto& [x, y, size, turn] : {std::tuple(112., 26., 1.5, .4),
                                           {138., 12., 1.1, 2.4},
                                           {90., 42., 1.2, -.6},
                                           {134., 38., 1., 1.4},
                                           {-120., 34., 1.3, 2.8},
                                           {-98., 46., 1., .8}})
        DrawLilyPad(canvas, MiddleX + x, MiddleY + y, size, turn);
    DrawLily(canvas, MiddleX + 114, MiddleY + 24);
    DrawLily(canvas, MiddleX - 119, MiddleY + 32);
    for (const auto& [x, y, size] : {std::tuple(-60., 92., 9.), {-44., 95., 6.}, {168., 58., 8.}})
        DrawPebble(canvas, MiddleX + x, MiddleY + y, size);
}

// With a path of light, reeds in its bays and lilies where it is quiet.
void DrawLake(Canvas& canvas)
{
    constexpr Colour Deep = Rgb(0x3D8EA6), Clear = Rgb(0x68BCCB), Sky = Rgb(0xC4ECEA);
    constexpr double X = 2 * MiddleX, Y = 2 * MiddleY;
    Dice dice(6);
    DrawVerge(canvas, LakeEdge);
    Outline(canvas, LakeEdge, 12).Fill(Down(Y - 190, Y + 190, {Verge.dark, Verge.main}));
    Outline(canvas, LakeEdge, 8).Fill(Down(Y - 190, Y + 190, {Rgb(0x9C7C54), Rgb(0xF0DCAA)}));
    {
        const Inside water(canvas, [&] { Outline(canvas, LakeEdge, 0); });
        canvas.Cover(Down(Y - 190, Y + 196, {{0, Deep}, {.42, Clear}, {1, Rgb(0x9BDDDE)}}));
        canvas.Cover(Glow(X + 70, Y + 30, 250, {Sky.Fade(.7), Sky.Fade(0)}));
        canvas.Cover(Down(Y - 190, Y - 140, {Rgb(0x2C6B6B).Fade(.5), Rgb(0x2C6B6B).Fade(0)}));
        for (const auto& [x, size] :
             {std::pair(-250., 70.), {-150., 52.}, {-40., 84.}, {90., 58.}, {210., 78.}, {300., 50.}})
            canvas.Oval(X + x, Y - 150, size * .8, size)
                .Fill(Glow(X + x, Y - 150, size, {{0, Rgb(0x3B8268).Fade(.45)}, {1, Rgb(0x3B8268).Fade(0)}}));
        for (int i = 0; i < 46; ++i) {
            const double x = X + dice.Between(-330, 330), y = Y + dice.Between(-120, 170);
            canvas.Oval(x, y, dice.Between(12, 40), 1.7).Fill(White.Fade(dice.Between(.2, .55)));
        }
        for (int i = 0; i < 9; ++i) // the sun's path
            canvas.Oval(X + 60 + dice.Between(-12, 12), Y - 110 + i * 30, 26 + i * 7, 2.6).Fill(White.Fade(.65));
    }
    DrawFringe(canvas, LakeEdge, dice);
    for (const auto& [x, y, count] : {std::tuple(-330., -78., 12),
                                      {-292., -104., 8},
                                      {300., -102., 10},
                                      {348., -66., 13},
                                      {-20., -158., 7},
                                      {372., 34., 7}})
        DrawReedBed(canvas, X + x, Y + y, count, dice);
    for (const auto& [x, y, size, turn] : {std::tuple(268., 74., 1.7, .4),
                                           {300., 50., 1.2, 2.4},
                                           {236., 98., 1.3, -.6},
                                           {292., 92., 1.1, 1.4},
                                           {-318., 30., 1.4, 2.8},
                                           {-286., 50., 1.1, .8},
                                           {-196., -112., 1.2, 1.1},
                                           {-168., -100., .9, 2.}})
        DrawLilyPad(canvas, X + x, Y + y, size, turn);
    DrawLily(canvas, X + 270, Y + 72);
    DrawLily(canvas, X + 238, Y + 96);
    DrawLily(canvas, X - 317, Y + 28);
    for (const auto& [x, y, size] :
         {std::tuple(-180., 180., 11.), {-160., 184., 7.}, {120., 190., 9.}, {330., 118., 10.}})
        DrawPebble(canvas, X + x, Y + y, size);
}

// A low hill: one sees its sunny top and the slope towards the viewer.
void DrawKnoll(Canvas& canvas)
{
    Dice dice(15);
    const auto rise = [&](double more, double up, const Paint& paint) {
        const Inside raised(canvas, 0, -up);
        Outline(canvas, KnollEdge, more).Fill(paint);
    };
    for (double more = 26; more > 2; more -= 3)
        rise(more, -5, Rgb(0x74AC52).Fade(.1));
    rise(0, 0, Down(MiddleY - 92, MiddleY + 92, {Rgb(0xA3D176), Rgb(0x6FA94E)}));
    rise(-24, 13, Down(MiddleY - 80, MiddleY + 70, {Rgb(0xC6E790), Rgb(0x9CCD6B)}));
    rise(-62, 26, Down(MiddleY - 60, MiddleY + 44, {Rgb(0xD9F1A6), Rgb(0xB4DC80)}));
    for (int i = 0; i < 60; ++i) {
        const Point foot = KnollEdge(dice.Between(.1, Pi - .1), dice.Between(-24, 2));
        for (const double side : {-3., 0., 3.})
            canvas.Move(foot.x + side, foot.y).Line(foot.x + side * 2, foot.y - 9 + std::abs(side));
        canvas.Stroke(i % 2 ? Verge.dark : Rgb(0x8CC25F), 2);
    }
    for (int i = 0; i < 22; ++i) {
        const double angle = dice.Between(0, 2 * Pi), out = dice.Between(.1, .62);
        const Point at{MiddleX + 190 * out * std::cos(angle), MiddleY - 18 + 84 * out * std::sin(angle)};
        canvas.Oval(at.x, at.y, 3, 2.6).Fill(i % 3 ? White : Rgb(0xFFE27A));
    }
}

} // namespace fernhill::art
