#pragma once

#include "engine/base/calls/Completion.h"
#include "engine/scene/ClipPlayer.h"
#include "engine/scene/Particles.h"
#include "framework/Engine.h"
#include "framework/wiring/Instance.h"

#include <map>

namespace fernhill {

// A short visual effect: a template copy from the state's pool, placed at a target and returned when it ends. With a
// missing template nothing is shown and the completion runs at once.
class EffectBase : public std::enable_shared_from_this<EffectBase> {
public:
    virtual ~EffectBase();

    // --- Settings. The target resets place and size, so it comes before them and after the offset.
    // An effect that is no child becomes the target's sibling and follows it.
    EffectBase& SetTarget(Ref<Node> target, bool asChild = true, bool keepWorldPos = false);
    EffectBase& SetOffset(Vec3 offset);
    EffectBase& SetPosition(Vec2 world);
    EffectBase& SetLocalPosition(Vec3 position);
    EffectBase& SetScale(Vec3 scale);
    EffectBase& SetScale(float all) { return SetScale(Vec3::All(all)); }
    EffectBase& SetLayer(int layer);
    EffectBase& SetSortingOrder(int order); // in the world, of all its parts
    EffectBase& SetAudio(std::string sound);
    EffectBase& SetDelay(float seconds);
    virtual EffectBase& SetDuration(float seconds) = 0;

    // Runs after the current duration and delay, whatever happens to the effect. It is dropped when a condition is
    // given and false by then.
    EffectBase& OnComplete(Completion onComplete, float completeDely = 0, std::function<bool()> condition = {});

    void Play();
    void Stop(bool immediate); // false: living particles finish
    void ForceRecovery();      // hides it; no effect before it has started

    virtual bool CanRecovery() const = 0; // true when it has ended
    virtual float GetDuration() const = 0;
    bool IsForceRecovery() const { return forceRecovery; }
    const Ref<Node>& EffectObj() const { return effectObj; }

    // --- Nobody uses these yet: for effects that follow what they belong to, or set something off when they begin.
    EffectBase& SetSyncPosition(bool follows);
    EffectBase& SetRotation(Vec3 angles);
    EffectBase& OnStart(Callback<> action);
    double StartTime() const { return startTime; }

protected:
    virtual void InitData() = 0; // finds its components
    virtual void PlayEffect() = 0;
    virtual void StopEffect(bool immediate) = 0;
    virtual void OnRecovery() {}

    Ref<Node> effectObj; // none once it is back in the pool
    float delay = 0;

private:
    friend class EffectManager;
    void InitEffect(Ref<Node> object);
    void GiveBack();
    void SyncPosition();

    Ref<Node> target;
    std::string audio;
    double startTime = 0;
    bool asChild = false, syncPosition = true, forceRecovery = false;
    Vec3 offset;
    Callback<> onStart;
};

// Particles, with all emitters below the effect's node.
class ParticleEffect final : public EffectBase {
public:
    ParticleEffect& SetDuration(float seconds) override; // also of each particle's life
    bool CanRecovery() const override;
    float GetDuration() const override;

    // --- Nobody uses this yet: for code that changes the particles themselves, as their colour.
    const Ref<Particles>& Particle() const { return particle; }

private:
    void InitData() override;
    void PlayEffect() override;
    void StopEffect(bool immediate) override;

    Ref<Particles> particle; // the main emitter
    std::vector<Ref<Particles>> particles;
};

// A clip on the effect's node.
class AnimationEffect final : public EffectBase {
public:
    AnimationEffect& SetClip(std::string clipName);

    AnimationEffect& SetDuration(float) override { return *this; } // a clip has its own
    bool CanRecovery() const override;
    float GetDuration() const override;

private:
    void InitData() override;
    void PlayEffect() override;
    void StopEffect(bool immediate) override;

    Ref<ClipPlayer> m_animation;
};

// Creates, updates and recycles effects:
//
//     EffectManager::CreateEffect<ParticleEffect>("Effect_TouchdownPar")
//         ->SetTarget(tile).SetAudio("sound_bufferdrop").OnComplete({*this, [this] { Refresh(); }}).Play();
class EffectManager final : public Single<EffectManager> {
public:
    template <std::derived_from<EffectBase> T>
    static std::shared_ptr<T> CreateEffect(std::string_view name)
    {
        const auto effect = std::make_shared<T>();
        effect->InitEffect(Take(name));
        return effect;
    }

    void Update();         // once per animation step
    void RecoveryEffect(); // recycles all and drops their completions

private:
    friend class EffectBase;
    using Effect = std::shared_ptr<EffectBase>;
    struct EffectCallback {
        double execTime;
        Completion callback;
        std::function<bool()> condition;
    };

    static Ref<Node> Take(std::string_view name);
    void RunCallbacks();
    template <class Test>
    void Recover(Test isOver);

    std::map<int, Effect> currentEffects; // by the id of their node
    std::vector<Effect> delayEffects;
    std::vector<EffectCallback> callbacks;
    double m_lastUpdateTime = 0; // of the last sweep for finished effects
};

} // namespace fernhill
