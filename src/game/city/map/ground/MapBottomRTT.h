#pragma once

#include "engine/draw/Painter.h"
#include "engine/scene/Camera.h"
#include "framework/Engine.h"

namespace fernhill {

// The ground is drawn by the camera beside this into a texture somewhat larger than the screen. Panning only shifts
// that texture; when the view leaves it, only the strip that is missing is drawn. It is redrawn after a zoom and on
// request.
class MapBottomRTT final : public Component {
public:
    static constexpr char LayerName[] = "MapBottom"; // of all that is drawn into it

    void RenderOneFrame() { m_isStale = true; }
    void SetEnable(bool b) { m_isAlwaysDrawn = b && hasAnimations; }

    void UpdateCameraPos(Vec2 pos); // every frame, with the map camera's place
    void ReleaseRenderTexture();

    // --- Nobody uses this yet: for effects that must cover all of the ground that is drawn.
    float GetSize() const { return m_halfCovered.y; }

private:
    COMPONENT(MapBottomRTT, Component, bottomSprite, bottomCamera, hasAnimations)

    void OnDisable() override { ReleaseRenderTexture(); }
    void CreateRenderTexture(Vec2 size);
    Vec2 CalcSize() const;
    void Redraw(Vec2 pos);
    bool Follow(Vec2 offset, bool isUpright);
    void Film(Box part);

    Ref<SpriteRenderer> bottomSprite;
    Ref<Camera> bottomCamera;
    bool hasAnimations = true; // false when nothing on its layer ever moves: SetEnable then costs nothing

    std::shared_ptr<RenderTexture> renderTexture;
    Vec2 m_centre, m_halfCovered;          // what the texture shows, in map units
    float m_drawnSize = 0, m_lastSize = 0; // of the map camera: at the last redraw, in the last frame
    bool m_isStale = true, m_isAlwaysDrawn = false;
};

} // namespace fernhill
