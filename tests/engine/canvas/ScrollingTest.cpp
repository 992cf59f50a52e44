/*
 * Drives scroll views, recycling lists, pagers and carousels with played fingers, wheel steps and
 * direct calls, and checks where the content comes to rest. MakeView builds a window of 1000 x
 * 1000 with its content and adds the scroller under test. Movement needs frames, so a test steps
 * after a drag before it reads the result. Normalized positions run from 0 to 1, with y = 1 at the
 * top. The recycling tests also record which nodes are filled, and how often, to show that a few
 * cells serve thousands of rows.
 */
#include "engine/canvas/CanvasTest.h"

#include "engine/base/values/Text.h"
#include "engine/canvas/Controls.h"
#include "engine/canvas/Scrolling.h"

namespace fernhill::engine {
namespace {

class ScrollingTest : public CanvasTest {
protected:
    template <class T>
    T& MakeView(Vec2 contentSize)
    {
        Node& view = AddImage(Root(), "View", {0, 0, 1000, 1000});
        // The box puts the upper edge of the content at 1000, level with the view's: a height of
        // 3000 begins at -2000. The pivot at the upper left makes content that is too short rest
        // in that corner.
        Add(view, "Content", {0, 1000 - contentSize.y, contentSize.x, contentSize.y}).Rect()->SetPivot({0, 1});
        view.FindPath("Content")->Rect()->SetAnchoredPosition({0, 1000});
        return view.Add<T>();
    }
};

TEST_F(ScrollingTest, ContentFollowsTheFingerRunsOnAndComesBack)
{
    ScrollView& view = MakeView<ScrollView>({1000, 3000});
    Step();
    EXPECT_EQ(view.NormalizedPosition(), (Vec2{0, 1}));

    // Held still before it is lifted, it stays where the finger left it: the way after the drag was recognised.
    Drag({500, 200}, {500, 700}, 5, 30);
    Step(5);
    // The finger goes 500 in five moves and the first 100 are spent on recognising the drag. That
    // leaves 400 of the 3000 - 1000 = 2000 that can be scrolled, so y falls from 1 to 0.8.
    EXPECT_NEAR(view.NormalizedPosition().y, 1 - 400.0f / 2000, 0.005f);

    Drag({500, 200}, {500, 700}, 5);
    const float lifted = view.NormalizedPosition().y;
    EXPECT_GT(view.Velocity().y, 500);
    Step(200);
    EXPECT_LT(view.NormalizedPosition().y, lifted - 0.05f);
    EXPECT_EQ(view.Velocity(), Vec2());

    // Beyond its end it lags behind, and returns exactly.
    view.SetNormalizedPosition({0, 1});
    Finger1(Phase::Began, {500, 900});
    Finger1(Phase::Moved, {500, 850});
    Finger1(Phase::Moved, {500, 250});
    // Turned back into units beyond the end. The finger goes on for 600 after its first move, but
    // the content has to stay below 400.
    const float beyond = (view.NormalizedPosition().y - 1) * 2000;
    EXPECT_GT(beyond, 100);
    EXPECT_LT(beyond, 400);
    Finger1(Phase::Ended, {500, 250});
    Step(100);
    EXPECT_NEAR(view.NormalizedPosition().y, 1, 1e-4f);

    const uint64_t changes = world.Changes();
    Step(5);
    EXPECT_EQ(world.Changes(), changes) << "at rest nothing has to be drawn again";
}

TEST_F(ScrollingTest, ATouchStopsAFastListAndMeansNothingElse)
{
    ScrollView& view = MakeView<ScrollView>({1000, 9000});
    int clicks = 0;
    Node& row = AddImage(*view.Content(), "Row", {0, 0, 1000, 9000});
    row.Add<Button>().OnClick({row, [&] { ++clicks; }});
    Drag({500, 200}, {500, 900}, 3);
    Step();
    // The list is still running, so this tap stops it and does no more; the same tap is a click
    // once the list is at rest.
    Tap({500, 500});
    EXPECT_EQ(clicks, 0);
    const Vec2 stopped = view.NormalizedPosition();
    Step(10);
    EXPECT_EQ(view.NormalizedPosition(), stopped);
    Tap({500, 500});
    EXPECT_EQ(clicks, 1);
}

TEST_F(ScrollingTest, GoesWhereItIsSent)
{
    ScrollView& view = MakeView<ScrollView>({1000, 3000});
    Node& item = Add(*view.Content(), "Item", {0, 1400, 1000, 200});
    // Item has its middle at 1400 + 200 / 2 = 1500. With that in the middle of the window, 1000 of
    // the 2000 hidden units lie below it, which is 0.5.
    view.ScrollTo(item);
    EXPECT_EQ(view.NormalizedPosition(), (Vec2{0, 0.5f}));
    view.ScrollTo({0, 0}, 0.2f);
    Step(20);
    EXPECT_NEAR(view.NormalizedPosition().y, 0, 1e-5f);
    view.OnScroll({0, 1});
    EXPECT_GT(view.NormalizedPosition().y, 0.01f);

    // What fits into the window rests by its pivot, and content that shrinks leaves no gap.
    view.Content()->Rect()->SetSize({1000, 600});
    Step();
    EXPECT_FLOAT_EQ(view.Content()->Position().y, 1000);
    EXPECT_FALSE(view.OnScroll({0, 1}));
}

class RecyclingTest : public ScrollingTest {
protected:
    RecyclingList& MakeList(int count, bool vertical = true)
    {
        RecyclingList& list = MakeView<RecyclingList>({1000, 1000});
        Node& cell = Add(*list.Content(), "Cell", {0, 0, vertical ? 1000.0f : 200, vertical ? 200.0f : 1000});
        cell.Add<Label>();
        list.SetVertical(vertical);
        list.SetSpacing(20, {10, 10, 10, 10});
        // Counting the fills and keeping the ids of the nodes lets a test tell cells that are used
        // again from new ones.
        list.SetCount(count, [this](int index, Node& node) {
            ++fills;
            nodes.insert(node.Id());
            node.Get<Label>()->SetText(ToText(index));
        });
        return list;
    }

