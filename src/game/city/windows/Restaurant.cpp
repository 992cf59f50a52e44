#include "game/city/windows/Restaurant.h"

#include "game/city/buildings/BuildingManager.h"
#include "game/city/buildings/BuildingObjectManager.h"
#include "game/city/map/MultiMapManager.h"

namespace fernhill {

bool Restaurant::IsOnLoadedMap()
{
    return MultiMapManager::Instance->GetCurrentMapIndex() == 0;
}

void Restaurant::Choose(int variant)
{
    BuildingManager::Instance->ChangeBuilding(BuildingManager::RestaurantGroup, variant);
    if (IsOnLoadedMap())
        BuildingObjectManager::Singleton()->ChangeBuilding(BuildingManager::RestaurantGroup, variant);
    BuildingManager::Instance->SaveData();
}

} // namespace fernhill
