/*
 * Places the ring under the finger and steps through its sprites by elapsed time, one visible at a
 * time.
 */
#include "game/city/buildings/touch/BuildingUpgrade.h"

#include "game/city/map/MapGlobal.h"
#include "game/city/map/camera/MapDrag.h"

namespace fernhill {

void BuildingUpgrade::StartPlay(Vec2 pos)
{
    GetNode().SetWorldPosition(MapGlobal::MapCamera->ScreenToWorld(pos));
    GetNode().SetScale(MapGlobal::MapDrag->GetZoomDelta()); // the same size on the screen at every zoom
    GetNode().SetActive(true);
    UpdateIndex(-1);
    time = 0;
}

void BuildingUpgrade::OnUpdate()
{
    time += GetWorld().Time().Delta();
    // Nothing shows during the first step. At 0.3 s, 0.3 / 0.14 gives 2, so index 1 shows; the
    // last sprite stays once reached.
    UpdateIndex(std::min(int(time / STEP), int(sprites.size())) - 1);
}

void BuildingUpgrade::UpdateIndex(int index)
{
    for (size_t i = 0; i < sprites.size(); ++i)
        sprites[i]->SetActive(int(i) == index);
}

} // namespace fernhill
