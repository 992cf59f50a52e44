#include "ui/windows/Cross.h"
#include "game/ShowWindow.h"
#include "game/board/rewards/HeartManager.h"
#include "game/core/attention/MapPopManager.h"
#include "play/board_ui/BoardGame.h"

namespace fernhill::tests {
namespace {

TEST(Cross, AClickBesideItsWindowPressesItTooUnlessTheWindowHasJustComeByItself)
{
    constexpr std::string_view Others[] = {"UIRewardCalender", "UIBingoCommit"}; // it does more than to close them
    HeadlessGame game({.size = {1366, 768}});
    game.RunToMap();
    int closed = 0;
    MapPopManager::Instance->Surprise();
    ShowWindow::ForEach(game, 1, [&](const std::string& name) {
        MapPopManager::Instance->Surprise(); // for the next one
        const Ref<UIWindow> window = Windows().CurrentPop();
        const bool isPopUp =
            window && window->Name() == name && window->GetPrefabRenderNodePath().starts_with("UI/PopUp");
        if (!isPopUp || !CrossOf(*window) || Contains(Others, name))
            return;
        game.Touch(Finger::Phase::Began, {4, 400});
        game.Run(0.8); // a drag on what the window covers
        game.Touch(Finger::Phase::Ended, {4, 400});
        EXPECT_EQ(Windows().CurrentPop(), window) << name << " was hardly seen";
        game.TapAt({4, 400});
        game.Run(0.8);
        EXPECT_NE(Windows().CurrentPop(), window) << name;
        ++closed;
    });
    EXPECT_GT(closed, 60);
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
}

} // namespace
} // namespace fernhill::tests
