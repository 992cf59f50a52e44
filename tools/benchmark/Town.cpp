#include "benchmark/Benchmark.h"
#include "benchmark/Frames.h"

#include "game/HeadlessGame.h"
#include "game/city/map/MultiMapManager.h"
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

} // namespace

// `start.new` is all that the processors do until a new player may act, without drawing the frames of the waits.
void Town()
{
    const Silence silence;
    {
        const std::clock_t start = std::clock();
        HeadlessGame game;
        game.RunToMap();
        Row("start.new", double(std::clock() - start) * 1000 / CLOCKS_PER_SEC, "ms");
    }
    HeadlessGame game({.size = DefaultWindow, .drawing = true});
    game.RunToMap();
    BuildEverything(game);
    MeasurePan(game, "frame.pan.built");
    game.Run(3);
    Row("idle.town.allocating", CountAllocating(game), "of 600 frames");
    Row("memory.town.built", ResidentMegabytes(), "MB");
}

} // namespace fernhill::benchmark
