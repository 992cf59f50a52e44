#pragma once

#include "engine/scene/ClipPlayer.h"
#include "framework/Engine.h"

namespace fernhill {

// Lets the clips on its node run faster and slower along a curve.
class AnimationSpeed final : public Component {
public:
    AnimationSpeed() : Component(Updates) {}

    void SetAnimSpeed(float speed);

    // --- Nobody uses these yet: for animations as long as a way at a given speed.
    AnimationSpeed& SetDurationByArea(float speed, float area); // the time that this distance takes at this speed
    void ResetAnim();                                           // rewinds and pauses
    void Play(std::string_view animName = {});                  // empty = the default clip
    AnimationSpeed& SetDuration(float duration);
    AnimationSpeed& OnAllComplete(Completion onAllComplete); // of the next run
    float DefiniteIntegralCurve() const;                     // the area below the curve

private:
    COMPONENT(AnimationSpeed, Component, FIELD(m_curve, "curve"), FIELD(m_duration, "duration"))
    void OnStart() override;
    void OnUpdate() override;
    void OnDisable() override { End(); }
    bool FindAnim();
    void End();

    std::vector<CurveKey> m_curve; // speed over the share of the duration
    float m_duration = 1;
    Ref<ClipPlayer> m_anim;
    bool m_play = false;
    double m_startTime = 0;
    Completion m_onAllComplete;
};

// Synchronises a looping clip with all others of its kind whenever its node is enabled.
class AnimSyncPlayTime final : public Component {
    COMPONENT(AnimSyncPlayTime, Component)
    void OnStart() override { m_anim = GetNode().Get<ClipPlayer>(); }
    void OnEnable() override;

    Ref<ClipPlayer> m_anim;
};

// How a camera goes to what it shows, and back.
class CameraFocusCurve final : public Component {
public:
    float focusDuration = 0.5f, backDuration = 0.5f;
    std::vector<CurveKey> focusCurve{{0, 0, 1, 1}, {1, 1, 1, 1}}, backCurve = focusCurve;

private:
    COMPONENT(CameraFocusCurve, Component, FIELD(focusDuration, "focusDuration"), FIELD(focusCurve, "focusCurve"),
              FIELD(backDuration, "backDuration"), FIELD(backCurve, "backCurve"))
};

} // namespace fernhill
