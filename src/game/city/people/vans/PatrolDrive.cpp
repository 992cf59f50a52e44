/*
 * Moves a van by a single number, its distance along the road, and derives place and direction
 * from that. Each update looks ahead for obstacles and the light, eases the pace towards the
 * wanted speed, advances the distance and then places the node. Ahead measures in the driving
 * direction, so changing the sign of the speed turns all these checks round. It relies on the
 * distances that OnEnter sums up.
 */
#include "game/city/people/vans/PatrolDrive.h"

#include "game/city/map/MapGlobal.h"
#include "game/city/map/camera/MapDrag.h"
#include "game/city/people/RoleController3D.h"
#include "game/city/people/vans/CarController.h"
#include "game/city/routing/MapRoutingManager.h"

namespace fernhill {

namespace {

constexpr float Acceleration = 260; // map units a second, each second
constexpr float LookAhead = 140;    // its bonnet and its braking distance
constexpr float Patience = 3;       // seconds before it turns back
constexpr float LaneOffset = 15, LaneChangeRate = 4;

CarController::Direction DirectionOf(Vec2 way)
{
    if (std::abs(way.x) >= std::abs(way.y))
        return way.x > 0 ? CarController::Right : CarController::Left;
    return way.y > 0 ? CarController::Up : CarController::Down;
}

} // namespace

void PatrolDrive::OnEnter()
{
    m_car = road.size() >= 2 ? CarController::Load(name, index) : nullptr;
    if (!m_car)
        return Finish();
    storeResult.Set(m_car);

    m_distances = {0};
    for (size_t i = 1; i < road.size(); ++i)
        m_distances.push_back(m_distances.back() + (road[i] - road[i - 1]).Length());
    m_along = start;
    // A full second completes the lane change, so the van starts in its lane instead of sliding
    // into it.
    Place(1);
    m_car->SetActive(true);
}

void PatrolDrive::OnUpdate(float seconds)
{
    if (!m_car)
        return Finish();
    const bool isBlocked = IsBlocked();
    m_waited = isBlocked ? m_waited + seconds : 0;
    if (m_waited > Patience) {
        speed = -speed;
        m_waited = 0;
    }

    const float wanted = isBlocked || IsAtRedLight() ? 0 : speed;
    // From a pace of 100 the van halts in about 0.4 seconds and 19 map units, well within
    // LookAhead.
    m_pace += std::clamp(wanted - m_pace, -Acceleration * seconds, Acceleration * seconds);
    m_along += m_pace * seconds;
    // Adding the length first keeps the result positive when driving backwards: on a round of 400,
    // -5 becomes 395.
    if (IsRound())
        m_along = std::fmod(m_along + m_distances.back(), m_distances.back());
    Place(seconds);
}

Vec2 PatrolDrive::Ahead(float distance) const
{
    const float length = m_distances.back(), wanted = m_along + (speed < 0 ? -distance : distance);
    const float along = IsRound() ? std::fmod(wanted + length, length) : std::clamp(wanted, 0.f, length);
    // Leaving out the first and last points guarantees a point on both sides, even at the road's
    // ends. With distances 0, 50, 110 and along 80, next is 110 and the result lies halfway
    // between the second and third points.
    const auto next = std::upper_bound(m_distances.begin() + 1, m_distances.end() - 1, along);
    const size_t i = size_t(next - m_distances.begin());
    return Lerp(road[i - 1], road[i], (along - next[-1]) / (*next - next[-1]));
}

// One that has passed the stop line drives on.
bool PatrolDrive::IsAtRedLight() const
{
    constexpr float StopLine = 180, LineWidth = 35;
    // On a straight road this holds from 215 to 145 map units before the crossing.
    return stop.Get() && (Ahead(StopLine) - crossing).Length() < LineWidth;
}

bool PatrolDrive::IsBlocked() const
{
    constexpr float PersonalSpace = 45;
    const Vec2 front = Ahead(LookAhead);
    // Ahead clamps on an open road, so both points coincide once the end is within LookAhead.
    if (front == Ahead(LookAhead + 1))
        return true; // the road ends
    if (isAfloat)
        return false;

    const Vec2 point = MapRoutingManager::GetGridPos(front);
    const int x = int(std::lround(point.x)), y = int(std::lround(point.y));
    // Cells outside the routing map don't block.
    if (MapRoutingManager::Instance->PositionInMap(x, y) && !MapRoutingManager::Instance->IsInRouting(x, y))
        return true;
    return std::ranges::any_of(MapGlobal::Roles | std::views::values, [front](const Ref<RoleController3D>& role) {
        return role->GetVisible() && (Vec2(role->GetNode().Position()) - front).Length() < PersonalSpace;
    });
}

void PatrolDrive::Place(float seconds)
{
    constexpr float HalfLength = 20;
    const Vec2 way = Ahead(HalfLength) - Ahead(-HalfLength);
    // Driving up the screen, way (0, 40) gives lane (15, 0), which is to the right.
    const Vec2 lane = Vec2{way.y, -way.x} * (LaneOffset / way.Length());
    m_lane = Lerp(m_lane, lane, std::min(1.f, seconds * LaneChangeRate));

    // Out of sight the node stays behind: moving it would make the screen be drawn again.
    const Vec2 place = Ahead(0) + m_lane;
    const MapDrag& view = *MapGlobal::MapDrag;
    // The old position counts too, so that a van leaving the screen is moved out of it.
    if (!m_car->IsActive() || view.IsNearScreen(place) || view.IsNearScreen(m_car->Position()))
        m_car->SetPosition(place);
    m_car->Get<CarController>()->SetDir3D(DirectionOf(way));
}

} // namespace fernhill
