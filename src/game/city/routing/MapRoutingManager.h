#pragma once

#include "framework/wiring/Instance.h"
#include "game/city/routing/AreaData.h"

namespace fernhill {

// Where people can walk on the loaded map: an isometric grid of diamonds, 100 wide and 50 high, and smaller areas in it
// that make searches cheaper. Knows no scene. Main thread only; a RouteSearch may run anywhere.
class MapRoutingManager final : public Single<MapRoutingManager> {
public:
    using AreaData = fernhill::AreaData;
    using Rect = AreaData::Rect;
    using RoutingResult = fernhill::RoutingResult;

    struct Texts {
        std::string area;    // "left 0", "right 9", "top 0", "bottom 9", one a line
        std::string routing; // "x y" for each walkable cell
        std::string detail;  // "x y", then a line of 25 flags, for each cell with a pattern
        std::string areas;   // "area" or "subarea INDEX", each followed by "rect LEFT RIGHT TOP BOTTOM" lines
    };

    void LoadData(int map);
    void LoadData(const Texts& texts); // bad lines are logged and skipped

    // --- Grid points and positions on the map
    static Vec3 GetGridTransformPos(Vec2 point);
    static Vec2 GetGridPos(Vec2 position);
    static bool IsSameSpot(Vec2 a, Vec2 b); // less than half a cell apart on both axes
    Vec2 TrimPosition(Vec2 point) const;    // the centre of its sub-cell

    // --- Routes, in the smallest area that holds both ends, else in the main area
    RouteSearch PrepareSearch(Vec2 from, Vec2 to, bool forceDetailMap = false) const;
    RoutingResult FindPath(Vec2 from, Vec2 to, bool forceDetailMap = false) const;
    const AreaData* GetIfInSameArea(Vec2 a, Vec2 b) const;
    const AreaData* GetMapArea(int index) const;

    // --- Cells
    bool PositionInMap(int x, int y) const { return m_areaMain.Bounds().Contains({x, y}); }
    bool IsInRouting(int x, int y) const { return m_areaMain.IsInRouting({x, y}); }
    void ChangeRouting(int x, int y, bool walkable);

    // --- The targets of walks that are under way
    void LockPosition(Vec2 point) { m_lockPositions.push_back(point); }
    void RemoveLockPosition(Vec2 point);
    void ClearLockPositions() { m_lockPositions.clear(); }
    const std::vector<Vec2>& LockPositions() const { return m_lockPositions; }
    bool CheckRolesInDisableList(const std::vector<Vec2>& list) const; // a role stands on one, or is walking to it

    // --- Nobody uses these yet: for an editor in which ways are drawn and tried.
    RoutingResult FindPathMainTest(Vec2 from, Vec2 to, bool forceDetailMap = false) const;
    const AreaData& GetMapAreaMain() const { return m_areaMain; }
    void ChangeRoutingEdit(int x, int y, bool walkable); // grows it when needed
    void ChangeRoutingDetailEdit(int x, int y, AreaData::Detail detail) { m_areaMain.SetDetail({x, y}, detail); }
    Texts GetAreaDataString() const; // without `areas`
    std::optional<AreaData::Detail> GetRoutingDetail(int x, int y) const { return m_areaMain.GetRoutingDetail({x, y}); }

private:
    void ReadCells(std::string_view text);
    void ReadDetails(std::string_view text);
    void ReadAreas(std::string_view text);

    AreaData m_areaMain;
    std::vector<AreaData> m_areas;
    std::vector<Vec2> m_lockPositions;
};

} // namespace fernhill
