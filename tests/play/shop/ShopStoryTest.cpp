// One player meets every offer in one run of the game. Only experience, orders and prizes are given by the test.

#include "game/board/orders/MergeTaskManager.h"
#include "game/shop/gifts/EnergyGiftManager.h"
#include "game/shop/gifts/StartGiftManager.h"
#include "game/shop/market/DailyRewardManager.h"
#include "play/pass/PassGame.h"
#include "support/Pupil.h"

namespace fernhill::tests {

namespace {

constexpr int DailyGiftLesson = 20, PassLesson = 28;

// The helpers build on each other and run in the order of the test: each expects the board open or
// closed as the one before has left it.
class ShopStory : public testing::Test {
protected:
    static int Diamonds() { return ShopGame::User().Diamond(); }

    // Through the level-up window, and whatever else the level brings.
    void LevelUp()
    {
        LocalUser& user = game.User();
        // Gives just what is missing: if a level needs 50 and the player has 20, 30 are added.
        // That makes one level per call.
        user.AddMergeExp(MergeLevelManager::Instance->GetLevelExp(user.MergeLevel()) - user.MergeExp(), "Test", true);
        game.WaitFor("UILevelUp");
        game.Run(2.5);
        game.PressHud("UILevelUp/ClaimText");
        game.Run(2);
    }

    void FollowLesson(int id, const std::string& window)
    {
        // Comes first because Lesson() is 0 when none runs. Without this wait PlayUntil would be
        // done before the lesson had begun.
        game.RunUntil([id] { return Pupil::Lesson() == id; });
        Pupil(game).PlayUntil([] { return Pupil::Lesson() == 0; }, 20);
        game.WaitFor(window);
    }

    // Returns the diamonds that it brought.
    int Buy(std::string_view button)
    {
        // Taken before the tap, and compared once the reward window is through, so diamonds still
        // on their way are counted.
        const int before = Diamonds();
        SetPocketMoney();
        game.Touch(button);
        TakePurchase(game);
        game.CollectRewards();
        game.Run(1);
        return Diamonds() - before;
    }

    void CollectDailyGiftAndBuyForAnOrder()
    {
        FollowLesson(DailyGiftLesson, "UIShop");
        game.Press("RewardItem_2/m_buttonFree");
        game.CollectRewards();

        // A copy, so the id stays usable whatever the purchase does to the shop's own entry.
        const FlashSalesManager::FlashItem item = *FlashSalesManager::Instance->GetFlashItem(0);
        const TaskItemPtr order = MergeTaskManager::Instance->GetCurrentTasks().front();
        // Rewrites the first order to need one of the item about to be bought, so that serving it
        // shows that the purchase reached the board.
        order->collects = {{item.itemId, 1}};
        game.Press("Item1/BuyBtn");
        EXPECT_EQ(Buy("DiamondItem2/BuyBtn"), 130);
        game.Press("BtnClose");

        const int stars = game.User().Star();
        // Bought items wait beside the board, and each press brings out one. With no empty cell
        // the loop would never end, hence the assertion.
        while (BoardGame::Board().HasRewardItem(item.itemId)) {
            ASSERT_TRUE(BoardGame::Board().HasEmptyPos());
            game.PressHud("UIMergeTop/GiftItems");
            game.Run(1);
        }
        TapServe(game, order);
        game.Run(3);
        EXPECT_GT(game.User().Star(), stars);
    }

    // The weekly gift's button is missing until the starter gift is bought, so the two can't
    // change places. The board is opened again for the order that comes next.
    void BuyStarterAndWeeklyGift()
    {
        game.CloseBoard();
        game.Run(1);
        EXPECT_FALSE(game.HasHudButton("WeeklyGiftBtn"));
        game.PressHud("UIHud/StartGiftBtn");
        EXPECT_EQ(Buy("BuyBtn"), 200);
        game.PressHud("UIHud/WeeklyGiftBtn");
        EXPECT_EQ(Buy("BuyBtn"), 105);
        EXPECT_TRUE(game.HasHudButton("PiggyBankBtn"));
        game.OpenBoard();
    }

