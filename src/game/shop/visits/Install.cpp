/*
 * Hooks the rating prompts and the return gift into the game's hubs. Each has two triggers: the
 * rating is looked at with the map's windows and at a level-up, the gift when the map has loaded
 * and on a new day.
 */
#include "game/shop/visits/Install.h"

#include "game/core/app/GameSession.h"
#include "game/core/app/hubs/ContentHub.h"
#include "game/core/states/MapState.h"
#include "game/shop/visits/RateUsManager.h"
#include "game/shop/visits/ReturnGiftConfig.h"
#include "game/shop/visits/ReturnGiftManager.h"
#include "game/shop/visits/UIRateUs.h"
#include "game/shop/visits/UIReturnGift.h"
#include "ui/windows/UIWindowTypes.h"

namespace fernhill {

void InstallVisits(GameHubs& hubs)
{
    RegisterWindow<UIRateUs>();
    ContentHub::Instance->bundles.push_back(
        {.names = {"ui/ui_rateus"}, .withMap = Always(true), .autoLoadAtlas = false});
    hubs.startManagers.Fill("RateUsManager", &Build<RateUsManager>);
    hubs.mapWindows.Fill("RateUsManager", IfThere(&RateUsManager::DetectPopRateUs));
    // The new level is ignored here, because the manager reads the player's level itself.
    hubs.levelUp.Fill("RateUsManager", [](int) { RateUsManager::Instance->DetectPopRateUs(); });

    RegisterWindow<UIReturnGift>();
    ContentHub::Instance->AddTable<ReturnGiftConfig>();
    hubs.mapLoaded.Fill("ReturnGiftManager", &ReturnGiftManager::CheckReturnGift);
    // Catches a day that changes while the map is already up, when mapLoaded would not run.
    hubs.newDay.Fill("ReturnGiftManager", [](int) {
        if (MapState::IsInitOver()) // at a start, the map asks when it has loaded
            ReturnGiftManager::CheckReturnGift();
    });
}

} // namespace fernhill
