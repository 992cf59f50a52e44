#include "Benchmark.h"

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
#include "game/little_games/rotation/LittleGameManager.h"

#include <GLES3/gl3.h>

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

// Milliseconds of each frame, the quickest first.
template <class Before, class IsOver>
std::vector<double> TimeFrames(HeadlessGame& game, Before&& before, IsOver&& isOver)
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

void MeasureSwitch(HeadlessGame& game, MergeLogic& board)
{
    const auto open = [&] {
        const auto show = [&](int) { board.ShowMergeArea(true); };
        return TimeFrames(game, show, [&](int) { return !board.IsPlayingAnim(); }).back();
    };
    Row("switch.board.first", open(), "ms");
    double best = 1e9;
    for (int i = 0; i < 5; ++i) {
        Play(game, 1);
        game.CloseBoard();
        Play(game, 1);
        best = std::min(best, open());
    }
    Row("switch.board", best, "ms");
}

void MeasureDrag(HeadlessGame& game, const std::string& row)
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
    Row(row, times[times.size() / 2], "ms");
    Row(row + ".slow", times[times.size() * 95 / 100], "ms");
    Row(row + ".batches", game.GetProgram().GetRenderer().LastFrame().batches, "batches");
    Row(row + ".allocations", double(allocations) / double(times.size()), "a frame");
    game.Touch(Finger::Phase::Moved, middle);
    game.Touch(Finger::Phase::Ended, middle);
}

// Between the hints and effects that an idle board starts every few seconds.
void MeasureIdle(HeadlessGame& game, MergeBoard& board, const std::string& row)
{
    Play(game, 10);
    std::vector<size_t> counts(600);
    for (size_t& count : counts) {
        board.View().ResetHelpTime();
        count = Allocations();
        game.GetProgram().Step();
        count = Allocations() - count;
        glFinish();
    }
    Row(row + ".allocating", double(counts.size() - std::ranges::count(counts, 0)), "of 600 frames");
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
    Play(game, 1);
    MeasureDrag(game, "frame.drag.little");
    MeasureIdle(game, *live.Board(), "idle.little");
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

    MeasureSwitch(game, board);
    Play(game, 1);
    MeasureDrag(game, "frame.drag");
    MeasureIdle(game, board, "idle.board");
    Row("memory.board", ResidentMegabytes(), "MB");
    DB::SetInt("MergeLevel", 5); // the bag is open
    MeasureWindow(game);

    StartEvents(game);
    MeasureDrag(game, "frame.drag.events");
    MeasureIdle(game, board, "idle.board.events");
    MeasureLittleBoard(game);
}

} // namespace fernhill::benchmark
