/*
 * Turns the fingers that Input reports, and scroll steps, into calls on the TouchTarget components
 * of a world. Step keeps one Touch per finger and leads it through Down, Move and Up; Offer finds
 * who takes a press, drag or scroll by asking from the touched node upwards. Handlers may call
 * Cancel in the middle of this, so Down and Move look at `over` again after an offer.
 */
#include "engine/base/errors/ErrorBorder.h"
#include "engine/canvas/CanvasTree.h"
#include "engine/canvas/Scrolling.h"
#include "engine/scene/World.h"

namespace fernhill::engine {

// What one finger is doing. It stays in the list until the finger is lifted, also when it has nothing left to do.
struct TouchRouter::Touch {
    int finger;
    Ref<Node> under;        // the topmost part when it went down
    Ref<Component> pressed; // who took the press
    Ref<Component> dragged; // who took the drag
    bool clicks = false;    // still a click when it is lifted over `pressed`
    Vec3 place;             // of the pressed target, then
    bool strayed = false;   // it has become a drag, whether somebody took it or not
    bool over = false;      // cancelled: it does nothing more
};

namespace {

// Asked anew before each event, since an earlier handler may have disabled or destroyed the
// component. Null means that the component is passed over.
TouchTarget* TargetOf(const Ref<Component>& component)
{
    return component && component->IsActiveAndEnabled() ? dynamic_cast<TouchTarget*>(component.Get()) : nullptr;
}

} // namespace

TouchRouter::TouchRouter(World& world, Input& input) : m_world(world), m_input(input)
{
    CanvasTree::Of(world).router = this;
    input.SetInterfaceTest([world = Ref<World>(world)](Vec2 place) { return world && Canvas::IsOver(*world, place); });
    input.SetInterfaceStep(Callback<>(this, &TouchRouter::Step));
    m_scroll = input.OnScroll.Subscribe({*this, [this](Vec2 steps, Vec2 place) { Scroll(steps, place); }});
}

TouchRouter::~TouchRouter()
{
    if (m_input) {
        m_input->SetInterfaceTest({});
        m_input->SetInterfaceStep({});
    }
}

Ref<TouchRouter> TouchRouter::Of(World& world)
{
    return CanvasTree::Of(world).router;
}

void TouchRouter::Step()
{
    CanvasTree::Of(m_world).hover.Follow(m_world);
    for (size_t i = 0; i < m_input->Fingers().size(); ++i) {
        const Finger finger = m_input->Fingers()[i];
        auto touch =
            std::find_if(m_touches.begin(), m_touches.end(), [&](const Touch& t) { return t.finger == finger.index; });
        if (finger.phase == Finger::Phase::Began) {
            if (touch != m_touches.end())
                m_touches.erase(touch);
            Down(m_touches.emplace_back(Touch{.finger = finger.index}), finger);
            continue;
        }
        if (touch == m_touches.end())
            continue;
        // Before the phase is looked at: a finger that moves and lifts in one step can still begin
        // a drag, which Up then ends.
        if (finger.delta != Vec2{} && !touch->over)
            Move(*touch, finger);
        if (finger.phase == Finger::Phase::Ended || finger.phase == Finger::Phase::Cancelled) {
            if (!touch->over)
                Up(*touch, finger);
            std::erase_if(m_touches, [&](const Touch& t) { return t.finger == finger.index; });
        }
    }
}

// Asks the targets from a node upwards until one takes the event. Any of them may destroy what it likes.
template <class Ask>
Ref<Component> TouchRouter::Offer(Ref<Node> from, Ask ask)
{
    for (Ref<Node> node = from; node;) {
        // Read first, because the node may be gone once its components have been asked.
        const Ref<Node> parent = node->Parent();
        for (const Ref<Component> component : node->Components()) {
            TouchTarget* target = TargetOf(component);
            bool taken = false;
            if (target)
                Guarded("Touch", [&] { taken = ask(*component, *target); });
            if (taken)
                return component;
        }
        node = parent;
    }
    return {};
}

// True when another finger has the target, which deals with one finger at a time.
bool TouchRouter::IsHeld(const Component& target, const Touch& by) const
{
    return std::any_of(m_touches.begin(), m_touches.end(), [&](const Touch& touch) {
        return touch.finger != by.finger && (touch.pressed.Get() == &target || touch.dragged.Get() == &target);
    });
}

void TouchRouter::Down(Touch& touch, const Finger& finger)
{
    touch.under = Canvas::At(m_world, finger.position);
    Guarded("Touch", [&] { OnTouched(touch.under); });

    // `under` is set by now, so a finger that stops a list presses nothing but can drag it from
    // here.
    for (Ref<Node> node = touch.under; node; node = node->Parent()) {
        // A finger on a list that still moves only stops it.
        if (const Ref<ScrollView> list = node->Get<ScrollView>(); list && list->Catch())
            return;
    }

    // A held target counts as taking the press, so that Offer stops there instead of asking its
    // ancestors. `held` then tells that no press took place.
    bool held = false;
    const Ref<Component> pressed = Offer(touch.under, [&](Component& component, TouchTarget& target) {
        held = IsHeld(component, touch);
        return held || target.OnPress(finger);
    });
    if (held)
        return;
    touch.pressed = pressed;
    touch.clicks = bool(pressed);
    touch.place = pressed ? pressed->GetNode().WorldPosition() : Vec3();
    // OnPress may have led to Cancel, which found `pressed` still empty. So the press is taken
    // back here.
    if (touch.over)
        Release(touch, finger);
}

void TouchRouter::Move(Touch& touch, const Finger& finger)
{
    if (!touch.strayed) {
        const Ref<Canvas> canvas = touch.under ? Canvas::Of(*touch.under) : nullptr;
        // The distance is measured from where the finger went down. A scale factor of 2 doubles
        // the way it has to go.
        const float threshold = DragThreshold * (canvas ? canvas->ScaleFactor() : 1);
        if (!touch.under || (finger.position - finger.start).Length() < threshold)
            return;

        // Set before the offer, so that a drag is offered once per touch, even if nobody takes it.
        touch.strayed = true;
        bool held = false;
        const Ref<Component> dragged = Offer(touch.under, [&](Component& component, TouchTarget& target) {
            held = IsHeld(component, touch);
            return held || target.OnBeginDrag(finger);
        });
        if (held) {
            Release(touch, finger);
            return;
        }
        touch.dragged = dragged;
        // Cancelled during OnBeginDrag, when `dragged` was still empty: Up sends the OnEndDrag
        // that Cancel couldn't.
        if (touch.over) {
            Up(touch, finger);
            return;
        }
        // With no taker the press stays, and a click is still possible. A pressed target that
        // takes the drag itself gets no OnRelease until Up.
        if (touch.dragged) {
            touch.clicks = false;
            if (touch.dragged != touch.pressed)
                Release(touch, finger);
        }
        return;
    }
    if (TouchTarget* target = TargetOf(touch.dragged))
        Guarded("Touch", [&] { target->OnDrag(finger); });
}

void TouchRouter::Up(Touch& touch, const Finger& finger)
{
    if (TouchTarget* target = TargetOf(touch.dragged))
        Guarded("Touch", [&] { target->OnEndDrag(finger); });
    touch.dragged = {};

    // Kept, because Release empties both fields before the click is decided.
    const Ref<Component> pressed = touch.pressed;
    const bool clicks = touch.clicks && finger.phase == Finger::Phase::Ended;
    Release(touch, finger);
    if (TouchTarget* target = TargetOf(pressed); target && clicks) {
        const Ref<Node> under = Canvas::At(m_world, finger.position);
        // A target that moved from under a finger that never strayed is still clicked, whatever
        // lies there now. A strayed finger has to end over the target.
        const bool hasSlidAway = !touch.strayed && pressed->GetNode().WorldPosition() != touch.place;
        if (hasSlidAway || (under && under->IsChildOf(pressed->GetNode())))
            Guarded("Touch", [&] { target->OnClick(finger); });
    }
}

// Tells the pressed target that the finger has left it. There will be no click.
void TouchRouter::Release(Touch& touch, const Finger& finger)
{
    TouchTarget* target = TargetOf(touch.pressed);
    // Emptied before the call, so that a Cancel from OnRelease doesn't send it twice.
    touch.pressed = {};
    touch.clicks = false;
    if (target)
        Guarded("Touch", [&] { target->OnRelease(finger); });
}

void TouchRouter::Cancel()
{
    for (size_t i = 0; i < m_touches.size(); ++i) {
        const int index = m_touches[i].finger;
        Finger finger{.index = index, .phase = Finger::Phase::Cancelled};
        for (const Finger& down : m_input->Fingers()) {
            if (down.index == index)
                finger.start = down.start, finger.position = down.position;
        }
        // Step sends this touch nothing more, but drops it when its finger lifts.
        m_touches[i].over = true;
        Up(m_touches[i], finger);
    }
}

void TouchRouter::Scroll(Vec2 steps, Vec2 place)
{
    Offer(Canvas::At(m_world, place), [&](Component&, TouchTarget& target) { return target.OnScroll(steps); });
}

} // namespace fernhill::engine
