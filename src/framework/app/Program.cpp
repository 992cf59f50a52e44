#include "framework/app/Program.h"

#include "engine/canvas/Install.h"
#include "engine/device/Device.h"
#include "engine/draw/Install.h"
#include "engine/scene/Install.h"
#include "framework/app/ErrorScreen.h"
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
    [[maybe_unused]] static const bool isInstalled = (Install(), true);
    if (options.virtualTime)
        m_frame.Time().UseVirtualTime(*options.virtualTime, options.virtualZone);

    m_window->Feed(m_input);
    m_world.SetScreenSize(m_window->Size());
    m_world.SetSafeArea(m_window->SafeArea());
    m_windowEvents.push_back(m_window->OnResize.Subscribe([this] { m_world.SetScreenSize(m_window->Size()); }));
    m_windowEvents.push_back(m_window->OnPause.Subscribe([this](bool paused) { m_pauseAsked = paused; }));
    m_windowEvents.push_back(m_window->OnCloseAsked.Subscribe([this] { m_closeAsked = true; }));
}

// The application ends before the engine that it uses.
Program::~Program()
{
    if (m_loader)
        m_loader->GetNode().Destroy();
}

void Program::StartLoader(std::unique_ptr<AppLoader> loader)
{
    m_loader = *loader;
    m_windowEvents.push_back(loader->OnFailed.Subscribe([this](const std::string& message) { OnFailed(message); }));
    m_world.AddRoot("AppLoader").Attach(std::move(loader));
}

// Where nobody can read the message, the program ends.
void Program::OnFailed(const std::string& message)
{
    m_failure = message;
    if (m_window->IsOnDisplay())
        ShowErrorScreen(m_world, message, [this] { m_closeAsked = true; });
    else
        m_closeAsked = true;
}

int Program::Run()
{
    while (!m_isClosed) {
        const double seconds = m_window->WaitForFrame();
        if (m_isPaused) {
            m_window->TakeEvents();
            Device::ShowDueNotifications();
        } else {
            m_frame.Step(seconds);
        }

        if (m_pauseAsked != m_isPaused)
            Pause(m_pauseAsked);
        if (m_closeAsked)
            Close();
    }
    return m_failure.empty() ? 0 : 1;
}

void Program::Pause(bool paused)
{
    m_isPaused = m_pauseAsked = paused;
    m_sound->PauseAll(paused);
    m_world.PauseAll(paused);
}

void Program::Close()
{
    if (std::exchange(m_isClosed, true))
        return;
    m_world.QuitAll();
}

} // namespace fernhill
