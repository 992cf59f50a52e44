/*
 * Brings a headless game to the moment when a window can be seen and writes a picture of it. Run
 * prepares day, save and level, then picks a way by name: the loading screens stop early, while
 * other names go to the map first. There a window is popped, a story started or a bare layout
 * copied into the pop-up node. After that come the waiting time, the clicks and the picture. For
 * all windows, ForEach opens and closes each in the same game and ShowAll takes the pictures.
 */
#include "game/ShowWindow.h"

#include "bundles/GameBundleManager.h"
#include "framework/app/GameApp.h"
#include "framework/save/DB.h"
#include "game/AllBundles.h"
#include "game/HeadlessGame.h"
#include "game/core/app/MergeApp.h"
#include "game/core/player/GlobalVars.h"
#include "game/story/StoryManager.h"
#include "ui/windows/UIWindowTypes.h"

#include <iostream>
#include <unistd.h>

namespace fernhill {

namespace {

constexpr std::string_view StoryLayout = "Story_";

// The game saves while it runs, so it gets a copy of the town's save and the given folder stays
// untouched. Without a town the path stays empty, which makes HeadlessGame use a folder of its
// own.
struct TownCopy {
    explicit TownCopy(const std::string& town)
    {
        if (town.empty())
            return;
        folder = std::filesystem::temp_directory_path() / ("fernhill-town-" + std::to_string(getpid()));
        std::filesystem::create_directories(folder);
        std::filesystem::copy_file(std::filesystem::path(town) / "fernhill.save", folder / "fernhill.save");
    }
    ~TownCopy() { std::filesystem::remove_all(folder); }

    std::filesystem::path folder;
};

} // namespace

int ShowWindow::Run() const
{
    HeadlessGame::Options options{.size = size, .drawing = true, .intro = name == "Intro"};
    // Changes the day and keeps the hour: with a start at 10:00, any time on 5 March becomes 5
    // March, 10:00.
    if (day)
        options.start = day->Midnight() + (options.start - options.start.Midnight());
    // Must be declared before the game, so that the game is destroyed first and its folder is
    // removed afterwards.
    const TownCopy copy(town);
    options.save = copy.folder;
    HeadlessGame game(options);
    game.GetProgram().GetRenderer().SetFramesPerPicture(1000); // nobody sees those before the last one
    const auto runToMap = [&] {
        game.RunToMap();
        if (level > 1) { // after a new player's first story, which windows of later levels would cover
            // The level is written as part of the restart, and the new session has to be brought
            // to the map again.
            MergeApp::RealInstance().RestartSession([this] { DB::SetInt("MergeLevel", level); });
            game.RunToMap();
        }
        if (!town.empty())
            game.ClosePopUps();
    };
    if (name == "Intro") {
        game.RunUntil([&] { return bool(game.GetProgram().GetWorld().Find(name)); });
    } else if (name == "UIMainLoading") {
        game.RunUntil([] { return bool(GameApp::Instance->CurentState()); });
    } else if (name == "UILoading") {
        game.RunToLogin();
        game.Click("UILogin/BtnLogin");
    } else if (name == "UILogin") {
        game.RunToLogin();
    } else if (name == "all") {
        runToMap();
        return ShowAll(game);
    } else {
        runToMap();
        // Loading all bundles takes a while, so it is done only for a name that isn't found among
        // those already loaded.
        if (!GameBundleManager::GetPrefab(name))
            LoadAllBundles(game);
        // The order counts: a window also has a layout of its name, and the bare copy further down
        // would show it without its class behind it.
        if (const UIWindowTypes::Type* const type = UIWindowTypes::Find(name)) {
            UIWindowManager::Instance->Pop(type->create());
        } else if (name.starts_with(StoryLayout)) {
            StoryManager::Instance->StartStory(name.substr(StoryLayout.size()));
            StoryManager::Instance->NotifyFsmStoryStart();
        } else if (const Ref<Node> layout = GameBundleManager::GetPrefab(name)) {
            layout->Copy(GlobalVars::uiPopUpRenderNode);
        } else if (name != "MapState") {
            std::cerr << "There is no window or layout " << name << "\n";
            return 1;
        }
    }
    game.Run(seconds);
    for (const std::string& part : clicks) {
        game.Click(part);
        game.Run(seconds);
    }
    return game.GetProgram().GetRenderer().Capture()->WritePng(file) ? 0 : 1;
}

int ShowWindow::ShowAll(HeadlessGame& game) const
{
    std::filesystem::create_directories(file);
    ForEach(game, seconds, [&](const std::string& window) {
        game.GetProgram().GetRenderer().Capture()->WritePng(std::filesystem::path(file) / (window + ".png"));
    });
    return 0;
}

void ShowWindow::ForEach(HeadlessGame& game, double seconds, const std::function<void(const std::string&)>& look)
{
    LoadAllBundles(game);
    for (const UIWindowTypes::Type& type : UIWindowTypes::All()) {
        const Ref<UIWindow> window = type.create();
        // Windows of the HUD and those that are already active are passed over, so they get no
        // picture.
        if (window->IsHud() || window->Activite())
            continue;
        UIWindowManager::Instance->Pop(window);
        game.Run(seconds);
        look(type.name);
        // Closing one pop-up may bring up another, so up to five are closed, each with half a
        // second to go.
        for (int i = 0; i < 5 && UIWindowManager::Instance->CurrentPop(); ++i) {
            UIWindowManager::Instance->ClosePop();
            game.Run(0.5);
        }
        if (window && window->State() != UIWindowManager::UIWindowState::Destory)
            window->DestoryWindow(); // or what it shows would go on for the next ones
        game.Run(0.2);
    }
}

} // namespace fernhill
