/*
 * Turns entering and leaving animator states into calls on the render space of the puppet being
 * animated. A behaviour receives the animator's event, finds the space among the animator's
 * parents and hands it to its own Enter or Exit. Those for custom animations look up the held
 * things by role name and current animation, while the others use what is stored in the behaviour
 * itself.
 */
#include "game/city/people/puppets/RoleStateMachines.h"

#include "game/city/people/RoleDataManager.h"
#include "game/city/people/puppets/Role3DRenderSpaceCustomAnim.h"

namespace fernhill {

namespace {

// Acts on the render space around the animator, if that is of this kind.
template <class Space>
class RoleBehaviour : public AnimatorBehaviour {
    // Both do nothing by default, so a behaviour overrides just the side it needs.
    virtual void Enter(Space&, const AnimatorState&) const {}
    virtual void Exit(Space&) const {}

    void OnEnter(Animator& animator, const AnimatorState& state, int) const final
    {
        // The lookup is done afresh at each event, so the behaviour keeps nothing about one
        // puppet. When no parent is a Space, the event is dropped.
        if (const Ref<Space> space = animator.GetNode().GetInParents<Space>())
            Enter(*space, state);
    }

    void OnExit(Animator& animator, const AnimatorState&, int) const final
    {
        if (const Ref<Space> space = animator.GetNode().GetInParents<Space>())
            Exit(*space);
    }
};

using Plain = Role3DRenderSpace;
using Custom = Role3DRenderSpaceCustomAnim;

void AttachItems(Custom& space)
{
    const RoleDataManager& config = *RoleDataManager::Instance;
    if (const auto* items = config.GetRoleAnimItem(space.roleName, space.curCustomAnim)) {
        for (const std::string& item : *items)
            space.CustomAnimLoadItem(item);
    }
    // The thing changes hands twice: from before to during at once, and from during to after
    // later, for which the second pair is left with the space.
    if (const auto* points = config.GetItemChangePoint(space.roleName, space.curCustomAnim)) {
        const auto& [before, during, after] = *points;
        space.ChangeItemParent(before, during);
        space.AddCustomAnimNextChangePoint(during, after);
    }
}

// Ends what AttachItems began: unloads the things, then asks for the change point that was left
// with the space.
void DetachItems(Custom& space)
{
    space.CustomAnimUnloadItem();
    space.CustomAnimNextChangePoint();
}

class RoleStateMachineAnimOnce final : public RoleBehaviour<Plain> {
    DESCRIBED(RoleStateMachineAnimOnce, void)

    void Exit(Plain& space) const override { space.OnOnceStateLeft(); }
};

// For an animation that holds its things during a single state: entering attaches, leaving
// detaches.
class RoleStateMachineCustomItem3Clip final : public RoleBehaviour<Custom> {
    DESCRIBED(RoleStateMachineCustomItem3Clip, void)

    void Enter(Custom& space, const AnimatorState&) const override { AttachItems(space); }
    void Exit(Custom& space) const override
    {
        DetachItems(space);
        space.ItemAnimToIdle();
    }
};

// Attaches on the way out, so its own state still plays without the things.
class RoleStateMachineCustomItem3ClipIdleTo final : public RoleBehaviour<Custom> {
    DESCRIBED(RoleStateMachineCustomItem3ClipIdleTo, void)

    void Exit(Custom& space) const override { AttachItems(space); }
};

class RoleStateMachineCustomItem3ClipToIdle final : public RoleBehaviour<Custom> {
    DESCRIBED(RoleStateMachineCustomItem3ClipToIdle, void)

    void Enter(Custom& space, const AnimatorState& state) const override
    {
        // The same behaviour may sit on other states; entering those leaves the held things alone.
        if (state.name != "custom_loop_to_idle")
            return;
        DetachItems(space);
        space.ItemAnimToIdle();
    }
};

// Splits the work between two states: one set to Load attaches on entering, one set to Unload
// detaches on leaving, and the things stay held in between.
class RoleStateMachineCustomItem5Clip final : public RoleBehaviour<Custom> {
    enum class State : int32_t { Load, Unload } state = State::Load;
    friend ENUM_NAMES(State, Load, Unload)
    DESCRIBED(RoleStateMachineCustomItem5Clip, void, state)

    void Enter(Custom& space, const AnimatorState&) const override
    {
        if (state == State::Load)
            AttachItems(space);
    }
    void Exit(Custom& space) const override
    {
        if (state == State::Unload)
            DetachItems(space);
    }
};

class RoleStateMachineCustomItemAnimToCircle final : public RoleBehaviour<Plain> {
    DESCRIBED(RoleStateMachineCustomItemAnimToCircle, void)

    void Enter(Plain& space, const AnimatorState&) const override { space.ItemAnimToCircle(); }
};

class RoleStateMachineItemChangePoint final : public RoleBehaviour<Plain> {
    std::string fromBone, toBone;
    DESCRIBED(RoleStateMachineItemChangePoint, void, fromBone, toBone)

    void Enter(Plain& space, const AnimatorState&) const override { space.ChangeItemParent(fromBone, toBone); }
};

// The field state picks which end of the animator state loads the item; the other end does
// nothing.
class RoleStateMachineItemLoad final : public RoleBehaviour<Plain> {
    enum class State : int32_t { OnStateEnter, OnStateExit } state = State::OnStateEnter;
    friend ENUM_NAMES(State, OnStateEnter, OnStateExit)
    std::string item;
    DESCRIBED(RoleStateMachineItemLoad, void, item, state)

    void Enter(Plain& space, const AnimatorState&) const override
    {
        if (state == State::OnStateEnter)
            space.LoadItem(item);
    }
    void Exit(Plain& space) const override
    {
        if (state == State::OnStateExit)
            space.LoadItem(item);
    }
};

class RoleStateMachineItemUnload final : public RoleBehaviour<Plain> {
    std::string item; // blank: all
    DESCRIBED(RoleStateMachineItemUnload, void, item)

    void Enter(Plain& space, const AnimatorState&) const override
    {
        IsBlank(item) ? space.DestroyAllItems() : space.DestroyItem(item);
    }
};

} // namespace

void RegisterRoleStateMachines()
{
    // A new behaviour has to be added to this list as well, since the classes are local to this
    // file and nothing else here registers them.
    RegisterKinds<AnimatorBehaviour, RoleStateMachineAnimOnce, RoleStateMachineCustomItem3Clip,
                  RoleStateMachineCustomItem3ClipIdleTo, RoleStateMachineCustomItem3ClipToIdle,
                  RoleStateMachineCustomItem5Clip, RoleStateMachineCustomItemAnimToCircle,
                  RoleStateMachineItemChangePoint, RoleStateMachineItemLoad, RoleStateMachineItemUnload>();
}

} // namespace fernhill
