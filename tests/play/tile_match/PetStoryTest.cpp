/*
 * Plays the pets' stages through the windows as a player would, from the first pet to a grown one,
 * and compares coins, hearts, diamonds and progress. The fixture adds serving an order and looking
 * up a window's part to the tile helpers that it inherits. The tests read a balance, act, wait
 * until windows and flying rewards are done, and then compare, so a shorter wait can make the next
 * tap or reading come too early. ExpectViewsAgree follows where the tiles have changed or might
 * have.
 */
#include "game/board/orders/MergeTaskManager.h"
#include "game/board/rewards/HeartManager.h"
#include "game/board_ui/orders/UITaskItem.h"
#include "game/core/app/hubs/PlayerFacts.h"
#include "game/core/player/MergeLevelManager.h"
#include "game/tile_match/rules/GameUserItemManager.h"
#include "play/tile_match/TouchedTiles.h"
#include "support/Customer.h"
#include "support/Orders.h"
#include "ui/screen/ScreenAdaption.h"

namespace fernhill::tests {
namespace {

using RewardType = MergeReward::RewardType;

class PetStory : public TouchedTiles {
protected:
    PetStory() : TouchedTiles(Game::WithPictures) {}

    static int TileCoinsOf(const TaskItemPtr& order)
    {
        const auto coins = std::ranges::find(order->rewards, RewardType::TileCoin, &MergeReward::type);
        // An order without tile coins gives 0, so the method also serves as the condition in a
        // search for one that pays them.
        return coins == order->rewards.end() ? 0 : coins->count;
    }

    // Puts what the order wants on the board and taps its button.
    void Serve(const TaskItemPtr& order)
    {
        GiveWanted(*order);
        game.Run(1.5);
        // An offer that came up in the meantime would cover the order's button.
        CloseOffers();
        UIMergeTop& panel = *UIMergeTop::Existing();
        // The order may lie outside the visible part of the panel, where it couldn't be tapped.
        panel.MoveScroll(panel.GetTaskItem(order)->GetObject(), false);
        game.Run(0.1);
        TapServe(game, order);
        for (int news = 0; news < 2; ++news) { // the order may win a race's level, too
            game.Run(4);
            CloseOffers();
        }
    }

