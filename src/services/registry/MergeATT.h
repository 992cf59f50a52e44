#pragma once

#include "framework/helpers/GameDebug.h"
#include "services/registry/GameSDKManager.h"

namespace fernhill {

// The adapter for a platform's tracking consent. It is not registered: nothing is sent, so nothing is asked.
class MergeATT final : public GameSDKManager::GameSDK {
public:
    // Logs the platform's answer.
    struct TrackListener {
        void NotDetermined() const { GameDebug::Log("ATT", "NotDetermined"); }
        void Restricted() const { GameDebug::Log("ATT", "Restricted"); }
        void Denied() const { GameDebug::Log("ATT", "Denied"); }
        void Authorized() const { GameDebug::Log("ATT", "Authorized"); }
    };

    Task<> Init() override { co_return; }
    bool IsInitialized() const override { return true; }
    void Update() override {}
};

} // namespace fernhill
