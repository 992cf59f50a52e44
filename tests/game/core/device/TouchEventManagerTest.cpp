#include "game/core/device/TouchEventManager.h"

#include <gtest/gtest.h>

namespace fernhill::tests {

TEST(TouchEventManager, AFingerMovesOrTapsAsTheBoardsNeedIt)
{
    struct Case {
        const char* what;
        std::vector<Vec2> way; // a frame each
        std::string events;    // begin, move, tap, end
    };
    const Case cases[] = {
        {"a tap comes before the end", {{0, 0}}, "bte"},
        {"five pixels are no move", {{5, -5}}, "bte"},
        {"more are one, every frame", {{5.1f, 0}}, "bmme"},
        {"once moved, it moves until it is lifted", {{6, 0}, {0, 0}}, "bmmme"},
    };
    for (const Case& touch : cases) {
        Frame frame;
        Input input(frame);
        input.SetTapRadius(100); // only the manager's own square counts
        TouchEventManager touches(input);
        std::string events;
        const auto note = [&events](char event) {
            return Callback<const Finger&>([&events, event](const Finger&) { events += event; });
        };
        touches.OnTouchBegin.Add(note('b'));
        touches.OnTouchMove.Add(note('m'));
        touches.OnTouchTap.Add(note('t'));
        touches.OnTouchEnd.Add(note('e'));

        const Vec2 start{500, 500};
        input.PushFinger(0, Finger::Phase::Began, start);
        frame.Step(0.02);
        for (const Vec2 step : touch.way) {
            input.PushFinger(0, Finger::Phase::Moved, start + step);
            frame.Step(0.02);
        }
        input.PushFinger(0, Finger::Phase::Ended, start + touch.way.back());
        frame.Step(0.02);
        EXPECT_EQ(events, touch.events) << touch.what;
    }
}

} // namespace fernhill::tests
