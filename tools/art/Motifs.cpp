#include "art/Dice.h"
#include "art/Kinds.h"
#include "art/town/Scenery.h"

#include <algorithm>
#include <cmath>

namespace fernhill::art {
namespace {

struct Sky {
    std::string_view name;
    Colour top, bottom;
    Colour dusk; // mixed into the land, by its alpha
};

constexpr Sky Skies[] = {
    {"day", Rgb(0x8FD3EC), Rgb(0xEAF7EE), White.Fade(0)},
    {"morning", Rgb(0xA9D8E6), Rgb(0xFFEFC4), White.Fade(0)},
    {"grey", Rgb(0xA9BDD0), Rgb(0xE9EEF0), Rgb(0x5F7F9E).Fade(.1)},
    {"dusk", Rgb(0xB98BC9), Rgb(0xFFC9A0), Rgb(0x9A5C86).Fade(.22)},
    {"night", Rgb(0x2C2F66), Rgb(0x5B5AA0), Rgb(0x2C2F66).Fade(.5)},
    {"deep", Rgb(0x9BE3E6), Rgb(0x2F86A6), Rgb(0x2F86A6).Fade(.25)},
    {"none", White.Fade(0), White.Fade(0), White.Fade(0)},
};

enum class Shape { None, Hills, Woods, Peaks, Sea, Room };
enum class Strewn { Nothing, Flowers, Poppies, Leaves, Pebbles };

struct Land {
    std::string_view name, sky;
    Shape shape;
    Colour far, middle, near;
    Strewn strewn;
};

enum class Falling { Nothing, Snow, Rain, Petals, Leaves, Confetti };
struct Weather {
    std::string_view name;
    Falling what;
};
constexpr Weather Weathers[] = {{"none", Falling::Nothing},  {"snow", Falling::Snow},
                                {"rain", Falling::Rain},     {"petals", Falling::Petals},
                                {"leaves", Falling::Leaves}, {"confetti", Falling::Confetti}};

constexpr Colour FarGrass = Rgb(0xB3DBA6), Grass = Rgb(0xB4DC86), NearGrass = Rgb(0x93C86F);
constexpr Land Lands[] = {
    {"meadow", "day", Shape::Hills, FarGrass, Grass, NearGrass, Strewn::Flowers},
    {"evening", "dusk", Shape::Hills, FarGrass, Grass, NearGrass, Strewn::Flowers},
    {"night", "night", Shape::Hills, FarGrass, Grass, NearGrass, Strewn::Nothing},
    {"poppies", "morning", Shape::Hills, Rgb(0xD9DFA0), Rgb(0xD5DC84), Rgb(0xABCB6C), Strewn::Poppies},
    {"autumn", "morning", Shape::Hills, Rgb(0xE6C994), Rgb(0xDDC273), Rgb(0xC4A856), Strewn::Leaves},
    {"snow", "grey", Shape::Hills, Rgb(0xD3E2EE), Rgb(0xF4F9FC), Rgb(0xE4EFF7), Strewn::Nothing},
    {"forest", "day", Shape::Woods, Rgb(0x7DB596), Rgb(0x9CD07E), Rgb(0x79B865), Strewn::Flowers},
    {"rock", "day", Shape::Peaks, Rgb(0x93A7BE), Rgb(0xBCC8B4), Rgb(0xA3B59A), Strewn::Pebbles},
    {"shore", "day", Shape::Sea, Rgb(0x4FA9C0), Rgb(0x8DD5E0), Rgb(0xF1DDA6), Strewn::Pebbles},
    {"seabed", "deep", Shape::Hills, Rgb(0x4A9FB4), Rgb(0x9CCBB2), Rgb(0xE3D9A4), Strewn::Pebbles},
    {"room", "none", Shape::Room, Rgb(0xFBE3C4), Wood.light, Wood.main, Strewn::Nothing},
    {"none", "day", Shape::None, {}, {}, {}, Strewn::Nothing},
};

// The land's outlines repeat with the width, so pictures can stand side by side.
struct Scene {
    Land land;
    Sky sky;
    double width, height, horizon;
    std::vector<double> clouds, mound;
    unsigned seed;

    Colour Lit(Colour colour) const { return Mix(colour, sky.dusk, sky.dusk.alpha); }
    double Depth(double share) const { return horizon + (height - horizon) * share; }

