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

    // Builds all that belongs to the save that the store holds.
    void BeginSession();

    // The player may act: nothing loads, and no show, flow or tutorial is on.
    bool CanControl() override;

private:
    bool CanSaveGame() override { return true; }
    void OnSaveGame() override;

    Task<const GameProject*> OnAppInit(AppLoader& loader) override;
    Task<> OnAppRun(AppLoader& loader) override;
    Task<> OnAppCoreBundleLoaded() override;

    void FindScene();

    void OnUpdate() override;
    void OnPause(int pauseCount) override;
    void OnResume(int resumeCount) override;
    void OnQuit() override;
    void OnLoginDayChange(int sapceDays) override;
    void OnConnectNet(NetState net, bool isFirst) override;
    void OnPing(NetState net, const std::string& pingTag, float pingDuration) override;

    // --- Windows: MergeApp_Windows.cpp
    void JoinWindows(UIWindowManager& windows);

    World& m_world;
    Sound& m_sound;
    GameHubs m_hubs;
    std::unique_ptr<GameSession> m_session;
};

} // namespace fernhill
