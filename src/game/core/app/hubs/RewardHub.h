#pragma once

#include "framework/wiring/Hub.h"
#include "framework/wiring/Instance.h"

namespace fernhill {

struct MergeReward;

// Crediting rewards, and their pictures.
struct RewardHub : Hub, Single<RewardHub> {
    RewardHub() : Hub("RewardHub") {}

    Hook<bool(const MergeReward&, const std::string& sources)> Append{this, "Append"}; // true when credited
    Hook<void(int iconId)> SetBoxId{this, "SetBoxId"}; // the gift box of the next reward window
    Hook<std::string(int mergeId)> ItemIcon{this, "ItemIcon"};
    Hook<std::string(int packageId)> CardPackageIcon{this, "CardPackageIcon"};
};

} // namespace fernhill
