/*
 * Fits the row of catchable things to the screen, either narrowed and scaled so that all cards
 * stand side by side, or scrolling at full size. DoAwake remembers the sizes of the layout, and
 * WhenScreenChange computes from these each time, so repeated changes do not add up. ShowTabs then
 * decides which end still hides cards; it also runs whenever the list moves.
 */
#include "game/little_games/windows/CatchRow.h"

#include "engine/canvas/Controls.h"
#include "engine/canvas/Layout.h"
#include "engine/canvas/Scrolling.h"
#include "ui/screen/WideScreen.h"

namespace fernhill {

namespace {

constexpr float ScrollTime = 0.3f;

} // namespace

void CatchRow::DoAwake()
{
    const Node& cards = *GetNode().Find("Content");
    const LineLayout& line = *cards.Get<LineLayout>();
    // These must be read before WhenScreenChange runs for the first time, since it overwrites the
    // same sizes, spacing and padding.
    m_width = GetNode().Rect()->SizeDelta().x;
    m_cardsWidth = cards.Rect()->SizeDelta().x;
    m_gap = line.Spacing();
    m_padding = line.Padding();

    ScrollView& list = *GetNode().Get<ScrollView>();
    m_moved = list.OnMoved.Subscribe([this](Vec2) { ShowTabs(); });
    for (const auto& [tab, end] : {std::pair{"MoreLeft", 0.0f}, {"MoreRight", 1.0f}})
        GetNode().Find(tab)->Get<Button>()->SetListener({list, [&list, end] { list.ScrollTo({end, 0}, ScrollTime); }});
}

void CatchRow::ShowTabs()
{
    // The tolerances keep a tab from showing for a sliver: 2% of the way at either end, and one
    // unit of width overall.
    constexpr float AlmostThere = 0.02f, LeastHidden = 1;
    const ScrollView& list = *GetNode().Get<ScrollView>();
    const Node& cards = *list.Content();
    const float position = list.NormalizedPosition().x;
    // The cards' scale is not part of their size, so it is multiplied in before comparing with the
    // row.
    const bool scrolls = cards.Rect()->Size().x * cards.Scale().x > GetNode().Rect()->Size().x + LeastHidden;
    GetNode().Find("MoreLeft")->SetActive(scrolls && position > AlmostThere);
    GetNode().Find("MoreRight")->SetActive(scrolls && position < 1 - AlmostThere);
}

void CatchRow::WhenScreenChange()
{
    constexpr float MostWidth = 1350; // of the menu's upper part, as in the style "game menu"
    constexpr float NarrowGap = 6, NarrowMargin = 14;

    Node& cards = *GetNode().Find("Content");
    const auto count = float(cards.Children().size());
    // The cards' width with tighter gaps and margins. Ten cards of 1500 in all, with gaps of 20
    // and paddings of 30, lose 9 * 14 and 60 - 28, which leaves 1342.
    const float narrow =
        m_cardsWidth - (count - 1) * (m_gap - NarrowGap) - (m_padding.left + m_padding.right - 2 * NarrowMargin);
    const WideScreen screen = WideScreen::Current();
    const float partScale = std::min(screen.bench.x, MostWidth) / m_width;
    // The bench's width in the row's own units. With a bench of 1800 and a row of 900, the part is
    // scaled by 1350 / 900 = 1.5 and the room is 1200.
    const float room = screen.bench.x / partScale;
    // Only ever shrinks: cards that need less than the room keep their size.
    const float scale = std::min(room / narrow, 1.0f);
    const bool fits = ScreenAdaption::Instance->IsWide() &&
                      scale * partScale * screen.benchScale * screen.pixels >= WideScreen::LeastPixels;

    // In an upright window wider than the design, the cards begin at the same place and scroll to the window's edges.
    const ScreenAdaption& window = *ScreenAdaption::Instance;
    // Half of the extra width. An aspect of 0.75 at a height of 1600 gives 1200, so a row of 1000
    // gets 100 on each side.
    const float beside = window.IsWide() ? 0 : std::max(0.0f, window.Aspect() * window.GameHeight - m_width) / 2;
    const Edges padding{m_padding.left + beside, m_padding.top, m_padding.right + beside, m_padding.bottom};

    LineLayout& line = *cards.Get<LineLayout>();
    // From here on each property is set in both cases, so leaving the narrow form restores the
    // layout's own values.
    line.SetSpacing(fits ? NarrowGap : m_gap);
    line.SetPadding(fits ? Edges{NarrowMargin, m_padding.top, NarrowMargin, m_padding.bottom} : padding);
    cards.Rect()->SetSizeDelta({fits ? narrow : m_cardsWidth + 2 * beside, cards.Rect()->SizeDelta().y});
    cards.SetScale(fits ? scale : 1);
    GetNode().Rect()->SetSizeDelta({fits ? room : m_width + 2 * beside, GetNode().Rect()->SizeDelta().y});
    // The sizes have changed without the list necessarily having moved, so the tabs are checked
    // here as well.
    ShowTabs();
}

} // namespace fernhill
