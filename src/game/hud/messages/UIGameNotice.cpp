/*
 * Holds its button back until the reading time is over, counting frame time in OnUpdate; each
 * showing and each SetData starts the count anew.
 */
#include "game/hud/messages/UIGameNotice.h"

namespace fernhill {

namespace {
constexpr float ReadingTime = 5;
}

void UIGameNotice::OnCreate()
{
    m_buttonSure->OnClick([this] { SafeCall(m_onSure); });
}

void UIGameNotice::SetData(std::string_view tips, Callback<> onSure)
{
    m_textTips->SetText(tips);
    m_onSure = std::move(onSure);
    m_duration = 0;
    ShowWait();
}

void UIGameNotice::OnPreShow()
{
    m_duration = 0;
    ShowWait();
}

void UIGameNotice::OnUpdate()
{
    if (m_duration >= ReadingTime)
        return;
    m_duration += Frame::Current().Time().Delta();
    ShowWait();
}

void UIGameNotice::ShowWait()
{
    const bool isRead = m_duration >= ReadingTime;
    m_buttonSure->SetInteractable(isRead);
    // The seconds are cut to whole ones: 0.5 s in, 4.5 are left and it says "4s".
    m_buttonText->SetText(isRead ? "Ok" : ToText(int(ReadingTime - m_duration)) + "s");
}

} // namespace fernhill
