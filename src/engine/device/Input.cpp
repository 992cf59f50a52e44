/*
 * Collects finger, wheel and key events in queues as they are pushed, and once per frame turns
 * them into finger states and signals. A step handles fingers first, then pinching, the wheel, the
 * interface's own step and at last keys and text. Queues are emptied before they are worked
 * through, so what a listener pushes to the queue in work waits for the next frame. Nothing is
 * locked: pushing and stepping belong on one thread.
 */
#include "engine/device/Input.h"

#include "engine/base/errors/ErrorBorder.h"

namespace fernhill::engine {

namespace {

constexpr double TapSeconds = 0.5;
constexpr float ZoomPerWheelStep = 1.1f;
constexpr float SmallestPinch = 20; // pixels between the fingers; closer ones would make wild factors

bool IsLifted(const Finger& finger)
{
    return finger.phase == Finger::Phase::Ended || finger.phase == Finger::Phase::Cancelled;
}

// One bad listener must not keep the others from seeing a finger go up.
template <class... Args, class... Given>
void Raise(Signal<Args...>& signal, Given&&... args)
{
    // Arguments go to the listeners as they are, not forwarded: moving them would leave the second
    // listener with nothing.
    signal.Each([&](const Callback<Args...>& listener) { Guarded("Input", [&] { listener(args...); }); });
}

} // namespace

struct Input::Hidden {
    struct FingerEvent {
        int index;
        Finger::Phase phase;
        Vec2 position;
    };
    struct WheelEvent {
        Vec2 steps, position;
    };
    struct KeyEvent {
        Key key;
        bool down;
        std::string text; // typed text instead of a key when not empty
    };

    std::vector<FingerEvent> fingers;
    std::vector<WheelEvent> wheels;
    // Keys and typed text share a queue, which keeps them in the order they came.
    std::vector<KeyEvent> keys;

