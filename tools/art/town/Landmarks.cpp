#include "art/town/Landmarks.h"

#include "art/Dice.h"
#include "art/Emoji.h"
#include "art/Kinds.h"
#include "art/town/Scenery.h"
#include "art/town/Snow.h"

namespace fernhill::art {

namespace {

constexpr Colour Water = Rgb(0x74C6D6), Foam = Rgb(0xD9F3F7);

void DrawMillTower(Canvas& canvas, const Dress& dress)
{
    const Colour wall = dress.colours.wall;
    DrawPlot(canvas, 150);
    canvas.Lines({{-66, 0}, {-44, -210}, {44, -210}, {66, 0}}).Fill(Down(-230, 0, {wall, Mix(wall, Wood.main, .3)}));
    canvas.Lines({{-58, -78}, {-56, -94}, {56, -94}, {58, -78}}).Fill(dress.colours.awning);
    DrawWindow(canvas, 0, -150, 25, 34, true, true);
    DrawDoor(canvas, 0, 38, 60, Rgb(0x8C5A3C));
    canvas.Move(-54, -204).Curve(-50, -276, 50, -276, 54, -204).Close().Fill(Lit(-262, -204, dress.colours.roof));
}

// Four sails around 0, 0.
void DrawSails(Canvas& canvas, const Dress& dress)
{
    for (int i = 0; i < 4; ++i) {
        Inside sail(canvas, 0, 0, 1, i * Pi / 2);
        if (!dress.isRuin || i == 2)
            canvas.Rect({6, -128, 34, 104}, 5).Fill(Rgb(0xFFFBF0).Fade(.95));
        for (int lath = 0; lath < 5; ++lath)
            canvas.Move(6, -128 + lath * 26).Line(40, -128 + lath * 26).Stroke(Wood.main, 3.5);
        canvas.Move(0, 0).Line(4, -132).Stroke(Wood.dark, 8);
    }
    canvas.Oval(0, 0, 12, 12).Fill(Bark);
}

void DrawWindmill(Canvas& canvas, const Dress& dress)
{
    DrawMillTower(canvas, dress);
    Inside hub(canvas, 0, -222, 1, .35);
    DrawSails(canvas, dress);
}

void DrawLighthouse(Canvas& canvas, const Dress& dress)
{
    DrawPlot(canvas, 130);
    {
        Inside tower(canvas);
        canvas.Lines({{-52, 0}, {-32, -236}, {32, -236}, {52, 0}}).Clip();
        canvas.Cover(Down(-240, 0, {White, Rgb(0xF2E6D4)}));
        for (const double y : {-196., -102.})
            canvas.Rect({-60, y, 120, 48}).Fill(Lit(y, y + 48, dress.colours.roof));
        canvas.Rect({12, -240, 60, 240}).Fill(Night.Fade(.1));
    }
    DrawDoor(canvas, 0, 34, 50, Rgb(0x24768B));
    canvas.Oval(0, -262, 92, 92).Fill(Glow(0, -262, 92, {Honey.light.Fade(.8), Honey.light.Fade(0)}));
    canvas.Rect({-24, -284, 48, 46}, 6).Fill(Honey.light);
    canvas.Rect({-2, -284, 4, 46}).Fill(White);
    canvas.Rect({-44, -243, 88, 14}, 6).Fill(Bark);
    canvas.Lines({{-32, -282}, {0, -322}, {32, -282}}).Fill(dress.colours.roof);
}

void DrawGreenhouse(Canvas& canvas, const Dress& dress)
{
    const auto glass = [&]() -> Canvas& {
        return canvas.Lines({{-110, 0}, {-110, -92}, {0, -168}, {110, -92}, {110, 0}}).Close();
    };
    DrawPlot(canvas, 230);
    glass().Fill(Down(-168, 0, {Rgb(0xE9FAF7), Rgb(0xB9E3DC)}));
    DrawThings(canvas, dress, 5, -42, 42, 52);
    glass().FillAndStroke(White.Fade(.25), White, 7);
    for (const double x : {-66., -22., 22., 66.})
        canvas.Move(x, 0).Line(x, -166 + std::abs(x) * .69).Stroke(White, 4);
    canvas.Move(-110, -92).Line(110, -92).Stroke(White, 4);
    canvas.Lines({{-118, -88}, {0, -170}, {118, -88}}).Stroke(dress.colours.roof, 11);
    canvas.Rect({-114, -20, 228, 22}, 5).Fill(Lit(-20, 2, dress.colours.roof));
}

void DrawRoundStage(Canvas& canvas, const Dress& dress)
{
    DrawPlot(canvas, 230);
    canvas.Oval(0, -12, 112, 26).Fill(Mix(dress.colours.roof, Bark, .2));
    canvas.Oval(0, -22, 108, 24).Fill(dress.colours.wall);
    for (const double x : {-92., -32., 32., 92.})
        canvas.Rect({x - 5, -126, 10, std::abs(x) < 60 ? 94. : 106.}, 4).Fill(Down(-126, -16, {White, Rgb(0xE0CDAC)}));
}

void DrawBandstand(Canvas& canvas, const Dress& dress)
{
    DrawRoundStage(canvas, dress);
    DrawThings(canvas, dress, 3, -48, 62, 52);
    canvas.Move(-122, -118).Curve(-60, -140, -20, -176, 0, -212).Curve(20, -176, 60, -140, 122, -118);
    canvas.Curve(60, -98, -60, -98, -122, -118).Fill(Lit(-212, -104, dress.colours.roof));
    canvas.Oval(0, -216, 9, 9).Fill(Honey.main);
}

void DrawCarousel(Canvas& canvas, const Dress& dress)
{
    DrawRoundStage(canvas, dress);
    DrawThings(canvas, dress, 3, -58, 63, 60);
    for (int i = 0; i < 7; ++i) {
        const double x = -119 + i * 34;
        canvas.Lines({{x, -134}, {0, -204}, {x + 34, -134}}).Fill(Lit(-204, -134, i % 2 ? Paper : dress.colours.roof));
    }
    DrawAwning(canvas, {-119, -136, 238, 28}, dress.colours.awning, 11);
    canvas.Move(0, -202).Line(0, -232).Stroke(Bark, 4);
    canvas.Lines({{2, -234}, {28, -225}, {2, -216}}).Fill(Honey.main);
}

void DrawBigWheel(Canvas& canvas, const Dress& dress)
{
    constexpr double Hub = -168, Radius = 112;
    const Colour cabins[] = {dress.colours.roof, Honey.main, dress.colours.awning, Paper};
    DrawPlot(canvas, 200);
    canvas.Oval(0, Hub, Radius, Radius).Stroke(White, 7);
    canvas.Oval(0, Hub, Radius * .55, Radius * .55).Stroke(dress.colours.awning, 5);
    for (int i = 0; i < 8; ++i)
        canvas.Move(0, Hub).Line(Radius * std::cos(i * Pi / 4), Hub + Radius * std::sin(i * Pi / 4)).Stroke(White, 4);
    canvas.Lines({{-66, 0}, {0, Hub}, {66, 0}}).Stroke(Mix(dress.colours.roof, Bark, .3), 11);
    for (int i = 0; i < 8; i += dress.isRuin ? 3 : 1) {
        Inside cabin(canvas, Radius * std::cos(i * Pi / 4), Hub + Radius * std::sin(i * Pi / 4));
        canvas.Rect({-16, -2, 32, 22}, 4).Stroke(Bark, 2.5);
        canvas.Arc(0, 2, 20, Pi, 0).Close().Rect({-19, 15, 38, 18}, 8).Fill(Lit(-18, 33, cabins[i % 4]));
    }
    canvas.Oval(0, Hub, 14, 14).Fill(Honey.main);
    canvas.Rect({-88, -12, 176, 16}, 6).Fill(Lit(-12, 4, Wood.main));
}

void DrawStall(Canvas& canvas, const Dress& dress)
{
    DrawPlot(canvas, 200);
    if (dress.isRuin)
        return DrawWreckedStall(canvas, dress);
    for (const double x : {-88., 88.})
        DrawPost(canvas, x, 132);
    DrawThings(canvas, dress, 3, -72, 54, 52);
    canvas.Rect({-100, -56, 200, 56}, 8).Fill(Down(-56, 0, {Wood.light, Wood.main}));
    for (int i = 1; i < 4; ++i)
        canvas.Rect({-100 + i * 50., -54, 3, 52}).Fill(Wood.dark.Fade(.5));
    canvas.Rect({-104, -58, 208, 12}, 5).Fill(dress.colours.roof);
    DrawAwning(canvas, {-112, -152, 224, 46}, dress.colours.awning, 7);
}

void DrawWell(Canvas& canvas, const Dress& dress)
{
    DrawPlot(canvas, 130);
    if (!dress.isRuin) // the bucket's rope
        canvas.Move(0, -118).Line(0, -82).Stroke(Wood.dark, 3);
    DrawThings(canvas, dress, 1, -76, 0, 44);
    for (const double x : {-46., 46.})
        DrawPost(canvas, x, 124, 12);
    canvas.Rect({-62, -52, 124, 54}, 16).Fill(Down(-52, 0, {Rgb(0xD9D2C8), Rgb(0xA79E92)}));
    for (int row = 0; row < 3; ++row)
        for (int i = 0; i < 3; ++i)
            canvas.Rect({-48. + i * 36 - row % 2 * 8, -46. + row * 16, 28, 11}, 5).Fill(White.Fade(.35));
    DrawRoofSlope(canvas, 112, -112, 52, dress.colours.roof, 22, 12);
    if (dress.isRuin)
        DrawRoofHole(canvas, -16, -134);
}

void DrawBasin(Canvas& canvas, const Dress& dress, double y, double radius)
{
    canvas.Oval(0, y + radius * .17, radius, radius * .36).Fill(Mix(dress.colours.roof, Bark, .12));
    canvas.Oval(0, y, radius, radius * .34).Fill(dress.colours.wall);
    canvas.Oval(0, y, radius * .84, radius * .25).Fill(dress.isRuin ? Stone.dark : Water);
}

// Frost has broken a piece out of the rim, and cracks run on from there.
void DrawFrostDamage(Canvas& canvas, const Dress& dress)
{
    const Colour crack = Mix(Stone.dark, Bark, .85);
    canvas.Lines({{24, 0}, {29, 8}, {36, 6}, {41, 11}, {47, 5}, {54, 5}, {57, -4}, {49, -6}, {37, -2}}).Close();
    canvas.Fill(crack);
    canvas.Move(37, 5).Line(33, 12).Line(38, 16).Line(35, 23).Move(-58, -2).Line(-54, 6).Line(-60, 11).Line(-56, 17);
    canvas.Move(-3, -60).Line(3, -52).Line(-2, -44).Line(4, -36).Move(-24, -71).Line(-20, -66).Line(-23, -61);
    canvas.Stroke(crack, 2.4);
    Inside piece(canvas, 33, 25, .8, .15);
    canvas.Lines({{-15, -5}, {-4, -9}, {14, -6}, {16, 5}, {2, 8}, {-13, 6}}).Close().Fill(Stone.dark);
    canvas.Lines({{-15, -5}, {-4, -9}, {14, -6}, {3, 0}}).Close().Fill(dress.colours.wall);
}

void DrawFountain(Canvas& canvas, const Dress& dress)
{
    DrawPlot(canvas, 150, 26);
    DrawBasin(canvas, dress, -20, 84);
    canvas.Rect({-11, -78, 22, 62}, 8).Fill(Down(-78, -16, {Stone.main, dress.colours.wall}));
    DrawBasin(canvas, dress, -82, 44);
    canvas.Rect({-6, -116, 12, 36}, 5).Fill(dress.colours.wall);
    canvas.Oval(0, -119, 10, 10).Fill(Lit(-129, -109, dress.colours.awning));
    if (dress.isRuin)
        return DrawFrostDamage(canvas, dress);
    for (const double side : {-1., 1.}) {
        canvas.Move(0, -128).Curve(side * 8, -156, side * 28, -140, side * 28, -84).Stroke(Foam.Fade(.9), 5);
        canvas.Move(side * 42, -82).Curve(side * 54, -78, side * 57, -50, side * 57, -22).Stroke(Foam.Fade(.9), 5);
        canvas.Oval(side * 55, -20, 11, 4).Fill(White);
    }
}

// Planks that lead away from the viewer; a ruin has lost those over the deep water.
void DrawPlanks(Canvas& canvas, const Dress& dress, double halfWidth, double top, int count)
{
    for (int i = 0; i < count; ++i) {
        if (dress.isRuin && i >= count / 3 && i < count * 2 / 3 + 1)
            continue;
        Inside plank(canvas, 0, top + i * 19, 1, dress.isRuin ? (i % 3 - 1) * .07 : 0);
        canvas.Rect({6 - halfWidth, 6, 2 * halfWidth, 20}, 5).Fill(Night.Fade(.22));
        canvas.Rect({-halfWidth, 0, 2 * halfWidth, 17}, 5).Fill(Down(0, 18, {Rgb(0xE6B87C), Rgb(0xC98F56)}));
    }
}

void DrawPile(Canvas& canvas, const Dress& dress, double x, double y)
{
    canvas.Rect({x - 11, y - 8, 22, 30}, 8).Fill(Mix(dress.colours.roof, Bark, .45));
    canvas.Oval(x, y - 6, 11, 8).Fill(dress.colours.wall);
}

// Its origin is the middle of the river.
void DrawBridge(Canvas& canvas, const Dress& dress)
{
    DrawPlanks(canvas, dress, 62, -114, 12);
    for (const double x : {-64., 64.}) {
        if (!dress.isRuin) {
            canvas.Rect({x - 8, -116, 16, 224}, 8).Fill(Mix(dress.colours.roof, Bark, .3));
            canvas.Rect({x - 8, -122, 13, 222}, 7).Fill(Mix(dress.colours.roof, White, .15));
        }
        for (const double y : {-118., -12., 94.})
            DrawPile(canvas, dress, x, y);
    }
    if (dress.isRuin) // a chalk mark on the third post
        canvas.Move(-71, 4).Line(-66, 11).Line(-57, -2).Stroke(White, 4);
}

void DrawJetty(Canvas& canvas, const Dress& dress)
{
    DrawPlanks(canvas, dress, 40, -112, 7);
    for (const double x : {-42., 42.})
        for (const double y : {-116., -4.})
            DrawPile(canvas, dress, x, y);
    if (dress.isRuin)
        return;
    canvas.Move(46, -112).Curve(56, -96, 66, -96, 76, -100).Stroke(Linen, 3);
    canvas.Move(68, -104).Line(158, -104).Curve(150, -68, 84, -66, 68, -104).Fill(Lit(-104, -74, dress.colours.roof));
    canvas.Oval(113, -104, 45, 10).FillAndStroke(Wood.dark, dress.colours.wall, 4);
}

using enum LandmarkDrawing::Decay;
constexpr LandmarkDrawing Drawings[] = {
    {"windmill", 142, 362, 26, Boarded, DrawWindmill, BuildingScale},
    {"mill tower", 102, 262, 26, Boarded, DrawMillTower, BuildingScale},
    {"mill sails", 142, 142, 142, Own, DrawSails, BuildingScale},
    {"lighthouse", 94, 356, 26, Boarded, DrawLighthouse, BuildingScale},
    {"greenhouse", 150, 178, 26, Boarded, DrawGreenhouse, BuildingScale},
    {"bandstand", 150, 228, 26, Leaning, DrawBandstand, BuildingScale},
    {"carousel", 150, 238, 26, Leaning, DrawCarousel, BuildingScale},
    {"big wheel", 150, 304, 26, Leaning, DrawBigWheel, BuildingScale},
    {"stall", 132, 162, 26, Leaning, DrawStall},
    {"well", 98, 178, 26, Leaning, DrawWell},
    {"fountain", 102, 150, 32, Own, DrawFountain, 1, DrawFountainGrowth},
    {"bridge", 78, 134, 130, Own, DrawBridge},
    {"jetty", 164, 132, 32, Own, DrawJetty},
};

const LandmarkDrawing& FindDrawing(const Row& row)
{
    const std::string wanted = row.Text("drawing");
    for (const std::span<const LandmarkDrawing> list : {std::span<const LandmarkDrawing>(Drawings), Props(), Retreats(),
                                                        MountainSights(), SeasidePlaces(), HarbourPlaces()})
        if (const auto found = std::ranges::find(list, wanted, &LandmarkDrawing::name); found != list.end())
            return *found;
    row.Fail("nobody draws '" + wanted + "'");
}

std::vector<Dress> ReadDresses(const Row& row)
{
    std::vector<Dress> dresses;
    for (const std::string& look : row.Texts("looks"))
        dresses.push_back(
            {.colours = ReadLook(row.Other("Look", look)), .things = row.Texts("things"), .look = int(dresses.size())});
    if (dresses.empty())
        row.Fail("needs its `looks`");
    return dresses;
}

Dress Ruined(const Row& row, const Dress& whole)
{
    return {.colours = whole.colours, .isRuin = true, .side = SeedOf(row.Name()) % 2 ? 1. : -1.};
}

// Crossed over the door.
void DrawNailedBoards(Canvas& canvas)
{
    for (const double turn : {-.5, .36}) {
        Inside board(canvas, 0, -34, 1, turn);
        canvas.Rect({-23, -5, 46, 10}, 2).Fill(turn < 0 ? Wood.dark : Wood.main);
        canvas.Oval(-18, 0, 1.6, 1.6).Oval(18, 0, 1.6, 1.6).Fill(Ink);
    }
}

void DrawDecayed(Canvas& canvas, const LandmarkDrawing& drawing, const Dress& ruin)
{
    const auto bare = [&](Canvas& inner) {
        Inside leaning(inner, 0, 0, 1, drawing.decay == Leaning ? -.05 : 0);
        drawing.draw(inner, ruin);
    };
    if (drawing.decay == Boarded)
        return DrawRuin(canvas, drawing.halfWidth * 1.1, drawing.height * .4, 1, [&](Canvas& inner) {
            bare(inner);
            DrawNailedBoards(inner);
        });
    if (drawing.decay == Snowed)
        return DrawSnowedIn(canvas, drawing.halfWidth * 1.5, drawing.height * .4, ruin.side, bare);
    if (drawing.decay == Frosted)
        return DrawSnowed(canvas, [&](Canvas& inner) { DrawGreyed(inner, bare, FrostGreying); }, 6);
    DrawGreyed(canvas, bare, RuinGreying);
    if (drawing.decay == Leaning)
        DrawTallGrass(canvas, drawing.halfWidth * 1.3);
    if (drawing.drawGrowth)
        drawing.drawGrowth(canvas);
}

} // namespace

void DrawThings(Canvas& canvas, const Dress& dress, int count, double y, double pitch, double size)
{
    for (int i = 0; i < count && !dress.things.empty(); ++i)
        DrawEmoji(canvas, dress.things[std::size_t(i) % dress.things.size()], (i - (count - 1) / 2.) * pitch, y, size,
                  .15);
}

void DrawPost(Canvas& canvas, double x, double height, double width)
{
    canvas.Rect({x - width / 2, -height, width, height + 2}, 3).Fill(Down(-height, 0, {Wood.main, Wood.dark}));
}

Paint Lit(double top, double bottom, Colour colour)
{
    return Down(top, bottom, {Mix(colour, White, .25), colour});
}

Colour Shaded(Colour colour, double share)
{
    return Mix(colour, Bark, share);
}

Draw ReadLandmark(const Row& row, bool isRuin)
{
    const LandmarkDrawing& drawing = FindDrawing(row);
    const Dress dress = ReadDresses(row).front();
    if (isRuin)
        return [&drawing, ruin = Ruined(row, dress)](Canvas& canvas) { DrawDecayed(canvas, drawing, ruin); };
    return [&drawing, dress](Canvas& canvas) { drawing.draw(canvas, dress); };
}

// A building that no kit fits, in each of its looks. Parts of one have no ruin.
Pictures Landmark(const Row& row)
{
    const LandmarkDrawing& drawing = FindDrawing(row);
    const Box box{-drawing.halfWidth, -drawing.height, 2 * drawing.halfWidth, drawing.height + drawing.below};
    const double scale = MapScale * drawing.scaleOnMap;
    const std::vector<Dress> dresses = ReadDresses(row);

    Pictures pictures;
    for (const Dress& dress : dresses)
        AddVariant(
            pictures, row.Name(), box, [&drawing, dress](Canvas& canvas) { drawing.draw(canvas, dress); }, scale);
    if (row.Flag("part"))
        return pictures;
    pictures.push_back(StandingPicture("House_" + row.Name() + "_Ruin", box, scale, ReadLandmark(row, true)));
    return pictures;
}

} // namespace fernhill::art
