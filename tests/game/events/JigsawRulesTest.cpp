/*
 * Checks the rules of the jigsaw: drawing pieces into a tray, dropping and swapping them, hints,
 * progress, pet puzzles, prices and the repair of saves. The fixture sets up small tables and a
 * session, then holds the manager in an optional so that it can be saved, destroyed and built
 * again like a restarted game. A piece has the same number as the cell it belongs to, and each
 * drawn piece must lie in exactly one place: finished, on a wrong cell or in a tray slot. Random
 * play tests that rule, and the other tests fix single moves. The last test covers the outlines of
 * the pieces and needs no session.
 */
#include "engine/base/values/Lists.h"
#include "framework/save/DB.h"
#include "game/board/rewards/GameRewardManager.h"
#include "game/core/player/LocalUser.h"
#include "game/events/jigsaw/board/JigsawShapes.h"
#include "game/events/jigsaw/rules/JigsawPuzzleManager.h"
#include "support/SessionTest.h"

#include <set>

namespace fernhill::tests {
namespace {

using Place = JigsawPuzzleManager::Place;

constexpr int First = 1, Second = 2, Pet = 101;

class JigsawRules : public SessionTest {
protected:
    JigsawRules()
    {
        SetTables<JigsawPuzzleSettingData>();
        JigsawPuzzleSettingData& table = *JigsawPuzzleSettingData::Instance;
        // Each entry is a price and the hints it buys.
        table.helpCost = {{10, 3}, {20, 3}};
        // First has 12 pieces, which all fit into the 14 slots of the tray; Second has 48, which
        // don't.
        table.puzzleConfigs = {{.id = First, .row = 3, .col = 4}, {.id = Second, .row = 8, .col = 6}};
        table.petPuzzleConfigs = {{.id = Pet, .row = 1, .col = 2}};
        table.defaultBlockCount = 200;
        session->Create<LocalUser>();
        session->Create<GameRewardManager>();
        // Comes last, when the tables and the session's objects are there for the manager to use.
        rules.emplace();
    }

    // As after closing the game and opening it again.
    void Reload()
    {
        rules->SaveUserData();
        // The old manager is gone before the new one is built, so the new one knows only what was
        // saved. Handlers filled into the old one are lost with it.
        rules.reset();
        rules.emplace();
    }

    // Draws until all pieces of the puzzle lie in the tray; gives the slot of each.
    std::map<int, int> DrawAll(int puzzleId)
    {
        // CreateBlock gives -1 when it can't draw. That means all pieces are out only for a puzzle
        // no larger than the tray, so this isn't for Second.
        while (rules->CreateBlock(puzzleId) != -1)
            ;
        std::map<int, int> slots;
        for (int piece = 0; piece < JigsawPuzzleManager::GetGridCount(puzzleId); ++piece)
            slots[piece] = rules->GetBlockIndex(puzzleId, piece);
        return slots;
    }

    // The places of all drawn pieces; a piece in two places fails the test.
    std::set<int> DrawnPieces(int puzzleId)
    {
        std::vector<int> pieces = rules->GetFinishGrids(puzzleId);
        // A finished piece lies on the cell of its own number, so the same list serves as pieces
        // and as taken cells.
        std::set<int> cells(pieces.begin(), pieces.end());
        for (const auto& wrong : rules->GetWrongGrids(puzzleId)) {
            pieces.push_back(wrong.blockId);
            EXPECT_TRUE(cells.insert(wrong.id).second) << "two pieces on cell " << wrong.id;
            // A piece on its own cell would have to be listed as finished, not as wrong.
            EXPECT_NE(wrong.id, wrong.blockId);
        }
        for (int slot = 0; slot < 14; ++slot) {
            if (const int piece = rules->GetPuzzleBlockId(puzzleId, slot); piece != -1)
                pieces.push_back(piece);
        }
        const std::set<int> distinct(pieces.begin(), pieces.end());
        // The set drops repeats and the list doesn't, so their sizes differ as soon as one piece
        // is in two places.
        EXPECT_EQ(distinct.size(), pieces.size());
        return distinct;
    }

