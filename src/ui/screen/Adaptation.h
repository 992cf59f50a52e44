#pragma once

#include "engine/canvas/Graphic.h"
#include "ui/screen/ScreenAdaption.h"

namespace fernhill {

// Fits its node to the screen, on creation and on every screen change. Each subclass is one rule.
class AdaptationBase : public Component {
protected:
    explicit AdaptationBase(unsigned wants = 0) : Component(wants) {}
    virtual void DoAwake() {}
    virtual void DoDestroy() {}
    virtual void WhenScreenChange() = 0;
    void OnScreenChange(); // does nothing before ScreenAdaption::Init

private:
    COMPONENT(AdaptationBase, Component)
    void OnCreate() final;
    void OnDestroy() final;
};

// The camera sees the whole design size.
class AdaptationCamera final : public AdaptationBase {
    COMPONENT(AdaptationCamera, AdaptationBase, FIELD(m_isUpright, "upright"))
    void OnEnable() override { OnScreenChange(); }
    void WhenScreenChange() override;

    bool m_isUpright = false; // a landscape screen shows as much in height
};

// The board's camera sees the board from side to side, with some room above and below.
class AdaptationGameCamera final : public AdaptationBase {
    COMPONENT(AdaptationGameCamera, AdaptationBase)
    void OnEnable() override { OnScreenChange(); }
    void WhenScreenChange() override;
};

// The canvas fits its width on narrow screens and its height on wide ones.
class AdaptationCanvas final : public AdaptationBase {
    COMPONENT(AdaptationCanvas, AdaptationBase, FIELD(m_defaultMatch, "match"), FIELD(m_isUpright, "upright"))
    void WhenScreenChange() override;

    float m_defaultMatch = -1; // 0 = always the width, 1 = always the height
    bool m_isUpright = false;  // a landscape screen shows it at the same height
};

// Keeps clear of a notch at the top, by its upper edge or by its scale.
class AdaptationFringe final : public AdaptationBase {
    COMPONENT(AdaptationFringe, AdaptationBase, FIELD(m_offset, "offset"), FIELD(m_bScale, "scales"))
    void WhenScreenChange() override;

    float m_offset = 0; // pixels of the notch that it may reach into
    bool m_bScale = false;
};

// Grows with the screen's aspect beyond a range, and shrinks below it.
class AdaptationScale final : public AdaptationBase {
public:
    // --- Nobody uses this yet: for nodes that change their size while the game runs.
    void SetDefaultScale(Vec3 scale);

private:
    COMPONENT(AdaptationScale, AdaptationBase, FIELD(m_minAspect, "min"), FIELD(m_maxAspect, "max"))
    void DoAwake() override { m_defaultScale = GetNode().Scale(); }
    void WhenScreenChange() override;

    float m_minAspect = 0, m_maxAspect = 1000;
    Vec3 m_defaultScale;
};

// Scales the node to cover a canvas: by default the enclosing one.
class AdaptationScaleToFill final : public AdaptationBase {
    COMPONENT(AdaptationScaleToFill, AdaptationBase, FIELD(m_canvas, "canvas"))
    void OnEnable() override { OnScreenChange(); }
    void WhenScreenChange() override;

    Ref<Canvas> m_canvas;
};

// A background in the world that covers the design size on every screen.
class AdaptationSpriteBG final : public AdaptationBase {
public:
    // --- Nobody uses this yet: for backgrounds that change their picture.
    void RefreshAdaptation() { OnScreenChange(); } // after a change of the sprite

private:
    COMPONENT(AdaptationSpriteBG, AdaptationBase)
    void WhenScreenChange() override;
};

// A picture of the interface that covers what is seen.
class AdaptationFillImage final : public AdaptationBase {
public:
    // --- Nobody uses this yet: for backgrounds that change their picture.
    void Refresh() { OnScreenChange(); } // after a change of the sprite

private:
    COMPONENT(AdaptationFillImage, AdaptationBase)
    void WhenScreenChange() override;
};

} // namespace fernhill
