/*
 * Opens the windows of a little game over its board one after another, takes a picture of each and
 * checks that something really popped up. Look handles one window from opening to closing, so the
 * next starts over a clear board. WinAll has to come before the Finish and Settlement windows,
 * which show what was won.
 */
#include "game/board/items/MergeDataManager.h"
#include "game/little_games/game/LittleGameScreens.h"
#include "game/little_games/kinds/LittleGameCtrl_Ball.h"
#include "game/little_games/kinds/LittleGameCtrl_CollectItem.h"
#include "play/little_games/LittleGamePlay.h"

namespace fernhill::tests {
namespace {

using Window = LittleGameScreens::Window;

// Every window of one kind of game, opened and closed over its board.
class GameWindows : public LittleGamePlay, public testing::WithParamInterface<int> {
protected:
    GameWindows() : LittleGamePlay(GetParam()) {}

    void Look(Window window, const std::string& name)
    {
        LittleGameScreens::Current().Pop(window);
        game.Run(1);
        game.Picture("Little_" + Live().Name + "_" + name);
        // The picture is taken first, so there is one to look at even when no window opened.
        // ClosePop is reached only if there is something to close.
        ASSERT_FALSE(Game::Pop().empty()) << name;
        Windows().ClosePop();
        game.Run(0.5);
    }

    // So that the last windows have something to show.
    void WinAll()
    {
        if (auto* const fishing = dynamic_cast<LittleGameCtrl_CollectItem*>(&Live())) {
            // Each pass catches every target once, and passes repeat until the game calls the
            // collection complete, so targets that need several catches are covered.
            while (!fishing->IsCollectAll())
                for (const auto& target : fishing->GetCollectConfigs())
                    fishing->CollectItem(target.itemId);
        }
        if (auto* const ball = dynamic_cast<LittleGameCtrl_Ball*>(&Live())) {
            const int prizes = ball->GetConfig().collectGroupId;
            // The highest level is included: a maximum of 3 means that levels 0 to 3 are added,
            // four prizes in all.
            for (int level = 0; level <= MergeDataManager::Instance->GetGroupMaxLevel(prizes); ++level)
                ball->OnAddItem({}, {prizes, level});
        }
        game.Run(1);
        game.CloseOthers();
    }
};

TEST_P(GameWindows, Open)
{
    EnterFromTown();
    const std::string menu = Menu();
    game.Click(menu + "/m_buttonReward");
    game.Run(0.3);
    game.Picture("Little_" + Live().Name + "_Tip");
    // Only the ball game's menu is asked for its prize list.
    if (menu == "UIBallMenu") {
        game.Click(menu + "/m_buttonLevel");
        game.Run(1);
        game.Picture("Little_" + Live().Name + "_Prizes");
        Windows().ClosePop();
        game.Run(0.5);
    }
    Look(Window::Start, "Start");
    Look(Window::Help, "Help");
    Look(Window::Gift, "Gift");
    Look(Window::Energy, "Energy");
    Look(Window::EnergyGift, "EnergyGift");
    WinAll();
    Look(Window::Finish, "Finish");
    Look(Window::Settlement, "Settlement");
}

// One week for each kind: the stories in KindStoriesTest.cpp play the chain, ball and catch games
// in these same weeks.
INSTANTIATE_TEST_SUITE_P(Weeks, GameWindows, testing::Values(0, 1, 3));

} // namespace
} // namespace fernhill::tests
