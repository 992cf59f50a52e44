/*
 * Runs the installers of the shop's features, then adds the developer rows and the check of the
 * tables. DevelopHub and ContentHub must exist before, as their instances are used without a test.
 */
#include "game/shop/Install.h"

#include "game/core/app/hubs/ContentHub.h"
#include "game/shop/ShopCheck.h"
#include "game/shop/adverts/Install.h"
#include "game/shop/booster/Install.h"
#include "game/shop/gifts/Install.h"
#include "game/shop/market/Install.h"
#include "game/shop/pass/Install.h"
#include "game/shop/piggy/Install.h"
#include "game/shop/purchase/Install.h"
#include "game/shop/store/Install.h"
#include "game/shop/visits/Install.h"

namespace fernhill {

// Each folder of the room brings an Install of its own.
void InstallShop(GameHubs& hubs)
{
    InstallStore(hubs);
    InstallAdverts(hubs);
    InstallPurchase();
    InstallMarket(hubs);
    InstallGifts(hubs);
    InstallBooster();
    InstallPass(hubs);
    InstallPiggyBank(hubs);
    InstallVisits(hubs);
    AddShopDevRows();
    // Just the function's address is stored; the tables are read when the check is called.
    ContentHub::Instance->checks.push_back(&CheckShopTables);
}

} // namespace fernhill
