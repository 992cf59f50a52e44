#pragma once

#include "engine/scene/RectTransform.h"
#include "engine/scene/Tween.h"
#include "framework/Engine.h"

namespace fernhill {

// Lines up the active children of a rectangle whenever it is told to, and can let them slide to their new places.
// For lists whose entries come and go before the player's eyes; everything else takes a LineLayout.
class LayoutContainerLine final : public Object {
public:
    enum class Axis : int32_t { Horizontal, Vertical };

    // The spacing comes before every child. With `fitterSize` the content is as long as its children need, else it
    // keeps the size it has now.
    LayoutContainerLine(RectTransform& content, Axis axis, float padding, float spacing, bool fitterSize);

    void Refresh(float duration); // above 0: they slide
    bool IsPlaying() const { return m_tween.IsRunning(); }

    // Where a child is put that has no place yet: it doesn't slide from there.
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
    Tween m_tween; // the last one to set off
};

} // namespace fernhill
