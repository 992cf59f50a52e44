/*
 * Fills a message window with texts, callbacks and one of three button layouts. Set prepares
 * everything and shows the sprites on the buttons; SetButtonText then replaces them with labels,
 * so it must come after Set.
 */
#include "game/city/windows/MapUIMessageBox.h"

#include "game/core/text/Localization.h"

namespace fernhill {

void MapUIMessageBox::OnCreate()
{
    // Set places the buttons from these stored positions, so repeated calls with different modes
    // do not add up.
    m_leftBtnPos = m_leftBtn->GetNode().Position();
    m_rightBtnPos = m_rightBtn->GetNode().Position();
    m_leftBtn->OnClick([this] {
        m_left();
        CloseThis();
    });
    m_rightBtn->OnClick([this] {
        m_right();
        CloseThis();
    });
    m_midBtn->OnClick([this] {
        CloseThis();
        // The callback is taken out of the member before it runs, so it can call Set on this box
        // without replacing itself. Unlike the side buttons, this one closes the window first.
        std::exchange(m_left, nullptr)();
    });
}

void MapUIMessageBox::Set(std::string_view msg, Callback<> leftFunc, Callback<> rightFunc, ButtonMode mode,
                          std::string_view title)
{
    m_left = std::move(leftFunc);
    m_right = std::move(rightFunc);
    m_message->SetText(Localization::Get(msg));
    SetTitle(title);

    const bool isSwapped = mode == ButtonMode::LeftOk_RightCancle;
    m_leftBtn->GetNode().SetPosition(isSwapped ? m_rightBtnPos : m_leftBtnPos);
    m_rightBtn->GetNode().SetPosition(isSwapped ? m_leftBtnPos : m_rightBtnPos);
    m_leftBtn->GetNode().SetActive(mode != ButtonMode::JustOK);
    m_rightBtn->GetNode().SetActive(mode != ButtonMode::JustOK);
    m_midBtn->GetNode().SetActive(mode == ButtonMode::JustOK);
    ShowLabels(false);
}

void MapUIMessageBox::SetButtonText(std::string_view left, std::string_view right)
{
    m_leftLabel->SetText(Localization::Get(left));
    m_rightLabel->SetText(Localization::Get(right));
    ShowLabels(true);
}

void MapUIMessageBox::SetTitle(std::string_view title)
{
    m_title->SetText(Localization::Get(title));
}

void MapUIMessageBox::ShowLabels(bool shown)
{
    m_leftLabel->GetNode().SetActive(shown);
    m_rightLabel->GetNode().SetActive(shown);
    m_leftSprite->SetActive(!shown);
    m_rightSprite->SetActive(!shown);
}

void MapUIMessageBox::OnBackKey()
{
    // When the flag is off, the key does nothing and the window stays.
    if (m_CanPopByBackKey)
        CloseThis();
}

} // namespace fernhill
