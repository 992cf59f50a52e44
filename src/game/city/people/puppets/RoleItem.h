#pragma once

#include "engine/scene/Animator.h"
#include "framework/Engine.h"

namespace fernhill {

// Fades a held thing. Tweens do the work, so it goes on while the puppet is switched off.
struct RoleItemAlpha {
    static void Show(Node& item, float time, Completion finishCb);
    static void Hide(Node& item, float time, Completion finishCb); // and destroys it
};

// On a held thing with an animator of its own, which has the triggers "circle" and "idle".
class RoleItemAnimated final : public Component {
public:
    void Trigger(std::string_view trigger) const { _animator->SetTrigger(trigger); }

private:
    COMPONENT(RoleItemAnimated, Component, _animator)

    Ref<Animator> _animator;
};

} // namespace fernhill
