#include "game/board_ui/orders/OrdersRow.h"

#include "engine/base/time/FrameTime.h"
#include "engine/base/values/Lists.h"
#include "engine/canvas/Canvas.h"
#include "engine/device/Desktop.h"
#include "game/core/attention/Glance.h"
#include "ui/screen/WideScreen.h"

namespace fernhill {

namespace {

constexpr float Padding = 10, Spacing = 10;
constexpr size_t ButtonsPerColumn = 2;
constexpr float ShelfPadding = 72, ButtonPitch = 190;
constexpr float SecondsPerRow = 0.2f;   // of a scroll from end to end
constexpr float ShortestScroll = 0.15f; // a shorter one looks like a jump
constexpr float Readable = 24;          // a card that lies only so far beyond the view can be read

constexpr Vec2 Parked = LayoutContainerLine::DEFAULT_POSITION;

float EdgeOf(const Node& card, float side)
{
    return card.Rect()->AnchoredPosition().x + side * card.Rect()->Size().x * card.Scale().x / 2;
}

void ShowTab(Button& tab, Label& count, int cards)
{
    tab.GetNode().SetActive(cards > 0);
    if (cards > 0)
        count.SetText(ToText(cards));
}

// The line layouts count a child's place from the parent's edge.
void SetAnchor(Node& node, Vec2 anchor)
{
    node.Rect()->SetAnchors(anchor, anchor);
}

} // namespace

void OrdersRow::Build()
{
    using Axis = LayoutContainerLine::Axis;
    m_line.emplace(*m_content->Rect(), Axis::Horizontal, Padding, Spacing, true);
    m_columns = {m_firstColumn};
    m_columns.insert(m_columns.end(), m_moreColumns.begin(), m_moreColumns.end());
    for (const Ref<Node>& column : m_columns)
        m_columnLines.emplace_back(*column->Rect(), Axis::Vertical, 0, Spacing, false);
    m_buttonTouches = m_firstColumn->GetOrAdd<CanvasGroup>();
    m_cardTouches = m_content->GetOrAdd<CanvasGroup>();
    m_back->OnClick({this, [this] { BeginWith(m_previous); }});
    m_onward->OnClick({this, [this] { BeginWith(m_next); }});
}

// ---- Places

void OrdersRow::SetCards(const std::vector<Ref<Node>>& cards)
{
    int index = int(m_columns.size()); // after the room for the shelf and the columns that scroll
    for (const Ref<Node>& card : cards) {
        if (!IsWide())
            SetAnchor(*card, {0, 0.5f});
        card->SetSiblingIndex(index++);
    }
}

void OrdersRow::Arrange(const std::vector<Ref<Node>>& buttons, bool slides)
{
    ParkNewOnes(buttons);
    std::vector<std::pair<const Node*, Vec3>> stoodAt;
    for (const Ref<Node>& button : buttons) {
        if (slides && !IsParked(*button))
            stoodAt.emplace_back(button.Get(), button->WorldPosition());
    }
    Place(buttons, slides);
    if (std::ranges::any_of(stoodAt, [](const auto& one) { return one.first->WorldPosition() != one.second; }))
        m_buttonsFree = FrameTime() + Glance::Unexpected;
}

void OrdersRow::Place(const std::vector<Ref<Node>>& buttons, bool slides)
{
    if (IsWide()) {
        FillShelf(buttons);
        ArrangeShelf();
        return PutInto(FlowCards(), slides);
    }
    LeaveWide();
    FillColumns(buttons);
    const auto scrolled = [this] { return Vec2{m_content->Rect()->AnchoredPosition().x, 0}; };
    std::vector<std::pair<Node*, Vec2>> seenAt;
    for (Node* const card : Cards()) {
        if (slides && !IsParked(*card))
            seenAt.emplace_back(card, card->Rect()->AnchoredPosition() + scrolled());
    }
    m_line->Refresh(AtOnce);

    const auto first = std::ranges::find_if(Cards(), [](Node* card) { return card->IsActive() && IsOrder(card); });
    const float begin = first == Cards().end() ? m_ordersBegin : EdgeOf(**first, -1);
    const float moved = begin - std::exchange(m_ordersBegin, begin);
    if (!slides)
        return;
    if (moved != 0 && !m_scrolling.IsRunning())
        m_scroll->SetNormalizedPosition(ScrolledBy(moved - scrolled().x));
    for (const auto& [card, place] : seenAt)
        card->Rect()->SetAnchoredPosition(place - scrolled());
    m_line->Refresh(Slide);
}

void OrdersRow::FillColumns(const std::vector<Ref<Node>>& buttons)
{
    for (size_t i = 0; i < buttons.size(); ++i) {
        const Ref<Node>& column = m_columns[std::min(i / ButtonsPerColumn, m_columns.size() - 1)];
        if (buttons[i]->Parent() != column)
            buttons[i]->SetParent(column, Keep::Local);
        buttons[i]->SetAsLastSibling();
        SetAnchor(*buttons[i], {0.5f, 0});
    }
    for (size_t i = 0; i < m_columns.size(); ++i) {
        m_columns[i]->SetActive(i * ButtonsPerColumn < buttons.size());
        m_columnLines[i].Refresh(AtOnce);
    }
    m_shelfRoom->SetActive(true);
    RectTransform& shelf = *m_shelf->Rect();
    shelf.SetSize({shelf.Size().x, ShelfPadding + ButtonPitch * float(std::min(buttons.size(), ButtonsPerColumn))});
}

void OrdersRow::KeepPlaces(const std::vector<Ref<Node>>& buttons)
{
    ParkNewOnes(buttons);
    if (IsWide())
        CloseShelf();
}

void OrdersRow::ParkNewOnes(const std::vector<Ref<Node>>& buttons)
{
    std::vector<Ref<Node>> shown = buttons; // a new one is still among the cards
    std::ranges::copy_if(Cards(), std::back_inserter(shown),
                         [&](Node* card) { return card->IsActive() && !Contains(buttons, Ref(card)); });
    for (const Ref<Node>& part : shown) {
        if (!Contains(m_shown, part))
            part->Rect()->SetAnchoredPosition(Parked);
    }
    m_shown = std::move(shown);
}

bool OrdersRow::IsParked(const Node& part)
{
    return part.Rect()->AnchoredPosition() == Parked;
}

// ---- Scrolling

void OrdersRow::ScrollTo(Ref<Node> card, bool withAnim, Completion onComplete)
{
    const bool isOnItsWay = withAnim && card == m_target && m_scrolling.IsRunning();
    if (!card || isOnItsWay || card == m_firstColumn) // which stands still
        return onComplete();
    if (IsWide()) {
        m_scroll->ScrollTo(*card, withAnim ? ShortestScroll : 0);
        return onComplete();
    }

    m_scrolling.Kill();
    m_target = card;
    const Vec2 target{ScrollPositionOf(*card), 0};
    const float way = std::abs(m_scroll->NormalizedPosition().x - target.x);
    if (withAnim && way > 0) {
        m_cardsFree = FrameTime() + way * SecondsPerRow + Glance::Expected;
        m_scrolling = m_scroll->ScrollTo(target, way * SecondsPerRow);
        m_scrolling.OnComplete(std::move(onComplete));
    } else {
        m_scroll->StopMoving();
        m_scroll->SetNormalizedPosition(target);
        onComplete();
    }
}

bool OrdersRow::IsInView(const Node& part) const
{
    const Vec2 middle = Canvas::OnScreen(part).Center();
    if (IsWide())
        return Canvas::OnScreen(m_scroll->GetNode()).Contains(middle);
    const float x = middle.x;
    return x > Canvas::OnScreen(*m_shelf).Right() && x < Canvas::OnScreen(m_scroll->GetNode()).Right();
}

Vec3 OrdersRow::NearestInView(const Node& part) const
{
    const Box view = m_scroll->GetNode().Rect()->WorldBox();
    const float left = IsWide() ? view.x : m_shelf->Rect()->WorldBox().Right();
    const Vec3 place = part.WorldPosition();
    return {std::clamp(place.x, left, view.Right()), std::clamp(place.y, view.y, view.Top()), place.z};
}

bool OrdersRow::IsUnderMouse() const
{
    return Desktop::mouse && Canvas::OnScreen(m_scroll->GetNode()).Contains(*Desktop::mouse);
}

// Where the card's right edge is at the right edge of the view; then on to the next whole card, so that none lies half
// below the buttons.
float OrdersRow::ScrollPositionOf(const Node& card) const
{
    const float view = m_scroll->GetNode().Rect()->Size().x;
    const float room = m_content->Rect()->Size().x - view;
    const float start = EdgeOf(card, 1) - view;
    if (room <= 0 || !card.IsActive() || start <= 0)
        return 0;
    float wholeCard = room;
    for (const Node* const other : m_content->Children()) {
        if (const float left = EdgeOf(*other, -1) - CardsBegin(); other->IsActive() && left >= start)
            wholeCard = std::min(wholeCard, left);
    }
    return wholeCard / room;
}

Vec2 OrdersRow::ScrolledBy(float way) const
{
    const float room = m_content->Rect()->Size().x - m_scroll->GetNode().Rect()->Size().x;
    return {room > 0 ? std::clamp(way / room, 0.0f, 1.0f) : 0, 0};
}

float OrdersRow::CardsBegin() const
{
    return IsWide() ? BesideShelf() : Padding + m_shelfRoom->Rect()->Size().x + Spacing;
}

// ---- Shelf and tabs

void OrdersRow::Update()
{
    m_shelfCard->SetEnabled(std::ranges::any_of(
        m_firstColumn->Children(), [](const Node* button) { return button->IsActive() && !IsParked(*button); }));
    m_buttonTouches->SetBlocksTouches(FrameTime() >= m_buttonsFree);
    m_cardTouches->SetBlocksTouches(FrameTime() >= m_cardsFree);
    if (IsWide())
        return HideTabs();
    const float view = m_scroll->GetNode().Rect()->Size().x, scrolled = m_content->Rect()->AnchoredPosition().x;
    int before = 0, after = 0;
    const Node* firstOrder = nullptr;
    m_previous = m_next = nullptr;
    for (Node* const card : m_content->Children()) {
        if (!card->IsActive() || IsParked(*card) || card == m_shelfRoom.Get() || !m_scroll->IsEnabled())
            continue;
        if (!firstOrder && IsOrder(card))
            firstOrder = card;
        if (scrolled + EdgeOf(*card, -1) < CardsBegin() - Readable)
            ++before, m_previous = card;
        else if (scrolled + EdgeOf(*card, 1) > view + Readable && (++after == 1 || card == firstOrder))
            m_next = card;
    }
    ShowTab(*m_back, *m_backCount, before);
    ShowTab(*m_onward, *m_onwardCount, after);
    m_fade->GetNode().SetActive(after > 0);
}

void OrdersRow::BeginWith(Ref<Node> card)
{
    if (!card)
        return;
    if (IsWide())
        return ScrollTo(card, true, {});
    m_scrolling.Kill();
    m_target = nullptr;
    m_scrolling = m_scroll->ScrollTo(ScrolledBy(EdgeOf(*card, -1) - CardsBegin()), ShortestScroll);
}

} // namespace fernhill
