/*
 * Adds the town's rows to the developer panel and carries out their commands: jumping to a
 * mission, loading a map, hiding map objects, finding a building and playing a story. Commands
 * that can refuse throw DevRefusal with a text before they change anything. Those that leave the
 * panel then close the windows and only after that touch the town.
 */
#include "game/city/DevRows.h"

#include "bundles/GameBundleManager.h"
#include "game/city/buildings/BuildingManager.h"
#include "game/city/buildings/BuildingObjectManager.h"
#include "game/city/buildings/debris/JungleObjectManager.h"
#include "game/city/map/MapGlobal.h"
#include "game/city/map/MultiMapManager.h"
#include "game/city/missions/MissionTest.h"
#include "game/city/windows/UIMission.h"
#include "game/core/screens/UILoadingGame.h"
#include "game/core/states/MapState.h"
#include "game/hud/map/HudManager.h"
#include "game/story/StoryManager.h"

namespace fernhill {

namespace {

// The map is checked first, so the story and map managers are asked only when the town is running.
// The two texts tell the tester whether to go back or to wait.
void RequireIdleTown()
{
    if (!MapState::IsMapRunning())
        throw DevRefusal("Go back to the town first.");
    if (StoryManager::Instance->IsStoryMode() || MultiMapManager::Instance->IsLoadingMap())
        throw DevRefusal("The town is busy.");
}

// A window that the panel covers would come back and show the town as it was.
void CloseWindows(const DevInput& input)
{
    Windows().ClearWindowStack();
    input.closePanel();
}

void JumpToMission(const DevInput& input)
{
    // Building the target does all the checks, so a refusal leaves windows and progress untouched.
    const DevMissionTarget target(input);
    CloseWindows(input);
    // The flag is raised only around SetDataTest, so that progress changed in any other way does
    // not count as a developer's edit.
    MissionTest::m_bEditByDev = true;
    MissionManager::Instance->SetDataTest(target.chapter, target.step);
    MissionTest::m_bEditByDev = false;
    Windows().Get<UIMission>()->SetRefreshItems();
    BuildingManager::Instance->DeleteBuildingFromMapBuidingInfos();

    // The map follows from the chapter. Progress is already set at this point, so the jungle and
    // the buildings reload against the new mission and not the old one.
    const int map = MultiMapManager::GetMapIDByChapterID(target.chapter);
    JungleObjectManager::Instance->Reload();
    BuildingObjectManager::Instance->Reload(map);
    MapGlobal::EnableMap();
    // The curtain goes up before the map change starts, and the completion callback keeps a
    // reference to it so that it can be hidden at the end.
    const Ref<UILoadingGame> curtain = UILoadingGame::Show();
    MapState::Instance->ChangeMapToLoad(map, {curtain, [curtain] { curtain->Hide(); }});
}

void LoadMap(int index)
{
    // An index outside the table throws here; a negative one turns into a huge number in the cast
    // and throws too.
    const char* const scene = MultiMapManager::m_mapScenes.at(size_t(index));
    if (!GameBundleManager::GetPrefab(scene))
        throw DevRefusal(Format("There is no scene {0}.", scene));
    RequireIdleTown();
    MultiMapManager::Instance->LoadMap(index);
}

// One object a press, to find the one that is slow or wrong.
void HideNextMapObject(const DevInput&)
{
    // Takes the first child still shown, going through the static objects, then the jungle, then
    // the buildings. Objects hidden by earlier presses are skipped, so repeated presses walk
    // through all three groups. When nothing is left, a press does nothing.
    for (const char* root : {"StaticObjects", "JungleManager", "BuildingManager"}) {
        const std::span<Node* const> objects = MapGlobal::mapRoot->FindPath(root)->Children();
        if (const auto shown = std::ranges::find_if(objects, &Node::IsActive); shown != objects.end())
            return (*shown)->SetActive(false);
    }
}

void JumpToBuilding(const DevInput& input)
{
    const int group = input.RequiredNumber();
    // The group is checked before the windows close, so a mistyped number leaves the panel open to
    // be corrected.
    if (!BuildingManager::Instance->BuildingGroups.Contains(group))
        throw DevRefusal(Format("There is no building {0}.", group));
    RequireIdleTown();
    CloseWindows(input);
    MapState::ChangeMapAndFindBuilding(group, {});
}

void PlayStory(const DevInput& input)
{
    // Spaces around the name are dropped, and an empty field is ignored without a refusal. Typing
    // 5-3-1 looks for the prefab Story_5-3-1.
    const std::string name(Trim(input.texts[0]));
    if (name.empty())
        return;
    if (!GameBundleManager::GetPrefab("Story_" + name))
        throw DevRefusal("There is no such story.");
    RequireIdleTown();
    CloseWindows(input);
    // The map's HUD is hidden only once the story has really started; after a failed start it
    // stays in place.
    if (!StoryManager::Instance->StartStory(name))
        return;
    HudManager::Instance->HideAllItem();
    StoryManager::Instance->NotifyFsmStoryStart();
}

} // namespace

// The order is fixed: the constructor reads the chapter as field 0 and the step as field 1.
std::vector<DevRow::Field> DevMissionTarget::Fields()
{
    return {{"ChapterInput", "Chapter"}, {"MajorProgressInput", "Step"}};
}

// Throws when the input does not fit, so a target that exists named a known step in an idle town
// when it was made.
DevMissionTarget::DevMissionTarget(const DevInput& input)
    : chapter(input.RequiredNumber(0)), step(input.RequiredNumber(1))
{
    const MissionManager::Chapter* const known = MissionManager::Instance->GetChapter(chapter);
    // An unknown chapter stops the test before its tree is read. The text puts the step first:
    // chapter 3 and step 12 give "There is no step 12 in chapter 3."
    if (!known || !known->missionTree.contains(step))
        throw DevRefusal(Format("There is no step {1} in chapter {0}.", chapter, step));
    RequireIdleTown();
}

void AddCityDevRows()
{
    using enum DevelopHub::Section;
    DevelopHub& hub = *DevelopHub::Instance;
    // The switch keeps no state of its own. It reads and writes the mission manager's flag, so the
    // row shows the value in force.
    hub.Add(
        Missions,
        {.control = "ToggleNoUseMaterial",
         .label = "Missions are free",
         .kind = DevRow::Kind::Toggle,
         .isOn = [] { return MissionManager::Instance->m_bDebugFinishMissionNotUserMaterial; },
         .command = [](auto& input) { MissionManager::Instance->m_bDebugFinishMissionNotUserMaterial = input.isOn; },
         .closes = true});
    hub.Add(Missions, {.control = "MissionBtn",
                       .label = "Go to",
                       .verb = "Jump",
                       .fields = DevMissionTarget::Fields(),
                       .readout = {"TextMission",
                                   [] {
                                       // Evaluated when the readout is asked for, so it gives the
                                       // progress of that moment and not of the time when the row
                                       // was added.
                                       return Format("Now {0}-{1}", MissionManager::Instance->CurrentChapter(),
                                                     MissionManager::Instance->MajorProgress());
                                   }},
                       .command = &JumpToMission,
                       .closes = true});

    // The position in this list is the index passed to LoadMap, so the order must match the scene
    // table. Labels count from 1: the town is shown as Map 1 and loads index 0.
    constexpr std::pair<const char*, const char*> Maps[] = {{"Map1Btn", "the town"},
                                                            {"Map2Btn", "Pebble Bay"},
                                                            {"MapHighlarkBtn", "Highlark"},
                                                            {"MapMillLaneBtn", "Mill Lane"}}; // by map index
    for (int index = 0; const auto& [control, place] : Maps) {
        // Each command captures its own copy of the index, so raising the counter afterwards does
        // not affect rows already added.
        hub.Add(Map, {.control = control,
                      .label = Format("Map {0}: {1}", index + 1, place),
                      .verb = "Load",
                      .command = [index](auto&) { LoadMap(index); }});
        ++index;
    }
    hub.Add(Map, {.control = "Map3Btn", .label = "Next map object", .verb = "Hide", .command = &HideNextMapObject});
    hub.Add(Map, {.control = "TestJumpBuildingBtn",
                  .label = "Building",
                  .verb = "Find",
                  .fields = {{"TestJumpBuildingInput", "Group"}},
                  .command = &JumpToBuilding,
                  .closes = true});
    // The name is read as text because it contains dashes, which a number field could not hold.
    hub.Add(Map, {.control = "TestStoryBtn",
                  .label = "Story",
                  .verb = "Play",
                  .fields = {{.name = "StortyInput", .hint = "5-3-1", .isNumber = false}},
                  .command = &PlayStory,
                  .closes = true});
}

} // namespace fernhill
