/*
 * Keeps an area's walkable cells in two grids, one by cell and one by sub-cell, and prepares route
 * searches on either. Rectangles set the bounds, InitFrom then makes the grids and fills them from
 * another area, and later changes write to both grids so that they agree. Grids are shared with
 * prepared searches and copied before a write while one is held. Cells and points are given in
 * map-wide grid coordinates and shifted by the bounds' left and top for access.
 */
#include "game/city/routing/AreaData.h"

#include "engine/base/values/Text.h"
#include "game/city/routing/MapRouting.h"
#include "game/core/debug/DeveloperAids.h"

namespace fernhill {

namespace {

constexpr int Divide = AreaData::SetDivide, DivideHalf = AreaData::SetDivideHalf;
constexpr float SubCellWidth = 1.0f / Divide;
const AreaData::Detail AllWalkable = AreaData::Detail().set();

// Along one axis, from the area's first cell. Single precision matters: 3.3 lies just below a border.
int ToDivided(float offset)
{
    // Conversion to int cuts towards zero, so negative offsets step one cell down: -0.25 gives
    // cell -1 and 7 tenths, hence sub-cell 1.
    const int cell = int(offset) - (offset < 0 ? 1 : 0);
    const int tenths = int((offset - float(cell)) / 0.1f);
    // Tenths are paired around the sub-cell centres: 2.25 gives cell 2 and 2 tenths, so 10 + 1 + 2
    // = 13. Offset 0 gives 2, the middle of cell 0.
    return Divide * cell + (tenths + 1) / 2 + DivideHalf;
}

float FromDivided(int first, int divided)
{
    // With first 0, divided 13 is cell 2 and 3 - 2 = 1 step of 0.2, so 2.2.
    const int cell = first + divided / Divide;
    return float(cell) + float(divided % Divide - DivideHalf) * SubCellWidth;
}

bool IsWhole(Vec2 point)
{
    return point.x == std::floor(point.x) && point.y == std::floor(point.y);
}

} // namespace

AreaData::Rect AreaData::Rect::Including(const Rect& other) const
{
    return {std::min(left, other.left), std::max(right, other.right), std::min(top, other.top),
            std::max(bottom, other.bottom)};
}

void AreaData::Rect::EachCell(const std::function<void(Position)>& visit) const
{
    for (int x = left; x <= right; ++x) {
        for (int y = top; y <= bottom; ++y)
            visit({x, y});
    }
}

// ---- Building one

AreaData::AreaData(Rect bounds) : m_bounds(bounds)
{
    CreateMaps();
}

void AreaData::CreateMaps()
{
    const int width = std::max(0, m_bounds.right - m_bounds.left + 1);
    const int height = std::max(0, m_bounds.bottom - m_bounds.top + 1);
    m_originMap = std::make_shared<WalkGrid>(width, height);
    m_routingMap = std::make_shared<WalkGrid>(width * Divide, height * Divide);
    m_detail = {width, height};
}

void AreaData::AddRect(Rect rect)
{
    // The first rectangle replaces the bounds; joined to the empty default, it would stretch them
    // to cell 0.
    m_bounds = m_rects.empty() ? rect : m_bounds.Including(rect);
    m_rects.push_back(rect);
}

void AreaData::InitFrom(const AreaData& main)
{
    // Sub-areas come first because their rectangles widen these bounds, which must be final before
    // the grids are made.
    for (AreaData& subArea : m_subAreas) {
        subArea.InitFrom(main);
        for (const Rect& rect : subArea.m_rects)
            AddRect(rect);
    }
    CreateMaps();
    for (const Rect& rect : m_rects)
        rect.EachCell([&](Position cell) { CopyCell(main, cell); });
}

void AreaData::Grow(Position cell)
{
    if (m_bounds.Contains(cell))
        return;
    // The copy keeps the old grids while CreateMaps puts empty ones in place; newly included cells
    // start closed.
    const AreaData before = *this;
    m_bounds = m_bounds.Including({cell.x, cell.x, cell.y, cell.y});
    CreateMaps();
    before.m_bounds.EachCell([&](Position known) { CopyCell(before, known); });
}

void AreaData::CopyCell(const AreaData& from, Position cell)
{
    // The pattern is kept even for a closed cell. An open cell without one gets all its sub-cells
    // opened.
    const std::optional<Detail> detail = m_detail[Local(cell)] = from.GetRoutingDetail(cell);
    if (!from.IsInRouting(cell))
        return;
    ToWrite(m_originMap)[Local(cell)] = true;
    SetSubCells(cell, detail.value_or(AllWalkable));
}

// ---- Cells

WalkGrid& AreaData::ToWrite(SharedGrid& grid)
{
    // Searches are made and destroyed on the main thread, so this count is exact.
    if (grid.use_count() > 1)
        grid = std::make_shared<WalkGrid>(*grid);
    return *grid;
}

bool AreaData::Covers(Position cell) const
{
    const auto contains = [cell](const Rect& rect) { return rect.Contains(cell); };
    // The bounds may span gaps between rectangles, and cells in such a gap don't belong to the
    // area.
    return m_rects.empty() ? contains(m_bounds) : std::ranges::any_of(m_rects, contains);
}

void AreaData::ChangeRouting(Position cell, bool walkable)
{
    if (!Covers(cell))
        return;
    for (AreaData& subArea : m_subAreas)
        subArea.ChangeRouting(cell, walkable);
    ToWrite(m_originMap)[Local(cell)] = walkable;
    SetSubCells(cell, walkable ? AllWalkable : Detail());
}

void AreaData::SetDetail(Position cell, Detail detail)
{
    if (!m_bounds.Contains(cell))
        return;
    m_detail[Local(cell)] = detail;
    // A closed cell stays closed; its pattern is just stored.
    if (IsInRouting(cell))
        SetSubCells(cell, detail);
}

void AreaData::SetSubCells(Position cell, Detail detail)
{
    WalkGrid& subCells = ToWrite(m_routingMap);
    const Position first{Local(cell).x * Divide, Local(cell).y * Divide};
    // Flag 7 is column 1, row 2 of the cell: for local cell (3, 0) that is sub-cell (16, 2).
    for (int flag = 0; flag < Divide * Divide; ++flag)
        subCells[first + Position(flag / Divide, flag % Divide)] = detail[size_t(flag)];
}

// ---- Points

Position AreaData::TranslatePointToDivided(Vec2 point) const
{
    return {ToDivided(point.x - float(m_bounds.left)), ToDivided(point.y - float(m_bounds.top))};
}

Vec2 AreaData::TranslateDividedToPoint(Position divided) const
{
    return {FromDivided(m_bounds.left, divided.x), FromDivided(m_bounds.top, divided.y)};
}

bool AreaData::PositionInArea(Vec2 point) const
{
    const auto isNear = [](float value, int first, int last) { return value >= first - 0.5 && value <= last + 0.5; };
    if (!isNear(point.x, m_bounds.left, m_bounds.right) || !isNear(point.y, m_bounds.top, m_bounds.bottom))
        return false;
    const Position divided = TranslatePointToDivided(point);
    // With bounds 0 to 2, point 2.5 passes the test above but becomes sub-cell 15 in a grid of 0
    // to 14, hence this second check.
    if (divided.x >= 1 && divided.y >= 1 && m_routingMap->Contains(divided))
        return (*m_routingMap)[divided];
    Game_Debug::LogError(Format("PositionInArea {0},{1}", point.x, point.y));
    return false;
}

const AreaData* AreaData::GetSubArea(int index) const
{
    return index >= 0 && size_t(index) < m_subAreas.size() ? &m_subAreas[size_t(index)] : nullptr;
}

RouteSearch AreaData::PrepareSearch(Vec2 from, Vec2 to, bool forceDetailMap) const
{
    const bool byCells = !forceDetailMap && IsWhole(from) && IsWhole(to);
    const auto onGrid = [&](Vec2 p) { return byCells ? Local({int(p.x), int(p.y)}) : TranslatePointToDivided(p); };
    const std::shared_ptr<const WalkGrid> grid = byCells ? m_originMap : m_routingMap;

    // Everything is captured by value, so the search doesn't need this area any more. Holding the
    // grid raises its count, which makes ToWrite copy before the next change. The offsets are
    // captured too, since Grow may move the bounds.
    return [grid, byCells, start = onGrid(from), end = onGrid(to), left = m_bounds.left, top = m_bounds.top] {
        MapRouting search(*grid);
        RoutingResult result;
        for (const Position p : search.Routing(start, end)) {
            result.list.push_back(byCells ? Vec2{float(left + p.x), float(top + p.y)}
                                          : Vec2{FromDivided(left, p.x), FromDivided(top, p.y)});
        }
        result.reports = search.Reports();
        return result;
    };
}

} // namespace fernhill
