#include "game/ShowWindow.h"

#include "engine/base/Log.h"
#include "framework/GameApp.h"
#include "framework/Program.h"
#include "framework/StateUI.h"
#include "game/MergeLoader.h"
#include "game/core/MapState.h"
#include "game/core/UILogin.h"
#include "ui/UIWindowTypes.h"

#include <cstdlib>
#include <filesystem>
#include <thread>
#include <unistd.h>

namespace fernhill {

namespace {

constexpr double FrameTime = 1.0 / 60;

// Bundles and tables come from other threads, which don't know how fast the frames go.
template <class Condition>
void StepUntil(Program& program, Condition&& holds)
{
    for (int frames = 0; frames < 6000 && !holds() && program.Failure().empty(); ++frames) {
        program.Step(FrameTime);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
}

bool IsIn(std::string_view state)
{
    const Ref<State> current = GameApp::Instance->CurentState();
    return current && current->ClassName() == state && current->IsComplete();
}

} // namespace

int ShowWindow::Run() const
{
    const std::filesystem::path save = std::filesystem::temp_directory_path() / ("fernhill_show_" + std::to_string(getpid()));
    setenv("FERNHILL_USER", save.c_str(), 1);

    Program program({.window = {.width = int(size.x), .height = int(size.y), .offscreen = true},
                     .silent = true,
                     .virtualTime = DateTime::Of(2026, 6, 1, 10)});
    program.Start<MergeLoader>(program.GetSound());
    StepUntil(program, [this] { return name == "UIMainLoading" ? bool(GameApp::Instance->CurentState()) : IsIn("StartState"); });
    if (name == "UILoading" || name == "MapState")
        UIWindowManager::Instance->Get<UILogin>()->OnLogin();
    if (name == "MapState")
        StepUntil(program, [] { return MapState::IsInitOver(); });
    if (const UIWindowTypes::Type* type = UIWindowTypes::Find(name); type && type->name != "UILogin")
        UIWindowManager::Instance->Pop(type->create());
    for (double passed = 0; passed < seconds; passed += FrameTime)
        program.Step(FrameTime);

    const bool isWritten = program.Failure().empty() && program.GetRenderer().Capture()->WritePng(file);
    program.Close();
    std::filesystem::remove_all(save);
    return isWritten ? 0 : 1;
}

} // namespace fernhill
