#include "ui/screen/WideWindow.h"

#include "engine/canvas/Layout.h"
#include "ui/screen/WideScreen.h"
#include "ui/windows/UIWindow.h"

namespace fernhill {

namespace {

constexpr float Margin = 24;                                 // above and below the band
constexpr float ColumnsAspect = 1.5f;                        // the least for two columns
constexpr float LeastPixels = 11, LeastPixelsInColumns = 12; // of letters that can be read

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
            AddPicture(node);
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

    // A turned picture counts as no higher than its longer side: rays that turn would change the measure all the time.
    void AddPicture(const Node& node)
    {
        const Box box = node.Rect()->WorldBox();
        const Matrix& world = node.ToWorld();
        const Vec2 size = node.Rect()->Size();
        const float longest = float(std::hypot(world.m[0][1], world.m[1][1])) * std::max(size.x, size.y);
        const float middle = box.Center().y, half = std::min(box.height, longest) / 2;
        const float bottom = m_root.ToLocal(Vec3(box.x, middle - half)).y,
                    top = m_root.ToLocal(Vec3(box.x, middle + half)).y;
        if (top - bottom >= m_height * 0.95f)
            return;
        low = std::min(low, bottom);
        high = std::max(high, top);
    }

    const Node& m_root;
    const float m_height;
};

void ChangeStyle(Label& label, const TextStyle& style)
{
    const Color color = label.GetColor();
    label.SetStyle(style);
    label.SetColor(color);
}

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

float WideWindow::LeastPrint(const Node& part)
{
    if (!ScreenAdaption::Instance->IsWide())
        return 0;
    const Ref<WideWindow> window = part.GetInParents<WideWindow>();
    return window && window->m_hasColumns && window->CoversScreen() ? LeastPixelsInColumns : LeastPixels;
}

float WideWindow::PixelsOfUnit(const Node& part)
{
    const Ref<Canvas> canvas = Canvas::Of(part);
    const Ref<Camera> camera = canvas ? canvas->GetCamera() : nullptr;
    if (!camera)
        return 0;
    const Matrix& world = part.ToWorld();
    const Vec2 unit = camera->WorldToScreen({float(world.m[0][1]), float(world.m[1][1])}) - camera->WorldToScreen({});
    return std::hypot(unit.x, unit.y);
}

void WideWindow::OnChange(UIWindow& window, Callback<> fill)
{
    ScreenAdaption::Instance->AddListener({window, [&window, fill = std::move(fill)] {
                                               if (window.Activite())
                                                   fill();
                                           }});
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
    PlaceParts();
}

void WideWindow::PlaceParts()
{
    for (const Ref<WidePlace>& part : GetNode().GetAllInChildren<WidePlace>(Inactive::Include))
        part->Refresh();
}

// What is too small to be read gets the least legible size, where its box has room.
void WideWindow::EnlargeSmallPrint()
{
    constexpr float MostGrowth = 1.25f;
    const float least = LeastPrint(GetNode());
    for (const Ref<Label>& label : GetNode().GetAllInChildren<Label>(Inactive::Include)) {
        const TextStyle shown = label->ShownStyle();
        const float pixels = shown.size * PixelsOfUnit(label->GetNode());
        if (pixels >= least || pixels * MostGrowth < least)
            continue;
        TextStyle own = label->Style(); // without the outline that it has only while its button is disabled
        own.size = shown.size;
        own.align = shown.align;
        TextStyle larger = own;
        larger.size = own.size * least / pixels;
        larger.smallest = own.smallest > 0 ? own.smallest : own.size;
        ChangeStyle(*label, larger);
        m_enlarged.emplace_back(label, own, larger);
    }
}

void WideWindow::ShrinkSmallPrint()
{
    for (const Enlarged& text : std::exchange(m_enlarged, {})) {
        if (text.label && text.label->Style() == text.larger) // nobody has given it another style since
            ChangeStyle(*text.label, text.own);
    }
}

void WideWindow::StandUpright()
{
    if (const auto place = std::exchange(m_upright, std::nullopt)) {
        place->Restore(GetNode());
        GetNode().SetScale(m_scale = 1);
    }
}

// The band is as large as the screen allows. Its middle comes to the screen's, as long as the window still covers the
// whole screen.
void WideWindow::ShowBand()
{
    const ScreenAdaption& screen = *ScreenAdaption::Instance;
    RectTransform& rect = *GetNode().Rect();
    const float width = screen.Height() * screen.Aspect(), half = screen.GameHeight / 2;
    rect.SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
    rect.SetSize({width, screen.GameHeight});
    LayoutGroup::RebuildNow(GetNode());
    const Vec2 band = m_band != Vec2() ? m_band : Measure();
    m_scale = std::clamp(screen.Height() / (band.y - band.x + 2 * Margin), screen.Height() / screen.GameHeight, 1.0f);
    rect.SetSize({width / m_scale, screen.GameHeight});

    const float most = half - screen.Height() / 2 / m_scale;
    const float above = std::clamp(half - (band.x + band.y) / 2, -most, most);
    rect.SetAnchoredPosition({0, -above * m_scale});
}

void WideWindow::Fit()
{
    const ScreenAdaption& screen = *ScreenAdaption::Instance;
    const bool isWide = screen.HasInit() && screen.IsWide(), covers = !isWide || CoversScreen();
    ShrinkSmallPrint();
    if (covers)
        StandUpright();
    else if (!m_upright)
        m_upright.emplace(GetNode());
    if (m_hasColumns)
        PlaceParts();
    if (!isWide)
        return;

    if (!covers)
        m_isBench ? FillBench() : ShowBand();
    GetNode().SetScale(m_scale); // its hide animation may have left it smaller
    if (!m_isBench)
        EnlargeSmallPrint();
}

} // namespace fernhill
