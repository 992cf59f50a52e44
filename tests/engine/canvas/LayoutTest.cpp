/*
 * Checks how lines, grids, size fitters and the wishes of single elements place and size the
 * children of a node. The fixture makes one group of 1000 x 500 units; a test adds children and a
 * layout, lets Step run a frame or calls RebuildNow for a layout at once, and compares boxes or
 * sizes. Expected places are measured downwards from the group's upper left corner. A group that
 * merely counts its calls shows when a layout runs at all.
 */
#include "engine/canvas/CanvasTest.h"

#include "engine/canvas/Layout.h"

namespace fernhill::engine {
namespace {

// Takes the place of a real layout and moves nothing; a test sets arranged to 0 and reads it later
// to learn how often a new arrangement was asked for.
class CountingGroup final : public LayoutGroup {
public:
    Vec2 ContentSize() const override { return {}; }
    void Arrange() override { ++arranged; }
    int arranged = 0;

private:
    COMPONENT(CountingGroup, LayoutGroup)
};

class LayoutTest : public CanvasTest {
protected:
    LayoutTest() : group(Add(Root(), "Group", {100, 100, 1000, 500})) {}

    // Where the children are, from the group's upper left corner.
    std::vector<Box> Places() const
    {
        std::vector<Box> places;
        for (Node* child : group.Children()) {
            // Positions count upwards from the group's lower edge and are flipped with its height,
            // the 500 from the constructor; change both together. Adding the local box makes the
            // result independent of the child's pivot.
            const Box box = child->Rect()->LocalBox();
            places.push_back(
                {child->Position().x + box.x, 500 - child->Position().y - box.Top(), box.width, box.height});
        }
        return places;
    }

