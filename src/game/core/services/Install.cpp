/*
 * Connects the services to the start and the end of the program. Filling a slot only registers a
 * function; the adapter is prepared when that slot is run. Loading then waits for settings and
 * profile, and at the end the buffers are flushed from the manager down to the sink.
 */
#include "game/core/services/Install.h"

#include "framework/app/GameApp.h"
#include "game/core/app/GameSession.h"
#include "game/core/app/hubs/BootHub.h"
#include "game/core/player/GlobalVars.h"
#include "game/core/services/PlayerAnalytics.h"
#include "services/Install.h"
#include "services/analytics/AnalyticsAdapters.h"
#include "services/analytics/ShuShuSDK.h"
#include "services/analytics/StatisticsFile.h"
#include "services/analytics/ThinkingAnalyticsUtils.h"
#include "services/crash/CrashFiles.h"
#include "services/flags/FireBaseFlag.h"
#include "services/purchase/OrderJournal.h"

namespace fernhill {

namespace {

// Gives each adapter type a plain function that fits a slot; the app itself isn't needed.
template <class Adapter>
void Prepare(GameApp&)
{
    GameSDKManager::Prepare<Adapter>();
}

void PrepareCrashReporter(GameApp&)
{
    const std::string version = Format("{0} {1} ({2})", GameApp::Name, GameApp::Version(), GameApp::BuildVersionNum());
    GameSDKManager::Prepare<BuglySDK>(std::make_unique<CrashFiles>(version));
}

// Adapters report the player's totals as they start, and a slow start must not use up their 15 seconds.
Task<> LoadSettingsAndProfile()
{
    co_await LoadServiceSettings();
    // Polls through the instance without a null test, so CreateServices has to run before
    // StartServices.
    co_await Until([] { return AnalyticsPlayer::Instance->IsLoaded(); });
}

} // namespace

void InstallCoreServices(GameHubs& hubs)
{
    Slots<GameApp&>& adapters = BootHub::Instance->adapters;
    adapters.Fill("CrashReporting", &PrepareCrashReporter);
    adapters.Fill("AnalyticsAF", &Prepare<AnalyticsAF>);
    adapters.Fill("AnalyticsFirebase", &Prepare<AnalyticsFirebase>);
    adapters.Fill("RemoteFlags", &Prepare<FireBaseFlag>);
    adapters.Fill("AnalyticsFB", &Prepare<AnalyticsFB>);
    adapters.Fill("AnalyticsGA", &Prepare<AnalyticsGA>);
    adapters.Fill("ShuShuSDK", &Prepare<ShuShuSDK>);
    hubs.startManagers.Fill("ThinkingAnalyticsUtils", &Build<ThinkingAnalyticsUtils>);
}

void CreateServices(GameApp& app)
{
    app.Create<StatisticsFile>();
    app.Create<PlayerAnalytics>();
    InstallServices(app);
}

void StartServices()
{
    GameSDKManager::Instance->Load(&LoadSettingsAndProfile);
}

void DeleteServiceFiles()
{
    if (AnalyticsSink::Instance)
        AnalyticsSink::Instance->Flush(); // or it would write the file anew
    // remove_all accepts a missing folder but throws when it can't delete, and then the steps
    // after it don't run.
    std::filesystem::remove_all(StatisticsFile::Folder());
    std::filesystem::remove_all(CrashFiles::Folder());
    OrderJournal::DeleteFiles();
}

void FinishServices()
{
    // The program may end before the services were created, and then there is nothing to flush.
    if (!AnalyticsManager::Instance)
        return;
    // The quit report comes first so that the flushes include it; the sink is last because it does
    // the writing.
    ShuShuSDK::OnQuit(GlobalVars::PlayTime());
    AnalyticsManager::Instance->Flush();
    AnalyticsSink::Instance->Flush();
}

} // namespace fernhill
