#pragma once

#include "engine/base/calls/Ref.h"
#include "framework/Engine.h"
#include "framework/wiring/Instance.h"

namespace fernhill {

class Script;

// Runs the map's patrol script, which drives the vans, boats or sledges in its variables "Car1" and "Car2",
// and tells it the light.
class PatrolManager final : public Single<PatrolManager> {
public:
    void LoadPatrolManager(); // does nothing on a weak device, or when it runs already
    void RefreshTrafficLightState();
    void Destroy();

    std::vector<Ref<Node>> Cars() const;

private:
    Ref<Script> fsmPatrolManager;
};

} // namespace fernhill
