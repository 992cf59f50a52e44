#pragma once

#include "engine/base/calls/Completion.h"
#include "engine/base/values/OrderedMap.h"
#include "framework/wiring/MonoSingleton.h"
#include "game/city/buildings/BuildingMark.h"

#include <deque>

namespace fernhill {

// Turns the building marks of a map into objects: over several frames while the map loads, and one by one for stories
// and for the variant window.
class BuildingObjectManager final : public MonoSingleton<BuildingObjectManager> {
public:
    int chapterLimitMin = 0, chapterLimitMax = 0; // the chapters of this map

    // --- Loading the map, in this order
    void Init();
    void InitBuildingObjectGroup();
    void StartLoadByStep();
    void LoadByStep(); // one frame's share
    float LoadingProgress() const;
    bool LoadFinished() const { return _loaded; }
    void LoadAll(); // the rest at once

    // --- Objects
    void Load(const BuildingMark& buildingMark); // the selected variant, or the placeholder; nothing if it stands
    void Load(int id);
    void Reload(int mapID);                                   // makes all objects match the player's state
    Ref<Building> GetBuildingObject(int buildingGroup) const; // the variant, else the placeholder
    Ref<BuildingObjectGroup> GetBuildingObjectGroup(int buildingGroup) const; // logs a group that isn't on this map
    Ref<BuildingMark> GetBuildingMark(int buildingGroup) const;
    static void DestroyBuilding(Ref<Building> building);

    // --- Previews of variants
    void CurrentBuildingForChange(int buildingGroup, int curSel, bool unlockAnimPrefab);
    void LoadOtherBuildingForChange(int buildingGroup, bool unlockAnimPrefab);
    Ref<Building> LoadLook(int buildingGroup, int index); // hidden; none when its template is missing
    Ref<Building> GetChangingBuildingObject(int buildingGroup, int sel) const;
    void ShowBuildingForChange(int buildingGroup, int sel, bool playAnim);
    void ChangeBuilding(int buildingGroup);          // to the stored selection
    void ChangeBuilding(int buildingGroup, int sel); // keeps that preview and destroys the others

    // --- Unlocking
    bool DestroyOrDisapearBuildingLocked(int buildingGroup); // true while it plays its exit
    void PlayUnlockBuildingAnim(int buildingGroup);
    // For marks with `externUnlockAnim`: the placeholder stands until the animation ends, then the stored selection.
    // Completes at once when the animation's template is missing.
    void PlayExternUnlockAnim(int buildingGroup, int sel, Completion done);

    // --- Nobody uses these yet: for tools and scripts that handle buildings by name.
    void BuildingReleaseUnlockAnim(); // complete buildings change to their normal template
    void UnloadDynamicAnimation();
    void SetBuildingObject(Building& building);
    int GetBuildingGroupByName(const std::string& name) const; // 0 when unknown
    int GetBuildingGroupCount(const std::string& name) const;
    void PlayBuildingClick(int buildingGroup, int sel, bool playAnim);
    void DestroyBuildingLocked(int buildingGroup);
    static Ref<BuildingObjectManager> Singleton() { return Instance; }

private:
    COMPONENT(BuildingObjectManager, Component, chapterLimitMin, chapterLimitMax)

    void OnCreate() override;
    void Index(BuildingMark& mark, BuildingChapterGroup& chapter);
    void ReadExConfig();
    bool BelongsTo(const BuildingMark& mark, int mapIndex) const;
    Ref<BuildingObjectGroup> Find(int buildingGroup) const;
    static Ref<Building> LoadPreview(const BuildingMark& mark, int index, bool unlockAnimPrefab);
    Ref<Building> ShowOnlyPreview(int buildingGroup, int sel);
    void Synchronise(BuildingObjectGroup& objects);

    OrderedMap<int, Ref<BuildingMark>> _buildingMarkMapId;
    OrderedMap<std::string, Ref<BuildingMark>> _buildingMarkMapName;
    OrderedMap<int, Ref<BuildingObjectGroup>> _buildingMap; // the groups of the loaded map
    std::deque<Ref<BuildingMark>> _stepLoadBuildings;
    size_t _stepLoadTotalCount = 0;
    bool _loaded = false;
};

} // namespace fernhill
