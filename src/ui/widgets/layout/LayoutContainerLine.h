#pragma once

#include "engine/scene/RectTransform.h"
#include "engine/scene/Tween.h"
#include "framework/Engine.h"

namespace fernhill {

// Lines up a rectangle's active children on request and can animate them to their new places. For lists whose entries
// visibly come and go; use LineLayout for everything else.
class LayoutContainerLine final : public Object {
public:
    enum class Axis : int32_t { Horizontal, Vertical };

    // The spacing comes before every child. With `fitterSize` the content is as long as its children need, else it
    // keeps the size it has now.
    LayoutContainerLine(RectTransform& content, Axis axis, float padding, float spacing, bool fitterSize);

    void Refresh(float duration); // above 0: they slide
    bool IsPlaying() const { return m_tween.IsRunning(); }

    // Places a new child directly, without a slide.
    static constexpr Vec2 DEFAULT_POSITION{99999, 99999};

private:
    template <class F>
    float ForEachPlace(F&& use) const;
    void MoveTo(RectTransform& child, Vec2 place, bool slides);

    Ref<RectTransform> m_content;
    Axis m_axis;
    float m_padding, m_spacing;
    bool m_fitterSize;
    Vec2 m_defaultSize;
    Tween m_tween; // the one started last
};

} // namespace fernhill
