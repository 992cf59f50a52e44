#pragma once

#include "engine/canvas/Canvas.h"
#include "framework/Engine.h"

namespace fernhill {

// Signals taps on a node that is no button.
class TouchTrigger final : public Component, public TouchTarget {
public:
    Signal<const Finger&> OnClicked;

    bool OnPress(const Finger&) override { return true; }
    void OnClick(const Finger& finger) override { OnClicked(finger); }

private:
    COMPONENT(TouchTrigger, Component)
};

} // namespace fernhill
