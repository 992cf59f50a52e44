#include "framework/app/GameApp.h"

#include "engine/base/errors/PlayerError.h"
#include "framework/app/AppLoader.h"
#include "framework/helpers/GameDebug.h"
#include "framework/save/SaveCycle.h"
#include "framework/time/TrustedClock.h"

namespace fernhill {

namespace {

constexpr char Tag[] = "GameApp";

Routine InNextStep(Routine routine)
{
    co_await NextStep();
    co_await std::move(routine);
}

} // namespace

void GameApp::Update()
{
    if (!m_project)
        return;
    if (m_clock->HasJumped())
        m_tasks.Start(m_clock->GetServerTime(m_backend->Url()), Tag);
    RunNextFrameActions();
    SwitchState();
    Guarded(Tag, [this] { OnUpdate(); });
    StepStates(&State::Update);
    if (m_appflow == AppFlow::Normal && m_state && m_state->IsComplete())
        m_saves->SetLoaded(true);
    m_services.Run();
    if (m_findNewVersion && CanControl()) {
        m_findNewVersion = false;
        OnFindNewVersion();
    }
}

void GameApp::FixUpdate()
{
    Guarded(Tag, [this] { OnFixUpdate(); });
    StepStates(&State::FixUpdate);
}

void GameApp::LateUpdate()
{
    Guarded(Tag, [this] { OnLateUpdate(); });
    StepStates(&State::LateUpdate);
}

void GameApp::StepStates(void (State::*step)())
{
    if (m_targetState)
        StepState(*m_targetState, [step](State& state) { (state.*step)(); });
    if (m_state)
        StepState(*m_state, [step](State& state) { (state.*step)(); });
}

// What fails while a state loads would leave the player before a loading screen for ever.
template <class Step>
void GameApp::StepState(State& state, Step&& step)
{
    try {
        step(state);
    } catch (const PlayerError& error) {
        Fail(error);
    } catch (const std::exception& error) {
        if (&state == m_state.Get() && state.IsComplete())
            GameDebug::LogError(state.ClassName(), error.what());
        else
            Fail(GameError(state.ClassName() + ": " + error.what()));
    }
}

// ---- Later

void GameApp::ExecNextFrame(Callback<> action)
{
    Instance->m_nextFrameAction.push_back(std::move(action));
}

void GameApp::RunNextFrameActions()
{
    for (size_t i = 0; i < m_nextFrameAction.size(); ++i) { // also those that come while it runs
        const Callback<> action = std::move(m_nextFrameAction[i]);
        Guarded(Tag, action);
    }
    m_nextFrameAction.clear();
}

RoutineHandle GameApp::StartCoroutineWork(Routine routine)
{
    return m_loader->StartRoutine(InNextStep(std::move(routine)));
}

// ---- States

void GameApp::ChangeState(std::unique_ptr<State> state)
{
    const std::string& name = state->ClassName();
    if (m_state && m_state->ClassName() == name) {
        GameDebug::LogError(Tag, "Can't change " + name +
                                     " twice! if you want to reload state please call "
                                     "<color = green>GameApp.Instance.ReloadState</color>");
    } else if (m_targetState) {
        GameDebug::LogError(Tag, "Can't change to" + name + "! because <color = green>" + m_targetState->ClassName() +
                                     "</color> is changing!");
    } else if (IsReloading()) {
        GameDebug::LogError(Tag, "Can't change to" + name + "! because <color = green>" + m_state->ClassName() +
                                     "</color> is reloading!");
    } else {
        ForceSave();
        m_newState = std::move(state);
        m_targetState = *m_newState;
        m_appflow = AppFlow::StateChanging;
    }
}

void GameApp::ReloadState(std::unique_ptr<State> state)
{
    const std::string& name = state->ClassName();
    const bool isArriving = m_state && !m_state->IsComplete() && !IsReloading();
    const Ref<State> changing = isArriving ? m_state : m_targetState;
    if (!m_state || changing) {
        GameDebug::LogError(Tag,
                            "Can't reload " + name + " because " +
                                (changing ? changing->ClassName() + " is changing!" : "there is no current state!"));
    } else if (m_state->ClassName() != name) {
        GameDebug::LogError(Tag, "Can't reload " + name + " because " + m_state->ClassName() +
                                     " not the current state! if you want to change state please call "
                                     "<color = green>GameApp.Instance.ChangeState</color>");
    } else if (IsReloading()) {
        GameDebug::LogError(Tag, "Can't change to" + name + "! because <color = green>" + m_state->ClassName() +
                                     "</color> is reloading!");
    } else {
        ForceSave();
        m_appflow = AppFlow::StateReload;
        m_state->OnLoadStateParameters(*state);
    }
}

void GameApp::SwitchState()
{
    if (m_newState)
        StartLoading(std::move(m_newState));

    const bool isSettled = !m_state || m_state->IsComplete(); // else it still unloads the state before it
    if (m_appflow == AppFlow::StateChanging && m_targetState->IsBlockLoadingComplete() && isSettled) {
        m_preState = std::exchange(m_state, std::exchange(m_targetState, {}));
        m_appflow = AppFlow::Normal;
    } else if (m_appflow == AppFlow::StateReload) {
        m_appflow = AppFlow::StateReloading;
        StepState(*m_state, [](State& state) { state.ReLoad(); });
    } else if (m_appflow == AppFlow::StateReloading && m_state->IsComplete()) {
        m_appflow = AppFlow::Normal;
    }
}

void GameApp::StartLoading(std::unique_ptr<State> asked)
{
    const auto kept =
        std::ranges::find(m_states, asked->ClassName(), [](const auto& state) { return state->ClassName(); });
    const bool isFirstLoad = kept == m_states.end();
    m_targetState = isFirstLoad ? *asked : **kept;
    if (dynamic_cast<State::IEnterState*>(asked.get()))
        m_saves->SetLoaded(false); // it builds the managers anew
    StepState(*m_targetState, [&](State& target) {
        if (!isFirstLoad)
            target.OnLoadStateParameters(*asked);
        else
            m_states.push_back(std::move(asked));
        if (m_state)
            target.OnPreLoad(*m_state);
        target.Load(isFirstLoad);
    });
}

Task<> GameApp::UnLoadPreState()
{
    if (m_preState)
        co_await m_preState->Unload();
    m_preState = {};
}

} // namespace fernhill
