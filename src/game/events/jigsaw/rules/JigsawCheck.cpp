/*
 * Looks through the jigsaw table and the pets' rewards and collects a line for each fault it
 * finds, without stopping at the first; FaultOf gives at most one for a puzzle.
 */
#include "game/events/jigsaw/rules/JigsawCheck.h"

#include "game/core/tables/TileMatchTables.h"
#include "game/events/jigsaw/rules/JigsawPuzzleSettingData.h"

#include <set>

namespace fernhill {

namespace {

using PuzzleConfig = JigsawPuzzleSettingData::PuzzleConfig;

constexpr size_t MostRewards = 5; // that the window previews
constexpr int MostPieces = 100;   // a larger cut leaves pieces too small for a finger

// The first fault; empty when there is none.
std::string_view FaultOf(const PuzzleConfig& puzzle)
{
    // 10 by 10 is just allowed, 10 by 11 is not.
    if (puzzle.row < 1 || puzzle.col < 1 || puzzle.row * puzzle.col > MostPieces)
        return "has too few or too many pieces";
    if (puzzle.rewards.empty() || puzzle.rewards.size() > MostRewards)
        return "needs one to five rewards";
    return {};
}

} // namespace

std::vector<std::string> CheckJigsaws(const JigsawPuzzleSettingData& table, const PetConfig& pets)
{
    std::vector<std::string> faults;
    const auto add = [&](const std::string& fault) { faults.push_back("JigsawPuzzleSettingData: " + fault); };
    // The manager takes the price by index and would throw on an empty list.
    if (table.helpCost.empty())
        add("hints need a price");
    if (table.puzzleConfigs.empty())
        add("there is no puzzle");

    std::set<int> ids, petIds;
    for (const auto* const list : {&table.puzzleConfigs, &table.petPuzzleConfigs}) {
        for (const PuzzleConfig& puzzle : *list) {
            // One set for both lists, since the save looks a puzzle up by its id alone, whichever
            // list it is in.
            if (!ids.insert(puzzle.id).second)
                add(Format("two puzzles have the id {0}", puzzle.id));
            if (const std::string_view fault = FaultOf(puzzle); !fault.empty())
                add(Format("puzzle {0} {1}", puzzle.id, fault));
        }
    }
    // Pet puzzles alone: a pet's reward that names an ordinary puzzle is a fault too.
    for (const PuzzleConfig& puzzle : table.petPuzzleConfigs)
        petIds.insert(puzzle.id);
    for (const PetItemConfig& pet : pets.items) {
        for (const PetLevelConfig& level : pet.levels) {
            for (const MergeReward& reward : level.rewards) {
                if (reward.type == MergeReward::RewardType::PetPuzzle && !petIds.contains(reward.petPuzzleId))
                    add(Format("{0} pays the pet puzzle {1}, which doesn't exist", pet.name, reward.petPuzzleId));
            }
        }
    }
    return faults;
}

} // namespace fernhill
