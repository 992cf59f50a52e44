#include "art/people/Folk.h"

#include "art/Emoji.h"
#include "art/Kinds.h"
#include "art/people/Parrot.h"

#include <algorithm>
#include <cmath>

namespace fernhill::art {
namespace {

constexpr struct {
    const char* name;
    Mood mood;
} Moods[] = {
    {"Happy", Mood::Happy},       {"Laugh", Mood::Laugh}, {"Surprised", Mood::Surprised},
    {"Thinking", Mood::Thinking}, {"Sad", Mood::Sad},     {"Wink", Mood::Wink},
};

constexpr Colour EyeInk = Rgb(0x3A211C), Lip = Rgb(0x8E2F33), Tongue = Rgb(0xF08A85);

bool Wears(const Townsperson& person, const char* thing)
{
    return person.wears.contains(thing);
}

bool IsParrot(const Townsperson& person)
{
    return person.hairStyle == "parrot";
}

bool HasLightHair(const Townsperson& person)
{
    return person.hair.green > .7;
}

Colour SkinShade(const Townsperson& person)
{
    return Mix(person.skin, Rgb(0x7A2E10), .3);
}

// ---- from back to front

void DrawNeck(Canvas& canvas, const Townsperson& person)
{
    canvas.Rect({-36, 60, 72, 92}, 30).Fill(SkinShade(person));
}

void DrawClothes(Canvas& canvas, const Townsperson& person, double bracesApart)
{
    canvas.Move(-168, 240).Curve(-168, 134, -110, 112, -42, 102).Curve(-28, 136, 28, 136, 42, 102);
    canvas.Curve(110, 112, 168, 134, 168, 240).Close().Fill(Down(98, 238, {Mix(person.top, White, .14), person.top}));
    if (Wears(person, "apron")) {
        canvas.Move(-66, 240).Curve(-70, 198, -62, 174, -52, 158).Line(52, 158).Curve(62, 174, 70, 198, 66, 240);
        canvas.Close().Fill(Paper);
        for (const int side : {-1, 1})
            canvas.Move(side * 48, 164).Line(side * 66, 114).Stroke(Paper, 15);
    }
    if (Wears(person, "braces"))
        for (const int side : {-1, 1})
            canvas.Move(side * bracesApart, 274).Line(side * (bracesApart - 13), 112).Stroke(Bark, 17);
    if (Wears(person, "collar"))
        for (const double side : {-1., 1.})
            canvas.Lines({{side * 42, 100}, {side * 66, 128}, {side * 26, 156}, {0, 128}}).Fill(Paper);
    if (Wears(person, "scarf")) {
        canvas.Move(-62, 100).Curve(-30, 138, 30, 138, 62, 100).Curve(72, 128, 50, 154, 0, 156);
        canvas.Curve(-50, 154, -72, 128, -62, 100).Close().Fill(Honey.main);
        canvas.Lines({{14, 148}, {58, 214}, {20, 224}, {-8, 152}}).Fill(Mix(Honey.main, Honey.dark, .4));
    }
    if (Wears(person, "pearls"))
        for (int i = 0; i < 9; ++i) {
            const double angle = Pi * (.12 + i * .76 / 8);
            canvas.Oval(50 * std::cos(angle), 98 + 42 * std::sin(angle), 8, 8).Fill(White);
        }
}

void DrawEyes(Canvas& canvas, Mood mood)
{
    for (const int side : {-1, 1}) {
        const double x = side * 39, y = -2;
        if (mood == Mood::Laugh) {
            canvas.Arc(x, y + 7, 15, Pi * 1.1, Pi * 1.9).Stroke(EyeInk, 8);
            continue;
        }
        if (mood == Mood::Blink || (mood == Mood::Wink && side == 1)) {
            canvas.Arc(x, y - 6, 15, Pi * .12, Pi * .88).Stroke(EyeInk, 8);
            continue;
        }
        const double height = mood == Mood::Surprised ? 20 : mood == Mood::Thinking || mood == Mood::Sad ? 15 : 17;
        canvas.Oval(x, y, 12.5, height).Fill(EyeInk);
        canvas.Oval(x + 4, y - 6, 4.6, 5.4).Fill(White);
        canvas.Oval(x - 4, y + 6, 2.6, 2.6).Fill(White.Fade(.6));
    }
}

void DrawBrows(Canvas& canvas, const Townsperson& person, Mood mood)
{
    const Colour colour = HasLightHair(person) ? Rgb(0xA39A92) : Mix(person.hair, EyeInk, .35);
    const double lift = mood == Mood::Surprised ? -15 : mood == Mood::Laugh ? -6 : mood == Mood::Sad ? -3 : -2;
    for (const int side : {-1, 1}) {
        double tilt = 0, y = -35 + lift;
        if (mood == Mood::Sad)
            tilt = -9;
        if (mood == Mood::Thinking) {
            tilt = side == 1 ? 8 : -6;
            y -= side == 1 ? 10 : 0;
        }
        canvas.Move(side * 23, y + tilt).Curve(side * 33, y - 8, side * 47, y - 8, side * 57, y + 1 - tilt * .4);
        canvas.Stroke(colour, 9);
    }
}

void DrawMouth(Canvas& canvas, Mood mood)
{
    constexpr double Y = 50;
    if (mood == Mood::Surprised) {
        canvas.Oval(0, Y + 10, 13, 17).Fill(Lip);
        canvas.Oval(0, Y + 19, 8, 6).Fill(Tongue);
    } else if (mood == Mood::Sad) {
        canvas.Arc(0, Y + 28, 22, Pi * 1.22, Pi * 1.78).Stroke(Lip, 8);
    } else if (mood == Mood::Calm || mood == Mood::Blink) {
        canvas.Arc(0, Y - 14, 26, Pi * .22, Pi * .78).Stroke(Lip, 8);
    } else if (mood == Mood::Thinking) {
        canvas.Move(-16, Y + 6).Curve(-4, Y + 10, 10, Y + 6, 20, Y - 2).Stroke(Lip, 8);
    } else {
        const double width = mood == Mood::Laugh ? 34 : 27, depth = mood == Mood::Laugh ? 46 : 36;
        Inside mouth(canvas);
        canvas.Move(-width, Y - 4).Curve(-width * .5, Y + 3, width * .5, Y + 3, width, Y - 4);
        canvas.Curve(width * .8, Y + depth, -width * .8, Y + depth, -width, Y - 4).Close().FillAndKeep(Lip);
        canvas.Clip();
        canvas.Rect({-width, Y - 12, 2 * width, 18}, 6).Fill(White);
        canvas.Oval(0, Y + depth * .85, width * .55, depth * .32).Fill(Tongue);
    }
}

void DrawBeard(Canvas& canvas, const Townsperson& person)
{
    const Colour low = HasLightHair(person) ? Rgb(0xCFC8BC) : Mix(person.hair, Rgb(0x1A0E14), .25);
    canvas.Move(-99, -6).Curve(-92, 40, -72, 48, -46, 42).Curve(-20, 26, 20, 26, 46, 42);
    canvas.Curve(72, 48, 92, 40, 99, -6).Curve(104, 92, 58, 132, 0, 132).Curve(-58, 132, -104, 92, -99, -6);
    canvas.Close().Fill(Down(10, 128, {person.hair, low}));
}

void DrawMoustache(Canvas& canvas, const Townsperson& person)
{
    canvas.Move(0, 32).Curve(-20, 24, -46, 34, -54, 50).Curve(-34, 54, -12, 50, 0, 42);
    canvas.Curve(12, 50, 34, 54, 54, 50).Curve(46, 34, 20, 24, 0, 32).Fill(Mix(person.hair, White, .12));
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

void DrawHairInFront(Canvas& canvas, const Townsperson& person)
{
    const Colour hair = person.hair;
    if (person.hairStyle == "bun" || person.hairStyle == "braids")
        DrawFringe(canvas, hair, -52, 6);
    else if (person.hairStyle == "waves")
        DrawFringe(canvas, hair, -56, 40, 110);
    else if (person.hairStyle == "bob")
        DrawFringe(canvas, hair, -38, 30, 110, 4);
    else if (person.hairStyle == "short")
        DrawFringe(canvas, hair, -60, -4);
    else if (person.hairStyle == "curls")
        for (int i = 0; i < 9; ++i) {
            const double angle = Pi * (1.08 + i * .84 / 8);
            canvas.Oval(82 * std::cos(angle), -14 + 86 * std::sin(angle), 28, 26)
                .Fill(Mix(hair, White, i % 2 ? .10 : .04));
        }
    else
        for (const int side : {-1, 1})
            canvas.Oval(side * 98, -24, 17, 34).Fill(hair);
}

void DrawHeadwear(Canvas& canvas, const Townsperson& person)
{
    if (Wears(person, "band")) {
        canvas.Move(-98, -52).Curve(-60, -104, 60, -104, 98, -52).Line(88, -80).Curve(52, -124, -52, -124, -88, -80);
        canvas.Close().Fill(Down(-112, -60, {Honey.light, Honey.main}));
        for (const int side : {-1, 1})
            canvas.Oval(74 + side * 17, -98 - side * 6, 20, 12, side * .5 - .4).Fill(Honey.main);
        canvas.Oval(74, -98, 8, 8).Fill(Honey.dark);
    }
    if (Wears(person, "strawhat")) {
        canvas.Oval(0, -64, 158, 34).Fill(Honey.dark);
        canvas.Oval(0, -70, 158, 32).Fill(Down(-100, -40, {Rgb(0xFBE2A0), Rgb(0xEDBF62)}));
        canvas.Move(-82, -72).Curve(-84, -168, 84, -168, 82, -72).Curve(40, -56, -40, -56, -82, -72).Close();
        canvas.Fill(Down(-170, -70, {Rgb(0xFCE9B4), Rgb(0xF0C76E)}));
        canvas.Move(-83, -78).Curve(-40, -62, 40, -62, 83, -78).Line(81, -102).Curve(40, -86, -40, -86, -81, -102);
        canvas.Close().Fill(Berry.light);
    }
    if (Wears(person, "cap")) {
        canvas.Move(-106, -56).Curve(-112, -164, 112, -164, 106, -56).Close();
        canvas.Fill(Down(-140, -40, {Berry.light, Berry.main}));
        canvas.Rect({-112, -80, 224, 34}, 16).Fill(Berry.dark);
        canvas.Oval(0, -144, 21, 19).Fill(Paper);
    }
}

void DrawGlasses(Canvas& canvas, const Townsperson& person)
{
    const Colour frame = HasLightHair(person) ? Rgb(0x6B4128) : Rgb(0xF2C14A);
    for (const int side : {-1, 1}) {
        canvas.Oval(side * 40, 0, 31, 30).FillAndKeep(White.Fade(.16));
        canvas.Stroke(frame, 6);
        canvas.Move(side * 71, -4).Line(side * 94, -10).Stroke(frame, 6);
    }
    canvas.Arc(0, 2, 10, Pi * 1.15, Pi * 1.85).Stroke(frame, 6);
}

} // namespace

void DrawHairBehind(Canvas& canvas, const Townsperson& person)
{
    const Colour hair = person.hair, shade = Mix(hair, Rgb(0x1A0E14), .25);
    if (person.hairStyle == "bun") {
        canvas.Oval(0, -122, 46, 42).Fill(shade);
        canvas.Oval(0, -20, 108, 100).Fill(shade);
    } else if (person.hairStyle == "waves") {
        canvas.Rect({-126, -112, 252, 268}, 112).Fill(shade);
    } else if (person.hairStyle == "bob") {
        canvas.Rect({-122, -116, 244, 204}, 100).Fill(shade);
    } else if (person.hairStyle == "braids") {
        canvas.Rect({-114, -110, 228, 170}, 100).Fill(shade);
        for (const int side : {-1, 1}) {
            for (int i = 0; i < 5; ++i)
                canvas.Oval(side * (108 + 3 * std::sin(i)), 62 + i * 27, 23 - i * 1.6, 20)
                    .Fill(i % 2 ? hair : Mix(hair, White, .12));
            canvas.Oval(side * 108, 184, 15, 9).Fill(Teal.light);
        }
    } else if (person.hairStyle == "curls") {
        for (int i = 0; i < 13; ++i) {
            const double angle = Pi * (.97 + i * 1.06 / 12);
            canvas.Oval(98 * std::cos(angle), -18 + 100 * std::sin(angle), 36, 36).Fill(i % 2 ? hair : shade);
        }
    }
}

void DrawFace(Canvas& canvas, const Townsperson& person, Mood mood)
{
    const Colour skin = person.skin, shade = SkinShade(person);
    for (const int side : {-1, 1}) {
        canvas.Oval(side * 99, 10, 17, 22).Fill(shade);
        canvas.Oval(side * 97, 8, 14, 19).Fill(skin);
    }
    cairo_pattern_t* light = cairo_pattern_create_radial(-26, -34, 10, 0, 0, 128);
    for (const auto& [at, c] : {Stop{0, Mix(skin, White, .22)}, {.7, skin}, {1, Mix(skin, shade, .55)}})
        cairo_pattern_add_color_stop_rgb(light, at, c.red, c.green, c.blue);
    canvas.Move(-99, -14).Curve(-99, -84, -56, -108, 0, -108).Curve(56, -108, 99, -84, 99, -14);
    canvas.Curve(99, 62, 52, 102, 0, 102).Curve(-52, 102, -99, 62, -99, -14).Close().Fill(Paint(light));

    const Colour blush = Rgb(0xEE6A5A);
    for (const int side : {-1, 1}) {
        canvas.Oval(side * 60, 36, 28, 22)
            .Fill(Glow(side * 60, 36, 28, {blush.Fade(mood == Mood::Sad ? .2 : .42), blush.Fade(0)}));
        if (Wears(person, "freckles"))
            for (const auto& [x, y] : {std::pair(0, 0), {13, -5}, {24, 2}, {10, 8}})
                canvas.Oval(side * (48 + x), 30 + y, 3, 3).Fill(Rgb(0xB8683A).Fade(.7));
    }
    if (Wears(person, "beard"))
        DrawBeard(canvas, person);
    DrawEyesAndBrows(canvas, person, mood);
    canvas.Arc(0, 18, 10, Pi * .18, Pi * .82).Stroke(shade, 7);
    DrawMouth(canvas, mood);
    if (Wears(person, "beard"))
        DrawMoustache(canvas, person);
    DrawHairInFront(canvas, person);
    DrawHeadwear(canvas, person);
    if (Wears(person, "glasses"))
        DrawGlasses(canvas, person);
}

namespace {

void DrawTorso(Canvas& canvas, const Townsperson& person)
{
    DrawNeck(canvas, person);
    const Box body{-78, 90, 156, 184};
    canvas.Rect(body, 62).Fill(Down(88, 268, {Mix(person.top, White, .14), person.top}));
    Inside shirt(canvas);
    canvas.Rect(body, 62).Clip();
    DrawClothes(canvas, person, 48);
}

// ---- from behind

void DrawBackOfHead(Canvas& canvas, const Townsperson& person)
{
    for (const int side : {-1, 1})
        canvas.Oval(side * 97, 8, 14, 19).Fill(person.skin);
    canvas.Oval(0, 0, 99, 104).Fill(Glow(-26, -34, 128, {Mix(person.skin, White, .16), person.skin}));
    const Colour light = Mix(person.hair, White, .16);
    if (person.hairStyle == "bald") {
        canvas.Move(-100, 0)
            .Curve(-60, 40, 60, 40, 100, 0)
            .Curve(96, 84, 50, 100, 0, 100)
            .Curve(-50, 100, -96, 84, -100, 0);
        canvas.Close().Fill(Down(10, 100, {light, person.hair}));
    } else {
        DrawHairBehind(canvas, person);
        const double nape = person.hairStyle == "waves" ? 140 : person.hairStyle == "bob" ? 82 : 74;
        canvas.Move(-106, 0).Curve(-112, -78, -74, -116, 0, -116).Curve(74, -116, 112, -78, 106, 0);
        canvas.Curve(106, nape * .7, 70, nape, 0, nape).Curve(-70, nape, -106, nape * .7, -106, 0).Close();
        canvas.Fill(Down(-116, nape, {light, person.hair}));
        for (const int strand : {-2, -1, 1, 2})
            canvas.Move(strand * 18, -92).Curve(strand * 40, -50, strand * 42, 10, strand * 30, nape - 24);
        canvas.Stroke(Mix(person.hair, EyeInk, .3).Fade(.35), 5);
    }
    DrawHeadwear(canvas, person);
}

void DrawBack(Canvas& canvas, const Townsperson& person)
{
    DrawNeck(canvas, person);
    const Box body{-78, 90, 156, 184};
    canvas.Rect(body, 62).Fill(Down(88, 268, {Mix(person.top, White, .14), person.top}));
    if (Wears(person, "scarf"))
        canvas.Rect({-62, 94, 124, 34}, 17).Fill(Honey.main);
    if (Wears(person, "braces"))
        canvas.Move(-46, 112).Line(40, 262).Move(46, 112).Line(-40, 262).Stroke(Bark, 15);
    if (Wears(person, "apron")) {
        canvas.Rect({-77, 186, 154, 12}).Fill(Paper);
        for (const int side : {-1, 1}) {
            canvas.Oval(side * 20, 186, 20, 11, side * .4).Fill(White);
            canvas.Move(side * 4, 194).Line(side * 18, 228).Stroke(White, 8);
        }
    }
}

// Arms, legs and shoes are drawn for the right side; the other side is the mirrored picture.
void DrawArm(Canvas& canvas, const Townsperson& person)
{
    canvas.Move(62, 136).Curve(92, 158, 98, 188, 92, 210).Stroke(Mix(person.top, Ink, .18), 40);
    canvas.Oval(91, 226, 20, 20).Fill(person.skin);
}

void DrawLeg(Canvas& canvas, const Townsperson&)
{
    canvas.Rect({11, 228, 44, 108}, 18).Fill(Rgb(0x5A4A63));
}

void DrawShoe(Canvas& canvas, const Townsperson&)
{
    canvas.Rect({6, 316, 60, 34}, 16).Fill(Bark);
}

// ---- the pictures of one person

struct PuppetPart {
    const char* name;
    Box box;     // all that is drawn, in units of the figure
    Point joint; // where it turns
    void (*draw)(Canvas&, const Townsperson&);
    void (*drawParrot)(Canvas&, const Townsperson&);
};
constexpr PuppetPart PuppetParts[] = {
    {"Hair", {-132, -166, 264, 362}, {0, 84}, DrawHairBehind, DrawParrotCrest},
    {"Torso", {-80, 58, 160, 218}, {0, 250}, DrawTorso, DrawParrotBody},
    {"Arm", {40, 114, 80, 134}, {62, 136}, DrawArm, DrawParrotWing},
    {"Leg", {10, 227, 46, 110}, {33, 240}, DrawLeg, DrawParrotLeg},
    {"Shoe", {5, 315, 62, 36}, {33, 330}, DrawShoe, DrawParrotFoot},
    {"Torso_Back", {-80, 58, 160, 218}, {0, 250}, DrawBack, DrawParrotBack},
    {"Head_Back", {-160, -168, 320, 364}, {0, 84}, DrawBackOfHead, DrawParrotNape},
};
constexpr Box HeadBox{-160, -168, 320, 302};
constexpr double PuppetScale = .6;

void DrawPortrait(Canvas& canvas, const Townsperson& person, Mood mood)
{
    constexpr double R = 116, Ring = 11, Inner = R - Ring;
    const Colour back = person.backdrop;
    canvas.Shadow({0, 0, 2 * R, 2 * R}, R, {7, 18, .3});
    canvas.Oval(R, R, R, R).Fill(White);
    canvas.Oval(R, R, Inner, Inner)
        .FillAndKeep(Glow(R - Inner * .3, R - Inner * .4, Inner * 1.6,
                          {Mix(back, White, .55), back, Mix(back, Rgb(0x5B3A2A), .22)}));
    Inside ring(canvas);
    canvas.Clip();
    Inside face(canvas, R, R + Inner * .06, Inner / 165);
    DrawBust(canvas, person, mood);
}

constexpr double StoryWidth = 510, StoryHeight = 740, StoryRim = 11;

// Fits into the story frame, which the game draws below it; only a hat breaks out.
void DrawStoryBust(Canvas& canvas, const Townsperson& person, Mood mood)
{
    const double w = StoryWidth, h = StoryHeight;
    const Colour back = person.backdrop;
    const auto arch = [&]() -> Canvas& { return canvas.Rect(Box{0, 0, w, h}.Inset(StoryRim), w * .46 - StoryRim); };
    const auto bust = [&] {
        Inside here(canvas, w / 2, h * .45, w / 296);
        DrawBust(canvas, person, mood);
    };
    arch().Fill(Glow(w * .4, h * .3, h * .8, {Mix(back, White, .6), back, Mix(back, Rgb(0x5B3A2A), .2)}));
    {
        Inside inner(canvas);
        arch().Clip();
        for (int i = 0; i < 5; ++i)
            canvas.Oval(w * (.1 + .2 * i), h * (.62 + .05 * std::sin(i * 2)), w * .16, w * .16).Fill(White.Fade(.2));
        bust();
    }
    if (Wears(person, "strawhat")) {
        Inside above(canvas);
        canvas.Rect({-60, -60, w + 120, 60 + h * .36}).Clip();
        bust();
    }
}

} // namespace

Townsperson ReadTownsperson(const Row& row)
{
    const std::vector<std::string> wears = row.Texts("wears");
    return {.skin = row.Tint("skin", Rgb(0xEDB88A)),
            .hair = row.Tint("hair", Bark),
            .top = row.Tint("top", Fern.light),
            .backdrop = row.Tint("backdrop", Mint),
            .hairStyle = row.Text("style", "short"),
            .wears = {wears.begin(), wears.end()}};
}

Mood ReadMood(const Row& row, const std::string& name)
{
    const auto found = std::ranges::find(Moods, name, [](const auto& entry) { return std::string(entry.name); });
    if (found == std::end(Moods))
        row.Fail("nobody can look '" + name + "'");
    return found->mood;
}

void DrawEyesAndBrows(Canvas& canvas, const Townsperson& person, Mood mood)
{
    DrawEyes(canvas, mood);
    DrawBrows(canvas, person, mood);
}

void DrawBust(Canvas& canvas, const Townsperson& person, Mood mood)
{
    if (IsParrot(person))
        return DrawParrotBust(canvas, person, mood);
    DrawHairBehind(canvas, person);
    DrawNeck(canvas, person);
    DrawClothes(canvas, person, 77);
    DrawFace(canvas, person, mood);
}

void DrawFigure(Canvas& canvas, const Townsperson& person, Mood mood)
{
    canvas.Oval(6, 350, 104, 24).Fill(GroundShade.Fade(.3));
    DrawHairBehind(canvas, person);
    BothSides(canvas, [&] {
        DrawLeg(canvas, person);
        DrawShoe(canvas, person);
        DrawArm(canvas, person);
    });
    DrawTorso(canvas, person);
    DrawFace(canvas, person, mood);
}

Pictures Person(const Row& row)
{
    const Townsperson person = ReadTownsperson(row);
    const std::string& name = row.Name();
    Pictures pictures;
    const auto addPortrait = [&](const std::string& suffix, Mood mood) {
        pictures.push_back({.name = "Portrait_" + name + suffix,
                            .width = 232,
                            .height = 232,
                            .margin = {10, 3, 10, 17},
                            .draw = [=](Canvas& canvas) { DrawPortrait(canvas, person, mood); },
                            .atlas = "Faces"}); // the board needs no more of them
    };
    if (row.Flag("only portrait")) {
        addPortrait("", Mood::Happy);
        addPortrait("_Laugh", Mood::Laugh);
        return pictures;
    }
    const auto addHead = [&](const std::string& moodName, Mood mood) {
        const auto draw = [=](Canvas& canvas) { (IsParrot(person) ? DrawParrotHead : DrawFace)(canvas, person, mood); };
        pictures.push_back(
            StandingPicture("Puppet_" + name + "_Head_" + moodName, HeadBox, PuppetScale, draw, {0, 84}));
    };
    addHead("Calm", Mood::Calm);
    addHead("Blink", Mood::Blink);
    for (const auto& [moodName, mood] : Moods) {
        pictures.push_back({.name = "Folk_" + name + "_" + moodName,
                            .width = StoryWidth,
                            .height = StoryHeight,
                            .margin = {20, 0, 20, 0},
                            .draw = [=](Canvas& canvas) { DrawStoryBust(canvas, person, mood); }});
        const bool plain = mood == Mood::Happy;
        const std::string suffix = plain ? "" : std::string("_") + moodName;
        addPortrait(suffix, mood);
        addHead(moodName, mood);
    }
    for (const PuppetPart& part : PuppetParts)
        pictures.push_back(StandingPicture(
            "Puppet_" + name + "_" + part.name, part.box, PuppetScale,
            [=](Canvas& canvas) { (IsParrot(person) ? part.drawParrot : part.draw)(canvas, person); }, part.joint));
    return pictures;
}

// A ring to wear around a portrait, with an ornament at its foot and small ones all `around`. `prize` names a second
// picture for a small place: the ring is broader there, and somebody stands in it.
Pictures Frame(const Row& row)
{
    constexpr double R = 128, Width = 22;
    constexpr int Places = 9; // the first one is the ornament's
    const Tone tone = row.Family("tone", Honey);
    const std::string ornament = row.Text("ornament"), around = row.Text("around"), prize = row.Text("prize");
    const auto drawRing = [=](Canvas& canvas, double width) {
        const double radius = R - width / 2;
        canvas.Oval(R, R, radius, radius).Stroke(tone.dark, width);
        canvas.Oval(R, R, radius, radius).Stroke(Down(0, 2 * R, {tone.light, tone.main}), width - 6);
        canvas.Oval(R, R, radius + 3, radius + 3).Stroke(White.Fade(.4), 3);
        if (!ornament.empty())
            DrawEmoji(canvas, ornament, R, 2 * R - width, 46 + width);
    };
    const auto picture = [=](const std::string& name, const std::function<void(Canvas&)>& draw) {
        return Picture{.name = name, .width = 2 * R, .height = 2 * R, .margin = {4, 4, 4, 18}, .draw = draw};
    };
    Pictures pictures{picture(row.Name(), [=](Canvas& canvas) {
        drawRing(canvas, Width);
        for (int i = 1; i < Places && !around.empty(); ++i) {
            Inside turned(canvas, R, R, 1, i * 2 * Pi / Places);
            DrawEmoji(canvas, around, 0, R - Width / 2, 32, 0);
        }
    })};
    if (!prize.empty())
        pictures.push_back(picture(prize, [=](Canvas& canvas) {
            {
                Inside here(canvas);
                canvas.Oval(R, R, R - 6, R - 6).Clip();
                canvas.Cover(Glow(R, R, R, {White, Linen}));
                canvas.Oval(R, 104, 36, 40).Fill(Edge);
                canvas.Oval(R, 216, 70, 62).Fill(Edge);
            }
            drawRing(canvas, 36);
        }));
    return pictures;
}

} // namespace fernhill::art
