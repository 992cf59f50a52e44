#pragma once

#include "engine/base/calls/Signal.h"
#include "engine/base/tasks/Task.h"
#include "framework/wiring/Instance.h"
#include "services/analytics/AnalyticsData.h"

namespace fernhill {

// One call to an analytics service, as its adapter has translated it.
struct AnalyticsEvent {
    std::string service; // the adapter's class
    std::string name;
    AnalyticsData data;
};

// Stands for the SDKs of all analytics services. The game's is the StatisticsFile; tests script their own.
class AnalyticsSink : public Single<AnalyticsSink> {
public:
    struct Account {
        std::string appId, key, version;
    };

    virtual ~AnalyticsSink() = default;

    // Starts a service. Gives what keeps it from working; empty when it works.
    virtual Task<std::string> Start(std::string /*service*/, Account) { co_return {}; }

    // How the player came to the game: "af_status", "media_source", "campaign". May never end.
    virtual Task<AnalyticsData> InstallData() = 0;

    void Send(AnalyticsEvent event)
    {
        OnSend(event);
        Write(std::move(event));
    }
    Signal<const AnalyticsEvent&> OnSend;

    virtual void Flush() {} // returns when all that was sent is stored

private:
    virtual void Write(AnalyticsEvent event) = 0;
};

} // namespace fernhill
