#pragma once

#include "engine/scene/Component.h"

namespace fernhill::engine {

class RenderTexture;

// Looks at the world straight on. One unit is one design pixel when half the height is 1200 for 2400.
class Camera final : public Component {
public:
    enum class Clear { Nothing, Depth, Color };

    float HalfHeight() const;               // world units from the middle to the upper edge
    void SetHalfHeight(float halfHeight);
    int Order() const;                      // lower ones draw first
    void SetOrder(int order);
    Clear ClearMode() const;
    void SetClear(Clear mode, Color color = {0, 0, 0, 1});
    uint32_t LayerMask() const;             // bit n = layer n is seen
    void SetLayerMask(uint32_t mask);
    Box Viewport() const;                   // shares of the target, 0 to 1
    void SetViewport(Box viewport);

    // Draws into a texture instead of the window; each frame, or only when asked for.
    Ref<RenderTexture> Target() const;
    void SetTarget(Ref<RenderTexture> target, bool everyFrame = true);
    void RenderOnce();

    Vec2 TargetSize() const;                // pixels
    float Aspect() const;                   // width / height

    // Screen points are pixels from the lower left corner of the target.
    Vec3 ScreenToWorld(Vec2 screen) const;
    Vec2 WorldToScreen(Vec3 world) const;
    // Where a point that this camera shows must stand so that the other camera shows it at the same place.
    Vec3 ToOther(Vec3 world, const Camera& other) const;
    bool Sees(int layer) const { return LayerMask() >> layer & 1; }

    static const std::vector<Ref<Camera>>& All(const World& world); // by order, then as they came; active only
    static Ref<Camera> Main(const World& world);                    // first active one with the tag "MainCamera"
};

} // namespace fernhill::engine
