// Somebody to dress, and the clothes: eight layers, each with a choice of two, that fit together in every combination.

#include "art/Emoji.h"
#include "art/Kinds.h"
#include "art/people/Folk.h"
#include "art/town/Scenery.h"

#include <algorithm>
#include <cmath>

namespace fernhill::art {
namespace {

// Units are those of the figure: the middle of the face at 0, 0, the soles at 350.

struct Fabric {
    Tone tone;
    Colour trim;
    std::string pattern; // dots, stripes, checks or stars
    std::string thing;   // the emoji of what is held
    Point grip;          // where the hand holds it, from its middle

    Paint Fall(double top, double bottom) const { return Down(top, bottom, {Mix(tone.light, White, .12), tone.main}); }
};

constexpr Box Torso{-80, 88, 160, 188};

// Prints the fabric's pattern onto the path, which is used up.
void Print(Canvas& canvas, const Fabric& fabric, const Box& area)
{
    Inside printed(canvas);
    canvas.Clip();
    const Colour ink = fabric.trim.Fade(.85);
    if (fabric.pattern == "stripes" || fabric.pattern == "checks")
        for (double y = area.y + 14; y < area.Bottom(); y += 34)
            canvas.Rect({area.x, y, area.width, 13}).Fill(ink);
    if (fabric.pattern == "checks")
        for (double x = area.x + 10; x < area.Right(); x += 34)
            canvas.Rect({x, area.y, 13, area.height}).Fill(ink.Fade(.6));
    if (fabric.pattern != "dots" && fabric.pattern != "stars")
        return;
    for (int line = 0; area.y + line * 27 < area.Bottom(); ++line) {
        for (double x = area.x + line % 2 * 19; x < area.Right(); x += 38) {
            const double y = area.y + 12 + line * 27;
            fabric.pattern == "dots" ? canvas.Oval(x, y, 7, 7).Fill(ink) : canvas.Star(x, y, 11).Fill(ink);
        }
    }
}

// ---- Feet

void DrawShoes(Canvas& canvas, const Fabric& fabric)
{
    BothSides(canvas, [&] {
        canvas.Rect({12, 286, 42, 40}, 10).Fill(fabric.trim); // socks
        canvas.Rect({3, 312, 68, 40}, 19).Fill(fabric.Fall(312, 352));
        canvas.Rect({3, 340, 68, 12}, 6).Fill(fabric.tone.dark);
        canvas.Oval(40, 324, 13, 7).Fill(fabric.trim);
    });
}

void DrawBoots(Canvas& canvas, const Fabric& fabric)
{
    BothSides(canvas, [&] {
        canvas.Rect({7, 268, 52, 76}, 16).Fill(fabric.Fall(268, 344));
        canvas.Rect({4, 312, 68, 40}, 19).Fill(fabric.tone.main);
        canvas.Rect({4, 341, 68, 11}, 5).Fill(fabric.tone.dark);
        canvas.Rect({3, 264, 60, 21}, 10).Fill(fabric.trim);
    });
}

// ---- Legs

void DrawTrousers(Canvas& canvas, const Fabric& fabric)
{
    canvas.Move(-76, 218).Line(76, 218).Curve(82, 252, 64, 262, 61, 326).Line(7, 326).Line(3, 278).Line(-3, 278);
    canvas.Line(-7, 326).Line(-61, 326).Curve(-64, 262, -82, 252, -76, 218).Close().FillAndKeep(fabric.Fall(218, 326));
    Print(canvas, fabric, {-84, 216, 168, 112});
    canvas.Rect({-76, 220, 152, 16}, 5).Fill(fabric.tone.dark);
    BothSides(canvas, [&] { canvas.Rect({7, 314, 55, 13}, 5).Fill(fabric.tone.dark); });
}

void DrawSkirt(Canvas& canvas, const Fabric& fabric)
{
    canvas.Move(-72, 216).Line(72, 216).Curve(88, 240, 104, 266, 116, 296);
    for (int i = 0; i < 6; ++i) {
        const double x = 116 - i * 38.67;
        canvas.Curve(x - 8, 312, x - 30, 312, x - 38.67, 296);
    }
    canvas.Curve(-104, 266, -88, 240, -72, 216).Close().FillAndKeep(fabric.Fall(216, 306));
    Print(canvas, fabric, {-118, 214, 236, 98});
    for (const double x : {-58., -20., 20., 58.})
        canvas.Move(x * .7, 238).Curve(x * .9, 260, x * 1.1, 280, x * 1.25, 298).Stroke(fabric.tone.dark.Fade(.35), 4);
    canvas.Rect({-74, 216, 148, 17}, 7).Fill(fabric.trim);
}

// ---- Body

void DrawSleeves(Canvas& canvas, const Fabric& fabric, double width, Colour cuff)
{
    BothSides(canvas, [&] {
        canvas.Move(60, 134).Curve(92, 156, 99, 184, 93, 204).Stroke(Mix(fabric.tone.main, Ink, .14), width);
        canvas.Move(79, 210).Line(107, 212).Stroke(cuff, 12);
    });
}

Canvas& Trunk(Canvas& canvas, double hem)
{
    canvas.Move(-80, hem).Line(-80, 150).Curve(-80, 108, -54, 90, -38, 88).Curve(-24, 118, 24, 118, 38, 88);
    return canvas.Curve(54, 90, 80, 108, 80, 150).Line(80, hem).Curve(40, hem + 8, -40, hem + 8, -80, hem).Close();
}

void DrawShirt(Canvas& canvas, const Fabric& fabric)
{
    DrawSleeves(canvas, fabric, 44, fabric.trim);
    Trunk(canvas, 236).FillAndKeep(fabric.Fall(90, 240));
    Print(canvas, fabric, Torso);
    for (const double y : {146., 176., 206.})
        canvas.Oval(0, y, 5, 5).Fill(fabric.trim);
    BothSides(canvas, [&] { canvas.Lines({{36, 92}, {60, 116}, {24, 144}, {0, 118}}).Close().Fill(fabric.trim); });
}

void DrawJumper(Canvas& canvas, const Fabric& fabric)
{
    DrawSleeves(canvas, fabric, 48, fabric.tone.dark);
    Trunk(canvas, 240).FillAndKeep(fabric.Fall(90, 244));
    Print(canvas, fabric, Torso);
    canvas.Move(-80, 237).Curve(-40, 245, 40, 245, 80, 237).Stroke(fabric.tone.dark, 13);
    canvas.Move(-39, 92).Curve(-24, 122, 24, 122, 39, 92).Stroke(fabric.tone.dark, 13);
}

void DrawJacket(Canvas& canvas, const Fabric& fabric)
{
    DrawSleeves(canvas, fabric, 54, fabric.trim);
    BothSides(canvas, [&] {
        canvas.Move(40, 86).Curve(62, 88, 88, 108, 88, 152).Line(90, 262).Curve(70, 270, 40, 270, 27, 264);
        canvas.Line(31, 176).Line(24, 128).Close().FillAndKeep(fabric.Fall(86, 268));
        Print(canvas, fabric, {20, 84, 74, 190});
        canvas.Lines({{38, 88}, {62, 126}, {34, 170}, {20, 122}}).Close().Fill(fabric.tone.dark);
        canvas.Rect({44, 214, 36, 11}, 5).Fill(fabric.tone.dark);
        for (const double y : {188., 212., 236.})
            canvas.Oval(37, y, 5, 5).Fill(fabric.trim);
    });
}

void DrawWaistcoat(Canvas& canvas, const Fabric& fabric)
{
    canvas.Move(-46, 90).Line(0, 184).Line(46, 90).Curve(58, 94, 66, 102, 70, 112).Curve(62, 140, 72, 168, 83, 180);
    canvas.Line(83, 238).Line(34, 242).Line(14, 262).Line(0, 246).Line(-14, 262).Line(-34, 242).Line(-83, 238);
    canvas.Line(-83, 180)
        .Curve(-72, 168, -62, 140, -70, 112)
        .Curve(-66, 102, -58, 94, -46, 90)
        .Close()
        .FillAndKeep(fabric.Fall(90, 256));
    Print(canvas, fabric, {-84, 88, 168, 176});
    canvas.Move(0, 186).Line(0, 244).Stroke(fabric.tone.dark, 4);
    for (const double y : {200., 222.})
        canvas.Oval(9, y, 6, 6).Fill(fabric.trim);
}

// Open in front, so that everything else stays in sight.
void DrawCloak(Canvas& canvas, const Fabric& fabric)
{
    BothSides(canvas, [&] {
        canvas.Move(34, 84).Curve(78, 84, 104, 112, 112, 160).Curve(120, 210, 124, 262, 132, 306);
        canvas.Curve(112, 318, 88, 312, 70, 302)
            .Curve(78, 230, 72, 160, 30, 116)
            .Close()
            .FillAndKeep(fabric.Fall(84, 312));
        Print(canvas, fabric, {28, 80, 110, 240});
        canvas.Move(30, 114).Curve(72, 160, 78, 230, 70, 302).Stroke(fabric.trim, 9);
    });
    canvas.Move(-40, 104).Curve(-16, 130, 16, 130, 40, 104).Stroke(fabric.trim, 9);
    canvas.Oval(0, 124, 13, 13).Fill(Honey.dark);
    canvas.Oval(0, 122, 11, 11).Fill(Honey.light);
}

// ---- Neck

void DrawScarf(Canvas& canvas, const Fabric& fabric)
{
    canvas.Lines({{10, 136}, {46, 132}, {60, 216}, {20, 222}}).Close().FillAndKeep(fabric.tone.main);
    Print(canvas, fabric, {8, 130, 56, 96});
    canvas.Move(-66, 92).Curve(-30, 132, 30, 132, 66, 92).Curve(78, 124, 52, 154, 0, 156);
    canvas.Curve(-52, 154, -78, 124, -66, 92).Close().FillAndKeep(fabric.Fall(92, 156));
    Print(canvas, fabric, {-78, 90, 156, 68});
}

void DrawBow(Canvas& canvas, const Fabric& fabric)
{
    BothSides(canvas, [&] {
        canvas.Move(0, 128).Curve(22, 98, 54, 98, 60, 108).Curve(66, 122, 66, 136, 60, 150);
        canvas.Curve(50, 160, 22, 156, 0, 128).Close().Fill(fabric.Fall(100, 158));
        canvas.Move(14, 128).Line(40, 120).Stroke(fabric.tone.dark.Fade(.6), 4);
    });
    canvas.Oval(0, 128, 13, 15).Fill(fabric.trim);
}

void DrawRuff(Canvas& canvas, const Fabric& fabric)
{
    for (int i = 0; i < 11; ++i) {
        const double angle = Pi * (.02 + i * .96 / 10), x = 72 * std::cos(angle), y = 98 + 42 * std::sin(angle);
        canvas.Oval(x, y, 19, 19).Fill(i % 2 ? fabric.tone.light : fabric.trim);
        canvas.Oval(x, y, 9, 9).Fill(i % 2 ? fabric.tone.main : fabric.tone.light);
    }
}

void DrawChain(Canvas& canvas, const Fabric& fabric)
{
    for (int i = 0; i < 13; ++i) {
        const double angle = Pi * (.06 + i * .88 / 12);
        canvas.Oval(56 * std::cos(angle), 96 + 62 * std::sin(angle), 7, 7)
            .Fill(i % 2 ? fabric.trim : fabric.tone.light);
    }
    canvas.Oval(0, 172, 25, 25).Fill(fabric.tone.dark);
    canvas.Oval(0, 170, 23, 23).Fill(fabric.Fall(148, 194));
    canvas.Star(0, 170, 14).Fill(fabric.trim);
}

// ---- Head

void DrawBeret(Canvas& canvas, const Fabric& fabric)
{
    canvas.Move(-2, -150).Line(4, -170).Stroke(fabric.tone.dark, 9);
    canvas.Move(-106, -74).Curve(-150, -104, -104, -160, 8, -156).Curve(112, -150, 148, -104, 104, -66);
    canvas.Curve(40, -92, -50, -96, -106, -74).Close().Fill(fabric.Fall(-156, -66));
    canvas.Move(-104, -72).Curve(-50, -96, 40, -92, 104, -64).Stroke(fabric.trim, 14);
}

void DrawSunHat(Canvas& canvas, const Fabric& fabric)
{
    canvas.Oval(0, -60, 160, 36).Fill(fabric.tone.dark);
    canvas.Oval(0, -67, 160, 34).Fill(fabric.Fall(-100, -34));
    canvas.Move(-84, -72).Curve(-86, -168, 86, -168, 84, -72).Curve(40, -56, -40, -56, -84, -72).Close();
    canvas.Fill(fabric.Fall(-170, -60));
    canvas.Move(-84, -80).Curve(-40, -64, 40, -64, 84, -80).Stroke(fabric.trim, 22);
    canvas.Oval(66, -92, 20, 20).Fill(White);
    canvas.Oval(66, -92, 10, 10).Fill(Honey.main);
}

void DrawCrown(Canvas& canvas, const Fabric& fabric)
{
    canvas.Lines({{-86, -84}, {-98, -164}, {-52, -124}, {0, -182}, {52, -124}, {98, -164}, {86, -84}})
        .Close()
        .FillAndStroke(fabric.Fall(-182, -84), fabric.tone.dark, 6);
    canvas.Move(-88, -84).Curve(-40, -68, 40, -68, 88, -84).Stroke(fabric.tone.dark, 24);
    canvas.Move(-88, -85).Curve(-40, -69, 40, -69, 88, -85).Stroke(fabric.tone.light, 15);
    for (const auto& [x, y] : {std::pair(-98, -166), {0, -184}, {98, -166}, {-44, -76}, {0, -73}, {44, -76}})
        canvas.Oval(x, y, 10, 10).Fill(fabric.trim);
}

void DrawPointedHat(Canvas& canvas, const Fabric& fabric)
{
    canvas.Oval(0, -62, 148, 32).Fill(fabric.tone.dark);
    canvas.Oval(0, -68, 148, 30).Fill(fabric.Fall(-98, -38));
    canvas.Move(-80, -74).Curve(-50, -120, -30, -180, 40, -212).Curve(34, -180, 56, -120, 80, -74);
    canvas.Curve(40, -58, -40, -58, -80, -74).Close().FillAndKeep(fabric.Fall(-212, -60));
    Print(canvas, fabric, {-90, -214, 180, 160});
    canvas.Move(-80, -80).Curve(-40, -64, 40, -64, 80, -80).Stroke(fabric.trim, 20);
}

// ---- Face

void DrawSpectacles(Canvas& canvas, const Fabric& fabric)
{
    BothSides(canvas, [&] {
        canvas.Oval(40, 0, 32, 31).FillAndStroke(White.Fade(.2), fabric.tone.main, 8);
        canvas.Move(72, -4).Line(96, -10).Stroke(fabric.tone.main, 7);
    });
    canvas.Arc(0, 2, 10, Pi * 1.15, Pi * 1.85).Stroke(fabric.tone.main, 8);
}

void DrawSunglasses(Canvas& canvas, const Fabric& fabric)
{
    BothSides(canvas, [&] {
        canvas.Move(10, -24).Line(70, -28).Curve(78, 6, 66, 32, 42, 32).Curve(20, 32, 8, 10, 10, -24).Close();
        canvas.FillAndStroke(Down(-28, 32, {Mix(fabric.trim, Night, .62), Mix(fabric.trim, Night, .2)}),
                             fabric.tone.main, 7);
        canvas.Move(74, -22).Line(97, -14).Stroke(fabric.tone.main, 7);
        canvas.Move(24, -12).Line(38, -14).Stroke(White.Fade(.7), 5);
    });
    canvas.Move(-10, -20).Line(10, -20).Stroke(fabric.tone.main, 8);
}

void DrawEyeMask(Canvas& canvas, const Fabric& fabric)
{
    cairo_set_fill_rule(canvas.Cairo(), CAIRO_FILL_RULE_EVEN_ODD);
    canvas.Move(0, -24).Curve(30, -44, 74, -42, 104, -54).Curve(104, -6, 88, 30, 50, 32).Curve(22, 32, 14, 14, 0, 14);
    canvas.Curve(-14, 14, -22, 32, -50, 32).Curve(-88, 30, -104, -6, -104, -54).Curve(-74, -42, -30, -44, 0, -24);
    canvas.Close().Oval(-39, -2, 21, 22).Oval(39, -2, 21, 22).FillAndStroke(fabric.Fall(-50, 32), fabric.trim, 5);
    BothSides(canvas, [&] { canvas.Star(84, -30, 11).Fill(fabric.trim); });
}

void DrawNose(Canvas& canvas, const Fabric& fabric)
{
    canvas.Oval(0, 24, 25, 24).Fill(fabric.tone.dark);
    canvas.Oval(0, 22, 24, 23).Fill(Glow(-8, 12, 34, {fabric.tone.light, fabric.tone.main}));
    canvas.Oval(-8, 13, 7, 6).Fill(White.Fade(.75));
}

// ---- In the hand

void DrawHeld(Canvas& canvas, const Fabric& fabric)
{
    DrawEmoji(canvas, fabric.thing, 91 - fabric.grip.x, 226 - fabric.grip.y, 128, .2);
}

// ---- The layers

struct Garment {
    std::string_view name;
    size_t layer; // from 0
    void (*draw)(Canvas&, const Fabric&);
};
constexpr Garment Garments[] = {
    {"shoes", 0, DrawShoes},
    {"boots", 0, DrawBoots},
    {"trousers", 1, DrawTrousers},
    {"skirt", 1, DrawSkirt},
    {"shirt", 2, DrawShirt},
    {"jumper", 2, DrawJumper},
    {"jacket", 3, DrawJacket},
    {"waistcoat", 3, DrawWaistcoat},
    {"cloak", 3, DrawCloak},
    {"scarf", 4, DrawScarf},
    {"bow", 4, DrawBow},
    {"ruff", 4, DrawRuff},
    {"chain", 4, DrawChain},
    {"beret", 5, DrawBeret},
    {"sun hat", 5, DrawSunHat},
    {"crown", 5, DrawCrown},
    {"pointed hat", 5, DrawPointedHat},
    {"spectacles", 6, DrawSpectacles},
    {"sunglasses", 6, DrawSunglasses},
    {"eye mask", 6, DrawEyeMask},
    {"nose", 6, DrawNose},
    {"held", 7, DrawHeld},
};

// All that the clothes of a layer may cover. The layout style `dressed role` shows each layer in its box.
constexpr Box Layers[] = {{-80, 260, 160, 94}, {-120, 212, 240, 118},  {-120, 84, 240, 166},  {-136, 80, 272, 240},
                          {-94, 76, 188, 150}, {-164, -216, 328, 196}, {-110, -60, 220, 112}, {20, 100, 200, 250}};
constexpr Box Body{-136, -168, 272, 542}, Face{-130, -120, 260, 226}, Hand{72, 207, 38, 38};
constexpr double Scale = 1.3;

// What a drawing really covers.
Box Ink(const std::function<void(Canvas&)>& draw)
{
    constexpr int Left = 240, Up = 280;
    Canvas trial(2 * Left, Up + 400);
    trial.Translate(Left, Up);
    draw(trial);
    const Surface picture = trial.Take();
    const unsigned char* pixel = cairo_image_surface_get_data(picture.get());
    int left = trial.Width(), right = 0, top = trial.Height(), bottom = 0;
    for (int y = 0; y < trial.Height(); ++y) {
        for (int x = 0; x < trial.Width(); ++x, pixel += 4) {
            if (pixel[3] < 40)
                continue;
            left = std::min(left, x), right = std::max(right, x);
            top = std::min(top, y), bottom = std::max(bottom, y);
        }
    }
    return {double(left - Left), double(top - Up), double(right - left), double(bottom - top)};
}

void DrawInSquare(Canvas& canvas, double side, const std::function<void(Canvas&)>& draw)
{
    const Box ink = Ink(draw);
    const double fit = std::min((side - 10) / std::max(ink.width, ink.height), 1.9);
    Inside middle(canvas, side / 2, side / 2, fit);
    canvas.Translate(-ink.MiddleX(), -ink.MiddleY());
    draw(canvas);
}

// In plain short clothes, which all others cover.
void DrawBody(Canvas& canvas, const Townsperson& person)
{
    canvas.Oval(6, 350, 104, 18).Fill(Bark.Fade(.25));
    constexpr Colour Shirt = Rgb(0xF1E0BE), Shorts = Rgb(0x8BA2BC);
    const Colour skin = person.skin, shade = SkinShade(person);
    BothSides(canvas, [&] {
        canvas.Rect({12, 228, 42, 106}, 18).Fill(skin);
        canvas.Rect({8, 318, 56, 32}, 16).Fill(White);
        canvas.Move(62, 136).Curve(92, 158, 98, 188, 92, 210).Stroke(Mix(skin, shade, .25), 36);
        canvas.Oval(91, 226, 20, 20).Fill(skin);
        canvas.Move(62, 136).Curve(78, 147, 86, 157, 90, 170).Stroke(Mix(Shirt, Bark, .16), 40);
    });
    canvas.Rect({-36, 60, 72, 92}, 30).Fill(shade);
    canvas.Rect({-74, 216, 148, 66}, 24).Fill(Down(216, 282, {Shorts, Mix(Shorts, Night, .2)}));
    canvas.Move(0, 250).Line(0, 282).Stroke(Mix(Shorts, Night, .4), 4);
    Trunk(canvas, 240).Fill(Down(90, 244, {Mix(Shirt, White, .4), Shirt}));
    canvas.Arc(0, 92, 33, Pi * .1, Pi * .9).Stroke(Mix(Shirt, Bark, .22), 6);
}

// Two for each layer.
std::vector<Draw> ReadClothes(const Row& row)
{
    const std::vector<Row> clothes = row.List("clothes");
    if (clothes.size() != 2 * std::size(Layers))
        row.Fail("a wardrobe has two things for each of eight layers");
    std::vector<Draw> drawn;
    for (const Row& entry : clothes) {
        const size_t layer = drawn.size() / 2;
        const auto garment = std::ranges::find(Garments, entry.Text("wear", "held"), &Garment::name);
        if (garment == std::end(Garments) || garment->layer != layer)
            entry.Fail("'" + entry.Text("wear") + "' is nothing for layer " + std::to_string(layer + 1));
        const Fabric fabric{entry.Family("tone", Teal), entry.Tint("trim", Paper), entry.Text("pattern"),
                            entry.Text("thing"), entry.Pair("grip", Point())};
        drawn.push_back([fabric, garment](Canvas& canvas) { garment->draw(canvas, fabric); });
    }
    return drawn;
}

} // namespace

// The first of the two things on each layer, worn together and drawn in pencil on a pinned sheet.
Draw ReadCostumeSketch(const Row& row)
{
    const Townsperson person = WithoutHat(ReadTownsperson(row.Other("Person", row.Text("person"))));
    std::vector<Draw> costume = ReadClothes(row);
    for (size_t i = 0; i < std::size(Layers); ++i)
        costume.erase(costume.begin() + ptrdiff_t(i) + 1);
    return [=](Canvas& canvas) {
        constexpr Box Sheet{-190, -260, 380, 650};
        constexpr size_t Hat = 5;
        canvas.Shadow(Sheet, 10, CardShade);
        canvas.Rect(Sheet, 10).Fill(Down(Sheet.y, Sheet.Bottom(), {Paper, Linen}));
        DrawGreyed(canvas,
                   [&](Canvas& pencil) {
                       DrawHairBehind(pencil, person);
                       DrawBody(pencil, person);
                       for (size_t i = 0; i < costume.size(); ++i) {
                           if (i == Hat)
                               DrawFace(pencil, person, Mood::Happy);
                           costume[i](pencil);
                       }
                   },
                   {.3, .3, Linen});
        canvas.Oval(0, Sheet.y + 22, 17, 17).Fill(Glow(-5, Sheet.y + 16, 20, {Berry.light, Berry.main}));
    };
}

// `clothes` lists two for each layer, from the feet up; the last is held in the hand.
Pictures Wardrobe(const Row& row)
{
    const std::string& skin = row.Name();
    const Townsperson person = WithoutHat(ReadTownsperson(row.Other("Person", row.Text("person"))));
    Pictures pictures{StandingPicture("role_body_" + skin, Body, Scale,
                                      [=](Canvas& canvas) {
                                          DrawHairBehind(canvas, person);
                                          DrawBody(canvas, person);
                                      }),
                      StandingPicture("role_head_" + skin, Face, Scale,
                                      [=](Canvas& canvas) { DrawFace(canvas, person, Mood::Happy); }),
                      StandingPicture("role_hand_" + skin, Hand, Scale,
                                      [=](Canvas& canvas) { canvas.Oval(91, 226, 17, 17).Fill(person.skin); })};
    const std::vector<Draw> clothes = ReadClothes(row);
    for (size_t i = 0; i < clothes.size(); ++i) {
        const std::string name = "dress_" + std::to_string(i / 2 + 1) + "_" + std::to_string(i % 2 + 1) + "_" + skin;
        const auto& draw = clothes[i];
        pictures.push_back(StandingPicture(name, Layers[i / 2], Scale, draw));

        constexpr double Side = 210;
        pictures.push_back({.name = "icon_" + name, .width = Side, .height = Side, .draw = [draw](Canvas& canvas) {
                                DrawInSquare(canvas, Side, draw);
                            }});
    }
    return pictures;
}

} // namespace fernhill::art
