#include "game/city/map/MapGlobal.h"
#include "game/city/people/RoleController3D.h"
#include "game/city/routing/MapRoutingManager.h"

namespace fernhill {

// In a file of its own: all the rest of routing knows no scene.
bool MapRoutingManager::CheckRolesInDisableList(const std::vector<Vec2>& list) const
{
    const auto isTaken = [this](Vec2 spot) {
        return std::ranges::any_of(MapGlobal::Roles,
                                   [spot](const auto& role) { return role.second->InPosition(spot); }) ||
               std::ranges::any_of(m_lockPositions, [spot](Vec2 locked) { return IsSameSpot(locked, spot); });
    };
    return !MapGlobal::Roles.empty() && std::ranges::any_of(list, isTaken);
}

} // namespace fernhill