    // `held` lasts from press to release, `pressed` only until the next step.
    std::vector<Key> held, pressed;
    bool textOpen = false;
    float tapRadius = 10;
    std::optional<Finger> pressedInterface; // the last press, if it was over the interface
    std::function<bool(Vec2)> isOverInterface;
    Callback<> interfaceStep;
    Frame& frame;
    // Declared last, so it is destroyed before the state that the step uses.
    Subscription step;
};

Input::Input(Frame& frame) : m_hidden(new Hidden{.frame = frame})
{
    m_hidden->step = frame.On(Stage::Input, Callback<>(this, &Input::Step));
}

bool Input::IsPressed(Key key) const
{
    const std::vector<Key>& keys = m_hidden->pressed;
    return std::find(keys.begin(), keys.end(), key) != keys.end();
}

bool Input::IsHeld(Key key) const
{
    const std::vector<Key>& keys = m_hidden->held;
    return std::find(keys.begin(), keys.end(), key) != keys.end();
}

// A key pressed and released within one frame is no longer held but still pressed. A lifted finger
// counts until the next step.
bool Input::IsInUse() const
{
    return !m_fingers.empty() || !m_hidden->held.empty() || !m_hidden->pressed.empty();
}

void Input::StartText(Box area)
{
    // While this is set, typed text is passed on and new keys stay out of `pressed`.
    m_hidden->textOpen = true;
    OnTextAsked(true, area);
}

void Input::StopText()
{
    m_hidden->textOpen = false;
    OnTextAsked(false, {});
}

void Input::SetTapRadius(float radius)
{
    m_hidden->tapRadius = radius;
}

void Input::PushFinger(int index, Finger::Phase phase, Vec2 position)
{
    m_hidden->fingers.push_back({index, phase, position});
}

void Input::PushKey(Key key, bool down)
{
    m_hidden->keys.push_back({key, down, {}});
}

void Input::PushText(std::string text)
{
    // An empty text marks a key event, so pushing one would look like the release of a key.
    if (!text.empty())
        m_hidden->keys.push_back({{}, false, std::move(text)});
}

void Input::PushWheel(Vec2 steps, Vec2 position)
{
    m_hidden->wheels.push_back({steps, position});
}

void Input::SetInterfaceTest(std::function<bool(Vec2)> isOverInterface)
{
    m_hidden->isOverInterface = std::move(isOverInterface);
}

bool Input::IsOverInterface(Vec2 position) const
{
    // Without a test, nothing counts as interface.
    return m_hidden->isOverInterface && m_hidden->isOverInterface(position);
}

void Input::SetInterfaceStep(Callback<> step)
{
    m_hidden->interfaceStep = std::move(step);
}

void Input::Step()
{
    Hidden& hidden = *m_hidden;

    // Fingers lifted in the last frame stayed visible for that frame and go only now.
    std::erase_if(m_fingers, IsLifted);
    // Movement counts per frame; a finger without a new event rests.
    for (Finger& finger : m_fingers) {
        finger.delta = {};
        finger.phase = Finger::Phase::Resting;
    }
    hidden.pressed.clear();

    // After a finger has gone down or up, its further events wait for the next frame.
    std::vector<Hidden::FingerEvent> waiting;
    for (const Hidden::FingerEvent& event : std::exchange(hidden.fingers, {})) {
        // A quick tap whose down and up arrive together is spread over two frames, so listeners
        // see both. Likewise, a new press with the same index waits until the lifted finger is
        // gone.
        const bool settled = std::any_of(m_fingers.begin(), m_fingers.end(), [&](const Finger& finger) {
            return finger.index == event.index && (finger.phase == Finger::Phase::Began || IsLifted(finger));
        });
        if (settled)
            waiting.push_back(event);
        else
            Apply(event.index, event.phase, event.position);
    }
    // In front of events that listeners have pushed meanwhile, so the order stays.
    hidden.fingers.insert(hidden.fingers.begin(), waiting.begin(), waiting.end());

    for (size_t i = 0; i < m_fingers.size(); ++i)
        Report(m_fingers[i]);
    Pinch();

    for (const Hidden::WheelEvent& wheel : std::exchange(hidden.wheels, {})) {
        Raise(OnScroll, wheel.steps, wheel.position);
        // Two steps give 1.21 and one step back 1/1.1, so opposite steps cancel out. Over the
        // interface the wheel only scrolls.
        if (wheel.steps.y != 0 && !IsOverInterface(wheel.position))
            Raise(OnZoom, std::pow(ZoomPerWheelStep, wheel.steps.y), wheel.position);
    }

    // Before the keys, so a text field that opens or closes here already decides where this
    // frame's keys and text go.
    Guarded("Input", [&] { hidden.interfaceStep(); });

    for (const Hidden::KeyEvent& event : std::exchange(hidden.keys, {})) {
        if (!event.text.empty()) {
            if (hidden.textOpen)
                Raise(OnText, event.text);
        } else if (event.down) {
            // A held key may send further downs. Those don't count as new presses, but OnKey is
            // raised for each, so a text field can repeat.
            if (!IsHeld(event.key)) {
                hidden.held.push_back(event.key);
                if (!hidden.textOpen) // or the key that leaves a text field would also close its window
                    hidden.pressed.push_back(event.key);
            }
            Raise(OnKey, event.key);
        } else {
            std::erase(hidden.held, event.key);
        }
    }
}

void Input::Apply(int index, Finger::Phase phase, Vec2 position)
{
    const auto found =
        std::find_if(m_fingers.begin(), m_fingers.end(), [&](const Finger& f) { return f.index == index; });
    if (phase == Finger::Phase::Began) {
        if (found != m_fingers.end())
            return; // already down
        // Unscaled, so slowing the game doesn't stretch double-clicks or taps.
        const double now = m_hidden->frame.Time().UnscaledTime();
        const bool isOverInterface = IsOverInterface(position);
        // A double-click that closes a window with its first press doesn't reach what lies below with its second.
        const auto before = std::exchange(m_hidden->pressedInterface, std::nullopt);
        // Only the press directly before counts, as the exchange forgets it each time. A swallowed
        // press leaves no finger, so its later moves and its lifting find nothing and are dropped.
        if (before && !isOverInterface && now - before->startedAt < DoubleClickSeconds &&
            (position - before->start).Length() <= m_hidden->tapRadius)
            return;
        const Finger finger{.index = index,
                            .start = position,
                            .position = position,
                            .phase = phase,
                            .startedAt = now,
                            .beganOverInterface = isOverInterface};
        if (isOverInterface)
            m_hidden->pressedInterface = finger;
        m_fingers.push_back(finger);
        Raise(OnFingerDown, finger);
        return;
    }
    if (found == m_fingers.end())
        return;
    // Several moves in one frame add up: 3 and then 4 pixels make 7.
    found->delta += position - found->position;
    found->position = position;
    found->phase = phase;
    // Stays true once set, so a finger that returns to its start is no tap.
    found->moved = found->moved || (position - found->start).Length() > m_hidden->tapRadius;
}

void Input::Report(Finger finger)
{
    const bool quick = m_hidden->frame.Time().UnscaledTime() - finger.startedAt <= TapSeconds;
    // Cancelled fingers never tap. For one finger the order is tap, update, up, and the update
    // also comes while it rests.
    if (finger.phase == Finger::Phase::Ended && !finger.moved && quick)
        Raise(OnFingerTap, finger);
    Raise(OnFingerUpdate, finger);
    if (IsLifted(finger))
        Raise(OnFingerUp, finger);
}

void Input::Pinch()
{
    // Only for exactly two fingers that both began outside the interface; a third one suspends
    // zooming.
    if (m_fingers.size() != 2 || m_fingers[0].beganOverInterface || m_fingers[1].beganOverInterface)
        return;
    const Vec2 a = m_fingers[0].position, b = m_fingers[1].position;
    // Taking back this frame's movement gives the former distance. Fingers going from 0 and 100 to
    // -10 and 110 give 120 / 100 = 1.2 around 50. One that has just come down has no movement, so
    // it causes no jump.
    const float before = ((a - m_fingers[0].delta) - (b - m_fingers[1].delta)).Length();
    const float now = (a - b).Length();
    if (before >= SmallestPinch && now >= SmallestPinch && now != before)
        Raise(OnZoom, now / before, (a + b) / 2);
}

} // namespace fernhill::engine
