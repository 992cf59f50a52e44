#include "art/people/Folk.h"

#include <algorithm>

namespace fernhill::art {
namespace {

constexpr Colour EyeInk = Rgb(0x3A211C), Lip = Rgb(0x8E2F33), Tongue = Rgb(0xF08A85);

// Half widths at the temples and the jaw, and how low jaw and chin lie; how far the jaw's corners stand out; the eyes'
// place.
struct Head {
    std::string_view name;
    double temple, jaw, jawY, chin, chinWidth, corner;
    double eyesY, eyesApart;
};
constexpr Head Heads[] = {
    {"oval", 95, 79, 58, 106, 32, .62, -2, 39},  {"round", 103, 98, 46, 101, 52, .62, 2, 41},
    {"long", 82, 69, 76, 124, 32, .72, -8, 33},  {"square", 96, 91, 68, 112, 64, .8, -4, 37},
    {"heart", 101, 70, 58, 106, 22, .62, 3, 43}, {"narrow", 84, 58, 72, 120, 14, .66, -4, 34},
    {"child", 98, 87, 46, 93, 44, .62, 13, 43},
};

const Head& HeadOf(const Townsperson& person)
{
    return *std::ranges::find(Heads, person.head, &Head::name);
}

double NoseY(const Head& head)
{
    return head.eyesY + (head.chin - 50 - head.eyesY) * .42;
}

void DrawSkull(Canvas& canvas, const Townsperson& person)
{
    const Head& head = HeadOf(person);
    const double t = head.temple, j = head.jaw, low = head.jawY + (head.chin - head.jawY) * head.corner;
    const Colour skin = person.skin, shade = SkinShade(person);
    for (const int side : {-1, 1}) {
        canvas.Oval(side * t, 10, 17, 22).Fill(shade);
        canvas.Oval(side * (t - 2), 8, 14, 19).Fill(skin);
    }
    canvas.Move(-t, -14).Curve(-t, -84, -t * .57, -108, 0, -108).Curve(t * .57, -108, t, -84, t, -14);
    canvas.Curve(t, head.jawY * .4, j + 5, head.jawY - 16, j, head.jawY)
        .Curve(j - 7, low, head.chinWidth, head.chin, 0, head.chin);
    canvas.Curve(-head.chinWidth, head.chin, 7 - j, low, -j, head.jawY)
        .Curve(-j - 5, head.jawY - 16, -t, head.jawY * .4, -t, -14);
    canvas.Close().Fill(Glow(-10, -18, 142, {{0, Mix(skin, White, .22)}, {.66, skin}, {1, Mix(skin, shade, .6)}}));
}

// ---- Eyes

void DrawOpenEye(Canvas& canvas, const Townsperson& person, Mood mood, double x, double y, int side)
{
    const std::string& eyes = person.eyes;
    const double size = eyes == "large" ? 1.22 : eyes == "small" ? .72 : 1;
    const double height = mood == Mood::Surprised ? 20 : mood == Mood::Thinking || mood == Mood::Sad ? 15 : 17;
    canvas.Oval(x, y, 12.5 * size, height * size).Fill(EyeInk);
    canvas.Oval(x + 4 * size, y - 6 * size, 4.6 * size, 5.4 * size).Fill(White);
    canvas.Oval(x - 4 * size, y + 6 * size, 2.6, 2.6).Fill(White.Fade(.6));
    if (eyes == "sleepy") { // the lid hangs over the outer corner
        const double drop = mood == Mood::Surprised ? -14 : mood == Mood::Happy ? -8 : -5;
        const Colour lid = Mix(person.skin, SkinShade(person), .35);
        canvas.Move(x - 18, y + drop).Curve(x - 16, y - 27, x + 16, y - 27, x + 18, y + drop);
        canvas.Curve(x + 6, y + drop - 3 + side * 2, x - 6, y + drop - 3 - side * 2, x - 18, y + drop)
            .Close()
            .Fill(lid);
        canvas.Move(x - 17, y + drop - side * 2).Line(x + 17, y + drop + side * 2).Stroke(EyeInk, 5);
    } else if (eyes == "almond" || eyes == "sharp") {
        const double flick = eyes == "sharp" ? 9 : 5;
        canvas.Move(x - side * 15, y - 5)
            .Curve(x - side * 8, y - height - 5, x + side * 9, y - height - 4, x + side * 19, y - flick);
        canvas.Stroke(EyeInk, 5.5);
        if (eyes == "sharp")
            canvas.Move(x + side * 14, y - 11).Line(x + side * 22, y - 18).Stroke(EyeInk, 4);
    } else if (eyes == "large" && person.head != "child") {
        const double droop = mood == Mood::Sad ? 11 : 0; // raised lashes look like an angry brow
        for (const double lash : {10., 18.})
            canvas.Move(x + side * lash * .8, y - 22 + lash * .5)
                .Line(x + side * lash * 1.35, y - 30 + lash * .6 + droop);
        canvas.Stroke(EyeInk, 4);
    }
}

void DrawEyes(Canvas& canvas, const Townsperson& person, Mood mood)
{
    const Head& head = HeadOf(person);
    for (const int side : {-1, 1}) {
        const double x = side * head.eyesApart, y = head.eyesY;
        if (mood == Mood::Laugh)
            canvas.Arc(x, y + 7, 15, Pi * 1.1, Pi * 1.9).Stroke(EyeInk, 8);
        else if (mood == Mood::Blink || (mood == Mood::Wink && side == 1))
            canvas.Arc(x, y - 6, 15, Pi * .12, Pi * .88).Stroke(EyeInk, 8);
        else
            DrawOpenEye(canvas, person, mood, x, y, side);
    }
}

void DrawBrows(Canvas& canvas, const Townsperson& person, Mood mood)
{
    const Head& head = HeadOf(person);
    const Colour colour =
        HasLightHair(person) ? Rgb(person.brows == "bushy" ? 0xF4F0E8 : 0xA39A92) : Mix(person.hair, EyeInk, .35);
    const double width = person.brows == "bushy" ? 16 : person.brows == "thin" ? 5.5 : 9;
    const double bend = person.brows == "straight" ? 2 : person.brows == "thin" ? 13 : 8;
    const double lift = mood == Mood::Surprised ? -15 : mood == Mood::Laugh ? -6 : mood == Mood::Sad ? -3 : -2;
    for (const int side : {-1, 1}) {
        double tilt = person.brows == "bushy" ? 4 : 0, y = head.eyesY - 33 + lift;
        if (mood == Mood::Sad)
            tilt = -9;
        if (mood == Mood::Thinking) {
            tilt = side == 1 ? 8 : -6;
            y -= side == 1 ? 10 : 0;
        }
        const double x = side * (head.eyesApart - 16);
        canvas.Move(x, y + tilt)
            .Curve(x + side * 10, y - bend, x + side * 24, y - bend, x + side * 34, y + 1 - tilt * .4);
        canvas.Stroke(colour, width);
    }
}

// ---- Nose, mouth and years

void DrawNose(Canvas& canvas, const Townsperson& person)
{
    const Head& head = HeadOf(person);
    const double y = NoseY(head);
    const Colour shade = SkinShade(person);
    if (person.nose == "bulb") {
        canvas.Oval(0, y + 2, 22, 17).Fill(Mix(shade, person.skin, .3));
        canvas.Oval(0, y, 21, 16)
            .Fill(Glow(-6, y - 6, 26, {Mix(person.skin, White, .3), Mix(person.skin, Rgb(0xEE6A5A), .32)}));
    } else if (person.nose == "long") {
        canvas.Move(-4, head.eyesY + 4)
            .Curve(0, y - 6, 17, y + 6, 10, y + 15)
            .Curve(4, y + 21, -8, y + 20, -11, y + 13);
        canvas.Stroke(shade, 6);
    } else if (person.nose == "hook") {
        canvas.Move(1, head.eyesY - 4).Curve(15, y - 16, 25, y + 8, 5, y + 20).Curve(0, y + 20, -5, y + 17, -8, y + 13);
        canvas.Stroke(shade, 5.5);
    } else if (person.nose == "broad") {
        canvas.Oval(0, y - 1, 19, 11).Fill(Glow(-3, y - 6, 20, {Mix(person.skin, White, .26), person.skin}));
        canvas.Move(-18, y + 3).Curve(-13, y + 12, 13, y + 12, 18, y + 3).Stroke(shade, 6);
    } else if (person.nose == "snub") {
        canvas.Oval(0, y - 2, 10, 8).Fill(Mix(person.skin, White, .3));
        canvas.Arc(0, y - 3, 10, Pi * .1, Pi * .9).Stroke(shade, 5);
    } else {
        canvas.Arc(0, y, 10, Pi * .18, Pi * .82).Stroke(shade, 7);
    }
}

void DrawMouth(Canvas& canvas, const Townsperson& person, Mood mood)
{
    const Head& head = HeadOf(person);
    const double y = head.chin - 53, broad = std::clamp(head.jaw / 80, .82, 1.16);
    if (mood == Mood::Surprised) {
        canvas.Oval(0, y + 10, 13, 17).Fill(Lip);
        canvas.Oval(0, y + 19, 8, 6).Fill(Tongue);
    } else if (mood == Mood::Sad) {
        canvas.Arc(0, y + 28, 22, Pi * 1.22, Pi * 1.78).Stroke(Lip, 8);
    } else if (mood == Mood::Calm || mood == Mood::Blink) {
        canvas.Arc(0, y - 14, 26, Pi * .22, Pi * .78).Stroke(Lip, 8);
    } else if (mood == Mood::Thinking) {
        canvas.Move(-16, y + 6).Curve(-4, y + 10, 10, y + 6, 20, y - 2).Stroke(Lip, 8);
    } else {
        const double width = (mood == Mood::Laugh ? 34 : 27) * broad, depth = mood == Mood::Laugh ? 46 : 36;
        Inside mouth(canvas);
        canvas.Move(-width, y - 4).Curve(-width * .5, y + 3, width * .5, y + 3, width, y - 4);
        canvas.Curve(width * .8, y + depth, -width * .8, y + depth, -width, y - 4).Close().FillAndKeep(Lip);
        canvas.Clip();
        canvas.Rect({-width, y - 12, 2 * width, 18}, 6).Fill(White);
        if (person.head == "child") // a milk tooth has gone
            canvas.Rect({3, y - 6, 9, 14}, 2).Fill(Lip);
        canvas.Oval(0, y + depth * .85, width * .55, depth * .32).Fill(Tongue);
    }
}

void DrawYears(Canvas& canvas, const Townsperson& person)
{
    const Head& head = HeadOf(person);
    const Colour line = SkinShade(person).Fade(.62);
    for (const int side : {-1, 1}) {
        const double x = side * (head.eyesApart + 22), y = head.eyesY;
        canvas.Move(x, y + 3).Line(x + side * 11, y - 2).Move(x, y + 10).Line(x + side * 10, y + 12);
        canvas.Move(side * 24, NoseY(head) + 4)
            .Curve(side * 36, NoseY(head) + 12, side * 40, head.chin - 62, side * 38, head.chin - 52);
        canvas.Move(side * (head.eyesApart - 13), y + 24)
            .Curve(side * head.eyesApart, y + 29, side * head.eyesApart, y + 29, side * (head.eyesApart + 12), y + 23);
    }
    canvas.Stroke(line, 3.6);
}

void DrawBeard(Canvas& canvas, const Townsperson& person)
{
    const Head& head = HeadOf(person);
    const Colour low = HasLightHair(person) ? Rgb(0xCFC8BC) : Mix(person.hair, Rgb(0x1A0E14), .25);
    const double t = head.temple, full = std::max(head.jaw + 10, 84.), chin = head.chin + 15;
    canvas.Move(-t, -6).Curve(-t + 7, 40, -72, 48, -46, 42).Curve(-20, 26, 20, 26, 46, 42);
    canvas.Curve(72, 48, t - 7, 40, t, -6).Curve(t + 8, 60, full + 4, chin - 4, full * .5, chin);
    canvas.Curve(20, chin + 8, -20, chin + 8, -full * .5, chin).Curve(-full - 4, chin - 4, -t - 8, 60, -t, -6);
    canvas.Close().Fill(Down(10, chin, {person.hair, low}));
    for (const double lock : {-48., -24., 0., 24., 48.})
        canvas.Move(lock, chin - 34).Curve(lock * .9, chin - 22, lock * .85, chin - 14, lock * .8, chin - 8);
    canvas.Stroke(Mix(low, EyeInk, .22).Fade(.6), 4);
}

void DrawGoatee(Canvas& canvas, const Townsperson& person)
{
    const double chin = HeadOf(person).chin;
    canvas.Move(-30, chin - 22)
        .Curve(-22, chin - 8, 22, chin - 8, 30, chin - 22)
        .Curve(30, chin + 6, 12, chin + 24, 0, chin + 26);
    canvas.Curve(-12, chin + 24, -30, chin + 6, -30, chin - 22).Close().Fill(person.hair);
}

// Enormous, and combed outwards. The chin is bare.
void DrawWhiskers(Canvas& canvas, const Townsperson& person)
{
    const Head& head = HeadOf(person);
    const double t = head.temple;
    for (const int side : {-1, 1}) {
        const auto at = [&](double x, double y) { return Point{side * x, y}; };
        const Point a = at(t - 6, -34), b = at(t + 40, 88), c = at(42, 92);
        canvas.Move(a.x, a.y).Curve(side * (t + 26), -4, side * (t + 56), 40, b.x, b.y);
        canvas.Curve(side * (t + 12), 112, side * 66, 116, c.x, c.y)
            .Curve(side * 74, 66, side * (t - 24), 20, a.x, a.y);
        canvas.Close().Fill(Down(-34, 108, {person.hair, Mix(person.hair, Rgb(0xA69C93), .16)}));
        for (const auto& [x, y] : {std::pair(t + 18, 24.), {t + 22, 52.}, {t + 4, 76.}, {t - 20, 88.}})
            canvas.Move(side * (x - 26), y - 20).Curve(side * (x - 10), y - 14, side * x, y - 4, side * (x + 4), y + 6);
        canvas.Stroke(Rgb(0xB7AEA6).Fade(.7), 4);
    }
}

// As narrow as the mouth, and cut to the millimetre.
void DrawTrimmedMoustache(Canvas& canvas, const Townsperson& person)
{
    const double y = HeadOf(person).chin - 64;
    for (const int side : {-1, 1})
        canvas.Lines({{side * 2, y - 4}, {side * 14, y - 5}, {side * 25, y + 6}, {side * 3, y + 5}}).Close();
    canvas.Fill(person.hair);
}

void DrawMoustache(Canvas& canvas, const Townsperson& person)
{
    const double y = HeadOf(person).chin - 70;
    const Colour hair = Mix(person.hair, White, .12);
    if (Wears(person, "beard")) {
        canvas.Move(0, y).Curve(-20, y - 8, -46, y + 2, -54, y + 18).Curve(-34, y + 22, -12, y + 18, 0, y + 10);
        canvas.Curve(12, y + 18, 34, y + 22, 54, y + 18).Curve(46, y + 2, 20, y - 8, 0, y).Fill(hair);
        return;
    }
    for (const int side : {-1, 1}) { // its ends are twisted up
        canvas.Move(0, y + 2).Curve(side * 24, y - 14, side * 46, y + 14, side * 64, y + 8);
        canvas.Curve(side * 74, y + 4, side * 78, y - 8, side * 70, y - 16)
            .Curve(side * 94, y - 8, side * 86, y + 22, side * 58, y + 24);
        canvas.Curve(side * 36, y + 26, side * 14, y + 20, 0, y + 14).Close().Fill(hair);
    }
}

} // namespace

bool HasHead(const std::string& name)
{
    return std::ranges::find(Heads, name, &Head::name) != std::end(Heads);
}

double HeadWidth(const Townsperson& person)
{
    return HeadOf(person).temple / 99;
}

double EyeLevel(const Townsperson& person)
{
    return HeadOf(person).eyesY;
}

double ChinLevel(const Townsperson& person)
{
    return HeadOf(person).chin;
}

void DrawEyesAndBrows(Canvas& canvas, const Townsperson& person, Mood mood)
{
    DrawEyes(canvas, person, mood);
    DrawBrows(canvas, person, mood);
}

void DrawFeatures(Canvas& canvas, const Townsperson& person, Mood mood)
{
    const Head& head = HeadOf(person);
    DrawSkull(canvas, person);
    const Colour blush = Rgb(0xEE6A5A);
    for (const int side : {-1, 1}) {
        const double x = side * (head.jaw * .35 + 32), y = head.eyesY + 37;
        canvas.Oval(x, y, 28, 22).Fill(Glow(x, y, 28, {blush.Fade(mood == Mood::Sad ? .2 : .42), blush.Fade(0)}));
        if (Wears(person, "freckles"))
            for (const auto& [right, down] : {std::pair(0, 0), {13, -5}, {24, 2}, {10, 8}})
                canvas.Oval(side * (46 + right), y - 6 + down, 3, 3).Fill(Rgb(0xB8683A).Fade(.7));
    }
    if (Wears(person, "moustache")) // and a chin that was shaved yesterday
        canvas.Oval(0, head.chin - 34, head.jaw * .72, 30)
            .Fill(Glow(0, head.chin - 34, head.jaw * .72, {person.hair.Fade(.3), person.hair.Fade(0)}));
    if (person.isOld)
        DrawYears(canvas, person);
    if (Wears(person, "beard"))
        DrawBeard(canvas, person);
    if (Wears(person, "whiskers"))
        DrawWhiskers(canvas, person);
    DrawEyesAndBrows(canvas, person, mood);
    DrawMouth(canvas, person, mood);
    if (Wears(person, "goatee"))
        DrawGoatee(canvas, person);
    if (Wears(person, "beard") || Wears(person, "moustache"))
        DrawMoustache(canvas, person);
    if (Wears(person, "trimmed"))
        DrawTrimmedMoustache(canvas, person);
    DrawNose(canvas, person);
}

} // namespace fernhill::art
