#pragma once

#include "engine/base/calls/Completion.h"
#include "engine/base/records/Record.h"
#include "engine/scene/Node.h"

#include <vector>

namespace fernhill::engine {

struct TweenBody;

enum class Ease {
    Linear,
    InSine,
    OutSine,
    InOutSine,
    InQuad,
    OutQuad,
    InOutQuad,
    InCubic,
    OutCubic,
    InOutCubic,
    InQuart,
    OutQuart,
    InOutQuart,
    InQuint,
    OutQuint,
    InOutQuint,
    InExpo,
    OutExpo,
    InOutExpo,
    InCirc,
    OutCirc,
    InOutCirc,
    InElastic,
    OutElastic,
    InOutElastic,
    InBack,
    OutBack,
    InOutBack,
    InBounce,
    OutBounce,
    InOutBounce
};
ENUM_NAMES(Ease, Linear, InSine, OutSine, InOutSine, InQuad, OutQuad, InOutQuad, InCubic, OutCubic, InOutCubic, InQuart,
           OutQuart, InOutQuart, InQuint, OutQuint, InOutQuint, InExpo, OutExpo, InOutExpo, InCirc, OutCirc, InOutCirc,
           InElastic, OutElastic, InOutElastic, InBack, OutBack, InOutBack, InBounce, OutBounce, InOutBounce)
float Evaluate(Ease ease, float t);

struct CurveKey {
    float time = 0, value = 0, inSlope = 0, outSlope = 0;
};
RECORD(CurveKey, time, value, inSlope, outSlope)
// Between two keys a smooth curve with their slopes, outside the keys the nearest one. Of two keys at one time
// the later holds from there on: that is how a curve jumps.
float Evaluate(std::span<const CurveKey> keys, float time);

// A curve through keys with slopes, as animation tables describe them.
class Curve {
public:
    using Key = CurveKey;
    Curve() = default;
    explicit Curve(std::vector<Key> keys) : m_keys(std::move(keys)) {}
    float At(float time) const { return Evaluate(m_keys, time); }
    bool Empty() const { return m_keys.empty(); }
    const std::vector<Key>& Keys() const { return m_keys; }

private:
    std::vector<Key> m_keys;
};

enum class Loop { Restart, YoYo, Incremental };

// A handle to a running tween; cheap to copy, and safe to use after the tween has ended.
//
//     Tween::MoveLocal(node, {0, 100}, 0.3f).SetEase(Ease::OutBack).OnComplete([lock = std::move(lock)] {});
//
// The start callback comes when it really starts (after its delay), never inside the call that makes it, and the
// start values are taken right after it. Eased by OutQuad unless told otherwise; shakes, punches, waits and
// sequences are linear. A destroyed target ends it; an inactive one is still animated.
// The completion runs at its end, or from the frame's queue when it is cut short.
class Tween {
public:
    static Tween Move(Node& node, Vec3 world, float seconds);
    static Tween MoveLocal(Node& node, Vec3 to, float seconds);
    static Tween MoveLocalX(Node& node, float to, float seconds);
    static Tween MoveLocalY(Node& node, float to, float seconds);
    static Tween Path(Node& node, std::vector<Vec3> worldPoints, float seconds); // a smooth curve through all
    static Tween PathLocal(Node& node, std::vector<Vec3> points, float seconds);
    static Tween Scale(Node& node, Vec3 to, float seconds);
    static Tween ScaleX(Node& node, float to, float seconds);
    static Tween ScaleY(Node& node, float to, float seconds);
    static Tween Rotate(Node& node, Vec3 degrees, float seconds, bool shortest = false); // beyond 360 unless shortest
    static Tween ShakePosition(Node& node, float seconds, Vec3 strength, int vibrato = 10, float randomness = 90);
    static Tween ShakeRotation(Node& node, float seconds, Vec3 strength, int vibrato = 10, float randomness = 90);
    static Tween ShakeScale(Node& node, float seconds, Vec3 strength, int vibrato = 10, float randomness = 90);
    static Tween PunchPosition(Node& node, Vec3 punch, float seconds, int vibrato = 10, float elasticity = 1);
    static Tween PunchScale(Node& node, Vec3 punch, float seconds, int vibrato = 10, float elasticity = 1);
    static Tween PunchRotation(Node& node, Vec3 punch, float seconds, int vibrato = 10, float elasticity = 1);
    static Tween AnchoredPosition(Node& node, Vec2 to, float seconds);
    static Tween SizeDelta(Node& node, Vec2 to, float seconds);

    // Whatever clips can move, by the same names; see AnimatedProperties. A name that does not fit the node
    // is logged once and over at once.
    static Tween Property(Node& node, std::string_view property, float to, float seconds);
    static Tween Fade(Node& node, float alpha, float seconds) { return Property(node, "alpha", alpha, seconds); }

    // Any value: `get` gives the start when it starts, `set` takes each step.
    static Tween Value(Owner owner, std::function<float()> get, std::function<void(float)> set, float to,
                       float seconds);
    static Tween Value(Owner owner, std::function<Vec3()> get, std::function<void(Vec3)> set, Vec3 to, float seconds);
    static Tween Value(Owner owner, std::function<Color()> get, std::function<void(Color)> set, Color to,
                       float seconds);
    static Tween Wait(Owner owner, float seconds);

    Tween& SetDelay(float seconds);
    Tween& SetEase(Ease ease);
    Tween& SetEase(Curve curve);
    Tween& SetLoops(int count, Loop loop = Loop::Restart); // -1 = endless
    Tween& SetUnscaled(bool unscaled = true);              // ignores the time scale
    Tween& SetFrom();                                      // plays from the given value to the present one
    Tween& SetId(Owner id);                                // for KillAll
    Tween& OnStart(Callback<> start);
    Tween& OnUpdate(Callback<> update);
    Tween& OnComplete(Completion done);

    bool IsRunning() const;
    void Pause();
    void Resume();
    // With complete: jumps to the end and runs the completion inside this call (an endless one just ends).
    void Kill(bool complete = false);
    void Drop(); // ends it and discards its completion

    static int KillAll(const Object& targetOrId, bool complete = false); // how many there were

private:
    friend class Tweens;
    friend class Sequence;
    friend struct TweenMaker;
    TweenBody* Body() const; // none when it has ended
    uint32_t m_slot = 0, m_generation = 0;
};

// Several tweens as one. It drives their time: their own pauses and endless loops are ignored.
class Sequence {
public:
    explicit Sequence(Owner owner);
    Sequence(const Sequence&) = delete;
    Sequence& operator=(const Sequence&) = delete;
    ~Sequence();                   // one that was never played ends its parts
    Sequence& Append(Tween tween); // after what is there
    Sequence& Join(Tween tween);   // together with the last one
    Sequence& Insert(float at, Tween tween);
    Sequence& AppendInterval(float seconds);
    Sequence& AppendCallback(Callback<> call);
    Tween Play(); // the whole as a tween

private:
    Tween m_tween;
    bool m_played = false;
};

} // namespace fernhill::engine
