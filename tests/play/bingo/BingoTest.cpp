/*
 * Plays the weekly bingo event, from the level that unlocks it over three cards to the following
 * week, and then single cases around its windows. BingoGame mixes two ways of playing: touches
 * through the windows, and direct calls to BingoManager and the board that skip what a test is not
 * about. Both change the same card, so a row begun by calls can be finished by a touch. A card
 * must exist before a cell can be tapped, and an item must lie on the board before it can be
 * handed in.
 */
#include "game/core/text/Localization.h"
#include "game/events/bingo/BingoManager.h"
#include "game/events/bingo/UIBingo.h"
#include "game/events/bingo/UIBingoCommit.h"
#include "game/events/bingo/UIBingoTaskItem.h"
#include "game/hud/messages/UIGameTips.h"
#include "play/extras/ExtrasGame.h"

namespace fernhill::tests {
namespace {

class BingoGame : public ExtrasGame {
public:
    explicit BingoGame(Pictures pictures = NoPictures, int level = 9) : ExtrasGame(level, pictures) {}

    static BingoManager& Bingo() { return *BingoManager::Instance; }
    // A cell holds the id of the item it asks for until it is done, and a BingoGridState value
    // afterwards. An id must therefore be read before the hand-in. Ids run from 0 to 24, five to a
    // row, and at() throws beyond them.
    static int Wanted(int gridId) { return Bingo().GetRoundGrids().at(size_t(gridId)); }
    static bool IsOpen(int gridId) { return !BingoGridState::IsDone(Wanted(gridId)); }

    void ReachLevelTen()
    {
        // Adds just the experience that is lacking, so a player who already has some of it lands
        // on the threshold and not past it.
        User().AddMergeExp(MergeLevelManager::Instance->GetLevelExp(9) - User().MergeExp(), "Test", true);
        RunUntil([] { return Bingo().IsActive(); });
    }

    static void Give(int itemId)
    {
        // An item marked as claimed counts as known, so no window presents it and covers the one
        // under test. The board needs a free cell for it.
        Board().userMergeData.mergedInfos[itemId] = UserMergeData::Claimed;
        Board().SetMergeItem(Board().GetEmptyAreaPos(), itemId);
    }

    void TapCell(int gridId)
    {
        // Cell ids start at 0 but the nodes are named from 1: cell 4 is Grid_5.
        Touch(Format("Grid_{0}/m_buttonGrid", gridId + 1));
        WaitUntilClickable(*this, "UIBingoCommit");
    }

    void HandInByTouch(int gridId)
    {
        Give(Wanted(gridId));
        TapCell(gridId);
        Click("UIBingoCommit/m_buttonCommit");
        RunUntil([] { return !Windows().IsActive<UIBingoCommit>(); });
    }

    // What the player did while nobody looked: all open cells up to this one.
    static void HandInBefore(int end)
    {
        for (int gridId = 0; gridId < end; ++gridId) {
            // Cells that are done ask for no item. Skipping them lets the same card be continued
            // after some cells were handed in by touch.
            if (!IsOpen(gridId))
                continue;
            const int itemId = Wanted(gridId);
            Give(itemId);
            EXPECT_TRUE(Bingo().CommitGrid(gridId, itemId, Bingo().GetBingoRewards(gridId, itemId).rewards));
        }
    }