    void FillBuyAndBreakPig()
    {
        // One diamond short of full, so that the order served below fills the pig by itself and
        // brings up its window.
        game.Bank().OnDev(game.Bank().CurMaxDiamond() - 1);
        SetPocketMoney();
        game.ServeOrder();
        game.WaitFor("UIPiggyBankFull");
        game.Press("Mask");
        const int before = Diamonds();
        game.Touch("BuyButton");
        TakePurchase(game);
        // The upgrade window wants three taps and locks input in between; a tap during the lock
        // would be lost, so each one waits.
        for (int tap = 0; tap < 3; ++tap) {
            game.WaitFor("UIPiggyBankUpgrade");
            WaitUntilUnlocked(game);
            game.Press("Mask");
        }
        game.Press("CloseBtn");
        game.WaitForControl();
        // Checked after the last window has gone. Buy isn't used here, because these diamonds come
        // through the upgrade window.
        EXPECT_EQ(Diamonds(), before + 110);
    }

    void ClimbPassAndBuyTicket()
    {
        FollowLesson(PassLesson, "UIBattlePass");
        game.Press("ButtonClose");
        game.Collect(PassGame::FirstPrize);
        game.WaitFor("UIBattlePass");
        game.WaitForControl();
        game.Press("ButtonPurchase");
        // Buying returns to the pass window, which has to be closed before the map can be used
        // again.
        EXPECT_EQ(Buy("m_buttonBuyVip"), 100);
        game.WaitFor("UIBattlePass");
        game.Press("ButtonClose");
    }

    PassGame game{PassGame::BeforeOffers{3}};
};

// Starts at level 3 and levels up five times, which gives the 8 checked at the end. Before several
// of the steps it makes sure that the next offer is still shut.
TEST_F(ShopStory, EveryOfferOpensWithItsLevelAndAllStandsAfterARestart)
{
    // Both lessons are set going again before the board opens, since FollowLesson waits for them
    // later and would otherwise wait in vain.
    FtueManager::Instance->Restart(DailyGiftLesson);
    FtueManager::Instance->Restart(PassLesson);
    game.OpenBoard();
    EXPECT_FALSE(FlashSalesManager::Instance->IsActive() || DailyRewardManager::IsActive());
    LevelUp();
    // An ASSERT in a helper leaves just the helper. This wrapper ends the test as well, so later
    // steps don't run from a broken state.
    ASSERT_NO_FATAL_FAILURE(CollectDailyGiftAndBuyForAnOrder());
    LevelUp();
    EXPECT_FALSE(StartGiftManager::CanBuy() || PiggyBankManager::IsActive());
    LevelUp();
    ASSERT_NO_FATAL_FAILURE(BuyStarterAndWeeklyGift());
    ASSERT_NO_FATAL_FAILURE(FillBuyAndBreakPig());
    EXPECT_FALSE(BattlePassManager::IsActive());
    LevelUp();
    ASSERT_NO_FATAL_FAILURE(ClimbPassAndBuyTicket());
    EXPECT_FALSE(EnergyGiftManager::CanBuy());
    LevelUp();
    game.CloseBoard();
    game.Run(1);

    // Noted once, ahead of the loop, so both passes are held against the same values.
    const int diamonds = Diamonds(), stock = FlashSalesManager::Instance->GetFlashItem(0)->count;
    // The restart stands at the end of the body: the first pass checks the running game, the
    // second what was loaded from the save.
    for (const char* when : {"before the restart", "after it"}) {
        SCOPED_TRACE(when);
        EXPECT_EQ(game.User().MergeLevel(), 8);
        EXPECT_EQ(Diamonds(), diamonds);
        EXPECT_EQ(HeartManager::Instance->MaxCount(), 150);
        EXPECT_EQ(FlashSalesManager::Instance->GetFlashItem(0)->count, stock);
        EXPECT_EQ(DailyRewardManager::Instance->GetDailyRewardCount(), 1);
        EXPECT_EQ(game.Bank().CurrentLevel(), 1);
        EXPECT_EQ(game.Season().level, 3);
        for (const char* button : {"EnergyGiftBtn", "PiggyBankBtn", "BattlePassBtn"})
            EXPECT_TRUE(game.HasHudButton(button)) << button;
        EXPECT_FALSE(game.HasHudButton("StartGiftBtn") || game.HasHudButton("WeeklyGiftBtn"));
        game.Restart();
        game.Enter();
        game.Run(1.1);
    }
}

} // namespace

} // namespace fernhill::tests
