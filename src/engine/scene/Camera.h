#pragma once

#include "engine/scene/Component.h"

namespace fernhill::engine {

class Material;
class RenderTexture;

// An orthographic camera. One unit is one design pixel when the half height is 1200.
class Camera final : public Component {
public:
    enum class Clear { Nothing, Depth, Color };

    float HalfHeight() const { return m_halfHeight; } // world units from the middle to the upper edge
    void SetHalfHeight(float halfHeight) { Change(m_halfHeight, halfHeight); }
    int Order() const { return m_order; } // lower ones draw first
    void SetOrder(int order);
    Clear ClearMode() const { return m_clear; }
    Color ClearColor() const { return m_clearColor; }
    void SetClear(Clear mode, Color color = {0, 0, 0, 1});
    uint32_t LayerMask() const { return m_layerMask; } // bit n = layer n is seen
    void SetLayerMask(uint32_t mask) { Change(m_layerMask, mask); }
    Box Viewport() const { return m_viewport; } // shares of the target, 0 to 1
    void SetViewport(Box viewport) { Change(m_viewport, viewport); }

    // Draws into a texture instead of the window; each frame, or only when asked for.
    // A template only because this room doesn't know the texture type.
    template <class T = RenderTexture>
    void SetTarget(std::type_identity_t<Ref<T>> target, bool everyFrame = true)
    {
        SetTarget(target, target ? Vec2(float(target->Width()), float(target->Height())) : Vec2(), everyFrame);
    }
    Ref<RenderTexture> Target() const { return m_target; }
    void RenderOnce();
    bool IsWaiting() const { return m_once; } // to be drawn once
    // Whether it draws in this frame; the renderer calls it once a frame, which consumes a RenderOnce.
    bool TakeTurn();

    // A post-processing material: a blur, other colours. None = no filter.
    const std::shared_ptr<Material>& Filter() const { return m_filter; }
    void SetFilter(std::shared_ptr<Material> filter) { Change(m_filter, filter); }

    Vec2 TargetSize() const; // pixels
    float Aspect() const;    // width / height of what it fills

    // Screen points are pixels from the lower left corner of the target.
    Vec3 ScreenToWorld(Vec2 screen) const; // at depth 0
    Vec2 WorldToScreen(Vec3 world) const;
    // Converts a world point of this camera to the one that the other camera shows at the same screen position.
    Vec3 ToOther(Vec3 world, const Camera& other) const;
    bool Sees(int layer) const { return LayerMask() >> layer & 1; }

    static const std::vector<Ref<Camera>>& All(const World& world); // by order, then by creation; active only
    static Ref<Camera> Main(const World& world);                    // first active one with the tag "MainCamera"

private:
    friend ENUM_NAMES(Clear, Nothing, Depth, Color)
    COMPONENT(Camera, Component, FIELD(m_halfHeight, "halfHeight"), FIELD(m_order, "order"), FIELD(m_clear, "clear"),
              FIELD(m_clearColor, "color"), FIELD(m_layerMask, "layers"), FIELD(m_sees, "sees"),
              FIELD(m_viewport, "viewport"))

    void OnFieldsRead() override;
    void OnCreate() override;
    void OnEnable() override { Enlist(); }
    void OnDisable() override { Leave(); }
    void Enlist();
    void Leave();
    void SetTarget(Ref<RenderTexture> target, Vec2 size, bool everyFrame);
    template <class T>
    void Change(T& field, const T& value)
    {
        if (field == value)
            return;
        field = value;
        Touch();
    }
    void Touch();
    Box Region() const; // pixels of the target

    float m_halfHeight = 1200;
    int m_order = 0;
    Clear m_clear = Clear::Color;
    engine::Color m_clearColor{0, 0, 0, 1};
    uint32_t m_layerMask = ~0u;
    std::vector<std::string> m_sees; // in layouts: the layers by name
    Box m_viewport{0, 0, 1, 1};
    Ref<RenderTexture> m_target;
    std::shared_ptr<Material> m_filter;
    Vec2 m_targetSize;
    bool m_everyFrame = true, m_once = false;
    int m_arrival = 0; // keeps equal orders stable, also when it goes off and on
};

} // namespace fernhill::engine
