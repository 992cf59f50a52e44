#pragma once

#include "engine/base/records/Record.h"
#include "framework/Engine.h"

#include <array>
#include <vector>

namespace fernhill {

// The jigsaws' saved state. Cells are numbered column by column from the lower left one, and a piece has the number of
// its own cell. Each piece of a puzzle is in one place: not drawn yet, in the tray, on a wrong cell, or finished.
struct JigsawPuzzleArchive {
    enum class PuzzleType { Normal, Pet };

    struct GridInfo {
        int id = 0;      // the cell
        int blockId = 0; // the piece on it

        DESCRIBED(GridInfo, void, id, blockId)
    };

    // A puzzle in progress.
    struct PuzzleArchive {
        static constexpr int TraySize = 14;

        PuzzleArchive() { blockIds.fill(-1); }
        PuzzleArchive(int id, PuzzleType type) : PuzzleArchive() { this->id = id, this->type = type; }

        int id = 0;
        PuzzleType type = PuzzleType::Normal;
        std::vector<int> finishedGrids;
        std::vector<int> blocks; // pieces that are held, in older saves
        std::vector<GridInfo> wrongGrids;
        std::array<int, TraySize> blockIds; // the tray; -1 = empty

        DESCRIBED(PuzzleArchive, void, id, type, finishedGrids, blocks, wrongGrids, blockIds)
    };

    int currentPuzzleId = -1;
    int blockCount = -1, helpCount = -1;  // pieces to draw, and hints; -1 = never given
    int helpTimes = 0, freeHelpTimes = 0; // hint packs of today: bought, and for adverts
    bool needPopStart = false;
    std::vector<int> finishedPuzzles;
    std::vector<PuzzleArchive> puzzleArchives, petPuzzleArchives;

    PuzzleArchive* GetPuzzle(int puzzleId); // null unless it is in progress
    const PuzzleArchive* GetPuzzle(int puzzleId) const
    {
        return const_cast<JigsawPuzzleArchive*>(this)->GetPuzzle(puzzleId);
    }
    void AddPuzzle(PuzzleArchive archive);
    void RemovePuzzle(int puzzleId);

    // --- Pieces. The first three begin a puzzle that isn't in progress.
    void AddFinishGrid(int puzzleId, int gridId);
    void AddBlock(int puzzleId, int blockId, int index = -1); // -1: the first empty slot
    void AddWrongGrid(int puzzleId, int gridId, int blockId);
    void RemoveBlock(int puzzleId, int blockId);
    void RemoveWrongGrid(int puzzleId, int gridId);
    const GridInfo* GetWrongGrid(int puzzleId, int gridId) const;
    bool IsEmptyGrid(int puzzleId, int gridId) const;

    // --- After loading
    void CheckGrid();     // drops what is no cell or piece of the puzzle, and doubles
    void ConvertBlocks(); // brings `blocks` into the tray, and onto free cells; leaves one piece to place

private:
    PuzzleArchive& Begun(int puzzleId);
};
RECORD(JigsawPuzzleArchive, currentPuzzleId, blockCount, helpCount, helpTimes, freeHelpTimes, needPopStart,
       finishedPuzzles, puzzleArchives, petPuzzleArchives)

} // namespace fernhill
