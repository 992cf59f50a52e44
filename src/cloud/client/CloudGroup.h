#pragma once

#include "cloud/client/CloudRequestState.h"

namespace fernhill {

struct CloudRequest;

// The client of one kind of player group. After a success other than `Quit`, the state's `group` holds the group, its
// members and its messages. A missing "groupName", "memberName" or "groupId" throws a GameError, and nothing is sent.
class CloudGroup {
public:
    using GroupResult = fernhill::GroupResult;
    using GroupObject = GroupResult::GroupObject;
    using GroupMember = GroupResult::GroupMember;
    using GroupMessage = GroupResult::GroupMessage;

    enum class GroupDataRefreshRule : int32_t { Count, Sum, Avg, Customer };

    // Computes the group's `groupField` from the members' `memberField`.
    struct GroupRefrushRule {
        std::string memberField;
        GroupDataRefreshRule sourceRule = GroupDataRefreshRule::Count;
        Value customerValue; // for `Customer`
        std::string groupField;
    };

    explicit CloudGroup(std::string groupName);

    HeadParameters HeadPars;
    const std::string& Name() const { return m_groupBucket.Name(); }

    // For direct queries.
    const CloudBucket& Group() const { return m_groupBucket; }
    const CloudBucket& Member() const { return m_memberBucket; }
    const CloudBucket& Message() const { return m_messageBucket; }

    // Joins the first group that matches, else creates one.
    Task<CloudRequestState> QueryToCreate(const CloudQuery& query, Value newGroup, Value newMember,
                                          Value newMessage = {}) const;
    Task<CloudRequestState> Create(Value newGroup, Value newMember, Value message = {}) const;
    Task<CloudRequestState> Join(Value newMember) const;
    Task<CloudRequestState> Query(std::string_view groupId) const;
    Task<CloudRequestState> Quit(std::string_view groupId) const;
    Task<CloudRequestState> Refresh(std::string_view groupId, const std::vector<GroupRefrushRule>& rules,
                                    const CloudQuery& memberQuery = {}) const;

    template <class T = CloudObject>
    T CreateNewObj() const
    {
        T object;
        object.LoadFromCloudObject(CloudObject(UrlTemplate, m_groupBucket), true);
        return object;
    }

private:
    static constexpr const char* UrlTemplate = "{0}/api/apps/{1}/group/{2}/{3}";

    std::string CreateUrl(std::string_view action) const;
    std::string CreateUrl(std::string_view action, std::string_view groupId) const;
    Task<CloudRequestState> Send(CloudRequest request) const;
    GroupResult ReadResult(const Value& reply) const;

    CloudBucket m_groupBucket, m_memberBucket, m_messageBucket;
};

} // namespace fernhill
