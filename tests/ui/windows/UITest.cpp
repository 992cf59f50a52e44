#include "ui/windows/UIManager.h"

#include "engine/canvas/Install.h"
#include "engine/scene/Install.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"

#include <gtest/gtest.h>

namespace fernhill {
namespace {

class UITest : public testing::Test {
protected:
    UITest()
    {
        InstallScene();
        InstallCanvas();
    }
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
    EXPECT_EQ(tip.FindPath("TipsBg")->Rect()->Size(), (Vec2{250, 120}));
    EXPECT_EQ(tip.FindPath("ItemGroup")->Rect()->Size(), (Vec2{100, 120}));
    EXPECT_EQ(tip.FindPath("Item0/TextNum")->Get<Label>()->Text(), "x5");
    EXPECT_FALSE(tip.FindPath("Item1")->IsActive());
    UI::OnClickCloseRewardTip();
    EXPECT_FALSE(tip.IsActive());
}

} // namespace
} // namespace fernhill
