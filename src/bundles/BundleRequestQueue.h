#pragma once

#include "bundles/BundleRequest.h"
#include "engine/base/tasks/Task.h"

namespace fernhill {

// The bundle requests in progress, in two lists: background downloads, and what the player waits for. Runs five of each
// list at a time, never two for one bundle, and reports their progress and end through their own callbacks and the
// signals of GameBundleManager.
class BundleRequestQueue {
public:
    using Request = std::shared_ptr<BundleRequest>;
    using Fetch = std::function<Task<>(Request, BundleTransfer&)>; // does the work of one request; an error fails it

    explicit BundleRequestQueue(Fetch fetch) : m_fetch(std::move(fetch)) {}

    BundleRequest& Add(std::string_view bundle, BundleRequest::State state, bool withAtlases, uint64_t size);
    void CancelLoads(std::string_view bundle); // they complete as failed
    void Update();                             // once a frame

    bool IsClear() const;
    float Progress(BundleRequest::State state) const; // the mean of the requests of that kind
    // Those that aren't complete and meet the condition.
    std::vector<const BundleRequest*> Pending(const std::function<bool(const BundleRequest&)>& condition) const;

private:
    using List = std::vector<Request>;

    void Update(List& list);
    void Send(const List& list);
    Task<> Run(Request request);
    void Complete(BundleRequest& request);
    void ReportProgress(const BundleRequest& request);

    const List& ListOf(BundleRequest::State state) const;

    Fetch m_fetch;
    List m_loadingRequests, m_downloadingRequests; // completed ones stay until their list is, for its progress
    std::vector<std::string> m_failed;
    TaskScope m_tasks;
};

} // namespace fernhill
