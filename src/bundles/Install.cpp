/*
 * Joins the bundle code to the application. InstallBundles registers component types, gives the
 * application a ContentBundles and fills its "Bundles" service with the regular updates.
 * ContentBundles passes the application's calls on to GameBundleManager's static functions and
 * reports finished loads back through OnBundleComplete. JudgeUpgrade decides after a failure
 * whether the upgrade is given up, and for that it needs the file name in the ContentError that
 * InstallBundles throws.
 */
#include "bundles/Install.h"

#include "bundles/AssetBundleAsyncLoader.h"
#include "bundles/AssetBundleAtlasRef.h"
#include "bundles/GameBundleManager.h"
#include "bundles/GameObjectPool.h"
#include "bundles/ResourceUnloadMark.h"
#include "bundles/UIAtlasRef.h"
#include "bundles/VariantAtlasUtils.h"
#include "bundles/network/BundleVersions.h"
#include "engine/base/errors/PlayerError.h"
#include "engine/device/Sound.h"
#include "framework/app/GameApp.h"

namespace fernhill {

namespace {

// The bundles as the application and its states know them.
class ContentBundles final : public BundleService {
public:
    explicit ContentBundles(World& world) : m_manager(world)
    {
        m_completed = GameBundleManager::OnBundleComplete.Subscribe(
            Callback<const BundleRequest&>([this](const BundleRequest& request) {
                // The event also brings requests that are no loads; those are not passed on.
                if (request.IsLoad())
                    OnBundleComplete(request.GetBundleName());
            }));
    }

    Task<> Init(RemoteServerType type, std::string bestUrl, std::vector<std::string> backupUrls) override
    {
        co_return GameBundleManager::Init(type, std::move(bestUrl), std::move(backupUrls));
    }
    bool NeedsForceUpgrade() const override { return GameBundleManager::DetectForceUpgrade(); }
    Task<> ForceUpgrade() override { return GameBundleManager::StartForceUpgrade(); }

    bool HasLoaded(std::string_view bundle) const override { return GameBundleManager::HasLoaded(bundle); }

    void Load(Request request) override
    {
        // The handlers run after this call may have returned, so each captures its own copy of the
        // request. They are attached before Start, so that none can be missed.
        GameBundleManager::LoadBundle(request.bundle, request.autoLoadAtlas)
            .SetGroup(request.group)
            .OnStart(
                Callback<const BundleRequest&>([request](const BundleRequest&) { request.onStart(request.bundle); }))
            .OnComplete(Callback<const BundleRequest&>([request](const BundleRequest& done) {
                (done.HasFailed() ? request.onFailed : request.onLoaded)(done.GetBundleName());
            }))
            .Start();
    }

    void UnLoad(std::string_view bundle) override { GameBundleManager::UnLoad(bundle); }
    void StartPreDownload(std::string_view group) override { GameBundleManager::StartPreDownload(group); }

private:
    GameBundleManager m_manager;
    // Its callback holds `this`. As the last member it is destroyed first, while m_manager still
    // exists.
    Subscription m_completed;
};

} // namespace

void InstallBundles(GameApp& app, World& world, Sound& sound)
{
    // The types are registered before the built-in bundle is opened below, so that they are known
    // by the time content names them.
    RegisterComponent<AssetBundleAtlasRef>("AssetBundleAtlasRef");
    RegisterComponent<UIAtlasRef>("UIAtlasRef");
    RegisterComponent<ResourceUnloadMark>("ResourceUnloadMark");
    RegisterComponent<SpriteDetector>("SpriteDetector");
    VariantAtlasUtils::EnableVariant();
    try {
        app.SetBundles(std::make_unique<ContentBundles>(world)); // opens the built-in bundle
    } catch (const std::exception& error) {
        // Names the file, here "resources.bundle", because JudgeUpgrade asks whether that file is
        // missing.
        throw ContentError(BuiltInBundle + std::string(BundleFileEnding), error.what());
    }
    // This is also the regular call that the shared pool's PoolUpdate needs for its sweeps.
    app.Services().Fill("Bundles", [] {
        GameBundleManager::Update();
        AssetBundleAsyncLoader::Instance->Update();
        GameObjectPool::Instance->PoolUpdate();
    });
    sound.SetSource(&GameBundleManager::FindSound);
}

void JudgeUpgrade(const std::exception& failure)
{
    // The cast gives null for an exception of another type, and the test below then gives up the
    // upgrade without reading a file name. A ContentError keeps the upgrade only if its file is
    // missing.
    const auto* const content = dynamic_cast<const ContentError*>(&failure);
    if (!content || !BundleVersions::IsMissing(content->file))
        BundleVersions::GiveUpUpgrade();
}

} // namespace fernhill
