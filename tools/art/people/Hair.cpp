#include "art/people/Folk.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace fernhill::art {
namespace {

constexpr Colour Deep = Rgb(0x1A0E14); // towards which hair darkens

Colour ShadeOf(const Townsperson& person)
{
    return Mix(person.hair, Deep, .25);
}

// Curls side by side on an oval, from one angle to another.
void DrawCurls(Canvas& canvas, double x, double y, double radiusX, double radiusY, double from, double to, int count,
               double size, Colour one, Colour other)
{
    for (int i = 0; i < count; ++i) {
        const double angle = Pi * (from + (to - from) * i / (count - 1));
        canvas.Oval(x + radiusX * std::cos(angle), y + radiusY * std::sin(angle), size, size).Fill(i % 2 ? one : other);
    }
}

// Hair over the forehead: along the skull, then back along the fringe.
void DrawFringe(Canvas& canvas, Colour hair, double fringe, double side, double width = 107, double dip = 0)
{
    canvas.Move(-width, side).Curve(-width - 8, -74, -74, -116, 0, -116).Curve(74, -116, width + 8, -74, width, side);
    canvas.Curve(92, -14, 84, fringe + 8, 58, fringe - 8);
    canvas.Curve(30, fringe + 10 + dip, -20, fringe + 6 + dip, -50, fringe - 14);
    canvas.Curve(-78, fringe + 10, -92, -12, -width, side).Close();
    canvas.Fill(Down(-116, side, {Mix(hair, White, .16), hair}));
}

// Parted in the middle.
void DrawParting(Canvas& canvas, Colour hair)
{
    constexpr double Side = 4; // where it ends at the temples
    for (const int half : {-1, 1}) {
        canvas.Move(0, -116).Curve(half * 76, -118, half * 114, -74, half * 106, Side);
        canvas.Curve(half * 94, -30, half * 66, -62, 0, -82).Close();
        canvas.Fill(Down(-116, Side, {Mix(hair, White, .16), hair}));
    }
    canvas.Move(0, -114).Line(0, -84).Stroke(Mix(hair, Deep, .4), 4);
}

// Combed up and over to one side.
void DrawQuiff(Canvas& canvas, Colour hair)
{
    DrawFringe(canvas, hair, -66, -6);
    canvas.Move(-92, -66).Curve(-104, -128, -52, -164, 30, -162).Curve(92, -162, 122, -128, 104, -100);
    canvas.Curve(116, -112, 92, -60, 60, -72).Curve(20, -84, -36, -64, -92, -66).Close();
    canvas.Fill(Down(-164, -64, {Mix(hair, White, .3), hair}));
    canvas.Move(-62, -82).Curve(-40, -128, 20, -146, 76, -136).Move(-26, -80).Curve(0, -112, 40, -120, 84, -108);
    canvas.Stroke(Mix(hair, Deep, .18), 4);
}

// A plait laid around the head.
void DrawCrown(Canvas& canvas, Colour hair)
{
    DrawParting(canvas, hair);
    constexpr int Strands = 15;
    for (int i = 0; i < Strands; ++i) {
        const double angle = Pi * (1.04 + .92 * i / (Strands - 1));
        const double x = 104 * std::cos(angle), y = -28 + 92 * std::sin(angle);
        canvas.Oval(x, y, 23, 14, angle + (i % 2 ? .5 : 1.1))
            .FillAndStroke(i % 2 ? hair : Mix(hair, White, .22), Mix(hair, Deep, .28), 3);
    }
}

// Combed upwards and cut level, with shaven sides.
void DrawFlatTop(Canvas& canvas, Colour hair)
{
    for (const int side : {-1, 1})
        canvas.Move(side * 100, 0)
            .Curve(side * 108, -50, side * 100, -70, side * 84, -86)
            .Curve(side * 86, -50, side * 90, -20, side * 90, 0)
            .Close()
            .Fill(hair.Fade(.55));
    canvas.Move(-94, -62).Curve(-102, -90, -106, -118, -100, -136).Curve(-94, -150, 94, -152, 100, -138);
    canvas.Curve(106, -118, 102, -90, 94, -62).Curve(50, -84, -50, -84, -94, -62).Close();
    canvas.Fill(Down(-150, -62, {Mix(hair, White, .2), hair}));
    for (const double x : {-72., -36., 0., 36., 72.})
        canvas.Move(x * .9, -92).Line(x * .98, -128);
    canvas.Stroke(Mix(hair, White, .26).Fade(.5), 5);
}

// Straight, with a fringe cut level and locks beside the cheeks.
void DrawSleek(Canvas& canvas, Colour hair)
{
    canvas.Move(-108, 58).Curve(-118, -70, -74, -118, 0, -118).Curve(74, -118, 118, -70, 108, 58).Line(78, 58);
    canvas.Curve(84, 20, 82, -10, 76, -32).Curve(40, -26, -40, -26, -76, -32).Curve(-82, -10, -84, 20, -78, 58).Close();
    canvas.Fill(Down(-118, 58, {Mix(hair, White, .2), hair}));
    canvas.Move(-66, -74).Curve(-30, -90, 30, -90, 66, -74).Stroke(White.Fade(.22), 9);
}

// Tied up on top of the head.
void DrawTopknot(Canvas& canvas, Colour hair)
{
    DrawFringe(canvas, hair, -72, -10);
    for (const double x : {-52., -20., 20., 52.})
        canvas.Move(x * 1.2, -72).Curve(x, -92, x * .6, -108, x * .2, -116);
    canvas.Stroke(Mix(hair, White, .25).Fade(.7), 4);
    canvas.Rect({-17, -126, 34, 14}, 7).Fill(Teal.light);
}

// Combed flat, with a parting as if drawn with a ruler.
void DrawParted(Canvas& canvas, Colour hair)
{
    DrawFringe(canvas, hair, -66, 2);
    canvas.Move(-54, -62).Line(-40, -112).Stroke(Mix(hair, White, .55), 6);
    for (const double x : {-20., 12., 44.})
        canvas.Move(x - 14, -104).Curve(x + 10, -100, x + 26, -86, x + 34, -66);
    canvas.Stroke(Mix(hair, White, .28).Fade(.6), 4);
}

// Short and white, with a lock or two that stand up as Marlo's do.
void DrawCropped(Canvas& canvas, Colour hair)
{
    canvas.Move(-12, -108).Curve(-12, -128, 0, -138, 16, -140).Move(6, -108).Curve(10, -120, 20, -126, 32, -124);
    canvas.Stroke(Mix(hair, Deep, .06), 8);
    canvas.Move(-100, 18).Curve(-114, 4, -112, -20, -108, -34).Curve(-112, -92, -64, -120, 0, -120);
    canvas.Curve(64, -120, 112, -92, 108, -34).Curve(112, -20, 114, 4, 100, 18).Curve(96, -8, 92, -30, 82, -44);
    canvas.Curve(66, -50, 44, -60, 30, -74).Curve(12, -56, -22, -48, -50, -50).Curve(-70, -50, -88, -34, -92, -12);
    canvas.Curve(-94, 0, -96, 10, -100, 18).Close().Fill(Down(-120, 10, {White, Mix(hair, Rgb(0x8C93A6), .2)}));
    canvas.Move(28, -76).Curve(14, -88, 4, -98, 2, -110).Move(-54, -56).Curve(-66, -72, -66, -88, -56, -100);
    canvas.Move(66, -58).Curve(74, -72, 70, -88, 58, -98).Move(-92, -22).Curve(-98, -36, -96, -52, -88, -62);
    canvas.Stroke(Rgb(0xA7A9B8).Fade(.75), 4);
}

// Salt and wind have been at it.
void DrawTangle(Canvas& canvas, Colour hair)
{
    canvas.Move(-108, 36).Line(-122, 2).Line(-106, -10).Line(-116, -60).Curve(-100, -112, -50, -122, 0, -120);
    canvas.Curve(50, -122, 100, -112, 116, -60).Line(106, -8).Line(122, 6).Line(108, 40).Line(92, 0).Line(84, -24);
    canvas.Line(62, -38).Line(48, -18).Line(30, -46).Line(10, -24).Line(-12, -48).Line(-30, -22).Line(-52, -46);
    canvas.Line(-66, -20).Line(-86, -28).Close();
    canvas.FillAndStroke(Down(-120, 36, {Mix(hair, White, .35), hair}), Down(-120, 36, {Mix(hair, White, .35), hair}),
                         8);
    for (const double x : {-70., -34., 6., 44., 78.})
        canvas.Move(x, -92).Curve(x - 8, -74, x + 4, -62, x - 4, -46);
    canvas.Stroke(Mix(hair, Deep, .22).Fade(.6), 4);
}

// No comb can help.
void DrawTousled(Canvas& canvas, Colour hair)
{
    canvas.Move(-106, 0).Line(-122, -36).Line(-104, -44).Line(-120, -82).Line(-92, -84).Line(-92, -122).Line(-58, -114);
    canvas.Line(-38, -148).Line(-14, -124).Line(18, -154).Line(32, -122).Line(70, -136).Line(72, -106).Line(108, -100);
    canvas.Line(102, -70).Line(122, -48).Line(104, -36).Line(106, 0).Line(88, -34).Line(62, -52).Line(50, -28);
    canvas.Line(22, -58).Line(-2, -32).Line(-26, -60).Line(-56, -30).Line(-72, -56).Line(-90, -30).Close();
    canvas.FillAndStroke(Down(-150, 0, {Mix(hair, White, .2), hair}), Down(-150, 0, {Mix(hair, White, .2), hair}), 12);
}

constexpr std::pair<std::string_view, void (*)(Canvas&, Colour)> OwnStyles[] = {
    {"quiff", DrawQuiff},     {"crown", DrawCrown},     {"flattop", DrawFlatTop}, {"sleek", DrawSleek},
    {"topknot", DrawTopknot}, {"cropped", DrawCropped}, {"parted", DrawParted},   {"beehive", DrawParting},
    {"puffs", DrawParting},   {"tangled", DrawTangle},  {"tousled", DrawTousled},
};

// Piled up high, with pins.
void DrawBeehive(Canvas& canvas, const Townsperson& person)
{
    canvas.Move(-40, -174).Line(34, -96).Stroke(Honey.dark, 5);
    canvas.Move(44, -172).Line(-30, -98).Stroke(Honey.dark, 5);
    canvas.Oval(-42, -160, 8, 8).Fill(Berry.light);
    canvas.Oval(46, -158, 8, 8).Fill(Teal.light);
    canvas.Oval(0, -116, 56, 48).Fill(Down(-164, -80, {Mix(person.hair, White, .3), ShadeOf(person)}));
    for (const double y : {-144., -126., -108.})
        canvas.Move(-46, y + 10).Curve(-20, y - 8, 20, y - 8, 46, y + 10);
    canvas.Stroke(ShadeOf(person).Fade(.7), 4);
}

void DrawDeerstalker(Canvas& canvas)
{
    constexpr Colour Tweed = Rgb(0xB98D5C), Dark = Rgb(0x7E5638);
    for (const int side : {-1, 1}) // the flaps are tied up
        canvas.Oval(side * 62, -112, 50, 34, side * .9).Fill(Mix(Tweed, Dark, .4));
    const auto crown = [&]() -> Canvas& {
        canvas.Move(-84, -48).Curve(-104, -46, -110, -58, -110, -76).Curve(-110, -164, -50, -160, 0, -160);
        return canvas.Curve(50, -160, 110, -164, 110, -76).Curve(110, -58, 104, -46, 84, -48).Close();
    };
    crown().Fill(Down(-160, -48, {Mix(Tweed, White, .3), Tweed}));
    {
        const Inside checks(canvas, crown);
        for (int i = -5; i <= 5; ++i)
            canvas.Move(i * 26, -170).Line(i * 34, -40).Move(-130, -100 + i * 24).Line(130, -100 + i * 24);
        canvas.Stroke(Dark.Fade(.34), 5);
    }
    canvas.Move(-92, -64)
        .Curve(-50, -84, 50, -84, 92, -64)
        .Curve(112, -26, 50, -34, 0, -34)
        .Curve(-50, -34, -112, -26, -92, -64);
    canvas.Close().FillAndStroke(Down(-80, -32, {Mix(Tweed, White, .2), Mix(Tweed, Dark, .5)}), Dark, 4);
    for (const int side : {-1, 1})
        canvas.Oval(side * 17, -156, 18, 10, side * .4).Fill(Berry.light);
    canvas.Oval(0, -154, 7, 7).Fill(Berry.dark);
}

void DrawHairBand(Canvas& canvas)
{
    canvas.Move(-98, -52).Curve(-60, -104, 60, -104, 98, -52).Line(88, -80).Curve(52, -124, -52, -124, -88, -80);
    canvas.Close().Fill(Down(-112, -60, {Honey.light, Honey.main}));
    for (const int side : {-1, 1})
        canvas.Oval(74 + side * 17, -98 - side * 6, 20, 12, side * .5 - .4).Fill(Honey.main);
    canvas.Oval(74, -98, 8, 8).Fill(Honey.dark);
}

// Pushed back, so that one sees the brows.
void DrawStrawHat(Canvas& canvas)
{
    canvas.Oval(0, -80, 142, 34).Fill(Honey.dark);
    canvas.Oval(0, -86, 142, 32).Fill(Down(-116, -56, {Rgb(0xFBE2A0), Rgb(0xEDBF62)}));
    canvas.Move(-82, -88).Curve(-84, -184, 84, -184, 82, -88).Curve(40, -72, -40, -72, -82, -88).Close();
    canvas.Fill(Down(-186, -86, {Rgb(0xFCE9B4), Rgb(0xF0C76E)}));
    canvas.Move(-83, -94).Curve(-40, -78, 40, -78, 83, -94).Line(81, -118).Curve(40, -102, -40, -102, -81, -118);
    canvas.Close().Fill(Berry.light);
}

void DrawHatFlower(Canvas& canvas)
{
    for (int i = 0; i < 6; ++i)
        canvas.Oval(64 + 15 * std::cos(i * Pi / 3), -112 + 15 * std::sin(i * Pi / 3), 11, 11)
            .Fill(i % 2 ? White : Rgb(0xFFE9F0));
    canvas.Oval(64, -112, 10, 10).Fill(Honey.main);
}

void DrawFlatCap(Canvas& canvas)
{
    canvas.Move(-112, -54).Curve(-132, -128, -40, -146, 20, -140).Curve(104, -134, 128, -92, 110, -54).Close();
    canvas.Fill(Down(-140, -54, {Rgb(0x8C9A6B), Rgb(0x647248)}));
    canvas.Move(-104, -60)
        .Curve(-60, -84, 60, -84, 104, -60)
        .Curve(120, -34, -120, -34, -104, -60)
        .Close()
        .Fill(Rgb(0x4E5A38));
}

void DrawBobbleCap(Canvas& canvas)
{
    canvas.Move(-106, -56).Curve(-112, -164, 112, -164, 106, -56).Close();
    canvas.Fill(Down(-140, -40, {Berry.light, Berry.main}));
    for (const double rib : {-66., -34., 0., 34., 66.})
        canvas.Move(rib, -78).Curve(rib, -104, rib * .7, -124, rib * .4, -134);
    canvas.Stroke(Berry.dark.Fade(.45), 5);
    canvas.Rect({-112, -80, 224, 34}, 16).Fill(Berry.dark);
    canvas.Oval(0, -144, 21, 19).Fill(Paper);
}

// The railway's, with its winged wheel.
void DrawPeakedCap(Canvas& canvas)
{
    constexpr Colour Cloth = Rgb(0x324B7C), Dark = Rgb(0x22335A);
    const Inside pushedBack(canvas, 0, -8);
    canvas.Move(-96, -84).Curve(-146, -104, -136, -148, -70, -156).Curve(-24, -164, 24, -164, 70, -156);
    canvas.Curve(136, -148, 146, -104, 96, -84).Close().Fill(Down(-162, -84, {Mix(Cloth, White, .24), Cloth}));
    canvas.Move(-99, -92).Curve(-50, -108, 50, -108, 99, -92).Line(98, -58).Curve(50, -76, -50, -76, -98, -58).Close();
    canvas.Fill(Dark);
    canvas.Move(-98, -91).Curve(-50, -107, 50, -107, 98, -91).Move(-97, -66).Curve(-50, -83, 50, -83, 97, -66);
    canvas.Stroke(Honey.main, 4);
    canvas.Move(-94, -64).Curve(-50, -82, 50, -82, 94, -64).Curve(88, -46, 44, -50, 0, -50);
    canvas.Curve(-44, -50, -88, -46, -94, -64).Close().Fill(Down(-80, -46, {Rgb(0x5A5068), Rgb(0x2A2334)}));
    canvas.Move(-62, -66).Curve(-34, -73, 0, -74, 20, -73).Stroke(White.Fade(.4), 4);
    for (const int side : {-1, 1}) {
        canvas.Oval(side * 25, -120, 17, 6, side * -.24).Fill(Honey.main);
        canvas.Oval(side * 22, -112, 12, 5, side * -.12).Fill(Honey.light);
    }
    canvas.Oval(0, -114, 14, 14).Fill(Honey.dark);
    canvas.Oval(0, -115, 12, 12).Fill(Honey.light);
    canvas.Oval(0, -115, 5, 5).Fill(Honey.dark);
}

// Made for a larger head.
void DrawBucketHat(Canvas& canvas)
{
    constexpr Colour Canvas_ = Rgb(0x4FA3B5);
    canvas.Move(-94, -78)
        .Curve(-88, -136, -84, -162, -46, -162)
        .Line(46, -162)
        .Curve(84, -162, 88, -136, 94, -78)
        .Close();
    canvas.Fill(Down(-162, -78, {Mix(Canvas_, White, .35), Canvas_}));
    canvas.Move(-93, -86)
        .Curve(-40, -104, 40, -104, 93, -86)
        .Line(92, -104)
        .Curve(40, -122, -40, -122, -92, -104)
        .Close();
    canvas.Fill(Paper);
    canvas.Move(-92, -92).Curve(-40, -110, 40, -110, 92, -92).Curve(108, -74, 126, -52, 134, -30);
    canvas.Curve(70, -62, -70, -62, -134, -30).Curve(-126, -52, -108, -74, -92, -92).Close();
    canvas.Fill(Down(-106, -34, {Mix(Canvas_, White, .16), Mix(Canvas_, Ink, .22)}));
    canvas.Move(-122, -46).Curve(-66, -76, 66, -76, 122, -46).Stroke(Paper.Fade(.7), 3);
    canvas.Move(54, -112).Curve(70, -128, 78, -112, 68, -102).Stroke(Rgb(0x8A97A5), 4); // a hook that somebody forgot
    canvas.Oval(52, -116, 9, 6, .6).Fill(Berry.light);
}

// More gold than cloth, and a feather.
void DrawBicorne(Canvas& canvas)
{
    constexpr Colour Cloth = Rgb(0x2E4468);
    canvas.Move(70, -110).Curve(88, -160, 134, -176, 146, -142).Curve(150, -118, 120, -120, 112, -96).Close();
    canvas.Fill(Down(-164, -100, {White, Rgb(0xF6C7CF)}));
    canvas.Move(78, -108).Curve(96, -140, 120, -152, 138, -146).Stroke(Berry.light.Fade(.8), 4);
    canvas.Move(-148, -52).Curve(-128, -96, -84, -162, 0, -162).Curve(84, -162, 128, -96, 148, -52);
    canvas.Curve(100, -72, 50, -78, 0, -78)
        .Curve(-50, -78, -100, -72, -148, -52)
        .Close()
        .FillAndStroke(Down(-162, -54, {Mix(Cloth, White, .24), Cloth}), Honey.main, 9);
    for (int i = 0; i < 9; ++i)
        canvas.Oval(-112 + i * 28, -70 - 14 * (1 - std::abs(i - 4) / 4.), 8, 7).Fill(i % 2 ? Honey.light : Honey.main);
    canvas.Oval(0, -118, 25, 25).Fill(Honey.dark);
    canvas.Oval(0, -120, 23, 23).Fill(Down(-143, -97, {Honey.light, Honey.main}));
    canvas.Oval(0, -120, 14, 14).Fill(Berry.light);
    canvas.Star(0, -119, 12).Fill(White);
}

void DrawPencil(Canvas& canvas)
{
    canvas.Move(82, -22).Line(128, -66).Stroke(Honey.main, 10);
    canvas.Move(128, -66).Line(137, -75).Stroke(Paper, 8);
    canvas.Move(78, -18).Line(86, -26).Stroke(Berry.light, 10);
}

constexpr std::pair<const char*, void (*)(Canvas&)> Headwear[] = {
    {"band", DrawHairBand},   {"strawhat", DrawStrawHat},   {"flower", DrawHatFlower},
    {"flatcap", DrawFlatCap}, {"cap", DrawBobbleCap},       {"deerstalker", DrawDeerstalker},
    {"pencil", DrawPencil},   {"peakedcap", DrawPeakedCap}, {"buckethat", DrawBucketHat},
    {"bicorne", DrawBicorne},
};

void DrawHeadwear(Canvas& canvas, const Townsperson& person)
{
    for (const auto& [thing, draw] : Headwear)
        if (Wears(person, thing))
            draw(canvas);
}

// Heads differ in width, and so does what lies around them.
template <class Draw>
void Fitted(Canvas& canvas, const Townsperson& person, const Draw& draw)
{
    Inside fitted(canvas);
    canvas.Scale(HeadWidth(person), 1);
    draw();
}

} // namespace

