#pragma once

#include "engine/base/values/Text.h"
#include "framework/Engine.h"

namespace fernhill {

// The game's log. Each line has the feature's tag and the seconds since the start.
class GameDebug {
public:
    static inline bool CloseLog = false; // Log is silent: set outside develop mode

    static void Log(std::string_view tag, const TextArg& message);
    static void DebugTrace(std::string_view tag, const TextArg& message); // also outside develop mode
    static void LogError(std::string_view tag, std::string_view message);
};

} // namespace fernhill
