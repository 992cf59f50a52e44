/*
 * Holds the steps that follow when a variant of a building is unlocked, changed, ordered or still
 * too expensive. The functions keep no state of their own: they work through the managers'
 * instances and a counter that belongs to UIChangeBuilding, so all callers count together.
 */
#include "game/city/windows/VariantActions.h"

#include "framework/app/GameApp.h"
#include "framework/states/StateUI.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board_ui/windows/UIMergeItemInfo.h"
#include "game/city/buildings/BuildingManager.h"
#include "game/city/buildings/BuildingObjectManager.h"
#include "game/city/map/MapGlobal.h"
#include "game/city/missions/MissionManager.h"
#include "game/city/windows/UIChangeBuilding.h"
#include "game/core/app/hubs/PeopleHub.h"
#include "game/core/app/hubs/TownHub.h"

namespace fernhill {

void VariantActions::PlayUnlockAnim(int group, int index)
{
    constexpr float LongestAnimation = 5;
    MapGlobal::RefreshGround(LongestAnimation);
    BuildingObjectManager& objects = *BuildingObjectManager::Instance;
    PeopleHub::Instance->CheerForNewLook(group);
    // The building's mark decides who plays the unlocking. Only the external animation is told
    // which variant it is for.
    if (objects.GetBuildingMark(group)->externUnlockAnim)
        objects.PlayExternUnlockAnim(group, index, {});
    else
        objects.PlayUnlockBuildingAnim(group);
}

void VariantActions::CountChange()
{
    constexpr int ChangesPerUpload = 5;
    // Changes 1 to 4 return here; the fifth sets the counter back to 0 and saves.
    if (++UIChangeBuilding::changeBuildingCount < ChangesPerUpload)
        return;
    UIChangeBuilding::changeBuildingCount = 0;
    MissionManager::Instance->SaveData();
}

bool VariantActions::SendTask(int group, int index)
{
    BuildingManager& buildings = *BuildingManager::Instance;
    // A refused task returns before SaveGame, so the game is saved only after an accepted one.
    if (!buildings.m_saveDataMapBuildingInfos.SendTask(buildings.LooksOf(group), index))
        return false;
    GameApp::Instance->SaveGame();
    return true;
}

void VariantActions::ShowHowToPay(int group, int index)
{
    const MapBuildingSaveData record = BuildingManager::Instance->LooksOf(group);
    // Only a price in items has a chain to show; any other state leads to the window about missing
    // stars.
    if (record.StateOf(index) != MapBuildingState::BuyByItem)
        return TownHub::Instance->OpenNoStar();
    const auto [chain, level] = MergeDataManager::ParseMergeId(record.GetNeedItemID());
    const Ref<UIMergeItemInfo> info = Windows().Get<UIMergeItemInfo>();
    info->SetItem(chain, level, false, true);
    Windows().Pop(info);
}

} // namespace fernhill
