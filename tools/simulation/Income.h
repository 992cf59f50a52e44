#pragma once

#include "services/analytics/AnalyticsManager.h"
#include "simulation/Career.h"

namespace fernhill::simulation {

// Where a simulated player's energy and diamonds come from, as the game tells its statistics.
class Income final : public AnalyticsManager::AnalyticsAdpater {
public:
    Income();

    static const char* NameOf(size_t source);
    const Career::Earnings& SoFar(); // by source

private:
    Task<> Init() override { co_return; }
    bool IsInitialized() const override { return true; }
    void LogEvent(const AnalyticsManager::NormalEvent& event) override;
    void LogRevenueEvent(const AnalyticsManager::RevenueEvent&) override {}
    void LogAdsRevenueEvent(const AnalyticsManager::AdsRevenueEvent&) override {}

    Career::Earnings m_earnings{};
};

} // namespace fernhill::simulation
