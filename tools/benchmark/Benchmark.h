#pragma once

#include "benchmark/Allocations.h"
#include "engine/base/errors/Log.h"
#include "engine/base/values/Math.h"
#include "framework/Engine.h"

#include <chrono>
#include <optional>
#include <string_view>

// One function a group; main.cpp lists them. Rows keep their names, so that runs can be compared over the years.
namespace fernhill::benchmark {

void Row(std::string_view name, double value, std::string_view unit, std::optional<double> goal = {}); // at most

inline double Now()
{
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

// The fastest of many runs, in seconds: other load on the machine can only slow a run down.
template <class F>
double Quickest(F&& work, int runs = 50)
{
    double best = 1e9;
    for (int i = 0; i < runs; ++i) {
        const double start = Now();
        work();
        best = std::min(best, Now() - start);
    }
    return best;
}

// Silences the log.
struct Silence {
    Silence()
    {
        Log::SetSink([](LogLevel, std::string_view, std::string_view) {});
    }
    ~Silence() { Log::SetSink(nullptr); }
};

inline constexpr Vec2 DefaultWindow{456, 1015}; // on a desktop of 1920 x 1080

double ResidentMegabytes();
// Since the start of the process. Content that was written a moment ago may add 30 MB: the system maps its files in
// pieces of 2 MB.
double PeakMegabytes();
double ContentMegabytes(); // without sound

void Maps();
void LongGame();
void Start();
void Draw();
void Nodes();
void Labels();
void Idle();
void Save();
void Board();
void Memory();
void Rules();
void Town();
void People();
void Lessons();
void Tiles();
void Jigsaw();
void Cloud();
void Services();
void Pass();

} // namespace fernhill::benchmark
