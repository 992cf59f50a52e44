#include "game/city/people/vans/PatrolManager.h"

#include "framework/platform/DeviceInfo.h"
#include "game/city/map/MapGlobal.h"
#include "game/city/map/MultiMapManager.h"
#include "game/city/map/effects/MapEffects.h"
#include "game/city/people/vans/CarController.h"
#include "game/core/util/Util.h"
#include "game/story/runtime/Script.h"

namespace fernhill {

void PatrolManager::LoadPatrolManager()
{
    if (fsmPatrolManager || DeviceInfo::Instance->Performance >= DeviceInfo::PerformanceLevel::Low)
        return;
    const std::string name = "Map/FSM/PatrolManager" + ToText(MultiMapManager::Instance->GetCurrentMapIndex());
    if (const Ref<Node> script = Util::LoadPrefabAtParent(name, MapGlobal::fsmParent))
        fsmPatrolManager = script->Get<Script>();
    RefreshTrafficLightState();
}

void PatrolManager::RefreshTrafficLightState()
{
    if (!fsmPatrolManager || !MapGlobal::trafficLight)
        return;
    const bool stop = MapGlobal::trafficLight->GetDirection() != 1;
    fsmPatrolManager->Variables().Set("stop", stop);
    for (const Ref<Node>& car : Cars())
        car->Get<Animator>()->SetBool("stop", stop);
}

void PatrolManager::Destroy()
{
    if (!fsmPatrolManager)
        return;
    for (const Ref<Node>& car : Cars())
        car->Destroy();
    fsmPatrolManager->GetNode().Destroy();
    CarController::DestroyRenderSpace();
}

std::vector<Ref<Node>> PatrolManager::Cars() const
{
    std::vector<Ref<Node>> cars;
    for (const char* variable : {"Car1", "Car2"}) {
        if (const auto car = fsmPatrolManager ? fsmPatrolManager->Variables().Get<Ref<Node>>(variable) : nullptr)
            cars.push_back(car);
    }
    return cars;
}

} // namespace fernhill
