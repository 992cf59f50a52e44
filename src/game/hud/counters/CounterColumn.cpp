#include "game/hud/counters/CounterColumn.h"

#include "engine/canvas/Layout.h"
#include "ui/screen/ScreenAdaption.h"
#include "ui/screen/WideScreen.h"

namespace fernhill {

namespace {

constexpr Vec2 First{36, 46}, Size{300, 76}; // from the screen's upper left corner
constexpr float Pitch = 108;

} // namespace

void ShowCounterColumn(std::span<const Ref<Node>> all, std::span<const bool> raised)
{
    const bool isWide = ScreenAdaption::Instance->IsWide();
    const bool hasColumn = isWide && std::ranges::count(raised, true) > 0;
    int row = 0;
    for (size_t i = 0; i < all.size(); ++i) {
        Node& counter = *all[i];
        const bool isAside = isWide && raised[i];
        const Ref<LayoutElement> element = counter.Get<LayoutElement>();
        if (element && hasColumn && !isAside) // those that stay don't spread over the free places
            element->SetPreferred({counter.Rect()->Size().x, element->Preferred().y});
        else if (element && element->Preferred().x >= 0)
            element->SetPreferred({-1, element->Preferred().y});
        if (!isAside && (!element || !element->IsIgnored()))
            continue;
        counter.GetOrAdd<LayoutElement>().SetIgnored(isAside);
        counter.SetScale(1);
        if (!isAside)
            continue;

        const Node& line = *counter.Parent();
        const float scale = line.Parent()->Scale().x; // of the bench
        const Vec2 corner = First + Vec2{0, Pitch} * float(row++);
        RectTransform& rect = *counter.Rect();
        rect.SetAnchors({0, 1}, {0, 1});
        rect.SetSizeDelta(Size);
        counter.SetScale(1 / scale);
        const Vec2 lineCorner = line.Rect()->AnchoredPosition() +
                                Vec2{-line.Rect()->Pivot().x, 1 - line.Rect()->Pivot().y} * line.Rect()->Size();
        const Vec2 inBench{(corner.x - WideScreen::Margin) / scale, -corner.y / scale};
        rect.SetAnchoredPosition(inBench - lineCorner + rect.Pivot() * Size / scale - Vec2{0, Size.y / scale});
    }
}

} // namespace fernhill
