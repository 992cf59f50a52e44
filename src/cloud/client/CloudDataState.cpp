#include "cloud/client/CloudDataState.h"

namespace fernhill {

CloudDataState::CloudDataState(int interval, Callback<RequestState> onStateChange, std::function<bool()> condition)
    : m_refreshInterval(interval),
      m_refreshCondition(std::move(condition)),
      m_onDataStateChange(std::move(onStateChange))
{
}

void CloudDataState::SetState(RequestState flow)
{
    m_state = flow;
    m_onDataStateChange(flow); // may change the state again
    if (m_state == RequestState::RequestSuccess)
        m_refreshTime = Frame::Current().Time().DeviceLocal();
}

bool CloudDataState::NeedRefresh()
{
    if (m_state == RequestState::Requesting || m_state == RequestState::RequestSuccess)
        return false;
    if (m_refreshCondition && !m_refreshCondition()) {
        m_state = RequestState::Checked;
        return false;
    }
    if (m_ignoreInterval)
        return true;
    if (m_refreshInterval < 1)
        return m_state != RequestState::Checked;
    return m_refreshTime.AddSeconds(m_refreshInterval) <= Frame::Current().Time().DeviceLocal();
}

} // namespace fernhill
