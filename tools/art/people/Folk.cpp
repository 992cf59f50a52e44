#include "art/people/Folk.h"

#include "art/Emoji.h"
#include "art/Kinds.h"
#include "art/people/Parrot.h"

#include <algorithm>
#include <cmath>

namespace fernhill::art {
namespace {

constexpr std::pair<const char*, Mood> Moods[] = {
    {"Happy", Mood::Happy},       {"Laugh", Mood::Laugh}, {"Surprised", Mood::Surprised},
    {"Thinking", Mood::Thinking}, {"Sad", Mood::Sad},     {"Wink", Mood::Wink},
};

void DrawGlasses(Canvas& canvas, const Townsperson& person)
{
    const bool areHalf = Wears(person, "halfmoons"); // to look over
    const double y = EyeLevel(person) + (areHalf ? 20 : 2), ear = 94 * HeadWidth(person);
    const double apart = areHalf ? 32 : 40, radius = person.eyes == "small" ? 25 : areHalf ? 24 : 31;
    const Colour frame = HasLightHair(person) ? Rgb(0x6B4128) : Rgb(0xF2C14A);
    for (const int side : {-1, 1}) {
        const double x = side * apart;
        if (areHalf)
            canvas.Arc(x, y, radius, 0, Pi).Close().FillAndStroke(White.Fade(.3), frame, 6);
        else
            canvas.Oval(x, y, radius, radius).FillAndStroke(White.Fade(.16), frame, 6);
        canvas.Move(x + side * radius, y - 4).Line(side * ear, EyeLevel(person) - 8).Stroke(frame, 6);
    }
    canvas.Arc(0, y + 1, apart - radius + 2, Pi * 1.15, Pi * 1.85).Stroke(frame, 6);
}

// How far a head leans in a mood, around its neck.
double TiltOf(Mood mood)
{
    switch (mood) {
    case Mood::Happy: return .045;
    case Mood::Laugh: return -.1;
    case Mood::Thinking: return .1;
    case Mood::Sad: return .085;
    case Mood::Wink: return -.085;
    default: return 0;
    }
}

void DrawLeaningBust(Canvas& canvas, const Townsperson& person, Mood mood, double tilt, const Framed& inFrame)
{
    DrawLeaning(canvas, tilt, [&] { DrawHairBehind(canvas, person); });
    inFrame([&] {
        DrawNeck(canvas, person);
        const Inside shoulders(canvas);
        canvas.Scale(BuildOf(person).width, 1);
        DrawClothes(canvas, person, 77);
    });
    DrawLeaning(canvas, tilt, [&] { DrawFace(canvas, person, mood); });
}

// A uniform has a tie and brass buttons; on a coat that has seen much, no two buttons are alike.
void DrawButtonedCoat(Canvas& canvas, const Townsperson& person)
{
    const bool isUniform = Wears(person, "uniform");
    const Colour edge = Mix(person.top, Ink, .35), lapel = Mix(person.top, White, .13);
    canvas.Lines({{-40, 98}, {0, 168}, {40, 98}}).Close().Fill(Paper);
    if (isUniform) {
        canvas.Lines({{-10, 120}, {10, 120}, {7, 136}, {12, 164}, {0, 176}, {-12, 164}, {-7, 136}}).Close();
        canvas.Fill(Rgb(0x8E2F3D));
    }
    for (const double side : {-1., 1.}) {
        canvas.Lines({{side * 38, 94}, {side * 74, 112}, {side * 52, 138}, {side * 60, 148}, {0, 190}, {0, 168}})
            .Close()
            .FillAndStroke(lapel, edge, 3.5);
    }
    canvas.Move(0, 190).Line(0, 290).Stroke(edge, 4);
    constexpr Colour Odd[] = {Rgb(0xF2C14A), Rgb(0xD9604F), Rgb(0xFFF6E4), Rgb(0x6FB7C9), Rgb(0x8C5A3C), Rgb(0x7DB25A)};
    for (int i = 0; i < 6; ++i) {
        const double x = i % 2 ? 25 : -25, y = 204 + i / 2 * 27;
        const double size = isUniform ? 7 : 6.5 + i * 5 % 4;
        canvas.Oval(x, y + 1.5, size, size).Fill(edge);
        canvas.Oval(x, y, size, size).Fill(isUniform ? Honey.main : Odd[i]);
        canvas.Oval(x - 2, y - 2, 2.4, 2.4).Fill(White.Fade(.7));
    }
}

} // namespace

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

Colour HandColour(const Townsperson& person)
{
    return Wears(person, "mittens") ? Berry.light : person.skin;
}

void DrawLeaning(Canvas& canvas, double tilt, const std::function<void()>& drawHead)
{
    constexpr double Nape = 60;
    const Inside neck(canvas, 0, Nape, 1, tilt);
    canvas.Translate(0, -Nape);
    drawHead();
}

void DrawNeck(Canvas& canvas, const Townsperson& person)
{
    const double half = 36 * (.4 + .6 * BuildOf(person).width);
    canvas.Rect({-half, 60, 2 * half, 92}, 30).Fill(SkinShade(person));
}

void DrawClothes(Canvas& canvas, const Townsperson& person, double bracesApart)
{
    canvas.Move(-168, 240).Curve(-168, 134, -110, 112, -42, 102).Curve(-28, 136, 28, 136, 42, 102);
    canvas.Curve(110, 112, 168, 134, 168, 240).Close().Fill(Down(98, 238, {Mix(person.top, White, .14), person.top}));
    if (Wears(person, "stripes"))
        for (const double y : {158., 188., 218., 248.})
            canvas.Move(-170, y + 12).Curve(-80, y - 8, 80, y - 8, 170, y + 12).Stroke(Paper.Fade(.8), 9);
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
    if (Wears(person, "uniform") || Wears(person, "coat"))
        DrawButtonedCoat(canvas, person);
    if (Wears(person, "rollneck")) {
        canvas.Rect({-54, 96, 108, 36}, 17)
            .Fill(Down(96, 132, {Mix(person.top, White, .3), Mix(person.top, White, .08)}));
        for (double x = -42; x <= 42; x += 12)
            canvas.Move(x, 102).Line(x, 126);
        canvas.Stroke(Mix(person.top, Ink, .25).Fade(.6), 3);
    }
    if (Wears(person, "bowtie")) {
        for (const double side : {-1., 1.})
            canvas.Lines({{0, 142}, {side * 38, 122}, {side * 38, 164}})
                .Close()
                .Fill(Down(122, 164, {Honey.light, Honey.main}));
        canvas.Oval(0, 143, 10, 11).Fill(Honey.dark);
    }
    if (Wears(person, "scarf")) {
        canvas.Move(-62, 100).Curve(-30, 138, 30, 138, 62, 100).Curve(72, 128, 50, 154, 0, 156);
        canvas.Curve(-50, 154, -72, 128, -62, 100).Close().Fill(Honey.main);
        canvas.Lines({{14, 148}, {58, 214}, {20, 224}, {-8, 152}}).Fill(Mix(Honey.main, Honey.dark, .4));
    }
    if (Wears(person, "muffler")) {
        canvas.Rect({-64, 94, 128, 42}, 21).Fill(Down(94, 136, {Berry.light, Berry.main}));
        canvas.Lines({{18, 122}, {66, 122}, {62, 226}, {22, 230}})
            .Close()
            .Fill(Down(122, 226, {Berry.main, Berry.dark}));
        canvas.Move(-40, 104).Line(-30, 128).Move(-8, 102).Line(0, 130).Move(26, 104).Line(30, 128);
        canvas.Move(21, 206).Line(63, 204).Move(22, 218).Line(62, 216).Stroke(Berry.dark.Fade(.6), 5);
    }
    if (Wears(person, "pearls"))
        for (int i = 0; i < 9; ++i) {
            const double angle = Pi * (.12 + i * .76 / 8);
            canvas.Oval(50 * std::cos(angle), 98 + 42 * std::sin(angle), 8, 8).Fill(White);
        }
}

void DrawFace(Canvas& canvas, const Townsperson& person, Mood mood)
{
    DrawFeatures(canvas, person, mood);
    DrawHairInFront(canvas, person);
    if (Wears(person, "glasses") || Wears(person, "halfmoons"))
        DrawGlasses(canvas, person);
    if (Wears(person, "earrings"))
        for (const int side : {-1, 1})
            canvas.Oval(side * 103 * HeadWidth(person), 42, 11, 13).Stroke(Honey.main, 6);
}

namespace {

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
    const Inside face(canvas, R, R + Inner * .06, Inner / 165);
    if (IsParrot(person))
        return DrawBust(canvas, person, mood);
    {
        const bool isWide = person.hairStyle == "puffs" || Wears(person, "strawhat") || Wears(person, "bicorne") ||
                            Wears(person, "buckethat"); // and must fit into the ring
        const Inside besideHand(canvas, isWide ? -9 : -14, 0, isWide ? .88 : .94);
        DrawBust(canvas, person, mood);
    }
    const Inside hand(canvas, 84, 112, .92);
    DrawHoldingHand(canvas, person);
}

constexpr double StoryWidth = 510, StoryHeight = 740, StoryRim = 11;
constexpr int StoryReach = 36; // how far hats, hair and hands may lean out

// Fits into the story frame, which the game draws below it; only head and hands break out.
void DrawStoryBust(Canvas& canvas, const Townsperson& person, Mood mood)
{
    const double w = StoryWidth, h = StoryHeight;
    const Colour back = person.backdrop;
    const auto arch = [&]() -> Canvas& { return canvas.Rect(Box{0, 0, w, h}.Inset(StoryRim), w * .46 - StoryRim); };
    arch().Fill(Down(0, h, {Mix(back, White, .55), back, Mix(back, Rgb(0x5B3A2A), .14)}));
    cairo_matrix_t whole;
    cairo_get_matrix(canvas.Cairo(), &whole);
    const auto inArch = [&](const std::function<void()>& draw) {
        const Inside inner(canvas);
        cairo_matrix_t here;
        cairo_get_matrix(canvas.Cairo(), &here);
        cairo_set_matrix(canvas.Cairo(), &whole);
        arch().Clip();
        cairo_set_matrix(canvas.Cairo(), &here);
        draw();
    };
    inArch([&] {
        for (int i = 0; i < 5; ++i)
            canvas.Oval(w * (.1 + .2 * i), h * (.62 + .05 * std::sin(i * 2)), w * .16, w * .16).Fill(White.Fade(.2));
    });
    const Inside bust(canvas, w / 2, h * .45, w / 296);
    if (IsParrot(person))
        return DrawSpeakingParrot(canvas, person, mood, TiltOf(mood), inArch);
    DrawLeaningBust(canvas, person, mood, TiltOf(mood), inArch);
    DrawGesture(canvas, person, mood, inArch);
}

} // namespace

