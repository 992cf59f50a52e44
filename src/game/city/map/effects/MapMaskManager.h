#pragma once

#include "engine/scene/Component.h"
#include "framework/Engine.h"

namespace fernhill {

// Shows the one of a map's masks that belongs to the displayed chapter, and hides what lies below it.
class MapMaskManager final : public Component {
public:
    static inline Ref<MapMaskManager> Singleton;

    static void UpdateMask(); // does nothing on a map without masks

private:
    COMPONENT(MapMaskManager, Component, masks, masked)

    void OnStart() override;

    std::vector<Ref<Node>> masks;  // from chapter 1 on; one may serve several chapters
    std::vector<Ref<Node>> masked; // seen while there is no mask
};

} // namespace fernhill
