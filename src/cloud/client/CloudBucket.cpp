/*
 * Turns queries on a named collection of backend objects into requests, and the replies into a
 * CloudRequestState. Query sends the query's JSON as it is, while the counts and Sum first add an
 * aggregation in Aggregate; both ways meet in SendQuery, where ReadAnswer fills in the objects and
 * cursor, or the count. SafeSave goes on from a query and saves the chosen objects one after
 * another.
 */
#include "cloud/client/CloudBucket.h"

#include "cloud/client/RequestHelper.h"

namespace fernhill {

namespace {

Value Counting(std::string_view type)
{
    Value aggregation;
    aggregation.Set("type", type);
    aggregation.Set("putAggregationInto", "count_field");
    return aggregation;
}

void ReadAnswer(const CloudBucket& bucket, const Value& reply, CloudRequestState& state)
{
    if (reply.Has("results")) {
        state.list = bucket.LoadObjects(reply["results"]);
        if (reply["pageNext"].IsObject())
            state.pageNext = reply["pageNext"];
    } else if (reply.Has("count")) {
        const std::optional<int> count = ParseInt(CloudTool::TextForm(reply["count"]));
        if (!count)
            throw GameError("The count is no whole number");
        state.count = *count;
        // `me` goes before `near`. LoadObjects returns nothing for a value that is no list.
        state.list = bucket.LoadObjects(reply[reply.Has("me") ? "me" : "near"]);
    }
}

Task<> SaveEach(Task<CloudRequestState> query, CloudBucket::GetDatas onGetDatas,
                CloudBucket::SaveComplete onSaveComplete)
{
    const CloudRequestState found = co_await std::move(query);
    if (!onGetDatas)
        co_return;
    // Called for a failed query too, so that the caller learns of it; the objects it returns are
    // then dropped.
    std::vector<CloudObject> objects = onGetDatas(found);
    if (!found.Ok())
        co_return;
    // Positions count from 0 in the order of the chosen objects. A failed save is reported like
    // the others and doesn't stop the rest.
    for (int position = 0; CloudObject& object : objects) {
        if (!found.list.empty())
            object.Set("safetySave", 1);
        const CloudRequestState saved = co_await object.SafeSave(true);
        if (onSaveComplete)
            onSaveComplete(saved, position++);
    }
}

} // namespace

// The suffix keeps the ranges apart: "scores" stays "scores" for User and becomes
// "scores_AppRange" for Application.
CloudBucket::CloudBucket(std::string name, DataRange dataRange)
    : HeadPars(CloudSetting::Instance->Parameters()),
      m_name(dataRange == DataRange::Application ? name + "_AppRange" : name)
{
}

void CloudBucket::MakeOwn(CloudObject& object) const
{
    object.LoadFromCloudObject(CloudObject(UrlTemplate, *this), true);
}

std::string CloudBucket::CreateUrl() const
{
    return Format(UrlTemplate, HeadPars.Url, HeadPars.AppId, CloudTool::PathSegment(m_name), "query");
}

Task<CloudRequestState> CloudBucket::Query(const CloudQuery& query) const
{
    return SendQuery(query.toJson());
}

Task<CloudRequestState> CloudBucket::Count(const CloudQuery& query) const
{
    return Aggregate(query, Counting("COUNT"));
}

Task<CloudRequestState> CloudBucket::CountMe(const CloudQuery& query) const
{
    return Aggregate(query, Counting("COUNT_ME"));
}

Task<CloudRequestState> CloudBucket::CountNearBy(const CloudQuery& query) const
{
    return Aggregate(query, Counting("COUNT_NEAR"));
}

Task<CloudRequestState> CloudBucket::Sum(const CloudQuery& query, std::string sumFiled, std::string group,
                                         int order) const
{
    Value aggregation;
    aggregation.Set("type", "SUM");
    aggregation.Set("field", std::move(sumFiled));
    aggregation.Set("group", std::move(group));
    aggregation.Set("order", order);
    return Aggregate(query, std::move(aggregation));
}

Task<CloudRequestState> CloudBucket::Aggregate(const CloudQuery& query, Value aggregation) const
{
    Value body = query.toJson();
    // Relies on toJson having put a `bucketQuery` member there. The aggregation becomes the only
    // element of a new list in it.
    body.Find("bucketQuery")->Set("aggregations", Value::List()).Add(std::move(aggregation));
    return SendQuery(std::move(body));
}

Task<CloudRequestState> CloudBucket::SendQuery(Value body) const
{
    // A copy, because this bucket may be gone when the answer arrives.
    const CloudBucket bucket = *this;
    CloudRequestState state =
        co_await RequestHelper::Send(RequestHelper::POST(CreateUrl(), std::move(body)), ServerHead::Query, HeadPars);
    state.TakeOver([&](const Value& reply) { ReadAnswer(bucket, reply, state); });
    co_return state;
}

Task<CloudRequestState> CloudBucket::Delete() const
{
    return RequestHelper::Send(RequestHelper::DELETE(CreateUrl()), ServerHead::Delete, HeadPars);
}

void CloudBucket::SafeSave(const CloudQuery& query, GetDatas onGetDatas, SaveComplete onSaveComplete) const
{
    // The query starts before this returns. SaveEach owns its task and callbacks by value, since
    // nobody waits for it.
    SaveEach(Query(query), std::move(onGetDatas), std::move(onSaveComplete)).Forget("CloudBucket");
}

} // namespace fernhill