Townsperson ReadTownsperson(const Row& row)
{
    const auto oneOf = [&row](const char* key, std::initializer_list<std::string_view> words) {
        const std::string word = row.Text(key, std::string(*words.begin()));
        if (std::ranges::find(words, word) == words.end())
            row.Fail("nobody has the " + std::string(key) + " '" + word + "'");
        return word;
    };
    constexpr std::string_view Wearable[] = {
        "apron",    "band",      "beard",       "bicorne",   "bowtie",  "braces",  "buckethat", "cap",
        "coat",     "collar",    "deerstalker", "earrings",  "flatcap", "flower",  "freckles",  "glasses",
        "goatee",   "halfmoons", "mittens",     "moustache", "muffler", "pearls",  "peakedcap", "pencil",
        "rollneck", "scarf",     "strawhat",    "stripes",   "trimmed", "uniform", "whiskers", // on the map also
        "boots",    "rolled",    "shorts",      "skirt"};
    const std::vector<std::string> wears = row.Texts("wears");
    for (const std::string& thing : wears)
        if (std::ranges::find(Wearable, thing) == std::end(Wearable))
            row.Fail("nobody wears '" + thing + "'");
    Townsperson person{.skin = row.Tint("skin", Rgb(0xEDB88A)),
                       .hair = row.Tint("hair", Bark),
                       .top = row.Tint("top", Fern.light),
                       .backdrop = row.Tint("backdrop", Mint),
                       .hairStyle =
                           oneOf("style", {"short", "bald",  "beehive", "bob",     "braids",  "bun",    "cropped",
                                           "crown", "curls", "flattop", "mane",    "parrot",  "parted", "puffs",
                                           "quiff", "sleek", "tangled", "topknot", "tousled", "waves"}),
                       .wears = {wears.begin(), wears.end()},
                       .head = row.Text("head", "oval"),
                       .nose = oneOf("nose", {"button", "snub", "bulb", "broad", "long", "hook"}),
                       .eyes = oneOf("eyes", {"round", "large", "small", "almond", "sharp", "sleepy"}),
                       .brows = oneOf("brows", {"plain", "thin", "straight", "bushy"}),
                       .build = row.Text("build", "plain"),
                       .holds = row.Text("holds"),
                       .isOld = row.Flag("old"),
                       .legs = row.Tint("legs", Rgb(0x5A4A63)),
                       .shoes = row.Tint("shoes", Bark)};
    if (!FindBuild(person.build))
        row.Fail("nobody is '" + person.build + "'");
    if (!HasHead(person.head))
        row.Fail("no head is '" + person.head + "'");
    return person;
}

