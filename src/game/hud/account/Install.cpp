/*
 * Hooks the account code into the boot, session and tick hubs, so nearly all of its work runs
 * later, when those hubs call it. The two appInit steps create the login manager and the cloud
 * backend, and each asks for itself whether the project has a server. Counting touches for
 * KnownSave starts either way. The remaining functions therefore have to cope with a login manager
 * or GameCloud that was never created.
 */
#include "game/hud/account/Install.h"

#include "cloud/social/SocialLoginManager.h"
#include "cloud/social/TownKeyService.h"
#include "engine/canvas/Canvas.h"
#include "engine/device/Desktop.h"
#include "framework/data/GameProject.h"
#include "framework/save/SaveCycle.h"
#include "framework/wiring/MessageCenter.h"
#include "game/core/app/MergeApp.h"
#include "game/core/app/MessageName.h"
#include "game/core/app/hubs/BootHub.h"
#include "game/core/app/hubs/ServicesHub.h"
#include "game/core/device/TouchEventManager.h"
#include "game/core/player/LocalUser.h"
#include "game/core/states/MapState.h"
#include "game/hud/account/TarnwickSyncAdapter.h"
#include "game/hud/account/TownNews.h"
#include "game/hud/account/UISaveProgress.h"
#include "services/analytics/AnalyticsManager.h"
#include "ui/windows/UIWindowTypes.h"

namespace fernhill {

namespace {

// A server entry with an empty url counts as no server.
bool HasServer()
{
    const GameProject* const project = GameProjectSetting::GetCurrent();
    return project && project->GetServer() && !project->GetServer()->url.empty();
}

void SetNickName(const std::string& name)
{
    if (LocalUser::Instance)
        LocalUser::Instance->SetNickName(name);
}

void StartSocialLogin(GameApp& app)
{
    if (!HasServer())
        return;
    // The key service is created as the argument, so it exists before the login manager that uses
    // it.
    SocialLoginManager& login = app.Create<SocialLoginManager>(app.Create<TownKeyService>());
    login.OnEvent.Add([](const std::string& event) { AnalyticsManager::LogEvent<AnalyticsGA>(event); });
    login.OnNickName.Add(&SetNickName);
    login.OnNickNameSuggested.Add([](const std::string& name) {
        // A suggestion fills only a blank name; one that the player already has stays.
        if (LocalUser::Instance && IsBlank(LocalUser::Instance->NickName()))
            SetNickName(name);
    });
}

// Without a server, too: one may come later and know the town of another computer. Who reads the key off its window
// plays on where it is typed, and the presses left here would soon ask which town to keep.
void CountTouch()
{
    if (MapState::LoadMapOver() && !Windows().IsActive<UISaveProgress>())
        KnownSave::CountTouch();
}

void StartCloud(GameApp& app)
{
    // The last run is closed before the hooks below can count a first touch into the new one.
    KnownSave::EndRun();
    // Milestones count directly, without the map and window conditions that CountTouch puts on
    // presses.
    app.Saves().OnMilestone = &KnownSave::CountTouch;
    TouchEventManager::Instance->OnTouchEnd.Add([](const Finger&) { CountTouch(); });
    TouchRouter::Of(World::Current())->GetInput().OnKey.Add({*TouchEventManager::Instance, [](Key) { CountTouch(); }});
    if (!HasServer())
        return;
    // Has to come before the listeners below, which bind to GameCloud::Instance.
    app.SetBackend(std::make_unique<GameCloud>(
        GameCloud::Game{.AccountPassword = GameProjectSetting::GetCurrent()->AccountPassword,
                        .GetAccount = [&app] { return app.GetAccount(); },
                        .GetCloudSyncAdpater = [] { return std::make_unique<TarnwickSyncAdapter>(); },
                        .Quit = [] { MergeApp::RealInstance().Exit(); }}));
    app.Services().Fill("Cloud", [mouse = Desktop::mouse]() mutable {
        // The lambda owns its copy of the mouse position, and exchange stores the new one while
        // returning the old. A move from (10, 10) to (12, 10) counts as activity in one tick; if
        // the mouse then rests, the next tick compares equal and doesn't. It runs ahead of Update,
        // which can already take the activity into account.
        if (std::exchange(mouse, Desktop::mouse) != Desktop::mouse)
            GameCloud::Instance->OnPlayerActive();
        GameCloud::Instance->Update();
    });
    TouchEventManager::Instance->OnTouchBegin.Add(
        {*GameCloud::Instance, [](const Finger&) { GameCloud::Instance->OnPlayerActive(); }});
    MessageCenter::AddListener(MessageName::ON_GAME_RESUME,
                               {*GameCloud::Instance, [] { GameCloud::Instance->OnResume(); }});
}

// Empty without a login manager as well as when nobody is signed in.
std::string GetSocialLoginID()
{
    const auto& login = SocialLoginManager::Instance;
    return login && login->HasLogined() ? login->GetSocialLoginID() : std::string();
}

Task<bool> DeleteAccount()
{
    // Without a cloud there is no account to delete, which counts as success.
    if (!GameCloud::Instance)
        co_return true;
    // The request waits its turn behind whatever the cloud is still doing. Afterwards an empty
    // result counts as a failure, just like one that isn't Ok.
    co_await Until([] { return GameCloud::Instance->IsIdle(); });
    const std::optional<CloudRequestState> result = co_await GameCloud::Instance->DeleteUser();
    co_return result && result->Ok();
}

} // namespace

void InstallAccount(GameHubs& hubs)
{
    RegisterWindow<UISaveProgress>();
    RegisterWindow<UISyncProgress>();

    BootHub& boot = *BootHub::Instance;
    boot.appInit.Fill("SocialLoginManager", &StartSocialLogin);
    boot.appInit.Fill("TarnwickSyncAdapter", &StartCloud);
    boot.GetSocialLoginID.Fill(&GetSocialLoginID);
    hubs.mapReady.Fill("TownNews", &TownNews::Tell);
    // The manager is created only for a project with a server, hence IfThere.
    hubs.tick.Fill("SocialLoginManager", IfThere(&SocialLoginManager::Update));
    ServicesHub::Instance->DeleteAccount.Fill(&DeleteAccount);
}

} // namespace fernhill
