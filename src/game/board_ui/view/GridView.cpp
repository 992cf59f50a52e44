/*
 * Borrows a floor node from the pool, sets layer, place and scale anew, since an earlier use may
 * have left others, and returns it once, as copying is disabled.
 */
#include "game/board_ui/view/GridView.h"

#include "framework/states/StateObjectPool.h"

namespace fernhill {

GridView::GridView(Ref<Node> parent, Vec3 localPos, Vec3 localScale)
    : transform(State::StateObjectPool::Current().CreatePrefab(prefabPath, parent)),
      floor(FindComponent<SpriteRenderer>(transform, "GridFloor"))
{
    SetLayer(transform, parent->Layer());
    transform->SetPosition(localPos);
    transform->SetScale(localScale);
}

GridView::~GridView()
{
    if (transform)
        State::StateObjectPool::Current().BackToPool(transform);
}

} // namespace fernhill
