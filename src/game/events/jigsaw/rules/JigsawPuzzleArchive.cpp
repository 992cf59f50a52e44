/*
 * Keeps where the pieces of the puzzles in progress lie, and tidies that state after loading. The
 * methods find a puzzle's record by its id, and the adding ones begin it if need be; they don't
 * look whether a place is taken, so the caller empties it first. CheckGrid must run before
 * ConvertBlocks, which counts finished pieces to see if a puzzle is complete: doubles and unknown
 * numbers have to be gone by then.
 */
#include "game/events/jigsaw/rules/JigsawPuzzleArchive.h"
#include "game/events/jigsaw/rules/JigsawPuzzleSettingData.h"

#include "engine/base/errors/Log.h"
#include "engine/base/values/Lists.h"

namespace fernhill {

namespace {

// Keeps the first of several equal ones.
void MakeDistinct(std::vector<int>& ids)
{
    std::vector<int> distinct;
    for (const int id : ids) {
        if (id != -1 && !Contains(distinct, id))
            distinct.push_back(id);
    }
    ids = std::move(distinct);
}

int GridCount(int puzzleId)
{
    const auto* const config = JigsawPuzzleSettingData::Instance->GetPuzzleConfig(puzzleId);
    return config ? config->row * config->col : 0;
}

// The picture may have been cut anew since it was saved.
void DropUnknownPieces(JigsawPuzzleArchive::PuzzleArchive& puzzle)
{
    const int grids = GridCount(puzzle.id);
    // Without a known size nothing is dropped. A cut of 16 cells has pieces 0 to 15, so 16 and up
    // go.
    const auto isUnknown = [grids](int id) { return grids > 0 && id >= grids; };
    std::erase_if(puzzle.finishedGrids, isUnknown);
    std::erase_if(puzzle.blocks, isUnknown);
    std::erase_if(puzzle.wrongGrids,
                  [&](const auto& wrong) { return isUnknown(wrong.id) || isUnknown(wrong.blockId); });
    // The tray is a fixed row, so its slots are emptied, not erased, and the others stay in place.
    std::ranges::replace_if(puzzle.blockIds, isUnknown, -1);
}

// A puzzle that is complete after loading would never be paid: that happens when the last piece is placed.
void TakeLastPieceOut(JigsawPuzzleArchive::PuzzleArchive& puzzle)
{
    const int grids = GridCount(puzzle.id);
    if (grids == 0 || int(puzzle.finishedGrids.size()) < grids)
        return;
    // As a piece is in one place only, a complete puzzle leaves the tray empty, and its first slot
    // can take the piece.
    puzzle.blockIds.front() = puzzle.finishedGrids.back();
    puzzle.finishedGrids.pop_back();
}

} // namespace

// The pointer leads into a vector: adding or removing a puzzle can make it invalid.
JigsawPuzzleArchive::PuzzleArchive* JigsawPuzzleArchive::GetPuzzle(int puzzleId)
{
    for (std::vector<PuzzleArchive>* const list : {&puzzleArchives, &petPuzzleArchives}) {
        const auto found = std::ranges::find(*list, puzzleId, &PuzzleArchive::id);
        if (found != list->end())
            return &*found;
    }
    return nullptr;
}

void JigsawPuzzleArchive::AddPuzzle(PuzzleArchive archive)
{
    (archive.type == PuzzleType::Pet ? petPuzzleArchives : puzzleArchives).push_back(std::move(archive));
}

void JigsawPuzzleArchive::RemovePuzzle(int puzzleId)
{
    for (std::vector<PuzzleArchive>* const list : {&puzzleArchives, &petPuzzleArchives})
        std::erase_if(*list, [&](const PuzzleArchive& puzzle) { return puzzle.id == puzzleId; });
}

JigsawPuzzleArchive::PuzzleArchive& JigsawPuzzleArchive::Begun(int puzzleId)
{
    if (!GetPuzzle(puzzleId))
        AddPuzzle({puzzleId, PuzzleType::Normal});
    // Looked up again, as AddPuzzle gives nothing back and may move the records.
    return *GetPuzzle(puzzleId);
}

// ---- Pieces

void JigsawPuzzleArchive::AddFinishGrid(int puzzleId, int gridId)
{
    Begun(puzzleId).finishedGrids.push_back(gridId);
}

void JigsawPuzzleArchive::AddBlock(int puzzleId, int blockId, int index)
{
    auto& tray = Begun(puzzleId).blockIds;
    // A full tray has no -1, so find gives end and the piece is only logged, not stored. A given
    // index overwrites its slot.
    const auto slot = index == -1 ? std::ranges::find(tray, -1) : tray.begin() + index;
    if (slot == tray.end())
        Log::Error("JigsawPuzzleArchive", Format("AddBlock failed, puzzleId: {0}, blockId: {1}", puzzleId, blockId));
    else
        *slot = blockId;
}

void JigsawPuzzleArchive::AddWrongGrid(int puzzleId, int gridId, int blockId)
{
    Begun(puzzleId).wrongGrids.push_back({gridId, blockId});
}

void JigsawPuzzleArchive::RemoveBlock(int puzzleId, int blockId)
{
    PuzzleArchive* const puzzle = GetPuzzle(puzzleId);
    if (!puzzle)
        return;
    const auto slot = std::ranges::find(puzzle->blockIds, blockId);
    if (slot != puzzle->blockIds.end())
        *slot = -1;
}

void JigsawPuzzleArchive::RemoveWrongGrid(int puzzleId, int gridId)
{
    if (PuzzleArchive* const puzzle = GetPuzzle(puzzleId))
        std::erase_if(puzzle->wrongGrids, [&](const GridInfo& wrong) { return wrong.id == gridId; });
}

const JigsawPuzzleArchive::GridInfo* JigsawPuzzleArchive::GetWrongGrid(int puzzleId, int gridId) const
{
    const PuzzleArchive* const puzzle = GetPuzzle(puzzleId);
    if (!puzzle)
        return nullptr;
    const auto wrong = std::ranges::find(puzzle->wrongGrids, gridId, &GridInfo::id);
    return wrong == puzzle->wrongGrids.end() ? nullptr : &*wrong;
}

bool JigsawPuzzleArchive::IsEmptyGrid(int puzzleId, int gridId) const
{
    const PuzzleArchive* const puzzle = GetPuzzle(puzzleId);
    // A piece has its cell's number, so a finished piece's id is also the cell it fills. A puzzle
    // that isn't in progress has no empty cells.
    return puzzle && !Contains(puzzle->finishedGrids, gridId) && !GetWrongGrid(puzzleId, gridId);
}

// ---- After loading

void JigsawPuzzleArchive::CheckGrid()
{
    for (PuzzleArchive& puzzle : puzzleArchives) {
        MakeDistinct(puzzle.finishedGrids);
        MakeDistinct(puzzle.blocks);
        std::vector<GridInfo> wrong;
        for (const GridInfo& grid : puzzle.wrongGrids) {
            // Of several pieces on one cell the first stays and the others lose their place.
            if (grid.id != -1 && grid.blockId != -1 && !Contains(wrong | std::views::transform(&GridInfo::id), grid.id))
                wrong.push_back(grid);
        }
        puzzle.wrongGrids = std::move(wrong);
    }
    std::ranges::for_each(puzzleArchives, &DropUnknownPieces);
    std::ranges::for_each(petPuzzleArchives, &DropUnknownPieces);
}

void JigsawPuzzleArchive::ConvertBlocks()
{
    for (PuzzleArchive& puzzle : puzzleArchives) {
        // Emptied here, so an older save is converted once.
        const std::vector<int> held = std::exchange(puzzle.blocks, {});
        const int cells = GridCount(puzzle.id);
        // The first 14 pieces go to the tray. Say the fifteenth is 7 and cells 0 and 1 are full:
        // it lands on cell 2 as a wrong piece, and the next search starts over and passes cell 2
        // as well. Piece 2 would have been finished there. With no cell free the piece is put
        // nowhere and counts as not drawn.
        for (size_t i = 0; i < held.size(); ++i) {
            const int piece = held[i];
            if (i < puzzle.blockIds.size()) {
                puzzle.blockIds[i] = piece;
                continue;
            }
            if (Contains(puzzle.wrongGrids | std::views::transform(&GridInfo::blockId), piece))
                continue;
            int free = 0;
            while (free < cells && !IsEmptyGrid(puzzle.id, free))
                ++free;
            if (free == piece)
                puzzle.finishedGrids.push_back(piece);
            else if (free < cells)
                puzzle.wrongGrids.push_back({free, piece});
        }
    }
    // After the loop, since that may have put the last piece in its place.
    std::ranges::for_each(puzzleArchives, &TakeLastPieceOut);
    std::ranges::for_each(petPuzzleArchives, &TakeLastPieceOut);
}

} // namespace fernhill
