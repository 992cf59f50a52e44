#pragma once

#include "engine/device/Input.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/RectTransform.h"

namespace fernhill::engine {

// Shows the interface below its node: parts cover those before them in the tree. The canvas fills its camera;
// its scaler makes the reference size (1080 x 2400) fit.
class Canvas final : public Component {
public:
    Ref<Camera> GetCamera() const;
    void SetCamera(Ref<Camera> camera);
    Vec2 ReferenceSize() const;
    void SetReferenceSize(Vec2 size, float match = 0.5f); // match 0 = fits the width, 1 = the height
    float ScaleFactor() const;                            // screen pixels per interface unit
    Vec2 Size() const;                                    // in interface units

    int Order() const;                     // among canvases and the camera's world pictures
    void SetOrder(int order);              // also on a canvas inside another: its part is drawn apart
    bool TakesTouches() const;
    void SetTakesTouches(bool takes);

    // The topmost part that takes touches under a screen point; none when there is none.
    static Ref<Node> At(const World& world, Vec2 screen);
    static bool IsOver(const World& world, Vec2 screen) { return bool(At(world, screen)); }
};

// Fades, greys or switches off a whole branch.
class CanvasGroup final : public Component {
public:
    float Alpha() const;
    void SetAlpha(float alpha);
    bool IsInteractable() const;
    void SetInteractable(bool interactable);
    bool BlocksTouches() const;
    void SetBlocksTouches(bool blocks);
};

// Who wants touches: found upwards from the part under the finger. Return true to take the event.
class TouchTarget {
public:
    virtual ~TouchTarget() = default;
    virtual bool OnPress(const Finger&) { return false; }
    virtual void OnRelease(const Finger&) {}
    virtual void OnClick(const Finger&) {}
    virtual bool OnBeginDrag(const Finger&) { return false; }
    virtual void OnDrag(const Finger&) {}
    virtual void OnEndDrag(const Finger&) {}
    virtual bool OnScroll(Vec2) { return false; }
};

// Brings fingers to the interface: joins the Input stage after the gestures.
class TouchRouter final : public Object {
public:
    TouchRouter(World& world, Input& input);
    // Gives a running drag to another target: nested scroll views share one by axis.
    void PassDrag(const Finger& finger, Ref<Component> to);
    void Cancel();
};

} // namespace fernhill::engine
