#pragma once

#include "engine/canvas/Graphic.h"
#include "framework/Engine.h"

namespace fernhill {

enum class TypewriterState : int32_t { Completed, Outputting, Interrupted };

// Reveals its label's text letter by letter. Each output's callback runs once, with the state that ended it.
class Typewriter final : public Component {
public:
    Typewriter() : Component(Updates) {}

    void OutputText(Callback<TypewriterState> onOutputEnd = {}); // the label's current text
    void OutputText(std::string_view text, Callback<TypewriterState> onOutputEnd = {});
    void CompleteOutput(); // shows the rest at once
    TypewriterState State() const { return m_state; }

    // --- Nobody uses these yet: for an editor of texts that are written letter by letter.
    uint8_t OutputCount() const { return _outputCount; }
    uint8_t OutputSpeed() const { return _outputSpeed; }
    uint8_t FadeRange() const { return _fadeRange; }
    // A change completes what is being written.
    void SetOutputSpeed(uint8_t speed) { Set(_outputSpeed, speed); } // steps a second
    void SetFadeRange(uint8_t range) { Set(_fadeRange, range); }     // letters that fade in side by side; 0 = no fading

private:
    COMPONENT(Typewriter, Component, FIELD(_outputCount, "count"), FIELD(_outputSpeed, "speed"),
              FIELD(_fadeRange, "fadeRange"))

    void OnUpdate() override;
    void OnDisable() override;
    void Set(uint8_t& field, uint8_t value);
    void End(TypewriterState state);
    bool ShowBand(float steps); // false while its last letter isn't fully there

    uint8_t _outputCount = 1, _outputSpeed = 20, _fadeRange = 10;
    TypewriterState m_state = TypewriterState::Completed;
    Callback<TypewriterState> _outputEndCallback;
    Ref<Label> _textComponent;
    float m_timer = 0; // since the last step
    int m_head = 0;    // the newest letter
};

// Writes its label's text at an even pace while the text is opaque.
class TextMeshWriterEffect final : public Component {
public:
    TextMeshWriterEffect() : Component(Updates) {}

    Callback<> onFinished;

    // --- Nobody uses these yet: for texts that write themselves while they fade in.
    void StartEffect();
    void Finish(); // shows the rest at once
    void Reset();  // stops and empties the text

private:
    COMPONENT(TextMeshWriterEffect, Component, FIELD(charsPerSecond, "every"), FIELD(delay, "delay"))

    void OnUpdate() override;

    float charsPerSecond = 0.2f; // despite the name: seconds per letter
    float delay = 0, timer = 0;
    int currentPos = 0;
    bool isActive = false;
};

} // namespace fernhill
