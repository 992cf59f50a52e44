#pragma once

#include "engine/canvas/Scrolling.h"
#include "framework/Engine.h"

namespace fernhill {

// Turns the pages of a carousel, for help sheets and albums. The pages are the active children of its content; the
// children of `dots`, if given, show which one is open.
class Pager final : public Object {
public:
    explicit Pager(Ref<Carousel> carousel, Ref<Node> dots = nullptr);

    // A copy of the pattern. If it has a Button, a tap on it while it peeps in from the side turns to it.
    Ref<Node> AddPage(const Node& pattern);
    const std::vector<Ref<Node>>& Pages() const { return m_pages; }

    int Selected() const { return m_carousel->Selected(); }
    bool IsOnLastPage() const { return Selected() + 1 >= std::ssize(m_pages); }
    void JumpTo(int index, float seconds); // ignores an index without a page
    void Turn(int pages);                  // past either end, it goes on at the other

private:
    void ShowDots(int selected);

    Ref<Carousel> m_carousel;
    Ref<Node> m_dots;
    std::vector<Ref<Node>> m_pages;
    Subscription m_selection;
};

} // namespace fernhill
