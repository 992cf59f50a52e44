#pragma once

#include "engine/device/Sound.h"
#include "engine/scene/World.h"
#include "framework/app/GameApp.h"
#include "game/core/app/GameSession.h"

namespace fernhill {

class UIWindowManager;

// The game: brings up scene, content and windows, runs the hubs at the application's hooks and owns the player's
// session. Its states are StartState and MapState.
class MergeApp final : public GameApp {
public:
    MergeApp(World& world, Sound& sound);
    ~MergeApp() override;

    static MergeApp& RealInstance() { return static_cast<MergeApp&>(*Instance); }

    GameHubs& Hubs() { return m_hubs; }

    void Exit(); // ends the program after this frame, without a question

    // Ends the current session and builds a new one from the store.
    void BeginSession();

    // From the map: ends the session, lets `swapStore` put another save into the store, and goes through the start
    // state again. When that throws, the old save is loaded again.
    void RestartSession(const std::function<void()>& swapStore);

    // Runs `startManagers` or `mapManagers`. Nothing is saved until the state is complete; the first error is thrown.
    void BuildManagers(const Slots<GameSession&>& managers);

    // The player may act: nothing loads, and no performance, flow or tutorial runs.
    bool CanControl() override;
    bool IsSafeState();   // and the player is past the login: the backend may report changes of the account
    bool CanSupplement(); // and no pop-up waits: unfinished purchases may be delivered

    Task<std::string> GetAccount() override;

    // Actions that wait until the HUD unlocks its events; each ExecUpExceptFlow runs the newest one.
    void ExecUpExceptFlow();

    // --- Nobody uses these yet: for work after an interrupted start, and windows that wait for others to close.
    void AddUnExpectFlow(Callback<> callback) { m_unExceptFlow.push_back(std::move(callback)); }
    bool HasHidingWindow() const; // one began to hide within the last second and isn't hidden yet

private:
    bool CanSaveGame() override { return true; }
    void OnSaveGame() override;

    Task<const GameProject*> OnAppInit(AppLoader& loader) override;
    Task<> OnAppRun(AppLoader& loader) override;
    Task<> OnAppCoreBundleLoaded() override;

    void EndSession();
    void FindScene();
    bool CanBeginDay();
    void FollowClock();
    void FollowBundleUpgrades();
    void DetectBundleVersion();

    void OnUpdate() override;
    void OnPause(int pauseCount) override;
    void OnResume(int resumeCount) override;
    void OnQuit() override;
    void OnLoginDayChange(int sapceDays) override;
    void OnConnectNet(NetState net, bool isFirst) override;
    void OnPing(NetState net, const std::string& pingTag, float pingDuration) override;
    void OnAccountRuntimeStateChange(Backend::AccountRuntimeLoginState accountState) override;
    void OnFindNewVersion() override;

    // --- Windows: MergeApp_Windows.cpp
    void JoinWindows(UIWindowManager& windows);
    void DisposeWindows();
    void OnWindowStateChange(UIWindow& window);

    World& m_world;
    Sound& m_sound;
    Ref<AppLoader> m_appLoader;
    GameHubs m_hubs;
    std::unique_ptr<GameSession> m_session;
    std::vector<Callback<>> m_unExceptFlow;
    std::map<int, double> m_hidingWindows; // window id -> when it began to hide
    std::vector<Subscription> m_bundleEvents;
    DateTime m_lastTime; // as the player's clock showed it
};

} // namespace fernhill
