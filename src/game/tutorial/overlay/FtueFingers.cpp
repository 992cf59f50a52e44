/*
 * Animates the hands that demonstrate a drag, a tap or a double tap, and draws the dotted trail of
 * a drag. Drag and Tap only store the points and mark a hand as requested; Update, called each
 * frame, starts the run. The end of a run requests the next, which repeats the gesture until Hide.
 */
#include "game/tutorial/overlay/FtueFingers.h"

#include "engine/base/time/FrameTime.h"
#include "game/core/player/GlobalVars.h"

#include <numbers>

namespace fernhill {

namespace {

constexpr double TapDelay = 0.5;                   // seconds
constexpr float HandHeight = 230, HandWidth = 210; // below and to the right of its tip

constexpr int DotCount = 24;
constexpr float DotGap = 30;
constexpr float Clearance = 100; // between the trail and the middle of what it connects
constexpr float ShortWay = 300;  // up to here the trail arches over both ends instead of running between them

} // namespace

FtueFingers::FtueFingers(NamesChildren* window)
    : m_drag(window, "FingerDrag"),
      m_click(window, "FingerClick"),
      m_doubleClick(window, "FingerDoubleClick"),
      m_trail(window, "Trail"),
      m_arrow(m_trail, "Arrow"),
      m_dots(window, "Dot", 1, DotCount)
{
}

void FtueFingers::Drag(Point from, Point to)
{
    SwitchOff(m_drag);
    m_drag.from = std::move(from);
    m_drag.to = std::move(to);
    m_drag.state = State::Requested;
}

void FtueFingers::Tap(Point at, bool doubleClick)
{
    Hand& hand = doubleClick ? m_doubleClick : m_click;
    // Only the chosen hand is reset; a drag or the other kind of tap goes on.
    SwitchOff(hand);
    hand.from = hand.to = std::move(at);
    hand.state = State::Requested;
    // Both tap hands share this time. A tap requested at 10.0 starts at 10.5, and its repeats
    // follow without a new delay.
    m_tapStart = FrameTime() + TapDelay;
}

void FtueFingers::Hide()
{
    for (Hand* const hand : {&m_drag, &m_click, &m_doubleClick})
        SwitchOff(*hand);
    // The trail is no part of the drag's hand, so SwitchOff leaves it visible.
    m_trail->SetActive(false);
}

void FtueFingers::SwitchOff(Hand& hand)
{
    hand.state = State::Off;
    // Without this, the end of a run that was cut off could request the hand again and bring it
    // back.
    hand.agile->ClearCompleteCallback();
    hand.agile->GetNode().SetActive(false);
}

std::optional<FtueFingers::Gesture> FtueFingers::Shown() const
{
    // A requested hand whose run hasn't begun isn't active yet, so a tap shows nothing during its
    // delay. The drag goes first.
    for (const Hand* const hand : {&m_drag, &m_click, &m_doubleClick}) {
        if (hand->agile->GetNode().IsActiveInTree())
            return Gesture{hand->from(), hand->to()};
    }
    return std::nullopt;
}

// ---- Every frame

void FtueFingers::Update()
{
    UpdateDrag();
    UpdateTap(m_click);
    UpdateTap(m_doubleClick);
}

// Returns the animation so that the caller can add its motion. The state changes to Running first,
// otherwise Update would start the run again each frame.
UIAgileObject& FtueFingers::BeginRun(Hand& hand)
{
    hand.state = State::Running;
    hand.agile->GetNode().SetActive(true);
    return hand.agile->OnAllComplete({*this, [&hand] { hand.state = State::Requested; }});
}

void FtueFingers::UpdateDrag()
{
    if (m_drag.state == State::Off)
        return;
    const Vec3 from = m_drag.from(), to = m_drag.to();
    // Trail and orientation follow the points each frame, but the hand keeps the way it started
    // with until its next run.
    PlaceTrail(from, to);
    KeepInView(m_drag);
    if (m_drag.state == State::Requested)
        BeginRun(m_drag).MoveFromTo(from, to).Play("FtueFingerMove");
}

// Without room below or beside one end of its way, the hand comes from the other side.
void FtueFingers::KeepInView(Hand& hand)
{
    const Camera& camera = *GlobalVars::cameraUI;
    // The lower right corner of the screen. With it at (500, -900), a tip at (300, -700) has only
    // 200 on both sides, less than 210 and 230, so the hand is flipped both ways. Testing the
    // lowest and rightmost end of the way keeps it from turning over midway.
    const Vec2 corner = camera.ScreenToWorld({camera.TargetSize().x, 0}), from = hand.from(), to = hand.to();
    const bool isLow = std::min(from.y, to.y) - corner.y < HandHeight;
    const bool isAtRight = corner.x - std::max(from.x, to.x) < HandWidth;
    hand.picture->SetScale({isAtRight ? -1.f : 1.f, isLow ? -1.f : 1.f, 1});
}

void FtueFingers::UpdateTap(Hand& hand)
{
    if (hand.state == State::Off || FrameTime() < m_tapStart)
        return;
    hand.agile->GetNode().SetWorldPosition(hand.from());
    KeepInView(hand);
    if (hand.state == State::Requested)
        BeginRun(hand).Play("FtueFingerOnceClick");
}

// Dots that grow along an arc, and an arrow at its end.
void FtueFingers::PlaceTrail(Vec2 from, Vec2 to)
{
    // At least 1, so that equal points don't divide by zero.
    const float distance = std::max((to - from).Length(), 1.f);
    const Vec2 ahead = (to - from) / distance;
    // Of the two normals, the one that points upwards: (0, 1) for a way to the right as well as to
    // the left.
    const Vec2 up = ahead.x < 0 ? Vec2(ahead.y, -ahead.x) : Vec2(-ahead.y, ahead.x);
    const bool isShort = distance < ShortWay;
    // A way of 500 leaves a trail of 300 with a bow of 30. One of 200 is raised by 100 at both
    // ends and keeps its length, with a bow of 60.
    const Vec2 start = from + (isShort ? up : ahead) * Clearance, end = to + (isShort ? up : ahead * -1) * Clearance;
    const float length = (end - start).Length(), bow = length * (isShort ? 0.3f : 0.1f);
    // The parabola is 0 at both ends and reaches `bow` at t = 0.5.
    const auto pointAt = [&](float t) { return Lerp(start, end, t) + up * (4 * bow * t * (1 - t)); };

    // A length of 300 gives 11 dots, the last at t = 10/11, which leaves the end to the arrow.
    // Beyond 24 dots the gaps widen instead.
    const int count = std::clamp(int(length / DotGap) + 1, 1, DotCount);
    for (int i = 0; i < DotCount; ++i) {
        Image& dot = *m_dots[size_t(i)];
        const float t = std::min(float(i) / float(count), 1.f);
        dot.GetNode().SetActive(i < count);
        dot.GetNode().SetWorldPosition(pointAt(t));
        dot.GetNode().SetScale(Lerp(0.7f, 1.f, t));
        dot.SetAlpha(Lerp(0.55f, 1.f, t));
    }
    // Taken from the last tenth of the arc, so that the arrow follows the curve and not the
    // straight line.
    const Vec2 heading = end - pointAt(0.9f);
    m_arrow->SetWorldPosition(end);
    m_arrow->SetAngles({0, 0, std::atan2(heading.y, heading.x) * 180 / std::numbers::pi_v<float>});
    m_trail->SetActive(true);
}

} // namespace fernhill
