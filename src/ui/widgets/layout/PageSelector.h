#pragma once

#include "engine/canvas/Controls.h"
#include "engine/scene/Tween.h"
#include "framework/Engine.h"

namespace fernhill {

// A bar of five tabs, "Btn1" to "Btn5": the chosen one is wider, stands higher and shows its "Text".
class PageSelector final : public Component {
public:
    void Init();
    int CurIndex() const { return m_curIndex; }
    bool IsMoving() const { return m_move.IsRunning(); }

    // --- Nobody uses this yet: for tabs that are chosen by code.
    bool CanClickBtn(int index); // selects it; false for the current tab and while tabs move

private:
    COMPONENT(PageSelector, Component, FIELD(m_curIndex, "page"), FIELD(m_moveDuration, "seconds"),
              FIELD(m_bigItemTime, "bigItem"), FIELD(m_deltaY, "chosenY"), FIELD(m_btnPosY, "otherY"))
    void OnStart() override { Init(); }
    void StartMove();
    float PlaceOf(int index) const;

    std::array<Ref<Button>, 5> m_buttons;
    int m_curIndex = 2;
    float m_moveDuration = 0.2f;
    float m_bigItemTime = 1.57f; // how many times as wide the chosen one is
    float m_deltaY = 10, m_btnPosY = -35;
    Tween m_move;
};

} // namespace fernhill
