/*
 * Defines the story actions that change a role's animation, give it an item or take its items
 * away, or load an effect on it, and registers them under the names scripts use. Except for
 * RoleDestroyItem, which finds its role itself, RoleAction supplies the role and calls Begin once
 * and then Watch on each frame until Finish. Animations and items are given as text or, in the
 * variants made for one character, as numbers that RoleNumbers translates. The render space of a
 * role may be absent, and an action that would wait for it then finishes instead.
 */
#include "game/story/people/PeopleActions.h"

#include "game/city/people/RoleDataManager.h"
#include "game/story/people/RoleAction.h"
#include "game/story/people/RoleAnimations.h"

namespace fernhill {

namespace {

constexpr float NoTime = 0.01f; // up to here a time counts as not given

// An action that names an animation or item: by its name, or for one character by its number.
class NamingAction : public RoleAction {
public:
    explicit NamingAction(Role character = Role::None, RoleNumbers::Names numbers = "")
        : RoleAction(character), m_numbers(numbers)
    {
    }

protected:
    std::string NameIn(const AnyVar& field) const
    {
        // The type held decides. An int is looked up in the character's list, so 101 among the
        // Baker's loops gives "fear"; a number the list lacks comes back as its digits.
        if (const int* number = std::get_if<int>(&field.Current()))
            return RoleNumbers::NameOf(m_numbers, *number);
        return std::get<std::string>(field.Current());
    }

private:
    // Not owned, so the text must outlive the action; the lists of RoleNumbers::All() do.
    RoleNumbers::Names m_numbers;
};

// ---- Animations

class RoleAnimationAbstract : public NamingAction {
public:
    using NamingAction::NamingAction;

protected:
    std::string GetAnim() const { return NameIn(anim); }

    void Play(RoleController3D& actor) const
    {
        // Has to come before the change, because it compares the new animation with the state the
        // role is in now. It only leads to a log entry: the animation is played either way.
        if (RoleAnimationAssert::isError(actor.RoleName, actor, GetAnim()))
            Complain("doesn't rest before " + GetAnim() + ": ");
        actor.ChangeAnim(GetAnim());
    }

    // Starts as the number 0, so the Contractor's loop action with nothing set plays "idle".
    AnyVar anim{0};
    DESCRIBED(RoleAnimationAbstract, RoleAction, anim)

private:
    void ComplainOfNobody() const override
    {
        Log::Error("Story", Format("角色GameObject错误{0},{1}", RoleName(), GetOwner().Name()));
    }

    void Check() const override
    {
        RoleAction::Check();
        const std::string name = GetAnim();
        // These names pass without a look into the role's data. Others are looked up there, unless
        // the action runs on the script's own object and so has no role name to search by.
        const bool isBuiltIn = EnumFromName<ERoleAnimCommon>(name) || name == "sit";
        if (!isBuiltIn && !RoleName().empty() && !RoleDataManager::Instance->GetRoleAnimData(RoleName(), name))
            throw GameError(Format("{0} has no animation '{1}'", RoleName(), name));
    }
};

// Finishes after `waitTime`; the animation goes on.
class RoleAnimation final : public RoleAnimationAbstract {
public:
    using RoleAnimationAbstract::RoleAnimationAbstract;

private:
    Var<float> waitTime{1.5f};
    DESCRIBED(RoleAnimation, RoleAnimationAbstract, waitTime)

    void Begin(RoleController3D& actor) override
    {
        Play(actor);
        // Counts zero seconds at once, so that a `waitTime` of 0 finishes within Begin and not a
        // frame later.
        Watch(actor, 0);
    }
    void Watch(RoleController3D&, float seconds) override
    {
        if ((m_time += seconds) >= waitTime.Get())
            Finish();
    }

    float m_time = 0;
};

// Lasts as long as the render space reports its once signal, unless one of the two fields ends it
// sooner.
class RoleAnimationOnce final : public RoleAnimationAbstract {
public:
    using RoleAnimationAbstract::RoleAnimationAbstract;

private:
    bool finishImmediately = false; // as soon as the animation has begun
    // In seconds; up to NoTime it sets no limit.
    float manualFinishTime = 0;
    DESCRIBED(RoleAnimationOnce, RoleAnimationAbstract, finishImmediately, manualFinishTime)

    void Begin(RoleController3D& actor) override
    {
        // Reset before the new animation is requested, so that Watch doesn't judge by what an
        // earlier one left behind. Without a render space there is no signal to wait for, but Play
        // still passes the change on.
        if (actor.role3DRenderSpace)
            actor.role3DRenderSpace->ResetAnimOnceSignal();
        else
            Finish();
        Play(actor);
    }

    void Watch(RoleController3D& actor, float seconds) override
    {
        const Ref<Role3DRenderSpace> space = actor.role3DRenderSpace;
        m_time += seconds;
        // The test for a missing space must stay first, since later ones call into it. A
        // `manualFinishTime` of 2 ends the action on the first frame whose total is above 2.
        if (!space || (finishImmediately && space->IsMoveOutIdleState()) ||
            (manualFinishTime > NoTime && m_time > manualFinishTime) || !space->IsAnimOnceSignal())
            Finish();
    }

    float m_time = 0;
};

// ---- Rest poses

class RoleAnimationIdle final : public RoleAction {
    ERoleAnimCommonIdle anim = ERoleAnimCommonIdle::idle;
    bool crossFade = false;
    // Counts without a cross-fade too: Watch lets this time pass after the pose was reached in
    // either case.
    float crossFadeTime = 0;
    DESCRIBED(RoleAnimationIdle, RoleAction, anim, crossFade, crossFadeTime)

