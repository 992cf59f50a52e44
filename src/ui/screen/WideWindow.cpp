#include "ui/screen/WideWindow.h"

#include "engine/canvas/Layout.h"
#include "ui/screen/WidePlace.h"
#include "ui/screen/WideScreen.h"

namespace fernhill {

namespace {

constexpr float Margin = 8;           // above and below the band
constexpr float ColumnsAspect = 1.5f; // the least for two columns

// Adds what a branch shows. What fills the window is its ground; what a mask cuts off isn't seen.
class Seen {
public:
    explicit Seen(const Node& root) : m_root(root), m_height(root.Rect()->Size().y) {}

    void Add(Node& node)
    {
        if (!node.IsActive())
            return;
        const Ref<Graphic> graphic = node.Get<Graphic>();
        const bool isMask = bool(node.Get<Mask>());
        if (node.Rect() && (isMask || (graphic && Shows(*graphic))))
            Add(node.Rect()->WorldBox());
        if (isMask)
            return;
        for (Node* const child : node.Children())
            Add(*child);
    }

    float low = HUGE_VALF, high = -HUGE_VALF;

private:
    static bool Shows(const Graphic& graphic)
    {
        if (const auto* const image = dynamic_cast<const Image*>(&graphic))
            return image->GetSprite() && graphic.Alpha() > 0;
        if (const auto* const label = dynamic_cast<const Label*>(&graphic))
            return !label->Text().empty();
        return graphic.Alpha() > 0;
    }

    void Add(Box world)
    {
        const float bottom = m_root.ToLocal(Vec3(world.x, world.y)).y,
                    top = m_root.ToLocal(Vec3(world.x, world.Top())).y;
        if (top - bottom >= m_height * 0.95f)
            return;
        low = std::min(low, bottom);
        high = std::max(high, top);
    }

    const Node& m_root;
    const float m_height;
};

} // namespace

float WideWindow::RestScale(const Node& window)
{
    const Ref<WideWindow> band = window.Get<WideWindow>();
    return band ? band->m_scale : 1;
}

bool WideWindow::PlacesParts(const Node& part)
{
    const Ref<WideWindow> window = part.GetInParents<WideWindow>();
    return ScreenAdaption::Instance->IsWide() && (!window || !window->m_hasColumns || window->CoversScreen());
}

bool WideWindow::CoversScreen() const
{
    const ScreenAdaption& screen = *ScreenAdaption::Instance;
    return !screen.IsWide() || m_isWhole || (m_hasColumns && screen.Aspect() >= ColumnsAspect);
}

void WideWindow::WhenScreenChange()
{
    if (m_hasColumns || m_band != Vec2() || m_isBench || GetNode().IsActiveInTree())
        Fit();
}

Vec2 WideWindow::Measure() const
{
    const float half = GetNode().Rect()->Size().y / 2;
    Seen seen(GetNode());
    for (Node* const child : GetNode().Children())
        seen.Add(*child);
    return seen.low < seen.high ? Vec2{half - seen.high, half - seen.low} : Vec2{0, 2 * half};
}

void WideWindow::FillBench()
{
    const WideScreen screen = WideScreen::Current();
    RectTransform& rect = *GetNode().Rect();
    m_scale = screen.benchScale;
    rect.SetAnchors({0, 0.5f}, {0, 0.5f});
    rect.SetSize(screen.bench);
    const Vec2 pivot = rect.Pivot() - Vec2{0, 0.5f};
    rect.SetAnchoredPosition(Vec2{WideScreen::Margin, 0} + pivot * screen.bench * m_scale);
    GetNode().SetScale(m_scale);
    PlaceParts();
}

void WideWindow::PlaceParts()
{
    for (const Ref<WidePlace>& part : GetNode().GetAllInChildren<WidePlace>(Inactive::Include))
        part->Refresh();
}

void WideWindow::Fit()
{
    const ScreenAdaption& screen = *ScreenAdaption::Instance;
    const bool covers = !screen.HasInit() || CoversScreen();
    if (covers && m_isFitted) {
        GetNode().Rect()->Stretch();
        GetNode().SetScale(m_scale = 1);
    }
    m_isFitted = !covers;
    if (m_hasColumns)
        PlaceParts();
    if (covers)
        return;
    if (m_isBench)
        return FillBench();
    RectTransform& rect = *GetNode().Rect();
    const float width = screen.Height() * screen.Aspect(), half = screen.GameHeight / 2;
    rect.SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
    rect.SetSize({width, screen.GameHeight});
    LayoutGroup::RebuildNow(GetNode());
    const Vec2 band = m_band != Vec2() ? m_band : Measure();
    m_scale = std::clamp(screen.Height() / (band.y - band.x + 2 * Margin), screen.Height() / screen.GameHeight, 1.0f);
    rect.SetSize({width / m_scale, screen.GameHeight});

    // The band's middle comes to the screen's, as long as the window still covers the whole screen.
    const float most = half - screen.Height() / 2 / m_scale;
    const float above = std::clamp(half - (band.x + band.y) / 2, -most, most);
    rect.SetAnchoredPosition({0, -above * m_scale});
    GetNode().SetScale(m_scale);
}

} // namespace fernhill
