#include "engine/canvas/CanvasTest.h"

#include "engine/canvas/Layout.h"
#include "ui/widgets/layout/DragHelpers.h"
#include "ui/widgets/layout/LayoutContainerLine.h"
#include "ui/widgets/layout/PageSelector.h"
#include "ui/widgets/layout/PageView.h"

namespace fernhill {
namespace {

using Axis = LayoutContainerLine::Axis;
using ListsTest = engine::CanvasTest;

class LineTest : public ListsTest {
protected:
    LineTest()
    {
        for (const float width : {100.0f, 60.0f, 40.0f}) {
            RectTransform& child = content.AddChild("Child").Add<RectTransform>();
            child.SetSizeDelta({width, width});
            child.SetAnchoredPosition({});
            children.push_back(child);
        }
    }
    std::vector<float> Places(float Vec2::* axis = &Vec2::x) const
    {
        std::vector<float> places;
        for (const Ref<RectTransform>& child : children)
            places.push_back(child->AnchoredPosition().*axis);
        return places;
    }

    Node& content = Add(Root(), "Content", {0, 0, 500, 80});
    std::vector<Ref<RectTransform>> children;
};

TEST_F(LineTest, SpacingComesBeforeEveryChildAndTheContentFollows)
{
    LayoutContainerLine line(*content.Rect(), Axis::Horizontal, 10, 5, true);
    children[1]->GetNode().SetActive(false);
    line.Refresh(-1);
    EXPECT_EQ(Places(), (std::vector<float>{65, 0, 140}));
    EXPECT_EQ(content.Rect()->Size(), (Vec2{170, 80}));

    LayoutContainerLine column(*content.Rect(), Axis::Vertical, 0, 5, false);
    column.Refresh(-1);
    EXPECT_EQ(Places(&Vec2::y), (std::vector<float>{55, 0, 130}));
    EXPECT_EQ(content.Rect()->Size(), (Vec2{170, 80}));

    for (const Ref<RectTransform>& child : children)
        child->GetNode().SetActive(false);
    column.Refresh(-1);
    EXPECT_EQ(content.Rect()->Size(), Vec2());
}

TEST_F(LineTest, ChildrenSlideExceptNewOnesAndTheLastWordCounts)
{
    LayoutContainerLine line(*content.Rect(), Axis::Horizontal, 0, 0, true);
    line.Refresh(-1);
    EXPECT_FALSE(line.IsPlaying());

    children[0]->GetNode().SetActive(false);
    children[2]->SetAnchoredPosition(LayoutContainerLine::DEFAULT_POSITION);
    line.Refresh(0.2f);
    EXPECT_EQ(Places()[2], 80);
    Step(5);
    EXPECT_TRUE(line.IsPlaying());
    EXPECT_GT(Places()[1], 30);
    EXPECT_LT(Places()[1], 130);

    // While they slide, everything changes once more, this time at once.
    children[0]->GetNode().SetActive(true);
    line.Refresh(0);
    Step(20);
    EXPECT_EQ(Places(), (std::vector<float>{50, 130, 180}));
    EXPECT_FALSE(line.IsPlaying());
}

TEST_F(ListsTest, ADragAlongTheListScrollsItAndOneAcrossIsTheCells)
{
    Node& window = AddImage(Root(), "List", {0, 0, 400, 200});
    ScrollView& list = window.Add<ScrollView>();
    list.SetAxes(true, false);
    Node& content = Add(window, "Content", {0, 0, 2000, 200});
    Node& cell = AddImage(content, "Cell", {0, 0, 400, 200});
    RecycleListDragLocker& locker = cell.Add<RecycleListDragLocker>();

    const struct {
        Vec2 way;
        bool locked, scrolls, isDrag;
    } cases[] = {{{-100, 30}, false, true, true},
                 {{-50, 90}, false, false, false},
                 {{-60, 60}, false, false, false},
                 {{-100, 0}, true, false, false}};
    for (const auto& c : cases) {
        list.StopMoving();
        list.SetNormalizedPosition({0, 0});
        locker.Unlock();
        Drag({300, 100}, {300, 101}, 1); // a touch without a drag forgets the last one
        c.locked ? locker.Lock() : locker.Unlock();
        Finger1(Phase::Began, {300, 100});
        for (int i = 1; i <= 4; ++i)
            Finger1(Phase::Moved, Vec2{300, 100} + c.way * (float(i) / 4));
        EXPECT_EQ(list.NormalizedPosition().x > 0, c.scrolls) << c.way.x << " " << c.way.y;
        EXPECT_EQ(locker.IsDrag(), c.isDrag);
        Finger1(Phase::Ended, Vec2{300, 100} + c.way);
    }
}

TEST_F(ListsTest, AListTellsWhereAnEntryIsAtItsBeginning)
{
    Node& window = AddImage(Root(), "List", {0, 0, 100, 400});
    ScrollView& list = window.Add<ScrollView>();
    Node& content = Add(window, "Content", {0, 0, 100, 1080});
    LineLayout& line = content.Add<LineLayout>();
    line.SetVertical(true);
    line.SetSpacing(20);
    for (int i = 0; i < 9; ++i)
        AddImage(content, "Entry", {0, 0, 100, 100});
    for (const int index : {0, 3, 5, 8}) {
        list.SetNormalizedPosition({0, UGUIUtils::GetScrollViewNormalizedPosition(list, index, true)});
        LayoutGroup::RebuildNow(window);
        const float top = window.Rect()->WorldBox().Top() - content.Child(size_t(index))->Rect()->WorldBox().Top();
        EXPECT_NEAR(top, std::max(0, index * 120 - 680), 0.1) << index; // the end of the list stays at the end
    }
}

class PageTest : public ListsTest {
protected:
    PageTest()
    {
        for (int i = 0; i < 5; ++i)
            AddImage(Add(content, "Frame", {0, 0, 1000, 500}), "Page", {0, 0, 1000, 500});
        pages.onPageChange.Add(
            [this](int from, int to) { changes.push_back(std::to_string(from) + std::to_string(to)); });
        pages.SetDefaultIndex(2);
        Step();
    }
    std::string Shown() const
    {
        std::string shown;
        for (Node* frame : content.Children())
            shown += frame->Child(0)->IsActive() ? 'x' : '-';
        return shown;
    }

