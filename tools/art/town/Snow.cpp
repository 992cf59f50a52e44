/*
 * Lays snow on a drawing, and draws icicles, drifts and boulders. DrawSnowed records the drawing
 * as a paint, puts it down and has CoverUpperEdges mask two layers of colour with it, first a
 * bluish one and then a thinner white one. Drift and boulder are painted straight onto the canvas
 * from back to front: shadow, body, light parts.
 */
#include "art/town/Snow.h"

#include "art/Dice.h"

#include <algorithm>
#include <cmath>

namespace fernhill::art {

namespace {

// What of a drawing lies less than `thickness` below its upper edges. The lower edge of that is wavy.
void CoverUpperEdges(Canvas& canvas, const Paint& drawing, Colour colour, double thickness, double bare)
{
    constexpr double Strip = 1.5;
    cairo_t* const cairo = canvas.Cairo();
    double x1, y1, x2, y2;
    cairo_clip_extents(cairo, &x1, &y1, &x2, &y2);
    // The colour is masked in a group of its own, or the operators below would eat into the
    // canvas. Popping the group also restores operator and antialiasing.
    cairo_push_group(cairo);
    canvas.Cover(colour);
    cairo_set_operator(cairo, CAIRO_OPERATOR_DEST_IN);
    // Multiplies the snow's alpha by the drawing's four times: a shadow of .28 leaves about .006,
    // while opaque parts keep all their snow.
    for (int i = 0; i < 4; ++i) // none on shadows and smoke
        canvas.Cover(drawing);
    // Against the drawing moved up by `bare`, snow stays only where there is still drawing that
    // far below it.
    if (bare > 0) {
        Inside higher(canvas, 0, -bare);
        canvas.Cover(drawing);
    }
    cairo_set_operator(cairo, CAIRO_OPERATOR_DEST_OUT);
    cairo_set_antialias(cairo, CAIRO_ANTIALIAS_NONE);
    for (double x = x1; x < x2; x += Strip) {
        // A point loses its snow if the drawing also covers the point `deep` above it. The sines
        // keep `deep` between .56 and 1.44 of the thickness, so 4.5 to 11.5 for 8.
        const double deep = thickness * (1 + .28 * std::sin(x / 9.5 + 1) + .16 * std::sin(x / 4.1));
        Inside strip(canvas);
        canvas.Rect({x, y1, Strip, y2 - y1}).Clip();
        canvas.Translate(0, deep);
        canvas.Cover(drawing);
    }
    cairo_pop_group_to_source(cairo);
    cairo_paint(cairo);
}

} // namespace

void DrawSnowed(Canvas& canvas, const std::function<void(Canvas&)>& draw, double thickness, double bare)
{
    cairo_t* const cairo = canvas.Cairo();
    cairo_push_group(cairo);
    draw(canvas);
    const Paint drawing(cairo_pop_group(cairo));
    canvas.Cover(drawing);
    // Both layers follow the same wave. The shade is thicker and leaves less bare, so it shows as
    // a rim below the white, which must come second.
    CoverUpperEdges(canvas, drawing, SnowShade, thickness + 2.6, bare * .75);
    CoverUpperEdges(canvas, drawing, Snow, thickness, bare);
}

void DrawIcicles(Canvas& canvas, double x, double y, double width, double longest)
{
    const int count = std::max(2, int(width / 8));
    for (int i = 0; i < count; ++i) {
        // The remainders run 2, 0, 5, 3, 1, 6, 4 and repeat, so neighbours differ without dice:
        // for a `longest` of 20 the first three are 12, 8 and 18.
        const double at = x + (i + .5) * width / count, length = longest * (.4 + .6 * ((i * 5 + 2) % 7) / 6.);
        canvas.Lines({{at - 3, y}, {at, y + length}, {at + 3, y}}).Close();
        canvas.Fill(Down(y, y + longest, {Rgb(0xEAF6FD), Rgb(0xA9D3EA)}));
        canvas.Move(at - 1, y + 1).Line(at - .4, y + length * .6).Stroke(White.Fade(.8), 1);
    }
}

void DrawDrift(Canvas& canvas, double x, double foot, double width, double height)
{
    // `lower` drops both ends below the foot, and `share` shrinks the heap around x.
    const auto heap = [&](double lower, double share) {
        const double w = width * share, h = height * share;
        canvas.Move(x - w / 2, foot + lower)
            .Curve(x - w * .36, foot - h * .5, x - w * .24, foot - h, x - w * .06, foot - h * .92);
        canvas.Curve(x + w * .1, foot - h * .84, x + w * .16, foot - h * .46, x + w * .28, foot - h * .44);
        canvas.Curve(x + w * .4, foot - h * .42, x + w * .44, foot - h * .1, x + w / 2, foot + lower).Close();
    };
    canvas.Oval(x + 4, foot + 3, width * .52, 7).Fill(SlateShade.Fade(.2));
    heap(5, 1);
    canvas.Fill(Down(foot - height, foot + 5, {SnowShade, DeepSnowShade}));
    heap(0, .97);
    canvas.Fill(Down(foot - height, foot, {Snow, Rgb(0xE4F0F8)}));
    canvas.Move(x - width * .3, foot - height * .5)
        .Curve(x - width * .22, foot - height * .8, x - width * .14, foot - height * .84, x - width * .06,
               foot - height * .78);
    canvas.Stroke(White, 3);
}

// A lit side, a shaded one and a flat top.
void DrawBoulder(Canvas& canvas, double x, double foot, double width, double height, unsigned seed, bool snowed)
{
    Dice dice(seed);
    const double w = width / 2, h = height;
    // The ranges don't overlap, so the corners keep their order from left to right whatever is
    // rolled. The rolls are taken in this order; another order would reshape the boulders of
    // existing seeds.
    const double left = dice.Between(.74, .9), top = dice.Between(-.5, -.3), right = dice.Between(.24, .48),
                 edge = dice.Between(-.1, .18), shoulder = dice.Between(.5, .72);
    Inside here(canvas, x, foot);
    canvas.Oval(4, 2, w * 1.06, std::min(9., h * .2)).Fill(SlateShade.Fade(.24));
    const double round = std::min(9., height * .14);
    canvas
        .Lines({{-w, 0},
                {-w * left, -h * shoulder},
                {w * top, -h},
                {w * right, -h * .96},
                {w * .86, -h * (shoulder - .08)},
                {w, 0}})
        .Close();
    canvas.StrokeAndFill(Down(-h, 0, {Mix(Rock.main, Rock.light, .3), Rock.dark}), round,
                         Down(-h, 0, {Rock.main, Mix(Rock.main, Rock.dark, .5)}));
    canvas.Lines({{-w, 0}, {-w * left, -h * shoulder}, {w * top, -h}, {w * edge, -h * .62}, {w * (edge - .14), 0}})
        .Close();
    canvas.Fill(Down(-h, 0, {Rock.light, Rock.main}));
    canvas
        .Lines(
            {{w * right, -h * .96}, {w * .86, -h * (shoulder - .08)}, {w, 0}, {w * .5, 0}, {w * (edge + .3), -h * .55}})
        .Close();
    canvas.Fill(Down(-h, 0, {Mix(Rock.main, Rock.dark, .45), Rock.dark}));
    if (!snowed)
        return;
    const double deep = std::min(15., h * .26);
    // Reuses the rolled corners, so it fits the boulder. `lower` moves the ends and the lower edge
    // but not the crest, so the shaded cap shows 3 units below the white one.
    const auto cap = [&](double lower) {
        canvas.Move(-w * left - 2, -h * shoulder + lower);
        canvas.Curve(-w * .6, -h - deep * .3, w * top, -h - deep * .62, 0, -h - deep * .62);
        canvas.Curve(w * .4, -h - deep * .6, w * .7, -h * .8, w * .88, -h * (shoulder - .12) + lower);
        canvas.Curve(w * .64, -h * .7 + lower, w * .56, -h * .86 + lower + deep, w * .34, -h + deep * .9 + lower);
        canvas.Curve(w * .1, -h + deep * .5 + lower, 0, -h + deep * 1.7 + lower, -w * .26, -h + deep + lower);
        canvas.Curve(-w * .46, -h + deep * .9 + lower, -w * .6, -h * shoulder + deep * .7 + lower, -w * left - 2,
                     -h * shoulder + lower);
    };
    cap(3);
    canvas.Fill(SnowShade);
    cap(0);
    canvas.Fill(Snow);
}

} // namespace fernhill::art
