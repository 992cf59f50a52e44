#pragma once

#include "engine/base/values/Text.h"
#include "engine/scene/Component.h"
#include "framework/platform/GameAudioManager.h"

namespace fernhill {

// A sound that a layout chooses and code or an animation sets off.
class UIPlaySound final : public Component {
public:
    // --- Nobody uses this yet: for buttons and clips whose layout gives them a sound of their own.
    void PlaySound() const
    {
        if (!IsBlank(m_playSound))
            GameAudioManager::PlaySound(m_playSound);
    }

private:
    COMPONENT(UIPlaySound, Component, FIELD(m_playSound, "playSound"))

    std::string m_playSound;
};

} // namespace fernhill
