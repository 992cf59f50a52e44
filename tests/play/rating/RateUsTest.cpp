#include "framework/states/StateUI.h"
#include "game/shop/visits/UIRateUs.h"
#include "support/Game.h"

namespace fernhill::tests {

TEST(RateUsWindow, SavesARatingOnlyWhenItIsArmedAndConfirmed)
{
    struct Case {
        std::vector<std::string> taps;
        bool staysOpen;
        int star, index, rated;
    };
    const Case cases[] = {
        {{"RateBtn1"}, true, 0, 0, 0},
        {{"Star4", "RateBtn1"}, false, 5, 1, 0},
        {{"Star4", "Star0", "starbg2", "RateBtn1"}, false, 3, 1, 1},
        {{"CloseBtn1", "CloseBtn1"}, false, 0, 1, 1},
    };
    Game game(Game::WithPictures);
    game.RunToMap();
    for (const Case& c : cases) {
        const Ref<UIRateUs> window = Windows().Pop<UIRateUs>();
        game.Run(2.8);
        EXPECT_THROW(game->ScreenPointOf("UIRateUs/CloseBtn1"), GameError);
        game.Run(0.6);
        for (const std::string& tap : c.taps) {
            if (tap == "RateBtn1")
                game.Picture(Format("UIRateUs_{0}", c.star));
            game.Click("UIRateUs/" + tap);
            game.Run(0.4);
        }
        EXPECT_EQ(window->Activite(), c.staysOpen);
        EXPECT_EQ(std::tuple(DB::GetInt("RateStar"), DB::GetInt("RateIndex"), DB::GetInt("RatedUser")),
                  std::tuple(c.star, c.index, c.rated));
        if (c.staysOpen)
            Windows().ClosePop();
        game.Run(0.5);
    }
}

} // namespace fernhill::tests
