#pragma once

#include "server/Database.h"
#include "server/Secrets.h"

namespace fernhill::server {

// Who sent a request, according to its token.
struct Caller {
    std::string app, id;
    bool isDeveloper = false;
};

// For the end of a transaction that has stored something: refuses, and so undoes, what an account has no room for.
void CheckRoom(Database& database, const Value& userId);

// Accounts, their records and their tokens.
class Users {
public:
    Users(Database& database, HashCost cost) : m_database(database), m_cost(cost) {}

    // These two run their own transactions, so that hashing a password holds up nobody else.
    Value Register(const std::string& app, const Value& body);
    Value LogIn(const std::string& app, const Value& body);

    Caller Authenticate(const std::string& app, std::string_view token);

    enum class By { Id, NumberId, Account };
    Value Read(const Caller& caller, By by, const std::string& key);
    Value Change(const Caller& caller, const std::string& id, const Value& body);
    Value Delete(const Caller& caller, const std::string& id);

    bool MakeDeveloper(const std::string& app, const std::string& id); // false when there is no such user

private:
    Database& m_database;
    HashCost m_cost;
};

} // namespace fernhill::server
