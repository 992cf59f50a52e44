/*
 * Builds the pictures for posters: a whole scene with a house and its keeper, and the separate
 * parts such as planks, paper, stitches and a pin. PosterScene first reads everything it needs
 * from the row and then returns a picture whose drawing function holds copies of it, to be run
 * later. That function paints from back to front inside a rounded frame. PosterPart looks its
 * drawing up in a table whose sizes have to agree with the numbers inside the drawing functions.
 */
#include "art/Dice.h"
#include "art/people/Folk.h"
#include "art/town/Houses.h"
#include "art/town/Scenery.h"

namespace fernhill::art {
namespace {

constexpr Box View{0, 0, 828, 830};
// Both the path in the meadow and the house start from this point, so they stay joined when it
// moves.
constexpr Point Doorstep{330, 650};

void DrawMeadow(Canvas& canvas)
{
    canvas.Cover(Down(0, 520, {Rgb(0x8FD0EA), Rgb(0xCDEBF0), Rgb(0xFFF4D2)}));
    canvas.Cover(Glow(90, 60, 520, {{0, Rgb(0xFFFDF0)}, {.2, Rgb(0xFFFBE6).Fade(.7)}, {1, Rgb(0xFFFBE6).Fade(0)}}));
    DrawCloud(canvas, 170, 110, .8, .95);
    DrawCloud(canvas, 720, 200, .55, .8);
    canvas.Oval(700, 760, 520, 330).Fill(Down(430, 600, {Rgb(0xBFE0B4), Rgb(0xA5D39A)}));
    canvas.Oval(300, 900, 760, 420).Fill(Down(480, View.height, {Rgb(0xB2DB80), Rgb(0x7DBB5C)}));
    // The same path twice: 8 units wider in the darker colour, then at its own width, which leaves
    // a border.
    for (const auto& [colour, edge] : {std::pair(0xCFA869u, 8.), {0xF3DEB0u, 0.}}) {
        Inside here(canvas, Doorstep.x, Doorstep.y);
        canvas.Move(-40 - edge, -10).Curve(-50 - edge, 80, -120 - edge, 130, -150 - edge, 190);
        canvas.Line(90 + edge, 190).Curve(70 + edge, 120, 40 + edge, 70, 40 + edge, -10).Close().Fill(Rgb(colour));
    }
    Dice dice(4);
    for (int i = 0; i < 9; ++i) {
        const double x = dice.Between(450, 560), y = dice.Between(710, 815);
        // Every third pass, at 0, 3 and 6, plants a flower, and the other six plant grass.
        i % 3 ? DrawGrass(canvas, x, y, 1.2, Rgb(0x5FA348).Fade(.7)) : DrawFlower(canvas, x, y, 6, White);
    }
}

void DrawPlanks(Canvas& canvas)
{
    constexpr double Width = 90, Height = 1200;
    Dice dice(2);
    for (int plank = 0; plank < 6; ++plank) {
        const double left = plank * Width;
        canvas.Rect({left, 0, Width, Height})
            .Fill(plank % 2 ? Down(0, Height, {Rgb(0x9A6438), Rgb(0x83522D)})
                            : Down(0, Height, {Rgb(0xA36C3E), Rgb(0x8B5831)}));
        for (int line = 0; line < 4; ++line) {
            const double x = left + 14 + line * 20 + dice.Between(-4, 4), sway = dice.Between(-14, 14);
            canvas.Move(x, 0).Curve(x + sway, 400, x - sway, 800, x, Height).Stroke(Bark.Fade(.22), 1.5);
        }
        if (plank > 0)
            canvas.Rect({left - 1.5, 0, 3, Height}).Fill(Bark);
    }
    // Darkens the edges. The centre, 3 * 90 = 270, is the middle of the six planks, which together
    // fill the 540 given in the table.
    canvas.Cover(Glow(3 * Width, Height / 2, 660, {{.3, Night.Fade(0)}, {1, Night.Fade(.62)}}));
}

void DrawPaper(Canvas& canvas)
{
    constexpr Box Sheet{0, 0, 160, 400};
    canvas.Shadow(Sheet, 20, {16, 40, .55, Rgb(0x1B0F1C)});
    canvas.Rect(Sheet, 20).Fill(Down(0, Sheet.height, {Paper, Linen}));
}

// White and at half its size: each poster tints it.
void DrawStitches(Canvas& canvas)
{
    canvas.Dash(8, 6);
    // The inset of 1.5 keeps the 2 wide stroke, which reaches 1 to either side, within the
    // picture.
    canvas.Rect(Box{0, 0, 450, 845}.Inset(1.5), 6).Stroke(White, 2);
}

void DrawPin(Canvas& canvas)
{
    canvas.Shadow({0, 0, 40, 40}, 20, {7, 10, .45});
    canvas.Oval(20, 20, 20, 20).Fill(Down(0, 40, {Honey.light, Honey.dark}));
    canvas.Oval(14, 13, 6, 5).Fill(White.Fade(.7));
}

} // namespace

// A shop with its keeper in front of it.
Pictures PosterScene(const Row& row)
{
    const HousePlan house = ReadHouse(row.Other("House", row.Text("house")));
    const Townsperson keeper = ReadTownsperson(row.Other("Person", row.Text("keeper")));
    const Mood mood = ReadMood(row, row.Text("mood", "Laugh"));
    // The second value caps the scale so that the house, standing on the doorstep at 650, ends at
    // least 20 below the top edge.
    const double scale = std::min(row.Number("scale", 2.15) * HouseScaleInScenes, (Doorstep.y - 20) / Height(house));
    const std::vector<Draw> behind = ReadThings(row, "behind"), before = ReadThings(row, "before");
    return {{.name = row.Name(),
             .width = View.width,
             .height = View.height,
             .margin = {2, 2, 2, 2},
             .draw = [=](Canvas& canvas) {
                 canvas.Rect(View, 36).Fill(Wood.main);
                 // Everything after this is cut to the inner shape, so the first fill remains as a
                 // wooden frame 5 wide.
                 canvas.Rect(View.Inset(5), 31).Clip();
                 DrawMeadow(canvas);
                 for (const Draw& draw : behind)
                     draw(canvas);
                 {
                     Inside here(canvas, Doorstep.x, Doorstep.y, scale);
                     DrawHouse(canvas, house);
                 }
                 for (const Draw& draw : before)
                     draw(canvas);
                 // The keeper comes last, in front of the house and of the things listed in
                 // `before`.
                 Inside here(canvas, 662, 606, 1.02);
                 DrawBust(canvas, keeper, mood);
             }}};
}

Pictures PosterPart(const Row& row)
{
    static constexpr Drawing Drawings[] = {{"planks", 540, 1200, {}, DrawPlanks},
                                           {"paper", 160, 400, {60, 50, 60, 80}, DrawPaper},
                                           {"stitches", 450, 845, {}, DrawStitches},
                                           {"pin", 40, 40, {14, 10, 14, 22}, DrawPin}};
    Pictures pictures = PickDrawing(row, Drawings);
    // Set only for the paper, whose drawing has rounded corners of 20, well within these margins.
    if (row.Value() == "paper")
        pictures.front().stretch = {60, 60, 60, 60};
    return pictures;
}

} // namespace fernhill::art
