/*
 * Finds the role an action is meant for and runs the action on it: OnEnter looks the role up once
 * and calls Begin, and OnUpdate passes each frame on to Watch. Without a role both finish the
 * action.
 */
#include "game/story/people/RoleAction.h"

#include "bundles/GameBundleManager.h"
#include "game/core/app/hubs/PeopleHub.h"

namespace fernhill {

void RoleAction::OnEnter()
{
    if (CreatesRole() && !RoleName().empty() && !PeopleHub::Instance->CheckRole(RoleName(), false))
        Complain("CheckRole failed ");
    // The node may be a part of the role, so the controller is searched for among its parents too.
    if (const Ref<Node> node = RoleNode())
        m_actor = node->GetInParents<RoleController3D>();
    if (m_actor)
        return Begin(*m_actor);
    ComplainOfNobody();
    Finish();
}

void RoleAction::OnUpdate(float seconds)
{
    m_actor ? Watch(*m_actor, seconds) : Finish();
}

std::string RoleAction::RoleName() const
{
    return role == Role::None ? roleObject.Name() : std::string(EnumName(role));
}

Ref<Node> RoleAction::RoleNode() const
{
    // A role given by `role` wins over `roleObject`.
    if (role != Role::None)
        return ScriptVariables::Global().Get<Ref<Node>>(RoleName());
    return roleObject.IsAssigned() ? roleObject.Get() : Ref<Node>(GetOwner());
}

void RoleAction::Complain(std::string_view what) const
{
    Log::Error("Story", Format("{0} {1}{2},{3}", ActionName(), what, RoleName(), GetOwner().Name()));
}

void RoleAction::Check() const
{
    const std::string name = RoleName();
    // A name outside the enum passes unchecked.
    if (EnumFromName<Role>(name) && !GameBundleManager::GetPrefab("MapRole_" + name))
        throw GameError("there is no role '" + name + "'");
}

} // namespace fernhill
