#include "art/town/Seaside.h"
#include "art/Dice.h"
#include "art/Emoji.h"
#include "art/town/Landmarks.h"
#include "art/town/Luggage.h"

#include <algorithm>
#include <cmath>
#include <tuple>

namespace fernhill::art {

namespace {

constexpr Tone Water{Rgb(0xB4ECE4), Rgb(0x7BD0DC), Rgb(0x4BA9C6)};
constexpr Tone Sand{Rgb(0xF9EBC6), Rgb(0xF0DCA8), Rgb(0xD6B67C)};

void DrawStripes(Canvas& canvas, const Box& box, Colour colour, int count)
{
    const double width = box.width / count;
    for (int i = 0; i < count; ++i)
        canvas.Rect({box.x + i * width, box.y, width + .4, box.height}).Fill(i % 2 ? Rgb(0xFFFCF4) : colour);
}

// A roof that changes its form with the look: tiles, a barrel of sheets, or a gable of boards. No one is higher than
// another.
void DrawRoofByLook(Canvas& canvas, const Dress& dress, double width, double y, double height, double narrower)
{
    const Colour roof = dress.colours.roof;
    const double low = width / 2 + 16;
    if (dress.look == 0)
        return DrawRoofSlope(canvas, width, y, height, roof, narrower, 16);
    DrawEavesShade(canvas, width, y);
    const auto outline = [&]() -> Canvas& {
        if (dress.look == 2)
            return canvas.Lines({{-low, y + 4}, {0, y - height}, {low, y + 4}}).Close();
        const double high = y - height * 1.32;
        return canvas.Move(-low, y + 4).Curve(-low + 6, high, low - 6, high, low, y + 4).Close();
    };
    outline().Fill(dress.look == 1 ? Down(y - height, y, {Mix(roof, White, .35), roof})
                                   : Down(y - height, y, {White, dress.colours.wall}));
    {
        const Inside lines(canvas, outline);
        for (double x = -low; x <= low; x += 17)
            canvas.Move(x, y + 6).Line(dress.look == 1 ? x * .8 : x, y - height * 1.3);
        canvas.Stroke(Shaded(dress.look == 1 ? roof : dress.colours.wall).Fade(.4), 2.6);
    }
    if (dress.look == 1) {
        canvas.Move(-low, y + 4).Line(low, y + 4).Stroke(Shaded(roof), 8);
        return;
    }
    for (const auto& [colour, size, lower] : {std::tuple(Shaded(roof), 15., 5.), {roof, 13., 0.}})
        canvas.Lines({{-low, y + 4 + lower}, {0, y - height + 6 + lower}, {low, y + 4 + lower}}).Stroke(colour, size);
}

// The same over something round: a cone, a dome, or a bell. Its sheets meet at the top.
void DrawCapByLook(Canvas& canvas, const Dress& dress, double half, double y, double height)
{
    const double top = y - height;
    const Colour roof = dress.colours.roof;
    const auto cap = [&]() -> Canvas& {
        canvas.Move(-half, y);
        if (dress.look == 0)
            canvas.Line(0, top).Line(half, y);
        else if (dress.look == 1)
            canvas.Curve(-half, y - height * 1.28, half, y - height * 1.28, half, y);
        else
            canvas.Curve(-half * .3, y - height * .1, -half * .24, top + height * .3, 0, top)
                .Curve(half * .24, top + height * .3, half * .3, y - height * .1, half, y);
        return canvas.Curve(half * .5, y + 9, -half * .5, y + 9, -half, y).Close();
    };
    cap().Fill(Down(top, y + 6, {Mix(roof, White, .3), roof, Shaded(roof, .12)}));
    {
        const Inside sheets(canvas, cap);
        for (const double share : {-.62, -.24, .2, .6})
            canvas.Move(0, top).Curve(half * share * .7, top + height * .2, half * share, y - height * .2, half * share,
                                      y + 9);
        canvas.Stroke(Shaded(roof, .4).Fade(.5), 2.6);
        canvas.Move(-half * .1, top + 4)
            .Curve(-half * .3, top + height * .3, -half * .42, y - height * .2, -half * .43, y + 9);
        canvas.Stroke(White.Fade(.28), half * .12);
    }
    canvas.Move(-half, y).Curve(-half * .5, y + 9, half * .5, y + 9, half, y).Stroke(Shaded(roof), 5);
    canvas.Oval(0, top - 2, 8, 8).Fill(ShipBrass);
}

// ---- The railway

// Dressed stones, and a white edge that one has to stand behind.
void DrawPlatform(Canvas& canvas, double half)
{
    canvas.Rect({-half, -20, 2 * half, 22}, 5).Fill(Down(-20, 2, {Stone.main, Stone.dark}));
    int i = 0;
    for (double x = 4 - half; x < half - 20; x += 27, ++i)
        canvas.Rect({x, -16, 23, 13}, 3).Fill(Mix(Stone.light, White, i % 3 * .28));
    canvas.Rect({-half - 3, -27, 2 * half + 6, 11}, 4).Fill(Down(-27, -16, {White, Rgb(0xE6DAC4)}));
}

void DrawStationClock(Canvas& canvas, double x, double y, Colour rim, bool isRuin)
{
    canvas.Oval(x, y, 19, 19).Fill(Shaded(rim));
    canvas.Oval(x, y, 15, 15).Fill(Down(y - 15, y + 15, {White, Linen}));
    if (!isRuin)
        canvas.Move(x + 10, y - 6).Line(x, y).Line(x + 5, y + 4).Stroke(Ink, 3);
}

void DrawHalt(Canvas& canvas, const Dress& dress)
{
    const auto& [roof, wall, cloth] = dress.colours;
    DrawPlot(canvas, 290);
    DrawPlatform(canvas, 151);
    {
        constexpr double Half = 82, Top = -124;
        Inside hut(canvas, 34);
        canvas.Rect({-Half, Top, 2 * Half, 98}, 4).Fill(Down(Top, -26, {Mix(wall, White, .3), Mix(wall, Edge, .25)}));
        for (double y = -109; y < -40; y += 12)
            canvas.Move(-Half, y).Line(Half, y).Stroke(Shaded(wall, .24), 2);
        canvas.Rect({-Half, -38, 2 * Half, 13}).Fill(Down(-38, -25, {Stone.light, Stone.main}));
        for (const double side : {-1., 1.}) {
            canvas.Rect({side * (Half - 3) - 5, Top, 10, 98}, 2).Fill(White);
            DrawWindow(canvas, side * 49, -93, 30, 33, !dress.isRuin && side < 0);
            if (!dress.isRuin)
                DrawFlowerBox(canvas, side * 49, -58, 30);
        }
        {
            Inside floor(canvas, 0, -25);
            DrawDoor(canvas, 0, 34, 62, roof);
        }
        DrawRoofByLook(canvas, dress, 2 * Half + 6, -118, 50, 24);
        DrawAwning(canvas, {-Half - 13, -118, 2 * Half + 26, 18}, cloth, 13);
        DrawStationClock(canvas, 0, -138, roof, dress.isRuin);
        if (dress.isRuin)
            DrawRoofHole(canvas, 46, -140);
    }
    for (const double x : {-142., -74.}) // the name of the place
        DrawPost(canvas, x, 98, 8);
    {
        Inside board(canvas, -108, -80, 1, dress.isRuin ? .16 : 0);
        canvas.Rect({-47, -30, 94, 48}, 6).Fill(Shaded(roof));
        canvas.Rect({-43, -27, 86, 42}, 4).Fill(dress.isRuin ? Stone.light : White);
        if (!dress.isRuin) { // where one changes for the mountain
            Write(canvas, "PEBBLE BAY", 0, -17, 13.5, Ink, Align::Middle);
            canvas.Move(-39, 3).Line(-25, 3).Move(-31, -2).Line(-25, 3).Line(-31, 8).Stroke(Ink, 2.6);
            canvas.Lines({{-21, 11}, {-10, -7}, {-5, 1}, {-1, -4}, {7, 11}}).Close().Fill(Rgb(0x7C93AE));
            canvas.Lines({{-10, -7}, {-14, -1}, {-10, 1}, {-6, -1}}).Close().Fill(Mist);
            Write(canvas, "DAILY", 24, 4, 11, Ink, Align::Middle);
        }
    }
    for (const double y : {-56., -44.}) // the bench below it
        canvas.Rect({-136, y, 58, 7}, 3).Fill(Lit(y, y + 7, cloth));
    canvas.Rect({-130, -52, 5, 28}).Rect({-90, -52, 5, 28}).Fill(Bark);
    canvas.Rect({135, -120, 7, 100}, 3).Rect({129, -26, 19, 7}, 3).Fill(Down(-120, -20, {Mix(roof, White, .2), roof}));
    if (!dress.isRuin) {
        {
            Inside platform(canvas, -55, -20);
            DrawSuitcase(canvas, 28, Rgb(0x3F8FD2));
        }
        canvas.Oval(138, -132, 34, 34).Fill(Glow(138, -132, 34, {Honey.light.Fade(.6), Honey.light.Fade(0)}));
    }
    canvas.Rect({126, -146, 25, 27}, 6).Fill(dress.isRuin ? Paint(Stone.main) : Down(-146, -119, {White, Honey.main}));
    canvas.Lines({{119, -143}, {138, -160}, {157, -143}}).Close().Fill(Shaded(roof));
}

void DrawEngineNose(Canvas& canvas, Colour colour)
{
    canvas.Oval(0, -40, 34, 34).Fill(Shaded(colour));
    canvas.Oval(0, -41, 29, 29).Fill(Down(-70, -12, {Mix(colour, White, .35), colour}));
    canvas.Oval(0, -41, 19, 19).Fill(ShipIron);
    canvas.Oval(0, -41, 15, 15).Fill(Mix(ShipIron, White, .18));
    canvas.Rect({-9, -92, 18, 22}, 3).Rect({-14, -98, 28, 9}, 4).Fill(ShipIron);
    canvas.Oval(0, -66, 8, 8).Fill(Glow(-2, -68, 10, {White, Honey.main}));
    canvas.Rect({-36, -16, 72, 9}, 3).Fill(Berry.main);
    canvas.Lines({{-30, -8}, {30, -8}, {20, 0}, {-20, 0}}).Close().Fill(ShipIron);
    for (const double x : {-25., 25.})
        canvas.Oval(x, -12, 5, 5).Fill(ShipBrass);
}

Canvas& BayOutline(Canvas& canvas, double more = 0)
{
    return canvas.Move(-58 - more, 0)
        .Line(-58 - more, -66)
        .Curve(-58 - more, -128 - more, 58 + more, -128 - more, 58 + more, -66)
        .Line(58 + more, 0)
        .Close();
}

void DrawEngineShed(Canvas& canvas, const Dress& dress)
{
    DrawPlot(canvas, 260);
    canvas.Rect({-124, -134, 248, 134}, 4)
        .Fill(Down(-134, 0, {dress.colours.wall, Mix(dress.colours.wall, Rgb(0xB98A55), .3)}));
    for (int row = 0; row < 8; ++row)
        for (int i = 0; i < 7; ++i)
            if ((i * 7 + row * 3) % 5 < 2)
                canvas.Rect({-114. + i * 34 + row % 2 * 14, -126. + row * 15, 22, 9}, 3).Fill(Rgb(0xD08A66).Fade(.4));
    BayOutline(canvas, 9).Fill(White);
    DrawEngineBay(canvas);
    if (!dress.isRuin)
        DrawEngineNose(canvas, dress.colours.roof);
    for (const double side : {-1., 1.}) { // its doors stand open
        Inside leaf(canvas, side * 67, 0);
        canvas.Scale(side, 1);
        canvas.Lines({{0, -78}, {34, -92}, {34, 8}, {0, 0}})
            .Close()
            .Fill(Down(-90, 0, {Mix(dress.colours.awning, White, .25), dress.colours.awning}));
        canvas.Move(4, -68).Line(30, -4).Move(4, -8).Line(30, -80).Stroke(White, 4);
    }
    DrawRoofByLook(canvas, dress, 254, -132, 74, 40);
    canvas.Rect({-34, -226, 68, 26}, 4).Fill(Down(-226, -200, {White, Linen})); // lets the smoke out
    for (const double x : {-20., -4., 12.})
        canvas.Rect({x, -220, 9, 15}, 2).Fill(ShipIron);
    canvas.Lines({{-44, -224}, {0, -246}, {44, -224}}).Close().Fill(Lit(-246, -224, dress.colours.roof));
    if (dress.isRuin)
        return DrawRoofHole(canvas, -60, -168, 1.5);
    for (const auto& [x, y, radius] : {std::tuple(12., -262., 13.), {26., -284., 17.}})
        canvas.Oval(x, y, radius, radius * .9).Fill(White.Fade(.6));
}

void DrawWaterTower(Canvas& canvas, const Dress& dress)
{
    DrawPlot(canvas, 130);
    for (const double x : {-50., -18., 18., 50.})
        canvas.Move(x * 1.12, 0).Line(x * .9, -132).Stroke(std::abs(x) > 30 ? Wood.dark : Shaded(Wood.dark), 10);
    canvas.Move(-54, -20).Line(48, -110).Move(54, -20).Line(-48, -110).Stroke(Wood.main, 6);
    canvas.Rect({-64, -140, 128, 12}, 4).Fill(Down(-140, -128, {Wood.light, Wood.dark}));
    canvas.Rect({-60, -222, 120, 84}, 8)
        .Fill(Down(-222, -138, {Mix(dress.colours.awning, White, .35), dress.colours.awning}));
    for (double x = -48; x < 56; x += 16)
        canvas.Move(x, -220).Line(x, -140).Stroke(Shaded(dress.colours.awning).Fade(.5), 2.4);
    for (const double y : {-208., -160.})
        canvas.Rect({-62, y, 124, 7}, 3).Fill(ShipIron);
    DrawCapByLook(canvas, dress, 72, -220, 46);
    canvas.Rect({54, -172, 44, 12}, 5).Fill(ShipIron);
    if (dress.isRuin)
        return DrawRoofHole(canvas, -14, -236);
    canvas.Move(92, -166).Curve(108, -160, 104, -110, 100, -70); // the leather hose
    canvas.StrokeTwice(Rgb(0x6E4430), 15, Rgb(0x9B6542), 10);
    canvas.Oval(100, -58, 4, 6).Oval(98, -42, 3, 5).Fill(Water.main);
}

// A board of the top has gone, a rag of the cloth is left, and the bench has come down at one end.
void DrawWreckedPicnic(Canvas& canvas, const Dress& dress)
{
    for (const double x : {-78., 78.}) {
        canvas.Move(x - 30, 0).Line(x + 22, -64).Stroke(Shaded(Wood.dark), 10);
        canvas.Move(x + 30, 0).Line(x - 22, -64).Stroke(Wood.dark, 10);
    }
    canvas.Lines({{-108, -86}, {108, -86}, {126, -60}, {-126, -60}}).Close().Fill(Shaded(Bark, .5));
    for (const auto& [y, left, right] : {std::tuple(-86., -108., 108.), {-77., -114., 30.}, {-68., -121., 121.}})
        canvas.Lines({{left, y}, {right, y}, {right + 5, y + 7.5}, {left - 5, y + 7.5}})
            .Close()
            .Fill(Lit(y, y + 8, Wood.light));
    canvas.Rect({-127, -61, 254, 10}, 4).Fill(Down(-61, -51, {Wood.main, Wood.dark}));
    {
        const Inside rag(canvas, [&] {
            canvas.Lines({{-100, -87}, {-36, -87}, {-40, -60}, {-46, -34}, {-56, -46}, {-66, -26}, {-80, -42}});
            canvas.Line(-92, -30).Line(-110, -58).Close();
        });
        canvas.Cover(White);
        for (int i = 0; i < 5; ++i)
            canvas.Rect({-112. + i * 18, -90, 9, 70}).Fill(dress.colours.awning);
        canvas.Rect({-120, -60, 100, 40}).Fill(Night.Fade(.12));
    }
    Inside bench(canvas, -122, -30, 1, .12);
    canvas.Rect({0, 0, 246, 13}, 5).Fill(Down(0, 13, {Wood.light, Wood.dark}));
}

void DrawPicnicTable(Canvas& canvas, const Dress& dress)
{
    DrawPlot(canvas, 230, 16);
    if (dress.isRuin)
        return DrawWreckedPicnic(canvas, dress);
    for (const double x : {-84., 84.})
        canvas.Move(x - 14, 0).Line(x + 12, -46).Move(x + 14, 0).Line(x - 12, -46).Stroke(Wood.dark, 8);
    canvas.Rect({-126, -34, 252, 10}, 5).Fill(Down(-34, -24, {Wood.main, Wood.dark}));
    {
        Inside cloth(canvas);
        canvas.Move(-122, -62).Line(122, -62).Line(126, -38);
        for (int i = 0; i < 9; ++i)
            canvas.Curve(120 - i * 28, -28, 106 - i * 28, -28, 98 - i * 28, -38);
        canvas.Close().Clip();
        canvas.Cover(White);
        for (int i = 0; dress.look != 1 && i < 13; ++i)
            canvas.Rect({-130. + i * 20, -66, 10, 50}).Fill(dress.colours.awning.Fade(dress.look ? 1 : .75));
        for (const double y : {-58., -44., -30.}) {
            if (dress.look == 0)
                canvas.Rect({-130, y, 260, 7}).Fill(dress.colours.awning.Fade(.45));
            for (int i = 0; dress.look == 1 && i < 15; ++i) // dots
                canvas.Oval(-126. + i * 18 + (y < -50 ? 9 : 0), y + 3, 4.6, 4.6).Fill(dress.colours.awning);
        }
    }
    DrawThings(canvas, dress, 6, -78, 38, 38);
    canvas.Rect({-130, -18, 260, 11}, 5).Fill(Down(-18, -7, {Wood.light, Wood.main}));
    canvas.Rect({-100, -8, 8, 10}).Rect({92, -8, 8, 10}).Fill(Wood.dark);
}

// ---- The quay

// An upturned boat with a door, and all that its owner has been given in exchange.
void DrawSwapShed(Canvas& canvas, const Dress& dress)
{
    DrawPlot(canvas, 260);
    const auto hull = [&]() -> Canvas& {
        canvas.Move(-150, 2).Curve(-134, -60, -104, -126, -20, -142).Curve(44, -154, 104, -120, 126, 2);
        return canvas.Close();
    };
    hull().Fill(Down(-146, 2, {Mix(dress.colours.roof, White, .4), dress.colours.roof}));
    {
        const Inside planks(canvas, hull);
        canvas.Rect({-170, -22, 340, 30}).Fill(Paper);
        canvas.Rect({-170, -27, 340, 7}).Fill(Shaded(dress.colours.roof));
        for (const double up : {.34, .54, .74})
            canvas.Move(-150, 4 - 146 * up * .66)
                .Curve(-70, -146 * up * 1.2, 60, -146 * up * 1.2, 130, 4 - 146 * up * .66);
        canvas.Stroke(Shaded(dress.colours.roof).Fade(.7), 3);
    }
    canvas.Move(-96, -116).Curve(-50, -158, 50, -162, 96, -112).Stroke(Shaded(dress.colours.roof), 10);
    canvas.Rect({-35, -92, 70, 94}, 34).Rect({-35, -50, 70, 52}).Fill(White);
    DrawDoor(canvas, 0, 50, 78, dress.colours.awning);
    canvas.Oval(0, -58, 11, 11).Fill(ShipBrass);
    canvas.Oval(0, -58, 8, 8).Fill(dress.isRuin ? Paint(ShipIron) : Down(-66, -50, {White, Water.main}));
    if (dress.isRuin)
        return DrawRoofHole(canvas, -72, -86, 1.3);
    if (dress.look == 1) // a sail over the door
        DrawAwning(canvas, {-52, -118, 104, 26}, dress.colours.awning, 7);
    if (dress.look == 2) { // a stovepipe
        canvas.Rect({72, -168, 14, 62}, 4).Rect({66, -170, 26, 8}, 3).Fill(ShipIron);
        for (const double x : {-92., 92.})
            canvas.Oval(x, -26, 11, 11).FillAndStroke(Water.light, ShipBrass, 4);
    }
    struct Hung {
        const char* thing;
        double x, y, size;
    };
    for (const auto& [thing, x, y, size] : {Hung{"🎩", -74, -92, 36},
                                            {"🕰️", -104, -56, 36},
                                            {"🔔", -60, -44, 30},
                                            {"👢", 62, -48, 34},
                                            {"🪞", 92, -62, 34},
                                            {"☂️", 58, -98, 38}}) {
        canvas.Move(x, y - size * .5 - 8).Line(x, y - size * .3).Stroke(RopeShade, 2.6);
        DrawEmoji(canvas, thing, x, y, size, .2);
    }
    DrawEmoji(canvas, "🎺", 0, -126, 38, .2);
}

void DrawTideBoard(Canvas& canvas, const Dress& dress)
{
    DrawPlot(canvas, 120, 11);
    for (const double x : {-50., 50.})
        DrawPost(canvas, x, 126);
    canvas.Rect({-58, -116, 116, 84}, 6).Fill(Lit(-116, -32, dress.colours.awning));
    canvas.Rect({-51, -109, 102, 70}, 3).Fill(Down(-109, -39, {Rgb(0x35524C), Rgb(0x27403C)}));
    if (!dress.isRuin) {
        Write(canvas, "TIDE", 0, -98, 14, White, Align::Middle);
        Write(canvas, "6:00", -24, -78, 15, Butter, Align::Middle);
        Write(canvas, "12:10", 25, -78, 15, Mist, Align::Middle);
        for (const double x : {-42., -18., 6., 30.})
            canvas.Move(x, -52).Curve(x + 5, -62, x + 11, -62, x + 15, -52).Stroke(White.Fade(.8), 2.6);
    }
    DrawRoofByLook(canvas, dress, 106, -118, 27, 0);
    if (dress.isRuin)
        DrawRoofHole(canvas, 22, -128, .8);
}

// Dry leaves that lie flat, and three stalks with their seeds.
void DrawWithered(Canvas& canvas, double x, double y, double size)
{
    Inside here(canvas, x, y, size);
    for (const auto& [tip, height] : {std::pair(-17., 46.), {0., 54.}, {17., 46.}}) {
        canvas.Move(0, 0).Curve(0, -24, tip * .3, -40, tip, -height).Stroke(Rgb(0x7A4A1E), 3.4);
        canvas.Oval(tip, -height - 3, 5.5, 7).Fill(Rgb(0x5E3210));
    }
    for (const auto& [turn, colour] : {std::pair(1.9, Rgb(0xE8B45C)), {1.45, Rgb(0xFFE9A8)}, {.95, Rgb(0xE8B45C)}})
        for (const double side : {-1., 1.}) {
            Inside leaf(canvas, 0, 0, 1, side * turn);
            canvas.Move(0, 2).Curve(-11, -12, -8, -26, 0, -34).Curve(7, -26, 9, -12, 0, 2).Fill(colour);
        }
}

// Blue-green leaves, shells and an old post in a ring of pebbles.
void DrawSeaGarden(Canvas& canvas, const Dress& dress)
{
    canvas.Oval(0, -26, 108, 34).Fill(Sand.dark);
    canvas.Oval(0, -29, 104, 31)
        .Fill(dress.isRuin ? Down(-60, 2, {Rgb(0x7E5228), Rgb(0xA87840)}) : Down(-60, 2, {Sand.main, Sand.light}));
    Dice dice(9);
    const auto stones = [&](double from, double to) {
        for (double angle = from; angle < to; angle += .155) {
            const double x = 102 * std::cos(angle), y = -28 + 30 * std::sin(angle), size = dice.Between(7, 11);
            canvas.Oval(x + 1, y + 3, size, size * .6).Fill(Bark.Fade(.3));
            canvas.Oval(x, y, size, size * .7)
                .Fill(Mix(int(angle * 10) % 2 ? Stone.main : dress.colours.awning, White, dice.Between(.3, .7)));
        }
    };
    stones(Pi, 2 * Pi);
    if (dress.look == 0) // driftwood
        for (const auto& [colour, width, aside] :
             {std::tuple(Rgb(0x8D7252), 17., 0.), {Rgb(0xD9C19C), 12., -1.}, {Rgb(0xF3E4C8), 3.5, -3.}})
            canvas.Move(-40 + aside, -24)
                .Curve(-48 + aside, -60, -30 + aside, -78, -46 + aside, -102)
                .Move(-39 + aside, -56)
                .Line(-18 + aside, -80)
                .Stroke(colour, width);
    else
        DrawEmoji(canvas, dress.look == 1 ? "⚓" : "🪸", -34, -74, 56, .15);
    if (dress.isRuin) {
        for (const auto& [x, y, size] : {std::tuple(-72., -30., .95), {18., -36., 1.08}, {70., -26., .9}})
            DrawWithered(canvas, x, y, size);
        DrawEmoji(canvas, "🐚", -22, -12, 28, .15);
        return stones(.3, Pi - .55);
    }
    const Colour leaf = Rgb(0x8CC0AE);
    for (const auto& [x, y, size] :
         {std::tuple(-74., -30., 1.), {6., -38., 1.25}, {66., -32., 1.05}, {-22., -16., .95}, {36., -14., 1.}}) {
        for (int i = 0; i < 7; ++i) {
            Inside one(canvas, x, y, size, -1.2 + i * .4);
            canvas.Move(0, 0)
                .Curve(-13, -14, -9, -30, 0, -36)
                .Curve(9, -30, 13, -14, 0, 0)
                .Fill(Mix(leaf, i % 2 ? White : Teal.dark, .16));
        }
        for (int i = 0; i < 7; ++i)
            canvas.Oval(x + (i - 3) * 5.5 * size, y - 26 * size - (i % 2) * 7, 4.5, 4.5)
                .Fill(i % 3 ? White : dress.colours.roof);
    }
    stones(0, Pi);
    DrawThings(canvas, dress, 3, -12, 58, 26);
}

void DrawFlagMast(Canvas& canvas, const Dress& dress)
{
    DrawPlot(canvas, 90, 10);
    for (const auto& [x, size] : {std::pair(-26., 17.), {24., 18.}, {0., 20.}})
        canvas.Oval(x, -6, size, size * .62).Fill(Down(-18, 6, {Stone.light, Stone.dark}));
    canvas.Rect({-5, -330, 10, 324}, 4).Fill(Down(-330, 0, {White, Rgb(0xDCCBAA)}));
    canvas.Move(-56, -214).Line(56, -214).Stroke(Rgb(0xE6D6BB), 7);
    canvas.Move(0, -322).Line(-54, -214).Line(-24, -12).Move(0, -322).Line(54, -214).Line(24, -12).Stroke(RopeShade,
                                                                                                          2.4);
    canvas.Oval(0, -334, 9, 9).Fill(ShipBrass);
    if (dress.isRuin) {
        canvas.Move(4, -320).Curve(22, -250, 10, -150, 34, -100).Stroke(RopeShade, 3);
        return;
    }
    const auto flag = [&]() -> Canvas& { // as big as a bed sheet
        canvas.Move(5, -322).Curve(40, -340, 74, -300, 134, -318).Line(136, -236).Curve(78, -218, 42, -258, 5, -240);
        return canvas.Close();
    };
    flag().Fill(Down(-330, -230, {Mix(dress.colours.roof, White, .2), dress.colours.roof}));
    {
        const Inside cloth(canvas, flag);
        for (const double y : {-332., -296., -260.})
            if (dress.look == 1)
                canvas.Rect({0, y, 140, 18}).Fill(White);
        if (dress.look == 0)
            canvas.Rect({0, -290, 140, 22}).Rect({52, -345, 22, 130}).Fill(White);
        if (dress.look == 2)
            canvas.Lines({{0, -345}, {70, -280}, {0, -215}}).Close().Fill(White);
        canvas.Rect({20, -306, 96, 54}, 6).Fill(White);
        Write(canvas, "STILL", 68, -290, 22, Ink, Align::Middle);
        Write(canvas, "OPEN", 68, -267, 22, Ink, Align::Middle);
        canvas.Rect({28, -345, 16, 130}).Rect({96, -345, 14, 130}).Fill(Night.Fade(.08));
    }
    for (int i = 0; i < 4; ++i) { // on the left rope
        const double x = -50 + i * 6, y = -190 + i * 40;
        canvas.Lines({{x, y}, {x + 3, y + 22}, {x + 26, y + 12}}).Fill(i % 2 ? Honey.main : dress.colours.awning);
    }
}

// ---- The beach

// Its origin is the middle, as that of all that people walk over. One looks down on it from the side: it leans to the
// right as it goes back, and shows the edge in front.
void DrawBoardwalk(Canvas& canvas, const Dress& dress)
{
    constexpr double Back = -34, Front = 26, Lean = 34, Half = 190, Pitch = 27;
    constexpr int Planks = 14;
    const auto across = [&](double x, double width, double lower = 0) -> Canvas& { // one plank's outline
        return canvas
            .Lines({{x + Lean / 2, Back + lower},
                    {x + Lean / 2 + width, Back + lower},
                    {x - Lean / 2 + width, Front + lower},
                    {x - Lean / 2, Front + lower}})
            .Close();
    };
    across(-Half + 4, 2 * Half, 11).Fill(GroundShade.Fade(.35));
    if (!dress.isRuin)
        across(-Half, 2 * Half - 2).Fill(Rgb(0x9A6638));
    else // the beams that bore it
        for (const double y : {Back + 10, Front - 10}) {
            const double x = -Lean * (y + 4) / (Front - Back);
            canvas.Move(x - Half + 4, y + 4).Line(x + Half - 4, y + 4).Stroke(Bark, 10);
            canvas.Move(x - Half + 4, y + 1).Line(x + Half - 4, y + 1).Stroke(Wood.dark, 7);
        }
    for (int i = 0; i < Planks; ++i) {
        if (dress.isRuin && (i == 3 || i == 8 || i == 9))
            continue;
        Inside plank(canvas, -Half + (i + .5) * Pitch, 0, 1,
                     dress.isRuin ? (i * 2 % 3 - 1) * .07 + (i == 7 ? .3 : 0) : 0);
        const double x = -Pitch / 2;
        const Colour wood = dress.isRuin ? i % 3 ? Wood.light : Wood.main : i % 3 ? Rgb(0xF0CB98) : Rgb(0xE4B87E);
        canvas.Rect({x - Lean / 2, Front - 2, Pitch - 2, 10}, 2).Fill(Rgb(0x9A6638));
        if (dress.isRuin)
            across(x, Pitch - 2).Stroke(Bark, 3);
        across(x, Pitch - 2).Fill(Down(Back, Front, {Mix(wood, White, .25), wood, Shaded(wood, .12)}));
        for (const double y : {Back + 9, Front - 8})
            canvas.Oval(x + Pitch / 2 - 1 - Lean * (y + 4) / (Front - Back), y, 2.2, 1.6).Fill(Bark.Fade(.7));
        if (!dress.isRuin && i == 4) // the carpenter's chalk mark
            canvas.Move(-6, -2).Line(-1, 6).Line(8, -12).Stroke(White, 3);
    }
    if (dress.isRuin) { // the beach has begun to take it back
        for (const auto& [x, y, width] : {std::tuple(-140., 30., 130.), {104., 30., 170.}}) {
            for (const auto& [lower, crest, foot] :
                 {std::tuple(4., Rgb(0xC08A3C), Rgb(0xA87430)), {0., Rgb(0xFFFBE6), Rgb(0xF4D088)}}) {
                canvas.Move(x - width / 2, y + lower)
                    .Curve(x - width * .3, y - 4, x - width * .22, y - 23, x - width * .04, y - 22);
                canvas.Curve(x + width * .14, y - 21, x + width * .2, y - 3, x + width / 2, y + lower);
                canvas.Curve(x + width * .2, y + lower + 5, x - width * .2, y + lower + 5, x - width / 2, y + lower);
                canvas.Fill(Down(y - 22, y + 5, {crest, foot}));
            }
        }
        return;
    }
    constexpr double Gap = Half / 2 - 2.5; // between the posts at the back
    for (int i = 0; i < 5; ++i) {
        const double x = Lean / 2 - Half + 4 + i * Gap, top = Back - 20;
        canvas.Rect({x - 5, top, 10, 24}, 4).Fill(Down(top, Back, {White, dress.colours.roof}));
        if (dress.look == 2)
            canvas.Oval(x, top, 7, 7).Fill(Glow(x - 2, top - 2, 9, {White, Honey.main}));
        if (i < 4 && dress.look == 1)
            canvas.Rect({x, top + 6, Gap, 5}, 2).Fill(White);
        else if (i < 4)
            canvas.Move(x, top + 6).Curve(x + 30, top + 17, x + Gap - 30, top + 17, x + Gap, top + 6).Stroke(Rope, 4);
    }
}

void DrawBeachHut(Canvas& canvas, double width, Colour left, Colour right, Colour roof, const Dress& dress,
                  const char* number = nullptr)
{
    const bool isRuin = dress.isRuin;
    const double half = width / 2, wall = 88;
    for (const double x : {-half + 8, half - 8})
        canvas.Rect({x - 4, -12, 8, 14}).Fill(Wood.dark);
    const auto front = [&]() -> Canvas& {
        return canvas.Lines({{-half, -10}, {-half, -wall}, {0, -wall - half * .9}, {half, -wall}, {half, -10}}).Close();
    };
    front().Fill(White);
    {
        const Inside painted(canvas, front);
        for (int i = 0; dress.look == 0 && i < 8; i += 2)
            canvas.Rect({-half + i * width / 8, -wall - half, width / 8, wall + half}).Fill(i < 4 ? left : right);
        for (double y = -10; dress.look > 0 && y > -wall - half; y -= 13) // boards; one look has them all painted
            for (const double side : {-1., 1.})
                canvas.Rect({side < 0 ? -half : 0, y - 13, half, dress.look == 1 ? 7. : 11.5})
                    .Fill(side < 0 ? left : right);
        canvas.Rect({-half, -wall - half, width, wall + half})
            .Fill(Down(-wall - half, 0, {White.Fade(.18), Bark.Fade(.12)}));
    }
    const double door = width * .44;
    canvas.Rect({-door / 2 - 4, -68, door + 8, 58}, 4).Fill(White);
    canvas.Rect({-door / 2, -64, door, 54}, 3)
        .Fill(isRuin ? Paint(Gloom) : Down(-64, -10, {Mix(right, White, .25), right}));
    if (!isRuin)
        canvas.Rect({-1, -64, 2.4, 54}).Fill(Shaded(right));
    for (const auto& [colour, size, lower] :
         {std::tuple(Shaded(roof), 12., 4.), {roof, 11., 0.}, {Mix(roof, White, .45), 3.5, -3.}})
        canvas
            .Lines({{-half - 9, -wall + 9 + lower}, {0, -wall - half * .9 - 5 + lower}, {half + 9, -wall + 9 + lower}})
            .Stroke(colour, size);
    canvas.Oval(0, -wall - 6, 11, 11).Fill(White);
    if (number)
        Write(canvas, number, 0, -wall - 6, 14, Ink, Align::Middle);
    else
        canvas.Star(0, -wall - 6, 7, 5, .5).Fill(roof);
    canvas.Rect({-half - 4, -13, width + 8, 8}, 3).Fill(Down(-13, -5, {Wood.light, Wood.dark}));
    canvas.Rect({-door / 2 - 2, -6, door + 4, 9}, 2).Fill(Wood.main);
}

void DrawBeachHuts(Canvas& canvas, const Dress& dress)
{
    const Colour paints[] = {dress.colours.roof, dress.colours.awning, Honey.main, Rgb(0x7DBB5C)};
    canvas.Oval(4, 2, 186, 18).Fill(Bark.Fade(.22));
    for (int i = 0; i < 4; ++i) {
        Inside hut(canvas, -129 + i * 86, 0, 1, dress.isRuin ? (i % 3 - 1) * .05 : 0);
        DrawBeachHut(canvas, 72, paints[i], paints[i], paints[(i + 1) % 4], dress);
    }
    if (dress.isRuin)
        return DrawRoofHole(canvas, -132, -104, .9);
    for (const double x : {-172., 166.})
        canvas.Move(x, -76).Line(x, -145).Stroke(Wood.dark, 3.4);
    canvas.Move(-172, -142).Line(166, -140).Stroke(RopeShade, 2.4);
    for (int i = 0; i < 12; ++i)
        canvas.Lines({{-168. + i * 28, -142. + i % 3 * 2}, {-148. + i * 28, -142. + i % 3 * 2}, {-158. + i * 28, -126}})
            .Close()
            .Fill(paints[(i + 2) % 4]);
}

// Number 41. Two people could never agree on its colour.
void DrawHalfwayHut(Canvas& canvas, const Dress& dress)
{
    canvas.Oval(4, 2, 66, 13).Fill(Bark.Fade(.22));
    DrawBeachHut(canvas, 104, dress.isRuin ? Rgb(0x8FA98B) : Rgb(0x6DB35A),
                 dress.isRuin ? Rgb(0x8CA3B5) : Rgb(0x4F93CC), dress.colours.roof, dress, "41");
}

void DrawDeckChair(Canvas& canvas, double x, Colour colour)
{
    Inside chair(canvas, x, 0);
    canvas.Move(-30, 0).Line(30, -62).Move(26, 0).Line(-20, -40).Stroke(Wood.main, 6);
    canvas.Move(-26, -12)
        .Curve(-8, -18, 8, -26, 30, -64)
        .Line(38, -58)
        .Curve(18, -16, -4, -4, -22, -2)
        .Close()
        .Fill(colour);
    for (const double share : {.25, .6})
        canvas.Move(-24 + share * 8, -8)
            .Curve(-4, -14 + share * 6, 14, -24 + share * 6, 32 + share * 4, -62 + share * 4)
            .Stroke(White, 4);
}

// The wind has had its way with them: one chair is flat, the other has lost its cloth, the sunshade shows its ribs.
void DrawWreckedChairs(Canvas& canvas, const Dress& dress)
{
    {
        Inside shade(canvas, 24, 0, 1, -.4);
        canvas.Rect({-3, -118, 6, 118}, 3).Fill(Wood.dark);
        constexpr double Left[] = {1, .55, 0, .9, .3, 1}; // of each panel
        for (int i = 0; i < 6; ++i) {
            const double x = -66 + i * 22., down = Left[i];
            canvas.Move(0, -138).Curve(x * .6 * down, -134, x * .9 * down, -116, x * down, -138 + 40 * down);
            canvas.Line((x + 8) * down, -138 + 52 * down).Line((x + 15) * down, -138 + 37 * down);
            canvas.Line((x + 22) * down, -138 + 44 * down)
                .Curve((x + 22) * .9 * down, -116, (x + 22) * .6, -134, 0, -138);
            canvas.Close().Fill(Lit(-138, -90, i % 2 ? Paper : dress.colours.roof));
        }
        for (int i = 0; i <= 6; ++i)
            canvas.Move(0, -138).Curve((-66 + i * 22) * .6, -134, (-66 + i * 22) * .9, -116, -66 + i * 22, -96);
        canvas.Stroke(Wood.dark, 3);
    }
    canvas.Move(14, 0).Line(72, -62).Move(72, 0).Line(26, -42).Stroke(Wood.main, 6); // its rag hangs from the top
    canvas.Lines({{62, -60}, {78, -66}, {76, -44}, {82, -28}, {72, -34}, {66, -20}, {62, -38}}).Close();
    canvas.Fill(Lit(-64, -20, dress.colours.roof));
    canvas.Move(-84, -4).Line(-16, -12).Move(-82, -14).Line(-14, -2).Stroke(Wood.main, 6);
    canvas.Lines({{-74, -12}, {-34, -14}, {-26, -6}, {-40, 0}, {-52, -4}, {-68, 2}}).Close();
    canvas.Fill(Lit(-14, 2, dress.colours.awning));
}

void DrawDeckChairs(Canvas& canvas, const Dress& dress)
{
    canvas.Oval(2, 0, 96, 14).Fill(Bark.Fade(.2));
    if (dress.isRuin)
        return DrawWreckedChairs(canvas, dress);
    canvas.Move(0, 2).Line(-6, -128).Stroke(Wood.light, 6);
    for (int i = 0; i < 6; ++i) {
        const double x = -84 + i * 26;
        canvas.Move(-6, -152).Curve(x * .5, -150, x * .92, -128, x, -104).Curve(x + 6, -96, x + 20, -96, x + 26, -104);
        canvas.Curve((x + 26) * .92, -128, (x + 26) * .5, -150, -6, -152)
            .Fill(Lit(-152, -100,
                      dress.look == 1 ? Mix(Honey.main, Rgb(0xE9CB96), i % 2 ? .9 : .6)
                      : i % 2         ? Rgb(0xFFFCF4)
                                      : dress.colours.roof));
        if (dress.look == 1) // of straw
            canvas
                .Lines({{x, -104},
                        {x + 5, -88},
                        {x + 9, -102},
                        {x + 14, -86},
                        {x + 18, -102},
                        {x + 23, -89},
                        {x + 26, -104}})
                .Close()
                .Fill(Rgb(0xE0B866));
        if (dress.look == 2)
            canvas.Lines({{x + 2, -100}, {x + 13, -84}, {x + 24, -100}}).Close().Fill(dress.colours.awning);
    }
    canvas.Oval(-6, -155, 6, 6).Fill(Honey.main);
    DrawDeckChair(canvas, -46, dress.colours.awning);
    DrawDeckChair(canvas, 42, dress.colours.roof);
    DrawThings(canvas, dress, 1, -14, 0, 34);
}

void DrawPuppetBooth(Canvas& canvas, const Dress& dress)
{
    DrawPlot(canvas, 110, 12);
    const Box booth{-52, -148, 104, 148};
    DrawStripes(canvas, booth, dress.colours.awning, 8);
    canvas.Rect(booth).Fill(Down(-148, 0, {White.Fade(.15), Bark.Fade(.16)}));
    const Box stage{-40, -128, 80, 56};
    canvas.Rect(stage.Inset(-5), 5).Fill(Down(-133, -67, {Honey.light, Honey.dark}));
    canvas.Rect(stage, 3).Fill(dress.isRuin ? Paint(Gloom) : Down(-128, -72, {Rgb(0x36557A), Rgb(0x7FBBD3)}));
    if (!dress.isRuin) {
        Inside view(canvas);
        canvas.Rect(stage).Clip();
        DrawThings(canvas, dress, 2, -90, 34, 38);
        for (const double side : {-1., 1.})
            canvas.Move(side * 42, -130)
                .Line(side * 18, -130)
                .Curve(side * 22, -106, side * 34, -92, side * 42, -88)
                .Close()
                .Fill(Berry.main);
    }
    canvas.Rect({-58, -72, 116, 9}, 4).Fill(Honey.main);
    for (int i = 0; i < 7; ++i)
        canvas.Arc(-48 + i * 16, -146, 9, 0, Pi).Close().Fill(i % 2 ? White : dress.colours.roof);
    DrawCapByLook(canvas, dress, 60, -146, 50);
    canvas.Move(0, -192).Line(0, -220).Stroke(Bark, 4);
    if (!dress.isRuin)
        canvas.Lines({{1, -220}, {28, -211}, {1, -202}}).Close().Fill(Honey.main);
}

void DrawStarfish(Canvas& canvas, double x, double y, double size)
{
    canvas.Star(x, y + 2, size, 5, .45).Fill(Bark.Fade(.35));
    canvas.Star(x, y, size, 5, .45).FillAndStroke(Rgb(0xF59A5C), Rgb(0xD96F3C), 2);
}

// The sea fills it twice a day, and always leaves somebody behind.
void DrawTidePool(Canvas& canvas, const Dress& dress)
{
    constexpr double Middle = -48, Half = 148, Deep = 46;
    const auto wall = [&] { // of flat stones; from some ruins they have rolled away
        {
            Inside foot(canvas, 0, Middle + 8);
            canvas.Scale(1, Deep / Half);
            canvas.Arc(0, 0, Half, 0, 2 * Pi).Stroke(Shaded(Stone.dark, .12), 32);
        }
        Inside top(canvas, 0, Middle);
        canvas.Scale(1, Deep / Half);
        constexpr double End = .1; // a stone's round end
        Dice dice(12);
        int i = 0;
        for (double angle = 0; angle < 2 * Pi - .2; ++i) {
            const double next = std::min(angle + dice.Between(.27, .42), 2 * Pi);
            const Colour stone = Mix(Stone.light, i % 5 ? White : dress.colours.awning, dice.Between(.15, .6));
            if (!dress.isRuin || i % 5 != 3)
                canvas.Arc(0, 0, Half, angle + End, std::max(next - End - .02, angle + End + .01)).Stroke(stone, 29);
            angle = next;
        }
    };
    const auto basin = [&]() -> Canvas& { return canvas.Oval(0, Middle + 5, Half, Deep - 2); };
    canvas.Oval(4, Middle + 10, Half + 24, Deep + 12).Fill(Bark.Fade(.2));
    if (dress.isRuin) {
        basin().Fill(Down(-96, 0, {Shaded(Sand.dark, .3), Sand.main}));
        canvas.Oval(-30, -40, 66, 15).Fill(Water.dark);
        canvas.Oval(-34, -38, 56, 11).Fill(Water.light);
        wall();
        for (const auto& [x, y, size] : {std::tuple(52., -66., 17.), {84., -40., 14.}, {-92., -58., 15.}})
            canvas.Oval(x, y, size, size * .7).Fill(Down(y - size, y + size, {Stone.light, Stone.dark}));
        canvas.Move(18, -26).Curve(50, -40, 76, -30, 112, -52).Move(62, -35).Line(72, -56); // driftwood
        canvas.StrokeTwice(Rgb(0x6E5238), 13, Rgb(0xB99A72), 8);
        return;
    }
    basin().Fill(Down(-96, -4, {Water.dark, Water.main, Water.light, Mix(Water.light, Sand.light, .6)}));
    {
        const Inside water(canvas, [&] { basin(); });
        canvas.Oval(0, Middle - 12, Half, Deep).Stroke(Night.Fade(.14), 20);
        for (const auto& [x, y, width] : {std::tuple(-92., -62., 24.),
                                          {-24., -74., 30.},
                                          {52., -66., 26.},
                                          {104., -48., 20.},
                                          {-52., -34., 26.},
                                          {76., -28., 24.}})
            canvas.Move(x - width, y).Curve(x - width * .4, y - 7, x + width * .3, y + 5, x + width, y - 2);
        canvas.Stroke(White.Fade(.6), 3.2);
        DrawThings(canvas, dress, 3, -54, 82, 36);
    }
    wall();
    for (int step = 0; step < 3; ++step)
        canvas.Rect({-33. - step * 6, -26. + step * 12, 66. + step * 12, 15}, 4)
            .Fill(Down(-26 + step * 12, -11 + step * 12, {White, Mix(Stone.main, dress.colours.awning, .12)}));
    for (const double x : {-46., 46.})
        canvas.Move(x, 8).Curve(x, -40, x * .7, -44, x * .62, -30).Stroke(dress.colours.roof, 6);
    DrawStarfish(canvas, -122, -22, 14);
    DrawStarfish(canvas, 132, -66, 12);
    if (dress.look == 0) { // a lifebuoy
        canvas.Rect({-113, -118, 7, 42}, 3).Fill(White);
        DrawLifebuoy(canvas, -110, -100, 13, 9);
    }
    if (dress.look == 1) { // a springboard
        canvas.Rect({132, -74, 12, 40}, 3).Fill(ShipIron);
        canvas.Lines({{166, -78}, {72, -84}, {72, -76}, {166, -68}}).Close().Fill(Lit(-84, -68, dress.colours.awning));
    }
    if (dress.look == 2) // spouts now and then
        DrawEmoji(canvas, "🐳", -104, -90, 56, .15);
}

// Planked up to her middle; beyond it one still sees the ribs.
void DrawHalfBuiltBoat(Canvas& canvas, Colour paint, bool isRuin)
{
    const auto hull = [&]() -> Canvas& {
        canvas.Move(-100, -62).Curve(-50, -44, 50, -44, 108, -66).Curve(104, -40, 92, -20, 74, -14);
        return canvas.Curve(40, -6, -44, -6, -78, -14).Curve(-90, -24, -97, -40, -100, -62).Close();
    };
    for (const double x : {-52., 48.}) // trestles
        canvas.Move(x - 13, 2).Line(x, -14).Line(x + 13, 2).Stroke(Wood.dark, 6);
    {
        const Inside boat(canvas, hull);
        canvas.Cover(Rgb(0x6E4A33));
        for (int i = 0; i < 9; ++i) {
            const double x = -84 + i * 21., lean = (x - 4) * .16;
            canvas.Move(x, -8).Curve(x + lean * .3, -26, x + lean, -44, x + lean * 1.3, -66);
            canvas.Stroke(i % 2 ? Wood.light : Wood.main, 6);
        }
        constexpr double Ends[] = {18, 34, 4, 46}; // of the planks, from the top
        for (int i = 3; i >= (isRuin ? 2 : 0); --i) {
            const double y = -62 + i * 13.;
            canvas
                .Lines(
                    {{-110, y - 3}, {-40, y + 9}, {Ends[i], y + 11}, {Ends[i], y + 24}, {-40, y + 22}, {-110, y + 10}})
                .Close()
                .FillAndStroke(Lit(y, y + 24, i ? Mix(Rgb(0xF0CB98), Wood.main, i * .2) : paint), Rgb(0x9A6638), 2);
        }
    }
    canvas.Move(-100, -62).Curve(-50, -44, 50, -44, 108, -66).Stroke(Wood.light, 7);
    canvas.Move(-100, -66).Curve(-97, -40, -90, -24, -78, -14).Curve(-44, -6, 40, -6, 74, -14);
    canvas.Curve(92, -20, 104, -40, 110, -72).Stroke(Wood.dark, 8);
}

void DrawBoatYard(Canvas& canvas, const Dress& dress)
{
    DrawPlot(canvas, 290);
    canvas.Lines({{-96, -14}, {96, -14}, {124, 62}, {-124, 62}})
        .Close()
        .Fill(Down(-14, 62, {Rgb(0xD9B98C), Rgb(0xB38A5C)})); // the slipway
    for (int i = 0; i < 5; ++i)
        canvas.Rect({-100. - i * 5, -6. + i * 15, 200. + i * 10, 7}, 3).Fill(i % 2 ? Wood.main : Wood.light);
    for (const double side : {-1., 1.}) {
        canvas.Move(side * 34, -14).Line(side * 46, 62).Stroke(ShipIron, 7);
        canvas.Move(side * 33, -14).Line(side * 45, 62).Stroke(Stone.light, 2.6);
    }
    canvas.Rect({-128, -140, 256, 126}, 4)
        .Fill(Down(-140, -14, {Shaded(dress.colours.wall, .55), Shaded(dress.colours.wall, .3)}));
    for (double x = -114; x < 126; x += 19)
        canvas.Move(x, -138).Line(x, -16).Stroke(Bark.Fade(.35), 2.4);
    DrawThings(canvas, dress, 3, -104, 58, 34);
    {
        Inside boat(canvas, 0, -10, 1.06, dress.isRuin ? .08 : 0);
        DrawHalfBuiltBoat(canvas, dress.colours.awning, dress.isRuin);
    }
    for (const double x : {-126., 126.})
        DrawPost(canvas, x, 142, 14);
    DrawRoofByLook(canvas, dress, 266, -138, 84, 52);
    if (dress.isRuin)
        return DrawRoofHole(canvas, 50, -176, 1.6);
    canvas.Rect({-70, -166, 140, 30}, 8).Fill(Shaded(dress.colours.roof));
    canvas.Rect({-64, -161, 128, 20}, 5).Fill(Paper);
    Write(canvas, "BOATS", 0, -151, 18, Ink, Align::Middle);
}

// ---- The lighthouse rock

void DrawFogHorn(Canvas& canvas, const Dress& dress)
{
    DrawPlot(canvas, 160);
    canvas.Rect({-76, -78, 120, 80}, 5).Fill(Down(-78, 0, {White, Mix(dress.colours.wall, Edge, .3)}));
    for (double y = -66; y < -20; y += 12)
        canvas.Move(-74, y).Line(42, y).Stroke(Shaded(dress.colours.wall, .2), 2);
    canvas.Rect({-78, -15, 124, 17}, 4).Fill(Down(-15, 2, {Stone.light, Stone.dark}));
    for (int i = 0; i < 5; ++i)
        canvas.Rect({-74. + i * 24, -12, 20, 11}, 3).Fill(Mix(Stone.light, White, i % 3 * .3));
    {
        Inside left(canvas, -42);
        DrawDoor(canvas, 0, 30, 52, dress.colours.awning);
    }
    DrawWindow(canvas, 10, -60, 28, 28, !dress.isRuin, true);
    canvas.Rect({50, -56, 27, 58}, 11).Fill(Down(-56, 2, {Mix(dress.colours.awning, White, .4), dress.colours.awning}));
    canvas.Rect({49, -42, 29, 4}).Rect({49, -14, 29, 4}).Fill(ShipIron); // the tank with its air, and a gauge
    canvas.Oval(63, -28, 8, 8).FillAndStroke(White, ShipIron, 3);
    canvas.Move(63, -56).Curve(63, -78, 20, -74, 4, -98).Stroke(ShipIron, 6);
    canvas.Rect({-86, -87, 140, 14}, 5).Fill(Lit(-87, -73, dress.colours.roof));
    for (int i = 0; i < 4; ++i)
        canvas.Rect({-82. + i * 14, -106, 4, 20}).Fill(White);
    canvas.Rect({-84, -108, 50, 5}, 2).Fill(White);
    canvas.Rect({-40, -112, 44, 28}, 6).Fill(Down(-112, -84, {Mix(ShipIron, White, .25), ShipIron}));
    canvas.Rect({-32, -124, 28, 14}, 4).Fill(Mix(ShipIron, White, .2));
    const Colour metal = dress.isRuin ? Rgb(0x9AA38A) : ShipBrass;
    if (dress.look == 1) { // a small one beside the great one
        Inside second(canvas, -34, -112, 1, -1.1);
        canvas.Move(0, -6)
            .Curve(24, -8, 34, -12, 52, -26)
            .Line(52, 22)
            .Curve(34, 8, 24, 6, 0, 6)
            .Close()
            .Fill(Mix(metal, White, .3));
        canvas.Oval(52, -2, 8, 24).Fill(Shaded(metal, .5));
    }
    if (dress.look == 2) { // a bell for calm days
        canvas.Rect({-78, -116, 6, 34}).Rect({-78, -118, 30, 6}, 3).Fill(ShipIron);
        canvas.Move(-70, -94)
            .Curve(-66, -102, -66, -112, -58, -112)
            .Curve(-50, -112, -50, -102, -46, -94)
            .Close()
            .Fill(Lit(-112, -94, metal));
    }
    Inside horn(canvas, -30, -106, 1, -.12); // points out to sea
    canvas.Move(0, -10).Curve(50, -14, 78, -22, 116, -58).Line(116, 46).Curve(78, 12, 50, 8, 0, 8).Close();
    canvas.Fill(Down(-58, 46, {Mix(metal, White, .55), metal, Shaded(metal, .4)}));
    canvas.Oval(116, -6, 17, 53).Fill(Mix(metal, White, .25));
    canvas.Oval(118, -6, 12, 43).Fill(Glow(124, -2, 44, {Shaded(metal, .75), Shaded(metal, .45)}));
    canvas.Move(8, -6).Curve(50, -9, 74, -16, 104, -40).Stroke(White.Fade(.55), 5);
    canvas.Rect({18, -15, 8, 27}, 3).Rect({52, -22, 8, 36}, 3).Fill(Shaded(metal, .3));
}

void DrawStoneRings(Canvas& canvas, double half, double top)
{
    Dice dice(3);
    for (double y = top, row = 0; y < -6; y += 15, ++row)
        for (double x = -half + 4 - 11 * std::fmod(row, 2); x < half - 6; x += 25) {
            const double left = std::max(x, -half + 3), right = std::min(x + 22, half - 3);
            canvas.Rect({left, y, right - left, 12}, 4).Fill(Mix(Stone.light, White, dice.Between(0, .6)).Fade(.9));
        }
}

void DrawOilStore(Canvas& canvas, const Dress& dress)
{
    DrawPlot(canvas, 150);
    canvas.Rect({-64, -98, 128, 100}, 8).Fill(Down(-98, 0, {Stone.light, Stone.dark}));
    DrawStoneRings(canvas, 64, -94);
    canvas.Rect({36, -98, 28, 100}, 8).Fill(Night.Fade(.1));
    canvas.Rect({-66, -10, 132, 12}, 5).Fill(Down(-10, 2, {Stone.light, Shaded(Stone.dark, .2)}));
    DrawDoor(canvas, 0, 40, 62, dress.colours.awning);
    DrawCapByLook(canvas, dress, 80, -92, 72);
    canvas.Rect({36, -74, 16, 23}, 5).Fill(dress.isRuin ? Paint(Stone.main) : Down(-74, -51, {White, Honey.main}));
    canvas.Rect({34, -78, 20, 6}, 3)
        .Rect({35, -53, 18, 5}, 2)
        .Rect({42, -86, 4, 10})
        .Fill(ShipIron); // a lamp, of course
    if (dress.isRuin)
        return DrawRoofHole(canvas, -20, -118, 1.1);
    for (const auto& [x, y] : {std::pair(-84., -2.), {-58., 4.}, {76., 3.}}) {
        canvas.Rect({x - 15, y - 42, 30, 42}, 8)
            .Fill(Down(y - 42, y, {Mix(dress.colours.awning, White, .2), Shaded(dress.colours.awning, .2)}));
        canvas.Rect({x - 16, y - 34, 32, 4}).Rect({x - 16, y - 13, 32, 4}).Fill(ShipIron);
        canvas.Oval(x, y - 41, 14, 5).Fill(Mix(dress.colours.awning, White, .4));
    }
}

void DrawBayLighthouse(Canvas& canvas, const Dress& dress)
{
    constexpr double Gallery = -330;
    DrawPlot(canvas, 190, 24);
    canvas.Rect({-96, -26, 192, 28}, 8).Fill(Down(-26, 2, {Stone.light, Stone.dark}));
    DrawStoneRings(canvas, 96, -23);
    {
        Inside tower(canvas);
        canvas.Lines({{-72, -22}, {-42, Gallery}, {42, Gallery}, {72, -22}}).Close().Clip();
        canvas.Cover(Down(Gallery, 0, {White, Rgb(0xF6ECDC)}));
        for (const double y : {-306., -186., -76.})
            if (dress.look == 0)
                canvas.Rect({-90, y, 180, 60}).Fill(Lit(y, y + 60, dress.colours.roof));
        for (int i = 0; dress.look == 1 && i < 6; ++i) { // one band winds up the tower
            const double y = -370 + i * 84.;
            canvas.Lines({{-90, y + 66}, {90, y}, {90, y + 38}, {-90, y + 104}})
                .Close()
                .Fill(Lit(y, y + 104, dress.colours.roof));
        }
        for (int i = 0; dress.look == 2 && i < 6; ++i) // squares
            canvas.Rect({i % 2 ? -90. : 0., -336 + i * 56., 90, 56})
                .Fill(Lit(-336 + i * 56, -280 + i * 56, dress.colours.roof));
        canvas.Rect({18, Gallery, 80, -Gallery}).Fill(Night.Fade(.1));
        canvas.Rect({-66, Gallery, 22, -Gallery}).Fill(White.Fade(.22));
    }
    for (const double y : {-270., -156.})
        DrawWindow(canvas, 0, y, 19, 27, !dress.isRuin, true);
    {
        Inside door(canvas, 0, -20);
        DrawDoor(canvas, 0, 36, 58, dress.colours.awning);
    }
    canvas.Rect({-60, Gallery - 8, 120, 13}, 5).Fill(Shaded(dress.colours.roof));
    if (!dress.isRuin)
        canvas.Oval(0, Gallery - 42, 98, 98)
            .Fill(Glow(0, Gallery - 42, 98, {Honey.light.Fade(.85), Honey.light.Fade(0)}));
    canvas.Rect({-31, Gallery - 66, 62, 62}, 5)
        .Fill(dress.isRuin ? Paint(ShipIron) : Down(Gallery - 66, Gallery - 4, {White, Honey.light, Honey.main}));
    for (const double x : {-31., -11., 9., 27.})
        canvas.Rect({x, Gallery - 66, 4, 62}).Fill(ShipIron);
    for (int i = 0; i <= 8; ++i)
        canvas.Rect({-58. + i * 14, Gallery - 32, 4, 26}).Fill(White);
    canvas.Rect({-60, Gallery - 35, 120, 6}, 3).Fill(White);
    canvas.Move(-44, Gallery - 62)
        .Curve(-36, Gallery - 106, 36, Gallery - 106, 44, Gallery - 62)
        .Close()
        .Fill(Lit(Gallery - 98, Gallery - 62, dress.colours.roof));
    canvas.Move(0, Gallery - 96).Line(0, Gallery - 122).Stroke(ShipIron, 5);
    canvas.Oval(0, Gallery - 122, 8, 8).Fill(ShipBrass);
}

using enum LandmarkDrawing::Decay;
constexpr LandmarkDrawing Drawings[] = {
    {"halt", 190, 186, 28, Leaning, DrawHalt, BuildingScale},
    {"engine shed", 172, 306, 28, Boarded, DrawEngineShed, BuildingScale},
    {"water tower", 122, 282, 28, Leaning, DrawWaterTower, BuildingScale},
    {"picnic table", 154, 104, 24, Leaning, DrawPicnicTable},
    {"swap shed", 168, 174, 26, Boarded, DrawSwapShed, BuildingScale},
    {"tide board", 86, 154, 18, Leaning, DrawTideBoard},
    {"sea garden", 120, 116, 14, Leaning, DrawSeaGarden},
    {"flag mast", 142, 350, 16, Own, DrawFlagMast},
    {"boardwalk", 220, 64, 42, Own, DrawBoardwalk},
    {"beach huts", 190, 152, 22, Own, DrawBeachHuts, BuildingScale},
    {"halfway hut", 76, 150, 18, Leaning, DrawHalfwayHut, BuildingScale},
    {"deck chairs", 100, 164, 18, Own, DrawDeckChairs},
    {"puppet booth", 82, 228, 20, Leaning, DrawPuppetBooth},
    {"tide pool", 178, 122, 26, Own, DrawTidePool},
    {"boat yard", 190, 230, 70, Boarded, DrawBoatYard, BuildingScale},
    {"fog horn", 120, 180, 24, Boarded, DrawFogHorn, BuildingScale},
    {"oil store", 112, 180, 26, Boarded, DrawOilStore, BuildingScale},
    {"bay lighthouse", 132, 476, 28, Boarded, DrawBayLighthouse, BuildingScale},
};

} // namespace

void DrawEngineBay(Canvas& canvas)
{
    BayOutline(canvas).Fill(Down(-110, 0, {Rgb(0x3B3036), Rgb(0x6B4A3A)}));
    for (const int side : {-1, 1}) { // rails that lead out
        canvas.Move(side * 15, -10).Line(side * 22, 16).Stroke(ShipIron, 6);
        canvas.Move(side * 14, -10).Line(side * 21, 16).Stroke(Stone.light, 2.5);
    }
}

std::span<const LandmarkDrawing> SeasidePlaces()
{
    return Drawings;
}

} // namespace fernhill::art
