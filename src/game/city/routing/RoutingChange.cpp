/*
 * Closes and opens the listed cells through the routing manager and, if asked to, prepares one
 * undo bound to the topmost node.
 */
#include "game/city/routing/RoutingChange.h"

#include "game/city/routing/MapRoutingManager.h"

namespace fernhill {

namespace {

void Change(const std::vector<Vec2>& cells, bool walkable)
{
    for (const Vec2 cell : cells)
        MapRoutingManager::Instance->ChangeRouting(int(cell.x), int(cell.y), walkable);
}

} // namespace

void RoutingChange::DoRoutingChange()
{
    Change(disableRouting, false);
    Change(enableRouting, true);
    if (!restoreChangeDestroy || m_restore)
        return;

    Ref<Node> map = GetNode();
    while (map->Parent())
        map = map->Parent();
    // The lists are copied, so the undo does not need this component. It runs in reverse order,
    // and a cell in both lists ends open either way.
    m_restore = {*map, [closed = disableRouting, opened = enableRouting] {
                     if (!MapRoutingManager::Instance)
                         return;
                     Change(opened, false);
                     Change(closed, true);
                 }};
}

} // namespace fernhill
