#pragma once

#include "art/Canvas.h"
#include "art/Row.h"

#include <functional>
#include <vector>

namespace fernhill::art {

using Draw = std::function<void(Canvas&)>;

// What stands in a landscape, drawn with its foot at 0, 0.
Draw ReadTree(const Row& row);
Draw ReadBush(const Row& row);
Draw ReadDebris(const Row& row);  // of the kind DrawnDebris
Draw ReadCountry(const Row& row); // a farm, hay
Draw ReadShoreline(const Row& row);
Draw ReadLandmark(const Row& row, bool isRuin = false);
Draw ReadSetPiece(const Row& row); // furniture, water, lights ... of small scenes
Draw ReadPet(const Row& row);
Draw ReadCostumeSketch(const Row& wardrobe); // 380 x 650

// A list of things with their places, back to front:
// `- {house: Bakery, at: [190, 1640], scale: 1.3}`; also tree, bush, debris, country, shoreline, landmark, piece, pet,
// emoji (100 wide), stand (an emoji on its own shadow), and person or bust with a mood. `lift` raises a thing without
// changing the order, `turned` takes degrees, and a `bare` house has nothing on its roof.
std::vector<Draw> ReadThings(const Row& row, const char* key);

void DrawChest(Canvas& canvas, const Tone& wood, const Tone& metal); // 200 wide, its middle at 0, 0
void DrawGoal(Canvas& canvas);                                       // 500 wide, its upper left corner at 0, 0
void DrawCloud(Canvas& canvas, double x, double y, double scale, double strength);
void DrawFlower(Canvas& canvas, double x, double y, double size, Colour petals);
void DrawFence(Canvas& canvas, int posts); // 25 apart, from 0, 0 to the right
void DrawGrass(Canvas& canvas, double x, double y, double size, Colour colour);

} // namespace fernhill::art
