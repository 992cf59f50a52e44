#pragma once

#include "engine/draw/Painter.h"
#include "framework/Engine.h"
#include "framework/platform/DeviceInfo.h"

namespace fernhill {

// A role's shadows, one for each performance level; the last one also serves the weakest devices.
class Role3DShadowPerformance final : public Component {
public:
    void SetVisible(bool b);
    void SetRenderTexture(const std::shared_ptr<Texture>& rt); // for the materials of the two best shadows

private:
    COMPONENT(Role3DShadowPerformance, Component)

    void OnCreate() override { Init(); }
    void Init();

    std::vector<Ref<SpriteRenderer>> shadows;
};

// Gives the sprite beside it a cheaper material on devices of this level and weaker ones.
class RoleRTPerformace final : public Component {
    COMPONENT(RoleRTPerformace, Component, performance, material)

    void OnStart() override;

    DeviceInfo::PerformanceLevel performance = DeviceInfo::PerformanceLevel::Low;
    std::shared_ptr<Material> material;
};

} // namespace fernhill
