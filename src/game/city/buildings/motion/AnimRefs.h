#pragma once

#include "engine/scene/Animator.h"
#include "framework/Engine.h"

namespace fernhill {

// Gives a piece of a building hand-made clips: they replace the empty ones of a common animator plan, each fetched when
// it is first played. An empty path keeps the common clip.
class BuildingPartAnimRef final : public Component {
public:
    struct Kind {
        std::string_view trigger, placeholder;
        std::string BuildingPartAnimRef::* path;
    };
    static const Kind Press, Change, Unlock, Disapear;

    // Triggers the animator of a piece, with or without this component; none when it has no animator.
    static Ref<Animator> Trigger(Node& piece, const Kind& kind);

    void UnloadDynamicAnimation(); // back to the common clips

private:
    COMPONENT(BuildingPartAnimRef, Component, isBuildingLocked, press, change, unlock, disapear, idle)

    void OnCreate() override { Init(); }
    Animator& Init();

    bool isBuildingLocked = false;
    std::string press, change, unlock, disapear, idle;
};

// The same for debris.
class JungleAnimRef final : public Component {
public:
    void CheckShowAnim();
    void CheckClearAnim();

private:
    COMPONENT(JungleAnimRef, Component, idle, show, clear)

    void OnCreate() override { Init(); }
    Animator& Init();

    std::string idle, show, clear;
};

} // namespace fernhill
