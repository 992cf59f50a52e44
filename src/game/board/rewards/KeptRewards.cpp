/*
 * Stores rewards that cannot be credited yet as one list in the save, and hands them out later.
 * Keep appends to the list; Deliver empties it and passes each entry either to its credit function
 * or back to Keep.
 */
#include "game/board/rewards/KeptRewards.h"

#include "game/core/app/hubs/RewardHub.h"
#include "game/core/player/ArchiveLoader.h"

namespace fernhill {

namespace {

constexpr std::string_view SaveKey = "KeptRewards";

struct KeptReward {
    MergeReward reward;
    std::string source;

    DESCRIBED(KeptReward, void, reward, source)
};

struct KeptRewardsArchive {
    std::vector<KeptReward> items; // oldest first

    DESCRIBED(KeptRewardsArchive, void, items)
};

} // namespace

void KeptRewards::Keep(const MergeReward& reward, const std::string& source)
{
    KeptRewardsArchive archive = ArchiveLoader::Load<KeptRewardsArchive>(SaveKey);
    archive.items.push_back({reward, source});
    ArchiveLoader::Save(SaveKey, archive);
}

void KeptRewards::Deliver()
{
    KeptRewardsArchive archive = ArchiveLoader::Load<KeptRewardsArchive>(SaveKey);
    if (archive.items.empty())
        return;
    ArchiveLoader::Clean(SaveKey); // first: crediting one may keep another
    // Walks the copy in memory, so Keep can write a new list meanwhile. Rewards without a place
    // return in their old order.
    for (auto& [reward, source] : archive.items) {
        const auto& credit = RewardHub::Instance->credit[EnumName(reward.type)];
        if (credit.IsFilled())
            Guarded(SaveKey, [&] { credit(reward, source); });
        else
            Keep(reward, source);
    }
}

} // namespace fernhill
