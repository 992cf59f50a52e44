#include "game/ShowWindow.h"

#include "bundles/GameBundleManager.h"
#include "framework/app/GameApp.h"
#include "framework/save/DB.h"
#include "game/AllBundles.h"
#include "game/HeadlessGame.h"
#include "game/core/app/MergeApp.h"
#include "game/core/player/GlobalVars.h"
#include "ui/windows/UIWindowTypes.h"

#include <iostream>

namespace fernhill {

int ShowWindow::Run() const
{
    HeadlessGame::Options options{.size = size, .drawing = true, .intro = name == "Intro"};
    if (day)
        options.start = day->Midnight() + (options.start - options.start.Midnight());
    HeadlessGame game(options);
    game.GetProgram().GetRenderer().SetFramesPerPicture(1000); // nobody sees those before the last one
    if (name == "Intro") {
        game.RunUntil([&] { return bool(game.GetProgram().GetWorld().Find(name)); });
    } else if (name == "UIMainLoading") {
        game.RunUntil([] { return bool(GameApp::Instance->CurentState()); });
    } else if (name == "UILoading") {
        game.RunToLogin();
        game.Click("UILogin/BtnLogin");
    } else if (name == "UILogin") {
        game.RunToLogin();
    } else {
        game.RunToMap();
        if (level > 1) { // after a new player's first story, which windows of later levels would cover
            MergeApp::RealInstance().RestartSession([this] { DB::SetInt("MergeLevel", level); });
            game.RunToMap();
        }
        if (!GameBundleManager::GetPrefab(name))
            LoadAllBundles(game);
        if (const UIWindowTypes::Type* const type = UIWindowTypes::Find(name)) {
            UIWindowManager::Instance->Pop(type->create());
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

} // namespace fernhill
