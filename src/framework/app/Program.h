#pragma once

#include "engine/canvas/Canvas.h"
#include "engine/device/Sound.h"
#include "framework/app/AppLoader.h"

#include <optional>

namespace fernhill {

struct Notice;

// The running program: the engine's parts, built in order, and the application that a loader creates.
//
//     Program program;
//     program.Start<MergeLoader>(program.GetSound());
//     return program.Run();
//
// Tests switch off what they don't need and step the frames themselves.
class Program {
public:
    struct Options {
        Window::Options window;              // offscreen for pictures, without drawing for rules
        bool silent = false;                 // no sound
        std::optional<DateTime> virtualTime; // UTC; the clocks start there and move only with the frames
        TimeSpan virtualZone;
    };
    Program() : Program(Options()) {}
    explicit Program(const Options& options);
    ~Program();

    // Starts the application; its boot continues over the next frames.
    template <class Loader, class... Args>
    Loader& Start(Args&&... args)
    {
        auto loader = std::make_unique<Loader>(std::forward<Args>(args)...);
        Loader& started = *loader;
        StartLoader(std::move(loader));
        return started;
    }

    // Runs frames until the window closes and returns the exit code. A failed start shows the error screen.
    int Run();
    [[noreturn]] void RunAndExit(); // ends the process without waiting for worker jobs that still run

    void Step(double seconds = 1.0 / 60) { m_frame.Step(seconds); }
    void Pause(bool paused);  // as when the window is minimised; step no frame while paused
    void Focus(bool focused); // as when the player turns to another window, or comes back
    void AskToClose();        // what the window's close button does: asks first when the game can't be saved
    void Close();             // the application ends and saves; nothing is stepped any more

    const std::string& Failure() const { return m_failure; } // why the start failed; empty when it didn't

    Frame& GetFrame() { return m_frame; }
    World& GetWorld() { return m_world; }
    Input& GetInput() { return m_input; }
    Window& GetWindow() { return *m_window; }
    Sound& GetSound() { return *m_sound; }
    Renderer& GetRenderer() { return m_renderer; }

private:
    void StartLoader(std::unique_ptr<AppLoader> loader);
    void OnFailed(const std::exception& error);
    Task<> ShowFailure(Notice notice);
    Task<> ConfirmClose(std::string problem);

    Frame m_frame;
    Input m_input;
    std::unique_ptr<Window> m_window;
    std::unique_ptr<Sound> m_sound;
    World m_world;
    Renderer m_renderer;
    TouchRouter m_touches;
    Ref<AppLoader> m_loader;
    std::string m_failure;
    bool m_isPaused = false, m_isFocused = true, m_isClosed = false;
    bool m_pauseAsked = false, m_closeAsked = false, m_mustClose = false; // handled between two frames
    std::vector<Subscription> m_windowEvents;
    TaskScope m_question;
};

} // namespace fernhill
