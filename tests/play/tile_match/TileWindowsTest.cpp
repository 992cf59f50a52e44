/*
 * These tests play a stage by touch and check the windows that open over it: the continue offer,
 * the shop, adverts and the result. Each starts from a saved pet, enters the stage and brings up a
 * window, then checks that closing or replacing it leads back to the right place with tray and
 * tiles unharmed. Waiting between touches is part of the tests, since a window has to be clickable
 * before it is used.
 */
#include "game/core/app/hubs/HudHub.h"
#include "game/core/attention/MapPopManager.h"
#include "game/core/attention/ShopPopManager.h"
#include "game/tile_match/screen/ProgressBoards.h"
#include "play/shop/ShopGame.h"
#include "play/tile_match/TouchedTiles.h"
#include "support/Customer.h"

namespace fernhill::tests {
namespace {

class TileWindows : public TouchedTiles {
protected:
    // The diamonds go only after the second part is reached, because PlayUntil may have to pay for
    // continues on the way. The seventh tile then fills the tray and ends play, with nothing left
    // to pay for the offer.
    void FillTrayWithoutDiamonds()
    {
        StartAt(14, PetAtStage(30));
        EnterStage();
        PlayUntil([] { return Logic().RunningData().CurrentPart() == 1; });
        game.Run(0.5);
        User().UseDiamond(User().Diamond(), "Test");
        FillTrayTo(7);
    }
};

TEST_F(TileWindows, TheContinueOfferStaysUntilItIsPaidOrTheStageIsGivenUp)
{
    FillTrayWithoutDiamonds();
    game.PressKey(Key::Back);
    EXPECT_EQ(Game::Pop(), "") << "no giving up between the last tap and the offer";
    WaitUntilClickable(game, "UIAddStep");

    // Too few diamonds lead to the shop and back; a window that replaces the offer doesn't end it.
    Click("UIAddStep/ContinueBtn");
    WaitUntilClickable(game, "UIShop");
    game.PressKey(Key::Back);
    WaitUntilClickable(game, "UIAddStep");
    // Opened from outside the stage, this window takes the offer's place, and the offer must come
    // back once it is closed.
    HudHub::Instance->open["UINoTileCoin"]();
    WaitUntilClickable(game, "UINoTileCoin");
    game.PressKey(Key::Back);
    WaitUntilClickable(game, "UIAddStep");
    EXPECT_EQ(Logic().Tray().Size(), 7);

    Click("UIAddStep/GiveUpBtn");
    Click("UIGiveUp/GiveUpBtn");
    EXPECT_EQ(Game::Pop(), "");
    AwaitBoard();
    EXPECT_EQ(TileMatchManager::Instance->GetContinueCost(), 20);
}

// The advert's extra slot makes room for an eighth tile, so play goes on although nothing was
// paid. One more tap on a poor tile fills the tray again, and the new offer must show all eight.
TEST_F(TileWindows, AnAdvertThatEndsOverTheContinueOfferClosesIt)
{
    FillTrayWithoutDiamonds();
    WaitUntilClickable(game, "UIAddStep");
    Click("UIAddStep/GiveUpBtn");
    Logic().OpenAdsGrid(false);
    Click("UIGiveUp/ContinueBtn");
    game.Run(0.5);
    EXPECT_EQ(Game::Pop(), "");
    TapTile(false);
    WaitUntilClickable(game, "UIAddStep");
    EXPECT_EQ(Logic().Tray().Size(), 8);
    int faces = 0;
    // Only images that carry a tile's icon count, not frames or empty slots.
    for (const Ref<Image>& face : Windows().CurrentPop()->transform->FindDeep("Tray")->GetAllInChildren<Image>())
        faces += face->GetSprite() && face->GetSprite()->name.starts_with("item_icon");
    EXPECT_EQ(faces, 8);
}

TEST_F(TileWindows, DiamondsBoughtOverTheContinueOfferPayForIt)
{
    FillTrayWithoutDiamonds();
    SetPocketMoney();
    WaitUntilClickable(game, "UIAddStep");
    Click("UIAddStep/ContinueBtn");
    ShopPopManager::CheckPop(ShopPopManager::PopPriority::StarterGift, false);
    WaitUntilClickable(game, "UIStarterGift");
    Click("UIStarterGift/BuyBtn");
    TakePurchase(game);
    WaitUntilClickable(game, "UINewItem");
    // The number of touches this window needs is left open, up to ten.
    for (int taps = 0; taps < 10 && Game::Pop() == "UINewItem"; ++taps)
        Click("UINewItem/Board");
    game.Run(3);

    ASSERT_EQ(Game::Pop(), "UIAddStep");
    Click("UIAddStep/ContinueBtn");
    game.Run(0.5);
    EXPECT_EQ(Game::Pop(), "");
    // Paying takes three of the seven tiles out of the tray.
    EXPECT_EQ(Logic().Tray().Size(), 4);
    ExpectViewsAgree();
}

TEST_F(TileWindows, EveryWayToTheShopLeadsBackIntoTheStage)
{
    StartAt(14, PetAtStage(4));
    EnterStage();
    // Without diamonds the booster button leads to the shop instead of buying.
    User().UseDiamond(User().Diamond(), "Test");
    const int tiles = Logic().Part().GetBlockCount();
    for (const std::string button : {"Booster1", "ButtonMoney", "m_buttonGift"}) {
        // The money button is reached through the settings.
        if (button == "ButtonMoney")
            Click("UIGameTop/SettingBtn");
        Click("UIGameTop/" + button);
        game.Run(0.5);
        ASSERT_NE(Game::Pop(), "") << button;
        EXPECT_EQ(Game::Pop() == "UIShop", button != "m_buttonGift") << Game::Pop();
        EXPECT_EQ(GlobalVars::PurchaseSource, "PlayTile") << button;
        CloseOffers();
    }
    // Exactly one tile fewer shows that the stage takes touches again and that no earlier one fell
    // through a window onto it.
    TapTile(true);
    game.Run(0.5);
    EXPECT_EQ(Logic().Part().GetBlockCount(), tiles - 1);
    ExpectViewsAgree();
}

TEST_F(TileWindows, AnInterstitialMayFollowAWonStageAndTheNextOneStartsBehindIt)
{
    constexpr double AdvertFreeStart = 310; // seconds
    StartAt(14, PetAtStage(1));
    EnterStage();
    Win();
    // The time passes in one step, while the result window is up, so that an advert is allowed
    // when the next stage is asked for.
    game.GetProgram().Step(AdvertFreeStart);
    game.Click("UIStageFinish/m_buttonContinue");
    ASSERT_TRUE(IsWindowUp("UIMockADS"));
    game.Run(1);
    PressEscape(game);
    EXPECT_FALSE(IsWindowUp("UIMockADS"));
    EXPECT_EQ(Game::Pop(), "") << "the key closes the advert only";
    EXPECT_EQ(Logic().CurStageId(), 2);
    ExpectViewsAgree();
}

TEST_F(TileWindows, QueuedPopUpsWaitForTheBoardAndAReplacedResultComesBack)
{
    StartAt(14, PetAtStage(1));
    EnterStage();
    bool hasPopped = false;
    // The condition always holds, so only the running stage can keep this offer back.
    MapPopManager::Instance->Add("Offer").SetCondition([] { return true; }).SetPop([&] { hasPopped = true; });
    Win();
    EXPECT_FALSE(hasPopped);

    // Counted after the win, so the rewards are already in and closing the result twice must not
    // pay them again.
    const int coins = User().TileCoin();
    HudHub::Instance->open["UINoTileCoin"]();
    WaitUntilClickable(game, "UINoTileCoin");
    game.PressKey(Key::Back);
    game.Run(2.5);
    ASSERT_EQ(Game::Pop(), "UIStageFinish") << "nothing else leads out of a won stage";
    Click("UIStageFinish/m_buttonBack");
    AwaitBoard();
    EXPECT_EQ(User().TileCoin(), coins);
    EXPECT_TRUE(hasPopped);
}

TEST_F(TileWindows, ASpecialTileLosesItsMarksOneByOneAndReturnsPlainFromThePool)
{
    StartAt(14, PetAtStage(1));
    EnterStage();
    const TilePosition top = Logic().Part().Tiles().back().pos;
    // Looks the tile up afresh and counts only the marks still showing.
    const auto marks = [top] {
        return View().GetBlockView(top)->Find("CollectMask")->GetAllInChildren<Image>(Inactive::Skip).size();
    };
    TileBlockView& tile = *View().GetBlockView(top);
    View().AddSpecialCollectBlock(tile);
    for (size_t left = TileBlockView::LIFE_VALUE; left > 0; --left) {
        EXPECT_EQ(marks(), left);
        tile.PlaySpecialBlockMaskVanish();
        game.Run(0.1);
    }
    EXPECT_FALSE(tile.GetBlockIsSpecialCollect());

    // Changing the part lays the tiles out again. None may still show the mask, including one
    // whose view was special before.
    tile.SetBlockValue(2);
    View().OnChangePart();
    for (const RunningStage::Tile& each : Logic().Part().Tiles())
        EXPECT_FALSE(View().GetBlockView(each.pos)->Find("CollectMask")->IsActive());
}

TEST_F(TileWindows, TheAdvertBoardCountsOneDownAfterEitherMotion)
{
    StartAt(14, PetAtStage(1));
    EnterStage();
    AdsBorad& board = Top().Ads();
    const Label& count = *board.Find("Text_AdsCount")->Get<Label>();
    for (const bool flies : {true, false}) {
        // Both motions start from the full five, so the second can't profit from the first. The
        // label must already be right when the end is reported.
        board.RefreshAdsBorad(5);
        bool isOver = false;
        const auto end = [&isOver] { isOver = true; };
        flies ? board.AdsIconFly({}, end) : board.AdsIconBig(end);
        game.RunUntil([&isOver] { return isOver; });
        EXPECT_EQ(count.Text(), "4/5");
    }
}

} // namespace
} // namespace fernhill::tests
