#pragma once

#include "engine/device/Input.h"
#include "framework/Engine.h"
#include "framework/wiring/Instance.h"

#include <unordered_map>

namespace fernhill {

// Touch events for the boards. A finger counts as moving once it leaves a small square around its starting point, and
// as a tap only if it never did.
class TouchEventManager final : public Single<TouchEventManager>, public Object {
public:
    explicit TouchEventManager(Input& input);

    static constexpr float m_offset = 5; // pixels to each side that a resting finger may stray

    bool IsOverInterface(Vec2 point) const { return m_input.IsOverInterface(point); }

    Signal<const Finger&> OnTouchBegin;
    Signal<const Finger&> OnTouchStay; // every frame
    Signal<const Finger&> OnTouchMove; // every frame from the first move on, also when it rests again
    Signal<const Finger&> OnTouchEnd;
    Signal<const Finger&> OnTouchTap; // before OnTouchEnd

private:
    struct TouchInfo {
        Vec2 startPoint;
        bool isMoving = false;
    };

    void TouchBegin(const Finger& finger);
    void TouchUpdate(const Finger& finger);
    void TouchEnd(const Finger& finger);
    void TouchTap(const Finger& finger);

    const Input& m_input;
    std::unordered_map<int, TouchInfo> m_touchInfos; // of the fingers that are down, by index
    std::vector<Subscription> m_events;
};

} // namespace fernhill
