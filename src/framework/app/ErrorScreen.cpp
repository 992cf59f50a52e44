/*
 * Builds a message screen from plain nodes in a scene of its own: one camera, one canvas, two
 * texts and a button that runs onClose. The camera and the canvas share an order, and the camera
 * sees a single layer, so nothing on the game's other layers is drawn into it.
 */
#include "framework/app/ErrorScreen.h"

#include "engine/canvas/Controls.h"
#include "engine/canvas/Graphic.h"
#include "engine/scene/Camera.h"

namespace fernhill {

namespace {

constexpr Color Paper{1, 0.973f, 0.914f, 1}, Fern{0.208f, 0.463f, 0.153f, 1}, White{1, 1, 1, 1};
constexpr int AboveAll = 10000;

Node& AddBox(Node& parent, std::string name, Vec2 at, Vec2 size)
{
    Node& node = parent.AddChild(std::move(name));
    // The screen's camera lets one layer through, so a node left on another would stay invisible.
    node.SetLayer(parent.Layer());
    RectTransform& rect = node.Add<RectTransform>();
    rect.SetAnchoredPosition(at);
    rect.SetSizeDelta(size);
    return node;
}

void AddText(Node& parent, Vec2 at, Vec2 size, const std::string& text, TextStyle style)
{
    style.tags = false; // whatever the message quotes stands as it is
    Label& label = AddBox(parent, "Text", at, size).Add<Label>();
    label.SetStyle(std::move(style));
    label.SetText(text);
    // The label on the button would otherwise take the touches meant for the button.
    label.SetTakesTouches(false);
}

} // namespace

void ShowErrorScreen(World& world, const std::string& message, Callback<> onClose)
{
    Scene& scene = world.OpenScene("ErrorScreen");
    const int layer = world.LayerIndex("ErrorScreen");
    Camera& camera = scene.AddRoot("Camera").Add<Camera>();
    camera.SetOrder(AboveAll);
    // Layer 5, for example, gives the mask 32.
    camera.SetLayerMask(1u << layer);
    camera.SetClear(Camera::Clear::Color, Paper);

    Node& root = scene.AddRoot("ErrorScreen");
    root.SetLayer(layer);
    root.Add<RectTransform>();
    Canvas& canvas = root.Add<Canvas>();
    canvas.SetCamera(camera);
    canvas.SetOrder(AboveAll);

    AddText(root, {0, 420}, {920, 120}, "Fernhill can't go on", {.size = 64, .heavy = true});
    AddText(root, {0, 100}, {920, 460}, message, {.weight = 600, .size = 38, .smallest = 22});

    Node& button = AddBox(root, "CloseBtn", {0, -300}, {420, 130});
    button.Add<ColorBox>().SetColor(Fern);
    button.Add<Button>().OnClick(std::move(onClose));
    AddText(button, {}, {400, 110}, "Close", {.size = 48, .color = White, .heavy = true});
}

} // namespace fernhill
