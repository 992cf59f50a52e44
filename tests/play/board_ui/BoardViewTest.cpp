/*
 * Checks what the board draws against what its data says: icons, overlays, sorting orders,
 * flights, hints and the reach of touches. Tests set up cells through BoardGame, which changes the
 * item and then refreshes its tile, let game time pass with Run, and inspect the tiles.
 * ExpectTilesAtRest is the common closing check: a tile for each item and none elsewhere,
 * unmoving, in place and in normal order. Where timing matters, the checks sit just before and
 * just after the expected moment. Tests that take pictures also leave images for the eye.
 */
#include "play/board_ui/BoardGame.h"

#include "framework/app/Notice.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board/rewards/EnergyBoosterManager.h"
#include "game/core/app/hubs/BoardHub.h"
#include "game/core/tables/MergeAppSettingData.h"
#include "game/core/tables/ModuleSwitch.h"

namespace fernhill::tests {

namespace {

using Item = MergeBoard::Item;
using Order = BlockView::BlockOrder;

bool Shows(Position cell, std::string_view child)
{
    // The cell must have a tile. A child counts as shown when its parents are active too, so an
    // overlay inside a hidden group is reported as hidden.
    return BoardGame::View().GetBlock(cell)->GetTransform()->Find(child)->IsActiveInTree();
}

std::string IconOf(Position cell)
{
    return FindComponent<SpriteRenderer>(BoardGame::View().GetBlock(cell)->GetTransform(), "Icon")->GetSprite()->name;
}

std::string IconOf(int mergeId)
{
    // Goes through the item tables, so comparing the two IconOf results needs no sprite names
    // written into the tests.
    return SpriteLibrary::Find(MergeDataManager::Instance->GetItemIcon(mergeId))->name;
}

} // namespace

TEST(BoardView, NoTouchPassesThroughAMessageOfTheProgram)
{
    BoardGame game;
    BoardGame::Put({0, 0}, BoardGame::Wheat);
    BoardGame::Put({1, 0}, BoardGame::Wheat);
    const Task<bool> question = Notice::Ask(World::Current(), {.title = "Close?", .accept = "No", .isOpaque = false});
    game.Run(0.1);
    // The same drag is made twice. Here it must leave the wheat alone; once the message is
    // answered it merges the pair and empties the first cell, which proves that the message was
    // what stopped it.
    game.Drag({0, 0}, Position{1, 0});
    EXPECT_TRUE(BoardGame::Board().GetMergeItem({0, 0}));

    World::Current().Find("Notice/Canvas/Card/Accept")->Get<Button>()->Click();
    game.Run(0.5);
    game.Drag({0, 0}, Position{1, 0});
    EXPECT_FALSE(BoardGame::Board().GetMergeItem({0, 0}));
}

TEST(BoardView, ANewPlayerMergesProducesAndGoesBackToTown)
{
    // A plain Game and not a BoardGame, which would empty the board: this test needs the items a
    // new player starts with.
    Game game(Game::WithPictures);
    game.OpenBoard();
    game.Run(0.5);
    game.Picture("board_new_game");
    const MergeLogic& board = BoardGame::Board();

    // Stops 16 points off the centre on both axes, so the picture shows an item being held. The
    // finger is lifted at the centre afterwards, and that merges.
    game->Carry({2, 4}, game->ScreenPointOf(Position(3, 4)) + Vec2(-16, 16));
    game.Run(0.2);
    game.Picture("board_dragging");
    game->Touch(Finger::Phase::Ended, game->ScreenPointOf(Position(3, 4)));
    game.Run(0.1);
    game.Picture("board_merging");
    EXPECT_EQ(IconOf({3, 4}), IconOf(BoardGame::Dough));

    const int empty = board.GetEmptyAreaCount();
    for (int tap = 0; tap < 4; ++tap)
        game.Tap({3, 3});
    game.Picture("board_producing");
    // Four taps cost three empty cells, so one of them brought out no item.
    EXPECT_EQ(board.GetEmptyAreaCount(), empty - 3);

    game.CloseBoard(); // while they fly
    // Leaving in mid-flight must not strand a tile: all are hidden with the board, and on return
    // they rest in their cells as if the flight had ended.
    game.Run(1);
    EXPECT_FALSE(BoardGame::View().GetBlock({3, 3})->IsVisible());
    game.Click("UIHud/m_buttonMerge");
    game.Run(1);
    ASSERT_TRUE(board.IsPlaying());
    BoardGame::ExpectTilesAtRest();

    BoardGame::Board().RestartGame(true);
    game.Run(1);
    BoardGame::ExpectTilesAtRest();
    EXPECT_TRUE(BoardGame::View().GetBlock({3, 3})->IsVisible());
}

TEST(BoardView, TilesShowTheStateOfTheirItems)
{
    BoardGame game(Game::WithPictures);
    const std::vector<int> chains{1, 4, 7, 10, 102, 104, 106};
    // Fills the whole board with a mix in which neighbours belong to different chains. Cell {0, 0}
    // gets 100, {1, 0} gets 402 and {0, 1} gets 1001.
    for (const Position cell : BoardCells)
        game.Put(cell, chains[(cell.x + cell.y * 3) % 7] * 100 + (cell.x * 2 + cell.y) % 8);

    // Each case names an item, a change made before it is drawn, and the children of its tile that
    // must then be visible or hidden. An empty change leaves the item as it was created.
    const struct {
        int mergeId;
        std::function<void(Item&)> change;
        std::vector<const char*> shown, hidden;
    } cases[] = {
        {103, [](Item& item) { item.lockLevel = 2; }, {"Fg"}, {"Icon", "TextLevel"}},
        {103, [](Item& item) { item.lockLevel = 1; }, {"Fg", "Icon"}, {"TextLevel"}},
        {103, [](Item& item) { item.openLevel = 12; }, {"Fg", "Icon", "TextLevel"}, {}},
        {200, {}, {"Energy", "Seat"}, {"CdBg", "ProgressBar"}},
        {300, BoardGame::Exhaust, {"CdBg"}, {"Energy"}},
        {5900, [](Item& item) { item.products.resize(5); }, {"ProgressBar", "Energy"}, {}},
        {2300, {}, {"LockIcon"}, {"CdBg"}},
        {2301, [](Item& item) { item.giftLock = false, item.giftCd = BoardGame::In(1200); }, {"CdBg"}, {"LockIcon"}},
        {2500, {}, {"Icon"}, {"LockIcon"}},
        {5300, [](Item& item) { item.boosterProgress = 4; }, {"HatTimeBg", "HatProgress_3"}, {"HatProgress_4"}},
        {4200, {}, {"Material"}, {}},
        {2603, {}, {"MaxIcon"}, {}},
        {2602, {}, {}, {"MaxIcon"}},
        {5400, [](Item& item) { item.containerBagGroupId = 6; }, {"BasketFront", "BasketArrow"}, {"BasketInside"}},
    };
    for (int i = 0; const auto& one : cases) {
        // Seven cases fill row 2 and the next seven row 4: case 3 goes to {3, 2} and case 7 to {0,
        // 4}. The rows between keep the mix, and the bubble gets row 6.
        const Position cell{i % 7, 2 + i / 7 * 2};
        game.Put(cell, one.mergeId, one.change);
        for (const char* child : one.shown)
            EXPECT_TRUE(Shows(cell, child)) << "case " << i << ": " << child;
        for (const char* child : one.hidden)
            EXPECT_FALSE(Shows(cell, child)) << "case " << i << ": " << child;
        ++i;
    }
    game.PutBubble({3, 6}, 108);
    EXPECT_EQ(IconOf({3, 6}), IconOf(108));
    EXPECT_TRUE(Shows({3, 6}, "Countdown"));

    game.Put({0, 7}, 103);
    game.Board().OnItemCountChange();
    // This cell holds case 1, a 103 with lock level 1. The unlocked 103 just put at {0, 7} is the
    // match that turns its background blue, once the item counts have been refreshed.
    EXPECT_EQ(game.View().GetBlock({1, 2})->CurrentColor(), BlockView::BgColor::Blue) << "a free loaf would clear it";
    game.Run(1.5);
    game.Picture("board_full");

    // Case 3 put a producer here, and no cell is empty, so it has nowhere to place a product.
    game.Tap({3, 2});
    game.Tap({3, 2});
    game.Run(0.3);
    game.Picture("board_no_room");
}

TEST(BoardView, AnOpenPresentStillShinesWhenTheBoardWasLeft)
{
    BoardGame game;
    game.Put({0, 0}, 2500);
    const auto shines = [] {
        return std::ranges::any_of(BoardGame::View().GetBlock({0, 0})->GetTransform()->GetAllInChildren<Particles>(),
                                   &Particles::IsPlaying);
    };
    // Checked before leaving as well; otherwise a present that never shone would fail below for
    // the wrong reason.
    EXPECT_TRUE(shines());
    game.CloseBoard();
    game.Run(1);
    game.OpenBoard();
    EXPECT_TRUE(shines());
}

// A film of each strength, for the eye: board_merge_NAME_MILLISECONDS.
TEST(BoardView, AMergeIsGranderTheHigherItsItemAndOverWhenThePlayerGoesOn)
{
    BoardGame game(Game::WithPictures);
    const struct {
        const char* name;
        int mergeId;
        double seconds;
        Order above;
    } cases[] = {{"low", BoardGame::Wheat, 0.5, Order::Normal},
                 {"middle", BoardGame::Baguette, 0.6, Order::Medium},
                 {"last", 110, 1.2, Order::High}};
    constexpr Position From{2, 5}, To{3, 5};
    for (const auto& one : cases) {
        SCOPED_TRACE(one.name);
        game.ClearBoard();
        // A crowd for the merge to stand out from. It takes rows 2, 4, 6 and 8, so row 5 stays
        // free for the pair.
        for (int i = 0; i < 24; ++i)
            game.Put({i % 7, 2 + i / 7 * 2}, 300 + i % 3);
        game.Put(From, one.mergeId);
        game.Put(To, one.mergeId);
        // Marks the result of the merge as not yet seen, so that the text for a new item appears.
        // For wheat, 100, that is the dough, 101.
        game.Board().userMergeData.mergedInfos[one.mergeId + 1] = UserMergeData::Unknown;
        game.Run(0.5);
        game.Drag(From, To);
        for (double at = 0; at < one.seconds; at += 0.08) {
            // The added 1000 gives all names four digits, so the pictures sort by time: the first
            // ends in 1000, the second in 1080.
            game.Picture(Format("board_merge_{0}_{1}", one.name, 1000 + int(at * 1000)));
            // The order is raised during the merge, so it is checked on the first picture, before
            // any time has passed. ExpectTilesAtRest wants it back to normal at the end.
            if (at == 0) {
                EXPECT_EQ(game.View().GetBlock(To)->GetSortingOrder(), one.above);
            }
            game.Run(0.08);
        }
        game.Run(0.5); // a prize may still be landing
        game.ExpectTilesAtRest();
        EXPECT_TRUE(World::Current().Find("Effect_BlockText")) << "it is new";
    }
}

TEST(BoardView, FitsEveryShapeOfWindow)
{
    BoardGame game(Game::WithPictures);
    Window& window = game.GetProgram().GetWindow();
    for (const Vec2 size : {Vec2(456, 1015), Vec2(540, 960), Vec2(600, 800), Vec2(1280, 720), Vec2(380, 1000)}) {
        const std::string name = Format("board_{0}x{1}", int(size.x), int(size.y));
        SCOPED_TRACE(name);
        window.Resize(int(size.x), int(size.y));
        game.Run(0.5);

        game.Put({0, 0}, BoardGame::Wheat);
        // Replaces the dough that the previous size left in this corner. With both wheats in
        // place, the drag has to start and end at opposite corners of the board.
        game.Put({6, 8}, BoardGame::Wheat);
        game.Drag({0, 0}, Position(6, 8));
        EXPECT_EQ(IconOf({6, 8}), IconOf(BoardGame::Dough)) << "both corners take touches";
        game.Run(1);
        game.Picture(name);
        for (const char* button : {"UIMergeBottom/m_buttonBack", "UIMergeBottom/m_buttonBag", "UIMergeTop/Npc"}) {
            const Vec2 point = game->ScreenPointOf(button);
            EXPECT_TRUE(point.x > 0 && point.x < size.x && point.y > 0 && point.y < size.y) << button;
        }
    }
}

TEST(BoardView, MovingAnItemChangesNoMoreOnAFullBoardThanOnAnEmptyOne)
{
    BoardGame game;
    const auto changesOfOneMove = [&] {
        const Vec2 over = game->ScreenPointOf(Position(3, 4));
        game->Carry({3, 3}, over);
        game.Run(1);
        // The item has been carried for a second, so picking it up no longer counts. No time runs
        // between the two readings, which leaves the changes made by this one touch event.
        const uint64_t before = World::Current().Changes();
        game->Touch(Finger::Phase::Moved, over + Vec2(5, 5));
        const uint64_t changes = World::Current().Changes() - before;
        // Cancelling sends the item back to {3, 3}, so the second measurement starts from the same
        // place.
        game->Touch(Finger::Phase::Cancelled, over);
        game.Run(1);
        return changes;
    };
    game.Put({3, 3}, BoardGame::Baguette);
    const uint64_t alone = changesOfOneMove();
    for (const Position cell : BoardCells) {
        // The measured item keeps its cell. The others get 400 to 406 by column, none of which
        // matches it, so holding it over {3, 4} offers no merge.
        if (!game.Board().GetMergeItem(cell))
            game.Put(cell, 400 + cell.x);
    }
    // Two counts of zero would be equal as well, so the move must first be shown to change
    // something.
    EXPECT_GT(alone, 0u);
    EXPECT_EQ(changesOfOneMove(), alone);
    RecordProperty("changes", int(alone));
}

TEST(BoardView, AFlightReportsItsLandingAndItsEndOnceWhateverHappens)
{
    BoardGame game;
    std::string heard;
    const auto fly = [&] {
        heard.clear();
        game.Put({5, 5}, BoardGame::Dough);
        // The callback for the end is passed before the one for the landing, but the landing is
        // heard first: between 0.5 and 0.6 seconds, with the end following by 0.9.
        game.View().RefreshProduce({1, 1}, {5, 5}, [&] { heard += "end "; }, [&] { heard += "landed "; });
    };
    game.Put({1, 1}, BoardGame::BakersBasket);
    fly();
    game.Run(0.5);
    EXPECT_EQ(heard, "");
    game.Run(0.1);
    EXPECT_EQ(heard, "landed ");
    game.Run(0.3);
    EXPECT_EQ(heard, "landed end ");

    const std::function<void()> interruptions[] = {
        [&] { game.Drag({5, 5}, Position(6, 8)); },
        [&] {
            game.Board().ClearCell({5, 5});
            game.View().RefreshItem({5, 5});
            // The tile is gone at this point, yet the callbacks must not run inside the refresh,
            // where they would reach into a board that is still being changed. They follow while
            // time runs on.
            EXPECT_EQ(heard, "") << "inside the call";
        },
        [&] { game.CloseBoard(), game.OpenBoard(); },
    };
    for (const auto& interrupt : interruptions) {
        fly();
        // A tenth of a second is well before the landing, so neither callback has run when the
        // interruption comes. Both must still be heard, once and in order.
        game.Run(0.1);
        interrupt();
        game.Run(1);
        EXPECT_EQ(heard, "landed end ");
        BoardGame::ExpectTilesAtRest();
    }
}

TEST(BoardView, ABoostedProductShowsItsLevelWhenItLands)
{
    BoardGame game(Game::NoPictures, 30);
    ModuleSwitch::SwitchItem on; // a new one: a switch keeps its first answer
    on.cloudKey = "EnergyBooster";
    on.state = true;
    ModuleSwitch::Instance->EnergyBooster = on;
    EnergyBoosterManager::Instance->SetIsBoosterOpen(true);
    game.Put({1, 1}, BoardGame::BakersBasket);
    game.Put({5, 5}, BoardGame::Dough);
    game.View().RefreshProduce({1, 1}, {5, 5}, {}, {});
    game.Run(0.5);
    // In the air the product still looks one level lower, as wheat, although the data already says
    // dough. The change falls in the same tenth of a second as the landing in the flight test.
    EXPECT_EQ(IconOf({5, 5}), IconOf(BoardGame::Wheat));
    game.Run(0.1);
    EXPECT_EQ(IconOf({5, 5}), IconOf(BoardGame::Dough));
}

TEST(BoardView, AProducerThatIsMovedWhileItFliesInStillLandsAndWorks)
{
    BoardGame game;
    game.Board().userMergeData.mergedInfos[BoardGame::BakersBasket] = UserMergeData::Claimed;
    game.Board().AddRewardItem({MergeReward::RewardType::MergeItem, 1, BoardGame::BakersBasket}, true, "");
    ASSERT_TRUE(game.Board().AddRewardToArea());
    const Position cell = game.Board().FindItemPos(BoardGame::BakersBasket);
    game.View().RefreshArea();
    // The item is in the data, but its tile is still to arrive, so the exchange below moves an
    // item that has no tile in its cell.
    EXPECT_FALSE(game.View().GetBlock(cell));

    game.Board().ExchangeMergeItem(cell, {4, 4});
    game.Run(2);
    // Fails if the tile lands in the old cell, since a tile is expected at {4, 4} and nowhere
    // else.
    BoardGame::ExpectTilesAtRest();
    EXPECT_TRUE(game.Board().GetMergeItem({4, 4})->m_bCanWork);
}

TEST(BoardView, ATileKeepsTheTutorialsOrderUntilItIsGivenBack)
{
    BoardGame game;
    game.Put({1, 1}, BoardGame::Wheat);
    // The reference stays in use after the drag because the tile travels with its item to {2, 2}.
    BlockView& tile = *game.View().GetBlock({1, 1});
    tile.SetSortingOrder(Order::FTUE);
    game.Drag({1, 1}, Position(2, 2));
    game.Run(0.5);
    EXPECT_EQ(tile.GetSortingOrder(), Order::FTUE);
    // The drag, which ends by restoring normal order on other tiles, has left FTUE in place.
    // Passing true gives the order back, as ExpectTilesAtRest then confirms.
    tile.SetSortingOrder(Order::Normal, true);
    BoardGame::ExpectTilesAtRest();
}

TEST(BoardView, AHintsFingerGoesWhenItHasTapped)
{
    BoardGame game;
    game.Put({1, 1}, BoardGame::BakersBasket, [](MergeBoard::Item& basket) { basket.FillContainerByPart(0); });
    const HintLadder& hints = game.View().Hints();
    game.RunUntil([&] { return hints.IsPlayingHelp(); });
    // Held by reference, so that the same node can be examined after the hint has ended and
    // switched it off.
    const Ref<Node> finger = World::Current().Find("FingerDoubleClick");
    ASSERT_TRUE(finger && finger->IsActive());
    game.RunUntil([&] { return !hints.IsPlayingHelp(); });
    EXPECT_FALSE(finger->IsActive());
}

TEST(BoardView, HintsComeBackAfterATouchHasEndedOne)
{
    for (const int level : {2, 10}) { // with a finger, and with leaning tiles only
        BoardGame game(Game::WithPictures, level);
        game.CloseOthers();
        // Two equal items far apart are a possible merge and so something to hint at.
        game.Put({1, 1}, 405);
        game.Put({4, 3}, 405);
        const HintLadder& hints = game.View().Hints();
        const float interval = MergeAppSettingData::Instance->GetHelpInterval(level);

        game.RunUntil([&] { return hints.IsPlayingHelp(); });
        game.Run(0.4);
        game.Picture("board_hint_level_" + ToText(level));
        game.Tap({6, 8});
        // No time passes after the tap, so the leaning tiles must be upright at once and not swing
        // back.
        BoardGame::ExpectTilesAtRest();
        // The tap starts the wait anew. No hint may play 0.2 seconds before the interval is over,
        // and one must be playing 0.7 seconds after it.
        game.Run(interval - 0.2);
        EXPECT_FALSE(hints.IsPlayingHelp());
        game.Run(0.9);
        EXPECT_TRUE(hints.IsPlayingHelp());
    }
}

TEST(BoardView, NoHintPlaysOverAMessageBox)
{
    constexpr int Level = 2;
    BoardGame game(Game::NoPictures, Level);
    game.Put({1, 1}, 405);
    game.Put({4, 3}, 405);
    game.Tap({6, 8});
    BoardHub::Instance->AskMessageBox("UI_TaskItemTip", {}, {});
    // The same 0.7 seconds past the interval at which the test above requires a hint, so here the
    // message box is what holds it back.
    game.Run(MergeAppSettingData::Instance->GetHelpInterval(Level) + 0.7);
    EXPECT_FALSE(game.View().Hints().IsPlayingHelp());
}

} // namespace fernhill::tests
