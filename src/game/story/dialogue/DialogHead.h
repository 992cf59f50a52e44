#pragma once

#include "engine/canvas/Graphic.h"
#include "engine/scene/Tween.h"
#include "framework/Engine.h"

namespace fernhill {

// One portrait slot of the dialogue box. The speaker is large and bright; a listener is smaller and tinted.
class DialogHead final : public Component {
public:
    bool Show(const std::string& portrait); // a template; without it the slot is empty and the answer is false
    void SetSpeaking(bool speaks);
    void Exchange(Callback<> whileHidden); // fades out, calls back and fades in

private:
    COMPONENT(DialogHead, Component, holder, rim, listenerTint, speakerRim, listenerScale)

    void SetLight(float light);

    Ref<Node> holder;
    Ref<Image> rim;
    Color listenerTint, speakerRim;
    float listenerScale = 1;

    float m_light = 0; // 0 = listens, 1 = speaks
    Tween m_lighting, m_exchange;
};

} // namespace fernhill
