#pragma once

#include "engine/canvas/Graphic.h"
#include "game/core/text/Localization.h"

namespace fernhill {

// Writes the text of a key, with its placeholders filled, into the label on its node: once, when it is created.
class LocalizeUGUI final : public Component {
    COMPONENT(LocalizeUGUI, Component, FIELD(m_key, "key"))

    void OnCreate() override
    {
        if (const Ref<Label> label = GetNode().Get<Label>())
            label->SetText(Localization::Get(m_key));
    }

    std::string m_key;
};

} // namespace fernhill
