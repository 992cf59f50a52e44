/*
 * Lets a tutorial step wait for a tap, either anywhere or on one scene object. Begin puts an
 * enabled tag on the object, OnTap looks for such a tag under the finger through the cameras, and
 * the tag is switched off by the tap or by the cleanup held on the run. After a hit the step
 * continues first and then presses the object's button, with the window lock opened around that
 * click.
 */
#include "tutorial/steps/ClickStep.h"

#include "engine/canvas/Canvas.h"
#include "engine/scene/Collider.h"
#include "framework/helpers/GameDebug.h"
#include "tutorial/steps/WindowSteps.h"

namespace fernhill {

namespace {

constexpr float SmallestTarget = 100;

// An interface node is drawn on the layer of its outermost canvas, not on its own.
int ShownLayer(const Node& node)
{
    int layer = node.Layer();
    // The walk goes on to the root without stopping, so the last canvas found wins; a node without
    // one keeps its own layer.
    for (const Node* above = &node; above; above = above->Parent().Get()) {
        if (above->Get<Canvas>())
            layer = above->Layer();
    }
    return layer;
}

bool IsOnInterfaceLayer(const Node& node)
{
    return std::ranges::count(FtueSettingData::Instance->FtueUILayer, node.GetWorld().LayerName(ShownLayer(node))) > 0;
}

Ref<FtueObjectTag> NearestTag(Ref<Node> node)
{
    for (; node; node = node->Parent()) {
        if (const Ref<FtueObjectTag> tag = node->Get<FtueObjectTag>())
            return tag;
    }
    return nullptr;
}

} // namespace

FtueObjectTag& FtueObjectTag::Add(Node& obj)
{
    // A tag from an earlier step is armed again, and its collider keeps the size it has.
    if (const Ref<FtueObjectTag> tag = obj.Get<FtueObjectTag>()) {
        tag->SetEnabled(true);
        return *tag;
    }
    // This must be read before GetOrAdd, after which there is a collider in either case.
    const bool hasCollider = bool(obj.Get<BoxCollider>());
    BoxCollider& collider = obj.GetOrAdd<BoxCollider>();
    if (const RectTransform* const rect = obj.Rect(); rect && IsOnInterfaceLayer(obj)) {
        // A rect of 30 x 80 gives 60 x 160 and then 100 x 160, since each side is raised to the
        // minimum by itself. With the pivot's y at 0 the offset is 160 * 0.5 = 80; at 0.5 it is 0.
        const Vec2 size{std::max(2 * rect->Size().x, SmallestTarget), std::max(2 * rect->Size().y, SmallestTarget)};
        collider.SetSize(size);
        collider.SetOffset({0, size.y * (0.5f - rect->Pivot().y)});
    }
    FtueObjectTag& tag = obj.Add<FtueObjectTag>();
    // Only a collider made here is remembered, so disarming the tag never switches off one that
    // the node had before.
    if (!hasCollider)
        tag.m_addedCollider = collider;
    return tag;
}

void FtueObjectTag::OnEnable()
{
    if (m_addedCollider)
        m_addedCollider->SetEnabled(true);
}

void FtueObjectTag::OnDisable()
{
    if (m_addedCollider)
        m_addedCollider->SetEnabled(false);
}

Ref<FtueObjectTag> FtueObjectTag::At(Vec2 screenPoint)
{
    World& world = World::Current();
    for (const Ref<Camera>& camera : Camera::All(world)) {
        if (!camera || camera->Target())
            continue;
        const Vec3 point = camera->ScreenToWorld(screenPoint);
        for (const Ref<Collider>& hit : Collider::At(world, {point.x, point.y})) {
            const Ref<FtueObjectTag> tag = NearestTag(hit->GetNode());
            // The tag may sit above the node that was hit, but it is the hit node's shown layer
            // that this camera has to see.
            if (tag && tag->IsEnabled() && camera->Sees(ShownLayer(hit->GetNode())))
                return tag;
        }
    }
    return nullptr;
}

namespace ftue {

void ClickStep::Begin()
{
    m_target = click == ClickType::ClickObject ? Run().Find(objectPath) : nullptr;
    // The mode really in force: an object that wasn't found turns the step into one for any tap,
    // so the tutorial can't get stuck here.
    m_tmpClick = m_target ? ClickType::ClickObject : ClickType::ClickAny;
    if (m_tmpClick != click)
        GameDebug::LogError("FtueWaitingClick", "No scene object was found at " + objectPath);
    if (!m_target)
        return;
    Run().Hold("Tag " + objectPath, [tag = Ref(&FtueObjectTag::Add(*m_target))] {
        if (tag)
            tag->SetEnabled(false);
    });
}

void ClickStep::Update()
{
    // Without its target, or with a hidden one, the step would wait for a tap that can't come.
    if (IsWaiting() && m_tmpClick == ClickType::ClickObject && !(m_target && m_target->IsActiveInTree()))
        Run().Abort(objectPath + " has gone");
}

void ClickStep::OnTap(Vec2 screenPosition)
{
    if (!IsWaiting())
        return;
    if (m_tmpClick == ClickType::ClickAny) {
        Continue();
        return AfterAnyTap();
    }
    // A miss is only logged, and the step goes on waiting.
    const Ref<FtueObjectTag> tag = FtueObjectTag::At(screenPosition);
    if (!tag)
        return GameDebug::Log("WaitingClick", "点击区域没有找到 FtueObjectTag , 需要点击物件为:" + objectPath);

    // The interface sees the same tap after this, and must not press the button again.
    TouchRouter::Of(World::Current())->Cancel();
    tag->SetEnabled(false);
    Continue();
    Press(tag->GetNode().Get<Button>());
}

std::string ClickStep::GetFullName(const Node& obj)
{
    // Recurses up to the root, which has no leading slash: C in B in A gives A/B/C.
    return obj.Parent() ? GetFullName(*obj.Parent()) + "/" + obj.Name() : obj.Name();
}

void Sys_WaitingClick::AfterAnyTap()
{
    LockWindows(Run(), false);
}

void Sys_WaitingClick::Press(Ref<Button> button)
{
    LockWindows(Run(), false);
    if (button)
        button->Click();
    LockWindows(Run(), true);
}

} // namespace ftue
} // namespace fernhill
