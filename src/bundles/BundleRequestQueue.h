#pragma once

#include "bundles/BundleRequest.h"
#include "engine/base/Task.h"

namespace fernhill {

// The bundle requests in progress. Starts a few a frame, never two for one bundle, and reports their progress and end
// through their own callbacks and the signals of GameBundleManager.
class BundleRequestQueue {
public:
    using Request = std::shared_ptr<BundleRequest>;
    using Fetch = std::function<Task<>(Request)>; // does the work of one request; an error fails it

    explicit BundleRequestQueue(Fetch fetch) : m_fetch(std::move(fetch)) {}

    BundleRequest& Add(std::string_view bundle, BundleRequest::State state, bool withAtlases, uint64_t size);
    void CancelLoads(std::string_view bundle); // they complete as failed
    void Update();                             // once a frame

    bool IsClear() const;
    float Progress(BundleRequest::State state) const; // the mean of the requests of that kind

private:
    void Send();
    Task<> Run(Request request);
    void Complete(BundleRequest& request);
    void ReportProgress(const BundleRequest& request);

    Fetch m_fetch;
    std::vector<Request> m_requests; // completed ones stay until all are, for the overall progress
    std::vector<std::string> m_failed;
    TaskScope m_tasks;
};

} // namespace fernhill