    void AwaitInput()
    {
        // The lock can outlast the picture of an animation, and touches during it would be lost.
        // The half second afterwards lets the window settle.
        RunUntil([] { return !Windows().CurrentPop()->IsEventLocked(); });
        Run(0.5);
    }
};

TEST(BingoStory, FromTheLevelThatOpensItOverThreeCardsToTheNextWeek)
{
    BingoGame game(Game::WithPictures);
    EXPECT_FALSE(game.HasHudButton("m_buttonBingo"));
    game.ReachLevelTen();
    EXPECT_TRUE(game.HasHudButton("m_buttonBingo"));
    game.CloseOthers("UIBingoStart");
    ASSERT_EQ(game.Pop(), "UIBingoStart");
    WaitUntilClickable(game, "UIBingoStart");
    game.Picture("Bingo_Start");
    game.Press("m_buttonClose");
    EXPECT_EQ(game.Pop(), "");
    game.Click("UIHud/m_buttonBingo");
    game.Run(1);
    ASSERT_EQ(game.Pop(), "UIBingoSelectGroup");
    EXPECT_FALSE(game.Part("Group_2")->IsActive()) << "it needs a higher level";
    game.Picture("Bingo_Choice");
    game.Press("m_buttonStart");
    ASSERT_EQ(game.Pop(), "UIBingo");
    game.Picture("Bingo_NewCard");
    game.Touch("Grid_1/m_buttonGrid");
    game.Run(0.3);
    EXPECT_FALSE(Windows().IsActive<UIBingoCommit>()) << "the cells are still empty";

    game.Touch("m_buttonStart");
    game.Run(1);
    game.Picture("Bingo_Deal");
    game.AwaitInput();
    // Looks from cell 12 onwards for one whose item is not on the board, since the grey button is
    // wanted here. Should the board hold all of them, at() in Wanted ends the search with an
    // exception.
    int missing = 12;
    while (game.Board().HasMergeItem(game.Wanted(missing)))
        ++missing;
    game.TapCell(missing);
    game.Picture("Bingo_HandIn");
    game.Click("UIBingoCommit/m_buttonCommitGrey");
    game.Run(0.5);
    EXPECT_TRUE(Windows().IsActive<UIBingoCommit>()) << "the item is missing";
    game.Click("UIBingoCommit/m_buttonClose");
    game.Run(0.5);
    game.Press("m_buttonTip");
    game.Picture("Bingo_Help");
    game.Press("m_buttonStart");

    // Cells 0 to 3 are filled by calls, so the touch on cell 4 completes the top row and the line
    // is celebrated on the screen.
    game.HandInBefore(4);
    // Read now because the cell no longer names its item after the hand-in, while the count below
    // still needs the id.
    const int corner = game.Wanted(4);
    game.HandInByTouch(4);
    EXPECT_EQ(game.Wanted(0), BingoGridState::BINGO);
    game.Run(0.4);
    game.Picture("Bingo_Line");

    const std::vector<int> card = game.Bingo().GetRoundGrids();
    const int stars = game.User().Star(), itemsLeft = game.Board().GetAreaItemCount(corner);
    // Killing the game right after a line checks that card, stars and the used-up item were all
    // saved: none may be lost, and the item must not return.
    game.Kill();
    game.Enter();
    EXPECT_EQ(game.Bingo().GetRoundGrids(), card);
    EXPECT_EQ(game.User().Star(), stars);
    EXPECT_EQ(game.Board().GetAreaItemCount(corner), itemsLeft);
    game.CloseOthers();
    game.PressHud("UIHud/m_buttonBingo");
    game.Give(game.Wanted(7));
    game.Run(1);
    game.Press("m_buttonStart");
    game.RunUntil([] { return BingoGame::Board().IsPlaying(); });
    game.CloseOthers();
    game.Run(4); // Good Deeds celebrate the stars
    game.Picture("Bingo_Board");

    for (int round = 1; round <= 3; ++round) {
        game.Panel().MoveScroll(game.Panel().GetEntry<UIBingoTaskItem>("Bingo")->GetTransform(), false);
        game.PressHud("UIMergeTop/m_buttonBingo");
        EXPECT_EQ(game.TextOf("m_textRound"), Format(Localization::Get("UI_Bingo_Round"), round, 3));
        // Fills cells 0 to 23 as far as they are open, so the touch on cell 24 completes the card.
        // In round 1 the top row is already done and is passed over.
        game.HandInBefore(24);
        game.HandInByTouch(24);
        game.Run(1.2);
        if (round == 1)
            game.Picture("Bingo_Wave");
        game.AwaitInput();
        if (round != 2)
            game.Picture(Format("Bingo_Full{0}", round));
        game.Touch("m_buttonStart");
        game.AwaitInput();
        // After rounds 1 and 2 the next card is closed, so that the next pass can open it from the
        // board. After round 3 there is no further card, and UIBingoStart is expected instead.
        if (round < 3)
            game.Press("m_buttonClose");
    }
    ASSERT_EQ(game.Pop(), "UIBingoStart");
    game.Picture("Bingo_End");
    game.Press("m_buttonStart");
    EXPECT_FALSE(game.Panel().GetEntry<UIBingoTaskItem>("Bingo")->GetTransform()->IsActive());

    game.Kill();
    game.Enter();
    EXPECT_TRUE(game.Bingo().IsCompleteAllRound());
    EXPECT_FALSE(game.HasHudButton("m_buttonBingo"));
    game.Restart(TimeSpan::Days(7));
    game.Enter();
    game.CloseOthers("UIBingoStart");
    game.Picture("Bingo_Start2");
    game.Press("m_buttonStart");
    game.Picture("Bingo_Choice2");
    game.Press("m_buttonStart");
    // The same button name serves three windows in a row: the start window, the choice of a group,
    // and the card, where it deals the cells.
    game.Touch("m_buttonStart");
    game.AwaitInput();
    game.Picture("Bingo_Card2");
}

TEST(Bingo, TheMarkedBasketStaysMarkedWhileAnItemIsLookedUp)
{
    constexpr int OneBasketOnly = 12;
    BingoGame game(Game::NoPictures, OneBasketOnly);
    game.User().AddMergeExp(MergeLevelManager::Instance->GetLevelExp(OneBasketOnly), "Test", true);
    game.CloseOthers();
    game.Open("UIBingoSelectGroup");
    game.Press("Group_2/Name");
    game.Press("Group_2/ContainerItem_1/m_buttonInfo");
    ASSERT_EQ(game.Pop(), "UIMergeItemInfo");
    Windows().CurrentPop()->TriggerBackKey();
    game.Run(1);
    EXPECT_TRUE(game.Part("Group_2/m_imageSelect")->IsActive());
}

TEST(Bingo, OpenWindowsCloseWhenTheirWeekIsOver)
{
    BingoGame game;
    game.ReachLevelTen();
    game.CloseOthers("UIBingoStart");
    // These two calls stand in for choosing a group and dealing the card. The group comes first,
    // as the card is laid out for it.
    game.Bingo().SetGroupIndex(0);
    game.Bingo().InitGrid();
    game.Open("UIBingo");
    game.TapCell(3);
    game.Pass(TimeSpan::Days(7));
    game.Run(1);
    EXPECT_FALSE(Windows().IsActive<UIBingo>() || Windows().IsActive<UIBingoCommit>());
    game.CloseOthers("UIBingoStart");
    EXPECT_EQ(game.Pop(), "UIBingoStart");
}

TEST(Bingo, ACardThatIsCoveredWhenItsWeekEndsDoesNotComeBack)
{
    for (const std::string cover : {"UIBingoHelp", "UIMergeItemInfo"}) {
        SCOPED_TRACE(cover);
        BingoGame game;
        game.ReachLevelTen();
        game.CloseOthers("UIBingoStart");
        game.Bingo().SetGroupIndex(0);
        game.Bingo().InitGrid();
        game.Open("UIBingo");
        if (cover == "UIBingoHelp") {
            game.Press("m_buttonTip");
        } else {
            game.TapCell(3);
            game.Click("UIBingoCommit/m_buttonSearch");
            game.Run(1);
        }
        ASSERT_EQ(game.Pop(), cover);
        game.Pass(TimeSpan::Days(7));
        game.Run(1);
        // The cover may or may not have closed by itself at the end of the week. Either way it has
        // to be gone now, since its going is what could bring the card beneath back.
        if (game.Pop() == cover)
            Windows().ClosePop();
        // Leaves time for a covered window to reappear, without which the next check would prove
        // nothing.
        game.Run(1.5);
        EXPECT_FALSE(Windows().IsActive<UIBingo>());
        game.CloseOthers("UIBingoStart");
        EXPECT_EQ(game.Pop(), "UIBingoStart");
    }
}

TEST(Bingo, WhoeverClicksOnAfterHandingInOpensNoOtherCell)
{
    BingoGame game;
    game.ReachLevelTen();
    game.CloseOthers();
    game.Bingo().SetGroupIndex(0);
    game.Bingo().InitGrid();
    // Every open cell gets its item, so a stray click on any of them would find something to hand
    // in.
    for (int gridId = 0; gridId < 25; ++gridId) {
        if (game.IsOpen(gridId))
            game.Give(game.Wanted(gridId));
    }
    game.Open("UIBingo");
    game.TapCell(0);
    // Taken while the window is open, because the later clicks hit this point of the screen after
    // the button has gone. The first click hands in; the other three land on whatever lies
    // beneath.
    const Vec2 button = game->ScreenPointOf("UIBingoCommit/m_buttonCommit");
    for (int clicks = 0; clicks < 4; ++clicks) {
        game->TapAt(button);
        game.Run(0.25);
        EXPECT_FALSE(Windows().IsActive<UIBingoCommit>());
    }
}

TEST(Bingo, FetchesAProducerFromTheBagOnceTheBoardHasRoom)
{
    constexpr int Egg = 101;
    BingoGame game;
    game.ReachLevelTen();
    game.CloseOthers();
    game.Bingo().SetGroupIndex(0);
    game.Bingo().InitGrid();
    const int producer = game.Bingo().GetRoundContainers()[0];
    const int level = game.Board().GetMaxInfoLevel(producer);
    ItemBagManager::Instance->GetEmptyGrid()->item.emplace(producer, level);
    // Give needs a free cell, so the loop asks for one first and stops when the board is full.
    while (game.Board().GetEmptyAreaPos().IsAvailable())
        game.Give(Egg);
    game.Open("UIBingo");
    game.Touch("Container_1/m_imageOut");
    game.Run(0.5);
    EXPECT_TRUE(Windows().IsActive<UIGameTips>()) << "the board that is full isn't on the screen";
    // Freeing a single cell is enough room for the producer that waits in the bag.
    game.Board().ClearCell(game.Board().FindAllItemPos(Egg).front());
    game.Touch("Container_1/Fetch");
    EXPECT_TRUE(BingoManager::IsOnBoard(producer)) << "the small button below the picture answers, too";
}

} // namespace
} // namespace fernhill::tests