Townsperson WithoutHat(Townsperson person)
{
    for (const auto& [thing, draw] : Headwear)
        person.wears.erase(thing);
    return person;
}

void DrawHairBehind(Canvas& canvas, const Townsperson& person)
{
    const Colour hair = person.hair, shade = ShadeOf(person);
    const std::string& style = person.hairStyle;
    Fitted(canvas, person, [&] {
        if (style == "bun") {
            canvas.Oval(0, -122, 46, 42).Fill(shade);
            canvas.Oval(0, -20, 108, 100).Fill(shade);
        } else if (style == "beehive") {
            DrawBeehive(canvas, person);
            canvas.Oval(0, -20, 108, 96).Fill(shade);
        } else if (style == "waves") {
            canvas.Move(-14, -108).Curve(-12, -130, 0, -140, 18, -142).Move(4, -108).Curve(8, -122, 18, -128, 32, -126);
            canvas.Stroke(hair, 7); // never quite combed
            canvas.Rect({-122, -114, 244, 256}, 110).Fill(shade);
            for (const int side : {-1, 1}) { // the ends turn out
                canvas.Move(side * 120, 0).Curve(side * 124, 60, side * 104, 104, side * 132, 128);
                canvas.Curve(side * 122, 152, side * 92, 152, side * 74, 138).Line(side * 50, 60).Close().Fill(shade);
            }
        } else if (style == "bob") {
            canvas.Rect({-122, -116, 244, 204}, 100).Fill(shade);
        } else if (style == "tangled") { // in strands, down to the shoulders
            canvas.Rect({-116, -112, 232, 190}, 96).Fill(shade);
            for (const auto& [x, tip] :
                 {std::pair(-104., -132.), {-70., -84.}, {-36., -30.}, {36., 46.}, {72., 92.}, {106., 138.}})
                canvas.Move(x - 26, 20)
                    .Curve(x - 26, 80, tip - 4, 100, tip, 134 - std::abs(x) * .2)
                    .Curve(tip + 18, 100, x + 30, 80, x + 26, 20)
                    .Close()
                    .Fill(shade);
        } else if (style == "sleek") {
            canvas.Rect({-118, -116, 236, 262}, 60).Fill(shade);
        } else if (style == "topknot") {
            canvas.Oval(0, -142, 31, 27).Fill(Down(-168, -116, {Mix(hair, White, .2), shade}));
        } else if (style == "braids") {
            canvas.Rect({-114, -110, 228, 170}, 100).Fill(shade);
            for (const int side : {-1, 1}) {
                for (int i = 0; i < 4; ++i)
                    canvas.Oval(side * (108 - i * 1.5), 58 + i * 25, 23 - i * 1.6, 20)
                        .Fill(i % 2 ? hair : Mix(hair, White, .12));
                canvas.Oval(side * 103, 150, 15, 9).Fill(Teal.light);
            }
        } else if (style == "puffs") {
            for (const int side : {-1, 1}) {
                DrawCurls(canvas, side * 92, -104, 30, 30, 0, 2, 12, 24, hair, shade);
                canvas.Oval(side * 92, -104, 36, 36).Fill(Mix(hair, White, .06));
                canvas.Oval(side * 70, -82, 12, 16, side * .8).Fill(Berry.light);
            }
            canvas.Oval(0, -18, 106, 98).Fill(shade);
        } else if (style == "curls") { // high
            DrawCurls(canvas, 0, -52, 92, 84, .9, 2.1, 15, 33, hair, shade);
            canvas.Oval(0, -54, 96, 88).Fill(shade);
        } else if (style == "mane") { // curls down to the shoulders
            canvas.Oval(0, 0, 108, 112).Fill(shade);
            DrawCurls(canvas, 0, 6, 104, 122, .62, 2.38, 20, 32, hair, shade);
        }
    });
}

