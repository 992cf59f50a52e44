#pragma once

#include "engine/scene/Component.h"
#include "framework/Engine.h"

namespace fernhill {

// Shows the player's pocket money on the text beside it, also after a purchase.
class PurseText final : public Component {
    COMPONENT(PurseText, Component)

    void OnCreate() override;
    void OnEnable() override { Refresh(); }
    void Refresh() const;
};

} // namespace fernhill
