#include "game/hud/counters/CounterColumn.h"

#include "engine/canvas/Canvas.h"
#include "engine/canvas/Layout.h"
#include "ui/screen/ScreenAdaption.h"
#include "ui/screen/WideScreen.h"

namespace fernhill {

namespace {

constexpr Vec2 First{36, 46}, Size{300, 76}; // from the screen's upper left corner
constexpr float Pitch = 108;

void SetHidden(Node& counter, bool isHidden)
{
    if (isHidden || counter.Get<CanvasGroup>())
        counter.GetOrAdd<CanvasGroup>().SetAlpha(isHidden ? 0 : 1);
}

void StandAside(Node& counter, int index)
{
    const Node& row = *counter.Parent();
    const RectTransform& line = *row.Rect();
    const float scale = row.Parent()->Scale().x; // of the bench
    const Vec2 corner = First + Vec2{0, Pitch} * float(index);
    const Vec2 inBench{(corner.x - WideScreen::Margin) / scale, -corner.y / scale};
    const Vec2 lineCorner = line.AnchoredPosition() + Vec2{-line.Pivot().x, 1 - line.Pivot().y} * line.Size();

    RectTransform& rect = *counter.Rect();
    rect.SetAnchors({0, 1}, {0, 1});
    rect.SetSizeDelta(Size);
    rect.SetAnchoredPosition(inBench - lineCorner + rect.Pivot() * Size / scale - Vec2{0, Size.y / scale});
    counter.SetScale(1 / scale);
}

} // namespace

void ShowCounterColumn(Node& medal, Node& row, std::span<const Ref<Node>> raised)
{
    const bool hasColumn = ScreenAdaption::Instance->IsWide() && !raised.empty();
    SetHidden(medal, hasColumn);
    for (Node* const counter : row.Children()) {
        const auto place = std::ranges::find(raised, Ref(counter));
        const bool isAside = hasColumn && place != raised.end();
        SetHidden(*counter, hasColumn && !isAside);
        LayoutElement& element = counter->GetOrAdd<LayoutElement>();
        if (element.IsIgnored() && !isAside)
            counter->SetScale(1);
        element.SetIgnored(isAside);
        if (isAside)
            StandAside(*counter, int(place - raised.begin()));
    }
}

} // namespace fernhill