    Node& group;
};

TEST_F(LayoutTest, LinesPutTheirChildrenWhereTheyShould)
{
    const struct {
        const char* what;
        std::function<void(LineLayout&)> set;
        // In the order A, B. Sharing the width, for example, leaves 1000 - 100 = 900 for two
        // children, 450 each; at the lower right the line is 100 + 10 + 200 = 310 wide and begins
        // at 690.
        std::vector<Box> places;
    } cases[] = {
        {"a row", [](LineLayout&) {}, {{0, 0, 100, 50}, {100, 0, 200, 100}}},
        {"with spacing and padding",
         [](LineLayout& line) { line.SetSpacing(10), line.SetPadding({5, 6, 7, 8}); },
         {{5, 6, 100, 50}, {115, 6, 200, 100}}},
        {"in the middle",
         [](LineLayout& line) { line.SetAlign(Anchor::Center); },
         {{350, 225, 100, 50}, {450, 200, 200, 100}}},
        {"at the lower right",
         [](LineLayout& line) { line.SetSpacing(10), line.SetAlign(Anchor::BottomRight); },
         {{690, 450, 100, 50}, {800, 400, 200, 100}}},
        {"sharing the width",
         [](LineLayout& line) { line.SetSpacing(100), line.SetStretch(true, false); },
         {{0, 0, 450, 50}, {550, 0, 450, 100}}},
        {"a column of full width",
         [](LineLayout& line) { line.SetVertical(true), line.SetSpacing(10), line.SetStretch(true, false); },
         {{0, 0, 1000, 50}, {0, 60, 1000, 100}}},
        {"a column at the bottom, to the right",
         [](LineLayout& line) { line.SetVertical(true), line.SetAlign(Anchor::BottomRight); },
         {{900, 350, 100, 50}, {800, 400, 200, 100}}},
    };
    for (const auto& c : cases) {
        Add(group, "A", {0, 0, 100, 50});
        Add(group, "B", {0, 0, 200, 100}).Rect()->SetPivot({0.5f, 0.5f});
        LineLayout& line = group.Add<LineLayout>();
        c.set(line);
        Step();
        EXPECT_EQ(Places(), c.places) << c.what;
        line.RebuildNow(); // a second time nothing moves
        EXPECT_EQ(Places(), c.places) << c.what;
        // All cases share the group, so layout and children go before the next case adds its own.
        line.Destroy();
        group.DestroyChildren();
    }
}

TEST_F(LayoutTest, ABranchThatIsOffGetsTheSizeThatItWillHave)
{
    Node& window = Add(Root(), "Window", {0, 0, 1000, 2000});
    window.SetActive(false);
    Node& list = Add(window, "List", {0, 0, 300, 10});
    list.Add<LineLayout>().SetVertical(true);
    list.Add<SizeFitter>().SetAxes(false, true);
    for (const char* const name : {"Row", "Row", "HiddenRow"}) {
        Node& row = Add(list, name, {0, 0, 300, 10});
        // Three cells of 100 fit into the width of 300, so four cells need two rows and each Row
        // grows to 200. The two that are on make 400 for the list; HiddenRow adds nothing.
        row.Add<GridLayout>().SetCell({100, 100}, {});
        row.Add<SizeFitter>().SetAxes(false, true);
        for (int i = 0; i < 4; ++i)
            Add(row, "Cell", {0, 0, 1, 1});
    }
    list.Find("HiddenRow")->SetActive(false);

    LayoutGroup::RebuildNow(list);
    EXPECT_EQ(list.Rect()->Size(), Vec2(300, 400));
    window.SetActive(true);
    Step();
    EXPECT_EQ(list.Rect()->Size(), Vec2(300, 400));
}

TEST_F(LayoutTest, GridsFillRowsAndCentreTheLastOne)
{
    GridLayout& grid = group.Add<GridLayout>();
    // Three cards and two gaps take 3 * 286 + 2 * 30 = 918, and a fourth doesn't fit into 1000;
    // the margin is (1000 - 918) / 2 = 41. The last row, 602 wide, is centred by itself at 199.
    grid.SetCell({286, 200}, {30, 30});
    grid.SetAlign(Anchor::Center);
    for (int i = 0; i < 5; ++i)
        Add(group, "Card", {0, 0, 10, 10});
    Step();
    EXPECT_EQ(
        Places(),
        (std::vector<Box>{
            {41, 35, 286, 200}, {357, 35, 286, 200}, {673, 35, 286, 200}, {199, 265, 286, 200}, {515, 265, 286, 200}}));
    grid.SetColumns(5);
    grid.SetAlign(Anchor::TopLeft);
    EXPECT_EQ(grid.ContentSize(), (Vec2{5 * 316 - 30, 200}));
}

TEST_F(LayoutTest, FollowsWhatHappensToTheChildren)
{
    group.Add<LineLayout>().SetSpacing(10);
    Node& first = Add(group, "First", {0, 0, 100, 50});
    Node& last = Add(group, "Last", {0, 0, 100, 50});
    const auto lastAt = [&] { return Step(), last.Position().x; };
    EXPECT_EQ(lastAt(), 110);
    first.Rect()->SetSizeDelta({300, 50});
    EXPECT_EQ(lastAt(), 310);
    first.SetActive(false);
    EXPECT_EQ(lastAt(), 0);
    first.SetActive(true);
    LayoutElement& wish = first.Add<LayoutElement>();
    wish.SetPreferred({40, -1});
    EXPECT_EQ(lastAt(), 50);
    wish.SetIgnored(true);
    EXPECT_EQ(lastAt(), 0);
    // The layout had given First the width of 40, and that stays when the wish is gone: 40 + 10 =
    // 50, not 310 again.
    wish.Destroy();
    EXPECT_EQ(lastAt(), 50);
    last.SetAsFirstSibling();
    EXPECT_EQ(lastAt(), 0);
    first.Destroy();
    group.SetActive(false);
    group.SetActive(true);
    EXPECT_EQ(lastAt(), 0);
}

// A speech bubble: as wide as its column says, as high as its text needs; the column is as high as its bubbles.
TEST_F(LayoutTest, SizesFlowDownAndUpAgain)
{
    LineLayout& column = group.Add<LineLayout>();
    column.SetVertical(true);
    column.SetStretch(true, false);
    column.SetPadding({0, 10, 0, 10});
    group.Add<SizeFitter>().SetAxes(false, true);
    Node& text = Add(group, "Text", {0, 0, 10, 10});
    Label& label = text.Add<Label>();
    text.Add<SizeFitter>().SetAxes(false, true);
    label.SetText("One line");
    // Width has to come first: the column gives the label its 1000, only then is the height of the
    // text known, and the column adds its padding of 10 + 10 to that.
    Step();
    const float one = label.Size().y;
    EXPECT_GT(one, 20);
    EXPECT_EQ(label.Size().x, 1000);
    EXPECT_EQ(group.Rect()->Size().y, one + 20);

    label.SetText("This text is so long that it can't stand on one line, however much it would like to, "
                  "and therefore the bubble that holds it grows, and so does the column round the bubble.");
    LayoutGroup::RebuildNow(group);
    EXPECT_GT(label.Size().y, 1.9f * one);
    EXPECT_EQ(group.Rect()->Size().y, label.Size().y + 20);
}

TEST_F(LayoutTest, RunsOnlyWhereSomethingChanged)
{
    CountingGroup& here = group.Add<CountingGroup>();
    Node& child = AddImage(group, "Child", {0, 0, 10, 10});
    Node& elsewhere = Add(Root(), "Elsewhere", {0, 0, 10, 10});
    Step();
    here.arranged = 0;

    elsewhere.Rect()->SetSizeDelta({50, 50});
    AddImage(elsewhere, "Other", {0, 0, 10, 10});
    child.SetPosition({5, 5, 0});
    child.Get<Image>()->SetColor({1, 0, 0, 1});
    Step(5);
    EXPECT_EQ(here.arranged, 0);
    // Two changes before the same frame lead to one arrangement, and the quiet frames after it to
    // none.
    child.Rect()->SetSizeDelta({50, 50});
    child.Rect()->SetSizeDelta({60, 50});
    Step(5);
    EXPECT_EQ(here.arranged, 1);
}

} // namespace
} // namespace fernhill::engine
