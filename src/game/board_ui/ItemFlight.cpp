/*
 * Takes a flying effect from the current state's object pool, gives it the item's icon and moves
 * it between the two points at half the time scale; the caller's completion goes to the
 * animation's end. Ids below 1 skip the icon lookup.
 */
#include "game/board_ui/ItemFlight.h"

#include "framework/states/StateObjectPool.h"
#include "game/board/items/MergeDataManager.h"

namespace fernhill {

void FlyItem(int mergeId, Vec3 from, Vec3 to, Completion onComplete)
{
    constexpr float TimeScale = 0.5f;
    const Ref<Node> carried = State::StateObjectPool::Current().CreatePrefab("Effect_CollectFly");
    const std::string icon = mergeId > 0 ? MergeDataManager::Instance->GetItemIcon(mergeId) : "";
    SetSprite(FindComponent<SpriteRenderer>(carried, "Ani/GameElem"), icon);
    AgileManager::Mode1("CollectElement")
        ->Object(carried)
        .MoveFromTo(from, to)
        .SetTimeScale(TimeScale)
        .OnAllComplete(std::move(onComplete))
        .Play();
}

} // namespace fernhill
