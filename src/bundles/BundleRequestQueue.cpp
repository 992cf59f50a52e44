/*
 * Drives bundle requests from Add to their final callbacks. Each Update sends waiting requests
 * through m_fetch, then compares what the transfers report with what was last announced. Run only
 * sets flags when a fetch ends; callbacks for progress and completion follow from Update.
 * Completed requests stay listed until their whole list is complete, so that the progress totals
 * don't jump back. Failures are gathered in m_failed and announced together once both lists are
 * done.
 */
#include "bundles/BundleRequestQueue.h"

#include "bundles/GameBundleManager.h"

namespace fernhill {

namespace {

constexpr const char* Tag = "GameBundleManager";
constexpr int AtOnce = 5; // requests of one list at work

// Downloads are counted apart from what is loaded.
bool IsSameKind(BundleRequest::State a, BundleRequest::State b)
{
    using State = BundleRequest::State;
    const auto isLoad = [](State state) {
        return state == State::CacheLoad || state == State::Local || state == State::RemoteLoad;
    };
    // Local and RemoteLoad count together; Local and ForceUpgrade don't, although they share a
    // list.
    return a == b || (isLoad(a) && isLoad(b));
}

} // namespace

BundleRequest& BundleRequestQueue::Add(std::string_view bundle, BundleRequest::State state, bool withAtlases,
                                       uint64_t size)
{
    // The constructor is private and open to this class as a friend, which std::make_shared
    // couldn't use.
    const Request request(new BundleRequest(std::string(bundle), state, withAtlases, size));
    // The request holds this callback itself, so it captures a plain reference: a shared pointer
    // would keep the request alive forever. The state is read when the download begins, as it may
    // have changed since Add.
    request->m_transfer.onBeforeDownload = [&self = *request] {
        if (self.GetState() == BundleRequest::State::Download || self.IsLoad())
            Guarded(Tag, [&] { GameBundleManager::OnBeforeDownload(self, {}); });
    };
    return *(request->IsBackground() ? m_downloadingRequests : m_loadingRequests).emplace_back(request);
}

// Only sets flags: the next Update completes the request, and its place is free for others. A
// fetch that is already running isn't stopped here.
void BundleRequestQueue::CancelLoads(std::string_view bundle)
{
    for (const Request& request : m_loadingRequests) {
        if (request->m_bundle == bundle && !request->m_isOver && request->IsLoad())
            request->m_isOver = request->m_hasFailed = true;
    }
}

void BundleRequestQueue::Update()
{
    Update(m_loadingRequests);
    Update(m_downloadingRequests);
    if (!m_failed.empty() && IsClear())
        GameBundleManager::OnErrorHappen(std::exchange(m_failed, {}));
}

void BundleRequestQueue::Update(List& list)
{
    std::erase_if(list, [](const Request& request) { return request->m_isGivenUp; });
    Send(list);
    for (size_t i = 0; i < list.size(); ++i) { // callbacks may add more
        // A copy of the pointer, because a callback that adds a request can move the vector's
        // contents.
        const Request request = list[i];
        if (request->m_isComplete)
            continue;
        if (request->m_isOver)
            Complete(*request);
        else if (std::exchange(request->m_progress, request->m_transfer.progress) != request->m_transfer.progress)
            ReportProgress(*request);
    }
    if (std::ranges::all_of(list, &BundleRequest::IsComplete))
        list.clear();
}

bool BundleRequestQueue::IsClear() const
{
    return std::ranges::all_of(m_loadingRequests, &BundleRequest::IsComplete) &&
           std::ranges::all_of(m_downloadingRequests, &BundleRequest::IsComplete);
}

std::vector<const BundleRequest*> BundleRequestQueue::Pending(
    const std::function<bool(const BundleRequest&)>& condition) const
{
    std::vector<const BundleRequest*> found;
    for (const List* list : {&m_loadingRequests, &m_downloadingRequests})
        for (const Request& request : *list)
            if (!request->m_isComplete && condition(*request))
                found.push_back(request.get());
    return found;
}

// Must divide the states as IsBackground does, since Add chooses the list by that.
const BundleRequestQueue::List& BundleRequestQueue::ListOf(BundleRequest::State state) const
{
    const bool isBackground = state == BundleRequest::State::HotUpgrade || state == BundleRequest::State::Download;
    return isBackground ? m_downloadingRequests : m_loadingRequests;
}

// Requests count equally whatever their size: 1, 0.5 and 0 give 0.5. Without any of that kind the
// result is 0.
float BundleRequestQueue::Progress(BundleRequest::State state) const
{
    float sum = 0;
    int count = 0;
    for (const Request& request : ListOf(state)) {
        if (IsSameKind(request->GetState(), state)) {
            sum += request->m_progress;
            ++count;
        }
    }
    return count ? sum / float(count) : 0;
}

// Looks at the first five unfinished requests in order. One that waits for another of the same
// bundle takes a place too: with A, A, B, C, D, E the first A, B, C and D are sent, while the
// second A and E wait.
void BundleRequestQueue::Send(const List& list)
{
    int atWork = 0;
    for (size_t i = 0; i < list.size() && atWork < AtOnce; ++i) {
        const Request request = list[i];
        if (request->m_isOver)
            continue;
        ++atWork;
        const bool isOnItsWay = std::ranges::any_of(list, [&](const auto& other) {
            return other->m_isSent && !other->m_isOver && other->m_bundle == request->m_bundle;
        });
        if (isOnItsWay)
            continue; // this one, or another for the same bundle
        // Set before the task starts, so that a later request for this bundle in the same pass
        // sees it.
        request->m_isSent = true;
        m_tasks.Start(Run(request), Tag);
    }
}

// Takes the shared pointer by value, so the request lives until its fetch ends, even if it was
// cancelled and its list cleared.
Task<> BundleRequestQueue::Run(Request request)
{
    try {
        co_await m_fetch(request, request->m_transfer);
    } catch (const std::exception& error) {
        Log::Error(Tag, request->m_bundle + ": " + error.what());
        request->m_hasFailed = true;
    }
    request->m_isOver = true;
}

void BundleRequestQueue::Complete(BundleRequest& request)
{
    // Set before the callbacks, so that a listener that asks IsClear or Pending finds this request
    // done.
    request.m_isComplete = true;
    // Failed requests count as full too; otherwise the total could never reach 1.
    request.m_progress = 1;
    ReportProgress(request);
    if (request.m_hasFailed) {
        m_failed.push_back(request.m_bundle);
        Guarded(Tag, [&] { GameBundleManager::OnBundleErrorHappen(request); });
    }
    // Each listener is guarded on its own, and the request's own completion callback comes last.
    GameBundleManager::OnBundleComplete.Each([&](const auto& listener) { Guarded(Tag, [&] { listener(request); }); });
    Guarded(Tag, [&] { SafeCall(request.m_onComplete, request); });
}

void BundleRequestQueue::ReportProgress(const BundleRequest& request)
{
    Guarded(Tag, [&] {
        request.m_onProgress(request);
        double all = 0, done = 0;
        // Computed after the callback, so requests it has added are included. The total is
        // weighted by size: 300 bytes at 0.5 and 100 bytes at 1 give 250 / 400 = 0.625.
        for (const auto& other : ListOf(request.GetState())) {
            if (!IsSameKind(other->GetState(), request.GetState()))
                continue;
            // At least 1, so that requests of size 0 still count and the division below never has
            // a zero divisor.
            const double size = double(std::max<uint64_t>(other->m_size, 1));
            all += size;
            done += size * double(other->m_progress);
        }
        GameBundleManager::OnBundleProgressChange(request, float(done / all));
    });
}

} // namespace fernhill
