#pragma once

#include "engine/base/calls/Callback.h"
#include "engine/base/time/DateTime.h"
#include "framework/Engine.h"

#include <functional>

namespace fernhill {

// Tracks whether data from the backend must be fetched again. Fresh data stays fresh while the state is
// `RequestSuccess`; once the owner has moved on to `Checked`, the interval counts from the last success.
class CloudDataState {
public:
    enum class RequestState : int32_t { None, Requesting, RequestSuccess, RequestFail, Checked };

    // `interval` in seconds; below 1 the data never grows stale. `condition`: whether fetching is allowed at all.
    explicit CloudDataState(int interval, Callback<RequestState> onStateChange = {},
                            std::function<bool()> condition = {});

    RequestState GetState() const { return m_state; }
    void SetState(RequestState flow);
    void ResetState() { m_state = RequestState::None; }
    void SetIgnoreInterval(bool value) { m_ignoreInterval = value; }
    void ResetRefreshTime() { m_refreshTime = {}; }

    bool NeedRefresh();

private:
    RequestState m_state = RequestState::None;
    DateTime m_refreshTime; // device time of the last success
    int m_refreshInterval;
    bool m_ignoreInterval = false;
    std::function<bool()> m_refreshCondition;
    Callback<RequestState> m_onDataStateChange;
};

} // namespace fernhill
