/*
 * Connects the pets to the windows, content loading, session hooks and order screen. The callbacks
 * look up PetManager and PetConfig when they run, so neither has to exist yet, while the hubs are
 * used at once and must.
 */
#include "game/tile_match/pets/Install.h"

#include "game/core/app/GameSession.h"
#include "game/core/app/hubs/BoardScreenHub.h"
#include "game/core/app/hubs/ContentHub.h"
#include "game/core/app/hubs/OrderHub.h"
#include "game/core/app/hubs/PlayerFacts.h"
#include "game/tile_match/pets/PetCheck.h"
#include "game/tile_match/pets/UINewPet.h"
#include "game/tile_match/pets/UIPetHelp.h"
#include "game/tile_match/pets/UIPetInfo.h"
#include "game/tile_match/pets/UIPetList.h"
#include "game/tile_match/pets/UIPetTaskItem.h"
#include "ui/windows/UIWindowTypes.h"

namespace fernhill {

void InstallPets(GameHubs& hubs)
{
    RegisterWindow<UIPetInfo>();
    RegisterWindow<UIPetList>();
    RegisterWindow<UINewPet>();
    RegisterWindow<UIPetHelp>();

    // Serves as both conditions of the bundles below, and reads the opening level anew at each
    // call.
    const auto isNear = [] { return PlayerFacts::IsNear(PetConfig::Instance->openLevel); };
    ContentHub::Instance->bundles.push_back(
        {.names = {"ui/ui_tilematch", "ui/ui_pet", "ui/ui_skin"}, .withMap = isNear, .soon = isNear});
    ContentHub::Instance->checks.push_back([] { return CheckPets(*PetConfig::Instance); });

    hubs.startManagers.Fill("PetManager", Build<PetManager>);
    hubs.save.Fill("PetManager", IfThere(&PetManager::SaveUserData));
    // Uses the manager directly, so the one registered in startManagers has to be built before the
    // map is ready.
    hubs.mapReady.Fill("PetManager", [] { PetManager::Instance->GiveClaimedSkins(); });
    // Without a manager, pets count as inactive here and as 0 in PetCount.
    OrderHub::Instance->IsPetActive.Fill([] { return PetManager::Instance && PetManager::Instance->IsActive(); });
    PlayerFacts::Instance->PetCount.Fill(
        [] { return PetManager::Instance ? PetManager::Instance->GetMaxPetCount() : 0; });
    BoardScreenHub::Instance->entriesBeforeOrders.Fill(
        "Pet", [](UIMergeTop& panel) { return std::make_shared<UIPetTaskItem>(panel); });
}

} // namespace fernhill
