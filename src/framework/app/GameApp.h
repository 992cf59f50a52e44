#pragma once

#include "engine/base/tasks/Routine.h"
#include "engine/base/time/Frame.h"
#include "framework/app/Backend.h"
#include "framework/app/BundleService.h"
#include "framework/app/LaunchInfo.h"
#include "framework/platform/NetProbe.h"
#include "framework/states/State.h"
#include "framework/wiring/Hub.h"
#include "framework/wiring/Instance.h"
#include "framework/wiring/Parts.h"

#include <filesystem>

namespace fernhill {

class AdsAdapter;
class AppLoader;
class FlowManager;
class LaunchRecords;
class SaveCycle;
class TrustedClock;
struct GameProject;

// The application: starts the game and runs its states and services frame by frame. Saving, the trusted clock, the
// network probe and the launch records are members that it forwards to. A game derives its own and overrides the hooks.
class GameApp : public Single<GameApp>, public Object, public LaunchInfo {
public:
    enum class AppFlow { None, StateChanging, StateReload, StateReloading, Normal };
    enum class MainUpdate { None, Update, FixUpdate, LateUpdate };
    using NetState = NetProbe::NetState;
    using NetQuality = NetProbe::NetQuality;

    // `update` is the phase of the frame in which states check whether they have loaded.
    explicit GameApp(MainUpdate update = MainUpdate::Update);
    ~GameApp() override;

    // --- This build
    static std::string Version();
    static int BuildVersionNum();
    static bool IsDevelopPackage();
    static bool DevelopMode() { return m_developMode; }
    static void SetDevelopMode(bool on); // no effect in a development build
    static RemoteServerType BundleServerType() { return m_bundleServerType; }
    static void SetBundleServerType(RemoteServerType type); // for the next start, in develop mode
    static inline std::string Name;                         // the project's name, set during the start
    static inline int AppHash = 0;                          // logged by the developer panel; 0 at each start
    const GameProject* Project() const { return m_project; }
    bool IsLowDevice() const { return m_isLowDevice; }

    // --- States
    Ref<State> CurentState() const { return m_state; }
    AppFlow Flow() const { return m_appflow; }
    void ChangeState(std::unique_ptr<State> state); // to a state of another class

    // Prepares the bundles and switches to the first state, which must be a State::IEnterState.
    Task<> EnterGame(std::unique_ptr<State> state, std::vector<std::string> coreBundles);
    bool IsCoreLoaded() const { return m_coreLoaded; }

    // Ends the game with the error screen. A game that was running normally is saved first.
    void Fail(const std::exception& error);

    // --- Services
    // Ticked every frame after the states, in this order: Windows, Effects, Animations, Audio, Bundles, ClipAnimations,
    // GlobalFlow, RemoteFlags, LoadingScreens, Cloud, CountDowns, Tutorial, Purchases, Sdks, Analytics.
    Slots<>& Services() { return m_services; }
    FlowManager& GlobalFlowManager() const { return *m_globalFlowManager; }
    BundleService& Bundles() const { return *m_bundles; }
    void SetBundles(std::unique_ptr<BundleService> bundles) { m_bundles = std::move(bundles); }
    Backend& Cloud() const { return *m_backend; }
    void SetBackend(std::unique_ptr<Backend> backend) { m_backend = std::move(backend); }
    static inline AdsAdapter* Ads = nullptr; // set by the adapter when it starts, cleared when it ends

    // Builds a service that lives as long as the application.
    template <class T, class... Args>
    T& Create(Args&&... args)
    {
        return m_parts.Create<T>(std::forward<Args>(args)...);
    }

    // --- Later
    static void ExecNextFrame(Callback<> action);
    // Routines that outlive windows and states.
    static RoutineHandle StartCoroutineWork(Routine routine);

    // --- Saving
    // Requests a save: the snapshot is taken at the end of this frame and written in the background. With `syncToCloud`
    // it is on disk when this returns. Returns false when the save is postponed or fails; it is then retried.
    bool SaveGame(bool syncToCloud = false);
    void UploadSave(); // the same for the cloud, without waiting; a new level asks for it
    void ForceSave();  // a snapshot at this moment, before the state or a lesson changes; features don't need it
    SaveCycle& Saves() const { return *m_saves; }
    static inline bool ForeceClearData = false; // the player's data is being wiped: nothing is saved any more

    // --- The trusted clock: the device's, corrected by the server's. All of the game's time stamps are taken from it.
    static DateTime ProtectUTCTime() { return Frame::Current().Time().TrustedUtc(); }
    static DateTime ProtectLocalTime() { return Frame::Current().Time().TrustedLocal(); }
    bool IsAskingTime() const; // the server hasn't told it yet
    bool HasServersTime() const;

    // --- The network, as found at the start when the game has a backend
    static NetState Net() { return Instance ? Instance->m_net.State() : NetState::None; }
    NetQuality GetNetQuality() const { return m_net.Quality(); }

    // A save of which no copy could be read: asks whether to start anew, unless the cloud has brought one by now.
    Task<> AskAboutLostSave();

    // --- Launch records; their values are in LaunchInfo
    void RefreshAppLanuchInfo(); // runs the login-day hooks; call it once the managers exist
    void LoadAppData();          // call it again after adopting another save
    void FollowDate();           // a day that begins during play counts as a login, too

