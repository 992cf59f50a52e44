/*
 * Fills piggy banks with diamonds and follows them through sale, upgrade, expiry and abandonment.
 * Diamonds are added directly to the bank or by serving an order, and the clock is moved past the
 * deadline to see whether a pig is kept for a last chance or emptied. The tests check the windows,
 * the bank's level and contents, and that the player can act again afterwards.
 */
#include "play/pass/PassGame.h"

#include "game/core/tables/BoardTables.h"
#include "services/purchase/PocketMoney.h"

namespace fernhill::tests {

namespace {

// Until the window of the full pig is up.
void FillByOrder(PassGame& game)
{
    // Leaves room for one diamond, so that the served order fills the pig: an empty pig with a
    // limit of 110 gets 109 here.
    game.Bank().OnDev(game.Bank().CurMaxDiamond() - game.Bank().CurDiamond() - 1);
    // Lets the full window come up again, which matters to the test that fills a pig several
    // times.
    PiggyBankManager::ResetPopFull();
    SetPocketMoney();
    game.ServeOrder();
    game.WaitFor("UIPiggyBankFull");
}

// Waits a second for closing animations, then requires that input is unlocked. The text names the
// way out in a failure.
void ExpectControl(PassGame& game, const char* wayOut)
{
    game.Run(1);
    EXPECT_TRUE(GameApp::Instance->CanControl()) << wayOut;
}

TEST(PiggyStory, APigIsFilledBoughtAndBroken)
{
    PassGame game(Game::WithPictures);
    game.Run(1.1);
    game.PressHud("UIHud/PiggyBankBtn");
    game.Picture("Piggy_Empty");
    game.Press("InfoBtn");
    game.Picture("Piggy_Info");
    game.Press("Mask");
    game.Press("MergeBtn");
    game.RunUntil([] { return BoardGame::Board().IsPlaying(); });
    game.Run(1);

    FillByOrder(game);
    game.Picture("Piggy_Full");
    game.Press("Mask");
    game.Picture("Piggy_ForSale");
    EXPECT_EQ(game.TextOf("OffPercent"), "27%");
    const int diamonds = game.User().Diamond();
    game.Touch("BuyButton");
    TakePurchase(game);
    // One window goes through three states, and a press leads from each to the next. It takes no
    // press while locked, hence the wait before the picture.
    for (const char* step : {"Piggy_Bought", "Piggy_Broken", "Piggy_New"}) {
        game.WaitFor("UIPiggyBankUpgrade");
        WaitUntilUnlocked(game);
        game.Picture(step);
        game.Press("Mask");
    }
    EXPECT_EQ(game.TextOf("MaxDiamondCount"), "240");
    game.Press("CloseBtn");
    ExpectControl(game, "bought");

    game.Kill();
    game.Enter();
    // The first pig held 110. They are credited once and are still there after the kill.
    EXPECT_EQ(game.User().Diamond(), diamonds + 110);
    EXPECT_EQ(game.Bank().CurrentLevel(), 1);

    // More than half of the 240 that fit into this pig, which earns it a last chance when its time
    // is up.
    game.Bank().OnDev(166);
    PiggyBankSettingData::Instance->levelConfig[1].CdHour = 1; // the season would end before a month
    game.Run(1.1);
    SetPocketMoney();
    game.Pass(game.Hours(2));
    game.WaitFor("UIPiggyBank");
    game.Picture("Piggy_LastChance");
    game.Press("CloseBtn");
    game.Picture("Piggy_Abandon");
    game.Press("CancelBtn");
    EXPECT_EQ(game.Pop(), "") << "a no leaves both windows";
    game.Restart();
    game.Enter();
    // The pig's window is spared here, so if it opened by itself again it would be found on top.
    game.CloseOthers("UIPiggyBank");
    EXPECT_EQ(game.Pop(), "") << "it is shown once a day, and keeps its last chance";
    EXPECT_EQ(game.Bank().CurDiamond(), 166);
    game.PressHud("UIHud/PiggyBankBtn");
    // Leaving the window during the last chance asks whether to give the pig up. Agreeing empties
    // it and drops it from level 1 to level 0.
    PressEscape(game);
    game.Press("SellBtn");
    EXPECT_EQ(game.Pop(), "");
    EXPECT_EQ(game.Bank().CurrentLevel(), 0);
    EXPECT_EQ(game.Bank().CurDiamond(), 0);
}

TEST(Piggy, TheBoardAnswersAfterEveryWayOutOfTheFullWindow)
{
    PassGame game;
    game.OpenBoard();
    FillByOrder(game);
    // Closes the windows without their own buttons, so their usual way of giving back control is
    // not taken.
    Windows().ClearWindowStack();
    Windows().ClosePop();
    ExpectControl(game, "closed from outside");

    FillByOrder(game);
    game.Press("Mask");
    game.Press("CloseBtn");
    ExpectControl(game, "closed");

    FillByOrder(game);
    game.Press("Mask");
    // The pig expires while its sale window is open.
    game.Pass(TimeSpan::Days(31));
    game.Run(1);
    ExpectControl(game, "expired");
}

TEST(Piggy, ItIsForSaleFromHalfAndGetsALastChanceAboveHalf)
{
    PassGame game;
    PiggyBankManager& bank = game.Bank();
    // The limits are 110 and 240. 54 is just under half of the first; 120 is exactly half of the
    // second, enough for a sale but not for a last chance; 121 is enough for both. The empty pig
    // keeps its level.
    const struct {
        int level, diamonds;
        bool isForSale, hasLastChance;
        int nextLevel;
    } cases[] = {{0, 54, false, false, 0}, {1, 120, true, false, 0}, {1, 121, true, true, 1}, {2, 0, false, false, 2}};
    for (const auto& [level, diamonds, isForSale, hasLastChance, nextLevel] : cases) {
        SCOPED_TRACE(diamonds);
        // The reset clears what the previous case left before the level is raised step by step.
        for (bank.ResetData(); bank.CurrentLevel() < level;)
            bank.LevelUp();
        bank.OnDev(diamonds);
        EXPECT_EQ(bank.IsForSale(), isForSale);
        game.Pass(TimeSpan::Days(31));
        bank.CheckData();
        EXPECT_EQ(bank.WaittingResetData, hasLastChance);
        EXPECT_EQ(bank.CurrentLevel(), nextLevel);
        EXPECT_EQ(bank.CurDiamond(), hasLastChance ? diamonds : 0);
    }
}

TEST(Piggy, OddNumbersAreRoundedAsThePlayerExpects)
{
    PassGame game;
    PiggyBankSettingData& table = *PiggyBankSettingData::Instance;
    // Half of 101 is 50.5: the mark shows 50, yet 50 diamonds are not enough for a sale and 51
    // are.
    table.levelConfig[0].maxLimit = 101;
    // As a float this is slightly less than 0.53, so cutting off the decimals would show 52%.
    table.levelConfig[0].showDiscount = 0.53f;
    // 12 / 2.5 = 4.8 gives 4 diamonds, and a divisor of zero gives none.
    table.starToDiamondTime = {2.5f, 0};
    AutoTaskSettingData::Instance->defaultRatio = 1;
    EXPECT_EQ(PiggyBankManager::DiamondsFor(12, 0), 4);
    EXPECT_EQ(PiggyBankManager::DiamondsFor(12, 1), 0);

    for (const int added : {50, 1}) {
        game.Bank().OnDev(added);
        game.Open("UIPiggyBank");
        EXPECT_EQ(game.TextOf("CurDiamondCount0"), "50");
        EXPECT_EQ(game.TextOf("OffPercent"), "53%");
        EXPECT_FALSE(game.Part("Tag")->IsActive()) << "it is cheaper only when full";
        EXPECT_EQ(game.Part("BuyButton")->IsActive(), game.Bank().CurDiamond() == 51);
        game.Press("CloseBtn");
    }
}

TEST(Piggy, ItsScaleHoldsAPigFromBeforeALowerLimit)
{
    PassGame game;
    game.Bank().OnDev(110);
    // The limit falls below what is already saved, so the scale has to end at the 110 in the pig
    // and not at 80.
    PiggyBankSettingData::Instance->levelConfig[0].maxLimit = 80;
    game.Open("UIPiggyBank");
    EXPECT_EQ(game.TextOf("Flag/Bubble/CurDiamondCount"), "110");
    EXPECT_EQ(game.TextOf("MaxDiamondCount"), "110");
}

TEST(Piggy, APigThatExpiresDuringItsPurchaseGivesWhatWasOrdered)
{
    PassGame game;
    game.Bank().OnDev(55);
    game.Open("UIPiggyBank");
    game.Touch("BuyButton");
    game.Pass(TimeSpan::Days(31));
    game.Run(1.1);
    // The pig must be empty before the purchase arrives; otherwise the 55 below could come from
    // the bank and not from the order.
    ASSERT_EQ(game.Bank().CurDiamond(), 0);
    TakePurchase(game);
    game.WaitFor("UIPiggyBankUpgrade");
    EXPECT_EQ(game.TextOf("DiamondImg/Text"), "55");
}

} // namespace

} // namespace fernhill::tests
