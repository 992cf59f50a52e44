#pragma once

#include "framework/wiring/MonoSingleton.h"

#include <string_view>

namespace fernhill {

// The game rooms' log. Plain lines are written only on devices whose save holds "GameDebugLog".
struct Game_Debug {
    static void Log(std::string_view message);
    static void LogWarning(std::string_view message);
    static void LogError(std::string_view message);
};

// Switches for those who test the map and its stories. A scene without it is what players get.
class TestEnviroment final : public MonoSingleton<TestEnviroment> {
public:
    bool SkipDialog = false;          // stories go on without their dialogues
    bool RoleAnimationAssert = false; // a wrong animation change is an error

private:
    COMPONENT(TestEnviroment, Component, SkipDialog, RoleAnimationAssert)
};

} // namespace fernhill
