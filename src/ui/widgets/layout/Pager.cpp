/*
 * Keeps a list of a carousel's pages, turns them by index and shows the open one in a row of dots.
 * JumpTo and Turn only ask the carousel; its OnSelected signal then updates the dots. An index in
 * m_pages is also the carousel's index, so both must keep the same order.
 */
#include "ui/widgets/layout/Pager.h"

#include "engine/canvas/Canvas.h"
#include "engine/canvas/Controls.h"
#include "framework/helpers/AppExtensions.h"
#include "ui/screen/ScreenAdaption.h"

namespace fernhill {

namespace {

constexpr float TurnTime = 0.3f;

// The neighbours of the open page wait outside an upright screen. A landscape one has room for them, so they fade.
void FadeNeighbour(Node& page, float distance)
{
    const bool isWide = ScreenAdaption::Instance->IsWide();
    // An upright screen needs no group. One left from a wide screen stays and gets its full alpha
    // back below.
    if (!isWide && !page.Get<CanvasGroup>())
        return;
    CanvasGroup& group = page.GetOrAdd<CanvasGroup>();
    group.SetAlpha(isWide ? std::max(0.f, 1 - std::abs(distance)) : 1);
    // A page that has faded out entirely must not catch touches.
    group.SetBlocksTouches(group.Alpha() > 0);
}

} // namespace

Pager::Pager(Ref<Carousel> carousel, Ref<Node> dots)
    : m_carousel(carousel), m_dots(dots), m_selection(carousel->OnSelected.Subscribe({this, &Pager::ShowDots}))
{
    for (Node* page : carousel->Content()->Children()) {
        if (page->IsActive())
            m_pages.emplace_back(page);
    }
    m_carousel->SetPose(&FadeNeighbour);
    // The signal only reports later selections, so the first state is drawn here.
    ShowDots(Selected());
}

Ref<Node> Pager::AddPage(const Node& pattern)
{
    // Taken before the page is added, so it is the new page's own index.
    const int index = int(m_pages.size());
    const Ref<Node> page = m_pages.emplace_back(pattern.Copy(m_carousel->Content()));
    page->SetActive(true);
    if (const Ref<Button> button = page->Get<Button>())
        button->SetListener({this, [this, index] { JumpTo(index, TurnTime); }});
    return page;
}

void Pager::JumpTo(int index, float seconds)
{
    if (index >= 0 && index < std::ssize(m_pages))
        m_carousel->Select(index, seconds);
}

void Pager::Turn(int pages)
{
    // The remainder of a negative number is negative in C++, hence the added count: from page 0 of
    // 3, a turn by -1 gives -1, then 2.
    if (const int count = int(m_pages.size()); count > 0)
        JumpTo(((Selected() + pages) % count + count) % count, TurnTime);
}

void Pager::ShowDots(int selected)
{
    if (!m_dots)
        return;
    m_dots->SetActive(m_pages.size() > 1);
    for (int index = 0; Node* dot : m_dots->Children())
        SetSprite(dot->Get<Image>(), index++ == selected ? "point_on" : "point_off");
}

} // namespace fernhill
