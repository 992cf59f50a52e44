/*
 * Paints one framed picture from a row of settings: a wooden rim, then sky, glow and meadow, then
 * the things the row places on them. CloudView reads the whole row first and turns listed places
 * into closures, which the returned picture's draw function runs layer by layer. Clouds come
 * first, then things, banks, laptops and keys, so a later list covers an earlier one. The bank,
 * laptop and key draw around their own origin, and ReadPlaces moves and scales them into place.
 */
#include "art/Emoji.h"
#include "art/Kinds.h"
#include "art/town/Houses.h"
#include "art/town/Scenery.h"

namespace fernhill::art {
namespace {

constexpr Colour Sunlight = Rgb(0xFFFBE6);

// A drawing at each of the places that a row lists under `key`: `- {at: [x, y], scale: .5}`.
std::vector<Draw> ReadPlaces(const Row& row, const char* key, const Draw& draw)
{
    std::vector<Draw> placed;
    for (const Row& entry : row.List(key)) {
        // Position and scale are read here, and `draw` is copied in, so the closure still works
        // after the row entry and a temporary lambda passed as `draw` are gone.
        placed.push_back([=, at = entry.Pair("at"), scale = entry.Number("scale", 1)](Canvas& canvas) {
            Inside here(canvas, at.x, at.y, scale);
            draw(canvas);
        });
        entry.Done();
    }
    return placed;
}

void DrawMeadow(Canvas& canvas, double width, double height, double top)
{
    // The side hills peak at `top - height * .04`, and the wider middle hill, painted over them,
    // at `top + height * .06`.
    canvas.Oval(width * .16, top + height * .42, width * .62, height * .46).Fill(Rgb(0xBBDD92));
    canvas.Oval(width * .92, top + height * .44, width * .5, height * .46).Fill(Rgb(0xBBDD92));
    canvas.Oval(width * .5, top + height * .66, width * 1.05, height * .6)
        .Fill(Down(top, height, {Rgb(0xA6D474), Rgb(0x78B357)}));
}

// The cloud that carries the town: a row of puffs over a pale blue copy.
void DrawBank(Canvas& canvas)
{
    constexpr std::array<double, 3> Puffs[] = {{-206, 22, 44}, {-146, 24, 58}, {-72, 36, 60}, {6, 40, 64},
                                               {84, 34, 58},   {152, 24, 56},  {210, 22, 42}};
    // Two loops, so that no blue copy lands on a neighbour's white puff.
    for (const auto& [x, y, radius] : Puffs)
        canvas.Oval(x, y + 12, radius, radius * .74).Fill(Rgb(0xB4DAEA));
    for (const auto& [x, y, radius] : Puffs)
        canvas.Oval(x, y, radius, radius * .74).Fill(Down(-30, 100, {White, Rgb(0xEAF6FB)}));
}

void DrawLaptop(Canvas& canvas, const HousePlan& onScreen)
{
    canvas.Oval(4, 2, 112, 12).Fill(GroundShade.Fade(.26));
    canvas.Rect({-84, -126, 168, 116}, 14).Fill(Bark);
    {
        Inside screen(canvas);
        // The hill is 260 wide and the screen 150, so this clip trims it. It ends with the block,
        // before the keyboard is drawn.
        canvas.Rect({-75, -117, 150, 98}, 7).Clip();
        canvas.Cover(Down(-117, -19, {Rgb(0xBFE6F3), Rgb(0xFFF4D2)}));
        canvas.Oval(0, 0, 130, 44).Fill(Rgb(0x9BCB6C));
        Inside house(canvas, 0, -28, .34);
        DrawHouse(canvas, onScreen);
    }
    canvas.Rect({-102, -16, 204, 18}, 9).Fill(Down(-16, 2, {Linen, Edge}));
    canvas.Rect({-20, -16, 40, 6}, 3).Fill(Wood.dark.Fade(.6));
}

void DrawKey(Canvas& canvas)
{
    DrawEmojiRim(canvas, "🔑", 0, 0, 100, 5);
    DrawEmoji(canvas, "🔑", 0, 0, 100);
}

} // namespace

// A framed picture of where a town is kept: on a cloud, on laptops, or both.
Pictures CloudView(const Row& row)
{
    const double width = row.Number("width", 0), height = row.Number("height", 0), radius = row.Number("radius", 28);
    // By default the hills start near twice the height, below the frame, so a row without `meadow`
    // shows none.
    const double meadow = row.Number("meadow", 2 * height);
    const HousePlan onScreen = ReadHouse(row.Other("House", "Bakery"));
    const std::vector<std::vector<Draw>> layers = {
        ReadPlaces(row, "clouds", [](Canvas& canvas) { DrawCloud(canvas, 0, 0, 1, .85); }),
        ReadThings(row, "things"),
        ReadPlaces(row, "banks", &DrawBank),
        ReadPlaces(row, "laptops", [=](Canvas& canvas) { DrawLaptop(canvas, onScreen); }),
        ReadPlaces(row, "keys", &DrawKey),
    };
    const auto draw = [=](Canvas& canvas) {
        const Box frame{0, 0, width, height};
        canvas.Rect(frame, radius).Fill(Wood.main);
        // No block ends this clip, so it keeps all that follows off the wooden rim.
        canvas.Rect(frame.Inset(5, 5, 5, 6), radius - 4).Clip();
        canvas.Cover(Down(0, height, {Rgb(0x9BD6EC), Rgb(0xD9F0F2), Rgb(0xFFF4D2)}));
        canvas.Cover(Glow(width / 2, height * .4, width * .42, {Sunlight.Fade(.95), Sunlight.Fade(0)}));
        DrawMeadow(canvas, width, height, meadow);
        for (const std::vector<Draw>& layer : layers) {
            for (const Draw& thing : layer)
                thing(canvas);
        }
    };
    return {{.name = row.Name(), .width = width, .height = height, .draw = draw}};
}

} // namespace fernhill::art
