#include "framework/first_layer/NumberDrawer.h"

#include "engine/scene/World.h"

namespace fernhill::first_layer {

void NumberDrawer::SetNumber(int number, float duration)
{
    if (number == m_targetNumber)
        return;
    if (duration > 0)
        return Roll(number, duration);

    const bool wasRolling = std::exchange(m_isRolling, false);
    SetNumberRapid(number);
    if (wasRolling) {
        m_targetNumber = number; // it may be sent to where it never came
        SafeCall(OnNumberChangeFinished);
    }
}

void NumberDrawer::SetSpaceNumber(int numberFrom, int numberTo, float duration)
{
    if (numberFrom == numberTo)
        return;
    SetNumberRapid(numberFrom);
    Roll(numberTo, duration);
}

// A leading 1 holds the place of the sign.
void NumberDrawer::SetNumberX(int number)
{
    int64_t sign = 10;
    while (sign <= number)
        sign *= 10;
    if (sign + number <= INT_MAX)
        SetNumberRapid(int(sign + number));
}

void NumberDrawer::Roll(int target, float duration)
{
    m_targetNumber = target;
    m_duration = duration;
    m_lastChangeTime = GetWorld().Time().RealTime();
    m_isRolling = true;
}

// The time starts anew with every change, so the steps become smaller and slower.
void NumberDrawer::OnUpdate()
{
    if (!m_isRolling)
        return;
    const double now = GetWorld().Time().RealTime();
    const double share = m_duration > 0 ? std::min(1.0, (now - m_lastChangeTime) / m_duration) : 1;
    const int number = int(m_curNumber + share * (double(m_targetNumber) - m_curNumber));
    if (number != m_curNumber) {
        m_lastChangeTime = now;
        SetNumberRapid(number);
    }
    if (number == m_targetNumber) {
        m_isRolling = false;
        SafeCall(OnNumberChangeFinished);
    }
}

} // namespace fernhill::first_layer
