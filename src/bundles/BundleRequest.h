#pragma once

#include "engine/base/calls/Callback.h"
#include "engine/base/records/Record.h"
#include "framework/Engine.h"

#include <any>
#include <string>

namespace fernhill {

// How a request gets its bundle. The BundleSource keeps it up to date while it works.
struct BundleTransfer {
    enum class State { CacheLoad, HotUpgrade, Local, RemoteLoad, ForceUpgrade, Download };

    State state = State::Local;
    std::string url; // of a download
    float progress = 0;
    Callback<> onBeforeDownload;
};
ENUM_NAMES(BundleTransfer::State, CacheLoad, HotUpgrade, Local, RemoteLoad, ForceUpgrade, Download)

// One bundle load or download. The caller configures and starts it; listeners read its progress.
// Every request completes, also for a bundle that is already loaded and for one that can't be loaded: the error is
// logged, and HasFailed is true.
class BundleRequest {
public:
    using State = BundleTransfer::State;

    // --- Set-up
    BundleRequest& OnStart(Callback<const BundleRequest&> callback);    // runs inside Start
    BundleRequest& OnComplete(Callback<const BundleRequest&> callback); // from a later frame's update
    BundleRequest& SetGroup(std::string group);
    void Start();

    // --- Progress
    const std::string& GetBundleName() const { return m_bundle; }
    State GetState() const { return m_transfer.state; }
    const std::string& GetUrl() const { return m_transfer.url; }
    bool IsBackground() const { return GetState() == State::HotUpgrade || GetState() == State::Download; }
    bool IsLoad() const { return !IsBackground() && GetState() != State::ForceUpgrade; } // else it only downloads
    float GetProgress() const { return m_progress; }                                     // 0 to 1
    bool IsDownloading() const { return !GetUrl().empty() && !m_isOver; }                // over the network
    bool IsComplete() const { return m_isComplete; }
    bool LoadsAtlases() const { return m_withAtlases; }
    bool HasFailed() const { return m_hasFailed; }

    // --- Nobody uses these yet: for a download screen, which shows or holds back single bundles.
    BundleRequest& SetTag(std::any tag);
    const std::string& GetGroup() const { return m_group; }
    uint64_t GetSize() const { return m_size; }                  // bytes
    BundleRequest& OnCondition(std::function<bool()> condition); // checked by Start; false cancels the request
    BundleRequest& OnProgressChange(Callback<const BundleRequest&> callback);
    const std::any& GetTag() const { return m_tag; }
    uint64_t GetDownloadedSize() const { return uint64_t(double(m_size) * double(m_progress)); }

private:
    friend class BundleRequestQueue;
    BundleRequest(std::string bundle, State state, bool withAtlases, uint64_t size)
        : m_bundle(std::move(bundle)), m_transfer{.state = state}, m_withAtlases(withAtlases), m_size(size)
    {
    }

    std::string m_bundle, m_group;
    BundleTransfer m_transfer;
    bool m_withAtlases;
    uint64_t m_size;
    float m_progress = 0; // as last reported
    std::any m_tag;
    std::function<bool()> m_condition;
    Callback<const BundleRequest&> m_onStart, m_onProgress, m_onComplete;
    bool m_isStarted = false, m_isGivenUp = false;
    bool m_isSent = false;     // handed to the BundleSource
    bool m_isOver = false;     // the BundleSource has finished
    bool m_isComplete = false; // the callbacks have run
    bool m_hasFailed = false;
};

} // namespace fernhill
