#pragma once

#include "engine/draw/Material.h"
#include "engine/scene/Animator.h"
#include "framework/Engine.h"

namespace fernhill {

// Blurs the map camera's picture behind a window; it builds up and fades in about a third of a second.
class MapBlurEffect final : public Component {
public:
    MapBlurEffect() : Component(Updates) {}

    void SetBlur(bool b) { isBlur = b; }

private:
    COMPONENT(MapBlurEffect, Component)

    void OnUpdate() override;

    std::shared_ptr<Material> blurEffect;
    float curBlur = 0;
    bool isBlur = false;
};

// Gives green to two directions in turn, and to the second one while somebody stands on the crossing.
class MapTrafficLight final : public Component {
public:
    MapTrafficLight() : Component(Updates) {}

    int GetDirection() const { return _dir; } // 1 or 2
    void SetDirection(int dir);
    void SetRoleStopTrafficLight(bool b);

private:
    COMPONENT(MapTrafficLight, Component, lightTime, animators, crossing)

    void OnStart() override;
    void OnUpdate() override;

    float lightTime = 10; // seconds a phase
    std::vector<Ref<Animator>> animators;
    Box crossing{-3, 58, 6, 21}; // in grid points
    float _time = 0;
    int _dir = 1;
    bool _roleStop = false;
};

// Hands two values to the material of the sprite beside it.
class FloorAnim final : public Component {
public:
    FloorAnim() : Component(LateUpdates) {}

    float animRange = 0.14f, animPos = 0;

private:
    COMPONENT(FloorAnim, Component, animRange, animPos)

    void OnLateUpdate() override;
};

// Switches an object of the map on or off.
class MapObjectActiveChange final : public Component {
public:
    void ExecuteSetActive(bool b) const;

private:
    COMPONENT(MapObjectActiveChange, Component, path, executeOnAwake, activeValue)

    void OnCreate() override;

    std::string path; // below the map root
    bool executeOnAwake = false, activeValue = false;
};

} // namespace fernhill
