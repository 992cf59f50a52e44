/*
 * Keeps one look number per building group and applies it to the state components under that
 * group's mark. A new number is stored first and then pushed to the objects already there, while a
 * component that starts later fetches the stored one itself.
 */
#include "game/city/buildings/BuildingState.h"

#include "game/city/buildings/Building.h"
#include "game/city/buildings/BuildingObjectManager.h"

namespace fernhill {

namespace {

void Switch(const std::vector<Ref<Node>>& objects, bool active)
{
    for (const Ref<Node>& object : objects)
        object->SetActive(active);
}

} // namespace

int BuildingStateManager::GetBuildingState(int buildingGroup) const
{
    // Looking up with find adds no entry for a group that was only asked about.
    const auto state = _stateDatas.find(buildingGroup);
    return state == _stateDatas.end() ? 0 : state->second;
}

void BuildingStateManager::ActiveState(int buildingGroup, int id)
{
    _stateDatas[buildingGroup] = id;
    const Ref<BuildingObjectManager> objects = BuildingObjectManager::Instance;
    if (const Ref<BuildingMark> mark = objects ? objects->GetBuildingMark(buildingGroup) : nullptr) {
        // Inactive objects are included because a hidden building may have started already and
        // would otherwise keep its old look.
        for (const Ref<IBuildingState>& state : mark->GetNode().GetAllInChildren<IBuildingState>(Inactive::Include))
            state->Refresh(id);
    }
}

void IBuildingState::OnStart()
{
    Refresh(BuildingStateManager::Instance->GetBuildingState(GetNode().Get<Building>()->buildingGroup));
}

void BuildingState::Refresh(int activeIndex)
{
    // A number outside the list, such as 3 with two states, hides them all.
    for (size_t i = 0; i < states.size(); ++i)
        states[i]->SetActive(int(i) == activeIndex);
}

void BuildingStateHideObject::Refresh(int activeIndex)
{
    Switch(hideObjects, activeIndex == 0);
}

void BuildingStateMultiObject::Refresh(int activeIndex)
{
    for (size_t i = 0; i < states.size(); ++i)
        Switch(states[i].objects, int(i) == activeIndex);
}

} // namespace fernhill
