#pragma once

#include "engine/canvas/Controls.h"

namespace fernhill::engine {

// Darkens the button or field under the mouse a little.
class Hover {
public:
    void Follow(const World& world); // once a frame

private:
    void Light(Ref<Control> control);

    std::pair<std::optional<Vec2>, uint64_t> m_seen; // the mouse and the world's changes, as last followed
    Ref<Control> m_control;
    Ref<Graphic> m_shaded;
    Color m_before, m_shown;
};

} // namespace fernhill::engine
