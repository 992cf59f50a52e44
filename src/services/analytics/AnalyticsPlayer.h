#pragma once

#include "framework/wiring/Instance.h"
#include "services/analytics/AnalyticsData.h"

namespace fernhill {

// What the analytics adapters ask the game. This base class describes a player about whom nothing is known.
class AnalyticsPlayer : public Single<AnalyticsPlayer> {
public:
    virtual ~AnalyticsPlayer() = default;

    virtual bool IsLoaded() const { return true; } // the game's tables and the player's profile
    virtual bool IsOnMap() const { return true; }  // the map has finished loading

    // --- Switches of the product analytics
    virtual bool WantsProductAnalytics() const { return true; }
    virtual bool WantsResourceChanges() const { return true; }
    virtual bool WantsLog() const { return false; }

    // --- Purchases and adverts
    virtual float TotalPurchase() const { return 0; }
    virtual int PurchaseCount() const { return 0; }
    virtual bool IsEarlyPurchaseUser() const { return false; }
    virtual void CountRewardedAdvert() {}

    // --- Properties of the product analytics
    virtual AnalyticsData EventProperties() const { return {}; }   // added to every event
    virtual AnalyticsData LevelUpProperties() const { return {}; } // added to "Merge_levelUp"
    virtual AnalyticsData UserProperties() const { return {}; }    // set at a start and at a pause
    virtual AnalyticsData LoginProperties() const { return {}; }   // set only at a start
};

} // namespace fernhill
