/*
 * Checks the pets' table and turns what the rules or windows cannot handle into readable lines.
 * One pass looks at the first pet, a second walks the levels of each pet and reports at most one
 * fault per level.
 */
#include "game/tile_match/pets/PetCheck.h"

#include "game/board/items/MergeDataManager.h"
#include "game/tile_match/pets/PetManager.h"

namespace fernhill {

namespace {

bool IsUnknownItem(const MergeReward& reward)
{
    return reward.type == MergeReward::RewardType::MergeItem &&
           !MergeDataManager::Instance->IsAvailableItem(reward.mergeId);
}

// The first fault; empty when there is none.
std::string_view FaultOf(const PetLevelConfig& level)
{
    // Progress is a division by this number, and a level that needs nothing would be passed at
    // once.
    if (level.exp < 1)
        return "needs no experience";
    if (level.rewards.empty())
        return "has no reward";
    if (level.rewards.size() > PetManager::MostLevelRewards)
        return "has more rewards than its row shows";
    // Only merge items are looked up; other kinds of reward pass this test.
    if (std::ranges::any_of(level.rewards, &IsUnknownItem))
        return "pays an item that doesn't exist";
    return {};
}

} // namespace

std::vector<std::string> CheckPets(const PetConfig& table)
{
    std::vector<std::string> faults;
    // A new save has pet 1 selected, and its card shows from `openLevel` on.
    if (table.items.empty() || table.items.front().id != 1 || table.items.front().unlockLevel != table.openLevel)
        faults.push_back("PetConfig: the first pet must have id 1 and unlock at openLevel");
    for (const PetItemConfig& pet : table.items) {
        // Levels are reported from 1, as the player counts them, so index 0 reads "level 1".
        for (size_t index = 0; index < pet.levels.size(); ++index) {
            if (const std::string_view fault = FaultOf(pet.levels[index]); !fault.empty())
                faults.push_back(Format("PetConfig: level {0} of {1} {2}", int(index) + 1, pet.name, fault));
        }
    }
    return faults;
}

} // namespace fernhill
