#pragma once

#include "game/city/people/Role.h"
#include "game/city/people/RoleController3D.h"
#include "game/story/runtime/ScriptAction.h"

namespace fernhill {

// A story action that makes one role do something. None of them waits for ever: without its role it is logged and
// finishes, and it also finishes when the role leaves the map.
class RoleAction : public ScriptAction {
public:
    explicit RoleAction(Role character = Role::None) : role(character) {}

protected:
    virtual void Begin(RoleController3D& actor) = 0;
    virtual void Watch(RoleController3D&, float /*seconds*/) {} // every frame until it has finished
    virtual bool CreatesRole() const { return false; }          // a missing role is created, hidden
    void Check() const override;

    std::string RoleName() const; // empty for the script's own object
    const Ref<RoleController3D>& Actor() const { return m_actor; }
    void Complain(std::string_view what) const;
    virtual void ComplainOfNobody() const { Complain("roleObject is null, "); }

    Var<Ref<Node>> roleObject; // one of these two says who acts; without either it is the script's own object
    Role role;
    DESCRIBED(RoleAction, void, roleObject, role)

private:
    void OnEnter() final;
    void OnUpdate(float seconds) final;
    Ref<Node> RoleNode() const;

    Ref<RoleController3D> m_actor;
};

// One that is over as soon as it has run.
class InstantRoleAction : public RoleAction {
    virtual void Apply(RoleController3D& actor) = 0;
    void Begin(RoleController3D& actor) final
    {
        Apply(actor);
        Finish();
    }
};

} // namespace fernhill
