#pragma once

#include "engine/scene/Component.h"
#include "framework/Engine.h"

namespace fernhill {

enum class DepthLayer : int32_t {
    SceneObject,
    Terrain,
    GroundBack,
    Ground,
    Grass,
    GroundEffect,
    GroundTop,
    BuildingShadow,
    RoleShadow,
    Max
};
ENUM_NAMES(DepthLayer, SceneObject, Terrain, GroundBack, Ground, Grass, GroundEffect, GroundTop, BuildingShadow,
           RoleShadow, Max)

enum class InternalSortType : int32_t { Same, FrontBack }; // FrontBack: the orders count up in tree order
ENUM_NAMES(InternalSortType, Same, FrontBack)

// Turns a layer and a depth into the sorting orders of the sprites below it. What stands on the map has the depth -y,
// so that things lower on the screen are drawn in front.
class MapRenderUnit : public Component {
public:
    static float GetDepth(DepthLayer depthLayer, float depth);
    int SortingOrder() const { return int(GetDepth(depthLayer, 0)) + int(depth); }

    void SetDepth(float newDepth) { depth = staticDepth ? depth : newDepth; }
    void ResetDepth(); // from where it stands now
    void RefreshSpriteRendererDepth() const;

    int depthOffset = 0; // for those who set its depth

protected:
    void OnCreate() override { RefreshSpriteRendererDepth(); }

private:
    COMPONENT(MapRenderUnit, Component, depthLayer, internalSortType, depth, staticDepth, depthOffset)

    void Number(const Node& node, int& order) const;

    DepthLayer depthLayer = DepthLayer::SceneObject;
    InternalSortType internalSortType = InternalSortType::Same;
    float depth = 0;
    bool staticDepth = false;
};

// A render unit that remembers how its nodes stood when it was created.
class MapRenderUnitTransformRecover : public MapRenderUnit {
public:
    void ResetTransform();

private:
    COMPONENT(MapRenderUnitTransformRecover, MapRenderUnit)

    struct NodeInfo {
        Ref<Node> node;
        Vec3 position, scale, rotate;
    };

    void OnCreate() override;
    void Record(Node& node);

    std::vector<NodeInfo> _nodeInfo;
};

// What the map camera sends touches to: a collider lies on its node.
class PressableObject : public MapRenderUnitTransformRecover {
public:
    virtual void PlayPressAnim(); // a tap
    virtual void OnLongTapStart(Vec2 pos) { (void)pos; }
    virtual void OnLongTap() {}

private:
    COMPONENT(PressableObject, MapRenderUnitTransformRecover)
};

} // namespace fernhill
