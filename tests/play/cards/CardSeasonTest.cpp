/*
 * Follows the card season through its whole life: the level that opens it, packages and pages, the
 * grand prize, a second round and the change to the next season. CardGame adds the taps that lead
 * through the package windows, and Finishing makes packages fill as many groups as a test needs.
 * Most of the later tests begin with DetectActive(), which starts the season without waiting for
 * its announcement, and then win packages as rewards or through TestCardPackage(). Restarts and
 * kills in between check what has been saved, and days added to a restart move the calendar from
 * one season to another.
 */
#include "engine/canvas/Scrolling.h"
#include "game/core/attention/MapPopManager.h"
#include "game/core/debug/DebugSwitch.h"
#include "game/core/text/Config.h"
#include "game/core/text/Localization.h"
#include "game/events/cards/CardCheck.h"
#include "game/events/cards/rules/CardSeasonManager.h"
#include "game/events/cards/windows/UICardSeason.h"
#include "game/hud/messages/UIMessageBox.h"
#include "game/hud/settings/UISetting.h"
#include "game/shop/pass/BattlePassManager.h"
#include "play/extras/ExtrasGame.h"
#include "support/Pupil.h"

namespace fernhill::tests {
namespace {

// A player who collects cards. On that Monday the third season has run for a week.
class CardGame : public ExtrasGame {
public:
    using ExtrasGame::ExtrasGame;

    static CardSeasonManager& Cards() { return *CardSeasonManager::Instance; }

    // Taps through packages, complete groups and rewards until another window or none is left.
    void CollectCards(const std::string& picture = "")
    {
        const auto isFlow = [] {
            return Pop() == "UICardPackage" || Pop() == "UICardGroupFinish" || Pop() == "UINewItem";
        };
        // Holds the window and the tap modulo 3, so a window gets at most three pictures however
        // long the flow is: tap 4 on UICardPackage has the same key as tap 1 and takes none if
        // that one was taken.
        std::set<std::string> seen;
        for (int taps = 0; isFlow(); ++taps) {
            // A flow that doesn't end is stopped here. The assertion leaves only this helper, so
            // the test goes on with whatever window is open.
            ASSERT_LT(taps, 200) << Pop();
            picture.empty() ? Skip(3.6) : Run(3.6);
            if (!picture.empty() && seen.insert(Pop() + ToText(taps % 3)).second)
                Picture(Format("{0}_{1}_{2}", picture, Pop(), taps));
            // Asked again, as the window may have closed by itself in those 3.6 seconds, and the
            // tap would then look for a button that isn't there.
            if (isFlow())
                Touch(Pop() == "UINewItem" ? "Board" : "m_buttonMask");
            Run(0.7);
        }
    }

    void AwaitPop(const std::string& window)
    {
        CloseOthers(window);
        if (Pop() != window) // rewards may have landed between two of them
            CloseOthers(window);
        ASSERT_EQ(Pop(), window);
        Run(0.5);
    }

    // Packages that complete so many groups.
    struct Finishing {
        // Both settings are shared by the whole program, so they are tied to a scope and put back
        // even when an assertion leaves the test early. The destructor sets 0 and false, not the
        // former values, so two of these must not overlap.
        explicit Finishing(int groups)
        {
            GameApp::SetDevelopMode(true);
            DebugSwitch::Instance->CardPackageFinishGroup = groups;
        }
        ~Finishing()
        {
            DebugSwitch::Instance->CardPackageFinishGroup = 0;
            GameApp::SetDevelopMode(false);
        }
    };

