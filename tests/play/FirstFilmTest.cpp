/*
 * Starts the game twice on one save folder. The first start must show the intro, which is skipped
 * and followed by 0.3 seconds before the game closes; the second must come to the login without
 * it.
 */
#include "engine/canvas/Controls.h"
#include "game/HeadlessGame.h"
#include "support/TemporaryFolder.h"
#include "ui/windows/UIWindowManager.h"

#include <gtest/gtest.h>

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
        game.RunUntil([&] {
            film = game.GetProgram().GetWorld().FindFromRoots("Intro");
            // Whichever comes first ends the wait. The window manager doesn't exist in the
            // earliest frames.
            return film || (UIWindowManager::Instance && UIWindowManager::Instance->TryGetWindow("UILogin"));
        });
        ASSERT_EQ(bool(film), isFirstStart);
        if (film) {
            film->FindDeep("SkipBtn")->Get<Button>()->Click();
            game.Run(0.3);
        }
    }
}

} // namespace fernhill::tests
