/*
 * Runs clips on a ClipPlayer with delays and callbacks, and poses players at a chosen moment.
 * CustomPlay builds an item, and Start moves it into m_animationItems, where Update advances it by
 * the frame clock. A finished item moves to m_completeItems, and its completion runs at the
 * beginning of the next Update. The timing relies on Update being called every frame.
 */
#include "ui/animation/AnimationExtensions.h"

#include "engine/base/time/FrameTime.h"
#include "engine/scene/MotionLibrary.h"
#include "framework/helpers/GameDebug.h"

namespace fernhill {

namespace {

constexpr double Tolerance = 1e-4; // ends are met although the frames' sum is a little short

bool Has(const Ref<ClipPlayer>& anim, std::string_view clip)
{
    return anim && !clip.empty() && anim->Find(clip);
}

} // namespace

// --- Timed plays

AnimationExtensions::AnimationItem::AnimationItem(Ref<ClipPlayer> anim, std::string clip, float duration)
    : m_anim(anim), m_clip(std::move(clip)), m_duration(duration)
{
    if (!anim)
        throw GameError("anim is null!");
    // The id is kept because the player may be gone by the time Drop compares nodes.
    m_node = anim->GetNode().Id();
}

AnimationExtensions::AnimationItem& AnimationExtensions::AnimationItem::SetDelay(float seconds)
{
    m_delay = seconds;
    return *this;
}

AnimationExtensions::AnimationItem& AnimationExtensions::AnimationItem::OnStart(Callback<> callback)
{
    m_onStart = std::move(callback);
    return *this;
}

AnimationExtensions::AnimationItem& AnimationExtensions::AnimationItem::OnComplete(Completion callback)
{
    m_onComplete = std::move(callback);
    return *this;
}

AnimationExtensions::AnimationItem& AnimationExtensions::AnimationItem::OnTimeAction(float targetTime,
                                                                                     Callback<> callback)
{
    // Counted from the start of the clip, without the delay. A missing clip has a duration of 0,
    // so any time above 0 throws.
    if (targetTime > m_duration)
        throw GameError("targetTime is out of range!");
    m_targetTime = targetTime;
    m_onTimeAction = std::move(callback);
    return *this;
}

void AnimationExtensions::AnimationItem::Start()
{
    m_startTime = FrameTime() + m_delay;
    // The contents move into the shared item, which leaves this one empty. Drop has to run before
    // the new item is added, or it would remove that one too.
    const auto item = std::make_shared<AnimationItem>(std::move(*this));
    Drop(m_animationItems, item->m_node);
    m_animationItems.push_back(item);
    if (item->m_delay == 0)
        item->PlayClip();
    else
        item->m_anim->SetEnabled(false);
}

void AnimationExtensions::AnimationItem::PlayClip()
{
    m_isPlaying = true;
    // Told even if the clip is missing; GoOn then ends the play, as its duration is 0.
    m_onStart();
    if (!Has(m_anim, m_clip))
        return;
    m_anim->SetEnabled(true);
    m_anim->Play(m_clip);
}

// False once it is over.
bool AnimationExtensions::AnimationItem::GoOn()
{
    // With a start at 10 and a duration of 0.5, a frame at 10.49995 counts as 10.50005 and ends
    // the play.
    const double now = FrameTime() + Tolerance;
    // A player that has been destroyed counts as finished.
    if (!m_anim)
        return false;
    if (!m_isPlaying) {
        if (now >= m_startTime)
            PlayClip();
        return true;
    }
    if (m_targetTime > 0 && now >= m_startTime + m_targetTime) {
        // Cleared before the call, so that the action runs once.
        m_targetTime = 0;
        SafeCall(m_onTimeAction);
    }
    return now < m_startTime + m_duration;
}

AnimationExtensions::AnimationItem AnimationExtensions::CustomPlay(Ref<ClipPlayer> anim, std::string_view clip)
{
    // Built first, because its constructor rejects a null player before the lookups below use it.
    // The duration stays 0 unless the clip is found.
    AnimationItem item(anim, std::string(clip), 0);
    if (!anim->Find(clip))
        anim->Add(MotionLibrary::Clips().Find(clip));
    if (!Has(anim, clip))
        GameDebug::LogError("Animation", "not found " + item.m_clip);
    else
        item.m_duration = anim->Length(clip);
    return item;
}

void AnimationExtensions::ClearPlayCallback(Ref<ClipPlayer> anim)
{
    if (!anim)
        return;
    // Also covers plays that have finished but whose completion waits for the next Update; Start
    // leaves those alone.
    Drop(m_animationItems, anim->GetNode().Id());
    Drop(m_completeItems, anim->GetNode().Id());
}

void AnimationExtensions::Drop(Items& items, int node)
{
    for (const auto& item : TakeIf(items, [node](const auto& item) { return item->m_node == node; }))
        item->m_onComplete.Drop();
}

void AnimationExtensions::Update()
{
    // The list is emptied before the callbacks run, so they can start or clear plays without
    // disturbing this loop.
    for (const auto& item : std::exchange(m_completeItems, {}))
        Guarded("Animation", item->m_onComplete);

    for (const auto& item : Items(m_animationItems)) { // callbacks may start, replace and clear some
        bool goesOn = false;
        Guarded("Animation", [&] { goesOn = item->GoOn(); });
        // If the item was replaced or cleared by its own callback, erase finds nothing and no
        // completion is queued.
        if (!goesOn && std::erase(m_animationItems, item))
            m_completeItems.push_back(item);
    }
}

// --- Poses

void AnimationExtensions::ResetAnimation(Ref<ClipPlayer> anim, std::string_view clip)
{
    SetToTime(anim, clip, 0);
}

void AnimationExtensions::SetToTime(Ref<ClipPlayer> anim, std::string_view clip, float time)
{
    if (!Has(anim, clip))
        return;
    anim->Stop();
    anim->Sample(clip, time);
}

void AnimationExtensions::SetToFrame(Ref<ClipPlayer> anim, std::string_view clip, int frame)
{
    // Frame 90 is at 1.5 seconds. A frame beyond the end is logged but still passed on.
    const float time = float(frame) / 60;
    if (Has(anim, clip) && anim->Length(clip) < time)
        GameDebug::LogError("Animation", "Current Clip's length is shorter than frame time!");
    SetToTime(anim, clip, time);
}

void AnimationExtensions::SetToEnd(Ref<ClipPlayer> anim, std::string_view clip)
{
    SetToTime(anim, clip, HUGE_VALF);
}

float AnimationExtensions::GetTime(Ref<ClipPlayer> anim, std::string_view clip)
{
    return Has(anim, clip) ? anim->TimeOf(clip) : 0;
}

// --- The default clip

void AnimationExtensions::SyncPlayTime(Ref<ClipPlayer> anim)
{
    // The empty name means the default clip. Loops of equal length get the same time and so run in
    // step.
    if (anim)
        anim->SetTimeOf({}, float(FrameTime()));
}

void AnimationExtensions::SetTimeScale(Ref<ClipPlayer> anim, float timeScale)
{
    // A scale of 2 gives a speed of 0.5; 0 is not a valid scale.
    if (anim)
        anim->SetSpeed({}, 1 / timeScale);
}

} // namespace fernhill
