/*
 * Ties a GameApp to the world's frames: OnCreate subscribes to three stages and starts the
 * application, and from then on the handlers forward to it. Steps passed to Need run inside Watch,
 * which turns an exception into Fail. Once that has set m_hasFailed, IsWorking is false and no
 * tick, save, pause or exit reaches the application any more.
 */
#include "framework/app/AppLoader.h"

#include "engine/scene/World.h"
#include "framework/app/GameApp.h"
#include "framework/helpers/GameDebug.h"
#include "framework/save/SaveCycle.h"

namespace fernhill {

namespace {
constexpr double FixedStep = 0.02;
}

AppLoader::AppLoader() = default;
AppLoader::~AppLoader() = default;

void AppLoader::OnCreate()
{
    Frame& frame = GetWorld().GetFrame();
    m_stages.push_back(frame.On(Stage::Update, {this, &AppLoader::Update}));
    m_stages.push_back(frame.On(Stage::Late, {this, &AppLoader::Late}));
    m_stages.push_back(frame.On(Stage::Save, {this, &AppLoader::Save}));
    Need(StartApp());
}

void AppLoader::OnDestroy()
{
    // Steps are stopped first, since StartApp and others use m_app, which goes last.
    m_steps.StopAll();
    m_stages.clear();
    m_app.reset();
}

Task<> AppLoader::StartApp()
{
    m_app = CreateApp();
    if (!m_app)
        throw GameError("Please create app!");
    co_await m_app->Init(*this);
}

void AppLoader::Need(Task<> step)
{
    m_steps.Start(Watch(std::move(step)));
}

Task<> AppLoader::Watch(Task<> step)
{
    try {
        co_await std::move(step);
    } catch (const std::exception& error) {
        Fail(error);
    }
}

void AppLoader::Fail(const std::exception& error)
{
    GameDebug::LogError("AppLoader", error.what());
    // Later errors are only logged. The flag is set before the signal is raised, so its handlers
    // already see HasFailed as true.
    if (m_hasFailed)
        return;
    m_hasFailed = true;
    OnFailed(error);
}

std::string AppLoader::TrySave()
{
    return !IsWorking() || m_app->Saves().SaveAndWait() ? std::string() : m_app->Saves().Problem();
}

void AppLoader::Update()
{
    if (!IsWorking())
        return;
    // Leftover time carries over: starting from 0, a frame of 0.05 s gives two steps and leaves
    // 0.01 s.
    for (m_fixedTime += GetWorld().Time().Delta(); m_fixedTime >= FixedStep; m_fixedTime -= FixedStep)
        m_app->FixUpdate();
    m_app->Update();
}

void AppLoader::Late()
{
    if (IsWorking())
        m_app->LateUpdate();
}

void AppLoader::Save()
{
    const Ref<TouchRouter> touches = TouchRouter::Of(GetWorld());
    if (IsWorking())
        m_app->Saves().OnFrameEnd(touches && touches->GetInput().IsInUse());
}

void AppLoader::OnPause(bool paused)
{
    if (IsWorking())
        m_steps.Start(m_app->PauseAsync(paused), "GameApp");
}

void AppLoader::OnQuit()
{
    if (IsWorking())
        m_app->Quit();
}

} // namespace fernhill
