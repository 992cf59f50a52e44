#pragma once

#include "engine/base/tasks/Task.h"
#include "framework/wiring/Hub.h"
#include "framework/wiring/Instance.h"
#include "services/ShowResult.h"

namespace fernhill {

// Adverts, purchases, support and the account, for rooms that work without them.
struct ServicesHub : Hub, Single<ServicesHub> {
    ServicesHub() : Hub("ServicesHub") {}

    Hook<bool(const std::string& adsPoint)> IsAdvertReady{this, "IsAdvertReady"};
    Hook<ShowResult(const std::string& adsPoint)> AdvertResult{this, "AdvertResult", Always(ShowResult::AdsNotFill)};
    Hook<void(const std::string& adsPoint)> TrackLogicPoint{this, "TrackLogicPoint"}; // its button is shown
    Hook<void(const std::string& adsPoint, Callback<> watched)> ShowAds{this, "ShowAds"};
    Hook<void(const std::string& point)> TryShowInsert{this, "TryShowInsert"}; // an ExemptAdsConfig::InsertAdsPoint
    Hook<void()> SendAcceptGdpr{this, "SendAcceptGdpr"};

    Hook<int()> UnreadSupportCount{this, "UnreadSupportCount"};

    // Deletes the account on the backend; false when that failed.
    Hook<Task<bool>()> DeleteAccount{this, "DeleteAccount", []() -> Task<bool> { co_return true; }};
};

} // namespace fernhill
