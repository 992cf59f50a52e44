#include "game/city/map/effects/MapMaskManager.h"

#include "game/city/missions/MissionManager.h"

namespace fernhill {

void MapMaskManager::OnStart()
{
    Singleton = *this;
    UpdateMask();
}

void MapMaskManager::UpdateMask()
{
    if (!Singleton)
        return;
    int chapter = 0;
    for (const Ref<Node>& mask : Singleton->masks)
        mask->SetActive(++chapter == MissionManager::Instance->DisplayCurrentChapter());
}

} // namespace fernhill
