/*
 * Brings up the program, without drawing and silent, with the bundles, texts and tables that
 * windows rely on. Run moves time on frame by frame, and Load and Wait call it until a bundle or a
 * task is done. The constructor already uses both, before there is a window manager.
 */
#pragma once

#include "bundles/GameBundleManager.h"
#include "framework/LocalizationManager.h"
#include "framework/Program.h"
#include "ui/AgileDB.h"
#include "ui/Install.h"
#include "ui/MainScene.h"
#include "ui/ScreenAdaption.h"
#include "ui/UIWindowAnimation.h"
#include "ui/UIWindowManager.h"

namespace fernhill::tests {

// The game's scene, layouts and animations without the game: for windows alone. Nothing is drawn.
class WindowStage {
public:
    WindowStage() : m_program(Options()), m_bundles(m_program.GetWorld())
    {
        InstallUi();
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
    ~WindowStage()
    {
        // The windows go first, while the tables and the program still exist.
        m_windows.reset();
        AgileDB::Unload();
    }

    void Run(double seconds)
    {
        constexpr double FrameTime = 1.0 / 60;
        // Rounds up to whole frames: 0.01 seconds give one frame and 0.04 give three, while 0
        // gives none.
        for (; seconds > 0; seconds -= FrameTime) {
            GameBundleManager::Update();
            // Empty while the constructor is still loading.
            if (m_windows)
                m_windows->Update();
            m_program.Step(FrameTime);
        }
    }

    void Load(const std::string& bundle)
    {
        GameBundleManager::LoadBundle(bundle).Start();
        while (!GameBundleManager::HasLoaded(bundle))
            Run(0.01);
    }

private:
    static Program::Options Options()
    {
        Program::Options options;
        options.window.drawing = false;
        options.silent = true;
        // A fixed start date keeps results from depending on the day of the run.
        options.virtualTime = DateTime::Of(2024, 5, 1);
        return options;
    }
    void Wait(Task<> task)
    {
        while (!task.IsDone())
            Run(0.01);
        task.Result();
    }

    Program m_program;
    GameBundleManager m_bundles;
    std::optional<UIWindowManager> m_windows;
};

} // namespace fernhill::tests