void DrawHairInFront(Canvas& canvas, const Townsperson& person)
{
    const Colour hair = person.hair;
    const std::string& style = person.hairStyle;
    Fitted(canvas, person, [&] {
        const auto own = std::ranges::find(OwnStyles, style, [](const auto& known) { return known.first; });
        if (own != std::end(OwnStyles))
            own->second(canvas, hair);
        else if (style == "bun" || style == "braids")
            DrawFringe(canvas, hair, -52, 6);
        else if (style == "waves")
            DrawFringe(canvas, hair, -56, 40, 110);
        else if (style == "bob")
            DrawFringe(canvas, hair, -38, 30, 110, 4);
        else if (style == "short")
            DrawFringe(canvas, hair, -60, -4);
        else if (style == "curls")
            DrawCurls(canvas, 0, -34, 84, 66, 1.06, 1.94, 9, 25, Mix(hair, White, .12), Mix(hair, White, .05));
        else if (style == "mane")
            DrawCurls(canvas, 0, -14, 84, 86, 1.06, 1.94, 9, 27, Mix(hair, White, .12), Mix(hair, White, .04));
        else
            for (const int side : {-1, 1})
                DrawCurls(canvas, side * 98, -18, 8, 26, -.5, .5, 4, 15, hair, Mix(hair, White, .3));
        DrawHeadwear(canvas, person);
    });
}

