#pragma once

#include "services/analytics/AnalyticsPlayer.h"

namespace fernhill {

// Tells the analytics about the player, from the profile, the save store and PlayerFacts.
class PlayerAnalytics final : public AnalyticsPlayer {
public:
    bool IsLoaded() const override;
    bool IsOnMap() const override;

    bool WantsProductAnalytics() const override;
    bool WantsResourceChanges() const override;
    bool WantsLog() const override;

    float TotalPurchase() const override;
    int PurchaseCount() const override;
    bool IsEarlyPurchaseUser() const override;
    void CountRewardedAdvert() override;

    AnalyticsData EventProperties() const override;
    AnalyticsData LevelUpProperties() const override;
    AnalyticsData UserProperties() const override;
    AnalyticsData LoginProperties() const override;
};

} // namespace fernhill
