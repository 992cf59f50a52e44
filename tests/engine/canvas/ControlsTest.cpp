/*
 * Works buttons, toggles, dropdowns, text fields and interfaces built from layout text the way a
 * player or the game would, then reads back the pictures, positions, styles and texts. Each test
 * builds its nodes under the fixture's canvas and pushes touches, keys or text into the input;
 * these take effect in the next Step. Touch helpers step by themselves, while pushed keys and text
 * need a Step before anything is checked.
 */
#include "engine/canvas/CanvasTest.h"

#include "engine/base/values/Text.h"
#include "engine/canvas/Controls.h"
#include "engine/canvas/Install.h"
#include "engine/scene/AnimatedProperties.h"
#include "engine/scene/Template.h"

namespace fernhill::engine {
namespace {

// Sprites live in a library that outlasts the test, so the destructor removes what the constructor
// added under the same name.
class ControlsTest : public CanvasTest {
protected:
    ControlsTest()
    {
        std::vector<Sprite> sprites;
        // Controls find the picture for a state by its suffix: Btn leads to Btn_Pressed,
        // Switch_Off to Switch_On. The sprites need no pixels, since the tests compare names.
        for (const char* name :
             {"Btn", "Btn_Pressed", "Btn_Disabled", "Gold", "Gold_Pressed", "Switch_On", "Switch_Off"}) {
            SpriteData data;
            data.name = name;
            data.size = {100, 100};
            sprites.push_back(std::make_shared<SpriteData>(data));
        }
        SpriteLibrary::Add("ControlsTest", sprites);
    }
    ~ControlsTest() override { SpriteLibrary::Remove("ControlsTest"); }

    static std::string Shown(Node& node)
    {
        const Sprite& sprite = node.Get<Image>()->GetSprite();
        return sprite ? sprite->name : "";
    }
};

TEST_F(ControlsTest, ButtonsShowTheirStateAndGiveBackWhatTheyCovered)
{
    Node& node = AddImage(Root(), "Button", {0, 0, 200, 100});
    Image& image = *node.Get<Image>();
    image.SetSprite("Btn");
    Node& label = AddImage(node, "Label", {50, 20, 100, 60});
    Button& button = node.Add<Button>();
    const Vec2 place{50, 50};

    Finger1(Phase::Began, place);
    EXPECT_EQ(Shown(node), "Btn_Pressed");
    // Pressing lowers the button's children by 7 units, here from 20 to 13, and release raises
    // them again.
    EXPECT_EQ(label.Position().y, 13);
    Finger1(Phase::Ended, place);
    EXPECT_EQ(Shown(node), "Btn");
    EXPECT_EQ(label.Position().y, 20);

    // The click handler may give it another picture, also while it is pressed.
    Finger1(Phase::Began, place);
    // Both are set while the press still covers the old values. Release must keep them and not
    // bring back Btn and 20.
    image.SetSprite("Gold");
    label.SetPosition({50, 40, 0});
    Finger1(Phase::Ended, place);
    EXPECT_EQ(Shown(node), "Gold");
    EXPECT_EQ(label.Position().y, 40);

    Finger1(Phase::Began, place);
    EXPECT_EQ(Shown(node), "Gold_Pressed");
    // Switching the node off ends the press without a lifted finger, so the covered picture
    // returns at once. The late Ended below must not shift the label a second time.
    node.SetActive(false);
    EXPECT_EQ(Shown(node), "Gold");
    node.SetActive(true);
    Finger1(Phase::Ended, place);
    EXPECT_EQ(label.Position().y, 40);

    // The layout's pictures belong to each other; one that the game put there has its own.
    button.SetSprites(SpriteLibrary::Find("Btn"), SpriteLibrary::Find("Btn_Pressed"),
                      SpriteLibrary::Find("Btn_Disabled"));
    image.SetSprite("Gold");
    // Going off and on must not put Btn back over the game's picture.
    node.SetActive(false);
    node.SetActive(true);
    Finger1(Phase::Began, place);
    EXPECT_EQ(Shown(node), "Gold_Pressed");
    Finger1(Phase::Ended, place);
    EXPECT_EQ(Shown(node), "Gold");

    image.SetSprite("Btn");
    button.SetInteractable(false);
    EXPECT_EQ(Shown(node), "Btn_Disabled");
    button.SetInteractable(true);
    EXPECT_EQ(Shown(node), "Btn");
    CanvasGroup& group = Root().Add<CanvasGroup>();
    // A group further up turns the button off although its own switch stays on; without the group
    // that switch counts again.
    group.SetInteractable(false);
    EXPECT_EQ(Shown(node), "Btn_Disabled");
    group.Destroy();
    EXPECT_EQ(Shown(node), "Btn");
}

TEST_F(ControlsTest, TextsOfAButtonThatIsOffWearTheColoursForThat)
{
    InstallCanvas();
    Label::DefineStyle("Off", {.color = {0.3f, 0.3f, 0.3f, 1}});
    const auto layout = Value::Parse(R"({"name":"Button","rect":{"size":[200,100]},
        "components":[{"type":"Image"},{"type":"Button","disabledPaint":"Off"}],
        "children":[{"name":"Text","rect":{},"components":[{"type":"Label","text":"Buy"}]}]})");
    Node& node = NodeTemplate::Build(layout, Root());
    const Ref<Label> label = node.GetInChildren<Label>();
    label->SetStyle({.size = 50, .color = {1, 1, 1, 1}, .edge = 2});

