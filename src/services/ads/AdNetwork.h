#pragma once

#include "engine/base/calls/Callback.h"
#include "framework/Engine.h"
#include "services/ads/AdType.h"

namespace fernhill {

// What ApplovinAdapter needs of an advert network. `type` is Insert or Video.
class AdNetwork {
public:
    struct Event {
        enum Kind { Loaded, LoadFailed, Displayed, DisplayFailed, Clicked, RewardReceived, Hidden, RevenuePaid };

        Kind kind;
        AdType type;
        std::string adUnitId;
        std::string networkName;
        double revenue = 0; // USD
        std::string error;  // of a failure
    };

    virtual ~AdNetwork() = default;

    // `onInitialized` gets the player's country code.
    virtual void Initialize(Callback<const std::string&> onInitialized, Callback<const Event&> onEvent) = 0;
    virtual void Load(AdType type, const std::string& adUnitId) = 0;
    virtual bool IsReady(AdType type, const std::string& adUnitId) const = 0;
    virtual void Show(AdType type, const std::string& adUnitId) = 0;
    virtual void ShowDebugger() {} // asked for in develop mode
};

} // namespace fernhill
