/*
 * Queues bundle files, opens up to five at once through OnWorker and hands each archive with its
 * first atlas to the caller's callback. LoadBundleAsync only queues, so nothing starts until
 * Update runs. Update then starts the waiting loads in the order they came.
 */
#include "bundles/AssetBundleAsyncLoader.h"

#include "bundles/AssetNames.h"
#include "bundles/BundleAsset.h"

namespace fernhill {

namespace {

Asset<SpriteAtlas> FirstAtlas(const std::shared_ptr<const Archive>& archive)
{
    for (const std::string& entry : archive->Names()) {
        if (EndingOf(entry) == AssetEnding<SpriteAtlas>)
            return std::make_shared<const SpriteAtlas>(std::string(StemOf(entry)), LoadAtlas(archive, StemOf(entry)));
    }
    return nullptr;
}

} // namespace

void AssetBundleAsyncLoader::LoadBundleAsync(std::filesystem::path path, Finish loadFinish)
{
    m_waiting.push_back({std::move(path), std::move(loadFinish)});
}

void AssetBundleAsyncLoader::Update()
{
    // Finished loads leave first, so their places are refilled in the same call. With seven
    // waiting and none active, five start and two stay queued.
    std::erase_if(m_active, [](const Task<>& load) { return load.IsDone(); });
    for (; !m_waiting.empty() && m_active.size() < activeQuestCount; m_waiting.pop_front())
        m_active.push_back(Load(std::move(m_waiting.front())));
}

Task<> AssetBundleAsyncLoader::Load(Request request)
{
    std::shared_ptr<const Archive> archive;
    Asset<SpriteAtlas> atlas;
    try {
        archive = co_await OnWorker([path = request.path] { return Archive::Open(path); });
        atlas = FirstAtlas(archive);
        if (!atlas)
            throw GameError("地图bundle没有图集：" + request.path.string());
    } catch (const GameError& error) {
        Log::Error("Bundles", error.what());
        // When only the atlas is missing, the archive is already open; it is dropped so that the
        // callback gets neither.
        archive.reset();
    }
    request.loadFinish(archive, atlas);
}

} // namespace fernhill
