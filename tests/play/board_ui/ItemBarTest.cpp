/*
 * Puts items into chosen states on the board, selects them and checks which layout, buttons and
 * texts the item bar offers, then follows those buttons into windows, sales, refills and adverts.
 * BoardGame supplies the running game, and the tests read the outcome from the bar, the board and
 * the player. Selection drives the bar, so an item has to be put into its cell before the cell is
 * tapped or selected. Tests that need a price first use up the free skips, since a free one would
 * be offered in its place.
 */
#include "play/board_ui/BoardGame.h"

#include "game/board/items/MergeDataManager.h"
#include "game/board_ui/bar/popups/Confirmations.h"
#include "game/board_ui/bar/popups/Notes.h"
#include "game/board_ui/bar/popups/UITutorial.h"
#include "game/core/player/LocalUser.h"
#include "game/core/text/Localization.h"
#include "support/Customer.h"

namespace fernhill::tests {

namespace {

using Item = MergeBoard::Item;
using Layout = ItemBar::NormalBoardType;
using Buttons = ItemBar::BtnType;

// A child counts as hidden when a parent above it is switched off, even if it is active itself.
// The name has to exist in the bar, as the found node is used directly.
bool Shows(std::string_view child)
{
    return BoardGame::Bar().transform->FindDeep(child)->IsActiveInTree();
}

// After the free ones, waking a producer has its price.
void UseUpFreeSkips(BoardGame& game)
{
    // The price of a wait of 100 seconds stays zero while free skips are left, so it serves as the
    // loop's condition. Each round exhausts a basket and wakes it for free, which uses up one
    // skip. A failed ASSERT leaves this helper but not the test that called it.
    while (game.Board().GetContainerTimePrice(BoardGame::In(100)) == 0) {
        game.Put({0, 8}, BoardGame::BakersBasket, BoardGame::Exhaust);
        game.Board().SetSelectPos({0, 8}, false);
        game.Press("ContainerFreeBtn");
        ASSERT_EQ(game.Bar().CurrentLayout(), Layout::ContainerNormal);
    }
}

} // namespace

TEST(ItemBar, EachItemGetsItsLayoutButtonsAndTip)
{
    BoardGame game(Game::WithPictures);
    UseUpFreeSkips(game);
    SwitchOffAdverts();
    // giftCd is the time at which the wait ends, so 3700 leaves a little over an hour to go.
    const auto unlocking = [](Item& item) { item.giftLock = false, item.giftCd = BoardGame::In(3700); };
    const auto paused = [](Item& item) { item.containerCd = BoardGame::In(200); };
    // An empty change leaves the item as it was put. A null tipButton means that no tip may lie
    // over the cell at all.
    const struct {
        const char* name;
        Position cell;
        int mergeId;
        std::function<void(Item&)> change;
        Layout layout;
        Buttons buttons;
        const char* tipButton;
    } cases[] = {
        {"item", {1, 3}, BoardGame::Baguette, {}, Layout::Normal, Buttons::Sell, nullptr},
        {"smallest", {2, 3}, BoardGame::Wheat, {}, Layout::Normal, Buttons::Remove, nullptr},
        {"producer", {3, 3}, 300, {}, Layout::ContainerNormal, Buttons::Empty, nullptr},
        {"nest", {5, 4}, 11103, {}, Layout::ContainerNormal, Buttons::Empty, nullptr},
        {"market bag", {2, 5}, 4700, {}, Layout::ContainerNormal, Buttons::Sell, nullptr},
        {"resting", {0, 4}, 600, BoardGame::Exhaust, Layout::ContainerCD, Buttons::SkipCd, "ContainerDiamondBtn"},
        {"paused", {6, 1}, 900, paused, Layout::AutoContainerCD, Buttons::SkipCd, "ContainerDiamondBtn"},
        {"gift", {3, 0}, BoardGame::Parcel, {}, Layout::Gift, Buttons::Unlock, "TreasureUnlockBtn"},
        {"unlocking", {4, 5}, 2302, unlocking, Layout::UnlockGift, Buttons::OpenNow, "TreasureDiamondBtn"},
        {"present", {5, 7}, 2200, unlocking, Layout::UnlockGift, Buttons::OpenNow, "TreasureFreeBtn"},
        {"special", {1, 7}, 5101, {}, Layout::SpecialItem, Buttons::Tutorial, nullptr},
        {"resource", {2, 8}, 2603, {}, Layout::CollectItem, Buttons::Tutorial, "ResourceAdsBtn"},
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(one.name);
        game.Put(one.cell, one.mergeId, one.change);
        game.Tap(one.cell);
        game.Run(0.4);
        game.Picture(std::string("bar_") + one.name);
        EXPECT_EQ(game.Bar().CurrentLayout(), one.layout);
        EXPECT_EQ(game.Bar().CurrentButtons(), one.buttons);
        EXPECT_TRUE(one.tipButton ? Shows(one.tipButton) : !Shows("BlockTipBoard"));
        // Clears the selection, so the next case starts without a tip or buttons left from this
        // one.
        game.Board().SetSelectPos(Position::UnAvailablePos, false);
    }
}

TEST(ItemBar, RemovesAPlainItemThatIsWorthNothing)
{
    constexpr int KitchenTimer = 5000, MarketBag = 4700;
    BoardGame game;
    LocalUser::Current()->SetUsedInfiniteHeart(true);
    for (const int item : {BoardGame::Wheat, BoardGame::Baguette, KitchenTimer, MarketBag}) {
        SCOPED_TRACE(item);
        game.Put({2, 3}, item);
        game.Board().SetSelectPos({2, 3}, false);
        game.Run(0.1);
        // Wheat is the one of the four with nothing to sell for, so exactly one of the two buttons
        // shows in each round.
        EXPECT_EQ(Shows("ButtonSell"), item != BoardGame::Wheat);
        EXPECT_EQ(Shows("ButtonRemove"), item == BoardGame::Wheat);
    }
}

TEST(ItemBar, PromisesNoMergeToOpenPresents)
{
    BoardGame game;
    const auto unlocked = [](Item& item) { item.giftLock = false; };
    game.Put({2, 3}, 2200, unlocked);
    game.Put({3, 3}, 2200, unlocked);
    // Both gifts are alike and already unlocked, the case in which the board refuses the merge;
    // the text in the bar has to agree with it.
    EXPECT_FALSE(game.Board().WouldMerge({2, 3}, {3, 3}));
    game.Board().SetSelectPos({2, 3}, false);
    game.Run(0.1);
    EXPECT_EQ(game.Bar().transform->FindDeep("TextItemInfo")->Get<Label>()->Text(),
              Localization::Get("UIMergeItemBar_ContainerMax"));
}

TEST(ItemBar, TellsToTapACrystalBallThatIsStillFull)
{
    constexpr int CrystalBall = 4400;
    BoardGame game;
    game.Put({2, 3}, CrystalBall);
    game.Board().SetSelectPos({2, 3}, false);
    // No time runs between the selection and this check, so the text must be in place as soon as
    // SetSelectPos returns.
    EXPECT_EQ(game.Bar().transform->FindDeep("TextItemInfo")->Get<Label>()->Text(),
              Localization::Get("UIMergeItemBar_ContainerMax"));
}

TEST(ItemBar, FollowsItsCellWhenTheItemChangesByItself)
{
    BoardGame game(Game::WithPictures);
    game.PutBubble({2, 4}, 107);
    game.Tap({2, 4});
    game.Run(0.4);
    game.Picture("bar_bubble");
    EXPECT_EQ(game.Bar().CurrentButtons(), Buttons::Cell);
    const Ref<TileLabel> onTile = FindComponent<TileLabel>(game.View().GetBlock({2, 4})->GetTransform(), "Countdown");
    const Ref<Label> inBar = FindComponent<Label>(game.Bar().transform, "TwoRowTextTime");
    // 150 steps of 0.02 make three seconds, enough for the countdown to change more than once.
    // Comparing at each step shows that both labels change together and neither lags behind.
    for (int frame = 0; frame < 150; ++frame) {
        game.Run(0.02);
        ASSERT_EQ(onTile->Text(), inBar->Text());
    }

    // Carry keeps the finger down, so the tip must be gone during the drag itself. The touch that
    // ends it is sent separately below.
    game->Carry({2, 4}, game->ScreenPointOf(Position(4, 4)));
    EXPECT_FALSE(Shows("BlockTipBoard"));
    game->Touch(Finger::Phase::Ended, game->ScreenPointOf(Position(4, 4)));

    // The clock jumps past the end of the bubble, then the game runs on to notice it. The cell
    // isn't tapped again, so the bar has to change its layout by itself.
    game.Pass(TimeSpan::Seconds(60));
    game.Run(1.5);
    EXPECT_EQ(game.Bar().CurrentLayout(), Layout::CollectItem) << "the bubble has burst";
    EXPECT_FALSE(Shows("TimeTransform"));
}

TEST(ItemBar, SellsUndoesAndPutsIntoTheBag)
{
    BoardGame game(Game::WithPictures);
    const int stars = LocalUser::Current()->Star();
    game.Put({2, 2}, BoardGame::Baguette);
    game.Tap({2, 2});
    game.Press("ButtonSell");
    game.Run(0.4);
    game.Picture("bar_undo");
    // The baguette brings four stars, which the undo below has to take back.
    EXPECT_EQ(LocalUser::Current()->Star(), stars + 4);

    // With the cell taken, the undo must still bring the baguette back to the place it was sold
    // from.
    game.Put({2, 2}, 400); // an automatic producer fills the cell
    game.Run(1.2);
    game.Press("ButtonUndo");
    EXPECT_EQ(LocalUser::Current()->Star(), stars);
    EXPECT_EQ(game.Board().GetMergeItem({2, 2})->MergeId(), BoardGame::Baguette);
    EXPECT_FALSE(Shows("ButtonUndo"));

    // Two of the same kind are put down, group 4 at level 7. One goes into the bag, where it is
    // looked up by those two numbers, and the other stays on the board.
    game.Put({4, 4}, 407);
    game.Put({5, 4}, 407);
    game.Drag({4, 4}, "UIMergeBottom/m_buttonBag");
    EXPECT_TRUE(ItemBagManager::Instance->GetItemGrid(4, 7));
    game.RunUntil([] { return Shows("BagTip"); });
    game.Run(0.4);
    game.Picture("bar_bag_tip");
    BoardGame::ExpectTilesAtRest();
}

TEST(ItemBar, RefillsOnlyWithAFreeRefillOnTheBoard)
{
    BoardGame game;
    UseUpFreeSkips(game);
    // A refill that is itself locked in its cell doesn't count, so the button stays hidden until a
    // free one lies on the board.
    game.Put({0, 0}, ItemIds::BarRefill, [](Item& item) { item.lockLevel = 1; });
    game.Put({3, 5}, 300, BoardGame::Exhaust);
    game.Tap({3, 5});
    EXPECT_FALSE(Shows("ContainerItemBtn"));

    game.Put({6, 8}, ItemIds::BarRefill);
    game.Board().SetSelectPos({3, 5}, false);
    game.Press("ContainerItemBtn");
    // The refill gives 20 products and is used up: the free one at {6, 8} is gone, while the
    // locked one at {0, 0} is untouched.
    EXPECT_EQ(game.Board().GetMergeItem({3, 5})->refillProducts.size(), 20u);
    EXPECT_TRUE(game.Board().GetMergeItem({0, 0}));
    EXPECT_FALSE(game.Board().GetMergeItem({6, 8}));
    EXPECT_EQ(game.Bar().CurrentLayout(), Layout::ContainerNormal);
}

TEST(ItemBar, TheShopOpensWhenDiamondsAreShort)
{
    BoardGame game;
    UseUpFreeSkips(game);
    // Spends exactly what the player owns, so the balance is zero and even the smallest price is
    // too high.
    LocalUser::Current()->UseDiamond(LocalUser::Current()->Diamond(), "Test");
    game.Put({3, 5}, 300, BoardGame::Exhaust);
    game.Tap({3, 5});
    game.Run(3);
    game.Press("ContainerDiamondBtn");
    EXPECT_EQ(Windows().CurrentPop()->Name(), "UIShop");
}

TEST(ItemBar, AnAdvertShortensTheWaitOfTheItemItWasWatchedFor)
{
    BoardGame game(Game::WithPictures);
    LocalUser::Current()->SetBubbleFreeTimes(100); // the free ones are used up
    game.PutBubble({6, 5}, 2401);
    game.Tap({6, 5});
    game.Run(0.4);
    game.Picture("bar_bubble_advert");
    EXPECT_TRUE(Shows("BubbleAdsBtn"));

    game.Put({2, 6}, 2302);
    game.Tap({2, 6});
    game.Press("TreasureUnlockBtn");
    const int64_t end = game.Board().GetMergeItem({2, 6})->giftCd;
    game.Picture("bar_advert");
    game.Press("ButtonWatchAD");
    // The selection moves to the bubble while the advert is under way. The wait that gets shorter
    // must still be that of the gift in {2, 6}, not that of the selected item.
    game.Board().SetSelectPos({6, 5}, false);
    WatchAdvert(game);
    EXPECT_LT(game.Board().GetMergeItem({2, 6})->giftCd, end);
}

TEST(ItemBar, KeepsItsAdvertWhenThePriceFallsBehindOneThatIsSkipped)
{
    BoardGame game(Game::NoPictures);
    game.Put({2, 6}, 2302, [](Item& item) { item.giftLock = false, item.giftCd = BoardGame::In(3700); });
    game.Tap({2, 6});
    game.Press("ButtonWatchAD");
    // Of the 3700 seconds about 1900 remain, which lowers the price while the advert is open.
    // After it is skipped, the bar must show the new state and still offer an advert.
    game.Pass(TimeSpan::Seconds(1800));
    game.Run(1.5);
    SkipAdvert(game);
    game.Run(1.5);
    EXPECT_EQ(game.Bar().CurrentButtons(), Buttons::OpenNowAndWatchAd);
}

TEST(ItemBar, OpensItsWindows)
{
    BoardGame game(Game::WithPictures);
    // The first five rows open a help window that depends on the item; the last three use one
    // plain item and go through the other buttons of the bar.
    const struct {
        int mergeId;
        const char *button, *window;
    } cases[] = {
        {3202, "ButtonInfoBig", "UITutorial"},
        {3100, "ButtonInfoBig", "UITutorial"},
        {5003, "ButtonInfoBig", "UITutorial"},
        {5300, "ButtonInfoBig", "UIMagicHatInfo"},
        {7800, "ButtonInfoBig", "UIUniversalCardTip"},
        {104, "ButtonInfo", "UIMergeItemInfo"},
        {104, "m_buttonBag", "UIItemBag"},
        {104, "m_buttonBook", "UIItemBook"},
    };
    for (const auto& one : cases) {
        game.Put({3, 3}, one.mergeId);
        game.Board().SetSelectPos({3, 3}, false);
        game.Press(one.button);
        game.Run(0.4);
        ASSERT_EQ(game.Pop(), one.window);
        game.Picture(Format("bar_opens_{0}_{1}", one.window, one.mergeId));
        // Each window has to close on the back key, or the next round's press would meet it in
        // front of the bar.
        Windows().CurrentPop()->TriggerBackKey();
        ASSERT_EQ(game.Pop(), "");
    }
}

TEST(ItemBar, TheHelpForAResourceAsksForAMergeOnlyBelowTheTopLevel)
{
    constexpr int Diamond = 2600, TopLevel = 3;
    BoardGame game(Game::WithPictures);
    const MergeDataManager& data = *MergeDataManager::Instance;
    for (const int level : {0, TopLevel}) {
        // The merge id is split again into group 26 and a level. The amount in the expected text
        // comes from the configuration of that level, so the test holds when the amounts change.
        Windows().Get<UITutorial>()->SetItem(MergeBoard::Item(Diamond / 100, level));
        Windows().Pop<UITutorial>();
        const std::string key = level == TopLevel ? "UIMergeItemBar_SpItemMax" : "UIMergeItemBar_SpItem";
        EXPECT_EQ(World::Current().Find("ResText")->Get<Label>()->Text(),
                  Format(Localization::Get(key), data.GetCollectConfig(Diamond / 100, level)->count,
                         Localization::Get("UIMergeItemBar_Diamond")));
        game.Run(1);
        game.Picture(Format("bar_help_for_diamonds_{0}", level));
        Windows().ClosePop();
    }
}

TEST(ItemBar, TheBookComesWithTheTowns)
{
    BoardGame game(Game::WithPictures, 2);
    game.ClearBoard();
    EXPECT_FALSE(Shows("m_buttonBook"));
    // Thirty points must bring the player to level 3, with which the book's button appears.
    // Windows that open on the way are closed before the bar is used.
    LocalUser::Current()->AddMergeExp(30, "Test", true);
    game.CloseOthers();
    ASSERT_EQ(LocalUser::Current()->MergeLevel(), 3);
    game.Picture("bar_with_the_first_book");
    game.Press("m_buttonBook");
    EXPECT_EQ(game.Pop(), "UIItemBook");
    game.CloseOthers();
    game.CloseBoard();
    // The button is also there in town, where it belongs to UIHud and not to the item bar.
    game.Click("UIHud/m_buttonBook");
}

TEST(ItemBar, ATopProducersNoteLeadsToItsNewChainAndATranslatorsNoteCloses)
{
    BoardGame game(Game::WithPictures);
    Windows().Get<UIMaxContainer>()->SetData(2, 3);
    Windows().Pop<UIMaxContainer>();
    game.Run(0.5);
    game.Picture("UIMaxContainer");
    game.Click("UIMaxContainer/UpBtn");
    game.Run(0.5);
    ASSERT_EQ(game.Pop(), "UINewChain");
    game.Click("UINewChain/ClaimBtn");
    game.Run(0.5);

    constexpr int Squirrel = 42;
    const auto& translator = *MergeDataManager::Instance->GetTranslatorConfig(Squirrel, 0);
    // The window is given the group, the level and the matching configuration, all before it is
    // popped.
    Windows().Get<UITranslatorHelp>()->SetData(Squirrel, 0, translator);
    Windows().Pop<UITranslatorHelp>();
    game.Run(0.5);
    game.Picture("UITranslatorHelp");
    game.Click("UITranslatorHelp/m_buttonOK");
    game.Run(0.5);
    EXPECT_EQ(game.Pop(), "");
}

TEST(ItemBar, OnlyTheConfirmButtonRunsAQuestionsAction)
{
    BoardGame game(Game::WithPictures);
    int runs = 0;
    for (const std::string button : {"CancelBtn", "ButtonClose", "SellBtn"}) {
        Windows().Get<UISecondConfirmation>()->PopConfirm("Icon_Gift", [&] { ++runs; });
        game.Run(0.4);
        game.Picture("UISecondConfirmation");
        game.Click("UISecondConfirmation/" + button);
        game.Run(0.4);
        // The bool compares as 0 or 1, so runs has to stay 0 for the first two buttons and become
        // 1 with SellBtn. SellBtn must remain last in the list, because runs is never set back.
        EXPECT_EQ(runs, button == "SellBtn");
        EXPECT_EQ(game.Pop(), "");
    }

    game.Put({2, 2}, BoardGame::Baguette + 1);
    game.Put({2, 2}, BoardGame::Baguette);
    game.Put({4, 4}, 7800);
    // Cancelling comes first and must leave the card in {4, 4} for the second drag. With
    // m_buttonSure the bool adds 1 to the expected merge id, one level above the baguette.
    for (const std::string button : {"m_buttonCancel", "m_buttonSure"}) {
        game.Drag({4, 4}, Position(2, 2));
        game.Run(0.4);
        game.Picture("UIUniversalCard");
        game.Click("UIUniversalCard/" + button);
        game.Run(1);
        EXPECT_EQ(game.Board().GetMergeItem({2, 2})->MergeId(), BoardGame::Baguette + (button == "m_buttonSure"));
        BoardGame::ExpectTilesAtRest();
    }
}

TEST(ItemBar, TheBackKeyClosesTheWindowThenWhatLiesOverACellThenLeadsToTown)
{
    BoardGame game;
    game.PutBubble({2, 4}, 107);
    game.Tap({2, 4});
    game.Press("m_buttonBag");
    game.Run(0.5);
    ASSERT_EQ(game.Pop(), "UIItemBag");
    PressEscape(game);
    EXPECT_EQ(game.Pop(), "");
    // One press may take one step only, so the tip over the bubble's cell outlives the bag. The
    // second press removes it with the board still in play, and the third leaves the board.
    EXPECT_TRUE(Shows("BlockTipBoard"));
    PressEscape(game);
    EXPECT_FALSE(Shows("BlockTipBoard"));
    EXPECT_TRUE(game.Board().IsPlaying());
    PressEscape(game);
    EXPECT_FALSE(game.Board().IsPlaying());
}

} // namespace fernhill::tests
