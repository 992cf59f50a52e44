/*
 * Checks how touches become moves on the board: which cell a point hits, what a tap or a drop
 * does, and when it is refused. Tests use Tap and Drag, or single touch calls where something has
 * to happen in the middle of a gesture, then look at cells, selection and tips. The tutorial
 * fixture is itself the gate that the board asks, so a test sets the current step and reads how
 * often it was completed.
 */
#include "game/core/attention/EventStateManager.h"
#include "support/BoardTest.h"

namespace fernhill::tests {

namespace {

constexpr Position A{1, 1}, B{4, 4}, C{6, 8}, Nowhere = Position::UnAvailablePos;

using BoardTouch = BoardTest;

TEST(BoardGeometry, APointBelongsToTheNearestCell)
{
    // Points are measured from the middle of the board with y upwards, while rows count downwards.
    // Cell centres are 135 apart, from -405 to 405 across seven columns, so the border between
    // columns 0 and 1 lies at -337.5 and still belongs to column 0. The outer limits differ by
    // side: x = -470 and 475 still hit, -471 and 476 miss.
    const struct {
        Vec2 point;
        Position cell;
    } cases[] = {
        {{-405, 540}, {0, 0}},  {{405, -540}, {6, 8}}, {{-470, 605}, {0, 0}}, {{-471, 0}, Nowhere},
        {{0, 606}, Nowhere},    {{475, -609}, {6, 8}}, {{476, 0}, Nowhere},   {{0, -611}, Nowhere},
        {{-337.5f, 0}, {0, 4}}, {{-337, 0}, {1, 4}},
    };
    for (const auto& [point, cell] : cases)
        EXPECT_EQ(MergeBoard::GetBlockAt(point), cell) << point.x << ", " << point.y;
}

TEST_F(BoardTouch, DropsMergeExchangeOrAreRefused)
{
    // The two final ids tell the outcome: an empty A with the next level at B is a merge, swapped
    // ids are an exchange, unchanged ids with a tip are a refusal. Lock level 1 still merges with
    // its like, level 2 doesn't.
    const struct {
        const char* name;
        int dragged, target, lockLevel;
        int endsAtA, endsAtB;
        const char* tip = "";
    } cases[] = {
        {"onto an empty cell", Fruit, Empty, 0, Empty, Fruit},
        {"onto another item", Fruit, Tool, 0, Tool, Fruit},
        {"onto its like", Fruit, Fruit, 0, Empty, Fruit + 1},
        {"onto its weakly locked like", Fruit, Fruit, 1, Empty, Fruit + 1},
        {"onto a weakly locked other", Fruit, Tool, 1, Fruit, Tool, "tip_unlock"},
        {"onto its covered like", Fruit, Fruit, 2, Fruit, Fruit, "tip_unlock"},
        {"at the top level", Tool + 3, Tool + 3, 0, Tool + 3, Tool + 3, "tip_maxlevel"},
        {"grow items never merge", Sprout, Sprout, 0, Sprout, Sprout},
        {"scissors on level 0", Scissors, Fruit, 0, Fruit, Scissors},
        {"scissors on a locked item", Scissors, Fruit + 1, 1, Scissors, Fruit + 1, "tip_unlock"},
        {"a camera above its limit", Camera, Fruit + 3, 0, Fruit + 3, Camera},
        {"a camera on a chain's producer", Camera, Tree, 0, Tree, Camera},
        {"a refill on a limited producer", Refill, Sack, 0, Sack, Refill},
        {"a card on the top level", Card, Tool + 3, 0, Tool + 3, Card},
        {"a card on a material", Card, Plank, 0, Plank, Card},
        {"endless energy is not dragged", Endless, Fruit, 0, Fruit, Endless},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        Reset();
        Put(A, c.dragged);
        if (c.target != Empty)
            Put(B, c.target, c.lockLevel);
        Drag(A, B);
        EXPECT_EQ(At(A), c.endsAtA);
        EXPECT_EQ(At(B), c.endsAtB);
        EXPECT_EQ(LastTip(), c.tip);
        // A drop refused with a tip leaves A selected; otherwise the selection goes to B. For the
        // default tip *c.tip is the terminating zero, hence false.
        EXPECT_EQ(Board().SelectPos(), *c.tip && c.endsAtB == c.target ? A : B);
    }
}

TEST_F(BoardTouch, OnlyASecondTapWithoutAMoveUsesAnItem)
{
    Put(A, Tree);
    Tap(A);
    // A drag back to its own cell isn't a second tap. The tap two seconds later is one, since a
    // producer sets no time limit as the Spark below does.
    Drag(A, A);
    EXPECT_EQ(Count(Fruit), 0);
    run->Run(2);
    Tap(A);
    EXPECT_EQ(Count(Fruit), 1);

    Tap(C);
    EXPECT_EQ(Board().SelectPos(), Nowhere);
}

TEST_F(BoardTouch, ResourcesNeedAQuickSecondTap)
{
    Put(A, Spark);
    Tap(A);
    run->Run(1.5);
    // Too late to be the second tap, this one counts as a new first tap, so the next one uses the
    // Spark.
    Tap(A);
    EXPECT_EQ(At(A), Spark);
    Tap(A);
    EXPECT_EQ(At(A), Empty);
    EXPECT_EQ(Energy(), 105);
}

TEST_F(BoardTouch, LockedItemsAndBubblesStayOutOfTheBag)
{
    Put(A, Fruit, 1);
    Put(B, Fruit, 2);
    PutBubble(C, Fruit);
    for (const Position cell : {A, B, C})
        Board().DragToBag(cell);
    Drag(A, {0, 0});
    // 7 x 9 = 63 cells less three items: nothing went into the bag.
    EXPECT_EQ(Board().GetEmptyAreaCount(), 60);
    EXPECT_EQ(At(A), Fruit);

    Tap(B);
    EXPECT_NE(Board().SelectPos(), B);
    Tap(A);
    EXPECT_EQ(Board().SelectPos(), A);
}

TEST_F(BoardTouch, ADragThatIsInterruptedEndsAndLeavesNoStartCell)
{
    Put(A, Fruit);
    Board().BeginTouch({A});
    Board().MoveTouch({B});
    {
        // The hold lasts until the end of this block. An EndTouch within it ends the drag without
        // a drop, and a BeginTouch within it must not be remembered, or the EndTouch after the
        // block would have a start cell.
        const Lock locked = Board().HoldTouch();
        Board().EndTouch({B});
        EXPECT_FALSE(Board().IsDragging());
        Board().BeginTouch({C});
    }
    Board().EndTouch({B});
    EXPECT_EQ(At(A), Fruit);
}

TEST_F(BoardTouch, TheBoardIsNotSwitchedWhileItAnimates)
{
    int hidden = 0;
    Board().HideMergeArea(true, [&] { ++hidden; });
    // Ignored while the hide still runs. The second pair checks the other direction: its hide is
    // dropped with its callback, so hidden stays 1.
    Board().ShowMergeArea();
    EXPECT_FALSE(Board().IsPlaying());
    EXPECT_FALSE(EventStateManager::Instance->HasEvent(EventStateManager::EventType::MergePlaying));
    Step();

    Board().ShowMergeArea();
    Board().HideMergeArea(true, [&] { ++hidden; });
    Step();
    EXPECT_TRUE(Board().IsPlaying());
    EXPECT_EQ(hidden, 1);
}

// A tutorial whose step allows A as its source and B as its target.
class BoardTutorial : public BoardTest, public TutorialGate {
protected:
    BoardTutorial()
    {
        BoardHub::Instance->Tutorial.Fill([this] { return this; });
    }

