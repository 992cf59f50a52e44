/*
 * Draws one HUD button from a snapshot of its source. Refresh asks the source and applies the
 * answer, OnUpdate keeps the time label running, and Tap runs the snapshot's action.
 */
#include "game/hud/map/HudButtonView.h"

#include "framework/helpers/AppExtensions.h"
#include "game/hud/widgets/NamePlate.h"
#include "game/hud/widgets/RedDot.h"

namespace fernhill {

void HudButtonView::Refresh()
{
    m_button = std::make_shared<HudButton>(m_source());
    const HudButton& button = *m_button;
    SetActive(m_uiObject, button.visible);
    // The other parts stay as they were until a refresh finds the button visible.
    if (!button.visible)
        return;

    if (m_icon && !button.icon.empty())
        SetSprite(m_icon, button.icon);
    ShowRedDot(m_dot, button.dot);
    SetActive(m_time, bool(button.countdown));
    if (m_progress)
        m_progress->SetFillAmount(button.progress);
    // The fraction is cut, not rounded: 0.456 gives 45%.
    if (m_progressText)
        m_progressText->SetText(ToText(int(button.progress * 100)) + "%");
    if (button.refresh)
        button.refresh(*m_uiObject);
}

// The callbacks may refresh this button and replace m_button, so both functions hold on to the old one.

void HudButtonView::OnUpdate()
{
    if (!IsVisible())
        return;
    const auto button = m_button;
    if (m_time && button->countdown)
        ShowTimeLeft(*m_time, button->countdown());
    if (button->tick)
        button->tick(*m_uiObject);
}

void HudButtonView::Tap() const
{
    const auto button = m_button;
    if (button->tap)
        button->tap();
}

} // namespace fernhill
