#pragma once

#include "engine/scene/Node.h"
#include "framework/wiring/Hub.h"
#include "framework/wiring/Instance.h"

namespace fernhill {

// What the map asks of the people, vans and routes on it. While these places are empty, nobody lives there.
struct PeopleHub : Hub, Single<PeopleHub> {
    PeopleHub() : Hub("PeopleHub") {}

    // --- Roles
    Hook<bool(const std::string& name, bool active)> CheckRole{this, "CheckRole"}; // creates it when missing
    Hook<void()> ReleaseRoles{this, "ReleaseRoles"};                               // the map is unloaded
    Hook<void()> ReleaseMinorRoles{this, "ReleaseMinorRoles"};                     // the map is switched off
    Hook<void(int buildingGroup)> CheerForNewLook{this, "CheerForNewLook"};
    Hook<void()> SetRoleIdle{this, "SetRoleIdle"}; // all: no idle script, idle pose, switched off
    Hook<Vec2(Node& role)> GetRoleFocusPosition{this, "GetRoleFocusPosition"}; // the camera goes to its negation
    Hook<void(bool enabled)> EnableRoles{this, "EnableRoles"};
    Hook<void()> EnableShadows{this, "EnableShadows"};

    // --- Their render spaces
    Hook<void()> ClipRoles{this, "ClipRoles"}; // every frame, after the camera moved; see MapDrag::IsNearScreen
    Hook<void()> ReleaseRoleTextures{this, "ReleaseRoleTextures"};
    Hook<void()> ResetRoleTextures{this, "ResetRoleTextures"};

    // --- Routing; positions are grid points
    Hook<void()> LoadRouting{this, "LoadRouting"}; // of the map that is being loaded
    Hook<void()> ClearLockPositions{this, "ClearLockPositions"};
    Hook<void()> UpdateMask{this, "UpdateMask"}; // the chapter has changed
    Hook<void(Node& building, bool enabled)> EnableRoutingChanges{this, "EnableRoutingChanges"}; // off in previews
    Hook<bool(const std::vector<Vec2>& positions)> CheckRolesInDisableList{this, "CheckRolesInDisableList"};
    Hook<bool(Box area)> IsVisibleRoleWithin{this, "IsVisibleRoleWithin"};

    // --- Vans
    Hook<void()> LoadPatrolCars{this, "LoadPatrolCars"};
    Hook<void()> DestroyPatrolCars{this, "DestroyPatrolCars"};
    Hook<void()> RefreshTrafficLightState{this, "RefreshTrafficLightState"};
};

} // namespace fernhill
