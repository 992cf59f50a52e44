#pragma once

#include "engine/canvas/Controls.h"
#include "framework/Engine.h"
#include "ui/windows/Child.h"

namespace fernhill {

// The large card of an album, "m_panelCard": it grows from a small one to "m_transCenter" and shrinks back, over a
// backdrop. The small one is hidden meanwhile.
class EnlargedCard final : public Object {
public:
    EnlargedCard(NamesChildren* window, std::string backdropName);

    // Fill the card before, unless one is shown.
    void Grow(Ref<Node> small, std::string_view sound);
    void Shrink();
    void PutBack(); // at once

    bool IsShown() const { return m_isMoving || m_small; }

    Child<Button> backdrop;
    Child<Node> card;

private:
    Child<Node> m_center;
    Ref<Node> m_small;
    bool m_isMoving = false;
};

} // namespace fernhill
