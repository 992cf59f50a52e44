#pragma once

#include "engine/draw/Sprite.h"
#include "engine/scene/Component.h"
#include "framework/Engine.h"

namespace fernhill {

// Frees the memory of some pictures at once, instead of a few seconds after they were last drawn.
class ResourceUnloadMark final : public Component {
public:
    // --- Nobody uses this yet: for large pictures that are seen once, on devices with little memory.
    void Unload() const;

private:
    COMPONENT(ResourceUnloadMark, Component, FIELD(m_texture, "texture"), FIELD(m_atlas, "atlas"))

    std::vector<Sprite> m_texture;
    std::vector<std::string> m_atlas;
};

} // namespace fernhill
