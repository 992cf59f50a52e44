#include "bundles/BundleRequestQueue.h"

#include "bundles/GameBundleManager.h"

namespace fernhill {

namespace {

constexpr const char* Tag = "Bundles";
constexpr int AtOnce = 5; // requests at work in one frame, so that the loading screen goes on moving

// Downloads are counted apart from what is loaded.
bool IsSameKind(BundleRequest::State a, BundleRequest::State b)
{
    using State = BundleRequest::State;
    const auto isLoad = [](State state) {
        return state == State::CacheLoad || state == State::Local || state == State::RemoteLoad;
    };
    return a == b || (isLoad(a) && isLoad(b));
}

} // namespace

BundleRequest& BundleRequestQueue::Add(std::string_view bundle, BundleRequest::State state, bool withAtlases,
                                       uint64_t size)
{
    return *m_requests.emplace_back(new BundleRequest(std::string(bundle), state, withAtlases, size));
}

void BundleRequestQueue::CancelLoads(std::string_view bundle)
{
    for (const Request& request : m_requests) {
        if (request->m_bundle == bundle && !request->m_isOver && request->m_state != BundleRequest::State::Download)
            request->m_isOver = request->m_hasFailed = true;
    }
}

void BundleRequestQueue::Update()
{
    std::erase_if(m_requests, [](const Request& request) { return request->m_isGivenUp; });
    Send();
    for (size_t i = 0; i < m_requests.size(); ++i) { // callbacks may add more
        const Request request = m_requests[i];
        if (request->m_isOver && !request->m_isComplete)
            Complete(*request);
    }
    if (!IsClear())
        return;
    m_requests.clear();
    if (const std::vector<std::string> failed = std::exchange(m_failed, {}); !failed.empty())
        GameBundleManager::OnErrorHappen(failed);
}

bool BundleRequestQueue::IsClear() const
{
    return std::ranges::all_of(m_requests, &BundleRequest::IsComplete);
}

float BundleRequestQueue::Progress(BundleRequest::State state) const
{
    float sum = 0;
    int count = 0;
    for (const Request& request : m_requests) {
        if (IsSameKind(request->m_state, state)) {
            sum += request->m_progress;
            ++count;
        }
    }
    return count ? sum / float(count) : 0;
}

void BundleRequestQueue::Send()
{
    int atWork = 0;
    for (size_t i = 0; i < m_requests.size() && atWork < AtOnce; ++i) {
        const Request request = m_requests[i];
        if (request->m_isOver)
            continue;
        ++atWork;
        const bool isOnItsWay = std::ranges::any_of(m_requests, [&](const auto& other) {
            return other->m_isSent && !other->m_isOver && other->m_bundle == request->m_bundle;
        });
        if (isOnItsWay)
            continue; // this one, or another for the same bundle
        request->m_isSent = true;
        m_tasks.Start(Run(request), Tag);
    }
}

Task<> BundleRequestQueue::Run(Request request)
{
    try {
        co_await m_fetch(request);
    } catch (const std::exception& error) {
        Log::Error(Tag, request->m_bundle + ": " + error.what());
        request->m_hasFailed = true;
    }
    request->m_isOver = true;
}

void BundleRequestQueue::Complete(BundleRequest& request)
{
    request.m_isComplete = true;
    request.m_progress = 1;
    ReportProgress(request);
    if (request.m_hasFailed) {
        m_failed.push_back(request.m_bundle);
        Guarded(Tag, [&] { GameBundleManager::OnBundleErrorHappen(request); });
    }
    GameBundleManager::OnBundleComplete.Each([&](const auto& listener) { Guarded(Tag, [&] { listener(request); }); });
    Guarded(Tag, [&] { SafeCall(request.m_onComplete, request); });
}

void BundleRequestQueue::ReportProgress(const BundleRequest& request)
{
    Guarded(Tag, [&] {
        request.m_onProgress(request);
        double all = 0, done = 0;
        for (const auto& other : m_requests) {
            if (!IsSameKind(other->m_state, request.m_state))
                continue;
            const double size = double(std::max<uint64_t>(other->m_size, 1));
            all += size;
            done += size * double(other->m_progress);
        }
        GameBundleManager::OnBundleProgressChange(request, float(done / all));
    });
}

} // namespace fernhill
