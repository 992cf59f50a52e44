#pragma once

#include "game/city/map/visibility/DynamicLoadObject.h"
#include "game/city/map/visibility/MapRenderUnit.h"

namespace fernhill {

// The root of a debris object. Its animations return their length in seconds, 0 when there is none.
class Jungle final : public MapDynamicLoadABAtlas {
public:
    bool HasAnim() const;
    float PlayShowAnim();
    float PlayClearAnim(bool bActiveFalse);

private:
    COMPONENT(Jungle, MapDynamicLoadABAtlas)

    float PlayState(std::string_view state) const;
};

// The pieces of a debris object that fly away when it is cleared.
class JungleAgile final : public Component {
public:
    void FlyAway() const;

private:
    COMPONENT(JungleAgile, Component, gameObjects)

    std::vector<Ref<Node>> gameObjects;
};

// Debris that answers a tap.
class JungleCollider final : public PressableObject {
public:
    void PlayPressAnim() override;

private:
    COMPONENT(JungleCollider, PressableObject)
};

} // namespace fernhill
