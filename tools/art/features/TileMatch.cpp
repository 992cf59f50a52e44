// Tile match and its pets: tiles, tray, coin, portrait rings and the garden.

#include "art/Dice.h"
#include "art/Emoji.h"
#include "art/Kinds.h"
#include "art/town/Scenery.h"

namespace fernhill::art {
namespace {

// ---- Single drawings

constexpr Box TileBox{0, 0, 130, 148}, TrayBox{0, 0, 200, 200};
constexpr Shade TileShade{6, 12, .24, Rgb(0x3A3214)}, TrayShade{14, 40, .42, Rgb(0x3C4A20)}, RingShade{10, 28, .4};
constexpr double RingRadius = 178, MedalRadius = 56;

// The point given is about the middle of the print: at scale 1 the pad reaches 30 below it and the
// inner toes 31.5 above it. Multiplying both offset and turn by side mirrors each toe.
void DrawPaw(Canvas& canvas, double x, double y, double scale, Colour colour)
{
    Inside here(canvas, x, y, scale);
    canvas.Oval(0, 13, 21, 17).Fill(colour);
    for (const double side : {-1., 1.}) {
        canvas.Oval(side * 11, -20, 8.5, 11.5, side * .15).Fill(colour);
        canvas.Oval(side * 29, -5, 8, 10.5, side * .5).Fill(colour);
    }
}

// Each layer stops higher than the one before, which gives the tile its thickness: of its height
// of 148, the lowest 6 stay dark green, the next 7 light green and the next 4 Edge, so the face
// ends at 131.
void DrawTile(Canvas& canvas)
{
    canvas.Shadow(TileBox, 24, TileShade);
    canvas.Rect(TileBox, 24).Fill(Rgb(0x3E7A34));
    canvas.Rect(TileBox.Inset(2, 2, 2, 6), 22).Fill(Rgb(0x7DBB5C));
    canvas.Rect(TileBox.Inset(2, 2, 2, 13), 22).Fill(Edge);
    canvas.Rect(TileBox.Inset(2, 2, 2, 17), 22).Fill(Down(0, TileBox.height, {Rgb(0xFFFBEA), Rgb(0xFFEBBC)}));
}

void DrawTray(Canvas& canvas)
{
    canvas.Shadow(TrayBox, 44, TrayShade);
    canvas.Rect(TrayBox, 44).Fill(Wood.dark);
    canvas.Rect(TrayBox.Inset(0, 0, 0, 10), 44).Fill(Down(0, TrayBox.height, {Wood.light, Wood.main}));
    canvas.Rect(TrayBox.Inset(3, 3, 3, 13), 42).Stroke(White.Fade(.42), 3);
    canvas.Rect(TrayBox.Inset(14, 16, 14, 24), 30).Fill(Bark);
}

void DrawSlot(Canvas& canvas)
{
    canvas.Rect({0, 0, 118, 138}, 22).Fill(Rgb(0x8F6244));
}

void DrawCoin(Canvas& canvas)
{
    canvas.Oval(68, 73, 58, 58).Fill(Teal.dark);
    canvas.Oval(68, 66, 58, 58).Fill(Down(8, 124, {Rgb(0x5DB4C6), Teal.light}));
    canvas.Oval(68, 66, 47, 47).Fill(Down(20, 112, {Teal.light, Teal.main}));
    canvas.Arc(68, 66, 52.5, Pi * 1.1, Pi * 1.6).Stroke(White.Fade(.6), 4);
    DrawPaw(canvas, 68, 69, 1, Teal.dark);
    DrawPaw(canvas, 68, 66, 1, Paper);
}

void DrawUndo(Canvas& canvas)
{
    Inside here(canvas, -8, -12);
    // The bend and the arrowhead are one path with two starts. Stroking them together lays the
    // whole dark edge before the light core, so that no dark line crosses where they meet.
    canvas.Move(40, 60).Line(92, 60).Curve(137, 60, 137, 128, 92, 128).Line(62, 128);
    canvas.Move(62, 32).Line(32, 60).Line(62, 88).StrokeTwice(Berry.dark, 28, Berry.light, 19);
}

// The ring around a pet's head: wood, and honey once it is grown.
template <const Tone& Rim>
void DrawRing(Canvas& canvas)
{
    constexpr double R = RingRadius;
    canvas.Shadow({0, 0, 2 * R, 2 * R}, R, RingShade);
    canvas.Oval(R, R, R, R).Fill(Down(0, 2 * R, {Rim.light, Rim.main, Rim.dark}));
    canvas.Oval(R, R, R - 14, R - 14).Fill(White);
    canvas.Oval(R, R, R - 22, R - 22).Fill(Glow(R - 40, R - 50, 240, {White, Butter, Honey.light}));
}

// The tone is a template argument, not a parameter, so that each version is a plain function of a
// canvas, as the table in TilePart needs.
template <const Tone& Face>
void DrawMedal(Canvas& canvas)
{
    constexpr double R = MedalRadius;
    canvas.Shadow({0, 0, 2 * R, 2 * R}, R, RoundShade);
    canvas.Oval(R, R, R, R).Fill(White);
    canvas.Oval(R, R, R - 4, R - 4).Fill(Down(0, 2 * R, {Honey.light, Honey.main}));
    canvas.Oval(R, R, R - 15, R - 15).Fill(Down(0, 2 * R, {Face.light, Face.main}));
}

// ---- The garden

void DrawPicket(Canvas& canvas, double foot, double width)
{
    // One post distance is 30. The fence starts one distance left of the edge, and the 3 spare
    // make up for that and for the fraction that int cuts off: a width of 896 gives 29 + 3. The
    // lawn's 1080 is exactly 36 distances, which lets the posts meet at its seam.
    constexpr double Scale = 1.2, PostDistance = 25 * Scale;
    Inside here(canvas, -PostDistance, foot, Scale);
    DrawFence(canvas, int(width / PostDistance) + 3);
}

void DrawKennel(Canvas& canvas, double x, double y)
{
    Inside here(canvas, x, y);
    canvas.Oval(0, 0, 112, 16).Fill(GroundShade.Fade(.26));
    canvas.Lines({{-84, 0}, {-84, -110}, {0, -186}, {84, -110}, {84, 0}}).Fill(Down(-190, 0, {Wood.light, Wood.main}));
    canvas.Move(-40, 0).Line(-40, -56).Curve(-40, -109, 40, -109, 40, -56).Line(40, 0).Fill(Bark);
    DrawPaw(canvas, 0, -126, .5, Paper);
    canvas.Move(-102, -100).Line(0, -192).Line(102, -100).Stroke(Rgb(0xD9604F), 26);
}

// Its left and right edges fit together, so that wide screens can repeat it.
void DrawLawn(Canvas& canvas, const std::vector<Draw>& things)
{
    constexpr double Width = 1080, Height = 2400, Horizon = 372;
    canvas.Cover(Down(0, Horizon, {Rgb(0x9CD3EA), Rgb(0xEDF8F2)}));
    canvas.Rect({0, Horizon, Width, Height})
        .Fill(
            Down(Horizon, Height, {{0, Rgb(0xC3E28E)}, {.25, Rgb(0x9CCE74)}, {.6, Rgb(0x86BF66)}, {1, Rgb(0x74AE5A)}}));
    DrawPicket(canvas, Horizon + 38, Width);
    Dice dice(5);
    for (int i = 0; i < 80; ++i) {
        // Kept in its own variable, since C++ leaves open in which order a call's arguments are
        // evaluated: two throws inside one call could swap between compilers and move the grass.
        const double x = dice.Between(30, Width - 30);
        DrawGrass(canvas, x, dice.Between(490, Height - 20), 1.5, Rgb(0x5FA348).Fade(.4));
    }
    // The odd steps lie 46 higher, so the prints alternate like left and right feet: y runs 1810,
    // 1738, 1758, 1686.
    for (int i = 0; i < 4; ++i)
        DrawPaw(canvas, 50 + i * 62, 1810 - i * 26 - i % 2 * 46, .7, Rgb(0x4E8A3E).Fade(.45));
    for (const Draw& draw : things)
        draw(canvas);
}

constexpr Box Garden{0, 0, 896, 560};

void DrawGarden(Canvas& canvas, const std::vector<Draw>& things)
{
    constexpr double Horizon = 300;
    canvas.Rect(Garden, 44).Fill(Edge);
    // Everything from here on is cut to the inner box, and the 4 left around it remain as a
    // border. The radius shrinks by the same 4, which keeps the border even at the corners.
    canvas.Rect(Garden.Inset(4), 40).Clip();
    canvas.Cover(Down(0, Horizon + 30, {Rgb(0x9CD3EA), Rgb(0xEDF8F2)}));
    DrawCloud(canvas, 208, 84, .7, .9);
    DrawCloud(canvas, 698, 110, .55, .9);
    canvas.Rect({0, Horizon, Garden.width, Garden.height})
        .Fill(Down(Horizon, Garden.height, {Rgb(0xC3E28E), Rgb(0x9CCE74)}));
    DrawPicket(canvas, Horizon + 40, Garden.width);
    for (const Draw& draw : things)
        draw(canvas);
    DrawKennel(canvas, 134, 440);
    DrawEmoji(canvas, "🦴", 726, 496, 74);
    DrawEmoji(canvas, "🥎", 806, 504, 54);
}

} // namespace

Pictures TilePart(const Row& row)
{
    static const Drawing drawings[] = {
        {"tile", TileBox.width, TileBox.height, TileShade.Reach(), DrawTile},
        {"tray", TrayBox.width, TrayBox.height, TrayShade.Reach(), DrawTray},
        {"slot", 118, 138, {}, DrawSlot},
        {"coin", 136, 136, {}, DrawCoin},
        {"undo", 136, 136, {}, DrawUndo},
        {"ring", 2 * RingRadius, 2 * RingRadius, RingShade.Reach(), DrawRing<Wood>},
        {"grown ring", 2 * RingRadius, 2 * RingRadius, RingShade.Reach(), DrawRing<Honey>},
        {"medal", 2 * MedalRadius, 2 * MedalRadius, RoundShade.Reach(), DrawMedal<Fern>},
        {"grown medal", 2 * MedalRadius, 2 * MedalRadius, RoundShade.Reach(), DrawMedal<Berry>},
    };
    Pictures pictures = PickDrawing(row, drawings);
    // The borders of 80 and 96 are wider than the tray's corner radius of 44, so the round corners
    // lie wholly within them; 40 and 8 of the 200 are left between. Taking front() needs a list
    // that is not empty.
    if (row.Value() == "tray")
        pictures.front().stretch = {80, 96, 80, 96};
    return pictures;
}

// The ground of a stage.
Pictures Lawn(const Row& row)
{
    // The things are read once, here, and kept inside the drawing function, so drawing does not go
    // back to the row. The size repeats Width and Height in DrawLawn and must change with them.
    return {{.name = row.Name(),
             .width = 1080,
             .height = 2400,
             .draw = [things = ReadThings(row, "things")](Canvas& canvas) { DrawLawn(canvas, things); }}};
}

// Behind a pet's ring.
Pictures PetGarden(const Row& row)
{
    return {{.name = row.Name(),
             .width = Garden.width,
             .height = Garden.height,
             .draw = [things = ReadThings(row, "things")](Canvas& canvas) { DrawGarden(canvas, things); }}};
}

} // namespace fernhill::art
