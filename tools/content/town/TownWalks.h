#pragma once

#include "content/town/TownPlan.h"

#include <functional>
#include <map>
#include <optional>
#include <set>

namespace fernhill::content {

// Where people can walk on one map: paths, plazas, bridges, a footway to everything that has a name, and a way around
// each heap of debris. All of it hangs together once the bridges stand. Results are points of the routing grid.
class TownWalks {
public:
    explicit TownWalks(const TownPlan& plan);

    // Where somebody stands at a building or debris: slot 0 a little to the left of its front, 1 to the right, further
    // ones around them, never two on one spot. None when the map has no such place.
    std::optional<Vec2> StandAt(std::string_view place, int slot = 0) const;
    // The same while it is mended: nobody hides it then.
    std::optional<Vec2> StandBeside(std::string_view place, int slot) const;
    // The nearest walkable point to a position in map units. Like StandAt, it is never on a cell that can be closed.
    Vec2 PointNear(Vec2 position) const;
    // Of the points that lie `steps` sub-cells of walking away, the one farthest along `heading` on the map.
    Vec2 PointAlong(Vec2 from, Vec2 heading, int steps) const;
    // `isInTheWay` tells by name whether a debris lies there or a bridge is still a ruin.
    bool HasRoute(Vec2 from, Vec2 to, const std::function<bool(const std::string&)>& isInTheWay) const;

    // The cells that a debris or the ruin of a bridge closes; empty for everything else.
    std::vector<Vec2> CellsClosedBy(const std::string& place) const;
    // Entry names and contents of the map's routing texts.
    std::vector<std::pair<std::string, std::string>> Texts() const;

private:
    using Point = std::pair<int, int>; // a cell, or a sub-cell: five times its grid point
    using Shape = std::function<bool(Vec2)>;

    void Paint(const Box& around, const Shape& contains, bool walkable);
    void PaintLine(const Line& line, float halfWidth, bool walkable);
    void PaintEllipse(const Box& box, bool walkable);
    void AddWays(const TownPlan& plan);
    void AddDecks(const TownPlan& plan);
    void RemoveObstacles(const TownPlan& plan);
    void AddBridge(const TownPlan& plan, const TownPlan::Building& bridge);
    void AddHeap(const TownPlan::Debris& debris);
    void AddSides(const TownPlan::Building& building);
    void KeepConnected(Vec2 start);
    void FindStandable(const TownPlan& plan);
    std::set<Point> Reached(Point from, const std::set<Point>& closedCells) const;
    Point Nearest(Vec2 position, const Shape& isFree) const;
    Vec2 StandIn(const Box& room, int pairsInRow, int slot, const Shape& isAllowed) const;

    // The line from side to side of something that people would hide.
    struct Sides {
        Box line;
        int pairsInRow = 1;
        float inView = 0; // nobody stands nearer than this to its middle
    };

    int m_index;
    Box m_bounds;
    std::set<Point> m_walkable;                                                // sub-cells
    std::map<Point, float> m_standable;                                        // with how much hides somebody there
    std::map<std::string, std::set<Point>> m_closes;                           // cells, by place
    mutable std::map<std::set<Point>, std::vector<std::set<Point>>> m_regions; // found so far, by the closed cells
    std::map<std::string, Box, std::less<>> m_standingRoom; // by place: the line on which people stand before it
    std::map<std::string, Sides, std::less<>> m_sides;      // by place
};

} // namespace fernhill::content
