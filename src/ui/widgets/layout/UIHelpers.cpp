/*
 * Small independent components for sizes, buttons and touch areas; each works on its own node.
 */
#include "ui/widgets/layout/UIHelpers.h"

namespace fernhill {

void UGUIUseChildHeight::OnEnable()
{
    if (!m_child)
        return;
    m_followed = m_child->OnSizeChanged.Subscribe({this, &UGUIUseChildHeight::Follow});
    // Catches up at once with changes made while this was disabled.
    Follow();
}

void UGUIUseChildHeight::Follow()
{
    RectTransform& own = GetNode().GetOrAdd<RectTransform>();
    own.SetSize({own.Size().x, m_child->Size().y + m_heightOffset});
}

bool UIButtonTool::OnPress(const Finger& finger)
{
    const bool isTaken = Button::OnPress(finger);
    // A press that the button refuses is not reported.
    if (isTaken)
        m_onPointerDown();
    return isTaken;
}

void UIButtonTool::OnRelease(const Finger& finger)
{
    Button::OnRelease(finger);
    m_onPointerUp();
}

void ButtonKeys::OnUpdate()
{
    const Input& input = TouchRouter::Of(GetWorld())->GetInput();
    if (!input.IsPressed(Key::Enter) && !input.IsPressed(Key::Space))
        return;
    // The topmost hit at the node's centre must be the node itself, or something covers it.
    if (Canvas::At(GetWorld(), Canvas::OnScreen(GetNode()).Center()) == GetNode())
        GetNode().Get<Button>()->Click();
}

void UIColliderTag::OnCreate()
{
    BoxCollider& box = GetNode().GetOrAdd<BoxCollider>();
    const std::string& layer = GetWorld().LayerName(GetNode().Layer());
    const RectTransform* rect = GetNode().Rect();
    if (!rect || (layer != "UI" && layer != "Map"))
        return;
    box.SetSize(rect->SizeDelta());
    // Moves the box from the pivot to the rectangle's middle: at a height of 100, a pivot of 0
    // gives 50 and one of 0.5 gives 0. Only y is corrected.
    box.SetOffset({0, rect->SizeDelta().y * (0.5f - rect->Pivot().y)});
}

bool ImageForCollider::Hits(Vec2 world) const
{
    const Ref<PolygonCollider> shape = GetNode().Get<PolygonCollider>();
    // Without a collider, the image's usual area counts.
    return shape ? shape->Contains(world) : Image::Hits(world);
}

} // namespace fernhill
