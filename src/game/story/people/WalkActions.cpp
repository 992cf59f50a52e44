/*
 * Defines the actions that walk a role to a target and those that wait until it rests. Walk holds
 * the common path: Begin tests whether the role is there, searches for a route if asked to, and
 * Move hands the target to the role's mover. Subclasses supply SetOff, which sets speed and
 * animation and returns how to undo that, and may replace OnArrived. The undoing belongs to the
 * mover's callback, so it needs neither the action nor its script. Walks of one role share the
 * mover's SPEED, so an earlier walk must restore it before the next one reads it.
 */
#include "game/story/people/PeopleActions.h"

#include "game/city/people/RoleMover.h"
#include "game/city/routing/MapRoutingManager.h"
#include "game/story/people/RoleAction.h"
#include "game/story/people/RoleAnimations.h"

namespace fernhill {

namespace {

// Scales a script's `speed` for mover and animator: 1 becomes 1.2.
constexpr float SpeedFactor = 1.2f;

// What all walks share: the test for "already there", the search for a route, and the request to the mover.
class Walk : public RoleAction {
protected:
    using Ending = std::function<void(RoleController3D&)>;

    // Sets speed and animation, and answers how to undo that. The undoing also runs when the script is gone by then.
    virtual Ending SetOff(RoleController3D& actor) = 0;
    // Also called without any walk, when Begin finds the role already at the target.
    virtual void OnArrived(RoleController3D&) { Finish(); }

    Ending SetMoverSpeed(RoleController3D& actor) const
    {
        // Sets the new speed and keeps the old one in a single step. The lambda holds a copy,
        // since the action may be gone when it runs.
        const float originSpeed = std::exchange(actor.GetMover().SPEED, speed.Get() * SpeedFactor);
        return [originSpeed](RoleController3D& walker) { walker.GetMover().SPEED = originSpeed; };
    }

    Var<Vec2> target;
    Var<float> speed{1};
    Var<bool> isRouting;
    bool changeToIdle = true;
    DESCRIBED(Walk, RoleAction, target, speed, isRouting, changeToIdle)

    bool IsThere(const RoleController3D& actor) const
    {
        constexpr float NearEnough = 0.01f;
        const MapRoutingManager& routing = *MapRoutingManager::Instance;
        // Both points are trimmed first, so a target counts as reached once the role is at its
        // trimmed place.
        return (routing.TrimPosition(actor.pos) - routing.TrimPosition(target.Get())).Length() < NearEnough;
    }

    void Begin(RoleController3D& actor) override
    {
        if (IsThere(actor))
            return OnArrived(actor);
        if (!isRouting.Get())
            return Move(actor);
        // Set before the search is requested, so that an answer, however soon, finds it set and
        // can clear it.
        m_isSearching = true;
        MapRoutingManager::Instance->LockPosition(target.Get());
        actor.GetMover().FindPathAsync(target.Get(), {this, &Walk::OnSearched});
    }

private:
    void OnSearched(bool isCurrent)
    {
        // From here on OnExit leaves the mover alone, and the walk may outlast the script.
        m_isSearching = false;
        isCurrent ? Move(*Actor()) : Finish();
    }

    void Move(RoleController3D& actor)
    {
        // Created empty and shared with the callback, because the mover wants its callback before
        // SetOff may run; the last line of Move fills it.
        const auto ending = std::make_shared<Ending>();
        const Callback<bool> tell(this, &Walk::OnMoveEnd);
        const RoleMover::Ended ended(actor, [&actor, ending, tell](bool hasArrived) {
            (*ending)(actor);
            // Reports only after the undoing: OnArrived may choose an animation, such as
            // "surprise" in RoleStepAside, which the undoing's "idle" would replace.
            tell(hasArrived);
        });
        RoleMover& mover = actor.GetMover();
        // `ending` is still empty during this call, so the mover must not report the end of this
        // walk before it returns: calling an empty std::function throws.
        isRouting.Get() ? mover.FsmMoveRouting(target.Get(), ended) : mover.FsmMoveDirect(target.Get(), ended);
        *ending = SetOff(actor); // only now: the request has ended an earlier walk, which put its own speed back
    }

    // A walk that was cut short finishes without OnArrived, and so without its wait or its last
    // animation.
    void OnMoveEnd(bool hasArrived) { hasArrived ? OnArrived(*Actor()) : Finish(); }

    void OnExit() override
    {
        if (m_isSearching && Actor())
            Actor()->GetMover().StopFast(); // unlocks the target
    }

    void Check() const override
    {
        RoleAction::Check();
        // A speed that comes from a variable has a name and isn't known yet, so only a fixed one
        // is checked.
        if (speed.Name().empty() && speed.Get() <= 0)
            throw GameError("a walk needs a speed above 0");
    }

    bool m_isSearching = false;
};

// Walks with an animation, and then waits until the role rests.
class RoleMove : public Walk {
protected:
    ERoleAnimCommon moveAnim = ERoleAnimCommon::walk;
    ERoleAnimCommonIdle idleAnim = ERoleAnimCommonIdle::idle;
    DESCRIBED(RoleMove, Walk, moveAnim, idleAnim)

