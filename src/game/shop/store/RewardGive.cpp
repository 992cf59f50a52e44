/*
 * Wraps each reward, in the given order, in an object of its own that holds a copy; an empty list
 * gives an empty result.
 */
#include "game/shop/store/RewardGive.h"

namespace fernhill {

std::vector<std::shared_ptr<PurchaseSetting::IReward>> GivesOf(std::span<const MergeReward> rewards)
{
    std::vector<std::shared_ptr<PurchaseSetting::IReward>> gives;
    for (const MergeReward& reward : rewards) {
        auto give = std::make_shared<RewardGive>();
        give->reward = reward;
        gives.push_back(std::move(give));
    }
    return gives;
}

} // namespace fernhill
