#pragma once

#include "engine/scene/Component.h"
#include "framework/Engine.h"

#include <memory>

namespace fernhill {

class ParticleEffect;

// Plays a particle effect whenever its node is switched on. The effect stays with the node.
class BuildingEffectModule final : public Component {
    COMPONENT(BuildingEffectModule, Component, FIELD(m_effectName, "effect"))
    void OnEnable() override;

    std::string m_effectName;
    std::shared_ptr<ParticleEffect> m_effect;
};

// Has a pooled particle effect while its node is on.
class UIEffectModule : public Component {
protected:
    std::string m_effectName;

private:
    COMPONENT(UIEffectModule, Component, FIELD(m_effectName, "effect"))
    void OnEnable() override;
    void OnDisable() override;

    std::shared_ptr<ParticleEffect> m_effect;
};

// The glow of a red dot.
class UIHudDotModule final : public UIEffectModule {
public:
    UIHudDotModule() { m_effectName = "BattlePassDotEffect_Idle"; }

private:
    COMPONENT(UIHudDotModule, Component)
};

// Plays three clips on the ClipPlayer of its node or of one below; a missing clip or player is skipped.
class UISubMapModule final : public Component {
public:
    // --- Nobody uses these yet: for parts of the map that come and go with clips of their own.
    void PlayShow() { Play(anim_show); }
    void PlayIdle() { Play(anim_idle); }
    void PlayHide() { Play(anim_hide); }

private:
    COMPONENT(UISubMapModule, Component, anim_show, anim_idle, anim_hide)
    void Play(const std::string& clip) const;

    std::string anim_show, anim_idle, anim_hide;
};

} // namespace fernhill