    Ending SetOff(RoleController3D& actor) override
    {
        actor.ChangeAnim(std::string(EnumName(moveAnim)));
        // The same product as the mover gets, so that steps and ground covered stay in proportion:
        // a `speed` of 2 gives 2.4 for both.
        actor.SetAnimatorSpeed(speed.Get() * SpeedFactor);
        // SetMoverSpeed runs here, while the capture is made, and not at the end of the walk.
        return [restoreSpeed = SetMoverSpeed(actor), toIdle = changeToIdle](RoleController3D& walker) {
            restoreSpeed(walker);
            if (toIdle)
                walker.ChangeAnim("idle");
            walker.SetAnimatorSpeed(1);
        };
    }

    void OnArrived(RoleController3D& actor) override
    {
        if (!changeToIdle || !actor.role3DRenderSpace)
            return Finish();
        // Needed above all when the role was there from the start, as no undoing has then asked
        // for "idle".
        if (!actor.IsAnimState("idle"))
            actor.ChangeAnim("idle");
        m_moveEnd = true;
    }

private:
    void Watch(RoleController3D& actor, float) override
    {
        const std::string_view request = idleAnim == ERoleAnimCommonIdle::sit ? "sit" : "idle";
        // Watch also runs during the walk, hence the flag. A role that moves again won't come to
        // rest for this action, so that ends the wait too.
        if (m_moveEnd && (actor.IsAnimState(request, EnumName(idleAnim)) || actor.IsMoving()))
            Finish();
    }

    bool m_moveEnd = false;
};

// Makes room for what happens there, and looks back at it in surprise.
class RoleStepAside final : public RoleMove {
    float delay = 0;
    DESCRIBED(RoleStepAside, RoleMove, delay)

    void Begin(RoleController3D& actor) override
    {
        // Noted before the delay and the walk, since `pos` changes on the way.
        m_from = actor.pos;
        Tween::Wait(*this, delay).OnComplete({*this, [this] { RoleMove::Begin(*Actor()); }});
    }

    void OnArrived(RoleController3D& actor) override
    {
        // From (5, 2) to (1, 2) this gives (4, 0), the way back.
        actor.LookAt(m_from - actor.pos);
        actor.ChangeAnim("surprise");
        Finish();
    }

    Vec2 m_from;
};

// Also fires the triggers "walk" and "idle" of the vehicle's own animator, and waits for no rest.
class CarMove final : public RoleMove {
    DESCRIBED(CarMove, RoleMove)

    static void Trigger(RoleController3D& car, std::string_view trigger)
    {
        // A vehicle without an animator just gets no trigger.
        if (const Ref<Animator> animator = car.GetNode().GetInChildren<Animator>())
            animator->SetTrigger(trigger);
    }

    Ending SetOff(RoleController3D& actor) override
    {
        Trigger(actor, "walk");
        return [endWalk = RoleMove::SetOff(actor)](RoleController3D& car) {
            endWalk(car);
            Trigger(car, "idle");
        };
    }

    void OnArrived(RoleController3D&) override { Finish(); }
};

// Changes no animation.
class BeeMove final : public Walk {
    DESCRIBED(BeeMove, Walk)

    Ending SetOff(RoleController3D& actor) override { return SetMoverSpeed(actor); }
};

// Changes no animation, and leaves the mover at exactly `speed`.
class RoleMove2D final : public Walk {
    DESCRIBED(RoleMove2D, Walk)

    Ending SetOff(RoleController3D& actor) override
    {
        actor.GetMover().SPEED = speed.Get();
        // Does nothing, but has to be callable, because Move's callback calls it without a test.
        return [](RoleController3D&) {};
    }
};

// ---- Coming to rest

bool Rests(const RoleController3D& actor, std::string_view state)
{
    // Without a render space there is no state to wait for, so the role counts as resting.
    return !actor.role3DRenderSpace || (!actor.IsAnimOnceSignal() && actor.IsAnimState(state));
}

// A standing role finishes at once; a moving one is stopped, and Watch then waits for "idle".
class RoleStopMove final : public RoleAction {
    DESCRIBED(RoleStopMove, RoleAction)

    void Begin(RoleController3D& actor) override { actor.IsMoving() ? actor.StopMoving() : Finish(); }
    void Watch(RoleController3D& actor, float) override
    {
        if (Rests(actor, "idle"))
            Finish();
    }
};

// Requests no change itself, so something else has to bring the role to `idleState`.
class RoleWaitIdle final : public RoleAction {
    ERoleAnimCommonIdle idleState = ERoleAnimCommonIdle::idle;
    DESCRIBED(RoleWaitIdle, RoleAction, idleState)

    void Begin(RoleController3D&) override {}
    void Watch(RoleController3D& actor, float) override
    {
        if (Rests(actor, EnumName(idleState)))
            Finish();
    }
};

} // namespace

// Walk is left out, being abstract; RoleMove is both an action and a base for others.
void RegisterWalkActions()
{
    RegisterAction<RoleMove>("RoleMove");
    RegisterAction<RoleStepAside>("RoleStepAside");
    RegisterAction<CarMove>("CarMove");
    RegisterAction<BeeMove>("BeeMove");
    RegisterAction<RoleMove2D>("RoleMove2D");
    RegisterAction<RoleStopMove>("RoleStopMove");
    RegisterAction<RoleWaitIdle>("RoleWaitIdle");
}

} // namespace fernhill
