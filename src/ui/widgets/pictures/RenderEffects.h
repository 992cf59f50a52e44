#pragma once

#include "engine/base/calls/Completion.h"
#include "engine/draw/Material.h"
#include "engine/scene/Camera.h"
#include "framework/Engine.h"

namespace fernhill {

// Changes the saturation of the picture of the camera on its node.
class PostEffectSaturation final : public Component {
public:
    PostEffectSaturation() : m_material(Material::Create("Saturation")) {}
    void Refresh(); // after a change of the value

    float saturation = 1;

private:
    COMPONENT(PostEffectSaturation, Component, FIELD(saturation, "saturation"))
    void OnEnable() override;
    void OnStart() override { Refresh(); }
    void OnDisable() override;

    std::shared_ptr<Material> m_material;
};

// Drives the round hole of the material "Circle" on its node's sprite. Clips animate "circle.size", "circle.aspect" and
// "circle.blur". The material is shared by all its users.
class SpriteRendererCircleEffect final : public Component {
public:
    SpriteRendererCircleEffect() : Component(LateUpdates) {}
    static void Install();

    float size = 0, aspect = 1, blur_size = 0.1f;

private:
    COMPONENT(SpriteRendererCircleEffect, Component, FIELD(size, "size"), FIELD(aspect, "aspect"),
              FIELD(blur_size, "blur"))
    void OnStart() override;
    void OnLateUpdate() override;
    void Write(const char* name, float value, float& written);

    std::shared_ptr<Material> m_material;
    float m_size = NAN, m_aspect = NAN, m_blurSize = NAN; // as last written
};

// Captures the picture of the camera on its node. The node is active only during the capture.
class RenderTex final : public Component {
public:
    // --- Nobody uses these yet: for a photo of a scene, where the device can read its screen.
    static bool IsSuppoort();
    // The picture can be used within the callback. Of two calls in one frame the second counts.
    void Clip(int width, int height, Completion callback = {});
    const std::shared_ptr<RenderTexture>& Screen() const { return m_screen; }

private:
    COMPONENT(RenderTex, Component, FIELD(m_screenShot, "screenShot"))
    void OnDisable() override;
    Routine Capture();
    void Finish();

    bool m_screenShot = false; // also kept as "Screenshot.png" in the player's folder
    std::shared_ptr<RenderTexture> m_screen;
    Completion m_callback;
};

} // namespace fernhill
