#pragma once

#include "services/analytics/AnalyticsData.h"
#include "services/registry/GameSDKManager.h"

#include <deque>
#include <map>

namespace fernhill {

class AnalyticsAF;       // where installs and revenue come from
class AnalyticsFirebase; // how far players come
class AnalyticsFB;       // app events of a social network
class AnalyticsGA;       // nearly every event of the game

// The name of an adapter's queues. Callers need no more than the declarations above.
template <class Adapter>
inline constexpr std::string_view AnalyticsName = Adapter::Name;
template <>
inline constexpr std::string_view AnalyticsName<AnalyticsAF> = "AnalyticsAF";
template <>
inline constexpr std::string_view AnalyticsName<AnalyticsFirebase> = "AnalyticsFirebase";
template <>
inline constexpr std::string_view AnalyticsName<AnalyticsFB> = "AnalyticsFB";
template <>
inline constexpr std::string_view AnalyticsName<AnalyticsGA> = "AnalyticsGA";

// Queues events for the analytics adapters, and delivers them twice a second to those that are initialised:
//
//     AnalyticsManager::LogEvent<AnalyticsGA>("Resources:Get:TotalDiamond", count);
//
// It belongs to the application; without one, events are dropped.
class AnalyticsManager : public Single<AnalyticsManager> {
public:
    struct NormalEvent {
        std::string eventName;
        AnalyticsData eventPars;
        double sumValue = 0, submitValue = 0; // of a sum event

        OrderedMap<std::string, std::string> TransToStringMap() const;
    };

    // A purchase.
    struct RevenueEvent {
        std::string eventName;
        double value = 0;
        std::string currency, orderId, source;
        int quantity = 1;
        std::string title, type, purchaseId, receipt;
    };

    // What one shown advert has earned.
    struct AdsRevenueEvent {
        std::string eventName, networkName;
        double revenue = 0;
        std::string currency, adUnitId, country;
        OrderedMap<std::string, std::string> AdditionalParams;
    };

    // Base of the adapters; its constructor joins the dispatcher.
    class AnalyticsAdpater : public GameSDKManager::GameSDK {
    public:
        explicit AnalyticsAdpater(std::string_view name);

        void Update() override {}
        virtual void LogEvent(const NormalEvent& eventItem) = 0;
        virtual void LogRevenueEvent(const RevenueEvent& revenueEvent) = 0;
        virtual void LogAdsRevenueEvent(const AdsRevenueEvent& revenueEvent) = 0;

        const std::string ServiceName;
    };

    template <class T>
    static void LogEvent(std::string eventName, AnalyticsData eventData = {})
    {
        Add(AnalyticsName<T>, NormalEvent{std::move(eventName), std::move(eventData)});
    }
    template <class T>
    static void LogEvent(const std::string& eventName, double value) // under the event's own name
    {
        Add(AnalyticsName<T>, NormalEvent{eventName, Properties({{eventName.c_str(), value}})});
    }
    template <class T>
    static void LogEvent(NormalEvent ne)
    {
        Add(AnalyticsName<T>, std::move(ne));
    }

    // Adds up under this name; the sum is sent once it reaches the latest `submitValue`.
    template <class T>
    static void LogSumEvent(const std::string& eventName, double value, double submitValue)
    {
        AddSum(AnalyticsName<T>, eventName, value, submitValue);
    }

    template <class T>
    static void LogPurchaseRevenue(const RevenueEvent& paras)
    {
        Add(AnalyticsName<T>, paras);
    }
    template <class T>
    static void LogAdsRevenue(const AdsRevenueEvent& paras)
    {
        Add(AnalyticsName<T>, paras);
    }

    void Update(); // every frame
    void Flush();  // delivers now

private:
    struct Queues {
        std::deque<NormalEvent> events;
        std::deque<RevenueEvent> revenueEvents;
        std::deque<AdsRevenueEvent> revenueAdsEvents;
    };

    static void Add(std::string_view service, NormalEvent event);
    static void Add(std::string_view service, const RevenueEvent& event);
    static void Add(std::string_view service, const AdsRevenueEvent& event);
    static void AddSum(std::string_view service, const std::string& eventName, double value, double submitValue);
    Queues& QueuesOf(std::string_view service);

    std::map<std::string, Queues, std::less<>> m_queues;
    std::vector<Ref<AnalyticsAdpater>> m_adpaters;
    double m_updateTime = 0;
};

} // namespace fernhill
