#include "server/Buckets.h"

#include "engine/base/time/DateTime.h"
#include "engine/base/values/Lists.h"
#include "engine/base/values/Text.h"
#include "server/Query.h"

#include <ctime>

// The columns that ToObject reads.
#define MARKS "id, owner, created, modified, version"
#define OBJECT MARKS ", members"

namespace fernhill::server {

namespace {

constexpr std::string_view SaveBucket = "UserBigSave"; // one object for each user
constexpr std::string_view NotStored[] = {"_id", "_owner", "_createTime", "_modified", "_version", "safetySave"};

// Another one after each change: versions repeat when somebody puts back a backup of the database.
constexpr char ChangeId[] = "_changeId";

bool IsGroups(std::string_view bucket)
{
    return bucket.ends_with("_Group");
}

bool IsInsideGroups(std::string_view bucket)
{
    return bucket.ends_with("_GroupMember") || bucket.ends_with("_GroupMessage");
}

void BeginChange(Value& members)
{
    std::erase_if(members.EditMembers(), [](const Value::Member& member) { return Contains(NotStored, member.first); });
    members.Set(ChangeId, NewId());
}

Value WithMarks(Value members, const Database::Row& row)
{
    members.Set("_id", row[0]);
    members.Set("_owner", row[1]);
    members.Set("_createTime", Replace(DateTime::FromUnixSeconds(row[2].AsDouble()).ToString(), " ", "T") + "Z");
    members.Set("_modified", row[3]);
    members.Set("_version", row[4]);
    return members;
}

Value ToObject(const Database::Row& row)
{
    return WithMarks(Value::Parse(*row[5].TextOrNull()), row);
}

std::vector<Value> ToObjects(std::vector<Database::Row> rows)
{
    std::ranges::transform(rows, rows.begin(), ToObject);
    return rows;
}

// A number, or digits in a text.
int64_t VersionOf(const Value& object)
{
    const Value& version = object["_version"];
    return ParseInt64(version.AsText()).value_or(version.AsInt64(-1));
}

// The caller has seen the last change.
bool IsUpToDate(const Value& body, const Value& object)
{
    return VersionOf(body) == VersionOf(object) && (!body.Has(ChangeId) || body[ChangeId] == object[ChangeId]);
}

} // namespace

// --- Requests

Value Buckets::Create(const std::string& bucket, const Value& body)
{
    Require(!IsGroups(bucket) && !bucket.ends_with("_GroupMember"), Status::Forbidden, "use the group requests");
    if (bucket.ends_with("_GroupMessage")) {
        const std::string groupId = RequiredText(body, "groupId");
        Find(bucket.substr(0, bucket.rfind("Message")), groupId);
        Require(IsMember(groupId), Status::Forbidden, "not your group");
        return Insert(bucket, body, groupId);
    }
    Require(bucket != SaveBucket || OfOwner(bucket, m_caller.id).empty(), Status::Conflict, "you have a save already");
    return Insert(bucket, body);
}

Value Buckets::Read(const std::string& bucket, const std::string& id)
{
    Value object = Find(bucket, id);
    const bool mayRead = SeesAll(bucket) || object["_owner"].AsText() == m_caller.id ||
                         (IsInsideGroups(bucket) && IsMember(object["groupId"].AsText()));
    Require(mayRead, Status::Forbidden, "not your object");
    return object;
}

Value Buckets::Patch(const std::string& bucket, const std::string& id, const Value& body)
{
    Value object = FindOwn(bucket, id);
    Require(!body["safetySave"].AsBool() || IsUpToDate(body, object), Status::Conflict,
            "the object has changed meanwhile");
    Require(!IsInsideGroups(bucket) || !body.Has("groupId") || body["groupId"] == object["groupId"], Status::Forbidden,
            "it can't move to another group");
    return Update(std::move(object), body);
}

Value Buckets::Delete(const std::string& bucket, const std::string& id)
{
    FindOwn(bucket, id);
    m_database.Run("DELETE FROM objects WHERE id = ?", {id});
    return Value::Object();
}

Value Buckets::DeleteOwn(const std::string& bucket)
{
    m_database.Run("DELETE FROM objects WHERE owner = ? AND bucket = ?", {m_caller.id, bucket});
    return Value::Object();
}

Value Buckets::Search(const std::string& bucket, const Value& body)
{
    const Query query(body);
    if (SeesAll(bucket))
        return query.Answer(query.Owner().empty() ? All(bucket) : OfOwner(bucket, query.Owner()), m_caller.id);
    return query.Answer(IsInsideGroups(bucket) ? OfOwnGroups(bucket) : OfOwner(bucket, m_caller.id), m_caller.id);
}

// --- Rights

bool Buckets::SeesAll(const std::string& bucket) const
{
    return m_caller.isDeveloper || bucket.ends_with("_AppRange") || IsGroups(bucket);
}

bool Buckets::IsMember(const std::string& groupId)
{
    return !m_database
                .Run("SELECT 1 FROM objects WHERE group_id = ? AND owner = ? AND bucket GLOB '*_GroupMember'",
                     {groupId, m_caller.id})
                .empty();
}

Value Buckets::FindOwn(const std::string& bucket, const std::string& id)
{
    Value object = Find(bucket, id);
    Require(object["_owner"].AsText() == m_caller.id, Status::Forbidden, "not your object");
    return object;
}

// --- Storage

Value Buckets::Insert(const std::string& bucket, Value members, const Value& groupId)
{
    BeginChange(members);
    const Database::Row row =
        m_database.First("INSERT INTO objects (id, app, bucket, owner, group_id, members, created, modified, version) "
                         "VALUES (?1, ?2, ?3, ?4, ?5, ?6, ?7, ?7, 1) RETURNING " MARKS,
                         {NewId(), m_caller.app, bucket, m_caller.id, groupId, members.ToJson(), std::time(nullptr)});
    CheckRoom(m_database, row[1]);
    return WithMarks(std::move(members), row);
}

Value Buckets::Update(Value object, const Value& changes)
{
    const Value id = object["_id"];
    for (const auto& [name, value] : changes.Members())
        object.Set(name, value);
    BeginChange(object);
    const Database::Row row = m_database.First(
        "UPDATE objects SET members = ?, modified = ?, version = version + 1 WHERE id = ? RETURNING " MARKS,
        {object.ToJson(), std::time(nullptr), id});
    CheckRoom(m_database, row[1]);
    return WithMarks(std::move(object), row);
}

Value Buckets::Find(const std::string& bucket, const std::string& id)
{
    const Database::Row row = m_database.First("SELECT " OBJECT " FROM objects WHERE id = ? AND app = ? AND bucket = ?",
                                               {id, m_caller.app, bucket});
    Require(!row.IsNone(), Status::NotFound, "no such object");
    return ToObject(row);
}

std::vector<Value> Buckets::All(const std::string& bucket)
{
    return ToObjects(m_database.Run("SELECT " OBJECT " FROM objects WHERE app = ? AND bucket = ? ORDER BY serial",
                                    {m_caller.app, bucket}));
}

std::vector<Value> Buckets::OfOwner(const std::string& bucket, const std::string& owner)
{
    return ToObjects(m_database.Run("SELECT " OBJECT " FROM objects INDEXED BY objects_of_owner "
                                    "WHERE owner = ? AND bucket = ? AND app = ? ORDER BY serial",
                                    {owner, bucket, m_caller.app}));
}

std::vector<Value> Buckets::OfGroup(const std::string& bucket, const std::string& groupId)
{
    return ToObjects(m_database.Run("SELECT " OBJECT " FROM objects WHERE group_id = ? AND bucket = ? ORDER BY serial",
                                    {groupId, bucket}));
}

std::vector<Value> Buckets::OfOwnGroups(const std::string& bucket)
{
    return ToObjects(m_database.Run("SELECT " OBJECT " FROM objects WHERE bucket = ? AND group_id IN "
                                    "(SELECT group_id FROM objects WHERE owner = ? AND bucket GLOB '*_GroupMember') "
                                    "ORDER BY serial",
                                    {bucket, m_caller.id}));
}

} // namespace fernhill::server