    Node& window = AddImage(Root(), "Pages", {0, 0, 1000, 500});
    Node& content = Add(window, "Content", {0, 0, 1000, 500});
    PageView& pages = window.Add<PageView>();
    std::vector<std::string> changes;
};

TEST_F(PageTest, OnlyWhatCanBeSeenIsOnAndTheEndIsTold)
{
    EXPECT_EQ(Shown(), "--x--");
    EXPECT_TRUE(changes.empty());

    int ended = 0;
    pages.GoTo(3);
    pages.OnPageChangeComplete([&] { ++ended; });
    Step(3);
    EXPECT_EQ(Shown(), "--xx-");
    EXPECT_EQ(ended, 0);
    Step(20);
    EXPECT_EQ(Shown(), "---x-");
    EXPECT_EQ(ended, 1);
    EXPECT_EQ(changes, std::vector<std::string>{"23"});

    pages.LockEvent();
    Drag({800, 100}, {100, 100});
    Step(30);
    EXPECT_EQ(pages.CurIndex(), 3);
    pages.UnLockEvent();
    Drag({800, 100}, {100, 100});
    Step(30);
    EXPECT_EQ(Shown(), "----x");
}

TEST_F(PageTest, WhoWaitsForAPageIsToldInAnyCase)
{
    content.Child(0)->SetActive(false); // a page that isn't there takes no place
    Step();
    int ended = 0;
    pages.GoTo(0);
    pages.OnPageChangeComplete([&] { ++ended; });
    Step(30);
    EXPECT_TRUE(content.Child(1)->Child(0)->IsActive());
    EXPECT_EQ(ended, 1);

    pages.GoTo(3);
    pages.OnPageChangeComplete([&] { ++ended; });
    Step(2);
    window.SetActive(false);
    Step(2);
    EXPECT_EQ(ended, 2);
}

TEST_F(ListsTest, TheChosenTabIsWiderAndStandsHigher)
{
    Node& bar = Add(Root(), "Bar", {0, 0, 557, 100});
    std::vector<Ref<Node>> tabs;
    for (int i = 1; i <= 5; ++i) {
        Node& tab = AddImage(bar, "Btn" + std::to_string(i), {0, 0, 100, 100});
        tab.Add<Button>();
        tab.AddChild("Text");
        tabs.push_back(tab);
    }
    PageSelector& selector = bar.Add<PageSelector>();
    const auto places = [&] {
        std::vector<int> places;
        for (const Ref<Node>& tab : tabs)
            places.push_back(int(std::lround(tab->Rect()->AnchoredPosition().x)));
        return places;
    };
    Step(15);
    EXPECT_EQ(places(), (std::vector{50, 150, 279, 407, 507}));

    EXPECT_FALSE(selector.CanClickBtn(2));
    EXPECT_TRUE(selector.CanClickBtn(0));
    EXPECT_FALSE(selector.CanClickBtn(1)) << "they still move";
    EXPECT_GT(tabs[0]->Rect()->AnchoredPosition().y, tabs[1]->Rect()->AnchoredPosition().y);
    Step(15);
    EXPECT_EQ(places(), (std::vector{79, 207, 307, 407, 507}));
    EXPECT_TRUE(tabs[0]->FindPath("Text")->IsActive());
    EXPECT_FALSE(tabs[2]->FindPath("Text")->IsActive());
}

} // namespace
} // namespace fernhill
