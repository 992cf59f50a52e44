/*
 * Shows short visual effects on nodes borrowed from the state's object pool and hands the nodes
 * back when the effects end. The setters shape an inactive node; Play then either activates it and
 * enters the effect in currentEffects, or parks the effect in delayEffects until Update starts it.
 * Each Update starts what is due, moves the followers, runs due completions and last recycles, so
 * a completion due in the same step still runs before its effect is given back. The manager's
 * shared pointers keep an effect alive after its creator has let go of it. Completions wait in a
 * list of their own, timed apart from the effects.
 */
#include "ui/effects/EffectManager.h"

#include "engine/base/errors/ErrorBorder.h"
#include "engine/base/time/FrameTime.h"
#include "engine/base/values/Text.h"
#include "engine/draw/Painter.h"
#include "framework/helpers/AppExtensions.h"
#include "framework/platform/GameAudioManager.h"
#include "framework/states/StateObjectPool.h"

namespace fernhill {

namespace {

constexpr char Tag[] = "Effect";
// An effect that has ended can keep its node for about this long until a sweep returns it; forced
// recoveries don't wait for the sweep.
constexpr double SweepEvery = 0.2; // seconds

} // namespace

// ---- One effect

EffectBase::~EffectBase()
{
    GiveBack();
}

void EffectBase::InitEffect(Ref<Node> object)
{
    // Without a node the effect stays an empty shell: its component references remain null, Play
    // returns early and the duration is 0, so a caller's chain of settings still works.
    if (!object)
        return;
    effectObj = object;
    // Stays inactive until Play, so the settings are made while nothing can be seen.
    effectObj->SetActive(false);
    InitData();
}

void EffectBase::GiveBack()
{
    // Emptying effectObj first makes a second call do nothing. The destructor calls this again
    // after a recovery, and the node must reach the pool only once.
    const Ref<Node> object = std::exchange(effectObj, nullptr);
    if (!object)
        return;
    State::StateObjectPool::Current().BackToPool(object);
    if (object)
        object->SetParent(nullptr, Keep::Local); // its target may end, or be hidden when the next one needs it
}

// --- Settings

EffectBase& EffectBase::SetTarget(Ref<Node> newTarget, bool isChild, bool keepWorldPos)
{
    if (!effectObj) {
        Log::Once(LogLevel::Error, Tag, "effect prefab is empty！");
        return *this;
    }
    if (!newTarget) { // it has gone meanwhile: there is no place to show it
        GiveBack();
        return *this;
    }
    target = newTarget;
    asChild = isChild;
    // Keeping the world position counts for a child only; a sibling is placed at the target in
    // either case.
    const bool staysInPlace = asChild && keepWorldPos;
    effectObj->SetParent(asChild ? target : target->Parent(), staysInPlace ? Keep::World : Keep::Local);
    if (!staysInPlace) {
        effectObj->SetScale(1);
        // A child's position is relative to the target, a sibling's to the parent they share. With
        // the target at (100, 50) and an offset of (0, 10), a child gets (0, 10) and a sibling
        // (100, 60).
        effectObj->SetPosition(asChild ? offset : target->Position() + offset);
    }
    if (effectObj->Layer() != target->Layer())
        SetLayer(target->Layer());
    return *this;
}

EffectBase& EffectBase::SetOffset(Vec3 value)
{
    // Only stored: a child takes it up at the next SetTarget, a following sibling at the next
    // SyncPosition.
    offset = value;
    return *this;
}

EffectBase& EffectBase::SetSyncPosition(bool follows)
{
    syncPosition = follows;
    return *this;
}

EffectBase& EffectBase::SetPosition(Vec2 world)
{
    // Only x and y change; the depth the node already has is kept.
    if (effectObj)
        effectObj->SetWorldPosition({world.x, world.y, effectObj->WorldPosition().z});
    return *this;
}

EffectBase& EffectBase::SetLocalPosition(Vec3 position)
{
    if (effectObj)
        effectObj->SetPosition(position);
    return *this;
}

EffectBase& EffectBase::SetRotation(Vec3 angles)
{
    if (effectObj)
        effectObj->SetAngles(angles);
    return *this;
}

EffectBase& EffectBase::SetScale(Vec3 scale)
{
    if (effectObj)
        effectObj->SetScale(scale);
    return *this;
}

EffectBase& EffectBase::SetLayer(int layer)
{
    AppExtensions::SetLayer(effectObj, layer);
    return *this;
}

EffectBase& EffectBase::SetSortingOrder(int order)
{
    if (effectObj)
        effectObj->GetOrAdd<SortingGroup>().SetOrder(order);
    return *this;
}

EffectBase& EffectBase::SetAudio(std::string sound)
{
    audio = std::move(sound);
    return *this;
}

EffectBase& EffectBase::SetDelay(float seconds)
{
    delay = seconds;
    return *this;
}

EffectBase& EffectBase::OnStart(Callback<> action)
{
    onStart = std::move(action);
    return *this;
}

EffectBase& EffectBase::OnComplete(Completion onComplete, float completeDely, std::function<bool()> condition)
{
    if (completeDely < 0)
        throw GameError("execTime 不能小于0!");
    // The moment is fixed here from the values of now, so a delay or duration set later doesn't
    // shift it. At time 10, a duration of 1.5, a delay of 0.5 and an extra 1 make it due at 13.
    if (onComplete && EffectManager::Instance)
        EffectManager::Instance->callbacks.push_back(
            {FrameTime() + GetDuration() + delay + completeDely, std::move(onComplete), std::move(condition)});
    return *this;
}

// --- Playing

void EffectBase::Play()
{
    // Forgets a ForceRecovery made while the effect was still waiting, since Update comes through
    // here again when the delay is over.
    forceRecovery = false;
    if (!effectObj)
        return;
    EffectManager& manager = *EffectManager::Instance;
    if (delay > 0) {
        startTime = FrameTime() + delay;
        manager.delayEffects.push_back(shared_from_this());
        return;
    }
    effectObj->SetActive(true);
    // Playing again while the node's id is entered leaves the existing entry as it is.
    manager.currentEffects.try_emplace(effectObj->Id(), shared_from_this());
    if (!audio.empty())
        GameAudioManager::PlaySound(audio);
    onStart();
    // Checked again because onStart can take the node away, for instance by calling SetTarget with
    // a target that is gone.
    if (effectObj)
        PlayEffect();
}

void EffectBase::Stop(bool immediate)
{
    if (effectObj)
        StopEffect(immediate);
}

void EffectBase::ForceRecovery()
{
    forceRecovery = true;
    // Only hides the node; the next Update sees the flag and returns it to the pool.
    AppExtensions::SetActive(effectObj, false);
}

void EffectBase::SyncPosition()
{
    // A child moves with its parent anyway, so only siblings are moved. This runs in each Update
    // and overrides a position set by hand unless following is switched off.
    if (!asChild && syncPosition && effectObj && target)
        effectObj->SetPosition(target->Position() + offset);
}

// --- Particles

void ParticleEffect::InitData()
{
    // InitEffect has already deactivated the node, so the search has to include inactive ones. The
    // first emitter found becomes the main one.
    particles = effectObj->GetAllInChildren<Particles>(Inactive::Include);
    particle = particles.empty() ? nullptr : particles.front();
}

void ParticleEffect::PlayEffect()
{
    if (particle)
        particle->Play();
}

void ParticleEffect::StopEffect(bool immediate)
{
    for (const Ref<Particles>& one : particles) {
        if (one)
            one->Stop(immediate, false);
    }
}

bool ParticleEffect::CanRecovery() const
{
    // With no node or no emitter there is nothing to wait for, so the next sweep removes the
    // effect.
    if (!effectObj || !particle)
        return true;
    // While a delay is set the effect hasn't begun, and silent emitters don't mean an end.
    // Emitters in a hidden branch are ignored, or one of them could hold the node for good.
    return delay <= 0 && std::none_of(particles.begin(), particles.end(), [](const Ref<Particles>& one) {
               return one && one->GetNode().IsActiveInTree() && one->IsPlaying();
           });
}

float ParticleEffect::GetDuration() const
{
    // The main emitter alone decides, so a completion may run while a longer emitter below it
    // still plays.
    return effectObj && particle ? particle->Duration() : 0;
}

ParticleEffect& ParticleEffect::SetDuration(float seconds)
{
    for (const Ref<Particles>& one : particles) {
        if (one) {
            one->SetDuration(seconds);
            one->SetLife(seconds);
        }
    }
    return *this;
}

// --- Clips

void AnimationEffect::InitData()
{
    m_animation = effectObj->Get<ClipPlayer>();
}

AnimationEffect& AnimationEffect::SetClip(std::string clipName)
{
    if (m_animation)
        m_animation->SetDefaultClip(std::move(clipName));
    return *this;
}

void AnimationEffect::PlayEffect()
{
    if (m_animation)
        m_animation->Play();
}

void AnimationEffect::StopEffect(bool)
{
    if (m_animation)
        m_animation->Stop();
}

bool AnimationEffect::CanRecovery() const
{
    return !effectObj || !m_animation || !m_animation->IsPlaying();
}

float AnimationEffect::GetDuration() const
{
    return effectObj && m_animation ? m_animation->Length({}) : 0;
}

// ---- All of them

Ref<Node> EffectManager::Take(std::string_view name)
{
    // With no manager there is nobody to update or recycle an effect, so no node is taken from the
    // pool.
    if (!Instance)
        return {};
    if (IsBlank(name)) {
        Log::Error(Tag, "Particle name is empty");
        return {};
    }
    return State::StateObjectPool::Current().CreatePrefab(name);
}

void EffectManager::Update()
{
    const double now = FrameTime();
    // The due effects leave the list before they start, so an onStart that delays another effect
    // can add to it.
    for (const Effect& effect : TakeIf(delayEffects, [now](const Effect& effect) { return now > effect->startTime; })) {
        // With the delay still set, Play would only queue the effect again.
        effect->delay = 0;
        Guarded(Tag, [&] { effect->Play(); });
    }
    for (const auto& [id, effect] : currentEffects)
        effect->SyncPosition();
    RunCallbacks();
    Recover([](const EffectBase& effect) { return effect.IsForceRecovery(); });
    if (now - m_lastUpdateTime > SweepEvery) {
        m_lastUpdateTime = now;
        Recover([](const EffectBase& effect) { return effect.CanRecovery(); });
    }
}

void EffectManager::RunCallbacks()
{
    const double now = FrameTime();
    const auto isDue = [now](const EffectCallback& callback) { return now >= callback.execTime; };
    // Taken out of the list first: a completion may start an effect with a completion of its own,
    // which then waits for a later pass.
    for (EffectCallback& due : TakeIf(callbacks, isDue)) {
        bool isWanted = false;
        // The owner is tested before the condition, so a condition isn't asked on behalf of an
        // owner that has gone. If the check breaks off, isWanted stays false and the completion is
        // dropped.
        Guarded(Tag, [&] { isWanted = due.callback.Alive() && (!due.condition || due.condition()); });
        if (isWanted)
            Guarded(Tag, due.callback);
        else
            due.callback.Drop();
    }
}

template <class Test>
void EffectManager::Recover(Test isOver)
{
    // Works in two passes: the entries leave the map first, and only then are nodes returned and
    // OnRecovery called. An override may thus play effects without disturbing the loop over the
    // map, and this vector keeps each effect alive until its OnRecovery is done.
    std::vector<Effect> over;
    for (auto next = currentEffects.begin(); next != currentEffects.end();) {
        if (isOver(*next->second)) {
            over.push_back(std::move(next->second));
            next = currentEffects.erase(next);
        } else {
            ++next;
        }
    }
    for (const Effect& effect : over) {
        effect->GiveBack();
        effect->OnRecovery();
    }
}

// Completions go first, so none can run for an effect recycled here. Delayed effects only give
// back their nodes; OnRecovery is called just for those that had started.
void EffectManager::RecoveryEffect()
{
    for (EffectCallback& callback : std::exchange(callbacks, {}))
        callback.callback.Drop();
    for (const Effect& effect : std::exchange(delayEffects, {}))
        effect->GiveBack();
    Recover([](const EffectBase&) { return true; });
}

} // namespace fernhill
