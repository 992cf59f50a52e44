#pragma once

#include "game/city/map/MapIndex.h"
#include "game/city/map/visibility/DynamicLoadObject.h"

namespace fernhill {

class Building;
class BuildingLocked;

// The spot where a building group stands. Its node has the name that the group's templates start with.
class BuildingMark final : public Component {
public:
    SpecificMap specificMap = SpecificMap::None;
    int buildingGroup = 0, buildingCount = 3;
    bool needShow = false;          // absent until a story shows it
    std::vector<std::string> looks; // text keys of the variants' names
    Vec2 focus;                     // the middle of the building, from the mark
    float halfWidth = 0;            // of the building
    float roof = 0;                 // the top of its ruin
    float yard = 0;                 // from its front step to those who watch it

    // Set when the map loads.
    int chapter = 0, attachCount = 0;
    bool externUnlockAnim = false;    // a separate object plays the unlock
    bool hasUnlockAnimPrefab = false; // it has "UnlockAnim" templates

private:
    COMPONENT(BuildingMark, Component, specificMap, buildingGroup, buildingCount, needShow, looks, focus, halfWidth,
              roof, yard)
};

// The parent of one chapter's marks.
class BuildingChapterGroup final : public Component {
public:
    int chapter = 0;
    std::vector<Ref<BuildingMark>> buildings;

private:
    COMPONENT(BuildingChapterGroup, Component, chapter)
};

// The objects that stand on a mark.
class BuildingObjectGroup final : public DynamicLoadObject {
public:
    Ref<Building> Current() const; // the variant, else the placeholder

    void Load() override;
    void LoadAsync() override;
    void Unload() override;
    bool IsLoaded() const override;

    Ref<BuildingMark> buildingMark;
    Ref<BuildingLocked> buildingLocked;
    Ref<Building> building;
    std::vector<Ref<Building>> changingBuilding; // by variant, while the player previews them

private:
    COMPONENT(BuildingObjectGroup, DynamicLoadObject)

    void ForEach(void (MapDynamicLoadABAtlas::*operation)()) const;
};

} // namespace fernhill