    // Every row that can be seen is there, says its number and stands at its place.
    void Check(RecyclingList& list, bool vertical = true)
    {
        const Box view = list.GetNode().Rect()->WorldBox();
        int seen = 0;
        for (int i = 0; i < list.Count(); ++i) {
            const Ref<Node> cell = list.VisibleCell(i);
            const Box content = list.Content()->Rect()->WorldBox();
            // Cells of 200 with gaps of 20 follow each other every 220 after the padding of 10;
            // row 3 begins at 670.
            const float from = 10 + float(i) * 220;
            const Box place = vertical ? Box{content.x, content.Top() - from - 200, 1000, 200}
                                       : Box{content.x + from, content.y, 200, 1000};
            // A row that shows half a unit or less isn't asked for, so rounding at the edge of the
            // window can't fail the check.
            const bool visible = vertical ? place.Top() > view.y + 0.5f && place.y < view.Top() - 0.5f
                                          : place.Right() > view.x + 0.5f && place.x < view.Right() - 0.5f;
            if (!visible)
                continue;
            ++seen;
            // ASSERT leaves this function only; the test that called it goes on.
            ASSERT_TRUE(cell && cell->IsActiveInTree()) << i;
            EXPECT_EQ(cell->Get<Label>()->Text(), ToText(i));
            const Box shown = cell->Rect()->WorldBox();
            EXPECT_NEAR(vertical ? shown.y : shown.x, vertical ? place.y : place.x, 0.5f) << i;
        }
        EXPECT_GE(seen, std::min(4, list.Count()));
    }

