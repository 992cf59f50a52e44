#pragma once

#include "engine/scene/Component.h"
#include "framework/Engine.h"

namespace fernhill {

class Role3DRenderSpace;

// Put beside a role's render space in a test layout, it plays the role's animations and items by their index.
class RoleAnimTest final : public Component {
public:
    void Play(); // nothing for an index outside the list
    void Play(const std::string& anim);
    void DebugLog(); // only prepares the render space
    void LoadItem(); // nothing for an index outside the list

    std::string role;
    int type = 0; // 0: looping animations, else those that play once
    int animIndex = 0, itemIndex = 0;

private:
    COMPONENT(RoleAnimTest, Component, role, type, animIndex, itemIndex)
    void OnStart() override;

    Ref<Role3DRenderSpace> m_role3DRenderSpace;
    bool m_isPrepared = false;
};

// Lets the map take input in a test layout of buildings.
class BuildingAnimTest final : public Component {
    COMPONENT(BuildingAnimTest, Component)
    void OnStart() override;
};

// Marks a test layout that loads a map.
class LoadMapTest final : public Component {
    COMPONENT(LoadMapTest, Component)
};

} // namespace fernhill
