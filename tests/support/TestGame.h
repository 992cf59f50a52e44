/*
 * Runs the real program loop in virtual time, with an application whose behaviour a test sets
 * through the hooks of TestGame. TestRun publishes that struct in s_game and starts the loader,
 * which makes the TestApp; both read their settings from there, and the app notes its calls back
 * into it. A test then drives the program step by step through TestRun.
 */
#pragma once

#include "engine/base/values/Text.h"
#include "engine/device/Web.h"
#include "framework/app/GameApp.h"
#include "framework/app/Program.h"
#include "framework/data/GameProject.h"
#include "framework/helpers/GameDebug.h"
#include "support/StoreTest.h"

#include <thread>

namespace fernhill::tests {

// What a test says about the game that it runs.
struct TestGame {
    int build = 1;
    GameProject project;
    std::vector<std::string> calls; // of the hooks, in order
    // These two may stay empty and are then skipped; the factories for bundles and backend are
    // called without a check and must be set.
    std::function<void()> onSave, onUpdate;
    std::function<std::unique_ptr<BundleService>()> bundles = [] { return std::make_unique<BundleService>(); };
    std::function<std::unique_ptr<Backend>()> backend = [] { return std::make_unique<Backend>(); };
    std::function<std::unique_ptr<State>()> firstState;
};
// The program builds loader and application without arguments, so they find their settings here.
// It points to the struct of the latest run, which must live as long as that run.
inline TestGame* s_game = nullptr;

// The state that the game starts in, and any other.
class TestState : public State {
public:
    explicit TestState(std::string name = "TestState") : State(std::move(name)) {}

protected:
    void OnFirstLoadStart() override { LoadSubscribeBundles(); }
    void OnSecondLoadStart() override { LoadSubscribeBundles(); }
};
class TestStart : public TestState, public State::IEnterState {
public:
    TestStart() : TestState("TestStart") {}
};

class TestApp final : public GameApp {
public:
    TestApp()
    {
        // The factories are called once per application, so each run gets services of its own.
        SetBundles(s_game->bundles());
        SetBackend(s_game->backend());
    }
    bool CanControl() override { return true; }

private:
    static void Note(std::string call) { s_game->calls.push_back(std::move(call)); }

    bool CanSaveGame() override { return true; }
    void OnSaveGame() override { s_game->onSave ? s_game->onSave() : void(); }
    Task<const GameProject*> OnAppInit(AppLoader&) override { co_return &s_game->project; }
    Task<> OnAppRun(AppLoader&) override
    {
        // Without a hook the game starts in TestStart.
        auto state = s_game->firstState ? s_game->firstState() : std::make_unique<TestStart>();
        co_await EnterGame(std::move(state), {"core"});
    }
    Task<> OnAppCoreBundleLoaded() override { co_return; }
    void OnUpdate() override { s_game->onUpdate ? s_game->onUpdate() : void(); }
    // The note comes before the save, so "pause 1" stands ahead of anything that onSave adds to
    // the calls.
    void OnPause(int count) override { Note(Format("pause {0}", count)), SaveGame(); }
    void OnResume(int count) override { Note(Format("resume {0}", count)); }
    void OnContinuousLogin(bool interrupt) override { Note(interrupt ? "gap" : "next day"); }
    void OnLoginDayChange(int days) override { Note(Format("{0} days", days)); }
    void OnTodayLogin() override { Note("login"); }
};

class TestLoader final : public AppLoader {
public:
    TestLoader() { BuildVersionNum = s_game->build; }

private:
    COMPONENT(TestLoader, AppLoader)
    std::unique_ptr<GameApp> CreateApp() override { return std::make_unique<TestApp>(); }
};

// One run of the program without picture and sound. It ends like a killed one unless it is closed.
class TestRun {
public:
    explicit TestRun(TestGame& game, DateTime utc = DateTime::Of(2026, 3, 1, 12), TimeSpan zone = {})
        : m_program({.window = {.drawing = false}, .silent = true, .virtualTime = utc, .virtualZone = zone})
    {
        // Must come before the start, which creates the loader that reads it.
        s_game = &game;
        m_program.Start<TestLoader>();
    }

    ~TestRun() { GameDebug::CloseLog = false; } // as it is before any start

    Program* operator->() { return &m_program; }
    void Run(double seconds)
    {
        // Whole steps only, so time is rounded up: 0.25 seconds take three steps, 0.3 seconds of
        // virtual time.
        for (; seconds > 0; seconds -= 0.1)
            m_program.Step(0.1);
    }
    // For what other threads do: they know no virtual time.
    template <class Condition>
    void RunUntil(Condition&& holds)
    {
        // Each step also sleeps a real millisecond, to let the other threads work. It gives up
        // after 60,000 steps: 6,000 virtual seconds, and at least a real minute.
        for (int i = 0; i < 60'000 && !holds(); ++i) {
            m_program.Step(0.1);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        // The condition is asked once more here, so it must not change anything by being asked.
        ASSERT_TRUE(holds());
    }
    void RunUntilComplete()
    {
        // At most 100 steps, ten virtual seconds; after that the program's own failure text
        // explains the failed test.
        for (int i = 0; i < 100 && !IsComplete(); ++i)
            m_program.Step(0.1);
        ASSERT_TRUE(IsComplete()) << m_program.Failure();
    }
    static bool IsComplete()
    {
        const Ref<State> state = GameApp::Instance->CurentState();
        // There may be no state yet in the first steps, hence the check before it is used.
        return state && state->IsComplete() && GameApp::Instance->Flow() == GameApp::AppFlow::Normal;
    }

private:
    Program m_program;
};

} // namespace fernhill::tests