    // --- The player's switches
    static bool OpenSFX() { return m_useSFX; }
    static void SetOpenSFX(bool open);
    static bool OpenMusic() { return m_useMusic; }
    static void SetOpenMusic(bool open);
    bool OpenHighQuality() const { return m_openHighQuality; }

    static std::string GetDeviceId();
    virtual Task<std::string> GetAccount(); // the account name for the backend's login

    // --- Hooks
    virtual bool CanControl() = 0; // the player may act now

    // --- Nobody uses these yet: for states that know each other or start again, tasks that end early, finer pictures.
    Ref<State> PreState() const { return m_preState; } // until the current one has unloaded it
    static void StopCoroutineWork(const RoutineHandle& routine) { routine.Stop(); }
    static bool IsCoroutineWork(const RoutineHandle& routine) { return routine.IsRunning(); }
    void ReloadState(std::unique_ptr<State> state); // reloads the current state with this object's parameters
    template <class T>
    T& GetState() const; // throws when no T was ever entered
    void SetOpenHighQuality(bool open);

protected:
    virtual bool CanSaveGame() = 0;
    virtual void OnSaveGame() = 0; // features write their state into the store
    virtual void OnSaveIOError(const std::filesystem::filesystem_error&) {}
    virtual void OnSaveSecurityError(const std::filesystem::filesystem_error&) {}

    // The start, in this order. An error in any of them ends it with a message on the screen.
    virtual Task<const GameProject*> OnAppInit(AppLoader& loader) = 0;
    virtual Task<> OnAppRun(AppLoader& loader) = 0; // enters the first state
    virtual Task<> OnAppCoreBundleLoaded() = 0;     // loads tables and texts, and what depends on them

    virtual void OnUpdate() {} // every frame, after the state switch and before the states
    virtual void OnFixUpdate() {}
    virtual void OnLateUpdate() {}
    virtual void OnPause(int pauseCount) = 0; // a save requested here is written before the pause
    virtual void OnResume(int resumeCount) = 0;
    virtual void OnQuit() {}

    virtual void OnContinuousLogin(bool interrupt) { (void)interrupt; } // `interrupt`: a day was skipped
    virtual void OnLoginDayChange(int sapceDays) { (void)sapceDays; }
    virtual void OnTodayLogin() {}
    virtual void OnConnectNet(NetState net, bool isFirst);
    virtual void OnPing(NetState net, const std::string& pingTag, float pingDuration);
    virtual void OnFindNewVersion();
    virtual void OnAccountRuntimeStateChange(Backend::AccountRuntimeLoginState) {}

private:
    friend class AppLoader;
    friend class State;

    // --- Start
    Task<> Init(AppLoader& loader);
    void OpenSave();
    void LoadBuildSettings();
    void LoadSwitches();
    void StartBackend();
    Task<> AskForNewVersion();
    Task<> EnterFirstState(std::unique_ptr<State> state);
    void OnCoreBundleLoadComplete(const std::string& bundle);
    Task<> CompleteCore();

    // --- Frames
    void Update();
    void FixUpdate();
    void LateUpdate();
    void RunNextFrameActions();
    void SwitchState();
    void StartLoading(std::unique_ptr<State> asked);
    void StepStates(void (State::*step)()); // the loading state, then the current one
    template <class Step>
    void StepState(State& state, Step&& step);
    Task<> UnLoadPreState();
    bool IsReloading() const { return m_appflow == AppFlow::StateReload || m_appflow == AppFlow::StateReloading; }

    // --- Pause and end
    Task<> PauseAsync(bool pause);
    void Quit();

    static inline Ref<AppLoader> m_loader;
    static inline bool m_developMode = false, m_useSFX = true, m_useMusic = true;
    static inline RemoteServerType m_bundleServerType = RemoteServerType::Release;

    std::unique_ptr<BundleService> m_bundles = std::make_unique<BundleService>();
    std::unique_ptr<Backend> m_backend = std::make_unique<Backend>();
    std::unique_ptr<SaveCycle> m_saves;
    std::unique_ptr<TrustedClock> m_clock;
    std::unique_ptr<LaunchRecords> m_launches;
    std::vector<std::filesystem::path> m_damagedSaves; // the names that they get when another one takes their place
    NetProbe m_net;
    Slots<> m_services;
    Parts m_parts;
    FlowManager* m_globalFlowManager = nullptr;

    MainUpdate m_mainUpdate;
    const GameProject* m_project = nullptr; // nothing is ticked before it is known
    bool m_isLowDevice = false, m_openHighQuality = true;

    std::vector<std::unique_ptr<State>> m_states; // the first of each class that was entered
    std::unique_ptr<State> m_newState;            // requested, not loading yet
    Ref<State> m_state, m_targetState, m_preState;
    AppFlow m_appflow = AppFlow::None;
    std::vector<std::string> m_coreBundels; // not loaded yet
    bool m_coreLoaded = false;

    std::vector<Callback<>> m_nextFrameAction;
    bool m_findNewVersion = false;
    int m_pauseCount = 0;

    Subscription m_coreBundleLoaded;
    TaskScope m_tasks;
};

template <class T>
T& GameApp::GetState() const
{
    for (const std::unique_ptr<State>& state : m_states) {
        if (T* found = dynamic_cast<T*>(state.get()))
            return *found;
    }
    throw GameError(ReadableTypeName(typeid(T)) + " was never entered");
}

} // namespace fernhill
