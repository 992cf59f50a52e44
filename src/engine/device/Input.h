#pragma once

#include "engine/base/time/Frame.h"
#include "engine/base/values/Math.h"

#include <string>
#include <vector>

namespace fernhill::engine {

// One finger on the screen, or the mouse. Points are pixels from the lower left corner of the window.
struct Finger {
    enum class Phase { Began, Moved, Resting, Ended, Cancelled };
    int index = 0;
    Vec2 start, position, delta; // delta since the last frame
    Phase phase = Phase::Began;
    double startedAt = 0;            // unscaled frame time
    bool beganOverInterface = false; // its gestures belong to a canvas
    bool moved = false;              // has left the tap radius at some time
};

// Letters and function keys follow each other: A + 3, F1 + 4. Back is Escape, or a phone's back key.
enum class Key { Back, Enter, Tab, Left, Right, Up, Down, Delete, Backspace, Home, End, Space, A, F1 = 100 };

// The player's input. Gestures come first in a frame, then interface clicks; for one finger in one frame
// the tap comes before update and up. A finger goes down or up at most once a frame; further events are deferred to
// the next one, so no tap is lost. Tests push fingers in by hand.
class Input final : public Object {
public:
    static constexpr double DoubleClickSeconds = 0.3;

    explicit Input(Frame& frame);

    const std::vector<Finger>& Fingers() const { return m_fingers; } // down now or lifted in this frame
    bool IsPressed(Key key) const; // went down in this frame, and not for a text field
    bool IsHeld(Key key) const;
    bool IsInUse() const; // a finger or a key is down, or was in this frame

    Signal<const Finger&> OnFingerDown;
    Signal<const Finger&> OnFingerTap; // up soon after down, without leaving the tap radius
    Signal<const Finger&> OnFingerUpdate;
    Signal<const Finger&> OnFingerUp;
    Signal<float, Vec2> OnZoom;        // factor and centre, from pinch or wheel that are not over the interface
    Signal<Vec2, Vec2> OnScroll;       // wheel steps and the place under the pointer
    Signal<const std::string&> OnText; // typed text while a field asks for it
    Signal<Key> OnKey;                 // key down, with repeats

    void StartText(Box area); // opens the system's text input
    void StopText();
    Signal<bool, Box> OnTextAsked; // for the window: open or close it

    // How far a finger may move and still tap, in pixels.
    void SetTapRadius(float radius);

    // The device layer and tests feed these; they take effect in the next Input stage.
    void PushFinger(int index, Finger::Phase phase, Vec2 position);
    void PushKey(Key key, bool down);
    void PushText(std::string text);
    void PushWheel(Vec2 steps, Vec2 position);

    // Asked when a finger goes down: is this point over the interface? Set by the canvas room.
    void SetInterfaceTest(std::function<bool(Vec2)> isOverInterface);
    bool IsOverInterface(Vec2 position) const;

    // Runs once a frame between the gestures and the end of the Input stage: interface clicks.
    void SetInterfaceStep(Callback<> step);

private:
    struct Hidden;

    void Step();
    void Apply(int index, Finger::Phase phase, Vec2 position);
    void Report(Finger finger);
    void Pinch();

    std::vector<Finger> m_fingers;
    std::shared_ptr<Hidden> m_hidden;
};

} // namespace fernhill::engine
