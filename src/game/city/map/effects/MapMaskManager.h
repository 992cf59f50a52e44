#pragma once

#include "engine/scene/Component.h"
#include "framework/Engine.h"

namespace fernhill {

// Shows the one of a map's masks that belongs to the displayed chapter.
class MapMaskManager final : public Component {
public:
    static inline Ref<MapMaskManager> Singleton;

    static void UpdateMask(); // does nothing on a map without masks

private:
    COMPONENT(MapMaskManager, Component, masks)

    void OnStart() override;

    std::vector<Ref<Node>> masks; // from chapter 1 on
};

} // namespace fernhill