    node.Get<Button>()->SetInteractable(false);
    // The paint for a button that is off replaces colour and edge but not size: the edge goes from
    // 2 to 0, as Off names none, and the size stays 50. The label's own style is kept underneath
    // and shows again afterwards.
    EXPECT_EQ(label->ShownStyle().color.r, 0.3f);
    EXPECT_EQ(label->ShownStyle().edge, 0);
    EXPECT_EQ(label->ShownStyle().size, 50);
    node.Get<Button>()->SetInteractable(true);
    EXPECT_EQ(label->ShownStyle().color.r, 1);
    EXPECT_EQ(label->ShownStyle().edge, 2);
}

TEST_F(ControlsTest, TogglesAndDropdownsTellWhatWasChosen)
{
    Node& node = AddImage(Root(), "Switch", {0, 0, 100, 100});
    node.Get<Image>()->SetSprite("Switch_Off");
    Toggle& toggle = node.Add<Toggle>();
    std::string told;
    toggle.OnChange.Add({toggle, [&](bool on) { told += ToText(on) + " "; }});
    Tap({50, 50});
    EXPECT_EQ(Shown(node), "Switch_On");
    // The toggle is on already, so this tells nothing, and the last call asks for silence with
    // false. Only the two taps are told.
    toggle.SetOn(true);
    Tap({50, 50});
    toggle.SetOn(true, false);
    EXPECT_EQ(told, "True False ");

    Node& field = AddImage(Root(), "Language", {200, 0, 200, 100});
    Add(field, "Label", {0, 0, 200, 100}).Add<Label>();
    Node& list = AddImage(field, "List", {0, 100, 200, 300});
    Node& content = Add(list, "Content", {0, 0, 200, 300});
    // The dropdown makes a row for each text from this one option.
    AddImage(content, "Option", {0, 0, 200, 100}).AddChild("Name").Add<Label>();
    AddImage(Root(), "Above", {200, 100, 200, 300}); // stands in front of the list until that opens
    Dropdown& dropdown = field.Add<Dropdown>();
    dropdown.SetOptions({"English", "Deutsch", "Polski"});
    told.clear();
    dropdown.OnChange.Add({dropdown, [&](int index) { told += ToText(index) + " "; }});
    EXPECT_FALSE(list.IsActive());

    Tap({300, 50});
    ASSERT_TRUE(dropdown.IsOpen());
    // No layout arranges the rows, so they are placed by hand. The content begins at 100 on the
    // canvas, which puts the third row at 300 to 400, where the tap at 350 chooses index 2.
    for (int i = 0; i < 3; ++i)
        content.Child(size_t(i))->Rect()->SetAnchoredPosition({0, float(i) * 100});
    Tap({300, 350});
    EXPECT_FALSE(dropdown.IsOpen());
    EXPECT_EQ(field.FindPath("Label")->Get<Label>()->Text(), "Polski");
    Tap({300, 50});
    // A tap elsewhere closes the list without a choice, so nothing is added to what was told.
    Tap({800, 800});
    EXPECT_FALSE(dropdown.IsOpen());
    EXPECT_EQ(told, "2 ");
}

TEST_F(ControlsTest, ATextFieldTakesWhatIsTyped)
{
    Node& node = AddImage(Root(), "Name", {0, 0, 500, 100});
    TextField& field = node.Add<TextField>();
    field.SetPlaceholder("Your name");
    int ends = 0;
    field.OnEndEdit.Add({field, [&](const std::string&) { ++ends; }});

    // Keys: < > left and right, B backspace, D delete, H home, E end; the rest is typed.
    const struct {
        const char* keys;
        const char* text;
        // Counted in code points: the astronaut is woman, joiner and rocket, so the cursor stands
        // at 3 behind her. Arrows and backspace still take such a group as one letter, and B
        // removes the thumb together with its skin tone.
        int cursor;
        // 0 means no limit. With 4, what is typed beyond the fourth letter is dropped.
        int limit = 0;
    } cases[] = {
        {"Rose", "Rose", 4},
        {"Rse<<o", "Rose", 2},
        {"RoseBB", "Ro", 2},
        {"BB", "", 0},
        {"HDabcHDE!", "bc!", 3},
        {"Zoë<Bö", "Zöë", 2},
        {"a<b>c", "bac", 3},
        {"long name", "long", 4, 4},
        {"👩‍🚀👍🏽B", "👩‍🚀", 3},
        {"👩‍🚀x<<y", "y👩‍🚀x", 1},
    };
    for (const auto& c : cases) {
        field.SetLimit(c.limit);
        field.SetText("");
        Tap({50, 50});
        ASSERT_TRUE(field.IsFocused());
        // All events of a case wait in the input until the one Step below, so keys and text must
        // keep their common order: in Rse<<o the arrows have to act before the o.
        for (const char32_t key : ToUtf32(c.keys)) {
            const std::map<char32_t, Key> keys{{'<', Key::Left},   {'>', Key::Right}, {'B', Key::Backspace},
                                               {'D', Key::Delete}, {'H', Key::Home},  {'E', Key::End}};
            if (const auto found = keys.find(key); found != keys.end()) {
                input.PushKey(found->second, true);
                input.PushKey(found->second, false);
            } else {
                input.PushText(ToUtf8({&key, 1}));
            }
        }
        Step();
        EXPECT_EQ(field.Text(), c.text) << c.keys;
        EXPECT_EQ(field.Cursor(), c.cursor) << c.keys;
    }

    // Neither SetText nor another tap on the focused field ends the editing.
    EXPECT_EQ(ends, 0);
    Tap({800, 800});
    EXPECT_FALSE(field.IsFocused());
    EXPECT_EQ(ends, 1);
    input.PushText("lost");
    Step();
    EXPECT_EQ(field.Text(), "y👩‍🚀x");
    Tap({50, 50});
    // A field that is switched off loses the focus, which ends the editing too.
    node.SetActive(false);
    EXPECT_EQ(ends, 2);

    // The first click selects the text, which stays so when the focus goes and comes back.
    node.SetActive(true);
    Tap({50, 50});
    field.Unfocus();
    field.Focus();
    Step(20);       // or it would be a double click
    Tap({490, 50}); // beside the text
    input.PushText("Coco");
    Step();
    EXPECT_EQ(field.Text(), "Coco");
    Step(20);
    // A single click in a field that already has the focus sets the cursor, here in front of the
    // first letter.
    Tap({1, 50});
    input.PushText("x");
    Step();
    EXPECT_EQ(field.Text(), "xCoco");
    Step(20);
    // Two taps without a pause are a double click and select the word, so Kiki replaces xCoco and
    // is not put before it.
    Tap({1, 50});
    Tap({1, 50});
    input.PushText("Kiki");
    Step();
    EXPECT_EQ(field.Text(), "Kiki");
    input.PushText("\x01"); // Ctrl-A
    Step();
    input.PushKey(Key::Backspace, true);
    Step();
    EXPECT_EQ(field.Text(), "");
    field.Unfocus(); // while `ends` still lives
}

TEST_F(ControlsTest, LayoutsBuildTheInterfaceAndClipsMoveIt)
{
    // Layouts name their components as text, so the types must be installed before Build can make
    // them.
    InstallCanvas();
    for (const std::string& name : ComponentTypes::Names())
        EXPECT_TRUE(ComponentTypes::Create(name)) << name;

    TextStyle title;
    title.color = {1, 1, 1, 1};
    title.size = 60;
    Label::DefineStyle("Title", title);
    Node& node = NodeTemplate::Build(Value::Parse(R"({
        "name": "Panel",
        "components": [{"type": "Image", "sprite": "Gold", "color": "#FFFFFF80", "mode": "Filled", "fill": "Radial360", "amount": 0.5}],
        "children": [
            {"name": "Plain", "components": [{"type": "Label", "text": "Hello", "style": "Title"}]},
            {"name": "Red", "components": [{"type": "Label", "text": "Hello", "style": "Title", "color": "#FF0000", "size": 30}]},
            {"name": "Inner", "components": [{"type": "Canvas", "order": 5}, {"type": "Button", "target": "../Plain"}]}
        ]})"),
                                     Root());
    const Image& image = *node.Get<Image>();
    EXPECT_EQ(Shown(node), "Gold");
    // The hex alpha 80 is 128 of 255, about 0.502, hence the tolerance.
    EXPECT_NEAR(image.Alpha(), 0.5f, 0.01f);
    EXPECT_EQ(node.FindPath("Inner")->Get<Canvas>()->Order(), 5);

