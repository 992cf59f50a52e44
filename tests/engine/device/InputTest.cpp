/*
 * Checks how raw fingers, keys, text and wheel turns become events, and how the window feeds them
 * in. Input collects what is pushed and tells it when the frame steps, so each test pushes first
 * and steps afterwards. Most cases compare one string that Diary builds from the events, which
 * pins their order as well as their number. The window tests draw offscreen and send SDL events
 * through the same path.
 */
#include "engine/device/Input.h"
#include "engine/base/values/Text.h"
#include "engine/device/Window.h"

#include <SDL.h>
#include <SDL_opengles2.h>
#include <gtest/gtest.h>

using namespace fernhill::engine;
using Phase = Finger::Phase;

namespace {

// Writes down what the input tells, one word an event and a '|' after each frame.
struct Diary : Object {
    // Declared before input, which is constructed with a reference to it.
    Frame frame;
    Input input{frame};
    std::string text;

    Diary()
    {
        // Builds a listener that writes its word and the finger's index, such as "down0 ".
        const auto note = [this](const char* what) {
            return Callback<const Finger&>(this,
                                           [this, what](const Finger& f) { text += what + ToText(f.index) + ' '; });
        };
        input.OnFingerDown.Add(note("down"));
        input.OnFingerTap.Add(note("tap"));
        input.OnFingerUpdate.Add(note("update"));
        input.OnFingerUp.Add(note("up"));
        input.OnZoom.Add(
            {this, [this](float factor, Vec2) { text += "zoom" + ToText(std::round(factor * 10) / 10) + ' '; }});
        input.OnKey.Add({this, [this](Key key) { text += "key" + ToText(int(key)) + ' '; }});
        input.OnText.Add({this, [this](const std::string& typed) { text += "text:" + typed + ' '; }});
        // Places above y = 1000 count as interface, the rest as map; the cases choose their
        // coordinates by this line.
        input.SetInterfaceTest([](Vec2 place) { return place.y > 1000; });
        // Noted once a frame, so "clicks" also shows where the interface's turn falls among the
        // other events.
        input.SetInterfaceStep({this, [this] { text += "clicks "; }});
    }

    void Step(double seconds = 0.02)
    {
        // The events are told inside Step, so the '|' written after it closes the frame they
        // belong to.
        frame.Step(seconds);
        text += "| ";
    }
};

} // namespace

