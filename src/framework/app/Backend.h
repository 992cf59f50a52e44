#pragma once

#include "engine/base/calls/Signal.h"
#include "engine/base/records/Record.h"
#include "engine/base/tasks/Task.h"
#include "framework/Engine.h"

#include <optional>
#include <string>

namespace fernhill {

// The application's interface to the backend; the cloud room installs the real one. This base class is the null
// version: it uploads nothing and leaves the device's clock in charge.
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

    // Starts the login in the background. Not called when the project names no server.
    virtual void Start(const std::string& url, const std::string& appId);

    virtual std::string Url() const { return {}; }
    virtual Task<bool> UploadSaves();             // the whole save store as it is now
    virtual Task<> WaitSyncResult(float timeOut); // until the save sync ends or times out (seconds)
    virtual Task<bool> FindNewVersion();          // true when a newer version is published

    // --- The account
    bool IsConfigured() const { return !Url().empty(); }
    virtual bool HasLoginHistory() const { return false; } // this device has logged in before
    virtual bool IsAway() const { return false; }          // it didn't answer or take the town when last asked
    virtual std::string GetUserId() const { return {}; }   // empty before the first login

    // --- What the services ask. A request that fails gives false or nothing; replies are JSON text from outside.
    struct OrderRecord {
        std::string purchaseId;
        std::string data; // the whole order as JSON
        float usd = 0;

        DESCRIBED(OrderRecord, void, purchaseId, data, usd)
    };
    using Reply = std::optional<std::string>;
    virtual Task<bool> GenPurchaseOrder(OrderRecord order);
    virtual Task<Reply> UseCode(std::string code); // redeems a reward code
    virtual Task<Reply> GetRemoteConfig();
    virtual Task<Reply> GetExchangeRates();

    // Changes of the account's state are queued, and raised only while the game's condition holds.
    std::function<bool()> SafeStateCondition;
    Signal<AccountRuntimeLoginState> OnAccountRuntimeStateChange;
};

} // namespace fernhill
