#include "benchmark/Benchmark.h"
#include "benchmark/Frames.h"

#include "bundles/GameBundleManager.h"
#include "engine/draw/Gl.h"
#include "game/HeadlessGame.h"
#include "game/city/map/MapGlobal.h"
#include "game/city/map/MultiMapManager.h"
#include "game/city/missions/MissionManager.h"
#include "game/core/states/MapState.h"
#include "simulation/PackedSave.h"
#include "ui/windows/UIWindowTypes.h"

#include <ctime>
#include <malloc.h>
#include <sys/wait.h>
#include <unistd.h>

namespace fernhill::benchmark {

namespace {

constexpr int Day = 120;
constexpr double FrameOf60 = 1000 / 60.0;

// The next morning's town.
class OldSave {
public:
    OldSave()
    {
        std::filesystem::create_directories(m_folder);
        UnpackSave(Format("{0}/day_{1}.save.gz", FERNHILL_SAVES, Day), m_folder / "fernhill.save");
    }
    ~OldSave() { std::filesystem::remove_all(m_folder); }

    HeadlessGame::Options Options(bool drawing, Vec2 window = DefaultWindow) const
    {
        HeadlessGame::Options options{.size = window, .drawing = drawing, .save = m_folder};
        options.start = options.start.AddDays(Day);
        return options;
    }

private:
    std::filesystem::path m_folder =
        std::filesystem::temp_directory_path() / ("fernhill-old-" + std::to_string(getpid()));
};

// The player closes what greets him.
void EnterTown(HeadlessGame& game)
{
    game.RunToMap();
    game.RunUntil(&GameBundleManager::IsRequestClear);
    game.ClosePopUps();
}

// The median of 600 frames, in milliseconds.
double LogicOf(HeadlessGame& game, const std::function<void(int)>& touch)
{
    std::vector<double> times;
    for (int frame = 0; frame < 600; ++frame) {
        const double start = Now();
        touch(frame);
        game.GetProgram().Step();
        times.push_back((Now() - start) * 1000);
    }
    std::ranges::nth_element(times, times.begin() + 300);
    return times[300];
}

// Rules and interface: all but the drawing. The longest of what a player mostly does.
void MeasureLogic(const OldSave& save)
{
    constexpr double Goal = 2;
    const auto nothing = [](int) {};
    HeadlessGame game(save.Options(false));
    EnterTown(game);
    const double town = LogicOf(game, nothing);
    const double pan = LogicOf(game, [&](int frame) { PushMap(game, frame); });
    game.OpenBoard();
    game.ClosePopUps();
    const double board = LogicOf(game, nothing);
    CarryItem(game);
    const double drag = LogicOf(game, [&](int frame) { Circle(game, frame); });
    Row("frame.logic", std::max({town, pan, board, drag}), "ms", Goal);
    Row("frame.logic.idle", std::max(town, board), "ms");
    Row("frame.logic.pan", pan, "ms");
    Row("frame.logic.drag", drag, "ms");
}

// All windows that this player's game has loaded, each for the first time: the longest frame until it stands.
void MeasureWindows(HeadlessGame& game)
{
    constexpr double Goal = 50;
    std::vector<std::pair<double, std::string>> windows;
    for (const UIWindowTypes::Type& type : UIWindowTypes::All()) {
        const bool needsItem = type.name == "UICollectItemGenerate"; // is only opened with one
        if (needsItem || !GameBundleManager::GetPrefab(type.name) || UIWindowManager::Instance->TryGetWindow(type.name))
            continue;
        Ref<UIWindow> window;
        const auto open = [&](int frame) {
            if (frame == 0)
                UIWindowManager::Instance->Pop(window = type.create());
        };
        const auto stands = [&](int frames) {
            return frames == 120 || !window || window->State() == UIWindow::UIWindowState::Show;
        };
        windows.emplace_back(TimeFrames(game, open, stands).back(), type.name);
        game.ClosePopUps();
    }
    std::ranges::sort(windows, std::greater());
    Row("open.worst", windows.front().first, "ms", Goal);
    for (size_t i = 0; i < windows.size() && (i < 3 || windows[i].first > Goal); ++i)
        Row("open." + windows[i].second, windows[i].first, "ms");
}

// What the processors do for a town that nobody touches, at its 30 frames a second.
void MeasureIdle()
{
    constexpr int Seconds = 20, Rate = 30;
    const OldSave save;
    HeadlessGame game(save.Options(true, {1366, 768}));
    EnterTown(game);
    game.Run(3);
    const std::clock_t start = std::clock();
    for (int frame = 0; frame < Seconds * Rate; ++frame) {
        game.GetProgram().Step(1.0 / Rate);
        glFinish();
    }
    Row("idle.town.core", double(std::clock() - start) * 100 / CLOCKS_PER_SEC / Seconds, "% of a core", 15);
}

void MeasureLargeWindow()
{
    const OldSave save;
    HeadlessGame game(save.Options(true, {1920, 1080}));
    const Subscription wait = game.GetProgram().GetFrame().On(Stage::Draw, Callback<>([] { glFinish(); }));
    EnterTown(game);
    MeasurePan(game, "wide.frame.pan", FrameOf60);
    game.OpenBoard();
    game.ClosePopUps();
    MeasureDrag(game, "wide.frame.drag", FrameOf60);
    Row("wide.memory.peak", PeakMegabytes(), "MB", 400);

    const auto resize = [&, isLarge = true](int) mutable {
        isLarge = !isLarge;
        isLarge ? game.GetProgram().GetWindow().Resize(1920, 1080) : game.GetProgram().GetWindow().Resize(1500, 900);
    };
    Row("wide.resize", TimeFrames(game, resize, [](int frames) { return frames == 10; }).back(), "ms", 100);
}

// Seconds until the other map is there, with the curtain's time. No frame is shorter than a screen's.
double Travel(HeadlessGame& game, int map)
{
    bool isThere = false;
    const auto leave = [&](int frame) {
        if (frame == 0)
            MapState::Instance->ChangeMapToLoad(map, Callback<>([&] { isThere = true; }));
    };
    double milliseconds = 0;
    for (const double frame : TimeFrames(game, leave, [&](int) { return isThere; }))
        milliseconds += std::max(frame, FrameOf60);
    return milliseconds / 1000;
}

// One of the maps with everything mended, for who comes from another one, moves it about, plays and returns.
void MeasureMap(int map)
{
    constexpr int LastChapter = 25;
    const std::string row = Format("map.{0}.", map + 1);
    const OldSave save;
    HeadlessGame game(save.Options(true));
    const Subscription wait = game.GetProgram().GetFrame().On(Stage::Draw, Callback<>([] { glFinish(); }));
    EnterTown(game);
    MissionManager::Instance->SetDataTest(LastChapter, 1);
    if (map == MultiMapManager::Instance->GetCurrentMapIndex())
        Travel(game, map + 1);
    Row(row + "change", Travel(game, map), "s", 3);
    game.Run(1);
    MeasurePan(game, row + "frame.pan", FrameOf60);
    game.OpenBoard();
    game.ClosePopUps();
    game.CloseBoard();
    game.ClosePopUps();
    Row(row + "memory.peak", PeakMegabytes(), "MB", 300);
}

// So that its memory is measured from the start.
void InOwnProcess(const std::function<void()>& measure)
{
    std::fflush(stdout);
    const pid_t child = ::fork();
    if (child == 0) {
        measure();
        std::fflush(stdout);
        std::_Exit(0);
    }
    int status = 0;
    if (child < 0 || ::waitpid(child, &status, 0) < 0 || status != 0)
        throw GameError("A measuring process has failed");
}

} // namespace

void Maps()
{
    const Silence silence;
    for (int map = 0; map < int(MultiMapManager::m_mapScenes.size()); ++map)
        InOwnProcess([map] { MeasureMap(map); });
}

// The goals of the game as a whole, with all features that a player of four months has met. This group runs before
// those that leave memory behind.
void LongGame()
{
    const Silence silence;
    InOwnProcess(MeasureIdle);
    InOwnProcess(MeasureLargeWindow);
    const OldSave save;
    {
        const double start = Now();
        HeadlessGame game(save.Options(true));
        game.RunUntil([&] { return game.GetProgram().GetRenderer().LastFrame().sprites > 0; });
        Row("start.picture", (Now() - start) * 1000, "ms", 300);
    }
    {
        const std::clock_t start = std::clock();
        HeadlessGame game(save.Options(false));
        game.RunToMap();
        Row("start.town", double(std::clock() - start) * 1000 / CLOCKS_PER_SEC, "ms", 1000);
    }
    MeasureLogic(save);

    malloc_trim(0); // the games before leave no memory behind
    HeadlessGame game(save.Options(true));
    // As a window's swap does: frames that queue up in the driver would count as the game's memory.
    const Subscription wait = game.GetProgram().GetFrame().On(Stage::Draw, Callback<>([] { glFinish(); }));
    EnterTown(game);
    MeasurePan(game, "frame.pan", FrameOf60);
    game.Run(3);
    Row("idle.people.allocating", CountAllocating(game), "of 600 frames"); // those in which somebody sets off somewhere
    MapGlobal::DestoryAllFsm();
    MapGlobal::SetRoleIdle();
    GameApp::Instance->SaveGame(false); // else the one after the pan falls into these frames
    game.Run(3);
    Row("idle.allocations", CountAllocating(game), "of 600 frames", 0);
    Row("switch.board", TimeSwitch(game), "ms", 100);
    game.ClosePopUps();
    MeasureDrag(game, "frame.drag", FrameOf60);
    game.CloseBoard();
    game.ClosePopUps();
    Row("memory.peak", PeakMegabytes(), "MB", 300);
    Row("content.size", ContentMegabytes(), "MB", 180);
    MeasureWindows(game); // last: nobody opens them all in one sitting
}

} // namespace fernhill::benchmark