TEST(Input, TellsEachGestureInOrder)
{
    // A script for a fresh diary, and the complete text it must leave.
    struct Case {
        const char* name;
        std::function<void(Diary&)> play;
        const char* expected;
    };
    const Case cases[] = {
        {"down and up within one frame is a whole tap",
         [](Diary& d) {
             // Both events arrive before the first step, yet down and up are told in separate
             // frames, so code that looks once a frame still sees the finger. The third step shows
             // that nothing is left over.
             d.input.PushFinger(0, Phase::Began, {10, 10});
             d.input.PushFinger(0, Phase::Ended, {10, 10});
             d.Step(), d.Step(), d.Step();
         },
         "down0 update0 clicks | tap0 update0 up0 clicks | clicks | "},
        {"two quick taps within one frame are two taps",
         [](Diary& d) {
             // The second press waits until the first has been lifted: four events spread over
             // four frames, one down or up in each.
             for (int i = 0; i < 2; ++i) {
                 d.input.PushFinger(0, Phase::Began, {10, 10});
                 d.input.PushFinger(0, Phase::Ended, {10, 10});
             }
             d.Step(), d.Step(), d.Step(), d.Step();
         },
         "down0 update0 clicks | tap0 update0 up0 clicks | down0 update0 clicks | tap0 update0 up0 clicks | "},
        {"a finger that came back to its start has still moved",
         [](Diary& d) {
             d.input.PushFinger(0, Phase::Began, {10, 10});
             d.Step();
             // The finger goes 80 units away and back within one frame. Comparing only the start
             // with the end would find no movement and call this a tap.
             d.input.PushFinger(0, Phase::Moved, {90, 10});
             d.input.PushFinger(0, Phase::Moved, {10, 10});
             d.input.PushFinger(0, Phase::Ended, {10, 10});
             d.Step();
         },
         "down0 update0 clicks | update0 up0 clicks | "},
        {"a long press is no tap, nor is a cancelled one",
         [](Diary& d) {
             d.input.PushFinger(0, Phase::Began, {10, 10});
             // Held for 0.02 + 0.3 + 0.3 = 0.62 seconds, which is too long for a tap.
             d.Step(), d.Step(0.3), d.Step(0.3);
             d.input.PushFinger(0, Phase::Ended, {10, 10});
             // Finger 1 goes down in the frame that lifts finger 0, so for that frame both are
             // updated, and the down is told before either update.
             d.input.PushFinger(1, Phase::Began, {10, 10});
             d.Step();
             d.input.PushFinger(1, Phase::Cancelled, {10, 10});
             d.Step();
         },
         "down0 update0 clicks | update0 clicks | update0 clicks | down1 update0 up0 update1 clicks | update1 up1 "
         "clicks | "},
        {"two fingers on the map zoom, one of them on the interface doesn't",
         [](Diary& d) {
             // The fingers start 100 apart in the first round and end 200 apart, which gives a
             // zoom of 2. In the second round finger 1 stands at y = 1010, on the interface, so
             // the same movement zooms nothing. Finger 0 never moves and is a tap both times.
             for (const float y : {10.0f, 1010.0f}) {
                 d.input.PushFinger(0, Phase::Began, {100, 10});
                 d.input.PushFinger(1, Phase::Began, {200, y});
                 d.Step();
                 d.input.PushFinger(1, Phase::Moved, {300, y});
                 d.Step();
                 d.input.PushFinger(0, Phase::Ended, {100, 10});
                 d.input.PushFinger(1, Phase::Ended, {300, y});
                 d.Step();
             }
         },
         "down0 down1 update0 update1 clicks | update0 update1 zoom2 clicks | tap0 update0 up0 update1 up1 clicks | "
         "down0 down1 update0 update1 clicks | update0 update1 clicks | tap0 update0 up0 update1 up1 clicks | "},
        {"the second press of a double-click doesn't reach what a window has covered, one elsewhere does",
         [](Diary& d) {
             // The first tap closes the window at x = 10. The press at 12 is close enough to be
             // the second half of a double-click and is swallowed, leaving two frames with nothing
             // but clicks. The press at 90 is far enough away to count.
             bool isOpen = true;
             d.input.SetInterfaceTest([&](Vec2) { return isOpen; });
             for (const float x : {10.0f, 12.0f, 90.0f}) {
                 d.input.PushFinger(0, Phase::Began, {x, 10});
                 d.input.PushFinger(0, Phase::Ended, {x, 10});
                 d.Step(), d.Step();
                 isOpen = false;
             }
         },
         "down0 update0 clicks | tap0 update0 up0 clicks | clicks | clicks | "
         "down0 update0 clicks | tap0 update0 up0 clicks | "},
        {"the wheel zooms the map, not what lies over it",
         [](Diary& d) {
             // Two turns in one frame: the one at y = 10 lies on the map and zooms, the one at y =
             // 1010 lies on the interface and doesn't.
             d.input.PushWheel({0, 1}, {10, 10});
             d.input.PushWheel({0, 1}, {10, 1010});
             d.Step();
         },
         "zoom1.1 clicks | "},
        {"keys repeat, and text comes only while a field asks for it",
         [](Diary& d) {
             // No field has asked for text yet, so this is dropped and doesn't turn up after
             // StartText either.
             d.input.PushText("lost");
             d.Step();
             d.input.StartText({});
             d.input.PushText("ä");
             // Two presses without a release, as a held key sends them, are told as two events.
             // Text and keys come after the clicks of their frame.
             d.input.PushKey(Key::Enter, true);
             d.input.PushKey(Key::Enter, true);
             d.Step();
         },
         "clicks | clicks text:ä key1 key1 | "},
        {"a listener's error doesn't keep the finger down",
         [](Diary& d) {
             // Added after the diary's own listener, so "update0" is still written before the
             // throw. The up must come all the same, or the finger would stay down for good.
             d.input.OnFingerUpdate.Add([](const Finger&) { throw GameError("a bad listener, on purpose"); });
             d.input.PushFinger(0, Phase::Began, {10, 10});
             d.input.PushFinger(0, Phase::Ended, {10, 10});
             d.Step(), d.Step();
         },
         "down0 update0 clicks | tap0 update0 up0 clicks | "},
    };
    for (const Case& c : cases) {
        // A new diary for each case, so no finger, key or open text field carries over.
        Diary diary;
        c.play(diary);
        EXPECT_EQ(diary.text, c.expected) << c.name;
    }
}

