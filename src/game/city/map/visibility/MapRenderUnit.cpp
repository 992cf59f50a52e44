/*
 * Gives sprites their sorting orders, restores node transforms and answers a tap. A unit numbers
 * the sprites below it until it meets another unit, which then numbers its own branch. Changing
 * the depth alone moves nothing: RefreshSpriteRendererDepth has to follow, as it does in
 * ResetDepth.
 */
#include "game/city/map/visibility/MapRenderUnit.h"

#include "engine/draw/Painter.h"
#include "framework/platform/GameAudioManager.h"
#include "game/city/buildings/motion/AnimRefs.h"
#include "game/city/buildings/motion/PressAnimMaker.h"

namespace fernhill {

float MapRenderUnit::GetDepth(DepthLayer depthLayer, float depth)
{
    // Indexed by DepthLayer, so both must keep the same order. Ground with depth 20 gives -32480;
    // a depth of 100 would reach Grass.
    static constexpr int layerDepthValue[] = {0, -32700, -32600, -32500, -32400, -32300, -32200, -32100, -32000, 32000};
    return depth + float(layerDepthValue[size_t(depthLayer)]);
}

void MapRenderUnit::ResetDepth()
{
    // At y 350 the order is -350, at y -120 it is 120 and so in front. Other layers keep their
    // depth.
    if (depthLayer == DepthLayer::SceneObject)
        SetDepth(-GetNode().WorldPosition().y);
    RefreshSpriteRendererDepth();
}

void MapRenderUnit::RefreshSpriteRendererDepth() const
{
    if (internalSortType == InternalSortType::Same && depthLayer == DepthLayer::Max)
        return;
    int order = SortingOrder();
    Number(GetNode(), order);
}

void MapRenderUnit::Number(const Node& node, int& order) const
{
    // The count is shared by reference, so siblings go on where the previous branch stopped: 100,
    // 101, 102. Nested units don't advance it.
    if (const Ref<SpriteRenderer> sprite = node.Get<SpriteRenderer>())
        sprite->SetSortingOrder(internalSortType == InternalSortType::FrontBack ? order++ : order);
    for (const Node* child : node.Children()) {
        if (const Ref<MapRenderUnit> unit = child->Get<MapRenderUnit>())
            unit->RefreshSpriteRendererDepth();
        else
            Number(*child, order);
    }
}

void MapRenderUnitTransformRecover::OnCreate()
{
    MapRenderUnit::OnCreate();
    Record(GetNode());
}

void MapRenderUnitTransformRecover::Record(Node& node)
{
    _nodeInfo.push_back({node, node.Position(), node.Scale(), node.Angles()});
    for (Node* child : node.Children())
        Record(*child);
}

void MapRenderUnitTransformRecover::ResetTransform()
{
    for (const NodeInfo& info : _nodeInfo) {
        // Nodes may have been destroyed since they were recorded.
        if (!info.node)
            continue;
        info.node->SetPosition(info.position);
        info.node->SetScale(info.scale);
        info.node->SetAngles(info.rotate);
    }
}

void PressableObject::PlayPressAnim()
{
    // An animation maker takes precedence. Otherwise the sound plays only if an animation was
    // really triggered.
    if (const Ref<PressAnimMaker> maker = GetNode().Get<PressAnimMaker>())
        maker->PlayPressAgile();
    else if (BuildingPartAnimRef::Trigger(GetNode(), BuildingPartAnimRef::Press))
        GameAudioManager::PlaySound("TapBuilding");
}

} // namespace fernhill
