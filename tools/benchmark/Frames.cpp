#include "Frames.h"

#include "engine/draw/Gl.h"
#include "game/HeadlessGame.h"
#include "game/board/play/MergeLogic.h"
#include "game/city/map/MapGlobal.h"
#include "game/city/map/camera/MapDrag.h"

namespace fernhill::benchmark {

std::vector<double> TimeFrames(HeadlessGame& game, const std::function<void(int)>& before,
                               const std::function<bool(int)>& isOver)
{
    std::vector<double> times;
    do {
        const double start = Now();
        before(int(times.size()));
        game.GetProgram().Step();
        glFinish(); // the driver draws on threads of its own
        times.push_back((Now() - start) * 1000);
    } while (!isOver(int(times.size())));
    std::ranges::sort(times);
    return times;
}

// Waits for each frame as a window's swap does: frames that queue up in the driver would count as the game's memory.
void Play(HeadlessGame& game, int seconds)
{
    TimeFrames(game, [](int) {}, [&](int frames) { return frames == 60 * seconds; });
}

double TimeSwitch(HeadlessGame& game)
{
    MergeLogic& board = *MergeLogic::Instance;
    const auto show = [&](int) { board.ShowMergeArea(true); };
    return TimeFrames(game, show, [&](int) { return !board.IsPlayingAnim(); }).back();
}

void MeasureDrag(HeadlessGame& game, const std::string& row, std::optional<double> goal)
{
    const Position cell{3, 3};
    const Vec2 middle = game.ScreenPointOf(cell);
    Input& input = game.GetProgram().GetInput();
    const auto circle = [&](int frame) {
        const Vec2 around{std::cos(float(frame) / 20), std::sin(float(frame) / 20)};
        input.PushFinger(0, Finger::Phase::Moved, middle + around * (DefaultWindow.x / 3));
    };
    game.Carry(cell, middle);
    const size_t before = Allocations();
    const std::vector<double> times = TimeFrames(game, circle, [](int frames) { return frames == 600; });
    const size_t allocations = Allocations() - before;
    Row(row, times[times.size() / 2], "ms", goal);
    Row(row + ".slow", times[times.size() * 95 / 100], "ms", goal);
    Row(row + ".batches", game.GetProgram().GetRenderer().LastFrame().batches, "batches");
    Row(row + ".allocations", double(allocations) / double(times.size()), "a frame");
    game.Touch(Finger::Phase::Moved, middle);
    game.Touch(Finger::Phase::Ended, middle);
}

// A finger drags the map up and down the High Street, two screens a second.
void MeasurePan(HeadlessGame& game, const std::string& row, std::optional<double> goal)
{
    constexpr int Strokes = 8, FramesPerStroke = 30;
    Input& input = game.GetProgram().GetInput();
    MapGlobal::MapDrag->SetCameraCenter({0, -1400});
    const auto drag = [&](int number) {
        const int stroke = number / (FramesPerStroke + 1), frame = number % (FramesPerStroke + 1);
        const bool goesSouth = stroke % 4 < 2;
        const float share = 0.2f + 0.6f * float(frame) / FramesPerStroke;
        const auto phase = frame == 0                ? Finger::Phase::Began
                           : frame < FramesPerStroke ? Finger::Phase::Moved
                                                     : Finger::Phase::Ended;
        input.PushFinger(0, phase, DefaultWindow * Vec2{0.5f, goesSouth ? share : 1 - share});
    };
    const std::vector<double> times =
        TimeFrames(game, drag, [](int frames) { return frames == Strokes * (FramesPerStroke + 1); });
    Row(row, times[times.size() / 2], "ms", goal);
    Row(row + ".slow", times[times.size() * 95 / 100], "ms", goal); // those that redraw the ground are among them
}

// On a board, between the hints and effects that start every few seconds.
int CountAllocating(HeadlessGame& game)
{
    int allocating = 0;
    for (int frame = 0; frame < 600; ++frame) {
        if (MergeBoard* const board = MergeBoard::Playing())
            board->View().ResetHelpTime();
        const size_t before = Allocations();
        game.GetProgram().Step();
        allocating += Allocations() != before;
        glFinish();
    }
    return allocating;
}

} // namespace fernhill::benchmark