TEST(Input, KeysArePressedForOneFrameAndHeldUntilReleased)
{
    Frame frame;
    Input input(frame);
    input.PushKey(Key::Back, true);
    frame.Step(0.02);
    EXPECT_TRUE(input.IsPressed(Key::Back) && input.IsHeld(Key::Back));
    frame.Step(0.02);
    EXPECT_TRUE(!input.IsPressed(Key::Back) && input.IsHeld(Key::Back));
    input.PushKey(Key::Back, false);
    frame.Step(0.02);
    EXPECT_FALSE(input.IsHeld(Key::Back));

    // Who types means the text field.
    input.StartText({});
    // The listener closes the field while the key is being told. The key must still not count as
    // pressed in that frame, or the same Back would also act on what lies behind the field; that
    // it is held remains true.
    input.OnKey.Add([&](Key) { input.StopText(); });
    input.PushKey(Key::Back, true);
    frame.Step(0.02);
    EXPECT_TRUE(!input.IsPressed(Key::Back) && input.IsHeld(Key::Back));
}

TEST(Window, DrawsOffscreenAndFeedsTheMouseFromTheLowerLeftCorner)
{
    Frame frame;
    Input input(frame);
    const std::unique_ptr<Window> window = Window::Open(frame, {.width = 300, .height = 600, .offscreen = true});
    window->Feed(input);
    ASSERT_TRUE(window->HasContext());
    int resized = 0;
    window->OnResize.Add([&] { ++resized; });
    frame.Step(0.02);
    // The first step may report the opening size, so counting starts after it.
    resized = 0;

    window->Resize(400, 800);
    frame.Step(0.02);
    EXPECT_EQ(window->Size(), (Vec2{400, 800}));
    EXPECT_EQ(resized, 1);

    EXPECT_TRUE(std::string_view(reinterpret_cast<const char*>(glGetString(GL_VERSION))).starts_with("OpenGL ES 3"));
    glViewport(0, 0, 400, 800);
    glClearColor(1, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT);
    uint8_t pixel[4] = {};
    // The last column and row of 400 x 800, which lie outside the first surface of 300 x 600.
    glReadPixels(399, 799, 1, 1, GL_RGBA, GL_UNSIGNED_BYTE, pixel); // inside only when the surface has grown
    EXPECT_EQ(pixel[0], 255);

    SDL_Event press = {.type = SDL_MOUSEBUTTONDOWN};
    press.button.button = SDL_BUTTON_LEFT;
    press.button.x = 30;
    // SDL counts y from the top, Input from the bottom: 800 - 100 = 700.
    press.button.y = 100;
    SDL_PushEvent(&press);
    frame.Step(0.02);
    ASSERT_EQ(input.Fingers().size(), 1u);
    EXPECT_EQ(input.Fingers()[0].position, (Vec2{30, 700}));

    // A window that loses the keyboard to another one may never hear of the button again.
    SDL_Event left = {.type = SDL_WINDOWEVENT};
    left.window.event = SDL_WINDOWEVENT_FOCUS_LOST;
    SDL_PushEvent(&left);
    frame.Step(0.02);
    // The finger ends as cancelled, not as an ordinary release, so the lost button can't turn into
    // a tap.
    EXPECT_EQ(input.Fingers()[0].phase, Phase::Cancelled);
}

TEST(Window, WithoutDrawingNeedsNoDisplay)
{
    Frame frame;
    // No size is given, so the default of 1080 x 2400 applies. Present has to be callable even
    // without a context.
    const std::unique_ptr<Window> window = Window::Open(frame, {.drawing = false});
    EXPECT_FALSE(window->HasContext());
    EXPECT_EQ(window->Size(), (Vec2{1080, 2400}));
    window->Present();
}
