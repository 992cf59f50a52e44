/*
 * Serves groups as three kinds of stored object, tied together by a "groupId": the group, its
 * members and its messages. Requests other than quitting end in Answer, which reads the lists
 * after any change. Some refusals come after a write, for example when a new group's member has no
 * name, so a caller has to run each request as one transaction that a throw undoes.
 */
#include "server/Groups.h"

#include "server/Query.h"

namespace fernhill::server {

namespace {

constexpr size_t LargestGroup = 64 << 10; // any member can change a group, but it takes room in its founder's account

// Clients send these as numbers in "sourceRule", from 0 for Count to 3 for Given, so the order
// must stay.
enum class SourceRule { Count, Sum, Average, Given };

// A member that holds JSON text inside a string.
Value Embedded(const Value& body, std::string_view name)
{
    return ParseJson(RequiredText(body, name));
}

void CheckFounding(const Value& body)
{
    Require(body["group"].Has("groupName"), Status::Malformed, "the group has no groupName");
    Require(!body.Has("message") || body["message"].IsObject(), Status::Malformed, "the message is no object");
}

// Sum skips members whose field is no number, but Count takes the whole list: for 10, 20 and a
// text, Count gives 3, Sum 30 and Average 15.
Value Compute(const Value& rule, const std::vector<Value>& members)
{
    Sum sum;
    for (const Value& member : members)
        sum.Add(member[rule["memberField"].AsText()]);
    // A missing number becomes -1, which matches no case and ends in the refusal below.
    switch (SourceRule(rule["sourceRule"].AsInt(-1))) {
    case SourceRule::Count: return members.size();
    case SourceRule::Sum: return sum.Total();
    case SourceRule::Average: return sum.Average();
    case SourceRule::Given: return rule["customerValue"];
    }
    throw Refusal(Status::Malformed, "an unknown sourceRule");
}

} // namespace

Groups::Groups(Buckets buckets, const std::string& kind)
    : m_buckets(std::move(buckets)), m_groups(kind), m_members(kind + "Member"), m_messages(kind + "Message")
{
    Require(kind.ends_with("_Group"), Status::NotFound, "a group's kind ends in _Group");
}

Value Groups::Create(const Value& body)
{
    CheckFounding(body);
    return Answer("create", Found(body));
}

Value Groups::JoinOrCreate(const Value& body)
{
    CheckFounding(body);
    // The query's own sort order picks the group: the first match is joined, and a new one is
    // founded only when nothing matches.
    const std::vector<Value> matching = Query(Embedded(body, "query")).Select(m_buckets.All(m_groups));
    if (matching.empty())
        return Answer("query2create", Found(body));
    AddMember(matching.front()["_id"].AsText(), body["member"]);
    return Answer("query2create", matching.front());
}

Value Groups::Join(const std::string& id, const Value& member)
{
    const Value group = m_buckets.Find(m_groups, id);
    AddMember(id, member);
    return Answer("join", group);
}

Value Groups::Read(const std::string& id)
{
    return Answer("query", m_buckets.Find(m_groups, id));
}

Value Groups::Refresh(const std::string& id, const Value& body)
{
    Value group = m_buckets.Find(m_groups, id);
    Require(m_buckets.IsMember(id), Status::Forbidden, "not your group");
    const Value rules = Embedded(body, "rules");
    Require(rules.IsList(), Status::Malformed, "\"rules\" must be a list");
    const std::vector<Value> members = Query(Embedded(body, "query")).Select(m_buckets.OfGroup(m_members, id));
    // Each rule is computed from the same selection of members, and the group changes in one
    // update.
    Value changes;
    for (const Value& rule : rules.Items())
        changes.Set(RequiredText(rule, "groupField"), Compute(rule, members));
    const Value refreshed = m_buckets.Update(std::move(group), changes);
    // The limit applies to the merged group, whose size is known only after the update; the
    // refusal counts on the caller's transaction to take the write back.
    Require(refreshed.ToJson().size() <= LargestGroup, Status::TooLarge, "the group is too large");
    return Answer("refresh", refreshed);
}

// The database removes a group together with its last member.
Value Groups::Quit(const std::string& id)
{
    m_buckets.Find(m_groups, id);
    for (const Value& member : m_buckets.OfGroup(m_members, id))
        if (member["_owner"].AsText() == m_buckets.CallerId())
            m_buckets.Delete(m_members, member["_id"].AsText());
    Value answer;
    answer.Set("type", "quit");
    return answer;
}

Value Groups::Found(const Value& body)
{
    // The group goes first because its member and message need the id it gets here.
    Value group = m_buckets.Insert(m_groups, body["group"]);
    const std::string id = group["_id"].AsText();
    AddMember(id, body["member"]);
    if (body.Has("message"))
        AddTo(m_messages, id, body["message"]);
    return group;
}

void Groups::AddMember(const std::string& id, const Value& member)
{
    Require(member.Has("memberName"), Status::Malformed, "the member has no memberName");
    // Joining twice changes nothing: the first member object stays and the new one is dropped.
    if (!m_buckets.IsMember(id))
        AddTo(m_members, id, member);
}

void Groups::AddTo(const std::string& bucket, const std::string& id, Value members)
{
    members.Set("groupId", id);
    m_buckets.Insert(bucket, members, id);
}

// Others see the group without its members and messages.
Value Groups::Answer(std::string_view action, const Value& group)
{
    const std::string id = group["_id"].AsText();
    // Asked after the change, so that someone who has just joined already sees the lists.
    const bool isMember = m_buckets.IsMember(id);
    Value answer;
    answer.Set("type", action);
    answer.Set("group", group);
    answer.Set("members", isMember ? Value::List(m_buckets.OfGroup(m_members, id)) : Value::List());
    answer.Set("messages", isMember ? Value::List(m_buckets.OfGroup(m_messages, id)) : Value::List());
    return answer;
}

} // namespace fernhill::server
