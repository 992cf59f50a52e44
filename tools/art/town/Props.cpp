#include "art/Emoji.h"
#include "art/town/HouseParts.h"
#include "art/town/Landmarks.h"
#include "art/town/Scenery.h"

#include <array>

namespace fernhill::art {

namespace {

constexpr Colour Soil = Rgb(0x8A5A3B), Leaf = Rgb(0x5BA845), DarkLeaf = Rgb(0x3F8A3A);

void DrawLamp(Canvas& canvas, const Dress& dress)
{
    const Colour iron = Shaded(dress.colours.roof);
    DrawPlot(canvas, 50, 8);
    if (!dress.isRuin)
        canvas.Oval(0, -146, 46, 46).Fill(Glow(0, -146, 46, {Honey.light.Fade(.85), Honey.light.Fade(0)}));
    canvas.Rect({-5, -126, 10, 126}).Rect({-13, -24, 26, 26}, 7).Rect({-14, -129, 28, 8}, 4).Fill(iron);
    canvas.Lines({{-12, -129}, {-19, -164}, {19, -164}, {12, -129}})
        .Close()
        .FillAndStroke(Down(-164, -129, {Rgb(0xFFF6C8), Rgb(0xF9C65C)}), iron, 4);
    canvas.Lines({{-26, -163}, {0, -186}, {26, -163}}).Fill(Lit(-186, -163, dress.colours.roof));
    canvas.Oval(0, -188, 5, 5).Fill(Honey.main);
    canvas.Move(0, -108).Line(26, -108).Stroke(iron, 4);
    if (!dress.isRuin)
        canvas.Lines({{9, -106}, {29, -106}, {29, -68}, {19, -76}, {9, -68}}).Fill(dress.colours.awning);
}

void DrawBench(Canvas& canvas, const Dress& dress)
{
    DrawPlot(canvas, 112, 12);
    for (const double x : {-48., 48.})
        canvas.Rect({x - 5, -70, 10, 72}, 4).Fill(Bark);
    for (const double y : {-56., -74.}) {
        Inside slat(canvas, -48, y, 1, dress.isRuin && y < -60 ? .24 : 0);
        canvas.Rect({-12, 0, 120, 14}, 6).Fill(Lit(0, 14, dress.colours.roof));
    }
    canvas.Rect({-64, -30, 128, 13}, 6).Fill(Shaded(dress.colours.roof));
    canvas.Rect({-64, -37, 128, 14}, 6).Fill(Lit(-37, -23, dress.colours.roof));
    if (dress.isRuin)
        return;
    Inside cushion(canvas, 36, -47, 1, .2);
    canvas.Rect({-15, -14, 30, 28}, 8).FillAndStroke(Lit(-14, 14, Honey.main), Honey.dark, 2);
    DrawFlower(canvas, 0, 0, 4, White);
}

void DrawBed(Canvas& canvas, const Dress& dress)
{
    DrawPlot(canvas, 140, 13);
    canvas.Rect({-72, -40, 144, 26}, 10).Fill(Soil);
    for (int i = 0; dress.isRuin && i < 4; ++i) { // wilted stalks
        Inside stalk(canvas, -48 + i * 32, -30, i % 2 ? .8 : 1, i % 2 ? -.3 : .1);
        canvas.Move(0, 0).Curve(-4, -44, 14, -52, 17, -32).Stroke(Bark, 3.5);
        canvas.Oval(17, -27, 6, 8).Oval(-8, -16, 8, 3.5, -.6).Fill(Wood.dark);
    }
    DrawThings(canvas, dress, 3, -60, 44, 46);
    DrawThings(canvas, dress, 4, -42, 35, 42);
    canvas.Rect({-78, -24, 156, 26}, 7).Fill(Lit(-24, 2, dress.colours.roof));
    for (const double x : {-39., 0., 39.})
        canvas.Rect({x - 1, -22, 2.5, 22}).Fill(Shaded(dress.colours.roof).Fade(.6));
}

void DrawShelter(Canvas& canvas, const Dress& dress)
{
    DrawPlot(canvas, 190);
    canvas.Rect({-78, -112, 156, 108}, 4).Fill(Down(-112, 0, {Mix(dress.colours.wall, Bark, .25), dress.colours.wall}));
    DrawWindow(canvas, -30, -92, 40, 30, false);
    canvas.Rect({16, -96, 36, 44}, 3).Fill(Paper);
    for (const double y : {-86., -76., -66.})
        canvas.Move(22, y).Line(46, y).Stroke(InkSoft.Fade(.6), 3);
    canvas.Rect({-56, -28, 8, 28}).Rect({48, -28, 8, 28}).Fill(Bark);
    canvas.Rect({-66, -38, 132, 13}, 5).Fill(Lit(-38, -25, dress.colours.awning));
    for (const double x : {-80., 80.})
        DrawPost(canvas, x, 116, 12);
    DrawRoofSlope(canvas, 168, -116, 44, dress.colours.roof, 14, 12);
    if (dress.isRuin)
        DrawRoofHole(canvas, 26, -134, 1.2);
    DrawPost(canvas, 116, 116, 7);
    canvas.Oval(116, -126, 22, 22).Fill(dress.colours.awning);
    canvas.Oval(116, -126, 17, 17).Fill(Paper);
    DrawEmoji(canvas, "🚌", 116, -128, 27, 0);
}

void DrawPerch(Canvas& canvas, const Dress& dress)
{
    DrawPlot(canvas, 70, 10);
    DrawPost(canvas, 0, 110);
    canvas.Move(-48, -72).Line(48, -72).Stroke(Wood.dark, 7);
    canvas.Arc(36, -82, 11, 0, Pi).Close().Fill(dress.colours.awning);
    canvas.Lines({{-27, -104}, {-27, -140}, {0, -162}, {27, -140}, {27, -104}})
        .Fill(Lit(-162, -104, dress.colours.wall));
    canvas.Oval(0, -130, 10, 11).Fill(Bark);
    canvas.Lines({{-36, -135}, {0, -166}}).Line(dress.isRuin ? 10 : 36, dress.isRuin ? -157 : -135);
    canvas.Stroke(dress.colours.roof, 12);
    canvas.Rect({-33, -108, 66, 8}, 4).Fill(dress.colours.roof);
}

void DrawCart(Canvas& canvas, const Dress& dress)
{
    DrawPlot(canvas, 140, 13);
    if (dress.isRuin)
        return DrawWreckedCart(canvas, dress);
    canvas.Move(56, -52).Line(90, -66).Stroke(Wood.dark, 7);
    for (const double x : {-54., 54.})
        canvas.Rect({x - 3, -130, 6, 70}).Fill(Wood.dark);
    DrawThings(canvas, dress, 3, -80, 34, 40);
    canvas.Rect({-64, -66, 128, 42}, 8).Fill(Lit(-66, -24, dress.colours.roof));
    canvas.Rect({-54, -57, 108, 22}, 6).Stroke(dress.colours.wall.Fade(.8), 3);
    DrawAwning(canvas, {-68, -146, 136, 32}, dress.colours.awning, 7);
    for (const double x : {-36., 36.})
        DrawCartWheel(canvas, x, -21);
}

void DrawHayCart(Canvas& canvas, const Dress& dress)
{
    dress.isRuin ? DrawTippedWagon(canvas, dress.colours.awning) : DrawHayWagon(canvas, dress.colours.awning);
}

void DrawSignpost(Canvas& canvas, const Dress& dress)
{
    DrawPlot(canvas, 70, 10);
    DrawPost(canvas, 0, 146, 12);
    canvas.Lines({{-52, -138}, {48, -138}, {68, -120}, {48, -102}, {-52, -102}})
        .Fill(Lit(-138, -102, Shaded(dress.colours.roof)));
    {
        Inside arm(canvas, 0, -77, 1, dress.isRuin ? -1 : 0); // a ruined one hangs by its last nail
        canvas.Lines({{44, -15}, {-38, -15}, {-54, 0}, {-38, 15}, {44, 15}}).Fill(Lit(-15, 15, dress.colours.wall));
    }
    if (dress.isRuin)
        return;
    Write(canvas, "Fernhill", 3, -120, 24, White, Align::Middle);
    Write(canvas, "Mill", 0, -77, 21, Ink, Align::Middle);
}

void DrawLetterBox(Canvas& canvas, const Dress& dress)
{
    DrawPlot(canvas, 56, 9);
    canvas.Rect({-25, -14, 50, 16}, 5).Fill(Shaded(dress.colours.roof));
    canvas.Rect({-21, -84, 42, 74}, 5).Fill(Lit(-84, -10, dress.colours.roof));
    canvas.Move(-27, -80).Curve(-24, -106, 24, -106, 27, -80).Close().Fill(Lit(-100, -80, Shaded(dress.colours.roof)));
    canvas.Rect({-13, -70, 26, 7}, 3).Fill(Ink);
    DrawEmoji(canvas, "✉️", 0, -42, 28, 0);
}

void DrawTable(Canvas& canvas, const Dress& dress)
{
    DrawPlot(canvas, 150, 14);
    if (dress.isRuin)
        return DrawWreckedTable(canvas, dress);
    for (const double side : {-1., 1.}) {
        canvas.Lines({{side * 76, 0}, {side * 76, -62}}).Lines({{side * 50, 0}, {side * 50, -26}}).Stroke(Bark, 6);
        canvas.Move(side * 48, -28).Line(side * 76, -28).Stroke(dress.colours.roof, 10);
    }
    canvas.Rect({-3, -130, 6, 130}).Rect({-18, -5, 36, 7}, 3).Fill(Bark);
    canvas.Rect({-40, -52, 80, 20}, 8).Fill(Lit(-52, -32, dress.colours.wall));
    DrawThings(canvas, dress, 2, -62, 42, 26);
    for (int i = 0; i < 5; ++i) {
        const double x = -75 + i * 30;
        canvas.Move(0, -156).Curve(x * .5, -152, x * .9, -132, x, -112).Curve(x + 6, -101, x + 24, -101, x + 30, -112);
        canvas.Curve((x + 30) * .9, -132, (x + 30) * .5, -152, 0, -156)
            .Fill(Lit(-156, -104, i % 2 ? Paper : dress.colours.awning));
    }
    canvas.Oval(0, -158, 5, 5).Fill(Honey.main);
}

void DrawNoticeBoard(Canvas& canvas, const Dress& dress)
{
    DrawPlot(canvas, 104, 11);
    for (const double x : {-44., 44.})
        DrawPost(canvas, x, 110);
    canvas.Rect({-52, -108, 104, 72}, 6).Fill(Shaded(dress.colours.roof));
    canvas.Rect({-46, -102, 92, 60}, 4).Fill(Wood.light);
    const Colour sheets[] = {Paper, Butter, Mist};
    for (int i = 0; i < (dress.isRuin ? 1 : 3); ++i) {
        Inside sheet(canvas, -28 + i * 28, -74 + i % 2 * 8, 1, .12 * (i - 1.2));
        canvas.Rect({-11, -15, 22, 30}, 2).Fill(sheets[i]);
        canvas.Oval(0, -12, 3, 3).Fill(dress.colours.awning);
    }
    DrawRoofSlope(canvas, 108, -110, 24, dress.colours.roof, 8, 8);
    if (dress.isRuin)
        DrawRoofHole(canvas, -20, -119, .8);
}

void DrawBeanPoles(Canvas& canvas, const Dress& dress)
{
    DrawPlot(canvas, 150, 13);
    canvas.Rect({-80, -14, 160, 18}, 9).Fill(Soil);
    for (const double x : {-50., 0., 50.}) {
        canvas.Move(x - 20, -6).Line(x + 5, -136).Move(x + 20, -6).Line(x - 5, -136).Stroke(Wood.main, 5);
        canvas.Rect({x - 8, -116, 16, 8}, 4).Fill(dress.colours.awning);
        for (int i = 0; !dress.isRuin && i < 10; ++i) {
            const double leafX = x + (i % 2 ? 1 : -1) * (18 - i * 1.5), y = -16 - i * 9;
            canvas.Oval(leafX, y, 11, 8, i % 2 ? -.5 : .5).Fill(i % 3 ? Leaf : DarkLeaf);
            if (i % 3 == 1)
                DrawFlower(canvas, leafX, y - 4, 3.6, Mix(dress.colours.roof, White, .3));
        }
    }
}

void DrawSwing(Canvas& canvas, const Dress& dress)
{
    DrawPlot(canvas, 150, 13);
    for (const double x : {-60., 60.})
        canvas.Lines({{x - 17, 0}, {x, -124}, {x + 17, 0}}).Stroke(dress.colours.roof, 8);
    canvas.Move(-20, -124).Line(-20, -34).Move(20, -124).Line(20, dress.isRuin ? -84 : -34).Stroke(Linen, 3.5);
    canvas.Move(-70, -124).Line(70, -124).Stroke(Shaded(dress.colours.roof), 11);
    canvas.Move(-24, -32).Line(dress.isRuin ? 12 : 24, dress.isRuin ? -4 : -32).Stroke(dress.colours.awning, 10);
}

void DrawClothesLine(Canvas& canvas, const Dress& dress)
{
    DrawPlot(canvas, 160, 12);
    canvas.Move(-80, -100).Curve(-30, -88, 30, -88, 80, -100).Stroke(Paper, 3);
    for (const double x : {-80., 80.}) {
        canvas.Rect({x - 5, -108, 10, 110}, 4).Fill(Lit(-108, 0, dress.colours.roof));
        canvas.Oval(x, -110, 8, 8).Fill(dress.colours.awning);
    }
    DrawThings(canvas, dress, 3, -70, 46, 48);
}

void DrawSawhorse(Canvas& canvas, const Dress& dress)
{
    DrawPlot(canvas, 130, 12);
    for (const double x : {-36., 36.})
        canvas.Move(x - 18, 0).Line(x + 14, -64).Move(x + 18, 0).Line(x - 14, -64).Stroke(dress.colours.roof, 9);
    canvas.Rect({-66, -72, 128, 26}, 12).Fill(Lit(-72, -46, Wood.dark));
    canvas.Oval(58, -59, 10, 13).Fill(Wood.light);
    canvas.Oval(58, -59, 4, 6).Stroke(Wood.main, 2);
    DrawThings(canvas, dress, 1, -84, 0, 50);
}

void DrawHives(Canvas& canvas, const Dress& dress)
{
    DrawPlot(canvas, 140, 13);
    for (const double x : {-38., 38.}) {
        canvas.Rect({x - 22, -14, 7, 16}).Rect({x + 15, -14, 7, 16}).Fill(Bark);
        for (int i = 0; i < 3; ++i)
            canvas.Rect({x - 27, -31 - i * 19., 54, 19}, 4)
                .Fill(Lit(-31 - i * 19, -12 - i * 19, i == 1 ? dress.colours.awning : dress.colours.wall));
        canvas.Rect({x - 9, -22, 18, 5}, 2).Fill(Ink);
        canvas.Lines({{x - 35, -67}, {x, -92}, {x + 35, -67}}).Fill(Lit(-92, -67, dress.colours.roof));
    }
    DrawThings(canvas, dress, 1, -100, 0, 26);
}

void DrawSundial(Canvas& canvas, const Dress& dress)
{
    DrawPlot(canvas, 84, 11);
    canvas.Rect({-32, -14, 64, 16}, 6).Rect({-15, -60, 30, 50}, 6).Fill(Down(-60, 0, {Stone.light, Stone.main}));
    canvas.Oval(0, -58, 46, 18).Fill(Shaded(dress.colours.roof));
    canvas.Oval(0, -64, 46, 18).Fill(dress.colours.roof);
    canvas.Oval(0, -64, 36, 12).Fill(dress.colours.wall);
    canvas.Move(0, -64).Line(26, -58).Stroke(Night.Fade(.3), 4);
    canvas.Lines({{-16, -63}, {10, -98}, {10, -63}}).Fill(Down(-98, -63, {Honey.light, Honey.dark}));
}

void DrawLanterns(Canvas& canvas, const Dress& dress)
{
    for (const double x : {-128., 128.}) {
        canvas.Oval(x + 3, 2, 20, 7).Fill(GroundShade.Fade(.26));
        DrawPost(canvas, x, 196);
        canvas.Oval(x, -198, 8, 8).Fill(dress.colours.roof);
    }
    canvas.Move(-128, -188).Curve(-43, -152, 43, -152, 128, -188).Stroke(Bark, 3);
    const Colour papers[] = {dress.colours.roof, Honey.main, dress.colours.awning};
    for (int i = 0; !dress.isRuin && i < 6; ++i) {
        const double x = -95 + i * 38, y = -143 - 27 * x * x / (128 * 128);
        canvas.Oval(x, y, 30, 30).Fill(Glow(x, y, 30, {Honey.light.Fade(.7), Honey.light.Fade(0)}));
        canvas.Rect({x - 6, y - 19, 12, 38}, 3).Fill(Bark);
        canvas.Oval(x, y, 14, 16).Fill(Glow(x, y, 17, {Mix(papers[i % 3], Butter, .75), papers[i % 3]}));
    }
}

// Built by everybody, for everybody: a dome of bricks, wood for the morning and a peel.
void DrawOven(Canvas& canvas, const Dress& dress)
{
    constexpr Colour Brick = Rgb(0xD98B64);
    DrawPlot(canvas, 170, 14);
    canvas.Rect({-62, -44, 124, 46}, 7).Fill(Down(-44, 2, {Rgb(0xDDD3C6), Rgb(0xA99D90)}));
    for (int i = 0; i < 9; ++i)
        canvas.Rect({-56. + i % 5 * 24 + i / 5 * 10, -38. + i / 5 * 19, 19, 13}, 5).Fill(White.Fade(.35));
    const double top = dress.isRuin ? -118 : -142; // of the chimney
    canvas.Lines({{18, -92}, {18, top + 9}, {26, top}, {32, top + 11}, {43, top + 2}, {43, -92}}).Close();
    canvas.Fill(Down(top, -92, {Mix(Brick, White, .2), Brick}));
    if (!dress.isRuin)
        canvas.Rect({12, -147, 37, 16}, 4).Fill(dress.colours.roof);
    const auto dome = [&]() -> Canvas& { return canvas.Move(-60, -42).Curve(-62, -136, 62, -136, 60, -42).Close(); };
    dome().Fill(Down(-114, -42, {Mix(Brick, White, .35), Brick}));
    {
        const Inside bricks(canvas, dome);
        for (int row = 0; row < 6; ++row)
            for (int i = 0; i < 7; ++i)
                canvas.Rect({-66. + i * 21 + row % 2 * 10, -58. - row * 12, 17, 8}, 2).Fill(Rgb(0xF3C2A0).Fade(.55));
        if (dress.isRuin) // its side has fallen in
            canvas
                .Lines(
                    {{-66, -74}, {-44, -72}, {-40, -84}, {-24, -86}, {-26, -98}, {-8, -100}, {-10, -124}, {-66, -124}})
                .Close()
                .Fill(Rgb(0x3A2F30));
    }
    for (const auto& [x, y, turn] : {std::array{74., -6., .2}, {94., -5., -.3}, {84., -15., .5}}) {
        Inside brick(canvas, x, y, 1, turn);
        if (dress.isRuin)
            canvas.Rect({-10, -6, 20, 11}, 3).Fill(Lit(-6, 5, Brick));
    }
    canvas.Rect({-66, -49, 132, 11}, 5).Fill(dress.colours.roof);
    canvas.Arc(0, -60, 29, Pi, 0).Line(29, -46).Line(-29, -46).Close().Fill(dress.colours.roof);
    canvas.Arc(0, -60, 22, Pi, 0).Line(22, -46).Line(-22, -46).Close();
    canvas.Fill(dress.isRuin ? Paint(Rgb(0x3A2F30)) : Glow(0, -48, 30, {Rgb(0xFFE27A), Rgb(0xF08A2C), Rgb(0x7A2E1E)}));
    if (!dress.isRuin) {
        canvas.Move(0, -46).Curve(-14, -56, -4, -64, 0, -76).Curve(4, -64, 14, -56, 0, -46).Fill(Rgb(0xFFD65C));
        for (const auto& [x, y, radius] : {std::array{36., -162., 9.}, {46., -180., 12.}, {62., -196., 14.}})
            canvas.Oval(x, y, radius, radius * .9).Fill(White.Fade(.6));
        canvas.Rect({78, -134, 7, 136}, 3).Fill(Wood.main); // the peel, with a loaf on it
        canvas.Oval(81, -138, 19, 24).Fill(Lit(-160, -114, Wood.light));
        canvas.Oval(81, -140, 13, 10).Fill(Rgb(0xC47728));
        canvas.Oval(81, -142, 12, 8).Fill(Rgb(0xF0B35A));
    }
    for (int row = 0; row < 3; ++row)
        for (int i = 0; i < 3 - row; ++i) {
            const double x = -102 + i * 21 + row * 10.5, y = -10 - row * 18;
            canvas.Oval(x, y, 11, 11).Fill(Wood.dark);
            canvas.Oval(x, y, 8, 8).Fill(Wood.light);
            canvas.Oval(x, y, 3.5, 3.5).Stroke(Wood.main, 2);
        }
}

// It blinks with the shutters before its glass.
void DrawSignalLamp(Canvas& canvas, const Dress& dress)
{
    const Colour iron = Rgb(0x55617A), paint = dress.colours.roof;
    DrawPlot(canvas, 96, 11);
    canvas.Lines({{-24, 0}, {-9, -42}, {9, -42}, {24, 0}}).Close().Fill(Lit(-42, 0, iron));
    for (int i = 0; i < 6; ++i)
        canvas.Rect({-6.5, -202 + i * 27., 13, 27.5}).Fill(i % 2 ? White : paint);
    for (const double x : {-26., -13.})
        canvas.Rect({x, -206, 3.5, 208}).Fill(iron);
    for (int i = 0; i < 12; ++i) // rungs
        canvas.Rect({-25, -12. - i * 16, 14, 3.5}).Fill(iron);
    canvas.Rect({-34, -206, 68, 9}, 4).Fill(Shaded(paint));
    if (!dress.isRuin)
        DrawLampShine(canvas, 0, -240, 62);
    canvas.Rect({-28, -272, 56, 66}, 9).Fill(Lit(-272, -206, paint));
    canvas.Oval(0, -240, 23, 23).Fill(Honey.dark);
    canvas.Oval(0, -240, 19, 19);
    canvas.Fill(dress.isRuin ? Paint(Rgb(0x6B6470)) : Glow(-4, -244, 22, {White, Rgb(0xFFF0A0), Rgb(0xF9BE44)}));
    for (const double side : {-1., 1.}) { // the shutters stand open
        canvas.Lines({{side * 27, -266}, {side * 45, -258}, {side * 45, -218}, {side * 27, -212}}).Close();
        canvas.Fill(Shaded(paint));
        for (const double y : {-250., -239., -228.})
            canvas.Move(side * 30, y).Line(side * 42, y + 1);
        canvas.Stroke(White.Fade(.6), 3);
    }
    canvas.Lines({{-36, -270}, {0, -294}, {36, -270}}).Close().Fill(Shaded(paint));
    canvas.Rect({-7, -304, 14, 14}, 4).Fill(Shaded(paint));
    canvas.Move(6, -150).Line(34, -142).Line(34, -60).Stroke(Linen, 2.5); // the cord that works them
    canvas.Oval(34, -56, 5, 7).Fill(Berry.light);
}

// Forty hooks, and on each a key that Marlo carried.
void DrawKeyRack(Canvas& canvas, const Dress& dress)
{
    constexpr Colour Metals[] = {Rgb(0xF3B838), Rgb(0xAEBBC8), Rgb(0xD98A4C)};
    DrawPlot(canvas, 156, 13);
    for (const double x : {-76., 76.})
        DrawPost(canvas, x, 146, 11);
    canvas.Rect({-84, -132, 168, 100}, 7).Fill(Shaded(dress.colours.roof));
    canvas.Rect({-76, -125, 152, 86}, 4).Fill(Lit(-125, -39, Rgb(0xEBC28C)));
    for (int i = 0; i < 40; ++i) {
        const double x = -66.5 + i % 10 * 14.8, y = -118 + i / 10 * 20.5;
        canvas.Oval(x, y, 1.8, 1.8).Fill(Bark);
        if (dress.isRuin && i % 7 != 3)
            continue;
        const Colour metal = Metals[i * 5 % 3];
        const Inside key(canvas, x, y + 3, 1, (i * 7 % 5 - 2) * .09);
        canvas.Oval(0, 2, 3.4, 3.4).Stroke(metal, 2.4);
        canvas.Move(0, 5).Line(0, 14.5).Move(0, 11).Line(3.4, 11).Move(0, 14).Line(3.4, 14).Stroke(metal, 2.4);
    }
    DrawRoofSlope(canvas, 168, -134, 28, dress.colours.roof, 8, 14);
    if (dress.isRuin)
        DrawRoofHole(canvas, -30, -148, .7);
}

using enum LandmarkDrawing::Decay;
constexpr LandmarkDrawing Drawings[] = {
    {"lamp", 50, 196, 14, Leaning, DrawLamp},
    {"bench", 80, 84, 20, Leaning, DrawBench},
    {"bed", 96, 90, 20, Leaning, DrawBed},
    {"shelter", 150, 172, 26, Leaning, DrawShelter},
    {"perch", 62, 176, 16, Leaning, DrawPerch},
    {"cart", 100, 154, 20, Leaning, DrawCart},
    {"hay cart", 106, 118, 20, Leaning, DrawHayCart},
    {"signpost", 80, 152, 16, Leaning, DrawSignpost},
    {"letter box", 46, 104, 16, Leaning, DrawLetterBox},
    {"table", 102, 166, 20, Leaning, DrawTable},
    {"notice board", 78, 146, 18, Leaning, DrawNoticeBoard},
    {"bean poles", 102, 144, 20, Leaning, DrawBeanPoles},
    {"swing", 102, 136, 20, Leaning, DrawSwing},
    {"clothes line", 108, 126, 18, Leaning, DrawClothesLine},
    {"sawhorse", 90, 112, 18, Leaning, DrawSawhorse},
    {"hives", 96, 116, 20, Leaning, DrawHives},
    {"sundial", 62, 102, 18, Leaning, DrawSundial},
    {"lanterns", 156, 216, 20, Leaning, DrawLanterns},
    {"oven", 128, 214, 20, Leaning, DrawOven},
    {"signal lamp", 76, 312, 18, Leaning, DrawSignalLamp},
    {"key rack", 116, 184, 20, Leaning, DrawKeyRack},
};

} // namespace

void DrawCartWheel(Canvas& canvas, double x, double y)
{
    for (int i = 0; i < 4; ++i) {
        Inside spoke(canvas, x, y, 1, i * Pi / 4);
        canvas.Move(-19, 0).Line(19, 0).Stroke(Wood.light, 3.5);
    }
    canvas.Oval(x, y, 20, 20).Stroke(Bark, 6);
    canvas.Oval(x, y, 5, 5).Fill(Bark);
}

std::span<const LandmarkDrawing> Props()
{
    return Drawings;
}

} // namespace fernhill::art