    int fills = 0;
    std::set<int> nodes;
};

TEST_F(RecyclingTest, ThousandsOfRowsShareAFewCells)
{
    for (const bool vertical : {true, false}) {
        nodes.clear();
        RecyclingList& list = MakeList(5000, vertical);
        Step();
        Check(list, vertical);
        for (int i = 0; i <= 300; ++i) {
            const float share = float(i) / 300;
            // 5000 rows are 1100000 units long, so each step jumps about 3663 units, more than
            // three windows, and the rows seen before are all replaced.
            list.SetNormalizedPosition(vertical ? Vec2{0, 1 - share} : Vec2{share, 0});
            Step();
            if (i % 50 == 0)
                Check(list, vertical);
        }
        for (const int index : {4999, 0, 2500, 2501}) {
            list.ScrollToIndex(index);
            EXPECT_TRUE(list.VisibleCell(index)) << index;
            Check(list, vertical);
        }
        // With a row every 220 units, at most six can reach into a window of 1000; the limit
        // leaves one cell to spare.
        EXPECT_LE(nodes.size(), 7u);

        fills = 0;
        Step(10);
        EXPECT_EQ(fills, 0);
        list.RefreshVisible();
        EXPECT_LE(fills, 7);
        list.GetNode().Destroy();
    }
}

TEST_F(RecyclingTest, TheListMayChangeWhileItsCellsAreFilled)
{
    RecyclingList& list = MakeList(100);
    list.ScrollToIndex(99);
    list.SetCount(2, [](int index, Node& node) { node.Get<Label>()->SetText(ToText(index)); });
    Step();
    Check(list);
    EXPECT_FALSE(list.VisibleCell(2));
    EXPECT_EQ(list.NormalizedPosition().y, 1);

    bool shrunk = false;
    list.SetCount(50, [&](int index, Node& node) {
        node.Get<Label>()->SetText(ToText(index));
        // The list gets a new count and a new fill function while the old one is still running.
        // The exchange lets this happen once, and nothing captured is used after SetCount, which
        // replaces this very function.
        if (index == 3 && !std::exchange(shrunk, true))
            list.SetCount(3, [](int i, Node& cell) { cell.Get<Label>()->SetText(ToText(i)); });
    });
    Step();
    Check(list);
    EXPECT_FALSE(list.VisibleCell(3));

    list.SetCount(50, [&](int index, Node& node) {
        if (index == 2)
            node.Destroy();
        // First a cell and then the whole list go while cells are being filled. The reference to
        // the list is dead after that, so the test ends with the frame and checks nothing more.
        if (index == 3)
            list.GetNode().Destroy();
    });
    Step();
}

TEST_F(ScrollingTest, PagesAndCellsSnap)
{
    PagedScroller& pager = MakeView<PagedScroller>({1000, 1000});
    for (int i = 0; i < 4; ++i)
        AddImage(*pager.Content(), "Page", {0, 0, 50, 50});
    std::string told;
    pager.OnPage.Add({pager, [&](int page) { told += ToText(page) + " "; }});
    Step();
    EXPECT_EQ(pager.PageCount(), 4);
    EXPECT_EQ(pager.Content()->Child(1)->Rect()->Size(), (Vec2{1000, 1000}));

    Drag({900, 500}, {300, 500}, 10, 20); // more than half
    Step(30);
    EXPECT_EQ(told, "1 ");
    Drag({900, 500}, {700, 500}, 5, 20); // too little
    Step(30);
    Drag({900, 500}, {700, 500}, 2); // little, but quick
    Step(30);
    Drag({100, 500}, {900, 500}, 2); // a wild one turns only one page
    Step(30);
    EXPECT_EQ(told, "1 2 1 ");
    // Four pages make three steps, so page 1 rests at 1/3.
    EXPECT_NEAR(pager.NormalizedPosition().x, 1.0f / 3, 1e-4f);
    pager.OnScroll({0, -1}); // a step of the wheel doesn't leave it between two
    Step(30);
    EXPECT_NEAR(pager.NormalizedPosition().x, 2.0f / 3, 1e-4f);
    pager.GoTo(9, 0);
    EXPECT_EQ(pager.Page(), 3);
    // The page shown was the last, number 3; without the first page it is number 2 of three and
    // still at the end.
    pager.Content()->Child(0)->Destroy();
    Step();
    EXPECT_EQ(pager.Page(), 2);
    EXPECT_NEAR(pager.NormalizedPosition().x, 1, 1e-4f);
    pager.GetNode().Destroy();

    Carousel& carousel = MakeView<Carousel>({1000, 1000});
    for (int i = 0; i < 9; ++i)
        AddImage(*carousel.Content(), "Card", {0, 0, 200, 200});
    std::map<int, float> distances;
    // Distances are counted in cards from the chosen one: with card 2 in the middle, card 5 gets
    // 3.
    carousel.SetPose([&](Node& cell, float distance) { distances[cell.SiblingIndex()] = distance; });
    carousel.Select(2, 0);
    Step();
    EXPECT_NEAR(distances[2], 0, 1e-4f);
    EXPECT_NEAR(distances[5], 3, 1e-4f);
    EXPECT_NEAR(carousel.Content()->Child(2)->Rect()->WorldCenter().x, Root().WorldPosition().x, 0.01f);
    // 400 units are two cards of 200, so the choice goes from 2 to 4.
    Drag({900, 500}, {500, 500}, 10, 20);
    Step(30);
    EXPECT_EQ(carousel.Selected(), 4);
    EXPECT_NEAR(distances[4], 0, 1e-3f);
}

} // namespace
} // namespace fernhill::engine
