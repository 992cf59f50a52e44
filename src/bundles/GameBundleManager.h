#pragma once

#include "bundles/Assets.h"
#include "bundles/BundleRequest.h"
#include "bundles/BundleSource.h"
#include "engine/base/calls/Signal.h"
#include "engine/device/Sound.h"
#include "engine/device/Web.h"
#include "framework/app/BundleService.h"
#include "framework/wiring/Instance.h"

#include <map>

namespace fernhill::engine {
class Material;
}

namespace fernhill {

class IBundleCache;

// The game's content: loads bundles and returns their assets by short name, whichever bundle holds them.
// Lives as long as the program; without an instance, every look-up fails.
class GameBundleManager final : public Single<GameBundleManager>, public Object {
public:
    using IBundleRequestAction = BundleRequest;
    using IBundleRequestState = const BundleRequest;
    enum class UpgradeResult { HotUpgrade, ForceUpgrade, ForceAndHotUpgrade, VersionNoMatch, NetError };

    // Built-in content is available at once. `source` is the package: by default the archives beside the program.
    explicit GameBundleManager(World& world, std::unique_ptr<BundleSource> source = nullptr);
    ~GameBundleManager() override;

    // Reads the game's sounds; give it to Sound::SetSource.
    static std::string FindSound(std::string_view name);

    // --- Bundles: "ui/ui_login"
    static BundleRequest& LoadBundle(std::string_view bundle, bool autoLoadAtlas = true);
    static BundleRequest& DownloadBundle(std::string_view bundle); // downloads it without loading it
    static void UnLoad(std::string_view bundle);                   // assets that are in use stay alive
    static bool HasLoaded(std::string_view bundle);
    static bool ExistInLocal(std::string_view bundle);    // can be loaded without a download
    static bool IsRequestClear();                         // no request is pending
    static float GetProgress(BundleRequest::State state); // of all such requests, 0 to 1
    static void Update();                                 // once a frame

    static inline Signal<const BundleRequest&> OnBundleComplete;              // before the request's own callback
    static inline Signal<const BundleRequest&, float> OnBundleProgressChange; // with the overall progress of its kind
    static inline Signal<const BundleRequest&> OnBundleErrorHappen;
    static inline Signal<const std::vector<std::string>&> OnErrorHappen; // the failed bundles, once none is pending

    // --- Assets of the loaded bundles by short name (case, folder and extension don't matter): TextAsset,
    // Node, Clip, AnimatorPlan, ParticlePlan, SpriteAtlas and SpriteData. None when missing.
    template <class T>
    static Asset<T> GetAsset(std::string_view name);
    template <class T>
    static Asset<T> GetAsset(std::string_view bundle, std::string_view name); // of this bundle only

    static Ref<Node> GetPrefab(std::string_view name) { return GetAsset<Node>(name); }
    static Asset<TextAsset> GetTextAsset(std::string_view name) { return GetAsset<TextAsset>(name); }
    static Asset<Clip> GetAnimationClip(std::string_view name) { return GetAsset<Clip>(name); }
    static bool IsTemplate(const Node& node); // a template itself, not a part of one

    // --- Atlases of a loaded bundle that came without them
    static void LoadBundleAllSpriteAtlas(std::string_view bundle);
    static void LoadBundleSpriteAtlas(std::string_view bundle, std::string_view atlas);

    // --- Servers and upgrades: GameBundleManager_Network.cpp. Without a server only the package counts.
    static void Init(RemoteServerType serverType, std::string cdnurl, std::vector<std::string> backupUrls);
    static void DetectVersion();          // in the background: raises OnGetUpgradeResult, then fetches the hot upgrades
    static bool DetectHotUpgradeBundle(); // some are pending, and a server can be reached
    static bool DetectForceUpgrade();
    static bool IsHaveNeedDownloadingBundle(); // a hot or a forced upgrade is pending
    static Task<> StartForceUpgrade();         // ends when each forced bundle is there or has failed
    static BundleRequest& ForceDownloadBundle(std::string_view bundle); // its forced upgrade, if one is pending

    // A rule names bundles that should be fetched before they are needed.
    using PreDownloadRule = std::function<std::vector<std::string>()>;
    static void RegisterPreDownloadRule(PreDownloadRule rule);
    static void StartPreDownload(std::string_view group);

    static inline Signal<const BundleRequest&, Callback<>> OnBeforeDownload;
    static inline Signal<UpgradeResult> OnGetUpgradeResult;
    static inline Signal<> OnHotUpgradeStart, OnHotUpgradeComplete;
    static inline Signal<> OnForceUpgradeStart, OnForceUpgradeComplete;

    static int LocalBundleVersionNum();
    static int LocalBundleVersionRealNum();
    static void SetLocalBundleVersionRealNum(int version);
    static bool AgreeUpgrade();
    static void SetAgreeUpgrade(bool agrees);

    // --- Nobody uses these yet: for a download screen, tools that look into bundles, and pictures that code keeps.
    static bool IsDownloading();                               // in the background
    static std::string GetResBundle(std::string_view resName); // the bundle that holds an asset; empty when none does
    static Task<> LoadBundleAllSpriteAtlasAsync(std::string bundle);
    static void LoadBundleSpriteAtlasAsync(std::string bundle, std::string atlas); // a missing one is logged
    static void SetCacheApi(std::unique_ptr<IBundleCache> cacheApi); // before Init, in place of the default one
    static bool IsForceUpgradeBundle(std::string_view bundle);
    static bool IsRemoteLoading(); // a load waits for a download
    static bool IsDownloadingBundle(std::string_view bundle);
    static std::string GetBundlePath(std::string_view bundle);    // of a file in the package
    static std::string GetBundleUrl(std::string_view bundleName); // of its cached version; empty without one
    static std::string DumpInfo(std::string_view extendInfo);     // logs the running downloads and their errors
    template <class T>
    static Task<Asset<T>> GetAssetAsync(std::string name)
    {
        co_return GetAsset<T>(name);
    }
    static Sprite GetSprite(std::string_view name); // from atlases that are loaded, by its exact name
    static std::shared_ptr<Material> GetMaterial(std::string_view materialName); // a new one of that kind
    static void Ping(Callback<int, WebReply::Result, float> onComplete); // each server's index, result and seconds
    static void ClearCache();                                            // from the next start on

private:
    struct Hidden;
    std::unique_ptr<Hidden> m_hidden;
};

} // namespace fernhill