    void Begin(RoleController3D& actor) override
    {
        const std::string name(EnumName(anim));
        const Ref<Role3DRenderSpace> space = actor.role3DRenderSpace;
        if (crossFade && space) {
            space->CrossFadeAnim(name, anim == ERoleAnimCommonIdle::sit ? "sit.sit" : name, crossFadeTime);
            actor.SetAnimatorSpeed(1);
        } else {
            actor.ChangeAnim(name);
        }
        // Watch uses the render space without a test, so the action must not stay active without
        // one.
        if (!space)
            Finish();
    }

    void Watch(RoleController3D& actor, float seconds) override
    {
        // Once set, the flag stays: a role that leaves the pose again doesn't stop the count.
        m_animFinished |= anim == ERoleAnimCommonIdle::idle ? actor.role3DRenderSpace->IsIdleState()
                                                            : actor.IsAnimState(EnumName(anim));
        if (m_animFinished && (m_time += seconds) > crossFadeTime)
            Finish();
    }

    bool m_animFinished = false;
    float m_time = 0;
};

class RoleAnimationIdleToCustom final : public RoleAction {
    ERoleAnimCommonIdle checkState = ERoleAnimCommonIdle::idle;
    DESCRIBED(RoleAnimationIdleToCustom, RoleAction, checkState)

    void Begin(RoleController3D& actor) override { actor.ChangeAnim("idle"); }
    void Watch(RoleController3D& actor, float) override
    {
        if (!actor.role3DRenderSpace || actor.IsAnimState("idle", EnumName(checkState)))
            Finish();
    }
};

// ---- Things held, and effects

class RoleLoadItem final : public NamingAction {
public:
    using NamingAction::NamingAction;

private:
    AnyVar item{0};
    Var<float> visibleTime; // of the fade-in
    DESCRIBED(RoleLoadItem, RoleAction, item, visibleTime)

    void Begin(RoleController3D& actor) override
    {
        const Ref<Role3DRenderSpace> space = actor.role3DRenderSpace;
        if (!space)
            return Finish();
        space->loadItemFsmTest = GetOwner().Name();
        // With a fade the action lasts until the render space calls the Finisher; without one it
        // is over right after the request.
        if (visibleTime.Get() > NoTime) {
            space->LoadItem(NameIn(item), visibleTime.Get(), Finisher());
        } else {
            space->LoadItem(NameIn(item));
            Finish();
        }
    }

    void Check() const override
    {
        RoleAction::Check();
        // A role without an entry in the data passes; one with an entry is held to its list.
        const auto data = RoleDataManager::Instance->roleDatas.find(RoleName());
        if (data != RoleDataManager::Instance->roleDatas.end() && !std::ranges::count(data->second.items, NameIn(item)))
            throw GameError(Format("{0} can't hold '{1}'", RoleName(), NameIn(item)));
    }
};

// Takes away all that the role holds.
class RoleDestroyItem final : public ScriptAction {
    Var<Ref<Node>> role;
    Var<float> hideTime;
    DESCRIBED(RoleDestroyItem, void, role, hideTime)

    void OnEnter() override
    {
        // An unset role, a node without a controller and a controller without a render space all
        // leave `m_space` empty, which ends the action with no log entry.
        if (const Ref<RoleController3D> actor = role.Get() ? role.Get()->Get<RoleController3D>() : nullptr)
            m_space = actor->role3DRenderSpace;
        if (m_space)
            m_space->DelayDestroyItems(hideTime.Get(), {*this, [this] { Finish(); }});
        // Called by hand, so that the case without a render space finishes now and not a frame
        // later.
        OnUpdate(0);
    }
    void OnUpdate(float) override
    {
        if (!m_space)
            Finish();
    }

    Ref<Role3DRenderSpace> m_space;
};

class RoleLoadEffect final : public InstantRoleAction {
    Var<Ref<Node>> prefab, storeResult;
    DESCRIBED(RoleLoadEffect, RoleAction, prefab, storeResult)

    void Apply(RoleController3D& actor) override
    {
        if (prefab.Get())
            storeResult.Set(actor.LoadEffect(*prefab.Get()));
    }
};

} // namespace

// The strings are the only link between a script and its class: changing one breaks the scripts
// that use it.
void RegisterAnimationActions()
{
    RegisterAction<RoleAnimation>("RoleAnimation");
    RegisterAction<RoleAnimationOnce>("RoleAnimationOnce");
    RegisterAction<RoleLoadItem>("RoleLoadItem");
    // Binds role and list into variants of their own, such as "RoleAnimationBaker" and
    // "RoleAnimationOnceBaker".
    for (const auto& [role, loops, onces, items] : RoleNumbers::All()) {
        const std::string name(EnumName(role));
        RegisterAction<RoleAnimation>("RoleAnimation" + name, role, loops);
        RegisterAction<RoleAnimationOnce>("RoleAnimationOnce" + name, role, onces);
        // The Baker's list is null, so there is no "RoleLoadItemBaker"; the Butler has one, so
        // "RoleLoadItemButler" exists.
        if (items)
            RegisterAction<RoleLoadItem>("RoleLoadItem" + name, role, items);
    }
    RegisterAction<RoleAnimationIdle>("RoleAnimationIdle");
    RegisterAction<RoleAnimationIdleToCustom>("RoleAnimationIdleToCustom");
    RegisterAction<RoleDestroyItem>("RoleDestroyItem");
    RegisterAction<RoleLoadEffect>("RoleLoadEffect");
}

} // namespace fernhill