Mood ReadMood(const Row& row, const std::string& name)
{
    const auto found = std::ranges::find(Moods, name, [](const auto& entry) { return std::string(entry.first); });
    if (found == std::end(Moods))
        row.Fail("nobody can look '" + name + "'");
    return found->second;
}

void DrawBust(Canvas& canvas, const Townsperson& person, Mood mood)
{
    if (IsParrot(person))
        return DrawParrotBust(canvas, person, mood);
    DrawLeaningBust(canvas, person, mood, 0, [](const auto& draw) { draw(); });
}

Pictures Person(const Row& row)
{
    const Townsperson person = ReadTownsperson(row);
    const std::string& name = row.Name();
    const std::string own = row.Text("atlas"); // of those whom one meets late or elsewhere
    Pictures pictures;
    const auto addPortrait = [&](const std::string& suffix, Mood mood) {
        pictures.push_back({.name = "Portrait_" + name + suffix,
                            .width = 232,
                            .height = 232,
                            .margin = {10, 3, 10, 17},
                            .draw = [=](Canvas& canvas) { DrawPortrait(canvas, person, mood); },
                            .atlas = own.empty() ? "Faces" : own + "_Faces"}); // the board needs no more of them
    };
    if (row.Flag("only portrait")) {
        addPortrait("", Mood::Happy);
        addPortrait("_Laugh", Mood::Laugh);
        return pictures;
    }
    for (const auto& [moodName, mood] : Moods) {
        pictures.push_back({.name = "Folk_" + name + "_" + moodName,
                            .width = StoryWidth,
                            .height = StoryHeight,
                            .margin = {StoryReach, 0, StoryReach, 0},
                            .draw = [=](Canvas& canvas) { DrawStoryBust(canvas, person, mood); }});
        addPortrait(mood == Mood::Happy ? "" : std::string("_") + moodName, mood);
    }
    for (Picture& part : PuppetPictures(name, person)) {
        part.atlas = own;
        pictures.push_back(std::move(part));
    }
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
        canvas.Oval(R, R, radius, radius)
            .StrokeTwice(tone.dark, width, Down(0, 2 * R, {tone.light, tone.main}), width - 6);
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