    void DrawSky(Canvas& canvas) const
    {
        canvas.Cover(Down(0, horizon, {sky.top, sky.bottom}));
        Dice dice(seed);
        if (sky.name == "night") {
            for (int i = 0; i < 12; ++i) {
                const double x = dice.Between(0, width), y = dice.Between(6, horizon * .7);
                canvas.Star(x, y, dice.Between(2, 5)).Fill(Butter);
            }
        } else if (sky.name == "deep") {
            for (const double x : {.2, .55, .85})
                canvas
                    .Lines(
                        {{width * x, -4}, {width * x + 26, -4}, {width * x - 20, horizon}, {width * x - 70, horizon}})
                    .Fill(Down(0, horizon, {White.Fade(.28), White.Fade(0)}));
            for (int i = 0; i < 14; ++i) {
                const double size = dice.Between(2, 6);
                canvas.Oval(dice.Between(0, width), dice.Between(0, horizon), size, size).Stroke(White.Fade(.6), 1.4);
            }
        } else if (sky.name == "dusk") {
            canvas.Oval(width * dice.Between(.4, .7), horizon - 8, 30, 30).Fill(Honey.light);
        } else if (sky.name != "none" && clouds.empty()) {
            DrawCloud(canvas, width * dice.Between(.15, .85), horizon * .25, horizon / 430, .9);
        }
        for (size_t i = 0; i + 2 < clouds.size(); i += 3)
            DrawCloud(canvas, clouds[i], clouds[i + 1], clouds[i + 2], .9);
    }

    void Wave(Canvas& canvas, double y, double rise, double phase, Colour colour) const
    {
        canvas.Move(-4, height + 4);
        for (double x = -4; x < width + 8; x += 4)
            canvas.Line(x, y + rise * std::cos(2 * Pi * x / width + phase));
        canvas.Line(width + 8, height + 4).Close();
        canvas.Fill(Down(y - rise, height, {Lit(colour), Lit(Mix(colour, land.near, .6))}));
    }

    void Peaks(Canvas& canvas, int count, double tall, double spread, bool snowy) const
    {
        const double pitch = width / count;
        for (int i = -1; i <= count + 1; ++i) {
            const int place = (i + count) % count;
            const double x = i * pitch, rise = tall * Dice(unsigned(place) + 7).Between(.6, 1), foot = horizon + 24;
            const double top = horizon - rise, half = pitch * spread;
            canvas.Lines({{x - half, foot}, {x, top}, {x + half, foot}}).Close();
            canvas.Fill(Down(top, foot, {Lit(Mix(land.far, Night, place % 2 * .08)), Lit(Mix(land.far, White, .3))}));
            const double cap = (foot - top) * .24, side = half * .24;
            if (snowy)
                canvas.Lines({{x - side, top + cap}, {x, top}, {x + side, top + cap}, {x, top + cap * .7}})
                    .Close()
                    .Fill(Lit(Paper));
        }
    }

    void DrawSea(Canvas& canvas) const
    {
        canvas.Rect({-4, horizon, width + 8, height}).Fill(Down(horizon, Depth(.6), {Lit(land.far), Lit(land.middle)}));
        Dice dice(11);
        for (int i = 0; i < width / 50; ++i) {
            const double x = dice.Between(0, width - 22), y = Depth(dice.Between(.06, .45));
            canvas.Move(x, y).Curve(x + 6, y - 5, x + 14, y - 5, x + 20, y).Stroke(White.Fade(.6), 2.5);
        }
    }

    void DrawRoom(Canvas& canvas) const
    {
        canvas.Cover(land.far);
        for (double x = 8; x < width; x += 32)
            canvas.Rect({x, 0, 14, horizon}).Fill(White.Fade(.3));
        canvas.Rect({0, horizon, width, height}).Fill(Down(horizon, height, {land.middle, land.near}));
        for (double y = horizon + 22; y < height; y += 24)
            canvas.Move(0, y).Line(width, y).Stroke(Wood.dark.Fade(.3), 1.5);
        canvas.Rect({0, horizon - 8, width, 10}).Fill(Paper);
    }

    void DrawLand(Canvas& canvas) const
    {
        switch (land.shape) {
        case Shape::None: return;
        case Shape::Room: return DrawRoom(canvas);
        case Shape::Sea: DrawSea(canvas); break;
        case Shape::Hills: Wave(canvas, horizon - 14, 16, 2.4, land.far); break;
        case Shape::Woods: Peaks(canvas, int(width / 24), horizon * .36, 1, false); break;
        case Shape::Peaks: Peaks(canvas, std::max(int(width / 170), 2), horizon * .56, .9, true); break;
        }
        if (land.shape != Shape::Sea)
            Wave(canvas, Depth(.05), 8, 0, land.middle);
        if (mound.size() == 4)
            canvas.Oval(mound[0], mound[1], mound[2], mound[3])
                .Fill(Down(mound[1] - mound[3], mound[1] + mound[3], {Lit(Grass), Lit(Rgb(0x7DBA5A))}));
        Wave(canvas, Depth(.55), 9, 4, land.near);
        Strew(canvas);
    }

