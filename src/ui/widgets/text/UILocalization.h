#pragma once

#include "engine/canvas/Graphic.h"
#include "framework/Engine.h"

namespace fernhill {

namespace first_layer {

// Writes the text of a key into the label on its node, on creation and on every language change. A text set by code
// stays until the next change.
class UILocalization : public Component {
public:
    enum class ForceSetTextState : int32_t { NONE, AWAKE, SETBYCODE, CHANGE_LANGUAGE };

    void RefreshText(ForceSetTextState nForceSetTextState = ForceSetTextState::NONE);

private:
    COMPONENT(UILocalization, Component, FIELD(m_key, "key"))
    void OnCreate() override;
    void OnLanguageChange() { RefreshText(ForceSetTextState::CHANGE_LANGUAGE); }

    std::string m_key; // empty: the text is left alone
};

} // namespace first_layer

// The same; a refresh also replaces what code has written.
class UILocalization final : public first_layer::UILocalization {
public:
    // --- Nobody uses this yet: for a label that gets its own text back after code has written another.
    void RefreshText() { first_layer::UILocalization::RefreshText(ForceSetTextState::CHANGE_LANGUAGE); }

private:
    COMPONENT(UILocalization, first_layer::UILocalization)
};

// Shows a picture that is another one in each language.
class ImageLocalization final : public Component {
public:
    void RefreshImage();

private:
    COMPONENT(ImageLocalization, Component, FIELD(m_key, "key"))
    void OnCreate() override;

    std::string m_key;
};

} // namespace fernhill
