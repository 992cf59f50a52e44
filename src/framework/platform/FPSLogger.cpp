/*
 * Counts the frames while the display is on and writes their rate, beside the screen's own, into
 * the label about ten times a second.
 */
#include "framework/platform/FPSLogger.h"

#include "engine/base/values/Text.h"
#include "engine/device/Device.h"

namespace fernhill {

namespace {
constexpr double UpdateShowDeltaTime = 0.1; // seconds
}

void FPSLogger::OnStart()
{
    m_LastUpdateShowTime = GetWorld().Time().RealTime();
    if (m_showFPS)
        ShowFPS = true;
}

void FPSLogger::OnUpdate()
{
    // Follows the static switch each frame, before the early return, so that switching off hides
    // the label too.
    if (m_text && m_text->GetNode().IsActive() != ShowFPS)
        m_text->GetNode().SetActive(ShowFPS);
    if (!ShowFPS)
        return;

    ++m_FrameUpdate;
    const double now = GetWorld().Time().RealTime();
    const double passed = now - m_LastUpdateShowTime;
    if (passed < UpdateShowDeltaTime)
        return;
    // 7 frames in 0.125 seconds show as 56.
    if (m_text)
        m_text->SetText(Format("{0} / {1}", int(m_FrameUpdate / passed), Device::DisplayRate()));
    m_LastUpdateShowTime = now;
    m_FrameUpdate = 0;
}

} // namespace fernhill
