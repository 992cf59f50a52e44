/*
 * Fits canvases to their cameras, registers them with the renderer and finds the part under a
 * screen point. A canvas without an ancestor canvas scales itself; a nested one takes camera and
 * scale from above, and gets a drawing list and a renderer layer of its own only if it has an
 * order. CanvasTree keeps the lists, so drawing and hit tests first ask it for the canvases, which
 * rebuilds what has changed. Canvas groups fade or block whole branches, partly through the lists
 * and partly through walks up the tree.
 */
#include "engine/canvas/Canvas.h"

#include "engine/canvas/CanvasTree.h"
#include "engine/canvas/Controls.h"
#include "engine/scene/World.h"

namespace fernhill::engine {

Canvas::Canvas()
{
    m_visible = Visible::Canvas;
}
Canvas::~Canvas() = default;

void Canvas::OnEnable()
{
    CanvasTree::Of(GetWorld()).Add(*this);
    Fit();
}

void Canvas::OnDisable()
{
    Join({});
    CanvasTree::Of(GetWorld()).Remove(*this);
    m_list.reset();
}

void Canvas::FindAbove()
{
    const Ref<Node> parent = GetNode().Parent();
    m_above = parent ? Of(*parent) : nullptr;
}

Ref<Canvas> Canvas::Of(const Node& node)
{
    return node.GetInParents<Canvas>();
}

Ref<Camera> Canvas::GetCamera() const
{
    if (m_above)
        return m_above->GetCamera();
    if (m_camera)
        return m_camera;
    Ref<Camera> topmost;
    // The loop doesn't stop at a match, because the last one wins.
    for (const Ref<Camera>& camera : Camera::All(GetWorld())) {
        if (!camera->Target() && camera->Sees(GetNode().Layer()))
            topmost = camera;
    }
    return topmost;
}

void Canvas::SetCamera(Ref<Camera> camera)
{
    m_camera = camera;
    Fit();
}

void Canvas::SetReferenceSize(Vec2 size, float match)
{
    m_reference = size;
    m_match = match;
    Fit();
}

float Canvas::ScaleFactor() const
{
    return m_above ? m_above->ScaleFactor() : m_scaleFactor;
}

Vec2 Canvas::Size() const
{
    const Ref<RectTransform> rect = GetNode().Get<RectTransform>();
    return rect ? rect->Size() : m_reference;
}

// Fits the canvas to the camera's view: the rectangle is measured in interface units, and the node's scale converts
// them to the camera's.
void Canvas::Fit()
{
    if (!IsActiveAndEnabled())
        return;
    const Ref<Camera> camera = GetCamera();
    // A canvas that isn't apart is drawn by the list of the one above, so it must not be
    // registered too.
    Join(IsApart() ? camera : Ref<Camera>());
    if (m_above || !camera)
        return;

    const Vec2 pixels = camera->TargetSize() * camera->Viewport().Size();
    if (pixels.x <= 0 || pixels.y <= 0)
        return;
    // The mean is taken between logarithms so that doubling and halving cancel out: 2160 x 1200
    // pixels against 1080 x 2400 gives 1 and -1, and with a match of 0.5 a factor of 1.
    const float wide = std::log2(pixels.x / m_reference.x), high = std::log2(pixels.y / m_reference.y);
    m_scaleFactor = std::exp2(Lerp(wide, high, m_match));
    const Vec2 size = pixels / m_scaleFactor;

    Node& node = GetNode();
    RectTransform& rect = node.GetOrAdd<RectTransform>();
    if (rect.Size() != size)
        rect.SetSize(size);

    // The parent's scale is divided out, so the canvas is as high as the view in the world
    // whatever it hangs on.
    const Ref<Node> parent = node.Parent();
    const float around = parent ? parent->WorldScale().y : 1;
    const float scale = 2 * camera->HalfHeight() / size.y / (around == 0 ? 1 : around);
    if (node.Scale() != Vec3::All(scale))
        node.SetScale(scale);

    // Only x and y follow the camera; the node keeps its own depth.
    const Vec3 eye = camera->GetNode().WorldPosition(), here = node.WorldPosition();
    if (here.x != eye.x || here.y != eye.y)
        node.SetWorldPosition({eye.x, eye.y, here.z});
}

void Canvas::Join(Ref<Camera> camera)
{
    const Ref<Renderer> renderer = camera ? Renderer::TryCurrent() : nullptr;
    // Fit comes here on each layout pass, so an unchanged pair must return early. Otherwise the
    // old registration goes before the new one is made.
    if (m_renderer == renderer && m_joined == camera)
        return;
    if (m_renderer)
        m_renderer->RemoveLayer(*this);
    if (renderer)
        renderer->AddLayer(camera, *this);
    m_renderer = renderer;
    m_joined = camera;
}

int Canvas::Order() const
{
    return m_order ? *m_order : m_above ? m_above->Order() : 0;
}

void Canvas::SetOrder(int order)
{
    if (m_order == order)
        return;
    m_order = order;
    if (!IsActiveAndEnabled())
        return;
    // A first order sets a nested canvas apart: its parts leave the list above and need one of
    // their own. Changed marks the ancestors as well, so both lists are rebuilt.
    CanvasTree::Of(GetWorld()).Changed(GetNode());
    Fit();
}

Vec2 Canvas::ToLocal(const Node& node, Vec2 screen)
{
    const Ref<Canvas> canvas = Of(node);
    const Ref<Camera> camera = canvas ? canvas->GetCamera() : nullptr;
    // Without a camera the screen point itself serves as the world point.
    return node.ToLocal(camera ? camera->ScreenToWorld(screen) : Vec3(screen));
}

Box Canvas::OnScreen(const Node& node)
{
    const Ref<Canvas> canvas = Of(node);
    const Ref<Camera> camera = canvas ? canvas->GetCamera() : nullptr;
    if (!camera || !node.Rect())
        return {};
    const Box box = node.Rect()->WorldBox();
    const Vec2 low = camera->WorldToScreen({box.x, box.y}), high = camera->WorldToScreen({box.Right(), box.Top()});
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

void Canvas::Draw(Painter& painter, const Camera&)
{
    // Called for its effect: it may create, rebuild or drop m_list, so it must come before the
    // list is read.
    CanvasTree::Of(GetWorld()).Canvases();
    const Ref<Node> parent = GetNode().Parent();
    // Starts at the parent, because the list applies the group on the canvas's own node itself.
    const float alpha = parent ? BranchAlpha(*parent) : 1;
    if (m_list && alpha > 0)
        m_list->Draw(painter, alpha);
}

Ref<Node> Canvas::At(const World& world, Vec2 screen)
{
    CanvasTree* tree = CanvasTree::Find(world);
    if (!tree)
        return {};

    // The list checks the groups from the canvas's node downwards; this walk adds those above it.
    const auto takesTouches = [](const Canvas& canvas) {
        for (Ref<Node> node = canvas.GetNode(); node; node = node->Parent()) {
            const Ref<CanvasGroup> group = node->Get<CanvasGroup>();
            if (group && group->IsActiveAndEnabled() && !group->BlocksTouches())
                return false;
        }
        return canvas.TakesTouches();
    };

    const std::vector<Ref<Camera>>& cameras = Camera::All(world);
    Graphic* topmost = nullptr;
    std::pair<ptrdiff_t, int> highest;
    for (Canvas* canvas : tree->Canvases()) {
        const Ref<Camera> camera = canvas->GetCamera();
        if (!canvas->m_list || !camera)
            continue;
        // The camera's place counts before the canvas's order, so {1, 0} beats {0, 5}.
        const std::pair order{std::find(cameras.begin(), cameras.end(), camera) - cameras.begin(), canvas->Order()};
        // An equal order is still tested, so of two equal canvases that are hit, the later one
        // wins.
        if ((topmost && order < highest) || !takesTouches(*canvas))
            continue;
        if (Graphic* hit = canvas->m_list->At(camera->ScreenToWorld(screen))) {
            topmost = hit;
            highest = order;
        }
    }
    return topmost ? Ref<Node>(topmost->GetNode()) : nullptr;
}

bool Canvas::IsOver(const World& world, Vec2 screen)
{
    const Ref<Node> part = At(world, screen);
    return part && !Of(*part)->TakesTapsOnly();
}

// ---- Canvas groups

void CanvasGroup::OnEnable()
{
    // Lists keep pointers to active groups, so they must be rebuilt when one comes or goes.
    CanvasTree::Of(GetWorld()).Changed(GetNode());
    if (!m_interactable)
        RefreshControls();
}

void CanvasGroup::OnDisable()
{
    CanvasTree::Of(GetWorld()).Changed(GetNode());
    if (!m_interactable)
        RefreshControls();
}

void CanvasGroup::SetAlpha(float alpha)
{
    if (m_alpha == alpha)
        return;
    m_alpha = alpha;
    // The lists read alpha when they draw, so a fade needs no rebuild.
    GetWorld().Touch();
}

void CanvasGroup::SetInteractable(bool interactable)
{
    if (m_interactable == interactable)
        return;
    m_interactable = interactable;
    RefreshControls();
}

void CanvasGroup::RefreshControls()
{
    for (const Ref<Control>& control : GetNode().GetAllInChildren<Control>())
        control->RefreshLook();
}

float BranchAlpha(const Node& node)
{
    float alpha = 1;
    // Alphas multiply: 0.5 inside 0.5 gives 0.25. Disabled groups don't count.
    for (Ref<Node> above = const_cast<Node&>(node); above; above = above->Parent()) {
        if (const Ref<CanvasGroup> group = above->Get<CanvasGroup>(); group && group->IsActiveAndEnabled())
            alpha *= group->Alpha();
    }
    return alpha;
}

bool BranchIsInteractable(const Node& node)
{
    for (Ref<Node> above = const_cast<Node&>(node); above; above = above->Parent()) {
        const Ref<CanvasGroup> group = above->Get<CanvasGroup>();
        if (group && group->IsActiveAndEnabled() && !group->IsInteractable())
            return false;
    }
    return true;
}

} // namespace fernhill::engine
