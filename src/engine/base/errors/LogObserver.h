#pragma once

#include "engine/base/errors/Log.h"

#include <cstdio>

namespace fernhill::engine {

// The observer sees every line that is logged, besides the sink; nullptr removes it. It runs on the thread that logs,
// under the log's lock.
void SetLogObserver(Log::Sink observer);

// Every line goes into this file, besides the sink and instead of standard error; nullptr ends it.
void SetLogFile(std::FILE* file);

} // namespace fernhill::engine
