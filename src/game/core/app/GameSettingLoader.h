#pragma once

#include "engine/base/tasks/Task.h"
#include "framework/Engine.h"

namespace fernhill {

struct GameSettingLoader {
    // Loads all tables of the ContentHub in parallel. Throws, naming every table that is missing or unreadable.
    static Task<> LoadSettingData();
};

} // namespace fernhill
