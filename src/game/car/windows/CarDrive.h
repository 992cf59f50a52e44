#pragma once

#include <array>

namespace fernhill {

// The drive in the car window as numbers: speed, zoom and where the landscape's panels are. The window steps and shows
// it.
//
//     Wait > ScaleTo > Start > Running [> Acceleate > AniAcceleate > Running] > AniScaleTo > Running > Finish
class CarDrive {
public:
    enum class AniState { Wait, ScaleTo, Start, Running, Acceleate, AniAcceleate, AniScaleTo, Finish };
    enum class Event { None, ZoomedOut, Cruising, SlowedDownAtGoal, Arrived };

    static constexpr int Panels = 3;
    static constexpr float Cruise = 100, CloseUp = 1.5f;

    // Panels side by side; one that has left the view goes round to the other end.
    struct Layer {
        float width, pace; // pace: its share of the car's speed
        std::array<float, Panels> x{0, width, 2 * width};
    };

    void Park() { Enter(AniState::Wait, CloseUp); }
    void Depart() { Enter(AniState::ScaleTo, CloseUp); }
    void Drive() { Enter(AniState::Running, 1); }
    void SpeedUp() { Enter(AniState::Acceleate, 1); }
    void Approach(); // chooses the scene panel that shows the destination

    Event Step(float seconds, bool isBack);

    AniState State() const { return m_stateAni; }
    bool IsChangingSpeed() const;
    bool IsSpeeding() const { return m_stateAni == AniState::Acceleate || m_stateAni == AniState::AniAcceleate; }
    int DestinationPanel() const { return m_nImageIndexScene; } // -1 until it approaches
    float Speed() const { return m_fCarV; }
    float Zoom() const { return m_zoom; }
    float Distance() const { return m_distance; } // that the road has moved

    Layer sky{810, 0.6f}, scene{683, 1.3f}, road{810, 2};

private:
    void Enter(AniState state, float zoom);
    bool Ramp(float& value, float from, float to, float duration) const; // true at its end
    Event StepState(bool isBack);
    void Scroll(float distance);

    AniState m_stateAni = AniState::Wait;
    float m_tickAni = 0; // seconds in this state
    float m_fCarV = Cruise, m_zoom = 1, m_distance = 0;
    int m_nImageIndexScene = -1;
};

} // namespace fernhill