    // The id says which kind of package and the count how many. The second at the end gives the
    // window time to open, so CollectCards() can follow directly.
    void WinPackages(int id, int count)
    {
        MergeReward reward(RewardType::CardPackage, count);
        reward.cardPackageId = id;
        GameRewardManager::Instance->Append(reward, "Test").Show(UIWindowManager::WindowMode::Pop);
        Run(1);
    }
};

TEST(CardSeason, FromTheFirstPackageToTheNextSeason)
{
    CardGame game(11, Game::WithPictures);
    CardSeasonManager& cards = game.Cards();
    // The lesson has to be due again, as the test waits for it on the board further down.
    FtueManager::Instance->Restart(CardSeasonManager::FTUE_ID);
    EXPECT_FALSE(cards.IsActive());
    EXPECT_FALSE(game.HasHudButton("m_buttonCard"));

    // --- The level that opens the album, its announcement and the first package
    game.User().AddMergeExp(1000, "Test", true);
    // The album opens at level 12. Should 1000 points no longer lead there from level 11, the test
    // stops here and not at a window that doesn't come.
    ASSERT_GE(game.User().MergeLevel(), 12);
    game.AwaitPop("UICardSeasonUnlock");
    game.Picture("Cards_Unlock");
    game.Press("m_buttonOK");
    game.AwaitPop("UICardSeasonStart");
    game.Picture("Cards_Start");
    EXPECT_EQ(game.TextOf("m_textTitle"), Localization::Get("CardSeason_3"));
    game.Press("m_buttonOpen");
    ASSERT_EQ(game.Pop(), "UICardSeason");
    game.Press("m_buttonClose");
    EXPECT_TRUE(game.HasHudButton("m_buttonCard"));

    game.CloseOthers();
    game.OpenBoard();
    game.CloseOthers();
    game.RunUntil([] { return Pupil::Lesson() == CardSeasonManager::FTUE_ID; });
    game.Run(2);
    game.Picture("Cards_Lesson");
    Pupil(game).FollowHand();
    game.Run(3);
    ASSERT_EQ(game.Pop(), "UICardPackage");
    game.CollectCards("Cards_First");
    // The first package brings four different cards, so progress and reminders both stand at 4.
    // The album has 8 pages of 9 cards, which makes 72.
    EXPECT_EQ(cards.GetSeasonProgressStr(), "4/72");
    EXPECT_EQ(cards.GetRemindCount(CardSeasonManager::Reminders), 4);
    game.CloseBoard();

    // --- The album: new cards are marked until they have been seen
    game.CloseOthers();
    game.PressHud("UIHud/m_buttonCard");
    game.Picture("Cards_Season");
    game.Press("GroupItem_1/m_button");
    ASSERT_EQ(game.Pop(), "UICardGroup");
    game.Picture("Cards_Album");
    game.Press("GroupCell_1/CardItem_1/m_button");
    game.Picture("Cards_Enlarged");
    game.Press("m_panelCard/m_button");
    // Left of page 1 is the last page, 8. Page 1 has been looked at by then, so its reminders are
    // gone.
    game.Press("m_buttonLeft");
    EXPECT_EQ(game.TextOf("m_textPage"), "8/8");
    EXPECT_EQ(cards.GetRemindCount(1), 0);
    game.Press("m_buttonHelp");
    game.Picture("Cards_Help");
    game.Press("Page_1/m_buttonClose");
    game.Press("m_buttonCloseGroup");
    game.Press("GroupItem_2/m_button");
    EXPECT_EQ(game.TextOf("m_textPage"), "2/8");
    game.Press("m_buttonCloseGroup");
    game.Press("m_buttonClose");
    ASSERT_EQ(game.Pop(), "");

    // --- Doubles buy a box, whose package is opened next
    cards.TestCardPackage(1, 160); // without a card of five stars, so no page is full
    game.CloseOthers();
    game.PressHud("UIHud/m_buttonCard");
    game.Press("m_buttonBox");
    game.Picture("Cards_Swap");
    game.Press("m_box_2/m_buttonIcon");
    game.Picture("Cards_SwapInside");
    // Noted just before buying, so that the price of 80 is measured whatever the doubles brought.
    const int stars = cards.GetStar();
    game.Press("m_box_2/m_buttonEnable");
    EXPECT_EQ(cards.GetStar(), stars - 80);
    game.Kill();
    game.RunToLogin(); // on the map, it would open by itself
    // Asks for the manager again instead of using cards, which was taken from the game before the
    // kill. The stars spent and the package bought must both be saved, or the player would lose
    // one of them.
    EXPECT_EQ(game.Cards().GetStar(), stars - 80);
    EXPECT_TRUE(game.Cards().HasCardPackage()) << "paid for, and not opened yet";
}

TEST(CardSeason, AFullAlbumPaysCanStartAgainAndEndsWithItsSeason)
{
    CardGame game(12, Game::WithPictures);
    game.Cards().DetectActive();
    game.CloseOthers();
    {
        // Two groups of 9 cards give 18 of 72. The block ends the setting before the next one
        // starts.
        const CardGame::Finishing two(2);
        game.WinPackages(3, 1);
        game.CollectCards("Cards_Group");
    }
    EXPECT_EQ(game.Cards().GetSeasonProgressStr(), "18/72");
    {
        const CardGame::Finishing all(8);
        game.WinPackages(3, 1);
        game.CollectCards();
    }
    EXPECT_TRUE(game.Cards().NeedRestartSeason());
    EXPECT_TRUE(BattlePassManager::Instance->IsPaidUser()) << "the ticket is part of the grand prize";
    game.AwaitPop("UICardSeason");
    game.Picture("Cards_Complete");
    const int stars = game.Cards().GetStar();
    // Its condition holds at once and it may open anywhere, so nothing but the open question can
    // keep it back. It has to appear as soon as the question is answered.
    MapPopManager::Instance->Add("UISetting")
        .SetPlace(MapPopManager::PopPlace::AnyWhere)
        .SetCondition([] { return true; })
        .SetPop([] { Windows().Pop<UISetting>(); });
    game.Press("m_buttonClose");
    game.Run(1);
    EXPECT_NE(game.Pop(), "UISetting") << "it would cover the question";
    game.Picture("Cards_Again");
    EXPECT_EQ(game.Pop(), "UICardSeason") << "it stays behind the question";
    // Closing the box means no: the full album stays, and the question returns after a restart.
    // The centre button means yes, which empties the album but keeps the stars.
    game.PressHud("UIMessageBox/ButtonClose");
    game.AwaitPop("UISetting");
    game.CloseOthers();
    EXPECT_FALSE(Windows().IsActive<UICardSeason>()) << "it can be kept, and left";
    EXPECT_EQ(game.Cards().GetSeasonProgressStr(), "72/72");

    game.Restart();
    game.Enter();
    game.AwaitPop("UICardSeason"); // it asks again
    game.Press("m_buttonClose");
    game.PressHud("UIMessageBox/ButtonCenter");
    EXPECT_EQ(game.Cards().GetSeasonProgressStr(), "0/72");
    EXPECT_EQ(game.Cards().GetStar(), stars);

    // The season has run for a week, and 21 more days make up its four weeks, so the time left is
    // exactly zero.
    game.Restart(TimeSpan::Days(21));
    game.Enter();
    EXPECT_EQ(game.Cards().GetSeasonTimeLeft().text, "00:00:00");
    game.Picture("Cards_TimeUp");
    game.AwaitPop("UICardSeasonEnd");
    game.Cards().DetectActive(); // asks for it again, but that must not end the next season
    game.Picture("Cards_End");
    // Closing this window is what starts the next season. The first follows the third, and the
    // stars don't carry over.
    game.Press("m_buttonClose");
    EXPECT_EQ(game.Cards().GetSeasonName(), Localization::Get("CardSeason_1"));
    EXPECT_EQ(game.Cards().GetStar(), 0);
    game.Run(1);
    EXPECT_NE(game.Pop(), "UICardSeasonEnd");
    game.AwaitPop("UICardSeasonStart");
    game.Press("m_buttonClose");
    // The announcement has been seen, and that must outlast a restart; otherwise it would greet
    // the player each time.
    game.Restart();
    game.Enter();
    game.Run(3);
    EXPECT_NE(game.Pop(), "UICardSeasonStart");
    EXPECT_EQ(game.Cards().GetSeasonName(), Localization::Get("CardSeason_1"));
}

TEST(CardSeason, AnAlbumThatWasFilledBeforeItsEndPaysAfterIt)
{
    CardGame game(12);
    game.Cards().DetectActive();
    game.CloseOthers();
    {
        const CardGame::Finishing all(8);
        // Puts the cards into the album without opening a window. The restart then lands a week
        // after the season's end, and the pages and the grand prize must still be shown before the
        // season is closed.
        game.Cards().TestCardPackage(3, 1);
    }
    game.Restart(TimeSpan::Days(28)); // before its windows could open
    game.Enter();
    game.AwaitPop("UICardGroupFinish");
    game.CollectCards();
    EXPECT_TRUE(BattlePassManager::Instance->IsPaidUser()) << "the ticket is part of the grand prize";
    game.AwaitPop("UICardSeasonEnd");
}

// Opened over another window, the flow leads through packages, pages and the album's reward to its caller.
TEST(CardSeason, PackagesGoOnInEveryShowMode)
{
    using enum UIWindowManager::WindowMode;
    CardGame game(12);
    game.Cards().DetectActive();
    // Several of the three can be open on top of each other. Later names overwrite earlier ones,
    // so the reward window wins over a finished group, and that over the package below it.
    const auto findFlow = [] {
        Ref<UIWindow> shown;
        for (const char* name : {"UICardPackage", "UICardGroupFinish", "UINewItem"}) {
            if (const Ref<UIWindow> window = UIWindowManager::Instance->TryGetWindow(name);
                window && window->Activite())
                shown = window;
        }
        return shown;
    };
    for (const auto mode : {Normal, PopSub, Pop}) {
        SCOPED_TRACE(EnumName(mode));
        game.CloseOthers();
        const CardGame::Finishing all(8);
        // Stands for the caller's window, over which the flow opens.
        Windows().Pop<UIMessageBox>();
        game.Run(0.7);
        MergeReward reward(MergeReward::RewardType::CardPackage, 2);
        reward.cardPackageId = 3;
        reward.Accept("Test");
        GameRewardManager::Instance->Finished();
        int ends = 0;
        game.Cards().TryPopPackageWindow(mode, [&ends] { ++ends; }, true);
        for (int taps = 0; taps < 60 && findFlow(); ++taps) {
            game.Skip(3.6);
            // Looked up anew, since the flow may have moved on to another window while time was
            // skipped.
            if (const Ref<UIWindow> window = findFlow())
                window->TriggerBackKey();
            game.Run(0.7);
        }
        // The callback must come once for the whole flow, not once for each of the two packages or
        // each window.
        EXPECT_EQ(ends, 1);
        EXPECT_FALSE(findFlow());
        EXPECT_FALSE(game.Cards().HasCardPackage());
        EXPECT_TRUE(game.Cards().NeedRestartSeason());
        // Empties the album for the next mode. With all groups full already, its packages would
        // complete nothing and the test would miss the longer flow.
        game.Cards().RestartSeason();
    }
}

TEST(CardSeason, APackageThatComesWhileTheirWindowFadesOpensInIt)
{
    CardGame game(12, Game::NoPictures);
    game.Cards().DetectActive();
    game.CloseOthers();
    int ends = 0;
    const auto open = [&] {
        MergeReward reward(MergeReward::RewardType::CardPackage, 1);
        reward.cardPackageId = 1;
        reward.Accept("Test");
        GameRewardManager::Instance->Finished();
        game.Cards().TryPopPackageWindow(UIWindowManager::WindowMode::Pop, [&ends] { ++ends; }, true);
    };
    open();
    const Ref<UIWindow> window = UIWindowManager::Instance->TryGetWindow("UICardPackage");
    // Goes back in steps of 0.2 seconds so as to stop inside the fade; a longer step could jump
    // past it. The second package then comes while the window is closing, and both callbacks have
    // to run.
    for (int taps = 0; taps < 60 && window->State() != UIWindow::UIWindowState::Hiding; ++taps) {
        game.Run(0.2);
        window->TriggerBackKey();
    }
    open();
    game.CollectCards();
    EXPECT_EQ(ends, 2);
}

TEST(CardSeason, PackagesWonTooEarlyWaitForTheirLevel)
{
    CardGame game(11);
    MergeReward reward(MergeReward::RewardType::CardPackage, 2);
    reward.cardPackageId = 3;
    reward.Accept("Test");
    // Level 11 is one too low, so the packages are kept but not offered. They must survive the
    // kill and open by themselves once the level is reached.
    GameRewardManager::Instance->Finished();
    game.Run(0.1);
    game.Kill();
    game.Enter();
    EXPECT_FALSE(game.Cards().HasCardPackage());
    EXPECT_TRUE(game.Cards().GetCardPackage(3)) << "the shop's tip tells what is in it";
    game.User().AddMergeExp(1000, "Test", true);
    game.AwaitPop("UICardPackage");
    game.CollectCards();
    EXPECT_EQ(game.Cards().GetConfig()->CardCount(), 72);
    EXPECT_FALSE(game.Cards().HasCardPackage());
    // Only a lower bound, since doubles don't add to the progress.
    EXPECT_GE(game.Cards().GetSeasonProgress(), 4.f / 72);
}

TEST(CardSeason, TheScheduleDecidesWhichAlbumFollowsAMissedOne)
{
    CardGame game(12);
    game.Cards().DetectActive();
    EXPECT_EQ(game.Cards().GetSeasonName(), Localization::Get("CardSeason_3"));
    // The third season ends after 21 days and the first would fill the next 28, so on day 49 the
    // second is due. A simple step to the next in line would give the first.
    game.Restart(TimeSpan::Days(21 + 28));
    game.Enter();
    game.AwaitPop("UICardSeasonEnd");

    // These rewards take the place of the closing window before it has been answered, so it must
    // come back; the season changes only when it is closed.
    MergeReward(MergeReward::RewardType::Diamond, 5).Accept("Test");
    GameRewardManager::Instance->Show(UIWindowManager::WindowMode::Pop);
    game.CollectRewards();
    game.AwaitPop("UICardSeasonEnd"); // another window had replaced it
    game.Press("m_buttonClose");
    EXPECT_EQ(game.Cards().GetSeasonName(), Localization::Get("CardSeason_2"));
}

TEST(CardSeason, APackageThatCannotBeOpenedIsPassedOver)
{
    CardGame game(12);
    game.Cards().DetectActive();
    Log::SetSink(nullptr); // it says which one
    // The package is dropped and not left waiting, where it would block the one that follows.
    game.Cards().TestCardPackage(77, 1);
    EXPECT_FALSE(game.Cards().HasCardPackage());
    game.Cards().TestCardPackage(1, 1);
    EXPECT_GT(game.Cards().GetSeasonProgress(), 0);
}

TEST(CardSeason, TheFirstPackageKeepsItsCardsOverARestart)
{
    CardGame game(12);
    game.Cards().DetectActive();
    game.CloseOthers();
    const CardSeasonConfig::FtuePackage& first = game.Cards().GetConfig()->ftuePackage;
    // Written straight into the save, with the package's id as the item's content. Comparing whole
    // lists after the restart also notices an item that came back without its id.
    const std::vector<UserMergeData::RewardItem> waiting{{first.packageItemId, {first.ftuePackageId}}};
    MergeLogic::Instance->userMergeData.rewardItems = waiting;
    game.Restart();
    game.Enter();
    EXPECT_EQ(MergeLogic::Instance->GetRewardItems(), waiting);
}

TEST(CardSeason, TheContentCheckFindsEachFault)
{
    CardGame game(1);
    const auto season = ConfigLoader::Load<CardSeasonConfig>("CardSeasonConfig_1").value();
    // The unspoilt season must give no message, or the counts below would be off by as many.
    EXPECT_TRUE(CheckCardSeason(season).empty());
    using Spoil = void (*)(CardSeasonConfig&);
    // Each entry breaks one rule and is meant to bring exactly one message, so a fault that
    // touches two rules at once doesn't belong here. The lambdas capture nothing, which lets them
    // turn into plain function pointers.
    constexpr Spoil Faults[] = {
        [](CardSeasonConfig& s) { s.cardGroups[1].cards.emplace_back(10, 1); },
        [](CardSeasonConfig& s) { s.cardGroups[1].rewards.mergeRewards.resize(4); },
        [](CardSeasonConfig& s) {
            s.cardGroups[1].rewards.mergeRewards[0].type = MergeReward::RewardType::CardPackage;
        },
        [](CardSeasonConfig& s) { s.cardGroups[1].cards[0].star = 6; },
        [](CardSeasonConfig& s) { s.cardPackages[1].cardCount = 10; },
        [](CardSeasonConfig& s) { s.cardBoxes.pop_back(); },
        [](CardSeasonConfig& s) { s.rewards.mergeRewards.clear(); },
        [](CardSeasonConfig& s) { s.ftuePackage.ftuePackageId = 3; },
        [](CardSeasonConfig& s) { s.ftuePackage.cards = {999}; },
    };
    // Taken by reference, because the message works out the index from the address: a copy would
    // lie outside the array. Index 3, for example, is the card with six stars. The season is
    // copied for each fault, so none of them adds to the next.
    for (const Spoil& spoil : Faults) {
        CardSeasonConfig spoilt = season;
        spoil(spoilt);
        EXPECT_EQ(CheckCardSeason(spoilt).size(), 1) << &spoil - Faults;
    }
}

} // namespace
} // namespace fernhill::tests
