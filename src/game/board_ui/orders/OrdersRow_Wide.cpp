#include "engine/canvas/Canvas.h"
#include "game/board_ui/orders/OrdersRow.h"
#include "ui/screen/ScreenAdaption.h"
#include "ui/screen/WideScreen.h"

// Beside the board of a landscape screen, the cards stand in rows, and the side buttons on a shelf that is always in
// view.

namespace fernhill {

namespace {

constexpr int ButtonsPerColumn = 5;
constexpr float ButtonPitch = 164, ColumnWidth = 150, FirstButton = 92; // its middle
constexpr float ShelfRim = 34, ShelfGap = 18, NoShelf = 8;
constexpr Vec2 UpperLeft{0, 1};

void PinToCorner(Node& part, Vec2 size, float scale)
{
    RectTransform& rect = *part.Rect();
    rect.SetAnchors(UpperLeft, UpperLeft);
    rect.SetSizeDelta(size);
    rect.SetAnchoredPosition((rect.Pivot() - UpperLeft) * size * scale);
    part.SetScale(scale);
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
    for (size_t i = 1; i < m_columns.size(); ++i)
        m_columns[i]->SetActive(false);
    m_shelfRoom->SetActive(false);
    m_firstColumn->SetActive(true);
    m_shelf->SetActive(!buttons.empty());
    for (int i = 0; i < int(buttons.size()); ++i) {
        Node& button = *buttons[size_t(i)];
        if (button.Parent() != m_firstColumn)
            button.SetParent(m_firstColumn, Keep::Local);
        button.SetAsLastSibling();
        Put(button, {(float(i / ButtonsPerColumn) + 0.5f) * ColumnWidth,
                     FirstButton + float(i % ButtonsPerColumn) * ButtonPitch});
    }
    const int columns = (int(buttons.size()) + ButtonsPerColumn - 1) / ButtonsPerColumn;
    const int longest = std::min(int(buttons.size()), ButtonsPerColumn);
    const Vec2 size{ColumnWidth * float(std::max(columns, 1)), ButtonPitch * float(longest) + ShelfRim};
    PinToCorner(*m_shelf, size, m_shelf->Scale().x);
    PinToCorner(*m_firstColumn, size, 1);
}

// Orders first, then the features' entries; each group keeps its order.
void OrdersRow::FlowCards(bool slides)
{
    std::vector<Node*> cards;
    std::vector<float> orders, features; // widths
    for (const bool wantsOrders : {true, false}) {
        for (Node* const card : Cards()) {
            const bool isOrder = card->Name() == "TaskItem(Clone)";
            if (!card->IsActive() || !card->Rect() || isOrder != wantsOrders)
                continue;
            cards.push_back(card);
            (isOrder ? orders : features).push_back(card->Rect()->Size().x);
        }
    }
    const Vec2 box = m_scroll->GetNode().Rect()->Size();
    const float pixels = Canvas::OnScreen(m_scroll->GetNode()).height / box.y; // of one unit
    const float shelf = m_shelf->IsActive() ? m_shelf->Rect()->Size().x + ShelfGap : NoShelf;
    const CardRows rows = CardRows::Of(orders, features, box, shelf, WideScreen::LeastPixels / pixels);

    const bool fits = rows.height * rows.scale <= box.y;
    const Vec2 scrolled = fits || m_scroll->IsHorizontal() ? Vec2() : m_content->Rect()->AnchoredPosition();
    m_scroll->SetAxes(false, true);
    m_content->Rect()->SetPivot(UpperLeft); // few rows rest at the top
    PinToCorner(*m_content, {box.x / rows.scale, rows.height}, rows.scale);
    m_content->Rect()->SetAnchoredPosition(scrolled);
    PinToCorner(*m_shelf, m_shelf->Rect()->Size(), rows.scale);

    Tween::KillAll(*this);
    for (size_t i = 0; i < cards.size(); ++i) {
        RectTransform& card = *cards[i]->Rect();
        const Vec2 place{rows.places[i].x + card.Size().x / 2, -rows.places[i].y - card.Size().y / 2};
        const bool wasInRows = card.AnchorMin() == UpperLeft;
        card.SetAnchors(UpperLeft, UpperLeft);
        if (slides && wasInRows && card.AnchoredPosition() != place)
            m_sliding = Tween::AnchoredPosition(*cards[i], place, Slide).SetEase(Ease::OutQuad).SetId(*this);
        else
            card.SetAnchoredPosition(place);
    }
}

void OrdersRow::HideTabs()
{
    for (Node* const part : {&m_back->GetNode(), &m_onward->GetNode(), m_fade.Get()})
        part->SetActive(false);
}

void OrdersRow::LeaveWide()
{
    if (m_scroll->IsHorizontal())
        return;
    Tween::KillAll(*this);
    m_scroll->SetAxes(true, false);
    m_content->Rect()->SetPivot({0, 0.5f});
}

} // namespace fernhill
