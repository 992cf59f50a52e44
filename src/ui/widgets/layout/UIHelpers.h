#pragma once

#include "engine/canvas/Controls.h"
#include "engine/scene/Collider.h"
#include "framework/Engine.h"

namespace fernhill {

// Keeps its node as high as another part, and a little more.
class UGUIUseChildHeight final : public Component {
    COMPONENT(UGUIUseChildHeight, Component, FIELD(m_child, "child"), FIELD(m_heightOffset, "offset"))
    void OnEnable() override;
    void OnDisable() override { m_followed.End(); }
    void Follow();

    Ref<RectTransform> m_child;
    float m_heightOffset = 0;
    Subscription m_followed;
};

// A button that also signals press and release.
class UIButtonTool final : public Button {
public:
    bool OnPress(const Finger& finger) override;
    void OnRelease(const Finger& finger) override;

    // --- Nobody uses these yet: for buttons that work for as long as they are held.
    void SetOnPointerUp(Callback<> onPointerUp) { m_onPointerUp = std::move(onPointerUp); }
    void ClearOnPointerUp() { m_onPointerUp = nullptr; }
    void SetOnPointerDown(Callback<> onPointerDown) { m_onPointerDown = std::move(onPointerDown); }
    void ClearOnPointerDown() { m_onPointerDown = nullptr; }

private:
    COMPONENT(UIButtonTool, Button)
    Callback<> m_onPointerUp, m_onPointerDown;
};

// Return and Space press the button of its node, unless something lies over it.
class ButtonKeys final : public Component {
public:
    ButtonKeys() : Component(Updates) {}

private:
    COMPONENT(ButtonKeys, Component)
    void OnUpdate() override;
};

// Gives its node a box that can be touched; on the layers "UI" and "Map" as large as its rectangle.
class UIColliderTag final : public Component {
    COMPONENT(UIColliderTag, Component)
    void OnCreate() override;
};

// An image that takes touches only within the shape of the PolygonCollider beside it.
class ImageForCollider final : public Image {
public:
    bool Hits(Vec2 world) const override;

private:
    COMPONENT(ImageForCollider, Image)
};

} // namespace fernhill
