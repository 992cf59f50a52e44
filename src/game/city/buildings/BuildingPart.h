#pragma once

#include "game/city/buildings/Building.h"
#include "game/city/buildings/motion/AnimRefs.h"
#include "game/city/map/visibility/MapRenderUnit.h"

namespace fernhill {

// A piece of a building that can be tapped; a long press on it opens the variant window.
class BuildingPart : public PressableObject {
public:
    void PlayPressAnim() override;
    void OnLongTapStart(Vec2 pos) override;
    void OnLongTap() override;

    void PlayChangeBuildingAnim();
    void PlayUnlockAnim();
    void PlayDisapearAnim();

    bool active = false; // it has variants to choose from
    Ref<Building> buildingComponent;

private:
    COMPONENT(BuildingPart, PressableObject)
};

// A part that ignores taps while debris or people are in its way, or that presses all parts of its building together.
class BuildingPartEx final : public BuildingPart {
public:
    void PlayPressAnim() override;
    bool IsDisablePressAnim() const;

private:
    COMPONENT(BuildingPartEx, BuildingPart, disablePos, disableJungle, combinePartsPressAnimation)

    std::vector<Vec2> disablePos; // grid points
    std::vector<int> disableJungle;
    bool combinePartsPressAnimation = false;
};

// A further collider that passes its touches to a part.
class BuildingPartSubCollider final : public PressableObject {
public:
    void PlayPressAnim() override;
    void OnLongTapStart(Vec2 pos) override;
    void OnLongTap() override;

private:
    COMPONENT(BuildingPartSubCollider, PressableObject, buildingPart)

    bool CheckConfig() const;

    Ref<BuildingPart> buildingPart;
};

// A small extra beside a building that a story unlocks by itself.
class BuildingAttach final : public MapRenderUnitTransformRecover {
public:
    void PlayPressAnim();
    void PlayChangeBuildingAnim();
    void PlayUnlockAnim();

    Ref<BuildingPart> pressLinkPart; // a tap on it presses this, too

private:
    COMPONENT(BuildingAttach, MapRenderUnitTransformRecover, pressLinkPart)
};

} // namespace fernhill
