/*
 * Runs a named motion on a sprite and puts it back into its authored pose afterwards, so that
 * interrupted or repeated motions don't add up.
 */
#include "game/city/buildings/motion/AnimSelector.h"

#include "engine/draw/Painter.h"
#include "ui/animation/AgileManager.h"

namespace fernhill {

void AnimSelector::Run(const std::string& motion, float timeScale, float delay, End end, Callback<> onStart,
                       Completion callBack)
{
    if (!alpha && !scale && !position)
        Log::Error("GrowAnimSelector", "至少要勾选一个动画播放类型：" + GetNode().Name());
    if (const Ref<UIAgileObject> playing = GetNode().Get<UIAgileObject>())
        playing->Stop();
    Rest();

    // Each run takes a number. If run 1 ends after run 2 has started, 1 no longer equals m_runs,
    // so it leaves pose and visibility to run 2 but still reports to its own caller.
    Completion over(*this, [this, run = ++m_runs, end, callBack = std::move(callBack)]() mutable {
        if (run == m_runs) {
            Rest();
            GetNode().SetActive(end == End::Rest);
        }
        callBack();
    });
    AgileManager::Mode2(motion, GetNode())
        ->Ignore(!position, !scale, !alpha, !rotation, !color)
        .SetTimeScale(timeScale)
        .Delay(delay)
        .EnableRepeat()
        .OnStart({*this, [onStart](Ref<Node>) { onStart(); }})
        .OnAllComplete(std::move(over))
        .Play();
}

void AnimSelector::Rest()
{
    Node& node = GetNode();
    const Ref<SpriteRenderer> sprite = node.Get<SpriteRenderer>();
    // Taken once, on the first run; taking it again in mid-motion would make a half-moved pose the
    // authored one.
    if (!m_rest)
        m_rest = Pose{node.Position(), node.Scale(), node.Angles(), sprite ? sprite->GetColor() : Color()};
    node.SetPosition(m_rest->position);
    node.SetScale(m_rest->scale);
    node.SetAngles(m_rest->angles);
    if (sprite)
        sprite->SetColor(m_rest->color);
}

} // namespace fernhill
