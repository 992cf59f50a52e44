/*
 * Plays touches on a small interface and checks which part gets them: the topmost button, the
 * list, the pager round it or the slider inside it. Play turns a short text into finger events,
 * buttons write their names into clicks, and the tests compare that text with the scroll positions
 * at the end. Other tests ask Canvas::At directly what lies under a point, or let a target destroy
 * and switch off things in the middle of a touch and then tap elsewhere to see that input still
 * works.
 */
#include "engine/canvas/CanvasTest.h"

#include "engine/base/values/Text.h"
#include "engine/canvas/Controls.h"
#include "engine/canvas/Scrolling.h"
#include "engine/device/Desktop.h"

namespace fernhill::engine {
namespace {

// A vertical list of buttons inside a horizontal pager, beside two free buttons that overlap.
class TouchTest : public CanvasTest {
protected:
    TouchTest()
    {
        Node& pages = AddImage(Root(), "Pages", {0, 1000, 1000, 1000});
        pager = pages.Add<PagedScroller>();
        Node& content = Add(pages, "Content", {0, 0, 1000, 1000});
        Node& page = AddImage(content, "Page1", {0, 0, 1000, 1000});
        AddImage(content, "Page2", {0, 0, 1000, 1000});

        Node& rows = AddImage(page, "Rows", {0, 0, 1000, 1000});
        list = rows.Add<ScrollView>();
        // Scrolled halfway, the column begins 500 below the list, which puts Row at 1500 to 1700
        // and Slider at 1300 to 1400 on the screen. The stories touch 1600 and 1350, so they rely
        // on a normalized position of 0.5.
        Node& column = Add(rows, "Content", {0, -1000, 1000, 2000});
        AddButton(column, "Row", {100, 1000, 800, 200}); // in the middle of the list
        Node& slider = AddImage(column, "Slider", {100, 800, 800, 100});
        this->slider = slider.Add<Slider>();

        // The two overlap from x = 300 to 400, where High, added later, lies on top.
        AddButton(Root(), "Low", {100, 100, 300, 200});
        AddButton(Root(), "High", {300, 100, 300, 200});
        Step();
    }

    Button& AddButton(Node& parent, std::string name, Box box)
    {
        Button& button = AddImage(parent, name, box).Add<Button>();
        // The callback outlives this call, so it keeps its own copy of the name.
        button.OnClick({button, [this, name] { clicks += name + " "; }});
        return button;
    }

    // "down 0 100,200 / to 0 100,260 / up 0": finger, place; each step is a frame.
    void Play(std::string_view story)
    {
        // The last place of each finger, for steps that name none. It lives for one call: a story
        // that goes on in a second Play has to give the place again, or the finger counts as being
        // at 0,0.
        std::map<int, Vec2> at;
        for (const std::string& step : Split(story, '/')) {
            const std::vector<std::string> words = Split(Trim(step), ' ');
            const int finger = *ParseInt(words.at(1));
            if (words.size() > 2) {
                const std::vector<std::string> place = Split(words[2], ',');
                at[finger] = {*ParseFloat(place.at(0)), *ParseFloat(place.at(1))};
            }
            const Phase phase = words[0] == "down"     ? Phase::Began
                                : words[0] == "to"     ? Phase::Moved
                                : words[0] == "cancel" ? Phase::Cancelled
                                                       : Phase::Ended;
            Finger1(phase, at[finger], finger);
        }
    }

