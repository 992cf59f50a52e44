#include "game/board_ui/bar/popups/NotePopUp.h"

#include "ui/animation/AgileManager.h"

namespace fernhill {

NotePopUp::NotePopUp(const char* uiName, std::initializer_list<const char*> closeButtons) : m_uiName(uiName)
{
    for (const char* name : closeButtons)
        m_closeButtons.emplace_back(this, name);
}

void NotePopUp::OnCreate()
{
    for (const Child<Button>& button : m_closeButtons)
        button->OnClick([this] { OnBackKey(); });
}

// Hiding the window ends the loop, so each showing starts it.
void TapToContinuePopUp::OnPreShow()
{
    AgileManager::Mode2("UIGameWin_TextAlpha", m_continueObj)->Play();
}

} // namespace fernhill
