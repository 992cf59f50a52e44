#include "game/shop/store/Install.h"

#include "game/shop/store/RewardGive.h"

namespace fernhill {

void InstallStore(GameHubs&)
{
    RegisterKinds<PurchaseSetting::IReward, RewardGive>();
}

} // namespace fernhill
