// Who runs in the races. Each is drawn in several moments of its stride: NAME_1 (also NAME), NAME_2 ...

#include "art/Emoji.h"
#include "art/Kinds.h"
#include "art/people/Folk.h"

#include <cmath>

namespace fernhill::art {
namespace {

// `draw` gets the share of the stride, from 0 to 1.
Pictures Moments(const std::string& name, int count, const Box& box, const std::function<void(Canvas&, double)>& draw)
{
    Pictures pictures;
    // The share is i / count and never reaches 1: six moments run from 0 to .83, so the last leads
    // into the first without repeating it. The inner function copies what it captures, so it
    // doesn't refer to this call's arguments.
    for (int i = 0; i < count; ++i)
        pictures.push_back(StandingPicture(name + "_" + std::to_string(i + 1), box, 1,
                                           [=](Canvas& canvas) { draw(canvas, double(i) / count); }));
    // Needs a `count` of at least 1, since there must be a first picture to carry the plain name.
    pictures.front().aliases = {name};
    return pictures;
}

// ---- The horse gallops to the right; its origin is on the ground below its middle

struct HorseLook {
    Colour coat, mane, cloth;
    // When empty, a pale dot takes its place on the saddlecloth.
    std::string badge;
};

// A leg swings forward folded and back stretched.
void DrawHorseLeg(Canvas& canvas, const HorseLook& horse, Point joint, double share, bool isFar, bool isHind)
{
    const double swing = 2 * Pi * share;
    // Positive is forwards. For a hind leg, share 0 gives .12 with a fold of 1.62, the leg tucked
    // up as it comes through; .25 gives .87 with a fold of .12, reaching out; .75 gives -.63,
    // stretched behind.
    const double thigh = std::sin(swing) * (isHind ? .75 : .85) + (isHind ? .12 : -.1);
    // The cosine is above zero just while the thigh swings forwards, so only then does the leg
    // fold; the .12 keeps the knee from ever being quite straight.
    const double fold = std::max(0., std::cos(swing)) * 1.5 + .12;
    const Colour coat = Mix(horse.coat, Night, isFar ? .3 : .06), hoof = Mix(horse.mane, Night, isFar ? .5 : .3);
    Inside upper(canvas, joint.x, joint.y, 1, -thigh);
    canvas.Move(0, -6).Line(0, 28).Stroke(coat, isHind ? 26 : 21);
    // Nested in the frame of the thigh, so the shin follows it and `fold` is the angle at the knee
    // alone.
    Inside lower(canvas, 0, 31, 1, fold);
    canvas.Move(0, 0).Line(0, 29).Stroke(coat, 12);
    canvas.Lines({{-7, 27}, {7, 27}, {11, 40}, {-8, 40}}).Close().FillAndStroke(hoof, hoof, 3);
}

void DrawTail(Canvas& canvas, const HorseLook& horse, double wave)
{
    // The two points at the rump, -60, -96 and -62, -76, leave out `wave`, so the tail stays
    // attached while the rest of it moves.
    canvas.Move(-60, -96).Curve(-84, -112 + wave, -98, -100 - wave, -124, -104 + wave * 2);
    canvas.Curve(-112, -86 + wave, -118, -76 + wave, -126, -70 + wave);
    canvas.Curve(-104, -64, -86, -66, -62, -76).Close().Fill(horse.mane);
}

void DrawHorseBody(Canvas& canvas, const HorseLook& horse)
{
    const Colour light = Mix(horse.coat, White, .18), shade = Mix(horse.coat, Rgb(0x7A2E10), .22);
    canvas.Oval(61, -172, 8, 19, .1).Fill(shade); // the far ear
    // One closed outline, from the rump along back and neck, round the head, then down the chest
    // and back under the belly.
    canvas.Move(-66, -76).Curve(-72, -112, -34, -116, -12, -106).Curve(6, -100, 16, -106, 24, -118);
    canvas.Curve(32, -140, 40, -164, 64, -166).Curve(86, -168, 94, -150, 104, -134);
    canvas.Curve(118, -124, 118, -104, 102, -103).Curve(88, -102, 82, -112, 72, -112);
    canvas.Curve(64, -98, 66, -74, 50, -60).Curve(34, -50, 4, -50, -14, -54).Curve(-36, -56, -60, -50, -66, -76);
    canvas.Close().Fill(Down(-166, -50, {light, horse.coat, shade}));
    canvas.Move(66, -112).Curve(76, -120, 78, -130, 74, -140).Stroke(shade, 4); // the cheek

    canvas.Oval(106, -117, 13, 14, -.4).Fill(Mix(horse.coat, White, .5));
    canvas.Oval(111, -121, 2.6, 3.6, -.3).Fill(Mix(horse.mane, Night, .4));
    canvas.Move(98, -108).Curve(103, -105, 108, -106, 112, -110).Stroke(Mix(horse.mane, Night, .3), 3);
    canvas.Oval(84, -140, 6.4, 8).Fill(Rgb(0x3A211C));
    canvas.Oval(86.5, -143, 2.4, 2.8).Fill(White);
}

void DrawMane(Canvas& canvas, const HorseLook& horse)
{
    // Painted over the body, in two pieces: the first falls down the neck and the second is the
    // forelock.
    canvas.Move(70, -170).Curve(46, -182, 28, -168, 28, -156).Curve(12, -158, 8, -144, 14, -136);
    canvas.Curve(0, -136, -4, -124, 4, -116).Curve(-8, -112, -10, -104, -8, -102);
    canvas.Curve(14, -98, 26, -106, 32, -122).Curve(38, -140, 48, -152, 66, -156).Close().Fill(horse.mane);
    canvas.Move(54, -168).Curve(64, -182, 86, -178, 92, -160).Curve(98, -152, 104, -152, 106, -154);
    canvas.Curve(102, -144, 90, -142, 82, -150).Curve(74, -158, 64, -160, 54, -160).Close().Fill(horse.mane);
    // The near ear comes after the mane so that it stands in front of it, in the plain coat colour
    // where the far ear is shaded.
    canvas.Move(46, -166).Curve(40, -186, 48, -196, 54, -198).Curve(64, -190, 66, -178, 62, -164).Close();
    canvas.Fill(horse.coat);
}

void DrawSaddlecloth(Canvas& canvas, const HorseLook& horse)
{
    Inside cloth(canvas, -14, -84, 1, .06);
    // The white reaches 4 beyond the cloth at both sides and below but not above, which leaves a
    // border on three edges.
    canvas.Rect({-24, -26, 46, 48}, 11).Fill(White);
    canvas.Rect({-20, -26, 38, 44}, 8).Fill(Down(-26, 18, {Mix(horse.cloth, White, .15), horse.cloth}));
    if (horse.badge.empty())
        canvas.Oval(-1, -3, 9, 9).Fill(White.Fade(.8));
    else
        DrawEmoji(canvas, horse.badge, -1, -3, 34, 0);
}

void DrawHorse(Canvas& canvas, const HorseLook& horse, double share)
{
    // Drawn before the frame of the leap, so the shadow stays on the ground while the horse rises.
    canvas.Oval(0, -2, 84, 9).Fill(Bark.Fade(.22));
    // The body floats between 7 and 19 above its standing height and rocks slightly out of step
    // with that. Both sines run once per stride, so the last moment joins up with the first.
    Inside leap(canvas, 0, -13 + 6 * std::sin(2 * Pi * share), 1, .05 * std::sin(2 * Pi * share + 1.2));
    // The offsets set the gait: the hind legs go at 0 and .14, the front ones about half a stride
    // later at .48 and .62. Sums above 1 are harmless, as the leg uses them only in a sine and a
    // cosine. The far legs come first and the body after all four, to hide the hips.
    DrawHorseLeg(canvas, horse, {-38, -66}, share + .14, true, true);
    DrawHorseLeg(canvas, horse, {44, -66}, share + .62, true, false);
    DrawTail(canvas, horse, 5 * std::sin(2 * Pi * share));
    DrawHorseLeg(canvas, horse, {-46, -68}, share, false, true);
    DrawHorseLeg(canvas, horse, {36, -66}, share + .48, false, false);
    DrawHorseBody(canvas, horse);
    DrawMane(canvas, horse);
    DrawSaddlecloth(canvas, horse);
}

// ---- Cars come towards us; their origin is on the road below the front wheels

struct Car {
    Tone tone;
    std::string number;
    Colour skin;
};

// The tread runs down the tyre, a quarter of its pitch from one moment to the next.
void DrawTyre(Canvas& canvas, double x, double foot, double width, double height, double share)
{
    // `x` is the middle of the tyre and `foot` its lowest edge.
    const Box tyre{x - width / 2, foot - height, width, height};
    canvas.Rect(tyre, width * .42).Fill(Down(foot - height, foot, {Rgb(0x564658), Rgb(0x332635)}));
    // Has no shift or turn of its own; it is there to end the clipping when the function returns.
    Inside inside(canvas);
    canvas.Rect(tyre.Inset(3), width * .4).Clip();
    // Starts up to one pitch of 24 above the tyre, so that a row is always coming in at the top.
    // With four moments the rows move down 6 at a time, and a share of 1 would look like 0 again.
    for (double y = tyre.y + (share - 1) * 24; y < foot; y += 24)
        canvas.Move(x - width * .3, y).Line(x, y + 6).Line(x + width * .3, y).Stroke(Rgb(0x7B6A7D), 5);
}

void DrawDriver(Canvas& canvas, const Car& car, double y)
{
    // `y` is the middle of the head, and everything else, this gradient included, is placed from
    // it, so the driver fits either vehicle.
    const auto bright = Down(y - 70, y + 90, {Mix(car.tone.light, White, .2), car.tone.main});
    canvas.Rect({-62, y + 32, 124, 80}, 38).Fill(bright);
    canvas.Oval(0, y, 50, 50).Fill(car.skin);
    // The arc begins and ends .1 radians below the level, so the helmet is slightly more than half
    // a circle; closing it gives the straight brim.
    canvas.Arc(0, y - 6, 57, Pi - .1, .1).Close().Fill(bright);
    canvas.Rect({-9, y - 63, 18, 52}, 4).Fill(Paper);
    canvas.Move(-50, y - 4).Line(50, y - 4).Stroke(Bark, 12);
    for (const int side : {-1, 1}) {
        canvas.Oval(side * 22, y - 2, 22, 22).Fill(Bark);
        canvas.Oval(side * 22, y - 2, 16, 16).Fill(Mist);
        canvas.Oval(side * 21, y, 7, 7).Fill(Rgb(0x3A211C));
        // The 3 isn't multiplied by `side`, so both eyes shine on the same side.
        canvas.Oval(side * 21 + 3, y - 4, 3, 3).Fill(White);
    }
    canvas.Arc(0, y + 24, 15, .15, Pi - .15).Close().Fill(Rgb(0x8E2F33));
}

void DrawNumber(Canvas& canvas, const Car& car, double y)
{
    canvas.Oval(0, y, 33, 33).Fill(car.tone.main);
    canvas.Oval(0, y, 27, 27).Fill(White);
    Write(canvas, car.number, 0, y, 38, Ink, Align::Middle);
}

void DrawLamps(Canvas& canvas, double apart, double y)
{
    // `apart` is measured from the middle, so 64 puts the lamps 128 from each other.
    for (const int side : {-1, 1}) {
        canvas.Oval(side * apart, y, 20, 20).Fill(Honey.dark);
        canvas.Oval(side * apart, y - 1, 15, 15).Fill(Rgb(0xFFF6C8));
    }
}

void DrawSoapbox(Canvas& canvas, const Car& car, double share)
{
    const double shake = 2 * std::sin(4 * Pi * share);
    canvas.Oval(0, -4, 150, 22).Fill(Night.Fade(.22));
    // The back wheels are smaller and stand higher up, which makes them look further away. They
    // come first, for the body to cover.
    for (const int side : {-1, 1})
        DrawTyre(canvas, side * 98, -52, 34, 96, share);
    {
        // The block ends this frame before the front wheels are drawn, so they stay on the road.
        Inside body(canvas, 0, shake);
        DrawDriver(canvas, car, -222);
        canvas.Arc(0, -134, 42, Pi, 2 * Pi).Stroke(Ink, 10);
        // The hands lie on the rim of the steering wheel: 37 across and 24 up from its centre is
        // about 44, against a radius of 42.
        for (const int side : {-1, 1})
            canvas.Oval(side * 37, -158, 13, 13).Fill(car.skin);
        canvas.Move(-122, -48).Line(122, -48).Stroke(Rgb(0x6A5C6B), 14);
        canvas.Lines({{-76, -146}, {76, -146}, {96, -112}, {-96, -112}})
            .Fill(Down(-146, -112, {Mix(car.tone.light, White, .3), car.tone.light}));
        canvas.Lines({{-12, -146}, {12, -146}, {16, -112}, {-16, -112}}).Fill(Paper);
        canvas.Rect({-98, -118, 196, 96}, 14).Fill(Wood.dark);
        canvas.Rect({-96, -118, 192, 90}, 12).Fill(Down(-118, -26, {Wood.light, Wood.main}));
        for (const double y : {-88., -58.})
            canvas.Move(-94, y).Line(94, y).Stroke(Wood.dark.Fade(.6), 3);
        canvas.Move(-92, -26).Line(92, -26).Stroke(car.tone.main, 14);
        DrawLamps(canvas, 64, -77);
        DrawNumber(canvas, car, -73);
    }
    for (const int side : {-1, 1})
        DrawTyre(canvas, side * 126, 2, 42, 108, share);
}

void DrawTractor(Canvas& canvas, const Car& car, double share)
{
    const double shake = 2.5 * std::sin(4 * Pi * share);
    const Colour shine = Mix(car.tone.light, White, .25);
    canvas.Oval(0, -4, 158, 22).Fill(Night.Fade(.22));
    for (const int side : {-1, 1})
        DrawTyre(canvas, side * 118, -14, 56, 176, share);
    Inside body(canvas, 0, shake);
    // Given for one side only. It has to follow the back tyres, whose tops it covers.
    BothSides(canvas, [&] {
        canvas.Move(84, -178).Curve(98, -206, 140, -206, 152, -180).Line(152, -168).Line(84, -168).Close();
        canvas.Fill(Down(-204, -168, {shine, car.tone.main})); // the mudguard
    });
    DrawDriver(canvas, car, -236);
    canvas.Arc(0, -158, 44, Pi, 2 * Pi).Stroke(Ink, 10);
    for (const int side : {-1, 1})
        canvas.Oval(side * 39, -178, 13, 13).Fill(car.skin);

    // Before the bonnet, which hides its foot.
    canvas.Rect({52, -236, 15, 90}, 6).Fill(Rgb(0x6A5C6B)); // the exhaust
    canvas.Rect({48, -242, 23, 12}, 6).Fill(Rgb(0x564658));
    canvas.Rect({-72, -168, 144, 136}, 26).Fill(car.tone.dark);
    canvas.Rect({-69, -168, 138, 128}, 24).Fill(Down(-168, -40, {shine, car.tone.main}));
    canvas.Rect({-44, -64, 88, 30}, 8).Fill(Rgb(0x4B3A36));
    for (const double x : {-30., -10., 10., 30.})
        canvas.Move(x, -58).Line(x, -40).Stroke(Stone.main, 5);
    canvas.Move(-92, -28).Line(92, -28).Stroke(Rgb(0x6A5C6B), 14);
    DrawLamps(canvas, 50, -136);
    DrawNumber(canvas, car, -102);
    // These wheels are drawn inside the frame of the body, so taking `shake` away cancels its
    // shift and their feet stay at 2.
    for (const int side : {-1, 1})
        DrawTyre(canvas, side * 88, 2 - shake, 34, 74, share);
}

// ---- A cyclist with a load in the basket rides to the right; the origin is on the road between the wheels

struct Rider {
    Townsperson person;
    Tone frame;
    std::vector<std::string> load;
};

// `WheelApart` counts from the middle of the bicycle: the hubs are 148 from each other.
constexpr double WheelRadius = 42, WheelApart = 74;
// `Pedals` is the centre that the feet circle round, and `Saddle` also serves as the hip.
constexpr Point Pedals{-6, -44}, Saddle{-40, -128};

void DrawBicycleWheel(Canvas& canvas, double x, double turn)
{
    Inside hub(canvas, x, -WheelRadius, 1, turn);
    // A radius of 38 and half of the stroke of 8 make 42, so the tyre just touches the road at 0.
    canvas.Oval(0, 0, WheelRadius - 4, WheelRadius - 4).Stroke(Rgb(0x3A2C2A), 8);
    canvas.Oval(0, 0, WheelRadius - 10, WheelRadius - 10).Stroke(Paper, 3);
    for (int spoke = 0; spoke < 6; ++spoke) {
        // The turns add up; six of them make a full circle.
        canvas.Turn(Pi / 3);
        canvas.Move(0, 0).Line(0, WheelRadius - 10).Stroke(Stone.light, 2.5);
    }
    canvas.Oval(0, 0, 6, 6).Fill(Honey.main);
}

// From the hip over the knee to the pedal.
void DrawCyclingLeg(Canvas& canvas, const Townsperson& person, double angle, bool isFar)
{
    const Colour trousers = Mix(person.legs, Night, isFar ? .35 : 0);
    // The foot goes round in a circle of 17. As y points down, a growing angle carries it from the
    // front downwards, which is pedalling forwards.
    const Point foot{Pedals.x + 17 * std::cos(angle), Pedals.y + 17 * std::sin(angle)};
    const double dx = foot.x - Saddle.x, dy = foot.y - Saddle.y, reach = std::hypot(dx, dy), half = 52;
    // Thigh and shin are 52 each, and the knee lies off the middle of the line from hip to foot,
    // at right angles to it. At angle 0 the foot is at 11, -44, the reach 98.3 and the bend 17,
    // which puts the knee near 0, -95, in front of that line. The reach can grow to 107.6, more
    // than both halves; then `max` keeps the root at 0 and the leg is simply straight.
    const double bend = std::sqrt(std::max(0., half * half - reach * reach / 4));
    const Point knee{Saddle.x + dx / 2 + bend * dy / reach, Saddle.y + dy / 2 - bend * dx / reach};
    canvas.Move(Saddle.x, Saddle.y + 6).Line(knee.x, knee.y).Line(foot.x - 2, foot.y - 8).Stroke(trousers, 21);
    canvas.Rect({foot.x - 12, foot.y - 9, 32, 14}, 7).Fill(Mix(person.shoes, Night, isFar ? .35 : 0));
}

void DrawBicycle(Canvas& canvas, const Rider& rider)
{
    const auto tube = [&](Point from, Point to, double width) {
        canvas.Move(from.x, from.y).Line(to.x, to.y).Stroke(rider.frame.main, width);
    };
    const Point rear{-WheelApart, -WheelRadius}, front{WheelApart, -WheelRadius}, head{52, -112};
    // The tubes run between the wheel hubs, the pedals and the head, so the frame follows the
    // constants above, but the seat's end of it is given in plain numbers.
    tube(rear, Pedals, 8);
    tube(rear, {-34, -106}, 7);
    tube(Pedals, {-38, -118}, 9);
    tube(Pedals, head, 9);
    tube({-34, -104}, head, 9);
    tube(head, front, 9);
    canvas.Move(head.x, head.y).Line(46, -138).Line(34, -142).Stroke(Rgb(0x6A5C6B), 8);
    canvas.Rect({-62, -128, 44, 13}, 7).Fill(Bark);
}

void DrawBasket(Canvas& canvas, const Rider& rider)
{
    // Things stand at 74, 98 and 122, so three fit; a fourth at 146 would be past the rim, which
    // ends at 128. They come before the basket, whose front hides their lower parts.
    double x = 74;
    for (const std::string& thing : rider.load) {
        DrawEmoji(canvas, thing, x, -158, 46, .2);
        x += 24;
    }
    canvas.Lines({{56, -146}, {126, -146}, {118, -102}, {64, -102}}).Close().FillAndStroke(Wood.main, Wood.dark, 4);
    for (const double y : {-132., -118.})
        canvas.Move(62, y).Line(120, y).Stroke(Wood.dark.Fade(.7), 3);
    canvas.Move(54, -148).Line(128, -148).Stroke(Wood.light, 8);
}

void DrawCyclist(Canvas& canvas, const Rider& rider, double share)
{
    // The wheels turn by two gaps between spokes per stride, a third of a gap in each of six
    // moments, so the last runs smoothly into the first. Another number of gaps has to be whole as
    // well.
    const double pedal = 2 * Pi * share, turn = Pi / 3 * share * 2;
    canvas.Oval(0, -2, 128, 9).Fill(Bark.Fade(.25));
    // Half a turn from the near leg, and painted first so that wheels, frame and body pass in
    // front of it.
    DrawCyclingLeg(canvas, rider.person, pedal + Pi, true);
    DrawBicycleWheel(canvas, -WheelApart, turn);
    DrawBicycleWheel(canvas, WheelApart, turn);
    DrawBicycle(canvas, rider);

    // Twice per turn of the pedals, once for each foot.
    const double bob = 1.5 * std::sin(2 * pedal);
    const Colour top = rider.person.top;
    canvas.Move(-42, -126 + bob).Line(-26, -188 + bob).Stroke(Down(-200, -120, {Mix(top, White, .14), top}), 54);
    DrawBasket(canvas, rider);
    {
        // The face is drawn in the units of the townsfolk, so it is scaled to .4 to sit on this
        // body.
        Inside head(canvas, -12, -246 + bob, .4, .06);
        DrawHairBehind(canvas, rider.person);
        DrawFace(canvas, rider.person, Mood::Laugh);
    }
    DrawCyclingLeg(canvas, rider.person, pedal, false);
    // The shoulder moves with `bob`, but the end at 34, -146 doesn't, so the hand keeps hold of
    // the handlebar.
    canvas.Move(-22, -184 + bob).Curve(-14, -156 + bob, 8, -146, 34, -146).Stroke(Mix(top, Ink, .18), 17);
    canvas.Oval(37, -145, 9, 9).Fill(rider.person.skin);
}

} // namespace

Pictures Horse(const Row& row)
{
    const HorseLook horse{row.Tint("coat", Rgb(0xF0A35C)), row.Tint("mane", Rgb(0x7A4634)),
                          row.Tint("cloth", Teal.light), row.Text("badge")};
    // The box runs from -226 to 20 in height. The near ear at -198, raised by as much as 19, comes
    // to about -217, so a higher leap needs a taller box.
    return Moments(row.Name(), 6, {-140, -226, 270, 246},
                   [horse](Canvas& canvas, double share) { DrawHorse(canvas, horse, share); });
}

// The driver of a soapbox, or with `tractor` of a tractor.
Pictures RaceCar(const Row& row)
{
    const Car car{row.Family("tone", Teal), row.Text("number", "1"), row.Tint("skin", Rgb(0xEDB88A))};
    // Both functions have the same signature, so the choice is made once here and the pictures
    // keep the chosen one with their own copy of `car`.
    const auto draw = row.Flag("tractor") ? DrawTractor : DrawSoapbox;
    return Moments(row.Name(), 4, {-160, -306, 320, 326},
                   [car, draw](Canvas& canvas, double share) { draw(canvas, car, share); });
}

Pictures Cyclist(const Row& row)
{
    // The rider's looks come from the Person that this row names; the row itself adds only the
    // colour of the frame and the load.
    const Rider rider{ReadTownsperson(row.Other("Person", row.Text("person"))), row.Family("tone", Berry),
                      row.Texts("load")};
    return Moments(row.Name(), 6, {-130, -330, 286, 342},
                   [rider](Canvas& canvas, double share) { DrawCyclist(canvas, rider, share); });
}

} // namespace fernhill::art
