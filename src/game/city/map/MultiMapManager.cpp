/*
 * Derives the map from the player's chapter and step, and replaces the loaded map by another.
 * LoadMap only checks and queues a request; LoadNext works through the queue, one request at a
 * time, and starts itself again while requests remain. Load destroys the old scene, copies the new
 * one and fills it with static objects, then debris, then buildings, waiting a frame between steps
 * so that the game keeps running. MapGlobal is initialised before the contents load and told to
 * open the map after them.
 */
#include "game/city/map/MultiMapManager.h"

#include "bundles/GameBundleManager.h"
#include "game/city/buildings/BuildingObjectManager.h"
#include "game/city/buildings/debris/JungleObjectManager.h"
#include "game/city/map/MapGlobal.h"
#include "game/city/map/StaticObjects.h"
#include "game/city/map/visibility/DynamicLoadManager.h"
#include "game/city/map/visibility/MapTree.h"
#include "game/city/missions/MissionManager.h"
#include "game/core/app/hubs/PeopleHub.h"

namespace fernhill {

namespace {

constexpr char Tag[] = "MultiMapManager";
constexpr int IntroductionMap = 3;

// The step at which the player moves on to the next map.
struct Move {
    int chapter, step;
};
constexpr Move Moves[] = {{1, 2}, {15, 2}, {21, 2}};

int MovesMade(int chapter, int step)
{
    // Counts the moves at or before the given progress: chapter 15 at step 1 has passed only the
    // first, at step 2 the first two.
    return int(std::ranges::count_if(Moves, [=](const Move& move) {
        return MissionManager::CompareMissionProgress(move.chapter, move.step, chapter, step) <= 0;
    }));
}

} // namespace

MultiMapManager::~MultiMapManager()
{
    // The render target parent lies outside the map's scene, so destroying the scene alone would
    // leave it in the world.
    for (const Ref<Node>& node : {m_scene, MapGlobal::renderTargetParent}) {
        if (node)
            node->Destroy();
    }
}

int MultiMapManager::GetMapIDByChapterID(int chapter, int step)
{
    if (chapter <= 0)
        return 0;
    const int moves = MovesMade(chapter, step);
    // Chapter 1 at step 1 has made no move and gives map 3; at step 2 it gives 0, and chapter 15
    // at step 2 gives 1.
    return moves == 0 ? IntroductionMap : moves - 1;
}

int MultiMapManager::GetMapIDByChapterID(int chapter)
{
    return GetMapIDByChapterID(chapter, MissionManager::Instance->DisplayMajorProgress());
}

int MultiMapManager::GetNeedLoadMapIndex()
{
    return GetMapIDByChapterID(MissionManager::Instance->DisplayCurrentChapter());
}

int MultiMapManager::GetTotalOpenMapNum()
{
    const MissionManager& missions = *MissionManager::Instance;
    return 1 + MovesMade(missions.DisplayCurrentChapter(), missions.DisplayMajorProgress());
}

void MultiMapManager::LoadMap(int index, Callback<> afterLoad, bool bForceChange)
{
    // Compared with the map that will stand once the queue is done: while map 1 loads after map 0,
    // a request for 0 is accepted and another for 1 is ignored.
    const int comingMap = m_requests.empty() ? m_currentMapIndex : m_requests.back().index;
    if (index < 0 || index >= int(m_mapScenes.size()) || (index == comingMap && !bForceChange))
        return;
    // Checked before queuing, so that a missing scene doesn't cost the player the map that is
    // loaded.
    if (!GameBundleManager::GetPrefab(m_mapScenes[size_t(index)]))
        return Log::Error(Tag, std::string("There is no scene ") + m_mapScenes[size_t(index)]);
    m_requests.push_back({index, std::move(afterLoad)});
    // A size of 1 means that no load is running; otherwise the running LoadNext gets to this
    // request itself.
    if (m_requests.size() == 1)
        m_tasks.Start(LoadNext(), Tag);
}

Task<> MultiMapManager::LoadNext()
{
    try {
        co_await Load(m_requests.front().index);
    } catch (const GameError& error) { // whoever waits for the map must not wait for ever
        Log::Error(Tag, error.what());
    }
    // The callback comes last, after the queue is up to date and the next load has started. It may
    // call LoadMap itself; run any earlier, it could start a load that the check below would start
    // a second time. It is called after a failed load, too.
    const Callback<> afterLoad = std::move(m_requests.front().afterLoad);
    m_requests.pop_front();
    if (!m_requests.empty())
        m_tasks.Start(LoadNext(), Tag);
    afterLoad();
}

Task<> MultiMapManager::Load(int index)
{
    Log::Info(Tag, Format(">>>  LoadMap : {0}", index));
    Unload();
    // Set at the start of the load, so GetCurrentMapIndex already names the new map while its
    // contents are still missing.
    m_currentMapIndex = index;
    m_scene = GameBundleManager::GetPrefab(m_mapScenes[size_t(index)])->Copy();
    m_scene->SetParent(nullptr, Keep::Local);
    PeopleHub::Instance->LoadRouting();
    MapGlobal::Init(*m_scene);
    m_progress = 5;
    co_await NextFrame();

    co_await LoadStaticObjects();
    PeopleHub::Instance->CheckRole("MainRole", false);
    m_progress = 35;
    co_await NextFrame();

    co_await LoadDebris();
    co_await LoadBuildings();
    MapGlobal::LoadMapFinished();
}

void MultiMapManager::Unload()
{
    DynamicLoadManager::Instance->SetUnloadEnable(false);
    // Vans and roles go before the scene that they stand in.
    PeopleHub::Instance->DestroyPatrolCars();
    PeopleHub::Instance->ReleaseRoles();
    if (m_scene)
        m_scene->Destroy();
}

Task<> MultiMapManager::LoadStaticObjects()
{
    const Ref<StaticObjectRoot> objects = MapGlobal::GetStaticObjectRoot();
    // The wait sits in the loop's step, so the loop ends right after the last StepLoad without
    // spending another frame.
    for (objects->StartStepLoad();; co_await NextFrame()) {
        objects->StepLoad();
        m_progress = 5 + 20 * objects->GetProgress();
        if (objects->IsFinish())
            break;
    }
}

Task<> MultiMapManager::LoadDebris()
{
    const Ref<JungleObjectManager> debris = JungleObjectManager::Instance;
    debris->InitJungleLoader();
    for (debris->StartLoadByStep();; co_await NextFrame()) {
        debris->LoadByStep();
        // Debris fills 35 to 50 and buildings 50 to 100; half of the debris gives 35 + floor(7.5)
        // = 42.
        m_progress = 35 + std::floor(15 * debris->LoadingProgress());
        if (debris->LoadFinished())
            break;
    }
}

Task<> MultiMapManager::LoadBuildings()
{
    const Ref<BuildingObjectManager> buildings = BuildingObjectManager::Instance;
    buildings->InitBuildingObjectGroup();
    MapGlobal::treeRoot->InitTree();
    for (buildings->StartLoadByStep();; co_await NextFrame()) {
        buildings->LoadByStep();
        m_progress = 50 + std::floor(50 * buildings->LoadingProgress());
        if (buildings->LoadFinished())
            break;
    }
}

} // namespace fernhill
