#pragma once

#include "engine/scene/ClipPlayer.h"

namespace fernhill::engine {

class Animator;
struct AnimatorState;

// An animator's state machine, as data: layers of states with clips, and the transitions between them.
struct AnimatorCondition {
    std::string parameter;
    std::string test = "if"; // "if", "ifNot", "greater", "less", "equals", "notEquals"
    float value = 0;
};
RECORD(AnimatorCondition, parameter, test, value)

struct AnimatorArrow {
    std::string to;
    std::vector<AnimatorCondition> conditions;
    bool atEnd = false; // waits until the state's clip has run `exitTime` of its length
    float exitTime = 1;
    float fade = 0; // seconds
};
RECORD(AnimatorArrow, to, conditions, atEnd, exitTime, fade)

// Runs when a state is entered or left. Subtypes are registered with
// RegisterKinds<AnimatorBehaviour, ...>(); plans name it by its "$type".
class AnimatorBehaviour {
public:
    virtual ~AnimatorBehaviour() = default;
    virtual void OnEnter(Animator&, const AnimatorState&, int layer) const { (void)layer; }
    virtual void OnExit(Animator&, const AnimatorState&, int layer) const { (void)layer; }
};

struct AnimatorState {
    std::string name, tag, clip;
    float speed = 1;
    std::vector<AnimatorArrow> arrows;
    std::vector<std::shared_ptr<AnimatorBehaviour>> behaviours;
};
RECORD(AnimatorState, name, tag, clip, speed, arrows, behaviours)

struct AnimatorLayer {
    std::string name;
    std::string start; // empty = the first state
    std::vector<AnimatorState> states;
    std::vector<AnimatorArrow> fromAny;
};
RECORD(AnimatorLayer, name, start, states, fromAny)

struct AnimatorPlan {
    std::string name;
    std::vector<AnimatorLayer> layers;
    std::vector<std::string> triggers; // stay set until a transition consumes them
};
RECORD(AnimatorPlan, name, layers, triggers)

// Runs an AnimatorPlan and poses its node through clips. Later layers override earlier ones where their clips
// animate the same property; what no current clip animates returns to its authored value. Play and the like
// pose at once; transitions, signals and behaviours run in the frame's Motion stage. Where the clip of a state is
// missing, the state counts as played. Deactivating the node resets the animator.
class Animator final : public Component, private Mover {
public:
    void SetPlan(std::shared_ptr<const AnimatorPlan> plan);
    const std::shared_ptr<const AnimatorPlan>& Plan() const { return m_plan; }
    void AddClip(std::shared_ptr<const Clip> clip);                                // overrides the library's
    void OverrideClip(std::string_view clip, std::shared_ptr<const Clip> instead); // by name; none removes the override
    std::vector<std::shared_ptr<const Clip>> Clips() const;                        // of all states, in the plan's order

    void SetTrigger(std::string_view name);
    void ResetTrigger(std::string_view name);
    void ResetTriggers();
    void SetBool(std::string_view name, bool value);
    void SetInt(std::string_view name, int value);
    void SetFloat(std::string_view name, float value);
    bool GetBool(std::string_view name) const;
    int GetInt(std::string_view name) const;
    bool HasParameter(std::string_view name) const; // the plan uses it

    void Play(std::string_view state, int layer = 0, float normalizedTime = 0); // "Idle" or "Layer.Idle"
    void CrossFade(std::string_view state, float seconds, int layer = 0, float normalizedTime = 0);
    bool HasState(std::string_view state, int layer = 0) const;
    const AnimatorState* State(int layer = 0) const;
    float NormalizedTime(int layer = 0) const; // grows beyond 1 in loops
    bool IsInTransition(int layer = 0) const;
    float Speed() const { return m_speed; }
    void SetSpeed(float speed); // 0 holds the pose
    // Completes when the current state's clip ends, or the state is left.
    void WhenOver(Completion done, int layer = 0);

    Signal<const AnimatorState&, int> OnStateEnter; // state, layer
    Signal<const AnimatorState&, int> OnStateExit;
    Signal<const std::string&> OnEvent;

private:
    COMPONENT(Animator, Component, FIELD(m_planName, "plan"), FIELD(m_speed, "speed"))

    struct Parameter {
        std::string name;
        float value = 0;
        bool trigger = false, planned = false;
    };
    struct Joint { // one property that clips of this animator move
        Ref<Node> node;
        const AnimatedProperty* property;
        float rest, shown, wanted;
        bool driven = false;
    };
    struct Bound { // a clip on this node's tree
        std::shared_ptr<const Clip> clip;
        std::vector<ClipTarget> targets;
        std::vector<int> joints; // by track; -1 for frames and what is missing
    };
    struct Layer {
        const AnimatorState* state = nullptr;
        std::shared_ptr<Bound> bound; // none: nothing to play
        ClipTime at;
        float fade = 0, faded = 0; // seconds
        std::vector<float> from;   // by joint, what was shown when the fade began
        std::vector<char> fades;   // by joint
    };
    struct Change {
        const AnimatorState* state;
        int layer;
        bool enters;
    };
    static constexpr int Left = -1;
    struct Waiting {
        int layer; // or Left: its state is no longer there
        Completion done;
    };

    bool Move(float seconds) override;
    void OnFieldsRead() override;
    void OnEnable() override;
    void OnDisable() override;

    void Wake();
    void Reset();
    Parameter& Named(std::string_view name);
    const Parameter* FindParameter(std::string_view name) const;
    void Set(std::string_view name, float value);

    const AnimatorState* FindState(std::string_view state, int layer) const;
    void Enter(int layer, const AnimatorState& state, float fade, float normalizedTime);
    const AnimatorArrow* OpenArrow(int layer) const;
    bool IsOpen(const AnimatorArrow& arrow, int layer) const;
    void FollowArrows(int layer);
    bool IsOver(int layer) const;
    bool Rests(int layer) const;
    void Tell();

    std::shared_ptr<const Clip> ClipNamed(std::string_view name) const;
    std::shared_ptr<Bound> Bind(const AnimatorState& state);
    void Pose();

    std::string m_planName;
    float m_speed = 1;
    std::shared_ptr<const AnimatorPlan> m_plan;
    std::vector<std::shared_ptr<const Clip>> m_clips;
    std::vector<std::pair<std::string, std::shared_ptr<const Clip>>> m_overrides;
    std::vector<Parameter> m_parameters;

    std::vector<Layer> m_layers;
    std::vector<Joint> m_joints;
    std::vector<std::shared_ptr<Bound>> m_bound;
    std::vector<Change> m_changes; // not reported yet
    std::vector<Waiting> m_waiting;
    std::vector<const ClipEvent*> m_events;
    bool m_posing = false;
};

} // namespace fernhill::engine
