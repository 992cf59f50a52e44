#include "game/shop/Install.h"

#include "game/shop/store/Install.h"

namespace fernhill {

// Each folder of the room brings an Install of its own.
void InstallShop(GameHubs& hubs)
{
    InstallStore(hubs);
}

} // namespace fernhill
