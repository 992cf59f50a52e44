#pragma once

#include "cloud/client/CloudRequestState.h"

namespace fernhill {

// The local copy of one account record. It remembers what the server has, so that a save sends only what changed.
// Copies of it share the record, and its requests don't need it to stay alive.
class CloudUser {
public:
    // A member that is copied from the save store before every save.
    struct AutoSyncField {
        std::string Key, Type;
    };

    CloudUser(); // empty, with the parameters of `CloudSetting` as they are now

    HeadParameters& HeadPars() const { return m_data->headPars; }

    // --- The record

    const Value& operator[](std::string_view key) const { return m_data->user[key]; }
    void Set(std::string_view key, Value value) { m_data->user.Set(key, std::move(value)); }
    bool Has(std::string_view key) const { return m_data->user.Has(key); }
    std::string ToJson() const { return m_data->user.ToJson(); } // with "account" and "password": both are secrets

    // The default for a missing member; throws for one that is no T.
    template <class T>
    T Get(std::string_view key) const
    {
        if (const std::optional<T> value = CloudTool::Convert<T>((*this)[key]); value || (*this)[key].IsNone())
            return value.value_or(T{});
        throw GameError("The user's member " + std::string(key) + " is of another type");
    }

    std::string UserId() const { return CloudTool::TextForm((*this)["_id"]); }
    void SetUserId(std::string id) { Set("_id", std::move(id)); }
    std::string Account() const { return CloudTool::TextForm((*this)["account"]); }
    void SetAccount(std::string account) { Set("account", std::move(account)); }
    void SetPassward(std::string password) { Set("password", std::move(password)); }
    int64_t NumberId() const;

    // Both count the members as known to the server.
    void LoadFrom(const Value& newdata);
    void LoadFrom(const CloudUser& user);

    // Keeps only the members that identify the user.
    void ClearCustomerData();

    // --- Requests

    Task<CloudRequestState> Register() const; // 409: the account exists
    Task<CloudRequestState> Login();          // stores the token, then refreshes; the token stays if that fails
    Task<CloudRequestState> LoginWithToken();
    Task<CloudRequestState> Refresh(); // by id, else by number id, else by account
    Task<CloudRequestState> Save();    // throws "User not login!" without an id
    Task<CloudRequestState> Delete() const;

    // --- Nobody uses these yet: for a screen for the account, and records that travel with it.
    const std::string& Token() const { return m_data->token; } // of the last password login
    void SetOnFieldsChange(Callback<std::string> callback);    // called for each member that a save has sent
    const std::vector<Value::Member>& Members() const { return m_data->user.Members(); }
    std::string UserName() const;
    void SetUserName(std::string name) { Set("userName", std::move(name)); }
    DateTime LoginTime() const; // "_modified" as it was when first asked for

private:
    struct Data {
        HeadParameters headPars;
        Value user = Value::Object(), server = Value::Object();
        std::vector<AutoSyncField> autoSynFields;
        Callback<std::string> onFieldsChange;
        DateTime loginTime;
        std::string token;
    };

    std::string Passward() const;
    std::string UsersUrl(std::string_view rest = {}) const;
    std::string RefreshUrl() const;
    void TakeOver(const Value& reply);
    void TakeOverToken(const Value& reply);
    void ReadAutoSyncFields(const Value& reply);
    void CopyAutoSyncFields();

    std::shared_ptr<Data> m_data = std::make_shared<Data>();
};

} // namespace fernhill
