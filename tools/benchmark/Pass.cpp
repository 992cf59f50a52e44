#include "benchmark/Benchmark.h"

#include "framework/states/StateUI.h"
#include "game/HeadlessGame.h"
#include "game/core/states/MapState.h"
#include "game/core/tables/RewardTables.h"
#include "game/hud/settings/UISetting.h"
#include "game/shop/pass/BattlePassManager.h"
#include "game/shop/pass/UIBattlePass.h"

namespace fernhill::benchmark {

namespace {

constexpr double FrameTime = 1 / 60.0;

// Up to the end of the window's first frame.
double MillisecondsToOpen(HeadlessGame& game)
{
    const double start = Now();
    Windows().Pop<UIBattlePass>();
    game.GetProgram().Step(FrameTime);
    return (Now() - start) * 1e3;
}

size_t AllocationsToScroll(HeadlessGame& game)
{
    constexpr int Frames = 120;
    ScrollView& list = *Windows().Get<UIBattlePass>()->transform->GetInChildren<ScrollView>();
    const size_t before = Allocations();
    for (int frame = 0; frame <= Frames; ++frame) {
        list.SetNormalizedPosition({0, 1 - float(frame) / Frames});
        game.GetProgram().Step(FrameTime);
    }
    return Allocations() - before;
}

} // namespace

// The season pass's window. Goals: it opens within 50 ms, and scrolls without allocating.
void Pass()
{
    const Silence silence;
    HeadlessGame game({.size = DefaultWindow, .drawing = true});
    game.RunToMap();
    DB::SetInt("MergeLevel", BattlePassSettingData::Instance->OpenLevelB);
    MapState::TryLoadBundle();
    game.RunUntil(&BattlePassManager::IsActive);
    game.OpenBoard(); // where it opens; the items' atlas is on the graphics card by then
    game.Run(1);

    Windows().Pop<UISetting>(); // the very first pop-up pays for the veil and its shaders
    game.Run(0.5);
    Windows().ClosePop();
    game.Run(0.5);

    Row("pass.open.first", MillisecondsToOpen(game), "ms");
    game.Run(1);
    Row("pass.scroll.first", double(AllocationsToScroll(game)), "allocations");
    Row("pass.scroll", double(AllocationsToScroll(game)), "allocations");
    Windows().ClosePop();
    game.Run(1);
    Row("pass.open", MillisecondsToOpen(game), "ms");
}

} // namespace fernhill::benchmark
