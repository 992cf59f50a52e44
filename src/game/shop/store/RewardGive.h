#pragma once

#include "game/core/items/MergeReward.h"
#include "services/purchase/PurchaseSetting.h"

#include <span>

namespace fernhill {

// A reward of the game as one of an order's `gives`.
struct RewardGive final : PurchaseSetting::IReward {
    MergeReward reward;

    void Accept(const std::string& sources) const override { reward.Accept(sources); }
};
RECORD(RewardGive, reward)

// `order.gives = GivesOf(package.contents.mergeRewards);`
std::vector<std::shared_ptr<PurchaseSetting::IReward>> GivesOf(std::span<const MergeReward> rewards);

} // namespace fernhill
