/*
 * Builds a template's path from its mark and places the object under the mark's node. Load picks
 * the static or the dynamic way from the group's unlock state, and both end in one helper that
 * ties the Building to its mark and index. The separate animation object skips that step.
 */
#include "game/city/buildings/BuildingUtil.h"

#include "game/city/buildings/Building.h"
#include "game/city/buildings/BuildingManager.h"
#include "game/city/buildings/BuildingMark.h"
#include "game/core/util/Util.h"

namespace fernhill {

namespace {

Ref<Node> Instantiate(std::string_view folder, const BuildingMark& mark, int index, std::string_view suffix = {})
{
    Node& parent = mark.GetNode();
    // A node named Mill in chapter 2 with index 0 gives Map/BuildingPrefab/Chapter2/Mill1, or
    // Mill1UnlockAnim with the suffix. The placeholder's index -1 gives Mill0. Renaming a mark's
    // node therefore changes which templates it finds.
    const std::string path =
        Format("Map/{0}/Chapter{1}/{2}{3}{4}", folder, mark.chapter, parent.Name(), index + 1, suffix);
    return Util::LoadPrefabAtParent(path, parent);
}

Ref<Building> LoadBuilding(const BuildingMark& mark, int index, bool isUnlockAnim)
{
    const Ref<Node> object = Instantiate("BuildingPrefab", mark, index, isUnlockAnim ? "UnlockAnim" : "");
    const Ref<Building> building = object ? object->Get<Building>() : nullptr;
    if (building) {
        // Set before Init, so that the flag already holds while Init runs.
        building->isUnlockAnim = isUnlockAnim;
        building->Init(mark, index);
    }
    return building;
}

} // namespace

Ref<Building> BuildingUtil::Load(const BuildingMark& buildingMark, int index)
{
    const BuildingManager& state = *BuildingManager::Instance;
    // A group that is still locked counts as static, too, whatever its attachments.
    const bool isStatic = !state.IsBuildingGroupUnlock(buildingMark.buildingGroup) ||
                          state.IsAllAttachUnlock(buildingMark.buildingGroup, buildingMark.attachCount);
    return isStatic ? LoadStatic(buildingMark, index) : LoadDynamic(buildingMark, index);
}

Ref<Building> BuildingUtil::LoadStatic(const BuildingMark& buildingMark, int index)
{
    return LoadBuilding(buildingMark, index, false);
}

Ref<Building> BuildingUtil::LoadDynamic(const BuildingMark& buildingMark, int index)
{
    return LoadBuilding(buildingMark, index, buildingMark.hasUnlockAnimPrefab);
}

Ref<Node> BuildingUtil::LoadExternUnlockAnim(const BuildingMark& buildingMark, int index)
{
    // The suffix keeps it apart from the building: templates are found by their last name alone.
    return Instantiate("BuildingAnimPrefab", buildingMark, index, "Anim");
}

} // namespace fernhill
