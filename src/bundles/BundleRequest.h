#pragma once

#include "engine/base/Callback.h"
#include "framework/Engine.h"

#include <any>
#include <string>

namespace fernhill {

// One bundle on its way. Whoever asks for it sets it up and starts it; listeners read how far it is.
// Every request completes, also for a bundle that is already there, and for one that can't be had: that was
// logged, and HasFailed tells.
class BundleRequest {
public:
    enum class State { CacheLoad, HotUpgrade, Local, RemoteLoad, ForceUpgrade, Download };

    // --- To set it up
    BundleRequest& OnCondition(std::function<bool()> condition);     // asked by Start; false: it is given up
    BundleRequest& OnStart(Callback<const BundleRequest&> callback); // runs inside Start
    BundleRequest& OnProgressChange(Callback<const BundleRequest&> callback);
    BundleRequest& OnComplete(Callback<const BundleRequest&> callback); // from a later frame's update
    BundleRequest& SetTag(std::any tag);
    BundleRequest& SetGroup(std::string group);
    void Start();

    // --- To follow it
    const std::string& GetBundleName() const { return m_bundle; }
    State GetState() const { return m_state; }
    const std::any& GetTag() const { return m_tag; }
    const std::string& GetGroup() const { return m_group; }
    float GetProgress() const { return m_progress; } // 0 to 1
    uint64_t GetSize() const { return m_size; }      // bytes
    uint64_t GetDownloadedSize() const { return uint64_t(double(m_size) * double(m_progress)); }
    bool IsDownloading() const { return m_state != State::Local && !m_isOver; } // over the network
    bool IsComplete() const { return m_isComplete; }
    bool LoadsAtlases() const { return m_withAtlases; }
    bool HasFailed() const { return m_hasFailed; }

private:
    friend class BundleRequestQueue;
    BundleRequest(std::string bundle, State state, bool withAtlases, uint64_t size)
        : m_bundle(std::move(bundle)), m_state(state), m_withAtlases(withAtlases), m_size(size)
    {
    }

    std::string m_bundle, m_group;
    State m_state;
    bool m_withAtlases;
    uint64_t m_size;
    float m_progress = 0;
    std::any m_tag;
    std::function<bool()> m_condition;
    Callback<const BundleRequest&> m_onStart, m_onProgress, m_onComplete;
    bool m_isStarted = false, m_isGivenUp = false;
    bool m_isSent = false;     // its source is at work
    bool m_isOver = false;     // the source is done
    bool m_isComplete = false; // and everybody was told
    bool m_hasFailed = false;
};

} // namespace fernhill
