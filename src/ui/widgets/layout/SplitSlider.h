#pragma once

#include "engine/canvas/Layout.h"
#include "engine/draw/Painter.h"
#include "engine/scene/Tween.h"
#include "framework/Engine.h"

namespace fernhill {

// Progress in equal steps: "SliderNormal" covers what is done, "SliderAlpha" blinks over the present step as well, and
// copies of "Split" below "Layout" part the steps.
class SplitSlider : public Component {
public:
    void Init(); // finds its parts; called automatically

    // --- Nobody uses this yet: for bars with a mark for each step.
    void SetSlider(int totalCount, int currentCount);

protected:
    virtual void FindParts();
    virtual void Fill(Node& bar, float share);
    virtual void PlaceSplit(Node& split, int step); // from 1
    int TotalCount() const { return m_totalCount; }

private:
    COMPONENT(SplitSlider, Component, FIELD(m_split, "split"), FIELD(m_splits, "splits"))
    void OnCreate() override { Init(); }
    void RefreshSlider();
    void Blink();

    Ref<Node> m_sliderAlpha, m_sliderNormal, m_layout;
    Ref<Node> m_split;               // this and the next are fields, so a copy refers to its own nodes
    std::vector<Ref<Node>> m_splits; // shown ones first
    Tween m_tweenAlpha;
    bool m_init = false;
    int m_totalCount = 0, m_currentCount = 0;
};

// The same with sprites in the world.
class SplitSliderSpriteRender final : public SplitSlider {
    COMPONENT(SplitSliderSpriteRender, SplitSlider, FIELD(m_sliderSize, "size"))
    void FindParts() override;
    void Fill(Node& bar, float share) override;
    void PlaceSplit(Node& split, int step) override;

    Vec2 m_sliderSize; // of a full bar; that of "SliderAlpha" unless set
};

} // namespace fernhill
