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
    // Call it once a frame. Drawing into textures costs a lot without a graphics card, so a picture is taken only every
    // second frame, unless it is needed in each. All films use the same frames: the others often have nothing to draw.
    void Shoot(bool isNeededEachFrame) const;

    const Sprite& GetSprite() const { return m_sprite; } // none while there is no texture

private:
    Ref<Camera> m_camera;
    Sprite m_sprite;
};

} // namespace fernhill
