#pragma once

#include "engine/base/Log.h"

namespace fernhill::engine {

// The observer sees every line that is logged, besides the sink; nullptr removes it. It runs on the thread that logs,
// under the log's lock.
void SetLogObserver(Log::Sink observer);

} // namespace fernhill::engine
