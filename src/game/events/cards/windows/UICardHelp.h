#pragma once

#include "ui/widgets/layout/Pager.h"
#include "ui/windows/UI.h"

namespace fernhill {

// How the card season works, in three pages. A tap turns to the next one, and closes the last.
class UICardHelp final : public UI {
    std::string GetUIName() const override { return "UICardHelp"; }
    void OnCreate() override;
    void OnPreShow() override;
    void OnBackKey() override;

    Child<Carousel> m_scrollView{this, "PageListView"};
    Child<Node> m_points{this, "Points"};
    Children<Node> m_pages{this, "Page_", 1, 3};
    Children<Button> m_buttons{m_pages, "m_buttonClose"};
    std::optional<Pager> m_pager;
    Subscription m_drag;
    bool m_isDrag = false; // a swipe since the last tap, which that tap only ends
};

} // namespace fernhill
