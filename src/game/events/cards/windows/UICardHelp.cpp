/*
 * Builds a pager over the carousel and sends page taps through OnBackKey, so a tap and the back
 * key move alike, while the close buttons leave at once.
 */
#include "game/events/cards/windows/UICardHelp.h"

namespace fernhill {

void UICardHelp::OnCreate()
{
    m_pager.emplace(m_scrollView, m_points);
    m_drag = m_scrollView->OnDragged.Subscribe({this, [this](const Finger&) { m_isDrag = true; }});
    for (const Child<Node>& page : m_pages) {
        AddClickEvent(page->Get<Button>(), {this, [this] {
                                                // Reads and clears the flag in one go: the click
                                                // that ends a swipe is swallowed, the next one
                                                // counts again.
                                                if (!std::exchange(m_isDrag, false))
                                                    OnBackKey();
                                            }});
    }
    for (const Child<Button>& close : m_buttons)
        close->OnClick([this] { CloseThis(); });
}

void UICardHelp::OnPreShow()
{
    UI::OnPreShow();
    m_isDrag = false;
    m_pager->JumpTo(0, 0);
}

void UICardHelp::OnBackKey()
{
    m_pager->IsOnLastPage() ? CloseThis() : m_pager->Turn(1);
}

} // namespace fernhill
