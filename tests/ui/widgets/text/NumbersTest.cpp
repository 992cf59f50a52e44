#include "ui/widgets/WidgetTest.h"

#include "ui/widgets/layout/SplitSlider.h"
#include "ui/widgets/text/NumberDrawer.h"

namespace fernhill {
namespace {

// What stands in a row of pictures, from the left, with the place of each: "1@-10 2@10".
template <class Picture>
std::string Row(const Node& node)
{
    std::vector<Ref<Picture>> pictures = node.GetAllInChildren<Picture>();
    std::sort(pictures.begin(), pictures.end(),
              [](const auto& a, const auto& b) { return a->GetNode().Position().x < b->GetNode().Position().x; });
    std::string row;
    for (const Ref<Picture>& picture : pictures)
        row += (row.empty() ? "" : " ") + picture->GetSprite()->name + "@" +
               std::to_string(int(picture->GetNode().Position().x));
    return row;
}

std::string Slots(int count, const std::string& type)
{
    std::string slots;
    for (int i = 0; i < count; ++i)
        slots += (i ? ", " : "") + std::string(R"({"name": "Slot)") + std::to_string(i) +
                 R"(", "components": [{"type": ")" + type + "\"}]}";
    return R"(, "children": [)" + slots + "]";
}

class NumbersTest : public WidgetTest {
protected:
    NumbersTest() : WidgetTest({"0", "1", "2", "3", "4", "5", "6", "7", "8", "9", "-", "X", ":"}) {}
};

TEST_F(NumbersTest, DigitsAreAlignedAndCutToTheirSlots)
{
    const std::string three = R"("numbers": ["Slot0", "Slot1", "Slot2"])";
    const struct {
        const char* fields;
        int number;
        const char* row;
    } cases[] = {
        {"", 7, "7@0"},
        {"", 42, "4@-10 2@10"},
        {"", 0, "0@0"},
        {"", 1042, "4@-10 2@10"},
        {"", 1000, "0@-20 0@0 0@20"},
        {R"(, "align": 0)", 42, "4@0 2@20"},
        {R"(, "align": 1, "interval": 30)", 142, "1@-60 4@-30 2@0"},
        {R"(, "align": 3)", 42, "2@0 4@0"},
        {R"(, "zeros": true)", 7, "0@-20 0@0 7@20"},
        {R"(, "zeros": true)", 0, "0@-20 0@0 0@20"},
    };
    for (const auto& c : cases) {
        NumberDrawer& drawer = Part<NumberDrawer>("NumberDrawer", three + c.fields, Slots(3, "SpriteRenderer"));
        drawer.SetNumberRapid(c.number);
        EXPECT_EQ(Row<SpriteRenderer>(drawer.GetNode()), c.row) << c.number << c.fields;
    }
    NumberDrawer& price = Part<NumberDrawer>("NumberDrawer", three, Slots(3, "SpriteRenderer"));
    price.SetNumberX(42);
    EXPECT_EQ(Row<SpriteRenderer>(price.GetNode()), "X@-20 4@0 2@20");
}

TEST_F(NumbersTest, SignedNumbersUseAsManyPicturesAsTheyNeed)
{
    const struct {
        int align, number;
        const char* row;
    } cases[] = {{2, -12, "-@-20 1@0 2@20"},
                 {2, 0, "0@0"},
                 {1, 305, "3@-50 0@-30 5@-10"},
                 {0, 12345, "1@10 2@30 3@50 4@70 5@90"}};
    for (const auto& c : cases) {
        const std::string align = R"("align": )" + std::to_string(c.align);
        NumberDrawerSR& world = Part<NumberDrawerSR>("NumberDrawerSR", align, Slots(5, "SpriteRenderer"));
        world.SetNumberRapid(c.number);
        EXPECT_EQ(Row<SpriteRenderer>(world.GetNode()), c.row);
        NumberDrawerUGUI& interface = Part<NumberDrawerUGUI>("NumberDrawerUGUI", align, Slots(5, "Image"));
        interface.SetNumberRapid(c.number);
        EXPECT_EQ(Row<Image>(interface.GetNode()), c.row);
    }
}

TEST_F(NumbersTest, ANumberDrawersFastThenSlowAndTellsItsEndOnce)
{
    first_layer::NumberDrawer& drawer = Part<first_layer::NumberDrawer>("first_layer.NumberDrawer");
    drawer.SetNumberRapid(0);
    int ended = 0;
    drawer.OnNumberChangeFinished = [&] { ++ended; };
    drawer.SetNumber(100, 1);
    Run(0.5);
    EXPECT_GT(drawer.GetNumber(), 30);
    EXPECT_LT(drawer.GetNumber(), 100);
    drawer.GetNode().SetActive(false);
    Run(10);
    drawer.GetNode().SetActive(true); // it was away for longer than it had left
    Run(0.1);
    EXPECT_EQ(drawer.GetNumber(), 100);
    EXPECT_EQ(ended, 1);

    drawer.SetSpaceNumber(3, 1, 0.2f);
    EXPECT_EQ(drawer.GetNumber(), 3);
    Run(1);
    EXPECT_EQ(drawer.GetNumber(), 1);
    EXPECT_EQ(ended, 1);

    drawer.OnNumberChangeFinished = [&] { ++ended; };
    drawer.SetNumber(50, 1);
    Run(0.2);
    drawer.SetNumber(7, 0);
    EXPECT_EQ(ended, 2);
    Run(2);
    EXPECT_EQ(drawer.GetNumber(), 7) << "the last word counts";
    drawer.SetNumber(50, 0.1f);
    Run(1);
    EXPECT_EQ(drawer.GetNumber(), 50);
}

TEST_F(NumbersTest, ClocksKeepTheSpaceOfWhatTheyLeaveOut)
{
    const struct {
        const char* mode;
        int seconds;
        const char* row;
    } cases[] = {
        {"Min_Sec", 65, "0@0 1@20 :@30 0@40 5@60"},
        {"Hour_Min_Sec", 65, "0@40 1@60 :@70 0@80 5@100"},
        {"Hour_Min_Sec", 3 * 3600, "3@20 :@30 0@40 0@60 :@70 0@80 0@100"},
        {"Hour_Min_Sec", 123 * 3600, "1@0 2@20 3@40 :@50 0@60 0@80 :@90 0@100 0@120"},
    };
    for (const auto& c : cases) {
        TimeNumberUGUI& clock = Part<TimeNumberUGUI>(
            "TimeNumberUGUI", std::string(R"("colon": ":", "colonInterval": 10, "mode": ")") + c.mode + "\"",
            Slots(10, "Image"));
        clock.SetSecond(c.seconds);
        Run(0.1);
        EXPECT_EQ(Row<Image>(clock.GetNode()), c.row) << c.mode << " " << c.seconds;
    }
}

TEST_F(NumbersTest, ProgressInStepsShowsWhatIsDoneAndWhatIsNext)
{
    const struct {
        int total, current;
        float alpha, normal;
        size_t splits;
    } cases[] = {{5, 3, 0.6f, 0.4f, 3}, {5, 0, 1, 0, 0},    {1, 1, 0, 1, 0},
                 {8, 8, 1, 0.875f, 8},  {5, 1, 0.2f, 0, 1}, {0, 0, 1, 0, 0}};

    Node& bar = Build(R"({"name": "Bar", "rect": {}, "components": [{"type": "SplitSlider"}], "children": [
        {"name": "SliderAlpha", "rect": {}, "components": [{"type": "Image", "mode": "Filled"}]},
        {"name": "SliderNormal", "rect": {}, "components": [{"type": "Image", "mode": "Filled"}]},
        {"name": "Layout", "rect": {"size": [420, 20]}, "components": [{"type": "LineLayout", "spacing": 5}]},
        {"name": "Split", "rect": {"size": [9, 20]}}]})");
    Node& sprites = Build(R"({"name": "Bar", "components": [{"type": "SplitSliderSpriteRender"}], "children": [
        {"name": "SliderAlpha", "components": [{"type": "SpriteRenderer", "mode": "Sliced", "size": [4, 1]}]},
        {"name": "SliderNormal", "components": [{"type": "SpriteRenderer", "mode": "Sliced", "size": [4, 1]}]},
        {"name": "Layout"}, {"name": "Split"}]})");
    const auto shown = [](const Node& layout) {
        return std::count_if(layout.Children().begin(), layout.Children().end(),
                             [](const Node* split) { return split->IsActive(); });
    };
    for (const auto& c : cases) {
        bar.Get<SplitSlider>()->SetSlider(c.total, c.current);
        EXPECT_FLOAT_EQ(bar.FindPath("SliderAlpha")->Get<Image>()->FillAmount(), c.alpha);
        EXPECT_FLOAT_EQ(bar.FindPath("SliderNormal")->Get<Image>()->FillAmount(), c.normal);
        EXPECT_EQ(size_t(shown(*bar.FindPath("Layout"))), c.splits);

        sprites.Get<SplitSlider>()->SetSlider(c.total, c.current);
        EXPECT_FLOAT_EQ(sprites.FindPath("SliderAlpha")->Get<SpriteRenderer>()->Size().x, 4 * c.alpha);
        EXPECT_EQ(size_t(shown(*sprites.FindPath("Layout"))), c.splits);
    }
    bar.Get<SplitSlider>()->SetSlider(5, 2);
    Run(0.1);
    EXPECT_EQ(bar.FindPath("Layout")->Child(1)->Rect()->AnchoredPosition().x, 85 + 40) << "lies over the second step";
    EXPECT_EQ(bar.FindPath("Layout")->ChildCount(), 8u) << "they are kept";

    // A copy of one in use, as lists make them.
    sprites.Get<SplitSlider>()->SetSlider(4, 3);
    Node& copy = sprites.Copy();
    copy.Get<SplitSlider>()->SetSlider(4, 2);
    EXPECT_EQ(shown(*copy.FindPath("Layout")), 2);
    EXPECT_FLOAT_EQ(copy.FindPath("SliderAlpha")->Get<SpriteRenderer>()->Size().x, 2);
}

} // namespace
} // namespace fernhill
