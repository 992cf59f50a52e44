#pragma once

#include "engine/device/Input.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/RectTransform.h"

namespace fernhill::engine {

class DrawList;

// Draws the interface below its node in tree order, later parts on top. The canvas fills its camera;
// its scaler makes the reference size (1080 x 2400) fit.
class Canvas final : public Component, public Renderer::Layer {
public:
    Canvas();
    ~Canvas() override;

    // The one that was set, else the topmost one that draws into the window and sees this node's layer.
    Ref<Camera> GetCamera() const;
    void SetCamera(Ref<Camera> camera);
    Vec2 ReferenceSize() const { return m_reference; }
    void SetReferenceSize(Vec2 size, float match = 0.5f); // match 0 = fits the width, 1 = the height
    float ScaleFactor() const;                            // screen pixels per interface unit
    Vec2 Size() const;                                    // in interface units

    int Order() const override; // among canvases and the camera's world pictures
    void SetOrder(int order);   // a nested canvas with an order is sorted separately
    bool TakesTouches() const { return m_takesTouches; }
    void SetTakesTouches(bool takes) { m_takesTouches = takes; }
    // Drags, pinches and the wheel go to what lies behind it, such as the map below its markers.
    bool TakesTapsOnly() const { return m_tapsOnly; }

    // The nearest canvas that shows a node; none when there is none.
    static Ref<Canvas> Of(const Node& node);
    // A screen point in the own space of a node that some canvas shows.
    static Vec2 ToLocal(const Node& node, Vec2 screen);
    // What the rectangle of such a node covers on the screen, in pixels.
    static Box OnScreen(const Node& node);

    // The topmost part that takes touches under a screen point; none when there is none.
    static Ref<Node> At(const World& world, Vec2 screen);
    // Whether the gestures that begin there belong to the interface.
    static bool IsOver(const World& world, Vec2 screen);

    void Draw(Painter& painter, const Camera& camera) override;

private:
    COMPONENT(Canvas, Component, FIELD(m_camera, "camera"), FIELD(m_reference, "reference"), FIELD(m_match, "match"),
              FIELD(m_order, "order"), FIELD(m_takesTouches, "touches"), FIELD(m_tapsOnly, "tapsOnly"))
    friend class CanvasTree;
    friend class DrawList;
    friend class DrawListTest;

    void OnEnable() override;
    void OnDisable() override;
    void FindAbove();
    void Fit();                    // follows the camera
    void Join(Ref<Camera> camera); // none = unregisters from the renderer
    bool IsApart() const { return !m_above || m_order; }

    Ref<Camera> m_camera;
    Vec2 m_reference{1080, 2400};
    float m_match = 0.5f;
    std::optional<int> m_order;
    bool m_takesTouches = true, m_tapsOnly = false;

    Ref<Canvas> m_above; // the nearest ancestor canvas
    std::unique_ptr<DrawList> m_list;
    Ref<Renderer> m_renderer; // where it is registered, with that camera
    Ref<Camera> m_joined;
    float m_scaleFactor = 1;
};

// Fades or switches off a whole branch.
class CanvasGroup final : public Component {
public:
    float Alpha() const { return m_alpha; }
    void SetAlpha(float alpha);
    bool IsInteractable() const { return m_interactable; }
    void SetInteractable(bool interactable);
    bool BlocksTouches() const { return m_blocksTouches; }
    void SetBlocksTouches(bool blocks) { m_blocksTouches = blocks; }

private:
    COMPONENT(CanvasGroup, Component, FIELD(m_alpha, "alpha"), FIELD(m_interactable, "interactable"),
              FIELD(m_blocksTouches, "blocks"))
    void OnEnable() override;
    void OnDisable() override;
    void RefreshControls();

    float m_alpha = 1;
    bool m_interactable = true, m_blocksTouches = true;
};

// The combined state of the canvas groups on this node and its ancestors.
float BranchAlpha(const Node& node);
bool BranchIsInteractable(const Node& node);

// Receives touches; searched upwards from the part under the finger. Return true to take the event.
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

// Routes fingers to the interface, in the Input stage after the gestures.
// Each target belongs to one finger at a time; a second one is ignored until it is lifted.
class TouchRouter final : public Object {
public:
    TouchRouter(World& world, Input& input);
    ~TouchRouter() override;

    static Ref<TouchRouter> Of(World& world);
    Input& GetInput() const { return *m_input; }

    // Cancels all fingers that are down.
    void Cancel();

    // A finger went down on this part of the interface, or on none. Open lists and text fields listen.
    Signal<Ref<Node>> OnTouched;

    // How far a finger moves before a press becomes a drag, in interface units.
    static constexpr float DragThreshold = 14;

private:
    struct Touch;

    void Step();
    void Down(Touch& touch, const Finger& finger);
    void Move(Touch& touch, const Finger& finger);
    void Up(Touch& touch, const Finger& finger);
    void Scroll(Vec2 steps, Vec2 place);
    void Release(Touch& touch, const Finger& finger);
    bool IsHeld(const Component& target, const Touch& by) const;
    template <class Ask>
    Ref<Component> Offer(Ref<Node> from, Ask ask);

    World& m_world;
    Ref<Input> m_input;
    std::vector<Touch> m_touches;
    Subscription m_scroll;
};

} // namespace fernhill::engine
