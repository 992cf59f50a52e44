#pragma once

#include "art/Canvas.h"
#include "art/Row.h"

#include <string>

namespace fernhill::art {

// What gardens are made of, in map units. Widths run to the right from x; `foot` is where a thing meets the ground.

void DrawHedge(Canvas& canvas, double x, double foot, double width, double height = 34);
void DrawSideHedge(Canvas& canvas, double x, double back, double foot, double width); // runs away from the viewer
void DrawPickets(Canvas& canvas, double x, double foot, double width, bool broken = false);
// The same by the sea, SeasideGarden.cpp: whitewashed walls with flowers on them, ropes between posts, planks, pebbles.
void DrawSeaWall(Canvas& canvas, double x, double foot, double width);
void DrawSideSeaWall(Canvas& canvas, double x, double back, double foot, double width);
void DrawRopeFence(Canvas& canvas, double x, double foot, double width);
void DrawDecking(Canvas& canvas, const Box& box);
void DrawShingle(Canvas& canvas, const Box& box);
void DrawSandDrift(Canvas& canvas, double x, double foot, double width); // heaped up by the wind

void DrawCobbles(Canvas& canvas, const Box& box, double radius);
void DrawDryGrass(Canvas& canvas, double x, double y, double size); // a clump of it

// What grows in a bed: flowers of one colour family, or things in rows.
struct Planting {
    std::vector<Colour> petals;
    std::vector<std::string> crops;                       // emoji; instead of flowers
    Colour rim = Rgb(0xF5E9CE), rimShade = Rgb(0xD8C7A2); // the stones around the bed
};
Planting ReadPlanting(const Row& row, const char* key);
void DrawBed(Canvas& canvas, const Box& earth, const Planting& planting); // with a stone rim around the earth

} // namespace fernhill::art
