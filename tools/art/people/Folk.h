#pragma once

#include "art/Kinds.h"

#include <functional>
#include <set>
#include <string>

namespace fernhill::art {

enum class Mood { Happy, Laugh, Surprised, Thinking, Sad, Wink, Calm, Blink }; // the last two only on puppets

// Somebody from the town, drawn as shapes: the middle of the face at 0, 0, most faces 198 units wide. ReadTownsperson
// lists the words.
struct Townsperson {
    Colour skin, hair, top, backdrop;
    std::string hairStyle;
    std::set<std::string> wears;
    std::string head = "oval"; // see Faces.cpp
    std::string nose = "button", eyes = "round", brows = "plain", build = "plain";
    std::string holds = {}; // a thing of Held.cpp or an emoji
    bool isOld = false;
    Colour legs = Rgb(0x5A4A63), shoes = Bark; // on the map
};

// How large the body below the head is, beside that of most people.
struct Build {
    std::string_view name;
    double width, height;
};
const Build* FindBuild(std::string_view name);
const Build& BuildOf(const Townsperson& person);

Townsperson ReadTownsperson(const Row& row);
Mood ReadMood(const Row& row, const std::string& name);

bool Wears(const Townsperson& person, const char* thing);
bool HasLightHair(const Townsperson& person);
Colour SkinShade(const Townsperson& person);
Colour HandColour(const Townsperson& person); // that of their mittens, if they have some
bool IsParrot(const Townsperson& person);
void DrawLeaning(Canvas& canvas, double tilt, const std::function<void()>& drawHead); // around its neck
void DrawNeck(Canvas& canvas, const Townsperson& person);
void DrawClothes(Canvas& canvas, const Townsperson& person, double bracesApart); // of a bust
void DrawFace(Canvas& canvas, const Townsperson& person, Mood mood);             // the head without the hair behind it
void DrawBust(Canvas& canvas, const Townsperson& person, Mood mood);

// Faces.cpp
bool HasHead(const std::string& name);
double HeadWidth(const Townsperson& person); // beside 198 units
double EyeLevel(const Townsperson& person);
double ChinLevel(const Townsperson& person);
void DrawEyesAndBrows(Canvas& canvas, const Townsperson& person, Mood mood);
void DrawFeatures(Canvas& canvas, const Townsperson& person, Mood mood); // a face without its hair

// Hair.cpp, with hats
Townsperson WithoutHat(Townsperson person);
void DrawHairBehind(Canvas& canvas, const Townsperson& person);
void DrawHairInFront(Canvas& canvas, const Townsperson& person);
void DrawBackOfHead(Canvas& canvas, const Townsperson& person);

// Draws what must not leave the frame around a person, who may lean out of it.
using Framed = std::function<void(const std::function<void()>& draw)>;

// Gestures.cpp
void DrawGesture(Canvas& canvas, const Townsperson& person, Mood mood, const Framed& inFrame); // beside a bust
void DrawHoldingHand(Canvas& canvas, const Townsperson& person);                               // its middle at 0, 0

// Held.cpp
void DrawHeld(Canvas& canvas, const std::string& thing); // in a fist at 0, 0, which covers its grip

// Figures.cpp. The whole small figure as it stands on the map; its soles are 350 units below the face.
void DrawFigure(Canvas& canvas, const Townsperson& person, Mood mood);
Pictures PuppetPictures(const std::string& name, const Townsperson& person);

} // namespace fernhill::art
