/*
 * Runs the application: the constructor connects the window's events, StartLoader hangs the loader
 * into the world, and Run steps frames until Close. Resizing, focus and a lost display take effect
 * at once, whereas requests to pause or close only set flags that Run handles between two frames.
 * The error screen and the question about unsaved progress are tasks in m_question; they need the
 * frames to go on, and they end the program by setting m_mustClose.
 */
#include "framework/app/Program.h"

#include "engine/canvas/Install.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/draw/Fonts.h"
#include "engine/draw/Install.h"
#include "engine/scene/Install.h"
#include "framework/app/Notice.h"
#include "framework/platform/FPSLogger.h"

namespace fernhill {

namespace {

void Install()
{
    InstallScene();
    InstallDraw();
    InstallCanvas();
    RegisterComponent<FPSLogger>("FPSLogger");
}

} // namespace

Program::Program(const Options& options)
    : m_input(m_frame),
      m_window(Window::Open(m_frame, options.window)),
      m_sound(Sound::Open(options.silent)),
      m_world(m_frame),
      m_renderer(m_world, *m_window),
      m_touches(m_world, m_input)
{
    // A static is initialised once per process, so a second Program, as in tests, doesn't register
    // the components again.
    [[maybe_unused]] static const bool isInstalled = (Install(), true);
    if (m_window->HasContext())
        RequireFonts();
    if (options.virtualTime)
        m_frame.Time().UseVirtualTime(*options.virtualTime, options.virtualZone);

    m_window->Feed(m_input);
    m_world.SetScreenSize(m_window->Size());
    m_world.SetSafeArea(m_window->SafeArea());
    m_windowEvents.push_back(m_window->OnResize.Subscribe([this] { m_world.SetScreenSize(m_window->Size()); }));
    m_windowEvents.push_back(m_window->OnPause.Subscribe([this](bool paused) { m_pauseAsked = paused; }));
    m_windowEvents.push_back(m_window->OnFocus.Subscribe([this](bool focused) { Focus(focused); }));
    m_windowEvents.push_back(m_window->OnCloseAsked.Subscribe([this] { m_closeAsked = true; }));
    m_windowEvents.push_back(m_window->OnTerminate.Subscribe([this] { m_mustClose = true; }));
    m_windowEvents.push_back(m_window->OnDisplayLost.Subscribe([this] { Close(); }));
}

// The application ends before the engine that it uses.
Program::~Program()
{
    // This must happen in the body, while the window, the sound and the world are still there; the
    // members are destroyed only after it.
    if (m_loader)
        m_loader->GetNode().Destroy();
}

void Program::StartLoader(std::unique_ptr<AppLoader> loader)
{
    // Taken before the move: the world owns the loader from then on, and this reference is how the
    // program still reaches it.
    m_loader = *loader;
    m_windowEvents.push_back(loader->OnFailed.Subscribe([this](const std::exception& error) { OnFailed(error); }));
    m_windowEvents.push_back(loader->OnCloseAsked.Subscribe([this] { m_mustClose = true; }));
    m_world.AddRoot("AppLoader").Attach(std::move(loader));
}

// Without a display nobody could read the message, so the program just ends.
void Program::OnFailed(const std::exception& error)
{
    m_failure = error.what();
    if (m_window->IsOnDisplay())
        m_question.Start(ShowFailure(Notice::Of(error)));
    else
        m_mustClose = true;
}

Task<> Program::ShowFailure(Notice notice)
{
    m_sound->PauseAll(true);
    co_await Notice::Ask(m_world, std::move(notice));
    m_mustClose = true;
}

int Program::Run()
{
    while (!m_isClosed) {
        const double seconds = m_window->WaitForFrame();
        // No frame is stepped during a pause, so the window's events are taken here; otherwise the
        // one that ends the pause would go unnoticed.
        if (m_isPaused) {
            m_window->TakeEvents();
            Device::ShowDueNotifications();
        } else {
            m_frame.Step(seconds);
        }

        if (m_pauseAsked != m_isPaused)
            Pause(m_pauseAsked);
        if (m_mustClose)
            Close();
        else if (std::exchange(m_closeAsked, false))
            AskToClose();
    }
    return m_failure.empty() ? 0 : 1;
}

void Program::RunAndExit()
{
    const int code = Run();
    // _Exit runs no destructors and needn't flush the C streams, so buffered output is written out
    // first.
    std::fflush(nullptr);
    std::_Exit(code);
}

void Program::AskToClose()
{
    const std::string problem = m_loader ? m_loader->TrySave() : std::string();
    if (problem.empty())
        return Close();
    m_window->Raise();
    // While a question is open, another click on the close button only raises the window.
    if (m_question.IsIdle())
        m_question.Start(ConfirmClose(problem));
}

Task<> Program::ConfirmClose(std::string problem)
{
    const Notice notice{.title = "Your progress can't be saved",
                        .text = problem + " If you close Fernhill now, everything since the last save is lost.",
                        .details = Files::UserFolder().string(),
                        .accept = "Keep playing",
                        .decline = "Close anyway",
                        .isOpaque = false};
    const bool stays = co_await Notice::Ask(m_world, notice);
    // Or-ing keeps a request to terminate that arrived while the question was open, even if the
    // player chose to stay.
    m_mustClose |= !stays;
}

void Program::Pause(bool paused)
{
    // Both are set because Run compares them: after a direct Pause(true), an m_pauseAsked that was
    // still false would undo the pause after the next frame.
    m_isPaused = m_pauseAsked = paused;
    m_sound->PauseAll(paused);
    m_world.PauseAll(paused);
    Focus(!paused);
}

void Program::Focus(bool focused)
{
    // The loader hears of changes only, so pausing a window that has already lost the focus
    // doesn't report it twice.
    if (std::exchange(m_isFocused, focused) != focused && m_loader)
        m_loader->OnFocus(focused);
}

void Program::Close()
{
    if (std::exchange(m_isClosed, true))
        return;
    m_world.QuitAll();
    if (m_failure.empty())
        m_window->RememberSize();
}

} // namespace fernhill
