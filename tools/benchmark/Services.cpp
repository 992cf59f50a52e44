#include "benchmark/Benchmark.h"

#include "engine/device/Files.h"
#include "game/HeadlessGame.h"
#include "services/analytics/AnalyticsSink.h"
#include "services/analytics/ShuShuSDK.h"

namespace fernhill::benchmark {

namespace {

// A player who has had many kinds of income: the sums of all are saved with each change.
void FillResourceSums()
{
    for (int reason = 0; reason < 30; ++reason)
        ShuShuSDK::Track_resource_change("Diamond", "Reason" + ToText(reason), "Add", 1, 100);
}

// What a producer tap reports.
void ReportTap()
{
    AnalyticsManager::LogSumEvent<AnalyticsGA>("NormalHeart", 1, 9);
    AnalyticsManager::LogSumEvent<AnalyticsGA>("Heart:Cost:Produce", 1, 9);
    ShuShuSDK::Track_resource_change("Heart", "Produce", "Use", 1, 50);
}

// What a tap that serves an order reports.
void ReportOrder()
{
    ShuShuSDK::Track_task_finish(1, "auto", 2);
    AnalyticsManager::LogEvent<AnalyticsGA>("Resources:Get:TotalStars", 5);
    AnalyticsManager::LogEvent<AnalyticsGA>("Resources:Get:Stars:Task", 5);
    ShuShuSDK::Track_resource_change("Star", "Task", "Add", 5, 50);
    ShuShuSDK::Track_resource_change("Exp", "Task", "Add", 5, 50);
}

// Microseconds on the main thread, with the delivery to the adapters: the median of taps that are frames apart.
double MedianOf(HeadlessGame& game, void (*report)())
{
    std::vector<double> times(101);
    for (double& time : times) {
        game.Run(0.1);
        const double start = Now();
        report();
        AnalyticsManager::Instance->Flush();
        time = Now() - start;
    }
    std::ranges::sort(times);
    return times[times.size() / 2] * 1e6;
}

size_t AllocationsOfIdleTicks()
{
    const Slots<>& services = GameApp::Instance->Services();
    const size_t before = Allocations();
    for (int frame = 0; frame < 600; ++frame) {
        for (const char* tick : {"RemoteFlags", "Purchases", "Sdks", "Analytics"})
            services[tick]();
        AnalyticsManager::Instance->Flush();
    }
    return Allocations() - before;
}

} // namespace

// Goals: the services allocate nothing in an idle frame, and the events of a tap cost less than 100 us.
void Services()
{
    const Silence silence;
    HeadlessGame game;
    game.RunToMap();
    game.Run(2);
    AnalyticsSink::Instance->Flush();
    Preferences::Flush();
    Row("services.idle", double(AllocationsOfIdleTicks()), "allocations in 600 frames");
    FillResourceSums();
    Row("services.tap", MedianOf(game, &ReportTap), "us");
    Row("services.order", MedianOf(game, &ReportOrder), "us");
}

} // namespace fernhill::benchmark
