/*
 * Loads the traffic script that belongs to the current map and passes the state of the light to it
 * and its cars. The cars are not stored here but read from the script's variables whenever they
 * are needed, so a variable that is still empty is left out.
 */
#include "game/city/people/vans/PatrolManager.h"

#include "framework/platform/DeviceInfo.h"
#include "game/city/map/MapGlobal.h"
#include "game/city/map/MultiMapManager.h"
#include "game/city/map/effects/MapEffects.h"
#include "game/city/missions/MissionManager.h"
#include "game/city/people/vans/CarController.h"
#include "game/core/util/NameFamily.h"
#include "game/core/util/Util.h"
#include "game/story/runtime/Script.h"

namespace fernhill {

namespace {

NameFamily::Members MapsOfTheTale()
{
    return NameFamily::Of(MissionManager::ListChapters(), [](const std::string& chapter) {
        return MultiMapManager::GetMapIDByChapterID_JumpByDev(ParseInt(chapter).value());
    });
}

const NameFamily TrafficScripts{NameFamily::Template, "Map/FSM/PatrolManager{0}", MapsOfTheTale};

} // namespace

void PatrolManager::LoadPatrolManager()
{
    // Higher values mean weaker devices, so Low itself is excluded too.
    if (fsmPatrolManager || DeviceInfo::Instance->Performance >= DeviceInfo::PerformanceLevel::Low)
        return;
    const std::string name = TrafficScripts(MultiMapManager::Instance->GetCurrentMapIndex());
    if (const Ref<Node> script = Util::LoadPrefabAtParent(name, MapGlobal::fsmParent))
        fsmPatrolManager = script->Get<Script>();
    // Without this the new script would keep its own value of "stop" until the next refresh.
    RefreshTrafficLightState();
}

void PatrolManager::RefreshTrafficLightState()
{
    if (!fsmPatrolManager || !MapGlobal::trafficLight)
        return;
    // Direction 1 lets the cars go; any other value stops them.
    const bool stop = MapGlobal::trafficLight->GetDirection() != 1;
    fsmPatrolManager->Variables().Set("stop", stop);
    for (const Ref<Node>& car : Cars())
        car->Get<Animator>()->SetBool("stop", stop);
}

void PatrolManager::Destroy()
{
    if (!fsmPatrolManager)
        return;
    // The cars go first, as the script destroyed next holds the variables they are read from.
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
