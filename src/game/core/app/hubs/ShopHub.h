#pragma once

#include "framework/wiring/Hub.h"
#include "framework/wiring/Instance.h"

#include <map>
#include <string>

namespace fernhill {

// Where paid offers join the shop's purchase routine.
struct ShopHub : Hub, Single<ShopHub> {
    ShopHub() : Hub("ShopHub") {}

    // An offer's own step when its order is re-delivered, chosen by the product id. ShopManager::OnSupplement has
    // credited the order's gives before; afterwards it shows the rewards, and the store saves.
    Slots<> supplement{this, "supplement", {"BattlePass", "SuperBattlePass", "UpgradeBattlePass", "PiggyBank"}};
    // The same for the other offers, by the word that begins the purchase's source: "EnergyGift" for "EnergyGiftInHud".
    // `offerEnd` is that of PaidOffer. The offer may have begun anew since.
    using LateOrder = std::function<void(const std::string& source, int64_t offerEnd)>;
    std::map<std::string, LateOrder> supplementBySource;
};

} // namespace fernhill
