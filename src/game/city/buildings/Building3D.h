#pragma once

#include "game/city/buildings/Building.h"

namespace fernhill {

// A stage of its own whose camera films a building into a texture.
class Building3DRenderSpace final : public Component {
public:
    void PlayAnim(std::string_view trigger);
    void SetVisible(bool b);

private:
    COMPONENT(Building3DRenderSpace, Component, animator)

    void OnCreate() override;

    Ref<Animator> animator;
    Ref<Camera> _camera;
};

// Beside a Building or BuildingLocked that is shown through a render space: creates the space that the PrefabRef beside
// it names, and lets it film only while the building is near the screen.
class Building3D final : public Component {
public:
    Building3D() : Component(Updates) {}

    void PlayAnim(std::string_view trigger);

private:
    COMPONENT(Building3D, Component, renderSpacePos)

    void OnCreate() override;
    void OnUpdate() override;
    void OnDisable() override;
    void OnDestroy() override;

    Vec3 renderSpacePos;
    Ref<Building3DRenderSpace> _renderSpaceObject;
};

} // namespace fernhill
