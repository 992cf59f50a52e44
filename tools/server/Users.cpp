#include "server/Users.h"

#include "engine/base/values/Lists.h"
#include "engine/base/values/Text.h"

#include <chrono>

namespace fernhill::server {

namespace {

// Not among the members that a client may store.
constexpr std::string_view Reserved[] = {"_id", "numid", "account", "password", "createdAt", "_modified"};

int64_t NowInMilliseconds()
{
    using namespace std::chrono;
    return duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count();
}

std::string Merged(Value members, const Value& body)
{
    for (const auto& [name, value] : body.Members())
        if (!Contains(Reserved, name))
            members.Set(name, value);
    return members.ToJson();
}

} // namespace

void CheckRoom(Database& database, const Value& userId)
{
    constexpr int64_t Most = 64 << 20; // bytes; each object also costs about a kilobyte of its own
    const Value used =
        database.First("SELECT SUM(size) FROM ("
                       "SELECT LENGTH(CAST(members AS BLOB)) + 1024 AS size FROM objects WHERE owner = ?1 "
                       "UNION ALL SELECT LENGTH(CAST(members AS BLOB)) FROM users WHERE id = ?1)",
                       {userId});
    Require(used[0].AsInt64() <= Most, Status::TooLarge, "the account is full");
    Require(!database.IsFull(), Status::TooLarge, "the server is full"); // yet players can log in and fetch their towns
}

Value Users::Register(const std::string& app, const Value& body)
{
    const std::string account = RequiredText(body, "account");
    const std::string hash = HashPassword(RequiredText(body, "password"), m_cost);
    return m_database.Transact([&] {
        const Value taken = m_database.First("SELECT 1 FROM users WHERE app = ? AND account = ?", {app, account});
        Require(taken.IsNone(), Status::Conflict, "the account exists");
        const std::string id = NewId();
        m_database.Run("INSERT INTO users (id, app, account, password_hash, members, created, modified) "
                       "VALUES (?1, ?2, ?3, ?4, ?5, ?6, ?6)",
                       {id, app, account, hash, Merged(Value::Object(), body), NowInMilliseconds()});
        CheckRoom(m_database, id);
        return Value::Object();
    });
}

Value Users::LogIn(const std::string& app, const Value& body)
{
    const std::string account = RequiredText(body, "username"), password = RequiredText(body, "password");
    const Value user = m_database.Transact([&] {
        return m_database.First("SELECT id, password_hash FROM users WHERE app = ? AND account = ?", {app, account});
    });
    Require(!user.IsNone() && IsPassword(user[1].AsText(), password), Status::Unauthorized, "wrong name or password");

    const std::string token = NewToken();
    const Value stored = m_database.Transact([&] {
        return m_database.First("INSERT INTO tokens SELECT ?, id FROM users WHERE id = ? RETURNING 1",
                                {HashToken(token), user[0]});
    });
    Require(!stored.IsNone(), Status::Unauthorized, "the account was just deleted");
    Value answer;
    answer.Set("id", user[0]);
    answer.Set("access_token", token);
    return answer;
}

Caller Users::Authenticate(const std::string& app, std::string_view token)
{
    const Value user =
        m_database.First("SELECT id, is_developer FROM users JOIN tokens ON user = id WHERE hash = ? AND app = ?",
                         {HashToken(token), app});
    Require(!user.IsNone(), Status::Unauthorized, "no valid token");
    return {app, user[0].AsText(), user[1].AsInt() != 0};
}

Value Users::Read(const Caller& caller, By by, const std::string& key)
{
    const auto keyIf = [&](By wanted) { return by == wanted ? Value(key) : Value(); };
    const Value row = m_database.First("SELECT members, id, numid, account, created, modified FROM users "
                                       "WHERE app = ? AND (id = ? OR numid = ? OR account = ?)",
                                       {caller.app, keyIf(By::Id), keyIf(By::NumberId), keyIf(By::Account)});
    // The same answer whether or not the other user exists: an account's name is a secret.
    const bool isOwn = row[1].AsText() == caller.id;
    Require(isOwn || caller.isDeveloper, Status::Forbidden, "not your record");
    Require(!row.IsNone(), Status::NotFound, "no such user");

    Value user = Value::Parse(row[0].AsText());
    user.Set("_id", row[1]);
    user.Set("numid", row[2]);
    if (isOwn)
        user.Set("account", row[3]);
    user.Set("createdAt", row[4]);
    user.Set("_modified", row[5]);
    return user;
}

Value Users::Change(const Caller& caller, const std::string& id, const Value& body)
{
    Require(id == caller.id, Status::Forbidden, "not your record");
    const Value row = m_database.First("SELECT members FROM users WHERE id = ?", {id});
    m_database.Run("UPDATE users SET members = ?, modified = ? WHERE id = ?",
                   {Merged(Value::Parse(row[0].AsText()), body), NowInMilliseconds(), id});
    CheckRoom(m_database, id);
    return Value::Object();
}

// A group outlives its founder while it has other members.
Value Users::Delete(const Caller& caller, const std::string& id)
{
    Require(id == caller.id, Status::Forbidden, "not your record");
    m_database.Run("DELETE FROM objects WHERE owner = ? AND bucket NOT GLOB '*_Group'", {id});
    m_database.Run("DELETE FROM users WHERE id = ?", {id});
    return Value::Object();
}

bool Users::MakeDeveloper(const std::string& app, const std::string& id)
{
    return !m_database.Run("UPDATE users SET is_developer = 1 WHERE app = ? AND id = ? RETURNING 1", {app, id}).empty();
}

} // namespace fernhill::server
