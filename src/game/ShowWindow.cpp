#include "game/ShowWindow.h"

#include "framework/GameApp.h"
#include "game/HeadlessGame.h"
#include "ui/UIWindowTypes.h"

#include <iostream>

namespace fernhill {

int ShowWindow::Run() const
{
    HeadlessGame game({.size = size, .drawing = true, .intro = name == "Intro"});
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
        const UIWindowTypes::Type* const type = UIWindowTypes::Find(name);
        if (!type && name != "MapState") {
            std::cerr << "There is no window " << name << "\n";
            return 1;
        }
        if (type)
            UIWindowManager::Instance->Pop(type->create());
    }
    game.Run(seconds);
    for (const std::string& part : clicks) {
        game.Click(part);
        game.Run(seconds);
    }
    return game.GetProgram().GetRenderer().Capture()->WritePng(file) ? 0 : 1;
}

} // namespace fernhill
