/*
 * Checks the pieces a tile stage is built from: the heap with its stacks, the tray and the pass
 * stacks. Stages come from the helpers in Parts.h, either with fixed colours or still to be dealt,
 * and are wrapped in a RunningStage. The tests need no session or window, since they call these
 * classes directly.
 */
#include "game/tile_match/Parts.h"
#include "game/tile_match/rules/TileTray.h"

#include <gtest/gtest.h>

namespace fernhill::tests {
namespace {

using Colors = std::vector<int>;

TEST(Heap, AnyHigherLayerCoversWithinOneCell)
{
    // A tile is covered by one on any higher layer that is at most one cell away in both x and y.
    // {6, 7, 3} covers it from three layers up, {9, 8, 1} is two cells off, and {8, 8, 0} lies on
    // the same layer.
    const TilePosition tile{7, 8, 0};
    const std::pair<TilePosition, bool> others[] = {{{8, 9, 1}, true},  {{6, 7, 3}, true},   {{7, 8, 2}, true},
                                                    {{9, 8, 1}, false}, {{7, 10, 1}, false}, {{8, 8, 0}, false}};
    for (const auto& [other, covers] : others) {
        const RunningStage part(HeldPart({{tile, 1}, {other, 2}}));
        std::vector<RunningStage::Tile> open;
        part.GetOpenTiles(open);
        EXPECT_EQ(part.IsClickAbleBlock(tile), !covers) << other.ToString();
        EXPECT_EQ(open.size(), covers ? 1u : 2u) << other.ToString();
    }
}

TEST(Heap, AStackIsNeverCoveredAndReturnsLastWhenItsLastTileIsUndone)
{
    const TilePosition first{0, 0, 0}, second{14, 16, 0};
    // The tile at {1, 1, 1} would cover a heap tile at {0, 0, 0}, but the stack there stays open.
    RunningStage part(HeldPart({{{1, 1, 1}, 1}}, {{first, 1, {4}, TileDirection::Left}, {second, 3, {5, 6, 5}}}));
    EXPECT_TRUE(part.IsClickAbleBlock(first));
    EXPECT_EQ(part.Take(first), 4);
    EXPECT_FALSE(part.IsClickAbleBlock(first));

    part.UndoBlindBlock(first, 4, TileDirection::Left);
    // Takes the 6 from the middle of {5, 6, 5}. With the emptied stack back at the end of the
    // list, 1 heap tile, 1 tile and 2 tiles make 4.
    part.OnClickBlindBlock(second, 6);
    EXPECT_EQ(part.BlindBlockGroups().back().viewPos, first);
    EXPECT_EQ(part.BlindBlockGroups().front().blocks, (Colors{5, 5}));
    EXPECT_EQ(part.GetBlockCount(), 4);
}

TEST(Heap, DealsOneShuffledSequenceThreeTimesOverHeapAndStacks)
{
    StagePart authored = UndealtPart(18, 4);
    authored.BlindBlockGroup.push_back({.viewPos = {14, 0, 0}, .count = 3});
    std::set<Colors> deals;
    for (authored.Seed = 1; authored.Seed <= 10; ++authored.Seed) {
        RunningStage part(authored);
        part.GenerateRandomColor();
        Colors laid;
        for (const RunningStage::Tile& tile : part.Tiles())
            laid.push_back(tile.color);
        std::ranges::copy(part.BlindBlockGroups().front().blocks, std::back_inserter(laid));

        std::multiset<int> counts;
        for (int color = 1; color <= 4; ++color)
            counts.insert(int(std::ranges::count(laid, color)));
        // 18 heap tiles and 3 in the stack make 7 triples. Over 4 colours that is two triples for
        // three of them and one for the last.
        EXPECT_EQ(counts, (std::multiset{3, 6, 6, 6}));
        // Each tile has the colour of the one seven places before it, so the same seven colours
        // are laid three times, running on from the heap into the stack.
        EXPECT_TRUE(std::equal(laid.begin() + 7, laid.end(), laid.begin()));
        deals.insert(laid);
    }
    EXPECT_EQ(deals.size(), 10u);
}

TEST(Heap, DealingAndReshufflingLeaveTheGamesGeneratorAlone)
{
    // A copy, so drawing from it later shows what the shared generator would give had nobody used
    // it.
    Random expected = Random::Shared();
    RunningStage part(UndealtPart(21, 4));
    part.GenerateRandomColor();
    part.ResortGameArea();
    EXPECT_EQ(Random::Shared().Bits(), expected.Bits());
}

TEST(Heap, IsCentredOnItsOccupiedCells)
{
    // The stack counts as well: x runs from 3 to 9 with its middle at 6, y from 2 to 12 with its
    // middle at 7. Row 2 is five cells above that, at 75 each.
    const StageBounds bounds = RunningStage(HeldPart({{{3, 2, 1}, 1}}, {{{9, 12, 0}, 1, {1}}})).Bounds();
    EXPECT_EQ(bounds.gameAreaX(), -435.5f);
    EXPECT_EQ(bounds.GetXPos(6), 0);
    EXPECT_EQ(bounds.GetYPos(2), 375);
}

TEST(Heap, IsStoredInTheFileFormat)
{
    const Value part =
        Value::Parse(ToRecordJson(HeldPart({{{2, 3, 0}, 7}}, {{{4, 5, 0}, 1, {6}, TileDirection::Right}})));
    const Value& layer = part["BlockSettings"]["data"][0];
    // x selects the row and y the column, 17 to a row, so {2, 3} is entry 37.
    EXPECT_EQ(layer["values"][2 * 17 + 3].ToJson(), "7");
    EXPECT_EQ(layer["row"].ToJson() + " " + layer["col"].ToJson(), "15 17");
    EXPECT_EQ(part["BlindBlockGroup"].ToJson(),
              R"({"data":[{"viewPos":{"x":4,"y":5,"z":0},"count":1,"blocks":{"data":[6]},"dir":3}]})");
}

TEST(Tray, TilesLeftBehindKeepTheirVisibleOrder)
{
    TileTray tray;
    for (const int color : {1, 2, 3, 1, 2})
        tray.Add(color);
    EXPECT_EQ(tray.VisibleOrder(), (Colors{1, 1, 2, 2, 3}));
    // A third 2 would go behind the two that are there, before the 3.
    EXPECT_EQ(tray.SlotFor(2), 4);
    EXPECT_EQ(tray.RemoveFirstVisible(3), (Colors{1, 1, 2}));
    EXPECT_EQ(tray.VisibleOrder(), (Colors{2, 3}));
}

TEST(PassStacks, KeepAHoleUntilItComesToTheTop)
{
    PassStacks stacks;
    stacks.Restore(0, {5, 2, 5});
    stacks.Restore(1, {2});
    stacks.Take(stacks.Find(5));
    // The last entry is the top. A tile taken from below leaves a 0, so the others keep their
    // places; once the 2 above it is gone, the hole goes too.
    EXPECT_EQ(stacks[0], (Colors{0, 2, 5}));
    stacks.Take({0, 2});
    stacks.Take(stacks.Find(2));
    EXPECT_EQ(stacks[0], Colors{});
    EXPECT_EQ(stacks.FirstFilledStack(), 1);
}

} // namespace
} // namespace fernhill::tests
