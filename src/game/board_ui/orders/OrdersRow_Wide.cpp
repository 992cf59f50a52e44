#include "engine/canvas/Canvas.h"
#include "game/board_ui/orders/OrdersRow.h"
#include "ui/screen/ScreenAdaption.h"
#include "ui/screen/WideScreen.h"

// Beside the board of a landscape screen, the cards stand in rows, and the side buttons on a shelf that is always in
// view.

namespace fernhill {

namespace {

constexpr float ButtonPitch = 164, ColumnWidth = 150, FirstButton = 118; // its middle
constexpr float LeastButton = 0.9f;                                      // scale, before a column is added
constexpr float ShelfRim = 34;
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
    for (size_t i = 1; i < m_columns.size(); ++i) // now that they are empty: a lesson may point to a button
        m_columns[i]->SetActive(false);
    m_shelfRoom->SetActive(false);
}

// In columns of the same length. `height` is what the shelf may have in its own units.
void OrdersRow::ArrangeShelf(int columns, float height, float scale)
{
    const int count = CountActive(*m_firstColumn), longest = (count + columns - 1) / columns;
    const float full = ButtonPitch * float(longest), buttonScale = std::min(1.0f, (height - ShelfRim) / full);
    const Vec2 size{ColumnWidth * float(columns), full * buttonScale + ShelfRim};
    PinToCorner(*m_shelf, size, scale, {Around.x, 0});
    PinToCorner(*m_firstColumn, size / buttonScale, buttonScale);
    int index = 0;
    for (Node* const button : m_firstColumn->Children()) {
        if (!button->IsActive())
            continue;
        Put(*button, {(float(index / longest) + 0.5f) * ColumnWidth / buttonScale,
                      FirstButton + float(index % longest) * ButtonPitch});
        ++index;
    }
}

// Orders first, then the features' entries; each group keeps its order.
void OrdersRow::FlowCards(bool slides)
{
    std::vector<Node*> cards;
    std::vector<float> orders, features; // widths
    for (const bool wantsOrders : {true, false}) {
        for (Node* const card : Cards()) {
            const bool isOrder = card->Name() == "TaskItem(Clone)";
            if (!card->IsActive() || isOrder != wantsOrders)
                continue;
            cards.push_back(card);
            (isOrder ? orders : features).push_back(card->Rect()->Size().x);
        }
    }
    const Vec2 view = m_scroll->GetNode().Rect()->Size(), box = view - Vec2{2 * Around.x, Around.y};
    const float pixels = Canvas::OnScreen(m_scroll->GetNode()).height / view.y; // of one unit
    const int buttonsPerColumn = std::max(int((box.y - ShelfRim) / (ButtonPitch * LeastButton)), 1);
    const int columns = (CountActive(*m_firstColumn) + buttonsPerColumn - 1) / buttonsPerColumn;
    const float shelf = ColumnWidth * float(columns) + WideShelfGap;
    const CardRows rows = CardRows::Of(orders, features, box, shelf, WideScreen::LeastPixels / pixels);
    ArrangeShelf(columns, box.y / rows.scale, rows.scale);

    const bool fits = rows.height * rows.scale <= box.y;
    const float scrolled = fits || m_scroll->IsHorizontal() ? 0 : m_content->Rect()->AnchoredPosition().y;
    m_scroll->SetAxes(false, true);
    m_content->Rect()->SetPivot(UpperLeft); // few rows rest at the top
    PinToCorner(*m_content, {box.x / rows.scale, rows.height + Around.y / rows.scale}, rows.scale,
                {Around.x, scrolled});

    PlaceCounters(rows, shelf * rows.scale, box.y);
    Tween::KillAll(*this);
    for (size_t i = 0; i < cards.size(); ++i) {
        RectTransform& card = *cards[i]->Rect();
        const Vec2 place{rows.places[i].x + card.Size().x / 2, -rows.places[i].y - card.Size().y / 2};
        const bool slidesThere = slides && card.AnchorMin() == UpperLeft && !IsParked(*cards[i]);
        card.SetAnchors(UpperLeft, UpperLeft);
        if (slidesThere)
            Tween::Scale(*cards[i], Vec3::All(1), Slide).SetEase(Ease::OutQuad).SetId(*this);
        else
            cards[i]->SetScale(1);
        if (slidesThere && card.AnchoredPosition() != place)
            m_sliding = Tween::AnchoredPosition(*cards[i], place, Slide).SetEase(Ease::OutQuad).SetId(*this);
        else
            card.SetAnchoredPosition(place);
    }
}

// One below each row. As long as there is room for another, the kitchen stands on the last one, right of the shelf.
void OrdersRow::PlaceCounters(const CardRows& rows, float left, float height)
{
    constexpr float Sunk = 8, Lowest = 32; // cards and things into the counter; the last counter above the box's edge
    const float width = m_stall->Rect()->Size().x, counter = m_counters[0]->Rect()->Size().y;
    const Vec2 kitchen = m_kitchen->Rect()->Size();
    const float small = std::min((width - left - 2 * Around.x) / kitchen.x, 1.0f);
    const bool fits = rows.height * rows.scale <= height;
    const bool hasKitchen = rows.height * rows.scale + counter + kitchen.y * small + Lowest <= height;
    m_stall->SetActive(fits);
    m_kitchen->SetActive(hasKitchen);
    for (size_t i = 0; i < m_counters.size(); ++i) {
        const float row = rows.scale * (CardRows::First + float(i) * CardRows::Pitch + CardRows::CardHeight);
        const float top = i < rows.count ? row : height - Lowest;
        m_counters[i]->SetActive(i < rows.count + size_t(hasKitchen));
        PinToCorner(*m_counters[i], {width, counter}, 1, {0, Sunk - top});
    }
    PinToCorner(*m_kitchen, kitchen, small, {Around.x + left, kitchen.y * small + Sunk + Lowest - height});
}

// The rows keep their scale while the mouse is over them, perhaps one at which there is no room for another row.
void OrdersRow::FitIntoView(Node& card) const
{
    constexpr float Step = 0.005f, LeastPixels = 0.85f * WideScreen::LeastPixels; // only for so long
    const Node& view = m_scroll->GetNode();
    const float rows = m_content->Scale().y; // those that stand may already be scrolled
    const float height = std::max(view.Rect()->Size().y / rows, m_content->Rect()->Size().y);
    const float least = LeastPixels * view.Rect()->Size().y / Canvas::OnScreen(view).height / rows;
    for (float scale = 1; scale >= least; scale -= Step) {
        card.SetScale(scale);
        if ((card.Rect()->Size().y / 2 + Around.y) * scale - FindPlace(card).y <= height)
            return;
    }
    card.SetScale(1); // one scrolls to it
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
