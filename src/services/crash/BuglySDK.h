#pragma once

#include "services/registry/GameSDKManager.h"

namespace fernhill {

// What the game asks of a crash reporter.
class CrashService {
public:
    struct Options {
        std::string appId, userId;
        bool debugMode = false;
    };

    virtual ~CrashService() = default;
    virtual void Start(const Options& options) = 0; // from here on it also reports logged errors
};

// Starts the crash reporter.
class BuglySDK final : public GameSDKManager::GameSDK {
public:
    explicit BuglySDK(std::unique_ptr<CrashService> service) : m_service(std::move(service)) {}

    Task<> Init() override;
    bool IsInitialized() const override { return m_init; }
    void Update() override {}

private:
    std::unique_ptr<CrashService> m_service;
    bool m_init = false;
};

} // namespace fernhill
