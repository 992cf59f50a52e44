#pragma once

#include "engine/canvas/Graphic.h"
#include "framework/Engine.h"

namespace fernhill {

// Switches all images of its subtree between normal and grey, the look of locked things.
class GreyImageGroup : public Component {
public:
    GreyImageGroup();
    void ChangeToGrey() { SetMaterial(m_greyMaterial); }
    void ChangeToWhite() { SetMaterial(nullptr); }

protected:
    void SetMaterial(const std::shared_ptr<Material>& material);

private:
    COMPONENT(GreyImageGroup, Component, FIELD(m_greyMaterial, "greyMaterial"))
    std::shared_ptr<Material> m_greyMaterial;
};

// The same with a third look.
class GreyAndShadowImageGroup final : public GreyImageGroup {
public:
    // --- Nobody uses this yet: for pictures that are dark until they are found.
    void ChangeToShadow() { SetMaterial(m_shadowMaterial); }

private:
    COMPONENT(GreyAndShadowImageGroup, GreyImageGroup, FIELD(m_shadowMaterial, "shadowMaterial"))
    std::shared_ptr<Material> m_shadowMaterial;
};

// The same for world sprites. They share one material, which turns grey by vertex colour, so grey and normal sprites
// are batched together.
class GreySpriteGroup final : public Component {
public:
    GreySpriteGroup();

    // --- Nobody uses these yet: for things on the map that are locked.
    void ChangeToGrey() { Show(m_greyColor); }
    void ChangeToWhite() { Show(Color()); }

private:
    COMPONENT(GreySpriteGroup, Component, FIELD(m_greyMaterial, "greyMaterial"), FIELD(m_greyColor, "greyColor"))
    void Show(Color color);

    std::shared_ptr<Material> m_greyMaterial;
    Color m_greyColor{1, 1, 1, 0};
};

// Tints all sprites from its node downwards.
class SpriteColorGroup final : public Component {
public:
    // --- Nobody uses this yet: for things on the map that take another colour, as at night.
    void SetColor(Color color);

private:
    COMPONENT(SpriteColorGroup, Component)
};

// Gives the sprite beside it one material while this is on, and another one while it is off.
class SpriteMaterialSwitch final : public Component {
    COMPONENT(SpriteMaterialSwitch, Component, FIELD(m_enableMaterial, "enableMaterial"),
              FIELD(m_disableMaterial, "disableMaterial"))
    void OnEnable() override { Show(m_enableMaterial); }
    void OnDisable() override { Show(m_disableMaterial); }
    void Show(const std::shared_ptr<Material>& material);

    std::shared_ptr<Material> m_enableMaterial, m_disableMaterial;
};

// Forces one colour on several pictures, overriding other writers.
class RawImageColor final : public Component {
public:
    RawImageColor() : Component(LateUpdates) {}
    Color color;

private:
    COMPONENT(RawImageColor, Component, FIELD(m_rawImageList, "rawImages"), FIELD(m_imageList, "images"),
              FIELD(color, "color"))
    void OnLateUpdate() override;

    std::vector<Ref<RawImage>> m_rawImageList;
    std::vector<Ref<Image>> m_imageList;
};

} // namespace fernhill
