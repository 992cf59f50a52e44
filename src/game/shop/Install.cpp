#include "game/shop/Install.h"

#include "game/core/app/GameSession.h"
#include "game/shop/adverts/Install.h"
#include "game/shop/store/Install.h"
#include "game/shop/visits/RateUsManager.h"
#include "game/shop/visits/UIRateUs.h"
#include "ui/windows/UIWindowTypes.h"

namespace fernhill {

// Each folder of the room brings an Install of its own.
void InstallShop(GameHubs& hubs)
{
    InstallStore(hubs);
    InstallAdverts(hubs);

    RegisterWindow<UIRateUs>();
    hubs.startManagers.Fill("RateUsManager", &Build<RateUsManager>);
}

} // namespace fernhill
