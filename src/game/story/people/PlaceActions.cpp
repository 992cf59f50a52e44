/*
 * Defines the story actions that place a role, turn it, show or hide it, set its depth and shadow
 * and start its idle script, plus one that tests positions and one that loads a car. The placing
 * ones share Placing::Place, which trims the target through the routing manager before the role is
 * moved. Of the actions on a role, only RoleSetPosition and RoleLookAt can last beyond the call
 * that starts them. Those that override CreatesRole also work for a role that isn't on the map
 * yet; for the others a missing role ends the action.
 */
#include "game/story/people/PeopleActions.h"

#include "game/city/people/vans/CarController.h"
#include "game/city/routing/MapRoutingManager.h"
#include "game/core/app/hubs/PeopleHub.h"
#include "game/story/people/RoleAction.h"

namespace fernhill {

namespace {

// ---- Putting a role on a spot

class Placing : public RoleAction {
protected:
    void Place(RoleController3D& actor) const
    {
        // Off by default, so a role keeps its present animation while it is moved.
        if (setRoleIdle)
            actor.SetIdleFast();
        actor.pos = MapRoutingManager::Instance->TrimPosition(pos.Get());
        // Has to follow the assignment, which by itself only changes the member.
        actor.UpdateTransform();
    }

    Var<Vec2> pos;
    bool setRoleIdle = false;
    DESCRIBED(Placing, RoleAction, pos, setRoleIdle)
};

class RolePosition final : public Placing {
    DESCRIBED(RolePosition, Placing)

    bool CreatesRole() const override { return true; }
    void Begin(RoleController3D& actor) override
    {
        // Needed because a role created for this action starts hidden.
        actor.SetActive(true);
        Place(actor);
        Finish();
    }
};

// Neither creates nor shows the role.
class RolePosition2D final : public Placing {
    DESCRIBED(RolePosition2D, Placing)

    void Begin(RoleController3D& actor) override
    {
        Place(actor);
        Finish();
    }
};

// A hidden role is shown one frame after it was placed.
class RoleSetPosition final : public Placing {
    bool onlyIfHidden = false; // one that a story has left standing stays there
    DESCRIBED(RoleSetPosition, Placing, onlyIfHidden)

    bool CreatesRole() const override { return true; }
    void Begin(RoleController3D& actor) override
    {
        // With `onlyIfHidden` a visible role keeps its place and the action just finishes.
        if (!onlyIfHidden || !actor.GetActive())
            Place(actor);
        // A hidden role is left to Watch, which shows it on the next frame, when it already stands
        // at the new place.
        if (actor.GetActive())
            Finish();
    }
    void Watch(RoleController3D& actor, float) override
    {
        actor.SetActive(true);
        Finish();
    }
};

class RoleLookAt final : public RoleAction {
    Var<Vec2> dir;
    DESCRIBED(RoleLookAt, RoleAction, dir)

    void Begin(RoleController3D& actor) override { actor.LookAt(dir.Get()); }
    // Begin turns the role but doesn't finish, so the action lasts until its first update.
    void Watch(RoleController3D&, float) override { Finish(); }
};

class RoleIfAtPosition final : public InstantAction {
    Var<std::vector<Vec3>> posList;
    std::string isTrue, isFalse; // events
    DESCRIBED(RoleIfAtPosition, void, posList, isTrue, isFalse)

    void Run() override
    {
        std::vector<Vec2> points;
        // The check works on x and y alone: (3, 4, 9) goes in as (3, 4).
        for (const Vec3& point : posList.Get())
            points.push_back({point.x, point.y});
        // Exactly one of the two events is sent, so a script has to handle both outcomes.
        SendEvent(PeopleHub::Instance->CheckRolesInDisableList(points) ? isTrue : isFalse);
    }
};

// ---- How it is shown

class RoleActive final : public InstantRoleAction {
    // Even false creates a missing role, which is then there, hidden, for later actions.
    Var<bool> active;
    DESCRIBED(RoleActive, RoleAction, active)

    bool CreatesRole() const override { return true; }
    void Apply(RoleController3D& actor) override { actor.SetActive(active.Get()); }
};

class RoleDepthChange final : public InstantRoleAction {
    Var<int> change;
    DESCRIBED(RoleDepthChange, RoleAction, change)

    void Apply(RoleController3D& actor) override { actor.ChangeDepth(change.Get()); }
};

class RoleStaticDepth final : public InstantRoleAction {
    bool isStatic = false;
    int depth = 0;
    DESCRIBED(RoleStaticDepth, RoleAction, isStatic, depth)

    void Apply(RoleController3D& actor) override
    {
        // The setting goes in first, so that UpdateDepth already works with it.
        actor.SetStaticDepth(isStatic, depth);
        actor.UpdateDepth();
    }
};

class RoleEnableShadow final : public InstantRoleAction {
    // True unless the script sets it, so an action left as it is turns the shadow on.
    Var<bool> visible{true};
    DESCRIBED(RoleEnableShadow, RoleAction, visible)

    void Apply(RoleController3D& actor) override { actor.EnableShadow(visible.Get()); }
};

// ---- Set-up

// Hands the role over to its idle script.
class RoleStartIdle final : public InstantRoleAction {
    DESCRIBED(RoleStartIdle, RoleAction)

    bool CreatesRole() const override { return true; }
    void Apply(RoleController3D& actor) override
    {
        // A role whose idle script is already enabled is left alone, and so isn't thrown back to
        // idle.
        if (actor.IdleFsmEnable())
            return;
        actor.SetIdleFast();
        actor.SetIdleFsmEnable(true);
    }
};

// Needs no role on the map; `storeResult` is overwritten on each run.
class LoadCar final : public InstantAction {
    Var<std::string> name;
    Var<int> index;
    Var<Ref<Node>> storeResult;
    DESCRIBED(LoadCar, void, name, index, storeResult)

    void Run() override { storeResult.Set(CarController::Load(name.Get(), index.Get())); }
};

} // namespace

// The classes above are local to this file, so a new one can't be reached by a script until it has
// a line here.
void RegisterPlaceActions()
{
    RegisterAction<RolePosition>("RolePosition");
    RegisterAction<RolePosition2D>("RolePosition2D");
    RegisterAction<RoleSetPosition>("RoleSetPosition");
    RegisterAction<RoleLookAt>("RoleLookAt");
    RegisterAction<RoleIfAtPosition>("RoleIfAtPosition");
    RegisterAction<RoleActive>("RoleActive");
    RegisterAction<RoleDepthChange>("RoleDepthChange");
    RegisterAction<RoleStaticDepth>("RoleStaticDepth");
    RegisterAction<RoleEnableShadow>("RoleEnableShadow");
    RegisterAction<RoleStartIdle>("RoleStartIdle");
    RegisterAction<LoadCar>("LoadCar");
}

} // namespace fernhill
