// The player's pets. Each sits on 0, 0 and looks at us: the head keeps its size while the body grows below it.

#include "art/Emoji.h"
#include "art/Kinds.h"
#include "art/Marks.h"
#include "art/features/PetParts.h"

#include <algorithm>
#include <array>

namespace fernhill::art {
namespace {

// What grows with the age. `scale` is that of the whole animal: a pup fills its garden, too, most of it being head.
struct Build {
    // Lengths are those before scaling. `height` sets the neck and with it the head, `width` is
    // half of the body's, `legs` the thickness of a front leg, and `eyes` a factor for the size of
    // the eyes.
    double scale, height, width, legs, eyes;
};
// From feet to crown, without the ears, an animal measures height + 66 + 94, times its scale:
// about 326, 344 and 364. The body nearly doubles while the whole grows by little.
constexpr Build Builds[] = {{1.2, 112, 74, 36, 1.28}, {1.09, 156, 84, 40, 1.12}, {1, 204, 98, 44, 1}};
// Ages are indices: they pick from the builds and from the ear lengths, and tails and mat multiply
// by them. A further age needs an entry in each of those arrays.
constexpr int Pup = 0, Grown = 2;

struct Animal;

// The rim of a part of this colour.
Colour Shaded(Colour colour, double by = .24)
{
    return Mix(colour, Rgb(0x7A4A2C), by);
}

// The animal that is being drawn. Ears, faces and muzzles have the middle of the head on 0, 0; all else the feet.
struct Figure {
    Canvas& canvas;
    const Animal& animal;
    Colour fur, markings;
    int age;
    // Members are set up in the order of their declaration, so `age` has to stand before the build
    // and `fur` before the two colours made from it. Callers give only the first five values.
    Build build = Builds[age];
    Colour shade = Shaded(fur), light = Mix(fur, White, .45);
};
using Part = void (*)(const Figure&);

// `under` is drawn below the head, `over` above it; a part may be missing.
struct Animal {
    std::string_view name;
    // DrawBody calls the coat, and DrawFace calls mask, muzzle and upper ears. Tail and lower ears
    // are called from outside these, as they must lie behind everything else.
    Part tail, earsUnder, coat, mask, muzzle, earsOver;
    Colour nose, innerEar, bib;
    bool hasWhiskers = false;
    // Measured from the middle of the head, and used by DrawHead to fit the picture. The mouse's
    // ears, for example, are centred at 96, -76 with a radius of 60, so they reach 156 sideways
    // and 136 up; its entry has 158 and 138.
    double earsTop = 118, earsSide = 118; // how far the head reaches with them
};

void Draw(Part part, const Figure& pet)
{
    if (part)
        part(pet);
}

// An outline in the shade's colour and the stroke itself, along the same path.
template <class TracePath>
void DrawLimb(const Figure& pet, Colour colour, double width, const TracePath& trace)
{
    trace();
    // The wider stroke shows as a rim of 3 on either side of the limb.
    pet.canvas.StrokeTwice(Shaded(colour), width + 6, colour, width);
}

// ---- Tails, from the feet

void PlumeTail(const Figure& pet)
{
    // Tails start just inside the body's edge, so the body, drawn later, hides the root. `up`
    // lifts the tip with age, here by 0, 20 or 40, while the root stays where it is.
    const double x = pet.build.width, up = 20 * pet.age;
    DrawLimb(pet, pet.fur, 28,
             [&] { pet.canvas.Move(x - 6, -34).Curve(x + 54, -36, x + 66, -78 - up, x + 42, -112 - 1.3 * up); });
    // The tip ends on the very point where the curve ends, so both lines must change together.
    pet.canvas.Move(x + 51, -92 - 1.2 * up).Line(x + 42, -112 - 1.3 * up).Stroke(pet.markings, 28);
}

void CurvedTail(const Figure& pet)
{
    const double x = pet.build.width, up = 10 * pet.age;
    DrawLimb(pet, pet.fur, 25, [&] {
        pet.canvas.Move(x - 10, -22).Curve(x + 82, -6, x + 76, -98 - 2 * up, x + 34, -104 - 3.4 * up);
        pet.canvas.Curve(x + 18, -108 - 3.6 * up, x + 16, -132 - 3.8 * up, x + 34, -140 - 4 * up);
    });
    // The bars are a little narrower than the tail, 24 against 25, so that its rim is not painted
    // over.
    for (const auto& [along, y] : {std::pair(57., -58.), std::pair(55., -84 - up)})
        pet.canvas.Move(x + along, y).Line(x + along + 3, y - 5).Stroke(pet.markings, 24);
    pet.canvas.Oval(x + 33, -140 - 4 * up, 13, 13).Fill(White);
}

void PuffTail(const Figure& pet)
{
    for (const auto& [x, y] : {std::pair(16, -40), std::pair(26, -50), std::pair(28, -32)})
        pet.canvas.Oval(pet.build.width + x, y, 22, 21).Fill(White);
}

void StubTail(const Figure& pet)
{
    pet.canvas.Oval(pet.build.width + 26, -48, 22, 20).Fill(pet.shade);
}

void CurlyTail(const Figure& pet)
{
    const double x = pet.build.width + 18;
    DrawLimb(pet, pet.fur, 10, [&] {
        pet.canvas.Move(x - 10, -52).Curve(x + 26, -50, x + 42, -84, x + 18, -88);
        pet.canvas.Curve(x - 2, -90, x + 2, -62, x + 26, -66).Curve(x + 44, -70, x + 46, -86, x + 48, -96);
    });
}

void ThinTail(const Figure& pet)
{
    const double x = pet.build.width, up = 22 * pet.age;
    // Takes the colour of the inner ear, not that of the fur.
    DrawLimb(pet, pet.animal.innerEar, 10, [&] {
        pet.canvas.Move(x - 8, -14).Curve(x + 64, 6, x + 82, -44, x + 56, -74 - up);
        pet.canvas.Curve(x + 40, -96 - up, x + 64, -116 - up, x + 78, -102 - up);
    });
}

void TuftedTail(const Figure& pet)
{
    const double x = pet.build.width, up = 22 * pet.age;
    DrawLimb(pet, pet.fur, 12,
             [&] { pet.canvas.Move(x - 8, -30).Curve(x + 66, -26, x + 40, -78 - up, x + 62, -106 - up); });
    pet.canvas.Oval(x + 66, -116 - up, 14, 22, .3).Fill(pet.markings);
}

void HorseTail(const Figure& pet)
{
    const double x = pet.build.width, up = 16 * pet.age;
    DrawLimb(pet, pet.markings, 34,
             [&] { pet.canvas.Move(x - 4, -70 - up).Curve(x + 62, -104 - up, x + 66, -40, x + 44, -22); });
    pet.canvas.Move(x + 10, -78 - up).Curve(x + 52, -90 - up, x + 52, -48, x + 40, -26).Stroke(White.Fade(.18), 5);
}

void RingedTail(const Figure& pet)
{
    const double x = pet.build.width, up = 22 * pet.age;
    DrawLimb(pet, pet.fur, 44,
             [&] { pet.canvas.Move(x - 4, -32).Curve(x + 62, -30, x + 74, -76 - up, x + 48, -118 - up); });
    // The rings climb more slowly than the tip so that they stay on the curve as it lengthens: the
    // lower one by a quarter of `up`, the upper one by .7 of it. For a pup they are at -44 and
    // -80, for a grown animal at -55 and about -111.
    for (const auto& [along, y] : {std::pair(47., -44 - up * .25), std::pair(59., -80 - up * .7)})
        pet.canvas.Move(x + along - 2, y + 8).Line(x + along + 2, y - 8).Stroke(pet.markings, 43);
    pet.canvas.Oval(x + 47, -121 - up, 21, 19, -.3).Fill(pet.markings);
}

// ---- Ears, from the middle of the head

// `inner` 0: without a visible inside.
void DrawRoundEars(const Figure& pet, double x, double y, double radius, Colour fur, double inner)
{
    // Ears are described for the side with positive x only, and BothSides gives the other one.
    BothSides(pet.canvas, [&] {
        pet.canvas.Oval(x, y, radius, radius).Fill(Shaded(fur));
        pet.canvas.Oval(x, y, radius - 3, radius - 3)
            .Fill(Glow(x - 8, y - 12, radius * 1.4, {Mix(fur, White, .25), fur}));
        if (inner > 0)
            pet.canvas.Oval(x - 2, y + 5, radius * inner, radius * inner).Fill(pet.animal.innerEar);
    });
}

void HamsterEars(const Figure& pet)
{
    DrawRoundEars(pet, 72, -78, 33, pet.markings, .55);
}
void MouseEars(const Figure& pet)
{
    DrawRoundEars(pet, 96, -76, 60, pet.fur, .7);
}
void BearEars(const Figure& pet)
{
    DrawRoundEars(pet, 80, -74, 39, pet.fur, .58);
}
void PandaEars(const Figure& pet)
{
    DrawRoundEars(pet, 80, -74, 39, pet.markings, 0);
}

void RaccoonEars(const Figure& pet)
{
    // A white ear with a dark one set lower and further in, so that white remains as an edge.
    DrawRoundEars(pet, 78, -74, 39, White, 0);
    BothSides(pet.canvas, [&] { pet.canvas.Oval(76, -66, 28, 30).Fill(pet.markings); });
}

void KoalaEars(const Figure& pet)
{
    BothSides(pet.canvas, [&] {
        // The tufts come first, and the round ear covers all but their outer edges.
        for (const auto& [x, y] : {std::pair(94, -98), std::pair(136, -80), std::pair(146, -42), std::pair(118, -18)})
            pet.canvas.Oval(x, y, 33, 33).Fill(pet.shade);
        pet.canvas.Oval(114, -60, 52, 52).Fill(Glow(104, -78, 76, {pet.light, pet.fur}));
        for (const auto& [x, y] : {std::pair(110, -70), std::pair(130, -52), std::pair(110, -38)})
            pet.canvas.Oval(x, y, 22, 19).Fill(Mix(White, pet.animal.innerEar, .35));
    });
}

void CatEars(const Figure& pet)
{
    BothSides(pet.canvas, [&] {
        // Three outlines, each inside the last: rim, fur and inner ear. They are open towards the
        // head, which is drawn later and hides where they close.
        pet.canvas.Move(26, -88).Curve(58, -128, 84, -158, 96, -156).Curve(108, -148, 112, -84, 98, -30);
        pet.canvas.Close().Fill(pet.shade);
        pet.canvas.Move(32, -88).Curve(62, -124, 82, -150, 93, -150).Curve(102, -142, 106, -84, 94, -34);
        pet.canvas.Close().Fill(pet.fur);
        pet.canvas.Move(54, -88).Curve(70, -112, 82, -128, 88, -128).Curve(94, -120, 94, -84, 88, -58);
        pet.canvas.Close().Fill(pet.animal.innerEar);
    });
}

// A pup's right ear still flops.
void RabbitEars(const Figure& pet)
{
    // One entry for each age. The middle one also fixes the rabbit's earsTop: the root is 74 above
    // the middle of the head, and 74 + 146 makes 220.
    const double length = std::array{104, 146, 176}[size_t(pet.age)], lean = std::array{.2, .16, .12}[size_t(pet.age)];
    for (const int side : {-1, 1}) {
        // The ear turns about its root. For a pup's right ear the lean is .2 + 1.15, about 77
        // degrees, so it lies almost flat.
        Inside ear(pet.canvas, side * 40, -74, 1, side * lean + (side > 0 && pet.age == Pup ? 1.15 : 0));
        // Reaches 24 below the root, under the head, so that no gap opens when the ear leans.
        pet.canvas.Rect({-28, -length, 56, length + 24}, 28).Fill(pet.shade);
        pet.canvas.Rect({-25, 2 - length, 50, length + 20}, 25).Fill(Down(-length, 0, {pet.light, pet.fur}));
        pet.canvas.Rect({-13, 18 - length, 26, length - 16}, 13).Fill(pet.animal.innerEar);
    }
}

void DogEars(const Figure& pet)
{
    const double length = std::array{84, 112, 134}[size_t(pet.age)];
    const Colour ear = Mix(pet.markings, WarmShade, .5);
    for (const int side : {-1, 1}) {
        // These ears hang from a point high on the head and are drawn over the face. The small
        // turn swings their lower ends outwards.
        Inside turned(pet.canvas, side * 88, -56, 1, side * -.16);
        pet.canvas.Rect({-30, -18, 60, length + 8}, 30).Fill(Mix(ear, Night, .25));
        pet.canvas.Rect({-28, -18, 56, length + 3}, 28).Fill(Down(-18, length, {Mix(ear, White, .18), ear}));
        pet.canvas.Rect({-16, 0, 9, length - 40}, 5).Fill(White.Fade(.16));
    }
}

void PigEars(const Figure& pet)
{
    BothSides(pet.canvas, [&] {
        pet.canvas.Move(30, -84).Curve(50, -132, 100, -148, 122, -132).Curve(126, -100, 118, -62, 98, -34);
        pet.canvas.Close().Fill(pet.shade);
        pet.canvas.Move(36, -84).Curve(56, -128, 98, -141, 116, -127).Curve(119, -98, 112, -66, 95, -40);
        pet.canvas.Close().Fill(pet.fur);
        pet.canvas.Move(84, -84).Curve(92, -104, 104, -116, 114, -124).Curve(117, -98, 110, -68, 96, -42);
        pet.canvas.Curve(86, -48, 80, -70, 84, -84).Close().Fill(pet.animal.innerEar);
    });
}

void CowEars(const Figure& pet)
{
    BothSides(pet.canvas, [&] {
        pet.canvas.Move(40, -78).Curve(36, -116, 48, -138, 66, -142).Curve(74, -120, 74, -96, 68, -70);
        pet.canvas.Close().Fill(Down(-142, -76, {White, Rgb(0xE0C592)}));
        // The ear reaches 118 + 46 = 164 to the side, which is the cow's earsSide in the table.
        pet.canvas.Oval(118, -42, 46, 25, .3).Fill(Mix(pet.markings, Night, .3));
        pet.canvas.Oval(117, -44, 43, 22, .3).Fill(pet.markings);
        pet.canvas.Oval(122, -42, 27, 11, .3).Fill(pet.animal.innerEar);
    });
}

void HorseEars(const Figure& pet)
{
    BothSides(pet.canvas, [&] {
        Inside ear(pet.canvas, 60, -70, 1, .18);
        pet.canvas.Move(-25, 16)
            .Curve(-31, -26, -12, -64, 4, -78)
            .Curve(24, -54, 31, -18, 25, 16)
            .Close()
            .Fill(pet.shade);
        pet.canvas.Move(-21, 16).Curve(-26, -24, -9, -58, 4, -71).Curve(20, -50, 26, -16, 21, 16).Close().Fill(pet.fur);
        pet.canvas.Move(-9, 12).Curve(-12, -16, -3, -40, 4, -50).Curve(12, -36, 14, -12, 12, 12).Close();
        pet.canvas.Fill(pet.animal.innerEar);
    });
}

// ---- Markings of the body, from the feet

void Patch(const Figure& pet)
{
    // A pup's body is too short to show it: the patch reaches about 34 above and below -74, and a
    // pup's neck is at -106.
    if (pet.age > Pup)
        pet.canvas.Oval(pet.build.width - 24, -74, 28, 34, .3).Fill(pet.markings.Fade(.9));
}

void Stripes(const Figure& pet)
{
    BothSides(pet.canvas, [&] {
        // Starts at .62 of the height and stops short of the feet. That gives two stripes, at -69
        // and -37, for a pup and three, at -126, -94 and -62, for a grown cat.
        for (double y = -std::floor(pet.build.height * .62); y < -34; y += 32)
            pet.canvas.Move(pet.build.width - 8, y).Line(pet.build.width - 32, y + 5).Stroke(pet.markings, 9);
    });
}

void CowPatches(const Figure& pet)
{
    pet.canvas.Oval(pet.build.width - 24, -72, 27, 28, .3).Fill(pet.markings);
    pet.canvas.Oval(24 - pet.build.width, -pet.build.height * .6, 18, 26, .25).Fill(pet.markings);
}

void DarkShoulders(const Figure& pet)
{
    // Begins above the neck, where the head will cover the edge, and follows the body's sides down
    // to .42 of its height.
    const double top = -pet.build.height - 10, bottom = -pet.build.height * .42, side = pet.build.width - 4;
    pet.canvas.Move(-52, top).Curve(-62, top + 40, -side, bottom - 20, -side, bottom);
    pet.canvas.Curve(-40, bottom - 22, 40, bottom - 22, side, bottom).Curve(side, bottom - 20, 62, top + 40, 52, top);
    pet.canvas.Close().Fill(pet.markings);
}

// ---- Markings of the face, clipped to the head

void EyePatch(const Figure& pet)
{
    pet.canvas.Oval(54, -34, 50, 62, -.3).Fill(pet.markings);
    // The light stripe comes after the patch and cuts off its inner part, so the patch stays on
    // one side of the nose.
    pet.canvas.Move(-16, -100).Curve(-8, -40, -30, -10, -60, 40).Line(60, 60).Curve(30, 0, 12, -40, 18, -100);
    pet.canvas.Close().Fill(pet.light);
}

void TabbyStripes(const Figure& pet)
{
    // The outer stripes end at -53 and the middle one at -62, as the head's edge lies lower at the
    // sides.
    for (const int x : {-30, 0, 30})
        pet.canvas.Move(x, -98).Line(x * .8, -62 + std::abs(x) * .3).Stroke(pet.markings, 12);
    BothSides(pet.canvas, [&] {
        // Starts at 112, just outside the head's 110, and leaves it to the clip to cut the stripe
        // off at the edge.
        for (const int y : {4, 28})
            pet.canvas.Move(112, y).Line(84, y + 3).Stroke(pet.markings, 10);
    });
}

void Blaze(const Figure& pet)
{
    pet.canvas.Oval(0, -74, 18, 46).Fill(White.Fade(.85));
}

void HamsterCap(const Figure& pet)
{
    // The cap is drawn larger than the head, out to 120 and up to -110. Outside the clip in
    // DrawFace its corners would show.
    pet.canvas.Move(-120, 0).Curve(-70, -22, -22, -30, 0, -72).Curve(22, -30, 70, -22, 120, 0);
    pet.canvas.Line(120, -110).Line(-120, -110).Close().Fill(pet.markings);
}

void CowFace(const Figure& pet)
{
    pet.canvas.Oval(66, -32, 52, 62, -.25).Fill(pet.markings);
    pet.canvas.Oval(-104, -62, 44, 46).Fill(pet.markings);
}

void HorseFace(const Figure& pet)
{
    pet.canvas.Move(-12, -100).Curve(-18, -50, -12, -20, -24, 50).Line(24, 50).Curve(12, -20, 18, -50, 12, -100);
    pet.canvas.Close().Fill(White.Fade(.92));
}

void RobberMask(const Figure& pet)
{
    BothSides(pet.canvas, [&] {
        // The white brow goes first so that the dark patch covers its lower edge.
        pet.canvas.Move(12, -46).Curve(44, -62, 92, -50, 116, -10).Stroke(White, 24);
        pet.canvas.Oval(54, 6, 52, 36, .35).Fill(pet.markings);
    });
    pet.canvas.Move(-12, -100).Line(-6, 20).Line(6, 20).Line(12, -100).Close().Fill(pet.markings);
}

void PandaEyes(const Figure& pet)
{
    BothSides(pet.canvas, [&] { pet.canvas.Oval(48, 8, 27, 37, .5).Fill(pet.markings); });
}

// ---- Muzzles

void DrawMouth(const Figure& pet, double down)
{
    Canvas& canvas = pet.canvas;
    // `down` moves the whole mouth to suit the muzzle. The opening ends at 71 + down and the
    // tongue at 75 + down, so the tongue sticks out a little. The lips come last, over both.
    canvas.Move(-13, 50 + down).Curve(-14, 78 + down, 14, 78 + down, 13, 50 + down).Close().Fill(Rgb(0x8E2F33));
    canvas.Oval(0, 66 + down, 9, 9).Fill(PetTongue);
    BothSides(canvas,
              [&] { canvas.Move(0, 36 + down).Curve(2, 54 + down, 26, 56 + down, 30, 42 + down).Stroke(PetEye, 5.5); });
}

void SoftMuzzle(const Figure& pet)
{
    BothSides(pet.canvas, [&] { pet.canvas.Oval(24, 38, 36, 30).Fill(pet.animal.bib); });
    pet.canvas.Oval(0, 50, 34, 27).Fill(pet.animal.bib);
    DrawMouth(pet, 0);
    pet.canvas.Rect({-16, 16, 32, 22}, 11).Fill(pet.animal.nose);
    pet.canvas.Oval(-5, 22, 5, 3).Fill(White.Fade(.45));
}

void ToothyMuzzle(const Figure& pet)
{
    // The teeth go on top of the finished muzzle, so they hang in front of the mouth that it has
    // drawn.
    SoftMuzzle(pet);
    pet.canvas.Rect({-9, 50, 18, 15}, 4).Fill(White);
    pet.canvas.Move(0, 51).Line(0, 63).Stroke(Rgb(0xD8CCB8), 2);
}

void DrawSnout(const Figure& pet, double width, double height, double nostrils)
{
    // The mouth is drawn before the snout, which hides its upper part. It moves down with the
    // snout's height: by 6 for the pig, 14 for the cow and 16 for the horse.
    DrawMouth(pet, height - 20);
    pet.canvas.Oval(0, 32, width + 2, height + 2).Fill(Shaded(pet.animal.nose, .3));
    pet.canvas.Oval(0, 30, width, height).Fill(Down(0, 62, {Mix(pet.animal.nose, White, .35), pet.animal.nose}));
    BothSides(pet.canvas, [&] {
        pet.canvas.Oval(width * .4, 27, nostrils * .7, nostrils, -.15).Fill(Mix(pet.animal.nose, Bark, .62));
    });
}

void PigSnout(const Figure& pet)
{
    DrawSnout(pet, 37, 26, 9);
}
void CowMuzzle(const Figure& pet)
{
    DrawSnout(pet, 62, 34, 8);
}
void HorseMuzzle(const Figure& pet)
{
    DrawSnout(pet, 50, 36, 7);
}

void KoalaNose(const Figure& pet)
{
    DrawMouth(pet, 4);
    pet.canvas.Oval(0, 16, 24, 34).Fill(pet.animal.nose);
    pet.canvas.Oval(-7, 0, 6, 11, .2).Fill(White.Fade(.3));
}

// ---- Over the face

void Forelock(const Figure& pet)
{
    // One closed outline: over the crown, then back along the fringe with its separate points.
    pet.canvas.Move(-44, -82).Curve(-30, -126, 40, -128, 52, -84).Curve(50, -66, 40, -52, 26, -46);
    pet.canvas.Curve(30, -58, 26, -66, 22, -70).Curve(16, -52, 0, -38, -18, -38).Curve(-8, -50, -8, -62, -10, -70);
    pet.canvas.Curve(-20, -58, -34, -56, -46, -58).Curve(-40, -66, -42, -74, -44, -82).Close();
    pet.canvas.Fill(Down(-124, -38, {Mix(pet.markings, White, .15), pet.markings}));
}

constexpr Colour Nose = Rgb(0x3A211C), Pink = Rgb(0xD9707C), Rose = Rgb(0xF6C4C4), Cream = Rgb(0xFFF3E0);

// Values go by position: name, six parts, three colours, then whiskers and the reach of the ears.
// Whatever is left out at the end keeps its default, so an animal whose ears go beyond 118 has to
// give its own numbers.
constexpr Animal Animals[] = {
    {"dog", PlumeTail, nullptr, Patch, EyePatch, SoftMuzzle, DogEars, Nose, Rose, Rgb(0xFBF2E2)},
    {"cat", CurvedTail, CatEars, Stripes, TabbyStripes, SoftMuzzle, nullptr, Pink, Rgb(0xF7C8B4), White, true, 158},
    {"rabbit", PuffTail, RabbitEars, nullptr, Blaze, ToothyMuzzle, nullptr, Pink, Rose, White, true, 220},
    {"hamster", nullptr, HamsterEars, nullptr, HamsterCap, ToothyMuzzle, nullptr, Pink, Rose, White, true},
    {"pig", CurlyTail, PigEars, nullptr, nullptr, PigSnout, nullptr, Rgb(0xEE8FA0), Rgb(0xEE9FAC), Rgb(0xFFE3E4), false,
     142, 124},
    {"mouse", ThinTail, MouseEars, nullptr, nullptr, ToothyMuzzle, nullptr, Pink, Rgb(0xF3B6B8), Cream, true, 138, 158},
    {"cow", TuftedTail, CowEars, CowPatches, CowFace, CowMuzzle, nullptr, Rgb(0xF2AFA8), Rgb(0xF4B9B2), White, false,
     144, 164},
    {"horse", HorseTail, HorseEars, nullptr, HorseFace, HorseMuzzle, Forelock, Rgb(0xE9C9AE), Rgb(0xE9B79A), Cream,
     false, 150},
    {"raccoon", RingedTail, RaccoonEars, nullptr, RobberMask, SoftMuzzle, nullptr, Nose, Rose, White, true},
    {"koala", nullptr, KoalaEars, nullptr, nullptr, KoalaNose, nullptr, Rgb(0x4A4048), Rose, Rgb(0xF4F2F4), false, 134,
     182},
    {"panda", nullptr, PandaEars, DarkShoulders, PandaEyes, SoftMuzzle, nullptr, Nose, Rose, White},
    {"bear", StubTail, BearEars, nullptr, nullptr, SoftMuzzle, nullptr, Nose, Rgb(0xE3B48C), Rgb(0xF3D9B8)},
};

// ---- The whole animal

constexpr double HeadWidth = 110, HeadHeight = 94; // half of each

void DrawBody(const Figure& pet, bool hasDarkLimbs)
{
    const Colour limbs = hasDarkLimbs ? pet.markings : pet.fur;
    Canvas& canvas = pet.canvas;
    // Unpacks the build by position, so these names have to follow the order of its members.
    const auto& [scale, height, width, legs, eyes] = pet.build;
    // The head's lower edge comes to 28 - height, which is 22 below this line, so the join is
    // hidden. For a grown animal the neck is at -198 and the chin at -176.
    const double neck = 6 - height;
    BothSides(canvas, [&] {
        canvas.Oval(width - 16, -38, 54, 46).Fill(Shaded(limbs));
        canvas.Oval(width - 18, -40, 51, 44).Fill(Glow(width - 26, -54, 66, {Mix(limbs, White, .35), limbs}));
    });
    canvas.Move(-54, neck).Curve(-64, -height * .62, -width, -height * .45, 6 - width, -14);
    canvas.Curve(20 - width, 4, width - 20, 4, width - 6, -14).Curve(width, -height * .45, 64, -height * .62, 54, neck);
    canvas.Close().Fill(Down(-height - 20, 0, {pet.fur, Mix(pet.fur, pet.shade, .35)}));
    // After the trunk, so that it lies on the fur, and before the breast and the legs, which cover
    // part of it.
    Draw(pet.animal.coat, pet);
    canvas.Move(-36, neck + 4).Curve(-46, -height * .5, -40, -height * .34, 0, -height * .28);
    canvas.Curve(40, -height * .34, 46, -height * .5, 36, neck + 4).Close().Fill(pet.animal.bib.Fade(.92));

    // With dark limbs the feet match the legs; otherwise they have the light colour of the breast.
    const Colour paws = hasDarkLimbs ? limbs : pet.animal.bib;
    BothSides(canvas, [&] {
        // A front leg is centred 27 from the middle: at 44 thick it runs from 5 to 49, with a rim
        // of 2 around it.
        canvas.Rect({27 - legs / 2 - 2, -height * .52, legs + 4, height * .52}, 20).Fill(Shaded(limbs));
        canvas.Rect({27 - legs / 2, -height * .52, legs, height * .52 - 2}, 19)
            .Fill(Down(-height * .52, 0, {limbs, Mix(limbs, White, .3)}));
        // The outer foot belongs to the hind leg and moves out with the body's width; the inner
        // one stays below the front leg.
        for (const auto& [x, radius] : {std::pair(width + 2, 31), std::pair(28., 29)}) {
            canvas.Oval(x, -11, radius, 18).Fill(Shaded(limbs, .3));
            canvas.Oval(x, -13, radius - 2, 16).Fill(paws);
            for (const int toe : {-8, 8})
                canvas.Move(x + toe, -8).Line(x + toe, -1).Stroke(Shaded(limbs, .3), 3.5);
        }
    });
}

void DrawFace(const Figure& pet)
{
    Canvas& canvas = pet.canvas;
    canvas.Oval(0, 3, HeadWidth + 2, HeadHeight + 2).Fill(pet.shade);
    canvas.Oval(0, 0, HeadWidth, HeadHeight)
        .Fill(Glow(-30, -36, 150, {pet.light, pet.fur, Mix(pet.fur, pet.shade, .3)}));
    {
        // Only the mask is held inside the head. The clip has to end here, as the ears drawn later
        // may hang over the edge.
        Inside head(canvas);
        canvas.Oval(0, 0, HeadWidth, HeadHeight).Clip();
        Draw(pet.animal.mask, pet);
    }
    DrawCheeks(canvas, 70, 34, 26);
    Draw(pet.animal.muzzle, pet);
    Draw(pet.animal.earsOver, pet);
    const double size = pet.build.eyes;
    // The eyes come after muzzle and ears, so neither can cover them.
    BothSides(canvas, [&] { canvas.Oval(43, 2, 14 * size, 18 * size).Fill(PetEye); });
    // Mirroring would turn the light round in one eye. This loop puts the large spot 5 to the
    // right of the middle in both, so they seem lit from the same side.
    for (const int side : {-1, 1}) {
        canvas.Oval(side * 43 + 5, 2 - 7 * size, 5.4 * size, 6.2 * size).Fill(White);
        canvas.Oval(side * 43 - 5, 9, 3, 3).Fill(White.Fade(.6));
    }
}

void DrawPetWhiskers(const Figure& pet)
{
    // Kept out of DrawFace because DrawHead adds the whiskers only after its rim; otherwise they
    // would be part of the shape that gets the rim.
    if (pet.animal.hasWhiskers)
        DrawWhiskers(pet.canvas, 62, 36, 54, White);
}

// In a square of 288, on a white rim if there is one.
void DrawHead(const Figure& pet, double rim)
{
    constexpr double Side = 288, Room = 262;
    const double height = pet.animal.earsTop + HeadHeight, width = 2 * pet.animal.earsSide;
    // Fits the longer side, with ears and rim, into 262 of the 288. The cat is 158 + 94 = 252 high
    // and 236 wide, so its scale is 262 / 252 without a rim and 248 / 252 with one of 7.
    const double scale = (Room - 2 * rim) / std::max(height, width);
    // The head gets a canvas of its own because the rim needs its finished shape as a picture.
    Canvas head(Side, Side);
    {
        // Moves the middle of the head down by half of what the ears reach beyond the chin, so
        // that ears and chin are equally far from the edges.
        Inside middle(head, Side / 2, Side / 2 + (pet.animal.earsTop - height / 2) * scale, scale);
        // A new figure is needed since each one is tied to its canvas; with `pet` the parts would
        // draw on the wrong one.
        const Figure drawn{head, pet.animal, pet.fur, pet.markings, pet.age};
        Draw(pet.animal.earsUnder, drawn);
        DrawFace(drawn);
    }
    const Surface picture = head.Take();
    // White copies of the shape, shifted by the rim's width every 15 degrees, together make an
    // even border. The head itself goes on top. Without a rim the loop does not run.
    for (double angle = 0; rim > 0 && angle < 2 * Pi; angle += Pi / 12)
        pet.canvas.Stamp(picture.get(), rim * std::cos(angle), rim * std::sin(angle), White);
    pet.canvas.Draw(picture.get(), 0, 0);
    // The same place and scale as for the head above; they have to agree or the whiskers slip off
    // the face.
    Inside middle(pet.canvas, Side / 2, Side / 2 + (pet.animal.earsTop - height / 2) * scale, scale);
    DrawPetWhiskers(pet);
}

// With a medal, or with a bow once the pet is grown up.
void DrawCollar(const Figure& pet, const Tone& band)
{
    Canvas& canvas = pet.canvas;
    // Expects the origin in the middle of the head, as Pet leaves it, and lies over the chin and
    // the neck.
    canvas.Move(-60, 84).Curve(-36, 112, 36, 112, 60, 84).Stroke(band.dark, 19);
    canvas.Move(-60, 82).Curve(-36, 110, 36, 110, 60, 82).Stroke(band.light, 14);
    if (pet.age == Grown)
        return DrawTiedBow(canvas, 0, 104, 1.75, Honey.main, Honey.dark);
    canvas.Oval(0, 120, 17, 17).Fill(Honey.dark);
    canvas.Oval(0, 118, 15, 15).Fill(Honey.light);
    canvas.Oval(0, 122, 6, 5).Fill(Honey.dark);
    // The middle toe of the paw on the medal sits 3 higher than the outer two.
    for (const int x : {-6, 0, 6})
        canvas.Oval(x, x ? 114 : 111, 2.4, 3).Fill(Honey.dark);
}

double MatRadius(const Figure& pet)
{
    return 176 + 24 * pet.age;
}

void DrawMat(const Figure& pet, const Tone& wool)
{
    const double radius = MatRadius(pet);
    pet.canvas.Oval(0, 3, radius, 34).Fill(wool.dark);
    pet.canvas.Oval(0, -1, radius, 33).Fill(Mix(wool.light, White, .12));
    pet.canvas.Oval(0, -1, radius - 15, 27).Stroke(White.Fade(.55), 4.5);
    // The mat is drawn before the animal's scale applies, so the shadow below the body has to
    // include that scale itself.
    pet.canvas.Oval(8, 4, (pet.build.width + 62) * pet.build.scale, 17).Fill(Bark.Fade(.34));
}

// What it likes best lies within reach.
void DrawToy(const Figure& pet, const std::string& emoji)
{
    constexpr double Size = 70;
    // Moves outwards with the mat. For a grown pet it is at 194, and its shadow ends at about 229,
    // still inside the picture's edge at 234.
    const double x = MatRadius(pet) - 30;
    pet.canvas.Oval(x + 3, 27, Size * .46, 8).Fill(Bark.Fade(.3));
    DrawEmoji(pet.canvas, emoji, x, 0, Size);
}

} // namespace

// NAME_1, _5 and _10: how it sits on its mat from that level on. NAME_head for a ring, NAME_icon with a white rim for
// other grounds.
Pictures Pet(const Row& row)
{
    const Animal& animal = PickOne(row, Animals, row.Text("animal"));
    // Without markings of its own an animal gets them in the colour of its fur, so they hardly
    // show.
    const Colour fur = row.Tint("fur", White), markings = row.Tint("markings", fur);
    const Tone collar = row.Family("collar", Berry);
    const std::string toy = row.Text("toy");
    const bool hasDarkLimbs = row.Flag("dark limbs");

    Pictures pictures;
    for (const auto& [suffix, age] : {std::pair("_1", Pup), std::pair("_5", 1), std::pair("_10", Grown)}) {
        // All ages share one box, so the pet keeps its place when it grows. The box must hold the
        // tallest: a grown rabbit's ears reach about 270 + 74 + 176 = 520 above its feet, and the
        // box ends at 536.
        pictures.push_back(StandingPicture(row.Name() + suffix, {-234, -536, 468, 576}, .86, [=](Canvas& canvas) {
            const Figure pet{canvas, animal, fur, markings, age};
            DrawMat(pet, collar);
            DrawToy(pet, toy);
            // From here on all is scaled with the animal. Mat and toy come before it and keep
            // their size.
            Inside whole(canvas, 0, 0, pet.build.scale);
            Draw(animal.tail, pet);
            const double middle = -pet.build.height - 66;
            {
                // The ears lie behind the body, so they need the head's origin for a moment only.
                // The block gives the feet's origin back, from which DrawBody measures.
                Inside head(canvas, 0, middle);
                Draw(animal.earsUnder, pet);
            }
            DrawBody(pet, hasDarkLimbs);
            // This one stays until the end, as face, whiskers and collar are all measured from the
            // middle of the head.
            Inside head(canvas, 0, middle);
            DrawFace(pet);
            DrawPetWhiskers(pet);
            if (age > Pup)
                DrawCollar(pet, collar);
        }));
        pictures.back().isAlone = true;
    }
    // Heads are always drawn at the middle age, the one for which the table's ear measures hold.
    for (const auto& [suffix, rim] : {std::pair("_head", 0.), std::pair("_icon", 7.)}) {
        pictures.push_back({.name = row.Name() + suffix, .width = 288, .height = 288, .draw = [=](Canvas& canvas) {
                                DrawHead({canvas, animal, fur, markings, 1}, rim);
                            }});
    }
    return pictures;
}

} // namespace fernhill::art
