/*
 * Places the building objects on their marks and keeps them in step with BuildingManager. Init
 * indexes the marks, InitBuildingObjectGroup picks those of the current map, and then either the
 * steps of LoadByStep or LoadAll creates the objects through Load, which leaves an occupied mark
 * alone. Reload brings the marks up to date again later. Previews live beside the standing
 * building in changingBuilding until ChangeBuilding adopts one and discards the rest; unlocking
 * ends there too, with the placeholder leaving by its own exit or under an external animation.
 */
#include "game/city/buildings/BuildingObjectManager.h"

#include "game/city/buildings/Building.h"
#include "game/city/buildings/BuildingManager.h"
#include "game/city/buildings/BuildingUtil.h"
#include "game/city/map/MapGlobal.h"
#include "game/city/map/MultiMapManager.h"
#include "game/city/map/ground/MapBottomRTT.h"
#include "game/city/map/visibility/DynamicLoadManager.h"
#include "game/core/app/hubs/PeopleHub.h"
#include "game/core/text/Config.h"

namespace fernhill {

namespace {

constexpr char Tag[] = "BuildingObjectManager";

// What loading one object costs of a frame's budget.
int LoadCost(const BuildingMark& mark)
{
    // Placeholders of chapters below 3 are charged like buildings, so fewer of them load in one
    // step.
    constexpr int BuildingCost = 3, PlaceholderCost = 1, FirstLightChapter = 3;
    const bool isUnlocked = BuildingManager::Instance->IsBuildingGroupUnlock(mark.buildingGroup);
    return isUnlocked || mark.chapter < FirstLightChapter ? BuildingCost : PlaceholderCost;
}

// The variant index or the placeholder; none for a group that no story has shown yet.
std::optional<int> WantedVariant(const BuildingMark& mark)
{
    const BuildingManager& state = *BuildingManager::Instance;
    // No value differs from the placeholder: Load then creates nothing and Synchronise removes
    // what stands there.
    if (mark.needShow && !state.IsShow(mark.buildingGroup))
        return {};
    return state.IsBuildingGroupUnlock(mark.buildingGroup) ? state.SelectionOf(mark.buildingGroup)
                                                           : BuildingUtil::Placeholder;
}

// The streets beside a building are mended with it.
void RedrawGround()
{
    if (MapGlobal::MapBottom)
        MapGlobal::MapBottom->RenderOneFrame();
}

void DiscardPreviews(BuildingObjectGroup& objects)
{
    // The list is emptied before the objects go. It can hold the standing building itself, which
    // must survive and is shown again below, since a preview may have hidden it.
    for (const Ref<Building>& preview : std::exchange(objects.changingBuilding, {})) {
        if (preview != objects.building)
            BuildingObjectManager::DestroyBuilding(preview);
    }
    if (objects.building)
        objects.building->SetActive(true);
}

} // namespace

void BuildingObjectManager::OnCreate()
{
    MonoSingleton::OnCreate();
    Init();
    // Looks up marks by id, so Init has to run before it.
    ReadExConfig();
}

void BuildingObjectManager::Init()
{
    _buildingMarkMapId.Clear();
    _buildingMarkMapName.Clear();
    for (const Node* child : GetNode().Children()) {
        const Ref<BuildingChapterGroup> chapter = child->Get<BuildingChapterGroup>();
        // Marks under an inactive chapter aren't indexed, so nothing is built on them.
        if (!chapter || !child->IsActive())
            continue;
        chapter->buildings.clear();
        for (const Node* spot : child->Children()) {
            if (const Ref<BuildingMark> mark = spot->Get<BuildingMark>())
                Index(*mark, *chapter);
        }
    }
}

void BuildingObjectManager::Index(BuildingMark& mark, BuildingChapterGroup& chapter)
{
    const std::string& name = mark.GetNode().Name();
    // The id is tested first, so a mark with a taken id doesn't add its name, and both maps hold
    // the same marks.
    if (_buildingMarkMapId.Contains(mark.buildingGroup) || !_buildingMarkMapName.Add(name, mark))
        return Log::Error(Tag, "The id or the name of the mark " + name + " is taken");
    _buildingMarkMapId.Add(mark.buildingGroup, mark);
    mark.chapter = chapter.chapter;
    chapter.buildings.push_back(mark);
}

// A line: group id, name, has unlock-animation templates, unlocked externally, needs showing, attachments.
void BuildingObjectManager::ReadExConfig()
{
    for (const std::string& line : Config::LoadLines("Config/BuildingExConfig")) {
        const std::vector<std::string> fields = Split(Replace(line, "\t", " "), ' ', false);
        // A line such as 12 Bakery 1 0 0 2 gives group 12 unlock-animation templates, no external
        // unlock and 2 attachments. Fewer than four fields make the line invalid; with fewer than
        // six the attachment count is 0.
        const std::optional<int> id = fields.size() >= 4 ? ParseInt(fields[0]) : std::nullopt;
        if (!id) {
            Log::Error(Tag, "BuildingExConfig: the line \"" + line + "\" is skipped");
        } else if (const Ref<BuildingMark> mark = GetBuildingMark(*id)) {
            mark->hasUnlockAnimPrefab = fields[2] == "1";
            mark->externUnlockAnim = fields[3] == "1";
            mark->attachCount = fields.size() >= 6 ? ParseInt(fields[5]).value_or(0) : 0;
        }
    }
}

bool BuildingObjectManager::BelongsTo(const BuildingMark& mark, int mapIndex) const
{
    return BelongsToMap(mark.specificMap, mark.chapter >= chapterLimitMin && mark.chapter <= chapterLimitMax, mapIndex);
}

void BuildingObjectManager::InitBuildingObjectGroup()
{
    for (const auto& [id, mark] : _buildingMarkMapId) {
        // A group that is set up again keeps the objects that stand on it. This method adds
        // entries to _buildingMap and removes none, so Reload also reaches marks of a map that was
        // left.
        auto& objects = mark->GetNode().GetOrAdd<BuildingObjectGroup>();
        objects.buildingMark = mark;
        if (BelongsTo(*mark, MultiMapManager::Instance->GetCurrentMapIndex()))
            _buildingMap[id] = objects;
    }
}

// ---- Loading

void BuildingObjectManager::StartLoadByStep()
{
    _stepLoadBuildings.clear();
    for (const auto& [id, objects] : _buildingMap)
        _stepLoadBuildings.push_back(objects->buildingMark);
    _stepLoadTotalCount = _stepLoadBuildings.size();
}

void BuildingObjectManager::LoadByStep()
{
    constexpr int Budget = 20;
    // The budget is checked before a load, so the last one may exceed it: buildings at 3 each stop
    // after seven, at 21, and placeholders at 1 each after twenty.
    for (int spent = 0; spent < Budget && !_stepLoadBuildings.empty(); _stepLoadBuildings.pop_front()) {
        spent += LoadCost(*_stepLoadBuildings.front());
        Load(*_stepLoadBuildings.front());
    }
    _loaded = _loaded || _stepLoadBuildings.empty();
}

float BuildingObjectManager::LoadingProgress() const
{
    // With 10 of 40 marks left this is 0.75; with nothing queued yet it is 0 instead of a division
    // by zero.
    return _stepLoadTotalCount == 0 ? 0 : 1 - float(_stepLoadBuildings.size()) / float(_stepLoadTotalCount);
}

void BuildingObjectManager::LoadAll()
{
    // Setting _loaded first makes each Load below fetch its assets at once. The queue of the step
    // loader is dropped, as its marks are loaded here.
    if (std::exchange(_loaded, true))
        return;
    _stepLoadBuildings.clear();
    for (const auto& [id, objects] : _buildingMap)
        Load(id);
}

void BuildingObjectManager::Load(int id)
{
    if (const Ref<BuildingObjectGroup> objects = GetBuildingObjectGroup(id))
        Load(*objects->buildingMark);
}

void BuildingObjectManager::Load(const BuildingMark& buildingMark)
{
    const Ref<BuildingObjectGroup> objects = Find(buildingMark.buildingGroup);
    const std::optional<int> index = WantedVariant(buildingMark);
    // Whatever stands on the mark stays, so a caller that wants another variant must destroy the
    // former object first.
    if (!objects || objects->Current() || !index)
        return;

    const Ref<Building> object = BuildingUtil::Load(buildingMark, *index);
    if (!object)
        return;
    if (*index == BuildingUtil::Placeholder)
        objects->buildingLocked = object.As<BuildingLocked>();
    else
        objects->building = object;
    RedrawGround();
    // While the steps still run on a dynamically loaded map, the object is placed without fetching
    // its assets here.
    if (_loaded || !DynamicLoadManager::IsDynamicLoadMap())
        object->AssetBundleResLoad();
}

void BuildingObjectManager::Reload(int mapID)
{
    _loaded = true;
    _stepLoadBuildings.clear();
    InitBuildingObjectGroup();
    for (const auto& [id, objects] : _buildingMap) {
        DiscardPreviews(*objects);
        Synchronise(*objects);
        // A standing building implies a look, so a group without a record gets its first one here.
        // OwnFirstLook doesn't save, hence the single save after the loop.
        if (objects->building)
            BuildingManager::Instance->OwnFirstLook(id);
        if (!BelongsTo(*objects->buildingMark, mapID))
            DestroyBuilding(objects->building);
    }
    BuildingManager::Instance->SaveMapBuildingInfos();
    BuildingManager::Instance->SaveData();
}

void BuildingObjectManager::Synchronise(BuildingObjectGroup& objects)
{
    const BuildingMark& mark = *objects.buildingMark;
    // As long as a placeholder is there, it is the object compared below: once the group is
    // unlocked with a variant selected, the two differ, so the placeholder goes and Load puts up
    // the building.
    if (objects.buildingLocked)
        DestroyBuilding(objects.building);
    // An empty optional is unequal to any number, so an object that should be absent is destroyed
    // too. Load then counts on a Ref being null once its object is destroyed.
    if (const Ref<Building> current = objects.Current(); current && current->variant != WantedVariant(mark))
        current->Destroy();
    Load(mark);
    if (objects.building)
        objects.building->RefreshAttachs();
}

// ---- Objects

Ref<BuildingObjectGroup> BuildingObjectManager::Find(int buildingGroup) const
{
    const Ref<BuildingObjectGroup>* const objects = _buildingMap.Find(buildingGroup);
    return objects ? *objects : nullptr;
}

Ref<BuildingObjectGroup> BuildingObjectManager::GetBuildingObjectGroup(int buildingGroup) const
{
    const Ref<BuildingObjectGroup> objects = Find(buildingGroup);
    if (!objects)
        Log::Error(Tag, Format("建筑不存在，ID={0}", buildingGroup));
    return objects;
}

Ref<Building> BuildingObjectManager::GetBuildingObject(int buildingGroup) const
{
    const Ref<BuildingObjectGroup> objects = Find(buildingGroup);
    return objects ? objects->Current() : nullptr;
}

void BuildingObjectManager::SetBuildingObject(Building& building)
{
    if (const Ref<BuildingObjectGroup> objects = GetBuildingObjectGroup(building.buildingGroup))
        objects->building = building;
}

Ref<BuildingMark> BuildingObjectManager::GetBuildingMark(int buildingGroup) const
{
    const Ref<BuildingMark>* const mark = _buildingMarkMapId.Find(buildingGroup);
    return mark ? *mark : nullptr;
}

int BuildingObjectManager::GetBuildingGroupByName(const std::string& name) const
{
    const Ref<BuildingMark>* const mark = _buildingMarkMapName.Find(name);
    return mark ? (*mark)->buildingGroup : 0;
}

int BuildingObjectManager::GetBuildingGroupCount(const std::string& name) const
{
    const Ref<BuildingMark>* const mark = _buildingMarkMapName.Find(name);
    return mark ? (*mark)->buildingCount : 0;
}

void BuildingObjectManager::DestroyBuilding(Ref<Building> building)
{
    if (building)
        building->Destroy();
}

// ---- Previews

void BuildingObjectManager::CurrentBuildingForChange(int buildingGroup, int curSel, bool unlockAnimPrefab)
{
    const Ref<BuildingObjectGroup> objects = GetBuildingObjectGroup(buildingGroup);
    if (!objects)
        return;
    DiscardPreviews(*objects);
    objects->changingBuilding.resize(size_t(objects->buildingMark->buildingCount));
    // If the chosen look already stands there, it serves as its own preview and the other slots
    // stay empty until LoadOtherBuildingForChange is called. Otherwise the slots are loaded now.
    if (objects->building && objects->building->variant == curSel)
        objects->changingBuilding.at(size_t(curSel)) = objects->building;
    else
        LoadOtherBuildingForChange(buildingGroup, unlockAnimPrefab);
}

void BuildingObjectManager::LoadOtherBuildingForChange(int buildingGroup, bool unlockAnimPrefab)
{
    const Ref<BuildingObjectGroup> objects = Find(buildingGroup);
    for (int i = 0; objects && i < int(objects->changingBuilding.size()); ++i) {
        Ref<Building>& preview = objects->changingBuilding[size_t(i)];
        if (!preview)
            preview = LoadPreview(*objects->buildingMark, i, unlockAnimPrefab);
    }
}

Ref<Building> BuildingObjectManager::LoadLook(int buildingGroup, int index)
{
    const Ref<BuildingObjectGroup> objects = GetBuildingObjectGroup(buildingGroup);
    if (!objects)
        return {};
    DiscardPreviews(*objects);
    // The look goes into the slot of its own index, where GetChangingBuildingObject and
    // ChangeBuilding find it: index 2 makes three slots with the first two empty. The index must
    // not be negative.
    objects->changingBuilding.resize(size_t(index) + 1);
    return objects->changingBuilding.back() = LoadPreview(*objects->buildingMark, index, true);
}

Ref<Building> BuildingObjectManager::LoadPreview(const BuildingMark& mark, int index, bool unlockAnimPrefab)
{
    const Ref<Building> preview =
        unlockAnimPrefab ? BuildingUtil::LoadDynamic(mark, index) : BuildingUtil::Load(mark, index);
    if (!preview) {
        Log::Error(Tag, Format("LoadOtherBuildingForChange Error:{0}{1}", mark.GetNode().Name(), index));
        return {};
    }
    // A preview must not alter the people's routes; ChangeBuilding turns this on for the one that
    // is chosen.
    PeopleHub::Instance->EnableRoutingChanges(preview->GetNode(), false);
    preview->AssetBundleResLoad();
    preview->SetActive(false);
    return preview;
}

Ref<Building> BuildingObjectManager::GetChangingBuildingObject(int buildingGroup, int sel) const
{
    const Ref<BuildingObjectGroup> objects = Find(buildingGroup);
    const bool exists = objects && sel >= 0 && sel < int(objects->changingBuilding.size());
    return exists ? objects->changingBuilding[size_t(sel)] : nullptr;
}

Ref<Building> BuildingObjectManager::ShowOnlyPreview(int buildingGroup, int sel)
{
    const Ref<Building> shown = GetChangingBuildingObject(buildingGroup, sel);
    if (const Ref<BuildingObjectGroup> objects = Find(buildingGroup)) {
        // The standing building is hidden too unless it is the preview asked for. An index without
        // a preview, such as the placeholder's, hides them all.
        if (objects->building)
            objects->building->SetActive(objects->building == shown);
        for (const Ref<Building>& preview : objects->changingBuilding) {
            if (preview)
                preview->SetActive(preview == shown);
        }
    }
    return shown;
}

void BuildingObjectManager::ShowBuildingForChange(int buildingGroup, int sel, bool playAnim)
{
    if (const Ref<Building> shown = ShowOnlyPreview(buildingGroup, sel); shown && playAnim)
        shown->PlayChangeBuildingAnim();
}

void BuildingObjectManager::PlayBuildingClick(int buildingGroup, int sel, bool playAnim)
{
    if (const Ref<Building> shown = ShowOnlyPreview(buildingGroup, sel); shown && playAnim)
        shown->PlayPressAttachAnim();
}

void BuildingObjectManager::ChangeBuilding(int buildingGroup)
{
    const std::vector<int>& selections = BuildingManager::Instance->GroupSelect;
    if (buildingGroup < 0 || buildingGroup >= int(selections.size()))
        return Log::Error(
            Tag, Format("BuildingObjectManager.ChangeBuilding Error:{0},{1}", buildingGroup, selections.size()));
    // Uses the stored selection, so BuildingManager must have selected the variant before.
    ChangeBuilding(buildingGroup, selections[size_t(buildingGroup)]);
}

void BuildingObjectManager::ChangeBuilding(int buildingGroup, int sel)
{
    const Ref<BuildingObjectGroup> objects = Find(buildingGroup);
    if (!objects)
        return;
    Ref<Building> chosen = GetChangingBuildingObject(buildingGroup, sel);
    // Without a preview the variant is loaded now; a negative index has none.
    if (!chosen && sel >= 0)
        chosen = BuildingUtil::LoadDynamic(*objects->buildingMark, sel);
    if (!chosen)
        Log::Error(Tag, Format("BuildingUtil.LoadForUnlock null:{0}", buildingGroup));
    else if (chosen != objects->building)
        DestroyBuilding(std::exchange(objects->building, chosen));
    // Must follow the exchange: it spares just the object in objects->building, so the chosen
    // preview would be destroyed if it weren't in place yet.
    DiscardPreviews(*objects);
    RedrawGround();
    if (!chosen)
        return;

    // A placeholder in its exit animation is left to finish, since the animation destroys it at
    // its end.
    if (objects->buildingLocked && !objects->buildingLocked->IsDisappearing())
        objects->buildingLocked->Destroy();
    chosen->AssetBundleResLoad();
    chosen->RefreshRestaurantName();
    PeopleHub::Instance->EnableRoutingChanges(chosen->GetNode(), true);
}

// ---- Unlocking

void BuildingObjectManager::DestroyBuildingLocked(int buildingGroup)
{
    if (const Ref<BuildingObjectGroup> objects = Find(buildingGroup))
        DestroyBuilding(objects->buildingLocked);
}

bool BuildingObjectManager::DestroyOrDisapearBuildingLocked(int buildingGroup)
{
    const Ref<BuildingObjectGroup> objects = Find(buildingGroup);
    if (!objects || !objects->buildingLocked)
        return false;
    if (!objects->buildingMark->externUnlockAnim)
        return objects->buildingLocked->DestroyOrDisapear();
    // Hidden and not destroyed, since PlayExternUnlockAnim shows it again with the animation and
    // ChangeBuilding destroys it afterwards.
    objects->buildingLocked->SetActive(false);
    return false;
}

void BuildingObjectManager::PlayUnlockBuildingAnim(int buildingGroup)
{
    if (const Ref<BuildingObjectGroup> objects = Find(buildingGroup); objects && objects->building)
        objects->building->PlayUnlockBeginAnim();
}

void BuildingObjectManager::PlayExternUnlockAnim(int buildingGroup, int sel, Completion done)
{
    const Ref<BuildingObjectGroup> objects = GetBuildingObjectGroup(buildingGroup);
    // Calls done here too, so that whoever waits for it goes on.
    if (!objects)
        return done();
    ShowOnlyPreview(buildingGroup, BuildingUtil::Placeholder);
    if (objects->buildingLocked)
        objects->buildingLocked->SetActive(true);

    // Runs when the clip ends, through the destroyCb of BuildingAnim, or at once when there is no
    // animation object. It takes over done, which must not be used after this.
    Completion build(*this, [this, buildingGroup, sel, done = std::move(done)]() mutable {
        ChangeBuilding(buildingGroup, sel);
        done();
    });
    const Ref<Node> animation = BuildingUtil::LoadExternUnlockAnim(*objects->buildingMark, sel);
    if (animation)
        animation->GetOrAdd<BuildingAnim>().destroyCb = std::move(build);
    else
        build();
}

void BuildingObjectManager::BuildingReleaseUnlockAnim()
{
    for (const auto& [id, objects] : _buildingMap) {
        // The object from the template stays while attachments are still to be unlocked, and is
        // then replaced through Load. With an attachCount of 0 that happens at the first call.
        if (objects->building && objects->building->isUnlockAnim &&
            BuildingManager::Instance->IsAllAttachUnlock(id, objects->buildingMark->attachCount)) {
            objects->building->Destroy();
            Load(id);
        }
    }
}

void BuildingObjectManager::UnloadDynamicAnimation()
{
    for (const auto& [id, objects] : _buildingMap) {
        // Reaches the standing buildings, not the previews or placeholders.
        if (objects->building)
            objects->building->UnloadDynamicAnimation();
    }
}

} // namespace fernhill
