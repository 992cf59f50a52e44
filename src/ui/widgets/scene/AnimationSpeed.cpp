/*
 * Varies the speed of a player's clips over one run. Play starts a clip and notes the world time;
 * while the run lasts, OnUpdate reads the curve at the share of the duration that has passed and
 * sets the result on the clips. Time running out, disabling and a missing player all lead to End,
 * which closes the run and calls the completion.
 */
#include "ui/widgets/scene/AnimationSpeed.h"

#include "engine/scene/World.h"
#include "framework/helpers/GameDebug.h"
#include "ui/animation/AnimationExtensions.h"

namespace fernhill {

bool AnimationSpeed::FindAnim()
{
    if (!m_anim)
        m_anim = GetNode().Get<ClipPlayer>();
    return bool(m_anim);
}

void AnimationSpeed::OnStart()
{
    if (FindAnim())
        return;
    GameDebug::LogError("AnimationSpeed", "预制体需要Animation脚本!");
    SetEnabled(false);
}

void AnimationSpeed::Play(std::string_view animName)
{
    if (!FindAnim())
        return End();
    m_anim->Play(animName);
    m_startTime = GetWorld().Time().Time();
    m_play = true;
}

void AnimationSpeed::OnUpdate()
{
    if (!m_play)
        return;
    const double passed = GetWorld().Time().Time() - m_startTime;
    // The second test keeps zero out of the division: a run without a duration ends at its first
    // update.
    if (passed <= m_duration && m_duration > 0)
        SetAnimSpeed(Evaluate(m_curve, float(passed / m_duration)));
    else
        End();
}

void AnimationSpeed::End()
{
    m_play = false;
    // Taken out before the call, so that the callback can register the next one without losing it.
    std::exchange(m_onAllComplete, {})();
}

AnimationSpeed& AnimationSpeed::SetDuration(float duration)
{
    m_duration = duration;
    return *this;
}

AnimationSpeed& AnimationSpeed::SetDurationByArea(float speed, float area)
{
    // With a curve at a steady 1, speed 2 and area 6 give 6 / 2 = 3 seconds.
    const float way = speed * DefiniteIntegralCurve(); // in a second
    return SetDuration(way != 0 ? area / way : 0);     // a curve that never moves would never get there
}

AnimationSpeed& AnimationSpeed::OnAllComplete(Completion onAllComplete)
{
    m_onAllComplete = std::move(onAllComplete);
    return *this;
}

float AnimationSpeed::DefiniteIntegralCurve() const
{
    float area = 0;
    for (size_t i = 1; i < m_curve.size(); ++i) {
        const CurveKey &from = m_curve[i - 1], &to = m_curve[i];
        const float width = to.time - from.time;
        // The exact area of a cubic Hermite piece: from 0 to 1 over a width of 1, with slopes 3
        // and 0, it is 0.5 + 0.25.
        area += width * (from.value + to.value) / 2 + width * width * (from.outSlope - to.inSlope) / 12;
    }
    return area;
}

void AnimationSpeed::SetAnimSpeed(float speed)
{
    if (!m_anim)
        return;
    for (const std::string& clip : m_anim->Names())
        m_anim->SetSpeed(clip, speed);
}

void AnimationSpeed::ResetAnim()
{
    if (!FindAnim())
        return;
    m_anim->Rewind();
    SetAnimSpeed(0);
}

void AnimSyncPlayTime::OnEnable()
{
    AnimationExtensions::SyncPlayTime(m_anim);
}

} // namespace fernhill
