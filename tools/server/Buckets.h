/*
 * Ties every operation on stored objects to a database and to a single caller, who is fixed at
 * construction. The public requests take JSON bodies and ids as they come in; the second group of
 * methods works on the same database without asking about rights, so its users have to do that
 * first.
 */
#pragma once

#include "server/Users.h"

namespace fernhill::server {

// The objects in buckets, as one caller may see and change them.
class Buckets {
public:
    // The caller is moved in and kept, while the database is only referred to and must outlive
    // this object.
    Buckets(Database& database, Caller caller) : m_database(database), m_caller(std::move(caller)) {}

    // --- Requests
    Value Create(const std::string& bucket, const Value& body);
    Value Read(const std::string& bucket, const std::string& id);
    Value Patch(const std::string& bucket, const std::string& id, const Value& body);
    Value Delete(const std::string& bucket, const std::string& id);
    Value DeleteOwn(const std::string& bucket);
    Value Search(const std::string& bucket, const Value& body);

    // --- For groups. These check no rights.
    Value Insert(const std::string& bucket, Value members, const Value& groupId = {});
    Value Find(const std::string& bucket, const std::string& id); // refuses an unknown one
    Value Update(Value object, const Value& changes);
    std::vector<Value> All(const std::string& bucket);
    std::vector<Value> OfGroup(const std::string& bucket, const std::string& groupId);
    bool IsMember(const std::string& groupId);

    // Refers into this object, so copy the string to keep it longer.
    const std::string& CallerId() const { return m_caller.id; }

private:
    std::vector<Value> OfOwner(const std::string& bucket, const std::string& owner);
    std::vector<Value> OfOwnGroups(const std::string& bucket);
    Value FindOwn(const std::string& bucket, const std::string& id);
    bool SeesAll(const std::string& bucket) const;

    Database& m_database;
    Caller m_caller;
};

} // namespace fernhill::server
