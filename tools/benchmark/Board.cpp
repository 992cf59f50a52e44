#include "benchmark/Benchmark.h"
#include "benchmark/Frames.h"

#include "bundles/GameBundleManager.h"
#include "framework/save/DB.h"
#include "framework/states/StateUI.h"
#include "game/HeadlessGame.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board/orders/MergeTaskManager.h"
#include "game/board/play/MergeLogic.h"
#include "game/core/states/MapState.h"
#include "game/core/tables/RewardTables.h"
#include "game/events/balloon/HotAirBalloonManager.h"
#include "game/events/order_bonus/TaskDailyRewardManager.h"
#include "game/little_games/board/LittleMergeLogic.h"
#include "game/little_games/game/LittleGameManager.h"

namespace fernhill::benchmark {

namespace {

// 63 items, a producer in every ninth cell.
void FillBoard(MergeBoard& board)
{
    const MergeDataManager& data = *MergeDataManager::Instance;
    const std::vector<int>&chains = data.GetNormalGroups(), &producers = data.GetContainerGroups();
    for (size_t i = 0; i < BoardCells.size(); ++i) {
        const bool isProducer = i % 9 == 4;
        const int group = isProducer ? producers[i / 9 % producers.size()] : chains[i % chains.size()];
        const int top = data.GetGroupMaxLevel(group), level = isProducer ? top : int(i) % (top + 1);
        board.SetMergeItem(BoardCells[i], MergeBoard::Item(group, level));
        if (isProducer)
            board.GetMergeItem(BoardCells[i])->FillContainerByPart(0);
    }
    board.RefreshArea();
}

void AddOrders(size_t count)
{
    MergeTaskManager& orders = *MergeTaskManager::Instance;
    const std::vector<int>& chains = MergeDataManager::Instance->GetNormalGroups();
    for (size_t i = orders.GetCurrentTasks().size(); i < count; ++i) {
        MergeTask::TaskItem order{.id = 7000 + int(i), .rewards = {{MergeReward::RewardType::Star, 5}}};
        for (size_t entry = 0; entry < i; ++entry)
            order.collects.push_back({MergeDataManager::GetMergeId(chains[entry], int(i)), 1});
        orders.AddCurrentTask(std::make_shared<MergeTask::TaskItem>(order));
    }
}

void MeasureSwitch(HeadlessGame& game)
{
    Row("switch.full.first", TimeSwitch(game), "ms");
    double best = 1e9;
    for (int i = 0; i < 5; ++i) {
        Play(game, 1);
        game.CloseBoard();
        Play(game, 1);
        best = std::min(best, TimeSwitch(game));
    }
    Row("switch.full", best, "ms");
}

void MeasureIdle(HeadlessGame& game, const std::string& row)
{
    Play(game, 10);
    Row(row + ".allocating", CountAllocating(game), "of 600 frames");
}

// The frames of its opening, with the board below it; once it stands still, nothing is drawn.
void MeasureWindow(HeadlessGame& game)
{
    game.Click("UIMergeBottom/m_buttonBag");
    const Ref<UIWindow> window = Windows().CurrentPop();
    if (!window)
        throw GameError("The measured window didn't open");
    const auto stands = [&](int) { return window->State() == UIWindow::UIWindowState::Show; };
    const std::vector<double> times = TimeFrames(game, [](int) {}, stands);
    Row("frame.window", times[times.size() / 2], "ms");
    Row("frame.window.slow", times[times.size() * 95 / 100], "ms");
}

// Calendar, challenge and ladder are open, the happy hour runs and a balloon has just set off.
void StartEvents(HeadlessGame& game)
{
    constexpr int AllOpen = 10, FirstBalloonAfter = 120; // level, seconds
    HotAirBloonSettingData::Instance->duration =
        60; // the flight outlasts the measured frames: its end sorts the orders
    DB::SetInt("MergeLevel", AllOpen);
    MapState::TryLoadBundle();
    game.RunUntil(&GameBundleManager::IsRequestClear);
    TaskDailyRewardManager::Instance->StartCountDown();
    game.GetProgram().Step(FirstBalloonAfter);
    game.RunUntil([] {
        if (Windows().CurrentPop())
            Windows().ClosePop();
        return HotAirBalloonManager::Instance->IsPlaying();
    });
    Play(game, 1);
}

// The live little game's board, with items in all its cells, also over its holes.
void MeasureLittleBoard(HeadlessGame& game)
{
    game.CloseBoard();
    Play(game, 1);
    LittleGameCtrl& live = *LittleGameManager::Instance->GameCtrl;
    const auto isShown = [&](int) { return live.Board() && live.Board()->IsPlaying(); };
    const std::vector<double> entering =
        TimeFrames(game, [&](int frame) { frame == 0 ? live.EnterGame() : void(); }, isShown);
    Row("switch.little.first", entering.back(), "ms");
    FillBoard(*live.Board());
    for (Play(game, 2); Windows().CurrentPop(); Play(game, 2)) // the game's own window greets the player
        Windows().ClosePop();
    MeasureDrag(game, "frame.drag.little");
    MeasureIdle(game, "idle.little");
}

} // namespace

// The full board in the default window. The rows "switch" are the longest frame on the way from the map onto it.
void Board()
{
    const Silence silence;
    HeadlessGame game({.size = DefaultWindow, .drawing = true});
    game.RunToMap();
    MergeLogic& board = *MergeLogic::Instance;
    FillBoard(board);
    AddOrders(4);

    MeasureSwitch(game);
    Play(game, 1);
    MeasureDrag(game, "frame.drag.full");
    MeasureIdle(game, "idle.board");
    Row("memory.board", ResidentMegabytes(), "MB");
    DB::SetInt("MergeLevel", 5); // the bag is open
    MeasureWindow(game);

    StartEvents(game);
    MeasureDrag(game, "frame.drag.events");
    MeasureIdle(game, "idle.board.events");
    MeasureLittleBoard(game);
}

} // namespace fernhill::benchmark
