#include "game/board_ui/orders/OrdersRow.h"
#include "ui/screen/ScreenAdaption.h"
#include "ui/screen/WideScreen.h"

// Beside the board of a landscape screen, the cards stand in rows, each on a counter, and the side buttons on a shelf
// that is always in view. Shelf and counters don't move when cards or buttons come and go.

namespace fernhill {

namespace {

constexpr float ButtonPitch = 164, ColumnWidth = 150, FirstButton = 118; // its middle
constexpr float ShelfRim = 34, ShelfGap = 18;
constexpr Vec2 Around{24, 36}; // what is seen beside and below the box: badges, shadows, buttons
constexpr Vec2 UpperLeft{0, 1};

void PinToCorner(Node& part, Vec2 size, float scale, Vec2 at = {})
{
    RectTransform& rect = *part.Rect();
    rect.SetAnchors(UpperLeft, UpperLeft);
    rect.SetSizeDelta(size);
    rect.SetAnchoredPosition(at + (rect.Pivot() - UpperLeft) * size * scale);
    part.SetScale(scale);
}

int CountActive(const Node& parent)
{
    return int(std::ranges::count_if(parent.Children(), &Node::IsActive));
}

// By its middle.
void Put(Node& part, Vec2 fromCorner)
{
    part.Rect()->SetAnchors(UpperLeft, UpperLeft);
    part.Rect()->SetAnchoredPosition({fromCorner.x, -fromCorner.y});
}

} // namespace

bool OrdersRow::IsWide()
{
    return ScreenAdaption::Instance->IsWide();
}

void OrdersRow::FillShelf(const std::vector<Ref<Node>>& buttons)
{
    for (const Ref<Node>& button : buttons) {
        if (button->Parent() != m_firstColumn)
            button->SetParent(m_firstColumn, Keep::Local);
        button->SetAsLastSibling();
    }
    for (size_t i = 0; i < m_columns.size(); ++i) // now that the others are empty: a lesson may point to a button
        m_columns[i]->SetActive(i == 0);
    m_shelfRoom->SetActive(false);
}

// In columns of the same length. The first buttons stand at the top of the first one, whatever follows.
void OrdersRow::ArrangeShelf()
{
    const int mostInColumn = std::max(int((Bench().y - ShelfRim) / ButtonPitch), 1);
    const int count = std::max(CountActive(*m_firstColumn), 1), columns = (count + mostInColumn - 1) / mostInColumn;
    const int longest = (count + columns - 1) / columns;
    const Vec2 size{ColumnWidth * float(columns), ButtonPitch * float(longest) + ShelfRim};
    PinToCorner(*m_shelf, size, 1, {Around.x, 0});
    PinToCorner(*m_firstColumn, size, 1);
    int index = 0;
    for (Node* const button : m_firstColumn->Children()) {
        if (!button->IsActive())
            continue;
        Put(*button,
            {(float(index / longest) + 0.5f) * ColumnWidth, FirstButton + float(index % longest) * ButtonPitch});
        ++index;
    }
}

void OrdersRow::CloseShelf()
{
    float last = 0;
    for (const Node* const button : m_firstColumn->Children()) {
        if (button->IsActive() && !IsParked(*button))
            last = std::max(last, -button->Rect()->AnchoredPosition().y);
    }
    const Vec2 size = m_shelf->Rect()->Size();
    PinToCorner(*m_shelf, {size.x, std::min(size.y, last - FirstButton + ButtonPitch + ShelfRim)}, 1, {Around.x, 0});
}

Vec2 OrdersRow::Bench() const
{
    return m_scroll->GetNode().Rect()->Size() - Vec2{2 * Around.x, Around.y};
}

Vec2 OrdersRow::Room() const
{
    return Bench() - Vec2{m_shelf->Rect()->Size().x + ShelfGap, 0};
}

// Orders first, then the features' entries; each group keeps its order.
std::vector<Node*> OrdersRow::CardsToFlow() const
{
    std::vector<Node*> cards;
    for (const bool wantsOrders : {true, false}) {
        std::ranges::copy_if(Cards(), std::back_inserter(cards), [wantsOrders](const Node* card) {
            return card->IsActive() && IsOrder(card) == wantsOrders;
        });
    }
    return cards;
}

CardRows OrdersRow::FlowCards() const
{
    std::vector<float> orders, features; // widths
    for (const Node* const card : CardsToFlow())
        (IsOrder(card) ? orders : features).push_back(card->Rect()->Size().x);
    const WideScreen screen = WideScreen::Current();
    return CardRows::Of(orders, features, Room(), WideScreen::LeastPixels / (screen.pixels * screen.benchScale));
}

void OrdersRow::PutInto(const CardRows& rows, bool slides)
{
    const float room = Room().y / rows.scale, height = std::max(rows.height, room);
    const bool scrolls = height > room && !m_scroll->IsHorizontal();
    const float scrolled = scrolls ? m_content->Rect()->AnchoredPosition().y : 0;
    m_scroll->SetAxes(false, true);
    m_content->Rect()->SetPivot(UpperLeft);
    PinToCorner(*m_content, {Bench().x / rows.scale, height + Around.y / rows.scale}, rows.scale, {Around.x, scrolled});

    Tween::KillAll(*this);
    const std::vector<Node*> cards = CardsToFlow();
    for (size_t i = 0; i < cards.size(); ++i) {
        RectTransform& card = *cards[i]->Rect();
        const Vec2 place{CardsBegin() + rows.places[i].x + card.Size().x / 2, -rows.places[i].y - card.Size().y / 2};
        const bool slidesThere = slides && card.AnchorMin() == UpperLeft && !IsParked(*cards[i]);
        card.SetAnchors(UpperLeft, UpperLeft);
        if (slidesThere && card.AnchoredPosition() != place)
            m_sliding = Tween::AnchoredPosition(*cards[i], place, Slide).SetEase(Ease::OutQuad).SetId(*this);
        else
            card.SetAnchoredPosition(place);
    }
    PlaceCounters(rows.count);
}

float OrdersRow::BesideShelf() const
{
    return (Bench().x - Room().x) / m_content->Scale().x;
}

// One for each row that there is room for, and a low one for the kitchen where only that fits. It stands on the last
// one as long as no card does.
void OrdersRow::PlaceCounters(size_t rows)
{
    constexpr float Sunk = 8, Lowest = 40; // cards into the counter; the last one above the box's edge
    const float width = m_stall->Rect()->Size().x, height = m_counters[0]->Rect()->Size().y;
    const float scale = m_content->Scale().y, left = BesideShelf() * scale, room = Room().y;
    const Vec2 kitchen = m_kitchen->Rect()->Size();
    const float small = std::min((width - left - 2 * Around.x) / kitchen.x, 1.0f);

    std::vector<float> tops;
    for (size_t row = 0; row < m_counters.size(); ++row) {
        const float lowerEdge = CardRows::First + float(row) * CardRows::Pitch + CardRows::CardHeight;
        if (lowerEdge * scale <= room)
            tops.push_back(lowerEdge * scale - Sunk);
    }
    m_stall->SetActive(rows <= tops.size()); // else one scrolls
    if (!m_stall->IsActive())
        return;
    if (const float low = room - Lowest;
        tops.size() < m_counters.size() && tops.back() + height + kitchen.y * small <= low)
        tops.push_back(low);
    for (size_t i = 0; i < m_counters.size(); ++i) {
        m_counters[i]->SetActive(i < tops.size());
        if (i < tops.size())
            PinToCorner(*m_counters[i], {width, height}, 1, {0, -tops[i]});
    }
    m_kitchen->SetActive(rows < tops.size());
    PinToCorner(*m_kitchen, kitchen, small, {Around.x + left, kitchen.y * small - tops.back()});
}

void OrdersRow::HideTabs()
{
    for (Node* const part : {&m_back->GetNode(), &m_onward->GetNode(), &m_fade->GetNode()})
        part->SetActive(false);
}

void OrdersRow::LeaveWide()
{
    if (m_scroll->IsHorizontal())
        return;
    Tween::KillAll(*this);
    m_stall->SetActive(false);
    m_scroll->SetAxes(true, false);
    m_content->Rect()->SetPivot({0, 0.5f});
    for (Node* const card : Cards()) {
        card->Rect()->SetAnchors({0, 0.5f}, {0, 0.5f});
        card->SetScale(1);
    }
}

} // namespace fernhill
