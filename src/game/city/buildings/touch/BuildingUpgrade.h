#pragma once

#include "engine/scene/Component.h"
#include "framework/Engine.h"

namespace fernhill {

// The ring that fills under the finger during a long press on a building.
class BuildingUpgrade final : public Component {
public:
    BuildingUpgrade() : Component(Updates) {}

    void StartPlay(Vec2 pos);    // a screen point
    void UpdateIndex(int index); // shows only this step

private:
    COMPONENT(BuildingUpgrade, Component, sprites)

    void OnUpdate() override;

    static constexpr float STEP = 0.14f; // seconds

    std::vector<Ref<Node>> sprites; // the steps, in order
    float time = 0;
};

} // namespace fernhill
