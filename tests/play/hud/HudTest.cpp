/*
 * Plays through the town's buttons and the windows behind them: hiding and showing the buttons,
 * the map of places, energy for diamonds or adverts, the settings, the back key and the language.
 * Most tests tap as a player does and then read the managers or the labels. Where something has to
 * last, the game is restarted or killed and entered again, so that the values can only come from
 * what was stored.
 */
#include "framework/app/GameApp.h"
#include "framework/app/Notice.h"
#include "framework/data/LocalizationManager.h"
#include "game/core/app/MergeApp.h"
#include "game/core/app/hubs/BoardHub.h"
#include "game/core/app/hubs/HudHub.h"
#include "game/core/app/hubs/ServicesHub.h"
#include "game/core/device/DeviceServices.h"
#include "game/core/states/MapScene.h"
#include "game/hud/energy/UIGetMoreHeart.h"
#include "game/hud/messages/UIGameTips.h"
#include "game/hud/messages/UIMessageBox.h"
#include "game/hud/settings/UIChangeLanguage.h"
#include "game/hud/settings/UISetting.h"
#include "play/hud/HudGame.h"
#include "support/Customer.h"

namespace fernhill::tests {

class Hud : public HudGame {
protected:
    static HudManager& Buttons() { return *HudManager::Instance; }
    static HeartManager& Hearts() { return *HeartManager::Instance; }

