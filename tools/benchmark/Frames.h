#pragma once

#include "benchmark/Benchmark.h"

#include <functional>

namespace fernhill {
class HeadlessGame;
}

// What a player does, frame by frame, until each is drawn.
namespace fernhill::benchmark {

// Milliseconds of each frame, the quickest first. Both are told the number of frames before.
std::vector<double> TimeFrames(HeadlessGame& game, const std::function<void(int)>& before,
                               const std::function<bool(int)>& isOver);
void Play(HeadlessGame& game, int seconds);

double TimeSwitch(HeadlessGame& game); // from the town to the board: the longest frame

// The finger's touch of one frame.
void CarryItem(HeadlessGame& game);           // from the middle of the board
void Circle(HeadlessGame& game, int frame);   // with it
void PushMap(HeadlessGame& game, int number); // drags the map up and down the High Street, two screens a second

void MeasureDrag(HeadlessGame& game, const std::string& row, std::optional<double> goal = {});
void MeasurePan(HeadlessGame& game, const std::string& row, std::optional<double> goal = {});
int CountAllocating(HeadlessGame& game); // of 600 frames without a touch

} // namespace fernhill::benchmark
