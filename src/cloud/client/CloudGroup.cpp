#include "cloud/client/CloudGroup.h"

#include "cloud/client/RequestHelper.h"

namespace fernhill {

namespace {

void CheckMember(const Value& member)
{
    if (!member.Has("memberName"))
        throw GameError("newMember 必须设置memberName");
}

// Adds what makes a new group to the body.
Value WithFounding(Value body, Value group, Value member, Value message)
{
    if (!group.Has("groupName"))
        throw GameError("newGroup 必须设置groupName");
    CheckMember(member);
    body.Set("group", std::move(group));
    body.Set("member", std::move(member));
    if (!message.IsNone())
        body.Set("message", std::move(message));
    return body;
}

std::string RulesText(const std::vector<CloudGroup::GroupRefrushRule>& rules)
{
    Value list = Value::List();
    for (const CloudGroup::GroupRefrushRule& rule : rules) {
        Value& item = list.Add(Value::Object());
        item.Set("memberField", rule.memberField);
        item.Set("sourceRule", int(rule.sourceRule));
        item.Set("customerValue", rule.customerValue);
        item.Set("groupField", rule.groupField);
    }
    return list.ToJson();
}

} // namespace

CloudGroup::CloudGroup(std::string groupName)
    : HeadPars(CloudSetting::Instance->Parameters()),
      m_groupBucket(groupName + "_Group", CloudBucket::DataRange::User),
      m_memberBucket(Name() + "Member", CloudBucket::DataRange::User),
      m_messageBucket(Name() + "Message", CloudBucket::DataRange::User)
{
}

std::string CloudGroup::CreateUrl(std::string_view action) const
{
    return Format(UrlTemplate, HeadPars.Url, HeadPars.AppId, CloudTool::PathSegment(Name()), action);
}

std::string CloudGroup::CreateUrl(std::string_view action, std::string_view groupId) const
{
    return CreateUrl(action) + "/" + CloudTool::PathSegment(groupId);
}

Task<CloudRequestState> CloudGroup::QueryToCreate(const CloudQuery& query, Value newGroup, Value newMember,
                                                  Value newMessage) const
{
    Value body;
    body.Set("query", query.ToString());
    body = WithFounding(std::move(body), std::move(newGroup), std::move(newMember), std::move(newMessage));
    return Send(RequestHelper::POST(CreateUrl("query2create"), std::move(body)));
}

Task<CloudRequestState> CloudGroup::Create(Value newGroup, Value newMember, Value message) const
{
    Value body = WithFounding({}, std::move(newGroup), std::move(newMember), std::move(message));
    return Send(RequestHelper::POST(CreateUrl("create"), std::move(body)));
}

Task<CloudRequestState> CloudGroup::Join(Value newMember) const
{
    if (!newMember.Has("groupId"))
        throw GameError("必须包含groupId!");
    CheckMember(newMember);
    const std::string url = CreateUrl("join", CloudTool::TextForm(newMember["groupId"]));
    return Send(RequestHelper::POST(url, std::move(newMember)));
}

Task<CloudRequestState> CloudGroup::Query(std::string_view groupId) const
{
    return Send(RequestHelper::GET(CreateUrl("query", groupId)));
}

Task<CloudRequestState> CloudGroup::Quit(std::string_view groupId) const
{
    return Send(RequestHelper::DELETE(CreateUrl("quit", groupId)));
}

Task<CloudRequestState> CloudGroup::Refresh(std::string_view groupId, const std::vector<GroupRefrushRule>& rules,
                                            const CloudQuery& memberQuery) const
{
    Value body;
    body.Set("rules", RulesText(rules));
    body.Set("query", memberQuery.ToString());
    return Send(RequestHelper::POST(CreateUrl("refresh", groupId), std::move(body)));
}

Task<CloudRequestState> CloudGroup::Send(CloudRequest request) const
{
    const CloudGroup self = *this;
    CloudRequestState state = co_await RequestHelper::Send(std::move(request), ServerHead::Group, HeadPars);
    state.TakeOver([&](const Value& reply) {
        if (!reply.Has("type"))
            throw GameError("The group's answer has no type");
        if (reply["type"].AsText() != "quit")
            state.group = self.ReadResult(reply);
    });
    co_return state;
}

GroupResult CloudGroup::ReadResult(const Value& reply) const
{
    GroupResult result{.group = m_groupBucket.CreateNewObj<GroupObject>(),
                       .members = m_memberBucket.LoadObjects<GroupMember>(reply["members"]),
                       .messages = m_messageBucket.LoadObjects<GroupMessage>(reply["messages"])};
    result.group.LoadFrom(reply["group"], m_groupBucket);
    return result;
}

} // namespace fernhill
