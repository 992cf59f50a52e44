/*
 * Spoils an empty layout in one way per case and expects the board check to report just that
 * fault. The item tables are prepared first, so that the remaining items raise no faults of their
 * own.
 */
#include "game/little_games/board/LittleBoardCheck.h"

#include "game/little_games/LittleGameTest.h"

namespace fernhill::tests {

namespace {

class LittleGameChecks : public LittleGameTest {
protected:
    static UserMergeData::MergeItem& Lay(LittleAreaArchive& layout, Position cell, int mergeId)
    {
        // Splits the id into group and level, 3102 into 31 and 2, and returns the item inside the
        // layout so that a case can change it further.
        return layout.mergeItems(cell.x, cell.y).emplace(mergeId / 100, mergeId % 100);
    }
};

TEST_F(LittleGameChecks, FindWhatWouldHoldABoardUp)
{
    items.containerConfig[Sack].products = {{Plank + 1, 1}}; // a material
    items.containerConfig[Pot].overType = MergeData::ContainerItem::OverType::Explode;
    items.containerConfig[Pot].products = {{Key + 4, 1}};
    items.groupConfig[Ticket / 100].maxLevel = 3;
    for (const int last : {Ticket + 3, Fruit + 5, Tool + 3, Key + 4})
        items.collectConfig[last] = {MergeData::CollectType::Exp, 1};
    Reset();

    const struct {
        std::function<void(LittleAreaArchive&)> spoil;
        const char* fault; // a part of it
    } cases[] = {
        {[](auto&) {}, ""},
        {[](auto& layout) { Lay(layout, {0, 0}, Fruit).openLevel = 5; }, "level lock"},
        {[](auto& layout) { Lay(layout, {0, 0}, 999900); }, "needs an item"},
        {[](auto& layout) { Lay(layout, {0, 0}, Sack); }, "doesn't pay"},
        {[](auto& layout) { Lay(layout, {0, 0}, Pot); }, "play items lack"},
        {[](auto& layout) { Lay(layout, {0, 0}, Tree); }, "never leaves the board"}, // it rests, and refills
        {[](auto& layout) {
             for (const Position cell : BoardCells)
                 Lay(layout, cell, Fruit).lockLevel = cell.x > 0 || cell.y > 3;
         },
         "on a board of 4 free cells"},
    };
    LittleGameConfig_Ball game;
    game.m_nItemGroupID = Ticket / 100;
    game.balls = {Fruit, Pinata}; // the last one gives 1 and bursts into 3
    for (const auto& c : cases) {
        // A fresh layout for each case keeps one fault from showing up in the next.
        LittleAreaArchive layout;
        c.spoil(layout);
        const std::vector<std::string> faults = CheckLittleBoard(game, layout);
        // One spoiled thing must give exactly one fault, without others following from it.
        EXPECT_EQ(faults.size(), size_t(*c.fault != 0)) << c.fault;
        EXPECT_NE((faults.empty() ? "" : faults[0]).find(c.fault), std::string::npos) << c.fault;
    }
}

} // namespace

} // namespace fernhill::tests
