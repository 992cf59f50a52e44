#pragma once

#include "engine/base/Task.h"
#include "framework/Engine.h"

namespace fernhill {

struct GameSettingLoader {
    // Brings in all tables at once. Fails when one is missing or can't be read, and names each of those.
    static Task<> LoadSettingData();
};

} // namespace fernhill
