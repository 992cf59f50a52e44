#pragma once

#include "engine/device/Input.h"
#include "engine/scene/Camera.h"
#include "engine/scene/Tween.h"
#include "game/city/map/camera/Glide.h"
#include "game/city/map/camera/MapBound.h"

namespace fernhill {

class PressableObject;
class UIWindow;

// Moves the map camera: drags pan it and glide on, pinch and wheel zoom, taps and long presses go to the object under
// the finger. In story mode scripts place the camera and the bounds don't apply.
class MapDrag final : public Component {
public:
    MapDrag() : Component(Updates | LateUpdates) {}

    static constexpr float zoomFactor = 1;
    static constexpr bool IsUseZoomInStory = false;

    void Init(); // after each map load

    // --- Zoom
    static float UsualZoom(); // a landscape screen comes closer
    float zoom = 1;           // the camera's size is zoom x the table's default size
    void UpdateZoom();        // applies `zoom`
    bool ChangeZoom(float z); // adds z; true when a limit stopped it
    void ZoomTo(float size, float time, Completion done);
    void SetZoomLocked(bool locked) { m_isZoomLocked = locked; }
    float GetMapCameraSize() const { return _mapCamera->HalfHeight(); }
    float ComingCameraSize() const { return m_zoomTween.IsRunning() ? m_zoomGoal : GetMapCameraSize(); }
    float GetZoomDelta() const;

    // --- Place
    void SetStoryMode(bool b);
    void SetIgnoresEdge(bool ignores, float returnTime = 0);      // while a window covers one side of the map
    void SetCameraCenter(Vec2 center);                            // the camera goes to -center
    void MoveTo(Vec2 point, float seconds, Completion done = {}); // an eased move that any touch on the map ends
    void UpdateToCurrentCamera();                                 // ends a glide or move: the camera stays where it is
    void RefreshMapBound();
    bool IsGliding() const { return m_glide.IsRunning(); }
    bool IsNearScreen(Vec3 world) const; // within a quarter of a screen beyond each edge

    // --- The ground texture keeps redrawing for so many seconds
    void ClickDynamicBuild(float sec);
    bool IsPlayingDynamicBuildAnim() const;

    Ref<PressableObject> PressableAt(Vec2 screen) const; // the one drawn in front; none behind a marker

private:
    COMPONENT(MapDrag, Component, mapBound, ignorEdge, farthest)

    struct Touch {
        int finger = 0;
        Vec2 startPos;
        Ref<UIWindow> window; // that was open then
        float time = 0;
        bool isLongTapCancled = false;
        bool isSwipe = false, isPinch = false;
        Vec2 velocity; // of the finger, in map units a second
    };

    void OnStart() override;
    void OnDisable() override;
    void OnUpdate() override;
    void OnLateUpdate() override;

    bool TakesInput() const;
    void OnTouchDown(const Finger& finger);
    void OnTouchMove(const Finger& finger);
    void OnTouchUp(const Finger& finger);
    void OnPinch(float factor, Vec2 centre);
    void CancelLongTap();
    void TimeLongTap(float seconds);
    void StopMoving();
    Vec2 Position() const;
    void SetPosition(Vec2 position);
    Vec2 HalfView() const;
    Vec2 Confine(Vec2 camera, Vec2 halfView) const;
    void UpdateView();

    Ref<MapBound> mapBound;
    bool ignorEdge = false;
    float farthest = 0; // the camera's largest size on this map; 0 takes the table's

    Ref<Camera> _mapCamera;
    std::vector<Subscription> m_input;
    std::optional<Touch> m_touch;
    Glide m_glide;
    Tween m_zoomTween, m_moveTween;
    float m_zoomGoal = 0; // of m_zoomTween
    bool storyMode = false, m_isZoomLocked = false;
    double rttCameraRefreshTillTime = 0;
};

} // namespace fernhill
