#pragma once

#include "engine/canvas/Scrolling.h"
#include "ui/widgets/layout/LayoutContainerLine.h"
#include "ui/windows/Child.h"

#include <deque>
#include <optional>

namespace fernhill {

struct CardRows;

// The scrolling row of the orders panel: columns of side buttons, then the cards, which are the features' entries and
// the orders. The first column stands on a shelf at the left edge, and the row scrolls below it. The panel decides what
// stands in the row and when it is arranged.
class OrdersRow final : public Object {
public:
    explicit OrdersRow(NamesChildren* panel) : m_panel(panel) {}
    void Build(); // when the panel has found its children

    Ref<Node> Content() const { return m_content; }
    void SetScrollable(bool scrollable) { m_scroll->SetEnabled(scrollable); }
    void SetFade(std::string_view sprite) { m_fade->SetSprite(sprite); } // over the right edge, where the row goes on

    void SetCards(const std::vector<Ref<Node>>& cards); // from left to right
    // The orders begin where they are seen to begin now, whatever comes or goes before them. With `slides`, cards move
    // from where they are seen.
    void Arrange(const std::vector<Ref<Node>>& buttons, bool slides);
    // New ones wait far away until the next Arrange, and nothing else moves.
    void KeepPlaces(const std::vector<Ref<Node>>& buttons);
    bool IsSliding() const { return m_line->IsPlaying() || m_sliding.IsRunning(); }

    // Until the card's right edge is in view. The completion also runs when a newer scroll takes over.
    void ScrollTo(Ref<Node> card, bool withAnim, Completion onComplete);
    void BeginWith(Ref<Node> card);             // until it is the first one in view
    bool IsInView(const Node& part) const;      // and not below the shelf
    Vec3 NearestInView(const Node& part) const; // its place in the world, or the view's edge on the way there
    bool IsUnderMouse() const;

    // Shows the shelf unless it is empty, and how many cards lie beyond either end. What has just moved by itself takes
    // no press.
    void Update();

private:
    static constexpr float Slide = 0.2f, AtOnce = -1; // for LayoutContainerLine::Refresh

    void Place(const std::vector<Ref<Node>>& buttons, bool slides);
    void ParkNewOnes(const std::vector<Ref<Node>>& buttons);
    void FillColumns(const std::vector<Ref<Node>>& buttons);
    static bool IsOrder(const Node* card) { return card->Name() == "TaskItem(Clone)"; }
    static bool IsParked(const Node& part);
    std::span<Node* const> Cards() const { return m_content->Children().subspan(m_columns.size()); }
    float ScrollPositionOf(const Node& card) const;
    Vec2 ScrolledBy(float way) const; // as the scroll view counts
    float CardsBegin() const;         // beside the shelf

    // --- On a landscape screen: several rows beside the board (OrdersRow_Wide.cpp)
    static bool IsWide();
    void FillShelf(const std::vector<Ref<Node>>& buttons);
    void ArrangeShelf();
    void CloseShelf();  // below the last button
    Vec2 Bench() const; // of the shelf and the cards
    Vec2 Room() const;  // of the cards
    CardRows FlowCards() const;
    std::vector<Node*> CardsToFlow() const;
    void PutInto(const CardRows& rows, bool slides);
    void PlaceCounters(size_t rows);
    float BesideShelf() const; // where the cards begin
    void LeaveWide();
    void HideTabs();

    NamesChildren* m_panel;
    Child<ScrollView> m_scroll{m_panel, "Scroll"};
    Child<Node> m_content{m_panel, "Content"};
    Child<Node> m_shelf{m_panel, "Shelf"}, m_shelfRoom{m_panel, "ShelfRoom"}; // the room that the row leaves for it
    Child<Image> m_shelfCard{m_panel, "Shelf"};
    Child<Node> m_firstColumn{m_panel, "ButtonContent"};
    Children<Node> m_moreColumns{m_panel, "ButtonContent", 1, 3};

    Child<Node> m_stall{m_panel, "Stall"}, m_kitchen{m_panel, "Kitchen"}; // of a landscape screen
    Children<Node> m_counters{m_panel, "Counter", 1, 3};

    Child<Button> m_back{m_panel, "MoreLeft"}, m_onward{m_panel, "MoreRight"};
    Child<Label> m_backCount{m_back, "Count"}, m_onwardCount{m_onward, "Count"};
    Child<Image> m_fade{m_panel, "RowFade"};
    Ref<Node> m_previous, m_next; // the first card beyond either end; onward, rather the first order

    std::vector<Ref<Node>> m_columns;
    std::vector<Ref<Node>> m_shown; // buttons and cards, when they were last arranged
    std::optional<LayoutContainerLine> m_line;
    std::deque<LayoutContainerLine> m_columnLines; // never moved
    Tween m_scrolling, m_sliding;
    Ref<Node> m_target;      // of the last scroll
    float m_ordersBegin = 0; // in the row
    Ref<CanvasGroup> m_buttonTouches, m_cardTouches;
    double m_buttonsFree = 0, m_cardsFree = 0; // frame time from which they take presses
};

} // namespace fernhill
