/*
 * Implements the general actions and registers them under the names that scripts use. Instant
 * actions work in Run and finish at once, waiting ones finish from OnUpdate, and MoveTo finishes
 * when its tween completes. Object actions get their target from ObjectAction and add only Apply.
 * InstallScripts has to run before any script is read, because an unregistered name makes the
 * creation of an action fail.
 */
#include "game/story/runtime/StandardActions.h"

#include "engine/scene/Animator.h"
#include "game/story/runtime/Script.h"

namespace fernhill {

namespace {

// ---- Waiting

class Countdown : public ScriptAction {
protected:
    void CountDown(float seconds)
    {
        m_left = seconds;
        // An update of no time lets a wait of 0 or less finish in the step that entered it, not a
        // frame later.
        OnUpdate(0);
    }

private:
    void OnUpdate(float seconds) override
    {
        // A wait of 1 with updates of 0.4 leaves 0.6, 0.2 and -0.2, so it finishes on the third;
        // the excess isn't carried over.
        m_left -= seconds;
        if (m_left <= 0)
            Finish();
    }

    float m_left = 0;
};

class Wait final : public Countdown {
    Var<float> time{1};
    DESCRIBED(Wait, void, time)

    void OnEnter() override { CountDown(time.Get()); }
};

class RandomWait final : public Countdown {
    Var<float> min{0}, max{1};
    DESCRIBED(RandomWait, void, min, max)

    void OnEnter() override { CountDown(Tweens::Current().Chance().Range(min.Get(), max.Get())); }
};

class WaitForFlag final : public ScriptAction {
    Var<bool> flag;
    bool value = true;
    DESCRIBED(WaitForFlag, void, flag, value)

    void OnEnter() override { OnUpdate(0); }
    void OnUpdate(float) override
    {
        // Reads the variable anew each time, so a change made by another action or script is
        // noticed. A flag that already matches finishes on entry.
        if (flag.Get() == value)
            Finish();
    }
};

// ---- Variables and events

class Branch final : public InstantAction {
    // Values are equal only if their kinds are too: the int 1 differs from the float 1.0. With
    // equals left out, a flag is tested for true.
    AnyVar value, equals{true};
    std::string isTrue, isFalse; // events
    DESCRIBED(Branch, void, value, equals, isTrue, isFalse)

    void Run() override { SendEvent(value.Current() == equals.Current() ? isTrue : isFalse); }
};

class SetVariable final : public InstantAction {
    // The variable takes on the kind of the new value as well. Written without "$", it is a
    // literal and nothing is stored.
    AnyVar variable, value;
    DESCRIBED(SetVariable, void, variable, value)

    void Run() override { variable.Store(value.Current()); }
};

class RandomEvent final : public InstantAction {
    std::vector<std::string> events; // one that stands twice comes twice as often
    DESCRIBED(RandomEvent, void, events)

    void Run() override
    {
        if (!events.empty())
            SendEvent(events[size_t(Tweens::Current().Chance().Range(0, int(events.size())))]);
    }
};

// ---- Objects

// Does one thing to an object, unless that is gone, and finishes.
class ObjectAction : public InstantAction {
protected:
    Var<Ref<Node>> gameObject; // unassigned: the script's own
    DESCRIBED(ObjectAction, void, gameObject)

private:
    virtual void Apply(Node& node) = 0;

    void Run() override
    {
        // A field that is given but holds no object doesn't fall back to the script's node: Apply
        // is skipped and the action still finishes.
        if (const Ref<Node> node = gameObject.IsAssigned() ? gameObject.Get() : Ref<Node>(GetOwner()))
            Apply(*node);
    }
};

class SendScriptEvent final : public ObjectAction {
    // The receiving script only notes it and changes state in its own step.
    std::string event;
    DESCRIBED(SendScriptEvent, ObjectAction, event)

    void Apply(Node& node) override { node.Get<Script>()->SendEvent(event); }
};

class ActivateObject final : public ObjectAction {
    Var<bool> active{true};
    DESCRIBED(ActivateObject, ObjectAction, active)

    void Apply(Node& node) override { node.SetActive(active.Get()); }
};

class DestroyObject final : public ObjectAction {
    DESCRIBED(DestroyObject, ObjectAction)

    void Apply(Node& node) override { node.Destroy(); }
};

class SetAnimatorParameter final : public ObjectAction {
    std::string parameter;
    AnyVar value; // unassigned: it is a trigger
    DESCRIBED(SetAnimatorParameter, ObjectAction, parameter, value)

    void Apply(Node& node) override
    {
        // The kind of the value picks the setter: true sets a bool, 3 an int. What remains has to
        // be a float, since std::get throws for the other kinds, and RunAction logs that.
        Animator& animator = *node.GetInChildren<Animator>(Inactive::Include);
        if (!value.IsAssigned())
            animator.SetTrigger(parameter);
        else if (const bool* flag = std::get_if<bool>(&value.Current()))
            animator.SetBool(parameter, *flag);
        else if (const int* whole = std::get_if<int>(&value.Current()))
            animator.SetInt(parameter, *whole);
        else
            animator.SetFloat(parameter, std::get<float>(value.Current()));
    }
};

} // namespace

void MoveTo::OnEnter()
{
    // The position is read once, so changing its variable later doesn't redirect a move under way.
    StartMove(gameObject.IsAssigned() ? *gameObject.Get() : GetOwner(), position.Get());
}

void MoveTo::StartMove(Node& node, Vec3 to)
{
    m_tween = space == Space::Local ? Tween::MoveLocal(node, to, time.Get()) : Tween::Move(node, to, time.Get());
    m_tween.SetEase(ease).OnComplete(Finisher());
}

void MoveTo::OnExit()
{
    // Matters when an event leads out of the state before arrival.
    if (stopOnExit)
        m_tween.Drop();
}

void InstallScripts()
{
    RegisterComponent<Script>("Script");
    RegisterAction<Wait>("Wait");
    RegisterAction<RandomWait>("RandomWait");
    RegisterAction<WaitForFlag>("WaitForFlag");
    RegisterAction<Branch>("Branch");
    RegisterAction<SetVariable>("SetVariable");
    RegisterAction<RandomEvent>("RandomEvent");
    RegisterAction<SendScriptEvent>("SendEvent");
    RegisterAction<ActivateObject>("ActivateObject");
    RegisterAction<DestroyObject>("DestroyObject");
    RegisterAction<SetAnimatorParameter>("SetAnimatorParameter");
    RegisterAction<MoveTo>("MoveTo");
}

} // namespace fernhill
