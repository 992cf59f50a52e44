/*
 * Draws football-themed pictures, from a ticket to a crown, and publishes them as a table that
 * pairs an emoji with the function that paints it. Painting goes back to front: later shapes cover
 * the loose ends of earlier ones, so the order of calls is part of each picture. Nothing is kept
 * between drawings, and an Inside object affects the canvas only until its scope ends. The ball
 * alone is computed rather than laid out by hand: CornersOfIcosahedron yields the points, OnBall
 * projects them and DrawFootball joins them.
 */
#include "art/items/Bodies.h"
#include "art/items/Chains.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <vector>

namespace fernhill::art {
namespace {

// A Tone lists its light, main and dark colours in that order.
constexpr Tone Azure{Rgb(0x8CCBF8), Rgb(0x3888DA), Rgb(0x1C478E)}, Sunny{Rgb(0xFFEE86), Rgb(0xFFC023), Rgb(0xB9640C)};

void DrawTicket(Canvas& canvas)
{
    const Inside turned(canvas, 0, 0, 1, -.3);
    const auto paper = [&] {
        // Control points at x = 46 pull the side in from 62 to (62 + 3 * 46 + 3 * 46 + 62) / 8 =
        // 50, which makes the notch.
        canvas.Move(-62, -35).Line(62, -35).Line(62, -12).Curve(46, -12, 46, 12, 62, 12).Line(62, 35).Line(-62, 35);
        canvas.Line(-62, 12).Curve(-46, 12, -46, -12, -62, -12).Close();
    };
    DrawBody(canvas, Sunny, paper);
    for (double y = -27; y < 30; y += 13)
        canvas.Move(24, y).Line(24, y + 3).Stroke(Sunny.dark, 4.5);
    DrawBody(canvas, Lacquer, [&] { StarPath(canvas, -14, 2, 23); }, 5);
    // The middle rule stops at 42 instead of 48, because the notch reaches in to x = 50 at that
    // height.
    for (const double y : {-14., 0., 14.})
        canvas.Move(36, y).Line(y == 0 ? 42 : 48, y).Stroke(Sunny.dark, 5);
}

void DrawMegaphone(Canvas& canvas)
{
    const Inside turned(canvas, -2, 2, 1, -.32);
    // The grip goes first, so that the cone hides both its upper ends.
    DrawCord(canvas, Iron, [&] { canvas.Move(-22, 16).Line(-16, 46).Line(-2, 44).Line(-2, 20); }, 9);
    DrawBody(canvas, Lacquer, [&] { canvas.Rect({-66, -17, 26, 34}, 9); }, 6);
    DrawBody(
        canvas, Cream,
        [&] {
            canvas.Move(-46, -20)
                .Curve(-16, -22, 14, -34, 40, -54)
                .Line(40, 54)
                .Curve(14, 34, -16, 22, -46, 20)
                .Close();
        },
        14);
    // The band's edges retrace the cone between x = -26 and 4, so the two curves have to change
    // together.
    DrawBody(canvas, Azure, [&] {
        canvas.Move(-26, -22).Curve(-18, -24, -6, -27, 4, -32).Line(4, 32).Curve(-6, 27, -18, 24, -26, 22).Close();
    });
    DrawBody(canvas, Lacquer, [&] { canvas.Oval(42, 0, 20, 56); }, 5);
    canvas.Oval(45, 0, 12, 44).Fill(Lacquer.dark);
    DrawBody(canvas, Sunny, [&] { canvas.Oval(42, 0, 7, 11); }, 3);
}

void DrawCornerFlag(Canvas& canvas)
{
    DrawCord(canvas, Cream, [&] { canvas.Move(-42, -56).Line(-42, 58); }, 12);
    // The pole is 12 wide around x = -42, so a band that fits it runs from -48 to -36.
    for (const double y : {24., 42.})
        canvas.Rect({-48, y, 12, 9}).Fill(Azure.main);
    const auto cloth = [&] {
        canvas.Move(-38, -60).Curve(-14, -74, 6, -48, 28, -50).Curve(46, -50, 56, -42, 70, -26);
        canvas.Curve(48, -18, 36, 6, 14, 10).Curve(-6, 12, -18, 16, -38, 18).Close();
    };
    DrawBody(canvas, {Rgb(0xFF8A72), Rgb(0xF23A38), Rgb(0x96182F)}, cloth, 12);
    DrawBody(canvas, Sunny, [&] { StarPath(canvas, -8, -20, 21); }, 4);
    DrawBall(canvas, Gilt, -42, -58, 9);
}

void DrawBoot(Canvas& canvas)
{
    constexpr Tone Leather{Rgb(0x7CCBFF), Rgb(0x1E86EA), Rgb(0x153C90)};
    const Inside here(canvas, 0, 4, 1, .1);
    const auto tongue = [&] {
        canvas.Move(-20, -20).Line(-13, -44).Curve(-8, -56, 8, -50, 6, -38).Line(12, -20).Close();
    };
    DrawBody(canvas, Lacquer, tongue, 4);
    canvas.Move(-62, -30).Curve(-48, -26, -30, -24, -12, -36).Line(0, 0).Line(-60, 0).Close(); // its lining
    // Stroke and fill share one colour, so the shape simply grows by half the stroke, one Rim, on
    // every side.
    canvas.StrokeAndFill(Leather.dark, 2 * Rim, Leather.dark);
    const auto upper = [&] {
        canvas.Move(-71, -28).Curve(-71, -42, -59, -42, -54, -32).Curve(-44, -8, -24, -6, -14, -24);
        canvas.Curve(-9, -35, 3, -36, 12, -29).Curve(28, -16, 44, -14, 58, -8).Curve(78, 0, 84, 14, 76, 28);
        canvas.Line(-66, 28).Curve(-74, 12, -64, -8, -71, -28);
    };
    DrawBody(canvas, Leather, upper, 12);
    {
        // Toe and heel overrun the boot and rely on this clip for their outer edge. The scope
        // closes before the laces, which may stick out.
        const Inside clipped(canvas, upper);
        canvas.Move(50, 30).Curve(44, 14, 54, 0, 70, -6).Line(90, 0).Line(90, 40).Close(); // toe and heel
        canvas.Move(-80, 0).Curve(-54, -2, -44, 10, -44, 30).Line(-80, 40).Close().Fill(White);
    }
    for (const double x : {0., 14., 28.})
        DrawCord(canvas, Cream, [&] { canvas.Move(x - 2, x * .36 - 10).Line(x + 9, x * .5 - 27); }, 6);
    DrawBody(canvas, Sunny, [&] { StarPath(canvas, -19, 7, 14); }, 3);
    const auto sole = [&] {
        canvas.Move(-68, 18).Curve(-40, 24, 40, 24, 77, 16).Curve(78, 30, 70, 32, 60, 32);
        canvas.Line(-54, 32).Curve(-66, 32, -68, 28, -68, 18);
    };
    const auto studs = [&] {
        for (const double x : {-51., -29., 20., 42., 62.})
            canvas.Lines({{x - 8, 24}, {x + 8, 24}, {x + 5, 44}, {x - 5, 44}}).Close();
    };
    // The studs start at y = 24, and the sole, painted next, covers them down to 32.
    DrawBody(canvas, Lacquer, studs, 4);
    DrawBody(canvas, Lacquer, sole, 5);
}

// A point in space around the ball's centre, with z growing towards the viewer.
struct Spot {
    double x, y, z;
};

// Turned a little, so that no corner looks straight at us.
std::vector<Spot> CornersOfIcosahedron()
{
    // Without the turn, the edge from (0, -1, phi) to (0, 1, phi) would have its middle at (0, 0,
    // phi), on the line of sight, and OnBall would divide by an across of zero.
    constexpr double Yaw = .22, Pitch = .32;
    std::vector<Spot> corners;
    // Two signs, two signs and three cyclic orders of (0, 1, phi) make the 12 corners. Neighbours
    // are 2 apart, and turning them keeps that distance.
    for (const double a : {-1., 1.})
        for (const double b : {-std::numbers::phi, std::numbers::phi})
            for (const auto& [x, y, z] : {Spot{0, a, b}, {a, b, 0}, {b, 0, a}}) {
                const double ahead = z * std::cos(Yaw) - x * std::sin(Yaw);
                corners.push_back({x * std::cos(Yaw) + z * std::sin(Yaw), y * std::cos(Pitch) - ahead * std::sin(Pitch),
                                   ahead * std::cos(Pitch) + y * std::sin(Pitch)});
            }
    return corners;
}

// Where one sees a spot between two others on a ball, from so many radii away.
Point OnBall(double radius, const Spot& from, const Spot& to, double share)
{
    constexpr double Distance = 3;
    const Spot at{std::lerp(from.x, to.x, share), std::lerp(from.y, to.y, share), std::lerp(from.z, to.z, share)};
    // Only the direction of the spot counts, so a point on a straight edge needs no lifting to the
    // surface first. Here near is the cosine of its angle to the line of sight.
    const double near = at.z / std::hypot(at.x, at.y, at.z), across = std::hypot(at.x, at.y);
    // The perspective is scaled so that the visible rim lands at exactly 1. From 3 radii away the
    // rim lies at near = 1/3, where sqrt(8 * 8/9) / (8/3) = 1; spots beyond it are held on the
    // rim. At near = .8 the result is about .77.
    const double reach =
        near * Distance < 1 ? 1 : std::sqrt((Distance * Distance - 1) * (1 - near * near)) / (Distance - near);
    return {at.x / across * reach * radius, at.y / across * reach * radius};
}

// A patch lies around each corner of an icosahedron, and a seam along each of its edges.
void DrawFootball(Canvas& canvas)
{
    constexpr Tone Leather{White, Rgb(0xF6F1F2), Rgb(0x4C4668)}, Patch{Rgb(0x5D5878), Rgb(0x312C46), Rgb(0x1E1A30)};
    constexpr double Radius = 65;
    const auto ball = [&] { canvas.Oval(0, 0, Radius, Radius); };
    DrawBody(canvas, Leather, ball, 18);
    const Inside clipped(canvas, ball);
    const std::vector<Spot> corners = CornersOfIcosahedron();
    for (const Spot& corner : corners) {
        if (corner.z < 0)
            continue;
        std::vector<Point> patch;
        for (const Spot& other : corners) {
            // The five neighbours are 2 away, the corner itself 0, and the next corners about
            // 3.24, so these bounds pick the neighbours alone.
            const double apart = std::hypot(corner.x - other.x, corner.y - other.y, corner.z - other.z);
            if (apart < 1 || apart > 2.1)
                continue;
            // The patch ends .32 of the way along the edge, and the seam goes on to the middle.
            // The neighbour adds the other half if it is drawn too.
            patch.push_back(OnBall(Radius, corner, other, .32));
            const Point halfway = OnBall(Radius, corner, other, .5);
            canvas.Move(patch.back().x, patch.back().y).Line(halfway.x, halfway.y).Stroke(Patch.main, 4);
        }
        const Point middle = OnBall(Radius, corner, corner, 0);
        // Neighbours arrive in the order of the corner list, so they are sorted by angle around
        // the patch's middle; otherwise its outline would cross itself.
        std::ranges::sort(patch, {}, [&](const Point& at) { return std::atan2(at.y - middle.y, at.x - middle.x); });
        SoftPath(canvas, patch, 3);
        // The glow has the same centre for every patch, which lights them as parts of one ball.
        canvas.StrokeAndFill(Patch.main, 3, Glow(-20, -28, 90, {Patch.light, Patch.main, Patch.dark}));
    }
    canvas.Cover(Glow(-14, -18, 84, {{.65, Leather.dark.Fade(0)}, {1, Leather.dark.Fade(.3)}}));
    canvas.Cover(Glow(-26, -34, 34, {White.Fade(.5), White.Fade(0)}));
}

void DrawMedalOfHonour(Canvas& canvas)
{
    DrawBody(canvas, Azure, [&] { canvas.Lines({{-27, -58}, {27, -58}, {27, -24}, {0, -6}, {-27, -24}}).Close(); });
    canvas.Lines({{-10, -57}, {10, -57}, {10, -14}, {0, -8}, {-10, -14}}).Close().Fill(White);
    canvas.Lines({{-5, -57}, {5, -57}, {5, -12}, {0, -8}, {-5, -12}}).Close().Fill(Lacquer.main);
    // The bar covers the flat tops of ribbon and stripes, and the star after it covers the
    // ribbon's point.
    DrawBody(canvas, Gilt, [&] { canvas.Rect({-33, -64, 66, 12}, 6); }, 4);
    DrawBody(canvas, Gilt, [&] { StarPath(canvas, 0, 24, 47); }, 9);
    DrawBody(canvas, Lacquer, [&] { canvas.Oval(0, 23, 17, 17); }, 5);
    canvas.Star(0, 24, 10).Fill(White);
}

void DrawCup(Canvas& canvas)
{
    BothSides(canvas,
              [&] { DrawCord(canvas, Sunny, [&] { canvas.Move(36, -44).Curve(76, -56, 70, -4, 30, 0); }, 10); });
    DrawBody(canvas, Sunny, [&] { canvas.Lines({{-9, 14}, {9, 14}, {16, 42}, {-16, 42}}).Close(); }, 6);
    const auto bowl = [&] {
        canvas.Move(-44, -54).Line(44, -54).Curve(46, -18, 30, 22, 0, 22).Curve(-30, 22, -46, -18, -44, -54);
    };
    DrawBody(canvas, Sunny, bowl, 14);
    // This oval hides the bowl's flat top, and the darker one inside it makes the cup look hollow.
    DrawBody(canvas, Sunny, [&] { canvas.Oval(0, -54, 46, 10); }, 4);
    canvas.Oval(0, -53, 37, 5).Fill(Sunny.dark);
    DrawBody(canvas, Cream, [&] { StarPath(canvas, 0, -16, 20); }, 4);
    canvas.Move(-32, -38).Curve(-31, -22, -27, -8, -20, 0).Stroke(White.Fade(.85), 6);
    DrawBody(canvas, Lacquer, [&] { canvas.Lines({{-28, 42}, {28, 42}, {36, 63}, {-36, 63}}).Close(); }, 7);
    canvas.Rect({-15, 48, 30, 9}, 3).Fill(Sunny.light);
}

void DrawCrown(Canvas& canvas)
{
    constexpr Tone Velvet{Rgb(0xE07AA8), Rgb(0xB02F6C), Rgb(0x6A1646)};
    DrawBody(canvas, Velvet, [&] { canvas.Move(-48, 30).Curve(-56, -42, 56, -42, 48, 30).Close(); });
    const auto gold = [&] {
        canvas.Move(-50, 50).Line(-62, -26).Line(-32, 6).Line(0, -46).Line(32, 6).Line(62, -26).Line(50, 50);
        canvas.Curve(28, 62, -28, 62, -50, 50);
    };
    DrawBody(canvas, Sunny, gold, 12);
    canvas.Move(-49, 28).Curve(-26, 39, 26, 39, 49, 28).Stroke(Sunny.dark.Fade(.7), 4);
    for (const auto& [x, y, radius] : {std::tuple(-61., -32., 9.), {61., -32., 9.}, {0., -51., 11.}})
        DrawBall(canvas, Cream, x, y, radius);
    DrawBall(canvas, RedFruit, 0, 11, 12);
    for (const double x : {-29., 29.})
        DrawBall(canvas, Azure, x, 17, 8);
    // The row follows the sagging lower edge of the band: y is about 45.6 at x = 12 but 42.1 at x
    // = 36.
    for (const double x : {-36., -12., 12., 36.})
        DrawBall(canvas, Enamel, x, 46 - x * x * .003, 6);
}

constexpr OwnEmoji Items[] = {
    {"🎟️", DrawTicket},   {"📣", DrawMegaphone},     {"🚩", DrawCornerFlag}, {"👟", DrawBoot},
    {"⚽", DrawFootball}, {"🎖️", DrawMedalOfHonour}, {"🏆", DrawCup},        {"👑", DrawCrown},
};

} // namespace

// The span refers to a constant array that lasts as long as the program, so callers may keep it
// and have nothing to free.
std::span<const OwnEmoji> FootballItems()
{
    return Items;
}

} // namespace fernhill::art
