/*
 * Moves controls from their windows into a lit panel, gives each a halo and puts them back later.
 * Light notes the old place, size, layouts and canvas orders before it changes them, and Reset
 * restores them from these notes. In between, FollowHomes keeps each control where its home would
 * show it, and gives all of them back as soon as one has lost its place.
 */
#include "game/tutorial/overlay/LitControls.h"

#include "ui/animation/UIAgileObject.h"

#include <ranges>

namespace fernhill {

namespace {

constexpr int LitOrder = 1001;
constexpr float RebuildDelay = 0.2f; // seconds
constexpr float HaloReach = 170;     // beyond each edge

// The point in the parent from which an anchored position counts.
Vec2 AnchorPoint(const RectTransform& rect, const RectTransform& parent)
{
    // In a parent box from -200 to 200, anchors 0 and 1 with pivot 0.5 give 0; both anchors at 1
    // give 200.
    const Box box = parent.LocalBox();
    return {box.x + box.width * Lerp(rect.AnchorMin().x, rect.AnchorMax().x, rect.Pivot().x),
            box.y + box.height * Lerp(rect.AnchorMin().y, rect.AnchorMax().y, rect.Pivot().y)};
}

} // namespace

void LitControls::Light(Node& control, Node& lightPanel, const Node& haloTemplate)
{
    // Tested before anything changes, so a throw leaves the control where it was. One that is
    // already in the panel is left alone.
    const Ref<Node> home = control.Parent();
    if (!control.Rect() || !home || !home->Rect())
        throw GameError(control.Name() + " is no control");
    if (home.Get() == &lightPanel)
        return;

    RectTransform& rect = *control.Rect();
    const Vec2 size = rect.Size();
    Node& halo = haloTemplate.Copy(haloTemplate.Parent());
    // A control of 100 x 60 gets a halo of 440 x 400.
    halo.Rect()->SetSize(size + Vec2(2 * HaloReach, 2 * HaloReach));
    halo.SetActive(true);
    // Must be noted before the move, while position and size still refer to the home.
    m_lit.push_back({control, home, lightPanel, halo, rect.AnchoredPosition(), rect.SizeDelta()});

    // An active layout would close the gap that the control leaves.
    SwitchOffLayouts(*home);
    RaiseCanvases(control);
    SetMemoryParent(control, lightPanel);
    // With stretched anchors the size depends on the parent, so the old one is set again after the
    // move.
    rect.SetSize(size);
    Follow(m_lit.back());
}

void LitControls::SwitchOffLayouts(const Node& parent)
{
    for (Component* const component : parent.Components()) {
        // Layouts that were already off aren't noted, so Reset won't switch them on.
        if (auto* const layout = dynamic_cast<LayoutGroup*>(component); layout && layout->IsEnabled()) {
            layout->SetEnabled(false);
            m_layouts.emplace_back(layout);
        }
    }
}

void LitControls::RaiseCanvases(const Node& control)
{
    for (const Ref<Canvas>& canvas : control.GetAllInChildren<Canvas>()) {
        if (!canvas->IsEnabled())
            continue;
        m_canvases.emplace_back(canvas, canvas->Order());
        canvas->SetOrder(LitOrder);
    }
}

// In reverse order, so that sibling indices and canvas orders are restored correctly.
void LitControls::Reset()
{
    // The list is emptied first, so whatever the loop sets off finds nothing lit.
    for (const std::vector<Lit> all = std::exchange(m_lit, {}); const Lit& lit : all | std::views::reverse) {
        if (lit.halo)
            lit.halo->Destroy();
        if (!lit.control)
            continue;
        // Its window is gone, so there is no place to return to.
        if (!lit.home) {
            lit.control->Destroy();
            continue;
        }
        if (const Ref<UIAgileObject> motion = lit.control->Get<UIAgileObject>())
            motion->Stop(); // else it ends at home, where it would take the control back to its place in the overlay
        // The parent comes first, because the size and position set next count from it.
        ResetMemoryParent(lit.control);
        lit.control->Rect()->SetSizeDelta(lit.sizeDelta);
        lit.control->Rect()->SetAnchoredPosition(lit.anchoredPosition); // the screen may have changed
    }
    for (const Ref<LayoutGroup>& layout : std::exchange(m_layouts, {})) {
        if (!layout)
            continue;
        layout->SetEnabled(true);
        Timer::AddDelayFunc(RebuildDelay, {*layout, [layout] { ForceRebuildLayout(layout->GetNode()); }});
    }
    for (const auto& [canvas, order] : m_canvases | std::views::reverse) {
        if (canvas)
            canvas->SetOrder(order);
    }
    m_canvases.clear();
}

bool LitControls::HasOneOf(const Node& window) const
{
    // Asks the home, because the control itself is now under the panel.
    return std::ranges::any_of(m_lit, [&](const Lit& lit) { return lit.home && lit.home->IsChildOf(window); });
}

std::vector<Ref<Node>> LitControls::Controls() const
{
    std::vector<Ref<Node>> controls;
    std::ranges::transform(m_lit, std::back_inserter(controls), &Lit::control);
    return controls;
}

void LitControls::FollowHomes()
{
    // New homes are noted for all controls first, so that the test below judges their present
    // places.
    for (Lit& lit : m_lit) {
        if (lit.control && lit.control->Parent() != lit.panel)
            lit.home = lit.control->Parent(); // a row that was arranged anew may have put it elsewhere
    }
    const auto isInPlace = [](const Lit& lit) { return lit.control && lit.home && lit.home->IsActiveInTree(); };
    // One missing control or hidden home resets them all. With nothing lit the test passes.
    if (!std::ranges::all_of(m_lit, isInPlace))
        return Reset();
    for (Lit& lit : m_lit) {
        if (lit.control->Parent() != lit.panel)
            TakeAgain(lit);
        Follow(lit);
    }
}

void LitControls::TakeAgain(Lit& lit)
{
    RectTransform& rect = *lit.control->Rect();
    const Vec2 size = rect.Size();
    // The new home may have arranged the control differently, so its place is noted again before
    // the move.
    lit.anchoredPosition = rect.AnchoredPosition();
    lit.sizeDelta = rect.SizeDelta();
    SetMemoryParent(lit.control, lit.panel);
    rect.SetSize(size);
}

void LitControls::Follow(const Lit& lit)
{
    const RectTransform& rect = *lit.control->Rect();
    // Calculated as if the control were still a child of its home, so it moves along when the home
    // does. The halo comes second, because it takes the centre of the control's new place.
    lit.control->SetWorldPosition(lit.home->ToWorld(AnchorPoint(rect, *lit.home->Rect()) + lit.anchoredPosition));
    lit.halo->SetWorldPosition(rect.WorldCenter());
}

} // namespace fernhill
