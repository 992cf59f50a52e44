#pragma once

#include "engine/base/Signal.h"
#include "engine/base/Task.h"
#include "framework/Engine.h"

#include <string>

namespace fernhill {

// What the application asks of the game's backend; the cloud room puts its own in this one's place.
// Here there is none: nothing is uploaded, and the device's clock counts.
class Backend {
public:
    enum class AccountRuntimeLoginState {
        None,
        TrySignIn,
        SignInSuccess,
        SignInFailed,
        TryLogin,
        LoginSuccess,
        LoginFailed
    };

    virtual ~Backend() = default;

    // The player logs in while the game goes on. Both are empty when the project names no server.
    virtual void Start(const std::string& url, const std::string& appId);

    virtual std::string Url() const { return {}; }
    virtual Task<bool> UploadSaves();             // the whole save store as it is now
    virtual Task<> WaitSyncResult(float timeOut); // until it is settled whose save counts, or seconds are over
    virtual Task<bool> FindNewVersion();          // the store has a newer program

    // Changes of the account's state are queued, and raised only while the game's condition holds.
    std::function<bool()> SafeStateCondition;
    Signal<AccountRuntimeLoginState> OnAccountRuntimeStateChange;
};

} // namespace fernhill