    bool IsRunning() const override { return true; }
    TutorialGate::Step CurrentStep() const override { return step; }
    bool CanMove(Position cell) const override { return cell == A; }
    bool CanMerge(Position cell) const override { return cell == B; }
    bool CanClick(Position cell) const override { return cell == A; }
    void CompleteStep() override { ++completed; }

    // Long enough that the next tap isn't taken for a hasty one.
    void Pause() { run->Run(0.3); }

    TutorialGate::Step step = TutorialGate::Step::None;
    int completed = 0;
};

TEST_F(BoardTutorial, AMergeStepAllowsOnlyItsOwnDrag)
{
    step = TutorialGate::Step::WaitingMerge;
    for (const Position cell : {A, B, C})
        Put(cell, Fruit);
    // A wrong source, a wrong target and the bag: each is refused and leaves the step open.
    Drag(C, B), Pause();
    Drag(A, C), Pause();
    Board().DragToBag(A), Pause();
    EXPECT_EQ(Board().FindAllItemPos(Fruit).size(), 3u);
    EXPECT_EQ(completed, 0);
    Drag(A, B);
    EXPECT_EQ(At(B), Fruit + 1);
    EXPECT_EQ(completed, 1);
}

TEST_F(BoardTutorial, AProducerStepIgnoresDragsAndHastyTaps)
{
    step = TutorialGate::Step::WaittingGenerate;
    Put(A, Tree), Put(B, Tree);
    Drag(A, C), Pause();
    Tap(B), Pause(), Tap(B), Pause();
    // The second tap follows the first too soon and is ignored; only the one after the pause
    // produces.
    Tap(A), Tap(A);
    EXPECT_EQ(Count(Fruit), 0);
    Pause(), Tap(A);
    EXPECT_EQ(Count(Fruit), 1);
    EXPECT_EQ(completed, 1);
}

TEST_F(BoardTutorial, ABagStepEndsOnlyInTheBag)
{
    step = TutorialGate::Step::DragItemToBag;
    Put(A, Fruit);
    // CanMerge() would allow B, but this step refuses drops on the board.
    Drag(A, B), Pause();
    EXPECT_EQ(At(A), Fruit);
    Board().DragToBag(A);
    EXPECT_EQ(At(A), Empty);
    EXPECT_EQ(completed, 1);
}

TEST_F(BoardTutorial, ADoubleTapStepWaitsForTheFlight)
{
    step = TutorialGate::Step::WaitingDoubleClickItem;
    Put(A, Spark);
    Tap(A), Pause();
    // Called on the board directly, so that the step can be checked before Settle() ends the
    // flight.
    Board().Tap(A);
    EXPECT_EQ(completed, 0);
    Settle();
    EXPECT_EQ(completed, 1);
}

TEST_F(BoardTutorial, TheBoardIsNotSaved)
{
    // IsRunning() is true throughout, so the Fruit isn't written and the restart doesn't bring it
    // back.
    Put(A, Fruit);
    Restart();
    EXPECT_EQ(At(A), Empty);
}

} // namespace

} // namespace fernhill::tests
