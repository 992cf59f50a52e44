#include "art/Kinds.h"
#include "art/Marks.h"

namespace fernhill::art {
namespace {

void DrawBow(Canvas& canvas, double y, const Tone& ribbon)
{
    Inside knot(canvas, 0, y);
    BothSides(canvas, [&] {
        canvas.Move(0, 0).Curve(20, -90, 130, -90, 110, -30).Curve(96, 2, 40, 4, 0, 0);
        canvas.Fill(Down(-80, 10, {ribbon.light, ribbon.main}));
        canvas.Oval(68, -36, 26, 13, -.5).Fill(ribbon.dark.Fade(.8));
    });
    canvas.Oval(0, -6, 24, 21).Fill(ribbon.light);
}

void DrawLid(Canvas& canvas, const Tone& box, const Tone& ribbon)
{
    canvas.Rect({-176, -36, 352, 74}, 18).Fill(Down(-40, 40, {box.light, box.main}));
    canvas.Rect({-30, -36, 60, 74}).Fill(ribbon.main);
    canvas.Rect({-168, -30, 336, 16}, 8).Fill(White.Fade(.3));
    DrawBow(canvas, -40, ribbon);
}

void DrawBox(Canvas& canvas, const Tone& box, const Tone& ribbon)
{
    canvas.Move(-176, -44).Line(176, -44).Line(160, 160).Curve(158, 172, 152, 176, 142, 176).Line(-142, 176);
    canvas.Curve(-152, 176, -158, 172, -160, 160).Close().Fill(Down(-44, 172, {box.light, box.main}));
    for (const int side : {-1, 1})
        for (int column = 0; column < 3; ++column)
            for (int row = 0; row < (column == 2 ? 3 : 4); ++row)
                canvas.Oval(side * (58 + 44 * column), 10 + 42 * row + 21 * (column % 2), 8, 8).Fill(White.Fade(.2));
    canvas.Rect({-30, -44, 60, 220}).Fill(Down(-44, 172, {ribbon.light, ribbon.main}));
    canvas.Rect({-168, -38, 336, 15}, 7).Fill(White.Fade(.32));
    canvas.Rect({-175, -20, 350, 7}).Fill(box.dark.Fade(.4));
}

// The box without its lid, with light inside.
void DrawGiftBody(Canvas& canvas, const Tone& box)
{
    canvas.Oval(0, 176, 212, 30).Fill(Night.Fade(.35));
    canvas.Lines({{-172, -40}, {-140, -76}, {140, -76}, {172, -40}}).Fill(box.dark);
    canvas.Lines({{-158, -40}, {-132, -70}, {132, -70}, {158, -40}})
        .Fill(Glow(0, -46, 170, {{0, Rgb(0xFFFBE3)}, {.7, Honey.light}, {1, Honey.main.Fade(.2)}}));
    DrawBox(canvas, box, Honey);
}

void DrawOpenGift(Canvas& canvas, const Tone& box)
{
    canvas.Lines({{-150, -44}, {-290, -400}, {290, -400}, {150, -44}})
        .Fill(Down(-420, -40, {Rgb(0xFFF2B3).Fade(0), Rgb(0xFFF5BF).Fade(.85)}));
    {
        Inside lid(canvas, 186, -104, 1, .55);
        DrawLid(canvas, box, Honey);
    }
    DrawGiftBody(canvas, box);
}

void DrawClosedGift(Canvas& canvas, const Tone& box)
{
    canvas.Oval(0, 176, 208, 28).Fill(Night.Fade(.3));
    DrawGift(canvas, box, Honey);
}

void DrawGiftLid(Canvas& canvas, const Tone& box)
{
    DrawLid(canvas, box, Honey);
}

} // namespace

void DrawGift(Canvas& canvas, const Tone& box, const Tone& ribbon)
{
    DrawBox(canvas, box, ribbon);
    Inside lid(canvas, 0, -52);
    DrawLid(canvas, box, ribbon);
}

// Closed, `open`, or only its `body` or its `lid`.
// "c_gift_2_open3" is the open box number 2. `also` lists further numbers of the same box.
Pictures Gift(const Row& row)
{
    constexpr Box Closed{-214, -192, 428, 400}, Open{-360, -420, 720, 628}, Lid{-180, -130, 360, 260};
    const bool open = row.Flag("open"), body = row.Flag("body"), lid = row.Flag("lid");
    const auto draw = open ? &DrawOpenGift : body ? &DrawGiftBody : lid ? &DrawGiftLid : &DrawClosedGift;
    const Box box = open ? Open : lid ? Lid : Closed;
    const Tone tone = row.Family("tone", Berry);
    const double scale = row.Number("scale", 1);
    Picture gift{
        .name = row.Name(), .width = box.width * scale, .height = box.height * scale, .draw = [=](Canvas& canvas) {
            Inside here(canvas, -box.x * scale, -box.y * scale, scale);
            draw(canvas, tone);
        }};
    for (const std::string& number : row.Texts("also")) {
        gift.aliases.push_back("c_gift_" + number + row.Name().substr(row.Name().rfind('_')));
        if (body || lid)
            gift.aliases.push_back("c_gift_" + number + (body ? "_openbox" : "_opentop"));
    }
    return {gift};
}

} // namespace fernhill::art
