/*
 * Ties pooled particle effects to a node being switched on or off, and plays named clips below a
 * node. One module keeps its effect from one enable to the next; the other takes a new one each
 * time and gives it back.
 */
#include "game/hud/widgets/EffectModules.h"

#include "engine/scene/ClipPlayer.h"
#include "ui/effects/EffectManager.h"

namespace fernhill {

namespace {

std::shared_ptr<ParticleEffect> CreateOn(Node& node, const std::string& name)
{
    const auto effect = EffectManager::CreateEffect<ParticleEffect>(name);
    effect->SetTarget(node).SetScale(1);
    return effect;
}

} // namespace

void BuildingEffectModule::OnEnable()
{
    if (!m_effect || !m_effect->EffectObj()) // one that was over has gone back to the pool
        m_effect = CreateOn(GetNode(), m_effectName);
    m_effect->Play();
}

void UIEffectModule::OnEnable()
{
    m_effect = CreateOn(GetNode(), m_effectName);
    m_effect->Play();
}

void UIEffectModule::OnDisable()
{
    // The move empties the member, so a second disable finds nothing to give back.
    if (const auto effect = std::move(m_effect))
        effect->ForceRecovery();
}

void UISubMapModule::Play(const std::string& clip) const
{
    const Ref<ClipPlayer> player = GetNode().GetInChildren<ClipPlayer>(Inactive::Include);
    if (player && !clip.empty() && player->Find(clip))
        player->Play(clip);
}

} // namespace fernhill