void DrawBackOfHead(Canvas& canvas, const Townsperson& person)
{
    for (const int side : {-1, 1})
        canvas.Oval(side * 97 * HeadWidth(person), 8, 14, 19).Fill(person.skin);
    Fitted(canvas, person,
           [&] { canvas.Oval(0, 0, 99, 104).Fill(Glow(-26, -34, 128, {Mix(person.skin, White, .16), person.skin})); });
    const Colour light = Mix(person.hair, White, .16);
    if (person.hairStyle != "bald")
        DrawHairBehind(canvas, person);
    Fitted(canvas, person, [&] {
        if (person.hairStyle == "bald") {
            canvas.Move(-100, 0).Curve(-60, 40, 60, 40, 100, 0).Curve(96, 84, 50, 100, 0, 100);
            canvas.Curve(-50, 100, -96, 84, -100, 0).Close().Fill(Down(10, 100, {light, person.hair}));
        } else {
            const double nape = person.hairStyle == "waves" ? 140 : person.hairStyle == "bob" ? 82 : 74;
            canvas.Move(-106, 0).Curve(-112, -78, -74, -116, 0, -116).Curve(74, -116, 112, -78, 106, 0);
            canvas.Curve(106, nape * .7, 70, nape, 0, nape).Curve(-70, nape, -106, nape * .7, -106, 0).Close();
            canvas.Fill(Down(-116, nape, {light, person.hair}));
            for (const int strand : {-2, -1, 1, 2})
                canvas.Move(strand * 18, -92).Curve(strand * 40, -50, strand * 42, 10, strand * 30, nape - 24);
            canvas.Stroke(Mix(person.hair, Rgb(0x3A211C), .3).Fade(.35), 5);
        }
        DrawHeadwear(canvas, person);
    });
}

} // namespace fernhill::art
