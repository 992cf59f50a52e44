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
Draw ReadLandmark(const Row& row);

// A list of things with their places, back to front:
// `- {house: Bakery, at: [190, 1640], scale: 1.3}`; also tree, bush, landmark, emoji (100 wide), and person or bust
// with a mood.
std::vector<Draw> ReadThings(const Row& row, const char* key);

void DrawCloud(Canvas& canvas, double x, double y, double scale, double strength);
void DrawFlower(Canvas& canvas, double x, double y, double size, Colour petals);
void DrawFence(Canvas& canvas, int posts, bool broken); // 25 apart, from 0, 0 to the right
void DrawCloud(Canvas& canvas, double x, double y, double scale, double strength);
void DrawGrass(Canvas& canvas, double x, double y, double size, Colour colour);

} // namespace fernhill::art
