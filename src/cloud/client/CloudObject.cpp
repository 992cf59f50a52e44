#include "cloud/client/CloudObject.h"

#include "cloud/client/RequestHelper.h"

namespace fernhill {

namespace {

// Version numbers repeat when a server is restored from a backup; these ids don't. Older servers send none.
constexpr char ChangeId[] = "_changeId";

} // namespace

CloudObject::CloudObject(std::string url, CloudBucket belongBucket)
    : BelongBucket(std::move(belongBucket)), m_url(std::move(url))
{
}

void CloudObject::LoadFrom(Value data, CloudBucket belongBucket)
{
    if (!data.IsObject())
        throw GameError("A cloud object must be a JSON object");
    BelongBucket = std::move(belongBucket);
    m_data->server = data;
    m_data->client = std::move(data);
}

void CloudObject::LoadFromCloudObject(const CloudObject& obj, bool coverHead)
{
    m_data = obj.m_data;
    m_url = obj.m_url;
    if (coverHead)
        BelongBucket = obj.BelongBucket;
}

void CloudObject::Remove(std::string_view key)
{
    m_data->client.Remove(key);
    m_data->server.Remove(key);
}

DateTime CloudObject::CreateTime() const
{
    DateTime time;
    std::string text = Get<std::string>("_createTime");
    if (text.ends_with('Z'))
        text.pop_back();
    if (Has("_createTime") && !DateTime::TryParse(text, time))
        throw GameError("_createTime is no date: " + text);
    return time;
}

DateTime CloudObject::ModifyTime() const
{
    if (!Has("_modified"))
        return {};
    return DateTime::FromUnixSeconds(double(ParseInt64(Get<std::string>("_modified")).value_or(0)));
}

int CloudObject::version() const
{
    if (const std::optional<int> number = CloudTool::Convert<int>((*this)["_version"]); number || !Has("_version"))
        return number.value_or(-1);
    throw GameError("_version is no number");
}

bool CloudObject::IsSameChange(const CloudObject& other) const
{
    return version() == other.version() && (*this)[ChangeId] == other[ChangeId];
}

std::string CloudObject::CreateUrl() const
{
    const std::string object = Id().empty() ? "objects" : "objects/" + CloudTool::PathSegment(Id());
    return Format(m_url, BelongBucket.HeadPars.Url, BelongBucket.HeadPars.AppId,
                  CloudTool::PathSegment(BelongBucket.Name()), object);
}

Task<CloudRequestState> CloudObject::Refresh()
{
    const std::shared_ptr<Data> data = m_data;
    CloudRequestState state =
        co_await RequestHelper::Send(RequestHelper::GET(CreateUrl()), ServerHead::UpdateObject, BelongBucket.HeadPars);
    state.TakeOver([&](const Value& reply) { data->TakeOver(reply); });
    co_return state;
}

Task<CloudRequestState> CloudObject::Save()
{
    return SafeSave(false);
}

Task<CloudRequestState> CloudObject::SafeSave(bool safety)
{
    Value changed = CloudTool::ChangedMembers(m_data->client, m_data->server);
    changed.Remove("_id");
    changed.Remove("_version");
    if (safety) {
        for (const char* mark : {"_version", ChangeId}) {
            if (Has(mark))
                changed.Set(mark, (*this)[mark]);
        }
        changed.Set("safetySave", true);
    }
    if (changed.Size() == 0)
        co_return CloudRequestState();
    co_return co_await SendSave(std::move(changed), Indent::Pretty);
}

Task<CloudRequestState> CloudObject::SendSave(Value body, Indent indent)
{
    const std::shared_ptr<Data> data = m_data;
    const bool exists = !Id().empty();
    CloudRequest request = RequestHelper::POST(CreateUrl(), std::move(body));
    request.indent = indent;
    request.isPatch = exists;
    CloudRequestState state =
        co_await RequestHelper::Send(std::move(request), ServerHead::UpdateObject, BelongBucket.HeadPars);
    state.TakeOver([&](const Value& reply) { exists ? data->TakeOver(reply) : data->TakeOverCreated(reply); });
    co_return state;
}

Task<CloudRequestState> CloudObject::Delete() const
{
    return RequestHelper::Send(RequestHelper::DELETE(CreateUrl()), ServerHead::Delete, BelongBucket.HeadPars);
}

void CloudObject::Data::TakeOver(const Value& reply)
{
    CloudTool::Merge(reply, server);
    CloudTool::Merge(reply, client);
}

void CloudObject::Data::TakeOverCreated(const Value& reply)
{
    for (const char* name : {"_id", "_modified", "_version", "_createTime"}) {
        if (!reply.Has(name))
            throw GameError(Format("The created object has no {0}", name));
        client.Set(name, CloudTool::TextForm(reply[name]));
    }
    if (reply.Has(ChangeId))
        client.Set(ChangeId, reply[ChangeId]);
}

} // namespace fernhill
