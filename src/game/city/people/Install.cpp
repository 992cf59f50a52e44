/*
 * Connects the code for roles, routing and vans to the hubs through which the map calls it, and
 * registers the component types, the action and the script variables that go with it. The roles
 * themselves live in MapGlobal::Roles, which CheckRole fills on demand, the release functions
 * empty, and most of the role functions here walk through. InstallPeople runs the whole setup and
 * needs both hubs to exist already.
 */
#include "game/city/people/Install.h"

#include "game/city/map/MapGlobal.h"
#include "game/city/map/MultiMapManager.h"
#include "game/city/map/camera/MapDrag.h"
#include "game/city/map/effects/MapMaskManager.h"
#include "game/city/people/Neighbours.h"
#include "game/city/people/Role.h"
#include "game/city/people/RoleController3D.h"
#include "game/city/people/RoleMover.h"
#include "game/city/people/bubbles/RoleDialog.h"
#include "game/city/people/puppets/PuppetParts.h"
#include "game/city/people/puppets/Role3DRenderSpaceCustomAnim.h"
#include "game/city/people/puppets/RoleItem.h"
#include "game/city/people/puppets/RoleStateMachines.h"
#include "game/city/people/vans/CarController.h"
#include "game/city/people/vans/PatrolDrive.h"
#include "game/city/people/vans/PatrolManager.h"
#include "game/city/routing/MapRoutingManager.h"
#include "game/city/routing/RoutingChange.h"
#include "game/core/app/hubs/PeopleHub.h"
#include "game/core/app/hubs/TownHub.h"
#include "game/core/debug/DeveloperAids.h"
#include "game/core/util/Util.h"
#include "game/story/runtime/ScriptVariables.h"

