#pragma once

#include "game/core/debug/DeveloperAids.h"

namespace fernhill {

// What the roles do, for those who debug a scene. Nothing is recorded unless the debug log is switched on.
struct RoleLog {
    static void AddLog(std::string_view text) { Game_Debug::Log(text); }
    static void AddLog(std::string_view name, std::string_view text) { Game_Debug::LogFormat("{0}: {1}", name, text); }
};

} // namespace fernhill
