#include "art/Dice.h"
#include "art/Kinds.h"
#include "art/Scenery.h"

#include <algorithm>
#include <cmath>

namespace fernhill::art {
namespace {

using Way = std::vector<Point>;

struct Plaza {
    Point middle;
    double radiusX, radiusY;
};

struct Land {
    double width, height;
    unsigned seed;
    std::vector<Way> paths, rivers;
    std::vector<Plaza> plazas;
};

// A smooth line through all points.
Canvas& WayPath(Canvas& canvas, const Way& way)
{
    const auto at = [&way](std::size_t index) { return way[std::min(index, way.size() - 1)]; };
    canvas.Move(way[0].x, way[0].y);
    for (std::size_t i = 0; i + 1 < way.size(); ++i) {
        const Point before = at(i ? i - 1 : 0), from = at(i), to = at(i + 1), after = at(i + 2);
        canvas.Curve(from.x + (to.x - before.x) / 6, from.y + (to.y - before.y) / 6, to.x - (after.x - from.x) / 6,
                     to.y - (after.y - from.y) / 6, to.x, to.y);
    }
    return canvas;
}

double Distance(Point a, Point b)
{
    return std::hypot(a.x - b.x, a.y - b.y);
}

Point NearestOn(const Way& way, Point point)
{
    Point nearest = way[0];
    for (std::size_t i = 0; i + 1 < way.size(); ++i) {
        const Point a = way[i], b = way[i + 1];
        const double dx = b.x - a.x, dy = b.y - a.y;
        const double t = std::clamp(((point.x - a.x) * dx + (point.y - a.y) * dy) / (dx * dx + dy * dy), 0., 1.);
        const Point candidate{a.x + t * dx, a.y + t * dy};
        if (Distance(candidate, point) < Distance(nearest, point))
            nearest = candidate;
    }
    return nearest;
}

// From a front step to the nearest path.
Way WayHome(const std::vector<Way>& paths, Point step)
{
    Point gate = NearestOn(paths[0], step);
    for (const Way& path : paths)
        if (const Point candidate = NearestOn(path, step); Distance(candidate, step) < Distance(gate, step))
            gate = candidate;
    return {step, gate};
}

bool IsMeadow(const Land& land, Point point)
{
    const auto away = [point](double distance) {
        return [=](const Way& way) { return Distance(NearestOn(way, point), point) > distance; };
    };
    return std::ranges::all_of(land.paths, away(66)) && std::ranges::all_of(land.rivers, away(125)) &&
           std::ranges::all_of(land.plazas, [point](const Plaza& plaza) {
               const Point away{(point.x - plaza.middle.x) / plaza.radiusX, (point.y - plaza.middle.y) / plaza.radiusY};
               return std::hypot(away.x, away.y) > 1.3;
           });
}

void DrawMeadow(Canvas& canvas, const Land& land, Dice& dice)
{
    canvas.Cover(Down(0, land.height, {Rgb(0xC3E28E), Rgb(0xA8D67C), Rgb(0x93C86F)}));
    const int patches = static_cast<int>(land.width * land.height / 56000);
    for (int i = 0; i < patches; ++i) {
        const double radius = dice.Between(90, 230);
        Inside patch(canvas, dice.Between(0, land.width), dice.Between(0, land.height));
        canvas.Scale(1, .55);
        canvas.Rect({-radius, -radius, 2 * radius, 2 * radius})
            .Fill(Glow(0, 0, radius, {(i % 2 ? Rgb(0xE4F2A4) : Rgb(0x6FB257)).Fade(.34), Rgb(0xA8D67C).Fade(0)}));
    }
}

struct Layer {
    double width;
    Colour colour;
    double down;
};

void DrawRivers(Canvas& canvas, const Land& land, Dice& dice)
{
    for (const Layer& layer : {Layer{214, Rgb(0x7FB45B), 4},
                               {196, Rgb(0xF1DDA6), 0},
                               {172, Rgb(0x4FA9C0), -3},
                               {164, Rgb(0x74C6D6), 4},
                               {104, Rgb(0x8DD5E0), 8}})
        for (const Way& river : land.rivers) {
            Inside bed(canvas, 0, layer.down);
            WayPath(canvas, river).Stroke(layer.colour, layer.width);
        }
    for (const Way& river : land.rivers)
        for (std::size_t i = 0; i + 1 < river.size(); ++i)
            for (const double t : {.2, .7}) {
                const double x = river[i].x + (river[i + 1].x - river[i].x) * t;
                const double y = river[i].y + (river[i + 1].y - river[i].y) * t + dice.Between(-38, 38);
                canvas.Move(x - 20, y).Curve(x - 10, y - 9, x + 6, y - 9, x + 18, y).Stroke(White.Fade(.75), 5);
            }
}

void DrawPaths(Canvas& canvas, const Land& land, Dice& dice)
{
    for (const Layer& layer : {Layer{82, Rgb(0x86B95F), 5}, {74, Rgb(0xCFA869), 2}, {66, Rgb(0xF0DAA8), -1}}) {
        Inside ground(canvas, 0, layer.down);
        for (const Way& path : land.paths)
            WayPath(canvas, path).Stroke(layer.colour, layer.width);
        const double rim = layer.width / 2 - 33;
        for (const Plaza& plaza : land.plazas)
            canvas.Oval(plaza.middle.x, plaza.middle.y, plaza.radiusX + rim, plaza.radiusY + rim).Fill(layer.colour);
    }
    for (const Plaza& plaza : land.plazas)
        for (int i = 0; i < 26; ++i) {
            const double angle = i * Pi / 13;
            canvas
                .Oval(plaza.middle.x + (plaza.radiusX - 22) * std::cos(angle),
                      plaza.middle.y + (plaza.radiusY - 16) * std::sin(angle), 15, 8)
                .Fill(i % 2 ? Rgb(0xFBEBC6) : Rgb(0xE3C58C));
        }
    for (const Way& path : land.paths)
        for (std::size_t i = 0; i + 1 < path.size(); ++i)
            for (int pebble = 0; pebble < 3; ++pebble) {
                const double t = dice.Between(0, 1);
                canvas
                    .Oval(path[i].x + (path[i + 1].x - path[i].x) * t + dice.Between(-14, 14),
                          path[i].y + (path[i + 1].y - path[i].y) * t + dice.Between(-8, 8), 7, 4)
                    .Fill((pebble % 2 ? Rgb(0xFBEBC6) : Rgb(0xDDBD82)).Fade(.8));
            }
}

void DrawPlants(Canvas& canvas, const Land& land, Dice& dice)
{
    const Colour petals[] = {White, Rgb(0xFFD9E4), Rgb(0xFFF0A0)};
    const int plants = static_cast<int>(land.width * land.height / 10800);
    for (int i = 0; i < plants; ++i) {
        const Point place{dice.Between(10, land.width - 10), dice.Between(10, land.height - 10)};
        if (!IsMeadow(land, place))
            continue;
        if (i % 3)
            DrawGrass(canvas, place.x, place.y, 1, Rgb(0x6DAF51).Fade(.75));
        else
            for (int blossom = 0; blossom < 3; ++blossom)
                DrawFlower(canvas, place.x + blossom * 13 - 13, place.y + blossom % 2 * 9, 4.4, petals[i / 3 % 3]);
    }
}

Way ReadWay(const Row& row, const std::vector<double>& numbers)
{
    if (numbers.size() < 4 || numbers.size() % 2)
        row.Fail("a way is a list x, y, x, y and so on, with at least two points");
    Way way;
    for (std::size_t i = 0; i < numbers.size(); i += 2)
        way.push_back({numbers[i], numbers[i + 1]});
    return way;
}

std::vector<Way> ReadWays(const Row& row, const char* key)
{
    std::vector<Way> ways;
    for (const Row& entry : row.List(key))
        ways.push_back(ReadWay(row, entry.AllNumbers()));
    return ways;
}

} // namespace

// The ground of a map: meadow, rivers, paths and places, all given by their lines.
Pictures Ground(const Row& row)
{
    const auto size = row.Numbers("size");
    if (size.size() != 2)
        row.Fail("needs its size: [width, height]");
    Land land{.width = size[0], .height = size[1], .seed = static_cast<unsigned>(row.Number("seed", 1))};
    land.paths = ReadWays(row, "paths");
    land.rivers = ReadWays(row, "rivers");
    std::vector<Way> waysHome;
    for (const Row& entry : row.List("places")) {
        const auto place = entry.Numbers("at");
        if (place.size() != 2 || land.paths.empty())
            row.Fail("a place is {house: NAME, at: [x, y]} and needs a path to lead to");
        entry.Text("house");
        entry.Done();
        waysHome.push_back(WayHome(land.paths, {place[0], place[1]}));
    }
    land.paths.insert(land.paths.end(), waysHome.begin(), waysHome.end());
    for (const Row& entry : row.List("plazas")) {
        const auto plaza = entry.AllNumbers();
        if (plaza.size() != 4)
            row.Fail("a plaza is [x, y, radius x, radius y]");
        land.plazas.push_back({{plaza[0], plaza[1]}, plaza[2], plaza[3]});
    }
    return {{.name = row.Name(), .width = land.width, .height = land.height, .draw = [land](Canvas& canvas) {
                 Dice dice(land.seed);
                 DrawMeadow(canvas, land, dice);
                 DrawRivers(canvas, land, dice);
                 DrawPaths(canvas, land, dice);
                 DrawPlants(canvas, land, dice);
             }}};
}

} // namespace fernhill::art
