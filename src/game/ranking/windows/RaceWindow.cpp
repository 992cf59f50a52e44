/*
 * Fills a window from the running race's binder and keeps its countdown current. Without a race,
 * OnPreShow fills nothing, and OnUpdate closes a window that had shown one.
 */
#include "game/ranking/windows/RaceWindow.h"

#include "engine/base/time/FrameTime.h"
#include "game/ranking/windows/ChangeSkinMono.h"

namespace fernhill {

void RaceWindow::OnPreShow()
{
    if (!HasRace())
        return;
    if (TitleTxt)
        TitleTxt->SetText(Binder().GetSkinStr("UI_Title"));
    Binder().ChangeSkinImage(transform);
    m_hasShownRace = true;
    ShowRace();
}

// The flag falls with the close, so each show is closed once; while the window isn't active, the
// flag stays for later.
void RaceWindow::CloseIfOpen()
{
    if (Activite() && std::exchange(m_hasShownRace, false))
        CloseThis();
}

void RaceWindow::OnUpdate()
{
    if (!HasRace())
        return CloseIfOpen(); // it was covered when the race ended
    const double now = FrameTime();
    if (now < m_time)
        return;
    // The text is renewed about once a second, not in each frame.
    m_time = now + 1;
    if (TextRefreshCd)
        TextRefreshCd->SetText(Binder().CountdownText(TimeLeft()));
}

void RaceWindow::SetSkinImage(Image& image, const std::string& name) const
{
    ChangeSkinMono::SetSkinSprite(image, Binder().GetSkinImage(name));
}

} // namespace fernhill
