/*
 * Picks the object that counts as standing on a mark and passes loading and unloading on to both
 * the variant and the placeholder, since the two can exist together during an unlock. Previews in
 * changingBuilding are left out.
 */
#include "game/city/buildings/BuildingMark.h"

#include "game/city/buildings/Building.h"

namespace fernhill {

Ref<Building> BuildingObjectGroup::Current() const
{
    return building ? building : Ref<Building>(buildingLocked);
}

void BuildingObjectGroup::Load()
{
    ForEach(&Building::AssetBundleResLoad);
}

void BuildingObjectGroup::LoadAsync()
{
    ForEach(&Building::AssetBundleResAsyncLoad);
}

void BuildingObjectGroup::Unload()
{
    ForEach(&Building::AssetBundleResUnload);
}

bool BuildingObjectGroup::IsLoaded() const
{
    const Ref<Building> current = Current();
    return current && current->IsLoaded();
}

void BuildingObjectGroup::ForEach(void (MapDynamicLoadABAtlas::*operation)()) const
{
    for (const Ref<Building>& object : {building, Ref<Building>(buildingLocked)}) {
        if (object)
            (*object.*operation)();
    }
}

} // namespace fernhill