    // An optional, so that a test can end the manager's life and start another within the same
    // session.
    std::optional<JigsawPuzzleManager> rules;
};

TEST_F(JigsawRules, ADroppedPieceSwapsAndTheOtherOneMayFinishWhereItCameFrom)
{
    const std::map<int, int> slot = DrawAll(First);
    // The size tells how many pieces the move settled on the board: 1 on an empty cell, 2 for a
    // swap between cells, 0 when nothing was there to move.
    const auto drop = [&](Place from, Place to) { return rules->Drop(First, from, to).size(); };
    const auto wrongOn = [&](int cell) { return rules->GetBlockAt(First, {.grid = cell}); };

    EXPECT_EQ(drop({.slot = slot.at(5)}, {.grid = 9}), 1u); // on a wrong cell
    EXPECT_EQ(drop({.slot = slot.at(9)}, {.grid = 5}), 1u);
    EXPECT_EQ(wrongOn(9), 5);
    // Piece 9 lies on cell 5 and piece 5 on cell 9, so one swap finishes both.
    EXPECT_EQ(drop({.grid = 5}, {.grid = 9}), 2u); // both go home
    EXPECT_EQ(rules->GetFinishGrids(First), (std::vector{5, 9}));

    drop({.slot = slot.at(0)}, {.grid = 5}); // a finished cell refuses it
    EXPECT_EQ(rules->GetBlockIndex(First, 0), slot.at(0));
    drop({.slot = slot.at(0)}, {}); // and so does the table
    EXPECT_EQ(rules->GetBlockIndex(First, 0), slot.at(0));

    drop({.slot = slot.at(0)}, {.grid = 1});
    drop({.slot = slot.at(1)}, {.grid = 1}); // its own cell: the piece there goes to the slot
    // Piece 0 was on cell 1 and takes the slot that piece 1 came from, not the one it had at
    // first.
    EXPECT_EQ(rules->GetBlockIndex(First, 0), slot.at(1));
    EXPECT_TRUE(Contains(rules->GetFinishGrids(First), 1));

    drop({.slot = slot.at(1)}, {.grid = 2});
    EXPECT_EQ(wrongOn(2), 0);
    drop({.grid = 2}, {}); // beside the board: into the first empty slot
    // The slots of 0, 1, 5 and 9 are empty by now, and the lowest of them is taken.
    EXPECT_EQ(rules->GetBlockIndex(First, 0), std::min({slot.at(0), slot.at(1), slot.at(5), slot.at(9)}));
    EXPECT_TRUE(rules->Drop(First, {.grid = 2}, {.grid = 3}).empty()); // nothing lies there any more
}

TEST_F(JigsawRules, AHintFixesTheOldestMisplacedPieceFirst)
{
    const std::map<int, int> slot = DrawAll(First);
    rules->AddHelpCount(10);
    rules->Drop(First, {.slot = slot.at(7)}, {.grid = 3});
    rules->Drop(First, {.slot = slot.at(3)}, {.grid = 7});
    rules->UseHelp(First); // 7 goes home, where 3 lay, which so comes home too
    EXPECT_EQ(rules->GetFinishGrids(First), (std::vector{3, 7}));
    // With no misplaced piece left, the hint takes the one in the lowest slot. 3 and 7 have left
    // the tray, so 99, above any slot number, keeps them from being chosen.
    const int next = std::ranges::min_element(slot, {}, [](const auto& each) {
                         return each.first == 3 || each.first == 7 ? 99 : each.second;
                     })->first;
    rules->UseHelp(First);
    // Finished cells are listed in the order they were finished, so the last one is what the hint
    // just did.
    EXPECT_EQ(rules->GetFinishGrids(First).back(), next);
}

TEST_F(JigsawRules, EveryPieceIsInOnePlaceWhateverThePlayerDoes)
{
    Random random{5};
    int finished = 0, spent = 0;
    rules->ShowFinished.Fill([&](const auto&) { ++finished; });
    rules->AddHelpCount(1000);
    const int before = rules->GetBlockCount();
    // The step limit ends the test with a failure below, not an endless loop, if the puzzles can't
    // be finished.
    for (int step = 0; finished < 2 && step < 20000; ++step) {
        const int puzzle = rules->GetCurrentPuzzleId(), cells = JigsawPuzzleManager::GetGridCount(puzzle);
        const auto place = [&] {
            // Cell -1 stands for a place beside the board, so drops that miss it are tried as
            // well.
            return random.Range(0, 2) ? Place{.slot = random.Range(0, 14)} : Place{.grid = random.Range(-1, cells)};
        };
        switch (random.Range(0, 12)) {
        // Counts only draws that gave a piece, as a full tray or an empty supply gives -1.
        case 0: spent += rules->CreateBlock(puzzle) != -1; break;
        case 1: random.Range(0, 9) ? void() : void(rules->UseHelp(puzzle)); break;
        case 2: random.Range(0, 20) ? void() : Reload(); break;
        default: rules->Drop(puzzle, place(), place());
        }
        if (rules->GetPuzzleState(puzzle) == JigsawPuzzleManager::PuzzleState::Playing)
            ASSERT_EQ(int(DrawnPieces(puzzle).size()), puzzle == First ? spent : spent - 12) << "step " << step;
        if (!rules->ShowFinished.IsFilled())
            rules->ShowFinished.Fill([&](const auto&) { ++finished; });
    }
    EXPECT_EQ(finished, 2);
    // One block for each piece, so hints, swaps and reloads must neither cost nor refund any.
    EXPECT_EQ(spent, 12 + 48);
    EXPECT_EQ(rules->GetBlockCount(), before - spent);
    EXPECT_EQ(rules->GetPuzzleState(Second), JigsawPuzzleManager::PuzzleState::Finished);
    Reload();
    EXPECT_EQ(rules->GetCurrentPuzzleId(), Second) << "the last picture stays";
    EXPECT_TRUE(errors.empty());
}

TEST_F(JigsawRules, ProgressCountsInWholePercent)
{
    JigsawPuzzleSettingData::Instance->puzzleConfigs.front().row = 5; // 20 pieces
    // Leaves one piece open: 19 of 20 is 95%.
    rules->FinishPuzzleByDev();
    rules->AddHelpCount(1);
    EXPECT_EQ(rules->GetProgressStr(First), "95%");
    rules->CreateBlock(First);
    rules->UseHelp(First);
    EXPECT_EQ(Sent("Puzzle:Progress:1:100").first, 2); // the cell and the puzzle
    EXPECT_EQ(Sent("Puzzle:Finish:1").first, 1);
    EXPECT_EQ(rules->GetCurrentPuzzleId(), Second);

    std::vector<int> logged;
    for (int piece = 1; piece <= 48; ++piece) {
        rules->AddHelpCount(1);
        rules->CreateBlock(Second);
        // Whole division, as in the progress: piece 5 gives 500 / 48 = 10 and piece 17 gives 35.
        const int percent = piece * 100 / 48;
        const int before = Sent(Format("Puzzle:Progress:2:{0}", percent)).first;
        rules->UseHelp(Second);
        if (Sent(Format("Puzzle:Progress:2:{0}", percent)).first > before)
            logged.push_back(percent);
    }
    // Only a percentage that is a multiple of 5 is sent, and 48 pieces don't meet them all: piece
    // 7 stands at 14 and piece 8 at 16, so 15 is missing.
    EXPECT_EQ(logged, (std::vector{10, 20, 25, 35, 45, 50, 60, 70, 75, 85, 95, 100}));
}

TEST_F(JigsawRules, APetPuzzleIsGrantedOnceAndLeadsBackToTheOtherOne)
{
    rules->AddPetPuzzle(Pet);
    rules->AddPetPuzzle(Pet);
    EXPECT_EQ(rules->GetPetActiveConfigs().size(), 1u);
    rules->SetCurrentPuzzleId(Pet);
    DrawAll(Pet);
    rules->UseHelp(Pet);
    // The second hint places the last of two pieces. Nobody adds hints here: the ones a new player
    // starts with are enough.
    rules->UseHelp(Pet);
    EXPECT_EQ(rules->GetPuzzleState(Pet), JigsawPuzzleManager::PuzzleState::Finished);
    EXPECT_EQ(rules->GetCurrentPuzzleId(), First);
    // Granting a finished puzzle again must not open it anew.
    rules->AddPetPuzzle(Pet);
    EXPECT_EQ(rules->GetFinishedCount(), 1);
    EXPECT_EQ(rules->GetPuzzleState(Pet), JigsawPuzzleManager::PuzzleState::Finished);
}

TEST_F(JigsawRules, HintsCostMoreWithEachPackOfADay)
{
    // Exactly three packs: 10 + 20 + 20. The last price holds for every further pack, so the
    // fourth fails for want of diamonds.
    DB::SetInt("UserDiamond", 50);
    EXPECT_TRUE(rules->HelpCost());
    EXPECT_TRUE(rules->HelpCost());
    EXPECT_EQ(rules->GetHelpCost().price, 20);
    EXPECT_TRUE(rules->HelpCost());
    EXPECT_FALSE(rules->HelpCost());
    EXPECT_EQ(LocalUser::Current()->Diamond(), 0);
    // The 3 of a new player and three packs of 3.
    EXPECT_EQ(rules->GetHelpCount(), 3 + 9);
    rules->PerDayLogic();
    EXPECT_EQ(rules->GetHelpCost().price, 10);
}

TEST_F(JigsawRules, OldAndBrokenSavesBecomeSound)
{
    const auto load = [&](std::string_view puzzle) {
        // The running manager is ended before the save is replaced, and the next one reads the new
        // text while it is built.
        rules.reset();
        DB::SetString("JigsawPuzzleArchive",
                      R"({"currentPuzzleId": 77, "blockCount": 5, "helpCount": 1, "puzzleArchives": [{"id": 1, )" +
                          std::string(puzzle) + "}]}");
        rules.emplace();
        EXPECT_EQ(rules->GetCurrentPuzzleId(), First); // not the unknown one
    };
    load(
        R"("finishedGrids": [4, 4, -1, 2], "wrongGrids": [{"id": 1, "blockId": -1}, {"id": 3, "blockId": 0}, {"id": 5, "blockId": 12}])");
    // The second 4 and the -1 are dropped, and the order stays. Of the wrong cells only piece 0 on
    // cell 3 is kept: -1 is no piece, and 12 is past the last one, 11.
    EXPECT_EQ(rules->GetFinishGrids(First), (std::vector{4, 2}));
    EXPECT_EQ(rules->GetWrongGrids(First).size(), 1u);

    load(R"("finishedGrids": [0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13])"); // it had more pieces once
    // Without 12 and 13 all 12 cells would be full. The last piece goes back to the tray, so the
    // puzzle can still be finished by a move.
    EXPECT_EQ(rules->GetPuzzleBlockId(First, 0), 11);
    rules->UseHelp(First);
    EXPECT_EQ(rules->GetPuzzleState(First), JigsawPuzzleManager::PuzzleState::Finished);

    // The table must change before the load, as pieces are checked against it: with 20 pieces, 19
    // is a valid number.
    JigsawPuzzleSettingData::Instance->puzzleConfigs.front().row = 5;
    load(R"("blocks": [19, 18, 17, 16, 15, 14, 13, 12, 11, 10, 9, 8, 7, 6, 0, 5])"); // two more than the tray holds
    EXPECT_EQ(DrawnPieces(First).size(), 16u);
    EXPECT_EQ(rules->GetFinishGrids(First), std::vector{0});
    // The tray keeps the first 14. Piece 0 goes to the first free cell, which is its own, and 5 to
    // the next, where it lies wrong.
    EXPECT_EQ(rules->GetBlockAt(First, {.grid = 1}), 5);
}

TEST(JigsawShapes, NeighboursFitAndTheBorderIsStraight)
{
    Random random{3};
    const JigsawGrid grid{.rows = 8, .columns = 6, .area = {880, 1100}};
    const std::vector<BlockInfo> blocks = CreateBlocksInfo(grid, {960, 1180}, random);
    ASSERT_EQ(blocks.size(), 48u);
    // Only 1 against -1 multiplies to -1, so a knob meets a hole; two alike or a straight edge
    // don't fit.
    const auto fit = [](ConnectorType one, ConnectorType other) { return int(one) * int(other) == -1; };
    for (int cell = 0; cell < 48; ++cell) {
        const BlockInfo& block = blocks[size_t(cell)];
        // Cells run up each column from the bottom left: cell 8 starts the second column, so the
        // right neighbour is 8 further and the upper one 1 further.
        const int row = cell % 8, column = cell / 8;
        EXPECT_EQ(block.left == ConnectorType::EDGE, column == 0);
        EXPECT_EQ(block.right == ConnectorType::EDGE, column == 5);
        EXPECT_EQ(block.bottom == ConnectorType::EDGE, row == 0);
        EXPECT_EQ(block.top == ConnectorType::EDGE, row == 7);
        if (column < 5)
            EXPECT_TRUE(fit(block.right, blocks[size_t(cell + 8)].left));
        if (row < 7)
            EXPECT_TRUE(fit(block.top, blocks[size_t(cell + 1)].bottom));
        EXPECT_EQ(grid.CellAt(grid.CenterOf(cell)), cell);
    }
    // The area is centred on the origin. Its lower left corner belongs to cell 0, while the right
    // edge is already outside.
    EXPECT_EQ(grid.CellAt({-440, -550}), 0);
    EXPECT_EQ(grid.CellAt({440, 0}), -1); // on the right edge
    // The picture is 80 wider than the grid, 40 on each side, and a piece's image reaches half a
    // cell past its cell. For the first column that is (40 - 73.3) / 960, a little below 0.
    EXPECT_NEAR(blocks[0].uv.x, (40 - 880 / 6.f / 2) / 960, 1e-5f);
}

} // namespace
} // namespace fernhill::tests
