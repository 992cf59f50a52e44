#pragma once

#include "engine/scene/Component.h"

namespace fernhill::engine {

// On a camera: in a small window its pictures may be softer, since it shows so many large ones that all at full size
// would take too much memory.
class ThriftyView final : public Component {
    COMPONENT(ThriftyView, Component)
};

} // namespace fernhill::engine
