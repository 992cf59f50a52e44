/*
 * Checks the helpers that windows and their rows are built from: the search for parts by path,
 * button actions, the reward tip, and rows that a window updates. The first tests build small node
 * trees from JSON in a bare world and need no window manager. The last one uses the window
 * fixture, because a window has to be loaded from a bundle and stepped through its show animation.
 */
#include "ui/windows/UIManager.h"

#include "engine/scene/Template.h"
#include "ui/windows/WindowTest.h"

namespace fernhill {
namespace {

class UITest : public testing::Test {
protected:
    UITest()
    {
        InstallScene();
        InstallCanvas();
    }
    // The world owns what is built here, so the node stays valid for the whole test.
    Node& Build(std::string_view json) { return NodeTemplate::Build(Value::Parse(json), world); }

    Frame frame;
    World world{frame};
};

TEST_F(UITest, PartsAreFoundByPathBelowAnyChild)
{
    UIBase part(Build(
        R"({"name": "Row", "children": [{"name": "Left", "children": [{"name": "Box", "children": [{"name": "Text"}]}]},
                                                      {"name": "Box"}]})"));
    EXPECT_EQ(part.Find("Box")->SiblingIndex(), 1) << "a child comes before what lies deeper";
    // The direct child Box has no Text, so the search must go on to the Box below Left instead of
    // giving up at the first match.
    EXPECT_EQ(part.Find("Box/Text")->Parent()->Parent()->Name(), "Left");
    EXPECT_FALSE(part.Find("Text/Box"));
}

TEST_F(UITest, AButtonHasOneAction)
{
    UIBase part(Build(R"({"name": "Row", "children": [{"name": "Btn", "components": [{"type": "Button"}]}]})"));
    std::string done;
    part.SetButttonEvent("Btn", [&] { done += "first "; });
    const Ref<Button> button = part.SetButttonEvent("Btn", [&] { done += "second "; });
    button->Click();
    part.SetButtonsEnable(true);
    part.SetButtonsEnable(true);
    button->Click();
    part.SetButtonsEnable(false);
    button->Click();
    // Three clicks without a frame between them add up to one run of the second action; the first
    // action was replaced, not added to.
    EXPECT_EQ(done, "second ");
}

TEST_F(UITest, TheRewardTipIsAsWideAsItsRewards)
{
    Node& tip = Build(
        R"({"name": "Tip", "rect": {}, "children": [{"name": "TipsBg", "rect": {}}, {"name": "ItemGroup", "rect": {}},
        {"name": "Item0", "children": [{"name": "Icon", "rect": {}, "components": [{"type": "Image"}]},
                                       {"name": "TextNum", "rect": {}, "components": [{"type": "Label"}]}]},
        {"name": "Item1"}]})");
    UI::OpenRewardTip({{"Star", "x5"}}, tip);
    // One reward gives a group 100 wide on a background 150 wider. Item1 has no reward to show, so
    // it is switched off.
    EXPECT_EQ(tip.FindPath("TipsBg")->Rect()->Size(), (Vec2{250, 120}));
    EXPECT_EQ(tip.FindPath("ItemGroup")->Rect()->Size(), (Vec2{100, 120}));
    EXPECT_EQ(tip.FindPath("Item0/TextNum")->Get<Label>()->Text(), "x5");
    EXPECT_FALSE(tip.FindPath("Item1")->IsActive());
    UI::OnClickCloseRewardTip();
    EXPECT_FALSE(tip.IsActive());
}

struct Row : UIListItem {
    using UIListItem::UIListItem;
    void OnUpdate() override { ++updates; }

    int updates = 0;
};

// The name has to match the layout given to the fixture, and the path has to be a node that the
// fixture creates.
class MapWindow final : public UI {
    std::string GetUIName() const override { return "UIMap"; }
    std::string GetPrefabRenderNodePath() const override { return "UI/PopUp"; }
};

class MapWindowTest : public WindowTest {
protected:
    MapWindowTest() : WindowTest({"UIMap"}) {}
};

TEST_F(MapWindowTest, ShowsItselfAndUpdatesItsRows)
{
    const Ref<MapWindow> window = windows.Create<MapWindow>();
    const auto row = std::make_shared<Row>(world.AddRoot("Row"));
    window->AddListItem(row);
    // The row is already in the list, but a window that was created and not shown must not update
    // it.
    Run(0.4);
    EXPECT_EQ(row->updates, 0);
    window->Show();
    Run(0.4);
    EXPECT_EQ(window->State(), WindowState::Show);
    EXPECT_GT(row->updates, 0);
}

} // namespace
} // namespace fernhill
