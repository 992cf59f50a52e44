// What the little games show above their boards.

#include "art/Kinds.h"
#include "art/town/Scenery.h"

namespace fernhill::art {
namespace {

// ---- The bubble that holds the play items

constexpr double BubbleSide = 192;

void DrawPlayBubble(Canvas& canvas, Colour light, Colour deep)
{
    // The radius is 91. Half of the 9 wide stroke lies outside it, which makes 95.5 and still fits
    // into the 96 from middle to edge.
    constexpr double Middle = BubbleSide / 2, Radius = Middle - 5;
    // A square whose corner radius is half its side is a circle, so this shadow matches the
    // bubble.
    canvas.Shadow({5, 5, 2 * Radius, 2 * Radius}, Radius, {8, 22, .3});
    canvas.Oval(Middle, Middle, Radius, Radius)
        .FillAndStroke(Glow(Middle, Middle, Radius, {White, light, deep}), White.Fade(.95), 9);
    canvas.Oval(58, 50, 26, 13, -.7).Fill(White.Fade(.9));
    canvas.Oval(134, 146, 12, 7, -.7).Fill(White.Fade(.7));
}

void DrawOpenBubble(Canvas& canvas)
{
    DrawPlayBubble(canvas, Rgb(0xD9F0FB), Rgb(0x8FCBEA));
}

void DrawShutBubble(Canvas& canvas)
{
    DrawPlayBubble(canvas, Rgb(0xE9E5DE), Rgb(0xC3BBAE));
}

// ---- Targets of the ball games

void DrawNet(Canvas& canvas, const Box& box, double mesh, double width)
{
    Inside net(canvas);
    canvas.Rect(box).Clip();
    // Both threads of a step run at 45 degrees, as they go sideways by the height of the box. The
    // loop therefore starts one height to the left, or the lower left corner would lack threads;
    // the clip cuts off the overhang. `mesh` must be above zero, or the loop never ends.
    for (double x = box.x - box.height; x < box.Right(); x += mesh) {
        canvas.Move(x, box.y).Line(x + box.height, box.Bottom()).Stroke(White.Fade(.75), width);
        canvas.Move(x + box.height, box.y).Line(x, box.Bottom()).Stroke(White.Fade(.75), width);
    }
}

void DrawPost(Canvas& canvas, const Box& box)
{
    // Three layers: a shadow 4 lower, a white edge and a shaded face 2 further in.
    canvas.Rect(box.Down(4), 7).Fill(Bark.Fade(.2));
    canvas.Rect(box, 7).Fill(White);
    canvas.Rect(box.Inset(2), 6).Fill(Down(box.y, box.Bottom(), {White, Rgb(0xE3E9EE)}));
}

// The board with its ring, on a post; the net hangs in front of the ball.
void DrawHoopBoard(Canvas& canvas)
{
    canvas.Oval(184, 394, 40, 8).Fill(GroundShade.Fade(.26));
    // The post begins at y 200, behind the board that ends at 230, so it has to be painted first.
    canvas.Rect({170, 200, 20, 194}, 7).Fill(Down(200, 394, {Rgb(0x8494A8), Rgb(0x566479)}));
    canvas.Shadow({0, 0, 360, 230}, 20, {8, 20, .3});
    canvas.Rect({0, 0, 360, 230}, 20).Fill(Rgb(0x8A4B1E));
    // The face leaves 5 of the brown board free above but 11 below, which reads as the thickness
    // of its lower edge.
    canvas.Rect({6, 5, 348, 214}, 16).Fill(Down(0, 220, {White, Linen}));
    canvas.Rect({110, 70, 140, 104}, 6).Stroke(Rgb(0xDD7F35), 9);
    canvas.Oval(180, 206, 74, 17).Stroke(Rgb(0xB95A1C), 10);
}

void DrawHoopNet(Canvas& canvas)
{
    // `Top` equals the 74 of the ring's half width in DrawHoopBoard; change both together, or the
    // net no longer fits its ring.
    constexpr double Top = 74, Foot = 46, Height = 116, Middle = 84;
    constexpr int Threads = 8;
    // Spreads thread numbers 0 to 8 evenly over a width: at the top 0 gives 10, 4 gives 84 and 8
    // gives 158. The 2. keeps the division from being one of integers.
    const auto across = [](int thread, double half) { return Middle + half * (2. * thread / Threads - 1); };
    for (int i = 0; i < Threads; ++i) {
        canvas.Move(across(i, Top), 14).Line(across(i + 1, Foot), 14 + Height).Stroke(White, 4);
        canvas.Move(across(i + 1, Top), 14).Line(across(i, Foot), 14 + Height).Stroke(White, 4);
    }
    // The front of the ring comes last and covers the upper ends of the threads.
    canvas.Move(Middle - Top, 12)
        .Curve(Middle - Top, 34, Middle + Top, 34, Middle + Top, 12)
        .StrokeTwice(Rgb(0xB95A1C), 12, Rgb(0xF08A3C), 7);
}

// What a catch lies in. The hoop is 400 wide, its middle at 230, 230.
void DrawMesh(Canvas& canvas, const Paint& ground, Colour threads, double pitch)
{
    Inside hoop(canvas);
    // The path is kept after filling because the clip needs the same circle.
    canvas.Oval(230, 230, 196, 196).FillAndKeep(ground);
    canvas.Clip();
    for (double x = -430; x < 890; x += pitch)
        canvas.Move(x, 0)
            .Curve(x + 130, 180, x + 200, 300, x + 230, 460)
            .Move(x + 230, 0)
            .Curve(x + 200, 160, x + 130, 280, x, 460);
    // One stroke for all threads, so translucent ones do not get denser where they cross, unlike
    // in DrawNet, which strokes them singly.
    canvas.Stroke(threads, 4);
}

void DrawRim(Canvas& canvas, const Tone& wood, double width)
{
    // The mesh's disc ends at 196, under this stroke: a width of 20 covers 190 to 210. Draw the
    // rim after the mesh.
    canvas.Oval(230, 234, 200, 200).Stroke(wood.dark, width);
    canvas.Oval(230, 230, 200, 200).Stroke(wood.main, width);
    canvas.Oval(230, 228, 203, 203).Stroke(wood.light.Fade(.8), width / 4);
}

void DrawLandingNet(Canvas& canvas)
{
    // The handle starts about 201 from the hoop's middle, right under the rim, which is painted
    // later and hides the joint.
    canvas.Move(372, 372).Line(446, 446).Stroke(Bark, 36);
    canvas.Move(372, 370).Line(446, 444).Stroke(Wood.main, 26);
    DrawMesh(canvas, Glow(230, 250, 210, {Rgb(0x8FD5E2), Rgb(0x3C93B0)}), White.Fade(.75), 46);
    DrawRim(canvas, Wood, 20);
}

void DrawSieve(Canvas& canvas)
{
    DrawMesh(canvas, Glow(230, 250, 210, {Rgb(0xF6D9A2), Rgb(0xA47C55)}), Bark.Fade(.4), 30);
    DrawRim(canvas, Wood, 34);
}

} // namespace

// Also stands in scenes.
void DrawGoal(Canvas& canvas)
{
    // The field begins 10 in while posts and bar are 16 thick, so they cover the net's cut edges
    // at the top and sides.
    const Box field{10, 10, 480, 264};
    canvas.Rect(field).Fill(GroundShade.Fade(.18));
    DrawNet(canvas, field, 30, 2.6);
    DrawPost(canvas, {0, 0, 16, 274});
    DrawPost(canvas, {484, 0, 16, 274});
    DrawPost(canvas, {0, 0, 500, 16});
}

Pictures GamePart(const Row& row)
{
    constexpr Border BubbleMargin{16, 10, 16, 26};
    // Sizes here must agree with the numbers inside the drawing functions: the hoop net's 168, for
    // one, is twice its `Middle` of 84.
    static constexpr Drawing Drawings[] = {
        {"open bubble", BubbleSide, BubbleSide, BubbleMargin, DrawOpenBubble},
        {"shut bubble", BubbleSide, BubbleSide, BubbleMargin, DrawShutBubble},
        {"goal", 500, 274, {2, 2, 2, 6}, DrawGoal},
        {"hoop", 360, 400, {16, 10, 16, 6}, DrawHoopBoard},
        {"hoop net", 168, 136, {6, 4, 6, 4}, DrawHoopNet},
        {"landing net", 460, 460, {}, DrawLandingNet},
        {"sieve", 460, 460, {}, DrawSieve},
    };
    return PickDrawing(row, Drawings);
}

} // namespace fernhill::art
