/*
 * Starts the tap bounce on the sprite selectors under this node, each playing an animation named
 * after its variant, and ignores taps that come within a second of the last accepted one.
 */
#include "game/city/buildings/motion/PressAnimMaker.h"

#include "engine/scene/World.h"

namespace fernhill {

void PressAnimSelector::Play(float delay, Callback<> onStart, Completion callBack)
{
    Run(GetAgileName(), 1, delay, End::Rest, std::move(onStart), std::move(callBack));
}

std::string PressAnimSelector::GetAgileName() const
{
    // The first variant has no number: BaiscAgile gives "PressAnim", JumpHigher gives
    // "PressAnim1".
    return pressAgile == PressAgile::BaiscAgile ? "PressAnim" : "PressAnim" + ToText(int(pressAgile));
}

void PressAnimMaker::PlayPressAgile(float delay)
{
    constexpr double CoolDown = 1;
    const double now = GetWorld().Time().Time();
    if (now < m_readyAt)
        return;
    m_readyAt = now + CoolDown;
    for (const Ref<PressAnimSelector>& selector : GetNode().GetAllInChildren<PressAnimSelector>())
        selector->Play(delay);
}

} // namespace fernhill
