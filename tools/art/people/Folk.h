#pragma once

#include "art/Canvas.h"
#include "art/Row.h"

#include <set>
#include <string>

namespace fernhill::art {

enum class Mood { Happy, Laugh, Surprised, Thinking, Sad, Wink, Calm, Blink }; // the last two only on puppets

// Somebody from the town, drawn as shapes: the middle of the face at 0, 0, the face 198 units wide.
struct Townsperson {
    Colour skin, hair, top, backdrop;
    std::string hairStyle;       // bun, braids, waves, bob, short, curls or bald; parrot
    std::set<std::string> wears; // apron, band, beard, braces, cap, collar, freckles, glasses, pearls, scarf, strawhat
};

Townsperson ReadTownsperson(const Row& row);
Mood ReadMood(const Row& row, const std::string& name);

void DrawEyesAndBrows(Canvas& canvas, const Townsperson& person, Mood mood);
void DrawHairBehind(Canvas& canvas, const Townsperson& person);
void DrawFace(Canvas& canvas, const Townsperson& person, Mood mood); // the head without the hair behind it
void DrawBust(Canvas& canvas, const Townsperson& person, Mood mood);

// The whole small figure as it stands on the map; its soles are 350 units below the face.
void DrawFigure(Canvas& canvas, const Townsperson& person, Mood mood);

} // namespace fernhill::art
