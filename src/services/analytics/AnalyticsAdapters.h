#pragma once

#include "services/analytics/AnalyticsManager.h"

#include <optional>

// The four adapters of the AnalyticsManager. Each translates its records for one service and hands them to the
// AnalyticsSink.
namespace fernhill {

// What the four have in common.
class SinkAdapter : public AnalyticsManager::AnalyticsAdpater {
public:
    using NormalEvent = AnalyticsManager::NormalEvent;
    using RevenueEvent = AnalyticsManager::RevenueEvent;
    using AdsRevenueEvent = AnalyticsManager::AdsRevenueEvent;
    using AnalyticsAdpater::AnalyticsAdpater;

    bool IsInitialized() const override { return m_isInitialized; }
    void LogAdsRevenueEvent(const AdsRevenueEvent&) override {}

protected:
    void Send(std::string name, AnalyticsData data = {}) const;

    bool m_isInitialized = false;
};

// Install attribution. Ready once its install data has an entry.
class AnalyticsAF final : public SinkAdapter {
public:
    AnalyticsAF() : SinkAdapter(AnalyticsName<AnalyticsAF>) {}

    static const AnalyticsData* installData(); // null until it has arrived
    static std::string InstallText(const std::string& key, std::string_view whenMissing);

    Task<> Init() override;
    void LogEvent(const NormalEvent& eventItem) override;
    void LogRevenueEvent(const RevenueEvent& revenueEvent) override;
    void LogAdsRevenueEvent(const AdsRevenueEvent& revenueEvent) override;

private:
    std::optional<AnalyticsData> m_installData;
};

// App analytics: typed parameters, and the player's day with every event.
class AnalyticsFirebase final : public SinkAdapter {
public:
    AnalyticsFirebase() : SinkAdapter(AnalyticsName<AnalyticsFirebase>) {}

    Task<> Init() override;
    void LogEvent(const NormalEvent& eventItem) override;
    void LogRevenueEvent(const RevenueEvent& revenueEvent) override;
    void LogAdsRevenueEvent(const AdsRevenueEvent& revenueEvent) override;

private:
    void SendRevenue(const std::string& name, const std::string& currency, AnalyticsValue value) const;
};

// App events of a social network.
class AnalyticsFB final : public SinkAdapter {
public:
    AnalyticsFB() : SinkAdapter(AnalyticsName<AnalyticsFB>) {}

    Task<> Init() override;
    void LogEvent(const NormalEvent& eventItem) override;
    void LogRevenueEvent(const RevenueEvent& revenueEvent) override;
};

// Game analytics: design events with at most one number. Starts once the install data has arrived.
class AnalyticsGA final : public SinkAdapter {
public:
    AnalyticsGA() : SinkAdapter(AnalyticsName<AnalyticsGA>) {}

    Task<> Init() override;
    void LogEvent(const NormalEvent& eventItem) override;
    void LogRevenueEvent(const RevenueEvent& revenueEvent) override;
};

} // namespace fernhill
