#pragma once

#include "engine/base/values/Text.h"
#include "framework/wiring/MonoSingleton.h"

#include <string_view>

namespace fernhill {

// The game rooms' log. Plain lines are written only on devices whose save holds "GameDebugLog".
struct Game_Debug {
    static void Log(std::string_view message);
    static void LogError(std::string_view message);
    static void LogFormat(std::string_view message, const auto&... args) { Log(Format(message, args...)); }
    static void LogErrorFormat(std::string_view message, const auto&... args) { LogError(Format(message, args...)); }

    // --- Nobody uses these yet: for code that reports through the developer's log.
    static void LogWarning(std::string_view message);
    static void LogException(const std::exception& error) { LogError(error.what()); }
};

// Switches for testing the map and its stories. Release scenes don't have it.
class TestEnviroment final : public MonoSingleton<TestEnviroment> {
public:
    bool SkipDialog = false;          // stories go on without their dialogues
    bool RoleAnimationAssert = false; // a wrong animation change is an error
    bool SkipNewPlayer = false, ManualLoadTest = false, ShowGrid = false, NoSilentDownload = false;
    std::string LoginName;
    int editorPerformance = 0, editorMemory = 0;

private:
    COMPONENT(TestEnviroment, Component, SkipDialog, RoleAnimationAssert, SkipNewPlayer, ManualLoadTest, ShowGrid,
              NoSilentDownload, LoginName, editorPerformance, editorMemory)
};

} // namespace fernhill
