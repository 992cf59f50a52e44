// The bingo card: its cloth, the lettered balls, counters, stars and sketches.

#include "art/Emoji.h"
#include "art/Kinds.h"

namespace fernhill::art {
namespace {

constexpr Box ClothBox{0, 0, 896, 998}, CellBox{0, 0, 160, 160};
// Used both for the picture's margin and for the shadow itself, so the two stay in step.
constexpr Shade ClothShade{8, 22, .3};

// `slope` is the sideways run over the full cloth height, not a ratio; the caller passes the
// height itself, which gives 45 degrees.
void Hatch(Canvas& canvas, double gap, double width, double slope, Colour colour)
{
    // Starts and ends one cloth height outside the sides: the line from x = -998 leans right and
    // reaches the bottom at 0, so the lower corners are hatched too. A slope above the height
    // would leave them bare.
    for (double x = -ClothBox.height; x < ClothBox.width + ClothBox.height; x += gap) {
        canvas.Move(x, 0).Line(x + slope, ClothBox.height).Stroke(colour, width);
        canvas.Move(x, 0).Line(x - slope, ClothBox.height).Stroke(colour, width);
    }
}

// Relies on a translucent colour: where a column crosses a row the two fills add up, which gives
// the third tone of a check. White at .09 becomes about .17 there.
void Check(Canvas& canvas, double size, Colour colour)
{
    for (double x = 0; x < ClothBox.width; x += 2 * size)
        canvas.Rect({x, 0, size, ClothBox.height}).Fill(colour);
    for (double y = 0; y < ClothBox.height; y += 2 * size)
        canvas.Rect({0, y, ClothBox.width, size}).Fill(colour);
}

void DrawHeart(Canvas& canvas)
{
    // Two mirrored curves, from the tip up to the notch at (0, -16) and back.
    canvas.Move(0, 24).Curve(-48, -6, -20, -40, 0, -16).Curve(20, -40, 48, -6, 0, 24).Fill(Paper);
}

void DrawCup(Canvas& canvas)
{
    // The handle comes first, so that the cup's body hides its inner side.
    canvas.Oval(20, -2, 10, 11).Stroke(Paper, 7);
    canvas.Move(-27, -18).Line(21, -18).Curve(22, 8, 14, 20, -3, 20).Curve(-20, 20, -28, 8, -27, -18).Fill(Paper);
    canvas.Move(-26, 29).Line(20, 29).Stroke(Paper, 7);
}

void DrawSparkle(Canvas& canvas, double x, double y, double radius)
{
    // Both control points of each curve lie in the centre, which pulls the sides inwards into four
    // thin points. The path runs on into the next statement, where it is filled.
    canvas.Move(x, y - radius).Curve(x, y, x, y, x + radius, y).Curve(x, y, x, y, x, y + radius);
    canvas.Curve(x, y, x, y, x - radius, y).Curve(x, y, x, y, x, y - radius).Fill(White);
}

void DrawStarCell(Canvas& canvas)
{
    const double middle = CellBox.MiddleX(), y = CellBox.MiddleY() - 2;
    // The glow's radius equals the oval's, so it has faded to nothing at the edge and shows no
    // rim.
    canvas.Oval(middle, y, 76, 76).Fill(Glow(middle, y, 76, {White.Fade(.95), White.Fade(0)}));
    DrawEmojiRim(canvas, "⭐", middle, y, 122, 7);
    DrawEmoji(canvas, "⭐", middle, y, 122, 0);
    DrawSparkle(canvas, 28, 30, 14);
    DrawSparkle(canvas, CellBox.width - 26, CellBox.height - 34, 11);
}

void DrawBlossom(Canvas& canvas)
{
    Inside middle(canvas, 20, 20);
    for (int petal = 0; petal < 5; ++petal) {
        // Each turn starts from the upright position, not from the previous petal, so petal 2
        // stands at 144 degrees. A petal reaches 10 + 7.5 = 17.5 from the middle, within the 20
        // that the picture allows.
        Inside turned(canvas, 0, 0, 1, petal * 2 * Pi / 5);
        canvas.Oval(0, -10, 7.5, 7.5).Fill(White);
    }
    canvas.Oval(0, 0, 5.5, 5.5).Fill(Honey.main);
}

} // namespace

// What the cells lie on: a garden trellis or a checked tablecloth.
Pictures BingoCloth(const Row& row)
{
    const Tone tone = row.Family("tone", Fern);
    // The tone supplies the default, so a row can change the upper colour alone and keep the rest
    // of the family.
    const Colour top = row.Tint("top", tone.light);
    const bool isChecked = row.Flag("checked");
    return {{.name = row.Name(),
             .width = ClothBox.width,
             .height = ClothBox.height,
             .margin = ClothShade.Reach(),
             .draw = [=](Canvas& canvas) {
                 // Nine units shorter than the cloth, which leaves a strip of the dark tone below
                 // as its thickness.
                 const Box face = ClothBox.Inset(0, 0, 0, 9);
                 canvas.Shadow(ClothBox, 48, ClothShade);
                 canvas.Rect(ClothBox, 48).Fill(tone.dark);
                 canvas.Rect(face, 48).Fill(Down(0, face.height, {top, tone.main}));
                 {
                     // Ends the clip before the pale outline is stroked; the pattern runs over the
                     // rounded corners and needs it.
                     Inside clipped(canvas);
                     canvas.Rect(face, 48).Clip();
                     isChecked ? Check(canvas, 64, White.Fade(.09))
                               : Hatch(canvas, 56, 5, ClothBox.height, White.Fade(.1));
                 }
                 canvas.Rect(face.Inset(3), 45).Stroke(White.Fade(.35), 3);
             }}};
}

// A ball with a letter.
Pictures BingoBall(const Row& row)
{
    constexpr double Radius = 50;
    const Tone tone = row.Family("tone", Berry);
    const std::string letter = row.Text("letter");
    const double size = row.Number("size", 2 * Radius);
    return {{.name = row.Name(), .width = size, .height = size, .margin = {6, 6, 6, 12}, .draw = [=](Canvas& canvas) {
                 // Everything below is in units of a ball with radius 50, letter included: a size
                 // of 75 scales it all by .75. The margin isn't scaled.
                 Inside middle(canvas, size / 2, size / 2, size / 2 / Radius);
                 canvas.Oval(0, 5, Radius, Radius).Fill(tone.dark.Fade(.6));
                 canvas.Oval(0, 0, Radius, Radius);
                 // Fills the path of the line before. The glow's centre sits up and left, so the
                 // light seems to come from there.
                 canvas.Fill(Glow(-18, -22, 84, {Mix(tone.light, White, .3), tone.main, tone.dark}));
                 canvas.Oval(0, 0, 33, 33).Fill(Paper);
                 Write(canvas, letter, 0, 0, 48, Ink, Align::Middle);
             }}};
}

// The round counter that covers a cell once its item has been handed in.
Pictures BingoCounter(const Row& row)
{
    const Tone tone = row.Family("tone", Berry);
    const bool hasCup = row.Flag("cup");
    return {{.name = row.Name(), .width = CellBox.width, .height = CellBox.height, .draw = [=](Canvas& canvas) {
                 Inside middle(canvas, CellBox.MiddleX(), CellBox.MiddleY() - 2);
                 canvas.Oval(0, 5, 60, 60).Fill(tone.dark);
                 canvas.Oval(0, -2, 60, 58).Fill(Down(-60, 56, {tone.light, tone.main}));
                 {
                     // The dash pattern must end with this block, because DrawCup also strokes and
                     // its lines are to stay solid.
                     Inside dashed(canvas);
                     canvas.Dash(11, 8);
                     canvas.Oval(0, -2, 48, 47).Stroke(White.Fade(.6), 3);
                 }
                 hasCup ? DrawCup(canvas) : DrawHeart(canvas);
             }}};
}

// The wooden rim around a scene.
Pictures BingoFrame(const Row& row)
{
    constexpr Box Frame{0, 0, 96, 96};
    // The stroke is centred on the edge, so half its width, 3, falls outside and needs the margin
    // of 3. The corners bend over 40 units, within the 44 given as stretch, which leaves 96 - 88 =
    // 8 straight units in the middle.
    constexpr double Radius = 40, Width = 6;
    const Colour colour = row.Tint("colour", Wood.main);
    return {{.name = row.Name(),
             .width = Frame.width,
             .height = Frame.height,
             .margin = {3, 3, 3, 3},
             .stretch = {44, 44, 44, 44},
             .draw = [=](Canvas& canvas) { canvas.Rect(Frame, Radius).Stroke(colour, Width); }}};
}

// A small card that shows which cells pay.
Pictures BingoSketch(const Row& row)
{
    constexpr int Side = 5;
    const Colour colour = row.Tint("colour", Berry.light);
    const std::string cells = row.Text("cells");
    // "line" pays in the middle row and "diagonal" from top left to bottom right. Any other text
    // makes every cell pay, a misspelt one included.
    const auto pays = [cells](int x, int y) { return cells == "line" ? y == 2 : cells == "diagonal" ? x == y : true; };
    return {{.name = row.Name(), .width = 90, .height = 90, .draw = [=](Canvas& canvas) {
                 for (int cell = 0; cell < Side * Side; ++cell) {
                     // Cell 7 becomes x 2, y 1 and lands at (37, 19). Five steps of 18 fill the 90
                     // of the picture.
                     const int x = cell % Side, y = cell / Side;
                     canvas.Rect({x * 18. + 1, y * 18. + 1, 15, 15}, 4).Fill(pays(x, y) ? colour : Biscuit);
                 }
             }}};
}

// The week's picture on the map: a little card and what its theme is about.
Pictures BingoIcon(const Row& row)
{
    constexpr double Size = 136;
    const Tone tone = row.Family("tone", Fern);
    const std::string emoji = row.Text("emoji");
    return {{.name = row.Name(), .width = Size, .height = Size, .draw = [=](Canvas& canvas) {
                 constexpr Box Card{-46, -50, 92, 96};
                 Inside turned(canvas, 62, 62, 1, -.1);
                 canvas.Rect(Card.Down(6), 20).Fill(tone.dark);
                 canvas.Rect(Card, 20).Fill(Down(-50, 46, {tone.light, tone.main}));
                 for (int cell = 0; cell < 9; ++cell) {
                     // The integer steps come before the factor 27., so cell 5 gives column 2, row
                     // 1 and the corner (15, -14). Cells 0, 4 and 8, the diagonal, turn honey
                     // below.
                     const Box box{cell % 3 * 27. - 39, cell / 3 * 27. - 41, 24, 24};
                     canvas.Rect(box, 7).Fill(cell % 4 == 0 ? Honey.light : Paper);
                 }
                 // Cancels the card's tilt of -.1 while keeping its origin, so the emoji stands
                 // straight on a leaning card.
                 Inside upright(canvas, 0, 0, 1, .1);
                 DrawEmojiRim(canvas, emoji, 28, 28, 74, 8);
                 DrawEmoji(canvas, emoji, 28, 28, 74);
             }}};
}

Pictures BingoPart(const Row& row)
{
    // The sizes must fit what the functions draw: DrawBlossom centres itself at (20, 20), hence 40
    // by 40.
    static const Drawing drawings[] = {
        {"star", CellBox.width, CellBox.height, {}, DrawStarCell},
        {"blossom", 40, 40, {}, DrawBlossom},
    };
    return PickDrawing(row, drawings);
}

} // namespace fernhill::art
