#pragma once

#include "engine/base/errors/Log.h"

#include <exception>

namespace fernhill::engine {

// Catches exceptions at the fixed borders: each service's tick, each window hook, click handler,
// delayed call, routine step and forgotten task. The error is logged and the frame goes on.
// Returns false when the work failed.
template <class F>
bool Guarded(std::string_view tag, F&& work)
{
    try {
        work();
        return true;
    } catch (const std::exception& error) {
        Log::Error(tag, error.what());
    }
    return false;
}

} // namespace fernhill::engine
