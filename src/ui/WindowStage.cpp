/*
 * Builds an offscreen program in which windows can run and be pictured without the game. The
 * constructor registers components first, then loads the bundles and tables, and creates the
 * window manager last. Its asynchronous parts go through Wait, which advances the stage frame by
 * frame until the task is done.
 */
#include "ui/WindowStage.h"

#include "framework/LocalizationManager.h"
#include "ui/Install.h"
#include "ui/MainScene.h"
#include "ui/ScreenAdaption.h"
#include "ui/UIWindowAnimation.h"

namespace fernhill {

namespace {

Program::Options Offscreen(Vec2 size, bool drawing)
{
    Program::Options options;
    options.window.width = int(size.x);
    options.window.height = int(size.y);
    options.window.offscreen = true;
    options.window.drawing = drawing;
    options.silent = true;
    options.virtualTime = DateTime::Of(2024, 5, 1);
    return options;
}

} // namespace

WindowStage::WindowStage(Vec2 size, bool drawing) : m_program(Offscreen(size, drawing))
{
    InstallUi();
    m_bundles.emplace(m_program.GetWorld());
    Wait(LocalizationManager::Init(GameLanguage::English));
    BuildMainScene();
    ScreenAdaption::Instance->Init(1080, 2400);
    for (const char* bundle : {"datas/gamedatas", "effect/game_animation", "ui/ui_common", "language/lang_en"})
        Load(bundle);
    Wait(LocalizationManager::Load());
    Wait(AgileDB::Load());
    UIWindowAnimation::DefaultAnimation = "20211130022507960UIStage";
    m_windows.emplace(m_program.GetWorld());
}

WindowStage::~WindowStage()
{
    // The windows go first, because their animations can point into the tables that Unload drops.
    m_windows.reset();
    AgileDB::Unload();
}

void WindowStage::Run(double seconds)
{
    constexpr double Frame = 1.0 / 60;
    // A started frame counts as a whole one: 0.02 seconds make two steps of 1/60.
    for (; seconds > 0; seconds -= Frame) {
        GameBundleManager::Update();
        // There is no window manager yet while the constructor waits for its loads.
        if (m_windows)
            m_windows->Update();
        m_program.Step(Frame);
    }
}

void WindowStage::Load(const std::string& bundle)
{
    GameBundleManager::LoadBundle(bundle).Start();
    // The name is a parameter, not a capture: a coroutine copies its parameters into its frame,
    // while captures would die with this temporary lambda.
    Wait([](std::string name) -> Task<> {
        co_await Until([name] { return GameBundleManager::HasLoaded(name); });
    }(bundle));
}

void WindowStage::Wait(Task<> task)
{
    // 0.01 is less than a frame, so the task is checked after each single step.
    while (!task.IsDone())
        Run(0.01);
    task.Result();
}

bool WindowStage::Picture(const std::string& file)
{
    const auto picture = m_program.GetRenderer().Capture();
    return picture && picture->WritePng(file);
}

} // namespace fernhill
