#pragma once

#include "engine/scene/ClipPlayer.h"

#include <variant>

namespace fernhill::engine {

// What an animator can do, as data: layers of states with clips, and the arrows between them.
struct AnimatorCondition {
    std::string parameter;
    std::string test = "if"; // "if", "ifNot", "greater", "less", "equals", "notEquals"
    float value = 0;
};

struct AnimatorArrow {
    std::string to;
    std::vector<AnimatorCondition> conditions;
    bool atEnd = false;     // waits until the state's clip has run `exitTime` of its length
    float exitTime = 1;
    float fade = 0;         // seconds
};

struct AnimatorState {
    std::string name, tag, clip;
    float speed = 1;
    std::vector<AnimatorArrow> arrows;
};

struct AnimatorLayer {
    std::string name;
    std::string start;
    std::vector<AnimatorState> states;
    std::vector<AnimatorArrow> fromAny;
};

struct AnimatorPlan {
    std::string name;
    std::vector<AnimatorLayer> layers;
    std::vector<std::string> triggers; // stay set until an arrow uses them
};

// Runs a plan: headless data that poses its node through clips.
class Animator final : public Component {
public:
    void SetPlan(std::shared_ptr<const AnimatorPlan> plan);
    void AddClip(std::shared_ptr<const Clip> clip);
    void OverrideClip(std::string_view clip, std::shared_ptr<const Clip> instead); // by name; none takes it back

    void SetTrigger(std::string_view name);
    void ResetTrigger(std::string_view name);
    void SetBool(std::string_view name, bool value);
    void SetInt(std::string_view name, int value);
    void SetFloat(std::string_view name, float value);
    bool GetBool(std::string_view name) const;
    int GetInt(std::string_view name) const;

    void Play(std::string_view state, int layer = 0, float normalizedTime = 0);  // "Idle" or "Layer.Idle"
    void CrossFade(std::string_view state, float seconds, int layer = 0, float normalizedTime = 0);
    bool HasState(std::string_view state, int layer = 0) const;
    const AnimatorState* State(int layer = 0) const;
    float NormalizedTime(int layer = 0) const;     // grows beyond 1 in loops
    bool IsInTransition(int layer = 0) const;
    float Speed() const;
    void SetSpeed(float speed);                    // 0 holds the pose

    Signal<const AnimatorState&, int> OnStateEnter; // state, layer
    Signal<const AnimatorState&, int> OnStateExit;
    Signal<const std::string&> OnEvent;
};

} // namespace fernhill::engine
