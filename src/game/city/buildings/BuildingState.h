#pragma once

#include "engine/scene/Component.h"
#include "framework/Engine.h"
#include "framework/wiring/Instance.h"

#include <map>

namespace fernhill {

// Which of its authored looks each building shows, such as shutters up or down. Not saved; 0 until it is set.
class BuildingStateManager final : public Single<BuildingStateManager> {
public:
    int GetBuildingState(int buildingGroup) const;
    void ActiveState(int buildingGroup, int id); // a building that is loaded later follows then

    // --- Nobody uses this yet: for a town whose buildings go back to their first looks.
    void Reset() { _stateDatas.clear(); }

private:
    std::map<int, int> _stateDatas;
};

// Beside a Building: switches its children by the group's state.
class IBuildingState : public Component {
public:
    virtual void Refresh(int activeIndex) = 0;

private:
    COMPONENT(IBuildingState, Component)

    void OnStart() override;
};

// One object a state.
class BuildingState final : public IBuildingState {
public:
    void Refresh(int activeIndex) override;

private:
    COMPONENT(BuildingState, IBuildingState, states)

    std::vector<Ref<Node>> states;
};

// Objects that only state 0 shows.
class BuildingStateHideObject final : public IBuildingState {
public:
    void Refresh(int activeIndex) override;

private:
    COMPONENT(BuildingStateHideObject, IBuildingState, hideObjects)

    std::vector<Ref<Node>> hideObjects;
};

// Several objects a state.
class BuildingStateMultiObject final : public IBuildingState {
public:
    struct Objects {
        std::vector<Ref<Node>> objects;
        DESCRIBED(Objects, void, objects)
    };

    void Refresh(int activeIndex) override;

private:
    COMPONENT(BuildingStateMultiObject, IBuildingState, states)

    std::vector<Objects> states;
};

// On an object of a story: sets a state when it appears.
class BuildingStateChange final : public Component {
    COMPONENT(BuildingStateChange, Component, buildingGroup, id)

    void OnStart() override { BuildingStateManager::Instance->ActiveState(buildingGroup, id); }

    int buildingGroup = 0, id = 0;
};

} // namespace fernhill
