#pragma once

#include "engine/base/OrderedMap.h"
#include "engine/base/Signal.h"
#include "framework/Engine.h"

#include <string>
#include <variant>

namespace fernhill {

using AnalyticsValue = std::variant<int64_t, double, bool, std::string, std::vector<std::string>>;
using AnalyticsData = OrderedMap<std::string, AnalyticsValue>;

// The services that want to know how the game is played.
struct AnalyticsGA {
    static constexpr char Name[] = "AnalyticsGA";
}; // nearly everything
struct AnalyticsFirebase {
    static constexpr char Name[] = "AnalyticsFirebase";
}; // how far players come
struct AnalyticsFB {
    static constexpr char Name[] = "AnalyticsFB";
};
struct AnalyticsAF {
    static constexpr char Name[] = "AnalyticsAF";
};

struct AnalyticsEvent {
    std::string service; // the class above
    std::string name;
    AnalyticsData data;
    double sum = 0, submitAt = 0;
};

// The one door for events to the analytics services:
//
//     AnalyticsManager::LogEvent<AnalyticsGA>("Resources:Get:TotalDiamond", count);
//
// Events leave at the end of the frame. Nobody takes them unless a service listens; in develop mode they are logged.
class AnalyticsManager {
public:
    template <class Service>
    static void LogEvent(std::string eventName, AnalyticsData eventData = {})
    {
        Add({Service::Name, std::move(eventName), std::move(eventData)});
    }
    template <class Service>
    static void LogEvent(const std::string& eventName, double value) // under the event's own name
    {
        Add({Service::Name, eventName, ValueOf(eventName, value)});
    }

    // Adds up under this name, and leaves once the sum is large enough.
    template <class Service>
    static void LogSumEvent(const std::string& eventName, double value, double submitValue)
    {
        AddSum(Service::Name, eventName, value, submitValue);
    }

    static void Update(); // every frame

    static inline Signal<const AnalyticsEvent&> OnSend;

private:
    static AnalyticsData ValueOf(const std::string& eventName, double value);
    static void Add(AnalyticsEvent event);
    static void AddSum(std::string_view service, const std::string& eventName, double value, double submitValue);

    static inline std::vector<AnalyticsEvent> m_events;
};

} // namespace fernhill
