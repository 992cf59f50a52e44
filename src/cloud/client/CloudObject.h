#pragma once

#include "cloud/client/CloudBucket.h"
#include "cloud/client/CloudTool.h"
#include "engine/base/records/Record.h"
#include "engine/base/time/DateTime.h"

namespace fernhill {

// The local copy of one object in a bucket. It remembers what the server has, so that a save sends only what changed.
// Copies of it share their members, and its requests don't need it to stay alive.
class CloudObject {
public:
    CloudObject() = default;
    // `url` is the address template: {0} base address, {1} app id, {2} bucket, {3} "objects" or "objects/ID".
    CloudObject(std::string url, CloudBucket belongBucket);

    CloudBucket BelongBucket;

    void LoadFrom(Value data, CloudBucket belongBucket); // as read from the server; throws when it is no object
    void LoadFromCloudObject(const CloudObject& obj, bool coverHead); // `coverHead`: its bucket too

    // --- Members

    const Value& operator[](std::string_view key) const { return m_data->client[key]; }
    void Set(std::string_view key, Value value) { m_data->client.Set(key, std::move(value)); }
    bool Has(std::string_view key) const { return m_data->client.Has(key); }

    template <class T>
    T Get(std::string_view key, T defaultValue = {}) const
    {
        return CloudTool::Convert<T>((*this)[key]).value_or(std::move(defaultValue));
    }

    // --- What the server writes

    std::string Id() const { return Get<std::string>("_id"); } // empty until it is created
    int version() const;                                       // -1 when it has none
    bool IsSameChange(const CloudObject& other) const;         // neither was changed since the other was read

    // --- Requests

    Task<CloudRequestState> Save(); // creates it, or sends what changed
    // With `safety`, the server answers 409 when somebody has changed it since.
    Task<CloudRequestState> SafeSave(bool safety);
    template <class T>
    auto Save(const T& data) // sends a whole record
    {
        return SendSave(Value::Parse(ToObjectJson(data)), Indent::Compact);
    }

    // --- Nobody uses these yet: for other players' records.
    void Remove(std::string_view key); // only here: it stays on the server
    std::string Owner() const { return Get<std::string>("_owner"); }
    Task<CloudRequestState> Delete() const;
    bool ContainsKey(std::string_view key) const { return Has(key); }
    DateTime CreateTime() const; // UTC
    DateTime ModifyTime() const;
    const std::vector<Value::Member>& Members() const { return m_data->client.Members(); }
    template <class T>
    bool IsType(std::string_view key) const
    {
        return CloudTool::CheckType<T>((*this)[key].GetKind());
    }
    Task<CloudRequestState> Refresh();

private:
    struct Data {
        Value client = Value::Object();
        Value server; // none until it was read from there; a create doesn't fill it
        void TakeOver(const Value& reply);
        void TakeOverCreated(const Value& reply);
    };

    std::string CreateUrl() const;
    Task<CloudRequestState> SendSave(Value body, Indent indent);

    std::shared_ptr<Data> m_data = std::make_shared<Data>();
    std::string m_url;
};

} // namespace fernhill
