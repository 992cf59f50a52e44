/*
 * Draws the collecting cards, their stars, the album around them and the packages they come in.
 * Fixed pieces stand in a table from which CardPart picks by name; the other public functions
 * build their pictures from a row's tone, size or level. DrawFoil is the one drawing of a package,
 * shared by the small items and the large package that is torn open, and it counts stars from 1
 * while the arrays behind it count from 0. DrawCrimp relies on its caller to clip it, and
 * DrawRatingStar serves the packages, the album icon and the loose stars alike.
 */
#include "art/Emoji.h"
#include "art/Kinds.h"
#include "art/town/Scenery.h"

namespace fernhill::art {
namespace {

void DrawRatingStar(Canvas& canvas, double x, double y, double radius, Colour rim, bool isHeld = true)
{
    // Three strokes follow one outline, each narrower than the last, so every layer leaves a rim
    // of the one below. Half of the widest lies outside: at radius 19 it is 11.78 wide and reaches
    // 5.89 beyond the star, which just fits the picture of 46 with the star's middle at 25.
    canvas.Star(x, y, radius, 5, .52).StrokeAndKeep(rim, radius * .62);
    canvas.StrokeAndKeep(isHeld ? Honey.dark : Rgb(0xB39C76), radius * .3);
    const Paint face = isHeld ? Down(y - radius, y + radius, {Rgb(0xFFEC9E), Honey.main})
                              : Down(y - radius, y + radius, {Rgb(0xD9C7A4), Rgb(0xCDB892)});
    canvas.StrokeAndFill(face, radius * .1, face);
}

void DrawStitches(Canvas& canvas, const Box& box, double radius, Colour thread)
{
    // The dashes are a setting of the canvas. This object limits them to the stitches, or later
    // strokes would be dashed as well.
    Inside here(canvas);
    canvas.Dash(14, 10);
    canvas.Rect(box, radius).Stroke(thread, 3);
}

// ---- A card: the game lays the picture, the name plate and the stars on it

constexpr Box CardBox{0, 0, 264, 344};
constexpr double CardRadius = 26;
// Room for the shadow around the card, most of it below, where the shadow falls.
constexpr Border CardMargin{16, 12, 16, 22};

void DrawCard(Canvas& canvas, Colour edge, Colour top, Colour bottom)
{
    canvas.Shadow(CardBox, CardRadius, {6, 16, .34});
    canvas.Rect(CardBox, CardRadius).Fill(edge);
    // The face leaves a rim of 2, and of 4 at the foot, which gives the card its thickness. The
    // radius shrinks by the same 2 so that both curves run parallel.
    canvas.Rect(CardBox.Inset(2, 2, 2, 4), CardRadius - 2).Fill(Down(0, 344, {top, bottom}));
}

void DrawPlainCard(Canvas& canvas)
{
    DrawCard(canvas, Edge, White, Paper);
}

void DrawGoldCard(Canvas& canvas)
{
    DrawCard(canvas, Honey.dark, Rgb(0xFFF0B0), Honey.main);
}

void DrawMissingCard(Canvas& canvas)
{
    canvas.Rect(CardBox, CardRadius).Fill(Rgb(0xCDB892));
    // Here the wide rim is at the top, 6 against 3, the reverse of a real card, so the place looks
    // sunken.
    canvas.Rect(CardBox.Inset(3, 6, 3, 3), CardRadius - 3).Fill(Down(0, 344, {Rgb(0xEBDCBD), Rgb(0xF1E5CB)}));
    DrawStitches(canvas, CardBox.Inset(16, 18, 16, 16), 16, Wood.dark.Fade(.45));
}

void DrawHalo(Canvas& canvas)
{
    // The layers lie on top of each other and grow denser towards the card: .16 at the outside,
    // about .35 where two overlap and about .57 where all three do. The largest reaches 26 beyond
    // the card, within the table's margin of 27.
    for (const auto& [grow, alpha] : {std::pair(26., .16), {18., .22}, {10., .35}})
        canvas.Rect(CardBox.Inset(-grow), CardRadius + grow).Fill(Honey.light.Fade(alpha));
}

// ---- The album

// For buttons: the closed book with a card that sticks out.
void DrawAlbumIcon(Canvas& canvas)
{
    {
        // The card is drawn first so that the book hides its lower part. The block ends its scale
        // and tilt before the book is begun.
        Inside card(canvas, 82, 56, .29, .16);
        // Half of the card's 264 by 344, so that it turns about its own middle.
        canvas.Translate(-132, -172);
        DrawPlainCard(canvas);
        canvas.Rect({18, 18, 228, 230}, 16).Fill(Down(18, 248, {Rgb(0x8FD3EC), Rgb(0xB4DC86)}));
        DrawEmoji(canvas, "🌷", 132, 140, 190, .2);
    }
    canvas.Rect({14, 44, 104, 84}, 14).Fill(Teal.dark);
    canvas.Rect({14, 44, 104, 78}, 14).Fill(Down(44, 122, {Teal.light, Teal.main}));
    canvas.Rect({14, 44, 20, 78}, 10).Fill(Teal.dark.Fade(.45));
    canvas.Rect({40, 52, 70, 62}, 9).Stroke(White.Fade(.45), 2.5);
    DrawRatingStar(canvas, 75, 84, 21, White);
}

void DrawRing(Canvas& canvas)
{
    canvas.Oval(11, 48, 11, 11).Fill(Teal.dark);
    canvas.Move(11, 8).Line(11, 46).Stroke(Honey.dark, 15);
    canvas.Move(10, 7).Line(10, 43).Stroke(Honey.light, 8);
}

// ---- Packages: foil with a crimped foot and a flower's seal; the middle of the seal is at 0, 0

constexpr double Half = 166, Top = -150, Foot = 216;
// One foil for each package. Their number decides how many packages there are, and the seals below
// must have as many entries, as both are picked by the same level.
constexpr Tone Foils[] = {Fern, Teal, Berry, Plum, {Rgb(0xF0A94A), Rgb(0xD9822B), Rgb(0x8E4A12)}};
constexpr const char* Seals[] = {"🌱", "🍀", "🌷", "🌻", "💐"}; // so that they differ in grey, too

void Zigzag(Canvas& canvas, double from, double to, double y, double depth, int teeth)
{
    // Continues the path that is already open, so the caller has to move to the start first. Even
    // points lie on y and odd ones are moved by `depth`; a negative depth points up. With `from`
    // right of `to` it runs leftwards, which lets one outline go round in a single sweep. An even
    // number of teeth ends on y again.
    for (int i = 0; i <= teeth; ++i)
        canvas.Line(from + (to - from) * i / teeth, y + depth * (i % 2));
}

void DrawCrimp(Canvas& canvas, double y)
{
    // At 340 wide this sticks out past the foil's 332, and its foot is straight. The caller's
    // outline has to trim it to the toothed edge.
    canvas.Rect({-170, y, 340, 60}).Fill(Down(y, y + 48, {Honey.light, Honey.main}));
    // Twenty-one ridges from -151 to 151, gathered in one path and stroked together.
    for (int i = 0; i <= 20; ++i)
        canvas.Move(-151 + i * 15.1, y + 8).Line(-151 + i * 15.1, y + 32);
    canvas.Stroke(Honey.dark.Fade(.5), 3);
}

void DrawFoil(Canvas& canvas, const Tone& foil, int stars, bool isOpen)
{
    // The outline is traced twice, to fill the foil and to clip what lies on it. Its sides draw in
    // from 166 to 158 at y 20.
    const auto outline = [&] {
        canvas.Move(-Half, isOpen ? Top : -196);
        // Closed, the top edge has 22 fine teeth that rise from -196 to -208. Open, it has 12
        // coarse ones that dip from -150 to -136, the same tear as on the strip.
        Zigzag(canvas, -Half, Half, isOpen ? Top : -196, isOpen ? 14 : -12, isOpen ? 12 : 22);
        canvas.Line(158, 20);
        Zigzag(canvas, Half, -Half, Foot, 12, 22);
        canvas.Line(-158, 20).Close();
    };
    canvas.Shadow({-160, -130, 320, 350}, 10, {14, 36, .5, Rgb(0x1B0F1C)});
    // The back of the opening and the light inside come before the front, which then covers their
    // lower parts. What stays visible is the stretch above the torn edge at -150.
    if (isOpen) {
        canvas.Move(-160, -186);
        Zigzag(canvas, -160, 160, -186, 12, 12);
        canvas.Line(160, -100).Line(-160, -100).Close().Fill(foil.dark);
        canvas.Oval(0, -146, 154, 24).Fill(Glow(0, -146, 170, {White, Honey.light, Honey.main}));
    }
    outline();
    canvas.Fill(Down(-150, 220, {Mix(foil.light, White, .15), foil.main}));
    {
        // Clipping gives the crimps their teeth: the lower one reaches down to 240 but is cut off
        // between 216 and 228.
        const Inside body(canvas, outline);
        canvas.Lines({{-166, 60}, {-30, -160}, {40, -160}, {-166, 170}}).Fill(White.Fade(.14));
        DrawCrimp(canvas, 180);
        if (!isOpen)
            DrawCrimp(canvas, -214);
    }
    canvas.Oval(0, -31, 104, 104).Fill(foil.dark);
    canvas.Oval(0, -36, 102, 102).Fill(Honey.main);
    canvas.Oval(0, -36, 91, 91).Fill(Paper);
    // Needs 1 to 5 stars; 0 or 6 would read outside the array.
    DrawEmoji(canvas, Seals[stars - 1], 0, -37, 146, 0);
    // Centres the row: two stars lie at -30 and 30, three at -60, 0 and 60. Five reach from -120
    // to 120, and with their rims still stay on the foil.
    for (int i = 0; i < stars; ++i)
        DrawRatingStar(canvas, (i - (stars - 1) / 2.) * 60, 126, 25, foil.dark);
}

void DrawTornStrip(Canvas& canvas, const Tone& foil)
{
    const auto outline = [&] {
        canvas.Move(-Half, -34);
        // The upper edge repeats the closed package's 22 teeth and the lower one the 12 coarse
        // teeth of the tear, so that strip and package seem to belong together.
        Zigzag(canvas, -Half, Half, -34, -12, 22);
        Zigzag(canvas, Half, -Half, 40, 14, 12);
        canvas.Close();
    };
    outline();
    canvas.Fill(foil.light);
    const Inside strip(canvas, outline);
    DrawCrimp(canvas, -52);
}

// Holds the closed package with its teeth, from -208 to 228, and serves the open one too, so that
// the two pictures line up.
constexpr Box PackageBox{-180, -214, 360, 450};

void DrawLight(Canvas& canvas)
{
    // The beam is 300 wide at the foot and 840 at the top, and fades out completely on its way up.
    canvas.Lines({{270, 420}, {0, 0}, {840, 0}, {570, 420}})
        .Fill(Down(0, 420, {Rgb(0xFFF2B2).Fade(0), Rgb(0xFFF5BF).Fade(.8)}));
}

// Name, size, margin and drawing. The sizes repeat numbers used in the drawings, so change both
// together.
constexpr Drawing Drawings[] = {
    {"card", 264, 344, CardMargin, DrawPlainCard},
    {"gold card", 264, 344, CardMargin, DrawGoldCard},
    {"missing card", 264, 344, {}, DrawMissingCard},
    {"halo", 264, 344, {27, 27, 27, 27}, DrawHalo},
    {"ring", 22, 60, {}, DrawRing},
    {"album icon", 136, 136, {4, 2, 4, 6}, DrawAlbumIcon},
    {"light", 840, 420, {}, DrawLight},
    {"star", 46, 46, {5, 5, 5, 5}, [](Canvas& canvas) { DrawRatingStar(canvas, 23, 25, 19, White); }},
    {"grey star", 46, 46, {5, 5, 5, 5}, [](Canvas& canvas) { DrawRatingStar(canvas, 23, 25, 19, Paper, false); }},
    {"big star", 120, 120, {8, 8, 8, 8}, [](Canvas& canvas) { DrawRatingStar(canvas, 60, 64, 48, White); }},
};

} // namespace

void DrawChest(Canvas& canvas, const Tone& wood, const Tone& metal)
{
    // The origin is near the middle of the chest. This shadow ends at 94 and the straps begin at
    // -86, which the box in Chest has to enclose.
    canvas.Oval(0, 80, 104, 14).Fill(Night.Fade(.22));
    canvas.Rect({-92, -10, 184, 90}, 16).Fill(Down(0, 80, {wood.main, wood.dark}));
    canvas.Move(-100, -4).Curve(-104, -64, -84, -84, -50, -84).Line(50, -84).Curve(84, -84, 104, -64, 100, -4).Close();
    canvas.Fill(Down(-84, 0, {Mix(wood.light, White, .25), wood.main}));
    canvas.Rect({-74, -74, 148, 16}, 8).Fill(White.Fade(.28));
    for (const double x : {-60., 60.}) {
        canvas.Rect({x - 15, -86, 30, 168}, 9).Fill(metal.dark);
        canvas.Rect({x - 12, -85, 24, 162}, 7).Fill(Down(-86, 80, {metal.light, metal.main}));
    }
    // The rim goes over the straps and the lock over the rim, so this order matters.
    canvas.Rect({-104, -14, 208, 26}, 10).Fill(metal.dark);
    canvas.Rect({-102, -14, 204, 20}, 9).Fill(Down(-14, 8, {metal.light, metal.main}));
    canvas.Rect({-25, -24, 50, 62}, 16).Fill(metal.dark);
    canvas.Rect({-22, -23, 44, 55}, 14).Fill(Down(-24, 34, {metal.light, metal.main}));
    canvas.Oval(0, -1, 7, 7).Fill(Ink);
    canvas.Move(0, 0).Line(0, 16).Stroke(Ink, 7);
}

// Five packages, each with one star more, as items: Item_NAME_0 to _4, each also in grey.
Pictures CardPackage(const Row& row)
{
    constexpr double Size = 136;
    // The row lists its steps itself; their number has to agree with the foils, or items and
    // pictures would not match.
    if (row.Texts("steps").size() != std::size(Foils))
        row.Fail("there are five card packages");
    Pictures pictures;
    for (int level = 0; level < int(std::size(Foils)); ++level) {
        const Tone& foil = Foils[level];
        // The foil may be held by reference because the array lives as long as the program. The
        // level changes with the loop and has to be copied.
        const auto small = [&foil, level](Canvas& canvas) {
            // At this scale the teeth reach from about 59 above the middle to 65 below it, so the
            // package fills nearly the whole height of 136.
            Inside here(canvas, Size / 2, Size / 2 - 3, .285, .08);
            DrawFoil(canvas, foil, level + 1, false);
        };
        const std::string name = "Item_" + row.Name() + "_" + std::to_string(level);
        pictures.push_back({.name = name, .width = Size, .height = Size, .margin = {4, 2, 4, 6}, .draw = small});
        pictures.push_back({.name = name + "_Grey",
                            .width = Size,
                            .height = Size,
                            .margin = {4, 2, 4, 6},
                            .draw = [small](Canvas& canvas) { DrawGreyed(canvas, small); }});
    }
    return pictures;
}

// One of them large: closed, torn open, and the strip that was torn off.
Pictures OpenedPackage(const Row& row)
{
    // Counts from 1, unlike the item names, and drops any fraction: 2.9 is package 2. The check
    // has to come before the level is used as an index.
    const int level = int(row.Number("level", 1));
    if (level < 1 || level > int(std::size(Foils)))
        row.Fail("there are packages 1 to 5");
    const Tone& foil = Foils[level - 1];
    Pictures pictures;
    const auto add = [&](const char* suffix, const Box& box, std::function<void(Canvas&)> draw) {
        pictures.push_back(StandingPicture(row.Name() + suffix, box, 1, std::move(draw)));
        pictures.back().isAlone = true;
    };
    add("_1", PackageBox, [=](Canvas& canvas) { DrawFoil(canvas, foil, level, false); });
    add("_2", PackageBox, [=](Canvas& canvas) { DrawFoil(canvas, foil, level, true); });
    // The strip has a smaller box of its own: with its teeth it covers -166 to 166 and -46 to 54.
    add("_3", {-172, -52, 344, 112}, [=](Canvas& canvas) { DrawTornStrip(canvas, foil); });
    return pictures;
}

// The plate for a card's name.
Pictures CardPlate(const Row& row)
{
    const Tone tone = row.Family("tone", Teal);
    return {{.name = row.Name(), .width = 60, .height = 52, .stretch = {20, 20, 20, 20}, .draw = [=](Canvas& canvas) {
                 canvas.Rect({0, 0, 60, 52}, 16).Fill(Down(0, 52, {tone.light, tone.main}));
             }}};
}

// A stitched cloth. With a `size` it is drawn as large as it is shown, so that the stitches keep their length.
Pictures AlbumCloth(const Row& row)
{
    const Tone tone = row.Family("tone", Teal);
    // Without a size the cloth is a square of 200 whose borders leave a middle of 60 by 50 to
    // stretch. With one there is no stretching.
    const Point size = row.Pair("size", Point{200, 200});
    const Box cloth{0, 0, size.x, size.y};
    return {{.name = row.Name(),
             .width = cloth.width,
             .height = cloth.height,
             .stretch = row.Has("size") ? Border{} : Border{70, 70, 70, 80},
             .isAlone = row.Has("size"),
             .draw = [=](Canvas& canvas) {
                 canvas.Rect(cloth, 56).Fill(tone.dark);
                 canvas.Rect(cloth.Inset(0, 0, 0, 10), 56).Fill(Down(0, cloth.height, {tone.light, tone.main}));
                 DrawStitches(canvas, cloth.Inset(13, 13, 13, 23), 44, White.Fade(.45));
             }}};
}

// A page, which lies on a few others.
Pictures AlbumPage(const Row& row)
{
    return {{.name = row.Name(), .width = 160, .height = 160, .stretch = {44, 44, 44, 60}, .draw = [](Canvas& canvas) {
                 // Three sheets of equal height, moved up in turn: the lower edges at 160, 154 and
                 // 146 show as strips of 6 and 8 beneath the top page.
                 canvas.Rect({0, 14, 160, 146}, 36).Fill(Edge);
                 canvas.Rect({0, 8, 160, 146}, 36).Fill(Biscuit);
                 canvas.Rect({0, 0, 160, 146}, 36).Fill(Down(0, 146, {Paper, Linen}));
             }}};
}

Pictures Chest(const Row& row)
{
    return {
        StandingPicture(row.Name(), {-106, -92, 212, 188}, 1, [](Canvas& canvas) { DrawChest(canvas, Berry, Honey); })};
}

Pictures CardPart(const Row& row)
{
    return PickDrawing(row, Drawings);
}

} // namespace fernhill::art
