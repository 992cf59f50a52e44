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
    m_isApplied = true;
    Change(disableRouting, false);
    Change(enableRouting, true);
}

void RoutingChange::OnDestroy()
{
    if (!restoreChangeDestroy || !m_isApplied || !MapRoutingManager::Instance)
        return;
    Change(enableRouting, false);
    Change(disableRouting, true);
}

} // namespace fernhill
