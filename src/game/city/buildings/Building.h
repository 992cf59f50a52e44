#pragma once

#include "engine/base/calls/Completion.h"
#include "engine/scene/Animator.h"
#include "engine/scene/Camera.h"
#include "game/city/map/visibility/DynamicLoadObject.h"

namespace fernhill {

class BuildingAttach;
class BuildingMark;
class BuildingPart;

// One variant of a building group on the map. Its direct children are its parts and attachments.
class Building : public MapDynamicLoadABAtlas {
public:
    void Init(const BuildingMark& mark, int index); // once it stands on its mark

    int buildingGroup = 0;
    int variant = 0;           // -1 for the placeholder
    bool isUnlockAnim = false; // it came from an unlock-animation template

    void SetActive(bool b);
    void Destroy() { GetNode().Destroy(); }

    void RefreshParts();
    void RefreshAttachs();        // shows those that are unlocked
    void RefreshRestaurantName(); // the letters over the door

    void PlayUnlockBeginAnim();
    bool PlayUnlockAttachAnim(int id); // counted from 1; false when there is no such attachment
    void PlayChangeBuildingAnim();
    void PlayPressAttachAnim(const BuildingPart& part); // the attachments linked to it
    void PlayAnim(std::string_view trigger);            // of its render space, if it has one

    std::vector<Ref<BuildingPart>> buildingParts;
    std::vector<Ref<BuildingAttach>> buildingAttachs;

    // --- Nobody uses these yet: for effects on parts of a building, and scenes that free its animations.
    void ResetDepth();
    void PlayPressAttachAnim(); // all parts
    void UnloadDynamicAnimation();
    int GetBuildGroup() const { return buildingGroup; }
    Ref<Node> GetBuildingPart(size_t i) const;
    Node& GetTransform() const { return GetNode(); }

private:
    COMPONENT(Building, MapDynamicLoadABAtlas)

    template <class Work>
    void ForEachPiece(Work work) const; // parts, then attachments
    void GrowGarden();

    bool _active = true;
};

// What stands there until the group is unlocked: the ruin.
class BuildingLocked : public Building {
public:
    bool DestroyOrDisapear(); // true when it starts its exit animation, which destroys it later
    bool IsDisappearing() const { return _disapearAnimPlayed; }

private:
    COMPONENT(BuildingLocked, Building, hasDisapearAnim)

    bool hasDisapearAnim = false, _disapearAnimPlayed = false;
};

// On the last state of a part's exit animation: destroys the placeholder.
struct BuildingLockedStateMachineDestory final : AnimatorBehaviour {
    void OnEnter(Animator& animator, const AnimatorState&, int) const override;
};
RECORD(BuildingLockedStateMachineDestory)

// The object of an external unlock animation. Its clip ends with the event "DestroyAnim".
class BuildingAnim final : public Component {
public:
    void DestroyAnim();

    Completion destroyCb;

private:
    COMPONENT(BuildingAnim, Component)

    void OnCreate() override;

    Subscription m_events;
};

} // namespace fernhill
