#pragma once

#include "ui/windows/UI.h"

namespace fernhill {

// A message with one or two buttons, among the map's windows. Texts are given by their keys. Nobody uses it yet: for a
// question that a script asks.
class MapUIMessageBox final : public UI {
public:
    enum class ButtonMode { LeftOk_RightCancle, LeftCancel_RightOK, JustOK };

    // The only button of `JustOK` runs `leftFunc`.
    void Set(std::string_view msg, Callback<> leftFunc, Callback<> rightFunc, ButtonMode mode, std::string_view title);
    void SetButtonText(std::string_view left, std::string_view right); // instead of their marks
    void SetTitle(std::string_view title);

    // --- Nobody uses this yet: for a question that must be answered.
    void SetCanPopByBackKey(bool b) { m_CanPopByBackKey = b; }

private:
    std::string GetUIName() const override { return "MapUIMessageBox"; }
    void OnCreate() override;
    void OnBackKey() override;

    void ShowLabels(bool shown);

    Child<Label> m_message{this, "MessageLabel"}, m_title{this, "Title"};
    Child<Button> m_leftBtn{this, "LeftBtn"}, m_midBtn{this, "MidBtn"}, m_rightBtn{this, "RightBtn"};
    Child<Node> m_leftSprite{this, "LeftBtnSprite"}, m_rightSprite{this, "RightBtnSprite"};
    Child<Label> m_leftLabel{this, "LeftBtnLabel"}, m_rightLabel{this, "RightBtnLabel"};

    Callback<> m_left, m_right;
    Vec3 m_leftBtnPos, m_rightBtnPos; // as laid out
    bool m_CanPopByBackKey = true;
};

} // namespace fernhill