namespace fernhill {

namespace {

// A function for a hub that does the same to every role.
template <class... Args>
auto ForEachRole(void (*work)(RoleController3D&, Args...))
{
    // Walks the live map, so the work must not add or remove roles. Functions that do so, such as
    // ReleaseMinorRoles, loop over a copy instead.
    return [work](Args... args) {
        for (const auto& [name, role] : MapGlobal::Roles)
            work(*role, args...);
    };
}

// Makes sure that a role is loaded and tells whether it is there. A role that exists already is
// left as it is, and `active` is then ignored.
bool CheckRole(const std::string& name, bool active)
{
    if (MapGlobal::Roles.contains(name))
        return true;
    // Without a parent node nothing is loaded, and the call fails in the same way as for a missing
    // prefab.
    const Ref<Node> object =
        MapGlobal::role2DParent ? Util::LoadPrefabAtParent("MapRole_" + name, MapGlobal::role2DParent) : nullptr;
    if (!object) {
        Game_Debug::Log(">>>>  CheckRole role 加载失败 ：MapRole_" + name);
        return false;
    }
    // The controller sits on the first child of the prefab, and scripts get that child, not the
    // root.
    const Ref<RoleController3D> role = object->Child(0)->Get<RoleController3D>();
    ScriptVariables::Global().Set(name, object->Child(0));
    role->Init3DRenderSpace(false);
    role->SetActive(active);
    MapGlobal::Roles.emplace(name, role);
    return true;
}

void ReleaseRoles()
{
    // The map is emptied before the first release, so whatever runs during a release no longer
    // finds these roles.
    for (const auto& [name, role] : std::exchange(MapGlobal::Roles, {}))
        role->Release();
    MapGlobal::current3DRoleIndex = 0;
}

void ReleaseMinorRoles()
{
    static constexpr std::string_view Kept[] = {"MainRole", "Tolvan", "Butler", "Parrot"};
    // A copy, because the loop erases from the map itself. The roles that are kept only give up
    // the assets they don't use.
    for (const auto& [name, role] : std::map(MapGlobal::Roles)) {
        if (std::ranges::find(Kept, name) == std::end(Kept)) {
            MapGlobal::Roles.erase(name);
            role->Release();
        } else if (role->role3DRenderSpace) {
            role->role3DRenderSpace->UnloadUnusedAssets();
        }
    }
}

void Park(RoleController3D& role)
{
    // The idle behaviour goes first, so it can't give a new order after the stop. SetIdleFast is
    // still needed for a role without idle behaviour, which the first call leaves untouched, and
    // it also hides the dialog.
    role.SetIdleFsmEnable(false);
    role.SetIdleFast();
    role.SetActive(false);
}

// Returns the way back: calling the result shows again just those roles that were visible now.
// Roles hidden for another reason stay hidden.
Completion HideRoles()
{
    std::vector<Ref<RoleController3D>> hidden;
    for (const auto& [name, role] : MapGlobal::Roles) {
        if (role->GetVisible()) {
            role->SetVisible(false);
            hidden.push_back(role);
        }
    }
    return [hidden] {
        for (const Ref<RoleController3D>& role : hidden) {
            // The role may have been released between hiding and showing.
            if (role)
                role->SetVisible(true);
        }
    };
}

// The area is compared with `pos`, so it must be given in grid coordinates, not in map units.
bool IsVisibleRoleWithin(Box area)
{
    return std::ranges::any_of(MapGlobal::Roles | std::views::values,
                               [area](const auto& role) { return role->GetVisible() && area.Contains(role->pos); });
}

// Enabling applies them at once: what is out of sight is switched off, so its components may never start.
void EnableRoutingChanges(Node& branch, bool enabled)
{
    // Inactive nodes are included, since a branch may be switched off when this is called.
    // Disabling only sets the flag and applies nothing.
    for (const Ref<RoutingChange>& change : branch.GetAllInChildren<RoutingChange>(Inactive::Include)) {
        change->SetEnabled(enabled);
        if (enabled)
            change->DoRoutingChange();
    }
}

void FillRolePlaces(PeopleHub& hub)
{
    hub.CheckRole.Fill(CheckRole);
    hub.ReleaseRoles.Fill(ReleaseRoles);
    hub.ReleaseMinorRoles.Fill(ReleaseMinorRoles);
    hub.CheerForNewLook.Fill(CheerForNewLook);
    hub.SetRoleIdle.Fill(ForEachRole(Park));
    hub.GetRoleFocusPosition.Fill([](Node& role) { return role.Get<RoleController>()->GetRoleFocusPosition(); });
    // The plus turns the lambda into a plain function pointer; without it the template couldn't
    // deduce the argument types.
    hub.EnableRoles.Fill(ForEachRole(+[](RoleController3D& role, bool enabled) { role.SetEnabled(enabled); }));
    hub.EnableShadows.Fill(ForEachRole(+[](RoleController3D& role) { role.EnableShadow(true); }));
    hub.ClipRoles.Fill(ForEachRole(+[](RoleController3D& role) {
        role.SetOnScreen(MapGlobal::MapDrag->IsNearScreen(role.GetNode().WorldPosition()));
    }));
    hub.ReleaseRoleTextures.Fill(ForEachRole(+[](RoleController3D& role) { role.ReleaseRenderTexture(); }));
    hub.ResetRoleTextures.Fill(ForEachRole(+[](RoleController3D& role) { role.ResetRenderTexture(); }));

    TownHub::Instance->HideRoles.Fill(HideRoles);
    TownHub::Instance->ParkRoles.Fill(ForEachRole(+[](RoleController3D& role) {
        // Cleared before parking, or the role would go on pulling the camera to itself at its next
        // update.
        role.cameraFocus = role.cameraFocusOnce = false;
        Park(role);
    }));
}

void FillRoutingPlaces(PeopleHub& hub)
{
    // Both the manager and the map index are looked up when the hub calls, not at installation, so
    // the routing loaded is that of the map then current.
    hub.LoadRouting.Fill(
        [] { MapRoutingManager::Instance->LoadData(MultiMapManager::Instance->GetCurrentMapIndex()); });
    hub.ClearLockPositions.Fill([] { MapRoutingManager::Instance->ClearLockPositions(); });
    hub.UpdateMask.Fill(&MapMaskManager::UpdateMask);
    hub.EnableRoutingChanges.Fill(EnableRoutingChanges);
    hub.CheckRolesInDisableList.Fill([](const std::vector<Vec2>& positions) {
        return MapRoutingManager::Instance->CheckRolesInDisableList(positions);
    });
    hub.IsVisibleRoleWithin.Fill(IsVisibleRoleWithin);
}

void FillVanPlaces(PeopleHub& hub)
{
    hub.LoadPatrolCars.Fill([] { PatrolManager::Instance->LoadPatrolManager(); });
    hub.DestroyPatrolCars.Fill([] { PatrolManager::Instance->Destroy(); });
    hub.RefreshTrafficLightState.Fill([] { PatrolManager::Instance->RefreshTrafficLightState(); });
}

// Registers each listed type under the name in its own description, so that a new component needs
// only an entry in the lists below.
template <class... Types>
void RegisterComponents()
{
    (RegisterComponent<Types>(std::string(Describe<Types>().Name())), ...);
}

} // namespace

void InstallPeople()
{
    RegisterComponents<RoutingChange, MapRoutingGrid, MapMaskManager, RoleController, RoleController3D, RoleMover,
                       RoleDialog, MainRoleDialog, CarController>();
    RegisterComponents<Role3DRenderSpace, Role3DRenderSpaceCustomAnim, Role3DRenderSpaceTolvan, Role3DShadowPerformance,
                       RoleRTPerformace, RoleBonesRef, RoleFace, RoleLeg, RoleItemAnimated>();
    RegisterPuppetProperties();
    RegisterRoleStateMachines();
    RegisterAction<PatrolDrive>("PatrolDrive");
    // Runs from MainRole, 1, to Car, 18, and leaves out None. The variables start empty so that
    // scripts can name a role before CheckRole has loaded it. This relies on the values having no
    // gaps, and a role added after Car would be missed.
    for (int role = int(Role::MainRole); role <= int(Role::Car); ++role)
        ScriptVariables::Global().Declare(std::string(EnumName(Role(role))), Ref<Node>());

    FillRolePlaces(*PeopleHub::Instance);
    FillRoutingPlaces(*PeopleHub::Instance);
    FillVanPlaces(*PeopleHub::Instance);
}

} // namespace fernhill
