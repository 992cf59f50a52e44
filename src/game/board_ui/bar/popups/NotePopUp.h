#pragma once

#include "ui/windows/UIWindow.h"

#include <deque>

namespace fernhill {

// Base of the board's small windows: the back key and the named buttons close them.
class NotePopUp : public UIWindow {
public:
    std::string GetUIName() const final { return m_uiName; }

protected:
    NotePopUp(const char* uiName, std::initializer_list<const char*> closeButtons);

    void OnCreate() override; // call it when overriding it
    void OnBackKey() override { CloseThis(); }

private:
    const char* m_uiName;
    std::deque<Child<Button>> m_closeButtons;
};

// A note that a tap anywhere closes; a pulsing line says so.
class TapToContinuePopUp : public NotePopUp {
protected:
    explicit TapToContinuePopUp(const char* uiName) : NotePopUp(uiName, {"UnderBtn"}) {}

private:
    void OnPreShow() override;

    Child<Node> m_continueObj{this, "Continue"};
};

// A note whose idle effect plays only while the window stands still.
class SparklingPopUp : public NotePopUp {
protected:
    using NotePopUp::NotePopUp;

    void OnPreShow() override { m_effect->SetActive(false); } // call it when overriding it

private:
    void OnShowOver() override { m_effect->SetActive(true); }
    void OnPreHide() override { m_effect->SetActive(false); }

    Child<Node> m_effect{this, "UIEffect_container_Idle"};
};

} // namespace fernhill