    // A copy shows the same, also what was changed after the layout.
    node.FindPath("Plain")->Get<Label>()->SetText("Changed");
    // The copy's button must point to the Plain inside the copy, not to the original one, so the
    // target is compared within each tree.
    for (const Ref<Node> each : {Ref<Node>(node), Ref<Node>(node.Copy(Root()))}) {
        const Ref<Label> plain = each->FindPath("Plain")->Get<Label>(), red = each->FindPath("Red")->Get<Label>();
        EXPECT_EQ(plain->Text(), "Changed");
        EXPECT_EQ(plain->GetColor(), title.color);
        EXPECT_EQ(red->GetColor(), (Color{1, 0, 0, 1}));
        // Red overrides the style's size of 60 with 30, so Plain is about twice as high; 1.5
        // leaves room for rounding.
        EXPECT_GT(plain->NaturalSize().y, 1.5f * red->NaturalSize().y);
        EXPECT_EQ(each->FindPath("Inner")->Get<Button>()->Target(), plain);
    }

    const AnimatedProperty* alpha = AnimatedProperties::Find("alpha");
    ASSERT_TRUE(alpha);
    EXPECT_TRUE(alpha->Write(node, 0.25f));
    EXPECT_FLOAT_EQ(image.Alpha(), 0.25f);
    // The same property now writes to the group and leaves the image at its 0.25.
    CanvasGroup& group = node.Add<CanvasGroup>();
    EXPECT_TRUE(alpha->Write(node, 0.75f));
    EXPECT_FLOAT_EQ(group.Alpha(), 0.75f);
    EXPECT_FLOAT_EQ(image.Alpha(), 0.25f);
}

} // namespace
} // namespace fernhill::engine
