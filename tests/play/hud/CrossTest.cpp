/*
 * Tests which click belongs to a pop-up window and which to what lies beneath it or comes after
 * it. A calm click beside a window closes it. One that comes too early, because the window has
 * just opened by itself or the player is clicking fast, must neither close it nor answer its
 * question. The tests therefore tap at fixed points and vary the time between the taps, so the
 * seconds passed to Run are part of what is checked and cannot be changed freely.
 */
#include "ui/windows/Cross.h"
#include "engine/base/time/FrameTime.h"
#include "game/ShowWindow.h"
#include "game/board/orders/MergeTaskManager.h"
#include "game/board/rewards/HeartManager.h"
#include "game/city/windows/UIMission.h"
#include "game/core/attention/MapPopManager.h"
#include "game/hud/messages/UIMessageBox.h"
#include "game/hud/settings/UISetting.h"
#include "play/board_ui/BoardGame.h"

namespace fernhill::tests {
namespace {

TEST(Cross, AClickBesideItsWindowPressesItToo)
{
    constexpr std::string_view Others[] = {"UIRewardCalender", "UIBingoCommit"}; // it does more than to close them
    HeadlessGame game({.size = {1366, 768}});
    game.RunToMap();
    int closed = 0;
    ShowWindow::ForEach(game, 1, [&](const std::string& name) {
        const Ref<UIWindow> window = Windows().CurrentPop();
        const bool isPopUp =
            window && window->Name() == name && window->GetPrefabRenderNodePath().starts_with("UI/PopUp");
        if (!isPopUp || !CrossOf(*window) || Contains(Others, name))
            return;
        // Close to the left edge of a screen 1366 wide, so beside the window. Another window may
        // follow the closed one, so the check asks only that this one is gone.
        game.TapAt({4, 400});
        game.Run(0.8);
        EXPECT_NE(Windows().CurrentPop(), window) << name;
        ++closed;
    });
    // Guards the filter above: if it skipped too many windows, the test would pass without having
    // tapped anything.
    EXPECT_GT(closed, 60);
}

// Whoever plays on while a window opens by itself has not seen it yet.
TEST(Surprise, PressesGoThroughAWindowThatHasJustComeByItself)
{
    constexpr Position Left{1, 4}, Right{3, 4};
    BoardGame game;
    game.GetProgram().GetWindow().Resize(1366, 768);
    const auto open = [&] {
        // The condition is always met, so the window comes as soon as the game lets it. A click
        // that closes it uses the entry up; being swept away before it was seen does not, as the
        // later steps show.
        MapPopManager::Instance->Add("News").SetCondition([] { return true; }).SetPop([] {
            Windows().Pop<UISetting>();
        });
        game.RunUntil([] { return bool(Windows().CurrentPop()); });
    };
    game.Run(5); // the board's own windows
    for (const double late : {0.1, 0.4, 0.7}) {
        BoardGame::ClearBoard();
        BoardGame::Put(Left, BoardGame::Wheat);
        BoardGame::Put(Right, BoardGame::Wheat);
        open();
        game.Run(late);
        game.Drag(Left, Right);
        // Wheat on wheat gives dough, so the drag has reached the board although the window lay
        // over it.
        EXPECT_EQ(BoardGame::Board().GetMergeItem(Right)->MergeId(), BoardGame::Dough) << late;
        EXPECT_TRUE(Windows().CurrentPop());
        game.Run(1);
        game->TapAt({4, 400});
        game.Run(1);
        EXPECT_FALSE(Windows().CurrentPop()) << "this click was for the window";
    }

    open();
    for (const double end = FrameTime() + 3; FrameTime() < end;)
        game->TapAt({4, 400}); // a finger in every frame, as on a slow computer
    // Presses pass through a new window, but a stream of them must not keep it new forever: within
    // three seconds one has to close it.
    EXPECT_FALSE(Windows().CurrentPop()) << "a long row of clicks never reaches the window";

    open();
    game.CloseBoard();
    EXPECT_FALSE(Windows().CurrentPop()) << "it lies over the town, which the player wants to see";
    // The same news comes back over the town without a second call of open.
    game.RunUntil([] { return bool(Windows().CurrentPop()); });
    game.Run(1);
    game->TapAt({4, 400});
    game.Run(1);
    EXPECT_FALSE(Windows().CurrentPop());

    open();
    // The press goes through the new window to the book's button. The news has to give way and
    // return once the book is closed.
    game.Click("UIHud/m_buttonBook");
    game.Run(1);
    EXPECT_EQ(Windows().CurrentPop()->Name(), "UIItemBook");
    game->TapAt({4, 400});
    game.Run(2);
    ASSERT_TRUE(Windows().CurrentPop()) << "the news is lost";
    EXPECT_EQ(Windows().CurrentPop()->Name(), "UISetting");
}

TEST(Surprise, AQuestionAboutAnOrderTakesNoPressAtFirstAndTheBoardTakesNoneUntilItsAnswer)
{
    constexpr Position Left{1, 6}, Web{3, 6}, Right{5, 6};
    constexpr int NewPlayer = 3;
    BoardGame game(Game::NoPictures, NewPlayer);
    game.Run(5); // the board's own windows
    const auto order = std::make_shared<MergeTask::TaskItem>();
    order->id = 7001;
    order->collects = {{BoardGame::Wheat, 1}};
    MergeTaskManager::Instance->AddCurrentTask(order);
    // A locked wheat. Dragging the loose one onto it would use up what the order wants, and so the
    // question appears.
    BoardGame::Put(Web, BoardGame::Wheat, [](MergeBoard::Item& item) { item.lockLevel = 1; });
    const auto merges = [&] {
        // Puts fresh dough on both places, so each call starts alike whether or not the last drag
        // merged. Without a merge the right place still holds plain dough.
        BoardGame::Put(Left, BoardGame::Dough);
        BoardGame::Put(Right, BoardGame::Dough);
        game.Drag(Left, Right);
        return BoardGame::Board().GetMergeItem(Right)->MergeId() == BoardGame::Dough + 1;
    };

    BoardGame::Put(Left, BoardGame::Wheat);
    game.Drag(Left, Web);
    game.Run(0.4);
    // Only 0.4 seconds after the question came, so this press must not answer it.
    game->TapAt(game->ScreenPointOf("UIMessageBox/ButtonRight"));
    for (int i = 0; i < 4; ++i) {
        EXPECT_FALSE(merges());
        game.Run(0.2);
    }
    ASSERT_TRUE(UIWindowManager::Instance->IsActive<UIMessageBox>());

    game.Run(1);
    game.Click("UIMessageBox/ButtonLeft");
    // The answer alone frees the board: the box is still on its way out when the next drag has to
    // merge.
    ASSERT_EQ(Windows().Get<UIMessageBox>()->State(), UIWindow::UIWindowState::Hiding);
    EXPECT_TRUE(merges());
}

// Many people double-click, and whoever taps a producer taps on when its energy is used up.
TEST(Cross, QuickClicksLeaveTheWindowOpenThatTheyHaveOpened)
{
    constexpr Position Basket{0, 4};
    BoardGame game;
    game.GetProgram().GetWindow().Resize(1366, 768);
    BoardGame::Put(Basket, BoardGame::BakersBasket);
    game.Run(1);
    const auto click = [&](Vec2 place, double pace, int clicks, const std::string& opens) {
        SCOPED_TRACE(Format("{0} at {1}", opens, pace));
        for (bool isOpen = false; clicks > 0; --clicks) {
            game->TapAt(place);
            game.Run(pace);
            // The window may need more than one tap to appear, but once it was there after a tap,
            // no later tap of the row may close it.
            ASSERT_TRUE(Windows().CurrentPop() || !isOpen);
            isOpen = bool(Windows().CurrentPop());
        }
        ASSERT_TRUE(Windows().CurrentPop());
        EXPECT_EQ(Windows().CurrentPop()->Name(), opens);
        game.Run(0.7);
        game->TapAt(place);
        game.Run(0.7);
        EXPECT_FALSE(Windows().CurrentPop()) << "this click was for the window";
    };
    for (const double pace : {0.1, 0.2, 0.3}) {
        HeartManager::Instance->SetHeartCount(0);
        click(game->ScreenPointOf(Basket), pace, 4, "UIGetMoreHeart");
    }
    game.CloseBoard();
    game.Run(1);
    for (const double pace : {0.2, 0.3, 0.4})
        click(game->ScreenPointOf("UIHud/m_buttonSetting"), pace, 2, "UISetting");

    const auto hurry = [&](std::string_view button) {
        // The point is taken once, so later taps hit whatever has moved there. Four is an even
        // number: if each tap counted, the board would open and close twice and end as it began.
        const Vec2 place = game->ScreenPointOf(button);
        for (int clicks = 0; clicks < 4; ++clicks) {
            game->TapAt(place);
            game.Run(0.3);
        }
        game.Run(1);
    };
    hurry("UIHud/m_buttonMerge");
    EXPECT_TRUE(BoardGame::Board().IsPlaying()) << "the town's button stands at the same place";
    hurry("UIMergeBottom/m_buttonBack");
    EXPECT_FALSE(BoardGame::Board().IsPlaying());

    // A click without hurry is meant.
    const Vec2 board = game->ScreenPointOf("UIHud/m_buttonMerge");
    Windows().Pop<UIMission>();
    game.Run(1);
    for (int clicks = 0; clicks < 2; ++clicks) { // the first one closes the window
        game->TapAt(board);
        // At 0.6 seconds the second click counts, whereas the 0.3 of hurry does not.
        game.Run(0.6);
    }
    EXPECT_TRUE(BoardGame::Board().IsPlaying());
    game.CloseBoard();
    game.Run(1);

    // A window moves the counters to where a button of the board has been.
    Windows().Pop<UIMission>();
    game.Run(1);
    // Read while the mission window is open, because the counter stands there only then.
    const Vec2 star = game->ScreenPointOf("UIResPanel/ButtonStar");
    Windows().ClosePop();
    game.Run(1);
    game->TapAt(star);
    Windows().Pop<UIMission>();
    game.Run(0.4);
    // The same point as 0.4 seconds before, yet this is no double click: the counter has moved
    // under the finger in between, so the press must reach it.
    game->TapAt(star);
    game.Run(0.7);
    EXPECT_EQ(Windows().CurrentPop()->Name(), "UIMissionDetail");
}

} // namespace
} // namespace fernhill::tests
