#pragma once

#include "engine/base/calls/Signal.h"
#include "engine/scene/Component.h"
#include "framework/app/BundleService.h"

namespace fernhill {

class GameApp;

// The component that creates the application and forwards frames, pauses and the exit to it. A game derives its own:
// the constructor sets the build's options, and CreateApp returns the game's application.
class AppLoader : public Component {
public:
    AppLoader();
    ~AppLoader() override;

    std::string Version;         // as players see it
    int BuildVersionNum = 1;     // detects upgrades
    bool DevelopPackage = false; // always in develop mode
    RemoteServerType BundleServerType = RemoteServerType::Release;
    bool DebugLowDevice = false; // counts as a weak device
    bool PlaysIntro = false;     // play the intro film on the first launch

    // Runs a required step: an exception in it calls Fail.
    void Need(Task<> step);

    // The game can't go on. The first error raises OnFailed; after it the application is neither ticked nor saved, so a
    // half-loaded game can't replace a whole one.
    void Fail(const std::exception& error);
    bool HasFailed() const { return m_hasFailed; }
    Signal<const std::exception&> OnFailed;
    Signal<> OnCloseAsked; // the application wants the program to end

    // Saves now. Returns why that failed, for the player; empty when nothing would be lost by closing.
    std::string TrySave();

    virtual void OnFocus(bool focused) { (void)focused; } // of the window; the game runs on without it

protected:
    virtual std::unique_ptr<GameApp> CreateApp() { return nullptr; }

private:
    COMPONENT(AppLoader, Component)
    void OnCreate() override;
    void OnPause(bool paused) override;
    void OnQuit() override;
    void OnDestroy() override;

    Task<> StartApp();
    Task<> Watch(Task<> step);
    bool IsWorking() const { return m_app && !m_hasFailed; }
    void Update();
    void Late();
    void Save();

    std::unique_ptr<GameApp> m_app;
    TaskScope m_steps;
    bool m_hasFailed = false;
    double m_fixedTime = 0; // frame time not yet stepped
    std::vector<Subscription> m_stages;
};

} // namespace fernhill
