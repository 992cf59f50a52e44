#include "art/Kinds.h"
#include "art/items/Bodies.h"

namespace fernhill::art {
namespace {

constexpr Tone Satin{Rgb(0xFFE27A), Rgb(0xFFB01E), Rgb(0xB35F0A)};

struct Paper {
    std::string_view name;
    Tone tone;
};
constexpr Paper Papers[] = {{"fern", Enamel},
                            {"teal", {Rgb(0x86E6DE), Rgb(0x2AA5B8), Rgb(0x12566E)}},
                            {"berry", Lacquer},
                            {"plum", {Rgb(0xD2AEF0), Rgb(0x9560CC), Rgb(0x4F2C84)}}};

// What is drawn here measures 124 x 128; the pictures are larger.
constexpr double Scale = 2.75;

void DrawLid(Canvas& canvas, const Tone& box)
{
    const Inside here(canvas, 0, 0, Scale);
    DrawBody(canvas, box, [&] { canvas.Rect({-62, -14, 124, 29}, 7); }, 7);
    DrawBody(canvas, Satin, [&] { canvas.Rect({-14, -14, 28, 29}); }, 4);
    BothSides(canvas, [&] {
        const auto loop = [&] { canvas.Move(0, -15).Curve(4, -39, 40, -53, 47, -35).Curve(51, -19, 22, -12, 0, -15); };
        DrawBody(canvas, Satin, loop, 6);
        canvas.Oval(27, -30, 9, 5, -.45).Fill(Satin.dark.Fade(.75));
    });
    DrawBody(canvas, Satin, [&] { canvas.Rect({-11, -28, 22, 19}, 7); }, 5);
}

void DrawBox(Canvas& canvas, const Tone& box)
{
    const Inside here(canvas, 0, 0, Scale);
    DrawBody(canvas, box, [&] { canvas.Lines({{-54, -14}, {54, -14}, {50, 61}, {-50, 61}}).Close(); });
    DrawBody(canvas, Satin, [&] { canvas.Rect({-13, -14, 26, 75}); }, 4);
}

// The box without its lid, with light inside.
void DrawGiftBody(Canvas& canvas, const Tone& box)
{
    canvas.Oval(0, 176, 212, 30).Fill(Night.Fade(.35));
    canvas.Lines({{-172, -40}, {-140, -76}, {140, -76}, {172, -40}}).Fill(box.dark);
    canvas.Lines({{-158, -40}, {-132, -70}, {132, -70}, {158, -40}})
        .Fill(Glow(0, -46, 170, {{0, Rgb(0xFFFBE3)}, {.7, Honey.light}, {1, Honey.main.Fade(.2)}}));
    DrawBox(canvas, box);
}

void DrawOpenGift(Canvas& canvas, const Tone& box)
{
    canvas.Lines({{-150, -44}, {-290, -400}, {290, -400}, {150, -44}})
        .Fill(Down(-420, -40, {Rgb(0xFFF2B3).Fade(0), Rgb(0xFFF5BF).Fade(.85)}));
    {
        Inside lid(canvas, 186, -104, 1, .55);
        DrawLid(canvas, box);
    }
    DrawGiftBody(canvas, box);
}

void DrawClosedGift(Canvas& canvas, const Tone& box)
{
    canvas.Oval(0, 176, 208, 28).Fill(Night.Fade(.3));
    DrawBox(canvas, box);
    canvas.Rect({-150, -36, 300, 40}).Fill(box.dark.Fade(.45)); // the lid's shade
    const Inside lid(canvas, 0, -50);
    DrawLid(canvas, box);
}

} // namespace

// Closed, `open`, or only its `body` or its `lid`.
// "c_gift_2_open3" is the open box number 2. `also` lists further numbers of the same box.
Pictures Gift(const Row& row)
{
    constexpr Box Closed{-214, -192, 428, 400}, Open{-360, -420, 720, 628}, Lid{-180, -130, 360, 260};
    const bool open = row.Flag("open"), body = row.Flag("body"), lid = row.Flag("lid");
    const auto draw = open ? &DrawOpenGift : body ? &DrawGiftBody : lid ? &DrawLid : &DrawClosedGift;
    const Box box = open ? Open : lid ? Lid : Closed;
    const Tone& tone = PickOne(row, Papers, row.Text("tone", "berry")).tone;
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
