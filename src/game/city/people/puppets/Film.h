#pragma once

#include "engine/draw/Sprite.h"
#include "engine/scene/Camera.h"
#include "framework/Engine.h"

namespace fernhill {

// The texture into which a render space's camera draws, as a sprite for the map. The sprite always measures what the
// camera sees; the texture has only as many pixels as the screen needs, which is quicker and doesn't flicker.
class Film {
public:
    static constexpr float PixelsPerMapUnit = 2; // of the pictures that are filmed

    // Makes the texture, or another one when the map's zoom or the window asks for that. True when the sprite is new.
    bool Fit(Camera& camera, Vec2 largestSize, const std::string& name);
    void Release();
    // Once a frame. Switching between textures is dear without a graphics card, so on a quick display a picture is
    // taken every second frame, by half of the films at a time, unless it is needed in each.
    void Shoot(bool isNeededEachFrame) const;

    const Sprite& GetSprite() const { return m_sprite; } // none while there is no texture

private:
    Ref<Camera> m_camera;
    Sprite m_sprite;
    static inline int s_count = 0;
    int m_turn = s_count++;
};

} // namespace fernhill
