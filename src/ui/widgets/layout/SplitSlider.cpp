/*
 * Shows progress in steps with two bars and a row of marks. SetSlider finds the parts if
 * necessary, limits the counts and redraws everything through RefreshSlider. The base class draws
 * with canvas images; the subclass replaces FindParts, Fill and PlaceSplit to do the same with
 * sprites.
 */
#include "ui/widgets/layout/SplitSlider.h"

#include "engine/canvas/Graphic.h"
#include "engine/scene/AnimatedProperties.h"

namespace fernhill {

void SplitSlider::Init()
{
    // Both OnCreate and SetSlider come here, in either order; only the first call does the work.
    if (std::exchange(m_init, true))
        return;
    const auto part = [this](std::string_view name) {
        const Ref<Node> found = GetNode().FindDeep(name);
        if (!found)
            throw GameError("\"" + GetNode().Name() + "\" has no part \"" + std::string(name) + "\"");
        return found;
    };
    m_sliderAlpha = part("SliderAlpha");
    m_sliderNormal = part("SliderNormal");
    m_layout = part("Layout");
    if (!m_split)
        m_split = part("Split");
    // The pattern itself stays hidden; RefreshSlider activates its copies.
    m_split->SetActive(false);
    FindParts();
}

void SplitSlider::SetSlider(int totalCount, int currentCount)
{
    Init();
    // At least one step, so the divisions by the total are always possible.
    m_totalCount = std::max(totalCount, 1);
    m_currentCount = std::clamp(currentCount, 0, m_totalCount);
    RefreshSlider();
}

void SplitSlider::RefreshSlider()
{
    const bool isWhole = m_totalCount == 1;
    const float step = 1.0f / float(m_totalCount);
    // With 3 of 5, this bar fills 0.6 and the normal one 0.4, so the third step blinks. At 0 the
    // whole bar blinks; a single step that is done does not blink at all.
    Fill(*m_sliderAlpha, m_currentCount == 0 ? 1 : isWhole ? 0 : step * float(m_currentCount));
    Fill(*m_sliderNormal, m_currentCount == 0 ? 0 : isWhole ? 1 : step * float(m_currentCount - 1));

    const size_t shown = isWhole ? 0 : size_t(m_currentCount);
    // The list only grows. Copies beyond the current count are hidden and used again later.
    while (m_splits.size() < shown)
        m_splits.push_back(m_split->Copy(m_layout));
    for (size_t i = 0; i < m_splits.size(); ++i) {
        m_splits[i]->SetActive(i < shown);
        if (i < shown)
            PlaceSplit(*m_splits[i], int(i) + 1);
    }
    Blink();
}

void SplitSlider::Blink()
{
    // A new blink starts from full alpha; otherwise the loop would begin wherever the last one
    // stopped.
    m_tweenAlpha.Kill();
    AnimatedProperties::Find("alpha")->Write(*m_sliderAlpha, 1);
    m_tweenAlpha = Tween::Fade(*m_sliderAlpha, 0.5f, 0.5f).SetEase(Ease::Linear).SetLoops(-1, Loop::YoYo);
}

// ---- In the interface

void SplitSlider::FindParts() {}

void SplitSlider::Fill(Node& bar, float share)
{
    bar.Get<Image>()->SetFillAmount(share);
}

// The layout puts them side by side, so each one is as wide as a step.
void SplitSlider::PlaceSplit(Node& split, int)
{
    const Ref<LineLayout> line = split.Parent()->Get<LineLayout>();
    const Edges padding = line->Padding();
    // For a width of 500, paddings of 10, a spacing of 5 and 5 steps, 460 remain, which is 92 for
    // each.
    const float free =
        split.Parent()->Rect()->Size().x - padding.left - padding.right - line->Spacing() * float(TotalCount() - 1);
    RectTransform& rect = split.GetOrAdd<RectTransform>();
    rect.SetSize({free / float(TotalCount()), rect.Size().y});
}

// ---- In the world

void SplitSliderSpriteRender::FindParts()
{
    // Must be read before the first Fill, which overwrites the renderer's size.
    if (m_sliderSize == Vec2())
        m_sliderSize = GetNode().FindDeep("SliderAlpha")->Get<SpriteRenderer>()->Size();
}

void SplitSliderSpriteRender::Fill(Node& bar, float share)
{
    bar.Get<SpriteRenderer>()->SetSize({m_sliderSize.x * share, m_sliderSize.y});
}

void SplitSliderSpriteRender::PlaceSplit(Node& split, int step)
{
    // The mark stands at the end of its step: for a bar 5 wide with 5 steps, step 3 gives 3.
    split.SetPosition({m_sliderSize.x / float(TotalCount()) * float(step), 0, 0});
}

} // namespace fernhill
