#pragma once

#include "engine/base/tasks/Routine.h"
#include "framework/states/State.h"

#include <span>

namespace fernhill {

// The state from the login window on. Loads the map and the managers of board and town, runs the
// map's hubs every frame, and switches maps.
class MapState final : public State {
public:
    MapState() : State("MapState") {}

    static inline Ref<MapState> Instance; // from when it is entered until it is left

    void Leave(); // before the session ends; the state can then be entered again

    // --- Where the player is
    static bool IsMapRunning(); // no board covers the map
    static bool LoadMapOver();  // a map is shown
    static bool IsInitOver();   // the HUD is up: automatic pop-ups may open
    static bool IsNewPlayerStory() { return Instance && Instance->m_isNewPlayerStory; }
    static void ShowMapView(); // boards hide the map while they cover it
    static void HideMapView();
    static inline Callback<> gameFinishCallBack; // once, when the map is next entered

    // --- Bundles. What isn't on this device is downloaded first; every request completes.
    static std::span<const int> GetMapNeedBundles(int mapID); // numbers of "map/buildres_N"
    // True when the bundle is on this device. Also loads it, unless `bOnlyCheck`.
    static bool CheckBundle(const std::string& bundle, bool autoLoadAtlas, bool bOnlyCheck, Callback<> onComplete = {});
    void CheckDownloadBundles0();          // the bundles that all maps share
    bool CheckDownloadBundles1(int mapID); // true when the map's building bundles are local
    static void TryLoadBundle();           // loads the bundles of features that open soon

    // --- Other maps
    // The action runs when the map is entered, also if that has to wait for a download.
    void ChangeMapToLoad(int mapID, Callback<> action);
    // Shows a group of buildings on whatever map it stands; -1 = that of its chapter.
    static void ChangeMapAndFindBuilding(int buildingGroup, Callback<> action, int mapID = -1);

private:
    // Bundles that are awaited together.
    struct Batch {
        int asked = 0, loaded = 0;
        bool isDownload = false; // some weren't on this device
    };
    using Awaited = std::shared_ptr<Batch>;

    void OnFirstLoadStart() override;
    void OnSecondLoadStart() override;
    void OnSubscribeBundleLoadComplete(const std::string& bundle, int targetCount, int loadedCount) override;
    Task<> OnLoadComplete() override;
    Task<> OnAfterComplete() override;
    void OnUpdate() override;

    void SubscribeBundles();
    void ShowLoading();
    void StartLoadingRes();
    Routine LoadingRes(int mapID);
    void EnterGame(int mapID);
    void OnMapEntered(int mapID);
    void FillBarWhenLoaded();
    void PlayNewPlayerStory();
    void InitHudAndResPanelAfterLoading();

    static Awaited Load(const std::vector<std::string>& bundles);
    static bool IsThere(const Awaited& bundles) { return bundles && bundles->loaded == bundles->asked; }
    bool ShowDownload(const Awaited& bundles); // false when there is none
    void FollowBundles();

    int m_nMapID = -1;   // the player's last choice; -1 = where the next mission is
    Awaited m_mapChange; // the next map's bundles
    Awaited m_download;  // those whose download progress is shown
    Callback<> m_actionLoadMapOver;
    bool m_bIsDownLoadBundleMap = false; // some houses of the first map aren't on this device

    bool m_isNewPlayerStory = false;
    bool m_bLoadMapOver = false, m_hasManagers = false; // the HUD needs both
    bool m_hasHud = false, m_bInitOver = false;
};

} // namespace fernhill
