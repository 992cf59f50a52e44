#include "game/hud/map/HudButtonView.h"

#include "framework/helpers/AppExtensions.h"
#include "game/hud/widgets/RedDot.h"

namespace fernhill {

void HudButtonView::Refresh()
{
    m_button = m_source();
    SetActive(m_uiObject, m_button.visible);
    if (!m_button.visible)
        return;

    if (m_icon && !m_button.icon.empty())
        SetSprite(m_icon, m_button.icon);
    ShowRedDot(m_dot, m_button.dot);
    SetActive(m_time, bool(m_button.countdown));
    if (m_progress)
        m_progress->SetFillAmount(m_button.progress);
    if (m_progressText)
        m_progressText->SetText(ToText(int(m_button.progress * 100)) + "%");
    if (m_button.refresh)
        m_button.refresh(*m_uiObject);
}

void HudButtonView::OnUpdate()
{
    if (!IsVisible())
        return;
    if (m_timeText && m_button.countdown)
        m_timeText->SetText(m_button.countdown());
    if (const auto tick = m_button.tick) // a copy: it may refresh this button
        tick(*m_uiObject);
}

void HudButtonView::Tap() const
{
    if (const auto tap = m_button.tap) // a copy: it may refresh this button
        tap();
}

} // namespace fernhill
