#pragma once

#include "engine/base/tasks/Task.h"
#include "framework/Engine.h"

namespace fernhill {

// Deletes the save, the settings and the downloads. This run saves nothing afterwards, so the game should end soon.
// The result is false when something could not be deleted.
struct DataWipe {
    static Task<bool> ClearUserData(); // also the account on the backend
    static Task<bool> ClearLocalData();
};

} // namespace fernhill
