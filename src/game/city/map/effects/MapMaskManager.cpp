/*
 * Switches between a map's chapter masks and the nodes seen without one, then requests a redraw of
 * the ground. UpdateMask has no effect until OnStart has set Singleton.
 */
#include "game/city/map/effects/MapMaskManager.h"

#include "game/city/map/MapGlobal.h"
#include "game/city/map/ground/MapBottomRTT.h"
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
    const std::vector<Ref<Node>>& masks = Singleton->masks;
    const int chapter = MissionManager::Instance->DisplayCurrentChapter();
    const Ref<Node> current = chapter >= 1 && chapter <= int(masks.size()) ? masks[size_t(chapter - 1)] : nullptr;
    // Nodes are compared, not places in the list, so a mask listed for several chapters stays on.
    for (const Ref<Node>& mask : masks)
        mask->SetActive(mask == current);
    for (const Ref<Node>& node : Singleton->masked)
        node->SetActive(!current);
    if (MapGlobal::MapBottom) // paths on new ground
        MapGlobal::MapBottom->RenderOneFrame();
}

} // namespace fernhill
