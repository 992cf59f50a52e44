// The small figures on the map and in scenes: what they wear below the neck, and the parts of their puppets.

#include "art/people/Parrot.h"

#include <algorithm>

namespace fernhill::art {
namespace {

constexpr Build Builds[] = {{"plain", 1, 1},    {"slim", .88, 1.02}, {"broad", 1.16, .98}, {"tall", .9, 1.12},
                            {"lanky", .8, 1.2}, {"small", .86, .9},  {"child", .84, .78}};

constexpr double Nape = 84, Soles = 350;

Paint Cloth(Colour colour, double top, double bottom)
{
    return Down(top, bottom, {Mix(colour, White, .14), colour});
}

// The broad have a belly, the others a waist.
Canvas& TrunkPath(Canvas& canvas, const Townsperson& person)
{
    const double chest = person.build == "broad" ? 74 : 76, waist = person.build == "broad" ? 82 : 72;
    canvas.Move(0, 90).Curve(48, 90, chest, 104, chest, 148).Curve(chest, 176, waist, 190, waist, 220);
    canvas.Curve(waist, 260, 48, 274, 0, 274).Curve(-48, 274, -waist, 260, -waist, 220);
    return canvas.Curve(-waist, 190, -chest, 176, -chest, 148).Curve(-chest, 104, -48, 90, 0, 90).Close();
}

void DrawSkirt(Canvas& canvas, const Townsperson& person)
{
    canvas.Move(-70, 206).Line(70, 206).Curve(82, 236, 94, 266, 100, 290);
    canvas.Curve(60, 304, -60, 304, -100, 290).Curve(-94, 266, -82, 236, -70, 206).Close();
    canvas.Fill(Cloth(person.legs, 206, 300));
    for (const double fold : {-54., -18., 18., 54.})
        canvas.Move(fold, 236).Line(fold * 1.3, 290);
    canvas.Stroke(Mix(person.legs, Ink, .3).Fade(.5), 5);
}

// The lower half of a coat that was made for somebody larger.
void DrawCoatTails(Canvas& canvas, const Townsperson& person)
{
    canvas.Move(-72, 200).Line(72, 200).Curve(80, 236, 92, 268, 94, 294).Curve(60, 304, -60, 304, -94, 294);
    canvas.Curve(-92, 268, -80, 236, -72, 200).Close().Fill(Cloth(Mix(person.top, Ink, .08), 200, 300));
    canvas.Move(0, 230).Line(0, 300).Move(-50, 250).Line(-58, 298).Move(50, 250).Line(58, 298);
    canvas.Stroke(Mix(person.top, Ink, .35).Fade(.7), 4);
}

void DrawTorso(Canvas& canvas, const Townsperson& person)
{
    DrawNeck(canvas, person);
    if (Wears(person, "coat"))
        DrawCoatTails(canvas, person);
    const bool hasSkirt = Wears(person, "skirt");
    if (hasSkirt)
        DrawSkirt(canvas, person);
    {
        const Inside trunk(canvas);
        if (hasSkirt) // its waistband lies over the top
            canvas.Rect({-90, 80, 180, 140}).Clip();
        TrunkPath(canvas, person).FillAndKeep(Cloth(person.top, 88, 268));
        canvas.Clip();
        DrawClothes(canvas, person, 48);
    }
    if (Wears(person, "apron")) {
        const double hem = hasSkirt ? 284 : 268;
        canvas.Rect({-54, 168, 108, hem - 168}, 22).Fill(Paper);
        canvas.Rect({-27, 212, 54, 32}, 10).Stroke(Edge.Fade(.45), 4); // its pocket
    }
}

void DrawBack(Canvas& canvas, const Townsperson& person)
{
    DrawNeck(canvas, person);
    if (Wears(person, "coat"))
        DrawCoatTails(canvas, person);
    if (Wears(person, "skirt"))
        DrawSkirt(canvas, person);
    {
        const Inside trunk(canvas);
        TrunkPath(canvas, person).FillAndKeep(Cloth(person.top, 88, 268));
        canvas.Clip();
        if (Wears(person, "stripes"))
            for (const double y : {158., 188., 218., 248.})
                canvas.Move(-90, y).Line(90, y).Stroke(Paper.Fade(.8), 9);
        if (Wears(person, "skirt"))
            canvas.Rect({-90, 220, 180, 60}).Fill(person.legs);
    }
    if (Wears(person, "scarf"))
        canvas.Rect({-62, 94, 124, 34}, 17).Fill(Honey.main);
    if (Wears(person, "muffler"))
        canvas.Rect({-62, 94, 124, 36}, 18).Fill(Berry.main);
    if (Wears(person, "coat")) {
        canvas.Rect({-46, 204, 92, 18}, 6).Fill(Mix(person.top, Ink, .3));
        canvas.Oval(-34, 213, 6, 6).Oval(34, 213, 6, 6).Fill(Honey.main);
    }
    if (Wears(person, "braces"))
        canvas.Move(-46, 112).Line(40, 262).Move(46, 112).Line(-40, 262).Stroke(Bark, 15);
    if (Wears(person, "apron")) {
        canvas.Rect({-74, 186, 148, 12}).Fill(Paper);
        for (const int side : {-1, 1}) {
            canvas.Oval(side * 20, 186, 20, 11, side * .4).Fill(White);
            canvas.Move(side * 4, 194).Line(side * 18, 228).Stroke(White, 8);
        }
    }
}

// Arms, legs and shoes are drawn for the right side; the other side is the mirrored picture.
void DrawArm(Canvas& canvas, const Townsperson& person)
{
    const Colour sleeve = Mix(person.top, Ink, .18);
    const auto arm = [&]() -> Canvas& { return canvas.Move(62, 136).Curve(90, 156, 97, 184, 92, 208); };
    if (Wears(person, "rolled")) {
        arm().Stroke(person.skin, 32);
        canvas.Move(62, 136).Curve(74, 144, 84, 156, 89, 168).Stroke(sleeve, 44);
        canvas.Move(76, 178).Line(106, 168).Stroke(Mix(person.top, White, .25), 10);
    } else {
        arm().Stroke(sleeve, 40);
        if (Wears(person, "coat")) // too long, and turned up
            canvas.Move(75, 200).Line(109, 202).Stroke(Mix(person.top, White, .4), 20);
        else
            canvas.Move(77, 208).Line(107, 210).Stroke(Wears(person, "uniform") ? Honey.main : Mix(sleeve, Ink, .2), 9);
    }
    canvas.Oval(91, 227, 20, 19).Fill(HandColour(person));
    canvas.Move(80, 222).Line(74, 232).Stroke(HandColour(person), 13); // the thumb
}

void DrawLeg(Canvas& canvas, const Townsperson& person)
{
    const Box leg{13, 228, 40, 108};
    if (Wears(person, "skirt") || Wears(person, "shorts")) {
        canvas.Rect(leg.Inset(3, 0, 3, 0), 16).Fill(person.skin);
        canvas.Rect({15, 304, 36, 32}, 8).Fill(Paper); // socks
        if (Wears(person, "shorts"))
            canvas.Rect({9, 228, 47, 56}, 12).Fill(Cloth(person.legs, 228, 284));
    } else {
        canvas.Rect(leg, 17).Fill(Cloth(person.legs, 228, 336));
    }
    if (Wears(person, "boots")) {
        canvas.Rect({10, 280, 46, 58}, 12).Fill(Cloth(person.shoes, 280, 338));
        canvas.Rect({8, 276, 50, 13}, 6).Fill(Mix(person.shoes, White, .3));
    }
}

void DrawShoe(Canvas& canvas, const Townsperson& person)
{
    canvas.Move(8, 342).Line(8, 330).Curve(8, 312, 44, 310, 50, 318).Curve(62, 322, 68, 330, 66, 342).Close();
    canvas.Fill(Cloth(person.shoes, 312, 342));
    canvas.Rect({6, 339, 61, 11}, 5).Fill(Mix(person.shoes, Ink, .4));
}

// ---- Puppets

struct PuppetPart {
    const char* name;
    Box box;     // all that is drawn, in units of the figure
    Point joint; // where it turns
    void (*draw)(Canvas&, const Townsperson&);
    void (*drawParrot)(Canvas&, const Townsperson&);
};
constexpr PuppetPart PuppetParts[] = {
    {"Hair", {-152, -186, 304, 382}, {0, Nape}, DrawHairBehind, DrawParrotCrest},
    {"Torso", {-102, 58, 204, 246}, {0, 250}, DrawTorso, DrawParrotBody},
    {"Arm", {40, 114, 80, 134}, {62, 136}, DrawArm, DrawParrotWing},
    {"Leg", {7, 227, 52, 112}, {33, 240}, DrawLeg, DrawParrotLeg},
    {"Shoe", {5, 309, 64, 42}, {33, 330}, DrawShoe, DrawParrotFoot},
    {"Torso_Back", {-102, 58, 204, 246}, {0, 250}, DrawBack, DrawParrotBack},
    {"Head_Back", {-160, -186, 320, 382}, {0, Nape}, DrawBackOfHead, DrawParrotNape},
};
constexpr Box HeadBox{-160, -168, 320, 302};
constexpr double PuppetScale = .6;

constexpr std::pair<const char*, Mood> Faces[] = {
    {"Calm", Mood::Calm},           {"Blink", Mood::Blink},       {"Happy", Mood::Happy}, {"Laugh", Mood::Laugh},
    {"Surprised", Mood::Surprised}, {"Thinking", Mood::Thinking}, {"Sad", Mood::Sad},     {"Wink", Mood::Wink},
};

} // namespace

const Build* FindBuild(std::string_view name)
{
    const auto* const found = std::ranges::find(Builds, name, &Build::name);
    return found == std::end(Builds) ? nullptr : found;
}

const Build& BuildOf(const Townsperson& person)
{
    return *FindBuild(person.build);
}

void DrawFigure(Canvas& canvas, const Townsperson& person, Mood mood)
{
    const Build& build = BuildOf(person);
    const double headDown = (Soles - Nape) * (1 - build.height);
    const auto withBody = [&](const auto& draw) {
        const Inside built(canvas, 0, Soles);
        canvas.Scale(build.width, build.height);
        canvas.Translate(0, -Soles);
        draw();
    };
    canvas.Oval(6, Soles, 104 * build.width, 24).Fill(GroundShade.Fade(.3));
    {
        const Inside head(canvas, 0, headDown);
        DrawHairBehind(canvas, person);
    }
    withBody([&] {
        BothSides(canvas, [&] {
            DrawLeg(canvas, person);
            DrawShoe(canvas, person);
            DrawArm(canvas, person);
        });
        DrawTorso(canvas, person);
    });
    const Inside head(canvas, 0, headDown);
    DrawFace(canvas, person, mood);
}

Pictures PuppetPictures(const std::string& name, const Townsperson& person)
{
    Pictures pictures;
    const auto add = [&](const std::string& part, const Box& box, Point joint, std::function<void(Canvas&)> draw) {
        pictures.push_back(StandingPicture("Puppet_" + name + "_" + part, box, PuppetScale, std::move(draw), joint));
    };
    for (const auto& [face, mood] : Faces)
        add(std::string("Head_") + face, HeadBox, {0, Nape},
            [=, mood = mood](Canvas& canvas) { (IsParrot(person) ? DrawParrotHead : DrawFace)(canvas, person, mood); });
    for (const PuppetPart& part : PuppetParts)
        add(part.name, part.box, part.joint,
            [=](Canvas& canvas) { (IsParrot(person) ? part.drawParrot : part.draw)(canvas, person); });
    return pictures;
}

} // namespace fernhill::art
