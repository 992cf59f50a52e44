#include "Benchmark.h"
#include "engine/draw/Gl.h"
#include "game/HeadlessGame.h"
#include "game/city/map/MapGlobal.h"
#include "game/city/map/MultiMapManager.h"
#include "game/city/map/camera/MapDrag.h"
#include "game/city/missions/MissionManager.h"

namespace fernhill::benchmark {

namespace {

// The finished town: every building stands.
void BuildEverything(HeadlessGame& game)
{
    MissionManager::Instance->SetDataTest(11, 1);
    MultiMapManager::Instance->LoadMap(0, {}, true);
    game.RunUntil([] { return !MultiMapManager::Instance->IsLoadingMap(); });
    game.Run(1);
}

// A finger drags the map up and down the High Street, two screens a second.
void Pan(HeadlessGame& game)
{
    constexpr int Strokes = 8, FramesPerStroke = 30;
    Input& input = game.GetProgram().GetInput();
    MapGlobal::MapDrag->SetCameraCenter({0, -1400});
    std::vector<double> frames;
    for (int stroke = 0; stroke < Strokes; ++stroke) {
        const bool goesSouth = stroke % 4 < 2;
        for (int frame = 0; frame <= FramesPerStroke; ++frame) {
            const float share = 0.2f + 0.6f * float(frame) / FramesPerStroke;
            const auto phase = frame == 0                ? Finger::Phase::Began
                               : frame < FramesPerStroke ? Finger::Phase::Moved
                                                         : Finger::Phase::Ended;
            input.PushFinger(0, phase, DefaultWindow * Vec2{0.5f, goesSouth ? share : 1 - share});
            const double start = Now();
            game.GetProgram().Step();
            glFinish(); // the driver draws on threads of its own
            frames.push_back((Now() - start) * 1000);
        }
    }
    std::ranges::sort(frames);
    Row("frame.pan", frames[frames.size() / 2], "ms");
    Row("frame.pan.slow", frames[frames.size() * 95 / 100], "ms"); // those that redraw the ground are among them
}

// The player does nothing. People and vans still allocate when they begin their next walk or clip.
void Rest(HeadlessGame& game)
{
    constexpr int Frames = 600;
    game.Run(3);
    int allocating = 0;
    for (int frame = 0; frame < Frames; ++frame) {
        const size_t before = Allocations();
        game.GetProgram().Step();
        allocating += Allocations() != before;
        glFinish();
    }
    Row("idle.town.allocating", allocating, "of 600 frames");
}

} // namespace

// `start.town` is all that the processors do until a new player may act, without drawing the frames of the waits.
void Town()
{
    const Silence silence;
    {
        const std::clock_t start = std::clock();
        HeadlessGame game;
        game.RunToMap();
        Row("start.town", double(std::clock() - start) * 1000 / CLOCKS_PER_SEC, "ms");
    }
    HeadlessGame game({.size = DefaultWindow, .drawing = true});
    game.RunToMap();
    BuildEverything(game);
    Pan(game);
    Rest(game);
    Row("memory.town.built", ResidentMegabytes(), "MB");
}

} // namespace fernhill::benchmark
