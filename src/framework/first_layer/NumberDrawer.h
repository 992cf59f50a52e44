#pragma once

#include "engine/base/Callback.h"
#include "engine/scene/Component.h"
#include "framework/Engine.h"

namespace fernhill::first_layer {

// A whole number that rolls towards a new one: in large steps while it is far away, one by one at the end.
// This one only counts; others show it.
class NumberDrawer : public Component {
public:
    NumberDrawer() : Component(Updates) {}

    int GetNumber() const { return m_curNumber; }
    virtual void SetNumberRapid(int number) { m_curNumber = number; } // at once
    void SetNumber(int number, float duration);                       // ignored when it rolls or has rolled there
    void SetSpaceNumber(int numberFrom, int numberTo, float duration);
    virtual void SetNumberX(int number);                              // "x12"; needs one more digit than the number
    virtual void SetEnable(bool enable) { (void)enable; }
    virtual void SetAlpha(float alpha) { (void)alpha; }

    Callback<> OnNumberChangeFinished; // once, when a roll has reached its end or was broken off

protected:
    explicit NumberDrawer(int nothingYet) : Component(Updates), m_curNumber(nothingYet) {}

    int m_curNumber = -1;

private:
    COMPONENT(NumberDrawer, Component)
    void OnUpdate() override;
    void Roll(int target, float duration);

    int m_targetNumber = -1;
    float m_duration = 0;
    double m_lastChangeTime = 0; // real time, so that a paused game doesn't stop it
    bool m_isRolling = false;
};

} // namespace fernhill::first_layer
