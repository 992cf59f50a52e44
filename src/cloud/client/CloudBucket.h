#pragma once

#include "cloud/client/CloudQuery.h"
#include "cloud/client/CloudSetting.h"
#include "engine/base/tasks/Task.h"

namespace fernhill {

class CloudObject;
struct CloudRequestState;

// A named collection of objects on the backend. A cheap value: its requests don't need it to stay alive.
class CloudBucket {
public:
    enum class DataRange : int32_t { User, Application }; // every user may read an `Application` bucket

    CloudBucket() = default;
    CloudBucket(std::string name, DataRange dataRange);

    HeadParameters HeadPars;
    const std::string& Name() const { return m_name; }

    // The objects are in the state's `list`, the cursor in `pageNext`.
    Task<CloudRequestState> Query(const CloudQuery& query = {}) const;

    template <class T = CloudObject>
    T CreateNewObj() const
    {
        T object;
        MakeOwn(object);
        return object;
    }

    // The objects of a list in a reply; none when it is no list. Throws for an element that is no object.
    template <class T = CloudObject>
    std::vector<T> LoadObjects(const Value& list) const
    {
        std::vector<T> objects;
        for (const Value& data : list.Items())
            objects.emplace_back(CreateNewObj<T>()).LoadFrom(data, *this);
        return objects;
    }

    // --- Nobody uses these yet: for lists of neighbours with their scores, and objects that several players change.
    // The state's `count`; the last two also fill `list`, with the caller's own objects or those around them.
    Task<CloudRequestState> Count(const CloudQuery& query = {}) const;
    Task<CloudRequestState> CountMe(const CloudQuery& query = {}) const;
    Task<CloudRequestState> CountNearBy(const CloudQuery& query = {}) const;
    // One object with "group" and "sum" for each value of the member `group`.
    Task<CloudRequestState> Sum(const CloudQuery& query, std::string sumFiled, std::string group, int order) const;
    // Queries, lets `onGetDatas` choose objects and saves them one by one with the version guard. Runs on its own.
    using GetDatas = std::function<std::vector<CloudObject>(const CloudRequestState&)>;
    using SaveComplete = std::function<void(const CloudRequestState&, int position)>;
    void SafeSave(const CloudQuery& query, GetDatas onGetDatas, SaveComplete onSaveComplete) const;
    Task<CloudRequestState> Delete() const; // removes the caller's own objects

private:
    static constexpr const char* UrlTemplate = "{0}/api/apps/{1}/buckets/{2}/{3}";

    void MakeOwn(CloudObject& object) const;
    std::string CreateUrl() const;
    Task<CloudRequestState> Aggregate(const CloudQuery& query, Value aggregation) const;
    Task<CloudRequestState> SendQuery(Value body) const;

    std::string m_name;
};

} // namespace fernhill
