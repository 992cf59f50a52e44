#include "art/Kinds.h"
#include "art/Marks.h"

#include <algorithm>

namespace fernhill::art {
namespace {

Border Same(int width)
{
    return {width, width, width, width};
}

// Round ends. Two rows in the middle are left to be stretched.
Border Ends(double height)
{
    return Same(static_cast<int>(height / 2) - 1);
}

Border Max(const Border& a, const Border& b)
{
    return {std::max(a.left, b.left), std::max(a.top, b.top), std::max(a.right, b.right), std::max(a.bottom, b.bottom)};
}

Tone ReadTone(const Row& row)
{
    const Tone tone = row.Family("tone", Fern);
    return {row.Tint("light", tone.light), row.Tint("main", tone.main), row.Tint("dark", tone.dark)};
}

// A gradient that lies between the borders, so that it stays smooth when the picture is stretched.
Paint Between(const Box& box, double border, Colour top, Colour bottom)
{
    return Down(box.y + border, box.Bottom() - border, {top, bottom});
}

struct ButtonSize {
    const char* suffix;
    double width, height, radius, lip;
};
constexpr ButtonSize ButtonSizes[] = {{"", 120, 120, 44, 9}, {"_Small", 96, 84, 35, 7}};

void DrawButton(Canvas& canvas, const ButtonSize& size, const Tone& tone, double frame, bool pressed)
{
    const Box whole = Box{0, 0, size.width, size.height}.Down(pressed ? size.lip - 2 : 0);
    const Box face = whole.Inset(0, 0, 0, pressed ? 2 : size.lip);
    const Box framed = whole.Inset(-frame);
    canvas.Shadow(framed, size.radius + frame, pressed ? Shade{2, 16, .26} : ButtonShade);
    if (frame > 0)
        canvas.Rect(framed, size.radius + frame).Fill(Paper);
    canvas.Rect(whole, size.radius).Fill(tone.dark);
    canvas.Rect(face, size.radius).Fill(Down(face.y, face.Bottom(), {tone.light, tone.main}));

    const double gloss = size.radius;
    {
        const Inside corners(canvas); // which are rounder than the gloss can be
        canvas.Rect(face, size.radius).Clip();
        canvas.Rect({6, face.y + 5, size.width - 12, gloss - 5}, size.radius - 5)
            .Fill(Down(face.y, face.y + gloss, {White.Fade(.32), White.Fade(0)}));
    }
    canvas.Rect(face.Inset(2.5), size.radius - 2.5).Stroke(White.Fade(.35), 2.5);
}

constexpr double RoundSize = 132;

void DrawRoundButton(Canvas& canvas, const Tone& tone, bool pressed)
{
    const double r = RoundSize / 2, lip = RoundSize * .07, sink = pressed ? lip * .7 : 0;
    const double middle = r - lip / 2 + sink, faceY = r - lip / 2 - 1;
    canvas.Shadow({0, sink, RoundSize, RoundSize}, r, pressed ? Shade{2, 14, .28} : RoundShade);
    canvas.Oval(r, r + sink, r, r).Fill(tone.dark);
    canvas.Oval(r, middle, r - 1, faceY).Fill(Down(sink, RoundSize + sink, {tone.light, tone.main}));
    canvas.Oval(r, middle, r - 4, faceY - 3).Stroke(White.Fade(.5), 2.5);
}

} // namespace

Picture ViewFrame(std::string name, int side, int corner, Colour top, Colour bottom)
{
    return {.name = std::move(name),
            .width = double(side),
            .height = double(side),
            .stretch = Same(corner),
            .draw = [=](Canvas& canvas) {
                const Box box{0, 0, double(side), double(side)};
                cairo_set_fill_rule(canvas.Cairo(), CAIRO_FILL_RULE_EVEN_ODD);
                canvas.Rect(box).Rect(box.Inset(2), 42).Fill(Down(0, side, {top, bottom}));
                canvas.Rect(box.Inset(3), 41).Stroke(Wood.main, 6);
            }};
}

Pictures Button(const Row& row)
{
    const Tone tone = ReadTone(row);
    const double frame = row.Number("frame", 0); // of paper, around the most important one
    const int outside = static_cast<int>(frame);
    Pictures pictures;
    for (const ButtonSize& size : ButtonSizes)
        for (const bool pressed : {false, true}) {
            const int side = static_cast<int>(size.radius) + 3, lip = static_cast<int>(size.lip);
            pictures.push_back({.name = row.Name() + size.suffix + (pressed ? "_Pressed" : ""),
                                .width = size.width,
                                .height = size.height,
                                .margin = {9 + outside, 2 + outside, 9 + outside, 18 + outside},
                                .stretch = pressed ? Border{side, side + lip - 2, side, side - lip + 4}
                                                   : Border{side, side, side, side + lip},
                                .draw = [=](Canvas& canvas) { DrawButton(canvas, size, tone, frame, pressed); }});
        }
    return pictures;
}

Pictures RoundButton(const Row& row)
{
    const Tone tone = ReadTone(row);
    Pictures pictures;
    for (const bool pressed : {false, true})
        pictures.push_back({.name = row.Name() + (pressed ? "_Pressed" : ""),
                            .width = RoundSize,
                            .height = RoundSize,
                            .margin = {8, 3, 8, 16},
                            .draw = [=](Canvas& canvas) { DrawRoundButton(canvas, tone, pressed); }});
    return pictures;
}

// The ground of windows: paper in a wooden rim.
Pictures Panel(const Row& row)
{
    const double radius = row.Number("radius", 64), side = radius + 6, size = 2 * side + 48;
    return {{.name = row.Name(),
             .width = size,
             .height = size,
             .margin = PanelShade.Reach(),
             .stretch = Same(static_cast<int>(side)),
             .draw = [=](Canvas& canvas) {
                 const Box box{0, 0, size, size};
                 canvas.Shadow(box, radius, PanelShade);
                 canvas.Rect(box, radius).Fill(Between(box, side, Wood.light, Wood.main));
                 canvas.Rect(box.Inset(2.5), radius - 2).Stroke(White.Fade(.45), 3);
                 canvas.Rect(box.Inset(10, 9, 10, 11), radius - 10).Fill(Wood.dark.Fade(.6));
                 canvas.Rect(box.Inset(11, 12, 11, 11), radius - 11).Fill(Between(box, side, Paper, Linen));
             }}};
}

// The ground of list rows, orders and prizes.
Pictures Card(const Row& row)
{
    const double radius = row.Number("radius", 40), side = radius + 4, size = 2 * side + 32;
    const double rimWidth = row.Number("rim width", 3);
    const Colour rim = row.Tint("rim", Edge), top = row.Tint("top", White), bottom = row.Tint("bottom", Rgb(0xFFF6E2));
    const Shade shade = row.Flag("raised") ? Shade{10, 26, .32} : CardShade;
    const bool glowing = row.Flag("glowing");
    return {{.name = row.Name(),
             .width = size,
             .height = size,
             .margin = Max(shade.Reach(), Same(glowing ? 27 : 0)),
             .stretch = Same(static_cast<int>(side)),
             .draw = [=](Canvas& canvas) {
                 const Box box{0, 0, size, size};
                 if (glowing)
                     for (const auto& [reach, strength] : {std::pair(26, .16), {18, .22}, {10, .35}})
                         canvas.Rect(box.Inset(-reach), radius + reach).Fill(Honey.light.Fade(strength));
                 canvas.Shadow(box, radius, shade);
                 canvas.Rect(box, radius).Fill(rim);
                 canvas.Rect(box.Inset(rimWidth, rimWidth, rimWidth, 2 * rimWidth), radius - rimWidth)
                     .Fill(Between(box, side, top, bottom));
             }}};
}

// A coloured board with a lip: name plates, offers.
Pictures Plaque(const Row& row)
{
    const double radius = row.Number("radius", 34), side = radius + 4, width = 2 * side + 24, lip = 9;
    const double height = width + lip;
    const Tone tone = ReadTone(row);
    const Shade shade{6, 18, .32};
    return {{.name = row.Name(),
             .width = width,
             .height = height,
             .margin = shade.Reach(),
             .stretch = {static_cast<int>(side), static_cast<int>(side), static_cast<int>(side),
                         static_cast<int>(side + lip)},
             .draw = [=](Canvas& canvas) {
                 const Box box{0, 0, width, height}, face = box.Inset(0, 0, 0, lip);
                 canvas.Shadow(box, radius, shade);
                 canvas.Rect(box, radius).Fill(tone.dark);
                 canvas.Rect(face, radius).Fill(Down(0, face.height, {tone.light, tone.main}));
                 canvas.Rect(face.Inset(3), radius - 3).Stroke(White.Fade(.3), 3);
             }}};
}

// The square behind an item's picture.
Pictures Plate(const Row& row)
{
    constexpr double Size = 96, Radius = 28;
    const Colour rim = row.Tint("rim", Edge), top = row.Tint("top", White), bottom = row.Tint("bottom", Rgb(0xFFF3DA));
    return {{.name = row.Name(), .width = Size, .height = Size, .stretch = Same(32), .draw = [=](Canvas& canvas) {
                 const Box box{0, 0, Size, Size};
                 canvas.Rect(box, Radius).Fill(rim);
                 canvas.Rect(box.Inset(3, 3, 3, 4), Radius - 2).Fill(Between(box, 16, top, bottom));
             }}};
}

// A capsule for counters, times and tips. Drawn at any height: its ends stay round.
Pictures Pill(const Row& row)
{
    const double height = row.Number("height", 64), width = height + 24;
    const double rimWidth = row.Has("rim") ? row.Number("rim width", 4) : 0;
    const Colour top = row.Tint("top", White), bottom = row.Tint("bottom", top), rim = row.Tint("rim", Edge);
    const std::optional<Shade> shade = row.Flag("raised") ? std::optional(PillShade) : std::nullopt;
    return {{.name = row.Name(),
             .width = width,
             .height = height,
             .margin = shade ? shade->Reach() : Border{},
             .stretch = Ends(height),
             .draw = [=](Canvas& canvas) {
                 const Box box{0, 0, width, height};
                 if (shade)
                     canvas.Shadow(box, height / 2, *shade);
                 if (rimWidth > 0)
                     canvas.Rect(box, height / 2).Fill(rim);
                 canvas.Rect(box.Inset(rimWidth), height / 2).Fill(Down(0, height, {top, bottom}));
             }}};
}

// A progress bar: its trough, or with a tone what fills it. The fill lies 5 pixels inside the trough.
Pictures Bar(const Row& row)
{
    const bool fill = row.Has("tone");
    const Tone tone = row.Family("tone", Fern);
    const double height = fill ? 44 : 54, width = height + 32;
    return {
        {.name = row.Name(), .width = width, .height = height, .stretch = Ends(height), .draw = [=](Canvas& canvas) {
             const Box box{0, 0, width, height};
             if (!fill) {
                 canvas.Rect(box, height / 2).Fill(Bark.Fade(.9));
                 canvas.Rect(box.Inset(3, 6, 3, 3), height / 2).Fill(Rgb(0x8F6244));
                 return;
             }
             canvas.Rect(box, height / 2).Fill(Down(0, height, {tone.light, tone.main}));
             canvas.Rect({9, 4, width - 18, height * .26}, height).Fill(White.Fade(.38));
         }}};
}

// A title ribbon. The visible box is its face; the folded tails lie in the margin.
Pictures Ribbon(const Row& row)
{
    constexpr double Width = 560, Height = 124, Tail = 62, Notch = 30, Lower = 26;
    const Tone tone = ReadTone(row);
    return {{.name = row.Name(),
             .width = Width,
             .height = Height,
             .margin = {static_cast<int>(Tail) + 1, 6, static_cast<int>(Tail) + 1, static_cast<int>(Lower) + 2},
             .stretch = {64, 0, 64, 0},
             .draw = [=](Canvas& canvas) {
                 for (const int side : {-1, 1}) {
                     Inside half(canvas, Width / 2);
                     canvas.Scale(side, 1);
                     const double edge = Width / 2;
                     canvas
                         .Lines({{edge - 46, Lower},
                                 {edge + Tail, Lower},
                                 {edge + Tail - Notch, Lower + Height / 2},
                                 {edge + Tail, Lower + Height},
                                 {edge - 46, Lower + Height}})
                         .Fill(Down(Lower, Lower + Height, {tone.main, tone.dark}));
                     canvas.Lines({{edge - 46, Height - 2}, {edge - 1, Height - 2}, {edge - 46, Height + Lower}})
                         .Fill(Mix(tone.dark, Night, .35));
                 }
                 const Box face{0, 0, Width, Height};
                 canvas.Shadow(face.Inset(8, 0, 8, 0), 18, {8, 18, .25});
                 canvas.Rect(face, 18).Fill(Down(0, Height, {tone.light, tone.main}));
                 canvas.Rect({5, 5, Width - 10, Height * .36}, 14)
                     .Fill(Down(0, Height * .4, {White.Fade(.28), White.Fade(0)}));
                 Inside stitched(canvas);
                 canvas.Dash(14, 10);
                 for (const double y : {13., Height - 13})
                     canvas.Move(20, y).Line(Width - 20, y).Stroke(White.Fade(.45), 3);
             }}};
}

// The sunken strip and the raised piece of the chosen tab.
Pictures Tabs(const Row& row)
{
    constexpr Shade RaisedShade{3, 9, .3};
    return {{.name = row.Name() + "_Strip",
             .width = 96,
             .height = 84,
             .stretch = Same(32),
             .draw =
                 [](Canvas& canvas) {
                     canvas.Rect({0, 0, 96, 84}, 30).Fill(Wood.dark);
                     canvas.Rect({3, 6, 90, 76}, 28).Fill(Rgb(0xCFA06C));
                 }},
            {.name = row.Name() + "_Chosen",
             .width = 80,
             .height = 72,
             .margin = RaisedShade.Reach(),
             .stretch = Same(27),
             .draw = [RaisedShade](Canvas& canvas) {
                 canvas.Shadow({0, 0, 80, 72}, 25, RaisedShade);
                 canvas.Rect({0, 0, 80, 72}, 25).Fill(Down(0, 72, {White, Linen}));
             }}};
}

Pictures Toggle(const Row& row)
{
    constexpr double Width = 124, Height = 66;
    Pictures pictures;
    for (const bool on : {true, false})
        pictures.push_back(
            {.name = row.Name() + (on ? "_On" : "_Off"), .width = Width, .height = Height, .draw = [=](Canvas& canvas) {
                 const Tone& tone = on ? Fern : Stone;
                 const Box box{0, 0, Width, Height};
                 canvas.Rect(box, Height / 2).Fill(tone.dark);
                 canvas.Rect(box.Inset(3, 5, 3, 3), Height / 2).Fill(Down(0, Height, {tone.main, tone.light}));
                 const double knob = on ? Width - Height / 2 : Height / 2;
                 DrawMark(canvas, on ? "tick" : "cross", Width - knob + (on ? 2 : -2), Height / 2, 24,
                          on ? White : Rgb(0x51473B));
                 canvas.Shadow({knob - 27, 6, 54, 54}, 27, {2, 6, .35});
                 canvas.Oval(knob, Height / 2, 27, 27).Fill(Down(0, Height, {White, Linen}));
             }});
    return pictures;
}

Pictures Field(const Row& row)
{
    Pictures pictures;
    for (const bool focus : {false, true})
        pictures.push_back({.name = row.Name() + (focus ? "_Focus" : ""),
                            .width = 88,
                            .height = 82,
                            .stretch = Same(30),
                            .draw = [=](Canvas& canvas) {
                                const Box box{0, 0, 88, 82};
                                const double rim = focus ? 5 : 3;
                                const Box inner = box.Inset(rim);
                                canvas.Rect(box, 26).Fill(focus ? Teal.main : Rgb(0xA9814F));
                                canvas.Rect(inner, 26 - rim).Fill(White);
                                canvas.Rect(inner, 26 - rim).Clip();
                                canvas.Cover(Down(0, 20, {Bark.Fade(.16), Bark.Fade(0)}));
                            }});
    return pictures;
}

// A bubble and its tail, which points down and overlaps the bubble's edge by 2 pixels.
Pictures Speech(const Row& row)
{
    const double radius = row.Number("radius", 34), size = 2 * radius + 24;
    const double tailWidth = row.Number("tail width", 46), tailHeight = row.Number("tail height", 34);
    const Colour fill = row.Tint("fill", Paper);
    const Shade shade{7, 20, .32};
    return {{.name = row.Name(),
             .width = size,
             .height = size,
             .margin = shade.Reach(),
             .stretch = Same(static_cast<int>(radius) + 2),
             .draw =
                 [=](Canvas& canvas) {
                     canvas.Shadow({0, 0, size, size}, radius, shade);
                     canvas.Rect({0, 0, size, size}, radius).Fill(fill);
                 }},
            {.name = row.Name() + "_Tail", .width = tailWidth, .height = tailHeight + 2, .draw = [=](Canvas& canvas) {
                 canvas.Lines({{0, 0}, {tailWidth, 0}, {tailWidth / 2, tailHeight + 2}}).Fill(fill);
             }}};
}

// A small coloured mark in a white ring, for counts and for "there is something here". With a tone it is a raised tag.
Pictures Badge(const Row& row)
{
    const double height = row.Number("height", 46), width = row.Flag("dot") ? height : height + 16;
    const double radius = row.Number("radius", height / 2);
    const Colour fill = row.Tint("fill", Alert);
    const std::optional<Tone> tone = row.Has("tone") ? std::optional(row.Family("tone", Honey)) : std::nullopt;
    return {{.name = row.Name(),
             .width = width,
             .height = height,
             .margin = Max(BadgeShade.Reach(), Same(5)),
             .stretch = row.Flag("dot") ? Border{} : Ends(height),
             .draw = [=](Canvas& canvas) {
                 const Box box{0, 0, width, height};
                 canvas.Shadow(box, radius, BadgeShade);
                 canvas.Rect(box.Inset(-4), radius + 4).Fill(White);
                 canvas.Rect(box, radius).Fill(tone ? tone->dark : fill);
                 if (tone)
                     canvas.Rect(box.Inset(0, 0, 0, 3), radius).Fill(Down(0, height - 3, {tone->light, tone->main}));
             }}};
}

// Below the disc of an entry: its name, and perhaps a second line with the time left, which is plum in the last day.
Pictures NamePlate(const Row& row)
{
    constexpr double Width = 60, Height = 62, Radius = 17, NameHeight = 33;
    constexpr Shade PlateShade{3, 8, .24};
    Pictures pictures;
    for (const bool isLastDay : {false, true})
        pictures.push_back({.name = row.Name() + (isLastDay ? "_LastDay" : ""),
                            .width = Width,
                            .height = Height,
                            .margin = PlateShade.Reach(),
                            .stretch = {17, isLastDay ? 36 : 17, 17, 17},
                            .draw = [=](Canvas& canvas) {
                                const Box box{0, 0, Width, Height}, face = box.Inset(2, 2, 2, 3);
                                canvas.Shadow(box, Radius, PlateShade);
                                canvas.Rect(box, Radius).Fill(Edge);
                                canvas.Rect(face, Radius - 2).Fill(Between(box, 17, White, Paper));
                                if (isLastDay) {
                                    canvas.Rect(face, Radius - 2).Clip();
                                    canvas.Rect({0, NameHeight, Width, Height}, 0).Fill(Plum.main);
                                }
                            }});
    return pictures;
}

// A page of several: one dot each.
Pictures Dot(const Row& row)
{
    const Colour fill = row.Tint("fill", Fern.main);
    return {{.name = row.Name(), .width = 24, .height = 24, .draw = [=](Canvas& canvas) {
                 canvas.Oval(12, 12, 11, 11).Fill(fill);
             }}};
}

} // namespace fernhill::art
