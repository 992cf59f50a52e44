#pragma once

#include "engine/base/calls/Completion.h"
#include "engine/canvas/Graphic.h"
#include "framework/Engine.h"

namespace fernhill {

// Lets a number in a text count up or down to its new value.
class NumberEffect {
public:
    // Counts from the label's number, unless an old value is given. Replaces a running count on the same label and
    // drops its completion. With no duration the number is set at once and the completion is dropped.
    static void DONumber(Ref<Label> text, double target, double duration, Completion onComplete = {},
                         double oldValue = 0);

    static void OnUpdate(); // once a frame

private:
    struct NumberItem {
        bool OnUpdate(double seconds); // false once it is over

        Ref<Label> text;
        double oldValue, targetValue, currentValue, duration;
        Completion onComplete;
        double t = 0;
    };

    static inline std::vector<NumberItem> showingItems;
};

} // namespace fernhill