    // Behind the things, so that no face gets spots.
    void DrawFalling(Canvas& canvas, Falling what) const
    {
        constexpr Colour Papers[] = {Berry.light, Honey.main, Teal.light, Plum.light, White};
        Dice dice(seed + 3);
        const int count = what == Falling::Nothing ? 0 : int(width * height / (what == Falling::Rain ? 900 : 1300));
        for (int i = 0; i < count; ++i) {
            const double x = dice.Between(0, width), y = dice.Between(0, height), turn = dice.Between(0, Pi);
            const double size = dice.Between(1.6, 3.6);
            switch (what) {
            case Falling::Snow: canvas.Oval(x, y, size, size).Fill(White.Fade(.9)); break;
            case Falling::Rain: canvas.Move(x, y).Line(x - 4, y + 13).Stroke(Rgb(0xDDF0FA).Fade(.7), 1.6); break;
            case Falling::Petals:
                canvas.Oval(x, y, size * 1.3, size * .8, turn).Fill(Mix(Rgb(0xFF9FB4), White, size / 7));
                break;
            case Falling::Leaves:
                canvas.Oval(x, y, size * 1.7, size * .9, turn).Fill(i % 2 ? Rgb(0xD9604F) : Rgb(0xE59A48));
                break;
            case Falling::Confetti: {
                Inside paper(canvas, x, y, 1, turn);
                canvas.Rect({-size, -size * .6, size * 2, size * 1.2}, 1).Fill(Papers[i % 5]);
                break;
            }
            case Falling::Nothing: break;
            }
        }
    }

    void Strew(Canvas& canvas) const
    {
        Dice dice(5);
        const bool isField = land.strewn == Strewn::Poppies;
        for (int i = 0; i < width / (isField ? 5 : 14); ++i) {
            const double depth = dice.Between(isField ? .18 : .68, .98), x = dice.Between(8, width - 8),
                         y = Depth(depth);
            if (land.strewn == Strewn::Pebbles)
                canvas.Oval(x, y, 5, 2.5).Fill(Lit(Mix(land.near, i % 2 ? White : Bark, .25)));
            else if (land.strewn == Strewn::Leaves)
                canvas.Oval(x, y, 5, 2.5, i).Fill(Lit(Rgb(i % 2 ? 0xD9604F : 0xE59A48)));
            else if (land.strewn != Strewn::Nothing && i % 3 == 0)
                DrawGrass(canvas, x, y, .6, Lit(Rgb(0x5FA348)).Fade(.7));
            else if (land.strewn != Strewn::Nothing)
                DrawFlower(canvas, x, y, 1 + 2 * depth, Lit(isField ? Rgb(0xE2483D) : White));
        }
    }
};

Pictures ReadMotif(const Row& row, double usualScale, double usualRadius, bool hasShape)
{
    const Point size = row.Pair("size", Point{220, 250});
    Land land = PickOne(row, Lands, row.Text("ground", "meadow"));
    land.far = row.Tint("wall", land.far);
    const Scene scene{.land = land,
                      .sky = PickOne(row, Skies, row.Text("sky", std::string(land.sky))),
                      .width = size.x,
                      .height = size.y,
                      .horizon = row.Number("horizon", size.y * .52),
                      .clouds = row.Numbers("clouds"),
                      .mound = row.Numbers("mound"),
                      .seed = SeedOf(row.Name())};
    const Falling falling = PickOne(row, Weathers, row.Text("falling", "none")).what;
    const double scale = row.Number("scale", usualScale), radius = row.Number("radius", usualRadius);
    const double width = std::round(scene.width * scale), height = std::round(scene.height * scale);
    const std::vector<Draw> things = ReadThings(row, "things");
    const auto draw = [=](Canvas& canvas) {
        scene.DrawSky(canvas);
        scene.DrawLand(canvas);
        scene.DrawFalling(canvas, falling);
        for (const Draw& thing : things)
            thing(canvas);
    };
    Pictures pictures{
        {.name = row.Name(), .width = width, .height = height, .isAlone = true, .draw = [=](Canvas& canvas) {
             canvas.Rect({0, 0, width, height}, radius * scale).Clip();
             canvas.Scale(width / scene.width, height / scene.height);
             draw(canvas);
         }}};
    if (hasShape)
        pictures.push_back(ShapePicture(row.Name(), scene.width, scene.height, .37, things));
    if (row.Has("badge"))
        pictures.push_back({.name = row.Text("badge"), .width = 224, .height = 224, .draw = [=](Canvas& canvas) {
                                canvas.Oval(112, 112, 112, 112).Fill(White);
                                canvas.Oval(112, 112, 102, 102).Clip();
                                const double fit = 204 / scene.width;
                                Inside here(canvas, 10, 112 - scene.height * .56 * fit, fit);
                                draw(canvas);
                            }});
    return pictures;
}

} // namespace

// A small scene: a `ground` under its usual or another `sky`, and `things` on it. Everything is measured in the units
// of `size`, each `scale` pixels. `clouds` are x, y and scale of each; `mound` is a grassy oval: x, y and its radii;
// `wall` colours a room; `falling` is snow, rain, petals, leaves or confetti. `badge` names a small round version.
Pictures Motif(const Row& row)
{
    return ReadMotif(row, 2.4, 0, false);
}

// The same to stick in at an angle: the clear pixels around it keep its turned edges smooth.
Pictures Photo(const Row& row)
{
    Pictures pictures = ReadMotif(row, 2.4, 0, true);
    pictures.front().margin = {2, 2, 2, 2};
    return pictures;
}

// The same for the cards of the album, which are shown small.
Pictures CardScene(const Row& row)
{
    return ReadMotif(row, 1.7, 14, true);
}

} // namespace fernhill::art
