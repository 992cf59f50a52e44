/*
 * Stores the callbacks and settings of a request and decides in Start whether it goes ahead. The
 * setters return the request for chaining; the condition and the start callback must be set before
 * Start, which reads them once. Sending and completing are left to BundleRequestQueue.
 */
#include "bundles/BundleRequest.h"

namespace fernhill {

BundleRequest& BundleRequest::OnCondition(std::function<bool()> condition)
{
    m_condition = std::move(condition);
    return *this;
}

BundleRequest& BundleRequest::OnStart(Callback<const BundleRequest&> callback)
{
    m_onStart = std::move(callback);
    return *this;
}

BundleRequest& BundleRequest::OnProgressChange(Callback<const BundleRequest&> callback)
{
    m_onProgress = std::move(callback);
    return *this;
}

BundleRequest& BundleRequest::OnComplete(Callback<const BundleRequest&> callback)
{
    m_onComplete = std::move(callback);
    return *this;
}

// std::any gives the value back only when asked for its exact type.
BundleRequest& BundleRequest::SetTag(std::any tag)
{
    m_tag = std::move(tag);
    return *this;
}

BundleRequest& BundleRequest::SetGroup(std::string group)
{
    m_group = std::move(group);
    return *this;
}

void BundleRequest::Start()
{
    // Marked first, so a second call does nothing, even from within the condition or the start
    // callback.
    if (std::exchange(m_isStarted, true))
        return;
    if (m_condition && !m_condition())
        m_isGivenUp = true;
    else
        SafeCall(m_onStart, *this);
}

} // namespace fernhill
