#pragma once

#include "bundles/Assets.h"
#include "engine/base/tasks/Task.h"
#include "engine/device/Archive.h"
#include "framework/wiring/SingletonClass.h"

#include <deque>

namespace fernhill {

// Loads the atlas of single bundle files, a few at a time and apart from GameBundleManager.
class AssetBundleAsyncLoader final : public SingletonClass<AssetBundleAsyncLoader> {
public:
    // Gets the bundle and its first atlas; neither when the file can't be opened or has no atlas.
    using Finish = Callback<std::shared_ptr<const Archive>, Asset<SpriteAtlas>>;

    void Update(); // once a frame

    // --- Nobody uses these yet: for bundles that lie somewhere else than in the content folder.
    void LoadBundleAsync(std::filesystem::path path, Finish loadFinish);
    bool IsRequestClear() const { return m_waiting.empty() && m_active.empty(); }

private:
    struct Request {
        std::filesystem::path path;
        Finish loadFinish;
    };
    static constexpr size_t activeQuestCount = 5;

    static Task<> Load(Request request);

    std::deque<Request> m_waiting;
    std::vector<Task<>> m_active;
};

} // namespace fernhill
