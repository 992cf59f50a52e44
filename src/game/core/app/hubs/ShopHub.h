#pragma once

#include "framework/wiring/Hub.h"
#include "framework/wiring/Instance.h"

namespace fernhill {

// Where paid offers join the shop's purchase routine.
struct ShopHub : Hub, Single<ShopHub> {
    ShopHub() : Hub("ShopHub") {}

    // An offer's own step when its order is re-delivered, chosen by the product id. ShopManager::OnSupplement has
    // credited the order's gives before; afterwards it shows the rewards, and the store saves.
    Slots<> supplement{this, "supplement", {"BattlePass", "SuperBattlePass", "UpgradeBattlePass", "PiggyBank"}};
    // The same for offers that share their product: they are told apart by the purchase's source.
    Slots<const std::string&> supplementBySource{this, "supplementBySource", {"LittleGameManager"}};
};

} // namespace fernhill
