/*
 * Moves the player's level and the clock in a running game and checks which windows come up and
 * what they pay. The tests cover the request for a rating, the change of day and the gift for
 * coming back. Each starts its own ShopGame and judges by the window on top, the saved values and
 * the diamonds. Some shift the clock while the game runs, others let the days pass during a
 * restart. A gift is measured from a date noted earlier, so a first check or start comes before
 * the absence.
 */
#include "game/events/cards/rules/CardSeasonManager.h"
#include "game/little_games/game/LittleGameManager.h"
#include "game/shop/pass/BattlePassManager.h"
#include "game/shop/purchase/ShopManager.h"
#include "game/shop/store/RewardGive.h"
#include "game/shop/visits/GpInAppRate.h"
#include "game/shop/visits/ReturnGiftManager.h"
#include "game/shop/visits/UIRateUs.h"
#include "play/shop/ShopGame.h"

namespace fernhill::tests {

namespace {

// Answers within the call itself, with whatever succeeds holds at that moment, so a test can turn
// a failing store into a working one.
struct FakeReview final : StoreReview {
    int launches = 0;
    bool succeeds = false;

    void LaunchReviewFlow(Callback<bool> onResult) override
    {
        ++launches;
        onResult(succeeds);
    }
};

} // namespace

TEST(Rating, AsksWithItsWindowAndLaterWithTheStoreUntilThatSucceeds)
{
    ShopGame game(1);
    RateUsManager& rating = *RateUsManager::Instance;
    // Returns the name of the window on top, or an empty string if there is none. The long run
    // gives a delayed request its time to appear.
    const auto reach = [&](int level) {
        DB::SetInt("MergeLevel", level);
        rating.DetectPopRateUs();
        game.Run(190); // it doesn't follow other windows at once
        return game.Pop();
    };
    // The constructor of ShopGame has marked the player as having rated, which is why nothing
    // comes until that is taken back below.
    EXPECT_EQ(reach(8), "") << "never again, the player has said";
    rating.SetRatedUser(0);
    EXPECT_EQ(reach(7), "");
    EXPECT_EQ(reach(8), "UIRateUs");
    Windows().ClosePop();
    EXPECT_EQ(reach(8), "UIRateUs") << "until it is answered";
    Windows().ClosePop();
    rating.SetRateIndex(1);

    reach(16); // a desktop has no review
    EXPECT_EQ(rating.RateIndex(), 1);
    // Created after the check without a review, so that one really had none. From here on launches
    // are counted.
    FakeReview review;
    reach(15);
    // Not done through reach, whose long run would go well past the launch. The window has to be
    // opened right after it.
    DB::SetInt("MergeLevel", 16);
    rating.DetectPopRateUs();
    game.RunUntil([&] { return review.launches == 1; });
    Windows().Pop<UIRateUs>();
    EXPECT_FALSE(MapPopManager::Instance->IsSurprising()) << "it hasn't come by itself";
    Windows().ClosePop();
    EXPECT_EQ(rating.RateIndex(), 1);
    review.succeeds = true;
    reach(17);
    EXPECT_EQ(reach(18), "");
    // Level 16 launched and failed, so the index stayed at 1. Level 17 launched and succeeded,
    // which made it 2, and 18 asked for nothing: two launches in all.
    EXPECT_EQ(std::pair(review.launches, rating.RateIndex()), std::pair(2, 2));
}

TEST(OpenOvernight, TheNewDayBeginsOnceNoWindowShowsTheOldOne)
{
    ShopGame game(5);
    // Notes today's date, without which the days slept below couldn't be told.
    ReturnGiftManager::CheckReturnGift();
    // Shifts the clock alone; the game itself runs for just a second, as after a computer wakes
    // up.
    const auto sleep = [&](int days) {
        Clocks& clocks = game.GetProgram().GetFrame().Time();
        clocks.SetVirtualUtc(clocks.DeviceUtc().AddDays(days));
        game.Run(1);
    };
    // Buying raises the price, so the new day shows itself by a lower one.
    for (int i = 0; i < 4; ++i)
        HeartManager::Instance->OnBuyHeart();
    const int logins = GameApp::TotalLoginCount, price = HeartManager::Instance->GetBuyPrice();

    game.Open("UIGetMoreHeart");
    sleep(1);
    // The date has changed, but the open window keeps its old price until it is closed.
    EXPECT_EQ(HeartManager::Instance->GetBuyPrice(), price);
    Windows().ClosePop();
    game.Run(2);
    EXPECT_LT(HeartManager::Instance->GetBuyPrice(), price);
    EXPECT_EQ(GameApp::TotalLoginCount, logins + 1);
    EXPECT_EQ(DB::GetInt("ReturnGiftIndex"), -1) << "played yesterday";

    game.CloseOthers();
    sleep(8);
    EXPECT_EQ(DB::GetInt("ReturnGiftIndex"), 1) << "the computer slept for a week";
}

TEST(ReturnGift, GrowsWithTheDaysAway)
{
    ShopGame game(5);
    constexpr struct {
        // Days are added to where the previous row left the clock; gift is the index expected
        // then, with -1 for none.
        int days, gift;
        bool isClaimed;
    } Visits[] = {{100, -1, false}, // the first check only notes the date
                  {2, -1, false},   {3, 0, true}, {8, 1, true}, {40, 2, false}, {3, 2, false}, // it still waits
                  {-1, -1, false}}; // until the clock is set back
    for (const auto& visit : Visits) {
        Clocks& clocks = game.GetProgram().GetFrame().Time();
        clocks.SetVirtualUtc(clocks.DeviceUtc().AddDays(visit.days));
        ReturnGiftManager::CheckReturnGift();
        EXPECT_EQ(DB::GetInt("ReturnGiftIndex"), visit.gift) << visit.days;
        // Claiming clears the way for the next row. The gift of the 40 days isn't claimed, so the
        // 3 days after it still show 2, where the same 3 days gave 0 before.
        if (visit.isClaimed)
            EXPECT_TRUE(ReturnGiftManager::ClaimGift());
    }
}

TEST(ReturnGift, WaitsOverAKillAndIsPaidOnceHoweverItsWindowIsClosed)
{
    ShopGame game(5, Game::WithPictures);
    // A plain restart first, so that the balance is read after anything a second start brings, and
    // the absence counts from here.
    game.Restart();
    game.Enter();
    const int diamonds = game.User().Diamond();
    game.Restart(TimeSpan::Days(31));
    game.RunToMap();
    WaitUntilClickable(game, "UIReturnGift");
    game.Picture("UIReturnGift");

    // Killed with the gift unclaimed: the next start must offer it again.
    game.Kill();
    game.RunToMap();
    game.RunUntil([&] { return game.Pop() == "UIReturnGift"; });
    game->TapAt({4, 400}); // meant for the town, which has just been covered
    game.Run(2);
    EXPECT_EQ(game.Pop(), "UIReturnGift");
    // The same spot as before, but now the window has been seen, so the tap closes it and the gift
    // is paid.
    game->TapAt({4, 400});
    game.Run(0.8);
    EXPECT_EQ(game.Pop(), "UINewItem");

    // Killed again while the rewards are still on show. The 60 diamonds must be there once, and
    // the gift must not return.
    game.Kill();
    game.Enter();
    game.Run(2);
    EXPECT_EQ(game.Pop(), "");
    EXPECT_EQ(game.User().Diamond(), diamonds + 60);
}

TEST(ReturnGift, IsFollowedByWhatHasEndedMeanwhileOneAfterTheOther)
{
    ShopGame game(20);
    // Comes back after some days, closes whatever appears and returns the names in order. Reward
    // windows are left out, and so is a name that equals the last one noted: a gift, its rewards
    // and the gift again give one entry.
    const auto visitAfter = [&](int days) {
        game.Restart(TimeSpan::Days(days));
        game.RunToMap();
        std::vector<std::string> windows;
        // Runs a second before each look, so the next window has time to follow; the first look
        // that finds none ends the visit.
        for (game.Run(1); !game.Pop().empty(); game.Run(1)) {
            if (game.Pop() != "UINewItem" && (windows.empty() || windows.back() != game.Pop()))
                windows.push_back(game.Pop());
            if (game.Pop() == "UIBingoStart") // has no answer to the back key
                game.Press("m_buttonClose");
            else
                Windows().CurrentPop()->TriggerBackKey();
        }
        return Join(windows, " ");
    };
    visitAfter(1); // what is new at this level presents itself
    // Gives the pass and the card season something to settle, or their closing windows would have
    // no reason to come.
    BattlePassManager::Instance->OnGetExp(60);
    CardSeasonManager::Instance->TestCardPackage(1, 1);

    const std::string windows = visitAfter(168);
    // The space after the name demands that something follows the gift. The order of the other
    // windows is left open.
    EXPECT_TRUE(windows.starts_with("UIReturnGift ")) << windows;
    for (const char* const other : {"UIBattlePassEnd", "Settlement", "UICardSeasonEnd"})
        EXPECT_NE(windows.find(other), std::string::npos) << windows;
    EXPECT_TRUE(CardSeasonManager::Instance->IsRunning());
    EXPECT_FALSE(BattlePassManager::Instance->HasSettlementRewards());
    EXPECT_FALSE(LittleGameManager::Instance->GameCtrl->IsOver());
}

// The order's rewards cover the open gift, which must be on top again once they are collected.
// Closing it then pays the gift itself, hence the second reward window.
TEST(ReturnGift, ComesBackAfterTheRewardsOfALateOrder)
{
    ShopGame game(5);
    DB::SetInt("ReturnGiftIndex", 0);
    game.Open("UIReturnGift");
    ShopManager::OnSupplement({.purchaseId = "diamonds",
                               .gives = GivesOf({{{MergeReward::RewardType::Diamond, 70}}}),
                               .purchaseSource = "HUD"});
    WaitUntilClickable(game, "UINewItem");
    game.CollectRewards();
    EXPECT_EQ(game.Pop(), "UIReturnGift");
    game.Press("ButtonClose");
    EXPECT_EQ(game.Pop(), "UINewItem");
    game.CollectRewards();
    EXPECT_EQ(game.Pop(), "");
}

} // namespace fernhill::tests