    // The window and the part both have to exist. A part that is active itself but lies under a
    // hidden parent counts as not shown.
    static bool Shows(std::string_view window, std::string_view part)
    {
        return NamesChildren::Find(part, UIWindowManager::Instance->TryGetWindow(window)->transform)->IsActiveInTree();
    }
};

TEST_F(PetStory, APuppyComesAtLevel14AndItsFirstStagePaysALevel)
{
    StartAt(13);
    EXPECT_FALSE(Pets().IsActive());
    // The experience listed for level 13 lifts the player to 14, where the first pet comes.
    User().AddMergeExp(MergeLevelManager::Instance->GetLevelExp(13), "Test", true);
    game.RunUntil([] { return Game::Pop() == "UILevelUp"; });
    CloseOffers();
    WaitUntilClickable(game, "UINewPet");
    game.Picture("Pet_New");
    Click("UINewPet/m_buttonClaim");
    CloseOffers();
    EXPECT_EQ(PlayerFacts::Instance->PetCount(), 1);

    // Orders pay tile coins now, also those on show.
    const std::vector<TaskItemPtr>& orders = MergeTaskManager::Instance->GetCurrentTasks();
    ASSERT_GT(TileCoinsOf(orders.front()), 0);
    game.Picture("Pet_Card");
    // The ASSERT above makes sure that there is one to find. The pointer is copied, as serving the
    // order may change the list.
    const TaskItemPtr paying = *std::ranges::find_if(orders, &TileCoinsOf);
    Serve(paying);
    const int coins = User().TileCoin();
    // The player had 200 before the order: one that pays 15 would make it 215.
    EXPECT_EQ(coins, 200 + TileCoinsOf(paying));

    const Sound& sound = game.GetProgram().GetSound();
    // Kept because the board has more than one tune, and this one has to play again after the
    // stage.
    const std::string boardMusic = sound.Music();
    OpenPetInfo();
    EXPECT_TRUE(Shows("UIPetInfo", "m_imageTileRedDot"));
    Click("UIPetInfo/m_buttonHelp");
    game.Picture("Pet_Help");
    Click("UIPetHelp/m_buttonClose");
    Click("UIPetInfo/m_buttonChallenge");
    game.Run(1);
    EXPECT_EQ(sound.Music(), "TileMusic");
    // The red dot that the pet window showed is gone once the stage has been entered.
    EXPECT_EQ(Pets().GetRedDotCount({"Pet"}), 0);
    Click("UIGameTop/m_buttonHelp");
    game.Picture("Tiles_Help");
    Click("UITileMatchHelp/m_buttonClose");

    // Sliding off a tile takes nothing.
    const Vec2 tile = OpenTiles().front().point, beside{tile.x, 5};
    // The phases are sent one by one, so that the finger can lift somewhere else than where it
    // came down.
    game->Touch(Finger::Phase::Began, tile);
    game->Touch(Finger::Phase::Moved, beside);
    game->Touch(Finger::Phase::Ended, beside);
    game.Run(0.3);
    EXPECT_EQ(User().TileCoin(), coins);
    ExpectViewsAgree();
    game.Picture("Tiles_Stage1");

    // Counted before the win: a tile costs one coin, so the price of the whole stage equals the
    // tiles it began with.
    const int tiles = Logic().Part().GetBlockCount();
    Win();
    EXPECT_EQ(Logic().GetCostCoins(), tiles);
    EXPECT_TRUE(Shows("UIStageFinish", "m_textLevelUp"));
    game.Picture("Tiles_Finish");
    Click("UIStageFinish/m_buttonBack");
    AwaitBoard();
    EXPECT_EQ(sound.Music(), boardMusic) << "the board's other tune began";

    OpenPetInfo();
    // Both balances are read before the claim, as it pays into both.
    const int hearts = HeartManager::Instance->HeartCount(), before = User().TileCoin();
    // The button belongs to a cell of the list, so it is found through the first visible cell and
    // tapped where it stands on the screen.
    Tap(Canvas::OnScreen(
            *Windows().CurrentPop()->transform->GetInChildren<RecyclingList>()->VisibleCell(0)->Find("m_buttonClaim"))
            .Center());
    game.Run(1.5);
    // The reward is paid while its window is still open; the coins that fly afterwards are only
    // for show.
    EXPECT_EQ(HeartManager::Instance->HeartCount(), hearts + 10);
    EXPECT_EQ(User().TileCoin(), before + 20);
    Click("UINewItem/Board");
    EXPECT_TRUE(Shows("UIResPanel", "ButtonTileCoin")) << "the counter shows while its coins fly";
    game.Picture("Pet_CoinsFly");
    game.Run(3);
    EXPECT_TRUE(Shows("UIResPanel", "ButtonStar"));

    game.Restart();
    game.RunToMap();
    // The claim, the stage and the red dot have to come out of the saved data as they were.
    EXPECT_TRUE(Pets().ClaimedLevelReward(1));
    EXPECT_EQ(Pets().GetPetStageId(), 2);
    EXPECT_EQ(Pets().GetRedDotCount({"Pet"}), 0);
}

TEST_F(PetStory, ALaterStageIsWonWithEveryHelpAcrossARestart)
{
    StartAt(14, PetAtStage(27));
    User().AddDiamond(2000, "Test");
    User().AddTileCoin(2000, "Test");
    GameUserItemManager::Instance->AddItem(GameItem::ItemInGame_Resort, 2, 0, "Test");
    EnterStage();
    PlayUntil([] { return Logic().RunningData().CurrentPart() == 1; });
    game.Run(0.5);

    // Undo is greyed until a tile is taken, and is bought; the reshuffle comes from the stock.
    int diamonds = User().Diamond();
    const int tiles = Logic().Part().GetBlockCount();
    // Nothing has been taken yet, so this click must not cost anything. The sum checked below
    // leaves room for only one undo.
    Click("UIGameTop/Booster0");
    TapTile(true);
    Click("UIGameTop/Booster0");
    EXPECT_EQ(Logic().Part().GetBlockCount(), tiles);
    Click("UIGameTop/Booster2");
    ExpectViewsAgree();
    Click("UIGameTop/Booster1");
    game.Run(0.5);
    // The undo put its tile back, so the three missing ones are those that Booster1 took off the
    // heap.
    EXPECT_EQ(Logic().Part().GetBlockCount(), tiles - 3);
    // One undo and one Booster1 were bought. The reshuffle costs no diamonds, as it lowers the
    // stock from 2 to 1.
    EXPECT_EQ(User().Diamond(), diamonds - 5 - 15);
    EXPECT_EQ(GameUserItemManager::Instance->GetItemCount(GameItem::ItemInGame_Resort), 1);

    FillTrayTo(6);
    game.Run(2);
    game.Picture("Tiles_Stage");
    game.Click("UIGameTop/ButtonAdsGrid");
    WatchAdvert(game);
    game.Run(1);
    // The advert has made room in the tray, which now holds 8 tiles.
    EXPECT_EQ(Logic().MaxCollectCount(), 8);
    ExpectViewsAgree();

    // Closing the question returns to the offer.
    FillTrayTo(8);
    WaitUntilClickable(game, "UIAddStep");
    game.Picture("Tiles_Full");
    Click("UIAddStep/GiveUpBtn");
    Click("UIGiveUp/ContinueBtn");
    // Read again, as the boosters have changed it since the first reading and the continue has a
    // price of its own.
    diamonds = User().Diamond();
    game.Click("UIAddStep/ContinueBtn");
    EXPECT_EQ(Logic().Tray().Size(), 8) << "the continue waits until the window has hidden";
    game.Run(1);
    // The continue takes three tiles out of the full tray, 8 down to 5, for 10 diamonds.
    EXPECT_EQ(Logic().Tray().Size(), 5);
    EXPECT_EQ(User().Diamond(), diamonds - 10);
    ExpectViewsAgree();
    game.Picture("Tiles_Continued");

    // The whole record is compared as text after the restart, so a difference in any part of it is
    // found without listing its fields.
    const std::string paused = ToRecordJson(Logic().CreateStageArchive());
    Click("UIGameTop/m_buttonClose");
    AwaitBoard();
    game.Restart();
    OpenBoard();
    EnterStage();
    EXPECT_EQ(ToRecordJson(Logic().CreateStageArchive()), paused);
    ExpectViewsAgree();

    Win();
    Click("UIStageFinish/m_buttonContinue");
    game.Run(1);
    // Continuing leads straight into the next stage, 27 to 28, without a return to the board.
    EXPECT_EQ(Logic().CurStageId(), 28);
    ExpectViewsAgree();
}

TEST_F(PetStory, TheTallestHeapCoversNeitherTitleNorPassStacksInAnyWindow)
{
    StartAt(14, PetAtStage(1));
    EnterStage();
    Logic().ChangeStage(120, 1);
    for (const Vec2 size : {Vec2(1280, 720), Vec2(540, 960), Vec2(456, 1015)}) {
        game.GetProgram().GetWindow().Resize(int(size.x), int(size.y));
        game.Run(0.7);
        const Box title = Canvas::OnScreen(*Top().transform->Find("Ribbon"));
        // In a wide window the title stands beside the heap and limits it on the left. Otherwise
        // it stands above, and the piles limit the heap from below.
        const bool isBeside = ScreenAdaption::Instance->IsWide();
        const float piles = GlobalVars::cameraUI->WorldToScreen(Top().Piles().GetPosition({0, 0})).y;
        for (const RunningStage::Tile& tile : Logic().Part().Tiles()) {
            const Box box = Canvas::OnScreen(*View().GetBlockView(tile.pos)->GetObject());
            ASSERT_TRUE(box.x >= (isBeside ? title.Right() : 0) && box.Right() <= size.x) << size.x;
            // Beside the title the heap may use the full height; under it, only what lies between
            // the piles and the title's lower edge. The ASSERT stops at the first tile outside
            // instead of reporting each one.
            ASSERT_TRUE(box.y >= (isBeside ? 0 : piles) && box.Top() <= (isBeside ? size.y : title.y)) << size.x;
        }
        game.Picture("Tiles_Window" + ToText(int(size.x)));
    }
    // A tile has to answer to a tap where it stands now, after all the resizing.
    TapTile(true);
    game.Run(0.5);
    ExpectViewsAgree();
}

TEST_F(PetStory, WithoutCoinsNothingIsTakenAndGivingUpReturnsHalf)
{
    StartAt(14, PetAtStage(2));
    // Leaves 7 coins whatever the start gave: of 200 it would use 193.
    User().UseTileCoin(User().TileCoin() - 7, "Test");
    EnterStage();
    PlayUntil([] { return Game::Pop() == "UINoTileCoin"; });
    game.Run(1);
    // Seven tiles were paid for, and the attempt at an eighth opened the window without taking it.
    EXPECT_EQ(Logic().GetCostCoins(), 7);
    ExpectViewsAgree();
    game.Picture("Tiles_NoCoins");
    Click("UINoTileCoin/m_buttonPlay");

    game.PressKey(Key::Back);
    game.Run(0.5);
    EXPECT_EQ(Game::Pop(), "UIGiveUp");
    game.PressKey(Key::Back);
    game.Run(0.5);
    EXPECT_EQ(Game::Pop(), "") << "the key that closes the question must not open it again";

    Click("UIGameTop/SettingBtn");
    game.PressKey(Key::Back);
    game.Run(0.5);
    EXPECT_EQ(Game::Pop(), "") << "the key closes the menu only";
    Click("UIGameTop/SettingBtn");
    game.Picture("Tiles_Settings");
    Click("UIGameTop/GiveUpBtn");
    game.Picture("Tiles_GiveUp");
    Click("UIGiveUp/GiveUpBtn");
    EXPECT_TRUE(Shows("UIResPanel", "ButtonTileCoin"));
    AwaitBoard();
    // All 7 coins were spent, so the balance is what giving up returns: half of 7, rounded down to
    // 3.
    EXPECT_EQ(User().TileCoin(), 3);
    EXPECT_EQ(Pets().GetPetStageId(), 2);
}

TEST_F(PetStory, AGrownPetBringsTheNextAndPaysAllItsLevels)
{
    // Level 9 with nearly all earlier rewards claimed: a single won stage has to make this pet
    // grown.
    PetArchive almostGrown = PetAtStage(3);
    almostGrown.items.front().level = 9;
    almostGrown.items.front().exp = 30;
    almostGrown.items.front().claimedLevels = {1, 2, 3, 4, 5, 6, 7, 8};
    StartAt(15, almostGrown);
    OpenPetInfo();
    game.Picture("Pet_Info");
    RecyclingList& levels = *Windows().CurrentPop()->transform->GetInChildren<RecyclingList>();
    // Index 9 is the tenth level. A recycling list keeps cells only for what is in view, so it has
    // to scroll before the cell can be asked for.
    levels.ScrollToIndex(9);
    game.Run(0.1);
    const Ref<Node> lastLevel = levels.VisibleCell(9);
    Tap(Canvas::OnScreen(*lastLevel->Find("Rewards/RewardItem_4/ButtonTip")).Center());
    game.Run(0.1);
    game.Picture("Pet_RewardTip");
    const Box tip = Canvas::OnScreen(*World::Current().Find("UI/PopUp/UICardPackageTip/m_panelTip"));
    EXPECT_LT(tip.Right(), World::Current().ScreenSize().x);
    Click("UIPetInfo/m_buttonClose");
    EnterStage();
    Win();
    // A grown pet has no further stage to continue with.
    EXPECT_FALSE(Shows("UIStageFinish", "m_buttonContinue"));
    game.Picture("Tiles_Grown");
    Click("UIStageFinish/m_buttonBack");
    AwaitBoard();
    WaitUntilClickable(game, "UINewPet");
    // The announcement is closed and not claimed, yet the new pet is the selected one afterwards.
    Click("UINewPet/m_buttonClose");
    CloseOffers();
    EXPECT_EQ(Pets().GetPetSelected(), 2);

    // A locked pet can't be marked; the back key selects the marked one.
    OpenPetInfo();
    Click("UIPetInfo/m_buttonHead");
    const RecyclingList& list = *Windows().CurrentPop()->transform->GetInChildren<RecyclingList>();
    // Row 0 is the grown pet and gets the mark; row 2 is still locked, so its tap changes nothing.
    // Marking alone doesn't select, which is why pet 2 is still selected after both taps.
    for (const int row : {0, 2}) {
        Tap(Canvas::OnScreen(*list.VisibleCell(row)).Center());
        game.Run(0.4);
    }
    game.Picture("Pet_List");
    EXPECT_EQ(Pets().GetPetSelected(), 2);
    game.PressKey(Key::Back);
    game.Run(0.5);
    EXPECT_EQ(Pets().GetPetSelected(), 1);
    EXPECT_FALSE(Shows("UIPetInfo", "m_buttonChallenge"));

    // The call names no pet and counts for the selected one, so pet 1 had to be selected again
    // first.
    Pets().ClaimLevelReward(10);
    game.Run(1.5);
    game.Picture("Pet_LastReward");
    Click("UINewItem/Board");
    game.Run(3);
    // When the reward's flow is done, the pet window below it is on top again.
    EXPECT_EQ(Game::Pop(), "UIPetInfo");
    game.Picture("Pet_Grown");
}

} // namespace
} // namespace fernhill::tests
