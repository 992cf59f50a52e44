/*
 * Finds bingo skins and puzzles by id, as pointers into the tables' own lists.
 */
#include "game/core/tables/EventTables.h"

#include "game/core/tables/Tiers.h"

namespace fernhill {

const BingoConfig::BingoSkin* BingoConfig::GetSkin(int skinId) const
{
    return FindEntry(skins, &BingoSkin::skinId, skinId);
}

const JigsawPuzzleSettingData::PuzzleConfig* JigsawPuzzleSettingData::GetPuzzleConfig(int puzzleId) const
{
    // Searched first, so an id in both lists gives the normal puzzle.
    const PuzzleConfig* normal = FindEntry(puzzleConfigs, &PuzzleConfig::id, puzzleId);
    return normal ? normal : FindEntry(petPuzzleConfigs, &PuzzleConfig::id, puzzleId);
}

} // namespace fernhill
