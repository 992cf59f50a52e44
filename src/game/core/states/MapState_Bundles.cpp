/*
 * Works out which bundles a map or a feature needs and gets them onto the device and into memory.
 * The first entry goes through the state's subscriptions, in SubscribeBundles. Later requests go
 * through CheckBundle, which loads a local bundle at once and downloads a missing one first. Load
 * ties several such requests to one Batch that counts completions, and FollowBundles looks at the
 * batches every frame: a finished map change starts StartLoadingRes, a finished download only
 * takes the screen away. ChangeMapToLoad sets such a change going, and ChangeMapAndFindBuilding
 * builds on it.
 */
#include "game/core/states/MapState.h"

#include "bundles/GameBundleManager.h"
#include "engine/base/errors/PlayerError.h"
#include "framework/app/GameApp.h"
#include "framework/helpers/GameDebug.h"
#include "framework/time/Timer.h"
#include "game/core/app/GameSession.h"
#include "game/core/app/hubs/ContentHub.h"
#include "game/core/screens/UILoading.h"
#include "game/core/screens/UILoadingGame.h"
#include "game/core/states/MapScene.h"

namespace fernhill {

namespace {

// What every map may need; large, so it isn't always on the device.
const std::vector<std::string> SharedMapBundles{"map/mapresneeddownload_41_42",
                                                "effect/game_animation_needdownload",
                                                "ui/dialogheadneeddownload",
                                                "map/prefabneeddownload",
                                                "map/mapresneeddownload",
                                                "map/mapresneeddownload_staticobject",
                                                "map/part3",
                                                "map/part4",
                                                "map/part5"};

const GameHubs& Hubs()
{
    return GameSession::Instance->Hubs();
}

std::string BuildingBundle(int number)
{
    return "map/buildres_" + std::to_string(number);
}

std::vector<std::string> BuildingBundles(int mapID)
{
    std::vector<std::string> bundles;
    for (const int number : MapState::GetMapNeedBundles(mapID))
        bundles.push_back(BuildingBundle(number));
    return bundles;
}

// For a bundle without which the map can't be shown.
void RequireLoaded(const std::string& bundle)
{
    // Completion alone doesn't mean success, as the callback of CheckBundle isn't given a result.
    // That is why the callbacks for map bundles ask here whether the bundle is really loaded.
    if (!GameBundleManager::HasLoaded(bundle))
        GameApp::Instance->Fail(ContentError(bundle + ".bundle"));
}

} // namespace

std::span<const int> MapState::GetMapNeedBundles(int mapID)
{
    static const std::vector<int> maps[] = {
        {1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 16},
        {1, 2, 10, 11, 12, 15, 16, 17, 18, 19, 20, 21},
        {1, 2, 21, 22, 23, 24},
        {40, 41, 42},
    };
    // A number outside 0 to 3, such as -1, gives an empty span. The others point into the static
    // lists, so they stay valid after the call.
    return mapID >= 0 && mapID < int(std::size(maps)) ? std::span<const int>(maps[mapID]) : std::span<const int>();
}

void MapState::SubscribeBundles()
{
    for (const std::string& bundle : SharedMapBundles) {
        // A shared bundle that is on the device is subscribed, and the entry waits for it. A
        // missing one is fetched on the side and isn't among the subscribed ones.
        if (GameBundleManager::ExistInLocal(bundle))
            SubscribeBundle(bundle);
        else
            CheckBundle(bundle, true, false, [bundle] { RequireLoaded(bundle); });
    }
    for (const ContentHub::Bundles& feature : ContentHub::Instance->bundles) {
        // Features without this condition are left out here; TryLoadBundle can still load them
        // when they open soon.
        if (!feature.withMap)
            continue;
        for (const std::string& bundle : feature.names)
            SubscribeBundleWitchCondition(bundle, feature.withMap, feature.autoLoadAtlas);
    }
    m_bIsDownLoadBundleMap = false;
    for (int map = 0; map < MapScene::MapCount; ++map) { // windows show the buildings of other maps, too
        const bool isNeeded = map == Hubs().map->NeedLoadMapIndex();
        for (const std::string& bundle : BuildingBundles(map)) {
            const bool isLocal = GameBundleManager::ExistInLocal(bundle);
            // The needed map's buildings are subscribed even when they must be downloaded; those
            // of other maps only when they are here already. If map 3 is needed and 41 is missing,
            // then 40, 41 and 42 are all subscribed and the download flag is set. The lists
            // overlap (1 and 2 are in maps 0, 1 and 2), so a name can be subscribed more than
            // once.
            if (isNeeded || isLocal)
                SubscribeBundle(bundle);
            m_bIsDownLoadBundleMap |= isNeeded && !isLocal;
        }
    }
}

// The result says whether the bundle was on the device at the time of the call, not whether it is
// loaded. With bOnlyCheck a local bundle is left alone and onComplete isn't called; a missing one
// is still downloaded and then loaded.
bool MapState::CheckBundle(const std::string& bundle, bool autoLoadAtlas, bool bOnlyCheck, Callback<> onComplete)
{
    static constexpr char Tag[] = "CheckBundle";
    GameDebug::Log(Tag, "Start check " + bundle);
    // Captures by value, because after a download this runs when the function has long returned
    // and its reference parameters may be gone.
    const auto load = [=] {
        GameBundleManager::LoadBundle(bundle, autoLoadAtlas)
            .OnComplete(Callback<const BundleRequest&>([onComplete](const BundleRequest&) { onComplete(); }))
            .Start();
    };
    if (GameBundleManager::ExistInLocal(bundle)) {
        if (!bOnlyCheck) {
            if (!GameBundleManager::HasLoaded(bundle))
                GameDebug::Log(Tag, "load " + bundle);
            // Also runs for a bundle that is loaded already, since onComplete is called from this
            // request and a Batch would otherwise wait for ever.
            load();
        }
        return true;
    }
    GameDebug::Log(Tag, "Try download " + bundle);
    GameBundleManager::DownloadBundle(bundle)
        .OnComplete(Callback<const BundleRequest&>([bundle, load](const BundleRequest&) {
            GameDebug::Log(Tag, "Download complete" + bundle);
            load();
        }))
        .Start();
    return false;
}

MapState::Awaited MapState::Load(const std::vector<std::string>& bundles)
{
    // The callbacks share ownership, so they can go on counting after Leave or a newer map change
    // has let go of the batch.
    const auto batch = std::make_shared<Batch>();
    for (const std::string& bundle : bundles) {
        ++batch->asked;
        batch->isDownload |= !CheckBundle(bundle, true, false, [batch, bundle] {
            RequireLoaded(bundle);
            ++batch->loaded;
        });
    }
    // An empty list gives 0 of 0, which IsThere takes as complete.
    return batch;
}

bool MapState::ShowDownload(const Awaited& bundles)
{
    // When everything was local, the screen isn't brought up and m_download keeps what it had.
    if (!bundles->isDownload)
        return false;
    m_download = bundles;
    GameLoading::Get<UILoading>().SetLoadingTransActive(true);
    return true;
}

void MapState::FollowBundles()
{
    UILoading& screen = GameLoading::Get<UILoading>();
    if (m_download)
        screen.SetDownloadTip(GameBundleManager::GetProgress(BundleRequest::State::Download), true);
    // Comes before the check of m_download because both can be the same batch. The other order
    // would take the screen away before the new map is entered. Clearing m_mapChange makes
    // StartLoadingRes run once per change.
    if (IsThere(m_mapChange)) {
        m_mapChange = m_download = nullptr;
        StartLoadingRes(); // the screen stays until the map is entered
    } else if (IsThere(m_download)) {
        m_download = nullptr;
        screen.SetLoadingTransActive(false);
    }
}

void MapState::CheckDownloadBundles0()
{
    ShowDownload(Load(SharedMapBundles));
}

bool MapState::CheckDownloadBundles1(int mapID)
{
    // More than a question: it also loads the buildings, and one missing bundle is enough to bring
    // up the download screen.
    return !ShowDownload(Load(BuildingBundles(mapID)));
}

void MapState::TryLoadBundle()
{
    for (const ContentHub::Bundles& feature : ContentHub::Instance->bundles) {
        if (!feature.soon || !feature.soon())
            continue;
        for (const std::string& bundle : feature.names)
            CheckBundle(bundle, feature.autoLoadAtlas, false, feature.onLoaded);
    }

    // Buildings of the maps that come next.
    const int chapter = Hubs().map->DisplayCurrentChapter();
    // Chapter 41 gives buildings 1 to 16, and chapter 5 gives 17 to 24. Chapter 40 itself and
    // numbers below 1 give 0 to -1, so the loop doesn't run.
    const auto [first, last] = chapter > 40                   ? std::pair(1, 16)
                               : chapter >= 1 && chapter < 40 ? std::pair(17, 24)
                                                              : std::pair(0, -1);
    // Check only: missing buildings are fetched ahead of time, while those on the device aren't
    // loaded into memory yet.
    for (int number = first; number <= last; ++number)
        CheckBundle(BuildingBundle(number), true, true);
}

// ---- Other maps

void MapState::ChangeMapToLoad(int mapID, Callback<> action)
{
    constexpr float CurtainTime = 0.75f;
    // m_nMapID changes only after the delay, so a map that is entered in the meantime still counts
    // as the chosen one and runs its own action.
    Timer::AddDelayFunc(CurtainTime, {*this, [this, mapID, action] {
                                          SafeCall(m_actionLoadMapOver); // nobody will get to the map that it waits for
                                          m_nMapID = mapID;
                                          std::vector<std::string> bundles = BuildingBundles(mapID);
                                          bundles.insert(bundles.begin(), SharedMapBundles.begin(),
                                                         SharedMapBundles.end());
                                          m_mapChange = Load(bundles);
                                          ShowDownload(m_mapChange);
                                          m_actionLoadMapOver = action;
                                      }});
}

void MapState::ChangeMapAndFindBuilding(int buildingGroup, Callback<> action, int mapID)
{
    MapScene& map = *Hubs().map;
    if (mapID < 0)
        mapID = map.MapOfBuilding(buildingGroup);
    const auto look = [buildingGroup, action] {
        Hubs().map->LookAtBuilding(buildingGroup);
        action();
    };
    // On the same map the action runs before this method returns, with no curtain. Only the way
    // below needs Instance to be set.
    if (mapID == map.CurrentMapIndex())
        return look();
    const Ref<UILoadingGame> curtain = UILoadingGame::Show();
    Instance->ChangeMapToLoad(mapID, {*Instance, [curtain, look] {
                                          if (curtain)
                                              curtain->Hide();
                                          look();
                                      }});
}

} // namespace fernhill
