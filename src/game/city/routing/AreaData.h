#pragma once

#include "engine/base/values/Math.h"
#include "framework/Engine.h"
#include "game/city/routing/Grid.h"

#include <bitset>
#include <memory>
#include <optional>

namespace fernhill {

struct RoutingResult {
    std::vector<Vec2> list;           // grid points: the start, the turns, the end; empty without a route
    std::vector<std::string> reports; // why there is none
};

// A search that holds a snapshot of its grid, so it can run on any thread while the map changes or goes.
using RouteSearch = std::function<RoutingResult()>;

// The walkable cells of a part of the map, each with 5 x 5 sub-cells. Whole grid coordinates are cell centres.
class AreaData {
public:
    static constexpr int SetDivide = 5, SetDivideHalf = 2;
    using Detail = std::bitset<SetDivide * SetDivide>; // the walkable sub-cells of one cell, column by column

    // Cells from left to right and from top to bottom, both ends included.
    struct Rect {
        bool Contains(Position cell) const
        {
            return cell.x >= left && cell.x <= right && cell.y >= top && cell.y <= bottom;
        }
        Rect Including(const Rect& other) const;
        void EachCell(const std::function<void(Position)>& visit) const; // column by column

        int left = 0, right = -1, top = 0, bottom = -1;
    };

    // --- Building one
    AreaData() = default;
    explicit AreaData(Rect bounds); // all closed
    void AddRect(Rect rect);
    AreaData& AddSubArea() { return m_subAreas.emplace_back(); }
    void InitFrom(const AreaData& main); // takes the cells of its rectangles, and of those of its sub-areas
    void Grow(Position cell);            // so that the bounds include it

    // --- Cells
    const Rect& Bounds() const { return m_bounds; }
    bool IsInRouting(Position cell) const { return m_originMap->At(Local(cell)); }
    std::optional<Detail> GetRoutingDetail(Position cell) const { return m_detail.At(Local(cell)); }
    void ChangeRouting(Position cell, bool walkable); // all of its sub-cells, whatever its pattern; also in sub-areas
    void SetDetail(Position cell, Detail detail);     // stores the pattern and applies it

    // --- Points
    Position TranslatePointToDivided(Vec2 point) const;
    Vec2 TranslateDividedToPoint(Position divided) const;
    bool PositionInArea(Vec2 point) const; // its sub-cell is walkable

    const std::vector<AreaData>& SubAreas() const { return m_subAreas; }

    // Between two cell centres it searches cells, unless forced; otherwise sub-cells.
    RouteSearch PrepareSearch(Vec2 from, Vec2 to, bool forceDetailMap) const;

    // --- Nobody uses this yet: for an editor that shows the areas of a map.
    const AreaData* GetSubArea(int index) const;

private:
    using SharedGrid = std::shared_ptr<WalkGrid>;

    static WalkGrid& ToWrite(SharedGrid& grid); // copies it first when a search holds it
    Position Local(Position cell) const { return {cell.x - m_bounds.left, cell.y - m_bounds.top}; }
    bool Covers(Position cell) const;
    void CreateMaps();
    void CopyCell(const AreaData& from, Position cell);
    void SetSubCells(Position cell, Detail detail);

    Rect m_bounds;
    std::vector<Rect> m_rects; // none: the whole bounds
    std::vector<AreaData> m_subAreas;
    SharedGrid m_originMap = std::make_shared<WalkGrid>();  // cells
    SharedGrid m_routingMap = std::make_shared<WalkGrid>(); // sub-cells
    Grid<std::optional<Detail>> m_detail;
};

} // namespace fernhill
