#pragma once

#include "engine/base/Completion.h"
#include "engine/scene/Node.h"

#include <vector>

namespace fernhill::engine {

enum class Ease {
    Linear, InSine, OutSine, InOutSine, InQuad, OutQuad, InOutQuad, InCubic, OutCubic, InOutCubic,
    InQuart, OutQuart, InOutQuart, InQuint, OutQuint, InOutQuint, InExpo, OutExpo, InOutExpo,
    InCirc, OutCirc, InOutCirc, InElastic, OutElastic, InOutElastic, InBack, OutBack, InOutBack,
    InBounce, OutBounce, InOutBounce
};
float Evaluate(Ease ease, float t);

struct CurveKey {
    float time = 0, value = 0, inSlope = 0, outSlope = 0;
};

// A curve through keys with slopes, as animation tables describe them.
class Curve {
public:
    using Key = CurveKey;
    Curve() = default;
    explicit Curve(std::vector<Key> keys) : m_keys(std::move(keys)) {}
    float At(float time) const;       // outside the keys: the nearest one
    bool Empty() const { return m_keys.empty(); }
    const std::vector<Key>& Keys() const { return m_keys; }

private:
    std::vector<Key> m_keys;
};

enum class Loop { Restart, YoYo, Incremental };

// A running movement; copied like a number, harmless when it has ended.
//
//     Tween::MoveLocal(node, {0, 100}, 0.3f).SetEase(Ease::OutBack).OnComplete([lock = std::move(lock)] {});
//
// The start callback and the start values come when it really starts (after its delay), never inside the call
// that makes it. A dead target ends it. Its completion follows the rules of Completion.
class Tween {
public:
    static Tween Move(Node& node, Vec3 world, float seconds);
    static Tween MoveLocal(Node& node, Vec3 to, float seconds);
    static Tween MoveLocalX(Node& node, float to, float seconds);
    static Tween MoveLocalY(Node& node, float to, float seconds);
    static Tween MoveLocalZ(Node& node, float to, float seconds);
    static Tween Path(Node& node, std::vector<Vec3> worldPoints, float seconds);      // a smooth curve through all
    static Tween PathLocal(Node& node, std::vector<Vec3> points, float seconds);
    static Tween Scale(Node& node, Vec3 to, float seconds);
    static Tween Rotate(Node& node, Vec3 degrees, float seconds, bool shortest = false); // beyond 360 unless shortest
    static Tween ShakePosition(Node& node, float seconds, Vec3 strength, int vibrato = 10, float randomness = 90);
    static Tween ShakeRotation(Node& node, float seconds, Vec3 strength, int vibrato = 10, float randomness = 90);
    static Tween ShakeScale(Node& node, float seconds, Vec3 strength, int vibrato = 10, float randomness = 90);
    static Tween PunchPosition(Node& node, Vec3 punch, float seconds, int vibrato = 10, float elasticity = 1);
    static Tween PunchScale(Node& node, Vec3 punch, float seconds, int vibrato = 10, float elasticity = 1);
    static Tween PunchRotation(Node& node, Vec3 punch, float seconds, int vibrato = 10, float elasticity = 1);
    static Tween AnchoredPosition(Node& node, Vec2 to, float seconds);
    static Tween SizeDelta(Node& node, Vec2 to, float seconds);

    // Any value: `get` gives the start when it starts, `set` takes each step.
    static Tween Value(Owner owner, std::function<float()> get, std::function<void(float)> set, float to, float seconds);
    static Tween Value(Owner owner, std::function<Vec3()> get, std::function<void(Vec3)> set, Vec3 to, float seconds);
    static Tween Value(Owner owner, std::function<Color()> get, std::function<void(Color)> set, Color to, float seconds);
    static Tween Wait(Owner owner, float seconds);

    Tween& SetDelay(float seconds);
    Tween& SetEase(Ease ease);
    Tween& SetEase(Curve curve);
    Tween& SetLoops(int count, Loop loop = Loop::Restart);   // -1 = endless
    Tween& SetUnscaled(bool unscaled = true);                // ignores the time scale
    Tween& SetSpeed(float speed);
    Tween& SetFrom();                                        // plays from the given value to the present one
    Tween& SetId(Owner id);                                  // for KillAll
    Tween& OnStart(Callback<> start);
    Tween& OnUpdate(Callback<> update);
    Tween& OnComplete(Completion done);

    bool IsRunning() const;
    float Duration() const;           // of one loop, without the delay
    float Elapsed() const;
    void Pause();
    void Resume();
    void Seek(float seconds);
    // With complete: jumps to the end and runs the completion inside this call (an endless one just ends).
    void Kill(bool complete = false);

    static int KillAll(const Object& targetOrId, bool complete = false);

private:
    friend class Tweens;
    friend class Sequence;
    uint32_t m_slot = 0, m_generation = 0;
};

// Several tweens as one.
class Sequence {
public:
    explicit Sequence(Owner owner);
    Sequence& Append(Tween tween);           // after what is there
    Sequence& Join(Tween tween);             // together with the last one
    Sequence& Insert(float at, Tween tween);
    Sequence& AppendInterval(float seconds);
    Sequence& AppendCallback(Callback<> call);
    Tween Play();                            // the whole as a tween

private:
    Tween m_tween;
};

} // namespace fernhill::engine
