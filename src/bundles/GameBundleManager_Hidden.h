/*
 * Holds the state behind the manager's static functions: Request queues work, the queue calls
 * Fetch for it, and Fetch fills bundles and names from source.
 */
#pragma once

#include "bundles/AssetNames.h"
#include "bundles/BundleAsset.h"
#include "bundles/BundleRequestQueue.h"
#include "bundles/GameBundleManager.h"
#include "bundles/UIAtlasRef.h"
#include "bundles/network/NetworkBundles.h"

namespace fernhill {

// The manager's state, for its own source files.
struct GameBundleManager::Hidden {
    class ContentTexts final : public AssetSource {
        Task<Asset<TextAsset>> GetTextAssetAsync(std::string name) override { co_return GetTextAsset(name); }
    };

    Hidden(World& world, std::unique_ptr<BundleSource> package);
    ~Hidden();

    BundleRequest& Request(std::string_view bundle, BundleRequest::State state, bool withAtlases = false);
    Task<> Fetch(BundleRequestQueue::Request request, BundleTransfer& transfer);
    BundleAsset* Find(std::string_view bundle) const;

    Task<> FetchUpgrades(BundleRequest::State state); // the hot or the forced ones

    NetworkBundles source;
    Ref<Node> templates;
    // std::less<> allows look-ups by string_view without building a string.
    std::map<std::string, std::unique_ptr<BundleAsset>, std::less<>> bundles;
    AssetNames names;
    std::vector<PreDownloadRule> rules;
    ContentTexts texts;
    UIAtlasRefCountManager atlasCounts;
    // The callback holds this, so a Hidden must not be copied or moved.
    BundleRequestQueue requests{std::bind_front(&Hidden::Fetch, this)};
    // Declared last, so it is destroyed before the members that its tasks use.
    TaskScope tasks;
};

} // namespace fernhill
