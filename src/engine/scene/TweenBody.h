#pragma once

#include "engine/scene/AnimatedProperties.h"
#include "engine/scene/RectTransform.h"
#include "engine/scene/Tweens.h"

#include <variant>

namespace fernhill::engine {

// A running tween's state; filled by Tween.cpp and stepped by Tweens.cpp.

using Four = std::array<float, 4>; // any value a tween can move

// How one kind of tween reads and writes what it moves.
struct TweenChannel {
    Four (*get)(TweenBody& body);
    void (*set)(TweenBody& body, const Four& value);
};

enum class TweenShape : uint8_t { Line, ShortestTurn, Path, Shake, Punch };

template <class T>
struct TweenAccess {
    std::function<T()> get;
    std::function<void(T)> set;
};

struct TweenPart { // of a sequence
    double at;
    TweenBody* body;
    uint32_t generation;
    bool entered = false, passed = false;
};

struct TweenState {
    float delay = 0, seconds = 0;
    int loops = 1; // -1 = endless
    Loop loop = Loop::Restart;
    Ease ease = Ease::OutQuad;
    TweenShape shape = TweenShape::Line;
    bool unscaled = false, backwards = false, paused = false;
    bool started = false, finished = false, ended = false, jumping = false;
    bool isPart = false, isSequence = false;
    double time = 0; // since it was made
    int setOff = 0;  // the frame in which it was made or last resumed

    Owner owner = static_cast<const Object*>(nullptr), id = static_cast<const Object*>(nullptr);
    Node* node = nullptr; // as long as the owner lives
    const AnimatedProperty* property = nullptr;
    std::variant<std::monostate, TweenAccess<float>, TweenAccess<Vec3>, TweenAccess<Color>> access;

    const TweenChannel* channel = nullptr; // none: it only takes time
    Four from{}, to{};
    int swings = 0;      // of shakes and punches
    float looseness = 0; // randomness or elasticity
    uint32_t seed = 0;

    double lastPart = 0; // where a sequence's last part begins
    double inner = 0;    // time within the current loop
    int lap = 0;

    Curve curve;
    Callback<> onStart, onUpdate;
    Completion done;
};

struct TweenBody : TweenState {
    uint32_t slot = 0, generation = 0;

    // These keep their capacity when the slot is reused.
    std::vector<Vec3> points;
    std::vector<float> lengths; // along the path, at PathSteps places a piece
    std::vector<TweenPart> parts;

    double Total() const { return loops < 0 ? HUGE_VAL : delay + double(seconds) * loops; }
};

} // namespace fernhill::engine
