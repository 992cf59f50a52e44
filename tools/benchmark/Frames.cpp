/*
 * Plays the game without a person and times its frames. TimeFrames is the core: it calls before,
 * steps the program, waits for the drawing and asks isOver whether to go on. Circle and PushMap
 * supply the touch of a single frame, and MeasureDrag and MeasurePan run them for a fixed number
 * of frames and report the median and a slow frame. CountAllocating has its own loop, as it counts
 * allocations instead of time.
 */
#include "benchmark/Frames.h"

#include "engine/draw/Gl.h"
#include "game/HeadlessGame.h"
#include "game/board/play/MergeLogic.h"
#include "game/city/map/MapGlobal.h"
#include "game/city/map/camera/MapDrag.h"

namespace fernhill::benchmark {

namespace {

constexpr Position MiddleCell{3, 3};
constexpr int FramesPerStroke = 30;

} // namespace

std::vector<double> TimeFrames(HeadlessGame& game, const std::function<void(int)>& before,
                               const std::function<bool(int)>& isOver)
{
    std::vector<double> times;
    // Runs at least one frame. before gets 0 first, while isOver is asked after the frame and so
    // gets 1 first.
    do {
        const double start = Now();
        before(int(times.size()));
        game.GetProgram().Step();
        glFinish(); // the driver draws on threads of its own
        times.push_back((Now() - start) * 1000);
    } while (!isOver(int(times.size())));
    // Callers rely on this order: the last is the longest and the middle one the median. Which
    // frame was which is lost.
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
    // Asks for the board before every frame, not just the first.
    const auto show = [&](int) { board.ShowMergeArea(true); };
    return TimeFrames(game, show, [&](int) { return !board.IsPlayingAnim(); }).back();
}

void CarryItem(HeadlessGame& game)
{
    game.Carry(MiddleCell, game.ScreenPointOf(MiddleCell));
}

void Circle(HeadlessGame& game, int frame)
{
    // An angle of frame / 20 radians closes the circle after about 126 frames. The radius is a
    // third of the window's shorter side.
    const Vec2 around{std::cos(float(frame) / 20), std::sin(float(frame) / 20)};
    const Vec2 window = game.GetProgram().GetWindow().Size();
    game.GetProgram().GetInput().PushFinger(
        0, Finger::Phase::Moved, game.ScreenPointOf(MiddleCell) + around * (std::min(window.x, window.y) / 3));
}

void MeasureDrag(HeadlessGame& game, const std::string& row, std::optional<double> goal)
{
    CarryItem(game);
    // Read after CarryItem, so that picking up the item isn't counted.
    const size_t before = Allocations();
    const std::vector<double> times =
        TimeFrames(game, [&](int frame) { Circle(game, frame); }, [](int frames) { return frames == 600; });
    const size_t allocations = Allocations() - before;
    Row(row, times[times.size() / 2], "ms", goal);
    // Of 600 sorted frames this is number 570, with 29 slower ones behind it.
    Row(row + ".slow", times[times.size() * 95 / 100], "ms", goal);
    Row(row + ".batches", game.GetProgram().GetRenderer().LastFrame().batches, "batches");
    Row(row + ".allocations", double(allocations) / double(times.size()), "a frame");
    // The finger returns to the cell it started from before it lifts.
    const Vec2 middle = game.ScreenPointOf(MiddleCell);
    game.Touch(Finger::Phase::Moved, middle);
    game.Touch(Finger::Phase::Ended, middle);
}

void PushMap(HeadlessGame& game, int number)
{
    // A stroke takes 31 frames, 0 to 30: number 31 is frame 0 of stroke 1.
    const int stroke = number / (FramesPerStroke + 1), frame = number % (FramesPerStroke + 1);
    // Two strokes one way, then two back.
    const bool goesSouth = stroke % 4 < 2;
    // From 0.2 to 0.8 of the window's height; the other direction mirrors it.
    const float share = 0.2f + 0.6f * float(frame) / FramesPerStroke;
    const auto phase = frame == 0                ? Finger::Phase::Began
                       : frame < FramesPerStroke ? Finger::Phase::Moved
                                                 : Finger::Phase::Ended;
    // The same starting place for each measurement, so that runs cross the same ground.
    if (number == 0)
        MapGlobal::MapDrag->SetCameraCenter({0, -1400});
    game.GetProgram().GetInput().PushFinger(
        0, phase, game.GetProgram().GetWindow().Size() * Vec2{0.5f, goesSouth ? share : 1 - share});
}

void MeasurePan(HeadlessGame& game, const std::string& row, std::optional<double> goal)
{
    // Twice the cycle of four strokes, 248 frames in all.
    constexpr int Strokes = 8;
    const std::vector<double> times = TimeFrames(
        game, [&](int frame) { PushMap(game, frame); },
        [](int frames) { return frames == Strokes * (FramesPerStroke + 1); });
    Row(row, times[times.size() / 2], "ms", goal);
    Row(row + ".slow", times[times.size() * 95 / 100], "ms", goal); // those that redraw the ground are among them
}

// On a board, between the hints and effects that start every few seconds.
int CountAllocating(HeadlessGame& game)
{
    int allocating = 0;
    for (int frame = 0; frame < 600; ++frame) {
        // Puts the hints off before each frame. The count is read after it, so what this call
        // allocates is left out.
        if (MergeBoard* const board = MergeBoard::Playing())
            board->View().ResetHelpTime();
        const size_t before = Allocations();
        game.GetProgram().Step();
        // Adds 1 for a frame with any allocation, however many it made.
        allocating += Allocations() != before;
        glFinish();
    }
    return allocating;
}

} // namespace fernhill::benchmark
