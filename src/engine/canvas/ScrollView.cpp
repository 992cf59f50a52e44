/*
 * Moves a content node within its parent, the window, by finger, wheel, tween or its own speed.
 * Each of these ways ends in MoveContent, which drops the axes that are switched off and raises
 * OnMoved. During a drag OnLateUpdate measures the speed; after the release it lets the content
 * run on, or springs it back from beyond its ends, until it rests. m_dragging, m_moving and
 * m_tween tell what moves the content at the time, and StopMoving ends the latter two before
 * another movement starts.
 */
#include "engine/canvas/Scrolling.h"
#include "engine/scene/World.h"

namespace fernhill::engine {
namespace {

constexpr float SoftEnd = 0.55f;      // how willingly the content follows beyond its ends
constexpr float ReturnSeconds = 0.1f; // about how long it takes to come back from there
constexpr float Slowest = 6;          // units a second below which it rests
constexpr float FastEnough = 250;     // to be caught by a touch
constexpr float WheelStep = 200;
constexpr float FlickOfWheel = 3; // units a second for each unit that the wheel moves

// The content lags behind the finger the more, the farther it is beyond its end.
float Soften(float beyond, float view)
{
    // In a view of 400, a finger 100 beyond the end shows the content about 48 beyond it; the
    // result approaches the view's size but doesn't pass it.
    return view <= 0 ? 0 : std::copysign((1 - 1 / (std::abs(beyond) * SoftEnd / view + 1)) * view, beyond);
}

// The inverse of Soften: in a view of 400, about 48 becomes 100 again. Soften yields less than the
// view's size, so for larger values there is no inverse, and the division would fail at exactly
// that size.
float Harden(float softened, float view)
{
    return std::abs(softened) >= view
               ? 0
               : std::copysign((1 / (1 - std::abs(softened) / view) - 1) * view / SoftEnd, softened);
}

// One step of a spring that comes to rest without swinging over; `distance` is what is left of the way.
float Spring(float& distance, float& speed, float seconds)
{
    // The exact solution for a critically damped spring, so the result doesn't depend on how the
    // time is cut into frames. From distance 100 at rest, 0.1 seconds leave (100 + 2000 * 0.1) *
    // exp(-2), about 41.
    const float stiffness = 2 / ReturnSeconds;
    const float fading = std::exp(-stiffness * seconds);
    const float drive = -speed + stiffness * distance;
    const float left = (distance + drive * seconds) * fading;
    speed = -(drive - stiffness * (distance + drive * seconds)) * fading;
    const float moved = distance - left;
    distance = left;
    return moved;
}

} // namespace

// ---- Where the content is

Ref<Node> ScrollView::Content() const
{
    if (!m_content)
        m_content = GetNode().FindDeep("Content");
    return m_content;
}

void ScrollView::SetContent(Ref<Node> content)
{
    m_content = content;
}

void ScrollView::SetAxes(bool horizontal, bool vertical)
{
    m_horizontal = horizontal;
    m_vertical = vertical;
}

RectTransform& ScrollView::ContentRect() const
{
    const Ref<Node> content = Content();
    // Methods that can do without content test Content() before they get here; others, such as
    // NormalizedPosition, pass this error on.
    if (!content)
        throw GameError("The scroll view \"" + GetNode().Name() + "\" has no child \"Content\"");
    return content->GetOrAdd<RectTransform>();
}

Box ScrollView::View() const
{
    const Ref<Node> window = Content() ? Content()->Parent() : nullptr;
    const RectTransform* rect = window ? window->Rect() : nullptr;
    return rect ? rect->LocalBox() : Box();
}

Box ScrollView::ContentBox() const
{
    const RectTransform& rect = ContentRect();
    const Box box = rect.LocalBox();
    // Position and scale bring the box into the parent's space, where it can be compared with
    // View(); a rotation is not taken into account.
    const Vec2 at = rect.GetNode().Position(), scale = rect.GetNode().Scale();
    return {at.x + box.x * scale.x, at.y + box.y * scale.y, box.width * scale.x, box.height * scale.y};
}

Vec2 ScrollView::Beyond(Vec2 by) const
{
    const Box view = View(), content = ContentBox();
    const Vec2 pivot = ContentRect().Pivot();
    const auto beyond = [](float at, float size, float viewAt, float viewSize, float share) {
        // Content that fits is beyond as soon as it leaves the place its pivot gives it. Larger
        // content is so only when a gap opens: with a view from 0 to 300 and a size of 900, a
        // start at 20 gives 20, and a start at -650 ends at 250 and gives -50.
        const float way = size <= viewSize ? at - viewAt - (viewSize - size) * share
                          : at > viewAt    ? at - viewAt
                                           : std::min(0.0f, at + size - viewAt - viewSize);
        // Callers compare the result with exactly zero, so rounding errors must not keep the
        // content from coming to rest.
        return std::abs(way) < 0.01f ? 0 : way;
    };
    return OnAxes({beyond(content.x + by.x, content.width, view.x, view.width, pivot.x),
                   beyond(content.y + by.y, content.height, view.y, view.height, pivot.y)});
}

void ScrollView::MoveContent(Vec2 by)
{
    by = OnAxes(by);
    if (by == Vec2{})
        return;
    RectTransform& rect = ContentRect();
    rect.SetAnchoredPosition(rect.AnchoredPosition() + by);
    OnMoved(NormalizedPosition());
}

Vec2 ScrollView::NormalizedPosition() const
{
    const Box view = View(), content = ContentBox();
    const auto share = [](float at, float size, float viewAt, float viewSize, float resting) {
        // Content that fits has no way to go and reports the left or top end. Otherwise a start at
        // -150, with size 900 in a view of 300 from 0, gives 150 / 600 = 0.25.
        return size <= viewSize ? resting : (viewAt - at) / (size - viewSize);
    };
    return {share(content.x, content.width, view.x, view.width, 0),
            share(content.y, content.height, view.y, view.height, 1)};
}

void ScrollView::SetNormalizedPosition(Vec2 position)
{
    const Box view = View(), content = ContentBox();
    const auto way = [](float share, float at, float size, float viewAt, float viewSize) {
        return size <= viewSize ? 0 : viewAt - share * (size - viewSize) - at;
    };
    MoveContent({way(position.x, content.x, content.width, view.x, view.width),
                 way(position.y, content.y, content.height, view.y, view.height)});
}

Tween ScrollView::ScrollTo(Vec2 normalized, float seconds)
{
    // Kills an earlier tween too, so that two of them don't pull at the content.
    StopMoving();
    m_tween = Tween::Value(*this, std::function<Vec3()>([this]() -> Vec3 { return NormalizedPosition(); }),
                           std::function<void(Vec3)>([this](Vec3 to) { SetNormalizedPosition(to); }), Vec3(normalized),
                           seconds);
    return m_tween.SetEase(Ease::OutCubic).SetUnscaled();
}

void ScrollView::ScrollTo(const Node& child, float seconds)
{
    const Ref<Node> window = Content() ? Content()->Parent() : nullptr;
    if (!window || !child.IsChildOf(*Content()))
        return;
    const Box view = View(), content = ContentBox();
    const Vec2 middle = window->ToLocal(child.Rect() ? Vec3(child.Rect()->WorldCenter()) : child.WorldPosition());
    const auto share = [](float at, float contentAt, float size, float viewSize) {
        // A child whose middle is 400 from the content's start, with size 900 and a view of 300,
        // gives (400 - 150) / 600 = 0.42. Near the ends the clamp wins, and the child stays off
        // the middle. Where the content fits, the value has no effect, as SetNormalizedPosition
        // doesn't move that axis.
        return size <= viewSize ? 0 : std::clamp((at - contentAt - viewSize / 2) / (size - viewSize), 0.0f, 1.0f);
    };
    const Vec2 to{share(middle.x, content.x, content.width, view.width),
                  share(middle.y, content.y, content.height, view.height)};
    if (seconds > 0) {
        ScrollTo(to, seconds);
    } else {
        StopMoving();
        SetNormalizedPosition(to);
    }
}

// ---- Movement

void ScrollView::StopMoving()
{
    m_tween.Kill();
    m_velocity = {};
    m_moving = false;
}

bool ScrollView::Catch()
{
    // Judged before StopMoving clears the speed. Content that is springing back from beyond its
    // end doesn't count as fast.
    const bool fast = m_velocity.Length() > FastEnough && Content() && Beyond() == Vec2{};
    if (!m_dragging)
        StopMoving();
    return fast && !m_dragging;
}

void ScrollView::SetInertia(bool inertia, float deceleration)
{
    m_inertia = inertia;
    m_deceleration = deceleration;
}

bool ScrollView::OnBeginDrag(const Finger& finger)
{
    if (!Content() || !Content()->Parent())
        return false;

    // A drag across this view's axis goes to an enclosing scroll view that moves that way, if there is one.
    const Vec2 way = finger.position - finger.start;
    const bool horizontal = std::abs(way.x) > std::abs(way.y);
    if (!(horizontal ? m_horizontal : m_vertical)) {
        // If none is found, this view takes the drag itself, though it moves only along its own
        // axes.
        for (Ref<Node> node = GetNode().Parent(); node; node = node->Parent()) {
            const Ref<ScrollView> outer = node->Get<ScrollView>();
            if (outer && outer->IsActiveAndEnabled() && (horizontal ? outer->m_horizontal : outer->m_vertical))
                return false;
        }
    }

    StopMoving();
    m_dragging = true;
    const Vec2 beyond = Beyond(), view = View().Size();
    // Content caught beyond its end already stands at a softened place. Its hardened distance goes
    // into the grip, so that OnDrag, which softens it again, begins where the content is and not
    // with a jump.
    m_grabbed = Canvas::ToLocal(*Content()->Parent(), finger.position) - Vec2(ContentRect().GetNode().Position()) +
                beyond - Vec2{Harden(beyond.x, view.x), Harden(beyond.y, view.y)};
    m_last = ContentRect().AnchoredPosition();
    OnDragBegan(finger);
    return true;
}

void ScrollView::OnDrag(const Finger& finger)
{
    if (!m_dragging || !Content()) // the content may go while a finger holds it
        return;
    Vec2 by =
        Canvas::ToLocal(*Content()->Parent(), finger.position) - m_grabbed - Vec2(ContentRect().GetNode().Position());
    // The part of the way that lies beyond the end is taken out and put back softened; the rest
    // follows the finger one to one.
    const Vec2 beyond = Beyond(by);
    by = by - beyond + Vec2{Soften(beyond.x, View().width), Soften(beyond.y, View().height)};
    MoveContent(by);
    OnDragged(finger);
}

void ScrollView::OnEndDrag(const Finger& finger)
{
    if (!m_dragging)
        return;
    m_dragging = false;
    // Set even without inertia, because OnLateUpdate brings content back from beyond its ends only
    // while this is true.
    m_moving = true;
    if (!m_inertia)
        m_velocity = {};
    OnDragEnded(finger);
}

bool ScrollView::OnScroll(Vec2 steps)
{
    if (!Content())
        return false;
    Vec2 by = Vec2{-steps.x, -steps.y} * WheelStep;
    // A view that moves only sideways also obeys an ordinary wheel.
    if (m_horizontal && !m_vertical && steps.x == 0)
        by = {steps.y * WheelStep, 0};
    by = by - Beyond(by);
    if (OnAxes(by) == Vec2{})
        return false;
    StopMoving();
    MoveContent(by);
    if (!m_inertia) {
        // A view that snaps takes a whole step as a flick to the next place.
        m_dragging = true;
        // OnEndDrag acts only on a drag, hence the flag above. One step of 200 units gives a speed
        // of 600.
        m_velocity = by * FlickOfWheel;
        OnEndDrag({});
    }
    return true;
}

void ScrollView::OnDisable()
{
    // Once this is cleared, further calls for the same finger do nothing, and OnDragEnded is not
    // raised for it.
    m_dragging = false;
    StopMoving();
}

void ScrollView::OnLateUpdate()
{
    if (!Content())
        return;
    const float seconds = GetWorld().Time().UnscaledDelta();
    // The speed is a division by this time.
    if (seconds <= 0)
        return;

    if (m_dragging) {
        const Vec2 at = ContentRect().AnchoredPosition();
        // Smooths the speed over some frames: 0.02 seconds give the new value a weight of 0.4, and
        // from 0.05 seconds on it counts alone. A finger that rests before it lifts thus lets the
        // speed fade.
        m_velocity = Lerp(m_velocity, (at - m_last) / seconds, std::min(1.0f, seconds * 20));
        m_last = at;
        return;
    }
    Vec2 beyond = Beyond();
    if (!m_moving) {
        // The content or the window got another size.
        if (beyond != Vec2{} && !m_tween.IsRunning())
            MoveContent(-beyond);
        return;
    }

    // A power of the time, so that the speed after a second is the same at any frame rate.
    const float keeps = std::pow(m_deceleration, seconds);
    const auto step = [&](float& away, float& speed) {
        if (away != 0) {
            // What is left of the way points against the distance beyond, while the speed keeps
            // its sign. The last half unit is done in one step, so that the spring comes to an
            // end.
            float distance = -away;
            const float moved = Spring(distance, speed, seconds);
            return std::abs(distance) < 0.5f && std::abs(speed) < Slowest * 10 ? (speed = 0, -away) : moved;
        }
        speed *= keeps;
        if (std::abs(speed) < Slowest)
            speed = 0;
        return speed * seconds;
    };
    const Vec2 by{step(beyond.x, m_velocity.x), step(beyond.y, m_velocity.y)};
    MoveContent(by);
    if (m_velocity == Vec2{} && Beyond() == Vec2{})
        m_moving = false;
}

} // namespace fernhill::engine
