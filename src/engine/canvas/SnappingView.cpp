/*
 * Keeps one of a row of slots in the middle of a view that moves sideways. In a late update
 * Arrange counts the active children, sizes the content and places them, and PoseAll then passes
 * on their distances from the middle. The end of a drag picks a slot by position and speed, and Go
 * moves there. The content is one view longer than the way from the first slot to the last, so
 * slot n of N has the normalized position n / (N - 1). m_place is the chosen slot, even while the
 * content is still on its way.
 */
#include "engine/canvas/Scrolling.h"

namespace fernhill::engine {
namespace {

constexpr float Ahead = 0.2f;     // seconds of its speed that a released drag still goes
constexpr float FlickSpeed = 400; // units a second that turn to the next place in any case
constexpr float SnapSeconds = 0.3f;

} // namespace

SnappingView::SnappingView(Kind kind) : m_kind(kind)
{
    SetAxes(true, false);
    SetInertia(false);
}

// The place that is in the middle now, with a fraction on the way to the next.
float SnappingView::PlaceAtMiddle() const
{
    // With a pitch of 200, content that stands 300 to the left of its start gives 1.5.
    return (View().Center().x - ContentBox().x - View().width / 2) / m_pitch;
}

void SnappingView::Go(int place, float seconds)
{
    // Counts the children first, so that the clamp below works with the present number.
    Arrange();
    if (m_places == 0)
        return;
    place = std::clamp(place, 0, m_places - 1);
    const bool other = place != m_place;
    m_place = place;
    const Vec2 to{m_places > 1 ? float(place) / float(m_places - 1) : 0, 0};
    if (seconds > 0) {
        ScrollTo(to, seconds);
    } else {
        StopMoving();
        SetNormalizedPosition(to);
        PoseAll(false);
    }
    if (other)
        Chosen(place);
}

void SnappingView::OnEndDrag(const Finger& finger)
{
    if (!IsDragging() || !Content())
        return ScrollView::OnEndDrag(finger);
    // Read before the base class ends the drag, which sets the speed to zero. Content that moves
    // left leads to higher places, hence the sign.
    const float speed = -Velocity().x, at = PlaceAtMiddle();
    // At 1.3 with speed 300 and pitch 200 this is 1.3 + 60 / 200 = 1.6, so place 2.
    int place = int(std::lround(at + speed * Ahead / m_pitch));
    if (place == m_place && std::abs(speed) > FlickSpeed)
        place += speed > 0 ? 1 : -1;
    if (m_kind == Kind::Pages)
        place = std::clamp(place, m_place - 1, m_place + 1);
    // Listeners to the end of the drag may destroy this view.
    const Ref<SnappingView> self = *this;
    ScrollView::OnEndDrag(finger);
    if (self)
        Go(place, SnapSeconds);
}

// Sizes the content so that both the first and the last place can rest in the middle.
void SnappingView::Arrange()
{
    const Ref<Node> content = Content();
    if (!content)
        return;
    const Vec2 view = View().Size();
    int places = 0;
    float widest = 0;
    for (Node* child : content->Children()) {
        // PoseAll and the loop below must skip the same children, or the places would no longer
        // match.
        if (!child->IsActive() || !child->Rect())
            continue;
        ++places;
        widest = std::max(widest, child->Rect()->Size().x);
    }
    const float pitch = std::max(1.0f, (m_kind == Kind::Pages ? view.x : widest) + m_spacing);

    RectTransform& rect = ContentRect();
    const float width = view.x + float(std::max(0, places - 1)) * pitch;
    const bool changed = places != m_places || pitch != m_pitch || rect.Size().x != width;
    m_places = places;
    m_pitch = pitch;
    if (rect.Pivot() != Vec2{0, 0.5f} || rect.AnchorMax() != Vec2{0, 1}) {
        rect.SetPivot({0, 0.5f});
        rect.SetAnchors({0, 0}, {0, 1});
        rect.SetSizeDelta({});
    }
    if (rect.Size().x != width)
        rect.SetSize({width, rect.Size().y});

    int place = 0;
    for (Node* child : content->Children()) {
        RectTransform* cell = child->IsActive() ? child->Rect() : nullptr;
        if (!cell)
            continue;
        if (cell->AnchorMin().x != 0 || cell->AnchorMax().x != 0)
            cell->SetAnchors({0, cell->AnchorMin().y}, {0, cell->AnchorMax().y});
        if (m_kind == Kind::Pages && cell->Size() != view)
            cell->SetSize(view);
        // Puts the middle of the cell on its slot, wherever its pivot is: with a view of 600,
        // pitch 200 and width 180, slot 2 is at 700, and a pivot at the left edge goes to 610.
        const float x = view.x / 2 + float(place++) * pitch + (cell->Pivot().x - 0.5f) * cell->Size().x;
        if (cell->AnchoredPosition().x != x)
            cell->SetAnchoredPosition({x, cell->AnchoredPosition().y});
    }

    m_place = std::clamp(m_place, 0, std::max(0, places - 1));
    // A finger keeps its hold on the content; the end of the drag snaps it anyway.
    if (changed && !IsDragging()) {
        StopMoving();
        SetNormalizedPosition({places > 1 ? float(m_place) / float(places - 1) : 0, 0});
        PoseAll(true);
    }
}

void SnappingView::PoseAll(bool always)
{
    const float at = PlaceAtMiddle();
    // Content that stands still needs no new poses, unless the slots themselves have changed.
    if (at == m_posedAt && !always)
        return;
    m_posedAt = at;
    int place = 0;
    for (Node* child : Content()->Children()) {
        if (child->IsActive() && child->Rect())
            Pose(*child, float(place++) - at);
    }
}

void SnappingView::OnLateUpdate()
{
    ScrollView::OnLateUpdate();
    if (!Content())
        return;
    Arrange();
    PoseAll(false);
}

void Carousel::SetPose(std::function<void(Node& cell, float distance)> pose)
{
    m_pose = std::move(pose);
}

void Carousel::Pose(Node& cell, float distance)
{
    if (m_pose)
        m_pose(cell, distance);
}

} // namespace fernhill::engine
