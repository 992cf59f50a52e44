#include "engine/canvas/Controls.h"
#include "game/HeadlessGame.h"
#include "support/TemporaryFolder.h"
#include "ui/windows/UIWindowManager.h"

#include <gtest/gtest.h>
#include <thread>

namespace fernhill::tests {

TEST(FirstFilm, IsOverForGoodWhenTheGameIsClosedWhileItLoads)
{
    const TemporaryFolder folder;
    for (const bool isFirstStart : {true, false}) {
        HeadlessGame::Options options;
        options.intro = true;
        options.save = folder.Path();
        HeadlessGame game(options);
        Ref<Node> film;
        const auto isLogin = [] {
            return UIWindowManager::Instance && UIWindowManager::Instance->TryGetWindow("UILogin");
        };
        for (int frame = 0; frame < 400 && !film && !isLogin(); ++frame) {
            game.GetProgram().Step(0.05);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            film = game.GetProgram().GetWorld().FindFromRoots("Intro");
        }
        ASSERT_EQ(bool(film), isFirstStart);
        if (film) {
            film->FindDeep("SkipBtn")->Get<Button>()->Click();
            game.Run(0.3);
        }
    }
}

} // namespace fernhill::tests
