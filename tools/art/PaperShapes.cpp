#include "art/Kinds.h"

#include <algorithm>
#include <cmath>

namespace fernhill::art {
namespace {

// Brown papers: that of the edges, then those of the shapes, from the farthest to the nearest.
constexpr Colour ShapeTones[] = {Rgb(0xF3E8CF), Rgb(0xDDC9A4), Rgb(0xD3BD96),
                                 Rgb(0xCAB187), Rgb(0xC0A47A), Rgb(0xB7986C)};

// Every pixel gets one of the shapes' tones and one of four strengths. Compressed, that takes a sixth of the room, and
// the albums have hundreds of these pictures.
void ReduceColours(cairo_surface_t* picture)
{
    constexpr int Strengths = 3;
    constexpr double Shadow = .3; // fainter pixels vanish
    unsigned char* pixel = cairo_image_surface_get_data(picture);
    const int count = cairo_image_surface_get_width(picture) * cairo_image_surface_get_height(picture);
    for (int i = 0; i < count; ++i, pixel += 4) {
        const double alpha = std::round(std::max(0., pixel[3] / 255. - Shadow) / (1 - Shadow) * Strengths) / Strengths;
        const double red = pixel[3] > 0 ? double(pixel[2]) / pixel[3] : 0;
        const Colour& tone =
            *std::ranges::min_element(ShapeTones, {}, [&](const Colour& c) { return std::abs(c.red - red); });
        const double values[] = {tone.blue, tone.green, tone.red, 1};
        for (int channel = 0; channel < 4; ++channel)
            pixel[channel] = static_cast<unsigned char>(std::lround(values[channel] * alpha * 255));
    }
    cairo_surface_mark_dirty(picture);
}

} // namespace

Picture ShapePicture(const std::string& name, double width, double height, double scale,
                     std::vector<std::function<void(Canvas&)>> things)
{
    return {.name = name + "_Shape",
            .width = std::round(width * scale),
            .height = std::round(height * scale),
            .draw = [=, things = std::move(things)](Canvas& canvas) {
                constexpr size_t Nearest = std::size(ShapeTones) - 1;
                const size_t others = std::max<size_t>(things.size(), 2) - 1;
                Canvas shapes(canvas.Width(), canvas.Height());
                for (size_t i = 0; i < things.size(); ++i) {
                    Canvas layer(canvas.Width(), canvas.Height());
                    layer.Scale(scale, scale);
                    things[i](layer);
                    const Surface thing = layer.Take();
                    for (int side = 0; side < 8; ++side)
                        shapes.Stamp(thing.get(), std::cos(side * Pi / 4), std::sin(side * Pi / 4), ShapeTones[0]);
                    shapes.Stamp(thing.get(), 0, 0,
                                 ShapeTones[Nearest - (things.size() - 1 - i) * (Nearest - 1) / others]);
                }
                const Surface drawn = shapes.Take();
                ReduceColours(drawn.get());
                canvas.Draw(drawn.get(), 0, 0);
            }};
}

} // namespace fernhill::art
