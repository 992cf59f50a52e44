#include "game/city/routing/MapRouting.h"
#include "game/city/routing/MapRoutingManager.h"

#include <gtest/gtest.h>

namespace fernhill::tests {
namespace {

// One text a row; '#' is closed.
WalkGrid GridOf(const std::vector<std::string>& rows)
{
    WalkGrid grid(int(rows[0].size()), int(rows.size()));
    AreaData::Rect{0, grid.Width() - 1, 0, grid.Height() - 1}.EachCell(
        [&](Position p) { grid[p] = rows[size_t(p.y)][size_t(p.x)] != '#'; });
    return grid;
}

MapRoutingManager::Texts OpenField(int size)
{
    MapRoutingManager::Texts texts{.area = Format("left 0\nright {0}\ntop 0\nbottom {0}", size - 1)};
    AreaData::Rect{0, size - 1, 0, size - 1}.EachCell(
        [&](Position p) { texts.routing += Format("{0} {1}\n", p.x, p.y); });
    return texts;
}

TEST(MapRouting, FindsTheStraightestRoute)
{
    const WalkGrid open = GridOf({".....", ".....", ".....", ".....", "....."});
    const WalkGrid corridor = GridOf({".....", "####.", "####.", "####.", "####."});
    const WalkGrid walled = GridOf({"..#..", "..#.."});
    const struct {
        const WalkGrid& grid;
        Position from, to;
        std::vector<Position> route;
    } cases[] = {
        {open, {0, 0}, {4, 0}, {{0, 0}, {4, 0}}},
        {open, {0, 0}, {4, 2}, {{0, 0}, {2, 0}, {4, 2}}},
        {open, {2, 2}, {1, 1}, {{2, 2}, {1, 1}}},
        {corridor, {0, 0}, {4, 4}, {{0, 0}, {3, 0}, {4, 1}, {4, 4}}},
        {open, {1, 1}, {1, 1}, {}},
        {walled, {0, 0}, {4, 0}, {}},
        {open, {-1, 0}, {4, 0}, {}},
        {open, {0, 5}, {4, 0}, {}},
        {open, {0, 0}, {9, 9}, {}},
    };
    for (const auto& [grid, from, to, route] : cases)
        EXPECT_EQ(MapRouting(grid).Routing(from, to), route)
            << from.x << "," << from.y << " to " << to.x << "," << to.y;
}

TEST(MapRoutingManager, PointsSnapToSubCellsInSinglePrecision)
{
    MapRoutingManager routing;
    routing.LoadData(OpenField(6));
    for (const auto& [x, subCell] : {std::pair{3.0f, 17}, {3.3f, 18}, {3.35f, 19}, {3.5f, 20}})
        EXPECT_EQ(routing.GetMapAreaMain().TranslatePointToDivided({x, 4}), Position(subCell, 22)) << x;
    EXPECT_EQ(routing.TrimPosition({3.31f, 4.07f}), (Vec2{3.4f, 4}));

    const Vec3 place = MapRoutingManager::GetGridTransformPos({3, -1});
    EXPECT_EQ(place, (Vec3{200, -25, 0}));
    EXPECT_EQ(MapRoutingManager::GetGridPos({place.x, place.y}), (Vec2{3, -1}));
}

TEST(MapRoutingManager, PatternsCountOnlyForSubCellSearchesAndUntilTheCellIsReopened)
{
    MapRoutingManager routing;
    const MapRoutingManager::Texts lane{.area = "left -1\nright 1\ntop 5\nbottom 5",
                                        .routing = "-1 5\n0 5\n1 5\n",
                                        .detail = "0 5\n1111111111000001111111111\n"}; // a wall across
    routing.LoadData(lane);
    const auto texts = routing.GetAreaDataString();
    EXPECT_EQ(texts.area + texts.routing + texts.detail, lane.area + lane.routing + lane.detail);

    const std::vector<Vec2> straight{{-1, 5}, {1, 5}};
    EXPECT_EQ(routing.FindPath({-1, 5}, {1, 5}).list, straight);
    EXPECT_TRUE(routing.FindPath({-1, 5}, {1, 5}, true).list.empty());
    EXPECT_TRUE(routing.FindPath({-1, 5}, {1.2f, 5}).list.empty());
    routing.ChangeRouting(0, 5, false);
    routing.ChangeRouting(0, 5, true);
    EXPECT_EQ(routing.FindPath({-1, 5}, {1, 5}, true).list, straight);
}

TEST(MapRoutingManager, SearchesInTheDeepestCommonAreaAndSkipsBadLines)
{
    int errors = 0;
    Log::SetSink([&errors](LogLevel, std::string_view, std::string_view) { ++errors; });
    MapRoutingManager routing;
    MapRoutingManager::Texts texts = OpenField(9);
    texts.routing += "7,7\n99 0\n";
    texts.areas = "rect 0 1 0 1\narea\nrect 0 4 0 4\nsubarea 0\nrect 4 6 1 2\nsubarea 7\n";
    routing.LoadData(texts);
    Log::SetSink(nullptr);
    EXPECT_EQ(errors, 4);

    const AreaData* const area = routing.GetMapArea(0);
    EXPECT_EQ(routing.GetIfInSameArea({4, 1}, {6, 2}), area->GetSubArea(0));
    EXPECT_EQ(routing.GetIfInSameArea({1, 1}, {6, 2}), area);
    EXPECT_EQ(routing.GetIfInSameArea({1, 1}, {6, 4}), nullptr);
    EXPECT_FALSE(routing.FindPath({1, 1}, {8, 8}).list.empty());

    routing.ChangeRouting(5, 1, false);
    routing.ChangeRouting(5, 2, false);
    EXPECT_TRUE(routing.FindPath({4, 1}, {6, 2}).list.empty());
    EXPECT_FALSE(routing.FindPathMainTest({4, 1}, {6, 2}).list.empty());
}

TEST(MapRoutingManager, ASearchKeepsTheGridItWasPreparedOn)
{
    Frame frame;
    MapRoutingManager routing;
    for (int round = 0; round < 20; ++round) {
        routing.LoadData(OpenField(12));
        Task<RoutingResult> search = OnWorker(routing.PrepareSearch({0, 0.2f}, {11, 0.2f}));
        for (int y = 0; y < 12; ++y)
            routing.ChangeRouting(5, y, false);
        EXPECT_TRUE(routing.FindPath({0, 0}, {11, 0}).list.empty());
        routing.LoadData(OpenField(2));
        while (!search.IsDone())
            frame.Step(0.01);
        EXPECT_EQ(search.Result().list.size(), 2u);
    }
}

} // namespace
} // namespace fernhill::tests
