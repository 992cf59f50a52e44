#include "content/town/TownWalks.h"

#include "content/town/TownRelief.h"
#include "content/town/TownShore.h"
#include "content/town/TownSight.h"
#include "engine/base/values/Text.h"
#include "game/city/routing/IsoGrid.h"

#include <algorithm>
#include <cmath>
#include <ranges>

namespace fernhill::content {

namespace {

using Point = std::pair<int, int>;

constexpr int Sub = IsoGrid::SubCells;
constexpr float HalfWay = 26;                       // of what is walkable of a path: feet stay inside its edge
constexpr float Porch = 44, Elbowroom = 88;         // from a front step to who stands before it; between two people
constexpr float RowGap = 112;                       // between two people one behind the other: nobody hides a face
constexpr float Sole = 18;                          // from where somebody stands to the outer edge of a shoe
constexpr float HalfTrack = 60;                     // of rails, with the feet of who stands beside them
constexpr float Roadside = 30;                      // from a garden to who stands before it
constexpr float BesideHouse = 80, BesideOther = 30; // from what is mended to who watches

constexpr float MostHidden = 0.25f, Unnoticed = 0.07f; // of a person
constexpr float Detour = 500;                          // somebody hidden by a tenth rather stands up to 50 further away

bool Anywhere(Vec2)
{
    return true;
}

Vec2 GridPoint(Point subCell)
{
    return Vec2{float(subCell.first), float(subCell.second)} / Sub;
}

Vec2 OnMap(Point subCell)
{
    return IsoGrid::ToMap(GridPoint(subCell));
}

Point Rounded(Vec2 point)
{
    return {int(std::lround(point.x)), int(std::lround(point.y))};
}

Point CellOf(Point subCell)
{
    return Rounded(GridPoint(subCell));
}

template <class Visit>
void EachSubCellIn(const Box& box, Visit visit)
{
    const auto sub = [](float x, float y) { return Rounded(IsoGrid::ToGrid({x, y}) * Sub); };
    for (int x = sub(box.x, box.Top()).first; x <= sub(box.Right(), box.y).first; ++x) {
        for (int y = sub(box.Right(), box.Top()).second; y <= sub(box.x, box.y).second; ++y) {
            if (box.Contains(OnMap({x, y})))
                visit(Point{x, y});
        }
    }
}

Box Around(Vec2 centre, float halfWidth, float halfHeight)
{
    return Grown({centre.x, centre.y}, halfWidth, halfHeight);
}

bool IsInEllipse(const Box& box, Vec2 position)
{
    const Vec2 away = position - box.Center();
    return std::hypot(away.x / box.width, away.y / box.height) <= 0.5f;
}

// The ground that a heap lies on.
Box FootOf(const TownPlan::Debris& debris)
{
    return Around(debris.at + Vec2{0, 10}, debris.covered.width / 2, 36);
}

// As an arch does: people walk through it.
bool IsAcrossPath(const TownPlan& plan, Vec2 at)
{
    return std::ranges::none_of(plan.plazas, [at](const Box& plaza) { return IsInEllipse(plaza, at); }) &&
           DistanceTo(plan.ways, at) < HalfWay;
}

// The ground that they stand on.
std::vector<Box> FeetOfBuildings(const TownPlan& plan)
{
    constexpr float Step = 14, HouseDepth = 80, PropDepth = 30;
    std::vector<Box> feet;
    for (const TownPlan::Building& building : plan.buildings) {
        if (DistanceTo(plan.rails, building.at) < HalfTrack) { // a turntable, though it is flat
            feet.push_back(building.covered);
            continue;
        }
        const bool isAcross = !building.isHouse && !IsSet(building.row, "path") && IsAcrossPath(plan, building.at);
        if (isAcross || IsSet(building.row, "flat"))
            continue;
        if (building.HasYard()) { // nobody walks through its hedges and beds
            feet.push_back(Grown(building.ground, -4, -4));
            continue;
        }
        const float width = building.box.width * (building.isHouse ? 0.72f : 0.85f);
        feet.push_back({building.at.x - width / 2, building.at.y - Step, width,
                        Step + (building.isHouse ? HouseDepth : PropDepth)});
    }
    return feet;
}

// The shortest straight way from the room before something to a path that meets neither a building nor a river.
Line Footway(const TownPlan& plan, const Box& room)
{
    constexpr int Samples = 32;
    const std::vector<Box> feet = FeetOfBuildings(plan);
    const auto isFree = [&](Vec2 from, Vec2 to) {
        return std::ranges::none_of(std::views::iota(1, Samples), [&](int sample) {
            const Vec2 point = Lerp(from, to, float(sample) / Samples);
            return std::ranges::any_of(feet, [&](const Box& foot) { return foot.Contains(point); }) ||
                   DistanceTo(plan.rivers, point) < TownPlan::RiverWidth / 2;
        });
    };
    Line best;
    for (const float aside : {0.f, -room.width, room.width}) {
        for (const Line& path : plan.ways) {
            const Vec2 from = room.Center() + Vec2{aside, 0}, to = NearestOn({&path, 1}, from);
            if ((best.empty() || (to - from).Length() < (best[1] - best[0]).Length()) && isFree(from, to))
                best = {from, to};
        }
    }
    return best;
}

} // namespace

TownWalks::TownWalks(const TownPlan& plan) : m_index(plan.index), m_bounds(Grown(plan.AllBounds(), 200, 100))
{
    AddWays(plan);
    RemoveObstacles(plan);
    for (const TownPlan::Building& building : plan.buildings | std::views::filter(&TownPlan::Building::isBridge))
        AddBridge(plan, building);
    KeepConnected(plan.start);
    for (const TownPlan::Debris& debris : plan.debris)
        AddHeap(debris);
    FindStandable(plan);
}

// ---- Building

void TownWalks::Paint(const Box& around, const Shape& contains, bool walkable)
{
    EachSubCellIn(around, [&](Point subCell) {
        if (m_bounds.Contains(OnMap(subCell)) && contains(OnMap(subCell)))
            walkable ? void(m_walkable.insert(subCell)) : void(m_walkable.erase(subCell));
    });
}

void TownWalks::PaintLine(const Line& line, float halfWidth, bool walkable)
{
    for (size_t i = 0; i + 1 < line.size(); ++i) {
        const Line piece[] = {{line[i], line[i + 1]}};
        const auto isNear = [&](Vec2 position) { return DistanceTo(piece, position) <= halfWidth; };
        Paint(Union(Around(line[i], halfWidth, halfWidth), Around(line[i + 1], halfWidth, halfWidth)), isNear,
              walkable);
    }
}

void TownWalks::PaintEllipse(const Box& box, bool walkable)
{
    Paint(box, [&](Vec2 position) { return IsInEllipse(box, position); }, walkable);
}

void TownWalks::AddWays(const TownPlan& plan)
{
    for (const Line& path : plan.ways)
        PaintLine(path, HalfWay, true);
    AddDecks(plan);
    for (const Box& plaza : plan.plazas)
        PaintEllipse(Grown(plaza, -8, -6), true);

    // People stand on both sides of what is `hiddenWidth` wide and so low that they would hide it.
    const auto addFront = [&](const TownPlan::Spot& spot, Vec2 front, float hiddenWidth = 0) {
        const float aside = std::clamp((hiddenWidth + Elbowroom / 2) / 2, 0.75f * Elbowroom, 1.5f * Elbowroom);
        const Box room = m_standingRoom[spot.name] = Around(front, aside, 0);
        PaintEllipse(Grown(room, Elbowroom, HalfWay), true);
        PaintLine(Footway(plan, room), HalfWay, true);
    };
    for (const TownPlan::Building& building : plan.buildings) {
        const bool isLow = !building.isHouse;
        if (building.isBridge) // on the bank from which the tale comes
            addFront(building,
                     building.at + Vec2{0, std::copysign(building.box.Top() + 56, plan.start.y - building.at.y)});
        else if (building.HasYard()) // at the roadside, before it
            addFront(building, {building.at.x, building.ground.y - Roadside});
        else
            addFront(building, building.at - Vec2{0, Porch - std::min(building.box.y + 16, 0.f)},
                     isLow ? building.box.width : 0);
        AddSides(building);
    }
    for (const TownPlan::Debris& debris : plan.debris) {
        PaintEllipse(Grown(FootOf(debris), 105, 62), true);
        if (debris.row.Find("train")) // one gets in from the platform
            addFront(debris,
                     debris.at + Vec2{0, std::copysign(72.f, NearestOn(plan.paths, debris.at).y - debris.at.y)});
        else
            addFront(debris, {debris.at.x, FootOf(debris).y - 36}, debris.covered.width);
    }
}

void TownWalks::AddSides(const TownPlan::Building& building)
{
    if (IsSet(building.row, "flat"))
        return; // nobody hides it
    const Box& before = m_standingRoom[building.name];
    const float aside = building.width / 2 + (building.isHouse ? BesideHouse : BesideOther);
    const bool isNarrow = before.width / 2 + Elbowroom / 2 > aside; // who stands before it stands at its sides
    if (isNarrow && building.isHouse)
        return;
    const Box line = isNarrow ? before : Around(before.Center(), aside, 0);
    m_sides[building.name] = {line, isNarrow ? 2 : 1, building.isHouse ? 0 : line.width / 2 - 8};
    if (!isNarrow)
        PaintLine({{line.x, line.y}, {line.Right(), line.y}}, HalfWay, true);
    if (building.isHouse)
        return;
    for (const float outwards : {0.f, 30.f, 60.f}) { // other places, if something hides who stands there
        const Box around = Grown(line, outwards, 0);
        for (const float side : {around.x, around.Right()})
            PaintLine({{side, around.y}, {side, building.at.y + Porch}}, HalfWay, true);
    }
}

void TownWalks::RemoveObstacles(const TownPlan& plan)
{
    for (const Line& river : plan.rivers)
        PaintLine(river, TownPlan::RiverWidth / 2 + 6, false);
    for (const TownPlan::Patch& pond : plan.ponds)
        PaintEllipse(Grown(pond.box, -6, -4), false);
    std::erase_if(m_walkable, [&](Point subCell) { return IsAtSea(plan, OnMap(subCell)); });
    AddDecks(plan);
    for (const TownPlan::Patch& cliff : CliffsOf(plan))
        Paint(FootOf(cliff), Anywhere, false);
    for (const TownPlan::Picture& plant : plan.plants)
        PaintEllipse(Around(plant.at, std::min(plant.box.width / 2, 34.f), 14), false);
    for (const TownPlan::Building& building : plan.buildings) {
        for (const TownPlan::Picture& thing : building.garden) {
            const Vec2 at = building.at + thing.at;
            const bool isTree = thing.box.height > thing.box.width; // only its trunk is in the way
            if (isTree || !IsAcrossPath(plan, at))
                PaintEllipse(Around(at, isTree ? 34 : thing.box.width / 2, isTree ? 14 : 16), false);
        }
    }
    for (const Box& foot : FeetOfBuildings(plan))
        Paint(foot, Anywhere, false);
}

// What people walk on above the water.
void TownWalks::AddDecks(const TownPlan& plan)
{
    for (const Line& promenade : plan.promenades)
        PaintLine(promenade, TownPlan::PromenadeWidth / 2 - 10, true);
    for (const Box& pier : plan.piers)
        Paint(Grown(pier, -8, -8), Anywhere, true);
}

// From bank to bank; the end of a pier lies before its last plank. Its ruin closes a band across the middle that no
// diagonal step can cross.
void TownWalks::AddBridge(const TownPlan& plan, const TownPlan::Building& bridge)
{
    const float half = std::max(TownPlan::RiverWidth, bridge.box.height / 2 + 30);
    const auto end = [&](float away, float lastPlank) {
        const Vec2 bank = bridge.at + Vec2{0, away};
        const bool isAshore = DistanceTo(plan.ways, bank) < half;
        return isAshore ? bank : bridge.at + Vec2{0, lastPlank};
    };
    PaintLine({end(-half, bridge.box.y + 3 * HalfWay), end(half, bridge.box.Top() - 3 * HalfWay)}, HalfWay, true);
    EachSubCellIn(Around(bridge.at, HalfWay, 12),
                  [&](Point subCell) { m_closes[bridge.name].insert(CellOf(subCell)); });
}

void TownWalks::AddHeap(const TownPlan::Debris& debris)
{
    const Box foot = FootOf(debris);
    EachSubCellIn(foot, [&](Point subCell) {
        const bool isCentre = subCell.first % Sub == 0 && subCell.second % Sub == 0;
        if (isCentre && m_walkable.contains(subCell) && IsInEllipse(foot, OnMap(subCell)))
            m_closes[debris.name].insert(CellOf(subCell));
    });
}

void TownWalks::KeepConnected(Vec2 start)
{
    const auto letStand = [this] {
        m_standable.clear();
        for (const Point& subCell : m_walkable)
            m_standable.emplace(subCell, 0.f);
    };
    letStand();
    m_walkable = Reached(Nearest(start, Anywhere), {});
    letStand();
}

// Neither on a cell that can be closed, nor with a foot in a river or the sea, nor on rails, nor in a corner that
// debris cuts off, nor behind a house or a tree.
void TownWalks::FindStandable(const TownPlan& plan)
{
    std::set<Point> belowDebris, closable;
    for (const auto& [place, cells] : m_closes) {
        closable.insert(cells.begin(), cells.end());
        if (std::ranges::count(plan.debris, place, &TownPlan::Debris::name))
            belowDebris.insert(cells.begin(), cells.end());
    }
    const auto isAshore = [&plan](Vec2 at) { return !IsAtSea(plan, at); };
    std::erase_if(m_standable, [&](const auto& one) {
        const Vec2 at = OnMap(one.first), aside{Sole, 0};
        return closable.contains(CellOf(one.first)) || DistanceTo(plan.rails, at) < HalfTrack ||
               DistanceTo(plan.rivers, at) < TownPlan::RiverWidth / 2 + Sole ||
               (isAshore(at) && !(isAshore(at - aside) && isAshore(at + aside)));
    });
    const std::set<Point> reached = Reached(Nearest(plan.start, Anywhere), belowDebris);
    const TownSight sight(plan);
    for (auto& [subCell, hidden] : m_standable) {
        hidden = reached.contains(subCell) ? sight.HiddenOf(OnMap(subCell)) : 1;
        if (hidden <= Unnoticed)
            hidden = 0;
    }
    std::erase_if(m_standable, [](const auto& one) { return one.second > MostHidden; });
}

std::set<Point> TownWalks::Reached(Point from, const std::set<Point>& closedCells) const
{
    std::set<Point> reached{from};
    for (std::vector<Point> open{from}; !open.empty();) {
        const auto [x, y] = open.back();
        open.pop_back();
        for (const Point& next : {Point{x - 1, y}, {x + 1, y}, {x, y - 1}, {x, y + 1}}) {
            if (m_walkable.contains(next) && !closedCells.contains(CellOf(next)) && reached.insert(next).second)
                open.push_back(next);
        }
    }
    return reached;
}

// ---- Asking

// Never the centre of a cell: between two of those the game would search whole cells, which leave the paths.
Point TownWalks::Nearest(Vec2 position, const Shape& isFree) const
{
    std::optional<Point> nearest;
    for (float reach = 40; !nearest; reach *= 2) {
        float least = reach;
        EachSubCellIn(Around(position, reach, reach), [&](Point subCell) {
            const auto found = m_standable.find(subCell);
            if (found == m_standable.end() || (subCell.first % Sub == 0 && subCell.second % Sub == 0))
                return;
            const float distance = (OnMap(subCell) - position).Length() + Detour * found->second;
            if (distance < least && isFree(OnMap(subCell))) {
                least = distance;
                nearest = subCell;
            }
        });
        if (reach > m_bounds.width + m_bounds.height)
            throw std::runtime_error(engine::Format("nobody can stand near {0}, {1}", position.x, position.y));
    }
    return *nearest;
}

Vec2 TownWalks::PointNear(Vec2 position) const
{
    return GridPoint(Nearest(position, Anywhere));
}

Vec2 TownWalks::PointAlong(Vec2 from, Vec2 heading, int steps) const
{
    std::vector<Point> front{Rounded(from * Sub)};
    std::set<Point> reached{front.front()};
    for (; steps > 0; --steps) {
        std::vector<Point> further;
        for (const auto& [x, y] : front) {
            for (const Point& next : {Point{x - 1, y}, {x + 1, y}, {x, y - 1}, {x, y + 1}}) {
                if (m_standable.contains(next) && reached.insert(next).second)
                    further.push_back(next);
            }
        }
        if (!further.empty())
            front = std::move(further);
    }
    const auto along = [heading](Point point) { return OnMap(point).x * heading.x + OnMap(point).y * heading.y; };
    return PointNear(OnMap(std::ranges::max(front, {}, along)));
}

std::optional<Vec2> TownWalks::StandAt(std::string_view place, int slot) const
{
    const auto room = m_standingRoom.find(place);
    return room == m_standingRoom.end() ? std::nullopt : std::optional(StandIn(room->second, 2, slot, Anywhere));
}

std::optional<Vec2> TownWalks::StandBeside(std::string_view place, int slot) const
{
    const auto sides = m_sides.find(place);
    if (sides == m_sides.end())
        return StandAt(place, slot);
    const auto& [line, pairsInRow, inView] = sides->second;
    return StandIn(line, pairsInRow, slot, [&](Vec2 spot) { return std::abs(spot.x - line.Center().x) >= inView; });
}

// The first pair stands at the ends of the room, the next one beyond it, and further ones in rows before them.
Vec2 TownWalks::StandIn(const Box& room, int pairsInRow, int slot, const Shape& isAllowed) const
{
    std::vector<Vec2> taken;
    const auto isFree = [&](Vec2 position) {
        return isAllowed(position) && std::ranges::none_of(taken, [=](Vec2 other) {
                   return IsInEllipse(Around(other, Elbowroom - 8, RowGap), position);
               });
    };
    for (int i = 0;; ++i) {
        const int row = i / 2 / pairsInRow, pair = i / 2 % pairsInRow;
        const float aside = (room.width / 2 + float(pair) * Elbowroom) * (i % 2 ? 1 : -1);
        const Point spot = Nearest(room.Center() + Vec2{aside, -RowGap * float(row)}, isFree);
        if (i >= slot)
            return GridPoint(spot);
        taken.push_back(OnMap(spot));
    }
}

bool TownWalks::HasRoute(Vec2 from, Vec2 to, const std::function<bool(const std::string&)>& isInTheWay) const
{
    std::set<Point> closed;
    for (const auto& [place, cells] : m_closes) {
        if (isInTheWay(place))
            closed.insert(cells.begin(), cells.end());
    }
    std::vector<std::set<Point>>& regions = m_regions[closed];
    const Point start = Rounded(from * Sub);
    auto region = std::ranges::find_if(regions, [&](const auto& one) { return one.contains(start); });
    if (region == regions.end())
        region = regions.insert(region, Reached(start, closed));
    return region->contains(Rounded(to * Sub));
}

std::vector<Vec2> TownWalks::CellsClosedBy(const std::string& place) const
{
    std::vector<Vec2> cells;
    if (const auto found = m_closes.find(place); found != m_closes.end()) {
        for (const auto& [x, y] : found->second)
            cells.push_back({float(x), float(y)});
    }
    return cells;
}

std::vector<std::pair<std::string, std::string>> TownWalks::Texts() const
{
    std::map<Point, std::string> patterns;
    for (const Point& subCell : m_walkable) {
        const auto [x, y] = CellOf(subCell);
        std::string& flags = patterns.try_emplace({x, y}, Sub * Sub, '0').first->second;
        flags[size_t((subCell.first - x * Sub + Sub / 2) * Sub + subCell.second - y * Sub + Sub / 2)] = '1';
    }

    std::string cells, details;
    for (const auto& [cell, flags] : patterns) {
        const std::string line = engine::Format("{0} {1}\n", cell.first, cell.second);
        cells += line;
        if (flags.find('0') != flags.npos)
            details += line + flags + "\n";
    }
    const auto [top, bottom] = std::ranges::minmax(patterns | std::views::keys | std::views::elements<1>);
    const std::string bounds =
        engine::Format("left {0}\nright {1}\ntop {2}\nbottom {3}\n", patterns.begin()->first.first - 1,
                       patterns.rbegin()->first.first + 1, top - 1, bottom + 1);

    const auto entry = [this](const char* name) { return engine::Format("Map/Routing/{0}{1}.json", name, m_index); };
    return {{entry("area"), bounds}, {entry("area_routing"), cells}, {entry("area_detail"), details}};
}

} // namespace fernhill::content