    std::string clicks;
    Ref<PagedScroller> pager;
    Ref<ScrollView> list;
    Ref<Slider> slider;
};

TEST_F(TouchTest, StoriesOfFingers)
{
    const struct {
        const char* what;
        const char* story;
        const char* clicks;
        const char* moves = ""; // who scrolled
    } cases[] = {
        {"a tap", "down 0 150,200 / up 0", "Low "},
        {"the upper one of two", "down 0 350,200 / up 0", "High "},
        {"a small tremble", "down 0 150,200 / to 0 158,205 / up 0", "Low "},
        {"lifted elsewhere", "down 0 150,200 / to 0 150,900 / up 0", ""},
        {"lifted over a neighbour", "down 0 150,200 / to 0 500,200 / up 0", ""},
        {"away and back, where nothing scrolls", "down 0 150,200 / to 0 150,900 / to 0 160,200 / up 0", "Low "},
        {"taken away by the system", "down 0 150,200 / cancel 0", ""},
        {"beside everything", "down 0 900,500 / up 0", ""},
        {"a tap on a row", "down 0 500,1600 / up 0", "Row "},
        {"up the list", "down 0 500,1600 / to 0 500,1640 / to 0 500,1700 / up 0", "", "list"},
        {"back to where it began", "down 0 500,1600 / to 0 500,1700 / to 0 500,1600 / up 0", "", "list"},
        {"across the list", "down 0 700,1600 / to 0 660,1600 / to 0 500,1610 / up 0", "", "pager"},
        {"a diagonal is vertical", "down 0 500,1600 / to 0 540,1640 / to 0 600,1700 / up 0", "", "list"},
        {"two buttons at once", "down 0 150,200 / down 1 500,200 / up 1 / up 0", "High Low "},
        {"two fingers on one button", "down 0 150,200 / down 1 160,210 / up 1 / up 0", "Low "},
        {"a second finger on a moving list",
         "down 0 500,1600 / to 0 500,1700 / to 0 500,1750 / down 1 300,1900 / to 1 300,1100 / up 1 / up 0", "", "list"},
        {"a finger that comes back", "down 0 150,200 / up 0 / down 0 150,200 / up 0", "Low Low "},
    };
    for (const auto& c : cases) {
        clicks.clear();
        // The cases share one interface. What is left of the last movement is stopped first, or it
        // would carry the list away from the 0.5 set next.
        list->StopMoving();
        list->SetNormalizedPosition({0, 0.5f});
        pager->GoTo(0, 0);
        Step();
        Play(c.story);
        EXPECT_EQ(clicks, c.clicks) << c.what;
        // The column can travel 1000, so 0.02 is 20 units. In the story that goes back to where it
        // began, the first move merely starts the drag and the list follows the way back, about
        // 100 units or 0.1.
        const bool scrolled = std::abs(list->NormalizedPosition().y - 0.5f) > 0.02f;
        EXPECT_EQ(std::string(scrolled ? "list" : "") + (pager->NormalizedPosition().x > 0.02f ? "pager" : ""), c.moves)
            << c.what;
        // Lets list and pager come to rest, after the checks have read the positions that the
        // finger left.
        Step(100);
    }
}

TEST_F(TouchTest, ASliderInAListLeavesVerticalDragsToIt)
{
    list->SetNormalizedPosition({0, 0.5f});
    slider->SetValue(0.25f);
    std::vector<float> told;
    slider->OnChange.Add({*this->slider, [&](float value) { told.push_back(value); }});

    // The slider spans 100 to 900, so x = 500 is (500 - 100) / 800 = 0.5 and x = 700 is 0.75.
    Play("down 0 500,1350 / to 0 700,1350 / up 0");
    EXPECT_FLOAT_EQ(slider->Value(), 0.75f);
    EXPECT_EQ(told, (std::vector<float>{0.5f, 0.75f}));
    EXPECT_FLOAT_EQ(list->NormalizedPosition().y, 0.5f);

    // The press is at 0.5 again, yet the value ends at 0.75 as before, because the drag turns out
    // vertical and goes to the list.
    Play("down 0 500,1350 / to 0 500,1400 / to 0 500,1450 / up 0");
    EXPECT_FLOAT_EQ(slider->Value(), 0.75f);
    EXPECT_NE(list->NormalizedPosition().y, 0.5f);
}

enum class Moment { Press, Begin, Drag, Click };

// A touch target that runs act at one chosen moment of a finger's story. It answers true to the
// press and to the start of a drag, so that the later moments reach it as well.
class Saboteur final : public Component, public TouchTarget {
public:
    Moment moment = Moment::Press;
    std::function<void()> act;

private:
    COMPONENT(Saboteur, Component)
    bool At(Moment now)
    {
        // The function is taken out of the member before it runs, so it acts once and isn't
        // destroyed with the component while it is running. No member may be touched after the
        // call, as this object may be gone by then.
        if (now == moment && act)
            std::exchange(act, nullptr)();
        return true;
    }
    bool OnPress(const Finger&) override { return At(Moment::Press); }
    bool OnBeginDrag(const Finger&) override { return At(Moment::Begin); }
    void OnDrag(const Finger&) override { At(Moment::Drag); }
    void OnClick(const Finger&) override { At(Moment::Click); }
};

// Whatever a callback does to the interface around it, the finger's story ends quietly and the next tap works.
TEST_F(TouchTest, PartsMayGoInTheirOwnCallbacks)
{
    const std::pair<const char*, std::function<void(Node&)>> deeds[] = {
        {"destroy itself", [](Node& node) { node.Destroy(); }},
        {"destroy its parent", [](Node& node) { node.Parent()->Destroy(); }},
        {"switch off", [](Node& node) { node.SetActive(false); }},
        {"switch the parent off and on",
         [](Node& node) { node.Parent()->SetActive(false), node.Parent()->SetActive(true); }},
        {"remove the component", [](Node& node) { node.Get<Saboteur>()->Destroy(); }},
        {"cancel all fingers", [&](Node&) { router.Cancel(); }},
    };
    for (const auto& [what, deed] : deeds) {
        for (const Moment moment : {Moment::Press, Moment::Begin, Moment::Drag, Moment::Click}) {
            Node& box = AddImage(Root(), "Box", {600, 400, 400, 400});
            Node& node = AddImage(box, "Part", {0, 0, 400, 400});
            auto& saboteur = node.Add<Saboteur>();
            saboteur.moment = moment;
            bool done = false;
            // done is set before the deed, which may destroy the node; it proves that the chosen
            // moment really came.
            saboteur.act = [&, deed = deed] { done = true, deed(node); };
            // Turns empty when the deed destroys Box, so the cleanup below can tell whether
            // anything is left.
            const Ref<Node> remains = box;

            // A click needs a finger that stays in place; otherwise the first move of 50 begins
            // the drag and the second continues it.
            Play(moment == Moment::Click ? "down 0 700,500 / up 0"
                                         : "down 0 700,500 / to 0 750,500 / to 0 800,500 / up 0");
            EXPECT_TRUE(done) << what << " at " << int(moment);
            clicks.clear();
            Tap({150, 200});
            EXPECT_EQ(clicks, "Low ") << what << " at " << int(moment);
            if (remains)
                remains->Destroy();
        }
    }
}

TEST_F(TouchTest, WhatLiesOnTopAndTakesTouchesGetsThem)
{
    const Vec2 place{150, 200};
    Node& low = *Root().FindDeep("Low");
    const auto at = [&] {
        const Ref<Node> found = Canvas::At(world, place);
        return found ? found->Name() : "none";
    };
    EXPECT_EQ(at(), "Low");

    Node& window = Add(Root(), "Window", {0, 0, 1000, 1000});
    Node& veil = AddImage(window, "Veil", {0, 0, 1000, 1000});
    EXPECT_EQ(at(), "Veil");
    window.SetAsFirstSibling();
    EXPECT_EQ(at(), "Low");
    window.SetAsLastSibling();

    veil.Get<Image>()->SetTakesTouches(false);
    EXPECT_EQ(at(), "Low");
    veil.Get<Image>()->SetTakesTouches(true);
    veil.SetScale(0);
    EXPECT_EQ(at(), "Low");
    veil.SetScale(1);

    CanvasGroup& group = window.Add<CanvasGroup>();
    group.SetAlpha(0); // invisible things still take touches
    EXPECT_EQ(at(), "Veil");
    group.SetBlocksTouches(false);
    EXPECT_EQ(at(), "Low");
    group.SetBlocksTouches(true);

    // A canvas inside a window may lie below or above everything else; one elsewhere too.
    Canvas& inner = veil.Add<Canvas>();
    EXPECT_EQ(at(), "Veil");
    inner.SetOrder(-1);
    EXPECT_EQ(at(), "Low");
    inner.SetOrder(1);
    EXPECT_EQ(at(), "Veil");
    const Ref<Canvas> other = MakeCanvas("Other");
    AddImage(other->GetNode(), "Tip", {0, 0, 1000, 1000});
    other->SetOrder(2);
    EXPECT_EQ(at(), "Tip");
    other->SetTakesTouches(false);
    EXPECT_EQ(at(), "Veil");
    inner.SetTakesTouches(false);
    EXPECT_EQ(at(), "Low");

    // A mask cuts off what reaches out of it; padding makes a target larger.
    Node& hole = Add(Root(), "Hole", {500, 100, 100, 100});
    hole.Add<Mask>();
    // Wide spans 0 to 600 on the screen and would cover the place, but the mask leaves only 500 to
    // 600 of it.
    Node& wide = AddImage(hole, "Wide", {-500, 0, 600, 200});
    EXPECT_EQ(at(), "Low");
    hole.Get<Mask>()->SetEnabled(false);
    EXPECT_EQ(at(), "Wide");
    wide.Destroy();
    Node& small = AddImage(Root(), "Small", {160, 190, 10, 10});
    EXPECT_EQ(at(), "Low");
    // Small begins at x = 160, ten units beside the place; a padding of 20 moves that edge to 140.
    small.Get<Image>()->SetTouchPadding({20, 20, 20, 20});
    EXPECT_EQ(at(), "Small");
    // Veil and Tip still lie over the place, but their canvases take no touches, so without Low
    // nothing is found.
    low.Destroy();
    small.Destroy();
    EXPECT_EQ(at(), "none");
}

TEST_F(TouchTest, SwitchedOffControlsTakeThePressButDoNothing)
{
    Node& window = AddImage(Root(), "Window", {0, 0, 1000, 1000});
    Button& behind = window.Add<Button>();
    behind.OnClick({behind, [&] { clicks += "Behind "; }});
    Button& button = AddButton(window, "Inner", {600, 600, 200, 200});
    const Vec2 place{700, 700};

    Tap(place);
    button.SetInteractable(false);
    Tap(place);
    button.Click();
    button.SetInteractable(true);
    CanvasGroup& group = window.Add<CanvasGroup>();
    group.SetInteractable(false);
    Tap(place);
    group.SetInteractable(true);
    button.SetGuard([&](Button&, const std::function<void()>& run) { clicks += "guard ", run(); });
    Tap(place);
    button.SetGuard([](Button&, const std::function<void()>&) {});
    Tap(place);
    // The first tap gives Inner, and the guard that runs the action gives guard and Inner. The
    // other three taps and the direct Click add nothing; Behind would appear here if a press fell
    // through to the window.
    EXPECT_EQ(clicks, "Inner guard Inner ");
}

TEST_F(TouchTest, AButtonThatSlidesAwayUnderAStillFingerIsClicked)
{
    Node& low = *Root().Find("Low");
    // Low spans 100 to 300 in height and moves up by 300, away from the finger. Lifted where it
    // was pressed, the finger still clicks; moved by 90 first, it is judged by what lies under it,
    // and Low isn't there.
    for (const char* finger : {"up 0 150,200", "to 0 150,290 / up 0"}) {
        Play("down 0 150,200");
        low.SetPosition(low.Position() + Vec3{0, 300, 0});
        Play(finger);
        low.SetPosition(low.Position() - Vec3{0, 300, 0});
        Step();
    }
    EXPECT_EQ(clicks, "Low ");
}

TEST_F(TouchTest, AButtonUnderTheMouseIsDarkerAlsoWhileItIsPressed)
{
    const Image& button = *Root().Find("High")->Get<Image>();
    const Color usual = button.GetColor();
    // This mouse doesn't belong to the fixture and has to be reset below, or later tests would
    // find it here. At x = 500 it is on High alone, as Low ends at 400.
    Desktop::mouse = Vec2(500, 200);
    Step();
    const Color darker = button.GetColor();
    EXPECT_LT(darker.r, usual.r);
    Play("down 0 500,200");
    EXPECT_EQ(button.GetColor(), darker);
    Play("up 0");
    Desktop::mouse.reset();
    Step();
    EXPECT_EQ(button.GetColor(), usual);
}

} // namespace
} // namespace fernhill::engine