    // A failed assertion leaves this method only, and the calling test goes on with its next line.
    void RunDryAndOpenTheWindow()
    {
        // Using up the exact count makes the button open the window for more energy.
        Hearts().UseHeart("Test", Hearts().HeartCount(), true);
        Tap("UIResPanel/ButtonHeart");
        ASSERT_TRUE(Windows().IsActive<UIGetMoreHeart>());
    }
};

TEST_F(Hud, TheLaterOfTwoRequestsWinsAndBothCallBack)
{
    // Compared after each round, so that an animation cut short can't leave the buttons a little
    // out of place.
    const Vec3 place = Buttons().GetMergeItemPos();
    // With 0.0 both requests come in the same moment, with 0.1 the second one meets a running
    // animation.
    for (const double between : {0.0, 0.1}) {
        int hidden = 0, shown = 0;
        Buttons().Hide([&] { ++hidden; });
        game.Run(between);
        Buttons().Show([&] { ++shown; });
        game.Run(0.1);
        // The request that lost has called back already, while the winner waits for the end of its
        // own animation.
        EXPECT_EQ(std::pair(hidden, shown), std::pair(1, 0));
        game.Run(0.5);
        EXPECT_EQ(std::pair(hidden, shown), std::pair(1, 1));
        EXPECT_TRUE(Buttons().IsShowOver());
        EXPECT_TRUE(Buttons().GetMergeButton()->IsActiveInTree());
        EXPECT_FLOAT_EQ(BranchAlpha(*Buttons().GetMergeButton()), 1);
        EXPECT_LT((Buttons().GetMergeItemPos() - place).Length(), 0.1f);
    }

    int called = 0;
    // The other way round. This first call has no callback, so the two that are counted belong to
    // the show that is cut short and to the last hide.
    Buttons().Hide();
    game.Run(0.5);
    Buttons().Show([&] { ++called; });
    game.Run(0.1);
    Buttons().Hide([&] { ++called; });
    game.Run(0.5);
    EXPECT_EQ(called, 2);
    EXPECT_FALSE(Buttons().GetMergeButton()->IsActiveInTree());
    EXPECT_FALSE(Buttons().IsPlaying());
}

TEST_F(Hud, ARegisteredButtonIsShownAndTheLeftMenuScrollsFromFive)
{
    int taps = 0, shown = 0;
    for (const char* name : {"m_buttonPuzzle", "ButtonLocalRankingA1", "ButtonLocalRankingA2", "ButtonLocalRankingB1",
                             "ButtonLocalRankingB3", "m_buttonBingo"}) {
        EXPECT_FALSE(Buttons().GetButton(name)->IsActive());
        // The board of buttons asks this function for a description. All six share one counter,
        // and their countdown text is the number of taps.
        HudHub::Instance->buttons[name] = [&taps] {
            return HudButton{
                .visible = true, .countdown = [&taps] { return ToText(taps); }, .tap = [&taps] { ++taps; }};
        };
        Buttons().RefreshButton(name);
        // The count goes up with each button, so scrolling has to be off for the first four and on
        // for the fifth and sixth.
        EXPECT_EQ(Buttons().GetButton(name)->GetInParents<ScrollView>()->IsEnabled(), ++shown >= 5);
    }
    game.Run(0.1);
    game.GetProgram().GetWindow().Resize(1366, 768);
    game.Run(0.5);
    EXPECT_FALSE(World::Current().Find("UIHud")->FindDeep("LeftMenuBase")->IsActive()) << "two columns need no ground";

    // Of the three taps only this one may count: the second follows without a pause and the third
    // meets the lock. Hence the 1 in the label below, read from another button as the counter is
    // shared.
    game.Click("UIHud/ButtonLocalRankingA1");
    Tap("UIHud/ButtonLocalRankingA1"); // too soon
    Buttons().SetFtueLock(true);
    Tap("UIHud/ButtonLocalRankingA1");
    EXPECT_EQ(Buttons().GetButton("m_buttonBingo")->FindDeep("Time")->Get<Label>()->Text(), "1");
}

TEST(WorldMap, LeadsToTheOpenPlacesOnly)
{
    // Stands in for the real maps and only remembers which one was asked for, so travelling loads
    // nothing.
    struct ThreeMaps final : MapScene {
        int OpenMapCount() const override { return 3; }
        int CurrentMapIndex() const override { return loaded; }
        void Load(int map) override { loaded = map; }
        int loaded = -1;
    };
    Game game;
    // Has to be in place before the game runs to the map. The hub owns it, and the reference is
    // good as long as the hub keeps it.
    const MapScene& map = *(MergeApp::RealInstance().Hubs().map = std::make_unique<ThreeMaps>());
    game.RunToMap();
    game.Click("UIHud/m_buttonMap");
    game.Run(0.5);
    const Node& window = *Windows().CurrentPop()->transform;
    // Three maps are open, with the ids 0, 1 and 3. A sign is numbered one above its id, so id 2
    // has the inactive WorldPos_3.
    for (const auto& [id, isOffered] : {std::pair{0, false}, {1, true}, {2, false}, {3, true}}) { // 0 is loaded
        EXPECT_EQ(bool(window.FindDeep("DestPos_" + ToText(id))), isOffered) << id;
        EXPECT_EQ(window.FindDeep("WorldPos_" + ToText(id + 1))->IsActive(), id != 2) << id;
    }

    game.Click("UIWorldMap/DestPos_1");
    game.Run(4);
    EXPECT_EQ(map.CurrentMapIndex(), 1);
    EXPECT_FALSE(World::Current().Find("UILoadingGame")) << "the curtain is gone";
}

TEST_F(Hud, EnergyIsFreeAtFirstThenCostsDiamondsAndSurvivesAKilledGame)
{
    // Takes the free portions until a price appears, however many there are.
    while (Hearts().GetBuyPrice() == 0) {
        RunDryAndOpenTheWindow();
        Tap("UIGetMoreHeart/FreeBtn");
        // The stock was empty before, so it now equals one portion.
        ASSERT_EQ(Hearts().HeartCount(), Hearts().GetBuyGetCount());
    }
    const int price = Hearts().GetBuyPrice(), amount = Hearts().GetBuyGetCount();
    // Without diamonds the purchase leads to the shop and the energy stays at 0.
    User().UseDiamond(User().Diamond(), "Test");
    RunDryAndOpenTheWindow();
    Tap("UIGetMoreHeart/BuyBtn");
    EXPECT_EQ(Hearts().HeartCount(), 0);
    Tap("UIShop/BtnClose");

    // One more than the price, so exactly 1 diamond has to be left after the purchase and after
    // the restart.
    User().AddDiamond(price + 1, "Test");
    Tap("UIGetMoreHeart/BuyBtn");
    ExpectAtRest();
    game.Kill();
    Enter();
    EXPECT_EQ(Shown("TextHeartCount"), amount);
    EXPECT_EQ(Shown("TextDiamondCount"), 1);
}

TEST_F(Hud, SingleAndDoubleAdvertsAlternate)
{
    RunDryAndOpenTheWindow();
    Tap("UIGetMoreHeart/ButtonClose");
    for (const auto& [button, amount] : {std::pair{"AdsBtn", 40}, {"AdsDoubleBtn", 60}, {"AdsBtn", 10}}) {
        game.Restart(TimeSpan::Seconds(120)); // the cooldown
        Enter();
        Tap("UIResPanel/ButtonHeart");
        // The total keeps growing over the rounds, by 40, 60 and 10, so each round compares it
        // with its own start.
        const int before = Hearts().TotalGetAdsEnergy();
        Tap(std::string("UIGetMoreHeart/") + button);
        WatchAdvert(game);
        EXPECT_EQ(Hearts().TotalGetAdsEnergy() - before, amount);
    }
    ExpectAtRest();
}

TEST_F(Hud, EverySwitchOfTheSettingsSurvivesARestart)
{
    // Reads the three values anew at each call, so the same check works before and after the
    // restart.
    const auto switches = [] {
        return std::vector{GameApp::OpenSFX(), GameApp::OpenMusic(), GameVibrationManager::OpenVibration()};
    };
    Tap("UIHud/m_buttonSetting");
    Tap("UISetting/SoundBtn");
    // One switch must not move the others: sound is off, music and vibration are still on.
    EXPECT_EQ(switches(), (std::vector{false, true, true}));
    Tap("UISetting/MusicBtn");
    Tap("UISetting/VibrationBtn");
    game.Restart();
    Enter();
    EXPECT_EQ(switches(), (std::vector{false, false, false}));
}

TEST_F(Hud, TheBackKeyCancelsAQuestionAndNothingBelowIt)
{
    Tap("UIHud/m_buttonSetting");
    bool isConfirmed = false;
    BoardHub::Instance->AskMessageBox("UI_TaskItemTip", {}, [&] { isConfirmed = true; });
    game.Run(0.5);
    PressEscape(game);
    // The question has to go without its callback being run, and the settings stay open until the
    // second press.
    EXPECT_FALSE(Windows().IsActive<UIMessageBox>() || isConfirmed);
    EXPECT_TRUE(Windows().CurrentPop());
    PressEscape(game);
    EXPECT_FALSE(Windows().CurrentPop());
}

TEST_F(Hud, TheBackKeyDoesNotPassThroughAMessageOfTheProgram)
{
    Tap("UIHud/m_buttonSetting");
    // This question lies in the world itself and not among the windows, so it must take the key
    // before they do.
    const Task<bool> question = Notice::Ask(World::Current(), {.title = "Close?", .accept = "No", .isOpaque = false});
    PressEscape(game);
    EXPECT_TRUE(Windows().CurrentPop());

    // Clicked through its node, as it belongs to no window.
    World::Current().Find("Notice/Canvas/Card/Accept")->Get<Button>()->Click();
    game.Run(0.2);
    PressEscape(game);
    EXPECT_FALSE(Windows().CurrentPop());
}

TEST_F(Hud, TheLanguageWindowSwitchesOnce)
{
    // Makes Spanish the current language, so that the first tap below chooses what is already set.
    LocalizationManager::SetCurLanguage(GameLanguage::Spanish);
    Tap("UIHud/m_buttonSetting");
    Tap("UISetting/LanguageBtn");
    Tap("UIChangeLanguage/ButtonSpanish");
    EXPECT_TRUE(Windows().IsActive<UIChangeLanguage>()) << "it is the current one";

    Tap("UIChangeLanguage/ButtonEnglish");
    // The default of -1 shows a key that was never written.
    EXPECT_EQ(DB::GetInt("UserLanguage", -1), int(GameLanguage::English));
    EXPECT_TRUE(Windows().IsActive<UIGameTips>());
    ExpectAtRest();
}

} // namespace fernhill::tests
