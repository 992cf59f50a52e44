/*
 * Paints ten wheels and vehicles as layered vector shapes and returns them as a table of emoji and
 * drawing functions. The order of the calls sets the depth, so a wheel painted before the body is
 * tucked under it and one painted after stands in front. DrawTyre gives most of the vehicles their
 * wheels, with the hub's tone as the difference between them. Frames that shift, tilt or scale a
 * vehicle are opened at the top of its function and hold to its end, so the coordinates below them
 * are the vehicle's own.
 */
#include "art/items/Bodies.h"
#include "art/items/Chains.h"

namespace fernhill::art {
namespace {

// The names are local to this file: Violet also exists for the water animals with other colours,
// and the unnamed namespace keeps the two apart.
constexpr Tone Rubber{Rgb(0x7D86A0), Rgb(0x474F66), Rgb(0x262B3E)}, Violet{Rgb(0xDCB6FA), Rgb(0x9B5FDC), Rgb(0x50308C)},
    Rose{Rgb(0xFFB6CC), Rgb(0xF4588C), Rgb(0x9C2458)}, Cobalt{Rgb(0x9CCBFF), Rgb(0x3178DE), Rgb(0x1A3C8C)},
    Peppermint{Rgb(0xC6F8E4), Rgb(0x4CC9B0), Rgb(0x1B7470)}, Sun{Rgb(0xFFF09A), Rgb(0xFFC62C), Rgb(0xB8680E)},
    Leather{Rgb(0xD79A68), Rgb(0x9C5732), Rgb(0x56291A)}, Pane{Rgb(0xF2FDFF), Rgb(0xA9DDF2), Rgb(0x34708F)},
    Smoke{White, Rgb(0xE8EDF6), Rgb(0x94A2BC)};

// Hub and cap are fractions of the radius, so a tyre of another size keeps its proportions. A
// radius of 19 gives a hub of about 9.9 and a cap of 3.4. The line widths 5 and 4 are fixed and
// weigh more on a small wheel.
void DrawTyre(Canvas& canvas, double x, double y, double radius, const Tone& hub)
{
    DrawBody(canvas, Rubber, [&] { canvas.Oval(x, y, radius, radius); }, 5);
    DrawBody(canvas, hub, [&] { canvas.Oval(x, y, radius * .52, radius * .52); }, 4);
    canvas.Oval(x, y, radius * .18, radius * .18).Fill(hub.dark);
}

void DrawWheel(Canvas& canvas)
{
    constexpr int Treads = 16, Spokes = 6;
    const auto tyre = [&] {
        canvas.Oval(0, 0, 56, 56);
        for (int tread = 0; tread < Treads; ++tread) {
            // Turns the frame while the path is still being built, so the blocks join the disc in
            // one path and are painted as one body. The turn ends with the pass; the next block
            // starts again from zero, 1/16 of a circle further on.
            const Inside here(canvas, 0, 0, 1, tread * 2 * Pi / Treads);
            // The block spans 42 to 62 from the centre: 6 stick out beyond the disc of 56 and the
            // rest is sunk into it, which leaves no gap at the curved edge.
            canvas.Rect({-7, -62, 14, 20}, 4);
        }
    };
    DrawBody(canvas, Rubber, tyre, 12);
    DrawBody(canvas, Lacquer, [&] { canvas.Oval(0, 0, 39, 39); });
    canvas.Oval(0, 0, 30, 30).Fill(Lacquer.dark);
    for (int spoke = 0; spoke < Spokes; ++spoke) {
        const Inside here(canvas, 0, 0, 1, spoke * 2 * Pi / Spokes);
        // The spoke ends exactly at the edge of the dark disc of radius 30. The inner ends cross
        // in the middle, where the ball painted afterwards covers them.
        DrawCord(canvas, Sun, [&] { canvas.Move(0, 0).Line(0, -30); }, 8);
    }
    DrawBall(canvas, Sun, 0, 0, 14);
}

void DrawSkateboard(Canvas& canvas)
{
    const Inside tilted(canvas, 0, 2, 1, -.42);
    for (const double x : {-34., 34.}) {
        DrawBody(canvas, Steel, [&] { canvas.Rect({x - 13, 8, 26, 16}, 4); }, 4);
        DrawTyre(canvas, x, 27, 13, Sun);
    }
    // The same rounded shape as the deck but 8 lower, so once the deck is painted a strip of 8
    // remains visible along the lower edge.
    DrawBody(canvas, Violet, [&] { canvas.Rect({-68, -16, 136, 38}, 19); }, 5); // its thickness
    const auto deck = [&] { canvas.Rect({-68, -24, 136, 38}, 19); };
    DrawBody(canvas, Violet, deck, 8);
    // Holds to the end of the function. The slanted stripes run from y -28 to 18 and the deck from
    // -24 to 14, so the clip gives the stripes ends that follow the rim.
    const Inside clipped(canvas, deck);
    for (const auto& [x, colour] : {std::pair(-44., Sun.main), {-28., Rose.main}, {28., Rose.main}, {44., Sun.main}})
        canvas.Move(x + 8, -28).Line(x - 8, 18).Stroke(colour, 10);
    canvas.Star(0, -5, 13).Fill(Sun.light);
}

void DrawScooter(Canvas& canvas)
{
    for (const double x : {-44., 44.})
        DrawTyre(canvas, x, 44, 16, Sun);
    DrawCord(canvas, Rose, [&] { canvas.Move(30, 28).Curve(38, 20, 54, 22, 60, 34); }, 8);
    DrawCord(canvas, Steel, [&] { canvas.Move(-36, 6).Line(-26, -48); }, 9);
    // One unbroken line: up the front column to (-32, -14), back down it to (-38, 16), then round
    // into the footboard. Going back over the column lets the curve branch off without a separate
    // piece.
    const auto frame = [&] {
        canvas.Move(-44, 42).Line(-32, -14).Line(-38, 16).Curve(-34, 36, -26, 38, -14, 38).Line(34, 38);
    };
    DrawCord(canvas, Rose, frame, 14);
    canvas.Move(-10, 34).Line(30, 34).Stroke(Rose.dark.Fade(.6), 4);
    DrawCord(canvas, Steel, [&] { canvas.Move(-46, -50).Line(-6, -46); }, 9);
    // The grips follow the slope of the handlebar, which rises by 4 over 40, hence the factor .1.
    // The first runs from y -51 to -49.8 and the second from -46.8 to -45.6.
    for (const auto& [from, to] : {std::pair(-54., -42.), {-12., 0.}})
        DrawCord(canvas, Violet, [&] { canvas.Move(from, -51 + (from + 54) * .1).Line(to, -51 + (to + 54) * .1); }, 13);
}

void DrawBicycle(Canvas& canvas)
{
    for (const double x : {-39., 39.}) {
        canvas.Oval(x, 34, 26, 26).Fill(White.Fade(.5));
        // The lines cross the whole wheel, so three of them make six spokes. The turns are 1.05
        // apart, close to a third of a half circle, which spaces them evenly.
        for (const double turn : {.3, 1.35, 2.4}) {
            const Inside spoke(canvas, x, 34, 1, turn);
            canvas.Move(0, -22).Line(0, 22).Stroke(Steel.dark.Fade(.7), 2.5);
        }
        // Painted after the spokes, so the ring covers their ends at 22, just inside its own
        // middle line at 23.
        DrawCord(canvas, Rubber, [&] { canvas.Oval(x, 34, 23, 23); }, 8);
    }
    // Three separate strokes in one path: the closed loop of the frame, the seat post and the
    // front fork. As a single cord they get one common outline instead of crossing each other.
    const auto frame = [&] {
        canvas.Move(39, 34).Line(2, 36).Line(-24, -14).Line(14, -14).Line(39, 34).Move(2, 36).Line(17, -24);
        canvas.Move(-39, 34).Line(-22, -36);
    };
    DrawCord(canvas, Cobalt, frame, 9);
    DrawCord(canvas, Steel, [&] { canvas.Move(-22, -38).Curve(-20, -50, -10, -50, -2, -46); }, 7);
    DrawCord(canvas, Leather, [&] { canvas.Move(-6, -47).Line(2, -44); }, 10);
    const auto saddle = [&] { canvas.Move(2, -28).Curve(8, -38, 30, -40, 36, -34).Curve(38, -24, 16, -22, 2, -28); };
    DrawBody(canvas, Leather, saddle, 5);
    DrawBall(canvas, Sun, 2, 36, 9);
    DrawLeaf(canvas, -50, -30, 22, -.8);
    DrawBall(canvas, Lacquer, -54, -42, 9);
    DrawBall(canvas, Sun, -40, -42, 9);
    // The basket comes after the leaf and the two balls. Its rim at y -36 cuts off the balls,
    // which reach down to -33, so they seem to lie inside.
    DrawBody(canvas, Timber, [&] { canvas.Lines({{-66, -36}, {-28, -36}, {-33, -8}, {-61, -8}}).Close(); }, 6);
    for (const double y : {-27., -18.})
        canvas.Move(-62, y).Line(-32, y).Stroke(Timber.dark.Fade(.55), 3);
}

void DrawMoped(Canvas& canvas)
{
    for (const double x : {-38., 38.})
        DrawTyre(canvas, x, 42, 19, Cream);
    // Goes down before the body, whose edge then hides the inner half and leaves the lamp sticking
    // out at the back.
    DrawBody(canvas, Lacquer, [&] { canvas.Oval(62, 12, 6, 7); }, 4);
    const auto body = [&] {
        canvas.Move(-34, 16).Line(-20, 20).Curve(-16, 30, -4, 30, 2, 22).Curve(8, 0, 22, -6, 40, -6);
        canvas.Curve(60, -6, 66, 16, 62, 34).Curve(52, 24, 32, 24, 22, 40).Line(-20, 40).Close();
    };
    DrawBody(canvas, Peppermint, body, 10);
    DrawBody(canvas, Leather, [&] { canvas.Rect({6, -20, 52, 16}, 8); }, 6);
    DrawCord(canvas, Steel, [&] { canvas.Move(-28, -42).Curve(-20, -52, -12, -52, -6, -50); }, 7);
    DrawCord(canvas, Leather, [&] { canvas.Move(-10, -51).Line(0, -49); }, 11);
    // The shield follows the handlebar and the body and so lies in front of both. Its foot spreads
    // out to x -60 over the front wheel, which was painted at the start.
    const auto shield = [&] {
        canvas.Move(-30, -42).Curve(-20, -40, -16, -30, -18, -18).Line(-14, 30).Curve(-24, 40, -36, 22, -60, 40);
        canvas.Curve(-62, 18, -50, 12, -46, 4).Curve(-42, -14, -40, -30, -30, -42);
    };
    DrawBody(canvas, Peppermint, shield, 8);
    canvas.Move(-32, -18).Line(-34, 10).Stroke(White.Fade(.8), 5);
    DrawBall(canvas, Sun, -37, -36, 10);
    canvas.Move(34, 8).Line(50, 8).Stroke(White.Fade(.8), 5);
}

void DrawCar(Canvas& canvas)
{
    const Inside here(canvas, 0, -2);
    const auto body = [&] {
        canvas.Move(-64, 34).Curve(-68, 4, -54, -4, -38, -6).Curve(-30, -38, -16, -48, 8, -48);
        canvas.Curve(32, -48, 42, -34, 48, -6).Curve(64, -4, 68, 12, 64, 34).Close();
    };
    DrawBody(canvas, Lacquer, body, 14);
    // The two panes end at x 0 and 12, which leaves the red between them as the door post. The
    // door line and the handle below are placed to match it.
    DrawBody(canvas, Pane, [&] { canvas.Move(-28, -6).Curve(-22, -30, -14, -38, 0, -38).Line(0, -6).Close(); }, 4);
    DrawBody(canvas, Pane, [&] { canvas.Move(12, -38).Curve(26, -38, 32, -28, 37, -6).Line(12, -6).Close(); }, 4);
    canvas.Move(-16, -12).Line(-8, -32).Stroke(White.Fade(.8), 5);
    canvas.Move(6, 0).Line(6, 30).Stroke(Lacquer.dark.Fade(.6), 3);
    canvas.Move(13, 7).Line(22, 7).Stroke(Cream.light, 5);
    DrawCord(canvas, Steel, [&] { canvas.Move(-62, 34).Line(62, 34); }, 8);
    DrawBall(canvas, Sun, -54, 10, 9);
    DrawBody(canvas, Rose, [&] { canvas.Oval(61, 10, 5, 8); }, 3);
    // The wheels come last, over the body and the steel sill, so no wheel arches need to be cut
    // out of the body.
    for (const double x : {-34., 34.})
        DrawTyre(canvas, x, 38, 19, Cream);
}

void DrawTractor(Canvas& canvas)
{
    const Inside here(canvas, 0, 4, .94);
    DrawCord(canvas, Iron, [&] { canvas.Move(-34, 0).Line(-34, -36).Line(-38, -42); }, 8);
    DrawBody(canvas, Pane, [&] { canvas.Lines({{2, -50}, {46, -50}, {52, 6}, {-6, 6}}).Close(); }, 5);
    // The three posts share one path but are separate strokes, as a Move starts each of them. They
    // go over the glass, and the roof painted later hides their upper ends.
    const auto posts = [&] { canvas.Move(4, -48).Line(-4, 4).Move(32, -48).Line(34, 4).Move(45, -48).Line(52, 4); };
    DrawCord(canvas, Enamel, posts, 6);
    canvas.Move(10, -8).Line(20, -38).Stroke(White.Fade(.8), 5);
    DrawBody(canvas, Enamel, [&] { canvas.Rect({-8, -62, 66, 15}, 7); }, 5);
    const auto body = [&] {
        canvas.Move(-62, 34).Curve(-66, 0, -60, -10, -44, -10).Line(4, -12).Line(56, -2).Line(56, 34).Close();
    };
    DrawBody(canvas, Enamel, body, 12);
    for (const double y : {4., 13., 22.})
        canvas.Move(-46, y).Line(-26, y).Stroke(Enamel.dark.Fade(.75), 4);
    DrawBall(canvas, Sun, -59, 6, 7);
    // The centre is worked out from the ground line at y 61, so wheels of unequal size stand
    // level: radius 19 puts it at 42 and radius 32 at 29.
    for (const auto& [x, radius] : {std::pair(-40., 19.), {28., 32.}}) {
        for (int tread = 0; tread < 14; ++tread) {
            // Nested inside the frame at the top of the function, so the scale of .94 still
            // applies to the wheels.
            const Inside here(canvas, x, 61 - radius, 1, tread * 2 * Pi / 14);
            // The block reaches from 4 inside the radius to 4 outside it. The tyre is painted next
            // with a radius 1 smaller, hides the inner part and leaves teeth 5 high.
            canvas.Rect({-3, -radius - 4, 6, 8}, 2).Fill(Rubber.dark);
        }
        DrawTyre(canvas, x, 61 - radius, radius - 1, Sun);
    }
}

void DrawBus(Canvas& canvas)
{
    // The body's roof at y -48 covers the lower part of this box, so a strip of 8 shows above it.
    DrawBody(canvas, Cobalt, [&] { canvas.Rect({-46, -56, 92, 20}, 8); }, 5);
    const auto body = [&] {
        canvas.Move(-64, 42).Line(-64, -20).Curve(-62, -42, -54, -48, -40, -48).Line(50, -48);
        canvas.Curve(62, -48, 65, -42, 65, -32).Line(65, 42).Close();
    };
    DrawBody(canvas, Sun, body, 14);
    // Runs from -64 to 65, exactly the straight sides of the body, so it needs no clip. If the
    // body's width changes, this has to change as well.
    canvas.Rect({-64, 14, 129, 9}).Fill(Cobalt.main);
    const auto windscreen = [&] {
        canvas.Move(-59, 4).Line(-59, -18).Curve(-57, -34, -52, -38, -40, -38).Line(-36, -38).Line(-36, 4).Close();
    };
    DrawBody(canvas, Pane, windscreen, 4);
    for (const double x : {0., 31.})
        DrawBody(canvas, Pane, [&] { canvas.Rect({x, -36, 25, 28}, 5); }, 4);
    // The door is painted after the blue band and interrupts it. The line that follows splits the
    // door in the middle, at -28 + 21 / 2 = -17.5.
    DrawBody(canvas, Pane, [&] { canvas.Rect({-28, -36, 21, 72}, 5); }, 4);
    canvas.Move(-17.5, -34).Line(-17.5, 34).Stroke(Pane.dark, 3);
    for (const double x : {-51., 6., 37.})
        canvas.Move(x, -14).Line(x + 8, -30).Stroke(White.Fade(.85), 5);
    DrawBall(canvas, Cream, -57, 29, 7);
    DrawCord(canvas, Steel, [&] { canvas.Move(-62, 43).Line(62, 43); }, 7);
    for (const double x : {-34., 38.})
        DrawTyre(canvas, x, 44, 17, Lacquer);
}

void DrawTram(Canvas& canvas)
{
    // The ground widens from 68 at y 46 to 124 at y 66, and the rails spread from 18 to 36 on
    // either side, which makes the track seem to run away behind the tram.
    canvas.Lines({{-34, 46}, {34, 46}, {62, 66}, {-62, 66}}).Close().Fill(Rubber.main);
    BothSides(canvas, [&] { canvas.Move(18, 48).Line(36, 65).Stroke(Steel.light, 5); });
    const auto pantograph = [&] {
        canvas.Move(-12, -44).Line(12, -54).Move(12, -44).Line(-12, -54).Move(-20, -60).Line(20, -60);
    };
    DrawCord(canvas, Iron, pantograph, 5);
    const auto body = [&] {
        canvas.Move(-42, 46).Line(-47, -8).Curve(-46, -44, -32, -50, 0, -50).Curve(32, -50, 46, -44, 47, -8);
        canvas.Line(42, 46).Curve(30, 54, -30, 54, -42, 46);
    };
    DrawBody(canvas, Cobalt, body, 12);
    {
        // The cream and gold areas are plain rectangles wider than the tram; the clip gives them
        // the curved roof and the slanting sides. The gold starts at y 6, where the cream ends.
        const Inside clipped(canvas, body);
        canvas.Rect({-60, -60, 120, 66}).Fill(Cream.light.Fade(.9));
        canvas.Rect({-60, 6, 120, 6}).Fill(Gilt.main);
    }
    DrawBody(canvas, Gilt, [&] { canvas.Rect({-26, -47, 52, 15}, 7); }, 4);
    const auto windscreen = [&] {
        canvas.Move(-37, 0).Curve(-36, -18, -34, -26, -28, -26).Line(28, -26).Curve(34, -26, 36, -18, 37, 0).Close();
    };
    DrawBody(canvas, Pane, windscreen, 4);
    canvas.Move(-24, -6).Line(-14, -21).Stroke(White.Fade(.85), 6);
    DrawBall(canvas, Gilt, 0, 24, 11);
    BothSides(canvas, [&] { DrawBall(canvas, Cream, 29, 32, 7); });
    DrawCord(canvas, Iron, [&] { canvas.Move(-38, 47).Line(38, 47); }, 8);
}

void DrawSteamTrain(Canvas& canvas)
{
    for (const auto& [x, y, size] : {std::tuple(-10., -52., 12.), {-24., -56., 10.}, {-36., -50., 9.}})
        DrawBody(canvas, Smoke, [&] { canvas.Oval(x, y, size, size * .9); }, 6);
    // The funnel's foot at y -14 reaches below the boiler's top at -20, so the boiler painted next
    // closes the joint. The smoke came earlier and rises from behind the funnel's rim.
    DrawBody(canvas, Iron, [&] { canvas.Lines({{-48, -42}, {-26, -42}, {-30, -14}, {-44, -14}}).Close(); });
    DrawBody(canvas, Enamel, [&] { canvas.Rect({-60, -20, 76, 46}, 18); }, 12);
    for (const double x : {-34., -12.})
        canvas.Rect({x, -18, 6, 42}).Fill(Gilt.main);
    DrawBody(canvas, Gilt, [&] { canvas.Oval(-8, -22, 11, 10); }, 4);
    DrawBody(canvas, Lacquer, [&] { canvas.Rect({10, -44, 48, 72}, 5); });
    DrawBody(canvas, Pane, [&] { canvas.Rect({20, -32, 28, 25}, 5); }, 4);
    canvas.Move(27, -13).Line(34, -26).Stroke(White.Fade(.85), 5);
    canvas.Star(34, 9, 11).Fill(Gilt.main);
    DrawBody(canvas, Gilt, [&] { canvas.Rect({4, -56, 61, 14}, 7); }, 4);
    DrawBody(canvas, Lacquer, [&] { canvas.Lines({{-60, 26}, {62, 26}, {62, 38}, {-48, 38}, {-65, 56}}).Close(); }, 4);
    // The wheels share a ground line at y 60: radius 15 puts the centre at 45, radius 20 at 40.
    for (const auto& [x, radius] : {std::pair(-32., 15.), {0., 15.}, {38., 20.}})
        DrawTyre(canvas, x, 60 - radius, radius, Gilt);
    // The rod lies over the wheels, so it must come after them. At y 45 it passes through the
    // centres of the two small wheels and 5 below that of the large one.
    DrawCord(canvas, Steel, [&] { canvas.Move(-32, 45).Line(38, 45); }, 5);
}

constexpr OwnEmoji Items[] = {
    {"🛞", DrawWheel}, {"🛹", DrawSkateboard}, {"🛴", DrawScooter}, {"🚲", DrawBicycle}, {"🛵", DrawMoped},
    {"🚗", DrawCar},   {"🚜", DrawTractor},    {"🚌", DrawBus},     {"🚊", DrawTram},    {"🚂", DrawSteamTrain},
};

} // namespace

std::span<const OwnEmoji> WheelItems()
{
    // The table has static storage, so callers may keep the span; its elements are const and
    // cannot be changed through it.
    return Items;
}

} // namespace fernhill::art
