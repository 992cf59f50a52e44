#pragma once

#include "engine/canvas/Canvas.h"
#include "engine/canvas/Layout.h"
#include "framework/Engine.h"

namespace fernhill {

// Controls of other windows that are moved above the overlay's mask, each with a halo behind it.
class LitControls {
public:
    void Light(Node& control, Node& lightPanel, const Node& haloTemplate);
    void Reset();
    bool HasOneOf(const Node& window) const;
    std::vector<Ref<Node>> Controls() const;

    // Every frame: they stay where their layouts would put them, and go home when their parents disappear.
    void FollowHomes();

private:
    struct Lit {
        Ref<Node> control, home, panel, halo;
        Vec2 anchoredPosition, sizeDelta; // at home
    };

    void SwitchOffLayouts(const Node& parent);
    void RaiseCanvases(const Node& control);
    static void TakeAgain(Lit& lit); // when its window has arranged its parts anew
    static void Follow(const Lit& lit);

    std::vector<Lit> m_lit;
    std::vector<Ref<LayoutGroup>> m_layouts;
    std::vector<std::pair<Ref<Canvas>, int>> m_canvases; // with their first order
};

} // namespace fernhill
