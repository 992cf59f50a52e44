/*
 * Runs the waiting window around one deadline, m_timeOutTime. SetTimeOut arms it and the update
 * watches it; once it has passed, the second message and the cancel button appear. Cancelling,
 * hiding or making way for the store disarms it.
 */
#include "game/shop/store/UIWaitting.h"

#include "engine/base/time/FrameTime.h"
#include "framework/states/StateUI.h"
#include "game/core/text/Localization.h"

namespace fernhill {

void UIWaitting::OnCreate()
{
    btnCancel->OnClick([this] { OnCancel(); });
    SetActive(btnCancel, false);
}

void UIWaitting::ShowNormal()
{
    normalBoard->SetActive(true);
    SetActive(underMessage, false);
    SetActive(btnCancel, false);
    topMessage->SetText(Localization::Get("UIWaiting_Tip_0"));
    Windows().Show(Ref(this));
}

void UIWaitting::SetTimeOut(float seconds)
{
    m_timeOutTime = RealTime() + seconds;
}

void UIWaitting::MakeWayForStore()
{
    m_timeOutTime = 0;
    normalBoard->SetActive(false);
}

void UIWaitting::UpdateTimeOut()
{
    if (m_timeOutTime == 0 || RealTime() <= m_timeOutTime)
        return;
    // Disarmed first, so the button is brought up once and not again at every later frame.
    m_timeOutTime = 0;
    SetActive(underMessage, true);
    SetActive(btnCancel, true);
}

void UIWaitting::OnCancel()
{
    m_timeOutTime = 0;
    Windows().Hide(Ref(this));
}

} // namespace fernhill
