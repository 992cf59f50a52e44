#include "art/people/Folk.h"

#include <algorithm>
#include <vector>

namespace fernhill::art {
namespace {

struct Finger {
    Point from, to;
    double width = 15;
};
using Hand = std::vector<Finger>;

// The palm's middle lies at 0, 0, the wrist below; the thumb comes last.
const Hand Open{{{-15, -12}, {-29, -45}},
                {{-5, -16}, {-9, -55}},
                {{6, -16}, {11, -54}},
                {{15, -11}, {29, -42}},
                {{-18, 6}, {-43, -9}, 16}};
const Hand Flat{{{-14, -12}, {-17, -46}},
                {{-4, -14}, {-5, -55}},
                {{6, -14}, {7, -53}},
                {{15, -10}, {18, -42}},
                {{16, 8}, {37, -13}, 16}};
const Hand Pointing{{{-11, -12}, {-13, -58}},
                    {{0, -17}, {2, -22}, 17},
                    {{11, -14}, {13, -17}, 17},
                    {{19, -5}, {20, -7}, 15},
                    {{-17, 4}, {3, -6}, 16}};
const Hand Pensive{{{-11, -12}, {-26, -46}},
                   {{0, -18}, {-10, -26}, 17},
                   {{11, -14}, {3, -23}, 17},
                   {{18, -5}, {13, -14}, 15},
                   {{-16, 4}, {-37, -13}, 16}};
const Hand Fist{{{-17, -13}, {-14, -5}, 17},
                {{-5, -17}, {-3, -6}, 17},
                {{7, -16}, {8, -6}, 17},
                {{18, -11}, {18, -3}, 15},
                {{-17, 8}, {6, 3}, 16}};

void DrawHand(Canvas& canvas, const Townsperson& person, const Hand& hand)
{
    const bool hasMittens = Wears(person, "mittens");
    const Colour skin = HandColour(person), rim = hasMittens ? Berry.dark : Mix(SkinShade(person), skin, .15);
    const double wool = hasMittens ? 11 : 0; // makes one of four fingers
    for (const auto& [colour, more] : {std::pair(rim, 4.5 + wool), {skin, wool}}) {
        canvas.Oval(0, 0, 25 + more / 2, 23 + more / 2).Fill(colour);
        for (const Finger& finger : hand)
            canvas.Move(finger.from.x, finger.from.y)
                .Line(finger.to.x, finger.to.y)
                .Stroke(colour, finger.width + more);
    }
    if (!hasMittens) {
        for (size_t i = 0; i + 1 < hand.size(); ++i) // between the fingers
            canvas.Move(hand[i].from.x + 6, hand[i].from.y + 1)
                .Line((hand[i].to.x + hand[i + 1].to.x) / 2 * .7 + 2, hand[i].from.y - 10);
        canvas.Stroke(rim.Fade(.7), 2.5);
    }
    canvas.Move(hand.back().from.x, hand.back().from.y)
        .Line(hand.back().to.x, hand.back().to.y)
        .Stroke(skin, 14 + wool);
}

struct Gesture {
    Mood mood;
    const Hand& hand;
    Point at, elbow; // from the middle of the face
    double turn;
    bool isAtChin = false;
};
const Gesture Gestures[] = {
    {Mood::Happy, Fist, {92, 134}, {140, 252}, .05},      {Mood::Laugh, Open, {-102, 118}, {-146, 246}, -.2},
    {Mood::Surprised, Open, {102, 114}, {146, 244}, .16}, {Mood::Thinking, Pensive, {42, 26}, {124, 250}, -.2, true},
    {Mood::Sad, Flat, {30, 150}, {160, 222}, -1.15},      {Mood::Wink, Pointing, {100, 120}, {144, 246}, .1},
};

} // namespace

// One hand shows what the face does; who is content holds what tells their trade.
void DrawGesture(Canvas& canvas, const Townsperson& person, Mood mood, const Framed& inFrame)
{
    const Gesture& gesture = *std::ranges::find(Gestures, mood, &Gesture::mood);
    const Point at{gesture.at.x * (gesture.isAtChin ? 1 : .5 + .5 * BuildOf(person).width),
                   gesture.at.y + (gesture.isAtChin ? ChinLevel(person) : 0)};
    const Colour sleeve = Mix(person.top, Ink, .16);
    const auto arm = [&](Colour colour, double width) {
        canvas.Move(gesture.elbow.x, gesture.elbow.y)
            .Line(at.x + (gesture.elbow.x - at.x) * .26, at.y + (gesture.elbow.y - at.y) * .26);
        canvas.Stroke(colour, width);
    };
    inFrame([&] {
        canvas.Move(gesture.elbow.x, gesture.elbow.y)
            .Line(at.x, at.y)
            .Stroke(Mix(SkinShade(person), person.skin, .5), 28);
        arm(Mix(sleeve, Ink, .25), 52);
        arm(sleeve, 47);
    });
    Inside hand(canvas, at.x, at.y, person.head == "child" ? .82 : .96, gesture.turn);
    if (at.x < 0)
        canvas.Scale(-1, 1);
    if (mood == Mood::Happy)
        DrawHoldingHand(canvas, person);
    else
        DrawHand(canvas, person, gesture.hand);
}

void DrawHoldingHand(Canvas& canvas, const Townsperson& person)
{
    if (!person.holds.empty())
        DrawHeld(canvas, person.holds);
    DrawHand(canvas, person, Fist);
}

} // namespace fernhill::art
